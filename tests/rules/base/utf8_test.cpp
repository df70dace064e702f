/*
 * Checks that code points survive being written and read back, that malformed bytes are refused,
 * and that substrings are cut by code point instead of by byte. Reading works through a position
 * that the decoder moves, so the tests check both the result and where the position ends up.
 */
#include "rules/base/utf8.h"

#include <gtest/gtest.h>

namespace ostralrules_54_0 {
namespace {

TEST(Utf8, WritesAndReadsBackEveryLength) {
  // The values are the borders of the encoded lengths, such as 0x7F with one byte and 0x80 with
  // two, and the neighbours of the surrogate range, 0xD7FF and 0xE000.
  for (const char32_t codePoint :
       {0x0, 0x7F, 0x80, 0x7FF, 0x800, 0xD7FF, 0xE000, 0xFFFF, 0x10000, 0x10FFFF}) {
    std::string text;
    utf8Append(text, codePoint);
    std::size_t position = 0;
    EXPECT_EQ(utf8Decode(text, position), codePoint);
    EXPECT_EQ(position, text.size());
    EXPECT_EQ(utf8Length(text), 1u);
  }
  std::string text;
  utf8Append(text, U'😀');
  EXPECT_EQ(text, "😀");
}

TEST(Utf8, RefusesBrokenSequences) {
  const struct {
    const char* what;
    std::string_view text;
  } cases[] = {{"lone continuation", "\x80"},
               {"letter for a continuation", "\xC3\x41"},
               {"overlong", "\xC0\x80"},
               {"overlong", "\xE0\x9F\xBF"},
               {"surrogate", "\xED\xA0\x80"},
               {"above U+10FFFF", "\xF4\x90\x80\x80"},
               {"five bytes", "\xF8\x88\x80\x80\x80"},
               {"no UTF-8 byte", "\xFF"},
               {"cut off", "\xE2\x82"}};
  for (const auto& c : cases) {
    std::size_t position = 0;
    EXPECT_FALSE(utf8Decode(c.text, position)) << c.what;
    // After a broken sequence the position has moved on, so a loop can continue; a sequence cut
    // off by the end of the text leaves it at 0.
    EXPECT_EQ(position == 0, std::string_view(c.what) == "cut off") << c.what;
    // In broken text each byte counts as one character: "\xE2\x82" has length 2.
    EXPECT_EQ(utf8Length(c.text), c.text.size()) << c.what;
  }
  std::size_t position = 1;
  EXPECT_FALSE(utf8Decode("a", position));
  EXPECT_EQ(position, std::string_view::npos);
}

TEST(Utf8, CutsAtCodePoints) {
  constexpr std::size_t kAll = std::string_view::npos;
  const struct {
    std::string_view text;
    std::size_t first, count;
    std::string_view part;
  } cases[] = {{"aäb", 1, 1, "ä"},
               {"aäb", 1, kAll, "äb"},
               {"aäb", 5, 1, ""},
               {"aäb", 0, 0, ""},
               {"\xFF"
                "ab",
                1, 1, "\uFFFD"},
               {"ab\xFF"
                "c",
                1, 9, "b\uFFFD"},
               {"ab\xFF", 0, 2, "ab"}};
  for (const auto& c : cases) EXPECT_EQ(utf8Substring(c.text, c.first, c.count), c.part) << c.text;
}

}  // namespace
}  // namespace ostralrules_54_0
