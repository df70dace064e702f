/*
 * Runs numbers through FormatDefinitionZahl in three ways: validation with the exact error
 * expected, conversion between stored and shown form, and comparison. Validation goes through
 * check(), with a comma as the shown separator, so the table's values are written with a comma
 * while limits in the records use the point. When a value breaks several rules, the expected key
 * also pins which rule is reported.
 */
#include "rules/formats/number_format.h"

#include <gtest/gtest.h>

#include "rules/base/meta_keys.h"
#include "tests/rules/formats/format_check.h"

namespace ostralrules_54_0 {
namespace {

// The shown separator becomes a comma; the stored one remains the point set by einstellungen().
DarstellungsInformation mitKomma() {
  DarstellungsInformation information;
  information.setWert(KEY_DezimalTrenner, ",");
  return information;
}

TEST(FormatDefinitionZahl, FindsWhatIsWrongWithANumber) {
  // Unsigned whole numbers. A well-formed "1,0" is reported for its separator, but "1," and ",1"
  // are not numbers at all and count as invalid characters.
  const ZahlFormatRecord ganz{.nullErlaubt = true};
  // The sign does not count as a digit: minus and 15 digits pass, 16 digits are too many. A minus
  // before 0 is still refused.
  const ZahlFormatRecord negativ{.vorzeichenErlaubt = true, .nullErlaubt = true};
  // Exactly four characters. Zero is not allowed either, and "0" is reported as zero rather than
  // as too short.
  const ZahlFormatRecord jahr{.formatLaenge = {4, 4}};
  // Zero to five decimals, so "12" passes without a separator and the six decimals of "1,123456"
  // do not.
  const ZahlFormatRecord bisFuenf{.nullErlaubt = true, .nachkommastellen = 0, .nachkommastellenBis = 5};
  const ZahlFormatRecord einsBisDrei{.nachkommastellen = 1, .nachkommastellenBis = 3};
  // With -1 for both bounds the number of decimals is open: "1,23456" passes. The digits before
  // the separator are still limited, so "1234,5" fails.
  const ZahlFormatRecord beliebig{.vorkommastellen = 3, .nachkommastellen = -1, .nachkommastellenBis = -1};
  // Only the lower bound is set, yet the message asks for exactly two decimals and "1,234" fails.
  const ZahlFormatRecord genauZwei{.vorzeichenErlaubt = true, .nachkommastellen = 2};
  // Limits are part of the valid range and are compared as numbers: "-0,50" equals the minimum
  // -0.5 and passes, "-0,51" does not. The message shows the limit with the comma.
  const ZahlFormatRecord grenzen{.vorzeichenErlaubt = true,
                                 .nullErlaubt = true,
                                 .nachkommastellenBis = 2,
                                 .minWert = "-0.5",
                                 .maxWert = "100"};
  // Zero is reported before the sign: "-0,00" gives zahlIstNull, and only "-1,00" gives
  // zahlMitVorzeichen. The cents are mandatory, so "100" lacks its separator.
  const ZahlFormatRecord mitCent{
      .vorkommastellen = 3, .nachkommastellen = 2, .nachkommastellenBis = 2, .geldbetrag = true};
  // For money the messages speak of Beträge instead of Werte, though the error keys stay the same.
  const ZahlFormatRecord ohneCent{.vorzeichenErlaubt = true, .nullErlaubt = true, .geldbetrag = true};
  const struct {
    ZahlFormatRecord format;
    const char* wert;
    const char* errorKey;  // empty: the value is valid
    const char* textende;
  } cases[] = {
      {ganz, "0", "", ""},
      {ganz, "", "zahlHatUngueltigeZeichen", "darf nur einen ganzzahligen Wert enthalten."},
      {ganz, "1 000", "zahlHatUngueltigeZeichen", ""},
      {ganz, "1.5", "zahlHatUngueltigeZeichen", ""},
      {ganz, "1,", "zahlHatUngueltigeZeichen", ""},
      {ganz, ",1", "zahlHatUngueltigeZeichen", ""},
      {ganz, "+-1", "zahlHatUngueltigeZeichen", ""},
      {ganz, "1,0,0", "zahlHatUngueltigeZeichen", ""},
      {ganz, "1\n", "zahlHatUngueltigeZeichen", ""},
      {ganz, "1\xFF", "zahlHatUngueltigeZeichen", ""},
      {ganz, "1,0", "zahlHatDezimalTrenner", "darf nur einen ganzzahligen Wert enthalten."},
      {ganz, "+5", "zahlMitPlus", "Vorzeichen. Werte müssen ohne Vorzeichen eingetragen werden."},
      {negativ, "+5", "zahlMitPlus", "positive Werte müssen ohne Vorzeichen eingetragen werden."},
      {ganz, "-5", "zahlMitVorzeichen", "Vorzeichen. Werte müssen ohne Vorzeichen eingetragen werden."},
      {negativ, "-5", "", ""},
      {negativ, "-0", "zahlNullEnthaeltVorzeichen",
       "Der Wert 0 sowie positive Werte müssen ohne Vorzeichen "
       "eingetragen werden."},
      {negativ, "-123456789012345", "", ""},
      {negativ, "1234567890123456", "stelligkeitZuLang", "darf nur maximal 15 Stellen umfassen."},
      {negativ, "-07", "zahlHatFuehrendeNullen", "sind führende Nullen nicht zulässig."},
      {jahr, "999", "zahlZuKurz", "muss mindestens 4 Zeichen enthalten."},
      {jahr, "10000", "zahlZuLang", "darf maximal 4 Zeichen enthalten."},
      {jahr, "0", "zahlIstNull", "muss größer als 0 sein."},
      {bisFuenf, "0,5", "", ""},
      {bisFuenf, "12", "", ""},
      {bisFuenf, "1,123456", "zahlFalscheAnzahlNachkommastellen",
       "muss eine Zahl mit 0 bis 5 Nachkommastellen sein. Leerzeichen oder Punkte sind nicht zulässig."},
      {einsBisDrei, "1", "zahlOhneDezimalTrenner",
       "muss eine Zahl mit 1 bis 3 Nachkommastellen sein. "
       "Leerzeichen oder Punkte sind nicht zulässig."},
      {einsBisDrei, "1,234", "", ""},
      {beliebig, "1,23456", "", ""},
      {beliebig, "x", "zahlHatUngueltigeZeichen",
       "muss eine Zahl sein. Leerzeichen oder Punkte sind nicht zulässig."},
      {beliebig, "123,5", "", ""},
      {beliebig, "1234,5", "zahlZuvieleVorkommastellen", "darf maximal 3 Vorkommastellen enthalten."},
      {genauZwei, "1,234", "zahlFalscheAnzahlNachkommastellen",
       "muss vom Format '0,00' oder '-0,00' mit genau 2 Nachkommastellen sein. Leerzeichen oder Punkte sind "
       "nicht zulässig."},
      {grenzen, "-0,50", "", ""},
      {grenzen, "-0,51", "zahlZuKlein", "muss größer oder gleich -0,5 sein."},
      {grenzen, "100", "", ""},
      {grenzen, "100,5", "zahlZuGross", "muss kleiner oder gleich 100 sein."},
      {mitCent, "1,00", "", ""},
      {mitCent, "1,5", "zahlFalscheAnzahlNachkommastellen",
       "Geldbeträge müssen vom Format '0,00' mit genau 2 Nachkommastellen sein. Leerzeichen oder Punkte sind "
       "nicht zulässig."},
      {mitCent, "100", "zahlOhneDezimalTrenner", "Leerzeichen oder Punkte sind nicht zulässig."},
      {mitCent, "0,00", "zahlIstNull", "muss größer als 0 sein."},
      {mitCent, "-0,00", "zahlIstNull", "muss größer als 0 sein."},
      {mitCent, "-1,00", "zahlMitVorzeichen", "Geldbeträge müssen ohne Vorzeichen eingetragen werden."},
      {mitCent, "1234,00", "zahlZuvieleVorkommastellen", "darf maximal 3 Vorkommastellen enthalten."},
      {ohneCent, "1,00", "zahlHatDezimalTrenner",
       "Negativen Geldbeträgen ist ein negatives Vorzeichen voranzustellen."},
      {ohneCent, "+1", "zahlMitPlus", "positive Beträge müssen ohne Vorzeichen eingetragen werden."},
      {ohneCent, "-0", "zahlNullEnthaeltVorzeichen",
       "positive Beträge müssen ohne Vorzeichen eingegeben werden."},
  };
  for (const auto& c : cases) {
    const Befund befund = check(FormatDefinitionZahl(c.format), c.wert, mitKomma());
    EXPECT_EQ(befund.errorKey, c.errorKey) << c.wert;
    // Every text ends with an empty string, so rows without a textende check the error key alone.
    EXPECT_TRUE(befund.text.ends_with(c.textende)) << c.wert << ": " << befund.text;
  }
}

TEST(FormatDefinitionZahl, ConvertsTheDecimalSeparatorOnly) {
  const FormatDefinitionZahl betrag({.nachkommastellen = 2, .nachkommastellenBis = 2, .geldbetrag = true});
  // The third argument gives the direction: true turns the stored form into the shown one, false
  // turns it back. No thousands separator is added.
  EXPECT_EQ(betrag.convert("1234.56", einstellungen(mitKomma()), true, nullptr), "1234,56");
  EXPECT_EQ(betrag.convert("1234,56", einstellungen(mitKomma()), false, nullptr), "1234.56");
  // Without information both separators are the point, and the text stays as it is.
  EXPECT_EQ(betrag.convert("1234.56", einstellungen({}), true, nullptr), "1234.56");

  const IMetaDataValidierung& meta = testModel().metaDataValidierung();
  // The zero value is written with the format's own number of decimals and the shown separator:
  // two decimals give "0,00", a format without decimals gives "0".
  EXPECT_EQ(betrag.getNullWert(meta, mitKomma()), "0,00");
  EXPECT_EQ(betrag.getNullWert(meta, {}), "0.00");
  EXPECT_EQ(FormatDefinitionZahl({}).getNullWert(meta, mitKomma()), "0");
}

TEST(FormatDefinitionZahl, ComparesByValue) {
  const FormatDefinitionZahl zahl({});
  // As texts, "9" would sort after "10".
  EXPECT_TRUE(zahl.compareValues("9", "10") < 0);
  // Comma and point are both read as the separator, and trailing zeros do not matter.
  EXPECT_TRUE(zahl.compareValues("1,50", "1.5") == 0);
  EXPECT_TRUE(zahl.compareValues("0.1", "-100") > 0);
}

}  // namespace
}  // namespace ostralrules_54_0
