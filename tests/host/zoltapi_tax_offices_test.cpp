/*
 * Checks the tax office data behind ProcessContext: how a Land groups the digits of a 13-digit
 * Steuernummer, whether the known offices have complete data, and which factors Berlin uses.
 * display() rebuilds the written form from a SteuernummerFormat, so the first test covers lengths
 * and separators together. Formats and procedures come back as plain pointers that the caller
 * owns, hence the unique_ptr around them.
 */
#include "host/zoltapi/tax_offices.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

namespace zolt::host {
namespace {

using plugin2::iface::Pruefziffernverfahren;
using plugin2::iface::SteuernummerFormat;

// The first group ends at index 3, and index 4 is skipped. For 2861010234564 the lengths 2, 3 and
// 4 take 61 from index 2, 102 from index 5 and 3456 from index 8, then the last digit 4 follows. A
// first group of 3 starts at index 1 and shares a digit with the Land: 9143012345677 begins with
// 143.
std::string display(const std::string& nummer) {
  ProcessContext taxOffices;
  const std::unique_ptr<const SteuernummerFormat> f(
      taxOffices.getSteuernummerDefinition(std::stoi(nummer.substr(0, 2))));
  return f->textVorGruppe1 + nummer.substr(4 - f->laengeGruppe1, f->laengeGruppe1) + f->textVorGruppe2 +
         nummer.substr(5, f->laengeGruppe2) + f->textVorGruppe3 +
         nummer.substr(5 + f->laengeGruppe2, f->laengeGruppe3) + f->textVorPruefziffer + nummer.back();
}

TEST(TaxOffices, LaenderWriteTheirNumbersDifferently) {
  EXPECT_EQ(display("2861010234564"), "61102/34564");
  EXPECT_EQ(display("9143012345677"), "143/123/45677");
  EXPECT_EQ(display("2217022213579"), "17/222/13579");
  EXPECT_EQ(display("2645034524689"), "045/345/24689");
  EXPECT_EQ(display("5205057811240"), "205/5781/1240");
}

// A check would end with an exception for a known tax office without complete data.
TEST(TaxOffices, EveryKnownTaxOfficeHasFormatAndProcedure) {
  ProcessContext taxOffices;
  int known = 0;
  for (int finanzamt = -1; finanzamt <= 10100; ++finanzamt) {
    if (!taxOffices.checkBundesfinanzamtsnummer(finanzamt)) continue;
    ++known;
    const int land = finanzamt / 100;
    const std::unique_ptr<const SteuernummerFormat> format(taxOffices.getSteuernummerDefinition(land));
    const std::unique_ptr<const Pruefziffernverfahren> verfahren(
        taxOffices.getPruefziffernverfahren(land, finanzamt, -1));
    ASSERT_TRUE(format && verfahren) << finanzamt;
    // The groups have to end right before index 12, where the check digit stands.
    EXPECT_EQ(5 + format->laengeGruppe2 + format->laengeGruppe3, 12U) << finanzamt;
    EXPECT_EQ(verfahren->faktoren.size(), 12U) << finanzamt;
    EXPECT_FALSE(taxOffices.getLandZuFinanzamt(land).empty()) << finanzamt;
  }
  EXPECT_EQ(known, 1900);
  EXPECT_EQ(taxOffices.getLandZuFinanzamt(92), "BY");
  EXPECT_EQ(taxOffices.getLandZuFinanzamt(0), "");
  EXPECT_EQ(taxOffices.getSteuernummerDefinition(99), nullptr);
}

TEST(TaxOffices, BerlinChoosesFactorsByDistrict) {
  // Neighbours such as 200 and 201 or 693 and 694 of office 1113 pin down where the choice
  // changes.
  const struct {
    int finanzamt, bezirk;
    bool ohneAmt;
  } cases[] = {{1127, 1, true},    {1127, 500, true},  {1128, 1, false},   {1113, 200, true},
               {1113, 201, false}, {1113, 693, false}, {1113, 694, true},  {1116, 29, false},
               {1116, 30, true},   {1116, 874, true},  {1116, 875, false}, {1116, 900, true},
               {1119, 639, false}, {1119, 640, true},  {1119, 680, false}, {1119, 682, true},
               {1119, 684, false}, {1119, 685, true}};
  ProcessContext taxOffices;
  for (const auto& c : cases) {
    const std::unique_ptr<const Pruefziffernverfahren> verfahren(
        taxOffices.getPruefziffernverfahren(11, c.finanzamt, c.bezirk));
    EXPECT_EQ(verfahren->faktoren[2] == 0, c.ohneAmt) << c.finanzamt << ' ' << c.bezirk;
  }
}

}  // namespace
}  // namespace zolt::host
