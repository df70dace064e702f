// The walk over everything that a list of references denotes, on which predicates, counts and aggregates of
// the rule API stand.
#pragma once

#include <cstdint>
#include <vector>

#include "rules/engine/validation_context.h"
#include "rules/model/bound_reference.h"

namespace ostralrules_54_0 {

// How far the walk of a repeatable reference goes.
enum class Walk : std::uint8_t {
  everything,  // as far as the reference says
  narrowed,    // no range ends beyond the highest occurrence in the payload
  present,     // and large ones pass over what the payload lacks: for questions that absence cannot answer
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
    if (walk != Walk::everything) narrowToPayload(bound, context);
    if (walk == Walk::present) bound.setData(context);
    for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
      if (!visit(context.read(instances.next(), strict), reference)) return false;
    }
  }
  return true;
}

}  // namespace ostralrules_54_0
