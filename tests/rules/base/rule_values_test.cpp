/*
 * Follows the flags of numbers, texts and dates through calculations: whether a value is invalid,
 * empty or uncertain. For numbers uncertainty has a direction, larger or smaller, and an operation
 * has to work out which directions its result can take. The helpers show and read translate
 * between such a number and a short text, so that a table row states operands and result with
 * their flags. The last test covers the three-valued logic for validation results.
 */
#include "rules/base/rule_values.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <stdexcept>
#include <string>
#include <utility>

#include "rules/base/validation_result.h"

namespace ostralrules_54_0 {
namespace {

// A number as a text: its value, then "+" when it may be larger, "-" when it may be smaller, "!" when it is
// invalid and "?" when it is empty.
std::string show(const OVRRationalNumber& number) {
  // Fractions are rounded to two decimals, so results that differ further behind compare as equal
  // texts.
  const std::uint32_t decimals = number.value().isInteger() ? 0 : 2;
  return number.value().toString(decimals, Rounding::kHalfAwayFromZero, '.') +
         (number.mayBeLarger() ? "+" : "") + (number.mayBeSmaller() ? "-" : "") +
         (number.isInvalid() ? "!" : "") + (number.hasValue() ? "" : "?");
}

// The reverse of show().
OVRRationalNumber read(const std::string& text) {
  // Flags are searched behind the last digit, so the leading minus of "-3+" isn't taken for one.
  // Without a digit npos + 1 wraps to 0 and the value is 0.
  const std::size_t end = text.find_last_of("0123456789") + 1;
  const auto has = [&](char flag) { return text.find(flag, end) != std::string::npos; };
  return {RationalNumber(std::string_view(text).substr(0, end)), has('!'), has('+'), has('-'), has('?')};
}

using Operation = OVRRationalNumber (*)(const OVRRationalNumber&, const OVRRationalNumber&);
// The lambdas capture nothing and so convert to plain function pointers, which lets member
// functions share a table with the static max and min.
constexpr Operation kAdd = [](const auto& a, const auto& b) { return a.add(b); };
constexpr Operation kSubtract = [](const auto& a, const auto& b) { return a.subtract(b); };
constexpr Operation kMultiply = [](const auto& a, const auto& b) { return a.multiply(b); };
constexpr Operation kDivide = [](const auto& a, const auto& b) { return a.divide(b); };
constexpr Operation kPower = [](const auto& a, const auto& b) { return a.power(b); };

// Subtracting turns the direction of the second operand round, and so does multiplying by a
// negative number: -2 times "3+" is "-6-". An empty operand counts as 0, but the result is empty
// only if both are. For max a certain operand is a floor: "5-" and 5 give a plain 5, while 5 and
// "3+-" give "5+", since the 3 may grow past it.
TEST(OVRRationalNumber, CarriesFlagsThroughCalculations) {
  // Powers need a whole exponent of limited size; 0.5 and 1001 give NaN. An even power of "3-" can
  // go both ways, as the base may fall to 2 or below -3. With base -2, "2+" allows -8 as well as
  // 16, but "2-" allows nothing above 4. With base 0, an exponent of "2-" may drop to 0, where the
  // power is 1, so the result is "0+".
  const struct {
    const char* name;
    Operation operation;
    const char* a;
    const char* b;
    const char* result;
  } cases[] = {
      {"add", kAdd, "1+", "2-", "3+-"},
      {"add", kAdd, "0?", "2!", "2!"},
      {"add", kAdd, "0?", "0?", "0?"},
      {"subtract", kSubtract, "5", "3-", "2+"},
      {"subtract", kSubtract, "5-", "3", "2-"},
      {"subtract", kSubtract, "5", "3+", "2-"},
      {"multiply", kMultiply, "2", "3+", "6+"},
      {"multiply", kMultiply, "-2", "3+", "-6-"},
      {"multiply", kMultiply, "-2", "3-", "-6+"},
      {"multiply", kMultiply, "0", "3+-", "0"},
      {"multiply", kMultiply, "0+", "0-", "0-"},
      {"divide", kDivide, "1", "4+", "0.25-"},
      {"divide", kDivide, "1", "4-", "0.25+-"},  // below 0 the quotient is smaller
      {"divide", kDivide, "1!", "0", "NaN"},
      {"max", OVRRationalNumber::max, "5-", "5", "5"},
      {"max", OVRRationalNumber::max, "5-", "3", "5-"},
      {"max", OVRRationalNumber::max, "5", "3+-", "5+"},
      {"min", OVRRationalNumber::min, "5+", "5", "5"},
      {"min", OVRRationalNumber::min, "3+", "5", "3+"},
      {"min", OVRRationalNumber::min, "3", "5+-", "3-"},
      {"power", kPower, "2", "-2", "0.25"},
      {"power", kPower, "0", "-1", "NaN"},
      {"power", kPower, "2", "1001", "NaN"},
      {"power", kPower, "2", "0.5", "NaN"},
      {"power", kPower, "3+-", "0", "1"},
      {"power", kPower, "3-", "2", "9+-"},
      {"power", kPower, "-3+", "3", "-27+"},
      {"power", kPower, "-3+", "2", "9+-"},
      {"power", kPower, "3", "2-", "9-"},
      {"power", kPower, "1", "2+-", "1"},
      {"power", kPower, "0.5", "1+", "0.50-"},
      {"power", kPower, "0", "2+", "0"},
      {"power", kPower, "0", "0+", "1-"},
      {"power", kPower, "0", "2-", "0+"},
      {"power", kPower, "-2", "2+", "4+-"},
      {"power", kPower, "-2", "2-", "4-"},
      {"power", kPower, "-1", "3+-", "-1+"},
      {"power", kPower, "2+", "2+", "4+"},
      {"power", kPower, "2+-", "2+", "4+-"},
      {"power", kPower, "0+-?", "2", "0+?"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(show(c.operation(read(c.a), read(c.b))), c.result) << c.name << " " << c.a << " " << c.b;
  }
}

TEST(OVRRationalNumber, NaNWipesTheFlagsOfTheOtherOperand) {
  for (const Operation operation :
       {kAdd, kSubtract, kMultiply, kDivide, kPower, Operation(OVRRationalNumber::max)}) {
    EXPECT_EQ(show(operation(nanNumber(), read("1+-!"))), "NaN");
    EXPECT_EQ(show(operation(read("1+-!"), nanNumber())), "NaN");
  }
  // As for plain numbers, neither operator holds once NaN is involved.
  EXPECT_FALSE(nanNumber() == emptyNumber());
  EXPECT_FALSE(nanNumber() != emptyNumber());
}

TEST(OVRRationalNumber, CarriesFlagsThroughAbsAndRounding) {
  // A value of -3 that may be larger can come closer to 0 or pass 3, so its absolute value can
  // move either way. If it may be smaller, the absolute value can just grow.
  EXPECT_EQ(show(read("-3+").abs()), "3+-");
  EXPECT_EQ(show(read("-3-").abs()), "3+");
  EXPECT_EQ(show(emptyNumber().abs()), "0+?");
  // Rounding keeps both directions but drops the mark for empty.
  EXPECT_EQ(show(emptyNumber().roundToDecimals(2, Rounding::kFloor)), "0+-");
  EXPECT_EQ(show(read("2.345!").roundToDecimals(2, Rounding::kCeiling)), "2.35!");
}

TEST(OVRRationalNumber, ReadsFieldTexts) {
  // A missing text that is certain gives an empty 0 without directions; an uncertain one may be
  // larger, and also smaller if negative values are allowed. The digits of an invalid text aren't
  // used: "12" gives 0.
  const struct {
    OVRString text;
    bool mayBeNegative;
    const char* expected;
  } cases[] = {{{"-12,5", false, false}, true, "-12.50"},
               {{"", false, false}, true, "0?"},
               {emptyString(), true, "0+-?"},
               {emptyString(), false, "0+?"},
               {{"12", false, true}, true, "0!"}};
  for (const auto& c : cases) {
    EXPECT_EQ(show(OVRRationalNumber(c.text, c.mayBeNegative)), c.expected) << c.text.text();
  }
  // A text that is valid as a field but no number throws instead of giving an invalid number.
  EXPECT_THROW(OVRRationalNumber(OVRString("zwölf", false, false), true), std::runtime_error);
}

TEST(OVRString, ConcatenationIsUncertainOnlyWhereNothingIsKnown) {
  // The invalid side wins: the joined text is invalid and no longer uncertain.
  const OVRString both = emptyString().concat(invalidString());
  EXPECT_EQ(both.text(), "");
  EXPECT_FALSE(both.isUncertain());
  EXPECT_TRUE(both.isInvalid());

  EXPECT_TRUE(emptyString().concat("").isUncertain());
  // One known character is enough to make the result certain, even if the other part is unknown.
  EXPECT_FALSE(emptyString().concat("a").isUncertain());
  EXPECT_EQ(OVRString("a", false, false).concat(OVRString("b", true, false)).text(), "ab");
}

TEST(OVRDate, MaxAndMinPassOverMissingDates) {
  const DateTime early = DateTime::of({2020, 1, 1});
  const DateTime late = DateTime::of({2020, 1, 2});
  const OVRDate a(early, false, false);
  const OVRDate b(late, false, false);
  for (const auto& [x, y] : {std::pair(a, b), std::pair(b, a)}) {
    EXPECT_EQ(OVRDate::max(x, y), b);
    EXPECT_EQ(OVRDate::min(x, y), a);
  }
  // The known date stays, but as uncertain, since the other one might be later.
  EXPECT_EQ(OVRDate::max(a, uncertainDate()), a.asUncertain());
  EXPECT_EQ(OVRDate::min(uncertainDate(), a), a.asUncertain());
  EXPECT_EQ(OVRDate::max(noDate(), noDate()), noDate());
  // An invalid date takes over the result, and the known moment is lost.
  EXPECT_EQ(OVRDate::min(a, invalidDate()), invalidDate());
}

TEST(ValidationResult, CombinesThreeValues) {
  using enum ValidationResult;
  const ValidationResult all[] = {holds, undetermined, fails};
  for (const ValidationResult a : all) {
    for (const ValidationResult b : all) {
      // This works because the enumerators ascend from holds through undetermined to fails: the
      // better result is the minimum, the worse one the maximum.
      EXPECT_EQ(either(a, b), std::min(a, b));
      EXPECT_EQ(both(a, b), std::max(a, b));
    }
  }
  // The first operand would already decide the answer, but a value outside the three is refused
  // all the same.
  EXPECT_THROW(either(holds, ValidationResult(3)), std::invalid_argument);
  EXPECT_THROW(both(fails, ValidationResult(3)), std::invalid_argument);
}

}  // namespace
}  // namespace ostralrules_54_0
