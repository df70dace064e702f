// Exact numbers: what tax amounts and counts are computed with. No binary floating point anywhere.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace ostralrules_54_0 {

enum class Rounding : std::uint8_t {
  kHalfAwayFromZero = 0,
  kAwayFromZero = 1,
  kTowardZero = 2,
  kCeiling = 3,
  kFloor = 4,
};

// A fraction of whole numbers of any size in lowest terms, or NaN: the result of an operation without one
// (division by zero, 0 to a negative power). NaN is no error; it spreads through what is computed with it.
class RationalNumber {
 public:
  constexpr RationalNumber() = default;  // 0
  constexpr RationalNumber(std::int32_t value) : numerator_(value) {}
  constexpr RationalNumber(std::uint32_t value) : numerator_(value) {}
  constexpr RationalNumber(std::int64_t value) : numerator_(value) {}
  // An optional "-", digits, and at most one decimal separator, "." or ",". The empty text is 0. Anything
  // else throws std::runtime_error, which names text, character and position.
  explicit RationalNumber(std::string_view decimal);
  static RationalNumber fraction(std::int64_t numerator, std::int64_t denominator);
  static RationalNumber nan();

  bool isNaN() const { return denominator_ == 0; }
  int sign() const;  // -1, 0 or 1; 0 for NaN
  bool isInteger() const;
  // Truncated toward zero and clamped to 32 bits. Throws DivisionByZero for NaN.
  std::int32_t getInt() const;

  RationalNumber operator-() const;
  friend RationalNumber operator+(const RationalNumber& a, const RationalNumber& b);
  friend RationalNumber operator-(const RationalNumber& a, const RationalNumber& b);
  friend RationalNumber operator*(const RationalNumber& a, const RationalNumber& b);
  friend RationalNumber operator/(const RationalNumber& a, const RationalNumber& b);

  // NaN is unordered: no comparison with it holds, != included.
  friend std::partial_ordering operator<=>(const RationalNumber& a, const RationalNumber& b);
  friend bool operator==(const RationalNumber& a, const RationalNumber& b);
  friend bool operator!=(const RationalNumber& a, const RationalNumber& b);

  // Equal numbers hash alike, however they were written.
  std::size_t hash() const;

  RationalNumber roundToDecimals(std::uint32_t decimals, Rounding mode, std::uint8_t base = 10) const;
  RationalNumber pow(std::int32_t exponent) const;
  // With exactly that many decimals; "NaN" for NaN. A result that rounds to 0 has no sign.
  std::string toString(std::uint32_t decimals, Rounding mode, char separator) const;

 private:
  struct Large;

  // In lowest terms; the denominator is positive, or 0 for NaN.
  std::int64_t numerator_ = 0;
  std::int64_t denominator_ = 1;
  // Set only for a number whose terms exceed 64 bits, which then stands here alone. Never changed, so copies
  // share it.
  std::shared_ptr<const Large> large_;
};

// The order of sorted containers: NaN before all numbers.
struct NumberLess {
  bool operator()(const RationalNumber& a, const RationalNumber& b) const;
};

}  // namespace ostralrules_54_0
