/*
 * Adds to a Regelwerk the rules on addresses: which fields an address must hold, and a hint on its
 * street and house number. Each public function opens the section of its group with abschnitt
 * before it adds a rule, because the rules name their fields without a path. mindestangaben then
 * adds the rule on required fields and strasseFehlt the hint. The functions differ in their field
 * names, their texts and the source of rule names and keys: the caller, literals here, or a prefix
 * with a table of keys.
 */
#include "datenarten/gemeinsam/anschriften.h"

#include <utility>

#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

namespace {

// Shared by three functions whose groups call the street field Strasse or Str, so the text holds
// no $...$ placeholder.
constexpr const char* inlandOhneStrasse =
    "Es wurden Angaben zu einer Inlandsanschrift gemacht, jedoch fehlen Angaben zur Straße beziehungsweise Hausnummer.";
constexpr const char* auslandOhneStrasse =
    "Es wurden Angaben zu einer Auslandsanschrift gemacht, jedoch fehlen Angaben zur Straße beziehungsweise Hausnummer.";

// The field names are parameters because the groups spell them differently: Strasse and
// Hausnummer, or Str and HausNr. Both must belong to the section that is open in w.
void strasseFehlt(Regelwerk& w, Regelname regel, const char* strasse, const char* hausnummer,
                  const char* meldung) {
  // The dot stands for the group of the open section, so that an address not given at all brings
  // no hint. The message is attached to the street field, even if only the house number is
  // missing.
  w.hinweis(std::move(regel)).wenn(vorhanden(".") && einesLeer(strasse, hausnummer)).melde(strasse, meldung);
}

}  // namespace

void inlandsanschrift(Regelwerk& w, const std::string& gruppe, Regelname unvollstaendig,
                      Regelname ohneStrasse) {
  w.abschnitt(gruppe);
  // The list and the $...$ placeholders in the text name the same fields and must be changed
  // together.
  mindestangaben(w, std::move(unvollstaendig), {"Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Inlandsanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$'.");
  strasseFehlt(w, std::move(ohneStrasse), "Strasse", "Hausnummer", inlandOhneStrasse);
}

void auslandsanschrift(Regelwerk& w, const std::string& gruppe, Regelname unvollstaendig,
                       Regelname ohneStrasse) {
  w.abschnitt(gruppe);
  mindestangaben(w, std::move(unvollstaendig), {"Postleitzahl", "Ort", "Land"},
                 "Es wurden Angaben zu einer Auslandsanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$', '$Land$'.");
  strasseFehlt(w, std::move(ohneStrasse), "Strasse", "Hausnummer", auslandOhneStrasse);
}

// No hint follows as in the street forms: the groups for a post office box have no street or house
// number that strasseFehlt could name.
void postfachanschrift(Regelwerk& w, const std::string& gruppe, Regelname unvollstaendig) {
  w.abschnitt(gruppe);
  mindestangaben(w, std::move(unvollstaendig), {"Postfach", "Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Postfachanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$Postfach$', '$Postleitzahl$', '$Ort$'.");
}

void grosskundenanschrift(Regelwerk& w, const std::string& gruppe, Regelname unvollstaendig) {
  w.abschnitt(gruppe);
  mindestangaben(w, std::move(unvollstaendig), {"Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Großkundenadresse gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$'.");
}

void strAdrRegeln(Regelwerk& w, const std::string& gruppe) {
  w.abschnitt(gruppe);
  mindestangaben(w, {"StrAdr_vollstaendig", "StrAdr_1"}, {"Plz", "Ort"},
                 "Es wurden Angaben zu einer Inlandsanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$Plz$', '$Ort$'.");
  strasseFehlt(w, {"StrAdr_Hinweis_Str_HausNr", "StrAdr_2"}, "Str", "HausNr", inlandOhneStrasse);
}

void auslAdrRegeln(Regelwerk& w, const std::string& gruppe) {
  w.abschnitt(gruppe);
  // The fields are those of auslAdr in gruppen.h: the postcode is AuslPlz and the country StaatId,
  // not Plz and Land.
  mindestangaben(w, {"AuslAdr_vollstaendig", "AuslAdr_1"}, {"AuslPlz", "Ort", "StaatId"},
                 "Es wurden Angaben zu einer Auslandsanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$AuslPlz$', '$Ort$', '$StaatId$'.");
  strasseFehlt(w, {"AuslAdr_Hinweis_Str_HausNr", "AuslAdr_2"}, "Str", "HausNr", auslandOhneStrasse);
}

void postfAdrRegeln(Regelwerk& w, const std::string& gruppe) {
  w.abschnitt(gruppe);
  mindestangaben(w, {"PostfAdr_vollstaendig", "PostfAdr_1"}, {"Postfach", "Plz", "Ort"},
                 "Es wurden Angaben zu einer Postfachanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: '$Postfach$', '$Plz$', '$Ort$'.");
}

// With the prefix "Stpfl_" the first rule is named Stpfl_Strassenadresse_Inland_Mindestangaben and
// its hint HW_Stpfl_Strassenadresse_Inland_ohne_Strasse_und_Hausnr: HW_ goes ahead of the prefix.
// The forms are subgroups of gruppe with fixed names, and each needs its own abschnitt before its
// rules, or they would be tied to the form before.
void anschriften(Regelwerk& w, const std::string& gruppe, const std::string& praefix,
                 const Anschriftenschluessel& schluessel) {
  w.abschnitt(gruppe + "/Strassenadresse_Inland");
  mindestangaben(w,
                 {praefix + "Strassenadresse_Inland_Mindestangaben",
                  schluessel.Strassenadresse_Inland_Mindestangaben},
                 {"Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Inlandsanschrift gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$'.");
  strasseFehlt(w,
               {"HW_" + praefix + "Strassenadresse_Inland_ohne_Strasse_und_Hausnr",
                schluessel.Strassenadresse_Inland_ohne_Strasse_und_Hausnr},
               "Strasse", "Hausnummer", inlandOhneStrasse);

  w.abschnitt(gruppe + "/Strassenadresse_Ausland");
  mindestangaben(w,
                 {praefix + "Strassenadresse_Ausland_Mindestangaben",
                  schluessel.Strassenadresse_Ausland_Mindestangaben},
                 {"Postleitzahl", "Ort", "Land"},
                 "Es wurden Angaben zu einer Auslandsanschrift gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$', '$Land$'.");
  strasseFehlt(w,
               {"HW_" + praefix + "Strassenadresse_Ausland_ohne_Strasse_und_Hausnr",
                schluessel.Strassenadresse_Ausland_ohne_Strasse_und_Hausnr},
               "Strasse", "Hausnummer", auslandOhneStrasse);

  w.abschnitt(gruppe + "/Postfachadresse_Inland");
  mindestangaben(w,
                 {praefix + "Postfachadresse_Inland_Mindestangaben",
                  schluessel.Postfachadresse_Inland_Mindestangaben},
                 {"Postfach", "Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Postfachanschrift gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postfach$', '$Postleitzahl$', '$Ort$'.");

  w.abschnitt(gruppe + "/Grosskundenadresse_Inland");
  mindestangaben(w,
                 {praefix + "Grosskundenadresse_Inland_Mindestangaben",
                  schluessel.Grosskundenadresse_Inland_Mindestangaben},
                 {"Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Großkundenadresse gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$'.");
}

}  // namespace ostralrules_54_0::datenarten
