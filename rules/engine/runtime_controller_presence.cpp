// Which fields and groups are there, and how many.
#include <algorithm>
#include <cstdint>

#include "rules/engine/field_values.h"
#include "rules/engine/reference_walk.h"
#include "rules/engine/runtime_controller.h"

namespace ostralrules_54_0 {

using enum ValidationResult;

namespace {

// Whether the payload lacks everything that the reference denotes.
bool isAbsent(const ValidationContext& context, const IterationState& state,
              const FieldReference& reference) {
  // A reference without repetition has one instance, so a single read settles it. With true as the
  // last argument, content that is merely invalid does not pass for absent.
  if (!reference.isRepeatable()) return context.read(state, reference, true).status == FieldStatus::absent;

  BoundFieldReference bound(reference, state);
  narrowToPayload(bound, context);
  // A level bound by key, or a filter, picks out single instances. Asking about the whole range at
  // once would then let a field in a neighbouring instance make the reference look present.
  const bool byKey = !reference.semanticIndexTemplate().isNone() ||
                     std::ranges::count(bound.bounds(), index::kKeyLayer, &LayerSpec::start) != 0;
  if (!byKey && reference.filter() == nullptr) {
    return context.isAbsentWithin(reference, bound.bounds(), true);
  }
  for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
    if (context.read(instances.next(), true).status != FieldStatus::absent) return false;
  }
  return true;
}

// Of a count of `count` among `possible` fields.
OVRRationalNumber countOf(std::int64_t count, std::int64_t possible, bool filtered) {
  // The third member marks a count that may be too low: 2 of 3 possible fields set it, 3 of 3
  // without a filter leave it false. A filter sets it whatever the numbers are.
  return {RationalNumber(count), false, filtered || possible > count, filtered, false};
}

// How many of the fields that are present `test(const FieldContent&, const FieldReference&)` accepts.
template <class Test>
OVRRationalNumber countAccepted(const ValidationContext& context, const IterationState& state,
                                const RuntimeController::References& references, Test test) {
  std::int64_t count = 0;
  bool incomplete = false;
  bool filtered = false;
  for (const FieldReference& reference : references) {
    const bool hasFilter = reference.filter() != nullptr;
    // A filter may have kept fields out, so the count is incomplete even if nothing from this
    // reference is counted; filtered is set by counted fields alone.
    incomplete = incomplete || hasFilter;
    const auto narrow = [&](BoundFieldReference& bound) {
      // The call stands before the || because a flag that is already true would otherwise skip the
      // narrowing of later references.
      incomplete = narrowToPayload(bound, context) || incomplete;
    };
    const bool allValid = visitInstances(context, state, reference, narrow, [&](const FieldContent& field) {
      if (field.status == FieldStatus::absent) incomplete = true;
      if (field.status == FieldStatus::present && test(field, reference)) {
        ++count;
        filtered = filtered || hasFilter;
      }
      // One invalid field ends the walk and makes the whole count invalid, whatever was counted
      // before it.
      return field.status != FieldStatus::invalid;
    });
    if (!allValid) return invalidNumber();
  }
  return {RationalNumber(count), false, incomplete, filtered, false};
}

}  // namespace

// --- Presence

ValidationResult RuntimeController::allFieldsFilled(const IterationState& state,
                                                    const References& references) const {
  const bool all = visitFields(
      context_, state, references, Walk::everything, false,
      [](const FieldContent& field, const FieldReference&) { return field.status == FieldStatus::present; });
  // An absent or invalid field has stopped the walk and gives fails. If all are present, a filter
  // on one of the references weakens the answer to undetermined.
  return all ? yes(std::ranges::any_of(references, isFiltered)) : fails;
}

ValidationResult RuntimeController::allGroupsPresent(const IterationState& state,
                                                     const References& references) const {
  return allFieldsFilled(state, references);
}

ValidationResult RuntimeController::anyFieldFilled(const IterationState& state,
                                                   const References& references) const {
  return anyPresent(context_, state, references, [](const FieldContent&) { return true; });
}

ValidationResult RuntimeController::anyGroupPresent(const IterationState& state,
                                                    const References& references) const {
  return anyFieldFilled(state, references);
}

// Answers undetermined or fails, but not holds, so callers have to compare with fails. An empty
// list gives undetermined, because all_of is true for it.
ValidationResult RuntimeController::allFieldsEmpty(const IterationState& state,
                                                   const References& references) const {
  const bool all = std::ranges::all_of(
      references, [&](const FieldReference& reference) { return isAbsent(context_, state, reference); });
  return all ? undetermined : fails;
}

ValidationResult RuntimeController::allGroupsAbsent(const IterationState& state,
                                                    const References& references) const {
  return allFieldsEmpty(state, references);
}

ValidationResult RuntimeController::anyFieldEmpty(const IterationState& state,
                                                  const References& references) const {
  // The walk stops at the first absent field. An invalid field is no gap: with nothing but present
  // and invalid fields the result is fails.
  const bool none = visitFields(
      context_, state, references, Walk::everything, true,
      [](const FieldContent& field, const FieldReference&) { return field.status != FieldStatus::absent; });
  return none ? fails : undetermined;
}

ValidationResult RuntimeController::anyGroupAbsent(const IterationState& state,
                                                   const References& references) const {
  return anyFieldEmpty(state, references);
}

ValidationResult RuntimeController::partlyFilled(const IterationState& state,
                                                 const References& references) const {
  // Needs one present and one absent field. As anyFieldEmpty doesn't go beyond undetermined,
  // neither does this. Of two fields, one filled gives undetermined; both filled or both empty
  // give fails.
  const bool partly = anyFieldFilled(state, references) != fails && anyFieldEmpty(state, references) != fails;
  return partly ? undetermined : fails;
}

ValidationResult RuntimeController::moreThanOneFilled(const IterationState& state,
                                                      const References& references) const {
  int count = 0;
  bool filtered = false;
  const bool atMostOne = visitFields(context_, state, references, Walk::present, false,
                                     [&](const FieldContent& field, const FieldReference& reference) {
                                       if (field.status != FieldStatus::present) return true;
                                       filtered = filtered || isFiltered(reference);
                                       // The first present field gives 1 <= 1 and the walk goes
                                       // on. The second gives 2 <= 1, which is false, so it ends
                                       // there and later fields are not read.
                                       return ++count <= 1;
                                     });
  return atMostOne ? fails : yes(filtered);
}

ValidationResult RuntimeController::notExactlyOneFilled(const IterationState& state,
                                                        const References& references) const {
  // No field at all gives undetermined, two or more give the answer of moreThanOneFilled, and
  // exactly one gives fails. A lone invalid field fails too: it is not absent, and it isn't
  // counted as present.
  return allFieldsEmpty(state, references) != fails ? undetermined : moreThanOneFilled(state, references);
}

bool RuntimeController::nonePresent(const IterationState& state, const References& references) const {
  return anyFieldFilled(state, references) == fails;
}

// --- Counts

OVRRationalNumber RuntimeController::countFilledFields(const IterationState& state,
                                                       const References& references) const {
  std::int64_t count = 0;
  std::int64_t possible = 0;
  bool filtered = false;
  // Takes either the state with a reference or a finished identifier, so both branches of the loop
  // below count by the same rules. Returns false for invalid content, on which the whole count is
  // given up.
  const auto countValid = [&](const auto&... address) {
    FieldStatus status = context_.read(address...).status;
    // A group that seems absent may hold nothing but invalid fields.
    if (status == FieldStatus::absent) status = context_.read(address..., true).status;
    if (status == FieldStatus::present) ++count;
    return status != FieldStatus::invalid;
  };
  for (const FieldReference& reference : references) {
    if (!reference.isRepeatable() && reference.filter() == nullptr) {
      ++possible;
      if (!countValid(state, reference)) return invalidNumber();
      continue;
    }
    BoundFieldReference bound(reference, state);
    // The possible number is taken before narrowing. With room for 5 instances and 2 in the
    // payload, both present, countOf gets 2 of 5 and marks the count as incomplete; taken
    // afterwards, it would get 2 of 2.
    possible += bound.stateCount();
    narrowToPayload(bound, context_);
    bound.setData(context_);
    const std::int64_t before = count;
    for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
      if (!countValid(instances.next())) return invalidNumber();
    }
    // Comparing with the count before this reference keeps a filter that let nothing present
    // through from marking the total.
    filtered = filtered || (reference.filter() != nullptr && count > before);
  }
  return countOf(count, possible, filtered);
}

OVRRationalNumber RuntimeController::countPresentGroups(const IterationState& state,
                                                        const References& references) const {
  return countFilledFields(state, references);
}

OVRRationalNumber RuntimeController::countPresentInGroups(
    const IterationState& state, const std::map<FieldReference, References>& byAnchor) const {
  std::int64_t count = 0;
  std::int64_t possible = 0;
  for (const auto& [anchor, references] : byAnchor) {
    FieldReferenceListIterator instances(anchor, references, state);
    possible += instances.stateCount();
    instances.restrictTo(context_);
    while (const RtInternalIdentifier* identifier = instances.next()) {
      const FieldStatus status = fieldStatus(*identifier);
      if (status == FieldStatus::invalid) return invalidNumber();
      if (status == FieldStatus::absent) continue;
      ++count;
      // Leaves the rest of this anchor occurrence unread, so a group with three present fields
      // adds 1 and not 3.
      instances.advanceAnchor();
    }
  }
  return countOf(count, possible, false);
}

OVRRationalNumber RuntimeController::countValuesEqual(const IterationState& state,
                                                      const References& references,
                                                      std::string_view text) const {
  return countAccepted(context_, state, references,
                       [&](const FieldContent& field, const FieldReference&) { return field.text == text; });
}

OVRRationalNumber RuntimeController::countNumbersEqual(const IterationState& state,
                                                       const References& references,
                                                       const OVRRationalNumber& number) const {
  return countAccepted(context_, state, references,
                       [&](const FieldContent& field, const FieldReference& reference) {
                         const OVRRationalNumber value = numberValue(field, reference.name(), context_);
                         // Both sides must have a value before they are compared, so a number
                         // without one matches no field.
                         return number.hasValue() && value.hasValue() && value == number;
                       });
}

OVRRationalNumber RuntimeController::getMaxPresentLastIndex(const IterationState& state,
                                                            const References& references) const {
  Index highest = 0;
  Index highestPossible = 0;
  for (const FieldReference& reference : references) {
    // Not narrowed to the payload, so that the walk reaches the last possible index, which
    // highestPossible depends on.
    const BoundFieldReference bound(reference, state);
    Index last = 0;
    for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
      const RtInternalIdentifier& identifier = instances.next();
      const FieldStatus status = fieldStatus(identifier);
      if (status == FieldStatus::invalid) return invalidNumber();
      last = identifier.indices().empty() ? 0 : identifier.indices().back();
      if (status == FieldStatus::present) highest = std::max(highest, last);
    }
    highestPossible = std::max(highestPossible, last);
  }
  return countOf(highest, highestPossible, false);
}

OVRRationalNumber RuntimeController::countPartInstances(std::string_view part, Index id) const {
  // Fixes to true the flag that countOf sets for an incomplete count, as there is no possible
  // number here to compare with.
  return {context_.countPartOccurrences(part, id), false, true, false, false};
}

OVRRationalNumber RuntimeController::getContextCount() const {
  return {context_.getContextCount(), false, true, false, false};
}

}  // namespace ostralrules_54_0
