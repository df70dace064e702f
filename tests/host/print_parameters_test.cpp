#include "host/zoltapi/print_parameters.h"

#include <gtest/gtest.h>

#include "util/return_codes.h"

namespace zolt::host {
namespace {

// An empty text stands for a number that is refused.
TEST(PrintParameters, WritesNumbersAsTheirLandDoes) {
  const struct {
    int (PrintParameters::*convert)(const std::string&, std::string&);
    const char* number;
    const char* expected;
  } cases[] = {
      {&PrintParameters::formatSteuernummer, "2861010234564", "61102/34564"},
      {&PrintParameters::convertSteuernummer, "5205057811240", "205/5781/1240"},
      {&PrintParameters::formatSteuernummer, "9943012345677", ""},
      {&PrintParameters::formatSteuernummer, "143/123/45677", ""},
      {&PrintParameters::formatSteuernummer, "", ""},
      {&PrintParameters::convertToBescheidEWAz, "9102412345678901233", "102/123/4567/890/123/3"},
      {&PrintParameters::convertToBescheidEWAz, "9102412395678901233", "102/123/956/7890/123/3"},
      {&PrintParameters::convertToBescheidEWAz, "2861412375678901233", "61/123/7/56789/0123/3"},
      {&PrintParameters::convertToBescheidEWAz, "510251231234567", "102/123/1/23456/7"},
      {&PrintParameters::convertToBescheidEWAz, "1137045123451", "37/451/23451"},
      {&PrintParameters::convertToBescheidEWAz, "91024123", ""},
  };
  PrintParameters parameters;
  for (const auto& c : cases) {
    std::string text;
    EXPECT_EQ((parameters.*c.convert)(c.number, text) == util::ZOLT_OK, *c.expected != '\0') << c.number;
    EXPECT_EQ(text, c.expected) << c.number;
  }
}

TEST(PrintParameters, KnowsTheLandOfATaxOffice) {
  PrintParameters parameters;
  std::string name, name2, reserved;
  ASSERT_EQ(parameters.getFinanzamtDaten("2861", name, name2, reserved, reserved, reserved, false),
            util::ZOLT_OK);
  EXPECT_EQ(name + " " + name2, "Finanzamt 2861 (Baden-Württemberg)");
  EXPECT_NE(parameters.getFinanzamtDaten("9999", name, name2, reserved, reserved, reserved, false),
            util::ZOLT_OK);
  EXPECT_NE(parameters.getFinanzamtDaten("", name, name2, reserved, reserved, reserved, false),
            util::ZOLT_OK);
}

}  // namespace
}  // namespace zolt::host
