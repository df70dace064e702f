/*
 * Tests how error texts are found in the catalogue: by runtime number, by errorKey together with
 * FehlerId, and through UtilFehlerLookup. Texts come back with their placeholders unfilled, and a
 * failed search ends in a std::runtime_error that names what was asked for.
 */
#include "rules/verifiers/error_lookup.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

namespace ostralrules_54_0 {
namespace {

// The prefix keeps a returned text, even an empty one, from being mistaken for the message of an
// exception.
template <typename LookUp>
std::string failureOf(LookUp lookUp) {
  try {
    return "no failure but: " + lookUp();
  } catch (const std::runtime_error& e) {
    return e.what();
  }
}

TEST(ErrorLookup, FindsTextsByNumberAndByErrorKey) {
  EXPECT_EQ(lookupFormalErrorText(RuntimeFormalErrorEnum::feldLeer),
            "Der Wert des Feldes '$<fieldName>$' darf kein Leerstring sein.");
  EXPECT_EQ(
      lookupFieldtypeErrorText("testIDNummer", FehlerId::idNrTest),
      "Feld '$<fieldName>$' ist eine Test-Identifikationsnummer und nur für den Testbetrieb zugelassen.");
  // One text for all that can be wrong with a tax number.
  EXPECT_EQ(lookupFieldtypeErrorText("ungueltigeSteuernummer", FehlerId::steuernummerBezirk),
            "Feld '$<fieldName>$': Sie haben eine ungültige Steuernummer angegeben.");
}

// FehlerId::keiner is answered before the errorKey is looked up; otherwise the unknown key
// gibtEsNicht would throw.
TEST(ErrorLookup, NoErrorHasNoText) {
  EXPECT_EQ(lookupFormalErrorText(RuntimeFormalErrorEnum::keiner), "");
  EXPECT_EQ(lookupFieldtypeErrorText("gibtEsNicht", FehlerId::keiner), "");
}

// Both parts of a pair have to fit: testIDNummer is a known key, but has no text for idNrZeichen.
// Messages give the error as its number, 701 here, and end with a line break that belongs to the
// expected text.
TEST(ErrorLookup, NamesWhatTheCatalogueLacks) {
  EXPECT_EQ(failureOf([] { return lookupFormalErrorText(static_cast<RuntimeFormalErrorEnum>(98)); }),
            "Unbekannte fehlerId '98'\n");
  EXPECT_EQ(failureOf([] { return lookupFieldtypeErrorText("testIDNummer", FehlerId::idNrZeichen); }),
            "Unbekannte Kombination aus errorKey 'testIDNummer' und fehlerId '701'\n");
  // Errors of numbers are known by their runtime number only.
  EXPECT_EQ(failureOf([] { return lookupFieldtypeErrorText("zahlZuLang", FehlerId::bicForm); }),
            "Unbekannte Kombination aus errorKey 'zahlZuLang' und fehlerId '101'\n");
}

// The first two texts lack the usual opening with the field's name. A text that mentions the field
// within its sentence, such as the one for MM.JJ, keeps the placeholder.
TEST(ErrorLookup, MessagesOutsideAFindingDoNotNameTheField) {
  const UtilFehlerLookup lookup;
  EXPECT_EQ(lookup.getFehlertext("ungueltigesEinheitswertAktenzeichen", FehlerId::ewAzForm),
            "Sie haben ein ungültiges Aktenzeichen angegeben.");
  EXPECT_EQ(lookup.getFehlertext("ungueltigeBIC", FehlerId::bicForm),
            "Ungültiger BIC: Der formale Aufbau des angegebenen BIC ist ungültig.");
  EXPECT_EQ(lookup.getFehlertext("ungueltigesDatumMMJJ", FehlerId::datum),
            "Das Datum im Feld '$<fieldName>$' ist nicht gültig. (Erforderliches Format: MM.JJ).");
}

}  // namespace
}  // namespace ostralrules_54_0
