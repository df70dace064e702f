/*
 * Computes exactly with fractions, held as two 64-bit terms while both fit and otherwise as a
 * shared, constant cpp_rational. The operators work on small operands in 128 bits and hand the raw
 * terms to Large::number, which makes the denominator positive, reduces the fraction and picks the
 * representation. Equal numbers therefore end up with equal terms, on which isInteger and hash
 * rely. A denominator of 0 marks NaN; it has to be tested before a value is divided out or turned
 * into a cpp_rational. Rounding and text output share scaleAndRound, which works on whole numbers.
 */
#include "rules/base/rational_number.h"

#include <algorithm>
#include <array>
#include <boost/config.hpp>
#include <boost/functional/hash.hpp>
#include <boost/multiprecision/cpp_int.hpp>
#include <cstdio>
#include <limits>
#include <numeric>
#include <stdexcept>
#include <utility>

#include "rules/base/exceptions.h"
#include "rules/base/text.h"

namespace ostralrules_54_0 {
namespace {

using boost::multiprecision::cpp_int;
using boost::multiprecision::cpp_rational;
// Holds every product of two terms of 64 bits, and the sum of two such products.
using Wide = boost::int128_type;

constexpr std::size_t kMaxSmallDigits = 18;  // any number of so many digits fits into 64 bits

// Indexed by exponent. The table ends at 10^18, the largest power of ten that a signed 64-bit
// integer holds.
constexpr auto kPowersOfTen = [] {
  std::array<std::int64_t, kMaxSmallDigits + 1> powers{1};
  for (std::size_t i = 1; i < powers.size(); ++i) powers[i] = powers[i - 1] * 10;
  return powers;
}();

template <typename Integer>
bool fitsInt64(const Integer& value) {
  return value >= std::numeric_limits<std::int64_t>::min() &&
         value <= std::numeric_limits<std::int64_t>::max();
}

// Takes at most 18 characters, all of them digits, and checks neither. Empty text gives 0, which
// serves inputs such as ".5" and "5.".
std::int64_t smallInteger(std::string_view digits) {
  std::int64_t value = 0;
  for (const char digit : digits) value = value * 10 + (digit - '0');
  return value;
}

// Takes 18 digits at a time, so the big multiplication runs once per group and not once per digit.
// With 12 in `value`, the group "345" gives 12 * 1000 + 345 = 12345; zeros at the front of a group
// count in its size and so keep their places.
void appendDigits(cpp_int& value, std::string_view digits) {
  for (; !digits.empty(); digits.remove_prefix(std::min(digits.size(), kMaxSmallDigits))) {
    const std::string_view group = digits.substr(0, kMaxSmallDigits);
    value = value * kPowersOfTen[group.size()] + smallInteger(group);
  }
}

// Names a byte beyond ASCII by its code alone: printed raw it would leave the message invalid UTF-8.
[[noreturn]] void throwUnexpectedCharacter(std::string_view text, std::size_t position) {
  // A plain char may be negative and would then print as a sign-extended number with more than
  // four digits.
  const auto byte = static_cast<unsigned char>(text[position]);
  char code[5];
  std::snprintf(code, sizeof code, "%04X", static_cast<unsigned>(byte));
  const std::string shown =
      byte < 0x80 ? escapeForMessage(text.substr(position, 1), '\'') : std::string("\\u") + code;
  throw std::runtime_error("RationalNumber(\"" + escapeForMessage(text, '"') + "\"): unexpected character '" +
                           shown + "' (U+" + code + ") at index " + std::to_string(position) + ".");
}

// Position of the decimal separator, or the text's end.
std::size_t checkDecimal(std::string_view text) {
  // The text's end doubles as "no separator yet", so a second one is refused: "1.2.3" fails at
  // index 3. A minus counts only as the first character. Empty text and a lone "-" pass and become
  // 0.
  std::size_t separator = text.size();
  for (std::size_t i = text.starts_with('-') ? 1 : 0; i < text.size(); ++i) {
    const char c = text[i];
    if (c >= '0' && c <= '9') continue;
    if ((c != '.' && c != ',') || separator != text.size()) throwUnexpectedCharacter(text, i);
    separator = i;
  }
  return separator;
}

// Whether a magnitude with this rest behind its whole part goes up to the next whole number.
template <typename Integer>
bool goesUp(const Integer& rest, const Integer& denominator, bool negative, Rounding mode) {
  switch (mode) {
    case Rounding::kHalfAwayFromZero:
      // Doubling the rest avoids halving an odd denominator: with denominator 3 a rest of 1 stays
      // down (2 < 3) and a rest of 2 goes up (4 >= 3).
      return rest * 2 >= denominator;
    case Rounding::kAwayFromZero:
      return rest != 0;
    case Rounding::kTowardZero:
      return false;
    case Rounding::kCeiling:
      // Cutting off the rest of a negative number has already moved it up, as from -2.5 to -2, so
      // only positive ones need the step.
      return !negative && rest != 0;
    case Rounding::kFloor:
      return negative && rest != 0;
  }
  throw std::runtime_error("Fehlerhafter Aufruf: Ungueltige Angabe fuer rounding.");
}

// The fraction times `scale` as a whole number.
template <typename Integer>
Integer scaleAndRound(const Integer& numerator, const Integer& denominator, const Integer& scale,
                      Rounding mode) {
  // Rounds the magnitude and restores the sign afterwards, so that goesUp sees a rest that is not
  // negative. For -5/2 and scale 1 the whole part is 2 and the rest 1: kHalfAwayFromZero gives -3,
  // kCeiling gives -2. In 128 bits the product fits for scales up to 10^18.
  const bool negative = numerator < 0;
  const Integer scaled = numerator * scale;
  const Integer magnitude = negative ? Integer(-scaled) : scaled;
  Integer whole = magnitude / denominator;
  const Integer rest = magnitude % denominator;
  if (goesUp(rest, denominator, negative, mode)) ++whole;
  return negative ? Integer(-whole) : whole;
}

}  // namespace

// A number whose terms exceed 64 bits, and the ways between numbers and what they are computed with.
struct RationalNumber::Large {
  cpp_rational value;

  // Not for NaN: cpp_rational throws for a denominator of 0.
  static cpp_rational fraction(const RationalNumber& number) {
    if (number.large_) return number.large_->value;
    return cpp_rational(cpp_int(number.numerator_), cpp_int(number.denominator_));
  }

  // Goes back to 64-bit terms whenever the value fits, also after a computation with large
  // operands. Without this, one number could exist in both representations and hash differently.
  static RationalNumber number(cpp_rational value) {
    const cpp_int numerator = boost::multiprecision::numerator(value);
    const cpp_int denominator = boost::multiprecision::denominator(value);
    RationalNumber result;
    if (fitsInt64(numerator) && fitsInt64(denominator)) {
      result.numerator_ = static_cast<std::int64_t>(numerator);
      result.denominator_ = static_cast<std::int64_t>(denominator);
    } else {
      result.large_ = std::make_shared<const Large>(Large{std::move(value)});
    }
    return result;
  }

  static RationalNumber number(const cpp_int& numerator, const cpp_int& denominator) {
    if (denominator == 0) return nan();
    if (denominator == 1) return number(cpp_rational(numerator));  // spares the search for a common divisor
    // The library refuses a negative denominator.
    return number(denominator < 0 ? cpp_rational(-numerator, -denominator)
                                  : cpp_rational(numerator, denominator));
  }

  static RationalNumber number(Wide numerator, Wide denominator) {
    if (denominator == 0) return nan();
    if (denominator < 0) {
      numerator = -numerator;
      denominator = -denominator;
    }
    // Tested before reducing, so terms that are too wide only take the longer way: 10^19 / 10
    // passes through cpp_rational and still comes back as the small number 10^18.
    if (!fitsInt64(numerator) || !fitsInt64(denominator)) {
      return number(cpp_int(numerator), cpp_int(denominator));
    }
    RationalNumber result(static_cast<std::int64_t>(numerator));
    if (denominator != 1) {
      // Unsigned, because the magnitude of the lowest 64-bit integer, 2^63, has no signed
      // counterpart. For -6/4 the divisor is 2 and the result -3/2; a numerator of 0 reduces to
      // 0/1.
      const auto magnitude = static_cast<std::uint64_t>(numerator < 0 ? -numerator : numerator);
      const auto divisor =
          static_cast<std::int64_t>(std::gcd(magnitude, static_cast<std::uint64_t>(denominator)));
      result.numerator_ /= divisor;
      result.denominator_ = static_cast<std::int64_t>(denominator) / divisor;
    }
    return result;
  }

  static bool anyOf(const RationalNumber& a, const RationalNumber& b) { return a.large_ || b.large_; }
};

// Reads "-12.50" as whole "12" and decimals "5", hence -(12 * 10 + 5) / 10 = -125/10, which is
// stored as -25/2. Both "." and "," separate.
RationalNumber::RationalNumber(std::string_view decimal) {
  const std::size_t separator = checkDecimal(decimal);
  const bool negative = decimal.starts_with('-');
  const std::string_view whole = decimal.substr(negative, separator - negative);
  // Without a separator, separator + 1 lies behind the end, where substr would throw; the minimum
  // yields empty decimals instead.
  std::string_view decimals = decimal.substr(std::min(separator + 1, decimal.size()));
  // Zeros at the end would only enlarge the scale. If nothing else is there, npos + 1 wraps to 0
  // and leaves the decimals empty.
  decimals = decimals.substr(0, decimals.find_last_not_of('0') + 1);

  // Zeros at the front count here, too; they may lead to the longer way but do not change the
  // result.
  if (whole.size() + decimals.size() <= kMaxSmallDigits) {
    const std::int64_t scale = kPowersOfTen[decimals.size()];
    const std::int64_t magnitude = smallInteger(whole) * scale + smallInteger(decimals);
    *this = Large::number(Wide(negative ? -magnitude : magnitude), Wide(scale));
    return;
  }
  if (decimals.size() > std::numeric_limits<std::uint32_t>::max()) {
    throw std::runtime_error("RationalNumber: number of decimals too large.");
  }
  cpp_int magnitude;
  appendDigits(magnitude, whole);
  // Appending the decimals to the same number shifts the whole part by their count, which matches
  // the scale below.
  appendDigits(magnitude, decimals);
  const cpp_int scale = boost::multiprecision::pow(cpp_int(10), static_cast<unsigned>(decimals.size()));
  *this = Large::number(negative ? cpp_int(-magnitude) : magnitude, scale);
}

RationalNumber RationalNumber::fraction(std::int64_t numerator, std::int64_t denominator) {
  return Large::number(Wide(numerator), Wide(denominator));
}

RationalNumber RationalNumber::nan() {
  RationalNumber result;
  result.denominator_ = 0;
  return result;
}

int RationalNumber::sign() const {
  if (large_) return large_->value.sign();
  return (numerator_ > 0) - (numerator_ < 0);
}

bool RationalNumber::isInteger() const {
  return large_ ? boost::multiprecision::denominator(large_->value) == 1 : denominator_ == 1;
}

// Cuts toward zero, so -7/2 gives -3, and clamps instead of overflowing: 3000000000 gives
// 2147483647.
std::int32_t RationalNumber::getInt() const {
  using Limits = std::numeric_limits<std::int32_t>;
  if (isNaN()) throw DivisionByZero("RationalNumber::getInt() called on NaN.");
  if (!large_) {
    return static_cast<std::int32_t>(
        std::clamp<std::int64_t>(numerator_ / denominator_, Limits::min(), Limits::max()));
  }
  const cpp_int whole =
      boost::multiprecision::numerator(large_->value) / boost::multiprecision::denominator(large_->value);
  return static_cast<std::int32_t>(std::clamp<cpp_int>(whole, Limits::min(), Limits::max()));
}

RationalNumber RationalNumber::operator-() const {
  // The lowest 64-bit integer has no positive counterpart in 64 bits. For other small numbers a
  // change of sign leaves the fraction reduced.
  if (large_ || numerator_ == std::numeric_limits<std::int64_t>::min()) {
    return Large::number(cpp_rational(-Large::fraction(*this)));
  }
  RationalNumber result(*this);
  result.numerator_ = -numerator_;
  return result;
}

RationalNumber operator+(const RationalNumber& a, const RationalNumber& b) {
  using Large = RationalNumber::Large;
  if (a.isNaN() || b.isNaN()) return RationalNumber::nan();
  if (Large::anyOf(a, b)) return Large::number(cpp_rational(Large::fraction(a) + Large::fraction(b)));
  // Keeps the terms small, and for two integers the denominator stays 1, so no common divisor is
  // searched.
  if (a.denominator_ == b.denominator_) {
    return Large::number(Wide(a.numerator_) + b.numerator_, Wide(a.denominator_));
  }
  return Large::number(Wide(a.numerator_) * b.denominator_ + Wide(b.numerator_) * a.denominator_,
                       Wide(a.denominator_) * b.denominator_);
}

RationalNumber operator-(const RationalNumber& a, const RationalNumber& b) { return a + -b; }

RationalNumber operator*(const RationalNumber& a, const RationalNumber& b) {
  using Large = RationalNumber::Large;
  if (a.isNaN() || b.isNaN()) return RationalNumber::nan();
  if (Large::anyOf(a, b)) return Large::number(cpp_rational(Large::fraction(a) * Large::fraction(b)));
  return Large::number(Wide(a.numerator_) * b.numerator_, Wide(a.denominator_) * b.denominator_);
}

// Dividing by zero answers NaN and does not throw.
RationalNumber operator/(const RationalNumber& a, const RationalNumber& b) {
  using Large = RationalNumber::Large;
  if (a.isNaN() || b.isNaN() || b.sign() == 0) return RationalNumber::nan();
  if (Large::anyOf(a, b)) return Large::number(cpp_rational(Large::fraction(a) / Large::fraction(b)));
  // A negative divisor makes the denominator negative, which Large::number turns round: 1/2 by
  // -3/4 is 4/-6 and becomes -2/3.
  return Large::number(Wide(a.numerator_) * b.denominator_, Wide(a.denominator_) * b.numerator_);
}

std::partial_ordering operator<=>(const RationalNumber& a, const RationalNumber& b) {
  using Large = RationalNumber::Large;
  if (a.isNaN() || b.isNaN()) return std::partial_ordering::unordered;
  if (Large::anyOf(a, b)) return Large::fraction(a).compare(Large::fraction(b)) <=> 0;
  if (a.denominator_ == b.denominator_) return a.numerator_ <=> b.numerator_;
  // Multiplying crosswise keeps the order only because stored denominators are positive.
  const Wide left = Wide(a.numerator_) * b.denominator_;
  const Wide right = Wide(b.numerator_) * a.denominator_;
  return left < right ? std::partial_ordering::less
                      : (left > right ? std::partial_ordering::greater : std::partial_ordering::equivalent);
}

bool operator==(const RationalNumber& a, const RationalNumber& b) { return (a <=> b) == 0; }

// Written out because the operator that C++20 derives from == would answer true for NaN. Here both
// == and != are false as soon as one side is NaN.
bool operator!=(const RationalNumber& a, const RationalNumber& b) {
  return !a.isNaN() && !b.isNaN() && !(a == b);
}

std::size_t RationalNumber::hash() const {
  if (large_) return boost::multiprecision::hash_value(large_->value);
  std::size_t seed = 0;
  boost::hash_combine(seed, numerator_);
  boost::hash_combine(seed, denominator_);
  return seed;
}

// Rounds to a multiple of 1 / base^decimals. For 2.345, stored as 469/200, and two decimals, 46900
// / 200 is 234 with rest 100, which goes up by half to 235/100 and is stored as 47/20.
RationalNumber RationalNumber::roundToDecimals(std::uint32_t decimals, Rounding mode,
                                               std::uint8_t base) const {
  if (isNaN()) return *this;
  if (!large_ && base == 10 && decimals <= kMaxSmallDigits) {
    const Wide scale = kPowersOfTen[decimals];
    return Large::number(scaleAndRound(Wide(numerator_), Wide(denominator_), scale, mode), scale);
  }
  const cpp_rational value = Large::fraction(*this);
  const cpp_int scale = boost::multiprecision::pow(cpp_int(base), decimals);
  return Large::number(scaleAndRound<cpp_int>(boost::multiprecision::numerator(value),
                                              boost::multiprecision::denominator(value), scale, mode),
                       scale);
}

RationalNumber RationalNumber::pow(std::int32_t exponent) const {
  // Zero to a negative power would divide by zero; zero to the power of 0 gives 1.
  if (isNaN() || (exponent < 0 && sign() == 0)) return nan();
  const cpp_rational value = Large::fraction(*this);
  // Negated as unsigned, since the lowest std::int32_t has no positive counterpart.
  const unsigned times = exponent < 0 ? -static_cast<unsigned>(exponent) : static_cast<unsigned>(exponent);
  const cpp_int numerator = boost::multiprecision::pow(boost::multiprecision::numerator(value), times);
  const cpp_int denominator = boost::multiprecision::pow(boost::multiprecision::denominator(value), times);
  // A negative exponent swaps the terms: -2/3 to the power of -3 is 27/-8, and Large::number moves
  // the sign up to give -27/8.
  return exponent < 0 ? Large::number(denominator, numerator) : Large::number(numerator, denominator);
}

std::string RationalNumber::toString(std::uint32_t decimals, Rounding mode, char separator) const {
  if (isNaN()) return "NaN";
  std::string text;
  if (!large_ && decimals <= kMaxSmallDigits) {
    const Wide scaled =
        scaleAndRound(Wide(numerator_), Wide(denominator_), Wide(kPowersOfTen[decimals]), mode);
    // std::to_string has no overload for 128 bits, so wider values are printed through cpp_int.
    text = fitsInt64(scaled) ? std::to_string(static_cast<std::int64_t>(scaled)) : cpp_int(scaled).str();
  } else {
    const cpp_rational value = Large::fraction(*this);
    text = scaleAndRound<cpp_int>(boost::multiprecision::numerator(value),
                                  boost::multiprecision::denominator(value),
                                  boost::multiprecision::pow(cpp_int(10), decimals), mode)
               .str();
  }
  if (decimals == 0) return text;
  const std::size_t signLength = text.starts_with('-') ? 1 : 0;
  const std::size_t digits = text.size() - signLength;
  // Fills up with zeros behind the sign until one digit stands before the separator. For -1/20 and
  // two decimals "-5" becomes "-005" and then "-0.05". What rounds to 0 has lost its sign already,
  // so -0.004 gives "0.00".
  if (digits <= decimals) text.insert(signLength, decimals + std::size_t{1} - digits, '0');
  text.insert(text.size() - decimals, 1, separator);
  return text;
}

// Puts NaN before all numbers and treats two NaN as equivalent. Plain < is false for NaN on either
// side, which would make it equivalent to every number and break the strict weak ordering that
// sorted containers need.
bool NumberLess::operator()(const RationalNumber& a, const RationalNumber& b) const {
  if (a.isNaN() || b.isNaN()) return a.isNaN() && !b.isNaN();
  return a < b;
}

}  // namespace ostralrules_54_0
