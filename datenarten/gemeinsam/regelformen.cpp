/*
 * Each function adds one rule to the open section in the same three steps: fehler() or hinweis()
 * takes the name and key, wenn() the faulty case, melde() the field and the message. None of them
 * opens a section or returns the rule, so a caller cannot add to it afterwards.
 */
#include "datenarten/gemeinsam/regelformen.h"

#include <utility>
#include <vector>

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

void pflicht(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  w.fehler(std::move(regel)).wenn(vorhanden(".") && leer(feld)).melde(feld, std::move(meldung));
}

void erwuenscht(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  w.hinweis(std::move(regel)).wenn(vorhanden(".") && leer(feld)).melde(feld, std::move(meldung));
}

// Lacks the vorhanden(".") of pflicht() on purpose, and alle() spans every occurrence: one filled
// field keeps it silent.
void immerPflicht(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  w.fehler(std::move(regel)).dokument().wenn(leer(alle(feld))).melde(feld, std::move(meldung));
}

// `angaben` must not be empty, since its first entry is read for the finding.
void mindestangaben(Regelwerk& w, Regelname regel, std::initializer_list<const char*> angaben,
                    std::string meldung) {
  const std::vector<Bezug> bezuege(angaben.begin(), angaben.end());
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && einesLeer(bezuege))
      .melde(*angaben.begin(), std::move(meldung));
}

// A sum of 100 over 60 and 30 is reported, as 100 != 90. Without values a sum of 0 passes and 5
// does not. The parameter `summe` hides the function, hence rulebook::summe.
void falscheSumme(Regelwerk& w, Regelname regel, const std::string& summe, const std::string& werte,
                  std::string meldung) {
  w.fehler(std::move(regel))
      .wenn(gefuellt(summe) && zahl(summe) != rulebook::summe(alle(werte)))
      .melde(summe, std::move(meldung));
}

// Without values even a sum of 5 passes here.
void falscheSummeDerWerte(Regelwerk& w, Regelname regel, const std::string& summe, const std::string& werte,
                          std::string meldung) {
  w.fehler(std::move(regel))
      .wenn(gefuellt(summe) && einesGefuellt(alle(werte)) && zahl(summe) != rulebook::summe(alle(werte)))
      .melde(summe, std::move(meldung));
}

void summeOhneWerte(Regelwerk& w, Regelname regel, const std::string& summe, const std::string& werte,
                    std::string meldung) {
  w.fehler(std::move(regel)).wenn(gefuellt(summe) && leer(alle(werte))).melde(summe, std::move(meldung));
}

void werteOhneSumme(Regelwerk& w, Regelname regel, const std::string& summe, const std::string& werte,
                    std::string meldung) {
  w.fehler(std::move(regel)).wenn(leer(summe) && einesGefuellt(alle(werte))).melde(summe, std::move(meldung));
}

}  // namespace ostralrules_54_0::datenarten
