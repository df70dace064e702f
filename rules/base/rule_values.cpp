/*
 * Computes with numbers, dates and texts whose true value may differ from the recorded one, and
 * works out in which direction each result may then differ. Number operations test for NaN first,
 * then compute the value, then derive the flags from the operands' signs and flags. Division runs
 * through the reciprocal and multiplication, and a negative power through the reciprocal and a
 * positive power, so the sign rules for products and powers stand once, in the helpers at the top.
 * The shared constants at the end supply the NaN and invalid results.
 */
#include "rules/base/rule_values.h"

#include <tuple>

namespace ostralrules_54_0 {
namespace {

// In which direction a true value may differ from the recorded one.
struct Deviation {
  // Smaller comes first here, but the OVRRationalNumber constructors take larger first, so the two
  // must not be passed on by position.
  bool smaller;
  bool larger;
};

Deviation deviationOf(const OVRRationalNumber& number) {
  return {number.mayBeSmaller(), number.mayBeLarger()};
}

// A flag counts when the other factor's sign lets it move the product, or when both factors can
// move. With 3 that may be larger and an exact -2, the product -6 may only be smaller, as 4 * -2 =
// -8. An exact 0 contributes no sign and no flag, so its product stays exact.
Deviation productDeviation(const OVRRationalNumber& a, const OVRRationalNumber& b) {
  const int signA = a.value().sign();
  const int signB = b.value().sign();
  const auto [aSmaller, aLarger] = deviationOf(a);
  const auto [bSmaller, bLarger] = deviationOf(b);
  return {.smaller = (aLarger && bSmaller) || (aSmaller && bLarger) || (signB > 0 && aSmaller) ||
                     (signB < 0 && aLarger) || (signA > 0 && bSmaller) || (signA < 0 && bLarger),
          .larger = (aLarger && bLarger) || (aSmaller && bSmaller) || (signB > 0 && aLarger) ||
                    (signB < 0 && aSmaller) || (signA > 0 && bLarger) || (signA < 0 && bSmaller)};
}

// Needs a whole number within 32 bits, since getInt() truncates and clamps; power() ensures this
// before it asks for the deviation.
bool isOdd(const RationalNumber& integer) { return integer.getInt() % 2 != 0; }

// An uncertain base with an exact exponent other than 0.
Deviation deviationByBase(const OVRRationalNumber& base, bool oddExponent) {
  const int sign = base.value().sign();
  const auto [smaller, larger] = deviationOf(base);
  // An even exponent drops the sign, so the power can grow whichever way the base moves. For -3
  // that may be larger, squared to 9, a true -2 gives 4 and a true 5 gives 25, so both flags are
  // set. For 0 an even power can only be larger.
  return {
      .smaller = (smaller && (oddExponent || sign > 0)) || ((smaller || !oddExponent) && sign < 0 && larger),
      .larger = larger || !oddExponent};
}

// An exact base with an uncertain exponent.
Deviation deviationByExponent(const RationalNumber& base, const OVRRationalNumber& exponent) {
  const auto [smaller, larger] = deviationOf(exponent);
  const int sign = exponent.value().sign();
  if (base > 1) return {smaller, larger};
  if (base == 1) return {false, false};
  // Powers of a base between 0 and 1 fall as the exponent rises, so the directions swap.
  if (base > 0) return {larger, smaller};
  if (base == 0) {
    // 0 to the power 0 counts as 1, any positive power as 0. An exponent that may drop to 0 can
    // thus raise the result, and one that may rise from 0 can lower it.
    if (smaller) return {false, true};
    return {.smaller = sign == 0, .larger = false};
  }
  // The sign alternates with each step of the exponent. Where the powers also grow in size,
  // results lie on both sides: (-2)^2 = 4, but (-2)^3 = -8 and (-2)^4 = 16.
  if ((base > -1 && smaller) || (base < -1 && larger)) return {true, true};
  // Here the other powers are no greater in size, so they all lie on one side: below an even
  // power, above an odd one. From (-2)^2 = 4 down, the exponents 1 and 0 give -2 and 1.
  const bool odd = isOdd(exponent.value());
  return {.smaller = !odd, .larger = odd};
}

// For whole exponents from 0 on.
Deviation powerDeviation(const OVRRationalNumber& base, const OVRRationalNumber& exponent) {
  if (!exponent.isUncertain()) {
    if (!base.isUncertain() || exponent.value() == 0) return {false, false};
    return deviationByBase(base, isOdd(exponent.value()));
  }
  if (!base.isUncertain()) return deviationByExponent(base.value(), exponent);
  // With both uncertain this is a coarse bound: smaller is ruled out only for a base above 1 when
  // neither operand may be smaller.
  return {.smaller = !(base.value() > 1) || base.mayBeSmaller() || exponent.mayBeSmaller(), .larger = true};
}

// The later or the earlier of two dates, `aWins` telling which of two moments to take.
template <typename Choice>
OVRDate chooseDate(const OVRDate& a, const OVRDate& b, Choice aWins) {
  if (a.isInvalid() || b.isInvalid()) return invalidDate();
  // A missing date loses to a present one without being compared. If both are missing, the result
  // has no value either.
  const bool takeA = !b.hasValue() || (a.hasValue() && aWins(a.moment(), b.moment()));
  return {takeA ? a.moment() : b.moment(), a.isUncertain() || b.isUncertain(), false};
}

}  // namespace

// One certain part is enough to make the whole text certain, while one invalid part makes it
// invalid.
OVRString OVRString::concat(const OVRString& other) const {
  return {text_ + other.text_, uncertain_ && other.uncertain_, invalid_ || other.invalid_};
}

OVRString OVRString::concat(const std::string& other) const {
  return {text_ + other, uncertain_ && other.empty(), invalid_};
}

OVRDate OVRDate::max(const OVRDate& a, const OVRDate& b) {
  return chooseDate(a, b, [](const DateTime& x, const DateTime& y) { return x > y; });
}

OVRDate OVRDate::min(const OVRDate& a, const OVRDate& b) {
  return chooseDate(a, b, [](const DateTime& x, const DateTime& y) { return x < y; });
}

// Flags count here, unlike for texts and numbers: two dates with the same moment are unequal if
// one is uncertain.
std::strong_ordering operator<=>(const OVRDate& a, const OVRDate& b) {
  return std::tuple(a.moment(), a.isUncertain(), a.isInvalid()) <=>
         std::tuple(b.moment(), b.isUncertain(), b.isInvalid());
}

bool operator==(const OVRDate& a, const OVRDate& b) { return (a <=> b) == 0; }

std::strong_ordering operator<=>(const OVRDateRange& a, const OVRDateRange& b) {
  return std::tuple(a.getStart(), a.getEnd(), a.isUncertain(), a.isInvalid()) <=>
         std::tuple(b.getStart(), b.getEnd(), b.isUncertain(), b.isInvalid());
}

bool operator==(const OVRDateRange& a, const OVRDateRange& b) { return (a <=> b) == 0; }

OVRRationalNumber::OVRRationalNumber(std::string_view decimal)
    : OVRRationalNumber(RationalNumber(decimal), false, false, false, false) {}

OVRRationalNumber::OVRRationalNumber(RationalNumber value, bool invalid, bool mayBeLarger, bool mayBeSmaller,
                                     bool empty)
    : value_(std::move(value)),
      invalid_(invalid),
      mayBeLarger_(mayBeLarger),
      mayBeSmaller_(mayBeSmaller),
      empty_(empty) {}

OVRRationalNumber::OVRRationalNumber(std::int32_t value, bool invalid, bool mayBeLarger, bool mayBeSmaller,
                                     bool empty)
    : OVRRationalNumber(RationalNumber(value), invalid, mayBeLarger, mayBeSmaller, empty) {}

OVRRationalNumber::OVRRationalNumber(const OVRString& text, bool mayBeNegative)
    : invalid_(text.isInvalid()),
      mayBeLarger_(text.isUncertain()),
      mayBeSmaller_(text.isUncertain() && mayBeNegative),
      empty_(!text.hasValue()) {
  // An invalid or uncertain text is never parsed, so it cannot throw; the value stays 0 even if
  // the text has content.
  if (!text.isInvalid() && !text.isUncertain()) value_ = RationalNumber(text.text());
}

OVRRationalNumber OVRRationalNumber::add(const OVRRationalNumber& b) const {
  if (value_.isNaN() || b.value_.isNaN()) return nanNumber();
  return {value_ + b.value_, invalid_ || b.invalid_, mayBeLarger_ || b.mayBeLarger_,
          mayBeSmaller_ || b.mayBeSmaller_, empty_ && b.empty_};
}

OVRRationalNumber OVRRationalNumber::subtract(const OVRRationalNumber& b) const {
  if (value_.isNaN() || b.value_.isNaN()) return nanNumber();
  // The subtrahend's directions swap: if b may be larger in 10 - b, the difference may be smaller.
  return {value_ - b.value_, invalid_ || b.invalid_, mayBeLarger_ || b.mayBeSmaller_,
          mayBeSmaller_ || b.mayBeLarger_, empty_ && b.empty_};
}

OVRRationalNumber OVRRationalNumber::multiply(const OVRRationalNumber& b) const {
  if (value_.isNaN() || b.value_.isNaN()) return nanNumber();
  const Deviation deviation = productDeviation(*this, b);
  return {value_ * b.value_, invalid_ || b.invalid_, deviation.larger, deviation.smaller, empty_ && b.empty_};
}

OVRRationalNumber OVRRationalNumber::divide(const OVRRationalNumber& b) const {
  // An empty divisor is usually 0 and ends here too. A NaN divisor passes this test and is caught
  // in multiply().
  if (b.value_ == 0) return nanNumber();
  return multiply(b.reciprocal());
}

OVRRationalNumber OVRRationalNumber::abs() const {
  if (value_.isNaN()) return nanNumber();
  const int sign = value_.sign();
  // Moving away from 0 or across it can enlarge the size, so any uncertainty sets larger. Only a
  // move toward 0 makes it smaller, and from 0 itself nothing can.
  return {sign < 0 ? -value_ : value_, invalid_, isUncertain(),
          (sign > 0 && mayBeSmaller_) || (sign < 0 && mayBeLarger_), empty_};
}

OVRRationalNumber OVRRationalNumber::reciprocal() const {
  const int sign = value_.sign();
  // The directions swap, and a value that may cross 0 gets both: for 4 that may be smaller, a true
  // 2 gives 1/2 and a true -1 gives -1. For 0 the division yields NaN; divide() and power() rule
  // that out beforehand.
  return {RationalNumber(1) / value_, invalid_, mayBeSmaller_ || (sign < 0 && mayBeLarger_),
          mayBeLarger_ || (sign > 0 && mayBeSmaller_), empty_};
}

OVRRationalNumber OVRRationalNumber::power(const OVRRationalNumber& exponent) const {
  constexpr std::int32_t kMaxExponent = 1000;
  if (value_.isNaN() || exponent.value_.isNaN()) return nanNumber();
  if (exponent.value_ < 0) {
    if (value_ == 0) return nanNumber();
    // Multiplying by -1 makes the exponent positive and swaps its flags, so this recurses just
    // once: 2^-3 becomes (1/2)^3 = 1/8.
    return reciprocal().power(exponent.multiply({-1, false, false, false, false}));
  }
  // The bound limits the size of the result and keeps getInt() from clamping; the whole-number
  // test keeps it from cutting 2.5 to 2. Through the recursion the bound holds for exponents below
  // -1000 as well.
  if (exponent.value_ > kMaxExponent || !exponent.value_.isInteger()) return nanNumber();
  RationalNumber result = value_.pow(exponent.value_.getInt());
  const Deviation deviation = powerDeviation(*this, exponent);
  // Must be read before result is moved from below. An empty base to the power 0 gives 1, which
  // counts as a value.
  const bool empty = empty_ && result == 0;
  return {std::move(result), invalid_ || exponent.invalid_, deviation.larger, deviation.smaller, empty};
}

OVRRationalNumber OVRRationalNumber::roundToDecimals(std::uint32_t decimals, Rounding mode) const {
  if (value_.isNaN()) return nanNumber();
  // The result counts as having a value even if the number was empty.
  return {value_.roundToDecimals(decimals, mode), invalid_, mayBeLarger_, mayBeSmaller_, false};
}

OVRRationalNumber OVRRationalNumber::max(const OVRRationalNumber& a, const OVRRationalNumber& b) {
  if (a.value_.isNaN() || b.value_.isNaN()) return nanNumber();
  const OVRRationalNumber& chosen = b < a ? a : b;
  // Either operand may push the maximum up, but only the chosen one can let it drop; if both are
  // equal, both must be able to drop. For 5 and a 3 that may be larger, the result is 5 and may be
  // larger. min() mirrors this.
  return {chosen.value_, a.invalid_ || b.invalid_, a.mayBeLarger_ || b.mayBeLarger_,
          a == b ? a.mayBeSmaller_ && b.mayBeSmaller_ : chosen.mayBeSmaller_, a.empty_ && b.empty_};
}

OVRRationalNumber OVRRationalNumber::min(const OVRRationalNumber& a, const OVRRationalNumber& b) {
  if (a.value_.isNaN() || b.value_.isNaN()) return nanNumber();
  const OVRRationalNumber& chosen = a < b ? a : b;
  return {chosen.value_, a.invalid_ || b.invalid_,
          a == b ? a.mayBeLarger_ && b.mayBeLarger_ : chosen.mayBeLarger_, a.mayBeSmaller_ || b.mayBeSmaller_,
          a.empty_ && b.empty_};
}

const OVRString& emptyString() {
  static const OVRString value("", true, false);
  return value;
}

const OVRString& invalidString() {
  static const OVRString value("", false, true);
  return value;
}

const OVRRationalNumber& emptyNumber() {
  // Uncertain both ways, unlike a number made from an empty field whose format admits no minus
  // sign.
  static const OVRRationalNumber value(0, false, true, true, true);
  return value;
}

const OVRRationalNumber& invalidNumber() {
  static const OVRRationalNumber value(0, true, false, false, false);
  return value;
}

const OVRRationalNumber& nanNumber() {
  // Carries no flags and counts as having a value, so only value().isNaN() tells it apart.
  // Operations that return it drop their operands' flags, invalid included.
  static const OVRRationalNumber value(RationalNumber::nan(), false, false, false, false);
  return value;
}

const OVRDate& invalidDate() {
  static const OVRDate value(DateTime(), false, true);
  return value;
}

const OVRDate& uncertainDate() {
  static const OVRDate value(DateTime(), true, false);
  return value;
}

const OVRDate& noDate() {
  // Has the same moment as invalidDate() and uncertainDate(); only the flags differ, and == tells
  // the three apart by them.
  static const OVRDate value(DateTime(), false, false);
  return value;
}

const OVRDateRange& invalidDateRange() {
  static const OVRDateRange value(DateTime(), DateTime(), false, true);
  return value;
}

const OVRDateRange& uncertainDateRange() {
  static const OVRDateRange value(DateTime(), DateTime(), true, false);
  return value;
}

const OVRDateRange& noDateRange() {
  static const OVRDateRange value(DateTime(), DateTime(), false, false);
  return value;
}

}  // namespace ostralrules_54_0
