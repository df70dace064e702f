// Who applies for which kind of deferral and why, with spouse and differing sender.
#include <string>

#include "datenarten/gemeinsam/anschriften.h"
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// The forms in which an address can be given. `plzUndOrt`: the rule for that of a large customer.
void anschrift(Regelwerk& w, const std::string& gruppe, const char* plzUndOrt) {
  // These helpers take only the path, whereas the postcode rule below gets its number from the
  // caller: Stund_315 for the applicant, Stund_316 for the spouse, Stund_317 for the sender.
  strAdrRegeln(w, gruppe + "/StrAdr");
  auslAdrRegeln(w, gruppe + "/AuslAdr");
  postfAdrRegeln(w, gruppe + "/PostfAdr");

  // This changes the current section and nothing sets it back. Each caller therefore ends with
  // anschrift; names in later rules would otherwise be looked up under GrKdAdr.
  w.abschnitt(gruppe + "/GrKdAdr");
  // Fails when just one of the two is filled, such as a Plz without Ort. Both empty passes, since
  // the callers' counting rules settle which form of address is used.
  w.fehler(plzUndOrt)
      .wenn(teilweise("Plz", "Ort"))
      .melde("Ort", "Die Felder Postleitzahl und Ort müssen gemeinsam angegeben werden.");
}

void antrag(Regelwerk& w) {
  w.abschnitt("/Stundung");

  // One entry of either tax is enough to fail. Since this rejects the whole entry,
  // pflichtWennStundbar in betriebsteuern.cpp stays silent for the same StgArt; change one and the
  // other must follow.
  w.fehler("Stund_220")
      .wenn(text("StgArt") == sonstigeSachlicheGruende &&
            einesVorhanden(alle("ZuStdAbg/BetriebSt/UmsatzSt"), alle("ZuStdAbg/BetriebSt/KoerperschaftSt")))
      .melde("StgArt",
             "Laut Art der Stundung liegt eine Stundung aus sonstigen sachlichen Billigkeitsgründen vor. Die Stundung der Umsatzsteuer sowie Körperschaftsteuer ist daher nicht zulässig. Bitte löschen Sie die entsprechenden Angaben.");

  // Adds the refunds of five kinds of tax, with alle taking in repeated entries. A kind left out
  // here would make Stund_087 compare too small a sum.
  const Zahl erwarteteErstattungen =
      summe(alle("ErstattungsAnsp/AbgabeArtErst/EinkommenSt/ErwErstattung"),
            alle("ErstattungsAnsp/AbgabeArtErst/UmsatzSt/ErwErstattung"),
            alle("ErstattungsAnsp/AbgabeArtErst/KoerperschaftSt/ErwErstattung"),
            alle("ErstattungsAnsp/AbgabeArtErst/ErbSchenk/ErwErstattung"),
            alle("ErstattungsAnsp/AbgabeArtErst/Uebrige/ErwErstattung"));
  // The counterpart over six groups, three personal and three business. Leaving one out would let
  // Stund_087 pass too easily.
  const Zahl zuStundendeBetraege = summe(alle("ZuStdAbg/PersSt/EinkommenSt/ZuStundenderBetrag"),
                                         alle("ZuStdAbg/PersSt/ErbSchenk/ZuStundenderBetrag"),
                                         alle("ZuStdAbg/PersSt/Uebrige/ZuStundenderBetrag"),
                                         alle("ZuStdAbg/BetriebSt/UmsatzSt/ZuStundenderBetrag"),
                                         alle("ZuStdAbg/BetriebSt/KoerperschaftSt/ZuStundenderBetrag"),
                                         alle("ZuStdAbg/BetriebSt/Uebrige/ZuStundenderBetrag"));
  // Equal sums pass: refunds of 500 and 300 cover 800 to be deferred, but 801 is reported.
  w.fehler("Stund_087")
      .wenn(text("StgArt") == verrechnungsstundung && erwarteteErstattungen < zuStundendeBetraege)
      .melde("StgArt",
             "Der insgesamt erwartete Erstattungsbetrag muss mindestens in Höhe des insgesamt zu stundenden Betrags vorliegen. Bitte überprüfen Sie Ihre Eingaben.");

  w.abschnitt("/Stundung/StundArt");
  immerPflicht(w, "Stund_001", "StgArt", "Bitte geben Sie die Art der Stundung an.");

  w.abschnitt("/Stundung/Ordnungsbegriff");
  immerPflicht(w, "Stund_002", "Steuernummer", "Bitte geben Sie eine gültige Steuernummer an.");
}

void steuerpflichtiger(Regelwerk& w) {
  w.abschnitt("/Stundung/Steuerpflichtiger");

  immerPflicht(w, "Stund_003", "SteuerpflichtigerTyp", "Bitte geben Sie die Art der Person an.");
  immerPflicht(w, "Stund_006", "Name", "Bitte geben Sie den Namen oder die Bezeichnung des Unternehmens an.");

  w.fehler("Stund_000")
      .dokument()
      .wenn(fehlt("Adr"))
      .melde("Adr/StrAdr/Str", "Bitte machen Sie Angaben zur Adresse.");

  // One filled field of the four is enough to fail. The next rule takes the other type, so at most
  // one of the two applies to an applicant.
  w.fehler("Stund_004")
      .wenn(text("SteuerpflichtigerTyp") == "NichtNatPerson" &&
            einesGefuellt("IdNr", "GebDa", "Vorname", "Titel"))
      .melde("SteuerpflichtigerTyp",
             "Bei einer nicht natürlichen Person dürfen die Felder ID-Nummer, Geburtsdatum, Vorname und Titel keine Eintragungen enthalten.");

  // Name is also demanded by Stund_006 whatever the type, so a natural person without one meets
  // both conditions.
  w.fehler("Stund_005")
      .wenn(text("SteuerpflichtigerTyp") == "NatPerson" && einesLeer("IdNr", "GebDa", "Name"))
      .melde("SteuerpflichtigerTyp",
             "Bitte geben Sie für natürliche Personen die Felder ID-Nummer, Geburtsdatum und Name gemeinsam an.");

  w.abschnitt("/Stundung/Steuerpflichtiger/Adr");

  // Comparing with 1 catches both mistakes at once: no form of address, and two of them, say
  // StrAdr with PostfAdr.
  w.fehler("Stund_007")
      .dokument()
      .wenn(vorhanden("Steuerpflichtiger") && anzahl("StrAdr", "PostfAdr", "AuslAdr", "GrKdAdr") != 1)
      .melde("StrAdr/Str",
             "Bitte geben Sie genau eine Anschrift (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) an.");

  anschrift(w, "/Stundung/Steuerpflichtiger/Adr", "Stund_315");
}

void ehegatte(Regelwerk& w) {
  w.abschnitt("/Stundung/Ehegatte");

  // SteuerpflichtigerTyp is the applicant's and lies outside this section, while the dot stands
  // for Ehegatte itself. The mere presence of the group is the error, whatever it holds.
  w.fehler("Stund_008")
      .wenn(text("SteuerpflichtigerTyp") == "NichtNatPerson" && vorhanden("."))
      .melde("SteuerpflichtigerTyp",
             "Bei einer nicht natürlichen Person darf der Abschnitt 'Ehefrau/Lebenspartner(in) B' keine Eintragungen enthalten.");

  // The spouse may be left out, hence the test for the group first. IdNr, GebDa and Name are the
  // spouse's here, only the type is the applicant's.
  w.fehler("Stund_009")
      .wenn(text("SteuerpflichtigerTyp") == "NatPerson" && vorhanden(".") &&
            einesLeer("IdNr", "GebDa", "Name"))
      .melde("SteuerpflichtigerTyp",
             "Sie haben Angaben im Abschnitt 'Ehefrau/Lebenspartner(in) B' gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: ID-Nummer, Geburtsdatum und Name.");

  w.abschnitt("/Stundung/Ehegatte/Adr");

  // Unlike Stund_007 this lets a count of 0 pass: without an address of their own the spouse
  // shares the applicant's.
  w.fehler("Stund_010")
      .wenn(vorhanden("Ehegatte") && anzahl("StrAdr", "PostfAdr", "AuslAdr", "GrKdAdr") > 1)
      .melde("StrAdr/Str",
             "Falls abweichend von der Anschrift des Antragstellers, geben Sie bitte genau eine Anschrift des Ehegatten (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) an.");

  anschrift(w, "/Stundung/Ehegatte/Adr", "Stund_316");
}

void abweichenderAbsender(Regelwerk& w) {
  w.abschnitt("/Stundung/AbwAbs");

  pflicht(w, "Stund_011", "Name",
          "Es wurden Angaben zum Übermittler gemacht. Bitte geben Sie auch den Namen des Übermittlers ein.");

  // Covers only the lack of an address and points to Name. Two addresses are left to Stund_014,
  // whose test for exactly one also rejects none.
  w.fehler("Stund_013")
      .wenn(vorhanden(".") && fehlt("AdrAbw/StrAdr", "AdrAbw/AuslAdr", "AdrAbw/PostfAdr", "AdrAbw/GrKdAdr"))
      .melde("Name",
             "Es wurden Angaben zum Übermittler gemacht. Bitte geben Sie dazu eine Inlands-, Auslands-, Postfach- oder Großkundenanschrift an.");

  w.abschnitt("/Stundung/AbwAbs/AdrAbw");

  w.fehler("Stund_014")
      .dokument()
      .wenn(vorhanden("AbwAbs") && anzahl("StrAdr", "PostfAdr", "AuslAdr", "GrKdAdr") != 1)
      .melde("StrAdr/Str",
             "Bitte geben Sie genau eine Anschrift (Inlands-, Auslands-, Postfach- oder Großkundenanschrift) an.");

  anschrift(w, "/Stundung/AbwAbs/AdrAbw", "Stund_317");
}

void begruendung(Regelwerk& w) {
  w.abschnitt("/Stundung/SonstAng");

  // This rule and the next are mirror images: the legal basis must be filled for this one StgArt
  // and empty for the others, so a change to the constant's use belongs in both.
  w.fehler("Stund_072")
      .wenn(text("StgArt") == sonstigeSachlicheGruende && leer("GesGrundlage"))
      .melde("GesGrundlage",
             "Bitte geben Sie die gesetzliche Grundlage an, aus der sich die sonstige, sachlich begründete Stundung ergibt.");

  w.fehler("Stund_073")
      .wenn(text("StgArt") != sonstigeSachlicheGruende && gefuellt("GesGrundlage"))
      .melde("GesGrundlage",
             "Eine gesetzliche Grundlage ist nur bei einer Stundung aus sonstigen, sachlichen Billigkeitsgründen anzugeben. Bitte löschen Sie Ihre Angaben zur gesetzlichen Grundlage.");

  // Explanations are demanded for personal grounds only. No rule here forbids them for other kinds
  // of deferral.
  w.fehler("Stund_074")
      .wenn(text("StgArt") == persoenlicheGruende && leer("Erlaeuterungen"))
      .melde("Erlaeuterungen",
             "Sie haben als Art der Stundung eine Stundung aus persönlichen (wirtschaftlichen) Billigkeitsgründen ausgewählt. Bitte begründen Sie Ihren Antrag in dem Feld 'Erläuterungen'.");
}

}  // namespace

// Each step sets its own section before its first rule, so none relies on the section the step
// before left behind.
void antragsteller(Regelwerk& w) {
  antrag(w);
  steuerpflichtiger(w);
  ehegatte(w);
  abweichenderAbsender(w);
  begruendung(w);
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
