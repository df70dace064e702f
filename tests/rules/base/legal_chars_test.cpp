/*
 * Decides which UTF-8 texts a LegalCharTester accepts, given code point ranges, a trie of extra
 * sequences and a flag that matters when there are no ranges. One character outside them, or one
 * broken byte, refuses the whole text.
 */
#include "rules/base/legal_chars.h"

#include <gtest/gtest.h>

namespace ostralrules_54_0 {
namespace {

// Both bounds belong to a range: '~' and 'ÿ' pass, while U+007F, U+0100 and U+20AB just beside a
// range don't.
constexpr CodePointRange kRanges[] = {{0x0A, 0x0A}, {0x20, 0x7E}, {0xBF, 0xFF}, {0x20AC, 0x20AC}};

TEST(LegalChars, FollowsTheRanges) {
  const LegalCharTrie none;
  const LegalCharTester tester(kRanges, none, false);
  for (const char* value : {"", "Straße", " ~\n", "5 €", "ÿ"}) EXPECT_TRUE(tester.test(value)) << value;
  // The split literal keeps the 'A' from being read as a further hex digit of the escape.
  for (const char* value : {"\t", "a\x7F", "Ω", "Ā", "₫", "😀", "a\xC3",
                            "\xC3"
                            "A",
                            "\xC0\x80", "\x80", "\xED\xA0\x80"}) {
    EXPECT_FALSE(tester.test(value)) << value;
  }
}

TEST(LegalChars, WithoutSetAllowsTheBasicPlane) {
  const LegalCharTrie none;
  const LegalCharTester tester({}, none, false);
  EXPECT_TRUE(tester.test("\tΩ"));
  EXPECT_FALSE(tester.test("😀"));
  EXPECT_FALSE(tester.test("\xFF"));
  EXPECT_TRUE(LegalCharTester({}, none, true).test("😀"));
  EXPECT_FALSE(LegalCharTester(kRanges, none, true).test("😀"));
}

TEST(LegalChars, LongestSequenceDecides) {
  LegalCharTrie trie;
  // Inserting the empty sequence must not make other characters legal.
  for (const std::u32string_view sequence : {U"Ω", U"M\u0302", U"x\u0302\u0303y", U"x\u0302", U""}) {
    trie.insert(sequence);
  }
  const LegalCharTester tester(kRanges, trie, false);
  EXPECT_TRUE(tester.test("aΩM\u0302x\u0302b"));
  EXPECT_TRUE(tester.test("Mx"));
  EXPECT_FALSE(tester.test("a\u0302"));
  EXPECT_FALSE(tester.test("x\u0302\u0303z"));  // no way back to the shorter x and accent
  EXPECT_FALSE(tester.test("x\xCC"));
}

}  // namespace
}  // namespace ostralrules_54_0
