/*
 * Looks a formatter up in the registry by the feldformat of a field and checks both of its
 * results: the returned text, which goes on paper, and the kennzahlText written through a pointer.
 * The fixture builds the context from the test field, the variables in state_ and print data that
 * a test can withhold. The tests mostly run tables of cases on one fixture object, so whatever a
 * case leaves behind in variables or log lines has to be cleared inside the loop.
 */
#include "zoltovr2/print/formatters.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "tests/zoltovr2/print_field.h"
#include "tests/zoltovr2/print_support.h"
#include "zoltovr2/print/print_daten.h"

namespace zolt::print2::businesslogic::formatter {
namespace {

class PrintFormatters : public testing::Test {
 protected:
  // The year is fixed at 2024, so dates that lack a year and ranges that overlap it have a known
  // result.
  std::string format(const TestFeld& feld) {
    const FieldContext context{.feld = feld,
                               .state = state_,
                               .veranlagungszeitraum = "2024",
                               .daten = withDaten_ ? &daten_ : nullptr};
    // A marker no formatter would produce shows whether the text was written at all: the year with
    // the pattern JJJJ leaves it standing.
    kennzahlText_ = "unberührt";
    return FormatterRegistry::instance().getFormatter(feld.feldformat).format(context, &kennzahlText_);
  }

  FormatState state_;
  std::string kennzahlText_;
  // When false, the context gets a null pointer instead of the print data.
  bool withDaten_ = true;
  ovr2::PrintedDelivery delivery_;

 private:
  ovr2::OVRDaten block_;
  // Built from block_ and delivery_, so both must stay declared above it: members are initialised
  // in the order of their declaration.
  ovr2::PrintDaten daten_{
      block_, 0, 1, delivery_.validator, *delivery_.delivery.getParameters(), "", delivery_.parameters};
};

TEST_F(PrintFormatters, PrintNumbers) {
  // Digits without a point count in the smallest unit: with two places, "7" prints as 0,07 and
  // "1234567" as 12.345,67. With a point the value is taken as it stands, so "1234.56" gives
  // 1.234,56. Text that is no number, such as "12-14", comes back unchanged.
  const struct {
    const char* wert;
    // With -1 nothing is split off as decimals: "1234567" becomes 1.234.567.
    int nachkommastellen;
    // A pattern takes precedence over the decimal places and is filled from the right, with zeros
    // for missing digits: "5" in ha/a/m gives 0/00/05 although two places are set.
    const char* muster;
    const char* gedruckt;
  } cases[] = {
      {"", 2, "", "0,00"},
      {"7", 2, "", "0,07"},
      {"42", 2, "", "0,42"},
      {"1234567", 2, "", "12.345,67"},
      {"1234.56", 2, "", "1.234,56"},
      {"-1234567.89", 2, "", "-1.234.567,89"},
      {"-5", 2, "", "-0,05"},
      {"1234.5", 1, "", "1.234,5"},
      {"1234567", -1, "", "1.234.567"},
      {"12-14", -1, "", "12-14"},
      {"ca. 1500", 2, "", "ca. 1500"},
      {"12345", 0, "ha/a/m", "1/23/45"},
      {"5", 2, "ha/a/m", "0/00/05"},
  };
  for (const auto& c : cases) {
    // All three formats must agree on every case, including the cents under GeldBetragOhneCent.
    for (const char* const feldformat : {"Zahl", "GeldBetragMitCent", "GeldBetragOhneCent"}) {
      TestFeld feld;
      feld.feldformat = feldformat;
      feld.wert = c.wert;
      feld.muster = c.muster;
      feld.nachkommastellen = c.nachkommastellen;
      EXPECT_EQ(format(feld), c.gedruckt);
      EXPECT_EQ(kennzahlText_, c.gedruckt);
    }
  }
  // A year must not be grouped like an amount, which would give 2.024.
  TestFeld jahr;
  jahr.feldformat = "Zahl";
  jahr.wert = "2024";
  jahr.muster = "JJJJ";
  EXPECT_EQ(format(jahr), "2024");
  EXPECT_EQ(kennzahlText_, "unberührt");
}

TEST_F(PrintFormatters, PrintDates) {
  // A missing year is taken from the context for "05" with MM, giving 05.2024, and for "24.12."
  // with TT.MM., but not for "2412" with TTMM, which stays 24.12. on paper.
  const struct {
    const char* feldformat;
    const char* wert;
    const char* muster;
    const char* gedruckt;
    // For a range this is its part within 2024, as day and month of both ends.
    // 05.02.2024-06.03.2024 gives 05020603; 05.02.2023-06.03.2025 covers the whole year and gives
    // 01013112. A range that ends before 2024 or starts after it gives keinWert.
    const char* kennzahlText;
    // The name matters too: under /E/Mietzeit the same range that gives keinWert here yields both
    // full dates.
    const char* name = "/E/0500703";
  } cases[] = {
      {"Datum", "05", "MM", "05.2024", "05.2024"},
      {"Datum", "2412", "TTMM", "24.12.", ""},
      {"Datum", "24.12.", "TT.MM.", "24.12.2024", "2412"},
      {"Datum", "20241224", "JJJJMMTT", "24.12.2024", ""},
      {"Datum", "24.12.2024", "TT.MM.JJJJ", "24.12.2024", "24122024"},
      {"DatumBereich", "05.02.2024-06.03.2024", "", "05.02.2024-06.03.2024", "05020603"},
      {"DatumBereich", "05.02.2023-06.03.2025", "", "05.02.2023-06.03.2025", "01013112"},
      {"DatumBereich", "05.02.2022-06.03.2023", "", "05.02.2022-06.03.2023", "keinWert"},
      {"DatumBereich", "05.02.2025-06.03.2026", "", "05.02.2025-06.03.2026", "keinWert"},
      {"DatumBereich", "05.02.2022-06.03.2023", "", "05.02.2022-06.03.2023", "0502202206032023",
       "/E/Mietzeit"},
      {"DatumBereich", "seit dem letzten Jahr", "", "seit dem letzten Jahr", ""},
  };
  TestFeld feld;
  for (const auto& c : cases) {
    feld.name = c.name;
    feld.feldformat = c.feldformat;
    feld.wert = c.wert;
    feld.muster = c.muster;
    EXPECT_EQ(format(feld), c.gedruckt);
    EXPECT_EQ(kennzahlText_, c.kennzahlText) << c.wert;
  }
  feld.feldformat = "Datum";
  // Values shorter than their pattern must throw rather than print a partial date. Naming the type
  // of the first pair is enough for the list to take it for the second.
  for (const auto& [wert, muster] : {std::pair{"1", "TTMM"}, {"20241", "JJJJMMTT"}}) {
    feld.wert = wert;
    feld.muster = muster;
    EXPECT_THROW(format(feld), std::out_of_range) << wert;
  }
}

TEST_F(PrintFormatters, PrintYesAndNoAsTheTemplateWants) {
  // A value is compared with jaWert and neinWert as text, so "true" matches nothing when jaWert is
  // "1" and is printed raw. For JaNein, "2" still counts as no when only jaWert is given.
  const struct {
    const char* feldformat;
    const char* wert;
    const char* jaWert;  // empty: the template does not tell
    const char* neinWert;
    const char* gedruckt;
    const char* kennzahlText;
  } cases[] = {
      {"Ja", "1", "", "", "X1X", "K1"},
      {"Ja", "1", "1", "", "X1X", "K1"},
      {"Ja", "nein", "1", "", "nein", "nein"},
      {"JaNein", "1", "1", "2", "X1X", "K1"},
      {"JaNein", "2", "1", "2", "(2)", "2"},
      {"JaNein", "2", "1", "", "(2)", "2"},
      {"JaNein", "vielleicht", "1", "2", "vielleicht", "vielleicht"},
      {"JaNein", "true", "1", "2", "true", "true"},
      {"JaNein", "true", "", "", "Ja", "Ktrue"},
      {"JaNein", "false", "", "", "Nein", "false"},
      {"JaNein", "true", "true", "false", "Ja", "Ktrue"},
  };
  for (const auto& c : cases) {
    // Drops the variables of the previous case, so that each one starts from the same state.
    state_ = {};
    const auto global = state_.provideVariables(variable_scope_t::kGlobal);
    // The formatter replaces ${wert} by the value of the field: "1" becomes X1X. The values true
    // and false are printed as Ja and Nein instead, though the text for true still follows its
    // template and becomes Ktrue.
    global->setStringVariable("k_true_drucktext", "X${wert}X");
    global->setStringVariable("k_true_kennzahltext", "K${wert}");
    // There is no template for the text of a no, so kennzahlText is then the plain value, such as
    // "2".
    global->setStringVariable("k_false_drucktext", "(${wert})");
    const auto local = state_.provideVariables(variable_scope_t::kLocal);
    local->setStringVariable("jaWert", c.jaWert);
    local->setStringVariable("neinWert", c.neinWert);
    TestFeld feld;
    feld.feldformat = c.feldformat;
    feld.wert = c.wert;
    EXPECT_EQ(format(feld), c.gedruckt);
    EXPECT_EQ(kennzahlText_, c.kennzahlText) << c.feldformat << c.wert;
  }
  state_ = {};
  TestFeld feld;
  feld.feldformat = "Ja";
  feld.wert = "1";
  EXPECT_EQ(format(feld), "1") << "no variables at all";
}

TEST_F(PrintFormatters, PrintPredefinedTypesInTheirOwnForm) {
  // The printed form drops digits: 2866081508156 loses its leading 28 and the fifth digit and
  // becomes 66815/08156. The text keeps the value as entered, except that DATUM_TTMMJJ loses its
  // points. A value that cannot be converted is printed unchanged.
  const struct {
    const char* feldformat;
    const char* wert;
    const char* gedruckt;
    const char* kennzahlText;
    // Null means that nothing may be logged; otherwise exactly one line must begin like this.
    const char* line;  // of the log, without the end
  } cases[] = {
      {"Steuernummer", "2866081508156", "66815/08156", "2866081508156", nullptr},
      {"Steuernummer", "28", "28", "28", nullptr},
      {"EinheitswertAktenzeichen", "1137045123451", "37/451/23451", "1137045123451", nullptr},
      {"EinheitswertAktenzeichen", "91024123", "91024123", "91024123",
       "4 VordefiniertFormatter: convertToBescheidEWAz fehlgeschlagen bei Feld /Gebaeude/Einheit/Lage"},
      {"DATUM_TTMMJJ", "24.12.24", "24.12.24", "241224", nullptr},
      {"IBAN", "DE02", "DE02", "DE02", nullptr},
      {"EMail", "ines@xn--mnchen-3ya.de", "ines@münchen.de", "ines@xn--mnchen-3ya.de", nullptr},
      {"EMail", "ines@xn--\x7f.de", "ines@xn--\x7f.de", "ines@xn--\x7f.de",
       "4 VordefiniertFormatter: Dekodierung von E-Mail-Addresse \"ines@xn--"},
      {"EMail", "a@xn--jxalpdlp.de", "a@xn--jxalpdlp.de", "a@xn--jxalpdlp.de",
       "3 VordefiniertFormatter: Die E-Mail-Addresse \"a@xn--jxalpdlp.de\" in Feld /Gebaeude/Einheit/Lage "},
      {"Fremd", "1.5", "1.5", "1.5", "4 Unbekanntes Feldformat: Fremd."},
  };
  for (const auto& c : cases) {
    delivery_.log.lines.clear();
    TestFeld feld;
    feld.feldformat = c.feldformat;
    feld.wert = c.wert;
    EXPECT_EQ(format(feld), c.gedruckt);
    EXPECT_EQ(kennzahlText_, c.kennzahlText);
    // Must be an ASSERT, since the next check reads the first line and would go out of bounds if
    // there were none.
    ASSERT_EQ(delivery_.log.lines.size(), c.line ? 1U : 0U) << c.wert;
    if (c.line) {
      EXPECT_TRUE(delivery_.log.lines[0].starts_with(c.line)) << delivery_.log.lines[0];
    }
  }
}

TEST_F(PrintFormatters, PrintWhatAKeyStandsForWhenTheTemplateWantsIt) {
  TestFeld feld;
  feld.feldformat = "Enumeration";
  feld.wert = "OG1";
  EXPECT_EQ(format(feld), "OG1");
  // From here on the print shows the meaning of the key, while kennzahlText keeps the key itself.
  state_.provideVariables(variable_scope_t::kLocal)->setStringVariable("oberflaechenwertDrucken", "");
  EXPECT_EQ(format(feld), "1. Stock");
  EXPECT_EQ(kennzahlText_, "OG1");
  // The variable is still set, but without print data the key is printed again.
  withDaten_ = false;
  EXPECT_EQ(format(feld), "OG1");
  withDaten_ = true;
  // This format keeps the key even with both the variable and the data present.
  feld.feldformat = "NichtAbgeschlosseneEnumeration";
  EXPECT_EQ(format(feld), "OG1");
}

}  // namespace
}  // namespace zolt::print2::businesslogic::formatter
