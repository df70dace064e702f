/*
 * Pins down how identifiers get their indices, how they are ordered as keys, and how they are
 * turned into text.
 */
#include "zoltovr2/payload/identifier.h"

#include <gtest/gtest.h>

#include <limits>
#include <stdexcept>

namespace zolt::ovr2 {
namespace {

TEST(OVRIdentifier, NeedsAnIndex) {
  EXPECT_THROW(OVRIdentifier("/A", IndexVector{}), std::invalid_argument);
  // With true the identifier gets one index for each of the three levels of this path, with false
  // it gets two.
  EXPECT_EQ(OVRIdentifier("/Stundung/Ordnungsbegriff/Steuernummer", true).getIndices(),
            IndexVector({1, 1, 1}));
  EXPECT_EQ(OVRIdentifier("/Stundung/Ordnungsbegriff/Steuernummer", false).getIndices(), IndexVector({1, 1}));
}

TEST(OVRIdentifier, IsOrderedByNameThenIdThenIndices) {
  // No id sorts before id 0, and a longer index list after its own beginning. /A/B precedes /A0
  // because the slash has the smaller code, and the last name shows that bytes above 127 must
  // compare as unsigned.
  const OVRIdentifier ascending[] = {{"/A", {1}},    {"/A", {1, 1}},  {"/A", {2}},
                                     {"/A", {1}, 0}, {"/A", {1}, 1},  {"/A/B", {1}},
                                     {"/A0", {1}},   {"/B", {1}, -3}, {"/\xC3\x84", {1}}};
  const IdentifierLess less;
  for (const OVRIdentifier& a : ascending)
    for (const OVRIdentifier& b : ascending)
      EXPECT_EQ(less(a, b), &a < &b) << getKurzPfad(a) << " " << getKurzPfad(b);
}

TEST(OVRIdentifier, IsShownAsPathWithOccurrences) {
  // The texts show the first and last index: {1, 1, 3} on two levels gives 1 and 3, and a level
  // between them without an index gets a star. A single index serves as both, so {4} becomes 4.4.
  const struct {
    OVRIdentifier identifier;
    const char* indexPfad;
    const char* kurzPfad;
  } cases[] = {
      {{"/A/B", {1, 2}}, "/A[1]/B[2]", "B/1.2"},
      {{"/A/B", {1, 1, 3}}, "/A[1]/B[3]", "B/1.3"},
      {{"/Nutzdaten/Person/Name", {1, 2}}, "/Nutzdaten[1]/Person[*]/Name[2]", "Name/1.2"},
      {{"/A/B", {-5, -1}, 7}, "/A[0]/B[-1]", "B/-5.-1@7"},
      {{"x/A", {4}, std::numeric_limits<Index>::min()}, "/A[4]", "A/4.4@-2"},
      {{"Steuernummer", {1}}, "", "Steuernummer/1.1"},
      {{"Steuernummer", true}, "", "Steuernummer/*.*"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(getIndexPfad(c.identifier), c.indexPfad);
    EXPECT_EQ(getKurzPfad(c.identifier), c.kurzPfad);
  }
}

TEST(OVRIdentifier, KnowsTheFirstLevelOfItsName) {
  EXPECT_EQ(getErstesElement("/Anhaenge/Anhang/Dateiname"), "Anhaenge");
  for (const char* name : {"", "/", "/Anhaenge", "Anhaenge"}) EXPECT_EQ(getErstesElement(name), "") << name;
}

}  // namespace
}  // namespace zolt::ovr2
