// By which number the tax office knows a case: a tax number or, for property tax in most Länder, a file
// number (Aktenzeichen).
#pragma once

#include "rules/base/meta_keys.h"
#include "rules/formats/format_records.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

inline constexpr FormatRecord aktenzeichen =
    VordefiniertFormatRecord{.typ = feldtyp::EinheitswertAktenzeichen, .feldLaenge = {13, 19}};

// The keys of the rules, by their names.
struct Ordnungsbegriffschluessel {
  const char* Ordnungskriterium_erforderlich;
  const char* Nicht_Unterstuetzte_Laender_Aktenzeichen;
  const char* Nicht_Unterstuetzte_Laender_Steuernummer_GrSt = nullptr;  // only of forms with a Steuerart
};

// For the section that is open, which holds Steuernummer and Aktenzeichen.
void ordnungsbegriff(rulebook::Regelwerk& w, const Ordnungsbegriffschluessel& schluessel);

}  // namespace ostralrules_54_0::datenarten
