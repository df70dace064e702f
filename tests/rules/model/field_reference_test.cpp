/*
 * Checks FieldReference as a value: read from text, made from an identifier, or assembled by the
 * builder. Text errors surface as two exception types, depending on whether a position is
 * unreadable or missing. Comparison covers the parts of a reference but not its filter.
 */
#include "rules/model/field_reference.h"

#include <gtest/gtest.h>

#include <boost/lexical_cast.hpp>
#include <set>
#include <stdexcept>

#include "rules/model/filter_predicate.h"

namespace ostralrules_54_0 {
namespace {

using Builder = SemanticIndexTemplateBuilder;

class KeepsAll final : public FilterPredicate {
 public:
  bool test(const IterationState&) const override { return true; }
};

TEST(FieldReference, IsReadFromText) {
  const FieldReference b = FieldReference::parseReference("B@-2@e");
  // "e" is read as -1 and "1-2-3" as the range 1 to 3. A bare "#" gives a key with empty text,
  // which is not the same as having no key.
  const struct {
    const char* text;
    std::vector<LayerSpec> layers;
    bool repeatable;
    const char* qualifier;
    SemanticIndexTemplate key;
  } cases[] = {
      {"A@-2@1-5@e", {{-2, -2}, {1, 5}, {-1, -1}}, true, "", {}},
      {"  A@-2@+3 ", {{-2, -2}, {3, 3}}, false, "", {}},
      {"A@-2@-4@-6@1-2-3", {{-2, -2}, {-4, -4}, {-6, -6}, {1, 3}}, true, "", {}},
      {"A@1-9", {{1, 9}}, true, "", {}},
      {"A@-2@1->ST", {{-2, -2}, {1, 1}}, false, "ST", {}},
      {"A@-2@1->ST#\"Zerl1\"", {{-2, -2}, {1, 1}}, false, "ST", SemanticIndexTemplate::fromText("Zerl1")},
      {"A@-2@1#", {{-2, -2}, {1, 1}}, false, "", SemanticIndexTemplate::fromText("")},
      {"A@-2@1#B@-2@e", {{-2, -2}, {1, 1}}, false, "", SemanticIndexTemplate(b)},
  };
  for (const auto& c : cases) {
    const FieldReference reference = FieldReference::parseReference(c.text);
    EXPECT_EQ(reference.name(), "A") << c.text;
    EXPECT_EQ(reference.allLayers(), c.layers) << c.text;
    EXPECT_EQ(reference.isRepeatable(), c.repeatable) << c.text;
    // layers() leaves out the first layer, so "A@1-9" is repeatable although it has no range
    // layer.
    EXPECT_EQ(reference.hasRangeLayer(), c.repeatable && reference.layers().size() > 0) << c.text;
    EXPECT_EQ(reference.qualifier(), c.qualifier) << c.text;
    EXPECT_EQ(reference.semanticIndexTemplate(), c.key) << c.text;
    EXPECT_FALSE(reference.isField() || reference.isUndefined()) << c.text;
  }
}

TEST(FieldReference, RefusesTextWithoutReadablePositions) {
  // These have a position that is not a readable number: -3 is refused unlike -2, -4 and -6, and
  // 2147483648 is one above the largest 32-bit integer.
  for (const char* text : {"A@-2@x", "A@-2@", "A@-3", "A@-2@1-", "A@-2@2147483648", "A@-2@1#B@y"}) {
    EXPECT_THROW(FieldReference::parseReference(text), boost::bad_lexical_cast) << text;
  }
  // Here the positions are missing altogether, in the reference or in its key.
  // boost::bad_lexical_cast is no std::runtime_error, so the two lists cannot be merged.
  for (const char* text : {"", "A", "A->ST", "A@-2@1#B"}) {
    EXPECT_THROW(FieldReference::parseReference(text), std::runtime_error) << text;
  }
}

TEST(FieldReference, DenotesTheInstanceOfAnIdentifier) {
  const RtInternalIdentifier group("/A/B", {1, 2}, -2, "ST", SemanticIndexSpec("Zerl1"));
  const FieldReference reference = FieldReference::fromIdentifier(group);
  // The qualifier is taken over but the key "Zerl1" is dropped.
  EXPECT_EQ(reference, Builder().name("/A/B").start(-2).addIndex(1).addIndex(2).qualifier("ST").build());
  EXPECT_TRUE(reference.semanticIndexTemplate().isNone());
  EXPECT_TRUE(FieldReference::fromIdentifier({"Ort_4", {1}, -2}).isField());
}

TEST(FieldReference, IsBuiltFromAnother) {
  const KeepsAll filter;
  const FieldReference inner =
      Builder().name("Ort_4").field(true).start(-1).addIndex(-1).addIndexRange(1, 3).outer(true).build();
  // The key and filter set before assignFrom() survive, since inner has neither. fixOpenLayers(7)
  // fills the open second layer but leaves the starting -1 and the range alone.
  const FieldReference fixed =
      Builder().semanticIndexText("A").filter(&filter).assignFrom(inner).fixOpenLayers(7).build();
  EXPECT_EQ(fixed.allLayers(), (std::vector<LayerSpec>{{-1, -1}, {7, 7}, {1, 3}}));
  EXPECT_TRUE(fixed.isField() && fixed.outer() && fixed.isRepeatable());
  EXPECT_EQ(fixed.semanticIndexTemplate(), SemanticIndexTemplate::fromText("A"));
  EXPECT_EQ(fixed.filter(), &filter);
  // layer() counts from behind the first layer, so 1 is the range and 2 is already out of bounds.
  EXPECT_EQ(fixed.layer(1), (LayerSpec{1, 3}));
  EXPECT_THROW(fixed.layer(2), std::out_of_range);
}

TEST(FieldReference, DiffersInAllButItsFilter) {
  // A lambda, so that each variant starts from a fresh builder and differs in one respect.
  const auto a = [] { return Builder().name("A").start(-2).addIndex(1); };
  const KeepsAll filter;
  const std::set<FieldReference> distinct = {
      FieldReference(),
      a().build(),
      a().addIndex(1).build(),
      a().field(true).build(),
      a().outer(true).build(),
      a().qualifier("ST").build(),
      a().semanticIndexText("A").build(),
      a().semanticIndexReference(a().build()).build(),
      a().build().withFilter(filter),  // like the second one
  };
  EXPECT_EQ(distinct.size(), 8u);
}

}  // namespace
}  // namespace ostralrules_54_0
