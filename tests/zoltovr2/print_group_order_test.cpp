/*
 * Checks that orderIndexedGroups renumbers the occurrences of Einheit inside a block by their key
 * field Lage, in place and without losing values. Each Einheit carries its original position as
 * its Miete, so after the call readNumbers can tell where it went. The tests cover the numbering
 * rule for several key formats, the values and references that must move along, and the
 * identifiers of fields in numbered contexts.
 */
#include "zoltovr2/print/group_order.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "tests/zoltovr2/print_support.h"

namespace zolt::ovr2 {
namespace {

using namespace ostralrules_54_0;

// The sample Datenart, but the key of an Einheit has another format.
std::unique_ptr<MetaDatenartVZApp> makeDatenart(const FormatRecord& schluessel) {
  // A copy, so the shared sample table stays as it is for other tests.
  auto felder = sample::kFelder;
  // The record keeps the address of the format, so the format must outlive the Datenart; the
  // callers pass records of the sample. The name must exist in the table, as the result of the
  // search is used directly.
  std::ranges::find(felder, "Lage", &FieldRecord::uniqueName)->format = &schluessel;
  return sample::makeDatenart(sample::kDatenart, sample::kGruppen, felder);
}

// A Gebaeude whose Einheiten have these keys, none for an empty one. The Miete tells which was which.
void addEinheiten(OVRDaten& block, const std::string& gebaeude, const std::vector<std::string>& keys) {
  for (std::size_t i = 0; i < keys.size(); ++i) {
    const std::string einheit = gebaeude + "/Einheit[" + std::to_string(i + 1) + "]";
    // An Einheit without a key still exists through its Miete below.
    if (!keys[i].empty()) block.addWert(parseIdentifier(einheit + "/Lage"), keys[i]);
    block.addWert(parseIdentifier(einheit + "/Miete"), std::to_string(i));
  }
}

// The new number of each Einheit.
std::vector<Index> readNumbers(const OVRDaten& block, const std::string& gebaeude, std::size_t count) {
  // Starts at zero, which is no valid number, so a lost Einheit shows up as 0.
  std::vector<Index> numbers(count);
  // Searches beyond the count because numbers may have gaps: a single Einheit with the key OG1
  // gets number 3.
  for (Index number = 1; number < 100; ++number) {
    const std::string einheit = gebaeude + "/Einheit[" + std::to_string(number) + "]";
    const std::string miete = block.getWert(parseIdentifier(einheit + "/Miete"));
    if (!miete.empty()) numbers.at(std::stoul(miete)) = number;
  }
  return numbers;
}

TEST(GroupOrder, NumbersOccurrencesByTheirKeysAndLosesNone) {
  const auto enumeration = makeDatenart(sample::kLage);  // KG, EG (the default), OG1
  const auto text = makeDatenart(sample::kName);
  const auto number = makeDatenart(sample::kAnzahl);
  // For an enumeration the number is the place of the key in the list, gaps included. Repeated and
  // unknown keys come after the last place: EG, OG1, EG, EG become 2, 3, 4, 5, and Dach starts at
  // 4. A missing key counts as the default EG and gets 2.
  const struct {
    const MetaDatenartVZApp& meta;
    std::vector<std::string> keys;
    // Text and number keys are numbered from 1 without gaps in sorted order; equal keys keep their
    // sequence and missing ones go last. Numbers compare by value: 10, 9, 2 become 3, 2, 1,
    // whereas as text 10 would come first.
    std::vector<Index> numbers;
  } cases[] = {
      {*enumeration, {"OG1"}, {3}},
      {*enumeration, {"OG1", "KG"}, {3, 1}},
      {*enumeration, {"EG", "OG1", "EG", "EG"}, {2, 3, 4, 5}},
      {*enumeration, {"Dach", "KG", "Dach"}, {4, 1, 5}},
      {*enumeration, {"", "KG"}, {2, 1}},
      {*text, {"b.pdf", "a.pdf", "c.pdf"}, {2, 1, 3}},
      {*text, {"Beleg", "Beleg", "Anlage", "Zettel", "Beleg"}, {2, 3, 1, 5, 4}},
      {*text, {"", "b", "", "a"}, {3, 2, 4, 1}},
      {*number, {"10", "9", "2"}, {3, 2, 1}},
  };
  for (const auto& c : cases) {
    OVRDaten block;
    addEinheiten(block, "/Gebaeude", c.keys);
    for (int i = 0; i < 2; ++i) {  // printing again changes nothing
      orderIndexedGroups(block, c.meta);
      EXPECT_EQ(readNumbers(block, "/Gebaeude", c.keys.size()), c.numbers) << testing::PrintToString(c.keys);
    }
  }
}

TEST(GroupOrder, MovesAllOfAnOccurrenceWithinItsOuterGroup) {
  OVRDaten block;
  // OG1 moves from 1 to 3 and EG stays at 2. The second Gebaeude is numbered on its own, so its KG
  // and EG keep 1 and 2.
  addEinheiten(block, "/Gebaeude[1]", {"OG1", "EG"});
  addEinheiten(block, "/Gebaeude[2]", {"KG", "EG"});
  block.addWert(parseIdentifier("/Gebaeude[1]/Einheit[1]/Mieter[2]"), "Abel");
  block.addWert(parseIdentifier("/Gebaeude[1]/Anschaffung"), "01.07.1998");
  block.getRabeDaten().setReferenzId(parseIdentifier("/Gebaeude[1]/Einheit[1]/Miete"), "R1");
  block.getRabeDaten().setReferenzId(parseIdentifier("/Gebaeude[1]/Anschaffung"), "R2");
  // Taken before the call, so that a value overwritten or dropped while moving is noticed.
  const std::size_t count = block.getWerte().size();

  orderIndexedGroups(block, sample::datenart());
  EXPECT_EQ(block.getWerte().size(), count);
  EXPECT_EQ(readNumbers(block, "/Gebaeude[1]", 2), (std::vector<Index>{3, 2}));
  EXPECT_EQ(readNumbers(block, "/Gebaeude[2]", 2), (std::vector<Index>{1, 2}));
  EXPECT_EQ(block.getWert(parseIdentifier("/Gebaeude[1]/Einheit[3]/Mieter[2]")), "Abel");
  // Still two: the reference of the Miete has moved with it and left no copy under the old number.
  EXPECT_EQ(block.getRabeDaten().countReferenzIds(), 2u);
  EXPECT_EQ(block.getRabeDaten().getReferenzId(parseIdentifier("/Gebaeude[1]/Einheit[3]/Miete")), "R1");
  // Anschaffung belongs to the Gebaeude, not to an Einheit, so it stays where it was.
  EXPECT_EQ(block.getRabeDaten().getReferenzId(parseIdentifier("/Gebaeude[1]/Anschaffung")), "R2");
}

TEST(GroupOrder, GivesFieldsOfNumberedContextsTheirId) {
  auto felder = sample::kFelder;
  std::ranges::find(felder, "Anschaffung", &FieldRecord::uniqueName)->hierarchyLevel4UsbMapping = 0;
  std::ranges::find(felder, "Miete", &FieldRecord::uniqueName)->hierarchyLevel4UsbMapping = 0;
  std::ranges::find(felder, "Lage", &FieldRecord::uniqueName)->format = &sample::kAnzahl;
  const auto meta = sample::makeDatenart(sample::kDatenart, sample::kGruppen, felder);
  OVRDaten block;
  block.addWert(parseIdentifier("/Gebaeude[3]/Anschaffung"), "01.07.1998");
  addEinheiten(block, "/Gebaeude[3]", {"7"});

  orderIndexedGroups(block, *meta);
  // The last argument is 3, equal to the number of the Gebaeude, for the outer field, and 7, equal
  // to the key in Lage, for the inner one, while the single Einheit keeps index 1.
  EXPECT_EQ(block.getWert(OVRIdentifier("/Gebaeude/Anschaffung", {3, 1}, 3)), "01.07.1998");
  EXPECT_EQ(block.getWert(OVRIdentifier("/Gebaeude/Einheit/Miete", {3, 1, 1}, 7)), "0");
}

}  // namespace
}  // namespace zolt::ovr2
