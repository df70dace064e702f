// The walk over everything that a list of references denotes, on which predicates, counts and aggregates of
// the rule API stand.
#pragma once

#include <cstdint>
#include <vector>

#include "rules/base/validation_result.h"
#include "rules/engine/validation_context.h"
#include "rules/model/bound_reference.h"

namespace ostralrules_54_0 {

// How far the walk of a repeatable reference goes.
enum class Walk : std::uint8_t {
  everything,  // as far as the reference says
  // No range ends beyond the highest occurrence in the payload, and large ones pass over what it lacks: for
  // questions that absence cannot answer.
  present,
};

// Lowers the ends of all ranges to the highest occurrences in the payload, that of the id to the highest one
// of the reference's top-level part. True when a range was lowered.
bool narrowToPayload(BoundFieldReference& bound, const ValidationContext& context);

// Calls `visit(const FieldContent&, const FieldReference&)` for each field or group in the order of the
// references, until it answers false. The walk answers whether it came to the end.
template <class Visitor>
bool visitFields(const ValidationContext& context, const IterationState& state,
                 const std::vector<FieldReference>& references, Walk walk, bool strict, Visitor visit) {
  for (const FieldReference& reference : references) {
    if (!reference.isRepeatable()) {
      if (!visit(context.read(state, reference, strict), reference)) return false;
      continue;
    }
    BoundFieldReference bound(reference, state);
    if (walk == Walk::present) {
      narrowToPayload(bound, context);
      bound.setData(context);
    }
    for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
      if (!visit(context.read(instances.next(), strict), reference)) return false;
    }
  }
  return true;
}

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
