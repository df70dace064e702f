/*
 * Binds rules to the sample outline and checks the outcome without reading a message. A Regel is
 * put together with wenn() and melde(), then the constructor of BoundRule looks up its names in
 * the Datenart; the tests examine the completed message text, the list of places the rule reads,
 * or the std::logic_error that refuses it. BoundRules does the same for a whole Regelwerk and
 * gathers the mistakes of its rules in one exception. The error texts are compared word for word,
 * so rewording one means changing its case here.
 */
#include "rules/rulebook/binding.h"

#include <gtest/gtest.h>

#include <functional>

#include "rules/rulebook/bound_rules.h"
#include "tests/rules/rulebook/vereinsmeldung.h"

namespace ostralrules_54_0::rulebook {
namespace {

const Datenart& datenart() {
  // Built once, on first use, and alive until the program ends, so the returned reference stays
  // valid for the tests that share it. Inside the function the name means this object, not the
  // function.
  static const Datenart datenart(kVereinsaufbau, 2);
  return datenart;
}

// Binding adds to a field's placeholder one entry for each level of its path: e where the
// occurrence being checked decides, 1 where there is no choice. /Abteilung/Kurs/Plaetze thus ends
// in @e@e@1, /Abteilung/Land in @e@1 and /Verein/Art in @1@1. A suffix such as .Wert or ->Beitrag
// stays behind these entries, and $#1$ is left as it is.
TEST(Binding, CompletesMessages) {
  Regel regel("/Abteilung/Kurs", "Regel", ErgebnisArt::fehler);
  regel.wenn(leer("Plaetze"))
      .melde("Plaetze", "$Land.Wert$, $#1$: '$Plaetze$' und '$/Verein/Art->Beitrag$'.");
  EXPECT_EQ(BoundRule(datenart(), regel).meldung(),
            "$Land@-2@e@1.Wert$, $#1$: '$Plaetze@-2@e@e@1$' und '$Art@-2@1@1->Beitrag$'.");
}

TEST(Binding, TellsWhatARuleReads) {
  // The plain names belong to the Posten being tried, while hier() reads the Kasse of the place
  // the rule checks. The list of reads keeps this apart by writing "hier Kasse" within the
  // brackets.
  const Bezug sollWieKasse =
      alle("/Verein/Posten/Soll")
          .mit(text("Kostenart") == "S" && zahl("Soll") == zahl(hier("/Verein/Kasse")));
  const struct {
    const char* abschnitt;
    const char* feld;
    Bedingung bedingung;
    // Places stand in the order in which the condition first mentions them, and a repeated one is
    // listed once: the second gefuellt("Art") adds nothing. Betrag and alle("Betrag") are
    // different reads, the second shown as /Verein/Konto[*]/Betrag. A name found further out comes
    // back with its full path, as Land does for a Kurs.
    const char* reads;
  } cases[] = {
      {"/Verein/Konto", "Betrag", vorhanden(".") && (leer("Betrag") || text("Name") == text("Bank")),
       "., Betrag, /Verein/Name, Bank"},
      {"/Verein/Konto", "Betrag", zahl("Betrag") > summe(alle("Betrag")), "Betrag, /Verein/Konto[*]/Betrag"},
      {"/Verein", "Art", gefuellt("Art") && spalte("Art", "Beitrag") == "frei" && gefuellt("Art"),
       "Art, Art->Beitrag"},
      {"/Verein", "Konto/Bank", fehlt(alle("Mannschaft")) && leer(mitSchluessel("Konto/Betrag", "West")),
       "/Verein/Mannschaft[*], /Verein/Konto[West]/Betrag"},
      {"/Abteilung/Kurs", "Name", gefuellt("Kasse/Stand") && text("Land") == "BE" && fehlt("/Verein"),
       "Kasse/Stand, /Abteilung/Land, /Verein"},
      {"/Abteilung/Kurs", "Name", doppelt("Name"), "/Abteilung/Kurs[*]/Name"},
      {"/Verein", "Name", einesGefuellt(sollWieKasse), "Posten[*]/Soll mit (Kostenart, Soll, hier Kasse)"},
  };
  for (const auto& c : cases) {
    Regel regel(c.abschnitt, "Regel", ErgebnisArt::fehler);
    regel.wenn(c.bedingung).melde(c.feld, "");
    EXPECT_EQ(BoundRule(datenart(), regel).readPlaces(datenart()), c.reads);
  }
}

// Slips that would otherwise show as a rule that never fires.
TEST(Binding, RefusesWhatLeadsNowhere) {
  const Bezug trikots = alle("Mannschaft/Spieler/Trikot");
  const Bezug geleitet = Bezug("Plaetze").mit(gefuellt("Leiter"));
  // The conditions are built here, outside the try below, so the mistakes in them must surface
  // when the rule is bound and not before. Many cases turn on one distinction: text(), zahl() and
  // istEines() need a single value and refuse alle(), while summe() and wiederholt() need several
  // and refuse a name without it. A plain name must also lead to one occurrence: Konto/Betrag seen
  // from /Verein/Name could mean more than one Konto and is refused.
  const struct {
    Bedingung bedingung;
    const char* meldung;
    const char* error;
    // Stands last because positional initialisation can leave out trailing members alone; cases
    // that name no section get this one.
    const char* abschnitt = "/Verein";
  } cases[] = {
      {leer("Nahme"), "", "unbekannter Name Nahme"},
      {text("Art") == "Sport", "", "Art kennt den Wert Sport nicht"},
      {istEines("Art", {"S", "T"}), "", "Art kennt den Wert T nicht"},
      {spalte("Art", "Beitrag") == "nein", "", "Art kennt den Wert nein nicht"},
      {spalte("Art", "Beitraege") == "frei", "", "Art hat keine Spalte Beitraege"},
      {leer("Konto/Betrag"), "",
       "meint ein bestimmtes Vorkommen von /Verein/Konto, aber /Verein/Name steht nicht darin"},
      {leer(hier("Name")), "", "hier() steht nicht in mit()"},
      {zeichen("Kennung", 0, 2) == "B", "", "vergleicht 2 Zeichen von Kennung mit B"},
      {einesGefuellt(trikots.mit(text("Bank") == "West")), "",
       "Bank steht nicht in /Verein/Mannschaft/Spieler, nach dem mit() fragt"},
      {leer(mitSchluessel("Mannschaft/Liga", "West")), "",
       "mitSchluessel() fragt nach /Verein/Mannschaft/Liga, das in keiner Gruppe mit Schluessel steht"},
      {leer(mitSchluessel("Posten/Soll", "Strom")), "",
       "/Verein/Posten/Kostenart kennt den Wert Strom nicht"},
      {doppelt("Name"), "", "doppelt() fragt nach Name, das nicht in der Gruppe steht, die sich wiederholt"},
      {doppelt(alle("Name")), "", "doppelt() vergleicht Name von selbst mit allen anderen"},
      {mehrAlsEines(alle("/Abteilung")), "",
       "ein Teil der Nachricht steht allein in vorhanden(), einesVorhanden() oder fehlt()"},
      {vorhanden(alle("Mannschaft")), "",
       "fragt, ob /Verein/Mannschaft so oft da ist, wie das Formular erlaubt: gemeint ist wohl, ob es eines "
       "gibt"},
      {teilweise(alle("Konto/Bank")), "",
       "fragt, ob /Verein/Konto/Bank so oft da ist, wie das Formular erlaubt: gemeint ist wohl, ob es eines "
       "gibt"},
      {einesGefuellt(geleitet), "", "mit() waehlt unter mehreren, aber Plaetze steht ohne alle()",
       "/Abteilung/Kurs"},
      {text(alle("Konto/Bank")) == "West", "", "fragt nach einem Wert, aber alle(Konto/Bank) meint mehrere"},
      {text("Name") == text(alle("Konto/Bank")), "",
       "fragt nach einem Wert, aber alle(Konto/Bank) meint mehrere"},
      {istEines(alle("Konto/Bank"), {"West"}), "",
       "fragt nach einem Wert, aber alle(Konto/Bank) meint mehrere"},
      {zahl(alle("Konto/Betrag")) > 3, "", "fragt nach einem Wert, aber alle(Konto/Betrag) meint mehrere"},
      {text("Verband") == "true", "", "Verband kennt den Wert true nicht"},
      {text("Mitglieder") == "0", "",
       "vergleicht Mitglieder als Text: fuer Zahlen und Daten gibt es zahl() und datum()"},
      {istEines("Gruendung", {"2025-01-01"}), "",
       "vergleicht Gruendung als Text: fuer Zahlen und Daten gibt es zahl() und datum()"},
      {datum("Kennung") < heute(), "", "Kennung ist kein Datum"},
      {keinWertAus("Mitglieder", {"7", "viele"}), "", "\"viele\" ist keine Zahl"},
      {einWertAus("Mitglieder", {""}), "", "\"\" ist keine Zahl"},
      {einWertAusser("Gruendung", {"17.03.1998"}), "",
       "vergleicht Gruendung als Text: fuer Zahlen und Daten gibt es zahl() und datum()"},
      {anzahlMit("Mitglieder", "7") > 0, "",
       "vergleicht Mitglieder als Text: fuer Zahlen und Daten gibt es zahl() und datum()"},
      {wiederholt("Mitglieder"), "", "fragt nach mehreren Werten, aber Mitglieder steht ohne alle()"},
      {summe("Mitglieder") > 3, "", "fragt nach mehreren Werten, aber Mitglieder steht ohne alle()"},
      {vorhanden(".") && einesGefuellt(alle("Kasse/Stand")), "",
       "alle(Kasse/Stand) meint alle Vorkommen von /Abteilung/Kurs, doch die Regel prueft jedes fuer sich",
       "/Abteilung/Kurs"},
      {wiederholt(alle("Rolle")), "",
       "alle(Rolle) reicht ueber alle Vorkommen von /Verein/Mannschaft: fuer jedes einzeln steht die Regel "
       "in dessen Abschnitt und beginnt mit vorhanden(\".\") &&, fuer alle zusammen im Abschnitt darueber",
       "/Verein/Mannschaft"},
      {fehlt("."), "", "fragt, ob das Vorkommen von /Abteilung/Kurs fehlt, das sie gerade prueft",
       "/Abteilung/Kurs"},
      {leer("/Verein/Mannschaft/Liga"), "",
       "meint ein bestimmtes Vorkommen von /Verein/Mannschaft, aber /Abteilung/Kurs/Name steht nicht darin",
       "/Abteilung/Kurs"},
      {leer("Name"), "Im Feld '$Nahme$'", "unbekannter Name Nahme"},
      {leer("Name"), "Es fehlt ein $Name.", "ein Platzhalter der Meldung hat kein Ende"},
      {leer("Name"), "Das $#2$. Konto", "die Meldung nennt eine unbekannte Ebene #2"},
      {leer("Name"), "$Bank$",
       "meint ein bestimmtes Vorkommen von /Verein/Konto, prueft aber /Abteilung/Kurs", "/Abteilung/Kurs"},
  };
  for (const auto& c : cases) {
    Regel regel(c.abschnitt, "Regel", ErgebnisArt::fehler);
    // Name is looked up from the section outward, so it is a valid field in each case:
    // /Abteilung/Kurs/Name for a Kurs, /Verein/Name for /Verein and for a Mannschaft. The error
    // can therefore come from the condition or the text, not from this field.
    regel.wenn(c.bedingung).melde("Name", c.meldung);
    try {
      BoundRule(datenart(), regel);
      // Reached when binding went through although it should have been refused. The failure is not
      // fatal, so the remaining cases still run.
      ADD_FAILURE() << c.error;
    } catch (const std::logic_error& error) {
      EXPECT_EQ(error.what(), std::string("Regel ") + c.abschnitt + "/Regel: " + c.error);
    }
  }
}

// Judged once for the message, a rule checks no occurrence unless one of its own names means one.
TEST(Binding, RefusesHereWhereNothingIsVisited) {
  // Liga belongs to the row that mit() tries, which leaves hier("Bank") as the one reference to
  // the checked Konto. With dokument() that is not enough to make the rule visit occurrences, so
  // hier() has nothing to refer to and binding throws. Putting vorhanden(".") in front names the
  // checked Konto, and the same condition can be bound.
  const Bedingung gleichnamig =
      einesGefuellt(alle("/Verein/Mannschaft/Liga").mit(text("Liga") == text(hier("Bank"))));
  const auto bind = [](const Bedingung& bedingung) {
    Regel regel("/Verein/Konto", "Regel", ErgebnisArt::fehler);
    return BoundRule(datenart(), regel.dokument().wenn(bedingung).melde("Bank", ""));
  };
  EXPECT_THROW(bind(gleichnamig), std::logic_error);
  EXPECT_EQ(bind(vorhanden(".") && gleichnamig).bounds()[2].end, 3);
}

// Key and text are null when a Datenart leaves them out of those of rules that several share.
TEST(Binding, TellsWhatIsWrongWithARule) {
  const char* const ausgelassen = nullptr;
  const struct {
    // Wrapped in a function so that conditions and rules are created inside the try. Comparing
    // zahl("Mitglieder") with "Kasse" gives an error that names no rule, unlike the mistakes
    // reported for /Verein/R.
    std::function<void(Regelwerk&)> write;
    const char* error;
  } cases[] = {
      {[&](Regelwerk& w) { w.fehler("Telefon_HW", ausgelassen); }, "Regel Telefon_HW hat keinen Schluessel"},
      {[&](Regelwerk& w) { w.fehler("R").wenn(leer("Name")).melde("Name", ausgelassen); },
       "Regel /Verein/R: die Meldung hat keinen Text"},
      {[](Regelwerk& w) { w.fehler("R").wenn(leer("Name")).wenn(leer("Art")).melde("Name", ""); },
       "Regel /Verein/R: zwei Bedingungen"},
      {[](Regelwerk& w) { w.fehler("R").wenn(zahl("Mitglieder") > "Kasse").melde("Name", ""); },
       "\"Kasse\" ist keine Zahl; ein Feld liest zahl(\"Kasse\")"},
      {[](Regelwerk& w) { w.fehler("R").wenn(leer("Name")); }, "Regel /Verein/R: keine Meldung"},
      {[](Regelwerk& w) { w.fehler("R").melde("Name", ""); }, "Regel /Verein/R: keine Bedingung"},
  };
  for (const auto& c : cases) {
    Regelwerk w(2);
    w.abschnitt("/Verein");
    try {
      c.write(w);
      BoundRules(datenart(), w);
      ADD_FAILURE() << c.error;
    } catch (const std::logic_error& error) {
      // Both sides are C strings, so EXPECT_EQ would compare their addresses instead of their
      // text.
      EXPECT_STREQ(error.what(), c.error);
    }
  }
}

// Binding goes on after a mistake: A and C are reported in the order of the book, separated by a
// line break, and the correct B between them leaves no trace. C fails because Konto is a group,
// and a message needs a field.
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
