// Sums, extremes, first values and numbers of different values over many fields.
#include <algorithm>
#include <cstdint>
#include <set>
#include <type_traits>

#include "rules/engine/field_values.h"
#include "rules/engine/literal_sets.h"
#include "rules/engine/reference_walk.h"
#include "rules/engine/runtime_controller.h"

namespace ostralrules_54_0 {

namespace {

using References = RuntimeController::References;

// Whether an aggregate asks only what the payload holds and counts what is missing, or sees every field.
enum class Absent { counted, visited };

// --- Combiners
//
// Each folds the values of one aggregate. markIncomplete says that some may be missing: fields are absent, or
// lie beyond what the payload holds. `mayBeNegative`: a missing one could carry a minus sign. `filtered`: a
// filter chose among the fields. invalidResult is the answer when a field carries a formal error.

class NumberCombiner {
 public:
  // The kind decides how a value is folded and in which direction a missing one leaves the result
  // open.
  enum class Kind : std::uint8_t { sum, maximum, minimum, first };

  explicit NumberCombiner(Kind kind) : kind_(kind) {}

  // The 0 that stands for an absent number counts as missing.
  void add(const OVRRationalNumber& value, bool mayBeNegative) {
    // An absent number must not be folded: its 0 would win a minimum over 4 and 7. A certain 0 is
    // a real value and goes on to fold, where it does win.
    if (value.value() == 0 && (value.isInvalid() || value.isUncertain())) {
      markIncomplete(mayBeNegative);
    } else {
      fold(value);
    }
  }

  // Takes the value as it is, without the test for a missing one in add. combineNumbers calls it
  // directly, so an uncertain 0 among constants counts as a value.
  void fold(const OVRRationalNumber& value) {
    if (kind_ == Kind::sum) {
      accumulated_ = accumulated_.add(value);
    } else if (noValue_) {
      // The first value replaces the starting 0 instead of being compared with it; otherwise the
      // maximum of -5 and -3 would be 0. For Kind::first this is the one branch that stores
      // anything, so later values change nothing.
      accumulated_ = value;
    } else if (kind_ == Kind::maximum) {
      accumulated_ = OVRRationalNumber::max(accumulated_, value);
    } else if (kind_ == Kind::minimum) {
      accumulated_ = OVRRationalNumber::min(accumulated_, value);
    }
    noValue_ = false;
  }

  // Only the downward direction is recorded here, because for Kind::first it depends on whether a
  // value stands at this moment. The upward one follows from the kind and is worked out in result.
  void markIncomplete(bool mayBeNegative) {
    incomplete_ = true;
    // A first value that stands already is not replaced.
    smaller_ = smaller_ || kind_ == Kind::minimum || (kind_ == Kind::sum && mayBeNegative) ||
               (kind_ == Kind::first && noValue_);
  }

  OVRRationalNumber result(bool filtered) const {
    // Goes before the test of incomplete_: with a filter the result is open both ways even if no
    // field was missing, since other fields might have been chosen.
    if (filtered) return {accumulated_.value(), false, true, true, false};
    if (!incomplete_) return accumulated_;
    // A missing value can raise a sum or a maximum but not a minimum. With 4 folded and one field
    // absent, a maximum is 4 that may be larger, a minimum 4 that may be smaller. While nothing is
    // folded the 0 is only a placeholder, so it is open both ways.
    const bool larger = noValue_ || kind_ == Kind::sum || kind_ == Kind::maximum;
    return {accumulated_.value(), false, larger, smaller_ || noValue_, false};
  }

  static OVRRationalNumber invalidResult() { return invalidNumber(); }

 private:
  Kind kind_;
  bool incomplete_ = false;
  bool smaller_ = false;
  // Tells the starting 0 from a 0 that was folded; the first fold clears it for good.
  bool noValue_ = true;
  OVRRationalNumber accumulated_{0, false, false, false, false};
};

// Folds dates with the function given. The fold starts from noDate(), so that function has to
// yield the other date when one is missing. A filter or a missing field makes the result uncertain
// as a whole, as a date has no separate flags here for earlier and later.
class DateCombiner {
 public:
  using Combine = OVRDate(const OVRDate& accumulated, const OVRDate& value);

  explicit DateCombiner(Combine& combine) : combine_(combine) {}  // OVRDate::max or OVRDate::min

  void add(const OVRDate& value, bool) { accumulated_ = combine_(accumulated_, value); }
  void markIncomplete(bool) { incomplete_ = true; }
  OVRDate result(bool filtered) const {
    return filtered || incomplete_ ? accumulated_.asUncertain() : accumulated_;
  }
  static OVRDate invalidResult() { return invalidDate(); }

 private:
  Combine& combine_;
  OVRDate accumulated_ = noDate();
  bool incomplete_ = false;
};

// Counts by inserting into a set, so equal values fall together and the size is the answer. Values
// 3, 3 and 7 with one absent field give 2 that may be larger.
template <class Value>
class NumberOfDifferentValuesCombiner {
 public:
  void add(const Value& value, bool) {
    if (value.hasValue()) {
      values_.insert(value);
    } else {
      incomplete_ = true;
    }
  }
  void markIncomplete(bool) { incomplete_ = true; }
  OVRRationalNumber result(bool filtered) const {
    const bool invalid = std::ranges::any_of(values_, &Value::isInvalid);
    // An uncertain value may turn out equal to another or different from it, so it opens the count
    // both ways. A merely missing one can only add to it.
    const bool uncertain = std::ranges::any_of(values_, &Value::isUncertain);
    return {RationalNumber(static_cast<std::int64_t>(values_.size())), invalid,
            filtered || incomplete_ || uncertain, filtered || uncertain, false};
  }
  static OVRRationalNumber invalidResult() { return invalidNumber(); }

 private:
  // Numbers use the project's NumberSet, the other types a std::set with their own order.
  std::conditional_t<std::is_same_v<Value, OVRRationalNumber>, NumberSet, std::set<Value>> values_;
  bool incomplete_ = false;
};

// Keeps the first text that has a value, with the flags it brought along. Filters and missing
// fields leave no mark on it, and without any value the result is emptyString().
class FirstValueCombinerString {
 public:
  void add(const OVRString& value, bool) {
    if (!value_.hasValue() && value.hasValue()) value_ = value;
  }
  void markIncomplete(bool) {}
  OVRString result(bool) const { return value_; }
  static OVRString invalidResult() { return invalidString(); }

 private:
  OVRString value_ = emptyString();
};

// Of dates or ranges. One without value is passed over, but its flags stay with the one that follows.
template <class Value, const Value& none(), const Value& invalid()>
class FirstValueCombiner {
 public:
  void add(const Value& value, bool) {
    // Once a value stands, the flags of later ones no longer matter. Before that they are
    // collected: an absent field, which is empty and uncertain, followed by a date gives that date
    // as uncertain.
    if (value_.hasValue()) return;
    uncertain_ = uncertain_ || value.isUncertain();
    invalid_ = invalid_ || value.isInvalid();
    if (value.hasValue()) value_ = value;
  }
  void markIncomplete(bool) { incomplete_ = true; }
  Value result(bool filtered) const {
    if (invalid_) return invalid();
    // Fields that the walk did not reach matter only while no value was found; a filter always
    // makes the result uncertain.
    const bool uncertain = uncertain_ || filtered || (!value_.hasValue() && incomplete_);
    return uncertain ? value_.asUncertain() : value_;
  }
  static Value invalidResult() { return invalid(); }

 private:
  Value value_ = none();
  bool uncertain_ = false;
  bool invalid_ = false;
  bool incomplete_ = false;
};

// --- The walk

OVRString textOf(const FieldContent& field, std::string_view, const ValidationContext&) {
  return textValue(field);
}

// Hands what `valueOf(field, name, context)` makes of each field to the combiner.
template <class Combiner, class ValueOf>
auto combine(const ValidationContext& context, const IterationState& state, const References& references,
             Combiner combiner, ValueOf valueOf, Absent absent = Absent::counted) {
  // Stays set once one reference has a filter, because all references feed the same combiner.
  bool filtered = false;
  for (const FieldReference& reference : references) {
    const bool negative = mayBeNegative(reference.name(), context.meta());
    filtered = filtered || reference.filter() != nullptr;
    // The 1 stays in place only if visitInstances does not call narrow for the reference.
    std::int32_t unseen = 1;  // what the reference denotes and the walk has not met
    const auto narrow = [&](BoundFieldReference& bound) {
      // Counted before the reference is narrowed, so that it covers all that the reference
      // denotes. If that is 5 and the walk meets 3 fields, 2 remain in unseen and the result is
      // marked incomplete below.
      unseen = bound.stateCount();
      if (narrowToPayload(bound, context)) combiner.markIncomplete(negative);
      if (absent == Absent::counted) bound.setData(context);
    };
    const bool allValid = visitInstances(context, state, reference, narrow, [&](const FieldContent& field) {
      // Tested before valueOf, so the value of an invalid field never reaches the combiner.
      if (field.status == FieldStatus::invalid) return false;
      combiner.add(valueOf(field, reference.name(), context), negative);
      --unseen;
      return true;
    });
    // One invalid field discards everything folded so far, and the remaining references are not
    // walked. This holds for first values too: the walk goes on after a value was found, so an
    // invalid field behind it still decides.
    if (!allValid) return combiner.invalidResult();
    // With Absent::visited the absent fields went through add themselves and must not be counted a
    // second time.
    if (absent == Absent::counted && unseen > 0) combiner.markIncomplete(negative);
  }
  return combiner.result(filtered);
}

// Constants have no field that could be absent, so markIncomplete is not called. An empty set
// gives a plain 0.
OVRRationalNumber combineNumbers(const NumberSet& values, NumberCombiner::Kind kind) {
  NumberCombiner combiner(kind);
  for (const OVRRationalNumber& value : values) combiner.fold(value);
  return combiner.result(false);
}

OVRDate combineDates(const std::vector<OVRDate>& values, DateCombiner::Combine& combine) {
  DateCombiner combiner(combine);
  // Uncertainty can come only from the dates themselves here, as nothing is filtered or marked
  // incomplete.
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

// Walks the first and the last column side by side: 2 and 3 against 10 and 20 give 2 * 10 + 3 * 20
// = 80. Columns in between are not read, but their filters and their narrowing still count for
// incomplete.
OVRRationalNumber RuntimeController::sumOfProducts(const IterationState& state,
                                                   const References& references) const {
  OVRRationalNumber sum(0, false, false, false, false);
  if (references.empty()) return sum;
  std::vector<BoundFieldReference> columns;
  bool incomplete = false;
  for (const FieldReference& reference : references) {
    // The call has to stand left of the ||. On the right it would be skipped once incomplete is
    // true, and the column would not even be added.
    incomplete = narrowToPayload(columns.emplace_back(reference, state), context_) || incomplete;
    incomplete = incomplete || reference.filter() != nullptr;
  }
  // Made only after the loop, since each emplace_back may move the columns already stored.
  BoundFieldReferenceIterator first(columns.front());
  BoundFieldReferenceIterator last(columns.back());
  // The columns are not limited with setData as in combine: dropping absent fields from one of
  // them would pair values of different rows. The walk ends with the shorter column.
  while (first.hasNext() && last.hasNext()) {
    const FieldContent a = context_.read(first.next());
    const FieldContent b = context_.read(last.next());
    if (a.status == FieldStatus::invalid || b.status == FieldStatus::invalid) return invalidNumber();
    sum = sum.add(numberValue(a, references.front().name(), context_)
                      .multiply(numberValue(b, references.back().name(), context_)));
  }
  // When incomplete, the sum is open both ways whatever the signs of the factors; otherwise it
  // keeps the flags that add and multiply gave it.
  return incomplete ? OVRRationalNumber(sum.value(), false, true, true, false) : sum;
}

// --- Dates

OVRDate RuntimeController::maxDate(const IterationState& state, const References& references) const {
  return combine(context_, state, references, DateCombiner(OVRDate::max), dateValue);
}

OVRDate RuntimeController::minDate(const IterationState& state, const References& references) const {
  return combine(context_, state, references, DateCombiner(OVRDate::min), dateValue);
}

// An empty list gives the noDate() from which the combiner starts.
OVRDate RuntimeController::maxDateOfValues(const std::vector<OVRDate>& values) {
  return combineDates(values, OVRDate::max);
}

OVRDate RuntimeController::minDateOfValues(const std::vector<OVRDate>& values) {
  return combineDates(values, OVRDate::min);
}

// --- Different values

OVRRationalNumber RuntimeController::countDifferentNumbers(const IterationState& state,
                                                           const References& references) const {
  // Without references nothing is inserted or marked, so the count is a certain 0.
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
  // The fields are visited because their order matters: an absent one in front of the first value
  // has to reach the combiner before it. The count of unseen fields comes only after the walk and
  // could not tell the two cases apart.
  return combine(context_, state, references, NumberCombiner(NumberCombiner::Kind::first), numberValue,
                 Absent::visited);
}

OVRString RuntimeController::firstString(const IterationState& state, const References& references) const {
  return combine(context_, state, references, FirstValueCombinerString(), textOf, Absent::visited);
}

OVRDate RuntimeController::firstDate(const IterationState& state, const References& references) const {
  return combine(context_, state, references, FirstValueCombiner<OVRDate, noDate, invalidDate>(), dateValue,
                 Absent::visited);
}

OVRDateRange RuntimeController::firstDateRange(const IterationState& state,
                                               const References& references) const {
  // noDateRange and invalidDateRange are template arguments, so the same combiner serves dates and
  // ranges, each with its own empty and invalid value.
  return combine(context_, state, references,
                 FirstValueCombiner<OVRDateRange, noDateRange, invalidDateRange>(), dateRangeValue,
                 Absent::visited);
}

}  // namespace ostralrules_54_0
