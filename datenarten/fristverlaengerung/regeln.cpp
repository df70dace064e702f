// The rules of Fristverlaengerung: on the persons, the request and the attachments.
#include "datenarten/fristverlaengerung/regeln.h"

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/personen.h"
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/gemeinsam/steuerarten.h"

namespace ostralrules_54_0::datenarten::fristverlaengerung {

using namespace rulebook;

namespace {

// Holds codes and switches, no conditions: personen() receives it and adds the rules. The three
// inner blocks have the same six entries for taxpayer, spouse and sender, with codes that run on
// within a block, such as eEing_206 to eEing_211. Designated initializers must keep the order in
// which the struct declares its members, so a new entry cannot go just anywhere.
constexpr Personenregeln personenregeln{
    .Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen = "eEing_236",
    .Name_Vorname_IdNr_Ehefrau_bedingte_Pflichtfelder_bei_natuerlichen_Personen = "eEing_237",

    .Stpfl_Anschrift_muss_angeben_werden = "eEing_201",
    .Name_Pflichtfeld = "eEing_204",
    .SteuerpflichtigerTyp_Pflichtfeld = "eEing_205",
    .Stpfl_Anschrift_mehr_als_einmal_angegeben = "eEing_240",
    .Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen = "eEing_202",
    .Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen = "eEing_203",
    .Steuerpflichtiger_Telefon_HW = "eEing_227",
    .steuerpflichtiger = {.StrAdr_vollstaendig = "eEing_206",
                          .StrAdr_Hinweis_Str_HausNr = "eEing_207",
                          .StrAdrAusl_vollstaendig = "eEing_208",
                          .AuslAdr_Hinweis_Str_HausNr = "eEing_209",
                          .PostfAdr_vollstaendig = "eEing_210",
                          .GKAdrInl_vollstaendig = "eEing_211"},

    .Angaben_Ehegatte_aber_keine_Anschrift = "eEing_212",
    .Ehegatte_Anschrift_mehr_als_einmal_angegeben = "eEing_241",
    .Ehegatte_Telefon_HW = "eEing_234",
    .ehegatte = {.StrAdr_vollstaendig = "eEing_213",
                 .StrAdr_Hinweis_Str_HausNr = "eEing_214",
                 .StrAdrAusl_vollstaendig = "eEing_215",
                 .AuslAdr_Hinweis_Str_HausNr = "eEing_216",
                 .PostfAdr_vollstaendig = "eEing_217",
                 .GKAdrInl_vollstaendig = "eEing_218"},

    .Uebermittler_Angaben_aber_keine_Anschrift = "eEing_219",
    .Uebermittler_Angaben_aber_keine_Anschrift_dokument = false,
    .leereAdresseDesUebermittlersGenuegt = true,
    .Angaben_Uebermittler_aber_kein_Name = "eEing_220",
    .Uebermitler_Anschrift_mehr_als_einmal_angegeben = "eEing_242",
    .Uebermittler_Telefon_HW = "eEing_239",
    .uebermittler = {.StrAdr_vollstaendig = "eEing_221",
                     .StrAdr_Hinweis_Str_HausNr = "eEing_222",
                     .StrAdrAusl_vollstaendig = "eEing_223",
                     .AuslAdr_Hinweis_Str_HausNr = "eEing_224",
                     .PostfAdr_vollstaendig = "eEing_225",
                     .GKAdrInl_vollstaendig = "eEing_226"},
};

// Income tax, the determinations and corporation tax exclude each other, the VAT advance return excludes all
// other kinds.
void unvereinbareSteuerarten(Regelwerk& w) {
  // The rule is created once under one name, and one of the two branches completes it with
  // condition and message. The reference is needed so that both work on the rule in the Regelwerk.
  Regel& regel = w.fehler("Sperren_einander_ausschliessende_Steuerarten", "eEing_228");
  // Translates codes into groups by the column of the enumeration: "1810" and "1811" both become
  // "FEIN".
  const Bezug gruppen = alle("Steuerart").spalte("Gruppe");
  // Groups must not be mixed, but codes of one group may stand together: "0030" with "0610" gives
  // ESt and KSt and fires, "0610" with "0611" is KSt twice and passes. Repetition is therefore
  // tested on the codes; on the groups it would reject that second pair. "Sonstige" is not in the
  // list, so "0030" with "2150" passes.
  const Bedingung unvereinbar =
      verschiedeneAus(gruppen, {"ESt", "FEIN", "KSt"}) || wiederholt(alle("Steuerart"));

  // The second condition is needed because Anmeldung excludes Sonstige too, which the shared one
  // does not look at: "200" with "0200" fires here, "200" alone does not.
  if (w.version() >= 22) {
    regel
        .wenn(unvereinbar ||
              (einWertAus(gruppen, {"Anmeldung"}) && einWertAus(gruppen, {"ESt", "FEIN", "KSt", "Sonstige"})))
        .melde("Steuerart",
               "Die Erklärungsarten \"Einkommensteuererklärung\", \"gesonderte Feststellung\", \"gesonderte und einheitliche Feststellung\", \"Körperschaftsteuererklärung\", \"Umsatzsteuer-Voranmeldung\" schließen sich gegenseitig aus. Zudem schließt sich die \"Umsatzsteuer-Voranmeldung\" mit den übrigen Erklärungsarten aus. Sie haben im Feld $Steuerart$ jedoch einander ausschließende Erklärungsarten oder mehrfach dieselbe Erklärungsart angegeben. Bitte korrigieren Sie Ihre Angaben entsprechend.");
  } else {
    regel.wenn(unvereinbar)
        .melde("Steuerart",
               "Die Erklärungsarten \"Einkommensteuererklärung\", \"gesonderte Feststellung\", \"gesonderte und einheitliche Feststellung\", \"Körperschaftsteuererklärung\" schließen sich gegenseitig aus. Sie haben im Feld $Steuerart$ jedoch einander ausschließende Erklärungsarten oder mehrfach dieselbe Erklärungsart angegeben. Bitte korrigieren Sie Ihre Angaben entsprechend.");
  }
}

// Checks the request itself, first its own fields, then the kinds of tax one by one. The last
// block opens a deeper section, so new rules on AntragFuerVZ belong before it.
void antrag(Regelwerk& w) {
  w.abschnitt("/Fristverlaengerung/AntragFuerVZ");

  immerPflicht(w, {"Fristbis_Pflichtfeld", "eEing_229"}, "Fristbis",
               "Bitte machen Sie im Feld $Fristbis$ eine Angabe.");

  immerPflicht(w, {"Jahr_Pflichtfeld", "eEing_231"}, "Jahr", "Das Feld $Jahr$ muss angegeben werden.");

  // Asks for the section Steuerarten, not for the field in it; the finding names the field that
  // the user has to fill.
  w.fehler("Kontext_Steuerarten_muss_mindestens_einmal_angegeben_werden", "eEing_232")
      .dokument()
      .wenn(fehlt(alle("Steuerarten")))
      .melde("Steuerart", "Bitte geben Sie das Feld $Steuerart$ mindestens einmal an.");

  unvereinbareSteuerarten(w);

  // Today counts as too late: on 10 May a Fristbis of 10 May fires, 11 May passes. The result
  // depends on the day of the check, so the same request can pass now and fail later.
  w.fehler("Fristbis_in_Zukunft", "eEing_230")
      .wenn(datum("Fristbis") <= heute())
      .melde("Fristbis", "Das Datum der Fristverlängerung im Feld $Fristbis$ muss in der Zukunft liegen.");

  // The bounds are distances from the current year. In 2024 both 2020 and 2025 are outside, while
  // 2024 itself is accepted and left to the hint below.
  w.fehler("Jahr_dynamische_Enumeration", "eEing_245")
      .wenn(jahrAusserhalb("Jahr", -3, 0))
      .melde("Jahr", "Das Feld '$Jahr$' enthält einen ungültigen Wert.");

  // An empty Jahr is ruled out first, as its absence is already reported by eEing_231.
  const Bedingung laufendesJahr = gefuellt("Jahr") && zahl("Jahr") == jahr(heute());
  // From version 22 on a given Zeitraum silences the hint, since an advance return for the running
  // year is normal. Version 21 has no such field in its table, so there the year alone decides.
  // The choice is made while the rules are set up.
  w.hinweis("Jahr_ist_Kalenderjahr_HW", "eEing_252")
      .wenn(w.version() >= 22 ? laufendesJahr && leer("Zeitraum") : laufendesJahr)
      .melde("Jahr",
             "Es wurde eine Fristverlängerung für einen Veranlagungszeitraum ausgewählt, der dem aktuellen Kalenderjahr entspricht. Bitte überprüfen Sie, ob für diesen Veranlagungszeitraum eine Fristverlängerung beim Finanzamt beantragt werden soll.");

  // Zeitraum and the column Zeitraum_Pflicht exist from version 22 on, so these rules would have
  // nothing to go by in version 21.
  if (w.version() >= 22) {
    w.abschnitt("/Fristverlaengerung/AntragFuerVZ/Steuerarten");
    zeitraumJeSteuerart(w, {.Steuerart_Zeitraum_BedingtesPflichtfeld = "eEing_644",
                            .Steuerart_Zeitraum_Invers = "eEing_645"});
  }
}

}  // namespace

// Adds the rules in the order persons, request as a whole, AntragFuerVZ, attachments. Rules on
// fields directly under the root must stand before antrag(), which moves on to other sections.
void regeln(Regelwerk& w) {
  personen(w, "/Fristverlaengerung", personenregeln);

  // Opened here by name, so the rules below do not rely on the section that personen() leaves
  // behind.
  w.abschnitt("/Fristverlaengerung");

  immerPflicht(w, {"Begruendung_Pflichtfeld", "eEing_238"}, "Begruendung",
               "Bitte geben Sie das Feld $Begruendung$ an.");

  immerPflicht(w, {"Bearbeitungsart_Pflichtfeld", "eEing_243"}, "Bearbeitungsart",
               "Bitte geben Sie an, ob ihr Antrag auf Fristverlängerung maschinell oder personell verarbeitet werden soll. Der Antrag auf Fristverlängerung wird im Regelfall maschinell geprüft. Auf Wunsch erfolgt eine personelle Bearbeitung durch einen Sachbearbeiter im Finanzamt. Eine maschinelle Prüfung des Antrags hat gegenüber einer personellen Bearbeitung den Vorteil einer schnelleren Bearbeitung.");

  // Compares fields of two sections, so the paths start at their common parent, the root.
  gleicheIdentifikationsnummer(w, "eEing_247", "Steuerpflichtiger/IdNr", "Ehegatte/IdNr");

  // Needs the root section as well, where the table has Steuernummer and Aktenzeichen.
  ordnungsbegriff(w, {.Ordnungskriterium_erforderlich = "eEing_248",
                      .Nicht_Unterstuetzte_Laender_Aktenzeichen = "eEing_249",
                      .Nicht_Unterstuetzte_Laender_Steuernummer_GrSt = "eEing_250"});

  // "personell" is a valid choice, hence a hint and not an error.
  w.hinweis("HW_Bearbeitungsart_personell_langsamer", "eEing_244")
      .wenn(text("Bearbeitungsart") == "personell")
      .melde("Bearbeitungsart",
             "Sie haben angegeben, dass ihr Antrag auf Fristverlängerung personell durch einen Sachbearbeiter im Finanzamt bearbeitet werden soll. Wir weisen darauf hin, dass eine personelle Bearbeitung durch einen Sachbearbeiter im Finanzamt gegenüber einer maschinellen Bearbeitung den Nachteil einer langsameren Bearbeitung hat.");

  antrag(w);

  // Gives the rule on file types the name "Dateitypbeschraenkung_Anh_Fristverlaengerung".
  anhaenge(w, "Fristverlaengerung");
}

}  // namespace ostralrules_54_0::datenarten::fristverlaengerung
