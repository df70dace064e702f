/*
 * Checks how single fields are read as text, number, part of a text or occurrence, and how values
 * are then compared and tested. Absent and invalid fields get flags when read, and the later tests
 * show how such flags steer a ValidationResult. The tests with the fixture ask Fragen about
 * payload fields, while the last three pass ready values to static functions of RuntimeController.
 * Opposite questions are not negations of each other, since both can fail on an unknown value.
 */
#include <gtest/gtest.h>

#include "rules/base/meta_keys.h"
#include "tests/rules/engine/rule_questions.h"

namespace ostralrules_54_0 {
namespace {

using enum ValidationResult;

class RuntimeControllerFields : public testing::Test {
 protected:
  // One text that is no number and two Mieter, of which only the second fits the type IDNr. These
  // additions have to come before the first question.
  RuntimeControllerFields() {
    fragen.add("/Gebaeude/Einheit/Wohnflaeche", {2, 1, 1}, "viel");
    fragen.add("/Gebaeude/Einheit/Mieter", {2, 1, 1}, "12A4");
    fragen.add("/Gebaeude/Einheit/Mieter", {2, 1, 2}, "86095742719");
  }

  Fragen fragen;
  const IterationState& state = kErsteEinheit;
};

TEST_F(RuntimeControllerFields, GivesValuesWithTheirFlags) {
  const struct {
    const char* reference;
    const char* text;
    const char* number;
  } cases[] = {
      {"Miete@-2@e@e@1", "'8400.00'", "8400.00"},
      {"Miete@-2@1@3@1", "'' uncertain", "0.00 larger smaller empty"},
      {"Wohnflaeche@-2@1@3@1", "'' uncertain", "0.00 larger empty"},  // admits no minus sign
      {"Wohnflaeche@-2@2@1@1", "'' invalid", "0.00 invalid empty"},
      {"Lage@-2@1@2@1->Stockwerk", "'1'", "1.00"},
      {"Miete@-2@1@-4@1#\"OG1\"", "'-120.50'", "-120.50"},
  };
  // An absent Miete may be larger or smaller than 0, an absent Wohnflaeche only larger. "viel"
  // gives no text at all but an invalid value. The key "OG1" selects the second Einheit, hence
  // -120.50.
  for (const auto& c : cases) {
    EXPECT_EQ(show(fragen->getString(state, bezug(c.reference))), c.text) << c.reference;
    EXPECT_EQ(show(fragen->getNumber(state, bezug(c.reference))), c.number) << c.reference;
  }
  // A single value can't be read from a reference that spans two occurrences.
  EXPECT_THROW(fragen->getString(state, bezug("Miete@-2@1@1-2@1")), std::invalid_argument);
}

TEST_F(RuntimeControllerFields, HidesWhatAFieldMarkedInvalidHolds) {
  const FieldReference miete = bezug("Miete@-2@1@1@1");
  EXPECT_EQ(fragen->getText(state, miete), "8400.00");
  // The mark needs a concrete identifier, so the reference is first resolved against the state. It
  // takes effect although the controller already exists from the question above.
  fragen.context().markFormalError(RuntimeController::resolveIdentifier(state, miete));
  EXPECT_EQ(fragen->getText(state, miete), "");
  EXPECT_EQ(show(fragen->getString(state, miete)), "'' invalid");
  // The raw number ignores the mark and still shows what the payload holds.
  EXPECT_EQ(show(fragen->getRawNumber(state, miete)), "8400.00");
}

TEST_F(RuntimeControllerFields, CutsTexts) {
  const struct {
    const char* reference;
    std::int32_t from;
    std::int32_t to;
    const char* text;
    const char* number;
  } cases[] = {
      {"Name_0@-2@1@1", 1, 5, "'äthe'", "0.00"},
      {"Name_0@-2@1@1", 6, 99, "''", "0.00"},  // ends before
      {"Mieter@-2@2@1@1", 0, 2, "'12'", "12.00"},
      {"Mieter@-2@2@1@1", 0, 4, "'12A4'", "0.00"},
      {"Mieter@-2@2@1@1", 3, 1, "''", "0.00"},
      {"Mieter@-2@2@1@1", -1, 2, "''", "0.00"},
      {"Mieter@-2@2@1@3", 0, 2, "'' uncertain", "0.00 larger"},
  };
  // Positions start at 0 and the end is exclusive, so 1 to 5 of "Käthe" is "äthe", counted in
  // characters and not bytes. A negative start, a reversed range or one that reaches past the end
  // gives an empty text, not a shortened one. Text that is no number, like "12A4", counts as a
  // plain 0.00 here, without the invalid flag.
  for (const auto& c : cases) {
    const FieldReference reference = bezug(c.reference);
    EXPECT_EQ(show(fragen->getSubstring(state, reference, c.from, c.to)), c.text) << c.text;
    EXPECT_EQ(show(fragen->getSubstringAsNumber(state, reference, c.from, c.to)), c.number) << c.text;
  }
  // The 18 counts characters. In UTF-8 the ä, ß and ö take two bytes apiece, which would make 21.
  EXPECT_EQ(show(fragen->getLength(state, bezug("Name_0@-2@1@1"))), "18.00");  // "Käthe Groß & Söhne"
}

TEST_F(RuntimeControllerFields, GivesOccurrences) {
  const struct {
    const char* reference;
    const char* first;
    const char* last;
  } cases[] = {
      {"/Gebaeude/Einheit@-2@2@1", "2.00", "1.00"},
      {"Mieter@-2@1@1@2", "1.00", "2.00"},
      {"/Gebaeude/Einheit@-2@5@7", "0.00 invalid", "7.00"},
      {"/Gebaeude/Einheit@-2@1@-4#\"OG1\"", "1.00", "2.00"},
      {"/Gebaeude/Einheit@-2@1@-4#\"KG\"", "0.00 invalid", "0.00 invalid"},
  };
  // The first index is the level right after the context and the last one the innermost level, so
  // @2@1 gives 2 and 1. For the missing Gebaeude 5 the first index is invalid while the last still
  // gives 7. A key that no Einheit has makes both invalid.
  for (const auto& c : cases) {
    EXPECT_EQ(show(fragen->getFirstIndex(state, bezug(c.reference))), c.first) << c.reference;
    EXPECT_EQ(show(fragen->getLastIndex(state, bezug(c.reference))), c.last) << c.reference;
  }
}

TEST_F(RuntimeControllerFields, KnowsPredefinedTypes) {
  const struct {
    const char* reference;
    ValidationResult matches;
    ValidationResult doesNotMatch;
  } cases[] = {{"Mieter@-2@2@1@2", holds, fails},
               {"Mieter@-2@2@1@1", fails, holds},
               {"Mieter@-2@2@1@3", fails, fails}};
  // The absent third Mieter neither matches nor fails to match, so both questions fail.
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->matchesPredefinedType(state, bezug(c.reference), feldtyp::IDNr), c.matches)
        << c.reference;
    EXPECT_EQ(fragen->doesNotMatchPredefinedType(state, bezug(c.reference), feldtyp::IDNr), c.doesNotMatch)
        << c.reference;
  }
}

TEST(RuntimeControllerValues, AnUncertainOperandDecidesByKind) {
  using enum Vergleichsoperator;
  const OVRString a("A", false, false), uncertainText("A", true, false), invalidText("A", false, true);
  EXPECT_EQ(RuntimeController::compareStrings(equal, a, a), holds);
  EXPECT_EQ(RuntimeController::compareStrings(notEqual, a, a), fails);
  // Both texts are "A", but an uncertain operand makes a text comparison fail, and the next lines
  // show the same for notEqual and for an invalid text.
  EXPECT_EQ(RuntimeController::compareStrings(equal, a, uncertainText), fails);
  EXPECT_EQ(RuntimeController::compareStringToConstant(equal, uncertainText, "A"), fails);
  EXPECT_EQ(RuntimeController::compareStringToConstant(notEqual, emptyString(), "A"), fails);
  EXPECT_EQ(RuntimeController::compareTextToString(equal, "A", invalidText), fails);

  const OVRDate first(DateTime::of({2024, 1, 1}), false, false),
      second(DateTime::of({2024, 1, 2}), false, false);
  EXPECT_EQ(RuntimeController::compareDates(less, first, second), holds);
  // Dates differ from texts here: a comparison that would hold becomes undetermined once an
  // operand is uncertain, and one that would not hold still fails.
  EXPECT_EQ(RuntimeController::compareDates(less, first, second.asUncertain()), undetermined);
  EXPECT_EQ(RuntimeController::compareDates(less, second.asUncertain(), first), fails);
  EXPECT_EQ(RuntimeController::compareDates(notEqual, first, uncertainDate()), fails);
}

TEST(RuntimeControllerValues, MatchesWholeTexts) {
  using enum Vergleichsoperator;
  const struct {
    Vergleichsoperator op;
    const char* text;
    ValidationResult result;
  } cases[] = {{equal, "A12", holds},        {equal, "A12b", fails},        {equal, "", fails},
               {doesNotMatch, "A12", fails}, {doesNotMatch, "A12b", holds}, {doesNotMatch, "", fails}};
  // The pattern has to cover the whole text, so the trailing b in "A12b" prevents a match. An
  // empty text fails under both operators.
  for (const auto& c : cases) {
    EXPECT_EQ(RuntimeController::matchesPattern(c.op, RuntimeController::makeString(c.text), "[A-Z][0-9]+"),
              c.result)
        << c.text;
  }
}

TEST(RuntimeControllerValues, TellsEmptyFromUnknown) {
  const struct {
    OVRString value;
    ValidationResult hasCertainValue;
    ValidationResult isEmpty;
  } cases[] = {{{"A", false, false}, holds, fails},
               {{"A", true, false}, fails, fails},
               {{"", false, false}, fails, holds},
               {emptyString(), fails, undetermined},
               {invalidString(), fails, fails}};
  // Only a certain empty text is known to be empty, while emptyString() leaves the question open.
  // A text that is uncertain or invalid fails both questions.
  for (const auto& c : cases) {
    EXPECT_EQ(RuntimeController::hasCertainValue(c.value), c.hasCertainValue) << show(c.value);
    EXPECT_EQ(RuntimeController::isEmptyValue(c.value), c.isEmpty) << show(c.value);
  }
}

}  // namespace
}  // namespace ostralrules_54_0
