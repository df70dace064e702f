// The rules on each business or company abroad that a BZSt2 lists.
#include "datenarten/bzst2/regelformen.h"
#include "datenarten/bzst2/regeln.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::bzst2 {

using namespace rulebook;

namespace {

// The values of ArtMitteilung: a business or a permanent establishment, or a participation.
constexpr std::string_view gruendung = "GruendungErwerbAuslBetriebstaette";
// ArtMitteilung values that bring the duties of a participation with them: legal form,
// participants, a complete address and nominal capital. The rules test this list with istEines and
// istKeines, so a value added here changes all of those duties at once.
constexpr std::string_view beteiligungen[] = {"BeteiligungAuslPersGes", "BeteiligungAuslKGVermPerver"};

void artDerMitteilung(Regelwerk& w) {
  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb");

  // The choice is demanded only when KeinErwerbGruendungBeteiligung is "2". With "1", the answer
  // that there is nothing of this kind to report, an empty ArtMitteilung passes.
  w.fehler("BZSt2_V20_021", "BZSt2_021")
      .wenn(vorhanden(".") && text("KeinErwerbGruendungBeteiligung") == "2" && leer("ArtMitteilung"))
      .melde("ArtMitteilung",
             "Bitte wählen Sie aus, ob und hinsichtlich welcher Sachverhalte Sie Mitteilungen angeben.");

  // This rule and the next are a pair. Outside the two participation values a filled legal form is
  // reported by 027, and within them an empty one is reported by 026. One needs the field filled
  // and the other needs it empty, so they cannot both fire for one entry.
  w.fehler("BZSt2_V20_027", "BZSt2_027")
      .wenn(istKeines("ArtMitteilung", beteiligungen) && gefuellt("AuslGesBRechtsform"))
      .melde("AuslGesBRechtsform",
             "Die Angabe einer Rechtsform ist bei einer Mitteilung über die Gründung und den Erwerb von Betrieben und Betriebsstätten im Ausland nicht zulässig.");

  w.fehler("BZSt2_V20_026", "BZSt2_026")
      .wenn(istEines("ArtMitteilung", beteiligungen) && leer("AuslGesBRechtsform"))
      .melde("AuslGesBRechtsform", "Bitte geben Sie eine Rechtsform an.");

  // The same pairing for ArtAuslBetrieb, but tested against the single value gruendung instead of
  // the list. With BeteiligungAuslPersGes a filled field gives 025, and with gruendung an empty
  // one gives 024.
  w.fehler("BZSt2_V20_025", "BZSt2_025")
      .wenn(text("ArtMitteilung") != gruendung && gefuellt("ArtAuslBetrieb"))
      .melde("ArtAuslBetrieb",
             "Sie haben angegeben, dass sich Ihre Mitteilung auf einen ausländischen Betrieb / eine ausländische Betriebsstätte bezieht. Die hier zu bearbeitende Mitteilung ist jedoch keine Mitteilung über die Gründung und den Erwerb von Betrieben und Betriebstätten. Eine Angabe ist daher unzulässig.");

  w.fehler("BZSt2_V20_024", "BZSt2_024")
      .wenn(text("ArtMitteilung") == gruendung && leer("ArtAuslBetrieb"))
      .melde("ArtAuslBetrieb",
             "Bitte wählen Sie aus, ob es sich um Angaben zu einem ausländischen Betrieb oder zu einer ausländischen Betriebstätte handelt.");

  // Participants belong to participations alone: 049 fires if a founding has at least one, 090 if
  // a participation has none. Both findings name ArtMitteilung, because the conflict lies in the
  // choice made there and not in one field of a participant.
  w.fehler("BZSt2_V20_049", "BZSt2_049")
      .wenn(text("ArtMitteilung") == gruendung && einesVorhanden(alle("Beteiligte")))
      .melde("ArtMitteilung",
             "Sie haben \"Mitteilung über die Gründung und den Erwerb von Betrieben oder Betriebsstätten im Ausland\" ausgewählt, deshalb dürfen keine Angaben zu den Beteiligten gemacht werden.");

  w.fehler("BZSt2_V21_090", "BZSt2_090")
      .wenn(istEines("ArtMitteilung", beteiligungen) && fehlt(alle("Beteiligte")))
      .melde("ArtMitteilung",
             "Sie haben angegeben, dass es sich um den Erwerb, die Aufgabe oder die Veränderung einer Beteiligung an ausländischen Personengesellschaften oder den Erwerb oder die Veräußerung von Beteiligungen an einer Körperschaft, Personenvereinigung oder Vermögensmasse mit Sitz und Geschäftsleitung im Ausland handelt. Bitte machen Sie Angaben zu Ihrer / Ihren Beteiligung(en) beziehungsweise zu Beteiligungen einer Person, für die Sie eine Mitteilung abgeben.");

  pflicht(w, {"BZSt2_V20_028", "BZSt2_028"}, "AuslGesBArtAdresse", "Bitte geben Sie die Adressart an.");

  // The condition looks for the group AuslGesBFirmennamen, while the finding points to the field
  // AuslGesBFirmenname. The test on "." keeps the rule quiet when no company abroad is listed.
  w.fehler("BZSt2_V20_039", "BZSt2_039")
      .wenn(vorhanden(".") && fehlt(alle("AuslGesBFirmennamen")))
      .melde("AuslGesBFirmenname", "Bitte geben Sie die Bezeichnung(en) der ausländischen Firma an.");

  pflicht(w, {"BZSt2_V20_040", "BZSt2_040"}, "AuslGesBGruendungDatum",
          "Bitte geben Sie ein Gründungsdatum an.");
  pflicht(w, {"BZSt2_V20_041", "BZSt2_041"}, "AuslGesBFirmenzweck",
          "Bitte geben Sie eine/n Art der wirtschaftlichen Tätigkeit / Geschäftszweck an.");

  // Only one of the two participation values excludes this address type, so the rule compares with
  // that literal and not with the list. BeteiligungAuslPersGes together with "Betriebsstätte"
  // passes here. The umlaut is part of the comparison.
  w.fehler("BZSt2_V24_107", "BZSt2_107")
      .wenn(text("ArtMitteilung") == "BeteiligungAuslKGVermPerver" &&
            text("AuslGesBArtAdresse") == "Betriebsstätte")
      .melde("ArtMitteilung",
             "Bei der gewählten Mitteilungsart ist die Adressart \"Betriebsstätte\" nicht erlaubt.");
}

// An address of a company is complete with a town and its postcode, or with a post-office box.
void adresse(Regelwerk& w) {
  // Shared by the four rules on town, postcode and post-office box below. They apply to
  // participations only, so a founding without any town gets none of these findings.
  const std::string unvollstaendig =
      "Bitte geben Sie zur Vervollständigung der Adresse der ausländischen Gesellschaft mindestens den Ort inkl. PLZ (oder ggf. das Postfach) an.";

  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/Adresse/AuslAdr");

  pflicht(w, {"BZSt2_V20_035", "BZSt2_035"}, "AuslGesBStaat",
          "Bitte geben Sie zur Vervollständigung der Adresse der ausländischen Gesellschaft auch den Staat an.");

  // Either town is enough. If only AuslGesBPostfachOrt is filled, neither this rule nor 037 fires.
  w.fehler("BZSt2_V20_034", "BZSt2_034")
      .wenn(istEines("ArtMitteilung", beteiligungen) && leer("AuslGesBPostfachOrt", "AuslGesBOrt"))
      .melde("AuslGesBOrt", unvollstaendig);

  // The postcode is asked for only once a town is given. A town without a postcode gives 033 and
  // not 034, while an entry with no town at all is left to 034.
  w.fehler("BZSt2_V20_033", "BZSt2_033")
      .wenn(istEines("ArtMitteilung", beteiligungen) && gefuellt("AuslGesBOrt") && leer("AuslGesBPLZ"))
      .melde("AuslGesBPLZ", unvollstaendig);

  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben/Adresse/PostfAdr");

  pflicht(w, {"BZSt2_V20_038", "BZSt2_038"}, "AuslGesBPostfachStaat",
          "Bitte geben Sie zur Vervollständigung der Postfach-Adresse der ausländischen Gesellschaft auch den Staat an.");

  // The same condition as 034, but under the post-office box section, so that the finding lands on
  // the box town. The order of the two fields makes no difference to the test.
  w.fehler("BZSt2_V20_037", "BZSt2_037")
      .wenn(istEines("ArtMitteilung", beteiligungen) && leer("AuslGesBOrt", "AuslGesBPostfachOrt"))
      .melde("AuslGesBPostfachOrt", unvollstaendig);

  // Mirrors 033: a box town without the box itself is incomplete. Without a box town this rule
  // stays quiet.
  w.fehler("BZSt2_V20_036", "BZSt2_036")
      .wenn(istEines("ArtMitteilung", beteiligungen) && gefuellt("AuslGesBPostfachOrt") &&
            leer("AuslGesBPostfach"))
      .melde("AuslGesBPostfach", unvollstaendig);
}

void weitereAngaben(Regelwerk& w) {
  // Two rules share this list. 047 allows at most one of the numbers, and 046 wants at least one
  // as soon as AuslGesBInlandsFA is filled. So an entry with a tax office needs exactly one, and
  // an entry without it may have one or none.
  const Bezug steuernummern[] = {"AuslGesBStNrEinkommensteuer", "AuslGesBStNrFeststellung",
                                 "AuslGesBStNrKoepererschaftsteuer"};

  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/WeitereAngaben");

  // The finding names the income tax number whichever numbers collide. If AuslGesBStNrFeststellung
  // and AuslGesBStNrKoepererschaftsteuer are filled, it still points to
  // AuslGesBStNrEinkommensteuer.
  w.fehler("BZSt2_V20_047", "BZSt2_047")
      .wenn(vorhanden(".") && mehrAlsEines(steuernummern))
      .melde("AuslGesBStNrEinkommensteuer",
             "Sie haben mehr als eine Angabe zur \"Steuernummer\" gemacht, es ist aber nur eine Angabe zulässig. Bitte machen Sie entweder nur Angaben zur \"Steuernummer: Einkommensteuer\" oder \"Steuernummer: Körperschaftsteuer\" oder \"Steuernummer: Gesonderte und einheitliche Feststellung\".");

  w.fehler("BZSt2_V20_046", "BZSt2_046")
      .wenn(gefuellt("AuslGesBInlandsFA") && leer(steuernummern))
      .melde("AuslGesBStNrEinkommensteuer",
             "Sie haben angegeben, dass der ausländische Betrieb/ die ausländische Betriebsstätte bzw. die ausländische Gesellschaft im Inland steuerlich erfasst ist. Bitte geben Sie die inländische Steuernummer des ausländischen Betriebs/ der ausländischen Betriebsstätte bzw. der ausländischen Gesellschaft an");

  // 045 and 044 together tie capital and currency to each other: both are filled or both are
  // empty.
  w.fehler("BZSt2_V20_045", "BZSt2_045")
      .wenn(leer("AuslGesBNominalKapital") && gefuellt("AuslGesBWaehrung"))
      .melde("AuslGesBWaehrung",
             "Sie haben eine Währung ausgewählt, die Angabe ist nur gemeinsam mit einer Angabe zum Nominalkapital / Kapital (Höhe der Gesellschaftereinlage) notwendig und zulässig.");

  w.fehler("BZSt2_V20_044", "BZSt2_044")
      .wenn(gefuellt("AuslGesBNominalKapital") && leer("AuslGesBWaehrung"))
      .melde("AuslGesBWaehrung",
             "Bitte geben die Währung des Nominalkapitals / Kapitals (Höhe der Gesellschaftereinlage) an.");

  // Capital is barred outside the participation values and demanded within them. These rules can
  // fire beside the currency pair: a founding with capital but no currency gives 043 and 044, and
  // a participation with a currency but no capital gives 042 and 045.
  w.fehler("BZSt2_V20_043", "BZSt2_043")
      .wenn(istKeines("ArtMitteilung", beteiligungen) && gefuellt("AuslGesBNominalKapital"))
      .melde("AuslGesBNominalKapital",
             "Sie haben ein Nominalkapital / Kapital (Höhe der Gesellschaftereinlage) angegeben, obwohl Sie Angaben zu einem ausländischen Betrieb oder einer ausländischen Betriebstätte machen. Da Betriebe/Betriebstätten kein Nominalkapital / Kapital (Höhe der Gesellschaftereinlage) haben, ist die Angabe unzulässig.");

  w.fehler("BZSt2_V20_042", "BZSt2_042")
      .wenn(istEines("ArtMitteilung", beteiligungen) && leer("AuslGesBNominalKapital"))
      .melde("AuslGesBNominalKapital",
             "Bitte geben Sie das Nominalkapital / Kapital (Höhe der Gesellschaftereinlage) der ausländischen Gesellschaft an.");

  beschreibungFehlt(w, {"BZSt2_V24_093", "BZSt2_093"}, "AuslGesBFirmenzweck", "AusGesBFirmenzweckSonstiges");
  beschreibungUnzulaessig(w, {"BZSt2_V24_094", "BZSt2_094"}, "AuslGesBFirmenzweck",
                          "AusGesBFirmenzweckSonstiges");
}

}  // namespace

// Adds the rules in the order of the calls. Each helper opens its own section with abschnitt
// before adding rules, so the helpers do not rely on the section that an earlier one left open.
void auslandsgesellschaften(Regelwerk& w) {
  artDerMitteilung(w);

  // Needed before the four calls below, which would otherwise follow on from the section opened in
  // artDerMitteilung.
  w.abschnitt("/BZSt2/Mitteilungen/AuslGesellschaftBetrieb/AllgemeineAngaben");

  bezeichnungFehlt(w, {"BZSt2_V20_032", "BZSt2_032"}, "AuslGesBRechtsform", "AuslGesBSonstigeRechtsform");
  bezeichnungUnzulaessig(w, {"BZSt2_V20_031", "BZSt2_031"}, "AuslGesBRechtsform",
                         "AuslGesBSonstigeRechtsform");
  // This call and the next make the name of the c/o person required with "c/o-Adresse" and barred
  // without it. Mind the argument order: wertVerlangt takes the deciding field and its value
  // first, nurBeiWert takes the restricted field first. All of them are string literals, so a swap
  // would still compile.
  wertVerlangt(w, {"BZSt2_V20_030", "BZSt2_030"}, "AuslGesBArtAdresse", "c/o-Adresse", "AuslGesBCOGeberName",
               "Sie haben als Adressart \"c/o-Adresse\" ausgewählt. Bitte geben Sie daher den Namen des c/o-Gebers an.");
  nurBeiWert(w, {"BZSt2_V20_029", "BZSt2_029"}, "AuslGesBCOGeberName", "AuslGesBArtAdresse", "c/o-Adresse",
             "Der Name des c/o-Gebers ist nur anzugeben, wenn als Adressart \"c/o-Adresse\" ausgewählt wurde.");

  adresse(w);
  weitereAngaben(w);
}

}  // namespace ostralrules_54_0::datenarten::bzst2
