/*
 * Reads version texts into four numbers and compares them part by part; reading takes runs of
 * digits wherever they stand and reports whether all four were found.
 */
#include "util/version.h"

#include <gtest/gtest.h>

namespace zolt::util {
namespace {

TEST(Version, ReadsWhatTextsHold) {
  // 32768 is above the range and ends the reading, so the 4 behind it is lost too.
  const struct {
    const char* text;
    bool complete;
    const char* read;
  } cases[] = {
      {"43.5.2.0", true, "43, 5, 2, 0"},       {"43, 5, 2, 0", true, "43, 5, 2, 0"},
      {"1.2.3.4.5", true, "1, 2, 3, 4"},       {"1.2.3", false, "1, 2, 3, 0"},
      {"Version 2..7-1", false, "2, 7, 1, 0"}, {"1.32767.32768.4", false, "1, 32767, 0, 0"},
      {"0.0.0.1", true, "0, 0, 0, 1"},         {"", false, ""},
  };
  for (const auto& c : cases) {
    // Starting from nines shows that parse leaves no old part behind.
    Version version(9, 9, 9, 9);
    EXPECT_EQ(version.parse(c.text), c.complete) << c.text;
    EXPECT_EQ(version.toString(), c.read) << c.text;
  }
}

TEST(Version, ComparesPartsAsNumbers) {
  EXPECT_GT(Version("1.10"), Version("1.9"));
  EXPECT_EQ(Version("1.2.3.4.5"), Version("1.2.3.4"));
  EXPECT_LT(Version(1, -1, 0, 0), Version(1, 0, 0, 0));
  EXPECT_GT(fileVersion(), productVersion());
}

}  // namespace
}  // namespace zolt::util
