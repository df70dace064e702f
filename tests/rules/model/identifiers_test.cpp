/*
 * Checks how an RtInternalIdentifier is compared, hashed, filled in, matched and turned into other
 * identifiers. Apart from three short tests, each test runs a table of cases through a loop.
 * Results are mostly compared as the text of show(): the name, the context number, the indices
 * and, after a '#', the key text, as in "Ort_4 -2,1,3#A". The qualifier is not part of that text,
 * so tests that care about it ask for it separately.
 */
#include "rules/model/identifiers.h"

#include <gtest/gtest.h>

#include <functional>
#include <unordered_set>

#include "rules/model/meta_datenart.h"
#include "tests/rules/model/addressing_support.h"

namespace ostralrules_54_0 {
namespace {

using Identifier = RtInternalIdentifier;

// The table fixes the rank of the criteria. The length of the name comes first ("Ort_7" before
// "Land_10"), then the number of indices ({9} before {1, 3}), then the context number, which puts
// {1, 1} with 3 behind everything with -2. Indices and name follow, and a semantic index sorts as
// none, identifier, text. Changing this order breaks the table even if the new order is
// consistent.
TEST(Identifier, SortsByTheCheapestDifference) {
  const Identifier key("Art_1", {1}, -2);
  const Identifier ascending[] = {
      {"Ort_7", {2, 2}, 1},
      {"Land_10", {9}, 5},
      {"Land_10", {1, 3}, -2},
      {"Land_10", {2, 1}, -2},
      {"Name_10", {2, 1}, -2},
      {"Name_10", {2, 1}, -2, {}, SemanticIndexSpec(key)},
      {"Name_10", {2, 1}, -2, {}, SemanticIndexSpec("A")},
      {"Name_10", {2, 1}, -2, {}, SemanticIndexSpec("B")},
      {"Land_10", {1, 1}, 3},
  };
  for (const Identifier& a : ascending) {
    for (const Identifier& b : ascending) {
      // Both operands are elements of one array, so comparing their addresses gives the expected
      // order. The two loops cover each pair in both directions and each element with itself.
      EXPECT_EQ(a <=> b, &a <=> &b) << show(a) << " and " << show(b);
      EXPECT_EQ(a == b, &a == &b) << show(a) << " and " << show(b);
    }
  }
}

// The qualifier takes no part in hash or equality, so "SH" finds the entry made with "ST". A view
// carries no semantic index, hence the entry with key text "A" is not found by name, context and
// indices alone. Looking up a view without building an identifier needs the transparent
// std::equal_to<> and equal hashes for both types.
TEST(Identifier, IsFoundByItsViewWhateverItsColumn) {
  const std::unordered_set<Identifier, IdentifierHash, std::equal_to<>> known = {
      {"Steuerart", {1, 2}, -2, "ST"}, {"Ort_4", {1, -4}, -2, {}, SemanticIndexSpec("A")}};
  EXPECT_TRUE(known.contains(Identifier("Steuerart", {1, 2}, -2, "SH")));
  const IndexVector indices = {1, 2}, byKey = {1, -4};
  EXPECT_TRUE(known.contains(IdentifierView{"Steuerart", -2, indices}));
  EXPECT_FALSE(known.contains(IdentifierView{"Steuerart", 1, indices}));
  EXPECT_FALSE(known.contains(IdentifierView{"Ort_4", -2, byKey}));
}

// A 0 in the pattern, as context or index, is open and takes the value of the concrete identifier:
// {1, 0} with {1, 3, 5} becomes 1,3 and the surplus 5 is dropped. A fixed place also accepts a 0
// on the other side, so {1, 2} with {0, 2} stays 1,2. Contradicting values or too few indices give
// no result. Name, qualifier and key text stay those of the pattern.
TEST(Identifier, FillsItsOpenPlaces) {
  const struct {
    Index id;
    IndexVector pattern, concrete;
    const char* refined;
  } cases[] = {
      {0, {1, 0}, {1, 3, 5}, "Ort_4 -2,1,3#A"},
      {-2, {1, 2}, {0, 2}, "Ort_4 -2,1,2#A"},
      {0, {1, 0}, {2, 3}, nullptr},
      {0, {1, 0}, {1}, nullptr},
      {7, {1, 0}, {1, 3}, nullptr},
  };
  for (const auto& c : cases) {
    const Identifier pattern("Ort_4", c.pattern, c.id, "ST", SemanticIndexSpec("A"));
    const auto refined = pattern.refine(Identifier("Ort_5", c.concrete, -2));
    ASSERT_EQ(refined.has_value(), c.refined != nullptr) << show(pattern);
    if (!refined) continue;
    EXPECT_EQ(show(*refined), c.refined);
    EXPECT_EQ(refined->qualifier(), "ST");
  }
}

// An open 0 is a wildcard in the pattern but not in the candidate. With the model, a 0 in the
// candidate also stands for 1 where the group occurs once: /A does, /A/B with up to 4 does not.
// Names and the number of indices must agree in either case.
TEST(Identifier, MatchesAsAPattern) {
  const ContainerRecord groups[] = {{.path = "/A"}, {.path = "/A/B", .maxOccurs = 4}};
  const DatenartDescriptor test = {
      .datenart = "Test", .appVersion = "1", .version = "1", .rootElementName = "Test"};
  const MetaDatenartVZApp model(test, groups, {});
  const struct {
    Identifier pattern, candidate;
    bool matches, matchesInModel;
  } cases[] = {
      {{"/A/B", {1, 2}, -2}, {"/A/B", {1, 2}, -2}, true, true},
      {{"/A/B", {0, 2}, 0}, {"/A/B", {1, 2}, -2}, true, true},
      {{"/A/B", {1, 2}, -2}, {"/A/B", {0, 2}, -2}, false, true},  // /A occurs once
      {{"/A/B", {1, 1}, -2}, {"/A/B", {1, 0}, -2}, false, false},
      {{"/A/B", {1, 2}, -2}, {"/A/B", {1, 3}, -2}, false, false},
      {{"/A/B", {1, 0}, -2}, {"/A/B", {1}, -2}, false, false},
      {{"/A/B", {1, 2}, 1}, {"/A/B", {1, 2}, 2}, false, false},
      {{"/A/B", {1, 2}, -2}, {"/A/C", {1, 2}, -2}, false, false},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(c.pattern.matches(c.candidate), c.matches) << show(c.pattern) << " " << show(c.candidate);
    EXPECT_EQ(c.pattern.matches(c.candidate, model.metaDataValidierung()), c.matchesInModel)
        << show(c.pattern) << " " << show(c.candidate);
  }
}

// The path loses its last step, and the group keeps at most as many leading indices as it has
// levels: "/A/B/C" with 1,2,3 leads to "/A/B" with 1,2. A path without a slash keeps its name and
// loses its last index. Nothing lies around a top-level group such as "/A".
TEST(Identifier, LeadsToTheGroupAround) {
  const struct {
    IndexVector indices;
    const char* path;
    const char* group;
  } cases[] = {{{1, 2, 3}, "/A/B/C", "/A/B -2,1,2"},
               {{4}, "/A/B", "/A -2,4"},
               {{}, "/A/B", "/A -2"},
               {{1, 2}, "Feld", "Feld -2,1"},
               {{1}, "/A", nullptr}};
  for (const auto& c : cases) {
    const auto group = relatedIdentifier(Identifier("Ort_4", c.indices, -2, "ST"), c.path);
    ASSERT_EQ(group.has_value(), c.group != nullptr) << c.path;
    if (group) {
      EXPECT_EQ(show(*group), c.group);
    }
  }
}

// Positions count from zero, so index 1 is the -4. Once a number stands there the key text is
// dropped, while the qualifier stays.
TEST(Identifier, TakesTheOccurrenceThatItsKeySelected) {
  const Identifier byKey("Ort_4", {1, -4, 1}, -2, "ST", SemanticIndexSpec("A"));
  const Identifier found = byKey.withIndex(1, 7);
  EXPECT_EQ(show(found), "Ort_4 -2,1,7,1");
  EXPECT_EQ(found.qualifier(), "ST");
}

TEST(StringPair, OwnsItsTexts) {
  char key[] = "feldLeer";
  const auto pair = makeStringPair(key, "Das Feld ist leer.");
  // Changing the buffer afterwards shows that the pair holds a copy and does not point into it.
  key[0] = 'X';
  EXPECT_EQ(pair, (std::pair<std::string, std::string>("feldLeer", "Das Feld ist leer.")));
}

}  // namespace
}  // namespace ostralrules_54_0
