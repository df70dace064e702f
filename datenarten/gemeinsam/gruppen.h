// Groups that the forms of several Datenarten share, as lists of their fields:
//
//   {"/AenderungAdresse/Abweichender_Absender/Kontakt", kontakt},
#pragma once

#include <array>

#include "datenarten/gemeinsam/formate.h"
#include "rules/rulebook/datenart.h"

namespace ostralrules_54_0::datenarten {

template <std::size_t N>
using Felder = std::array<rulebook::Zeile, N>;

constexpr Felder<6> person(const FormatRecord& anrede) {
  return {{{"Identifikationsnummer", identifikationsnummer},
           {"Anrede", anrede},
           {"Titel", zeichenkette(25)},
           {"Vorname", zeichenkette(25)},
           {"Name", zeichenkette(25)},
           {"Geburtsdatum", tagesdatum}}};
}

inline constexpr Felder<6> abweichenderAbsender{{{"Bezeichnung", zeichenkette(50)},
                                                 {"Titel", zeichenkette(30)},
                                                 {"Vorname", zeichenkette(72)},
                                                 {"Namensvorsatz", zeichenkette(25)},
                                                 {"Name", zeichenkette(72)},
                                                 {"Namenszusatz", zeichenkette(60)}}};

inline constexpr Felder<2> kontakt{{{"Telefon", telefon}, {"Email", email(999)}}};

constexpr Felder<6> strassenadresseInland(const FormatRecord& hausnummer) {
  return {{{"Strasse", zeichenkette(25)},
           {"Hausnummer", hausnummer},
           {"Hausnummerzusatz", zeichenkette(6)},
           {"Anschriftenzusatz", zeichenkette(25)},
           {"Postleitzahl", postleitzahl},
           {"Ort", zeichenkette(24)}}};
}

constexpr Felder<7> strassenadresseAusland(const FormatRecord& hausnummer, const FormatRecord& land) {
  return {{{"Strasse", zeichenkette(25)},
           {"Hausnummer", hausnummer},
           {"Hausnummerzusatz", zeichenkette(6)},
           {"Anschriftenzusatz", zeichenkette(25)},
           {"Postleitzahl", zeichenkette(12)},
           {"Ort", zeichenkette(24)},
           {"Land", land}}};
}

inline constexpr Felder<3> postfachadresseInland{
    {{"Postfach", postfach}, {"Postleitzahl", postleitzahl}, {"Ort", zeichenkette(24)}}};

inline constexpr Felder<2> grosskundenadresseInland{
    {{"Postleitzahl", postleitzahl}, {"Ort", zeichenkette(24)}}};

}  // namespace ostralrules_54_0::datenarten
