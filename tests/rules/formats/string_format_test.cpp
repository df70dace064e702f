/*
 * Checks FormatDefinitionString as built from a pattern and length record, a closed or open list
 * of values, and a table column. Values go through check(), which yields an error key and a
 * message, or through convert() and the lookup methods. The DarstellungsInformation handed along
 * decides whether a value is read as stored ("AF") or as displayed ("Afghanistan"), so some values
 * are tried both with and without wieAngezeigt().
 */
#include "rules/formats/string_format.h"

#include <gtest/gtest.h>

#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "rules/base/meta_keys.h"
#include "tests/rules/formats/format_check.h"
#include "tests/rules/formats/packed_table.h"

namespace ostralrules_54_0 {
namespace {

constexpr EnumerationWert kAnreden[] = {{"Herrn"}, {"Frau"}, {"Firma"}};
// The third text is split at '|' and matched by position with the names in kategorien:
// "Gebiet|Inland" turns "EU|Ja" into Gebiet=EU and Inland=Ja.
constexpr EnumerationWert kStaaten[] = {{"DE", "Deutschland", "EU|Ja"}, {"AF", "Afghanistan", "Asien|Nein"}};

DarstellungsInformation wieAngezeigt() {
  DarstellungsInformation information;
  information.setWert(KEY_KonvertiereEnumerationen, "j");
  return information;
}

template <typename Property>
Property get(const IFormatDefinition& format, std::string_view key) {
  return boost::any_cast<Property>(format.getProperty(key));
}

TEST(FormatDefinitionString, FindsWhatIsWrongWithAText) {
  // $Feld$ gives way to the field's path, which brings its own dollar signs, and $Feld.Wert$ to
  // the checked value. Without a fehlertext a general message is used.
  const StringFormatRecord plz{.muster = "\\d{5}",
                               .fehlertext = "Das Feld '$Feld$' darf nicht '$Feld.Wert$' enthalten."};
  const StringFormatRecord ohneText{.muster = "a+"};
  // Minimum and maximum count characters, not bytes: "äöü" takes six bytes in UTF-8 but fits the
  // maximum of 3.
  const StringFormatRecord kurz{.formatLaenge = {2, 3}};
  // "\r\n" counts as one character, so "ab\r\ncd" has 2 + 1 + 2 = 5 and fits, while "ab\n\ncd" has
  // 6.
  const StringFormatRecord mehrzeilig{.formatLaenge = {-1, 5}, .zeilenumbruchErlaubt = true};
  const struct {
    StringFormatRecord format;
    const char* wert;
    const char* errorKey;  // empty: the value is valid
    const char* textende;
  } cases[] = {
      {plz, "12345", "", ""},
      {plz, "1234a", "stringFalschesMuster",
       "Das Feld '$/[]/Test[1]/Feld[1]$' darf nicht '1234a' enthalten."},
      {ohneText, "aab", "stringFalschesMuster",
       "Das Feld '$/[]/Test[1]/Feld[1]$' enthält einen ungültigen Wert."},
      {kurz, "äöü", "", ""},
      {kurz, "ä", "stringZuKurz", "Das Feld '$/[]/Test[1]/Feld[1]$' muss mindestens 2 Zeichen enthalten."},
      {kurz, "äöüß", "stringZuLang", "Das Feld '$/[]/Test[1]/Feld[1]$' darf maximal 3 Zeichen enthalten."},
      {kurz, "a\nb", "stringMitNewline", ""},
      {kurz, "a\r", "stringMitNewline", ""},
      {mehrzeilig, "ab\r\ncd", "", ""},
      {mehrzeilig, "ab\n\ncd", "stringZuLang", ""},
  };
  for (const auto& c : cases) {
    const Befund befund = check(FormatDefinitionString(c.format), c.wert);
    EXPECT_EQ(befund.errorKey, c.errorKey) << c.wert;
    // An empty textende matches whatever the message says, so such rows test the error key alone.
    EXPECT_TRUE(befund.text.ends_with(c.textende)) << c.wert << ": " << befund.text;
  }
}

TEST(FormatDefinitionString, NamesAnInvalidPatternWhenItIsNeeded) {
  // Construction accepts the broken pattern; the error comes with a check. The second round makes
  // sure that a failed attempt is reported again.
  const FormatDefinitionString format(StringFormatRecord{.muster = "(a"});
  for (int i = 0; i < 2; ++i) {
    try {
      check(format, "a");
      ADD_FAILURE();
    } catch (const std::runtime_error& e) {
      EXPECT_STREQ(e.what(), "Pattern (a nicht valide");
    }
  }
}

TEST(FormatDefinitionString, KnowsTheValuesOfAnEnumeration) {
  const FormatDefinitionString anrede(EnumerationFormatRecord{.werte = kAnreden});
  EXPECT_EQ(check(anrede, "Frau").errorKey, "");
  EXPECT_EQ(check(anrede, "Frau", wieAngezeigt()).errorKey, "");
  EXPECT_EQ(check(anrede, "frau").text, "Das Feld '$/[]/Test[1]/Feld[1]$' enthält einen ungültigen Wert.");
  // Values compare by their place in the list, not by the alphabet: Herrn, Frau and Firma stand at
  // 0, 1 and 2, and an unlisted value comes after them.
  EXPECT_TRUE(anrede.compareValues("Frau", "Herrn") > 0);
  EXPECT_TRUE(anrede.compareValues("Frau", "Firma") < 0);
  EXPECT_TRUE(anrede.compareValues("Firma", "unbekannt") < 0);
  EXPECT_TRUE(get<std::vector<std::string>>(anrede, KEY_EnumerationOberflaechenwerte).empty());
  const FormatDefinitionString angezeigt(
      EnumerationFormatRecord{.werte = kAnreden, .mitOberflaechenwerten = true});
  // An entry without a display text is displayed as its value.
  EXPECT_EQ(get<std::vector<std::string>>(angezeigt, KEY_EnumerationOberflaechenwerte),
            get<std::vector<std::string>>(angezeigt, KEY_EnumerationWerte));

  const FormatDefinitionString staat(
      EnumerationFormatRecord{.werte = kStaaten, .fehlertext = "Staat?", .kategorien = "Gebiet|Inland"});
  EXPECT_EQ(check(staat, "AF").errorKey, "");
  EXPECT_EQ(check(staat, "Afghanistan").text, "Staat?");
  EXPECT_EQ(check(staat, "Afghanistan", wieAngezeigt()).errorKey, "");
  EXPECT_EQ(check(staat, "AF", wieAngezeigt()).errorKey, "stringFalschesMuster");
  // The third argument is the direction: true turns stored into displayed text, false turns it
  // back. Without the setting the value stays as it is.
  EXPECT_EQ(staat.convert("AF", einstellungen(wieAngezeigt()), true, nullptr), "Afghanistan");
  EXPECT_EQ(staat.convert("Afghanistan", einstellungen(wieAngezeigt()), false, nullptr), "AF");
  EXPECT_EQ(staat.convert("AF", einstellungen({}), true, nullptr), "AF");
  // The stored value selects the row and the category name the column; if either is unknown the
  // result is empty, not an exception.
  EXPECT_EQ(staat.getTabellenwert("AF", "Gebiet"), "Asien");
  EXPECT_EQ(staat.getTabellenwert("AF", "Kontinent"), "");
  EXPECT_EQ(staat.getTabellenwert("FR", "Gebiet"), "");
  using Kategoriewerte = std::map<std::string, std::map<std::string, std::string>>;
  EXPECT_EQ(get<Kategoriewerte>(staat, KEY_EnumerationCategoryValues),
            (Kategoriewerte{{"AF", {{"Gebiet", "Asien"}, {"Inland", "Nein"}}},
                            {"DE", {{"Gebiet", "EU"}, {"Inland", "Ja"}}}}));

  // Three category names meet two category texts per entry, which the constructor refuses.
  EXPECT_THROW(FormatDefinitionString(EnumerationFormatRecord{.werte = kStaaten, .kategorien = "A|B|C"}),
               std::out_of_range);
}

TEST(FormatDefinitionString, TakesAnyValueForAnOpenEnumeration) {
  // The list does not limit the input here: "Dr." passes unlisted, and "Doktor" fails only because
  // its 6 characters exceed 5.
  const FormatDefinitionString format(OffeneEnumerationFormatRecord{.werte = kAnreden, .maxLaenge = 5});
  EXPECT_EQ(check(format, "Dr.").errorKey, "");
  EXPECT_EQ(check(format, "Doktor").errorKey, "stringZuLang");
  EXPECT_EQ(get<std::vector<std::string>>(format, KEY_EnumerationWerte).size(), 3u);
  // Open lists compare as text, ignoring the case of ASCII letters, and not by place in the list.
  EXPECT_TRUE(format.compareValues("abc", "ABD") < 0);
  EXPECT_TRUE(format.compareValues("abc", "ABC") == 0);
  EXPECT_TRUE(format.compareValues("abc", "ab") > 0);
  EXPECT_TRUE(format.compareValues("Ä", "A") < 0);
}

TEST(FormatDefinitionString, ReadsTheValuesOfATable) {
  // DE has two rows: the key is listed once, at its first place, and its Hauptstadt comes from the
  // first row. Display text and details are found in columns named after the key column,
  // Kz_Display and Kz.Hauptstadt.
  const PackedTable laender("Laender",
                            "Kz;Kz_Display;Kz.Hauptstadt;Gebiet\n"
                            "FR;Frankreich;Paris;EU\n"
                            "DE;Deutschland;Berlin;EU\n"
                            "CH;Schweiz;Bern;Europa\n"
                            "DE;Deutschland;Bonn;Europa\n");
  // The two Kz columns merge into one with FR and DE, but Kz_Display has one value; columns of
  // unequal length are refused.
  const PackedTable ungleich("Ungleich", "Kz;Kz;Kz_Display\nFR;DE;Frankreich\n");
  const TableBlob blobs[] = {laender.blob(), ungleich.blob()};
  const ITableCache tabellen(blobs);
  const FormatDefinitionString land(
      {.tabelle = "Laender", .schluesselspalte = "Kz", .kategoriespalten = "Gebiet"}, tabellen);

  EXPECT_EQ(get<std::vector<std::string>>(land, KEY_EnumerationWerte),
            (std::vector<std::string>{"FR", "DE", "CH"}));
  EXPECT_EQ(check(land, "DE").errorKey, "");
  EXPECT_EQ(check(land, "Deutschland").errorKey, "stringFalschesMuster");
  EXPECT_EQ(check(land, "Deutschland", wieAngezeigt()).errorKey, "");
  EXPECT_TRUE(land.compareValues("FR", "DE") < 0);
  EXPECT_EQ(land.getTabellenwert("DE", "Hauptstadt"), "Berlin");
  EXPECT_EQ(land.getKategorieWerte({"EU"}), (std::set<std::string>{"DE", "FR"}));
  // With one category column configured, two requested category values match nothing.
  EXPECT_EQ(land.getKategorieWerte({"EU", "EU"}), std::set<std::string>());

  EXPECT_THROW(FormatDefinitionString({.tabelle = "Laender", .schluesselspalte = "Nr"}, tabellen),
               std::out_of_range);
  EXPECT_THROW(FormatDefinitionString({.tabelle = "Ungleich", .schluesselspalte = "Kz"}, tabellen),
               std::invalid_argument);
}

}  // namespace
}  // namespace ostralrules_54_0
