#include "datenarten/gemeinsam/anschriften.h"

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

void anschriften(Regelwerk& w, const std::string& gruppe, const std::string& praefix,
                 const Anschriftenschluessel& schluessel) {
  w.abschnitt(gruppe + "/Strassenadresse_Inland");

  w.fehler(praefix + "Strassenadresse_Inland_Mindestangaben",
           schluessel.Strassenadresse_Inland_Mindestangaben)
      .wenn(vorhanden(".") && einesLeer("Postleitzahl", "Ort"))
      .melde("Postleitzahl",
             "Es wurden Angaben zu einer Inlandsanschrift gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$'.");

  w.hinweis("HW_" + praefix + "Strassenadresse_Inland_ohne_Strasse_und_Hausnr",
            schluessel.Strassenadresse_Inland_ohne_Strasse_und_Hausnr)
      .wenn(vorhanden(".") && einesLeer("Strasse", "Hausnummer"))
      .melde("Strasse",
             "Es wurden Angaben zu einer Inlandsanschrift gemacht, jedoch fehlen Angaben zur Straße beziehungsweise Hausnummer.");

  w.abschnitt(gruppe + "/Strassenadresse_Ausland");

  w.fehler(praefix + "Strassenadresse_Ausland_Mindestangaben",
           schluessel.Strassenadresse_Ausland_Mindestangaben)
      .wenn(vorhanden(".") && einesLeer("Postleitzahl", "Ort", "Land"))
      .melde("Postleitzahl",
             "Es wurden Angaben zu einer Auslandsanschrift gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$', '$Land$'.");

  w.hinweis("HW_" + praefix + "Strassenadresse_Ausland_ohne_Strasse_und_Hausnr",
            schluessel.Strassenadresse_Ausland_ohne_Strasse_und_Hausnr)
      .wenn(vorhanden(".") && einesLeer("Strasse", "Hausnummer"))
      .melde("Strasse",
             "Es wurden Angaben zu einer Auslandsanschrift gemacht, jedoch fehlen Angaben zur Straße beziehungsweise Hausnummer.");

  w.abschnitt(gruppe + "/Postfachadresse_Inland");

  w.fehler(praefix + "Postfachadresse_Inland_Mindestangaben",
           schluessel.Postfachadresse_Inland_Mindestangaben)
      .wenn(vorhanden(".") && einesLeer("Postfach", "Postleitzahl", "Ort"))
      .melde("Postfach",
             "Es wurden Angaben zu einer Postfachanschrift gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postfach$', '$Postleitzahl$', '$Ort$'.");

  w.abschnitt(gruppe + "/Grosskundenadresse_Inland");

  w.fehler(praefix + "Grosskundenadresse_Inland_Mindestangaben",
           schluessel.Grosskundenadresse_Inland_Mindestangaben)
      .wenn(vorhanden(".") && einesLeer("Postleitzahl", "Ort"))
      .melde("Postleitzahl",
             "Es wurden Angaben zu einer Großkundenadresse gemacht. Folgende Felder müssen hierbei mindestens ausgefüllt sein: '$Postleitzahl$', '$Ort$'.");
}

}  // namespace ostralrules_54_0::datenarten
