/*
 * Matches UTF-8 values against regular expressions, directly through Pattern, step by step through
 * a Matcher that keeps the groups, and through a cache shared by threads. A match covers the whole
 * value, and find walks through partial matches instead.
 */
#include "rules/base/pattern.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>
#include <vector>

namespace ostralrules_54_0 {
namespace {

TEST(Pattern, StandsForTheWholeValue) {
  const Pattern letter("[A-Z]");
  EXPECT_TRUE(letter.matches("A"));
  for (const char* value : {"", "AB", "1A", "A\n", "a"}) EXPECT_FALSE(letter.matches(value)) << value;

  // The first alternative fits just the "a", so the match must go on to the second.
  EXPECT_TRUE(Pattern("a|ab").matches("ab"));
  EXPECT_TRUE(Pattern("[ /.-]{0,1}").matches({}));
  // A dot stands for a character, not for one of its two bytes.
  EXPECT_TRUE(Pattern("..").matches("äß"));
  EXPECT_FALSE(Pattern(".*").matches("a\xFF"));
}

TEST(Pattern, RefusesInvalidExpression) {
  for (const char* expression : {"(", "\xFF"}) {
    // The second attempt shows that a failed expression leaves nothing usable in the cache.
    for (int attempt = 0; attempt < 2; ++attempt) {
      try {
        getCachedPattern(expression);
        ADD_FAILURE() << expression;
      } catch (const std::runtime_error& error) {
        EXPECT_EQ(error.what(), "Pattern " + std::string(expression) + " nicht valide");
      }
    }
  }
}

// So long that the machine code of the pattern runs out of its stack.
TEST(Pattern, MatchesLongValues) {
  const Pattern pattern("(?:([a-z])|[0-9])*");
  std::string value(50'000, 'a');
  EXPECT_TRUE(pattern.matches(value));
  value += '-';
  EXPECT_FALSE(pattern.matches(value));
}

TEST(Matcher, AnswersGroups) {
  const Pattern pattern("([0-9]{2})([0-9]{2})0[0-9]{8}(x)?");
  const std::string value = "9181081508155";
  Matcher matcher(pattern, value);
  EXPECT_EQ(matcher.group(0), "");
  ASSERT_TRUE(matcher.matches());
  EXPECT_EQ(matcher.groupCount(), 4u);
  // Group 3 took no part in the match, and 4 and 5 don't exist; they all answer an empty text.
  const std::vector<std::string_view> groups = {value, "91", "81", "", "", ""};
  for (std::size_t i = 0; i < groups.size(); ++i) EXPECT_EQ(matcher.group(i), groups[i]) << i;

  Matcher failed(pattern, "918");
  EXPECT_FALSE(failed.matches());
  EXPECT_EQ(failed.group(1), "");
  EXPECT_EQ(matcher.group(1), "91");  // matchers of one thread don't disturb each other
}

TEST(Matcher, FindsAnEmptyMatchOnce) {
  const Pattern pattern("a*");
  Matcher matcher(pattern, "aa");
  EXPECT_TRUE(matcher.find());
  EXPECT_TRUE(matcher.find());  // the nothing behind the last letter
  EXPECT_FALSE(matcher.find());
  // A full match starts from the beginning again, even after find has used up the value.
  EXPECT_TRUE(matcher.matches());
}

TEST(PatternCache, GivesAllThreadsTheSamePattern) {
  std::vector<const Pattern*> found(8);
  std::vector<std::thread> threads;
  for (const Pattern*& pattern : found) {
    threads.emplace_back([&pattern] {
      for (int i = 0; i < 200; ++i) {
        pattern = &getCachedPattern("([a-z]+)([0-9]+)");
        Matcher matcher(*pattern, "feld12");
        EXPECT_TRUE(matcher.matches() && matcher.group(2) == "12");
        // New entries keep the cache growing while other threads look up and use the shared
        // pattern, whose address must stay valid.
        getCachedPattern("other" + std::to_string(i));
      }
    });
  }
  for (std::thread& thread : threads) thread.join();
  for (const Pattern* pattern : found) EXPECT_EQ(pattern, found.front());
}

}  // namespace
}  // namespace ostralrules_54_0
