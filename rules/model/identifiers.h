// The identifiers that rules, findings and the context of a run exchange.
//
// A group is named by its absolute path ("/AenderungAdresse/Neue_Adressen"), a field by its UniqueName
// ("Ort_4"). Position 0 of an address is the id, position k the occurrence at level k of the path; a field
// has one level more than its group, for its own line.
#pragma once

#include <compare>
#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include "rules/base/index.h"

namespace ostralrules_54_0 {

class IMetaDataValidierung;
class RtInternalIdentifier;

// An address in numbers, borrowed from whoever holds name and indices: what look-ups take, so that none of
// them has to build an identifier.
struct IdentifierView {
  std::string_view name;
  Index id = index::kNoContext;
  std::span<const Index> indices;

  friend bool operator==(const IdentifierView& a, const IdentifierView& b);
  // Cheapest difference first: length of the name, number of indices, id, indices, name.
  friend std::strong_ordering operator<=>(const IdentifierView& a, const IdentifierView& b);
};

// Selects an occurrence by the text of its key field: a given text, or the value of another field. A small
// value; copies share what they say.
class SemanticIndexSpec {
 public:
  SemanticIndexSpec() = default;  // none: the indices say it all
  explicit SemanticIndexSpec(std::string text);
  explicit SemanticIndexSpec(const RtInternalIdentifier& keyFrom);

  bool isNone() const { return content_ == nullptr; }
  bool isText() const;
  bool isReference() const;
  const std::string& text() const;                 // empty unless isText()
  const RtInternalIdentifier& identifier() const;  // only when isReference()

  // None, then references, then texts.
  friend std::strong_ordering operator<=>(const SemanticIndexSpec& a, const SemanticIndexSpec& b);
  friend bool operator==(const SemanticIndexSpec& a, const SemanticIndexSpec& b) {
    return a.content_ == b.content_ || (a <=> b) == 0;
  }

 private:
  struct Content;
  std::shared_ptr<const Content> content_;
};

// An address that owns its parts. The index::kByKey among the indices, if any, stands for the occurrence that
// the semantic index selects.
class RtInternalIdentifier {
 public:
  RtInternalIdentifier() = default;  // names nothing
  RtInternalIdentifier(std::string name, IndexVector indices, Index id, std::string qualifier = {},
                       SemanticIndexSpec semanticIndex = {})
      : name_(std::move(name)),
        indices_(std::move(indices)),
        id_(id),
        qualifier_(std::move(qualifier)),
        semanticIndex_(std::move(semanticIndex)) {}

  const std::string& name() const { return name_; }
  const IndexVector& indices() const { return indices_; }
  Index id() const { return id_; }
  // Column of the field's value table through which the value is read; empty: the value itself. Says how to
  // read, not what is addressed, so that comparisons and hashes pass over it.
  const std::string& qualifier() const { return qualifier_; }
  const SemanticIndexSpec& semanticIndex() const { return semanticIndex_; }
  IndexVector fullIndices() const;  // the id, then the indices
  // Without semantic index and qualifier. Valid until the identifier changes.
  IdentifierView view() const { return {name_, id_, indices_}; }

  std::int32_t place() const { return place_; }  // of the name in the model, or kNoPlace

  void setPlace(std::int32_t number) { place_ = number; }
  void setId(Index id) { id_ = id; }
  void setIndices(IndexVector indices) { indices_ = std::move(indices); }
  // The id, then the indices. Keeps the memory, for loops that move one identifier from place to place.
  void setFullIndices(std::span<const Index> fullIndices);

  // With one index replaced and without semantic index. Position 0 is the first index.
  RtInternalIdentifier withIndex(std::size_t position, Index value) const;

  // This identifier as a pattern, in which index::kOpen stands for any number.
  //
  // The pattern with its open places filled from `concrete`, which may have further indices. Nothing when
  // the two contradict each other, which an index::kOpen never does.
  std::optional<RtInternalIdentifier> refine(const RtInternalIdentifier& concrete) const;
  bool matches(const RtInternalIdentifier& candidate) const;
  // The same, but where a group occurs at most once, 1 also matches an open place of the candidate.
  bool matches(const RtInternalIdentifier& candidate, const IMetaDataValidierung& meta) const;

  friend bool operator==(const RtInternalIdentifier& a, const RtInternalIdentifier& b) {
    return a.view() == b.view() && a.semanticIndex_ == b.semanticIndex_;
  }
  friend std::strong_ordering operator<=>(const RtInternalIdentifier& a, const RtInternalIdentifier& b) {
    const auto order = a.view() <=> b.view();
    return order != 0 ? order : a.semanticIndex_ <=> b.semanticIndex_;
  }
  // A view equals, and sorts like, the identifier without semantic index that it came from.
  friend bool operator==(const RtInternalIdentifier& a, const IdentifierView& b) {
    return a.view() == b && a.semanticIndex_.isNone();
  }
  friend std::strong_ordering operator<=>(const RtInternalIdentifier& a, const IdentifierView& b) {
    const auto order = a.view() <=> b;
    return order == 0 && !a.semanticIndex_.isNone() ? std::strong_ordering::greater : order;
  }

 private:
  std::string name_;
  IndexVector indices_;
  Index id_ = index::kNoContext;
  std::int32_t place_ = kNoPlace;
  std::string qualifier_;
  SemanticIndexSpec semanticIndex_;
};

// For unordered containers that are searched with identifiers and views alike; equality is std::equal_to<>.
struct IdentifierHash {
  using is_transparent = void;
  std::size_t operator()(const IdentifierView& identifier) const;
  std::size_t operator()(const RtInternalIdentifier& identifier) const { return (*this)(identifier.view()); }
};

// The group around a field or group, whose own path is `path`: one level and one index less, the same id.
// An identifier with a single index keeps it. Nothing above the top level.
std::optional<RtInternalIdentifier> relatedIdentifier(const RtInternalIdentifier& identifier,
                                                      std::string_view path);

// Key and text of a formal error.
inline std::pair<std::string, std::string> makeStringPair(const char* key, const char* text) {
  return {key, text};
}

}  // namespace ostralrules_54_0
