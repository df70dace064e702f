/*
 * Checks IterationSpace, which walks all index combinations within a lower and upper bound per
 * position, and IndexRegistry, which finds the next recorded occurrence below a given place. A
 * space can be narrowed by restrictions, by a filter, by a registry of what the payload holds and
 * by the key texts found there. Its iterator then yields the remaining states in ascending order
 * with the last position moving fastest. The registry is tested on its own against a plain search
 * over random data.
 */
#include "rules/model/iteration.h"

#include <gtest/gtest.h>

#include <limits>
#include <optional>
#include <random>
#include <stdexcept>

#include "rules/model/filter_predicate.h"
#include "tests/rules/model/addressing_support.h"

namespace ostralrules_54_0 {
namespace {

// Drains a fresh iterator and joins the states with blanks, so an empty string means that there
// was no state. hasNext() has to be asked first, because next() throws at the end.
std::string statesOf(const IterationSpace& space) {
  std::string text;
  for (IterationSpaceIterator states = space.begin(); states.hasNext();) {
    text += (text.empty() ? "" : " ") + show(states.next());
  }
  return text;
}

// Accepts rows that end in the given index. It also counts the questions and keeps the parent of
// the last row; both members are mutable because test() is const.
class KeepsLast final : public FilterPredicate {
 public:
  explicit KeepsLast(Index last) : last_(last) {}
  bool test(const IterationState& row) const override {
    ++asked;
    parent = row.getParent();
    return row.getLastIndex() == last_;
  }
  mutable int asked = 0;
  mutable const IterationState* parent = nullptr;

 private:
  Index last_;
};

TEST(IterationSpace, VisitsWhatThePayloadHoldsAndTheFirstOfEachPosition) {
  const std::vector<LayerSpec> square = {{-2, -2}, {1, 3}, {1, 3}};
  EXPECT_EQ(statesOf(IterationSpace(square)),
            "-2,1,1 -2,1,2 -2,1,3 -2,2,1 -2,2,2 -2,2,3 -2,3,1 -2,3,2 -2,3,3");
  // A lower bound above the upper one empties the whole space, however many values the other
  // positions have.
  EXPECT_EQ(statesOf(IterationSpace({{-2, -2}, {1, 2}, {3, 2}})), "");

  // Without positions there is exactly one state, the empty one, as for a product over no factors.
  const IterationSpace withoutPositions{std::vector<LayerSpec>()};
  IterationSpaceIterator states = withoutPositions.begin();
  EXPECT_TRUE(states.next().isEmpty());
  EXPECT_FALSE(states.hasNext());

  // With a registry, the first value of a position is visited even if nothing holds it: {-2, 2, 1}
  // alone also yields -2,1,1. Occurrences outside the bounds, such as {-2, 5, 5}, add nothing.
  // With the parameter 0, inner values are collected over all outer ones, so the 2 held under
  // outer index 1 is visited under 3 as well. Outer index 2 stays out, since nothing holds it.
  const struct {
    std::vector<IndexVector> held;
    Index parameter;
    const char* states;
  } cases[] = {
      {{{-2, 1, 1}, {-2, 1, 2}, {-2, 3, 1}}, -1, "-2,1,1 -2,1,2 -2,3,1"},
      {{{-2, 2, 1}}, -1, "-2,1,1 -2,2,1"},
      {{{-2, 1, 1}, {-2, 1, 2}, {-2, 3, 1}}, 0, "-2,1,1 -2,1,2 -2,3,1 -2,3,2"},
      {{{-2, 5, 5}}, -1, "-2,1,1"},
      {{}, -1, "-2,1,1"},
  };
  for (const auto& c : cases) {
    const PayloadOfOccurrences payload(c.held);
    EXPECT_EQ(statesOf(IterationSpace(square, payload.getIndexRegistry(), c.parameter)), c.states);
  }
}

// The instance lists indices without the leading context. A 0 or a missing index leaves its
// position open, and a surplus 0 is harmless, as in {2, 1, 0}. A value outside the bounds or a
// surplus index other than 0 makes the restriction impossible; the states are then not compared.
TEST(IterationSpace, IsRestrictedToWhatTheCallerChecks) {
  const struct {
    IndexVector instance;
    bool possible;
    const char* states;
  } cases[] = {{{2}, true, "-2,2,1 -2,2,2"}, {{0, 2}, true, "-2,1,2 -2,2,2"}, {{2, 1, 0}, true, "-2,2,1"},
               {{3}, false, nullptr},        {{-2}, false, nullptr},          {{1, 1, 1}, false, nullptr}};
  for (const auto& c : cases) {
    IterationSpace space({{-2, -2}, {1, 2}, {1, 2}});
    EXPECT_EQ(space.restrictTo(c.instance), c.possible);
    if (c.possible) {
      EXPECT_EQ(statesOf(space), c.states);
    }
  }

  // restrictUpper tells whether a bound changed. It does not go below the lower bound: -5 leaves
  // {-2, -2} alone, 9 is the bound already, and 1 turns {3, 9} into {3, 3}.
  IterationSpace space({{-2, -2}, {3, 9}});
  EXPECT_FALSE(space.restrictUpper(0, -5));
  EXPECT_FALSE(space.restrictUpper(1, 9));
  EXPECT_TRUE(space.restrictUpper(1, 1));
  EXPECT_EQ(space.bounds()[1], (LayerSpec{3, 3}));
}

// 100 states are not yet large, 110 are. 99999 * 40000 is 3,999,960,000 and exceeds the 32-bit
// range, so the count stops at its maximum. One empty position makes the count 0.
TEST(IterationSpace, CountsWithoutOverflow) {
  const struct {
    std::vector<LayerSpec> bounds;
    std::int32_t count;
    bool large;
  } cases[] = {{{{-2, -2}, {1, 10}, {1, 10}}, 100, false},
               {{{-2, -2}, {1, 10}, {1, 11}}, 110, true},
               {{{-2, -2}, {1, 99999}, {1, 40000}}, std::numeric_limits<std::int32_t>::max(), true},
               {{{1, 5}, {2, 1}}, 0, false}};
  for (const auto& c : cases) {
    EXPECT_EQ(IterationSpace(c.bounds).stateCount(), c.count);
    EXPECT_EQ(IterationSpace(c.bounds).isLarge(), c.large);
  }
}

TEST(IterationSpace, KeepsWhatItsFilterAccepts) {
  const IterationState rule({-2, 1});
  // Of the six states in the first space two end in 2. No state ends in 9, so the second space is
  // exhausted from the start.
  const KeepsLast two(2), none(9);
  EXPECT_EQ(statesOf(IterationSpace({{-2, -2}, {1, 2}, {1, 3}}, &two, &rule)), "-2,1,2 -2,2,2");
  // The filter sees the caller's own state as parent, by address and not as a copy.
  EXPECT_EQ(two.parent, &rule);

  const IterationSpace empty({{-2, -2}, {2, 3}}, &none, &rule);
  IterationSpaceIterator states = empty.begin();
  EXPECT_FALSE(states.hasNext());
  EXPECT_THROW(states.next(), std::runtime_error);
  // firstState() goes by the bounds alone and does not ask the filter.
  EXPECT_EQ(show(empty.firstState()), "-2,2");
}

// A hostile message has many outer and, in one of them, many inner occurrences.
TEST(IterationSpace, AsksItsFilterOnlyForWhatThePayloadHolds) {
  // Outer index 1 holds 3000 inner ones, each other outer index holds just the inner index 2.
  std::vector<IndexVector> held;
  for (Index i = 1; i <= 3000; ++i) held.push_back({-2, 1, i});
  for (Index i = 2; i <= 3000; ++i) held.push_back({-2, i, 2});
  const PayloadOfOccurrences payload(held);
  // No index is 0, so each state is refused and the walk has to go to its end.
  const KeepsLast none(0);
  IterationSpace space({{-2, -2}, {1, 3000}, {1, 3000}}, &none, nullptr);
  space.attachRegistryIfLarge(payload.getIndexRegistry());
  EXPECT_EQ(statesOf(space), "");
  // Outer index 1 costs 3000 questions. Each of the other 2999 costs two, for the first inner
  // index 1 and the held 2, which makes 8998 instead of the 9,000,000 combinations within the
  // bounds.
  EXPECT_EQ(none.asked, 3000 + 2 * 2999);
}

// The position bounded by -6 runs over key texts instead of numbers. For each outer index its
// texts are taken in turn, and for each text the inner indices: outer 1 has three texts and the
// inner indices 1 and 2, hence six states. Outer 3 has the text C and inner index 1, and outer 2
// is not held at all.
TEST(IterationSpace, WalksKeyTexts) {
  PayloadOfOccurrences payload({{-2, 1, 1, 1}, {-2, 1, 2, 2}, {-2, 3, 1, 1}});
  payload.keysOfSecondPosition = {{1, {"", "A", "B"}}, {3, {"C"}}};
  const std::vector<LayerSpec> bounds = {{-2, -2}, {1, 3}, {-6, -6}, {1, 3}};
  const IterationSpace space(bounds, {"/G"}, payload, &payload.getIndexRegistry());
  EXPECT_EQ(statesOf(space),
            "-2,1,-6,1 -2,1,-6,2 -2,1,-6,1:A -2,1,-6,2:A -2,1,-6,1:B -2,1,-6,2:B -2,3,-6,1:C");

  // A space built from bounds alone knows no texts. setText() supplies one, which then holds for
  // each outer index.
  IterationSpace fixed({{-2, -2}, {1, 2}, {-6, -6}});
  EXPECT_EQ(show(fixed.firstState()), "-2,1,1");  // no text, no state
  fixed.setText("B");
  EXPECT_EQ(statesOf(fixed), "-2,1,-6:B -2,2,-6:B");
}

// Lower and upper indices are paired by position, and splitLayerSpecs() reverses this. Lists of
// different length cannot be paired and are refused.
TEST(IterationSpace, ConvertsItsBounds) {
  const std::vector<LayerSpec> layers = startEndIndicesToLayerSpecs({-2, 1}, {-2, 4});
  EXPECT_EQ(layers, (std::vector<LayerSpec>{{-2, -2}, {1, 4}}));
  EXPECT_EQ(splitLayerSpecs(layers), std::pair(IndexVector{-2, 1}, IndexVector{-2, 4}));
  EXPECT_THROW(startEndIndicesToLayerSpecs({1}, {}), std::invalid_argument);
}

// Against a plain search, with occurrences of all depths, recorded in order or not, and questions in between.
TEST(IndexRegistry, FindsTheNextOccurrence) {
  // The fixed seed gives the same sequence on each run, so a failure can be repeated.
  std::mt19937 random(1);
  const auto pick = [&](Index from, Index to) {
    return std::uniform_int_distribution<Index>(from, to)(random);
  };
  // A pause of 1 asks after each recorded occurrence. With 99 the questions come after 99, 198,
  // 297 and 396 records, so that many unsorted records pile up in between.
  for (const auto& [sorted, pause] : {std::pair(true, 1u), {false, 1u}, {false, 99u}}) {
    std::vector<IndexVector> held;
    for (int i = 0; i < 400; ++i) {
      IndexVector occurrence(static_cast<std::size_t>(pick(1, 5)));
      // The small range of 1 to 6 produces duplicates and shared beginnings, which purely distinct
      // data would not cover.
      for (Index& index : occurrence) index = pick(1, 6);
      held.push_back(occurrence);
    }
    if (sorted) std::ranges::sort(held);

    IndexRegistry registry;
    for (std::size_t count = 1; count <= held.size(); ++count) {
      const IndexVector& added = held[count - 1];
      registry.record(added.front(), std::span(added).subspan(1));
      if (count % pause != 0) continue;
      for (int question = 0; question < 20; ++question) {
        // A place may be empty, which asks for the first position, or have five indices, below
        // which no occurrence lies.
        IndexVector place(static_cast<std::size_t>(pick(0, 5)));
        for (Index& index : place) index = pick(1, 6);
        // About a third of the places that are not empty get one position that fits any index.
        if (!place.empty() && pick(0, 2) == 0) {
          place[static_cast<std::size_t>(pick(0, static_cast<Index>(place.size()) - 1))] = index::kByKey;
        }
        const Index after = pick(0, 6);

        // The plain search takes the smallest index above 'after' that directly follows the place,
        // among the occurrences recorded so far.
        std::optional<Index> expected;
        for (std::size_t i = 0; i < count; ++i) {
          const auto fits = [](Index wanted, Index index) {
            return wanted == index::kByKey || wanted == index;
          };
          // The occurrence must be deeper than the place; otherwise first() below would reach
          // beyond its end and there would be no next index.
          if (held[i].size() <= place.size()) continue;
          if (!std::ranges::equal(place, std::span(held[i]).first(place.size()), fits)) continue;
          const Index next = held[i][place.size()];
          if (next > after && (!expected || next < *expected)) expected = next;
        }
        ASSERT_EQ(registry.next(place, after), expected) << show(IterationState(place)) << " after " << after;
      }
    }
  }
}

}  // namespace
}  // namespace ostralrules_54_0
