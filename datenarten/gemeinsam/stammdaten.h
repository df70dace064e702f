// The rules that all notices of changed master data have in common: who the taxpayer is, and who sends the
// notice in his place.
#pragma once

#include <string>

#include "datenarten/gemeinsam/anschriften.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

// The keys of the rules, by their names, and the messages that differ between the Datenarten.
struct Stammdatenregeln {
  const char* Ordnungsbegriff_fehlt;

  const char* Angabe_Person_A_fehlt;
  const char* Angabe_Person_A_fehlt_Meldung;
  const char* Angabe_Person_B_ohne_Person_A;
  const char* Person_B_zu_nicht_natuerlicher_Person_A;
  const char* Identifikationsnummer_identisch;

  const char* Person_A_IdNr_nicht_angegeben;
  const char* Person_A_nicht_natuerlich_aber_IdNr;
  const char* Person_A_Geburtsdatum_nicht_angegeben;
  const char* Person_A_nicht_natuerlich_aber_Geburtsdatum;
  const char* Person_A_nicht_natuerlich_aber_Titel;
  const char* Person_A_Name_nicht_angegeben;
  const char* Person_A_nicht_natuerlich_aber_Vorname;

  const char* Person_B_IdNr_nicht_angegeben;
  const char* Person_B_IdNr_nicht_angegeben_Meldung;
  const char* Person_B_Geburtsdatum_nicht_angegeben;
  const char* Person_B_Name_nicht_angegeben;
  const char* Person_B_Anrede_nicht_angegeben;

  const char* Abweichender_Absender_ohne_Name;
  const char* Abweichender_Absender_ohne_Adresse;
  const char* Abweichender_Absender_mehrere_Adressen;
  const char* Abweichender_Absender_Telefon_HW;
  Anschriftenschluessel absenderanschrift;
};

// `wurzel` is the path of the group that holds Ordnungsbegriff, Persoenliche_Daten and Abweichender_Absender.
void stammdaten(rulebook::Regelwerk& w, const std::string& wurzel, const Stammdatenregeln& regeln);

// Person A is a natural person when addressed as one, and not when it is a company or has no Anrede. An
// Anrede with a formal error is neither. For any section below the root.
rulebook::Bedingung natuerlichePerson();
rulebook::Bedingung nichtNatuerlichePerson();

}  // namespace ostralrules_54_0::datenarten
