// Rules on a single levy that are the same for levies to be deferred and for refund claims. A call is a rule,
// for the section that is open: a group with AbgabeArt and, as far as the rule asks for them, Jahr, Zeitraum
// and Stichtag.
//
//   pflichtBei(w, "Stund_027", "Stichtag", {"0000018", "0000023"}, "Bitte geben Sie einen Stichtag an.");
//
// `steuernummer` is the field whose first digits tell the Land: that of the application,
// "Ordnungsbegriff/Steuernummer", or that of the refund claim, "Steuernummer".
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

// One of these levies, but not this field.
void pflichtBei(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& feld,
                rulebook::Werte abgabearten, std::string meldung);

// --- Year and key date

void jahrZuSpaet(rulebook::Regelwerk& w, rulebook::Regelname regel);
void stichtagInZukunft(rulebook::Regelwerk& w, rulebook::Regelname regel, std::string meldung);
void jahrOderStichtag(rulebook::Regelwerk& w, rulebook::Regelname regel);  // not both
void grunderwerbsteuerOhneZeit(rulebook::Regelwerk& w, rulebook::Regelname regel);
// One of these levies, and a key date all the same.
void ohneStichtag(rulebook::Regelwerk& w, rulebook::Regelname regel, rulebook::Werte abgabearten);

// --- Levies that only some Länder have

// Church taxes: ten rules in a row.
void kirchensteuern(rulebook::Regelwerk& w, const std::array<const char*, 10>& regeln,
                    const std::string& steuernummer, const std::string& meldung);
void grundsteuerNurInStadtstaaten(rulebook::Regelwerk& w, rulebook::Regelname regel,
                                  const std::string& steuernummer);  // also taxes on dogs and second homes
void gewerbesteuerNurInStadtstaaten(rulebook::Regelwerk& w, rulebook::Regelname regel,
                                    const std::string& steuernummer);  // also taxes on tourists and amusement

// --- Periods

// One of these levies, for a period that it does not have. `unzulaessig` asks for the Land and the Zeitraum.
void zeitraum(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& steuernummer,
              rulebook::Werte abgabearten, const rulebook::Bedingung& unzulaessig, std::string meldung);

void grundsteuerBremen(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& steuernummer);
void grundsteuerBerlinHamburg(rulebook::Regelwerk& w, rulebook::Regelname regel,
                              const std::string& steuernummer);
void hundesteuerBremen(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& steuernummer);
void zweitwohnungsteuer(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& steuernummer);
void gewerbesteuerHamburg(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& steuernummer);
void kulturtaxeHamburg(rulebook::Regelwerk& w, rulebook::Regelname regel, const std::string& steuernummer);

void verspaetungszuschlagNurFuerJahr(rulebook::Regelwerk& w, rulebook::Regelname regel,
                                     std::string_view abgabeart);
void verspaetungszuschlagUmsatzsteuer(rulebook::Regelwerk& w, rulebook::Regelname regel);
void zinsenUmsatzsteuer(rulebook::Regelwerk& w, rulebook::Regelname regel);
void zinsenEinkommensteuer(rulebook::Regelwerk& w, rulebook::Regelname regel);

}  // namespace ostralrules_54_0::datenarten::stundungantrag
