// The rules of Belegnachreichung.
#include "datenarten/belegnachreichung/regeln.h"

#include <string>

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/anschriften.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/personen.h"
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/gemeinsam/steuerarten.h"

namespace ostralrules_54_0::datenarten::belegnachreichung {

using namespace rulebook;

namespace {

// Field names in the rules are relative to the section set first, so the same name "Name" means
// another field in personB and absender.
void personA(Regelwerk& w) {
  w.abschnitt("/Belegnachreichung/Persoenliche_Daten/Person_A");

  // This builds a condition for the rules to hold, not a result: no message is read while the
  // rulebook is being filled.
  const Bedingung natuerlich = text("SteuerpflichtigerTyp") == "NatPerson";
  // Compared with its own value instead of negating natuerlich. With an empty type neither
  // condition holds, so the user is told about the missing type and not also about fields that
  // depend on it.
  const Bedingung nichtNatuerlich = text("SteuerpflichtigerTyp") == "NichtNatPerson";

  immerPflicht(w, {"Name_Person_A_Pflichtfeld", "eEing_618"}, "Name",
               "Bitte geben Sie den Namen oder die Bezeichnung des Unternehmens an.");

  immerPflicht(w, {"SteuerpflichtigerTyp_Pflichtfeld", "eEing_205"}, "SteuerpflichtigerTyp",
               "Bitte geben Sie im Feld $SteuerpflichtigerTyp$ die Art der Person an.");

  // This rule and the next form a pair: with NatPerson the number must be filled, with
  // NichtNatPerson it must be empty. The date of birth below follows the same pattern. The errors
  // are reported at SteuerpflichtigerTyp, the field whose value decides which of the two applies.
  w.fehler("Identifikationsnummer_bedingtes_Pflichtfeld_bei_natuerlichen_Personen", "eEing_608")
      .wenn(natuerlich && leer("Identifikationsnummer"))
      .melde("SteuerpflichtigerTyp",
             "Bitte geben Sie bei natürlichen Personen die Identifikationsnummer an.");

  w.fehler("Sperren_Identifikationsnummer_bei_nicht_natuerlichen_Personen", "eEing_610")
      .wenn(nichtNatuerlich && gefuellt("Identifikationsnummer"))
      .melde("SteuerpflichtigerTyp",
             "Das Feld '$Identifikationsnummer$' darf bei nicht natürlichen Personen nicht angegeben werden.");

  w.fehler("Geburtsdatum_bedingtes_Pflichtfeld_bei_natuerlichen_Personen", "eEing_612")
      .wenn(natuerlich && leer("Geburtsdatum"))
      .melde("SteuerpflichtigerTyp", "Bitte geben Sie bei natürlichen Personen auch das Geburtsdatum an.");

  w.fehler("Sperren_Geburtsdatum_bei_nicht_natuerlichen_Personen", "eEing_614")
      .wenn(nichtNatuerlich && gefuellt("Geburtsdatum"))
      .melde("SteuerpflichtigerTyp",
             "Das Geburtsdatum darf bei nicht natürlichen Personen nicht angegeben werden.");

  // Title and first name are barred for NichtNatPerson but have no counterpart that demands them,
  // so a natural person without a first name raises no error here.
  w.fehler("Titel_Sperren_bei_nicht_natuerlichen_Personen", "eEing_616")
      .wenn(nichtNatuerlich && gefuellt("Titel"))
      .melde("SteuerpflichtigerTyp", "Ein Titel darf bei nicht natürlichen Personen nicht angegeben werden.");

  w.fehler("Vorname_nur_bei_natuerlichen_Personen", "eEing_620")
      .wenn(nichtNatuerlich && gefuellt("Vorname"))
      .melde("SteuerpflichtigerTyp", "Ein Vorname kann nur bei natürlichen Personen angegeben werden.");
}

// Person B has no type field, so its number, date of birth and name are demanded without a
// condition on a type. That person B may not stand beside a NichtNatPerson is checked in regeln(),
// where both persons can be reached.
void personB(Regelwerk& w) {
  w.abschnitt("/Belegnachreichung/Persoenliche_Daten/Person_B");

  pflicht(w, {"Identifikationsnummer_PersonB_bedingtes_Pflichtfeld", "eEing_609"}, "Identifikationsnummer",
          "Bitte geben Sie bei Person B die Identifikationsnummer an.");
  pflicht(w, {"Geburtsdatum_PersonB_bedingtes_Pflichtfeld", "eEing_613"}, "Geburtsdatum",
          "Bitte geben sie bei Person B das Geburtsdatum an.");
  pflicht(w, {"Name_Person_B_bedingtes_Pflichtfeld", "eEing_619"}, "Name", "Bitte geben Sie den Namen an.");
}

void absender(Regelwerk& w) {
  const std::string gruppe = "/Belegnachreichung/Abweichender_Absender";
  w.abschnitt(gruppe);

  // Counts how many of the four address groups are present. The two rules below split on it: 0
  // raises eEing_627, 1 passes both, and 2 or more raises eEing_628. A fifth kind of address would
  // have to be added here, or it would count as no address.
  const Zahl anschriften = anzahl("Strassenadresse_Inland", "Strassenadresse_Ausland",
                                  "Postfachadresse_Inland", "Grosskundenadresse_Inland");

  // The dot means the current section itself. Without this test a message that names no other
  // sender would be asked for an address, since its count is 0 as well.
  w.fehler("Adresse_Abweichender_Absender_bedingt_Pflicht", "eEing_627")
      .dokument()
      .wenn(vorhanden(".") && anschriften == 0)
      .melde("Strassenadresse_Inland/Strasse",
             "Sie haben Angaben zu einem abweichenden Absender gemacht. Bitte geben Sie dazu auch dessen Inlands-, Auslands-, Postfach- oder Großkundenanschrift an.");

  pflicht(w, {"Name_abweichender_Absender_bedingtes_Pflichtfeld", "eEing_623"}, "Name",
          "Wird ein abweichender Absender angegeben, so muss auch dessen Name angegeben werden.");

  w.fehler("Abweichender_Absender_mehrere_Adressen", "eEing_628")
      .wenn(vorhanden(".") && anschriften > 1)
      .melde("Strassenadresse_Inland/Strasse",
             "Bitte geben Sie nur eine Anschrift (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) an.");

  // The helpers get full paths built from gruppe. Home and foreign addresses take a second
  // identifier for a hint about street and house number, while post box and bulk customer
  // addresses take one identifier for completeness alone.
  inlandsanschrift(w, gruppe + "/Strassenadresse_Inland",
                   {"Strassenadresse_Inland_vollstaendig", "eEing_629"},
                   {"Strassenadresse_Inland_Hinweis_Str_HausNr", "eEing_630"});
  postfachanschrift(w, gruppe + "/Postfachadresse_Inland",
                    {"Postfachadresse_Inland_vollstaendig", "eEing_633"});
  grosskundenanschrift(w, gruppe + "/Grosskundenadresse_Inland", {"GKAdrInl_vollstaendig", "eEing_634"});
  auslandsanschrift(w, gruppe + "/Strassenadresse_Ausland",
                    {"Strassenadresse_Ausland_vollstaendig", "eEing_631"},
                    {"Strassenadresse_Ausland_Hinweis_Str_HausNr", "eEing_632"});

  // Set after the address helpers, because Telefon below is a field of Kontakt and not of the
  // sender group itself.
  w.abschnitt(gruppe + "/Kontakt");

  w.hinweis("Abweichender_Absender_Telefon_HW", "eEing_636")
      .wenn(vorhanden("Abweichender_Absender") && leer("Telefon"))
      .melde("Telefon", "Bitte geben Sie eine Telefonnummer für etwaige Rückfragen an.");
}

void belege(Regelwerk& w) {
  w.abschnitt("/Belegnachreichung/Belege");

  immerPflicht(w, {"Jahr_Pflicht", "eEing_617"}, "Jahr",
               "Sie haben bei der Belegnachreichung nicht angegeben, auf welchen Veranlagungszeitraum sich die Belege beziehen.");

  immerPflicht(w, {"Min_eine_Steuerart", "eEing_621"}, "Steuerarten/Steuerart",
               "Sie müssen mindestens eine Steuerart angeben, für die Belege nachgereicht werden.");

  // The bounds are offsets from the current year and both ends are accepted, which makes fourteen
  // years: in 2024 the years 2011 to 2024 pass, while 2010 and 2025 fail.
  w.fehler("Unterstuetzte_Belegjahre", "eEing_624")
      .wenn(jahrAusserhalb("Jahr", -13, 0))
      .melde("Jahr",
             "Es können nur Belege für die letzten 13 Jahre vor dem aktuellen Kalenderjahr und für das aktuelle Kalenderjahr übermittelt werden.");

  // Refers to the tax types of all Steuerarten groups together, which lets a rule compare one
  // occurrence with another.
  const Bezug steuerarten = alle("Steuerarten/Steuerart");

  w.fehler("Je_Steuerart_nur_einmal", "eEing_625")
      .wenn(wiederholt(steuerarten))
      .melde("Steuerarten/Steuerart", "Sie haben mehrfach dieselbe Steuerart angegeben.");

  // Decided while the rulebook is built, so version 23 never receives the rules below. They need
  // the field Zeitraum and the list columns, which exist from version 24 on; rules for both
  // versions must stay above this line.
  if (w.version() < 24) return;

  // Maps each chosen tax type to the first column of steuerarten24, for example 0030 to
  // Jahreserklärung, 2160 to Sonstige and 0010 to Anmeldung.
  const Bezug gruppen = steuerarten.spalte("Gruppe");

  // 0010 with 0030 mixes Anmeldung with Jahreserklärung and is an error, whereas 0010 with 200
  // passes because both belong to Anmeldung. A repeated type meets this condition as well as that
  // of Je_Steuerart_nur_einmal.
  w.fehler("Sperren_einander_ausschliessende_Steuerarten", "eEing_647")
      .wenn((einWertAus(gruppen, {"Jahreserklärung", "Sonstige"}) && einWertAus(gruppen, {"Anmeldung"})) ||
            wiederholt(steuerarten))
      .melde("Steuerarten/Steuerart",
             "Die Erklärungsarten \"Lohnsteuer-Anmeldung\" und \"Umsatzsteuer-Voranmeldung\" schließen sich mit den übrigen Erklärungsarten aus. Sie haben im Feld $Steuerarten/Steuerart$ jedoch einander ausschließende Erklärungsarten oder mehrfach dieselbe Erklärungsart angegeben. Bitte korrigieren Sie Ihre Angaben entsprechend.");

  // From here Steuerart means the one value of a single Steuerarten group. Zeitraum belongs to the
  // group above and is thus shared by all chosen types.
  w.abschnitt("/Belegnachreichung/Belege/Steuerarten");

  zeitraumJeSteuerart(w, {.Steuerart_Zeitraum_BedingtesPflichtfeld = "eEing_641",
                          .Steuerart_Zeitraum_Invers = "eEing_642"});

  // The value 19 is the calendar year, as the message says. It passes with 0010 and is refused for
  // any other type, so 200 with 19 is an error.
  w.fehler("Zeitraum_Kalenderjahr_Invers", "eEing_643")
      .wenn(text("Steuerart") != "0010" && text("Zeitraum") == "19")
      .melde("Steuerart",
             "Bei der ausgewählten Steuerart ist die Angabe des Zeitraums mit \"Kalenderjahr\" nicht zulässig. Bitte prüfen Sie Ihre Angaben.");
}

}  // namespace

// Fills the rulebook for both versions. The section stays in force until it is set again, and
// belege() leaves a different one for version 23 than for 24, so rules added after it must set
// their own.
void regeln(Regelwerk& w) {
  w.abschnitt("/Belegnachreichung");

  // Either a text or an attachment is enough; the error needs both to be absent. The attachments
  // are addressed from the root because they lie beside Belegnachreichung, not inside it.
  w.fehler("Mindestens_ein_Beleg_oder_Texterklaerung_Pflicht", "eEing_626")
      .dokument()
      .wenn(leer("Belege/Text") && fehlt(alle("/Anhaenge/Anhaenge/Anhang")))
      .melde("Belege/Text",
             "Sie haben bei der Belegnachreichung weder Eintragungen im Textfeld '$Belege/Text$' vorgenommen, noch einen Beleg angehängt.");

  w.abschnitt("/Belegnachreichung/Ordnungsbegriff");
  ordnungsbegriff(w, {.Ordnungskriterium_erforderlich = "eEing_637",
                      .Nicht_Unterstuetzte_Laender_Aktenzeichen = "eEing_638",
                      .Nicht_Unterstuetzte_Laender_Steuernummer_GrSt = "eEing_639"});

  // The parent of both persons, since the next two checks compare Person_A with Person_B and name
  // their fields by paths relative to it.
  w.abschnitt("/Belegnachreichung/Persoenliche_Daten");

  w.fehler("Angaben_zu_Ehefrau_LebenspartnerIn_gesperrt_bei_nicht_natuerlichen_Personen", "eEing_622")
      .wenn(text("Person_A/SteuerpflichtigerTyp") == "NichtNatPerson" && vorhanden("Person_B"))
      .melde("Person_A/SteuerpflichtigerTyp",
             "Bei Person A wurde eine nicht natürliche Person angegeben. Daher können keine Angaben zur Person B (Ehefrau/Lebenspartner/Lebenspartnerin) gemacht werden.");

  gleicheIdentifikationsnummer(w, "eEing_635", "Person_A/Identifikationsnummer",
                               "Person_B/Identifikationsnummer");

  personA(w);
  personB(w);
  absender(w);
  belege(w);
  anhaenge(w, "Belegnachreichung");
}

}  // namespace ostralrules_54_0::datenarten::belegnachreichung
