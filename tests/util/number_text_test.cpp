/*
 * Checks the conversions between numbers and text: formatting, strict parsing, tidying of German
 * number texts and lenient reading. All tests run on one fixture that installs a German-like
 * global locale, so a function that quietly used the locale would show in separators or grouping.
 * Most tables give one input together with the results of several functions, which shows where
 * these differ. An empty optional marks a text that the strict readers refuse.
 */
#include "util/number_text.h"

#include <gtest/gtest.h>

#include <limits>
#include <locale>
#include <optional>
#include <typeinfo>

namespace zolt::util {
namespace {

// Runs under a process locale as German users set it, which no function may heed.
class NumberText : public testing::Test {
 protected:
  struct Punctuation : std::numpunct<char> {
    char do_decimal_point() const override { return ','; }
    char do_thousands_sep() const override { return '.'; }
    // The character with the value 3, not the digit: groups of three.
    std::string do_grouping() const override { return "\3"; }
  };
  // The new locale owns the facet and deletes it, so the bare `new` needs no counterpart. Setting
  // the global locale returns the previous one, which the destructor puts back.
  NumberText() : before_(std::locale::global(std::locale(std::locale::classic(), new Punctuation))) {}
  ~NumberText() override { std::locale::global(before_); }

 private:
  std::locale before_;
};

// Floats are written with four significant digits, so 3.14159 becomes "3,142" and larger values
// turn to an exponent. formatUIntAsInt reinterprets the bits: 4294967295 is 2^32 - 1 and gives -1.
// The largest double has 309 digits before the comma, so with 300 decimals only its beginning is
// compared.
TEST_F(NumberText, WritesMachineTexts) {
  const struct {
    std::string written;
    const char* expected;
  } cases[] = {
      {formatInt(-12345), "-12345"},
      {formatUInt64(std::numeric_limits<std::uint64_t>::max()), "18446744073709551615"},
      {formatUIntAsInt(4294967295), "-1"},
      {formatBool(true), "true"},
      {formatFloat(3.14159F), "3,142"},
      {formatFloat(1234567.F), "1,235e+06"},
      {formatDouble(0.1), "0,1"},
      {formatDecimalComma(-1234.567, 2), "-1234,57"},
      {formatDecimalComma(std::numeric_limits<double>::max(), 300).substr(0, 4), "1797"},
      {formatHex8(0x41, true), "41"},
      {formatHex16(0x1a, true), "001A"},
      {formatHex16(0x1a, false), "001a"},
      {formatHex64(~0ULL, false), "ffffffffffffffff"},
      {formatPointer(nullptr), "0000000000000000"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.written, c.expected);
}

// The limits are those of 32 bits. A minus sign is refused for unsigned even before 0, and spaces,
// a second sign or a remainder spoil the whole text. "1.234" fails although the locale groups with
// a dot.
TEST_F(NumberText, ReadsOnlyWholeIntegersOfTheType) {
  const struct {
    const char* text;
    std::optional<std::int64_t> asInt;
    std::optional<std::int64_t> asUnsigned;
  } cases[] = {
      {"12", 12, 12},
      {"+4", 4, 4},
      {"-12", -12, {}},
      {"-0", 0, {}},
      {"-2147483648", -2147483648, {}},
      {"2147483647", 2147483647, 2147483647},
      {"2147483648", {}, 2147483648},
      {"4294967296", {}, {}},
      {"99999999999999999999999", {}, {}},
      {"", {}, {}},
      {"+", {}, {}},
      {"+-5", {}, {}},
      {"++5", {}, {}},
      {" 12", {}, {}},
      {"12 ", {}, {}},
      {"  -1", {}, {}},
      {"1.5", {}, {}},
      {"1.234", {}, {}},
  };
  // Turns a refusal into an empty optional. Both results are widened to 64 bits so that one table
  // can hold the signed and the unsigned range.
  const auto read = [](auto cast, const char* text) -> std::optional<std::int64_t> {
    try {
      return cast(text);
    } catch (const std::bad_cast&) {
      return {};
    }
  };
  for (const auto& c : cases) {
    EXPECT_EQ(read(lexicalCastInt, c.text), c.asInt) << c.text;
    EXPECT_EQ(read(lexicalCastUInt, c.text), c.asUnsigned) << c.text;
    // No row contains 7, so a 7 can only be the default.
    EXPECT_EQ(toIntOrDefault(c.text, 7), c.asInt.value_or(7)) << c.text;
    EXPECT_EQ(toUIntOrDefault(c.text, 7), c.asUnsigned.value_or(7)) << c.text;
  }
}

TEST_F(NumberText, ReadsWordsForYesAndNo) {
  const struct {
    const char* text;
    std::optional<bool> expected;
  } cases[] = {{"JA", true}, {"Yes", true},   {"true", true},   {"ok", true},
               {"1", true},  {"Nein", false}, {"FALSE", false}, {"no", false},
               {"0", false}, {" 1", {}},      {"", {}},         {"vielleicht", {}}};
  // Each text is tried with both defaults: an unknown word follows the default, a known one gives
  // the same answer twice. Without a default, unknown counts as false.
  for (const auto& c : cases) {
    EXPECT_EQ(parseBoolWordOrDefault(c.text, false), c.expected.value_or(false)) << c.text;
    EXPECT_EQ(parseBoolWordOrDefault(c.text, true), c.expected.value_or(true)) << c.text;
    EXPECT_EQ(isTrueWord(c.text), c.expected.value_or(false)) << c.text;
  }
}

// Comma and point both serve as decimal sign, but not together, and spaces may stand around the
// number and after its sign. Too small a value becomes 0, too large a one is refused. An empty
// text is 0 and not the default.
TEST_F(NumberText, ReadsOnlyWholeDecimalNumbersOfTheType) {
  const struct {
    const char* text;
    std::optional<double> expected;
  } cases[] = {{"1,5", 1.5},    {" - 1.5 ", -1.5}, {"+,5", 0.5},  {"1e3", 1000},  {"1e-999", 0},
               {"", 0},         {"1,5e", {}},      {"1e999", {}}, {"-1e999", {}}, {"1.234,5", {}},
               {"1,5 EUR", {}}, {"0x10", {}},      {"inf", {}},   {"1 2", {}}};
  for (const auto& c : cases) {
    EXPECT_EQ(lexicalCastDecimalDoubleOrDefault(c.text, 7), c.expected.value_or(7)) << c.text;
    // The expected values have exact floats, so comparing them with doubles needs no tolerance.
    EXPECT_EQ(lexicalCastDecimalFloatOrDefault(c.text, 7), c.expected.value_or(7)) << c.text;
  }
  EXPECT_THROW(lexicalCastDecimalDouble("1,5e"), std::bad_cast);
  // Within the range of a double, but above the largest float of about 3.4e38.
  EXPECT_THROW(lexicalCastDecimalFloat("1e39"), std::bad_cast);
}

// The sign does not count towards the width, but the comma does: "-5" becomes "-005", while "- ,5"
// first becomes "-0,5", whose "0,5" is already three wide. Removing leading zeros leaves one
// digit, so "000" ends as "0".
TEST_F(NumberText, PutsGermanNumbersInOrder) {
  const struct {
    const char* text;
    const char* integer;
    const char* withDigitBeforeComma;
    const char* withoutLeadingZeros;
    const char* threeWide;
  } cases[] = {
      {"", "0", "0", "0", "000"},
      {" + 7\t", "7", "7", "7", "007"},
      {"-5", "-5", "-5", "-5", "-005"},
      {"- ,5", "-,5", "-0,5", "-,5", "-0,5"},
      {"  -0012,50 ", "-0012,50", "-0012,50", "-12,50", "-0012,50"},
      {"00,50", "00,50", "00,50", "0,50", "00,50"},
      {"000", "000", "000", "0", "000"},
      {"abc", "abc", "0abc", "abc", "abc"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(normalizeIntegerText(c.text), c.integer) << c.text;
    EXPECT_EQ(normalizeSignedNumber(c.text), c.withDigitBeforeComma) << c.text;
    EXPECT_EQ(normalizeNumberText(c.text), c.withoutLeadingZeros) << c.text;
    EXPECT_EQ(zeroPadNumber(c.text, 3), c.threeWide) << c.text;
  }
  // The sign is dropped here before padding.
  EXPECT_EQ(zeroPadUnsigned("-5", 3), "005");
  EXPECT_EQ(stripSign(" - "), "");
}

// Only the digits before the comma are grouped, counted from the right. Text in front of the sign
// is lost, so "EUR" does not come back.
TEST_F(NumberText, InsertsThousandsSeparators) {
  const struct {
    const char* text;
    const char* expected;
  } cases[] = {{"", ""},
               {"123", "123"},
               {"1234,5", "1.234,5"},
               {"-123456,7890", "-123.456,7890"},
               {"+1000", "+1.000"},
               {"EUR -1234567", "-1.234.567"}};
  for (const auto& c : cases) EXPECT_EQ(insertThousandsSeparators(c.text), c.expected) << c.text;
}

// The integer is cut off at the comma, not rounded: "- 12,99" gives -12. Texts that are no comma
// number read as 0, and so does a bare sign, although it counts as one. A value beyond 64 bits
// stops at the limit of the type.
TEST_F(NumberText, TellsNumbersFromOtherTexts) {
  const struct {
    const char* text;
    bool isCommaNumber;
    bool hasTwoDecimalPlaces;
    bool isDigitString;
    std::int64_t integer;
    double decimal;
  } cases[] = {
      {" +42 ", true, false, true, 42, 42},
      {"- 12,99", true, true, false, -12, -12.99},
      {"12,", true, false, false, 12, 12},
      {",50", true, true, false, 0, 0.5},
      {"-", true, false, false, 0, 0},
      {"1,2,34", false, false, false, 0, 0},
      {"1.5", false, false, false, 0, 0},
      {"4 2", false, false, false, 0, 0},
      {"", false, false, false, 0, 0},
      {"4\xC3\xA4", false, false, false, 0, 0},
      {"-9999999999999999999", true, false, true, std::numeric_limits<std::int64_t>::min(), -1e19},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(isCommaNumber(c.text), c.isCommaNumber) << c.text;
    EXPECT_EQ(hasTwoDecimalPlaces(c.text), c.hasTwoDecimalPlaces) << c.text;
    EXPECT_EQ(isDigitString(c.text), c.isDigitString) << c.text;
    EXPECT_EQ(numberTextToInt64(c.text), c.integer) << c.text;
    EXPECT_EQ(numberTextToDouble(c.text), c.decimal) << c.text;
  }
  // 10^39 exceeds a float but not a double, and 10^400 exceeds both; either way the result is
  // infinite.
  EXPECT_EQ(numberTextToFloat("-1" + std::string(39, '0')), -std::numeric_limits<float>::infinity());
  EXPECT_EQ(numberTextToFloat("1" + std::string(400, '0')), std::numeric_limits<float>::infinity());
  EXPECT_EQ(localeDecimalPoint(), ",");
}

}  // namespace
}  // namespace zolt::util
