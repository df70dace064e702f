/*
 * Covers the key-value store for display options and the settings object built from it. Values go
 * in through setWert, and the constructor of DarstellungsEinstellungen reads them by their KEY_
 * constants, next to a stored decimal separator and a year. Options that were not given fall back
 * to defaults, while a separator it does not accept makes the constructor throw.
 */
#include "rules/formats/display_settings.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "rules/base/meta_keys.h"

namespace ostralrules_54_0 {
namespace {

TEST(DarstellungsInformation, KeepsTheLastValueOfAKey) {
  DarstellungsInformation information;
  // A key without a value reads as the text "null", not as an empty string.
  EXPECT_EQ(information.getWert("A"), "null");
  information.setWert("A", "1");
  information.setWert("A", "2");
  // The middle argument is a qualifier: "3" is kept beside the "2" of the plain key and does not
  // replace it.
  information.setWert("A", "q", "3");
  EXPECT_EQ(information.getWert("A"), "2");
  EXPECT_EQ(information.getWert("A", "q"), "3");
  EXPECT_EQ(information.getWert("A", "r"), "null");
  try {
    information.setWert("", "x");
    ADD_FAILURE();
  } catch (const std::runtime_error& e) {
    EXPECT_STREQ(
        e.what(),
        "Ungueltiger (leerer) Schluessel fuer Darstellungsinformation (Schluessel = '', Wert = 'x')");
  }
}

TEST(DarstellungsEinstellungen, TakesDefaultsFromTheStoredForm) {
  // Without any information, the shown separator is the stored one, passed as the first argument.
  const DarstellungsEinstellungen leer('.', {}, 2023);
  EXPECT_EQ(leer.getDezimalTrenner(), '.');
  EXPECT_FALSE(leer.isDezimalTrennerAngegeben());
  EXPECT_FALSE(leer.isKonvertiereEnumerationen());
  EXPECT_EQ(leer.getWertWahr(), "");

  DarstellungsInformation information;
  information.setWert(KEY_DezimalTrenner, ",");
  information.setWert(KEY_WertWahr, "Ja");
  information.setWert(KEY_KonvertiereSteuernummer, "j");
  // Only "j" switches an option on here; "ja" leaves it off, as the last expectation shows.
  information.setWert(KEY_KonvertiereEnumerationen, "ja");
  const DarstellungsEinstellungen einstellungen('.', information, 2023);
  EXPECT_EQ(einstellungen.getDezimalTrenner(), ',');
  // The stored separator stays '.' although ',' is shown, so values can be converted between the
  // two forms.
  EXPECT_EQ(einstellungen.getDezimalTrennerGespeichert(), '.');
  EXPECT_TRUE(einstellungen.isDezimalTrennerAngegeben());
  EXPECT_EQ(einstellungen.getWertWahr(), "Ja");
  EXPECT_TRUE(einstellungen.isKonvertiereSteuernummer());
  EXPECT_FALSE(einstellungen.isKonvertiereEnumerationen());
}

TEST(DarstellungsEinstellungen, RefusesOtherDecimalSeparators) {
  DarstellungsInformation information;
  information.setWert(KEY_DezimalTrenner, ";");
  try {
    DarstellungsEinstellungen('.', information, 2023);
    ADD_FAILURE();
  } catch (const UngueltigeDarstellungsInformationException& e) {
    EXPECT_STREQ(e.what(), "Ungueltiger Dezimaltrenner ';' in Darstellungsinformation.");
  }
}

}  // namespace
}  // namespace ostralrules_54_0
