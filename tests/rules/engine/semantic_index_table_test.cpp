/*
 * Registers key fields in a SemanticIndexTable and looks up which occurrence of a group has a
 * given key, within the outer occurrences named. Numeric keys are compared by value, others as
 * text. The table also gives the key fields that may be implied and remembers errors in keys. The
 * fixture uses groups and fields of its own, with a comma as decimal separator, so that the rules
 * can be seen apart from the sample.
 */
#include "rules/engine/semantic_index_table.h"

#include <gtest/gtest.h>

#include <array>

#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

// Each group has its key, the last one two.
constexpr std::array kGruppen = {
    ContainerRecord{.path = "/Jahr", .maxOccurs = 9},
    ContainerRecord{.path = "/Jahr/Posten", .maxOccurs = 9},
    ContainerRecord{.path = "/Ort", .maxOccurs = 9},
};
constexpr std::array kFelder = {
    FieldRecord{.uniqueName = "Zahl", .path = "/Jahr/Zahl", .format = &sample::kBetrag, .indexField = true},
    FieldRecord{
        .uniqueName = "Lage", .path = "/Jahr/Posten/Lage", .format = &sample::kLage, .indexField = true},
    FieldRecord{.uniqueName = "Plz", .path = "/Ort/Plz", .format = &sample::kAnzahl, .indexField = true},
    FieldRecord{.uniqueName = "Name", .path = "/Ort/Name", .format = &sample::kName, .indexField = true},
};

class SemanticIndexTableTest : public testing::Test {
 protected:
  void add(const char* name, IndexVector indices, const char* wert) {
    table.registerField({name, index::kNoContext, indices}, wert);
  }

  // The descriptor is a copy with another separator, made in place by the lambda. The model stands
  // before the table because the table is built from it.
  std::unique_ptr<MetaDatenartVZApp> model = sample::makeDatenart(
      [] {
        DatenartDescriptor datenart = sample::kDatenart;
        datenart.dezimaltrenner = ',';
        return datenart;
      }(),
      kGruppen, kFelder);
  SemanticIndexTable table{model->metaDataValidierung()};
};

// Leading zeros, trailing decimals and the sign of a zero make no difference: -007,50 is found as
// -7,5 and 0,00 as -0.
TEST_F(SemanticIndexTableTest, ComparesNumbersByValue) {
  const struct {
    const char* key;
    const char* same;
  } cases[] = {{"-007,50", "-7,5"}, {"0,00", "-0"}, {"100", "0100"}, {"12,00", "12"}, {"30,0", "030"}};
  Index jahr = 0;
  for (const auto& c : cases) {
    // Each key gets a Jahr of its own, so the index found also shows that no earlier key was hit.
    add("Zahl", {++jahr, 1}, c.key);
    EXPECT_EQ(table.indexForKey("/Jahr", {}, c.same), jahr) << c.same;
  }
  // The keys 100 and 12 begin with this digit, but only a whole value counts.
  EXPECT_EQ(table.indexForKey("/Jahr", {}, "1"), index::kKeyMissing);
}

TEST_F(SemanticIndexTableTest, ComparesAllElseAsItIsWritten) {
  // The leading zero is dropped when the key is kept, so 1 finds it below and 01 does not.
  add("Plz", {3, 1}, "01");
  add("Lage", {2, 4, 1}, "KG");
  add("Lage", {2, 5, 1}, "KG");  // the later one holds the key
  // Of two key fields nobody knows which is asked for: the key must be written as it is kept.
  EXPECT_EQ(table.indexForKey("/Ort", {}, "1"), 3);
  EXPECT_EQ(table.indexForKey("/Ort", {}, "01"), index::kKeyMissing);
  // The outer index 2 limits the search to that Jahr; under Jahr 1 the same key is missing.
  EXPECT_EQ(table.indexForKey("/Jahr/Posten", {2}, "KG"), 5);
  EXPECT_EQ(table.indexForKey("/Jahr/Posten", {1}, "KG"), index::kKeyMissing);
}

// Only Jahr 1 qualifies, with Posten 7 as its single one and no Lage. Jahr 2 has two Posten, so it
// stays open which is meant, and in Jahr 3 the key is already there.
TEST_F(SemanticIndexTableTest, ImpliesTheKeyOfASingleOccurrence) {
  add("/Jahr", {1}, "X");
  add("/Jahr", {2}, "X");
  add("/Jahr", {3}, "X");
  add("/Jahr/Posten", {1, 7}, "X");
  add("/Jahr/Posten", {2, 1}, "X");
  add("/Jahr/Posten", {2, 2}, "X");
  add("/Jahr/Posten", {3, 1}, "X");
  add("Lage", {3, 1, 1}, "KG");
  EXPECT_EQ(table.impliedKeyFields(),
            (std::vector<RtInternalIdentifier>{{"Lage", {1, 7, 1}, index::kNoContext}}));
  // The first call has handed the field out, and it is not given a second time.
  EXPECT_TRUE(table.impliedKeyFields().empty());
}

// The error is set at Posten 4 of Jahr 2 and also applies to Posten 5 beside it, as the position
// of the keyed group itself is ignored. Jahr 1 and the other key field Zahl stay unaffected.
TEST_F(SemanticIndexTableTest, KeepsErrorsByOuterOccurrence) {
  const IndexVector wrong{2, 4, 1}, beside{2, 5, 1}, elsewhere{1, 4, 1};
  table.markKeyFieldError({"Lage", index::kNoContext, wrong});
  EXPECT_TRUE(table.hasKeyFieldError({"Lage", index::kNoContext, beside}));
  EXPECT_FALSE(table.hasKeyFieldError({"Lage", index::kNoContext, elsewhere}));
  EXPECT_FALSE(table.hasKeyFieldError({"Zahl", index::kNoContext, beside}));
}

}  // namespace
}  // namespace ostralrules_54_0
