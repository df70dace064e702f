/*
 * Covers dates in which day, month or year may be zeros or missing from the pattern. Such a date
 * can have its unknown parts replaced and restored, be completed to the first or last day of the
 * period it covers, or be turned into a value for sorting. Further tests split a text into two
 * such dates, give them years, and check whether ranges of complete dates overlap.
 */
#include "rules/formats/partial_date.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <vector>

#include "rules/formats/date_pattern.h"

namespace ostralrules_54_0 {
namespace {

constexpr auto kAnfang = Ergaenzungsrichtung::anfang;
constexpr auto kEnde = Ergaenzungsrichtung::ende;

TeilbekanntesDatum datum(std::string text, std::string datumsformat = "dd.MM.yyyy") {
  return {std::move(text), std::move(datumsformat)};
}

// An unset moment becomes an empty string, so the tables can expect "no date" as a plain text.
std::string show(const DateTime& moment) { return moment.isSet() ? formatDate(moment, "dd.MM.yyyy") : ""; }

TEST(TeilbekanntesDatum, FindsItsParts) {
  // Zeros mark a part as unknown: day and year here, while month 05 is known.
  const auto unknown = datum("00.05.0000");
  EXPECT_TRUE(unknown.isTeilUnbekannt(Datumsteil::tag));
  EXPECT_FALSE(unknown.isTeilUnbekannt(Datumsteil::monat));
  EXPECT_TRUE(unknown.isJahrUnbekannt());
  EXPECT_EQ(unknown.getTeil(Datumsteil::monat), "05");

  EXPECT_EQ(datum("20230405", "yyyyMMdd").getTeil(Datumsteil::monat), "04");
  // A part that the pattern does not contain reads as empty, not as zeros.
  EXPECT_EQ(datum("2023", "yyyy").getTeil(Datumsteil::tag), "");
  EXPECT_EQ(datum("05.2023").getTeil(Datumsteil::jahr), "");  // does not match its pattern

  auto changed = datum("0.5.2023", "d.M.yyyy");
  // The new value may be longer than the old one: "0" becomes "31", and the rest of the text moves
  // along.
  changed.setTeil(Datumsteil::tag, "31");
  EXPECT_EQ(changed.text(), "31.5.2023");
}

TEST(TeilbekanntesDatum, PutsADateInPlaceOfZerosAndTakesItBack) {
  auto unknown = datum("00.00.0000");
  // Unknown parts become 01, 01 and 2000. The returned list has to be kept for the way back, since
  // the text alone no longer tells a filled-in 01 from a real one.
  const auto teile = unknown.ersetzeUnbekannteTeile();
  EXPECT_EQ(unknown.text(), "01.01.2000");
  EXPECT_EQ(teile, (std::vector{Datumsteil::tag, Datumsteil::monat, Datumsteil::jahr}));
  unknown.stelleUnbekannteTeileWiederHer(teile);
  EXPECT_EQ(unknown.text(), "00.00.0000");

  auto known = datum("31.12.2023");
  // Nothing was unknown, so the list is empty and the text untouched.
  EXPECT_TRUE(known.ersetzeUnbekannteTeile().empty());
  EXPECT_EQ(known.text(), "31.12.2023");
}

TEST(TeilbekanntesDatum, CompletesTowardBothEndsOfThePeriod) {
  // An unknown day ends at the month's real last day, which is 29 in February 2024. The year
  // argument 2024 fills in only where the pattern has no year: "00.02" uses it, but a year written
  // as 0000 gives no date at either end.
  const struct {
    const char *text, *datumsformat, *anfang, *ende;
  } cases[] = {
      {"00.02.2024", "dd.MM.yyyy", "01.02.2024", "29.02.2024"},
      {"00.05.2023", "dd.MM.yyyy", "01.05.2023", "31.05.2023"},
      {"00.00.2023", "dd.MM.yyyy", "01.01.2023", "31.12.2023"},
      {"2023", "yyyy", "01.01.2023", "31.12.2023"},
      {"2024-02", "yyyy-MM", "01.02.2024", "29.02.2024"},
      {"2023-00", "yyyy-MM", "01.01.2023", "31.12.2023"},
      {"00.02", "dd.MM", "01.02.2024", "29.02.2024"},
      {"31.12.", "dd.MM.", "31.12.2024", "31.12.2024"},
      {"00.00.0000", "dd.MM.yyyy", "", ""},
      {"00.13.2023", "dd.MM.yyyy", "", ""},
      {"31-12-2023", "dd.MM.yyyy", "", ""},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(show(parseDateCompleted(datum(c.text, c.datumsformat), kAnfang, 2024)), c.anfang) << c.text;
    EXPECT_EQ(show(parseDateCompleted(datum(c.text, c.datumsformat), kEnde, 2024)), c.ende) << c.text;
  }
}

TEST(TeilbekanntesDatum, ThrowsForWhatIsNoDateUnlessToldOtherwise) {
  for (const char* text : {"31-12-2023", "30.02.2023", "01.13.2023", ""}) {
    // The same text makes parseDate and getVergleichswert throw, while parseDateStrict and
    // parseDateWithYear answer with an unset moment.
    EXPECT_THROW(parseDate(datum(text)), std::out_of_range) << text;
    EXPECT_THROW(datum(text).getVergleichswert(), std::out_of_range) << text;
    EXPECT_FALSE(parseDateStrict(datum(text)).isSet()) << text;
    EXPECT_FALSE(parseDateWithYear(datum(text), 2023).isSet()) << text;
  }
  EXPECT_EQ(show(parseDateWithYear(datum("31.12", "dd.MM"), 2023)), "31.12.2023");
}

TEST(TeilbekanntesDatum, SortsAsTheEndOfItsPeriod) {
  // An unknown day sorts after the last known day of its month and before the next month: 31.05.,
  // 00.05., 01.06. A date without a year comes after the dated ones, and a wholly unknown date
  // comes last.
  const TeilbekanntesDatum ascending[] = {datum("15.05.2023"), datum("31.05.2023"), datum("00.05.2023"),
                                          datum("01.06.2023"), datum("31.12.2023"), datum("00.12.2023"),
                                          datum("00.00.2023"), datum("01.01.2024"), datum("29.02", "dd.MM"),
                                          datum("00.00.0000")};
  // Comparing neighbours is enough to prove the whole order, and the strict comparison also rules
  // out equal values.
  for (std::size_t i = 1; i < std::size(ascending); ++i) {
    EXPECT_LT(ascending[i - 1].getVergleichswert(), ascending[i].getVergleichswert()) << ascending[i].text();
  }
  const DateTime endOf4000 = DateTime::of({.year = 4001, .month = 1, .day = 1});
  // The wholly unknown date lies one millisecond, 1000 microseconds, before the year 4001 begins.
  EXPECT_EQ(datum("00.00.0000").getVergleichswert().microseconds(), endOf4000.microseconds() - 1000);
  EXPECT_EQ(datum("2023", "yyyy").getVergleichswert(), datum("00.00.2023").getVergleichswert());
}

TEST(DateRange, SplitsAtTheFirstSeparatorOrInTheMiddle) {
  using Texte = std::pair<std::string, std::string>;
  EXPECT_EQ(splitDateRange("01.01.2023-31.12.2023", "-"), (Texte{"01.01.2023", "31.12.2023"}));
  // Only the first separator splits; later ones stay in the second half.
  EXPECT_EQ(splitDateRange("2023-2024-2025", "-"), (Texte{"2023", "2024-2025"}));
  // A single date serves as both beginning and end.
  EXPECT_EQ(splitDateRange("2023", "-"), (Texte{"2023", "2023"}));
  // The sixteen digits are cut in half, eight to each side.
  EXPECT_EQ(splitDateRange("0101202331122023", ""), (Texte{"01012023", "31122023"}));
}

TEST(DateRange, OverTheTurnOfTheYearTakesTwoYears) {
  // Gives both ends as complete dates. The texts name no year, so any year shown comes from the
  // 2023 passed in and from the overflow rule.
  const auto years = [](const char* bereich, Jahresueberlauf ueberlauf) {
    const auto [anfang, ende] =
        parseDateRange(bereich, {.datumsformat = "dd.MM", .jahresueberlauf = ueberlauf}, true, 2023);
    return show(parseDateStrict(anfang)) + " " + show(parseDateStrict(ende));
  };
  // Without a rule both ends get 2023, even though the end then lies before the beginning.
  EXPECT_EQ(years("01.12-31.01", Jahresueberlauf::keiner), "01.12.2023 31.01.2023");
  // 31.01. comes before 01.12., so the range crosses the turn of the year and its end moves to
  // 2024; the next rule moves the beginning to 2022 instead.
  EXPECT_EQ(years("01.12-31.01", Jahresueberlauf::endeImFolgejahr), "01.12.2023 31.01.2024");
  EXPECT_EQ(years("01.12-31.01", Jahresueberlauf::anfangImVorjahr), "01.12.2022 31.01.2023");
  // This range is in order within one year, so the rule changes nothing.
  EXPECT_EQ(years("01.01-31.12", Jahresueberlauf::anfangImVorjahr), "01.01.2023 31.12.2023");
  EXPECT_EQ(years("01.12.-31.01.", Jahresueberlauf::endeImFolgejahr), "01.12.2023 31.01.2024");
}

TEST(DatumBereich, OverlapsWithBothEndsIncluded) {
  const auto januar = [](int from, int to) {
    return DatumBereich(dateFromDayMonthYear(from, 1, 2023), dateFromDayMonthYear(to, 1, 2023));
  };
  // The shared day, the 10th, is enough for an overlap.
  EXPECT_TRUE(dateRangesOverlap(januar(1, 10), januar(10, 20)));
  EXPECT_FALSE(dateRangesOverlap(januar(1, 9), januar(10, 20)));
  EXPECT_FALSE(dateRangesOverlap(januar(20, 10), januar(1, 31)));  // ends before it begins
  const DatumBereich seen[] = {januar(1, 5), januar(20, 25)};
  EXPECT_TRUE(dateRangeOverlapsAny(januar(22, 22), seen));
  // The 6th to the 19th exactly fills the gap between the two ranges, touching neither.
  EXPECT_FALSE(dateRangeOverlapsAny(januar(6, 19), seen));
  // A range needs both ends; an unset beginning is refused when it is built.
  EXPECT_THROW(DatumBereich(DateTime(), dateFromDayMonthYear(1, 1, 2023)), std::runtime_error);
}

}  // namespace
}  // namespace ostralrules_54_0
