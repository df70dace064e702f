// Refund claims that are to be set off against the deferred taxes.
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/erstattungsformen.h"
#include "datenarten/stundungantrag/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// Works in two sections: first the claim itself, then its levy group. A rule applies to the
// section opened last, so a rule moved across the second abschnitt() call would look for its
// fields in another group.
void ansprueche(Regelwerk& w) {
  w.abschnitt("/Stundung/ErstattungsAnsp");

  // The absolute path leads out of the claim to the attachments of the whole document. Only
  // presence is tested, so a single attachment satisfies the rule for whichever claim names an
  // AbwGlaeubiger.
  w.fehler("Stund_043")
      .dokument()
      .wenn(gefuellt("AbwGlaeubiger") && fehlt(alle("/Anhaenge/Anhaenge/Anhang")))
      .melde("AbwGlaeubiger",
             "Sie haben angegeben, dass es für einen Erstattungsanspruch einen abweichenden Gläubiger gibt. Bitte fügen Sie daher die Abtretungsanzeige als Anhang bei.");

  // This rule and the next tie the claims to StgArt from both sides: verrechnungsstundung needs at
  // least one claim, and with another kind there may be none. alle(".") asks about the claims as a
  // whole, not about a single one.
  w.fehler("Stund_044")
      .wenn(text("StgArt") == verrechnungsstundung && fehlt(alle(".")))
      .melde("Steuernummer", "Bitte geben Sie mindestens einen Erstattungsanspruch an.");

  w.fehler("Stund_045")
      .wenn(text("StgArt") != verrechnungsstundung && einesVorhanden(alle(".")))
      .melde("Steuernummer",
             "Angaben zu einem Erstattungsanspruch sind nur bei einem Antrag auf Stundung aus sachlichen Billigkeitsgründen (Verrechnungsstundung) möglich. Bitte ändern Sie die Art der Stundung oder löschen Sie die Angaben zum Erstattungsanspruch.");

  // One empty field of the two is enough. With the claim's number filled and Begruendung empty,
  // the message still appears at Steuernummer, so the text names both fields.
  w.fehler("Stund_046")
      .wenn(text("StgArt") == verrechnungsstundung && vorhanden(".") &&
            einesLeer("Steuernummer", "Begruendung"))
      .melde("Steuernummer",
             "Es wurden Angaben zu einem Erstattungsanspruch gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Steuernummer mit Erstattungsanspruch' und 'Ursprung des Erstattungsanspruchs'.");

  // The test concerns the whole group AbgabeArtErst, whichever levy it holds. The income tax field
  // is merely the place where the message is shown.
  w.fehler("Stund_047")
      .wenn(text("StgArt") == verrechnungsstundung && vorhanden(".") && fehlt("AbgabeArtErst"))
      .melde("AbgabeArtErst/EinkommenSt/AbgabeArt",
             "Es wurden Angaben zu einem Erstattungsanspruch gemacht. Bitte füllen Sie dazu auch den Abschnitt 'Abgabeart' aus.");

  pflicht(w, "Stund_048", "Steuernummer", "Bitte geben Sie eine gültige Steuernummer an.");
  pflicht(w, "Stund_049", "Begruendung", "Bitte geben Sie den Ursprung des Erstattungsanspruchs an.");

  // Only the value "2" of Begruendung makes ArtAntrag mandatory; with other values it may stay
  // empty.
  w.fehler("Stund_050")
      .wenn(text("Begruendung") == "2" && leer("ArtAntrag"))
      .melde("ArtAntrag", "Bitte machen Sie Angaben zur Art des sonstigen Antrages.");

  // The duplicate rules need the group above the levies, because they compare entries of the same
  // levy with each other. The rules on a single entry follow in the functions below, each one
  // level deeper.
  w.abschnitt("/Stundung/ErstattungsAnsp/AbgabeArtErst");

  const std::string mehrfach =
      "Sie haben einen Erstattungsanspruch zu einer Steuernummer mehrfach mit identischen Angaben zum Jahr und Zeitraum angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.";

  // The three fields form the key together. Two entries with the same AbgabeArt and Jahr, but
  // Zeitraum "41" in one and "42" in the other, are not duplicates.
  w.fehler("Stund_081")
      .wenn(doppelt("EinkommenSt/AbgabeArt", "EinkommenSt/Jahr", "EinkommenSt/Zeitraum"))
      .melde("EinkommenSt/AbgabeArt", mehrfach);

  w.fehler("Stund_082")
      .wenn(doppelt("UmsatzSt/AbgabeArt", "UmsatzSt/Jahr", "UmsatzSt/Zeitraum"))
      .melde("UmsatzSt/AbgabeArt", mehrfach);

  w.fehler("Stund_083")
      .wenn(doppelt("KoerperschaftSt/AbgabeArt", "KoerperschaftSt/Jahr", "KoerperschaftSt/Zeitraum"))
      .melde("KoerperschaftSt/AbgabeArt", mehrfach);

  // Inheritance tax is keyed by Stichtag instead of Jahr and Zeitraum, so it has a key of two
  // fields and a text of its own.
  w.fehler("Stund_084")
      .wenn(doppelt("ErbSchenk/AbgabeArt", "ErbSchenk/Stichtag"))
      .melde("ErbSchenk/AbgabeArt",
             "Sie haben einen Erbschaft-/Schenkungsteuer Erstattungsanspruch zu einer Steuernummer mehrfach mit identischen Angaben zum Jahr angelegt. Dies ist nicht zulässig. Bitte fassen Sie den Eintrag ggf. zusammen.");

  w.fehler("Stund_085")
      .wenn(doppelt("Uebrige/AbgabeArt", "Uebrige/Jahr", "Uebrige/Zeitraum"))
      .melde("Uebrige/AbgabeArt", mehrfach);
}

// The unnamed namespace matters here: personensteuern.cpp defines a function with the same name
// and signature in the same outer namespace, and without internal linkage the two would clash.
void einkommensteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ErstattungsAnsp/AbgabeArtErst/EinkommenSt");

  // Fires only for verrechnungsstundung. For other kinds of deferral Stund_045 already rejects the
  // claim, so a missing field in it is not reported on top.
  pflichtZurVerrechnung(w, "Stund_051", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");

  // Waits until AbgabeArt is filled, so that an entry without one is not also asked for its year.
  w.fehler("Stund_052")
      .wenn(gefuellt("AbgabeArt") && leer("Jahr"))
      .melde("Jahr", "Bitte geben Sie ein Jahr an.");

  // Late-filing surcharge and interest need no period.
  w.fehler("Stund_053")
      .wenn(istKeines("AbgabeArt", {"2000001", "2000002", "2350007"}) && leer("Zeitraum"))
      .melde("Zeitraum", "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");

  pflichtZurVerrechnung(w, "Stund_054", "ErwErstattung",
                        "Bitte geben Sie den erwarteten Erstattungsbetrag ein.");
  jahrZuSpaet(w, "Stund_088");
  // The names are matched by position with the ten checks in kirchensteuern(), so their order must
  // not change. The state is taken from the tax number of the claim, not from that of the
  // applicant.
  kirchensteuern(w,
                 {"Stund_102", "Stund_103", "Stund_104", "Stund_105", "Stund_106", "Stund_107", "Stund_108",
                  "Stund_109", "Stund_110", "Stund_111"},
                 "Steuernummer",
                 "Die ausgewählte Abgabeart ist in dem lt. Steuernummer mit Erstattungsanspruch ermittelten Bundesland nicht zulässig. Bitte wählen Sie eine zulässige Abgabeart.");
  // A refund of "2000000" for Jahr 2022 and Zeitraum "00" collides with a deferral of the same
  // three values, but not with one for Zeitraum "41". Faelligkeit is not passed, so a different
  // due date does not keep the two apart.
  auchGestundet(w, "Stund_300", "PersSt/EinkommenSt", {"Jahr", "Zeitraum"}, "Einkommensteuer");

  // The tax numbers are compared because the type describes the applicant. A refund under another
  // number may belong to somebody else and can be income tax even if the applicant is not a
  // natural person.
  w.fehler("Stund_113")
      .wenn(vorhanden(".") && text("Ordnungsbegriff/Steuernummer") == text("Steuernummer") &&
            text("SteuerpflichtigerTyp") == "NichtNatPerson")
      .melde("AbgabeArt",
             "Bei dem Antragsteller handelt es sich um eine nichtnatürliche Person. Angaben zur Erstattung von Einkommensteuer sind daher nicht zulässig. Bitte löschen Sie die Angaben zur Einkommensteuer.");

  verspaetungszuschlagNurFuerJahr(w, "Stund_291", "2000001");
  zinsenEinkommensteuer(w, "Stund_619");
}

void umsatzsteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ErstattungsAnsp/AbgabeArtErst/UmsatzSt");

  pflichtZurVerrechnung(w, "Stund_055", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  pflicht(w, "Stund_056", "Jahr", "Bitte geben Sie ein Jahr an.");

  w.fehler("Stund_057")
      .wenn(gefuellt("AbgabeArt") && leer("Zeitraum"))
      .melde("Zeitraum", "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");

  pflichtZurVerrechnung(w, "Stund_058", "ErwErstattung",
                        "Bitte geben Sie den erwarteten Erstattungsbetrag ein.");
  jahrZuSpaet(w, "Stund_092");
  // The path is relative to ZuStdAbg. Business taxes lie below BetriebSt there, whereas income and
  // inheritance tax lie below PersSt.
  auchGestundet(w, "Stund_301", "BetriebSt/UmsatzSt", {"Jahr", "Zeitraum"}, "Umsatzsteuer");
  verspaetungszuschlagUmsatzsteuer(w, "Stund_293");
  zinsenUmsatzsteuer(w, "Stund_295");
}

void koerperschaftsteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ErstattungsAnsp/AbgabeArtErst/KoerperschaftSt");

  pflichtZurVerrechnung(w, "Stund_059", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  pflicht(w, "Stund_060", "Jahr", "Bitte geben Sie ein Jahr an.");

  w.fehler("Stund_061")
      .wenn(gefuellt("AbgabeArt") && leer("Zeitraum"))
      .melde("Zeitraum", "Bitte geben sie einen gültigen Zeitraum für die von Ihnen gewählte Abgabeart an.");

  pflichtZurVerrechnung(w, "Stund_062", "ErwErstattung",
                        "Bitte geben Sie den erwarteten Erstattungsbetrag ein.");
  jahrZuSpaet(w, "Stund_090");
  auchGestundet(w, "Stund_302", "BetriebSt/KoerperschaftSt", {"Jahr", "Zeitraum"}, "Körperschaftsteuer");
  // The surcharge code differs from levy to levy, hence the argument: "2500001" is accepted only
  // with Zeitraum "00".
  verspaetungszuschlagNurFuerJahr(w, "Stund_297", "2500001");

  // The field admits no other periods than these, so that there is nothing to report.
  w.fehler("Stund_621")
      .wenn(istEines("AbgabeArt", {"2500002", "2550007"}) &&
            istKeines("Zeitraum", {"00", "41", "42", "43", "44", "45"}))
      .melde("AbgabeArt",
             "Bei der ausgewählten Abgabeart sind nur folgende Zeiträume zulässig: Jahr, Quartal, Nachträgliche Vorauszahlung. Bitte geben Sie den zulässigen Zeitraum an.");
}

// This levy is dated by a single day, so Stichtag takes the place that Jahr and Zeitraum have in
// the functions above, both in the comparison with the deferred taxes and in the check for future
// dates.
void erbschaftsteuer(Regelwerk& w) {
  w.abschnitt("/Stundung/ErstattungsAnsp/AbgabeArtErst/ErbSchenk");

  pflichtZurVerrechnung(w, "Stund_063", "AbgabeArt", "Bitte wählen Sie eine Abgabeart aus.");
  pflichtZurVerrechnung(w, "Stund_065", "ErwErstattung",
                        "Bitte geben Sie den erwarteten Erstattungsbetrag ein.");
  auchGestundet(w, "Stund_303", "PersSt/ErbSchenk", {"Stichtag"}, "Erbschaft-/Schenkungsteuer");
  stichtagInZukunft(w, "Stund_115", "Der Stichtag liegt in der Zukunft. Bitte überprüfen Sie ihre Eingabe.");
}

}  // namespace

// Each function opens its own section before its first rule, so none relies on the section its
// predecessor left open.
void erstattungsansprueche(Regelwerk& w) {
  ansprueche(w);
  einkommensteuer(w);
  umsatzsteuer(w);
  koerperschaftsteuer(w);
  erbschaftsteuer(w);
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
