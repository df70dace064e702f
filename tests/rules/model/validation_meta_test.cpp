/*
 * Asks the shared sample model what it knows about names, limits, value tables and the year,
 * through its IMetaDataValidierung and the free functions around it. Where a setting of the
 * Datenart changes the answer, the test builds a model of its own from a changed copy of the
 * descriptor and leaves the shared one alone. Unknown names get special attention: some questions
 * throw, others give a neutral answer.
 */
#include "rules/model/validation_meta.h"

#include <gtest/gtest.h>

#include "rules/base/exceptions.h"
#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

using Namen = std::set<std::string>;

TEST(ValidationMeta, TranslatesNames) {
  const IMetaDataValidierung& meta = sample::meta();
  EXPECT_EQ(meta.getUniqueName("/Beteiligter/Name"), "Name_1");
  // A group has no other name than its path, so both translations return it unchanged.
  EXPECT_EQ(meta.getUniqueName("/Gebaeude/Einheit"), "/Gebaeude/Einheit");
  EXPECT_EQ(meta.getPfadName("Name_1"), "/Beteiligter/Name");
  EXPECT_EQ(meta.getPfadName("/Gebaeude/Einheit"), "/Gebaeude/Einheit");
  EXPECT_TRUE(meta.isFeld("/Beteiligter/Name"));
  EXPECT_FALSE(meta.isUniqueName("/Beteiligter/Name"));
  EXPECT_FALSE(meta.isFeld("/Beteiligter"));
  EXPECT_TRUE(meta.isContainer("/Beteiligter"));
}

TEST(ValidationMeta, SaysWhichNameIsUnknown) {
  const IMetaDataValidierung& meta = sample::meta();
  // Returns the message of the exception, or an empty text if none came, which matches no expected
  // message. Exceptions of other types pass through and fail the test.
  const auto errorOf = [](auto call) -> std::string {
    try {
      call();
    } catch (const std::invalid_argument& e) {
      return e.what();
    }
    return "";
  };
  const std::string feld = "Feld <Ort> in Regelmenge nicht definiert";
  // getPfadName and getIndexFields speak of a Container, even though the caller may have meant a
  // field.
  const std::string container = "Container <Ort> in Regelmenge nicht definiert";
  EXPECT_EQ(errorOf([&] { meta.getUniqueName("Ort"); }), feld);
  EXPECT_EQ(errorOf([&] { meta.getMaxIndicesOfFeld("Ort"); }), feld);
  EXPECT_EQ(errorOf([&] { meta.getValidierung("Ort"); }), feld);
  EXPECT_EQ(errorOf([&] { meta.getPfadName("Ort"); }), container);
  EXPECT_EQ(errorOf([&] { meta.getIndexFields("Ort"); }), container);
  EXPECT_EQ(errorOf([&] { meta.getMetaFeld("Ort"); }), "The set of fields does not contain <Ort>.");
  EXPECT_EQ(errorOf([&] { meta.getRequiredMessage("Ort"); }), "The set of fields does not contain <Ort>.");
}

// These questions do not throw, so a caller cannot tell an unknown name from one without the
// property: Miete also has index::kNoContext as its highest context.
TEST(ValidationMeta, AnswersNothingForOtherQuestionsAboutUnknownNames) {
  const IMetaDataValidierung& meta = sample::meta();
  EXPECT_FALSE(meta.isIndexField("Ort"));
  EXPECT_EQ(meta.getMaxUSB("Ort"), index::kNoContext);
  EXPECT_EQ(meta.getMaxZeile("Ort"), 0U);
  EXPECT_EQ(meta.getFormatDefinition("Ort"), nullptr);
  EXPECT_TRUE(meta.getChildNames("/Ort").empty());
  EXPECT_FALSE(isZahlFormat("Ort", meta));
}

TEST(ValidationMeta, LimitsOfFieldsAndGroups) {
  const IMetaDataValidierung& meta = sample::meta();
  // One limit for each level from the outside in: 99999 Gebaeude, 20 Einheiten, and last the 3
  // lines of the field itself. A group, as below, has no entry for lines.
  EXPECT_EQ(meta.getMaxIndicesOfFeld("Mieter"), (IndexVector{99999, 20, 3}));
  EXPECT_EQ(maxIndexOfFeldLayer("Mieter", 1, meta), 20);
  // Layers count from 0, so Mieter has layers 0 to 2 and 3 lies just beyond.
  EXPECT_THROW(maxIndexOfFeldLayer("Mieter", 3, meta), std::out_of_range);
  EXPECT_EQ(meta.getMaxIndices(meta.getMetaFeld("Mieter")), (IndexVector{99999, 20, 3}));
  EXPECT_EQ(meta.getMaxIndicesOfContainer("/Gebaeude/Einheit"), (IndexVector{99999, 20}));
  // The number belongs to the group /Beteiligter; its fields take it over.
  EXPECT_EQ(meta.getMaxUSB("Nummer"), 9);
  EXPECT_EQ(meta.getMaxUSB("/Beteiligter"), 9);
  EXPECT_EQ(meta.getMaxUSB("Miete"), index::kNoContext);
}

TEST(ValidationMeta, PlacesKnowTheHighestContextNumber) {
  // The result of findPlace is used unchecked, so ask only for names the model has. Paths and
  // unique names both work.
  const auto maxUsbOf = [](const char* name) { return sample::meta().findPlace(name)->maxUsb; };
  EXPECT_EQ(maxUsbOf("/Beteiligter/Name"), 9);
  EXPECT_EQ(maxUsbOf("/Beteiligter"), 9);
  EXPECT_EQ(maxUsbOf("Name_1"), 9);
  EXPECT_EQ(maxUsbOf("Name_0"), index::kNoContext);
}

TEST(ValidationMeta, ListsTheContentOfAGroup) {
  // Groups appear with their path and fields with their unique name. Only the direct content
  // counts: Lage, one level deeper, is missing.
  EXPECT_EQ(sample::meta().getChildNames("/Gebaeude"), (Namen{"/Gebaeude/Einheit", "Anschaffung"}));
}

TEST(ValidationMeta, ReadsValueTables) {
  const IMetaDataValidierung& meta = sample::meta();
  // Stockwerk is the second of the categories "Wohnraum|Stockwerk", so the second part of "ja|1"
  // is the answer. An unknown value, or a field without a table such as Miete, gives an empty
  // text.
  EXPECT_EQ(enumerationTableValue(meta, "Lage", "OG1", "Stockwerk"), "1");
  EXPECT_EQ(enumerationTableValue(meta, "Lage", "DG", "Stockwerk"), "");
  EXPECT_EQ(enumerationTableValue(meta, "Miete", "1.00", "Stockwerk"), "");
  EXPECT_TRUE(isZahlFormat("Miete", meta));
}

TEST(ValidationMeta, TheYearCountsOnlyWhereTheDatenartHasOne) {
  DatenartDescriptor datenart = sample::kDatenart;
  datenart.vz = 2024;
  // The year 2024 is set but vzBasiert is not, so the answer is 2000. Only both together give
  // 2024.
  EXPECT_EQ(sample::makeDatenart(datenart)->metaDataValidierung().getVZJahr(), 2000U);
  datenart.vzBasiert = true;
  EXPECT_EQ(sample::makeDatenart(datenart)->metaDataValidierung().getVZJahr(), 2024U);
}

TEST(ValidationMeta, AnAnnotationLiftsTheLimitOfCharacters) {
  EXPECT_FALSE(sample::meta().isLegalCharCheckDeactivated());
  // The annotation has no value; its name is enough. The array stays alive until the end of the
  // test, longer than the model made from it.
  const AnnotationRecord annotations[] = {{"_plenvo.k7.kernel.deactivateLegalCharCheck", {}}};
  DatenartDescriptor datenart = sample::kDatenart;
  datenart.annotations = annotations;
  EXPECT_TRUE(sample::makeDatenart(datenart)->metaDataValidierung().isLegalCharCheckDeactivated());
}

TEST(ValidationMeta, ErrorsNameTheDatenart) {
  try {
    throwValidatorException("Abbruch", sample::meta());
    // Reached only if nothing was thrown; without it the test would then pass.
    FAIL();
  } catch (const ValidatorException& e) {
    EXPECT_EQ(e.getMessage(), "Abbruch");
    EXPECT_EQ(e.datenart(), "Vermietung");
    // The exception carries the appVersion "3", not the version "3.0".
    EXPECT_EQ(e.appVersion(), "3");
  }
}

}  // namespace
}  // namespace ostralrules_54_0
