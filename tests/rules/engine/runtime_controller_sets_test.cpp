/*
 * Looks the values of fields up in sets of texts, numbers or constants, in other fields and in the
 * categories of a table, and finds values that repeat. Each question of the kind "in" has a
 * counterpart "not in", but the two are no negations of each other: an absent or invalid field can
 * fail both, and an uncertain member of the set leaves only the negative one open. The fixture
 * adds one invalid number and one repeated name to the payload; the last test builds a model with
 * a table of its own.
 */
#include <gtest/gtest.h>

#include "rules/engine/literal_sets.h"
#include "tests/rules/engine/rule_questions.h"
#include "tests/rules/formats/packed_table.h"

namespace ostralrules_54_0 {
namespace {

using enum ValidationResult;
using References = RuntimeController::References;

class RuntimeControllerSets : public testing::Test {
 protected:
  RuntimeControllerSets() {
    fragen.add("/Gebaeude/Einheit/Wohnflaeche", {2, 1, 1}, "viel");
    // The first Mieter of Einheit 1 has the same name, which gives the later tests an equal pair
    // in two Einheiten.
    fragen.add("/Gebaeude/Einheit/Mieter", {1, 2, 1}, "Anna Abel");
  }

  Fragen fragen;
  const IterationState& state = kErsteEinheit;

  const FieldReference lage = bezug("Lage@-2@1@1@1");  // EG
  // Einheit 3 has no Miete, so this stands for an absent field.
  const FieldReference ohneMiete = bezug("Miete@-2@1@3@1");
  const FieldReference ungueltig = bezug("Wohnflaeche@-2@2@1@1");
};

TEST_F(RuntimeControllerSets, LooksOneValueUp) {
  // EG is listed twice to show that a repeated literal does no harm.
  const TextSet mitEG = makeLiteralSet({"EG", "KG", "EG"});
  const TextSet ohneEG = makeLiteralSet({"KG", "OG1"});
  // OG1 is marked as uncertain: it might be the EG looked for, so "in" fails but "not in" is no
  // more than undetermined.
  const TextSet unsicher{{"KG", false, false}, {"OG1", true, false}};
  // Here KG is marked as invalid, and one such member makes both questions fail, whatever the
  // others are.
  const TextSet ungueltigeWerte{{"KG", false, true}, {"OG1", false, false}};
  const struct {
    const char* what;
    FieldReference reference;
    // Only a reference is kept, so the sets have to be named variables that outlive the table.
    const TextSet& values;
    ValidationResult in;
    ValidationResult notIn;
  } cases[] = {{"found", lage, mitEG, holds, fails},
               {"missing", lage, ohneEG, fails, holds},
               {"uncertain", lage, unsicher, fails, undetermined},
               {"invalid set", lage, ungueltigeWerte, fails, fails},
               {"absent field", ohneMiete, ohneEG, fails, fails},
               {"invalid field", ungueltig, ohneEG, fails, fails}};
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->isValueInSet(state, c.reference, c.values), c.in) << c.what;
    EXPECT_EQ(fragen->isValueNotInSet(state, c.reference, c.values), c.notIn) << c.what;
  }
  // The same lookups with the literals written in the call. They have to agree with those on a
  // TextSet, down to the absent field, for which "not in" fails as well.
  EXPECT_EQ(isValueInLiterals(fragen.controller(), state, lage, {"KG", "EG"}), holds);
  EXPECT_EQ(isValueInLiterals(fragen.controller(), state, lage, {"KG"}), fails);
  EXPECT_EQ(isValueNotInLiterals(fragen.controller(), state, lage, {"KG"}), holds);
  EXPECT_EQ(isValueNotInLiterals(fragen.controller(), state, lage, {"KG", "EG"}), fails);
  EXPECT_EQ(isValueNotInLiterals(fragen.controller(), state, ohneMiete, {"KG"}), fails);
}

TEST_F(RuntimeControllerSets, LooksOneNumberUp) {
  const FieldReference flaeche = bezug("Wohnflaeche@-2@1@1@1");  // 72.5
  // 72.50 must be found for 72.5, as numbers are compared by value. The zero is there for the
  // absent and the invalid field: if either were read as 0, "in" would hold.
  const OVRRationalNumber found("72.50"), other("60"), zero("0");
  const OVRRationalNumber uncertain(RationalNumber(1), false, true, false, false);
  // Has the very value of the field, but is uncertain; that is not enough for holds, and "not in"
  // is undetermined.
  const OVRRationalNumber uncertainFound(found.value(), false, true, false, false);
  const struct {
    const char* what;
    FieldReference reference;
    NumberSet values;
    ValidationResult in;
    ValidationResult notIn;
  } cases[] = {{"found", flaeche, {found, other}, holds, fails},
               {"missing", flaeche, {other}, fails, holds},
               {"uncertain", flaeche, {other, uncertain}, fails, undetermined},
               {"found, but uncertain", flaeche, {uncertainFound}, fails, undetermined},
               {"invalid set", flaeche, {other, invalidNumber()}, fails, fails},
               {"absent field", ohneMiete, {zero}, fails, fails},
               {"invalid field", ungueltig, {zero}, fails, fails}};
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->isNumberInSet(state, c.reference, c.values), c.in) << c.what;
    EXPECT_EQ(fragen->isNumberNotInSet(state, c.reference, c.values), c.notIn) << c.what;
  }
}

// Puts three questions to each pair of lists. For Lage in the Einheiten 1 and 2, with EG and OG1,
// and the constant OG1, one value is in the set and one is not, so both "any" questions hold and
// "none" fails.
TEST_F(RuntimeControllerSets, LooksManyValuesUp) {
  const Ohne ohneErste(1);
  const struct {
    const char* what;
    References references;
    ConstantSet constants;
    // Holds for an empty list of fields or constants. Absent fields lower it to undetermined, an
    // invalid one to fails.
    ValidationResult none;
    ValidationResult any;
    // Asks for a value outside the constants. The EG in the range up to 20 is enough for holds
    // against KG, though most rows are absent; an absent field alone gives fails.
    ValidationResult anyOther;
  } cases[] = {
      {"no field", {}, {"EG"}, holds, fails, fails},
      {"no constant", {lage}, {}, holds, fails, holds},
      {"text found", {lage}, {"EG", "KG"}, fails, holds, fails},
      {"text missing", {lage}, {"KG"}, holds, fails, holds},
      {"numbers are equal by value", bezuege("Miete@-2@1@1@1"), {"8400", "1"}, fails, holds, fails},
      {"range, one found", bezuege("Lage@-2@1@1-2@1"), {"OG1"}, fails, holds, holds},
      {"range beyond the payload", bezuege("Lage@-2@1@1-20@1"), {"KG"}, undetermined, fails, holds},
      {"absent field", {ohneMiete}, {"0"}, undetermined, fails, fails},
      {"invalid field", {ungueltig}, {"0"}, fails, fails, fails},
      {"filter", {bezug("Lage@-2@1@1-2@1").withFilter(ohneErste)}, {"EG"}, undetermined, fails, undetermined},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->noValueInSet(state, c.references, c.constants), c.none) << c.what;
    EXPECT_EQ(fragen->anyValueInSet(state, c.references, c.constants), c.any) << c.what;
    EXPECT_EQ(fragen->anyValueNotInSet(state, c.references, c.constants), c.anyOther) << c.what;
  }
  // Miete is compared as a number, so a constant that cannot be read as one throws instead of
  // counting as not found.
  EXPECT_THROW(fragen->anyValueInSet(state, bezuege("Miete@-2@1@1@1"), {"viel"}), std::runtime_error);
}

TEST_F(RuntimeControllerSets, ComparesFieldsWithFields) {
  const FieldReference anna = bezug("Mieter@-2@1@1@1");
  const FieldReference bruno = bezug("Mieter@-2@1@1@2");
  const FieldReference nochmalAnna = bezug("Mieter@-2@1@2@1");
  // Einheit 2 has been given only a first Mieter, so its second line is absent.
  const FieldReference niemand = bezug("Mieter@-2@1@2@2");
  const Ohne ohneErste(1);
  // Absence counts differently on the two sides. If a partner is absent, "none" and "any other"
  // are undetermined, as it might have been equal; if the field itself is absent, "any other"
  // fails. An invalid partner fails all three, even though anna and bruno differ.
  const struct {
    const char* what;
    References references;
    References others;
    ValidationResult none;
    ValidationResult any;
    ValidationResult anyOther;
  } cases[] = {
      {"same", {anna}, {nochmalAnna}, fails, holds, fails},
      {"different", {bruno}, {nochmalAnna}, holds, fails, holds},
      {"different, another one absent", {bruno}, {nochmalAnna, niemand}, undetermined, fails, undetermined},
      {"nothing to compare with", {anna}, {niemand}, undetermined, fails, undetermined},
      {"nothing to compare", {niemand}, {anna}, undetermined, fails, fails},
      {"same, but kept out by a filter",
       {nochmalAnna},
       {anna.withFilter(ohneErste)},
       undetermined,
       fails,
       undetermined},
      {"compared with an invalid one", {anna}, {bruno, ungueltig}, fails, fails, fails}};
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->noValueInFields(state, c.references, c.others), c.none) << c.what;
    EXPECT_EQ(fragen->anyValueInFields(state, c.references, c.others), c.any) << c.what;
    EXPECT_EQ(fragen->anyValueNotInFields(state, c.references, c.others), c.anyOther) << c.what;
  }
}

// Anna Abel is found in the Einheiten 1 and 2 once the range spans both; Einheit 1 alone has three
// different names. A filter lowers holds to undetermined. Absent fields are not equal to each
// other, and one field named twice counts as a repetition.
TEST_F(RuntimeControllerSets, FindsRepeatedValues) {
  const Ohne ohneDritte(3);
  const struct {
    const char* what;
    References references;
    ValidationResult result;
  } cases[] = {
      {"none", {}, fails},
      {"different texts", bezuege("Mieter@-2@1@1@1-3"), fails},
      {"equal texts", bezuege("Mieter@-2@1@1-20@1-3"), holds},
      {"equal texts behind a filter", {bezug("Mieter@-2@1@1-20@1-3").withFilter(ohneDritte)}, undetermined},
      {"absent ones are not equal", bezuege("Miete@-2@1@3@1", "Miete@-2@1@4@1"), fails},
      {"different numbers", bezuege("Miete@-2@1-99999@1-20@1"), fails},
      {"equal numbers", bezuege("Miete@-2@1@1@1", "Miete@-2@1@1@1"), holds}};
  for (const auto& c : cases) EXPECT_EQ(fragen->hasRepeatedValues(state, c.references), c.result) << c.what;
}

TEST(RuntimeControllerCategories, LooksOneValueUpByColumn) {
  // The value of the field selects a row by the column Name, and the column Kontinent gives the
  // category: Mali leads to Afrika.
  const PackedTable staaten("Staaten", "Name;Kontinent\nFrankreich;Europa\nMali;Afrika\n");
  const std::vector<TableBlob> blobs{staaten.blob()};
  // The model gets a pointer to these tables and the field one to the format, so both are declared
  // before the model and outlive it.
  const ITableCache tabellen(blobs);
  const FormatRecord staat = TabellenEnumerationFormatRecord{
      .tabelle = "Staaten", .schluesselspalte = "Name", .kategoriespalten = "Kontinent"};
  auto felder = sample::kFelder;
  std::ranges::find(felder, "Name_0", &FieldRecord::uniqueName)->format = &staat;
  MetaDatenartVZApp model(sample::kDatenart, sample::kGruppen, felder, &tabellen);
  // The model is built by hand here to pass the tables in; its character ranges are set before the
  // first value is added.
  model.metaDataValidierung().setAllowedCharacterRanges(sample::kZeichen);

  Fragen fragen("", testSettings(), model.metaDataValidierung());
  fragen.add("/Vermieter/Name", {1, 1}, "Mali");
  const References name = bezuege("Name_0@-2@1@1");
  const OVRString afrika("Afrika", false, false), europa("Europa", false, false);
  // Mali belongs to Afrika, so it is outside Europa. The second Vermieter below has no name, and
  // "not in" fails for it.
  EXPECT_EQ(fragen->isValueNotInCategories(kErsteEinheit, name, {europa}), holds);
  EXPECT_EQ(fragen->isValueNotInCategories(kErsteEinheit, name, {afrika}), fails);
  EXPECT_EQ(fragen->isValueNotInCategories(kErsteEinheit, name, {emptyString()}), fails);
  EXPECT_EQ(fragen->isValueNotInCategories(kErsteEinheit, bezuege("Name_0@-2@2@1"), {europa}), fails);
  // At least one reference is needed; an empty list throws.
  EXPECT_THROW(fragen->isValueNotInCategories(kErsteEinheit, {}, {europa}), std::out_of_range);
}

}  // namespace
}  // namespace ostralrules_54_0
