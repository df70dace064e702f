/*
 * Checks the random texts and numbers by drawing often enough that a value which never comes up
 * points to an error. Forbidden substrings are also chosen so tightly that just one text, or none,
 * remains.
 */
#include "util/random.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "util/text.h"

namespace zolt::util {
namespace {

// Has neither 0 nor O. It must match the alphabet of randomString, or the tests that forbid nearly
// everything lose their meaning.
constexpr std::string_view kAlphabet = "123456789ABCDEFGHIJKLMNPQRSTUVWXYZ";

// All pairs of characters except "AB" and "BC".
std::set<std::string> almostAllPairs() {
  std::set<std::string> pairs;
  for (const char first : kAlphabet) {
    for (const char second : kAlphabet) pairs.insert({first, second});
  }
  pairs.erase("AB");
  pairs.erase("BC");
  return pairs;
}

TEST(Random, DrawsTextsWithoutForbiddenOnes) {
  RandomGenerator generator;
  std::set<char> drawn;
  for (int i = 0; i < 2000; ++i) {
    // The empty text is contained in every string, so it must be ignored or nothing could be
    // drawn.
    const std::string text = randomString(generator, 3, {"", "A", "12"});
    EXPECT_EQ(text.size(), 3U);
    EXPECT_FALSE(contains(text, "12")) << text;
    drawn.insert(text.begin(), text.end());
  }
  EXPECT_EQ(std::string(drawn.begin(), drawn.end()), "123456789BCDEFGHIJKLMNPQRSTUVWXYZ");

  EXPECT_EQ(randomString(generator, 0), "");
  // Only A-B and B-C may follow each other, so "ABC" is the single text of length 3, and none of
  // length 4 exists.
  EXPECT_EQ(randomString(generator, 3, almostAllPairs()), "ABC");
}

TEST(Random, RefusesToDrawWhatCannotBe) {
  RandomGenerator generator;
  std::set<std::string> alphabet;
  for (const char character : kAlphabet) alphabet.insert({character});
  EXPECT_THROW(randomString(generator, 1, alphabet), std::invalid_argument);
  EXPECT_THROW(randomString(generator, 4, almostAllPairs()), std::invalid_argument);
  // The upper bound is excluded, so 6 to 6 is an empty range.
  EXPECT_THROW(randomInt(generator, 6, 6), std::range_error);
}

TEST(Random, DrawsEveryNumberOfARange) {
  RandomGenerator generator;
  std::set<std::int32_t> drawn;
  for (int i = 0; i < 2000; ++i) {
    drawn.insert(randomInt(generator, -3, 3));
    EXPECT_GE(randomNonNegative(generator), 0);
  }
  EXPECT_EQ(drawn, (std::set<std::int32_t>{-3, -2, -1, 0, 1, 2}));
}

}  // namespace
}  // namespace zolt::util
