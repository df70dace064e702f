/*
 * Reads, calculates, compares, rounds and prints exact fractions. Many cases cross the border of
 * 64 bits and back, because results must not depend on which side of it an intermediate value lay.
 * Division by zero gives NaN instead of an error, and NaN then passes through further calculations
 * until a conversion to int throws. Texts are the usual way in and out, so reading and printing
 * also serve as the yardstick for the other tests.
 */
#include "rules/base/rational_number.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <limits>
#include <ostream>
#include <set>
#include <stdexcept>
#include <string>

#include "rules/base/exceptions.h"

namespace ostralrules_54_0 {

// GoogleTest finds this function through the namespace of its argument, so it can't move into the
// unnamed namespace below. It cuts after six decimals, so numbers that differ further behind look
// the same in a failure message.
void PrintTo(const RationalNumber& number, std::ostream* out) {
  *out << number.toString(6, Rounding::kTowardZero, '.');
}

namespace {

using namespace std::string_literals;

constexpr auto kNearest = Rounding::kHalfAwayFromZero;

RationalNumber number(std::string_view decimal) { return RationalNumber(decimal); }

TEST(RationalNumber, ReadsDecimals) {
  // Comma and point both separate decimals, and digits may be missing on either side. A leading
  // zero doesn't mean octal: "010" is 10. An empty text and a lone minus are 0. The lowest 64-bit
  // value has no positive counterpart of that width, so its digits can't simply be read first and
  // negated afterwards.
  const struct {
    const char* text;
    RationalNumber value;
  } cases[] = {{"1,5", RationalNumber::fraction(3, 2)},
               {"1.50", RationalNumber::fraction(3, 2)},
               {"-0,50", RationalNumber::fraction(-1, 2)},
               {",5", RationalNumber::fraction(1, 2)},
               {"5,", 5},
               {"007", 7},
               {"010", 10},
               {"-0,05", RationalNumber::fraction(-1, 20)},
               {"", 0},
               {"-", 0},
               {"-0", 0},
               {"0,000", 0},
               {"9223372036854775807", std::numeric_limits<std::int64_t>::max()},
               {"-9223372036854775808", std::numeric_limits<std::int64_t>::min()}};
  for (const auto& c : cases) EXPECT_EQ(number(c.text), c.value) << c.text;
}

TEST(RationalNumber, KeepsEveryDigitOfLongNumbers) {
  const std::string digits =
      "-12345678901234567890123456789012345678901234567890.00000000000000000000000000001";
  // The minus is taken off before zeros go in front, since it is accepted at the very start only.
  // Zeros at both ends must not change the number.
  EXPECT_EQ(number("000" + digits.substr(1) + "000").toString(29, kNearest, '.'), digits.substr(1));
  EXPECT_EQ(number(digits).toString(29, kNearest, '.'), digits);
}

TEST(RationalNumber, NamesTheCharacterThatItRefuses) {
  // The index counts bytes, and a byte outside ASCII is shown as an escape: the euro sign is
  // reported by its first byte, E2. A second separator is refused where it stands, so "1.2.3"
  // names index 3.
  const struct {
    std::string text;
    std::string error;
  } cases[] = {{"12a", R"(RationalNumber("12a"): unexpected character 'a' (U+0061) at index 2.)"},
               {"1.2.3", R"(RationalNumber("1.2.3"): unexpected character '.' (U+002E) at index 3.)"},
               {"+1", R"(RationalNumber("+1"): unexpected character '+' (U+002B) at index 0.)"},
               {" 1", R"(RationalNumber(" 1"): unexpected character ' ' (U+0020) at index 0.)"},
               {"1e3", R"(RationalNumber("1e3"): unexpected character 'e' (U+0065) at index 1.)"},
               {"1-", R"(RationalNumber("1-"): unexpected character '-' (U+002D) at index 1.)"},
               {"5€", R"(RationalNumber("5€"): unexpected character '\u00E2' (U+00E2) at index 1.)"}};
  for (const auto& c : cases) {
    try {
      number(c.text);
      ADD_FAILURE() << c.text;
    } catch (const std::runtime_error& error) {
      EXPECT_EQ(error.what(), c.error);
    }
  }
  // The s suffix keeps the zero character in the string; a plain literal would end before it and
  // read as 12.
  EXPECT_THROW(number("12\0"s), std::runtime_error);
}

TEST(RationalNumber, CalculatesExactlyWithinAndBeyond64Bits) {
  const RationalNumber large = number("9223372036854775807");
  const RationalNumber small = RationalNumber::fraction(1, std::numeric_limits<std::int64_t>::max());
  EXPECT_EQ(number("0.1") + number("0.2"), number("0.3"));
  EXPECT_EQ(number("19.99") - number("20"), number("-0.01"));
  EXPECT_EQ(number("1.19") * number("100"), 119);
  EXPECT_EQ(RationalNumber(1) / -3, RationalNumber::fraction(-1, 3));
  EXPECT_EQ(large + 1, number("9223372036854775808"));
  EXPECT_EQ(large * large, number("85070591730234615847396907784232501249"));
  // Negating the lowest 64-bit value gives 9223372036854775808, one more than fits; subtracting 1
  // leads back to the largest.
  EXPECT_EQ(-RationalNumber(std::numeric_limits<std::int64_t>::min()) - 1, large);
  EXPECT_EQ(large * large / -large, -large);
  // Equal numbers need equal hashes, so a result that fits into 64 bits again must hash like one
  // that never left them.
  EXPECT_EQ((large + 1 - large).hash(), RationalNumber(1).hash());
  EXPECT_EQ((small * small / small).hash(), small.hash());
  EXPECT_TRUE((large + 1).isInteger());
  EXPECT_FALSE((small * small).isInteger());
  EXPECT_EQ((-(small * small)).sign(), -1);
}

TEST(RationalNumber, OrdersByValue) {
  const char* ascending[] = {"-99999999999999999999",
                             "-9223372036854775808",
                             "-1.5",
                             "-1.49",
                             "0",
                             "0.000000000000000000001",
                             "0.333",
                             "9223372036854775807",
                             "9223372036854775807.5"};
  for (std::size_t i = 0; i < std::size(ascending); ++i) {
    for (std::size_t j = 0; j < std::size(ascending); ++j) {
      // Each pair is compared in both orders and each number with itself; the positions in the
      // sorted list give the expected answer.
      EXPECT_EQ(number(ascending[i]) <=> number(ascending[j]), i <=> j)
          << ascending[i] << " " << ascending[j];
    }
  }
}

TEST(RationalNumber, NoComparisonWithNaNHolds) {
  const RationalNumber nan = RationalNumber::fraction(1, 0);
  ASSERT_TRUE(nan.isNaN());
  for (const RationalNumber& other : {RationalNumber(0), nan}) {
    // Even != is false, unlike for a floating-point NaN. Code that negates a comparison therefore
    // gets another answer than code that uses the opposite operator.
    EXPECT_FALSE(nan == other || nan != other || nan < other || nan > other || nan <= other || nan >= other);
    EXPECT_TRUE((nan + other).isNaN() && (nan * other).isNaN() && (other / nan).isNaN());
  }
  EXPECT_TRUE((RationalNumber(1) / 0).isNaN());
  EXPECT_EQ(nan.toString(2, kNearest, ','), "NaN");
  EXPECT_THROW(nan.getInt(), DivisionByZero);
}

TEST(RationalNumber, SortedContainersKeepNaNBesideNumbers) {
  // With plain < NaN would be neither below nor above a number and so pass for equal to it, which
  // breaks the order of a set. NumberLess puts NaN before the numbers and treats two of them as
  // the same, so three of the four entries remain.
  const std::set<RationalNumber, NumberLess> numbers = {5, RationalNumber::nan(), 3, RationalNumber::nan()};
  EXPECT_EQ(numbers.size(), 3u);
  EXPECT_TRUE(numbers.begin()->isNaN());
  EXPECT_EQ(*numbers.rbegin(), 5);
}

TEST(RationalNumber, RoundsByMode) {
  // The columns are: nearest with halves away from zero, away from zero, toward zero, up, and
  // down. They differ most for negative values: -2.1 becomes -2, -3, -2, -2 and -3. A result of
  // zero loses its minus, so -0.004 prints as "0.00".
  const struct {
    const char* value;
    std::uint32_t decimals;
    const char* rounded[5];  // in the order of the modes
  } cases[] = {{"2.345", 2, {"2.35", "2.35", "2.34", "2.35", "2.34"}},
               {"-2.345", 2, {"-2.35", "-2.35", "-2.34", "-2.34", "-2.35"}},
               {"2.5", 0, {"3", "3", "2", "3", "2"}},
               {"-2.5", 0, {"-3", "-3", "-2", "-2", "-3"}},
               {"-2.1", 0, {"-2", "-3", "-2", "-2", "-3"}},
               {"2.49", 0, {"2", "3", "2", "3", "2"}},
               {"-7", 1, {"-7.0", "-7.0", "-7.0", "-7.0", "-7.0"}},
               {"-0.004", 2, {"0.00", "-0.01", "0.00", "0.00", "-0.01"}},
               {"10000000000000000000.05",
                1,  // beyond 64 bits
                {"10000000000000000000.1", "10000000000000000000.1", "10000000000000000000.0",
                 "10000000000000000000.1", "10000000000000000000.0"}}};
  for (const auto& c : cases) {
    for (std::uint8_t mode = 0; mode < 5; ++mode) {
      EXPECT_EQ(number(c.value).roundToDecimals(c.decimals, Rounding(mode)), number(c.rounded[mode]))
          << c.value << " " << int(mode);
      EXPECT_EQ(number(c.value).toString(c.decimals, Rounding(mode), '.'), c.rounded[mode]);
    }
  }
  // The last argument is the base. Two binary places mean quarters: a third is 1.33 quarters,
  // which rounds to one.
  EXPECT_EQ(RationalNumber::fraction(1, 3).roundToDecimals(2, kNearest, 2), RationalNumber::fraction(1, 4));
  // An unknown mode is refused even though 1 needs no rounding.
  EXPECT_THROW(number("1").roundToDecimals(2, Rounding(5)), std::runtime_error);
}

TEST(RationalNumber, PrintsAllDecimals) {
  EXPECT_EQ(RationalNumber::fraction(1, 3).toString(2, kNearest, '.'), "0.33");
  EXPECT_EQ(RationalNumber::fraction(-1, 200).toString(2, kNearest, ','), "-0,01");
  EXPECT_EQ(number("0.05").toString(2, kNearest, ','), "0,05");
  EXPECT_EQ(number("123.456").toString(2, kNearest, ','), "123,46");
  EXPECT_EQ(RationalNumber().toString(3, kNearest, '.'), "0.000");
  // Shifted by 18 places this value no longer fits into 64 bits, and for the 20 places below the
  // power of ten alone doesn't.
  EXPECT_EQ(number("9000000000.5").toString(18, kNearest, '.'), "9000000000.500000000000000000");
  EXPECT_EQ(number("1.5").toString(20, kNearest, '.'), "1.50000000000000000000");
}

TEST(RationalNumber, ConvertsToIntWithinItsRange) {
  // Fractions are cut toward zero, and values out of range stop at the nearest limit of 32 bits
  // instead of wrapping round.
  const struct {
    const char* value;
    std::int32_t expected;
  } cases[] = {{"3.5", 3},
               {"-3.5", -3},
               {"1000000000000", 2147483647},
               {"-1000000000000", -2147483648},
               {"-99999999999999999999999", -2147483648},
               {"7.0000000000000000000000001", 7}};
  for (const auto& c : cases) EXPECT_EQ(number(c.value).getInt(), c.expected) << c.value;
}

TEST(RationalNumber, RaisesToWholePowers) {
  // A negative exponent swaps numerator and denominator: (2/3)^-2 is (3/2)^2, or 9/4. For 0 that
  // would divide by zero, hence the NaN below.
  EXPECT_EQ(RationalNumber::fraction(2, 3).pow(-2), RationalNumber::fraction(9, 4));
  EXPECT_EQ(RationalNumber(-2).pow(-3), RationalNumber::fraction(-1, 8));
  EXPECT_EQ(RationalNumber(10).pow(20), number("100000000000000000000"));
  EXPECT_EQ(RationalNumber(0).pow(0), 1);
  EXPECT_TRUE(RationalNumber(0).pow(-1).isNaN());
}

}  // namespace
}  // namespace ostralrules_54_0
