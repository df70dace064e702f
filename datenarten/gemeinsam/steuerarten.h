// What rules ask of the taxes that a form names in its field Steuerart, and of the year and period with them.
#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

// At least two different ones of these values are given:
//
//   verschiedeneAus(alle("Steuerart"), {"0030", "0031", "0610"})
rulebook::Bedingung verschiedeneAus(const rulebook::Bezug& felder, rulebook::Werte werte);

// A year is given, but none from `von` to `bis`, which count from the current one: -3, +1.
rulebook::Bedingung jahrAusserhalb(const rulebook::Bezug& feld, int von, int bis);

// The keys of the rules, by their names.
struct Zeitraumschluessel {
  const char* Steuerart_Zeitraum_BedingtesPflichtfeld;
  const char* Steuerart_Zeitraum_Invers;
};

// Whether the Zeitraum must or must not be given is told by the column Zeitraum_Pflicht of each Steuerart.
// For the section that is open, which holds the Steuerart.
void zeitraumJeSteuerart(rulebook::Regelwerk& w, const Zeitraumschluessel& schluessel);

}  // namespace ostralrules_54_0::datenarten
