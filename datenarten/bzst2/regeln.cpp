// The rules of BZSt2: those on who reports and on what the message announces. The other files have the
// rules on what it lists.
#include "datenarten/bzst2/regeln.h"

#include "datenarten/bzst2/regelformen.h"
#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::bzst2 {

using namespace rulebook;

namespace {

// Goes through the sections from the root down to the foreign address. A field name counts from
// the section opened last, so moving a rule past a call of abschnitt() changes which field it
// reads.
void meldender(Regelwerk& w) {
  w.abschnitt("/BZSt2");

  immerPflicht(w, {"BZSt2_V20_002", "BZSt2_002"}, "Jahr",
               "Bitte geben Sie an, für welches Jahr Sie Angaben machen.");

  // Fires for none as well as for two or more: IdNr alone passes, IdNr together with WIdNr does
  // not. The finding names IdNr whichever of the five are filled.
  w.fehler("BZSt2_V20_003", "BZSt2_003")
      .dokument()
      .wenn(nichtGenauEines("IdNr", "StNrEinkommensteuer", "StNrFeststellung", "StNrKoerperschaftsteuer",
                            "WIdNr"))
      .melde("IdNr",
             "Bitte geben Sie genau eine Steuernummer oder die Identifikationsnummer bzw. Wirtschafts-Identifikationsnummer an.");

  // Looks at the day of the check, not at the field Jahr that the finding names. On 31.12.2022
  // jahr(heute()) is 2022 and the rule fires, from 01.01.2023 on it is 2023 and the rule stays
  // silent.
  w.fehler("BZSt2_V21_091", "BZSt2_091")
      .dokument()
      .wenn(vorhanden(".") && jahr(heute()) < 2023)
      .melde("Jahr", "ACHTUNG, eine übermittelte Erklärung vor dem 01.01.2023 gilt als nicht eingegangen!");

  // The two halves cover both directions: a number without Finanzamt, and Finanzamt without either
  // number. A tax number such as StNrFeststellung does not count as a partner, so with Finanzamt
  // alone beside it the second half fires.
  w.fehler("BZSt2_V20_085", "BZSt2_085")
      .wenn((einesGefuellt("IdNr", "WIdNr") && leer("Finanzamt")) ||
            (gefuellt("Finanzamt") && leer("IdNr", "WIdNr")))
      .melde("IdNr",
             "Die Identifikationsnummer und die Bundesfinanzamtsnummer bzw. die Wirtschafts-Identifikationsnummer und die Bundesfinanzamtsnummer sind stets gemeinsam anzugeben.");

  w.abschnitt("/BZSt2/AllgemeineAngaben");

  immerPflicht(w, {"BZSt2_V20_012", "BZSt2_012"}, "ArtAdresse", "Bitte wählen Sie die Adressart aus.");
  immerPflicht(w, {"BZSt2_V20_009", "BZSt2_009"}, "Name",
               "Bitte geben Sie Ihren Nachnamen bzw. den Namen der Firma an.");
  immerPflicht(w, {"BZSt2_V20_008", "BZSt2_008"}, "ArtPerson",
               "Bitte geben Sie an, ob es sich um Angaben zu einer Person oder einer Firma handelt.");

  // BZSt2_014 repeats this rule. Both report.
  bezeichnungFehlt(w, {"BZSt2_V20_010", "BZSt2_010"}, "Rechtsform", "SonstigeRechtsform");

  // Counterpart of BZSt2_016 below: a Firma must not have a Geburtsdatum, a Person must have one.
  // If ArtPerson is empty neither matches, and BZSt2_008 reports the gap.
  w.fehler("BZSt2_V20_017", "BZSt2_017")
      .wenn(text("ArtPerson") == "Firma" && gefuellt("Geburtsdatum"))
      .melde("Geburtsdatum",
             "Sie haben angegeben, dass es sich um Angaben zu einer Firma handelt. Die Angabe eines Geburtsdatums ist daher nicht zulässig.");

  wertVerlangt(w, {"BZSt2_V20_016", "BZSt2_016"}, "ArtPerson", "Person", "Geburtsdatum",
               "Sie haben angegeben, dass es sich um Angaben zu einer Person handelt. Bitte geben Sie daher das Geburtsdatum an.");
  // Opposite direction to BZSt2_010 and BZSt2_014: here the name is filled although Rechtsform is
  // empty or holds another value.
  bezeichnungUnzulaessig(w, {"BZSt2_V20_015", "BZSt2_015"}, "Rechtsform", "SonstigeRechtsform");
  bezeichnungFehlt(w, {"BZSt2_V20_014", "BZSt2_014"}, "Rechtsform", "SonstigeRechtsform");
  wertVerlangt(w, {"BZSt2_V20_011", "BZSt2_011"}, "ArtPerson", "Firma", "Rechtsform",
               "Sie haben ausgewählt, dass es sich um Angaben zu einer Firma handelt. Deshalb ist die Auswahl einer Rechtsform erforderlich.");

  // Forbids for a Person what BZSt2_011 demands of a Firma. The rules do not silence each other: a
  // Person with Rechtsform "Sonstige_Rechtsform" and no name for it gets BZSt2_010, BZSt2_014 and
  // BZSt2_098.
  w.fehler("BZSt2_V24_098", "BZSt2_098")
      .wenn(text("ArtPerson") == "Person" && gefuellt("Rechtsform"))
      .melde("Rechtsform",
             "Sie haben angegeben, dass es sich um Angaben zu einer natürlichen Person handelt. Die Angabe einer Rechtsform ist daher nicht zulässig.");

  // The Beteiligte lie in another branch than the open section, hence the full path from the root.
  // The finding goes to PGMeldung, whose value "1" is what makes the tax office necessary.
  w.fehler("BZSt2_V24_099", "BZSt2_099")
      .wenn(text("PGMeldung") == "1" &&
            einesVorhanden(alle("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte")) &&
            leer(alle("BeteiligteInlandsFA")))
      .melde("PGMeldung",
             "Wenn die Mitteilungspflicht von der ausländischen Personengesellschaft, einem Treuhänder oder einer anderen die Interessen der inländischen Beteiligten vertretenden Person wahrgenommen wird, ist zwingend anzugeben, bei welchem Finanzamt der Steuerpflichtige im Inland steuerlich erfasst ist.");

  // The order is that of regeln[0] to regeln[3] in unpassendeAdressart(): two rules on the kind of
  // person, then two on the legal form. Swapping entries would put the wrong code on a finding
  // without any compile error.
  unpassendeAdressart(w,
                      {{{"BZSt2_V24_103", "BZSt2_103"},
                        {"BZSt2_V24_104", "BZSt2_104"},
                        {"BZSt2_V24_105", "BZSt2_105"},
                        {"BZSt2_V24_106", "BZSt2_106"}}},
                      "ArtPerson", "ArtAdresse", "Rechtsform");

  w.abschnitt("/BZSt2/AllgemeineAngaben/Adresse");

  // One of the three places is enough, so an address abroad with just AuslOrt passes here. Whether
  // its state is given is left to BZSt2_100.
  w.fehler("BZSt2_V20_018", "BZSt2_018")
      .dokument()
      .wenn(leer("Ort", "PostfachOrt", "AuslOrt"))
      .melde("Ort",
             "Bitte geben Sie zur Vervollständigung der Adresse mindestens den Ort (ggf. Postfach) an.");

  w.abschnitt("/BZSt2/AllgemeineAngaben/Adresse/AuslAdr");

  // Works in one direction: a place without a state is reported, a state without a place is not.
  w.fehler("BZSt2_V24_100", "BZSt2_100")
      .wenn(gefuellt("AuslOrt") && leer("AuslStaat"))
      .melde("AuslStaat", "Bitte geben Sie den Staat der ausländischen Adresse an.");
}

void mitteilungen(Regelwerk& w) {
  w.abschnitt("/BZSt2/Mitteilungen");

  immerPflicht(w, {"BZSt2_V20_019", "BZSt2_019"}, "KeinErwerbGruendungBeteiligung",
               "Bitte wählen Sie aus, ob und hinsichtlich welcher Sachverhalte Sie Mitteilungen angeben.");

  // Value "1" denies that there is anything to notify, so a single AuslGesellschaftBetrieb already
  // contradicts it.
  w.fehler("BZSt2_V20_020", "BZSt2_020")
      .wenn(einesVorhanden(alle("AuslGesellschaftBetrieb")) && text("KeinErwerbGruendungBeteiligung") == "1")
      .melde("KeinErwerbGruendungBeteiligung",
             "Sie haben angegeben, dass Sie keine ausländischen Betriebe/keine ausländischen Betriebsstätten gegründet, erworben haben und / oder keine meldungspflichtigen Beteiligungen halten. Gleichzeitig haben Sie Angaben zu mindestens einer Mitteilung über - die Gründung und den Erwerb von Betrieben und Betriebsstätten im Ausland, - den Erwerb, die Aufgabe oder die Veränderung einer Beteiligung an ausländischen Personengesellschaften oder - den Erwerb oder die Veräußerung von Beteiligungen an einer Körperschaft, Personenvereinigung oder Vermögensmasse mit Sitz und Geschäftsleitung im Ausland gemacht oder - den beherrschenden oder bestimmenden Einfluss auf eine Drittstaat-Gesellschaft gemacht. Die Angaben sind widersprüchlich.");

  // Value "2" promises notices, so the rule fires when both lists are missing. One
  // DrittstaatGesellschaft without any AuslGesellschaftBetrieb satisfies it.
  w.fehler("BZSt2_V20_022", "BZSt2_022")
      .wenn(text("KeinErwerbGruendungBeteiligung") == "2" &&
            fehlt(alle("AuslGesellschaftBetrieb"), alle("DrittstaatGesellschaft")))
      .melde("KeinErwerbGruendungBeteiligung",
             "Sie haben angegeben, dass Sie einen ausländischen Betrieb/eine ausländische Betriebsstätte gegründet bzw. erworben haben und / oder eine meldungspflichtige Beteiligungen halten. Bitte machen Sie Angaben zu mindestens einer Mitteilung über - die Gründung und den Erwerb von Betrieben und Betriebsstätten im Ausland, - den Erwerb, die Aufgabe oder die Veränderung einer Beteiligung an ausländischen Personengesellschaften oder - den Erwerb oder die Veräußerung von Beteiligungen an einer Körperschaft, Personenvereinigung oder Vermögensmasse mit Sitz und Geschäftsleitung im Ausland oder - den beherrschenden oder bestimmenden Einfluss auf eine Drittstaat-Gesellschaft.");
}

}  // namespace

// Entry point that puts the rules of this Datenart together. The two functions above and
// anhaenge() open their own sections first, so they do not depend on what the call before them
// left open.
void regeln(Regelwerk& w) {
  meldender(w);
  mitteilungen(w);
  auslandsgesellschaften(w);
  beteiligte(w);
  drittstaatgesellschaften(w);
  // The text becomes part of a rule name, here "Dateitypbeschraenkung_Anh_BZSt2", so changing it
  // renames that rule.
  anhaenge(w, "BZSt2");
}

}  // namespace ostralrules_54_0::datenarten::bzst2
