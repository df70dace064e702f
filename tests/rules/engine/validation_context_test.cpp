/*
 * Checks what the context answers about fields and groups: whether they are present, absent or
 * invalid, what value they hold, and which occurrence a key or reference selects. Tests start from
 * the sample payload, or add fields under their external names and call check() before they read.
 * Reads go through context() with a name, indices and a context number. The last test also
 * registers values directly, and there completeIndex() comes between the last value and the first
 * read.
 */
#include "rules/engine/validation_context.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "rules/model/iteration.h"
#include "tests/rules/engine/formal_run.h"

namespace ostralrules_54_0 {
namespace {

constexpr Index kOhne = index::kNoContext;
constexpr auto kPresent = FieldStatus::present;
constexpr auto kAbsent = FieldStatus::absent;
constexpr auto kInvalid = FieldStatus::invalid;

// In the occurrence that carries the key.
RtInternalIdentifier byKey(const char* name, SemanticIndexSpec key, Index gebaeude = 1) {
  // The key takes the place of the second index, so it picks an Einheit within the given Gebaeude,
  // while the third index stays 1.
  return {name, {gebaeude, index::kByKey, 1}, kOhne, {}, std::move(key)};
}

TEST(ValidationContext, KnowsTheGroupsAroundItsFields) {
  FormalRun run(sample::kPayload);
  const struct {
    const char* name;
    // Indices of a group end at its own level: {2, 2} is the second Einheit of the second
    // Gebaeude. Too few of them, such as {2} for an Einheit, give absent and no exception.
    IndexVector indices;
    FieldStatus status;
  } cases[] = {{"/Vermieter", {1}, kPresent},
               {"/Gebaeude", {2}, kPresent},
               {"/Gebaeude", {3}, kAbsent},
               {"/Gebaeude/Einheit", {1, 2}, kPresent},
               {"/Gebaeude/Einheit", {2, 2}, kAbsent},
               {"/Gebaeude/Einheit", {2}, kAbsent},
               {"/Beteiligter", {1}, kAbsent},
               {"Mieter", {1, 1, 2}, kPresent},
               {"Mieter", {1, 1, 3}, kAbsent},
               {"Mieter", {}, kAbsent}};
  for (const auto& c : cases) {
    EXPECT_EQ(run.context().read({c.name, c.indices, kOhne}).status, c.status) << c.name;
  }
}

TEST(ValidationContext, ReadsThroughReferences) {
  FormalRun run(sample::kPayload);
  // Where a reference has an e, the index of that level comes from this state, so Miete@-2@e@e@1
  // reads Miete at {1, 2, 1}.
  const IterationState state({kOhne, 1, 2, 1});
  const auto text = [&](const char* reference) {
    return run.context().read(state, FieldReference::parseReference(reference)).text;
  };
  EXPECT_EQ(text("Miete@-2@e@e@1"), "-120.50");
  // The part behind the arrow asks for the Stockwerk that goes with the Lage, not for the text of
  // the Lage, which is OG1 at this place.
  EXPECT_EQ(text("Lage@-2@e@e@1->Stockwerk"), "1");
  // The -4 leaves the choice of the Einheit to the key behind the #. The 2 in the state is
  // therefore not used, and EG leads to the first Einheit with 8400.00.
  EXPECT_EQ(text("Miete@-2@e@-4@1#\"EG\""), "8400.00");
  // The lambda both parses and reads, so the exception may come from either step.
  EXPECT_THROW(text("Miete@-2@e@1-2@1"), std::invalid_argument);
}

TEST(ValidationContext, KnowsTheShapeOfThePayload) {
  FormalRun run(sample::kPayload);
  const ValidationContext& context = run.context();
  EXPECT_EQ(context.getMaxIndexOfLevel(0), 0);
  EXPECT_EQ(context.getMaxIndexOfLevel(1), 2);
  EXPECT_EQ(context.getMaxIndexOfLevel(2), 2);
  // The answer for such a deep level is 1, not 0, so a loop from 1 to this maximum still runs
  // once.
  EXPECT_EQ(context.getMaxIndexOfLevel(7), 1);
  EXPECT_EQ(context.getMaxTrailingIndex(), 2);
  EXPECT_EQ(context.countPartOccurrences("Gebaeude", kOhne), 2);
  EXPECT_EQ(context.maxUsbNumberOfPart("Gebaeude"), 0);
  EXPECT_FALSE(context.hasPart("Beteiligter"));
  EXPECT_EQ(context.getContextCount(), 0);
  // Looks for the next Einheit after the first one: Gebaeude 1 has a second, Gebaeude 2 has none,
  // which gives nullopt.
  EXPECT_EQ(context.getIndexRegistry().next(IndexVector{kOhne, 1}, 1), 2);
  EXPECT_EQ(context.getIndexRegistry().next(IndexVector{kOhne, 2}, 1), std::nullopt);
}

TEST(ValidationContext, SelectsOccurrencesByKey) {
  FormalRun run(sample::kPayload);
  const ValidationContext& context = run.context();
  // A key may also be a field. This one holds OG1, so using it as the key leads to the same
  // Einheit as the text "OG1" would.
  const RtInternalIdentifier lage("Lage", {1, 2, 1}, kOhne);
  EXPECT_EQ(context.getValue(byKey("Miete", SemanticIndexSpec("EG"))), "8400.00");
  EXPECT_EQ(context.getValue(byKey("Miete", SemanticIndexSpec(lage))), "-120.50");
  EXPECT_EQ(context.read(byKey("Miete", SemanticIndexSpec("KG"))).status, kAbsent);
  // A key that no Einheit carries puts kKeyMissing in its place and leaves the other indices
  // alone, so a read finds the field absent and does not throw.
  EXPECT_EQ(context.resolveSemanticIndex(byKey("Miete", SemanticIndexSpec("KG"))).indices(),
            (IndexVector{1, index::kKeyMissing, 1}));
  EXPECT_EQ(context.toExternal(byKey("Miete", SemanticIndexSpec("OG1"))),
            RtExternalIdentifier("/Gebaeude/Einheit/Miete", {1, 2, 1}, kOhne));
  // The second Gebaeude has a single Einheit, which names no Lage.
  EXPECT_EQ(context.getValue({"Lage", {2, 1, 1}, kOhne}), "EG");
  // The EG that is returned for the unnamed Lage counts as a key as well, so this Einheit can be
  // found by it.
  EXPECT_EQ(context.getValue(byKey("Miete", SemanticIndexSpec("EG"), 2)), "6000.00");
  EXPECT_EQ(context.collectIndexValues({"/Gebaeude/Einheit"}, {kOhne, 1}),
            (std::vector<std::string>{"EG", "OG1"}));
  // EG is the key of an Einheit, and on the top level nothing matches it.
  EXPECT_EQ(context.topLevelIndexForKey("Gebaeude", "EG"), index::kKeyMissing);

  // A semantic index without a place that it selects changes nothing.
  const RtInternalIdentifier fixed("Miete", {1, 2, 1}, kOhne, {}, SemanticIndexSpec("EG"));
  EXPECT_EQ(context.getValue(fixed), "-120.50");
  const RtInternalIdentifier withoutKey("Anschaffung", {index::kByKey, 1}, kOhne, {},
                                        SemanticIndexSpec("EG"));
  // Here kByKey stands in the place of the Gebaeude, where EG cannot select anything. That is an
  // exception and not merely an absent field.
  EXPECT_THROW(context.read(withoutKey), std::runtime_error);
}

// What a key selects is doubtful as soon as one of the keys beside it is invalid.
TEST(ValidationContext, DoubtsKeysBesideAnInvalidOne) {
  FormalRun run;
  run.add("/Gebaeude/Einheit/Lage", {1, 1, 1}, "EG");
  run.add("/Gebaeude/Einheit/Lage", {1, 2, 1}, "Dach");
  run.add("/Gebaeude/Einheit/Miete", {1, 1, 1}, "1.00");
  run.check();
  // A valid match is enough; the invalid Lage of the other Einheit does not cast doubt on it.
  EXPECT_EQ(run.context().read(byKey("Miete", SemanticIndexSpec("EG"))).status, kPresent);
  // No valid key is KG, but the invalid one might have been meant as KG, so the answer is invalid
  // and not absent.
  EXPECT_EQ(run.context().read(byKey("Miete", SemanticIndexSpec("KG"))).status, kInvalid);
  // The doubt ends at the Gebaeude: the second one has no invalid key, so KG is simply absent
  // there.
  EXPECT_EQ(run.context().read(byKey("Miete", SemanticIndexSpec("KG"), 2)).status, kAbsent);
  // The key itself comes from the field with the invalid text, so no Einheit can be chosen by it.
  const SemanticIndexSpec invalidKey(RtInternalIdentifier("Lage", {1, 2, 1}, kOhne));
  EXPECT_EQ(run.context().read(byKey("Miete", invalidKey)).status, kInvalid);
}

TEST(ValidationContext, FindsGroupsAroundInvalidFieldsWhenAskedStrictly) {
  FormalRun run(sample::kPayload);
  ValidationContext& context = run.context();
  context.markFormalError({"Wohnflaeche", {1, 2, 1}, kOhne});  // present
  context.markFormalError({"Wohnflaeche", {2, 1, 1}, kOhne});  // absent
  const struct {
    const char* name;
    IndexVector indices;
    FieldStatus status;
    // A strict read also calls a group invalid when an invalid field lies within it, with or
    // without a value. Einheit {1, 2} thus turns from present to invalid, while Einheit {1, 1}
    // stays present.
    FieldStatus strictStatus;
  } cases[] = {{"Wohnflaeche", {1, 2, 1}, kInvalid, kInvalid},
               {"Wohnflaeche", {2, 1, 1}, kInvalid, kInvalid},
               {"Wohnflaeche", {1, 1, 1}, kPresent, kPresent},
               {"/Gebaeude/Einheit", {1, 2}, kPresent, kInvalid},
               {"/Gebaeude/Einheit", {1, 1}, kPresent, kPresent},
               {"/Gebaeude", {2}, kPresent, kInvalid},
               {"/Vermieter", {1}, kPresent, kPresent}};
  for (const auto& c : cases) {
    EXPECT_EQ(context.read({c.name, c.indices, kOhne}).status, c.status) << c.name;
    EXPECT_EQ(context.read({c.name, c.indices, kOhne}, true).status, c.strictStatus) << c.name;
  }
  // Marking a field as invalid changes its status but keeps its text.
  EXPECT_EQ(context.getValue({"Wohnflaeche", {1, 2, 1}, kOhne}), "60");
  // The set uses external names and also holds marked fields that have no value.
  EXPECT_TRUE(context.formallyInvalidExternals().contains(
      RtExternalIdentifier("/Gebaeude/Einheit/Wohnflaeche", {2, 1, 1}, kOhne)));
}

TEST(ValidationContext, TellsWhatIsAbsentFromWideRanges) {
  FormalRun run;
  run.add("/Gebaeude/Einheit/Miete", {7, 3, 1}, "1.00");
  // The indices lie far apart so that the ranges below consist mostly of gaps. For example, 9 to
  // 89999 falls between the Gebaeude 8 and 90000 and contains nothing.
  run.add("/Gebaeude/Einheit/Miete", {90000, 1, 1}, "1.00");
  run.add("/Gebaeude/Einheit/Miete", {8, 5, 1}, "falsch");
  run.check();
  const struct {
    const char* name;
    std::vector<LayerSpec> bounds;  // behind the id
    bool isAbsent;
    // The two answers differ for groups around invalid fields. Gebaeude 8 to 89999 contain only
    // the invalid Miete, so the group is absent in the normal sense but not in the strict one. The
    // invalid field itself is absent in neither sense.
    bool isStrictlyAbsent;
  } cases[] = {
      {"Miete", {{1, 99999}, {1, 20}, {1, 1}}, false, false},
      {"Miete", {{1, 99999}, {2, 2}, {1, 1}}, true, true},
      {"Miete", {{1, 99999}, {3, 3}, {1, 1}}, false, false},
      {"Miete", {{1, 99999}, {4, 20}, {1, 1}}, false, false},  // the invalid one
      {"Miete", {{9, 89999}, {1, 20}, {1, 1}}, true, true},
      {"Miete", {{1, 99999}, {1, 20}, {2, 3}}, true, true},
      {"/Gebaeude", {{8, 89999}}, true, false},
      {"/Gebaeude", {{9, 89999}}, true, true},
      {"Wohnflaeche", {{1, 99999}, {1, 20}, {1, 1}}, true, true},
  };
  for (const auto& c : cases) {
    std::vector<LayerSpec> bounds = c.bounds;
    // The table leaves out the first level, so its bounds go in front here.
    bounds.insert(bounds.begin(), {kOhne, kOhne});
    const FieldReference reference = SemanticIndexTemplateBuilder().name(c.name).build();
    EXPECT_EQ(run.context().isAbsentWithin(reference, bounds, false), c.isAbsent) << c.name;
    EXPECT_EQ(run.context().isAbsentWithin(reference, bounds, true), c.isStrictlyAbsent) << c.name;
  }
}

TEST(ValidationContext, NumbersTheContextsOfThePayload) {
  FormalRun run;
  // The outer context numbers 7 and 3 are renumbered in the order in which they first appear: 7
  // becomes 1 and 3 becomes 2. Reads use the new numbers, and toExternal() turns 2 back into 3.
  run.add("/Beteiligter/Name", {1, 1}, "Abel", 7);
  run.add("/Beteiligter/Nummer", {1, 1}, "12", 3);
  run.add("/Beteiligter/Nummer", {1, 1}, "falsch", 7);
  run.check();
  const ValidationContext& context = run.context();
  EXPECT_EQ(context.getValue({"Name_1", {1, 1}, 1}), "Abel");
  EXPECT_EQ(context.getValue({"Nummer", {1, 1}, 2}), "12");
  EXPECT_EQ(context.read({"Nummer", {1, 1}, 1}).status, kInvalid);
  EXPECT_EQ(context.toExternal({"Nummer", {1, 1}, 2}),
            RtExternalIdentifier("/Beteiligter/Nummer", {1, 1}, 3));
  EXPECT_EQ(context.read({"/Beteiligter", {1}, 2}).status, kPresent);
  EXPECT_EQ(context.getContextCount(), 2);
  EXPECT_EQ(context.maxUsbNumberOfPart("Beteiligter"), 2);
  // The count applies to one context, so the Beteiligter of the other context is left out.
  EXPECT_EQ(context.countPartOccurrences("Beteiligter", 1), 1);
}

// A store may hold one field under its path and under its UniqueName, and hand out its values in any order.
TEST(ValidationContext, TakesTheFirstOfSeveralValues) {
  FormalRun run;
  run.add("/Vermieter/Name", {1, 1}, "Abel");
  run.add("Name_0", {1, 1}, "Behn");
  run.check();
  EXPECT_EQ(run.context().getValue({"Name_0", {1, 1}, kOhne}), "Abel");

  FormalRun unordered;
  // The values arrive as 3, 1, 2 and each text equals its own index, so a value that ended up in
  // the wrong place would show.
  for (const Index einheit : {3, 1, 2}) {
    const IndexVector indices{1, einheit, 1};
    unordered.context().registerValue({"Miete", kOhne, indices}, std::to_string(einheit), "");
  }
  unordered.context().completeIndex();
  for (const Index einheit : {1, 2, 3}) {
    EXPECT_EQ(unordered.context().payloadText({"Miete", {1, einheit, 1}, kOhne}), std::to_string(einheit));
  }
}

}  // namespace
}  // namespace ostralrules_54_0
