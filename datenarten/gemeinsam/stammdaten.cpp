/*
 * Writes the rules on the tax number, on persons A and B and on a sender who differs from them.
 * stammdaten() deals with the Ordnungsbegriff itself and then calls one function for each group,
 * which opens the section that its paths count from. What a person A may or must state hangs on
 * the Anrede alone: natuerlichePerson() and nichtNatuerlichePerson() turn it into conditions that
 * the rules combine with a check of one field. Rules that need both persons stand in the group
 * above them.
 */
#include "datenarten/gemeinsam/stammdaten.h"

namespace ostralrules_54_0::datenarten {

using namespace rulebook;

// Names the two Anreden instead of negating nichtNatuerlichePerson(), because the two conditions
// leave a gap: "Herr" satisfies neither, so it triggers neither the rules that demand a field nor
// those that forbid one.
Bedingung natuerlichePerson() { return istEines("Persoenliche_Daten/Person_A/Anrede", {"Herrn", "Frau"}); }

// An empty Anrede counts as well, and it is also empty when Person_A is missing. A rule that uses
// this therefore needs a second condition, such as a filled field or vorhanden("Person_A").
Bedingung nichtNatuerlichePerson() {
  return text("Persoenliche_Daten/Person_A/Anrede") == "Firma" || leer("Persoenliche_Daten/Person_A/Anrede");
}

namespace {

// Written for Persoenliche_Daten and not for one of the persons, since these rules compare the two
// or report that one is missing.
void personen(Regelwerk& w, const std::string& gruppe, const Stammdatenregeln& regeln) {
  w.abschnitt(gruppe);

  w.fehler("Angabe_Person_A_fehlt", regeln.Angabe_Person_A_fehlt)
      .dokument()
      .wenn(fehlt("Person_A"))
      .melde("Person_A/Name", regeln.Angabe_Person_A_fehlt_Meldung);

  // If only person B is given, the condition of the rule above holds too; this one adds that the
  // data of B have nobody to belong to.
  w.fehler("Angabe_Person_B_ohne_Person_A", regeln.Angabe_Person_B_ohne_Person_A)
      .wenn(vorhanden("Person_B") && fehlt("Person_A"))
      .melde("Person_A/Name",
             "Bei den persönlichen Daten wurden Angaben zu Ehefrau / Lebenspartner(in) B nach dem LPartG getätigt, es fehlen jedoch die persönlichen Daten zu Ehemann / Lebenspartner(in) A nach dem LPartG.");

  // Both groups must be there. Without the check for Person_A, its missing Anrede would pass for
  // that of a company, and the case of the rule above would be reported here again. A person B
  // next to "Frau" passes, next to "Firma" or no Anrede it does not.
  w.fehler("Person_B_zu_nicht_natuerlicher_Person_A", regeln.Person_B_zu_nicht_natuerlicher_Person_A)
      .wenn(vorhanden("Person_B", "Person_A") && nichtNatuerlichePerson())
      .melde("Person_A/Anrede",
             "Bei den persönlichen Daten wurden Angaben zu Ehefrau / Lebenspartner(in) B nach dem LPartG getätigt, bei den persönlichen Daten zur steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) beziehungsweise den Daten des Unternehmens wurde jedoch eine nicht natürliche Person (Anrede \"Firma\" oder keine Anrede) angegeben.");

  // The finding names the field of person A, although the wrong number may be that of B.
  w.fehler("Identifikationsnummer_identisch", regeln.Identifikationsnummer_identisch)
      .wenn(text("Person_A/Identifikationsnummer") == text("Person_B/Identifikationsnummer"))
      .melde("Person_A/Identifikationsnummer",
             "Die angegebene Identifikationsnummer der steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) ist identisch mit der angegebenen Identifikationsnummer der Ehefrau / Lebenspartner(in) B nach dem LPartG. Da die Identifikationsnummern personenbezogen eindeutig vergeben werden, ist dies unzulässig. Bitte prüfen Sie die Angaben.");
}

// Most rules come in pairs: a field that a natural person must give is forbidden to others. Titel
// and Vorname are only forbidden, so a natural person without them is not reported here.
void personA(Regelwerk& w, const std::string& gruppe, const Stammdatenregeln& regeln) {
  w.abschnitt(gruppe);

  // Needs no vorhanden("."): the condition holds only with an Anrede of "Herrn" or "Frau", and
  // then the group is there.
  w.fehler("Person_A_IdNr_nicht_angegeben", regeln.Person_A_IdNr_nicht_angegeben)
      .wenn(natuerlichePerson() && leer("Identifikationsnummer"))
      .melde("Identifikationsnummer",
             "Bei natürlichen Personen (Anrede \"Herrn\" beziehungsweise \"Frau\") ist die Identifikationsnummer anzugeben.");

  // gefuellt() keeps this silent when Person_A is missing, where nichtNatuerlichePerson() would
  // hold.
  w.fehler("Person_A_nicht_natuerlich_aber_IdNr", regeln.Person_A_nicht_natuerlich_aber_IdNr)
      .wenn(nichtNatuerlichePerson() && gefuellt("Identifikationsnummer"))
      .melde("Identifikationsnummer",
             "Die Identifikationsnummer kann nur bei natürlichen Personen (Anrede \"Herrn\" beziehungsweise \"Frau\") angegeben werden.");

  // With the next rule: "Frau" without a Geburtsdatum is reported here, "Firma" with one is
  // reported there, and "Firma" without one passes both.
  w.fehler("Person_A_Geburtsdatum_nicht_angegeben", regeln.Person_A_Geburtsdatum_nicht_angegeben)
      .wenn(natuerlichePerson() && leer("Geburtsdatum"))
      .melde("Geburtsdatum",
             "Bei natürlichen Personen (Anrede \"Herrn\" beziehungsweise \"Frau\") ist das Geburtsdatum anzugeben.");

  w.fehler("Person_A_nicht_natuerlich_aber_Geburtsdatum", regeln.Person_A_nicht_natuerlich_aber_Geburtsdatum)
      .wenn(nichtNatuerlichePerson() && gefuellt("Geburtsdatum"))
      .melde("Geburtsdatum",
             "Das Geburtsdatum kann nur bei natürlichen Personen (Anrede \"Herrn\" beziehungsweise \"Frau\") angegeben werden.");

  w.fehler("Person_A_nicht_natuerlich_aber_Titel", regeln.Person_A_nicht_natuerlich_aber_Titel)
      .wenn(nichtNatuerlichePerson() && gefuellt("Titel"))
      .melde("Titel",
             "Ein Titel / akademischer Grad kann nur bei natürlichen Personen (Anrede \"Herrn\" beziehungsweise \"Frau\") angegeben werden.");

  // Does not look at the Anrede, since a company needs a name as much as a person does. A missing
  // group is left to Angabe_Person_A_fehlt.
  w.fehler("Person_A_Name_nicht_angegeben", regeln.Person_A_Name_nicht_angegeben)
      .wenn(vorhanden(".") && leer("Name"))
      .melde("Name",
             "Bei den persönlichen Daten ist der Name der steuerpflichtigen Person (bei Zusammenveranlagung: Ehemann / Lebenspartner(in) A nach dem LPartG) beziehungsweise der Name des Unternehmens anzugeben.");

  w.fehler("Person_A_nicht_natuerlich_aber_Vorname", regeln.Person_A_nicht_natuerlich_aber_Vorname)
      .wenn(nichtNatuerlichePerson() && gefuellt("Vorname"))
      .melde("Vorname",
             "Ein Vorname kann nur bei natürlichen Personen (Anrede \"Herrn\" beziehungsweise \"Frau\") angegeben werden.");
}

// Person B is optional, so each rule first asks whether the group is there.
void personB(Regelwerk& w, const std::string& gruppe, const Stammdatenregeln& regeln) {
  w.abschnitt(gruppe);

  // The message comes from the Datenart, unlike those of the other rules on person B.
  w.fehler("Person_B_IdNr_nicht_angegeben", regeln.Person_B_IdNr_nicht_angegeben)
      .wenn(vorhanden(".") && leer("Identifikationsnummer"))
      .melde("Identifikationsnummer", regeln.Person_B_IdNr_nicht_angegeben_Meldung);

  w.fehler("Person_B_Geburtsdatum_nicht_angegeben", regeln.Person_B_Geburtsdatum_nicht_angegeben)
      .wenn(vorhanden(".") && leer("Geburtsdatum"))
      .melde("Geburtsdatum", "Bei Ehefrau / Lebenspartner(in) B ist das Geburtsdatum anzugeben.");

  w.fehler("Person_B_Name_nicht_angegeben", regeln.Person_B_Name_nicht_angegeben)
      .wenn(vorhanden(".") && leer("Name"))
      .melde("Name",
             "Bei den persönlichen Daten zu Ehefrau / Lebenspartner(in) B nach dem LPartG ist auch der Name anzugeben.");

  // For person A a missing Anrede means a company; person B has no such reading, so it is an
  // error.
  w.fehler("Person_B_Anrede_nicht_angegeben", regeln.Person_B_Anrede_nicht_angegeben)
      .wenn(vorhanden(".") && leer("Anrede"))
      .melde("Anrede", "Bei Ehefrau / Lebenspartner(in) B nach dem LPartG ist die Anrede anzugeben.");
}

void abweichenderAbsender(Regelwerk& w, const std::string& gruppe, const Stammdatenregeln& regeln) {
  w.abschnitt(gruppe);

  w.fehler("Abweichender_Absender_ohne_Name", regeln.Abweichender_Absender_ohne_Name)
      .wenn(vorhanden(".") && leer("Name"))
      .melde("Name",
             "Es wurden Angaben zu einem abweichenden Absender des Antrags gemacht. Bitte geben Sie auch dessen Namen ein.");

  // The finding names the field Name of the sender, because none of the four address groups is
  // there to point to.
  w.fehler("Abweichender_Absender_ohne_Adresse", regeln.Abweichender_Absender_ohne_Adresse)
      .wenn(vorhanden(".") && fehlt("Strassenadresse_Inland", "Strassenadresse_Ausland",
                                    "Postfachadresse_Inland", "Grosskundenadresse_Inland"))
      .melde("Name",
             "Es wurden Angaben zu einem abweichenden Absender des Antrags gemacht. Bitte geben Sie dazu dessen Inlands-, Auslands-, Postfach- oder Großkundenanschrift an.");

  // Can do without vorhanden("."), since a count above 1 implies that the group is there.
  w.fehler("Abweichender_Absender_mehrere_Adressen", regeln.Abweichender_Absender_mehrere_Adressen)
      .wenn(anzahl("Strassenadresse_Inland", "Strassenadresse_Ausland", "Postfachadresse_Inland",
                   "Grosskundenadresse_Inland") > 1)
      .melde("Name",
             "Bitte geben Sie nur eine Anschrift (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) an.");

  // Telefon lies in Kontakt, so the section changes here. Rules with paths that count from the
  // sender's own group belong above this line.
  w.abschnitt(gruppe + "/Kontakt");

  // Asks for the sender and not for the open group Kontakt.
  w.hinweis("Abweichender_Absender_Telefon_HW", regeln.Abweichender_Absender_Telefon_HW)
      .wenn(vorhanden("Abweichender_Absender") && leer("Telefon"))
      .melde("Telefon", "Bitte geben Sie eine Telefonnummer für etwaige Rückfragen an.");

  // Gets the path of the sender's group again, not that of Kontakt.
  anschriften(w, gruppe, "", regeln.absenderanschrift);
}

}  // namespace

// Each call leaves its own section open, so a caller has to open a section before adding further
// rules.
void stammdaten(Regelwerk& w, const std::string& wurzel, const Stammdatenregeln& regeln) {
  w.abschnitt(wurzel + "/Ordnungsbegriff");

  w.fehler("Ordnungsbegriff_fehlt", regeln.Ordnungsbegriff_fehlt)
      .dokument()
      .wenn(leer("Steuernummer"))
      .melde("Steuernummer",
             "Bitte geben Sie die Steuernummer an, unter der Sie beim Finanzamt geführt werden.");

  personen(w, wurzel + "/Persoenliche_Daten", regeln);
  personA(w, wurzel + "/Persoenliche_Daten/Person_A", regeln);
  personB(w, wurzel + "/Persoenliche_Daten/Person_B", regeln);
  abweichenderAbsender(w, wurzel + "/Abweichender_Absender", regeln);
}

}  // namespace ostralrules_54_0::datenarten
