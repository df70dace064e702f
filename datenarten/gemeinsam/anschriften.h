// What an address must hold, in whichever of its four forms it is given.
#pragma once

#include <string>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

// The keys of the rules, by their names without "HW_" and the prefix.
struct Anschriftenschluessel {
  const char* Strassenadresse_Inland_Mindestangaben;
  const char* Strassenadresse_Inland_ohne_Strasse_und_Hausnr;  // a hint
  const char* Strassenadresse_Ausland_Mindestangaben;
  const char* Strassenadresse_Ausland_ohne_Strasse_und_Hausnr;  // a hint
  const char* Postfachadresse_Inland_Mindestangaben;
  const char* Grosskundenadresse_Inland_Mindestangaben;
};

// `gruppe` is the path of the group that holds the forms. `praefix` stands before the names of the rules:
// "Stpfl_".
void anschriften(rulebook::Regelwerk& w, const std::string& gruppe, const std::string& praefix,
                 const Anschriftenschluessel& schluessel);

}  // namespace ostralrules_54_0::datenarten
