/*
 * Takes paths apart at their slashes into parent, first segment, prefix and depth.
 */
#include "rules/base/paths.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace ostralrules_54_0 {
namespace {

TEST(Paths, AnswersTheirParts) {
  // The first character is dropped unseen, so "Ort_4" gives "rt_4".
  const struct {
    const char *path, *parent, *segment;
  } cases[] = {{"/A/B/C", "/A/B", "A"}, {"/Anlage", "", "Anlage"}, {"/", "", ""}, {"Ort_4", "Ort_4", "rt_4"}};
  for (const auto& c : cases) {
    EXPECT_EQ(parentPath(c.path), c.parent);
    EXPECT_EQ(firstPathSegment(c.path), c.segment);
  }
  EXPECT_THROW(firstPathSegment(""), std::out_of_range);
}

TEST(Paths, CutsAfterSegments) {
  // The index counts segments from 0; one past the end gives the whole path.
  EXPECT_EQ(pathPrefix("/A/B/C/Feld", 0), "/A");
  EXPECT_EQ(pathPrefix("/A/B/C/Feld", 1), "/A/B");
  EXPECT_EQ(pathPrefix("/A/B/C/Feld", 3), "/A/B/C/Feld");
  EXPECT_EQ(pathPrefix("/A/B/C/Feld", 5), "/A/B/C/Feld");
  EXPECT_EQ(pathPrefix("", 0), "");
  EXPECT_EQ(pathDepth("/A/B/C/Feld"), 3u);
}

}  // namespace
}  // namespace ostralrules_54_0
