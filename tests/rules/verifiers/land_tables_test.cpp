/*
 * Tests the tables of Laender and tax offices behind the file numbers, and the masks that are
 * compiled into patterns for the displayed form.
 */
#include "rules/verifiers/land_tables.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace ostralrules_54_0 {
namespace {

TEST(LandTables, HoldTheSixteenLaender) {
  int laender = 0;
  for (int nummer = 0; nummer < 100; ++nummer) {
    const EWAzLand* land = findEWAzLand(nummer);
    if (!land) continue;
    ++laender;
    // Finding the same address by number and by letters shows that both searches share one table
    // and that no two Laender have the same letters.
    EXPECT_EQ(findEWAzLand(land->kuerzel), land);
  }
  EXPECT_EQ(laender, 16);
  EXPECT_EQ(findEWAzLand("by"), nullptr);

  int finanzaemter = 0;
  // Each true counts as 1. The range starts at -1 so that a number below the table is tried as
  // well.
  for (int nummer = -1; nummer < 10'000; ++nummer) finanzaemter += isEWAzFinanzamt(nummer);
  EXPECT_EQ(finanzaemter, 721);
  for (const int nummer : {1010, 2216, 9171, 9259}) EXPECT_TRUE(isEWAzFinanzamt(nummer)) << nummer;
  for (const int nummer : {1009, 2217, 9172, 9260}) EXPECT_FALSE(isEWAzFinanzamt(nummer)) << nummer;
}

// A separator may be left out but not moved: 370/45/12345@BE has the right digits in the wrong
// groups and is refused.
TEST(LandTables, MasksAdmitOneSeparatorBetweenGroups) {
  const Pattern& muster = getDarstellungsmuster(*findEWAzLand("BE"));
  for (const char* wert : {"37/045/12345@BE", "3704512345@BE", "37 045-12345@BE"}) {
    EXPECT_TRUE(muster.matches(wert)) << wert;
  }
  for (const char* wert : {"37//045/12345@BE", "370/45/12345@BE", "3704512345@be", "3704512345"}) {
    EXPECT_FALSE(muster.matches(wert)) << wert;
  }
  try {
    compilePseudoRegex("ZZxZ");
    FAIL();
  } catch (const std::domain_error& e) {
    EXPECT_STREQ(e.what(), "Unhandled character in pseudo-regex encountered: 'x'");
  }
}

}  // namespace
}  // namespace ostralrules_54_0
