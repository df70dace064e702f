/*
 * Asks a RuntimeController whether referenced fields and groups are filled or empty, how many are,
 * and which line is the highest one filled. The fixture holds one payload, the state of the first
 * Einheit and a set of references, and the tables combine these into lists. Absent, invalid and
 * filtered fields have different effects: an absent one leaves emptiness undetermined, an invalid
 * one is neither filled nor empty, and a filter keeps the answer open. Counts carry the same doubt
 * as words behind the number.
 */
#include <gtest/gtest.h>

#include "tests/rules/engine/rule_questions.h"

namespace ostralrules_54_0 {
namespace {

using enum ValidationResult;
using References = RuntimeController::References;

// Two Gebaeude with Einheiten, and a third one that holds nothing but an invalid field.
class RuntimeControllerPresence : public testing::Test {
 protected:
  RuntimeControllerPresence() { fragen.add("/Gebaeude/Einheit/Wohnflaeche", {3, 1, 1}, "viel"); }

  Fragen fragen;
  const IterationState& state = kErsteEinheit;

  // The e are taken from the state, so this is the Miete of the first Einheit.
  const FieldReference miete = bezug("Miete@-2@e@e@1");
  const FieldReference mieten = bezug("Miete@-2@1@1-20@1");  // two of them are there
  const FieldReference flaeche = bezug("Wohnflaeche@-2@1@2@1");
  const FieldReference ungueltig = bezug("Wohnflaeche@-2@3@1@1");
  // Mietzeit is a field that the second Einheit lacks, alone here and as a range of 19 Einheiten
  // below.
  const FieldReference fehlt = bezug("Mietzeit@-2@1@2@1");
  const FieldReference fehlenAlle = bezug("Mietzeit@-2@1@2-20@1");
  const FieldReference gebaeude = bezug("/Gebaeude@-2@1");
  const FieldReference nurUngueltiges = bezug("/Gebaeude@-2@3");

  // Must stay above gefiltert: members are initialised in the order of their declaration, and that
  // initialiser uses the filter.
  const Ohne ohneErste{1};
  // Both Miete in this range are filled, so any doubt in the answers comes from the filter alone.
  const FieldReference gefiltert = bezug("Miete@-2@1@1-2@1").withFilter(ohneErste);
};

// An empty list fills all of its fields but not any of them. A single invalid field fails all four
// questions, so none of them is the plain negation of another. The wide ranges name 99999 times
// 20, that is 1999980 occurrences, and must be answered like the small ones.
TEST_F(RuntimeControllerPresence, AnswersForAllAndAny) {
  const struct {
    const char* what;
    References references;
    // One absent or invalid field is enough for fails; a filter leaves it undetermined.
    ValidationResult allFilled;
    ValidationResult anyFilled;
    // Absence never gives holds, only undetermined, so callers that look for missing fields have
    // to compare with fails. One filled or invalid field makes it fail.
    ValidationResult allEmpty;
    // Undetermined as soon as one field is absent, even beside a filled or an invalid one.
    ValidationResult anyEmpty;
  } cases[] = {
      {"nothing", {}, holds, fails, undetermined, fails},
      {"present", {miete, flaeche}, holds, holds, fails, fails},
      {"absent", {fehlt, fehlenAlle}, fails, fails, undetermined, undetermined},
      {"mixed", {fehlt, miete}, fails, holds, fails, undetermined},
      {"invalid", {ungueltig}, fails, fails, fails, fails},
      {"invalid and absent", {fehlt, ungueltig}, fails, fails, fails, undetermined},
      {"range partly present", {mieten}, fails, holds, fails, undetermined},
      {"range with a filter", {gefiltert}, undetermined, undetermined, fails, fails},
      {"wide range, present", {bezug("Mietzeit@-2@1-99999@1-20@1")}, fails, holds, fails, undetermined},
      {"wide range, absent", {bezug("Mietzeit@-2@2-99999@1-20@1")}, fails, fails, undetermined, undetermined},
      {"group", {gebaeude}, holds, holds, fails, fails},
      {"group with nothing but an invalid field", {nurUngueltiges}, fails, fails, fails, fails},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->allFieldsFilled(state, c.references), c.allFilled) << c.what;
    EXPECT_EQ(fragen->anyFieldFilled(state, c.references), c.anyFilled) << c.what;
    EXPECT_EQ(fragen->allFieldsEmpty(state, c.references), c.allEmpty) << c.what;
    EXPECT_EQ(fragen->anyFieldEmpty(state, c.references), c.anyEmpty) << c.what;
  }
}

TEST_F(RuntimeControllerPresence, AnswersHowManyAreFilled) {
  const struct {
    const char* what;
    References references;
    // Undetermined if filled and absent fields stand side by side, as in the range where 2 of 20
    // are there; all or none gives fails.
    ValidationResult partly;
    ValidationResult moreThanOne;
    // Open on one side only: two or more filled fields hold, none at all is undetermined, and
    // exactly one fails, even if another one is absent.
    ValidationResult notExactlyOne;
  } cases[] = {
      {"nothing", {}, fails, fails, undetermined},
      {"none", {fehlt}, fails, fails, undetermined},
      {"one", {miete}, fails, fails, fails},
      {"one of two", {fehlt, miete}, undetermined, fails, fails},
      {"two", {miete, flaeche}, fails, holds, holds},
      {"two of many", {mieten}, undetermined, holds, holds},
      {"two, one behind a filter", {miete, gefiltert}, fails, undetermined, undetermined},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(fragen->partlyFilled(state, c.references), c.partly) << c.what;
    EXPECT_EQ(fragen->moreThanOneFilled(state, c.references), c.moreThanOne) << c.what;
    EXPECT_EQ(fragen->notExactlyOneFilled(state, c.references), c.notExactlyOne) << c.what;
  }
}

// An absent field adds "larger", since the true count may be higher. A filter adds "smaller" as
// well to the count of filled fields. One invalid field replaces the whole count by an invalid 0,
// although miete beside it is filled.
TEST_F(RuntimeControllerPresence, CountsWhatIsThere) {
  const struct {
    const char* what;
    References references;
    const char* filled;
    // The range of mieten has two filled fields, but only one of them is 8400.00, so the counts
    // are 2 and 1. With the filter nothing equal is left, and "larger" remains for the one kept
    // out.
    const char* equalText;    // to 8400.00
    const char* equalNumber;  // to 8400
  } cases[] = {
      {"nothing", {}, "0.00", "0.00", "0.00"},
      {"present", {miete, flaeche}, "2.00", "1.00", "1.00"},
      {"one absent", {miete, fehlt}, "1.00 larger", "1.00 larger", "1.00 larger"},
      {"range beyond the payload", {mieten}, "2.00 larger", "1.00 larger", "1.00 larger"},
      {"wide range", {bezug("Miete@-2@1-99999@1-20@1")}, "3.00 larger", "1.00 larger", "1.00 larger"},
      {"filter", {gefiltert}, "1.00 larger smaller", "0.00 larger", "0.00 larger"},
      {"invalid", {miete, ungueltig}, "0.00 invalid", "0.00 invalid", "0.00 invalid"},
  };
  // Written without decimals on purpose: as a number it must find the same Miete that the text
  // 8400.00 finds.
  const OVRRationalNumber number("8400");
  for (const auto& c : cases) {
    EXPECT_EQ(show(fragen->countFilledFields(state, c.references)), c.filled) << c.what;
    EXPECT_EQ(show(fragen->countValuesEqual(state, c.references, "8400.00")), c.equalText) << c.what;
    EXPECT_EQ(show(fragen->countNumbersEqual(state, c.references, number)), c.equalNumber) << c.what;
  }
  // A group with nothing but an invalid field makes the count invalid; it is not taken for an
  // absent group.
  EXPECT_EQ(show(fragen->countPresentGroups(state, {nurUngueltiges})), "0.00 invalid");
}

TEST_F(RuntimeControllerPresence, CountsGroupsInWhichSomethingIsThere) {
  // Inside a counted group, e stands for the Gebaeude at hand and not for that of the state.
  const References inhalt = bezuege("Mietzeit@-2@e@1-20@1", "Miete@-2@e@1-20@1");
  EXPECT_EQ(show(fragen->countPresentInGroups(state, {{bezug("/Gebaeude@-2@1-2"), inhalt}})), "2.00");
  // Gebaeude 3 has only its invalid Wohnflaeche, which is not among the contents asked for, so the
  // count becomes uncertain but not invalid.
  EXPECT_EQ(show(fragen->countPresentInGroups(state, {{bezug("/Gebaeude@-2@1-99999"), inhalt}})),
            "2.00 larger");
  const References zeiten = bezuege("Mietzeit@-2@e@1-20@1");
  // Only Gebaeude 1 has a Mietzeit. Had e come from the state, both Gebaeude would have found it
  // and the count would be 2.
  EXPECT_EQ(show(fragen->countPresentInGroups(state, {{bezug("/Gebaeude@-2@1-2"), zeiten}})), "1.00 larger");
}

TEST_F(RuntimeControllerPresence, FindsTheHighestLine) {
  EXPECT_EQ(show(fragen->getMaxPresentLastIndex(state, bezuege("Mieter@-2@1@1@1-2"))), "2.00");
  EXPECT_EQ(show(fragen->getMaxPresentLastIndex(state, bezuege("Mieter@-2@1@1@1-3"))), "2.00 larger");
  EXPECT_EQ(show(fragen->getMaxPresentLastIndex(state, bezuege("Mieter@-2@1@2@1"))), "0.00 larger");
}

}  // namespace
}  // namespace ostralrules_54_0
