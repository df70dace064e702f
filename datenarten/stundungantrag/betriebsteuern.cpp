// Taxes of a business that are to be deferred: VAT, corporation tax and others.
#include <string>
#include <utility>

#include "datenarten/gemeinsam/bundeslaender.h"
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// VAT and corporation tax can't be deferred on other objective grounds. There the whole entry is wrong,
// whatever it lacks.
void pflichtWennStundbar(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  // Missing fields go unreported for that StgArt because Stund_220 in antragsteller.cpp already
  // asks for the entry to be deleted. Without the last test the user would be told to complete and
  // to delete the same entry.
  w.fehler(std::move(regel))
      .wenn(vorhanden(".") && leer(feld) && text("StgArt") != sonstigeSachlicheGruende)
      .melde(feld, std::move(meldung));
}

void mehrfacheAbgaben(Regelwerk& w) {
  // The section is the parent of the repeated groups, because duplicates show only when entries
  // are compared with one another.
  w.abschnitt("/Stundung/ZuStdAbg/BetriebSt");

  // All four fields together form the key. Two entries that differ only in Faelligkeit are
  // allowed; two that differ only in the amount still count as duplicates, as the amount is not
  // part of it.
  w.fehler("Stund_078")
      .wenn(doppelt("UmsatzSt/AbgabeArt", "UmsatzSt/Jahr", "UmsatzSt/Zeitraum", "UmsatzSt/Faelligkeit"))
      .melde("UmsatzSt/AbgabeArt",
             "Sie haben eine zu stundende Umsatzsteuer mehrfach mit identischen Angaben zum Jahr, Zeitraum und zur Fälligkeit angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");

  w.fehler("Stund_079")
      .wenn(doppelt("KoerperschaftSt/AbgabeArt", "KoerperschaftSt/Jahr", "KoerperschaftSt/Zeitraum",
                    "KoerperschaftSt/Faelligkeit"))
      .melde("KoerperschaftSt/AbgabeArt",
             "Sie haben eine zu stundende Körperschaftsteuer mehrfach mit identischen Angaben zum Jahr, Zeitraum und zur Fälligkeit angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");

  // The same key is used for the other taxes, although some of them go by a Stichtag, which is not
  // compared.
  w.fehler("Stund_080")
      .wenn(doppelt("Uebrige/AbgabeArt", "Uebrige/Jahr", "Uebrige/Zeitraum", "Uebrige/Faelligkeit"))
      .melde("Uebrige/AbgabeArt",
             "Sie haben eine zu stundende Übrige Abgabeart/Nebenleistung mehrfach mit identischen Angaben zum Jahr, Zeitraum und zur Fälligkeit angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");
}

void umsatzsteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg/BetriebSt/UmsatzSt");

  pflicht(w, "Stund_029", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  pflichtWennStundbar(w, "Stund_030", "Jahr", "Bitte geben Sie ein Jahr an.");

  // Waits for AbgabeArt, since the valid periods depend on it. While that is empty, Stund_029 asks
  // for it and this rule stays silent.
  w.fehler("Stund_031")
      .wenn(gefuellt("AbgabeArt") && leer("Zeitraum") && text("StgArt") != sonstigeSachlicheGruende)
      .melde("Zeitraum", "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");

  pflichtWennStundbar(w, "Stund_032", "ZuStundenderBetrag",
                      "Bitte geben Sie einen zu stundenden Betrag ein.");
  jahrZuSpaet(w, "Stund_093");
  verspaetungszuschlagUmsatzsteuer(w, "Stund_292");
  zinsenUmsatzsteuer(w, "Stund_294");
}

void koerperschaftsteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg/BetriebSt/KoerperschaftSt");

  // Depends on the applicant's type, which is given outside this section. The last test avoids a
  // second demand for deletion beside Stund_220.
  w.fehler("Stund_033")
      .wenn(vorhanden(".") && text("SteuerpflichtigerTyp") == "NatPerson" &&
            text("StgArt") != sonstigeSachlicheGruende)
      .melde("AbgabeArt",
             "Bei dem Antragsteller handelt es sich um eine natürliche Person. Angaben zur Körperschaftsteuer sind daher nicht zulässig. Bitte löschen Sie die Angaben zur Körperschaftsteuer.");

  pflichtWennStundbar(w, "Stund_034", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  pflichtWennStundbar(w, "Stund_035", "Jahr", "Bitte geben Sie ein Jahr an.");

  // Without an AbgabeArt only Stund_034 speaks up, as for VAT with its own pair of rules.
  w.fehler("Stund_036")
      .wenn(gefuellt("AbgabeArt") && leer("Zeitraum") && text("StgArt") != sonstigeSachlicheGruende)
      .melde("Zeitraum", "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");

  pflichtWennStundbar(w, "Stund_037", "ZuStundenderBetrag",
                      "Bitte geben Sie einen zu stundenden Betrag ein.");
  jahrZuSpaet(w, "Stund_094");

  // For corporation tax a missing period is as wrong as one that it does not have.
  w.fehler("Stund_296")
      .wenn(text("AbgabeArt") == "2500001" && (leer("Zeitraum") || istKeines("Zeitraum", {"00"})))
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart ist nur folgender Zeitraum zulässig: Jahreszahlung. Bitte geben Sie den zulässigen Zeitraum an.");

  // The list names what is allowed, so a code outside it fails. The empty period is tested
  // separately; with AbgabeArt 2500002 it also meets the condition of Stund_036, which points to
  // Zeitraum while this one points to AbgabeArt.
  w.fehler("Stund_620")
      .wenn(istEines("AbgabeArt", {"2500002", "2550007"}) &&
            (leer("Zeitraum") || istKeines("Zeitraum", {"00", "41", "42", "43", "44", "45"})))
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart sind folgende Zeiträume zulässig: Jahr, Quartal, Nachträgliche Vorauszahlung. Bitte geben Sie den zulässigen Zeitraum an.");
}

void uebrige(Regelwerk& w) {
  w.abschnitt("/Stundung/ZuStdAbg/BetriebSt/Uebrige");

  // Unlike VAT and corporation tax, this group is not barred as a whole on other objective
  // grounds. Only enforcement costs are, so the rules below can use the plain pflicht.
  w.fehler("Stund_222")
      .wenn(text("AbgabeArt") == "0000018" && text("StgArt") == sonstigeSachlicheGruende)
      .melde("AbgabeArt",
             "Laut Art der Stundung liegt eine Stundung aus sonstigen sachlichen Billigkeitsgründen vor. Die Stundung von Vollstreckungskosten ist daher nicht zulässig. Bitte löschen Sie die Angaben zu den Vollstreckungskosten.");

  pflicht(w, "Stund_038", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  // The year is demanded by this rule and Stund_260 with the same message. Their lists do not
  // overlap, so a missing year is reported once; a code belongs in one of them only.
  pflichtBei(w, "Stund_039", "Jahr", {"1000000", "4000000", "4320100"}, "Bitte geben Sie ein Jahr an.");
  // These seven codes are exactly those of Stund_039 and Stund_260 together: what needs a year
  // needs a period too. A new code has to go into both places.
  pflichtBei(w, "Stund_040", "Zeitraum",
             {"1000000", "4000000", "4320100", "4320000", "4330000", "4331000", "4322000"},
             "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");
  pflicht(w, "Stund_042", "ZuStundenderBetrag", "Bitte geben Sie einen zu stundenden Betrag ein.");
  jahrZuSpaet(w, "Stund_095");
  stichtagInZukunft(w, "Stund_100", "Der angegebene Stichtag liegt in der Zukunft und ist daher ungültig.");

  pflichtBei(w, "Stund_260", "Jahr", {"4330000", "4331000", "4322000", "4320000"},
             "Bitte geben Sie ein Jahr an.");
  ohneStichtag(w, "Stund_261", {"1000000", "4000000", "4320000"});
  gewerbesteuerHamburg(w, "Stund_262", "Ordnungsbegriff/Steuernummer");
  // The state is derived from the tax number, which lies outside this section. For Berlin and
  // Bremen the condition lists the allowed periods and rejects the rest, whereas the message names
  // the forbidden ones.
  zeitraum(w, "Stund_263", "Ordnungsbegriff/Steuernummer", {"4000000"},
           istEines(bundesland("Ordnungsbegriff/Steuernummer"), {berlin, bremen}) &&
               istKeines("Zeitraum", {"41", "42", "43", "44", "45", "00"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Halbjahr und Monat. Bitte geben Sie einen zulässigen Zeitraum an.");
  gewerbesteuerNurInStadtstaaten(w, "Stund_264", "Ordnungsbegriff/Steuernummer");
  kulturtaxeHamburg(w, "Stund_265", "Ordnungsbegriff/Steuernummer");
  // Berlin only, and a single period is excluded: 45 fails for 4331000, while 41 to 44 pass this
  // rule.
  zeitraum(w, "Stund_266", "Ordnungsbegriff/Steuernummer", {"4331000"},
           bundesland("Ordnungsbegriff/Steuernummer") == berlin && text("Zeitraum") == "45",
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
  // Here the list names the forbidden periods, the reverse of Stund_263, so istEines stands where
  // istKeines stood. Berlin is not affected.
  zeitraum(w, "Stund_268", "Ordnungsbegriff/Steuernummer", {"4320100", "4322000"},
           istEines(bundesland("Ordnungsbegriff/Steuernummer"), {bremen, hamburg}) &&
               istEines("Zeitraum", {"41", "42", "43", "44", "45"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Quartal und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
  // The only zeitraum call here whose condition names no state.
  zeitraum(w, "Stund_269", "Ordnungsbegriff/Steuernummer", {"1000000"}, text("Zeitraum") == "45",
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Sondervorauszahlung, Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
  // Neither code appears in the lists that demand a year, nor in the list of Stund_261, so no rule
  // asks for a Stichtag that another one of these forbids.
  pflichtBei(w, "Stund_026", "Stichtag", {"0000018", "0000022"}, "Bitte geben Sie einen Stichtag an.");
  jahrOderStichtag(w, "Stund_311");
  // For Berlin 4320000 excludes the same five periods that Stund_268 excludes for its two codes in
  // Bremen and Hamburg. A separate rule is needed because state and code go together.
  zeitraum(w, "Stund_314", "Ordnungsbegriff/Steuernummer", {"4320000"},
           bundesland("Ordnungsbegriff/Steuernummer") == berlin &&
               istEines("Zeitraum", {"41", "42", "43", "44", "45"}),
           "Bei der ausgewählten Abgabeart sind folgende Zeiträume nicht zulässig: Quartal und Nachträgliche Vorauszahlung. Bitte geben Sie einen zulässigen Zeitraum an.");
}

}  // namespace

// The check for duplicates works on the parent group and the others on single entries. Each step
// sets its own section, so none depends on the one before.
void betriebsteuern(Regelwerk& w) {
  mehrfacheAbgaben(w);
  umsatzsteuer(w);
  koerperschaftsteuer(w);
  uebrige(w);
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
