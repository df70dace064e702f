/*
 * Checks the regular expression wrapper: compiling a pattern, then walking over its matches with
 * RegexMatchIterator. Each successful `next` moves the match on, and `prefix`, `suffix` and
 * `group` describe the current one. Offsets count bytes of UTF-8 text.
 */
#include "util/regex.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <vector>

namespace zolt::util {
namespace {

TEST(Regex, RefusesABrokenPattern) {
  try {
    const Regex regex("a(", true);
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_STREQ(error.what(), "Pattern a( nicht valide");
  }
}

TEST(Regex, WalksOverMatches) {
  const Regex regex(R"(\$([^{.\$]+)\.Wert\$(!)?)", true);
  const std::string text = "x $A.Wert$ ü $B.Wert$";
  RegexMatchIterator match(regex, text);
  // Before the first `next` there is no match, and groups read as empty.
  EXPECT_EQ(match.group(0), "");
  EXPECT_EQ(match.groupRange(1), std::pair(std::size_t{0}, std::size_t{0}));

  ASSERT_TRUE(match.next());
  EXPECT_EQ(match.prefix(), "x ");
  EXPECT_EQ(match.group(1), "A");
  EXPECT_EQ(match.suffix(), " ü $B.Wert$");
  ASSERT_TRUE(match.next());
  // The prefix starts at the end of the previous match, not at the start of the text.
  EXPECT_EQ(match.prefix(), " ü ");

  // Without a further match it stays where it is.
  EXPECT_FALSE(match.next());
  EXPECT_EQ(match.group(1), "B");
  EXPECT_EQ(match.suffix(), "");

  // The whole match counts as group 0, so two pairs of brackets make three.
  EXPECT_EQ(match.groupCount(), 3U);
  EXPECT_EQ(match.group(2), "");  // took no part
  EXPECT_EQ(match.group(3), "");  // does not exist
  ASSERT_TRUE(match.first());
  EXPECT_EQ(match.group(1), "A");
}

TEST(Regex, StepsOverEmptyMatches) {
  const Regex regex("a*", true);
  const std::string text = "baa😀";
  RegexMatchIterator match(regex, text);
  std::vector<std::pair<std::string, std::string>> found;
  while (found.size() < 9 && match.next()) found.emplace_back(match.prefix(), match.group(0));
  // After an empty match the search must move on or it would find the same place forever; the
  // limit of 9 ends the loop in that case. The step covers a whole character, so the four bytes of
  // the emoji appear together in the last prefix.
  const std::vector<std::pair<std::string, std::string>> expected = {
      {"", ""}, {"b", "aa"}, {"", ""}, {"😀", ""}};
  EXPECT_EQ(found, expected);
}

TEST(Regex, WalksOverManyMatchesInAShortTime) {
  const Regex regex("ü", true);
  std::string text;
  // Four bytes a round, so 2,000,000 in all. Work over the whole text at each match would grow
  // with the square of that.
  for (int i = 0; i < 500'000; ++i) text += "xü ";
  RegexMatchIterator match(regex, text);
  int count = 0;
  while (match.next()) ++count;
  EXPECT_EQ(count, 500'000);
}

// Alternatives are tried from left to right: "a|ab" settles for "a" and leaves the b over, and no
// longer match is looked for.
TEST(Regex, MatchesAWholeTextWithItsFirstMatchOnly) {
  const Regex shorterFirst("a|ab", false);
  const Regex longerFirst("ab|a", false);
  const std::string text = "ab";
  EXPECT_FALSE(RegexMatchIterator(shorterFirst, text).matchesWhole());
  EXPECT_TRUE(RegexMatchIterator(longerFirst, text).matchesWhole());
}

TEST(Regex, FindsNothingInBrokenUtf8) {
  const Regex regex("a", true);
  // The lone lead byte comes after a possible match, yet the whole text is refused.
  const std::string text = "a\xC3";
  EXPECT_FALSE(RegexMatchIterator(regex, text).next());
}

TEST(Regex, KnowsItsUnicodeVersion) {
  const Regex regex(R"(\d+\.\d+\.\d+)", false);
  const std::string version = getUnicodeVersion();
  EXPECT_TRUE(RegexMatchIterator(regex, version).matchesWhole()) << version;
}

}  // namespace
}  // namespace zolt::util
