// The rules on the persons that applications and messages to the tax office name: the taxpayer, the spouse
// and the Uebermittler who sends them in his place. Each has an address in one of four forms. gruppen.h has
// the fields of all their groups:
//
//   {"/Nachricht/Ehegatte", ehegatte},
//   {"Telefon", telefonnummer()},
//   {"Email", email(128)},
//   {"/Nachricht/Ehegatte/Adresse"},
//   {"/Nachricht/Ehegatte/Adresse/StrAdrInl", strAdrInl},
#pragma once

#include <string>

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

// The keys of the rules on one address, by their names.
struct Adressregeln {
  const char* StrAdr_vollstaendig;
  const char* StrAdr_Hinweis_Str_HausNr;
  const char* StrAdrAusl_vollstaendig;  // of the taxpayer: AuslAdr_vollstaendig
  const char* AuslAdr_Hinweis_Str_HausNr;
  const char* PostfAdr_vollstaendig;
  const char* GKAdrInl_vollstaendig;
};

// The keys of all rules, by their names.
struct Personenregeln {
  const char* Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen;
  const char* Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen;

  const char* Stpfl_Anschrift_muss_angeben_werden;
  const char* Name_Pflichtfeld;
  const char* SteuerpflichtigerTyp_Pflichtfeld;
  const char* Stpfl_Anschrift_mehr_als_einmal_angegeben;
  const char* Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen;
  const char* Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen;
  const char* Steuerpflichtiger_Telefon_HW;
  Adressregeln steuerpflichtiger;

  const char* Angaben_Ehegatte_aber_keine_Anschrift;
  const char* Ehegatte_Anschrift_mehr_als_einmal_angegeben;
  const char* Ehegatte_Telefon_HW;
  Adressregeln ehegatte;

  const char* Uebermittler_Angaben_aber_keine_Anschrift;
  bool Uebermittler_Angaben_aber_keine_Anschrift_dokument;  // see Regel::dokument
  bool leereAdresseDesUebermittlersGenuegt = false;         // that rule accepts any group "Adresse"
  const char* Angaben_Uebermittler_aber_kein_Name;
  // One of the two: not all forms write it with the same number of t.
  const char* Uebermitler_Anschrift_mehr_als_einmal_angegeben = nullptr;
  const char* Uebermittler_Anschrift_mehr_als_einmal_angegeben = nullptr;
  const char* Uebermittler_Telefon_HW;
  Adressregeln uebermittler;
};

// `wurzel` is the path of the group that holds the persons. The first two rules belong to that group itself:
// call this before you write others for it.
void personen(rulebook::Regelwerk& w, const std::string& wurzel, const Personenregeln& regeln);

// The rule Identifikationsnummer_identisch, for the section that is open. It stands apart from personen(),
// since some forms have rules of their own before it. `personA` and `personB` are the fields to compare;
// findings name the first.
void gleicheIdentifikationsnummer(rulebook::Regelwerk& w, const char* schluessel, const std::string& personA,
                                  const std::string& personB);

}  // namespace ostralrules_54_0::datenarten
