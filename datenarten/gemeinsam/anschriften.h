// What an address must hold, in whichever of its forms it is given.
//
// Each function is for one form; `gruppe` is the path of the group that holds the address. Of the rules
// `unvollstaendig` reports that the address lacks what it cannot do without, `ohneStrasse` is a hint that its
// street or house number is missing.
#pragma once

#include <string>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

void inlandsanschrift(rulebook::Regelwerk& w, const std::string& gruppe, rulebook::Regelname unvollstaendig,
                      rulebook::Regelname ohneStrasse);
void auslandsanschrift(rulebook::Regelwerk& w, const std::string& gruppe, rulebook::Regelname unvollstaendig,
                       rulebook::Regelname ohneStrasse);
void postfachanschrift(rulebook::Regelwerk& w, const std::string& gruppe, rulebook::Regelname unvollstaendig);
void grosskundenanschrift(rulebook::Regelwerk& w, const std::string& gruppe,
                          rulebook::Regelname unvollstaendig);

// The same for groups with the fields strAdr, auslAdr and postfAdr (gruppen.h). Wherever they stand, their
// rules have the same names and keys.
void strAdrRegeln(rulebook::Regelwerk& w, const std::string& gruppe);
void auslAdrRegeln(rulebook::Regelwerk& w, const std::string& gruppe);
void postfAdrRegeln(rulebook::Regelwerk& w, const std::string& gruppe);

// The keys of the rules, by their names without "HW_" and the prefix.
struct Anschriftenschluessel {
  const char* Strassenadresse_Inland_Mindestangaben;
  const char* Strassenadresse_Inland_ohne_Strasse_und_Hausnr;  // a hint
  const char* Strassenadresse_Ausland_Mindestangaben;
  const char* Strassenadresse_Ausland_ohne_Strasse_und_Hausnr;  // a hint
  const char* Postfachadresse_Inland_Mindestangaben;
  const char* Grosskundenadresse_Inland_Mindestangaben;
};

// All four forms, as notices of changed master data have them. `gruppe` is the path of the group that holds
// the forms. `praefix` stands before the names of the rules: "Stpfl_".
void anschriften(rulebook::Regelwerk& w, const std::string& gruppe, const std::string& praefix,
                 const Anschriftenschluessel& schluessel);

}  // namespace ostralrules_54_0::datenarten
