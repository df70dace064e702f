/*
 * Checks how path text is split into steps and how a pattern compares with the position of a node.
 * Both sides of matchXPath come from parseXPath. The answer is exact, below the pattern, or none.
 */
#include "util/xpath.h"

#include <gtest/gtest.h>

#include <boost/lexical_cast/bad_lexical_cast.hpp>
#include <string>

namespace zolt::util::xml {
namespace {

TEST(XPath, ReadsElementsAttributesAndGaps) {
  // A double slash becomes a step of its own that prints as "//", so "a//b" gives "/a" + "//" +
  // "/b". A single slash at the end adds nothing, and text after a closing bracket is dropped.
  const struct {
    std::string_view text;
    std::string_view steps;
  } cases[] = {
      {"", ""},
      {"/", ""},
      {"/Ostral[1]/DatenTeil[1]/Nutzdatenblock", "/Ostral[1]/DatenTeil[1]/Nutzdatenblock"},
      {"Empfaenger[1]/@id", "/Empfaenger[1]/@id"},
      {"a//b", "/a///b"},
      {"//a", "///a"},
      {"a/", "/a"},
      {"a//", "/a//"},
      {"a[2]x", "/a[2]"},
      {"a[2", "/a[2"},
  };
  for (const auto& c : cases) EXPECT_EQ(xpathToString(parseXPath(c.text)), c.steps) << c.text;
  // The last number exceeds 2147483647, the largest signed 32-bit value.
  for (const auto text : {"a[]", "a[x]", "a[3000000000]"}) {
    EXPECT_THROW(parseXPath(text), boost::bad_lexical_cast) << text;
  }
}

TEST(XPath, MatchesPositions) {
  // A missing index or -1 fits any position, but 0 does not. A gap between names may span no step
  // at all, while one at the end needs at least one. An exact match wins over a match below:
  // "a//b" fits a[1]/b[1]/b[1] exactly because the gap can take the first b.
  const struct {
    std::string_view pattern;
    std::string_view position;
    XPathMatch match;
  } cases[] = {
      {"", "", XPathMatch::kExact},
      {"", "a[1]", XPathMatch::kBelow},
      {"a", "", XPathMatch::kNone},
      {"a", "a[3]", XPathMatch::kExact},
      {"a[3]", "a[3]", XPathMatch::kExact},
      {"a[2]", "a[3]", XPathMatch::kNone},
      {"a[0]", "a[1]", XPathMatch::kNone},
      {"a[-1]", "a[7]", XPathMatch::kExact},
      {"A", "a[1]", XPathMatch::kNone},
      {"a", "a[1]/b[1]/c[1]", XPathMatch::kBelow},
      {"a/b", "a[1]", XPathMatch::kNone},
      {"a/@x", "a[1]/@x", XPathMatch::kExact},
      {"a/@x", "a[1]/x[1]", XPathMatch::kNone},
      {"a/x", "a[1]/@x", XPathMatch::kNone},
      {"a//b", "a[1]/b[1]", XPathMatch::kExact},
      {"a//b", "a[1]/x[1]/y[1]/b[1]", XPathMatch::kExact},
      {"a//b", "a[1]/b[1]/x[1]", XPathMatch::kBelow},
      {"a//b", "a[1]/b[1]/b[1]", XPathMatch::kExact},
      {"a//", "a[1]", XPathMatch::kNone},
      {"a//", "a[1]/x[1]/y[1]", XPathMatch::kExact},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(matchXPath(parseXPath(c.pattern), parseXPath(c.position)), c.match)
        << c.pattern << " at " << c.position;
  }
}

TEST(XPath, MatchesManyGapsInAShortTime) {
  std::string pattern, position;
  for (int i = 0; i < 30; ++i) pattern += "//a";
  for (int i = 0; i < 1000; ++i) position += "/a[1]";
  // The closing b never occurs, so a matcher that tried each way to spread 30 gaps over 1000 equal
  // steps would practically never finish.
  EXPECT_EQ(matchXPath(parseXPath(pattern + "/b"), parseXPath(position)), XPathMatch::kNone);
}

}  // namespace
}  // namespace zolt::util::xml
