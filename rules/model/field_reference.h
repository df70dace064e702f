// How rules address fields and groups: relative to the occurrence that they check.
//
// A reference gives one LayerSpec for each position of an address (identifiers.h): the id, the levels of the
// path from the outermost and, for a field, its line. bound_reference.h turns references into identifiers.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "rules/base/index.h"
#include "rules/model/identifiers.h"

namespace ostralrules_54_0 {

class FilterPredicate;
class IterationState;
class SemanticIndexTemplate;

// One position: a fixed occurrence or a marker of rules/base/index.h (start == end), or all from start to
// end.
struct LayerSpec {
  Index start = 0;
  Index end = 0;

  bool isRange() const { return start != end; }
  friend auto operator<=>(const LayerSpec&, const LayerSpec&) = default;
};

// A value, made by SemanticIndexTemplateBuilder and never changed afterwards; any number of threads may use
// one.
class FieldReference {
 public:
  FieldReference() = default;  // undefined: addresses nothing

  // Exactly this instance. Its semantic index is not carried over.
  static FieldReference fromIdentifier(const RtInternalIdentifier& identifier);
  // The form in which messages hold references: "Ort_4@-2@1@e@1-5", the name and the positions; "e" is
  // index::kCurrent. "->Spalte" adds a qualifier, "#" and a text in double quotes or another reference a
  // semantic index. isField() is false, whatever it names. Throws std::runtime_error for a text without "@",
  // boost::bad_lexical_cast for a position that cannot be read.
  static FieldReference parseReference(std::string_view text);
  // The same fields or groups, of which the walk keeps what the filter accepts.
  FieldReference withFilter(const FilterPredicate& filter) const;

  const std::string& name() const { return name_; }
  std::int32_t place() const { return place_; }  // of that name in the model, or kNoPlace
  LayerSpec start() const { return layers_.empty() ? LayerSpec{} : layers_.front(); }  // the id
  std::span<const LayerSpec> layers() const {                                          // behind the id
    return std::span(layers_).subspan(layers_.empty() ? 0 : 1);
  }
  // Throws std::out_of_range "invalid vector subscript".
  const LayerSpec& layer(std::size_t position) const;
  const std::vector<LayerSpec>& allLayers() const { return layers_; }  // the id first

  const SemanticIndexTemplate& semanticIndexTemplate() const;
  const std::string& qualifier() const { return qualifier_; }  // see RtInternalIdentifier
  const FilterPredicate* filter() const { return filter_; }    // null: keeps all
  bool isUndefined() const { return kind_ == Kind::undefined; }
  bool isField() const { return kind_ == Kind::field; }
  bool isRepeatable() const { return repeatable_; }  // some position is a range
  bool hasRangeLayer() const;                        // the same without the id
  // Positions are taken from the parent of the state that the reference is bound to: how a filter's condition
  // refers to the occurrence that the rule checks.
  bool outer() const { return outer_; }

  // Any order, for sorted containers; filters don't count.
  friend std::strong_ordering operator<=>(const FieldReference& a, const FieldReference& b);
  friend bool operator==(const FieldReference& a, const FieldReference& b) { return (a <=> b) == 0; }

 private:
  friend class SemanticIndexTemplateBuilder;
  enum class Kind : std::uint8_t { undefined, field, container };

  std::string name_;
  std::vector<LayerSpec> layers_;
  std::shared_ptr<const SemanticIndexTemplate> semanticIndexTemplate_;  // null: none
  std::string qualifier_;
  const FilterPredicate* filter_ = nullptr;
  std::int32_t place_ = kNoPlace;
  Kind kind_ = Kind::undefined;
  bool repeatable_ = false;
  bool outer_ = false;
};

// Where the key text of an index::kByKey position comes from.
class SemanticIndexTemplate {
 public:
  SemanticIndexTemplate() = default;  // none
  explicit SemanticIndexTemplate(FieldReference keyFrom) : source_(std::move(keyFrom)) {}
  explicit SemanticIndexTemplate(SemanticIndexSpec spec) : source_(std::move(spec)) {}

  static SemanticIndexTemplate fromText(std::string text);
  static SemanticIndexTemplate fromSpec(const SemanticIndexSpec& spec);
  // What stands behind "#" in the text form of references.
  static SemanticIndexTemplate fromReferenceText(std::string_view text);

  bool isNone() const { return source_.index() == 0; }
  SemanticIndexSpec resolve(const IterationState& state) const;

  friend std::strong_ordering operator<=>(const SemanticIndexTemplate& a, const SemanticIndexTemplate& b);
  friend bool operator==(const SemanticIndexTemplate& a, const SemanticIndexTemplate& b) {
    return (a <=> b) == 0;
  }

 private:
  std::variant<std::monostate, FieldReference, SemanticIndexSpec> source_;
};

// Collects the parts of one reference: name, kind, id, then one index or range per position from the
// outermost.
//
//   SemanticIndexTemplateBuilder().name("Ort_4").field(true).start(index::kNoContext).addIndex(1).build()
class SemanticIndexTemplateBuilder {
 public:
  SemanticIndexTemplateBuilder();

  SemanticIndexTemplateBuilder& name(std::string name);
  SemanticIndexTemplateBuilder& place(std::int32_t number);  // spares each run to look the name up
  SemanticIndexTemplateBuilder& field(bool isField);         // false (unless set): a group
  SemanticIndexTemplateBuilder& start(Index id);
  SemanticIndexTemplateBuilder& startRange(Index from, Index to);
  SemanticIndexTemplateBuilder& addIndex(Index index);
  SemanticIndexTemplateBuilder& addIndexRange(Index from, Index to);
  SemanticIndexTemplateBuilder& qualifier(std::string column);
  SemanticIndexTemplateBuilder& filter(const FilterPredicate* filter);  // borrowed
  SemanticIndexTemplateBuilder& outer(bool outer);
  SemanticIndexTemplateBuilder& semanticIndexText(std::string text);
  SemanticIndexTemplateBuilder& semanticIndexReference(FieldReference keyFrom);
  SemanticIndexTemplateBuilder& semanticIndex(SemanticIndexTemplate semanticIndex);
  // All but semantic index and filter, which stay.
  SemanticIndexTemplateBuilder& assignFrom(const FieldReference& reference);
  SemanticIndexTemplateBuilder& fixOpenLayers(Index index);  // in place of every index::kCurrent but the id

  // Hands the parts over: the builder is spent.
  FieldReference build();

 private:
  FieldReference reference_;
  SemanticIndexTemplate semanticIndex_;
};

}  // namespace ostralrules_54_0
