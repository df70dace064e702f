#include "rules/model/identifiers.h"

#include <algorithm>
#include <functional>

#include "rules/base/meta_interfaces.h"

namespace ostralrules_54_0 {

bool operator==(const IdentifierView& a, const IdentifierView& b) {
  return a.id == b.id && std::ranges::equal(a.indices, b.indices) && a.name == b.name;
}

std::strong_ordering operator<=>(const IdentifierView& a, const IdentifierView& b) {
  if (const auto order = a.name.size() <=> b.name.size(); order != 0) return order;
  if (const auto order = a.indices.size() <=> b.indices.size(); order != 0) return order;
  if (const auto order = a.id <=> b.id; order != 0) return order;
  const auto order = std::lexicographical_compare_three_way(a.indices.begin(), a.indices.end(),
                                                            b.indices.begin(), b.indices.end());
  return order != 0 ? order : a.name <=> b.name;
}

std::size_t IdentifierHash::operator()(const IdentifierView& identifier) const {
  // Occurrences are small and alike: the multiplication spreads each over the upper half, the shift brings
  // it back to the lower one, which picks the bucket.
  const auto mix = [](std::size_t hash, Index value) {
    hash = (hash ^ static_cast<std::uint32_t>(value)) * 0x9E3779B97F4A7C15u;
    return hash ^ (hash >> 32);
  };
  std::size_t hash = mix(std::hash<std::string_view>()(identifier.name), identifier.id);
  for (const Index value : identifier.indices) hash = mix(hash, value);
  return hash;
}

struct SemanticIndexSpec::Content {
  std::string text;
  std::optional<RtInternalIdentifier> keyFrom;  // set: its value counts, not the text
};

SemanticIndexSpec::SemanticIndexSpec(std::string text)
    : content_(std::make_shared<Content>(Content{std::move(text), std::nullopt})) {}

SemanticIndexSpec::SemanticIndexSpec(const RtInternalIdentifier& keyFrom)
    : content_(std::make_shared<Content>(Content{{}, keyFrom})) {}

bool SemanticIndexSpec::isText() const { return content_ && !content_->keyFrom; }

bool SemanticIndexSpec::isReference() const { return content_ && content_->keyFrom; }

const std::string& SemanticIndexSpec::text() const {
  static const std::string none;
  return content_ ? content_->text : none;
}

const RtInternalIdentifier& SemanticIndexSpec::identifier() const { return *content_->keyFrom; }

std::strong_ordering operator<=>(const SemanticIndexSpec& a, const SemanticIndexSpec& b) {
  const auto rank = [](const SemanticIndexSpec& spec) {
    return spec.isNone() ? 0 : spec.isReference() ? 1 : 2;
  };
  if (const auto order = rank(a) <=> rank(b); order != 0) return order;
  return a.isReference() ? a.identifier() <=> b.identifier() : a.text() <=> b.text();
}

IndexVector RtInternalIdentifier::fullIndices() const {
  IndexVector full;
  full.reserve(indices_.size() + 1);
  full.push_back(id_);
  full.insert(full.end(), indices_.begin(), indices_.end());
  return full;
}

void RtInternalIdentifier::setFullIndices(std::span<const Index> fullIndices) {
  if (fullIndices.empty()) {
    id_ = index::kNoContext;
    indices_.clear();
    return;
  }
  id_ = fullIndices.front();
  indices_.assign(fullIndices.begin() + 1, fullIndices.end());
}

RtInternalIdentifier RtInternalIdentifier::withIndex(std::size_t position, Index value) const {
  IndexVector indices = indices_;
  indices.at(position) = value;
  return {name_, std::move(indices), id_, qualifier_};
}

std::optional<RtInternalIdentifier> RtInternalIdentifier::refine(const RtInternalIdentifier& concrete) const {
  if (concrete.indices_.size() < indices_.size()) return std::nullopt;
  const auto fill = [](Index& mine, Index theirs) {
    if (mine == index::kOpen) mine = theirs;
    return mine == theirs || theirs == index::kOpen;
  };
  RtInternalIdentifier refined = *this;
  if (!fill(refined.id_, concrete.id_)) return std::nullopt;
  for (std::size_t i = 0; i < indices_.size(); ++i) {
    if (!fill(refined.indices_[i], concrete.indices_[i])) return std::nullopt;
  }
  return refined;
}

namespace {

bool accepts(Index pattern, Index candidate) { return pattern == index::kOpen || pattern == candidate; }

}  // namespace

bool RtInternalIdentifier::matches(const RtInternalIdentifier& candidate) const {
  return accepts(id_, candidate.id_) && std::ranges::equal(indices_, candidate.indices_, accepts) &&
         name_ == candidate.name_;
}

bool RtInternalIdentifier::matches(const RtInternalIdentifier& candidate,
                                   const IMetaDataValidierung& meta) const {
  if (!accepts(id_, candidate.id_) || indices_.size() != candidate.indices_.size() ||
      name_ != candidate.name_) {
    return false;
  }
  const IndexVector& most =
      name_.starts_with('/') ? meta.getMaxIndicesOfContainer(name_) : meta.getMaxIndicesOfFeld(name_);
  for (std::size_t i = 0; i < indices_.size(); ++i) {
    const bool onlyOne = i < most.size() && most[i] == 1;
    const bool isThatOne = onlyOne && indices_[i] == 1 && candidate.indices_[i] == index::kOpen;
    if (!isThatOne && !accepts(indices_[i], candidate.indices_[i])) return false;
  }
  return true;
}

std::optional<RtInternalIdentifier> relatedIdentifier(const RtInternalIdentifier& identifier,
                                                      std::string_view path) {
  const std::string_view parent = path.substr(0, path.rfind('/'));
  if (parent.empty()) return std::nullopt;
  IndexVector indices = identifier.indices();
  if (indices.size() > 1) indices.pop_back();
  return RtInternalIdentifier(std::string(parent), std::move(indices), identifier.id());
}

}  // namespace ostralrules_54_0
