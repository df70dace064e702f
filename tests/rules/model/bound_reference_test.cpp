/*
 * Checks how a FieldReference with open, fixed or range positions becomes concrete identifiers
 * once it meets an IterationState. The resolveSingle functions give one instance or throw.
 * BoundFieldReference walks the instances of a range, which a payload can narrow first, and
 * FieldReferenceListIterator walks several fields for one occurrence of a group after the other.
 */
#include "rules/model/bound_reference.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "rules/model/filter_predicate.h"
#include "tests/rules/model/addressing_support.h"

namespace ostralrules_54_0 {
namespace {

using Builder = SemanticIndexTemplateBuilder;

// The parser leaves the field flag unset, yet the flag matters: it decides how the last layer is
// narrowed to a payload.
FieldReference field(const char* text) {
  return Builder().assignFrom(FieldReference::parseReference(text)).field(true).build();
}

std::string instancesOf(const BoundFieldReference& reference) {
  std::string text;
  for (BoundFieldReferenceIterator instances(reference); instances.hasNext();) {
    text += (text.empty() ? "" : " | ") + show(instances.next());
  }
  return text;
}

TEST(ResolveSingle, TakesOpenPositionsFromTheState) {
  const IterationState state({-2, 1, 3, 1}), onKey({5, 1, -6, 1}, "K");
  // An open position (e) takes the state's index at the same place, so "F@-2@1@e@1" gets 3. Where
  // the result would be -6, it becomes -4 with the state's key text, unless the reference brings
  // its own key. A key that is a reference is resolved against the same state.
  const struct {
    const char* reference;
    const IterationState& state;
    const char* identifier;
  } cases[] = {
      {"F@-2@1@e@1", state, "F -2,1,3,1"},
      {"F@1-9@1", state, "F 1,1"},
      {"F@e@1@e@2", onKey, "F 5,1,-4,2#K"},
      {"F@-2@1@-6", onKey, "F -2,1,-4#K"},
      {"F@-2@1@-4", onKey, "F -2,1,-4#K"},
      {"F@-2@1@-4#\"Zerl1\"", onKey, "F -2,1,-4#Zerl1"},
      {"F@-2@1@-4#G@-2@1@e", state, "F -2,1,-4#(G -2,1,3)"},
  };
  for (const auto& c : cases) {
    const FieldReference reference = FieldReference::parseReference(c.reference);
    const RtInternalIdentifier identifier = resolveSingleIdentifier(reference, c.state);
    EXPECT_EQ(show(identifier), c.identifier) << c.reference;

    IndexVector indices;
    const auto view = resolveSingleView(reference, c.state, indices);
    // A view is given only for an identifier without a semantic index.
    ASSERT_EQ(view.has_value(), identifier.semanticIndex().isNone()) << c.reference;
    if (view) {
      EXPECT_EQ(identifier, *view) << c.reference;
    }
  }
  EXPECT_EQ(show(identifierForRule("F", onKey)), "F 5,1,-4,1#K");
}

TEST(ResolveSingle, RefusesWhatIsNotOneInstance) {
  const IterationState state({-2, 1});
  const FieldReference outer = Builder().name("F").start(-2).addIndex(1).outer(true).build();
  // The three fail for different reasons: a range in the last position, an open third position
  // where the state has only two, and an outer reference without an outer state.
  const FieldReference references[] = {FieldReference::parseReference("F@-2@1-2"),
                                       FieldReference::parseReference("F@-2@1@e"), outer};
  for (const FieldReference& reference : references) {
    IndexVector indices;
    EXPECT_THROW(resolveSingleIdentifier(reference, state), std::invalid_argument);
    EXPECT_THROW(resolveSingleView(reference, state, indices), std::invalid_argument);
  }
  // references[0] is left out, since a bound reference may walk a range.
  EXPECT_THROW(BoundFieldReference(references[1], state), std::invalid_argument);
  EXPECT_THROW(BoundFieldReference(outer, state), std::invalid_argument);
}

TEST(BoundFieldReference, WalksTheInstancesBelowTheState) {
  const IterationState state({-2, 1, 4}), onKey({-2, 1, -6}, "K");
  const FieldReference lines = field("F@-2@1@e@1-99");
  BoundFieldReference bound(lines, state);
  EXPECT_EQ(bound.stateCount(), 99);
  PayloadOfOccurrences payload({{-2, 1, 4, 9}});
  // The last layer of a field is cut to this 3, not to the 9 recorded at that level.
  payload.maxTrailingIndex = 3;
  EXPECT_TRUE(bound.restrictLastLayer(payload));
  EXPECT_EQ(instancesOf(bound), "F -2,1,4,1 | F -2,1,4,2 | F -2,1,4,3");
  EXPECT_EQ(show(bound.firstIdentifier()), "F -2,1,4,1");

  BoundFieldReference byKey(lines, onKey);
  byKey.restrictLayer(3, 2);
  EXPECT_EQ(instancesOf(byKey), "F -2,1,-4,1#K | F -2,1,-4,2#K");

  // Fixing replaces the earlier restriction to 2, so 5 is reached.
  byKey.fixLayer(3, 5);
  EXPECT_EQ(instancesOf(byKey), "F -2,1,-4,5#K");
}

TEST(BoundFieldReference, IsNarrowedToThePayload) {
  // The highest indices behind the id are 3, 7 and 9. Fields take the last bound from
  // maxTrailingIndex, here 2, while the group /G takes the 9. Starting at layer 2 leaves layer 1
  // at 20.
  PayloadOfOccurrences payload({{-2, 3, 1, 9}, {-2, 1, 7, 1}});
  payload.maxTrailingIndex = 2;
  const IterationState state;
  const struct {
    FieldReference reference;
    std::size_t first;
    std::vector<LayerSpec> bounds;
  } cases[] = {
      {field("F@-2@1-20@1-20@1-20"), 0, {{-2, -2}, {1, 3}, {1, 7}, {1, 2}}},
      {field("F@-2@1-20@1-20@1-20"), 2, {{-2, -2}, {1, 20}, {1, 7}, {1, 2}}},
      {FieldReference::parseReference("/G@-2@1-20@1-20@1-20"), 0, {{-2, -2}, {1, 3}, {1, 7}, {1, 9}}},
  };
  for (const auto& c : cases) {
    BoundFieldReference bound(c.reference, state);
    EXPECT_TRUE(bound.restrictLayersFrom(payload, c.first));
    EXPECT_EQ(bound.bounds(), c.bounds);
    // The result tells whether a bound changed, so repeating the call yields false.
    EXPECT_FALSE(bound.restrictLayersFrom(payload, c.first));
  }
}

TEST(BoundFieldReference, LetsItsFilterCompareRowsWithTheCheckedOccurrence) {
  // Keeps the rows behind the occurrence that the rule checks.
  class Later final : public FilterPredicate {
   public:
    // Both references have an open position, but checked_ is marked outer and reads it from the
    // state to which the walk was bound, not from the row. Bound to {-2, 2}, this keeps rows 3 and
    // 4.
    bool test(const IterationState& row) const override {
      return resolveSingleIdentifier(row_, row).indices()[0] >
             resolveSingleIdentifier(checked_, row).indices()[0];
    }

   private:
    FieldReference row_ = Builder().name("F").start(-2).addIndex(-1).build();
    FieldReference checked_ = Builder().name("F").start(-2).addIndex(-1).outer(true).build();
  } later;
  const FieldReference reference = field("F@-2@1-4").withFilter(later);
  const IterationState second({-2, 2}), last({-2, 4});
  EXPECT_EQ(instancesOf(BoundFieldReference(reference, second)), "F -2,3 | F -2,4");
  EXPECT_THROW(BoundFieldReference(reference, last).firstIdentifier(), std::runtime_error);
}

TEST(FieldReferenceListIterator, GoesFromOccurrenceToOccurrence) {
  const FieldReference group = FieldReference::parseReference("/G@-2@1-20");
  const std::vector<FieldReference> fields = {field("A@-2@1-20@1-20"), field("B@-2@1@1")};
  const IterationState state({-2, 1});
  PayloadOfOccurrences payload({{-2, 1, 1}, {-2, 3, 1}});
  payload.maxTrailingIndex = 2;

  // The group's occurrence also sets the fields' first position behind the id: B is written with a
  // fixed 1 there, yet yields -2,3,1 for the third occurrence.
  FieldReferenceListIterator instances(group, fields, state);
  instances.restrictTo(payload);
  EXPECT_EQ(instances.stateCount(), 3);
  std::string seen;
  while (const RtInternalIdentifier* identifier = instances.next()) {
    seen += show(*identifier) + " | ";
    // Moving on here skips A -2,2,2 and B -2,2,1.
    if (identifier->indices()[0] == 2) instances.advanceAnchor();  // one of the second is enough
  }
  EXPECT_EQ(seen, "A -2,1,1 | A -2,1,2 | B -2,1,1 | A -2,2,1 | A -2,3,1 | A -2,3,2 | B -2,3,1 | ");
  EXPECT_EQ(instances.next(), nullptr);
  EXPECT_FALSE(instances.advanceAnchor());

  // A range from 2 to 1 holds no occurrence to start with, so construction throws.
  const FieldReference nowhere = Builder().name("/G").start(-2).addIndexRange(2, 1).build();
  EXPECT_THROW(FieldReferenceListIterator(nowhere, fields, state), std::runtime_error);
}

}  // namespace
}  // namespace ostralrules_54_0
