/*
 * Tests case conversion, comparison, the check for allowed characters and the lookup of character
 * properties on UTF-8 text. Positions are byte offsets, so a character beyond ASCII moves them by
 * more than one. The check knows two sets, a narrower one for print and a wider one for names, and
 * the tables hold the expected result for both.
 */
#include "util/characters.h"

#include <gtest/gtest.h>

namespace zolt::util {
namespace {

// Stands for a text in which nothing is rejected.
constexpr std::size_t kNone = std::string_view::npos;

TEST(Characters, ChangeTheirCase) {
  // Letters outside the supported set, here Greek and Cyrillic, stay as they are, and so do emoji
  // and a cut-off byte. ß has no upper form here, though ẞ becomes ß. U+01F0 turns into J and a
  // combining mark, so a conversion may change the number of characters.
  const struct {
    const char* text;
    const char* lower;
    const char* upper;
  } cases[] = {
      {"ÄÖÜ ẞ straße", "äöü ß straße", "ÄÖÜ ẞ STRAßE"},
      {"ΑΒΓ αβγ Жж", "ΑΒΓ αβγ Жж", "ΑΒΓ αβγ Жж"},
      {"\u01F0 J\u030C j\u030C", "\u01F0 \u01F0 \u01F0", "J\u030C J\u030C J\u030C"},
      {"ÿ Ÿ ə", "ÿ ÿ ə", "Ÿ Ÿ Ə"},
      {"A😀b\xC3", "a😀b\xC3", "A😀B\xC3"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(toLowerUtf8(c.text), c.lower);
    EXPECT_EQ(toUpperUtf8(c.text), c.upper);
  }
}

TEST(Characters, CompareWithoutCase) {
  EXPECT_EQ(compareIgnoreCase("Käse", "KÄSE"), 0);
  EXPECT_LT(compareIgnoreCase("ABC", "abd"), 0);
  EXPECT_GT(compareIgnoreCase("ab", "A"), 0);
  // ß is not expanded to SS, so the two spellings differ.
  EXPECT_NE(compareIgnoreCase("Straße", "STRASSE"), 0);
}

TEST(Characters, AreAllowedInPrintOrInNames) {
  using namespace std::string_view_literals;
  // Names may hold a base letter with certain marks, matched byte by byte. U+0300 is CC 80 and
  // U+0301 is CC 81: after aC the byte CC at 2 still fits, so U+0301 is rejected at 3. B takes no
  // such mark and fails at 2 already. A single NUL at the end is allowed in names, two are not.
  const struct {
    std::string_view text;
    std::size_t rejectedInPrint;
    std::size_t rejectedInNames;
  } cases[] = {
      {"", kNone, kNone},
      {"Müller-Lüdenscheidt Ž €", kNone, kNone},
      {"Łódź", 0, kNone},
      {"a\tb", 1, kNone},
      {"a©", 1, kNone},
      {"a\0"sv, 1, kNone},
      {"a\0\0"sv, 1, 1},
      {"a😀b", 1, 1},
      {"aC\u0300", 2, kNone},
      {"aB\u0300", 2, 2},
      {"aC\u0301", 2, 3},  // a mark begins well, but is none of those that C may have
      {"L\u0325\u0304x", 1, kNone},
      {"L\u0304", 1, 2},
      {"\u0301", 0, 0},
      {"a\xC3", 1, 2},
      {"a\xC3z", 1, 2},
  };
  for (const auto& c : cases) {
    // The odd start value shows that the position is also written on success, as npos.
    std::size_t rejectedAt = 99;
    EXPECT_EQ(checkAllowedCharacters(c.text, true, &rejectedAt), c.rejectedInPrint == kNone) << c.text;
    EXPECT_EQ(rejectedAt, c.rejectedInPrint) << c.text;
    EXPECT_EQ(checkAllowedCharacters(c.text, false, &rejectedAt), c.rejectedInNames == kNone) << c.text;
    EXPECT_EQ(rejectedAt, c.rejectedInNames) << c.text;
  }
}

TEST(Characters, TellWhereTheFirstDisallowedOneEnds) {
  // The result is the offset behind the character: one byte for a and two for Ł make 3, while the
  // four bytes of the emoji make 5.
  EXPECT_EQ(endOfFirstDisallowed("aŁb", false), 3U);
  EXPECT_EQ(endOfFirstDisallowed("a😀b", false), 5U);
  EXPECT_EQ(endOfFirstDisallowed("a\tb", false), 2U);
  EXPECT_EQ(endOfFirstDisallowed("a\tb\r\n", true), kNone);
}

TEST(Characters, KnowTheirProperties) {
  const CharacterEntry& entry = lookupCharacter(u'Ž');
  EXPECT_EQ(entry.category, CharacterCategory::kUpperCaseLetter);
  EXPECT_EQ(entry.latin9, 0xB4);
  EXPECT_EQ(entry.casePartner, u'ž');
  EXPECT_EQ(std::string(entry.decomposition.data()), "Z\u030C");
  // A character without an entry yields one whose codePoint is 0xFFFF, so a caller has to compare
  // that field to notice it.
  for (const char16_t unknown : {u'\0', u'\u0180', u'\u2266', u'\uFFFF'}) {
    EXPECT_EQ(lookupCharacter(unknown).codePoint, 0xFFFF);
  }
}

}  // namespace
}  // namespace zolt::util
