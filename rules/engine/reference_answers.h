// What the operations of the rule API that ask many fields at once have in common, besides the walk itself
// (reference_walk.h).
#pragma once

#include "rules/base/validation_result.h"
#include "rules/engine/reference_walk.h"

namespace ostralrules_54_0 {

// Whether a filter chose among the occurrences that a predicate walks.
inline bool isFiltered(const FieldReference& reference) {
  return reference.isRepeatable() && reference.filter() != nullptr;
}

// A yes, unless what was left out might have decided otherwise.
inline ValidationResult yes(bool leftOut) {
  return leftOut ? ValidationResult::undetermined : ValidationResult::holds;
}

// Whether one of the fields or groups that are present passes `test(const FieldContent&)`.
template <class Test>
ValidationResult anyPresent(const ValidationContext& context, const IterationState& state,
                            const std::vector<FieldReference>& references, Test test) {
  ValidationResult result = ValidationResult::fails;
  visitFields(context, state, references, Walk::present, false,
              [&](const FieldContent& field, const FieldReference& reference) {
                if (field.status != FieldStatus::present || !test(field)) return true;
                result = yes(isFiltered(reference));
                return false;
              });
  return result;
}

// The walk of counts and aggregates, over what one reference denotes: calls `visit(const FieldContent&)`
// until it answers false, and answers whether it came to the end. A reference to more than one instance goes
// through `narrow(BoundFieldReference&)` first.
template <class Narrow, class Visitor>
bool visitInstances(const ValidationContext& context, const IterationState& state,
                    const FieldReference& reference, Narrow narrow, Visitor visit) {
  if (!reference.isRepeatable() && reference.filter() == nullptr) {
    return visit(context.read(state, reference));
  }
  BoundFieldReference bound(reference, state);
  narrow(bound);
  for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
    if (!visit(context.read(instances.next()))) return false;
  }
  return true;
}

// The same over what is present. A filter counts for single instances, too.
template <class Visitor>
bool visitPresentInstances(const ValidationContext& context, const IterationState& state,
                           const FieldReference& reference, Visitor visit) {
  const auto narrow = [&](BoundFieldReference& bound) {
    narrowToPayload(bound, context);
    bound.setData(context);
  };
  return visitInstances(context, state, reference, narrow, [&](const FieldContent& field) {
    return field.status != FieldStatus::present || visit(field);
  });
}

}  // namespace ostralrules_54_0
