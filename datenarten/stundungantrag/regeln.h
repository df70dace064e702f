// The rules of the StundungAntrag, a file for each part of the form.
#pragma once

#include <string_view>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

// The kinds of deferral (StgArt), by their reasons.
inline constexpr std::string_view verrechnungsstundung = "1";  // refunds are expected, to be set off
inline constexpr std::string_view persoenlicheGruende = "2";
inline constexpr std::string_view sonstigeSachlicheGruende = "3";

void regeln(rulebook::Regelwerk& w);

void antragsteller(rulebook::Regelwerk& w);          // also what concerns the application as a whole
void personensteuern(rulebook::Regelwerk& w);        // taxes to be deferred: those of a person
void betriebsteuern(rulebook::Regelwerk& w);         // ... and those of a business
void erstattungsansprueche(rulebook::Regelwerk& w);  // refund claims to set off against them
void uebrigeErstattungen(rulebook::Regelwerk& w);    // ... for other levies than the four great taxes
void wirtschaftlicheVerhaeltnisse(rulebook::Regelwerk& w);
void betriebe(rulebook::Regelwerk& w);
void liquiditaetsplan(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten::stundungantrag
