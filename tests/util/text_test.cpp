/*
 * Feeds the UTF-8 text helpers with tables of inputs and expected results, many of them at the
 * borders: empty texts, broken sequences and characters of four bytes. Positions are byte offsets,
 * while counts and widths are in characters, and kNone stands for not found. Decoding stops at
 * three bytes, which the later tests build on: a text with a longer character is not valid here,
 * yet cutting, searching and trimming must keep that character whole. Helpers that cut a piece off
 * change the text they are given, so their tests work on a copy.
 */
#include "util/text.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace zolt::util {
namespace {

constexpr std::size_t kNone = std::string_view::npos;

TEST(Text, DecodesSequencesOfOneToThreeBytes) {
  // U+FFFF is valid and moves the position by 3, yet gives the same value as a failure, so only
  // the position and isValidUtf8 tell the two apart. Undecodable input moves by one byte, even at
  // the lead byte of 😀, so that a loop still gets forward. An empty text sets the position to npos
  // and counts as valid.
  const struct {
    std::string_view text;
    char16_t codePoint;
    std::size_t next;
    bool valid;
  } cases[] = {
      {"a", u'a', 1, true},
      {"ä", u'ä', 2, true},
      {"€", u'€', 3, true},
      {"\uFFFF", kNoCodePoint, 3, true},
      {"😀", kNoCodePoint, 1, false},
      {"\xE2\x82", kNoCodePoint, 1, false},
      {"\xE2\x82z", kNoCodePoint, 1, false},
      {"\x80", kNoCodePoint, 1, false},
      {"\xFF\x80\x80\x80\x80\x80\x80\x80", kNoCodePoint, 1, false},
      {"", kNoCodePoint, kNone, true},
  };
  for (const auto& c : cases) {
    std::size_t position = 0;
    EXPECT_EQ(nextCodePoint(position, c.text), c.codePoint) << c.text;
    EXPECT_EQ(position, c.next) << c.text;
    EXPECT_EQ(isValidUtf8(c.text), c.valid) << c.text;
  }
  // checkedUpTo is where the valid part ends: ä takes bytes 0 and 1, so the stray byte stands at
  // 2.
  std::size_t checkedUpTo = 0;
  EXPECT_FALSE(isValidUtf8("ä\x80z", checkedUpTo));
  EXPECT_EQ(checkedUpTo, 2U);
}

TEST(Text, EncodesOneToFourBytes) {
  std::string text;
  // The borders between the lengths: 0x7F is the last code point of one byte, 0x7FF of two, 0xFFFF
  // of three. Encoding goes up to four bytes although decoding ends at three.
  for (const char32_t codePoint : {0x7F, 0x80, 0x7FF, 0x800, 0xFFFF, 0x10000, 0x10FFFF}) {
    appendUtf8(text, codePoint);
  }
  EXPECT_EQ(text, "\x7F\u0080\u07FF\u0800\uFFFF\U00010000\U0010FFFF");
}

TEST(Text, CountsBytesWhenACharacterHasNoCodePoint) {
  EXPECT_EQ(countCodePoints("Grüße"), 5U);
  EXPECT_EQ(countCodePoints("ä\x80"), 3U);
  EXPECT_EQ(countCodePoints("a😀"), 5U);
}

TEST(Text, StepsFromCharacterToCharacter) {
  const std::string_view text = "aä€z";
  // The characters take 1, 2, 3 and 1 bytes. Going back starts from npos at the end, but going
  // forward from the last character gives the size, 7, and only from there npos.
  const std::size_t starts[] = {0, 1, 3, 6, kNone};
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(previousCharacterPosition(starts[i + 1], text), starts[i]);
    EXPECT_EQ(nextCharacterPosition(starts[i], text), i < 3 ? starts[i + 1] : text.size());
  }
  EXPECT_EQ(previousCharacterPosition(0, text), kNone);
  EXPECT_EQ(nextCharacterPosition(text.size(), text), kNone);
  // A sequence that is cut off must not carry the position past the end of the text.
  EXPECT_EQ(nextCharacterPosition(0, "\xE2"), 1U);
}

TEST(Text, CutsBetweenCharacters) {
  // Here 😀 is one character although it has no code point, and each byte of a broken sequence
  // counts by itself: two from the left of the sixth text are just E2 and 82. A count beyond the
  // length takes the whole text.
  const struct {
    std::string text;
    std::size_t count;
    const char *left, *afterLeft, *beforeRight, *right;
  } cases[] = {
      {"Grüße", 2, "Gr", "üße", "Grü", "ße"},
      {"1212", 2, "12", "12", "12", "12"},
      {"ab", 5, "ab", "", "", "ab"},
      {"ab", 0, "", "ab", "ab", ""},
      {"😀a😀", 1, "😀", "a😀", "😀a", "😀"},
      {"\xE2\x82€\xE2\x82", 2, "\xE2\x82", "€\xE2\x82", "\xE2\x82€", "\xE2\x82"},
      {"ä\x80\x80", 1, "ä", "\x80\x80", "ä\x80", "\x80"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(utf8DropLeft(c.text, c.count), c.afterLeft);
    EXPECT_EQ(utf8DropRight(c.text, c.count), c.beforeRight);
    // takeLeft and takeRight return the piece and leave the remainder in their argument, so each
    // starts from a fresh copy.
    std::string rest = c.text;
    EXPECT_EQ(takeLeft(rest, c.count), c.left);
    EXPECT_EQ(rest, c.afterLeft);
    rest = c.text;
    EXPECT_EQ(takeRight(rest, c.count), c.right);
    EXPECT_EQ(rest, c.beforeRight);
  }
}

TEST(Text, KnowsPrefixesAndSuffixes) {
  EXPECT_EQ(ensurePrefix("/a", "/"), "/a");
  EXPECT_EQ(ensurePrefix("a", "/"), "/a");
  EXPECT_EQ(ensureSuffix("a/", "/"), "a/");
  EXPECT_EQ(ensureSuffix("a", "/"), "a/");
  // The values of endsByOccurrence fit matches taken from the front without overlap: in aaa the
  // match at 0 leaves a single a, in aaaa the match at 2 reaches the end. A text equal to its
  // suffix gives false, also when both are empty.
  const struct {
    const char *text, *suffix;
    bool ends, endsByOccurrence;
  } cases[] = {{"aaa", "aa", true, false}, {"aaaa", "aa", true, true}, {"aa", "aa", true, false},
               {"a", "", true, true},      {"", "", true, false},      {"aab", "aa", false, false}};
  for (const auto& c : cases) {
    EXPECT_EQ(hasSuffix(c.text, c.suffix), c.ends) << c.text;
    EXPECT_EQ(hasSuffixByOccurrence(c.text, c.suffix), c.endsByOccurrence) << c.text;
  }
}

TEST(Text, SearchesOnlyTheFirstCharacters) {
  // The limit counts characters, the result bytes: b is the third character but stands at byte 4.
  // With a limit of 0 not even the empty needle is found.
  EXPECT_EQ(findInLeft("äöb", "b", 2), kNone);
  EXPECT_EQ(findInLeft("äöb", "b", 3), 4U);
  EXPECT_EQ(findInLeft("ab", "", 1), 0U);
  EXPECT_EQ(findInLeft("ab", "", 0), kNone);
}

TEST(Text, FindsCharactersOfASet) {
  // In aäbäc the characters start at 0, 1, 3, 4 and 6. Unlike in std::string::find_last_of, a
  // start of 0 does not confine the backward searches to the first byte; they still give 4 and 6.
  // A set that is not valid UTF-8 finds nothing in either sense, and a stray byte is not taken for
  // U+FFFF although both decode to kNoCodePoint.
  const struct {
    std::string_view text, set;
    std::size_t start, firstOf, firstNotOf, lastOf, lastNotOf;
  } cases[] = {
      {"aäbäc", "äa", 0, 0, 3, 4, 6},
      {"aäbäc", "äa", 1, 1, 3, 4, 6},
      {":ab", ":", 0, 0, 1, 0, 2},
      {"öö", "ä", 0, kNone, 0, kNone, 2},  // both letters begin with the same byte
      {"ää", "ä", 0, 0, kNone, 2, kNone},
      {"a😀", "a", 0, 0, 1, 0, 1},
      {"ab", "", 1, kNone, 0, kNone, 1},
      {"ab", "a\x80", 0, kNone, kNone, kNone, kNone},
      {"ab", "ab", 2, kNone, kNone, kNone, kNone},
      {"\x80", "\uFFFF", 0, kNone, 0, kNone, 0},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(utf8FindFirstOf(c.text, c.set, c.start), c.firstOf) << c.text;
    EXPECT_EQ(utf8FindFirstNotOf(c.text, c.set, c.start), c.firstNotOf) << c.text;
    EXPECT_EQ(utf8FindLastOf(c.text, c.set, c.start), c.lastOf) << c.text;
    EXPECT_EQ(utf8FindLastNotOf(c.text, c.set, c.start), c.lastNotOf) << c.text;
  }
}

TEST(Text, TakesThePartBesideANeedle) {
  // A missing needle gives the whole text four times. An empty one counts as found at the start
  // for textBefore and at the end for textBeforeLast.
  const struct {
    const char *text, *needle, *before, *beforeLast, *from, *after;
  } cases[] = {
      {"a::b::c", "::", "a", "a::b", "::b::c", "b::c"},
      {"abc", "::", "abc", "abc", "abc", "abc"},
      {"abc", "", "", "abc", "abc", "abc"},
      {"::", "::", "", "", "::", ""},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(textBefore(c.text, c.needle), c.before) << c.text;
    EXPECT_EQ(textBeforeLast(c.text, c.needle), c.beforeLast) << c.text;
    EXPECT_EQ(textFrom(c.text, c.needle), c.from) << c.text;
    EXPECT_EQ(textAfter(c.text, c.needle), c.after) << c.text;
  }
}

TEST(Text, CutsTokensOffEitherEnd) {
  // Without a separator the whole text is the token and nothing is left. A text that ends in its
  // only separator comes out of cutToken in the same way, so the rest does not tell whether an
  // empty token followed.
  const struct {
    const char *text, *first, *afterFirst, *last, *beforeLast;
  } cases[] = {
      {"12:34:56", "12", "34:56", "56", "12:34"},
      {"abc", "abc", "", "abc", ""},
      {":ab", "", "ab", "ab", ""},
      {"ab:", "ab", "", "", "ab"},
      {"", "", "", "", ""},
  };
  for (const auto& c : cases) {
    std::string rest = c.text;
    EXPECT_EQ(cutToken(rest, ":"), c.first) << c.text;
    EXPECT_EQ(rest, c.afterFirst) << c.text;
    rest = c.text;
    EXPECT_EQ(cutLastToken(rest, ":"), c.last) << c.text;
    EXPECT_EQ(rest, c.beforeLast) << c.text;
  }
}

TEST(Text, SplitsAndJoins) {
  using Texts = std::vector<std::string>;
  // Empty parts are kept, both between neighbouring separators and at the end.
  EXPECT_EQ(splitAtAny("a;b,,c", ";,"), (Texts{"a", "b", "", "c"}));
  EXPECT_EQ(splitAtAny("😀§a§", "§"), (Texts{"😀", "a", ""}));
  EXPECT_EQ(splitAtAny("", ","), Texts{""});

  EXPECT_EQ(joinAlternatives({}), "{ leer! }");
  EXPECT_EQ(joinAlternatives({"x"}), "x");
  EXPECT_EQ(joinAlternatives({"x", "y"}), "x oder y");
  EXPECT_EQ(joinAlternatives({"x", "y", "z"}), "x, y oder z");
  // The result is in sorted order, and the separator also follows the last text.
  EXPECT_EQ(concatWithSeparator({"b", "a"}, ";"), "a;b;");
}

TEST(Text, ReplacesAndRemoves) {
  // Inserted text is not searched again, otherwise replacing a by aa would never end.
  EXPECT_EQ(replaceAllText("aaa", "a", "aa"), "aaaaaa");
  // After the match at 1 the search goes on behind it, so the overlapping one at 3 is left alone.
  EXPECT_EQ(replaceAllText("-ababa-", "aba", "x"), "-xba-");
  EXPECT_EQ(replaceAllText("abc", "", "x"), "abc");

  // Matches that arise by removing go too: aabb becomes ab, then nothing. In ababa the leftmost
  // match goes first, which leaves ba.
  EXPECT_EQ(removeAll("aabb", "ab"), "");
  EXPECT_EQ(removeAll("ababa", "aba"), "ba");
  EXPECT_EQ(removeAll("abc", ""), "abc");
  EXPECT_EQ(removeCharacter("1€2€", u'€'), "12");
  EXPECT_EQ(removeAnyOf("ä😀ö\x80-", "ä-"), "😀ö\x80");
}

TEST(Text, KeepsOnlyWhatIsAskedFor) {
  // Only ASCII digits count, so the Arabic three at the end is dropped, and é passes none of the
  // filters.
  const char* text = "Äpfel-Straße 12é😀٣";
  EXPECT_EQ(keepDigits(text), "12");
  EXPECT_EQ(keepLettersAndDigits(text), "pfelStrae12");
  EXPECT_EQ(keepLettersDigitsAndUmlauts(text), "ÄpfelStraße12");
  EXPECT_EQ(sumOfDigits("a19ä٣2"), 12);
}

TEST(Text, TrimsWholeCharacters) {
  // ä and ö share their first byte, so a set compared byte by byte would cut into the ö of öäö.
  // With an empty set, or one that is not valid UTF-8, the text stays as it is.
  const struct {
    std::string_view text, set, both, left, right;
  } cases[] = {
      {" \ta b\r\n", kWhitespace, "a b", "a b\r\n", " \ta b"},
      {"   ", kWhitespace, "", "", ""},
      {" 😀 ", kWhitespace, "😀", "😀 ", " 😀"},
      {" a\x80 ", kWhitespace, "a\x80", "a\x80 ", " a\x80"},
      {"öäö", "ä", "öäö", "öäö", "öäö"},
      {"äöä", "ä", "ö", "öä", "äö"},
      {" a ", "", " a ", " a ", " a "},
      {" a ", " \x80", " a ", " a ", " a "},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(trimCharacterSet(c.text, c.set), c.both) << c.text;
    EXPECT_EQ(trimLeftCharacterSet(c.text, c.set), c.left) << c.text;
    EXPECT_EQ(trimRightCharacterSet(c.text, c.set), c.right) << c.text;
  }
}

TEST(Text, FillsUpToAWidthInCharacters) {
  EXPECT_EQ(padLeft("ä", 3, u'0'), "00ä");
  EXPECT_EQ(padRight("ä", 3, u'·'), "ä··");
  EXPECT_EQ(padLeft("abcd", 3, u'0'), "abcd");
  // The width falls back to bytes just as the count does: 😀 is 4 wide, so 6 leaves room for two
  // dots.
  EXPECT_EQ(padRight("😀", 6, u'.'), "😀..");
}

TEST(Text, EncodesForUrls) {
  EXPECT_EQ(urlEncode("a b/ä~\x7F\n"), "a%20b%2F%C3%A4~\x7F%0A");
  EXPECT_EQ(urlEncode("$&+,/:;=?@ #%"), "%24%26%2B%2C%2F%3A%3B%3D%3F%40%20%23%25");
  // A plus sign stays a plus sign and does not become a blank.
  EXPECT_EQ(urlDecode("%41%4a+%C3%a4"), "AJ+ä");
  // Exactly two hex digits must follow the percent sign. Number parsers such as strtol would also
  // accept the signs, the blank and the 0x in this list.
  for (const char* broken : {"%G1", "%4G", "%-1", "%+1", "% 1", "%0x41", "a%4", "a%"}) {
    EXPECT_THROW(urlDecode(broken), std::invalid_argument) << broken;
  }
}

TEST(Text, KnowsByteOrderMarks) {
  for (const char* marked : {"\xEF\xBB\xBF<a/>", "\xFF\xFE", "+/v8-"}) {
    EXPECT_TRUE(startsWithByteOrderMark(marked)) << marked;
  }
  // A mark counts only when complete: EF BB lacks its third byte, and +/v the fourth one of the
  // UTF-7 mark.
  for (const char* plain : {"", "<a/>", "\xEF\xBB", "+/v"})
    EXPECT_FALSE(startsWithByteOrderMark(plain)) << plain;
}

TEST(Text, FormatsUpToALength) {
  EXPECT_EQ(formatPrintf(20, "%03d %s", 7, "ab"), "007 ab");
  EXPECT_EQ(formatPrintf(4, "%03d %s", 7, "ab"), "007 ");
  const char* absent = nullptr;
  EXPECT_EQ(formatPrintf(4, absent, 7), "");
}

TEST(Text, ScramblesReversibly) {
  for (const std::string text : {"", "a", "ab", "abc", "Grüße 😀"}) {
    const std::string scrambled = scrambleText(text);
    // Two output bytes stand for each input byte, so a text of odd length cannot be a result and
    // unscrambles to nothing.
    EXPECT_EQ(scrambled.size(), 2 * text.size());
    EXPECT_EQ(unscrambleText(scrambled), text);
  }
  EXPECT_EQ(unscrambleText("abc"), "");
}

}  // namespace
}  // namespace zolt::util
