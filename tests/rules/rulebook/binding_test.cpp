#include "rules/rulebook/binding.h"

#include <gtest/gtest.h>

#include "rules/rulebook/bound_rules.h"
#include "tests/rules/rulebook/vereinsmeldung.h"

namespace ostralrules_54_0::rulebook {
namespace {

const Datenart& datenart() {
  static const Datenart datenart(kVereinsaufbau, 2);
  return datenart;
}

TEST(Binding, CompletesMessages) {
  Regel regel("/Abteilung/Kurs", "Regel", "1", ErgebnisArt::fehler);
  regel.wenn(leer("Plaetze"))
      .melde("Plaetze", "$Land.Wert$, $#1$: '$Plaetze$' und '$/Verein/Art->Beitrag$'.");
  EXPECT_EQ(BoundRule(datenart(), regel).meldung(),
            "$Land@-2@e@1.Wert$, $#1$: '$Plaetze@-2@e@e@1$' und '$Art@-2@1@1->Beitrag$'.");
}

// Slips that would otherwise show as a rule that never fires.
TEST(Binding, RefusesWhatLeadsNowhere) {
  const struct {
    Bedingung bedingung;
    const char* meldung;
    const char* error;
  } cases[] = {
      {leer("Nahme"), "", "unbekannter Name Nahme"},
      {text("Art") == "Sport", "", "Art kennt den Wert Sport nicht"},
      {istEines("Art", {"S", "T"}), "", "Art kennt den Wert T nicht"},
      {spalte("Art", "Beitrag") == "nein", "", "Art kennt den Wert nein nicht"},
      {spalte("Art", "Beitraege") == "frei", "", "Art hat keine Spalte Beitraege"},
      {leer("Konto/Betrag"), "",
       "meint ein bestimmtes Vorkommen von /Verein/Konto, aber /Verein/Name steht nicht darin"},
      {leer(hier("Name")), "", "hier() steht nicht in mit()"},
      {einesVorhanden(alle("/Abteilung")), "",
       "ein Teil der Nachricht steht allein in vorhanden() oder fehlt()"},
      {leer("Name"), "Im Feld '$Nahme$'", "unbekannter Name Nahme"},
      {leer("Name"), "Es fehlt ein $Name.", "ein Platzhalter der Meldung hat kein Ende"},
      {leer("Name"), "Das $#2$. Konto", "die Meldung nennt eine unbekannte Ebene #2"},
  };
  for (const auto& c : cases) {
    Regel regel("/Verein", "Regel", "1", ErgebnisArt::fehler);
    regel.wenn(c.bedingung).melde("Name", c.meldung);
    try {
      BoundRule(datenart(), regel);
      ADD_FAILURE() << c.error;
    } catch (const std::logic_error& error) {
      EXPECT_EQ(error.what(), std::string("Regel /Verein/Regel: ") + c.error);
    }
  }
}

TEST(Binding, NamesAllMistakesOfARuleBook) {
  Regelwerk w(2);
  w.abschnitt("/Verein");
  w.fehler("A", "1").wenn(leer("Nahme")).melde("Name", "");
  w.fehler("B", "2").wenn(leer("Name")).melde("Name", "");
  w.fehler("C", "3").wenn(leer("Name")).melde("Konto", "");
  try {
    BoundRules(datenart(), w);
    ADD_FAILURE();
  } catch (const std::logic_error& error) {
    EXPECT_STREQ(error.what(),
                 "Regel /Verein/A: unbekannter Name Nahme\nRegel /Verein/C: Konto ist kein Feld");
  }
}

}  // namespace
}  // namespace ostralrules_54_0::rulebook
