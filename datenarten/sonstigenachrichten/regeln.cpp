// The rules of SonstigeNachrichten: those on persons and attachments that many forms share, and that a
// message says something.
#include "datenarten/sonstigenachrichten/regeln.h"

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/personen.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::sonstigenachrichten {
namespace {

// Gives the shared rules on persons the numbers under which this form reports them. The numbers do
// not run in sequence, because designated initializers must follow the order in which the members
// are declared; a new entry goes where its member stands, not where its number would fit. The
// three persons fill the same six address members, each with numbers of its own, so an error
// number also tells whose address is meant.
constexpr Personenregeln personenregeln{
    .Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen = "eEing_302",
    .Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen = "eEing_303",

    .Stpfl_Anschrift_muss_angeben_werden = "eEing_305",
    .Name_Pflichtfeld = "eEing_308",
    .SteuerpflichtigerTyp_Pflichtfeld = "eEing_309",
    .Stpfl_Anschrift_mehr_als_einmal_angegeben = "eEing_334",
    .Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen = "eEing_306",
    .Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen = "eEing_307",
    .Steuerpflichtiger_Telefon_HW = "eEing_301",
    .steuerpflichtiger = {.StrAdr_vollstaendig = "eEing_310",
                          .StrAdr_Hinweis_Str_HausNr = "eEing_311",
                          .StrAdrAusl_vollstaendig = "eEing_312",
                          .AuslAdr_Hinweis_Str_HausNr = "eEing_313",
                          .PostfAdr_vollstaendig = "eEing_314",
                          .GKAdrInl_vollstaendig = "eEing_315"},

    .Angaben_Ehegatte_aber_keine_Anschrift = "eEing_316",
    .Ehegatte_Anschrift_mehr_als_einmal_angegeben = "eEing_335",
    .Ehegatte_Telefon_HW = "eEing_304",
    .ehegatte = {.StrAdr_vollstaendig = "eEing_317",
                 .StrAdr_Hinweis_Str_HausNr = "eEing_318",
                 .StrAdrAusl_vollstaendig = "eEing_319",
                 .AuslAdr_Hinweis_Str_HausNr = "eEing_320",
                 .PostfAdr_vollstaendig = "eEing_321",
                 .GKAdrInl_vollstaendig = "eEing_322"},

    .Uebermittler_Angaben_aber_keine_Anschrift = "eEing_323",
    .Uebermittler_Angaben_aber_keine_Anschrift_dokument = true,
    .Angaben_Uebermittler_aber_kein_Name = "eEing_324",
    .Uebermitler_Anschrift_mehr_als_einmal_angegeben = "eEing_356",
    .Uebermittler_Telefon_HW = "eEing_343",
    .uebermittler = {.StrAdr_vollstaendig = "eEing_325",
                     .StrAdr_Hinweis_Str_HausNr = "eEing_326",
                     .StrAdrAusl_vollstaendig = "eEing_327",
                     .AuslAdr_Hinweis_Str_HausNr = "eEing_328",
                     .PostfAdr_vollstaendig = "eEing_329",
                     .GKAdrInl_vollstaendig = "eEing_330"},
};

}  // namespace

void regeln(rulebook::Regelwerk& w) {
  // Gets the path of the group as an argument, so it can stand before the first abschnitt call of
  // this function.
  personen(w, "/Nachricht", personenregeln);

  // The relative paths Steuerpflichtiger/IdNr and Ehegatte/IdNr below start from this group, so
  // the call has to come before them.
  w.abschnitt("/Nachricht");
  gleicheIdentifikationsnummer(w, "eEing_358", "Steuerpflichtiger/IdNr", "Ehegatte/IdNr");
  ordnungsbegriff(w, {.Ordnungskriterium_erforderlich = "eEing_344",
                      .Nicht_Unterstuetzte_Laender_Aktenzeichen = "eEing_346"});

  w.abschnitt("/Nachricht/Inhalt");
  // The table does not mark Betreff and Text with pflicht, so the demand that a message has both
  // rests on these two calls. They need the section Inhalt, as both field names are relative.
  immerPflicht(w, {"Betreff_Pflichtfeld", "eEing_331"}, "Betreff", "Bitte geben Sie das Feld $Betreff$ an.");
  immerPflicht(w, {"Text_Pflichtfeld", "eEing_332"}, "Text", "Bitte geben Sie das Feld $Text$ an.");

  // The name passed here is not the datenart of the descriptor, "Eing_sonstNachr"; KStZerlegungVZ
  // uses one and the same name in both places.
  anhaenge(w, "SonstigeNachrichten");
}

}  // namespace ostralrules_54_0::datenarten::sonstigenachrichten
