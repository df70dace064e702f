/*
 * Builds small payloads through Fragen and asks a RuntimeController which occurrences of a group
 * are there, by index and by key, whether occurrences or rows leave gaps, and which Einheiten
 * repeat the keys of another. Answers are holds, fails or undetermined; an occurrence that is
 * simply absent is undetermined as missing, while one that holds only an invalid field is neither
 * there nor missing. The tests of repeated keys share a fixture whose fields are added first and
 * whose cache is carried from one question to the next.
 */
#include <gtest/gtest.h>

#include "rules/engine/repetition_cache.h"
#include "tests/rules/engine/rule_questions.h"

namespace ostralrules_54_0 {
namespace {

using enum ValidationResult;

TEST(RuntimeControllerParts, FindsInstances) {
  Fragen fragen;  // two Gebaeude
  // The value is no number, so Gebaeude 3 is known to the payload without counting as present.
  fragen.add("/Gebaeude/Einheit/Wohnflaeche", {3, 1, 1}, "viel");
  // The ids 2 and 5 are numbered 1 and 2 in the order in which they are met, and the cases ask
  // with those numbers. That is why id 5 finds no Beteiligter below.
  fragen.add("/Beteiligter/Nummer", {1, 1}, "17", 2);
  fragen.add("/Beteiligter/Nummer", {1, 1}, "18", 5);
  const struct {
    const char* part;
    Index instance;
    Index id;
    ValidationResult has;
    ValidationResult isMissing;
  } cases[] = {
      {"Gebaeude", 0, 0, holds, fails},        {"Gebaeude", 2, 0, holds, fails},
      {"Gebaeude", 4, 0, fails, undetermined}, {"Gebaeude", 0, -2, holds, fails},
      {"Gebaeude", 1, -2, holds, fails},       {"Gebaeude", 4, -2, fails, undetermined},
      {"Gebaeude", 3, -2, fails, fails},  // holds only an invalid field
      {"Gebaeude", 0, 1, fails, undetermined}, {"Beteiligter", 1, 1, holds, fails},
      {"Beteiligter", 1, 2, holds, fails},     {"Beteiligter", 1, 5, fails, undetermined},
      {"Mieter", 0, 0, fails, undetermined},
  };
  for (const auto& c : cases) {
    // The inner parentheses make a std::string first; without them two character pointers would be
    // added, which does not compile.
    const std::string what = c.part + (" " + std::to_string(c.instance)) + " " + std::to_string(c.id);
    EXPECT_EQ(fragen->hasPartInstance(c.part, c.instance, c.id), c.has) << what;
    EXPECT_EQ(fragen->isPartInstanceMissing(c.part, c.instance, c.id), c.isMissing) << what;
  }
  // Gebaeude 3 is left out of the count, but marks it as possibly too small.
  EXPECT_EQ(show(fragen->countPartInstances("Gebaeude", -2)), "2.00 larger");
  EXPECT_EQ(show(fragen->getContextCount()), "2.00 larger");
  EXPECT_EQ(fragen->partUsbNumbersHaveGaps("Beteiligter"), undetermined);  // 2 and 5
  EXPECT_EQ(fragen->partUsbNumbersHaveGaps("Gebaeude"), fails);
  // 1 and 2 are there and 3 holds its invalid field, so no number is skipped.
  EXPECT_EQ(fragen->partInstancesHaveGaps("Gebaeude", -2), fails);
}

TEST(RuntimeControllerParts, FindsInstancesByKey) {
  auto felder = sample::kFelder;
  // The key field has to be marked in the copy before the model is built from it, and fragen must
  // use that model instead of the usual one.
  std::ranges::find(felder, "Anschaffung", &FieldRecord::uniqueName)->indexField = true;
  const auto model = sample::makeDatenart(sample::kDatenart, sample::kGruppen, felder);
  Fragen fragen(sample::kPayload, testSettings(), model->metaDataValidierung());

  const FieldReference kein;
  for (const auto& [key, has] : {std::pair("15.03.2005", holds), std::pair("01.01.2001", fails)}) {
    // Here the state carries the key itself and the index says to take it from there; below, the
    // reference carries it after the # and the state knows nothing of it.
    const IterationState state({-2, index::kKeyLayer}, key);
    EXPECT_EQ(fragen->hasPartInstanceAt(state, kein, "Gebaeude", index::kKeyLayer, -2), has) << key;
    const FieldReference reference = bezug("/Gebaeude@-2@-4#\"" + std::string(key) + "\"");
    EXPECT_EQ(fragen->hasPartInstanceAt(kErsteEinheit, reference, "Gebaeude", index::kByKey, -2), has) << key;
  }
  // Neither the state nor the reference has a key, which gives fails and no exception.
  EXPECT_EQ(fragen->hasPartInstanceAt(kErsteEinheit, kein, "Gebaeude", index::kByKey, -2), fails);
}

// Gebaeude 1 fills the Einheiten 1 and 2, Gebaeude 3 the Einheiten 1 and 3, and Gebaeude 2 does
// not exist. The first is a run without a gap, the second has one, and the missing Gebaeude is a
// gap between instances.
TEST(RuntimeControllerParts, FindsGapsBetweenInstancesAndRows) {
  Fragen fragen("");
  fragen.add("/Gebaeude/Einheit/Miete", {1, 1, 1}, "1.00");
  fragen.add("/Gebaeude/Einheit/Miete", {1, 2, 1}, "1.00");
  fragen.add("/Gebaeude/Einheit/Miete", {3, 1, 1}, "1.00");
  fragen.add("/Gebaeude/Einheit/Miete", {3, 3, 1}, "1.00");
  fragen.add("/Gebaeude/Einheit/Wohnflaeche", {3, 1, 1}, "viel");
  EXPECT_EQ(fragen->partInstancesHaveGaps("Gebaeude", -2), undetermined);
  EXPECT_EQ(fragen->partInstancesHaveGaps("Beteiligter", -2), fails);

  // Rows filled in one run from the first give undetermined, not holds; a gap, as in Gebaeude 3,
  // gives fails.
  EXPECT_EQ(fragen->rowsWithoutGaps(kErsteEinheit, bezuege("Miete@-2@1@1-20@1")), undetermined);
  EXPECT_EQ(fragen->rowsWithoutGaps(kErsteEinheit, bezuege("Miete@-2@3@1-20@1")), fails);
  // The same run as before, but one invalid field among the references turns the answer into
  // fails.
  EXPECT_EQ(fragen->rowsWithoutGaps(kErsteEinheit, bezuege("Miete@-2@1@1-20@1", "Wohnflaeche@-2@3@1@1")),
            fails);
  // No row is filled at all, which counts as fails and not as a run of length zero.
  EXPECT_EQ(fragen->rowsWithoutGaps(kErsteEinheit, bezuege("Mietzeit@-2@1@1-20@1")), fails);

  const struct {
    // The id comes first, then Gebaeude, Einheit and the field's own index. Einheit 1 has no row
    // before it, Einheit 2 follows a filled one, Einheit 5 is empty itself, and the last vector
    // ends before the Einheit; all of these fail.
    IndexVector zeile;
    ValidationResult result;
  } zeilen[] = {{{-2, 3, 3, 1}, undetermined},  // the second is empty
                {{-2, 3, 1, 1}, fails},
                {{-2, 1, 2, 1}, fails},
                {{-2, 3, 5, 1}, fails},
                {{-2, 3}, fails}};
  const auto einheit = bezuege("/Gebaeude/Einheit@-2@e@e");
  for (const auto& c : zeilen) {
    EXPECT_EQ(fragen->zeilenNichtAufsteigend(IterationState(c.zeile), einheit), c.result) << c.zeile.back();
  }
}

class RepetitionUniqueness : public testing::Test {
 protected:
  void addEinheit(Index gebaeude, Index einheit, const char* flaeche, std::vector<const char*> mieter) {
    fragen.add("/Gebaeude/Einheit/Miete", {gebaeude, einheit, 1}, "1.00");
    if (flaeche) fragen.add("/Gebaeude/Einheit/Wohnflaeche", {gebaeude, einheit, 1}, flaeche);
    Index zeile = 0;
    for (const char* name : mieter)
      fragen.add("/Gebaeude/Einheit/Mieter", {gebaeude, einheit, ++zeile}, name);
  }

  // The Einheiten that share their keys with another one.
  std::string repeated(Index gebaeude, RepetitionNotUniqueErrorCache& cache) {
    std::string result;
    for (Index einheit = 1; einheit <= 10; ++einheit) {
      const IterationState state({-2, gebaeude, einheit, 1});
      // Only holds is collected, so an undetermined answer would leave the Einheit out of the
      // text. Position 2 of the state is the Einheit. Numbers that the payload lacks, such as 3 to
      // 10 in Gebaeude 2, are asked for too and must not be reported.
      if (fragen->isRepetitionNotUnique(state, keys, {2}, cache) == holds)
        result += std::to_string(einheit) + " ";
    }
    return result;
  }

  Fragen fragen{""};
  // Each e is filled from the state, so the same two references give the keys of whichever Einheit
  // is asked about.
  const RuntimeController::References keys = bezuege("Wohnflaeche@-2@e@e@1", "Mieter@-2@e@e@1");
};

// Both sides of a pair are reported, the earlier one too: 1 and 3 share 50 and Abel, 4 and 5 share
// 50 and the missing name. Einheit 2 differs from 1 in its area alone and stays out.
TEST_F(RepetitionUniqueness, ReportsAllPartnersOfEqualKeys) {
  addEinheit(1, 1, "50", {"Abel"});
  addEinheit(1, 2, "60", {"Abel"});
  addEinheit(1, 3, "50.0", {"Abel"});  // the same number
  addEinheit(1, 4, "50", {});
  addEinheit(1, 5, "50", {});                 // absent in both
  addEinheit(1, 6, "70", {"Anna", "Bruno"});  // its lines are no repetitions
  addEinheit(1, 7, "viel", {"Abel"});
  addEinheit(1, 8, "viel", {"Abel"});  // invalid ones take no part
  addEinheit(1, 9, nullptr, {});
  addEinheit(1, 10, nullptr, {});  // nor do those without any key
  // These have the keys of the Einheiten 2 and 1 in Gebaeude 1, but partners are sought within one
  // Gebaeude only.
  addEinheit(2, 1, "60", {"Abel"});
  addEinheit(2, 2, "50", {"Abel"});

  RepetitionNotUniqueErrorCache cache;
  EXPECT_EQ(repeated(1, cache), "1 3 4 5 ");
  // The cache still holds what was gathered for Gebaeude 1; the answer must be the same as after
  // the clear below.
  EXPECT_EQ(repeated(2, cache), "");
  cache.clear();
  EXPECT_EQ(repeated(2, cache), "");
}

// The vectors are compared from the position to their ends. From 2 on, {1, 2, 3} and {9, 9, 3}
// have just the 3 left and are equal; from 1 on, 2 meets 9. A position at the end leaves nothing
// to compare and gives false, as do different lengths.
TEST(RepetitionCache, ComparesTheEndsOfIndexVectors) {
  const struct {
    IndexVector a;
    IndexVector b;
    std::size_t position;
    bool equal;
  } cases[] = {{{1, 2, 3}, {9, 9, 3}, 2, true},
               {{1, 2, 3}, {9, 9, 3}, 1, false},
               {{1, 2}, {1, 2}, 2, false},
               {{1, 2, 3}, {1, 2}, 1, false}};
  for (const auto& c : cases) EXPECT_EQ(indexVectorsEqualFrom(c.a, c.b, c.position), c.equal) << c.position;
}

}  // namespace
}  // namespace ostralrules_54_0
