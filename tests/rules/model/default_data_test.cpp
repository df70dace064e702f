/*
 * Checks the default containers around a rule run: DatenImpl, which maps field identifiers to
 * values and writes their paths for messages, and ErgebnisFacade, which collects findings in the
 * order they were added.
 */
#include "rules/model/default_data.h"

#include <gtest/gtest.h>

#include "tests/rules/model/payload_support.h"

namespace ostralrules_54_0 {
namespace {

TEST(DatenImpl, KeepsTheFirstValueAndSortsByIdentifier) {
  DatenImpl daten;
  EXPECT_FALSE(daten.createIterator()->hasNext());
  daten.addWert(RtExternalIdentifier("/B", {2}, index::kNoContext), "zwei");
  daten.addWert(RtExternalIdentifier("/B", {1}, 5), "im Kontext");
  daten.addWert(RtExternalIdentifier("/B", {1}, index::kNoContext), "eins");
  daten.addWert(RtExternalIdentifier("/B", {1}, index::kNoContext), "zu spät");
  daten.addWert(RtExternalIdentifier("/A", {9}, 7), "A");

  // Entries sort by name, then context, then indices. The listing does not show the context, which
  // is why "/B 1" with context 5 follows "/B 2" without one.
  EXPECT_EQ(listing(daten), "/A 9=A; /B 1=eins; /B 2=zwei; /B 1=im Kontext");
  EXPECT_EQ(daten.getWert(RtExternalIdentifier("/B", {1}, 5)), "im Kontext");
  EXPECT_EQ(daten.getWert(RtExternalIdentifier("/B", {3}, 5)), "");
}

TEST(DatenImpl, NamesAFieldInMessages) {
  // With fewer indices than path segments, the first and last segment show the first index and the
  // one between stays empty: {4} gives A[4]/B[]/C[4]. Surplus indices are dropped.
  const struct {
    RtExternalIdentifier identifier;
    const char* pfad;
  } cases[] = {{{"/A/B/C", {1, 2, 3}, 5}, "/[5]/A[1]/B[2]/C[3]"},
               {{"A/B/C", {1, 2, 3}, index::kNoContext}, "/[]/A[1]/B[2]/C[3]"},
               {{"A/B/C", {4}, 5}, "/[5]/A[4]/B[]/C[4]"},
               {{"Feld", {7}, 5}, "/[5]/Feld[7]"},
               {{"Feld", {1, 2}, 5}, "/[5]/Feld[1]"},
               {{"A/B", {}, 5}, "/[5]/A[]/B[]"}};
  for (const auto& c : cases) EXPECT_EQ(DatenImpl().getFeldPfad(c.identifier), c.pfad);
}

TEST(ErgebnisFacade, CountsFindingsOfEveryKind) {
  ErgebnisFacade ergebnis;
  const RtExternalIdentifier ort("/A/Ort", {1, 2}, 3);
  ergebnis.addFehler("regel", "schluessel", ort, "text");
  ergebnis.addHinweis("", "", ort, "");
  ergebnis.addInfo("", "", ort, "");

  // Despite its name the count includes hints and infos: one of each kind makes 3.
  EXPECT_EQ(ergebnis.getFehlerAnzahl(), 3u);
  const std::vector<ErgebnisEintrag>& eintraege = ergebnis.getEintraege();
  EXPECT_EQ(eintraege[0].art, ErgebnisArt::fehler);
  EXPECT_EQ(eintraege[1].art, ErgebnisArt::hinweis);
  EXPECT_EQ(eintraege[2].art, ErgebnisArt::info);
  EXPECT_EQ(eintraege[0].regel, "regel");
  EXPECT_EQ(eintraege[0].fehlerSchluessel, "schluessel");
  EXPECT_EQ(eintraege[0].meldungstext, "text");
  EXPECT_EQ(eintraege[0].feldIdentifier, RtInternalIdentifier("/A/Ort", {1, 2}, 3));
}

}  // namespace
}  // namespace ostralrules_54_0
