// Groups that the forms of several Datenarten share, as lists of their fields:
//
//   {"/AenderungAdresse/Abweichender_Absender/Kontakt", kontakt},
#pragma once

#include <array>
#include <stdexcept>
#include <string_view>

#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/laender.h"
#include "rules/rulebook/datenart.h"

namespace ostralrules_54_0::datenarten {

template <std::size_t N>
using Felder = std::array<rulebook::Zeile, N>;

// --- Notices of changed master data

constexpr Felder<6> person(const FormatRecord& anrede) {
  return {{{"Identifikationsnummer", identifikationsnummer},
           {"Anrede", anrede},
           {"Titel", zeichenkette(25)},
           {"Vorname", zeichenkette(25)},
           {"Name", zeichenkette(25)},
           {"Geburtsdatum", tagesdatum}}};
}

// Whoever is named without an identification number, above all a differing sender.
inline constexpr Felder<6> namensangaben{{{"Bezeichnung", zeichenkette(50)},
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

// --- The persons of applications and messages (personen.h)
//
// Telefon and Email end each of them and stand in the outline: not all forms let a Telefon look the same.

inline constexpr Felder<8> steuerpflichtiger{{{"SteuerpflichtigerTyp", auswahl(personentypen)},
                                              {"IdNr", identifikationsnummer},
                                              {"Bezeichnung", zeichenkette(50)},
                                              {"Name", zeichenkette(72)},
                                              {"Vorname", zeichenkette(72)},
                                              {"Namensvorsatz", zeichenkette(25)},
                                              {"Namenszusatz", zeichenkette(60)},
                                              {"Titel", zeichenkette(30)}}};

inline constexpr Felder<7> ehegatte{{{"IdNr", identifikationsnummer},
                                     {"Bezeichnung", zeichenkette(50)},
                                     {"Name", zeichenkette(72)},
                                     {"Vorname", zeichenkette(72)},
                                     {"Namensvorsatz", zeichenkette(25)},
                                     {"Namenszusatz", zeichenkette(60)},
                                     {"Titel", zeichenkette(30)}}};

inline constexpr Felder<6> uebermittler{{{"Bezeichnung", zeichenkette(50)},
                                         {"Name", zeichenkette(72)},
                                         {"Vorname", zeichenkette(72)},
                                         {"Namensvorsatz", zeichenkette(25)},
                                         {"Namenszusatz", zeichenkette(60)},
                                         {"Titel", zeichenkette(30)}}};

// `zusatz` is what the form calls the addition to a house number.
constexpr Felder<6> inlandsadresse(std::string_view zusatz) {
  return {{{"Strasse", zeichenkette(72)},
           {"Hausnummer", fuenfstelligeHausnummer},
           {zusatz, zeichenkette(20)},
           {"Anschriftenzusatz", zeichenkette(46)},
           {"Postleitzahl", fuenfstelligePostleitzahl},
           {"Ort", zeichenkette(72)}}};
}

constexpr Felder<7> auslandsadresse(std::string_view zusatz) {
  return {{{"Strasse", zeichenkette(72)},
           {"Hausnummer", fuenfstelligeHausnummer},
           {zusatz, zeichenkette(20)},
           {"Anschriftenzusatz", zeichenkette(46)},
           {"Postleitzahl", zeichenkette(12)},
           {"Ort", zeichenkette(72)},
           {"Land", auswahl(auslandsstaaten, ungueltigesLand)}}};
}

inline constexpr Felder<6> strAdrInl = inlandsadresse("Hausnummernzusatz");
inline constexpr Felder<7> strAdrAusl = auslandsadresse("Hausnummernzusatz");
inline constexpr Felder<3> postfAdrInl{
    {{"Postfach", postfach}, {"Postleitzahl", fuenfstelligePostleitzahl}, {"Ort", zeichenkette(72)}}};
inline constexpr Felder<2> gkAdrInl{{{"Postleitzahl", fuenfstelligePostleitzahl}, {"Ort", zeichenkette(72)}}};

// --- Addresses whose fields tell which part they hold

inline constexpr AnnotationRecord adressteile[] = {
    {"K7_TDG_TDH", "STREET_DE"},        {"K7_TDG_TDH", "STREET_INT"},
    {"K7_TDG_TDH", "STREET_NUMBER"},    {"K7_TDG_TDH", "STREET_NUMBER_ADDITION"},
    {"K7_TDG_TDH", "ADDRESS_ADDITION"}, {"K7_TDG_TDH", "ZIPCODE_DE"},
    {"K7_TDG_TDH", "ZIPCODE_INT"},      {"K7_TDG_TDH", "CITY_DE"},
    {"K7_TDG_TDH", "CITY_INT"},         {"K7_TDG_TDH", "COUNTRY"},
};

constexpr rulebook::Feldangaben adressteil(std::string_view name) {
  for (const AnnotationRecord& teil : adressteile)
    if (teil.value == name) return {.annotationen = {&teil, 1}};
  throw std::logic_error("unbekannter Teil einer Adresse");
}

inline constexpr Felder<6> strAdr{
    {{"Str", zeichenkette(72), adressteil("STREET_DE")},
     {"HausNr", zeichenkette(4, "[0-9]+", nurZiffern), adressteil("STREET_NUMBER")},
     {"HausNrZu", zeichenkette(20), adressteil("STREET_NUMBER_ADDITION")},
     {"AdressErg", zeichenkette(46), adressteil("ADDRESS_ADDITION")},
     {"Plz", deutschePostleitzahl, adressteil("ZIPCODE_DE")},
     {"Ort", deutscherOrt, adressteil("CITY_DE")}}};

inline constexpr Felder<7> auslAdr{
    {{"Str", zeichenkette(72), adressteil("STREET_INT")},
     {"HausNr", zeichenkette(4, "[0-9]+", nurZiffern), adressteil("STREET_NUMBER")},
     {"HausNrZu", zeichenkette(20), adressteil("STREET_NUMBER_ADDITION")},
     {"AdressErg", zeichenkette(46), adressteil("ADDRESS_ADDITION")},
     {"AuslPlz", zeichenkette(12), adressteil("ZIPCODE_INT")},
     {"Ort", zeichenkette(72), adressteil("CITY_INT")},
     {"StaatId", OffeneEnumerationFormatRecord{.werte = staatsnamen, .maxLaenge = 50},
      adressteil("COUNTRY")}}};

inline constexpr Felder<3> postfAdr{
    {{"Postfach", zeichenkette(6, "[0-9]+", "Im Feld '$Feld$' sind nur die Ziffern (0-9) erlaubt.")},
     {"Plz", deutschePostleitzahl, adressteil("ZIPCODE_DE")},
     {"Ort", deutscherOrt, adressteil("CITY_DE")}}};

inline constexpr Felder<2> grKdAdr{{{"Plz", deutschePostleitzahl}, {"Ort", deutscherOrt}}};

}  // namespace ostralrules_54_0::datenarten
