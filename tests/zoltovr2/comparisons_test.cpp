/*
 * Runs CheckSammeldaten with two comparisons on deliveries that grow from no block to four, and
 * CompareBundesland alone on pairs of recipients. The step compares the first block with each
 * later one and stops at the first difference, whose code it returns. The exact log lines show
 * which pairs were compared.
 */
#include "zoltovr2/steps/comparisons.h"

#include <gtest/gtest.h>

#include "tests/zoltovr2/checked_delivery.h"

namespace zolt::ovr2 {
namespace {

using Lines = std::vector<std::string>;

constexpr std::int32_t kLaender = 610001867;
constexpr std::int32_t kVersionen = 610001866;

// The step owns the list and the list its comparisons. The code given to a comparison is the one
// it returns for a difference.
CheckSammeldaten makeStep() {
  auto comparisons = std::make_unique<NutzdatenComparisons>("Vergleich");
  comparisons->add(std::make_unique<CompareBundesland>(kLaender));
  comparisons->add(std::make_unique<CompareContent>("NutzdatenHeader/@version",
                                                    &OVRDaten::getNutzdatenHeaderVersion, kVersionen));
  return CheckSammeldaten(std::move(comparisons));
}

TEST(CheckSammeldaten, ComparesTheFirstBlockWithEachOther) {
  CheckSammeldaten step = makeStep();
  CheckedDelivery delivery;
  EXPECT_EQ(delivery.run(step), 610001032);

  // A single block has no partner, so the log has only the lines that frame the step.
  delivery.addBlock().setNutzdatenHeaderVersion("11");
  EXPECT_EQ(delivery.run(step), 0);
  EXPECT_EQ(delivery.log.lines,
            (Lines{"1 Beginne Sammeldaten-Checks", "1 Beende Sammeldaten-Checks, Rueckgabe: ZOLT_OK"}));

  // The versions are now 11, 11, 12 and 13. The third block differs, so the fourth is not compared
  // any more.
  for (const char* version : {"11", "12", "13"}) delivery.addBlock().setNutzdatenHeaderVersion(version);
  // Index 2 here is "Nutzdatenblock 3" in the log, which counts from 1.
  getNutzdatenListe(delivery.input)->at(2).setNutzdatenTicket("T3");
  EXPECT_EQ(delivery.run(step), kVersionen);
  EXPECT_EQ(
      delivery.log.lines,
      (Lines{"1 Beginne Sammeldaten-Checks", "1 Beginne Vergleich", "1 Beende Vergleich, Ergebnis: ZOLT_OK",
             "1 Beginne Vergleich",
             "4 Die angegebenen Werte \"11\" und: \"12\" in NutzdatenHeader/@version sind nicht einheitlich",
             "1 Beende Vergleich, Ergebnis: ZOLT_GLOBAL_NUTZDATENHEADERVERSIONEN_UNEINHEITLICH",
             "4 Nutzdatenblock 3 (Ticket \"T3\") passt nicht zum ersten",
             "1 Beende Sammeldaten-Checks, Rueckgabe: "
             "ZOLT_GLOBAL_NUTZDATENHEADERVERSIONEN_UNEINHEITLICH"}));

  // No list at all gives another code than the empty list above.
  delivery.input.setNutzdaten(nullptr);
  EXPECT_EQ(delivery.run(step), 610001017);
  EXPECT_EQ(step.isA("class zolt::ovr2::CheckSammeldaten"), 1U);
  // The step also answers for the comparisons it holds.
  EXPECT_EQ(step.isA("class zolt::ovr2::CompareContent"), 1U);
}

TEST(CompareBundesland, FindsRecipientsInDifferentLaender) {
  // White space and a leading zero don't matter, and a number can be compared with a letter code:
  // 9101 goes with BY. The id is case-sensitive: 9101 and 9198 agree under F but not under f. A
  // recipient that is not numeric is logged but doesn't fail the comparison.
  const struct {
    const char* idA;
    const char* empfaengerA;
    const char* idB;
    const char* empfaengerB;
    std::int32_t code;
    const char* line;
  } cases[] = {
      {"F", "9101", "F", "9298", 0, ""},
      {"F", "\n9101", " F", " 9198 ", 0, ""},
      {"F", "9101", "L", " BY", 0, ""},
      {"F", "2645", "F", "02645", 0, ""},
      {"F", "9101", "F", "3201", kLaender,
       "4 Die angegebenen Werte \"9101\" und: \"3201\" im Empfaenger gehoeren nicht zum selben Bundesland"},
      {"f", "9101", "f", "9198", kLaender,
       "4 Die angegebenen Werte \"9101\" und: \"9198\" im Empfaenger gehoeren nicht zum selben Bundesland"},
      {"F", "9101", "F", "ab12", 0,
       "4 Ein angegebender Empfaenger ist nicht numerisch (9101\" oder: \"ab12)"},
  };
  CompareBundesland comparison(kLaender);
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    const OVRDaten& a = delivery.addBlockFor(c.idA, c.empfaengerA);
    const OVRDaten& b = delivery.addBlockFor(c.idB, c.empfaengerB);
    // The comparison gets no host here, only the tax offices.
    EXPECT_EQ(comparison.process({nullptr, &delivery.taxOffices}, a, b), c.code) << c.empfaengerB;
    EXPECT_EQ(delivery.log.lines, *c.line ? Lines{c.line} : Lines{});
  }
}

}  // namespace
}  // namespace zolt::ovr2
