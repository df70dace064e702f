/*
 * Folds the values of many fields into one number, date, text or date range. The caller passes
 * each value to add() and reports gaps through markIncomplete(), then asks once for result(), or
 * for invalidResult() instead. What is missing does not change the value itself; apart from the
 * first text, it shows in flags that tell how far the true result might differ.
 */
#include "rules/engine/combiners.h"

#include <algorithm>

namespace ostralrules_54_0 {

// --- Numbers

void NumberCombiner::add(const OVRRationalNumber& value, bool mayBeNegative) {
  if (value.value() == 0 && (value.isInvalid() || value.isUncertain())) {
    markIncomplete(mayBeNegative);
  } else {
    // A value other than 0 is folded even if it is flagged, as is a plain 0.
    fold(value);
  }
}

void NumberCombiner::fold(const OVRRationalNumber& value) {
  if (kind_ == Kind::sum) {
    accumulated_ = accumulated_.add(value);
  } else if (noValue_) {
    // The first value is taken as it is. Compared with the initial 0, the maximum of -3 and -5
    // would come out as 0. For a sum that 0 is the right start, and Kind::first ignores all later
    // values.
    accumulated_ = value;
  } else if (kind_ == Kind::maximum) {
    accumulated_ = OVRRationalNumber::max(accumulated_, value);
  } else if (kind_ == Kind::minimum) {
    accumulated_ = OVRRationalNumber::min(accumulated_, value);
  }
  noValue_ = false;
}

void NumberCombiner::markIncomplete(bool mayBeNegative) {
  // smaller_ records whether the true result could lie below the accumulated one. A missing value
  // lowers a sum only if it may be negative, can always lower a minimum, and never lowers a
  // maximum that has a value.
  incomplete_ = true;
  switch (kind_) {
    case Kind::sum:
      smaller_ = smaller_ || mayBeNegative;
      break;
    case Kind::minimum:
      smaller_ = true;
      break;
    case Kind::first:  // a value that stands already is not replaced
      smaller_ = smaller_ || noValue_;
      break;
    case Kind::maximum:
      break;
  }
}

OVRRationalNumber NumberCombiner::result(bool filtered) const {
  // Another choice of fields could move the result either way, so both directions are open.
  if (filtered) return {accumulated_.value(), false, true, true, false};
  if (!incomplete_) return accumulated_;
  // With 7 as the maximum and one field missing, the result may be larger but not smaller. While
  // there is no value at all, both are possible.
  const bool larger = noValue_ || kind_ == Kind::sum || kind_ == Kind::maximum;
  return {accumulated_.value(), false, larger, smaller_ || noValue_, false};
}

OVRRationalNumber NumberCombiner::invalidResult() const { return invalidNumber(); }

// --- Dates

void DateCombiner::add(const OVRDate& value, bool) { accumulated_ = combine_(accumulated_, value); }

void DateCombiner::markIncomplete(bool) { incomplete_ = true; }

OVRDate DateCombiner::result(bool filtered) const {
  return filtered || incomplete_ ? accumulated_.asUncertain() : accumulated_;
}

OVRDate DateCombiner::invalidResult() const { return invalidDate(); }

// --- Different values

template <class Value>
void NumberOfDifferentValuesCombiner<Value>::add(const Value& value, bool) {
  if (value.hasValue()) {
    values_.insert(value);
  } else {
    // An absent value is not a value of its own; it only leaves the count open.
    incomplete_ = true;
  }
}

template <class Value>
void NumberOfDifferentValuesCombiner<Value>::markIncomplete(bool) {
  incomplete_ = true;
}

template <class Value>
OVRRationalNumber NumberOfDifferentValuesCombiner<Value>::result(bool filtered) const {
  const bool invalid = std::ranges::any_of(values_, &Value::isInvalid);
  const bool uncertain = std::ranges::any_of(values_, &Value::isUncertain);
  // "a", "b", "a" count as 2. A gap could only add to the count, whereas uncertain values or a
  // filter could also make it smaller.
  return {RationalNumber(static_cast<std::int64_t>(values_.size())), invalid,
          filtered || incomplete_ || uncertain, filtered || uncertain, false};
}

template <class Value>
OVRRationalNumber NumberOfDifferentValuesCombiner<Value>::invalidResult() const {
  return invalidNumber();
}

// The member functions are defined here only, so each value type needs its line here and the
// matching extern line in the header.
template class NumberOfDifferentValuesCombiner<OVRRationalNumber>;
template class NumberOfDifferentValuesCombiner<OVRString>;
template class NumberOfDifferentValuesCombiner<OVRDate>;

// --- First values

void FirstValueCombinerString::add(const OVRString& value, bool) {
  if (!value_.hasValue() && value.hasValue()) value_ = value;
}

// For the first text a gap leaves no mark on the result.
void FirstValueCombinerString::markIncomplete(bool) {}

OVRString FirstValueCombinerString::result(bool) const { return value_; }

OVRString FirstValueCombinerString::invalidResult() const { return invalidString(); }

void FirstValueCombinerDate::add(const OVRDate& value, bool) {
  if (moment_.isSet()) return;
  // Flags are gathered before the moment is taken, so the date that supplies the moment adds its
  // own as well.
  uncertain_ = uncertain_ || value.isUncertain();
  invalid_ = invalid_ || value.isInvalid();
  moment_ = value.moment();
}

void FirstValueCombinerDate::markIncomplete(bool) { incomplete_ = true; }

OVRDate FirstValueCombinerDate::result(bool filtered) const {
  // One invalid date on the way outweighs a moment found later.
  if (invalid_) return invalidDate();
  // Gaps count only as long as no date was found; a filter always makes the result uncertain.
  return {moment_, uncertain_ || filtered || (!moment_.isSet() && incomplete_), false};
}

OVRDate FirstValueCombinerDate::invalidResult() const { return invalidDate(); }

void FirstValueCombinerDateRange::add(const OVRDateRange& value, bool) {
  if (value_.hasValue()) return;
  uncertain_ = uncertain_ || value.isUncertain();
  invalid_ = invalid_ || value.isInvalid();
  // A range without value leaves its flags but not itself, so value_ remains noDateRange() until a
  // real one comes.
  if (value.hasValue()) value_ = value;
}

void FirstValueCombinerDateRange::markIncomplete(bool) { incomplete_ = true; }

OVRDateRange FirstValueCombinerDateRange::result(bool filtered) const {
  if (invalid_) return invalidDateRange();
  const bool uncertain = uncertain_ || filtered || (!value_.hasValue() && incomplete_);
  return {value_.getStart(), value_.getEnd(), uncertain, false};
}

OVRDateRange FirstValueCombinerDateRange::invalidResult() const { return invalidDateRange(); }

}  // namespace ostralrules_54_0
