/*
 * Checks the formats for dates and date ranges: which values pass, which error key and text a
 * wrong value gets, how values are converted and compared, and which type, pattern and lengths a
 * field is told. Tables of Fall rows go through expectFindings(), which calls check() for each
 * value and compares the outcome. Without display settings a value is checked against the stored
 * pattern; with those from germanDisplay() it is checked as users write it.
 */
#include "rules/formats/date_format.h"

#include <gtest/gtest.h>

#include <string>

#include "rules/base/meta_keys.h"
#include "rules/formats/display_settings.h"
#include "tests/rules/formats/format_check.h"

namespace ostralrules_54_0 {
namespace {

using Art = ArtDerTeilbekanntheit;

struct Fall {
  const char* wert;
  std::string errorKey = {};  // empty: the value is valid
  // Compared with the end of the message only, so the default matches whatever text there is.
  const char* textende = "";
};

// Taking the array by reference lets a test pass its rows as a braced list, with n deduced from
// their number.
template <std::size_t n>
void expectFindings(const IFormatDefinition& format, const Fall (&faelle)[n],
                    const DarstellungsInformation& information = {}) {
  for (const Fall& fall : faelle) {
    const Befund befund = check(format, fall.wert, information);
    // A value must be valid exactly when no error key is expected, so a wrong value without a key
    // fails here, too.
    EXPECT_EQ(befund.result == FormalCheckResult::valid, fall.errorKey.empty()) << fall.wert;
    EXPECT_EQ(befund.errorKey, fall.errorKey) << fall.wert;
    EXPECT_TRUE(befund.text.ends_with(fall.textende)) << fall.wert << ": " << befund.text;
  }
}

// Under these settings the day comes first and leading zeros may be left out, so 1.5.2023 is
// accepted even if the stored pattern is yyyy-MM-dd.
DarstellungsInformation germanDisplay() {
  DarstellungsInformation information;
  information.setWert(KEY_DatumReihenfolge, "TMJ");
  information.setWert(KEY_DatumTrenner, ".");
  information.setWert(KEY_DatumBereichTrenner, "-");
  information.setWert(KEY_DatumNullenOptional, "j");
  return information;
}

TEST(FormatDefinitionDatum, FindsWhatIsWrongWithADate) {
  // The key separates two kinds of errors. A real date before 16.10.1583 is datumFalsch, while a
  // date that does not exist or is written differently is datumFormatFalsch. Where the day or
  // month is the cause, the text names it; otherwise it only shows the expected form.
  expectFindings(
      FormatDefinitionDatum({.datumsformat = "dd.MM.yyyy"}),
      {{"31.12.2023"},
       {"16.10.1583"},
       {"15.10.1583", "datumFalsch", "tragen Sie bitte hilfsweise den 16.10.1583 als Datum ein."},
       {"31.04.2023", "datumFormatFalsch",
        "'31.04.2023' ist kein gültiges Datum, weil es den Tag '31' im gewählten Monat nicht gibt."},
       {"29.02.2023", "datumFormatFalsch",
        "'29.02.2023' ist keine gültige Tagesangabe, weil 2023 kein Schaltjahr ist."},
       {"01.13.2023", "datumFormatFalsch", "'13' ist keine gültige Monatsangabe."},
       {"31-12-2023", "datumFormatFalsch", "Bitte geben Sie ein gültiges Datum TT.MM.JJJJ ein."},
       {"00.01.2023", "datumFormatFalsch", "Bitte geben Sie ein gültiges Datum TT.MM.JJJJ ein."},
       {"1.1.2023", "datumFormatFalsch", "Bitte geben Sie ein gültiges Datum TT.MM.JJJJ ein."}});

  // The extra check moves the earliest date to 01.01.1900. The 31.02.1850 breaks two rules: the
  // key comes from the day that does not exist, the text from the year.
  expectFindings(FormatDefinitionDatum({.datumsformat = "dd.MM.yyyy", .zusatzPruefung = true}),
                 {{"01.01.1900"},
                  {"31.12.1899", "datumFalsch", "Es sind nur Daten nach dem Jahr 1900 erlaubt."},
                  {"31.02.1850", "datumFormatFalsch", "Es sind nur Daten nach dem Jahr 1900 erlaubt."}});
}

TEST(FormatDefinitionDatum, AcceptsZerosForPartsThatMayBeUnknown) {
  constexpr const char* kMonatVerlangt =
      "'00' für den Monat spezifiziert, obwohl eine Monatsangabe erfolgen muss.";
  constexpr const char* kJahrVerlangt =
      "'0000' für das Jahr spezifiziert, obwohl eine Jahresangabe erfolgen muss.";
  constexpr const char* kTag00Verlangt =
      "'00' für den Monat spezifiziert, daher muss '00' für den Tag spezifiziert werden.";
  constexpr const char* kTagUndMonat00Verlangt =
      "daher muss '00' für den Tag und '00' für den Monat spezifiziert werden.";
  // The three kinds build on each other: TagOptional admits 00 for the day, MonatOptional also for
  // the month, and JahrOptional also 0000 for the year.
  const auto format = [](Art art) {
    return FormatDefinitionDatum({.datumsformat = "dd.MM.yyyy", .teilbekanntheit = art});
  };

  // Admitting zeros does not relax the other checks: 31.04.2023 still does not exist, and a single
  // 0 does not fit the two digits of the day.
  expectFindings(format(Art::TagOptional), {{"00.05.2023"},
                                            {"00.00.2023", "datumFalsch", kMonatVerlangt},
                                            {"00.05.0000", "datumFalsch", kJahrVerlangt},
                                            {"31.04.2023", "datumFormatFalsch", "Monat nicht gibt."},
                                            {"0.05.2023", "datumFormatFalsch", "TT.MM.JJJJ ein."}});
  expectFindings(format(Art::MonatOptional), {{"00.05.2023"},
                                              {"00.00.2023"},
                                              {"15.00.2023", "datumFalsch", kTag00Verlangt},
                                              {"00.00.0000", "datumFalsch", kJahrVerlangt}});
  // Unknown parts must start at the day and leave no gap. 00.00.2023 passes, but 15.00.2023 has a
  // day without a month, and 00.03.0000 has a month without a year.
  expectFindings(format(Art::JahrOptional), {{"00.00.2023"},
                                             {"00.00.0000"},
                                             {"15.00.2023", "datumFalsch", kTag00Verlangt},
                                             {"15.03.0000", "datumFalsch", kTagUndMonat00Verlangt},
                                             {"00.03.0000", "datumFalsch", kTagUndMonat00Verlangt}});
}

TEST(FormatDefinitionDatum, TellsHowZerosAreWrittenWhereUsersMayLeaveThemOut) {
  const auto format = [](Art art) {
    return FormatDefinitionDatum({.datumsformat = "yyyy-MM-dd", .teilbekanntheit = art});
  };
  // Values follow the order of germanDisplay(), not that of the pattern. A known part may drop its
  // zero, as in 1.5.2023, but an unknown one must be written as 00, so 0.5.2023 is refused.
  expectFindings(
      format(Art::TagOptional),
      {{"1.5.2023"},
       {"0.5.2023", "datumFalsch", "obwohl eine genaue Tagesangabe oder die Angabe '00' erfolgen muss."},
       {"1.0.2023", "datumFalsch",
        "'0' für den Monat spezifiziert, obwohl eine Monatsangabe erfolgen muss."}},
      germanDisplay());
  // The text depends on the day beside the month. In 00.0.2023 the month may be unknown and only
  // its spelling is wrong, but in 1.0.2023 the day is known, so a zero month is not allowed at
  // all.
  expectFindings(
      format(Art::MonatOptional),
      {{"0.00.2023", "datumFalsch", "'0' für den Tag spezifiziert, obwohl die Angabe '00' erfolgen muss."},
       {"00.0.2023", "datumFalsch", "obwohl eine genaue Monatsangabe oder die Angabe '00' erfolgen muss."},
       {"1.0.2023", "datumFalsch", "'0' für den Monat spezifiziert. Dies ist nicht zulässig."}},
      germanDisplay());
  // If day and month are both a single 0, the text speaks of the day; the month is named when the
  // day is already 00.
  expectFindings(
      format(Art::JahrOptional),
      {{"00.0.0000", "datumFalsch", "'0' für den Monat spezifiziert, obwohl die Angabe '00' erfolgen muss."},
       {"0.0.2023", "datumFalsch", "'0' für den Tag spezifiziert, obwohl die Angabe '00' erfolgen muss."}},
      germanDisplay());
}

TEST(FormatDefinitionDatum, TakesAMissingYearFromTheData) {
  // The pattern has no year, so 2023 is assumed, in which there is no 29 February.
  const FormatDefinitionDatum format({.datumsformat = "dd.MM"});
  expectFindings(format, {{"31.12"},
                          {"31.12.", "datumFormatFalsch", "TT.MM ein."},
                          {"29.02", "datumFormatFalsch", "weil 2023 kein Schaltjahr ist."}});
  // The closing dot, refused above, is accepted once the display settings put the day first with
  // dots.
  expectFindings(format, {{"1.2"}, {"31.12."}}, germanDisplay());
}

TEST(FormatDefinitionDatum, ConvertsAndCompares) {
  const FormatDefinitionDatum format(
      {.datumsformat = "yyyy-MM-dd", .teilbekanntheit = ArtDerTeilbekanntheit::TagOptional});
  const DarstellungsEinstellungen display(',', germanDisplay(), 2023);
  // The third argument gives the direction: true goes from the stored form to display, false goes
  // back.
  EXPECT_EQ(format.convert("2023-05-00", display, true, nullptr), "00.05.2023");
  EXPECT_EQ(format.convert("1.2.2023", display, false, nullptr), "2023-02-01");
  // An empty value stays empty and is not taken for a wrong date.
  EXPECT_EQ(format.convert("", display, true, nullptr), "");

  EXPECT_TRUE(format.compareValues("2023-01-31", "2023-02-01") < 0);
  // A date with an unknown day counts as later than the last day of its month. Comparing the texts
  // would give the opposite, since 00 sorts before 31.
  EXPECT_TRUE(format.compareValues("2023-05-00", "2023-05-31") > 0);
  EXPECT_TRUE(format.compareValues("2023-05-01", "2023-05-01") == 0);
}

TEST(FormatDefinitionDatumBereich, FindsWhatIsWrongWithARange) {
  constexpr const char* kForm = "Bitte geben Sie einen gültigen Datumsbereich TT.MM.JJJJ-TT.MM.JJJJ ein.";
  // A single day is a valid range; an end before the start is not. In 01.13.2023- the missing end
  // outweighs the wrong month, so the text only shows the expected form. When both halves are
  // complete, the text says whether the Startdatum or the Enddatum is wrong.
  expectFindings(FormatDefinitionDatumBereich({.datumsformat = "dd.MM.yyyy"}),
                 {{"01.01.2023-31.12.2023"},
                  {"01.01.2023-01.01.2023"},
                  {"31.12.2023-01.01.2023", "datumBereichNichtGueltig", "Format: TT.MM.JJJJ-TT.MM.JJJJ)."},
                  {"01.01.2023 31.12.2023", "datumBereichTrennerFehlt", kForm},
                  {"-31.12.2023", "datumBereichFormatFalsch", kForm},
                  {"01.13.2023-", "datumBereichFormatFalsch", kForm},
                  {"01.01.2023-31.12.2023-", "datumBereichFormatFalsch", kForm},
                  {"31.04.2023-01.05.2023", "datumBereichFormatFalsch",
                   "Startdatum: '31.04.2023' ist kein gültiges Datum, weil es den Tag '31' im gewählten "
                   "Monat nicht gibt."},
                  {"01.01.2023-31.04.2023", "datumBereichFormatFalsch",
                   "Enddatum: '31.04.2023' ist kein gültiges Datum, weil es den Tag '31' im gewählten Monat "
                   "nicht gibt."},
                  {"01.01.2023-01.13.2023", "datumBereichFormatFalsch",
                   "Enddatum: '13' ist keine gültige Monatsangabe."},
                  {"29.02.2023-01.05.2023", "datumBereichFormatFalsch", "weil 2023 kein Schaltjahr ist."},
                  {"15.10.1583-01.01.2023", "datumBereichDatumFalsch", "Format: TT.MM.JJJJ-TT.MM.JJJJ)."}});

  // The bound of 1900 applies to ranges as well. As with single dates, a start that does not exist
  // is reported as a format error even if it is also too early.
  expectFindings(FormatDefinitionDatumBereich({.datumsformat = "dd.MM.yyyy", .zusatzPruefung = true}),
                 {{"01.01.1900-01.01.2023"},
                  {"01.01.1899-01.01.2023", "datumBereichDatumFalsch", "Format: TT.MM.JJJJ-TT.MM.JJJJ)."},
                  {"31.02.1850-01.01.2023", "datumBereichFormatFalsch", "Format: TT.MM.JJJJ-TT.MM.JJJJ)."}});
}

TEST(FormatDefinitionDatumBereich, MayGoOverTheTurnOfTheYear) {
  // The end is placed in the following year, so 31.01 comes after 01.12. With 2023 as the year of
  // the start, 29.02 falls in 2024 and exists.
  expectFindings(FormatDefinitionDatumBereich(
                     {.datumsformat = "dd.MM", .jahresueberlauf = Jahresueberlauf::endeImFolgejahr}),
                 {{"01.12-31.01"}, {"01.12-29.02"}});
  // Without the turn of the year both dates lie in the same year, and 31.01 comes before 01.12.
  expectFindings(FormatDefinitionDatumBereich({.datumsformat = "dd.MM"}),
                 {{"01.12-31.01", "datumBereichNichtGueltig", "Format: TT.MM-TT.MM)."}});
}

TEST(FormatDefinitionDatumBereich, ConvertsAndComparesByItsStart) {
  // The stored range needs "/" as its separator because "-" already occurs within yyyy-MM. In
  // display the dates have dots, so "-" is free to separate the halves.
  const FormatDefinitionDatumBereich format({.datumsformat = "yyyy-MM", .trenner = "/"});
  const DarstellungsEinstellungen display(',', germanDisplay(), 2023);
  EXPECT_EQ(format.convert("2023-01/2023-12", display, true, nullptr), "01.2023-12.2023");
  EXPECT_EQ(format.convert("1.2023-12.2023", display, false, nullptr), "2023-01/2023-12");
  EXPECT_EQ(check(format, "2023-01/2023-12").result, FormalCheckResult::valid);
  // The same format accepts the display form as soon as the settings are passed along.
  EXPECT_EQ(check(format, "1.2023-12.2023", germanDisplay()).result, FormalCheckResult::valid);

  // Only the starts are compared, so a result of 0 does not mean that the ranges are the same.
  EXPECT_TRUE(format.compareValues("2023-01/2023-12", "2023-01/2023-02") == 0);
  EXPECT_TRUE(format.compareValues("2023-01/2023-12", "2023-02/2023-02") < 0);
}

TEST(DateFormats, TellTheFieldWhatValuesLookLike) {
  const auto text = [](const IFormatDefinition& format, std::string_view key) {
    // The cast must name exactly the type that the property holds; any other type throws and fails
    // the test.
    return boost::any_cast<std::string>(format.getProperty(key));
  };
  const auto laenge = [](const IFormatDefinition& format) {
    const auto min = boost::any_cast<std::int32_t>(format.getProperty(KEY_MinLaenge));
    // Without display settings each part has a fixed width, so shortest and longest text agree and
    // one number can be returned for both.
    EXPECT_EQ(min, boost::any_cast<std::int32_t>(format.getProperty(KEY_MaxLaenge)));
    return min;
  };
  const FormatDefinitionDatum datum({.datumsformat = "dd.MM.yyyy"});
  EXPECT_EQ(text(datum, KEY_Feldtyp), "Datum");
  EXPECT_EQ(text(datum, KEY_Format), "TT.MM.JJJJ");
  EXPECT_EQ(laenge(datum), 10);
  const FormatDefinitionDatumBereich bereich({.datumsformat = "dd.MM.yyyy"});
  EXPECT_EQ(text(bereich, KEY_Feldtyp), "DatumBereich");
  EXPECT_EQ(text(bereich, KEY_Format), "TT.MM.JJJJ-TT.MM.JJJJ");
  // Two dates of 10 characters and the separator make 21.
  EXPECT_EQ(laenge(bereich), 21);
}

}  // namespace
}  // namespace ostralrules_54_0
