// Sums, extremes, first values and numbers of different values over many fields.
#include <cstdint>

#include "rules/engine/combiners.h"
#include "rules/engine/field_values.h"
#include "rules/engine/reference_answers.h"
#include "rules/engine/runtime_controller.h"

namespace ostralrules_54_0 {

namespace {

using References = RuntimeController::References;

// Whether an aggregate asks only what the payload holds and counts what is missing, or sees every field.
enum class Absent { counted, visited };

OVRString textOf(const FieldContent& field, std::string_view, const ValidationContext&) {
  return textValue(field);
}

// Hands what `valueOf(field, name, context)` makes of each field to the combiner.
template <class Value, class Result, class ValueOf>
Result combine(const ValidationContext& context, const IterationState& state, const References& references,
               Combiner<Value, Result>&& combiner, ValueOf valueOf, Absent absent = Absent::counted) {
  bool filtered = false;
  for (const FieldReference& reference : references) {
    const bool negative = mayBeNegative(reference.name(), context.meta());
    filtered = filtered || reference.filter() != nullptr;
    std::int32_t unseen = 1;  // what the reference denotes and the walk has not met
    const auto narrow = [&](BoundFieldReference& bound) {
      unseen = bound.stateCount();
      if (narrowToPayload(bound, context)) combiner.markIncomplete(negative);
      if (absent == Absent::counted) bound.setData(context);
    };
    const bool allValid = visitInstances(context, state, reference, narrow, [&](const FieldContent& field) {
      if (field.status == FieldStatus::invalid) return false;
      combiner.add(valueOf(field, reference.name(), context), negative);
      --unseen;
      return true;
    });
    if (!allValid) return combiner.invalidResult();
    if (absent == Absent::counted && unseen > 0) combiner.markIncomplete(negative);
  }
  return combiner.result(filtered);
}

OVRRationalNumber combineNumbers(const NumberSet& values, NumberCombiner::Kind kind) {
  NumberCombiner combiner(kind);
  for (const OVRRationalNumber& value : values) combiner.fold(value);
  return combiner.result(false);
}

OVRDate combineDates(const std::vector<OVRDate>& values, DateCombiner::Combine& combine) {
  DateCombiner combiner(combine);
  for (const OVRDate& value : values) combiner.add(value, false);
  return combiner.result(false);
}

}  // namespace

// --- Numbers

OVRRationalNumber RuntimeController::summe(const IterationState& state, const References& references) const {
  return combine(context_, state, references, NumberCombiner(NumberCombiner::Kind::sum), numberValue);
}

OVRRationalNumber RuntimeController::maxWert(const IterationState& state,
                                             const References& references) const {
  return combine(context_, state, references, NumberCombiner(NumberCombiner::Kind::maximum), numberValue);
}

OVRRationalNumber RuntimeController::minWert(const IterationState& state,
                                             const References& references) const {
  return combine(context_, state, references, NumberCombiner(NumberCombiner::Kind::minimum), numberValue);
}

OVRRationalNumber RuntimeController::maxWertOfValues(const NumberSet& values) {
  return combineNumbers(values, NumberCombiner::Kind::maximum);
}

OVRRationalNumber RuntimeController::minWertOfValues(const NumberSet& values) {
  return combineNumbers(values, NumberCombiner::Kind::minimum);
}

OVRRationalNumber RuntimeController::sumOfProducts(const IterationState& state,
                                                   const References& references) const {
  OVRRationalNumber sum(0, false, false, false, false);
  if (references.empty()) return sum;
  std::vector<BoundFieldReference> columns;
  bool incomplete = false;
  for (const FieldReference& reference : references) {
    incomplete = narrowToPayload(columns.emplace_back(reference, state), context_) || incomplete;
    incomplete = incomplete || reference.filter() != nullptr;
  }
  BoundFieldReferenceIterator first(columns.front());
  BoundFieldReferenceIterator last(columns.back());
  while (first.hasNext() && last.hasNext()) {
    const FieldContent a = context_.read(first.next());
    const FieldContent b = context_.read(last.next());
    if (a.status == FieldStatus::invalid || b.status == FieldStatus::invalid) return invalidNumber();
    sum = sum.add(numberValue(a, references.front().name(), context_)
                      .multiply(numberValue(b, references.back().name(), context_)));
  }
  return incomplete ? OVRRationalNumber(sum.value(), false, true, true, false) : sum;
}

// --- Dates

OVRDate RuntimeController::maxDate(const IterationState& state, const References& references) const {
  return combine(context_, state, references, DateCombiner(OVRDate::max), dateValue);
}

OVRDate RuntimeController::minDate(const IterationState& state, const References& references) const {
  return combine(context_, state, references, DateCombiner(OVRDate::min), dateValue);
}

OVRDate RuntimeController::maxDateOfValues(const std::vector<OVRDate>& values) {
  return combineDates(values, OVRDate::max);
}

OVRDate RuntimeController::minDateOfValues(const std::vector<OVRDate>& values) {
  return combineDates(values, OVRDate::min);
}

// --- Different values

OVRRationalNumber RuntimeController::countDifferentNumbers(const IterationState& state,
                                                           const References& references) const {
  return combine(context_, state, references, NumberOfDifferentValuesCombiner<OVRRationalNumber>(),
                 numberValue);
}

OVRRationalNumber RuntimeController::countDifferentStrings(const IterationState& state,
                                                           const References& references) const {
  return combine(context_, state, references, NumberOfDifferentValuesCombiner<OVRString>(), textOf);
}

OVRRationalNumber RuntimeController::countDifferentDates(const IterationState& state,
                                                         const References& references) const {
  return combine(context_, state, references, NumberOfDifferentValuesCombiner<OVRDate>(), dateValue);
}

// --- First values

OVRRationalNumber RuntimeController::firstNumber(const IterationState& state,
                                                 const References& references) const {
  return combine(context_, state, references, NumberCombiner(NumberCombiner::Kind::first), numberValue,
                 Absent::visited);
}

OVRString RuntimeController::firstString(const IterationState& state, const References& references) const {
  return combine(context_, state, references, FirstValueCombinerString(), textOf, Absent::visited);
}

OVRDate RuntimeController::firstDate(const IterationState& state, const References& references) const {
  return combine(context_, state, references, FirstValueCombinerDate(), dateValue, Absent::visited);
}

OVRDateRange RuntimeController::firstDateRange(const IterationState& state,
                                               const References& references) const {
  return combine(context_, state, references, FirstValueCombinerDateRange(), dateRangeValue, Absent::visited);
}

}  // namespace ostralrules_54_0
