/*
 * Pins the results of the string helpers in rules/base/text.h on literal inputs, with weight on
 * the edges: empty text, separators at the ends, positions past the end and numbers beyond 32
 * bits. The tests share no state, so one can change without the others.
 */
#include "rules/base/text.h"

#include <gtest/gtest.h>

#include <limits>
#include <stdexcept>

namespace ostralrules_54_0 {
namespace {

using Texts = std::vector<std::string>;

// Splitting gives one piece more than there are separators, and empty text gives one empty piece.
// ";a;;b" has three separators and gives four pieces, which is why joining restores the text.
TEST(Text, SplitsAndJoinsWithEmptyPieces) {
  const struct {
    const char* text;
    Texts parts;
  } cases[] = {{"", {""}}, {"a", {"a"}}, {"a;", {"a", ""}}, {";a;;b", {"", "a", "", "b"}}};
  for (const auto& c : cases) {
    EXPECT_EQ(splitAtChar(c.text, ';'), c.parts);
    EXPECT_EQ(joinStrings(c.parts, ';'), c.text);
  }
  EXPECT_EQ(joinStringsWith({"a", "", "b"}, ", "), "a, , b");
  EXPECT_EQ(joinStringsWith({}, ", "), "");
}

TEST(Text, TrimsEitherSide) {
  EXPECT_EQ(trim("\r\n a b\t\v\f"), "a b");
  EXPECT_EQ(trim(" \t "), "");
  EXPECT_EQ(trimLeft("00100", "0"), "100");
  EXPECT_EQ(trimRight("00100", "0"), "001");
  EXPECT_EQ(trimChars("-+1+-", "+-"), "1");

  // The search runs backwards from the given position, and 99 is cut to the last character: it
  // passes two blanks and stops at 'b', index 1.
  EXPECT_EQ(findLastNotOf("ab  ", 99, " "), 1u);
  EXPECT_EQ(findLastNotOf("ab  ", 0, " "), 0u);
  EXPECT_EQ(findLastNotOf("  ", 1, " "), std::string_view::npos);
}

TEST(Text, Replaces) {
  EXPECT_EQ(replaceAllCopy("aaa", "aa", "b"), "ba");
  // Inserted text is not searched again, or replacing "x" with "xx" would never end.
  EXPECT_EQ(replaceAllCopy("xax", "x", "xx"), "xxaxx");
  EXPECT_EQ(replaceAllCopy("abc", "", "x"), "abc");
  EXPECT_EQ(replaceChar("1.000.000", '.', ','), "1,000,000");
  EXPECT_EQ(replaceCharsFromSet("1.000,5", ".,", "__"), "1__000__5");
}

TEST(Text, ComparesParts) {
  EXPECT_TRUE(substringEquals("Anlage", "lag", 2, 3));
  EXPECT_TRUE(substringEquals("Anlage", "ge", 4, 99));
  EXPECT_FALSE(substringEquals("Anlage", "lage", 2, 3));
  // The text has six characters, so start 7 throws even for an empty comparison, while a count
  // that is too large, as in 4 and 99, is cut to the rest.
  EXPECT_THROW(substringEquals("Anlage", "", 7, 1), std::out_of_range);
  EXPECT_FALSE(endsWith("b", "ab"));
}

TEST(Text, KnowsBlanks) {
  EXPECT_TRUE(startsWithBlank("\ta"));
  EXPECT_TRUE(endsWithBlank("a "));
  EXPECT_FALSE(startsWithBlank("\na"));
  EXPECT_FALSE(startsWithBlank(""));
  EXPECT_FALSE(endsWithBlank(""));

  EXPECT_TRUE(isBlankText(" \t\n\r"));
  EXPECT_FALSE(isBlankText(" a "));
  EXPECT_FALSE(isBlankText("\t \t"));  // blanks go first, and only once
}

TEST(Text, LowersLettersOfAsciiOnly) {
  // '[' and '@' are the ASCII neighbours of 'Z' and 'A' and mark the ends of the range that is
  // changed.
  EXPECT_EQ(toLowerCopy("STRAßE ÄZ[@"), "straße Äz[@");
  EXPECT_EQ(lowerFirst("ABC"), "aBC");
  EXPECT_EQ(lowerFirst(""), "");
}

TEST(Text, StripsQuotes) {
  EXPECT_EQ(stripFirstAndLast("'ab'"), "ab");
  EXPECT_EQ(stripFirstAndLast("'"), "");
}

TEST(Text, ParsesLeadingNumber) {
  constexpr auto kMax = std::numeric_limits<std::int32_t>::max();
  constexpr auto kMin = std::numeric_limits<std::int32_t>::min();
  // Blanks and one sign may precede the digits, and reading stops at the first other character: "
  // \t-12a3" gives -12. Without digits the result is 0, and values out of range stop at the
  // nearest limit.
  const struct {
    const char* text;
    std::int32_t number;
  } cases[] = {{"12", 12},
               {" \t-12a3", -12},
               {"+007", 7},
               {"", 0},
               {"a1", 0},
               {"+-1", 0},
               {"2147483647", kMax},
               {"2147483648", kMax},
               {"-2147483648", kMin},
               {"-2147483649", kMin},
               {"99999999999999999999999", kMax}};
  for (const auto& c : cases) EXPECT_EQ(parseInt(c.text), c.number) << c.text;
}

TEST(Text, EscapesForMessages) {
  EXPECT_EQ(escapeForMessage("\a\b\t\n\v\f\r", '"'), R"(\a\b\t\n\v\f\r)");
  EXPECT_EQ(escapeForMessage("\x1B\x7F", '"'), R"(\u001B\u007F)");
  // The second argument names the one quote sign to escape; the other stays as it is, while a
  // backslash gets escaped too.
  EXPECT_EQ(escapeForMessage(R"(ä\"')", '"'), R"(ä\\\"')");
  EXPECT_EQ(escapeForMessage(R"("')", '\''), R"("\')");
}

}  // namespace
}  // namespace ostralrules_54_0
