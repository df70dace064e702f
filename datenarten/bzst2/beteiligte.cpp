// The rules on each participant of a company abroad.
#include "datenarten/bzst2/regelformen.h"
#include "datenarten/bzst2/regeln.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::bzst2 {

using namespace rulebook;

namespace {

// Who is not the one who reports must be described.
void pflichtBeiAnderen(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  // Anything but "1" in BeteiligterIstMeldender counts as another person. With "1" an empty field
  // passes, otherwise it is reported. The field name is needed twice, in the condition and in the
  // finding, so it is passed by reference, while the rule name and the message are used once and
  // moved on.
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && leer(feld) && text("BeteiligterIstMeldender") != "1")
      .melde(feld, std::move(meldung));
}

// Numbers that may not be given together. Findings name the first.
void schliessenAus(Regelwerk& w, Regelname regel, const std::string& nummer,
                   std::initializer_list<Bezug> andere, std::string meldung) {
  // Works in one direction only: nothing is reported unless nummer itself is filled. To have a
  // clash shown at both numbers, a second call with the roles exchanged is needed, as
  // weitereAngaben does.
  w.fehler(std::move(regel)).wenn(gefuellt(nummer) && einesGefuellt(andere)).melde(nummer, std::move(meldung));
}

void allgemeineAngaben(Regelwerk& w) {
  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte");

  // Uses pflicht and not pflichtBeiAnderen, as do the share and the start date below. These fields
  // describe the participation and not the person, so they are also required when the participant
  // is the one who reports.
  pflicht(w, {"BZSt2_V20_048", "BZSt2_048"}, "Beteiligungsart",
          "Bitte geben Sie an, ob der/die Meldepflichtige: unmittelbar an der zuvor angegebenen ausländischen Gesellschaft beteiligt ist oder mittelbar über die nachfolgend genannte Gesellschaft an der zuvor angegebenen ausländischen Gesellschaft beteiligt ist.");
  pflichtBeiAnderen(w, {"BZSt2_V20_050", "BZSt2_050"}, "BeteiligteArtPerson",
                    "Bitte geben Sie an, ob es sich bei der/dem Beteiligten um eine Person oder Firma handelt.");
  pflichtBeiAnderen(w, {"BZSt2_V20_051", "BZSt2_051"}, "BeteiligteName",
                    "Bitte geben Sie den Nachnamen bzw. Firmennamen, der beteiligten Person/Gesellschaft an.");
  pflichtBeiAnderen(w, {"BZSt2_V20_052", "BZSt2_052"}, "BeteiligteArtAdresse",
                    "Bitte wählen Sie die Adressart für den/die Beteiligte/n aus.");
  pflicht(w, {"BZSt2_V20_060", "BZSt2_060"}, "BeteiligteKapitalAnteil",
          "Sie haben angegeben, dass die/der Beteiligte an einer Gesellschaft beteiligt ist. Bitte ergänzen Sie daher den Anteil am (Nominal-)Kapital in Prozent.");
  pflicht(w, {"BZSt2_V20_061", "BZSt2_061"}, "BeteiligteBeteiligungSeit",
          "Sie haben angegeben, dass die/der Beteiligte an einer Gesellschaft beteiligt ist. Bitte ergänzen Sie daher seit wann die Beteiligung besteht.");

  // The one who reports can only be a direct participant. With "1" here, any Beteiligungsart text
  // other than "unmittelbar" is a contradiction. The finding is placed on BeteiligterIstMeldender,
  // not on the kind of participation.
  w.fehler("BZSt2_V24_097", "BZSt2_097")
      .wenn(text("BeteiligterIstMeldender") == "1" && text("Beteiligungsart") != "unmittelbar")
      .melde("BeteiligterIstMeldender",
             "Sie haben nicht angegeben, dass der anzugebende Beteiligte unmittelbar beteiligt ist und zugleich, dass es sich bei dem Beteiligten um den unmittelbar beteiligten Meldenden handelt. Diese Angaben stehen im Widerspruch.");

  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/AllgemeineAngaben");

  // Forms a pair with 057 below: a legal form is barred unless the participant is a "Firma", and
  // required if it is one. A person with a legal form gives 058, a firm without one gives 057.
  w.fehler("BZSt2_V20_058", "BZSt2_058")
      .wenn(text("BeteiligteArtPerson") != "Firma" && gefuellt("BeteiligteRechtsform"))
      .melde("BeteiligteRechtsform",
             "Wenn es sich bei der Beteiligten nicht um eine Firma handelt, darf auch keine Rechtsform der Gesellschaft angegeben werden.");

  wertVerlangt(w, {"BZSt2_V20_057", "BZSt2_057"}, "BeteiligteArtPerson", "Firma", "BeteiligteRechtsform",
               "Sie haben angegeben, dass es sich bei der Beteiligten um eine Firma handelt. Bitte geben Sie daher die Rechtsform der Gesellschaft an.");
  bezeichnungFehlt(w, {"BZSt2_V20_056", "BZSt2_056"}, "BeteiligteRechtsform", "BeteiligteSonstigeRechtsform");
  bezeichnungUnzulaessig(w, {"BZSt2_V20_055", "BZSt2_055"}, "BeteiligteRechtsform",
                         "BeteiligteSonstigeRechtsform");

  // One town out of three is enough, be it domestic, post-office box or abroad. If only
  // AuslBeteiligteOrt is filled the rule is quiet; if all are empty the finding names
  // BeteiligteOrt.
  w.fehler("BZSt2_V20_054", "BZSt2_054")
      .wenn(vorhanden(".") && leer("BeteiligteOrt", "BeteiligtePostfachOrt", "AuslBeteiligteOrt"))
      .melde("BeteiligteOrt",
             "Bitte geben Sie zur Vervollständigung der Adresse des Beteiligten / der Beteiligten mindestens den Ort bzw. den Postfach Ort an.");

  // One call takes the names of four rules. They are handed over by position, so their order must
  // stay in step with the helper. The three fields after them are the kind of person, the kind of
  // address and the legal form.
  unpassendeAdressart(w,
                      {{{"BZSt2_V24_108", "BZSt2_108"},
                        {"BZSt2_V24_109", "BZSt2_109"},
                        {"BZSt2_V24_110", "BZSt2_110"},
                        {"BZSt2_V24_111", "BZSt2_111"}}},
                      "BeteiligteArtPerson", "BeteiligteArtAdresse", "BeteiligteRechtsform");

  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/AllgemeineAngaben/AuslAdr");

  pflicht(w, {"BZSt2_V20_059", "BZSt2_059"}, "AuslBeteiligteStaat",
          "Bitte geben Sie bei einer ausländischen Adresse den Staat an.");
}

// Shares its name with a helper in auslandsgesellschaften.cpp. The unnamed namespaces keep the two
// apart.
void weitereAngaben(Regelwerk& w) {
  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/Beteiligte/WeitereAngaben");

  // Compares a date of the participant with the founding date of the company. The comparison is
  // strict: a change on the founding day itself passes, one on the day before is reported.
  w.fehler("BZSt2_V20_023", "BZSt2_023")
      .wenn(datum("BeteiligungDatum") < datum("AuslGesBGruendungDatum"))
      .melde("BeteiligungDatum",
             "Das angegebene Datum liegt vor dem Gründungsdatum der Gesellschaft. Die Angabe ist unplausibel. Eine Beteiligung kann nicht vor der Gründung der Gesellschaft aufgegeben / veräußert / geändert worden sein.");

  // The four schliessenAus calls of this function leave one combination open: the identification
  // number together with the income tax number. Other pairs clash and are reported at both ends.
  // With BeteiligteStNrEinkommensteuer and BeteiligteStNrFeststellung filled, 065 names the first
  // and 081 the second. A change to one list therefore needs the matching change in the list of
  // its counterpart.
  schliessenAus(w, {"BZSt2_V20_065", "BZSt2_065"}, "BeteiligteStNrEinkommensteuer",
                {"BeteiligteStNrFeststellung", "BeteiligteStNrKoepererschaftsteuer"},
                "Sie haben im Abschnitt \"Beteiligte\" Angaben zur \"Steuernummer: Gesonderte und einheitliche Feststellung\" oder \"Steuernummer: Körperschaftsteuer\" gemacht, deshalb ist die Angabe der Steuernummer Einkommensteuer nicht zulässig.");
  // The income tax number is left out of this list on purpose of the rule set: 065 does not list
  // BeteiligteIdNr either, so a person may give both.
  schliessenAus(w, {"BZSt2_V20_064", "BZSt2_064"}, "BeteiligteIdNr",
                {"BeteiligteStNrFeststellung", "BeteiligteStNrKoepererschaftsteuer"},
                "Sie haben im Abschnitt \"Beteiligte\" Angaben zur \"Steuernummer: Gesonderte und einheitliche Feststellung\" oder \"Steuernummer: Körperschaftsteuer\" gemacht, deshalb ist die Angabe der Identifikationsnummer nicht zulässig.");

  // A tax office calls for some number to go with it. Any one of the four will do, and the calls
  // around this rule decide which may stand together.
  w.fehler("BZSt2_V20_063", "BZSt2_063")
      .wenn(gefuellt("BeteiligteInlandsFA") &&
            leer("BeteiligteIdNr", "BeteiligteStNrEinkommensteuer", "BeteiligteStNrFeststellung",
                 "BeteiligteStNrKoepererschaftsteuer"))
      .melde("BeteiligteIdNr", "Bitte geben Sie die Identifikationsnummer und/oder eine Steuernummer an.");

  // Works with 102 at the end of this function. A marked event without a date gives 062, and a
  // date without exactly one marked event gives 102. What passes both is either no event and no
  // date, or one event with its date. Two events with a date give 102.
  w.fehler("BZSt2_V20_062", "BZSt2_062")
      .wenn(einesGefuellt("BeteiligungGeaendert", "BeteiligungAufgegeben", "BeteiligungVeraeussert") &&
            leer("BeteiligungDatum"))
      .melde("BeteiligungDatum",
             "Sie haben angegeben, dass sich die Beteiligung geändert hat oder aufgegeben/veräußert wurde. Bitte ergänzen Sie das Datum dieses Ereignisses.");

  // This number and the corporation tax number below exclude all three others, so their lists are
  // longer than the two above.
  schliessenAus(w, {"BZSt2_V20_081", "BZSt2_081"}, "BeteiligteStNrFeststellung",
                {"BeteiligteStNrEinkommensteuer", "BeteiligteStNrKoepererschaftsteuer", "BeteiligteIdNr"},
                "Sie haben im Abschnitt \"Beteiligte\" Angaben zur \"Steuernummer: Einkommensteuer\", \"Steuernummer: Körperschaftsteuer\" oder \"Steuerlichen Identifikationsnummer\" gemacht, deshalb ist die Angabe der \"Steuernummer: Gesonderte und einheitliche Feststellung\" nicht zulässig.");
  schliessenAus(w, {"BZSt2_V20_082", "BZSt2_082"}, "BeteiligteStNrKoepererschaftsteuer",
                {"BeteiligteStNrEinkommensteuer", "BeteiligteStNrFeststellung", "BeteiligteIdNr"},
                "Sie haben im Abschnitt \"Beteiligte\" Angaben zur \"Steuernummer: Einkommensteuer\", \"Steuernummer: Gesonderte und einheitliche Feststellung\" oder \"Steuerlichen Identifikationsnummer\" gemacht, deshalb ist die Angabe der \"Steuernummer: Körperschaftsteuer\" nicht zulässig.");

  w.fehler("BZSt2_V24_102", "BZSt2_102")
      .wenn(gefuellt("BeteiligungDatum") &&
            nichtGenauEines("BeteiligungGeaendert", "BeteiligungAufgegeben", "BeteiligungVeraeussert"))
      .melde("BeteiligungDatum",
             "Sie haben ein Datum für eine Veränderung, Aufgabe oder Veräußerung der Beteiligung angegeben. Bitte ergänzen Sie, ob sich die Beteiligung geändert hat oder aufgegeben/veräußert wurde.");
}

}  // namespace

// Rules added between these calls would land in the section that allgemeineAngaben opened last,
// the one for the address abroad. Open a section of their own for them first.
void beteiligte(Regelwerk& w) {
  allgemeineAngaben(w);
  weitereAngaben(w);
}

}  // namespace ostralrules_54_0::datenarten::bzst2
