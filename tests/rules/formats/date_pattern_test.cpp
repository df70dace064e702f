/*
 * Parses texts with getDateParts, turns the parts into a moment with dateFromParts and writes that
 * back with formatDate, so that comparing strings covers the whole round trip. An unset DateTime
 * stands for a refusal, whatever its cause. The second test writes one fixed moment through
 * several patterns and covers the output side alone.
 */
#include "rules/formats/date_pattern.h"

#include <gtest/gtest.h>

namespace ostralrules_54_0 {
namespace {

// The quoted T stands for itself. Results are written with this pattern too, so a time that the
// input did not give shows up as 00:00:00.
constexpr std::string_view kMoment = "yyyy-MM-dd'T'HH:mm:ss";

TEST(DatePattern, ReadsTheMomentThatATextNames) {
  const struct {
    std::string_view datum, datumsformat, expected;  // empty: none
  } cases[] = {
      {"31.12.2023", "dd.MM.yyyy", "2023-12-31T00:00:00"},
      {"1.2.2023", "d.M.yyyy", "2023-02-01T00:00:00"},
      {"01.12.2023", "d.M.yyyy", "2023-12-01T00:00:00"},
      {"20230405", "yyyyMMdd", "2023-04-05T00:00:00"},
      {"2023", "yyyy", "2023-01-01T00:00:00"},
      {"2023-05", "yyyy-MM", "2023-05-01T00:00:00"},
      {"2023-12-31T08:05:59", kMoment, "2023-12-31T08:05:59"},
      {"29.02.2024", "dd.MM.yyyy", "2024-02-29T00:00:00"},
      // Not in the pattern's form
      {"", "dd.MM.yyyy", ""},
      {"31-12-2023", "dd.MM.yyyy", ""},
      {"1.2.2023", "dd.MM.yyyy", ""},
      {"31.12.2023 ", "dd.MM.yyyy", ""},
      {"31.12.202", "dd.MM.yyyy", ""},
      {"31.12.20231", "dd.MM.yyyy", ""},
      {"3112302023", "dd.MM.yyyy", ""},
      {"1.12..2023", "d.M.yyyy", ""},
      // Days and times that do not exist
      {"30.02.2023", "dd.MM.yyyy", ""},
      {"29.02", "dd.MM", ""},
      {"01.13.2023", "dd.MM.yyyy", ""},
      {"00.01.2023", "dd.MM.yyyy", ""},
      {"01.01.1399", "dd.MM.yyyy", ""},
      {"2023-12-31T24:00:00", kMoment, ""},
  };
  for (const auto& c : cases) {
    const auto parts = getDateParts(c.datum, c.datumsformat);
    // A row can be refused at two points: getDateParts may yield no parts, or dateFromParts may
    // yield an unset moment. Both end as an empty string below.
    const DateTime moment = parts ? dateFromParts(*parts) : DateTime();
    EXPECT_EQ(moment.isSet() ? formatDate(moment, kMoment) : "", c.expected)
        << c.datum << " " << c.datumsformat;
  }
}

TEST(DatePattern, WritesLeadingZerosWhateverThePattern) {
  // Month, day, hour and minute have one digit each, so a missing zero would show: month 3 has to
  // come out as 03 even under a single M.
  const DateTime moment = DateTime::of({.year = 2023, .month = 3, .day = 5}, {.hour = 8, .minute = 5});
  for (const auto& [datumsformat, expected] : {std::pair("dd.MM.yyyy", "05.03.2023"),
                                               {"d.M.yyyy", "05.03.2023"},
                                               {"dd.MM.", "05.03."},
                                               {"yyyyMMdd", "20230305"},
                                               {"HH:mm", "08:05"}}) {
    EXPECT_EQ(formatDate(moment, datumsformat), expected);
  }
}

}  // namespace
}  // namespace ostralrules_54_0
