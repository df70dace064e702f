/*
 * Checks how dates and date ranges are turned from their stored pattern into the order and
 * separators chosen for display, and back again. The darstellung() helpers build the object under
 * test from pairs of key and value, so that each table row can carry its own settings. The tests
 * go from settings that contradict each other through conversions in both directions to values
 * that do not fit and to the shortest and longest texts.
 */
#include "rules/formats/date_display.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "rules/base/meta_keys.h"
#include "rules/formats/display_settings.h"

namespace ostralrules_54_0 {
namespace {

using Wuensche = std::vector<std::pair<std::string_view, std::string_view>>;

DatumDarstellung darstellung(const Wuensche& wuensche) {
  DarstellungsInformation information;
  for (const auto& [key, wert] : wuensche) information.setWert(key, wert);
  // 2023 serves as the year for patterns without one, such as dd.MM. It is not a leap year, so a
  // 29 February needs a range that ends in the following year.
  return DatumDarstellung(2023, information);
}

DatumDarstellung darstellung(std::string_view reihenfolge, std::string_view trenner,
                             std::string_view nullenOptional) {
  // The range separator is fixed to "/" so that rows can use "." or "-" between the parts of a
  // date; the two separators must differ.
  return darstellung({{KEY_DatumReihenfolge, reihenfolge},
                      {KEY_DatumTrenner, trenner},
                      {KEY_DatumBereichTrenner, "/"},
                      {KEY_DatumNullenOptional, nullenOptional}});
}

TEST(DatumDarstellung, RefusesSettingsThatDoNotGoTogether) {
  const Wuensche alle = {
      {KEY_DatumReihenfolge, "TMJ"}, {KEY_DatumTrenner, "."}, {KEY_DatumBereichTrenner, "-"}};
  const auto mit = [&](std::string_view key, std::string_view wert) {
    Wuensche wuensche = alle;
    // The pair goes to the end, so setWert() sees it after the value from alle and the later value
    // counts.
    wuensche.emplace_back(key, wert);
    return wuensche;
  };
  const struct {
    Wuensche wuensche;
    std::string meldung;  // its beginning
  } cases[] = {
      {{{KEY_DatumReihenfolge, "TMJ"}}, "Wenn fuer einen der Schluessel 'DatumTrenner', "},
      {{{KEY_DatumTrenner, "."}, {KEY_DatumBereichTrenner, "-"}}, "Wenn fuer einen der Schluessel "},
      {{{KEY_DatumNullenOptional, "j"}}, "DatumNullenOptional gewaehlt, aber keinen DatumTrenner "},
      {mit(KEY_DatumNullenOptional, "ja"), "Schluessel 'DatumNullenOptional' hat unzulaessigen Wert 'ja'"},
      {mit(KEY_DatumReihenfolge, "JJM"), "Ungueltige Reihenfolge 'JJM' fuer Datumsbestandteile."},
      {mit(KEY_DatumTrenner, " "), "Datumstrenner darf nicht das Leerzeichen sein"},
      {mit(KEY_DatumTrenner, ".."), "Datumstrenner darf nur ein Zeichen umfassen ('..')"},
      {mit(KEY_DatumBereichTrenner, ""), "DatumsBereichtrenner darf nur ein Zeichen umfassen"},
      {mit(KEY_DatumBereichTrenner, "."), "DatumTrenner und DatumBereichTrenner muessen verschieden sein."},
  };
  for (const auto& c : cases) {
    try {
      darstellung(c.wuensche);
      // Reached only when no exception came; the expected message tells which row was accepted.
      ADD_FAILURE() << "accepted: " << c.meldung;
    } catch (const UngueltigeDarstellungsInformationException& e) {
      EXPECT_EQ(std::string(e.what()).substr(0, c.meldung.size()), c.meldung);
    }
  }
  // The date separator may be empty, unlike the range separator in the table above. Dates are then
  // written as digits alone, such as 31122023.
  EXPECT_NO_THROW(darstellung(mit(KEY_DatumTrenner, "")));
}

TEST(DatumDarstellung, ShowsDatesAndReadsThemBack) {
  const struct {
    DatumDarstellung darstellung;
    // A pattern with fewer parts shows just those it has: with TMJ, yyyy-MM turns 2023-05 into
    // 05.2023. A pattern with a time of day keeps its stored form whatever the settings say.
    const char *datumsformat, *stored, *displayed;
  } cases[] = {
      {darstellung("JMT", "-", "n"), "dd.MM.yyyy", "31.12.2023", "2023-12-31"},
      {darstellung("TMJ", "", "n"), "yyyy-MM-dd", "2023-12-31", "31122023"},
      {darstellung("JMT", "-", "n"), "dd.MM.yyyy", "00.05.2023", "2023-05-00"},
      {darstellung("JMT", "-", "n"), "dd.MM.yyyy", "00.00.0000", "0000-00-00"},
      {darstellung("TMJ", ".", "j"), "yyyy-MM", "2023-05", "05.2023"},
      {darstellung("MTJ", "-", "n"), "dd.MM", "31.12", "12-31"},
      {darstellung("TMJ", "-", "n"), "yyyy-MM-dd'T'HH:mm:ss", "2023-12-31T08:05:00", "2023-12-31T08:05:00"},
      // Some setting, but none for dates
      {darstellung({{KEY_WertWahr, "ja"}}), "dd.MM.yyyy", "31.12.2023", "31.12.2023"},
  };
  for (const auto& c : cases) {
    // The flag true admits zeros for unknown parts, as in 00.05.2023; with false that value
    // throws, as a later test shows.
    EXPECT_EQ(c.darstellung.convertDatumToDisplay(c.stored, c.datumsformat, true), c.displayed);
    EXPECT_EQ(c.darstellung.convertDatumFromDisplay(c.displayed, c.datumsformat, true), c.stored);
  }
  // Stands outside the table because it has no way back: display writes zeros even where they are
  // optional, as 05.2023 shows, while input may leave them out.
  EXPECT_EQ(darstellung("TMJ", ".", "j").convertDatumFromDisplay("1.2.2023", "yyyy-MM-dd", false),
            "2023-02-01");
}

TEST(DatumDarstellung, ShowsRangesAndReadsThemBack) {
  const DatumDarstellung amerikanisch = darstellung("MTJ", "-", "n");
  const struct {
    DatumBereichFormatRecord format;
    const char *stored, *displayed;
  } cases[] = {
      {{.datumsformat = "dd.MM.yyyy"}, "01.02.2023-31.12.2024", "02-01-2023/12-31-2024"},
      // 29 February exists only because the range ends in 2024.
      {{.datumsformat = "dd.MM", .jahresueberlauf = Jahresueberlauf::endeImFolgejahr},
       "01.12-29.02",
       "12-01/02-29"},
  };
  for (const auto& c : cases) {
    // Each half is reordered by itself, and the stored "-" between them becomes "/", because "-"
    // now separates the parts of a date.
    EXPECT_EQ(amerikanisch.convertDatumBereichToDisplay(c.stored, c.format), c.displayed);
    EXPECT_EQ(amerikanisch.convertDatumBereichFromDisplay(c.displayed, c.format), c.stored);
  }
}

TEST(DatumDarstellung, ThrowsForAValueThatDoesNotFitItsPattern) {
  const DatumDarstellung d = darstellung("JMT", "-", "n");
  // A value that cannot be read is refused, not passed on: dashes where the pattern has dots, day
  // 00 without the flag, or a 31 February at the end of a range.
  EXPECT_THROW(d.convertDatumToDisplay("31-12-2023", "dd.MM.yyyy", false), std::out_of_range);
  EXPECT_THROW(d.convertDatumToDisplay("00.05.2023", "dd.MM.yyyy", false), std::out_of_range);
  // The value is in its stored form, but reading from display expects 2023-12-31.
  EXPECT_THROW(d.convertDatumFromDisplay("31.12.2023", "dd.MM.yyyy", true), std::out_of_range);
  EXPECT_THROW(d.convertDatumBereichToDisplay("01.02.2023-31.02.2023", {.datumsformat = "dd.MM.yyyy"}),
               std::out_of_range);
  // With no setting at all values are not looked at.
  EXPECT_EQ(darstellung({}).convertDatumToDisplay("31-12-2023", "dd.MM.yyyy", false), "31-12-2023");
}

TEST(DatumDarstellung, KnowsShortestAndLongestText) {
  const struct {
    DatumDarstellung darstellung;
    const char* datumsformat;
    // With optional zeros dd.MM.yyyy runs from 1.2.2023 with 8 characters to 31.12.2023 with 10.
    // For dd.MM the day-first order allows a closing dot, hence 6; with the month first there is
    // none, hence 5.
    std::int32_t min, max;
  } cases[] = {
      {darstellung({}), "dd.MM.yyyy", 10, 10},
      {darstellung({}), "yyyy-MM-dd'T'HH:mm:ss", 19, 19},
      {darstellung("TMJ", ".", "j"), "dd.MM.yyyy", 8, 10},
      {darstellung("TMJ", ".", "j"), "dd.MM", 3, 6},  // "31.12."
      {darstellung("MTJ", ".", "j"), "dd.MM", 3, 5},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(c.darstellung.getMinLaengeDatum(c.datumsformat), c.min) << c.datumsformat;
    EXPECT_EQ(c.darstellung.getMaxLaengeDatum(c.datumsformat), c.max) << c.datumsformat;
    // A range is two dates and one separator character, so 8 and 10 become 17 and 21.
    EXPECT_EQ(c.darstellung.getMinLaengeDatumBereich({.datumsformat = c.datumsformat}), 2 * c.min + 1);
    EXPECT_EQ(c.darstellung.getMaxLaengeDatumBereich({.datumsformat = c.datumsformat}), 2 * c.max + 1);
  }
}

}  // namespace
}  // namespace ostralrules_54_0
