// Taxes of a person that are to be deferred: income tax, inheritance tax and others.
#include <string_view>

#include "datenarten/gemeinsam/bundeslaender.h"
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// The same 18 codes that kirchensteuern() spreads over its ten checks. A code added there must be
// added here too, or Stund_086 would not demand the income tax that belongs to it.
constexpr std::string_view kirchensteuerarten[] = {"2130000", "2110000", "2120000", "2120100", "2140400",
                                                   "2140600", "2140700", "2140000", "2140500", "2140900",
                                                   "2140100", "2140200", "2140800", "2150100", "2150200",
                                                   "2150300", "2150400", "2150500"};

// Holds the rules that look at several levies at once: whether there is one, whether the two
// groups are mixed, and whether entries repeat. They need the outer sections, since a rule inside
// one levy sees a single entry.
void abgaben(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg");

  // Marked with dokument() because its condition is that the section itself is missing. The
  // message goes to the income tax field, although another levy would satisfy the rule as well.
  w.fehler("Stund_016")
      .dokument()
      .wenn(fehlt("."))
      .melde("PersSt/EinkommenSt/AbgabeArt", "Bitte geben Sie mindestens eine zu stundende Abgabeart an.");

  // Fires only if both groups are present; either one alone passes.
  w.fehler("Stund_015")
      .wenn(vorhanden("PersSt", "BetriebSt"))
      .melde("PersSt/EinkommenSt/AbgabeArt",
             "In einem Stundungsantrag können Personensteuern und Betriebsteuern nicht gemeinsam erfasst werden. Bitte korrigieren Sie Ihre Eingaben und stellen Sie ggf. zwei gesonderte Anträge.");

  w.abschnitt("/Stundung/ZuStdAbg/PersSt");

  // Faelligkeit belongs to the key, so the same tax may be entered once per due date. Two entries
  // for Jahr 2023 and Zeitraum "00" are accepted if they fall due on different days. The refund
  // rules, which have no due date, compare the other fields only.
  w.fehler("Stund_075")
      .wenn(doppelt("EinkommenSt/AbgabeArt", "EinkommenSt/Jahr", "EinkommenSt/Zeitraum",
                    "EinkommenSt/Faelligkeit"))
      .melde("EinkommenSt/AbgabeArt",
             "Sie haben eine zu stundende Einkommensteuer mehrfach mit identischen Angaben zum Jahr, Zeitraum und zur Fälligkeit angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");

  w.fehler("Stund_076")
      .wenn(doppelt("ErbSchenk/AbgabeArt", "ErbSchenk/Stichtag", "ErbSchenk/Faelligkeit"))
      .melde("ErbSchenk/AbgabeArt",
             "Sie haben eine zu stundende Erbschaft-/Schenkungsteuer mehrfach mit identischen Angaben zum Jahr und zur Fälligkeit angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");

  w.fehler("Stund_077")
      .wenn(doppelt("Uebrige/AbgabeArt", "Uebrige/Jahr", "Uebrige/Zeitraum", "Uebrige/Faelligkeit"))
      .melde("Uebrige/AbgabeArt",
             "Sie haben eine zu stundende Übrige Abgabeart/Nebenleistung mehrfach mit identischen Angaben zum Jahr, Zeitraum und zur Fälligkeit angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");
}

// Rules on a single entry of deferred income tax. Several are shared with the refund claims
// through regelformen.h, but under other rule names and with the applicant's own tax number.
void einkommensteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg/PersSt/EinkommenSt");

  pflicht(w, "Stund_017", "AbgabeArt", "Bitte geben Sie mindestens eine zu stundende Abgabeart an.");

  w.fehler("Stund_018")
      .wenn(gefuellt("AbgabeArt") && leer("Jahr"))
      .melde("Jahr", "Bitte geben Sie ein Jahr an.");

  // Unlike the refund rule Stund_053, this one exempts no AbgabeArt: the codes "2000001",
  // "2000002" and "2350007" need a Zeitraum here as well.
  w.fehler("Stund_019")
      .wenn(gefuellt("AbgabeArt") && leer("Zeitraum"))
      .melde("Zeitraum", "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");

  pflicht(w, "Stund_021", "ZuStundenderBetrag", "Bitte geben Sie einen zu stundenden Betrag ein.");

  // The position in the list decides which check gets which name: the third, "Stund_202", goes to
  // the codes "2120100" and "2140400".
  kirchensteuern(w,
                 {"Stund_200", "Stund_201", "Stund_202", "Stund_203", "Stund_204", "Stund_205", "Stund_206",
                  "Stund_207", "Stund_208", "Stund_209"},
                 "Ordnungsbegriff/Steuernummer",
                 "Die ausgewählte Abgabeart ist in dem lt. Steuernummer ermittelten Bundesland nicht zulässig. Bitte wählen Sie eine zulässige Abgabeart.");

  // Searches the income tax entries for one with "2000000" and the same Jahr and Zeitraum; hier()
  // refers to the entry being checked, plain text() to the candidate. Church tax "2130000" for
  // 2023 and "41" is reported if "2000000" is entered only for 2023 and "00".
  w.fehler("Stund_086")
      .wenn(istEines("AbgabeArt", kirchensteuerarten) &&
            leer(alle("AbgabeArt")
                     .mit(text("AbgabeArt") == "2000000" && text("Jahr") == text(hier("Jahr")) &&
                          text("Zeitraum") == text(hier("Zeitraum")))))
      .melde("AbgabeArt",
             "Die Finanzbehörden sind nur zur Entscheidung über die Kirchensteuer befugt, soweit auch über die zugrundeliegende Einkommensteuer desselben Zeitraums entschieden wird. Bitte wählen Sie daher zusätzlich die Einkommensteuer aus. Sofern Ihr Antrag nur Kirchensteuer ohne die entsprechende Einkommensteuer umfassen soll, ist dieser an die zuständige kirchliche Stelle zu richten.");

  jahrZuSpaet(w, "Stund_096");

  // No tax number is compared, in contrast to Stund_113: the taxes to be deferred carry no number
  // of their own, and the rules here use the applicant's.
  w.fehler("Stund_112")
      .wenn(vorhanden(".") && text("SteuerpflichtigerTyp") == "NichtNatPerson")
      .melde("AbgabeArt",
             "Bei dem Antragsteller handelt es sich um eine nichtnatürliche Person. Angaben zur Einkommensteuer sind daher nicht zulässig. Bitte löschen Sie die Angaben zur Einkommensteuer.");

  verspaetungszuschlagNurFuerJahr(w, "Stund_290", "2000001");
  zinsenEinkommensteuer(w, "Stund_618");
}

void erbschaftsteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg/PersSt/ErbSchenk");

  pflicht(w, "Stund_022", "AbgabeArt", "Bitte geben Sie mindestens eine zu stundende Abgabeart an.");
  pflicht(w, "Stund_023", "ZuStundenderBetrag", "Bitte geben Sie einen zu stundenden Betrag ein.");
  stichtagInZukunft(w, "Stund_116", "Der Stichtag liegt in der Zukunft. Bitte überprüfen Sie ihre Eingabe.");
}

// Collects the levies without a group of their own, so most rules depend on the value of
// AbgabeArt. They decide whether a levy is dated by Jahr or by Stichtag, and which states and
// periods it allows.
void uebrige(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg/PersSt/Uebrige");

  pflicht(w, "Stund_024", "AbgabeArt", "Bitte geben Sie mindestens eine zu stundende Abgabeart an.");

  // Two conditions must meet: the code "4310000" and a deferral for sonstigeSachlicheGruende. With
  // another StgArt the levy is not rejected here. Stund_221 does the same for "0000018".
  w.fehler("Stund_025")
      .wenn(text("AbgabeArt") == "4310000" && text("StgArt") == sonstigeSachlicheGruende)
      .melde("AbgabeArt",
             "Laut Art der Stundung liegt eine Stundung aus sonstigen sachlichen Billigkeitsgründen vor. Die Stundung der Zweitwohnungssteuer ist daher nicht zulässig. Bitte löschen Sie die Angaben zur Zweitwohnungssteuer.");

  // These three codes are dated by day. They do not overlap with the four codes of Stund_250 and
  // Stund_251, which need a Jahr and must not have a Stichtag; a code in both lists could never be
  // entered correctly.
  pflichtBei(w, "Stund_027", "Stichtag", {"0000018", "0000023", "0000024"},
             "Bitte geben Sie einen Stichtag an.");

  w.fehler("Stund_221")
      .wenn(text("AbgabeArt") == "0000018" && text("StgArt") == sonstigeSachlicheGruende)
      .melde("AbgabeArt",
             "Laut Art der Stundung liegt eine Stundung aus sonstigen sachlichen Billigkeitsgründen vor. Die Stundung von Vollstreckungskosten ist daher nicht zulässig. Bitte löschen Sie die Angaben zu den Vollstreckungskosten.");

  pflicht(w, "Stund_028", "ZuStundenderBetrag", "Bitte geben Sie einen zu stundenden Betrag ein.");
  jahrZuSpaet(w, "Stund_098");
  stichtagInZukunft(w, "Stund_101", "Der angegebene Stichtag liegt in der Zukunft und ist daher ungültig.");

  pflichtBei(w, "Stund_250", "Jahr", {"4100000", "4100009", "4360000", "4310000"},
             "Bitte geben Sie ein Jahr an.");
  ohneStichtag(w, "Stund_251", {"4100000", "4100009", "4360000", "4310000"});
  grundsteuerBremen(w, "Stund_252", "Ordnungsbegriff/Steuernummer");
  grundsteuerBerlinHamburg(w, "Stund_253", "Ordnungsbegriff/Steuernummer");
  grundsteuerNurInStadtstaaten(w, "Stund_254", "Ordnungsbegriff/Steuernummer");
  hundesteuerBremen(w, "Stund_255", "Ordnungsbegriff/Steuernummer");
  // Hamburg is given by the periods it allows, Berlin below by those it bars, and Bremen above
  // accepts "00" alone. So "41" is reported for Hamburg and Bremen but passes for Berlin, while
  // "21" passes only for Hamburg among the three.
  zeitraum(w, "Stund_256", "Ordnungsbegriff/Steuernummer", {"4360000"},
           bundesland("Ordnungsbegriff/Steuernummer") == hamburg && istKeines("Zeitraum", {"21", "22", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Quartal, Monat. Bitte geben Sie einen zulässigen Zeitraum an.");
  zeitraum(w, "Stund_257", "Ordnungsbegriff/Steuernummer", {"4360000"},
           bundesland("Ordnungsbegriff/Steuernummer") == berlin && istEines("Zeitraum", {"21", "22"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr. Bitte geben Sie einen zulässigen Zeitraum an.");
  zweitwohnungsteuer(w, "Stund_258", "Ordnungsbegriff/Steuernummer");
  grunderwerbsteuerOhneZeit(w, "Stund_259");
  // Applies to every AbgabeArt of this group, so it also covers codes that the lists above do not
  // name.
  jahrOderStichtag(w, "Stund_310");
}

}  // namespace

// abgaben() comes first with the rules across levies, then one function per levy. Each opens its
// own section, so their rules do not depend on what was opened before.
void personensteuern(Regelwerk& w) {
  abgaben(w);
  einkommensteuer(w);
  erbschaftsteuer(w);
  uebrige(w);
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
