// One field or group of a payload: where it occurs, with which value, and where it is invalid.
#pragma once

#include <cstddef>
#include <set>
#include <span>
#include <string_view>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/model/field_reference.h"
#include "rules/model/identifiers.h"

namespace ostralrules_54_0 {

// Borrows everything; whoever fills a table keeps it alive.
struct FieldValue {
  IdentifierView identifier;
  std::string_view payloadText;
  std::string_view internalText;
};

// Filled first, then sorted, then asked. Belongs to one thread, since it remembers where the last search
// ended.
class FieldTable {
 public:
  explicit FieldTable(const ModelPlace& place) : place_(place) {}

  const ModelPlace& place() const { return place_; }

  void add(const FieldValue& value) { values_.push_back(value); }
  // Of several values with one identifier the first stays.
  void sort();
  // Adds the groups of this name that lie around sorted values, as far as it lacks them, and returns those.
  std::vector<FieldValue> addGroupsAround(std::span<const FieldValue> inner);
  std::span<FieldValue> values() { return values_; }

  const FieldValue* find(const IdentifierView& identifier) const;  // null when there is none

  // Invalid itself, or only strictly so, because something inside the group is. False when it already was.
  bool markInvalid(const IdentifierView& identifier) { return invalid_.insert(identifier).second; }
  bool markStrictlyInvalid(const IdentifierView& identifier) {
    return strictlyInvalid_.insert(identifier).second;
  }
  bool isInvalid(const IdentifierView& identifier, bool strict) const {
    return invalid_.contains(identifier) || (strict && strictlyInvalid_.contains(identifier));
  }

  // Whether there is a value or something invalid between the bounds, of which the first is that of the id.
  // Passes over whole groups that lie outside.
  bool holdsAnyWithin(std::span<const LayerSpec> bounds, bool strict) const;

 private:
  std::size_t seek(const IdentifierView& identifier) const;

  const ModelPlace& place_;
  std::vector<FieldValue> values_;
  std::set<IdentifierView> invalid_;
  std::set<IdentifierView> strictlyInvalid_;
  mutable std::size_t lastFound_ = 0;
};

// Of the group around a field or group. A single index stays.
inline std::span<const Index> groupIndices(std::span<const Index> indices) {
  return indices.first(indices.size() > 1 ? indices.size() - 1 : indices.size());
}

}  // namespace ostralrules_54_0
