// Rules of the forms that return in every Datenart. A call is a rule, for the section that is open:
//
//   pflicht(w, "Stund_029", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
//   pflicht(w, {"IBAN_nicht_angegeben", "eEing_531"}, "IBAN", "...");
//
// A list of rules stays in the order of the form that way, whatever form each rule has.
#pragma once

#include <initializer_list>
#include <string>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

// The group is there, but not this field.
void pflicht(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& feld, std::string meldung);

// The same, but a hint: a taxpayer may leave the field out.
void erwuenscht(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& feld,
                std::string meldung);

// The message lacks this field, also when its group is missing. In a group that can repeat one of them
// suffices.
void immerPflicht(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& feld,
                  std::string meldung);

// The group is there, but not all of these fields and groups within it. Findings name the first, which is a
// field, whatever is missing.
void mindestangaben(rulebook::Regelwerk& w, rulebook::Regelname regel,
                    std::initializer_list<const char*> angaben, std::string meldung);

// A sum is given, but it is not that of these values, of which every occurrence counts. Without any they add
// up to 0.
void falscheSumme(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& summe,
                  const std::string& werte, std::string meldung);

// The same, but silent without any value, which summeOhneWerte reports.
void falscheSummeDerWerte(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& summe,
                          const std::string& werte, std::string meldung);
void summeOhneWerte(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& summe,
                    const std::string& werte, std::string meldung);
void werteOhneSumme(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& summe,
                    const std::string& werte, std::string meldung);

}  // namespace ostralrules_54_0::datenarten
