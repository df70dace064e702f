#include "rules/engine/field_table.h"

#include <algorithm>

namespace ostralrules_54_0 {
namespace {

constexpr std::string_view kGroupText = "X";  // what a group holds in place of a value

// As identifiers compare that have the same name, which those of a table do.
bool isBefore(const IdentifierView& a, const IdentifierView& b) {
  if (a.indices.size() != b.indices.size()) return a.indices.size() < b.indices.size();
  return a.id != b.id ? a.id < b.id : std::ranges::lexicographical_compare(a.indices, b.indices);
}
bool isSame(const IdentifierView& a, const IdentifierView& b) {
  return a.id == b.id && a.indices.size() == b.indices.size() &&
         std::ranges::mismatch(a.indices, b.indices).in1 == a.indices.end();  // equal() would call memcmp
}

Index indexAt(const IdentifierView& identifier, std::size_t position) {
  return position == 0 ? identifier.id : identifier.indices[position - 1];
}

// `seek` answers the first of some sorted identifiers that is not below its argument, null at their end.
template <class Seek>
bool isAnyWithin(std::string_view name, std::span<const LayerSpec> bounds, Seek seek) {
  if (bounds.empty()) return false;
  IndexVector lowest;
  for (const LayerSpec& layer : bounds) lowest.push_back(layer.start);
  while (const IdentifierView* found = seek({name, lowest.front(), std::span(lowest).subspan(1)})) {
    if (found->indices.size() + 1 != bounds.size()) return false;
    std::size_t i = 0;
    for (; i < bounds.size(); ++i) {
      const Index index = indexAt(*found, i);
      if (index < bounds[i].start || index > bounds[i].end) break;
      lowest[i] = index;
    }
    if (i == bounds.size()) return true;

    // Go on with the lowest identifier behind it that lies within the bounds.
    if (indexAt(*found, i) > bounds[i].end) {
      while (i > 0 && lowest[i - 1] == bounds[i - 1].end) --i;
      if (i == 0) return false;
      ++lowest[i - 1];
    }
    for (; i < bounds.size(); ++i) lowest[i] = bounds[i].start;
  }
  return false;
}

}  // namespace

void FieldTable::sort() {
  const auto isOutOfOrder = [](const IdentifierView& a, const IdentifierView& b) { return !isBefore(a, b); };
  if (std::ranges::adjacent_find(values_, isOutOfOrder, &FieldValue::identifier) == values_.end()) return;
  std::ranges::stable_sort(values_, isBefore, &FieldValue::identifier);
  const auto isRepeated = [](const FieldValue& a, const FieldValue& b) {
    return isSame(a.identifier, b.identifier);
  };
  values_.erase(std::unique(values_.begin(), values_.end(), isRepeated), values_.end());
}

std::vector<FieldValue> FieldTable::addGroupsAround(std::span<const FieldValue> inner) {
  std::vector<FieldValue> added;
  for (const FieldValue& value : inner) {
    const IdentifierView group{place_.name, value.identifier.id, groupIndices(value.identifier.indices)};
    const bool isLastAdded = !added.empty() && isSame(added.back().identifier, group);
    if (!isLastAdded && !find(group)) added.push_back({group, kGroupText, kGroupText});
  }
  const auto behind = values_.insert(values_.end(), added.begin(), added.end());
  std::ranges::inplace_merge(values_, behind, isBefore, &FieldValue::identifier);
  return added;
}

const FieldValue* FieldTable::find(const IdentifierView& identifier) const {
  const std::size_t position = seek(identifier);
  return position < values_.size() && isSame(values_[position].identifier, identifier) ? &values_[position]
                                                                                       : nullptr;
}

// The first value that is not below the identifier. Rules walk in the order of the form: mostly it is the one
// found last or the next.
std::size_t FieldTable::seek(const IdentifierView& identifier) const {
  const auto isBelow = [&](const FieldValue& value) { return isBefore(value.identifier, identifier); };
  for (std::size_t i = lastFound_; i < std::min(lastFound_ + 2, values_.size()); ++i) {
    if (!isBelow(values_[i]) && (i == 0 || isBelow(values_[i - 1]))) return lastFound_ = i;
  }
  const auto found = std::ranges::partition_point(values_, isBelow);
  return lastFound_ = static_cast<std::size_t>(found - values_.begin());
}

bool FieldTable::holdsAnyWithin(std::span<const LayerSpec> bounds, bool strict) const {
  const auto isAnyIn = [&](const std::set<IdentifierView>& identifiers) {
    return !identifiers.empty() && isAnyWithin(place_.name, bounds, [&](const IdentifierView& identifier) {
      const auto found = identifiers.lower_bound(identifier);
      return found == identifiers.end() ? nullptr : &*found;
    });
  };
  const auto seekValue = [&](const IdentifierView& identifier) {
    const std::size_t position = seek(identifier);
    return position == values_.size() ? nullptr : &values_[position].identifier;
  };
  return isAnyWithin(place_.name, bounds, seekValue) || isAnyIn(invalid_) ||
         (strict && isAnyIn(strictlyInvalid_));
}

}  // namespace ostralrules_54_0
