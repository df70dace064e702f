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

// N is written out by hand at each list. Too many rows for it do not compile, but std::array
// accepts too few if a Zeile can be made without values, and fills up with empty rows. Adjust N
// whenever a field is added or removed.
template <std::size_t N>
using Felder = std::array<rulebook::Zeile, N>;

// --- The lines of an address
//
// On paper, the fields of an address are one text. These tell in which of its lines a field stands; they take
// the field's line on the paper form, "9a".

constexpr rulebook::Feldangaben strassenzeile(std::string_view vordruckzeile = {}) {
  // Street, house number and its addition all carry this mark, since they share one line of the
  // address. Without an argument the field is given no line on the paper form.
  return {.vordruckzeile = vordruckzeile, .adresszeile = Adresszeile::strasse};
}
constexpr rulebook::Feldangaben postfachzeile(std::string_view vordruckzeile = {}) {
  return {.vordruckzeile = vordruckzeile, .adresszeile = Adresszeile::postfach};
}
constexpr rulebook::Feldangaben zusatzzeile(std::string_view vordruckzeile = {}) {
  return {.vordruckzeile = vordruckzeile, .adresszeile = Adresszeile::zusatz};
}
// Postcode and town share this line, at home as well as abroad.
constexpr rulebook::Feldangaben ortszeile(std::string_view vordruckzeile = {}) {
  return {.vordruckzeile = vordruckzeile, .adresszeile = Adresszeile::ort};
}
// Only the groups for addresses abroad use this line.
constexpr rulebook::Feldangaben staatszeile(std::string_view vordruckzeile = {}) {
  return {.vordruckzeile = vordruckzeile, .adresszeile = Adresszeile::staat};
}

// --- Notices of changed master data

constexpr Felder<6> person(const FormatRecord& anrede) {
  // The form chooses the salutations: anrede for people only, or anredeMitFirma where a company
  // may be named as well. The parameter hides the constant anrede of formate.h inside this
  // function.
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

// telefon is the strict pattern, which refuses ',' and '.'; forms that let them pass use
// telefonnummer() instead.
inline constexpr Felder<2> kontakt{{{"Telefon", telefon}, {"Email", email(999)}}};

// The format of the house number is the caller's choice, as forms differ in it. The field names
// must stay as they are, because the rules in anschriften.cpp look for Strasse, Hausnummer,
// Postleitzahl and Ort.
constexpr Felder<6> strassenadresseInland(const FormatRecord& hausnummer) {
  return {{{"Strasse", zeichenkette(25), strassenzeile()},
           {"Hausnummer", hausnummer, strassenzeile()},
           {"Hausnummerzusatz", zeichenkette(6), strassenzeile()},
           {"Anschriftenzusatz", zeichenkette(25), zusatzzeile()},
           {"Postleitzahl", postleitzahl, ortszeile()},
           {"Ort", zeichenkette(24), ortszeile()}}};
}

// The domestic fields and the country, 6 + 1 = 7. The postcode is free text of up to 12
// characters, as other countries do not keep to five digits, and the caller supplies the list of
// countries.
constexpr Felder<7> strassenadresseAusland(const FormatRecord& hausnummer, const FormatRecord& land) {
  return {{{"Strasse", zeichenkette(25), strassenzeile()},
           {"Hausnummer", hausnummer, strassenzeile()},
           {"Hausnummerzusatz", zeichenkette(6), strassenzeile()},
           {"Anschriftenzusatz", zeichenkette(25), zusatzzeile()},
           {"Postleitzahl", zeichenkette(12), ortszeile()},
           {"Ort", zeichenkette(24), ortszeile()},
           {"Land", land, staatszeile()}}};
}

// These are just the three fields that the rule on post office boxes requires, so a complete
// address fills the whole group.
inline constexpr Felder<3> postfachadresseInland{{{"Postfach", postfach, postfachzeile()},
                                                  {"Postleitzahl", postleitzahl, ortszeile()},
                                                  {"Ort", zeichenkette(24), ortszeile()}}};

inline constexpr Felder<2> grosskundenadresseInland{
    {{"Postleitzahl", postleitzahl, ortszeile()}, {"Ort", zeichenkette(24), ortszeile()}}};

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

// The fields of steuerpflichtiger without SteuerpflichtigerTyp, 8 - 1 = 7, with the same limits.
// Change a limit in both.
inline constexpr Felder<7> ehegatte{{{"IdNr", identifikationsnummer},
                                     {"Bezeichnung", zeichenkette(50)},
                                     {"Name", zeichenkette(72)},
                                     {"Vorname", zeichenkette(72)},
                                     {"Namensvorsatz", zeichenkette(25)},
                                     {"Namenszusatz", zeichenkette(60)},
                                     {"Titel", zeichenkette(30)}}};

// One field fewer than ehegatte: there is no IdNr.
inline constexpr Felder<6> uebermittler{{{"Bezeichnung", zeichenkette(50)},
                                         {"Name", zeichenkette(72)},
                                         {"Vorname", zeichenkette(72)},
                                         {"Namensvorsatz", zeichenkette(25)},
                                         {"Namenszusatz", zeichenkette(60)},
                                         {"Titel", zeichenkette(30)}}};

// `zusatz` is what the form calls the addition to a house number.
constexpr Felder<6> inlandsadresse(std::string_view zusatz) {
  // zusatz becomes the name of the third field and is a view, so pass a literal, as strAdrInl does
  // with "Hausnummernzusatz". Texts may be longer here than in strassenadresseInland: 72
  // characters for street and town instead of 25 and 24.
  return {{{"Strasse", zeichenkette(72), strassenzeile()},
           {"Hausnummer", fuenfstelligeHausnummer, strassenzeile()},
           {zusatz, zeichenkette(20), strassenzeile()},
           {"Anschriftenzusatz", zeichenkette(46), zusatzzeile()},
           {"Postleitzahl", fuenfstelligePostleitzahl, ortszeile()},
           {"Ort", zeichenkette(72), ortszeile()}}};
}

// Land takes its values from auslandsstaaten, which leaves out DE. An address in Germany is
// therefore refused here with the text ungueltigesLand and belongs in inlandsadresse.
constexpr Felder<7> auslandsadresse(std::string_view zusatz) {
  return {{{"Strasse", zeichenkette(72), strassenzeile()},
           {"Hausnummer", fuenfstelligeHausnummer, strassenzeile()},
           {zusatz, zeichenkette(20), strassenzeile()},
           {"Anschriftenzusatz", zeichenkette(46), zusatzzeile()},
           {"Postleitzahl", zeichenkette(12), ortszeile()},
           {"Ort", zeichenkette(72), ortszeile()},
           {"Land", auswahl(auslandsstaaten, ungueltigesLand), staatszeile()}}};
}

inline constexpr Felder<6> strAdrInl = inlandsadresse("Hausnummernzusatz");
inline constexpr Felder<7> strAdrAusl = auslandsadresse("Hausnummernzusatz");
// Has no addition to a house number and so needs no function that takes its name, unlike the two
// street forms above.
inline constexpr Felder<3> postfAdrInl{{{"Postfach", postfach, postfachzeile()},
                                        {"Postleitzahl", fuenfstelligePostleitzahl, ortszeile()},
                                        {"Ort", zeichenkette(72), ortszeile()}}};
inline constexpr Felder<2> gkAdrInl{
    {{"Postleitzahl", fuenfstelligePostleitzahl, ortszeile()}, {"Ort", zeichenkette(72), ortszeile()}}};

// --- Addresses whose fields tell which part they hold

struct Adressteil {
  // Ties the annotation of a field to its line in the address, so that a field list names the part
  // once and gets both.
  AnnotationRecord annotation;
  Adresszeile zeile;
};

// The _DE and _INT variants of a part share a line and differ only in the annotation. Post office
// boxes have no entry, which is why postfAdr marks that field with postfachzeile(). The table must
// keep static storage, because adressteil() hands out pointers into it.
inline constexpr Adressteil adressteile[] = {
    {{"K7_TDG_TDH", "STREET_DE"}, Adresszeile::strasse},
    {{"K7_TDG_TDH", "STREET_INT"}, Adresszeile::strasse},
    {{"K7_TDG_TDH", "STREET_NUMBER"}, Adresszeile::strasse},
    {{"K7_TDG_TDH", "STREET_NUMBER_ADDITION"}, Adresszeile::strasse},
    {{"K7_TDG_TDH", "ADDRESS_ADDITION"}, Adresszeile::zusatz},
    {{"K7_TDG_TDH", "ZIPCODE_DE"}, Adresszeile::ort},
    {{"K7_TDG_TDH", "ZIPCODE_INT"}, Adresszeile::ort},
    {{"K7_TDG_TDH", "CITY_DE"}, Adresszeile::ort},
    {{"K7_TDG_TDH", "CITY_INT"}, Adresszeile::ort},
    {{"K7_TDG_TDH", "COUNTRY"}, Adresszeile::staat},
};

// Searches the table by the value of the annotation and returns the line with a view of that one
// annotation, not a copy. adressteil("CITY_DE") passes seven entries, stops at the eighth and
// yields Adresszeile::ort.
constexpr rulebook::Feldangaben adressteil(std::string_view name) {
  for (const Adressteil& teil : adressteile)
    if (teil.annotation.value == name)
      return {.adresszeile = teil.zeile, .annotationen = {&teil.annotation, 1}};
  // The lists below are constexpr, so a misspelt name reaches this throw during compilation and
  // stops the build. In a call at run time it would be an exception.
  throw std::logic_error("unbekannter Teil einer Adresse");
}

// strAdrRegeln() refers to Str, HausNr, Plz and Ort by these names. The formats are stricter than
// in strAdrInl: the postcode must not begin with 00, and the town must not contain digits.
inline constexpr Felder<6> strAdr{
    {{"Str", zeichenkette(72), adressteil("STREET_DE")},
     {"HausNr", zeichenkette(4, "[0-9]+", nurZiffern), adressteil("STREET_NUMBER")},
     {"HausNrZu", zeichenkette(20), adressteil("STREET_NUMBER_ADDITION")},
     {"AdressErg", zeichenkette(46), adressteil("ADDRESS_ADDITION")},
     {"Plz", deutschePostleitzahl, adressteil("ZIPCODE_DE")},
     {"Ort", deutscherOrt, adressteil("CITY_DE")}}};

// Unlike Land in auslandsadresse, StaatId is an open list: staatsnamen only proposes, and a
// country written out otherwise may have up to 50 characters. The town may contain digits here, as
// it does not use deutscherOrt.
inline constexpr Felder<7> auslAdr{
    {{"Str", zeichenkette(72), adressteil("STREET_INT")},
     {"HausNr", zeichenkette(4, "[0-9]+", nurZiffern), adressteil("STREET_NUMBER")},
     {"HausNrZu", zeichenkette(20), adressteil("STREET_NUMBER_ADDITION")},
     {"AdressErg", zeichenkette(46), adressteil("ADDRESS_ADDITION")},
     {"AuslPlz", zeichenkette(12), adressteil("ZIPCODE_INT")},
     {"Ort", zeichenkette(72), adressteil("CITY_INT")},
     {"StaatId", OffeneEnumerationFormatRecord{.werte = staatsnamen, .maxLaenge = 50},
      adressteil("COUNTRY")}}};

// Same digits and limit as postfach in formate.h, but with a text of its own. This field has a
// line and no annotation, while the other two get both from adressteil().
inline constexpr Felder<3> postfAdr{
    {{"Postfach", zeichenkette(6, "[0-9]+", "Im Feld '$Feld$' sind nur die Ziffern (0-9) erlaubt."),
      postfachzeile()},
     {"Plz", deutschePostleitzahl, adressteil("ZIPCODE_DE")},
     {"Ort", deutscherOrt, adressteil("CITY_DE")}}};

// Gives its fields only the line of the address, without the annotations that Plz and Ort have in
// postfAdr.
inline constexpr Felder<2> grKdAdr{
    {{"Plz", deutschePostleitzahl, ortszeile()}, {"Ort", deutscherOrt, ortszeile()}}};

}  // namespace ostralrules_54_0::datenarten
