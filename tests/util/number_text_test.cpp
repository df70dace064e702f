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
    std::string do_grouping() const override { return "\3"; }
  };
  NumberText() : before_(std::locale::global(std::locale(std::locale::classic(), new Punctuation))) {}
  ~NumberText() override { std::locale::global(before_); }

 private:
  std::locale before_;
};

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
    EXPECT_EQ(toIntOrDefault(c.text, 7), c.asInt.value_or(7)) << c.text;
    EXPECT_EQ(toUIntOrDefault(c.text, 7), c.asUnsigned.value_or(7)) << c.text;
  }
}

}  // namespace
}  // namespace zolt::util
