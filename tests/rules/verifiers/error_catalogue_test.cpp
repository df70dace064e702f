/*
 * Tests the loading of the error catalogue from JSON and the renaming of its German placeholders.
 * The built-in catalogue is checked by its counts and its first and last entries,
 * convertPlaceholders by pairs of texts, and loadFehlertexte by small catalogues that must be
 * refused. The helpers failureOf and catalogue turn such a refusal into a string that can be
 * compared.
 */
#include "rules/verifiers/error_catalogue.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

namespace ostralrules_54_0 {
namespace {

// An empty result means that loading succeeded. Only std::runtime_error is caught, so an exception
// of another type, such as one straight from a JSON parser, would escape and fail the test.
std::string failureOf(const std::string& json) {
  try {
    loadFehlertexte(json);
  } catch (const std::runtime_error& e) {
    return e.what();
  }
  return "";
}

// A catalogue whose entries are given without the members that are not read.
std::string catalogue(const std::string& entries) { return R"({"formalErrors": [)" + entries + "]}"; }

TEST(ErrorCatalogue, HoldsATextForEveryError) {
  const Fehlertexte& texte = fehlertexte();

  // The size is asserted first, since begin and rbegin must not be dereferenced on an empty map. A
  // new runtime error or catalogue entry changes these counts.
  ASSERT_EQ(texte.byRuntimeError.size(), 97u);
  EXPECT_EQ(texte.byRuntimeError.begin()->first, RuntimeFormalErrorEnum::zahlNichtGanz);
  EXPECT_EQ(texte.byRuntimeError.rbegin()->first, RuntimeFormalErrorEnum::enumerationFalscherWert);
  EXPECT_EQ(texte.byErrorKey.size(), 18u);
  // byErrorKey is a map of maps, so the 35 texts are counted over the inner maps of its 18 keys.
  std::size_t fieldtypeErrors = 0;
  for (const auto& [errorKey, byId] : texte.byErrorKey) fieldtypeErrors += byId.size();
  EXPECT_EQ(fieldtypeErrors, 35u);

  for (const auto& [error, text] : texte.byRuntimeError) {
    // These are only beginnings of placeholders, so that "<Feld" also finds <FeldName>,
    // <FeldSchluessel> and <FeldPfadname>. One hit means that a German name was not converted.
    for (const char* german :
         {"<Feld", "<Max", "<Min", "<Anzahl", "<Datum", "<Dezimal", "<Null", "<Kontext"}) {
      EXPECT_EQ(text.find(german), std::string::npos) << text;
    }
  }
}

// Most rows are plain renames, but some are special: <FeldPfadname> loses its dollar signs, and
// <NullWert> turns into the digit 0. The sentence about an invalid value becomes $Feld$ only if
// the whole text is equal; with one blank more at its end, the usual renaming applies.
TEST(ErrorCatalogue, RenamesPlaceholders) {
  const struct {
    const char* german;
    const char* runtime;
  } cases[] = {
      {"'$<FeldSchluessel>$' '$<FeldName>$'", "'$<fieldName>$' '$<fieldName>$'"},
      {"'$<FeldName>.Wert$'", "'$<fieldName>.Value$'"},
      {"'$<FeldPfadname>$': <AnzahlIndicesAngegeben>", "'<fieldPathName>': <numberOfIndicesSpecified>"},
      {"'-0<DezimalTrenner><Nullen>', <DezimalTrennerFalsch>",
       "'-0<decimalSeparator><zeros>', <decimalSeparatorInvalid>"},
      {"<AnzahlNachkommastellen> bis <AnzahlNachkommastellenBis>",
       "<numberOfDecimalPlaces> bis <maxNumberOfDecimalPlaces>"},
      {"Der Wert <NullWert>", "Der Wert 0"},
      {"Das Feld '$<FeldName>$' enthält einen ungültigen Wert.",
       "Das Feld '$Feld$' enthält einen ungültigen Wert."},
      {"Das Feld '$<FeldName>$' enthält einen ungültigen Wert. ",
       "Das Feld '$<fieldName>$' enthält einen ungültigen Wert. "},
  };
  for (const auto& c : cases) EXPECT_EQ(convertPlaceholders(c.german), c.runtime);
}

TEST(ErrorCatalogue, RefusesContradictions) {
  // The id -1 stands for an errorKey that uses no error ids, and must then be the only entry of
  // its key. The cases below therefore pair it with id 5 in both orders.
  const std::string alle = R"({"feldTypVordefiniertFehlerId": -1, "errorKey": "a", "errorText": ""})";
  const std::string einer = R"({"feldTypVordefiniertFehlerId": 5, "errorKey": "a", "errorText": ""})";
  const std::string laufzeit = R"({"runtimeFormalError": 7, "errorKey": "", "errorText": ""})";
  const std::string nurEinEintrag =
      "feldTypVordefiniertFehlerId ERRORKEY_VERWENDET_KEINE_FEHLERIDS muß einziger Eintrag in der "
      "FehlerIdZuFehlertextMap sein";
  const struct {
    std::string entries;
    std::string message;
  } cases[] = {
      {einer + "," + einer, "Mehrmals verwendete feldTypVordefiniertFehlerId 5"},
      {alle + "," + einer, nurEinEintrag},
      {einer + "," + alle, nurEinEintrag},
      {laufzeit + "," + laufzeit, "Mehrmals verwendeter runtimeFormalError 7"},
      {laufzeit, "Nicht für alle RuntimeFormalErrorEnum ist ein Eintrag vorhanden."},
  };
  // The last case has no duplicate and fails only because the other runtime errors have no entry.
  // The cases before it lack entries too, yet report their duplicate, so that check has to come
  // before the one for completeness.
  for (const auto& c : cases) {
    EXPECT_EQ(failureOf(catalogue(c.entries)), "Fehler beim Initialisieren der Fehlertexte: " + c.message);
  }
  // Broken JSON, a missing list and an entry without its text must fail with the same opening
  // words. What follows them is left open.
  for (const std::string& json : {std::string("{"), std::string("{}"), catalogue(R"({"errorKey": "a"})")}) {
    EXPECT_TRUE(failureOf(json).starts_with("Fehler beim Initialisieren der Fehlertexte: ")) << json;
  }
}

}  // namespace
}  // namespace ostralrules_54_0
