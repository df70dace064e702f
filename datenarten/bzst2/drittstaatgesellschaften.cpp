// The rules on each company in a third country that a BZSt2 lists.
#include "datenarten/bzst2/regelformen.h"
#include "datenarten/bzst2/regeln.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::bzst2 {

using namespace rulebook;

// Goes through three sections: the company itself, its general details and its further details.
// Each abschnitt call sets the place for the rules after it, so moving a rule across one changes
// where its fields are looked for.
void drittstaatgesellschaften(Regelwerk& w) {
  w.abschnitt("/BZSt2/Mitteilungen/DrittstaatGesellschaft");

  pflicht(w, {"BZSt2_V20_066", "BZSt2_066"}, "DrittstaatGesRechtsform",
          "Bitte geben Sie die Rechtsform der Drittstaat-Gesellschaft an.");
  pflicht(w, {"BZSt2_V20_067", "BZSt2_067"}, "DrittstaatGesArtAdresse",
          "Bitte wählen Sie die Adressart (Drittstaat-Gesellschaft) aus.");

  // The section here is the whole company, so the path to the group of names leads through
  // AllgemeineAngaben. If this rule moved below the next abschnitt call, that part of the path
  // would have to go.
  w.fehler("BZSt2_V20_073", "BZSt2_073")
      .wenn(vorhanden(".") && fehlt(alle("AllgemeineAngaben/DrittstaatGesFirmennamen")))
      .melde("DrittstaatGesFirmenname", "Bitte geben Sie den Firmennamen der Drittstaat-Gesellschaft an.");

  pflicht(w, {"BZSt2_V20_074", "BZSt2_074"}, "DrittstaatGesGruendungDatum",
          "Bitte geben Sie das Gründungsdatum der Drittstaat-Gesellschaft an.");
  pflicht(w, {"BZSt2_V20_075", "BZSt2_075"}, "DrittstaatGesFirmenzweck",
          "Bitte geben Sie eine/n Art der wirtschaftlichen Tätigkeit / Geschäftszweck der Drittstaat-Gesellschaft an.");
  pflicht(w, {"BZSt2_V20_076", "BZSt2_076"}, "BeteiligungAnDrittstaatGes",
          "Bitte geben Sie an, ob Sie eine Beteiligung an der Drittstaat-Gesellschaft haben.");
  pflicht(w, {"BZSt2_V24_101", "BZSt2_101"}, "ArtDrittstaatGesellschaft",
          "Bitte geben Sie an, für welche Art von Drittstaat-Gesellschaft Sie Angaben machen.");

  w.abschnitt("/BZSt2/Mitteilungen/DrittstaatGesellschaft/AllgemeineAngaben");

  // Called as a pair on the same two fields: one for a missing name of the legal form, the other
  // for a name that is not allowed. Keep the fields alike in both calls.
  bezeichnungFehlt(w, {"BZSt2_V20_072", "BZSt2_072"}, "DrittstaatGesRechtsform",
                   "DrittstaatGesSonstigeRechtsform");
  bezeichnungUnzulaessig(w, {"BZSt2_V20_071", "BZSt2_071"}, "DrittstaatGesRechtsform",
                         "DrittstaatGesSonstigeRechtsform");
  wertVerlangt(w, {"BZSt2_V20_070", "BZSt2_070"}, "DrittstaatGesArtAdresse", "c/o-Adresse",
               "DrittstaatGesCOGeberName",
               "Sie haben als Adressart der Drittstaat-Gesellschaft \"c/o-Adresse\" ausgewählt. Bitte geben Sie daher den Namen des c/o-Gebers an.");

  // Either field satisfies the rule. With only SitzDrittstaatGesStaatOrt filled nothing is
  // reported; with both empty the finding names DrittstaatGesOrt.
  w.fehler("BZSt2_V20_069", "BZSt2_069")
      .wenn(vorhanden(".") && leer("SitzDrittstaatGesStaatOrt", "DrittstaatGesOrt"))
      .melde("DrittstaatGesOrt",
             "Bitte vervollständigen Sie die Adresse der Drittstaat-Gesellschaft, indem Sie mindestens den Ort ergänzen.");

  pflicht(w, {"BZSt2_V20_068", "BZSt2_068"}, "DrittstaatGesStaat",
          "Bitte vervollständigen Sie die Adresse der Drittstaat-Gesellschaft, indem Sie mindestens den Staat ergänzen.");

  w.abschnitt("/BZSt2/Mitteilungen/DrittstaatGesellschaft/WeitereAngaben");

  // "1" says that a participation exists. Only then are its start date, here, and its share, in
  // the next call, required. If both are empty, each gets its own finding.
  wertVerlangt(w, {"BZSt2_V20_078", "BZSt2_078"}, "BeteiligungAnDrittstaatGes", "1",
               "AnteilAnDrittstaatGesSeit",
               "Sie haben angegeben, dass Sie an der Drittstaat-Gesellschaft beteiligt sind. Bitte geben Sie daher auch an, seit wann die Beteiligung an der Gesellschaft besteht.");
  wertVerlangt(w, {"BZSt2_V20_077", "BZSt2_077"}, "BeteiligungAnDrittstaatGes", "1", "AnteilAnDrittstaatGes",
               "Sie haben angegeben, dass Sie an der Drittstaat-Gesellschaft beteiligt sind. Bitte geben Sie daher auch Ihren Anteil am Nominalkapital/Kapital (in Prozent) an der Gesellschaft an.");

  // The two fields use "1" in opposite senses: one affirms a participation, the other denies
  // having any. Only "1" in both is a contradiction. The names between dollar signs in the message
  // are those of the two tested fields, so a renamed field must be changed there as well.
  w.fehler("BZSt2_V22_092", "BZSt2_092")
      .wenn(text("BeteiligungAnDrittstaatGes") == "1" && text("KeinErwerbGruendungBeteiligung") == "1")
      .melde("BeteiligungAnDrittstaatGes",
             "Die Angaben widersprechen sich. Sie haben angegeben, dass Sie keine Beteiligung haben ('$KeinErwerbGruendungBeteiligung$') und gleichzeitig geben Sie an, dass Sie eine Beteiligung an einer Drittstaat-Gesellschaft haben ('$BeteiligungAnDrittstaatGes$').");

  // The same pairing as for the legal form, here between the business purpose and its free
  // description.
  beschreibungFehlt(w, {"BZSt2_V24_095", "BZSt2_095"}, "DrittstaatGesFirmenzweck",
                    "DrittstaatGesFirmenzweckSonstiges");
  beschreibungUnzulaessig(w, {"BZSt2_V24_096", "BZSt2_096"}, "DrittstaatGesFirmenzweck",
                          "DrittstaatGesFirmenzweckSonstiges");
}

}  // namespace ostralrules_54_0::datenarten::bzst2
