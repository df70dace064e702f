// The rules of KStZerlegungVZ. A corporation divides by wages unless it names keys of its own
// (Zerlegungsmaßstäbe); each annex says which share its Land has of each key.
#include "datenarten/kstzerlegungvz/regeln.h"

#include <string>
#include <string_view>
#include <utility>

#include "datenarten/gemeinsam/anhaenge.h"

namespace ostralrules_54_0::datenarten::kstzerlegungvz {

using namespace rulebook;

namespace {

// Rules of the sections Art and Abweichung both use this, so the path names the parent group as
// well as the field.
Bedingung zerlegungNach(Werte arten) { return istEines("Art/Zerlegung", std::move(arten)); }

// Under §§ 30 and 33 GewStG the corporation has to name its own keys.
Bedingung eigeneMassstaebeNoetig() {
  // Zerlegung_P30 counts only while no kind is given. Together with "2" the result is false, since
  // that kind prescribes its keys; Zerlegung_P30 alone gives true, and so do "4" and "5" with or
  // without it.
  return zerlegungNach({"4", "5"}) || (gefuellt("Art/Zerlegung_P30") && leer("Art/Zerlegung"));
}

// One of the keys is used, but not the one before it. The order in which they are written does not matter.
Bedingung nichtFortlaufend(const Bezug& massstaebe) {
  const auto ohneVorgaenger = [&](std::string_view massstab, std::string_view vorgaenger) {
    return einWertAus(massstaebe, {massstab}) && keinWertAus(massstaebe, {vorgaenger});
  };
  // One test for each key after the first. With Zerl3 and Zerl1 the second test holds, as Zerl2 is
  // missing; with Zerl3, Zerl1 and Zerl2 none holds, nor when no key is used. A sixth key would
  // need a fifth test.
  return ohneVorgaenger("Zerl2", "Zerl1") || ohneVorgaenger("Zerl3", "Zerl2") ||
         ohneVorgaenger("Zerl4", "Zerl3") || ohneVorgaenger("Zerl5", "Zerl4");
}

// Who only runs wind and solar plants, or energy stores, divides by wages and installed capacity alone.

void hoechstensZweiMassstaebe(Regelwerk& w, Regelname regel, std::string_view art,
                              const std::string& betriebe) {
  // Counts groups, not filled fields, and reports from the third one on; too few keys are left to
  // arbeitsloehneUndLeistung. The caller must have opened the section Art, because the message
  // goes to the relative path Zerlegung.
  w.fehler(std::move(regel))
      .wenn(zerlegungNach({art}) && anzahl(alle("Abweichung/Zerl")) > 2)
      .melde("Zerlegung",
             betriebe +
                 ", ist nach dem Verhältnis von Arbeitslöhnen zu installierter Leistung zu zerlegen. Weitere Zerlegungsmaßstäbe sind nicht vorgesehen.");
}

void arbeitsloehneUndLeistung(Regelwerk& w, Regelname regel, std::string_view art,
                              const std::string& faelle) {
  // The groups are picked by the value of their key and not by position, so Zerl2 may be written
  // before Zerl1.
  const Bezug erste = mitSchluessel("Zerl/Bezeichnung", "Zerl1");
  const Bezug zweite = mitSchluessel("Zerl/Bezeichnung", "Zerl2");
  const Bezug ersteEinheit = mitSchluessel("Zerl/Einheit", "Zerl1");
  const Bezug zweiteEinheit = mitSchluessel("Zerl/Einheit", "Zerl2");
  // A single breach is enough, and all share one message. "Arbeitslöhne (Netz)" under Zerl1 is
  // refused, as is a weight on any key. einesLeer asks for both names outright, so the demand does
  // not depend on how a comparison treats an empty field.
  w.fehler(std::move(regel))
      .wenn(zerlegungNach({art}) &&
            (einesGefuellt(alle("Zerl/Gewichtung")) || text(erste) != "Arbeitslöhne" ||
             text(zweite) != "installierte Leistung" || einesLeer(erste, zweite) ||
             text(ersteEinheit) != "€" || text(zweiteEinheit) != "kW"))
      .melde("Zerl/Gewichtung",
             faelle +
                 " 1. Zerlegungsmaßstab \"Arbeitslöhne\" und in den 2. Zerlegungsmaßstab \"installierte Leistung\" einzutragen. Eintragungen zur Gewichtung sind nicht vorzunehmen. Sofern zu den Zerlegungsmaßstäben \"Arbeitslöhne\" und \"installierte Leistung\" eine Einheit angegeben wird, muss diese \"€\" beziehungsweise \"kW\" lauten.");
}

void erklaerung(Regelwerk& w) {
  // Paths without a leading slash are read from the section opened last, so a rule must stay
  // behind its own abschnitt call. "." is the group of the section itself.
  w.abschnitt("/KStZerl2Vorausz");

  w.fehler("Pflichtangaben", "110000")
      .dokument()
      .wenn(einesLeer("Allgemein/VZ", "Allgemein/Bezeichnung") &&
            leer("Ang_Zerl/Art/Zerlegung", "Ang_Zerl/Art/Zerlegung_P30"))
      .melde("Allgemein/Bezeichnung",
             "Der Veranlagungszeitraum, die Bezeichnung der Körperschaft und die Art der Zerlegung sind immer gemeinsam anzugeben.");

  // Works as a pair with the next rule: a form without an annex is reported here, an annex without
  // a form there, and nothing is reported when both or neither exist.
  w.fehler("Mindestens_eine_Anlage", "110023")
      .dokument()
      .wenn(vorhanden(".") && fehlt(alle("/KStZerl2VorauszBS")))
      .melde("Allgemein/VZ",
             "Es wurden Angaben in der Erklärung für die Zerlegung der Körperschaftsteuer-Vorauszahlungen gemacht, jedoch wurden auf keiner Anlage Betriebsstätte Angaben gemacht.");

  w.fehler("Anlage_ohne_Erklaerung", "110027")
      .dokument()
      .wenn(einesVorhanden(alle("/KStZerl2VorauszBS")) && fehlt("."))
      .melde("Allgemein/Bezeichnung",
             "Es wurde mindestens eine Anlage Betriebsstätte angegeben, jedoch liegt keine Erklärung für die Zerlegung der Körperschaftsteuer-Vorauszahlungen vor.");

  w.abschnitt("/KStZerl2Vorausz/Allgemein");

  // The year is extended to its 31 December before the comparison, so a period passes up to and
  // including its last day and is refused from the following 1 January.
  w.fehler("VZ_nicht_vor_aktuellem_Jahr", "110025")
      .wenn(gefuellt("VZ") && datum(31, 12, jahr(datum("VZ"))) < heute())
      .melde("VZ",
             "Der eingegebene Veranlagungszeitraum für die Zerlegung der Körperschaftsteuer-Vorauszahlungen darf nicht in der Vergangenheit liegen.");

  w.abschnitt("/KStZerl2Vorausz/Erg_Ang");
  // The table gives the field a different name in each version, by bis = 1 and ab = 2, so the
  // rules of this section must use the one that exists in the version at hand.
  const char* const angaben = w.version() == 1 ? "Angaben" : "Angaben_Erg";

  // Holds when just one of the two is filled. The hint below needs both, so at most one of these
  // two rules applies to a message.
  w.fehler("Ergaenzende_Angaben", "110032")
      .wenn(teilweise(angaben, "Angaben_Frei"))
      .melde(angaben,
             "Es wurde angegeben, dass ergänzende Angaben oder Sachverhalte zur Steuererklärung zu berücksichtigen sind. Im dazugehörigen Textfeld wurden jedoch keine weiteren Angaben gemacht oder umgekehrt. Bitte prüfen Sie Ihre Eingaben.");

  w.hinweis("Hinweis_Ergaenzende_Angaben", "110031")
      .wenn(gefuellt(angaben, "Angaben_Frei"))
      .melde(angaben,
             w.version() == 1
                 ? "Sie haben ergänzende Angaben eingetragen, die das Finanzamt prüfen wird. Diese Eintragung ist nur zu machen, wenn über die Angaben im Formular hinaus weitere oder abweichende Angaben oder Sachverhalte berücksichtigt werden sollen."
                 : "Sie haben ergänzende Angaben eingetragen, die das Finanzamt prüfen wird. Diese Eintragung ist nur zu machen, wenn einer der in Zeile 6 genannten Sachverhalte vorliegt.");

  w.abschnitt("/KStZerl2Vorausz/Steuerberater/Anfertigung");

  w.fehler("Absicherung_Anfertigung", "110015")
      .wenn(gefuellt("Mandant") && einesLeer("Name", "Strasse_Haus", "PLZ_Ort"))
      .melde("Mandant",
             "Die Angabe einer Mandantennummer ist dem Mitwirkenden an der Steuererklärung vorbehalten, daher müssen bei Angabe einer Mandantennummer auch Angaben zum Namen und zur Straßenadresse (bestehend aus Straße und Hausnummer sowie Postleitzahl und Ort) des Mitwirkenden an der Steuererklärung getätigt werden.");

  w.hinweis("Hinweis_Mandant", "110016")
      .wenn(gefuellt("Mandant") && leer("Mitwirkung/Mitwirk"))
      .melde("Mandant",
             "Es wurden Angaben im Feld Mandantennummer getätigt, die Mitwirkung einer selbständig und eigenverantwortlich tätigen und zur Hilfeleistung in Steuersachen nach §§ 3 und 4 Steuerberatergesetz befugten Person oder Vereinigung wurde jedoch nicht angegeben. Da die Mandantennummer in der Regel von vorgenannten befugten Personen verwendet wird, erscheint dies unplausibel. Sofern die Steuererklärung unter Mitwirkung einer selbständig und eigenverantwortlich tätigen und zur Hilfeleistung in Steuersachen nach §§ 3 und 4 Steuerberatergesetz befugten Person oder Vereinigung erfolgt ist, geben Sie dies bitte entsprechend an.");
}

void zerlegungsmassstaebe(Regelwerk& w) {
  w.abschnitt("/KStZerl2Vorausz/Ang_Zerl/Art");

  hoechstensZweiMassstaebe(w, {"Anzahl_Massstaebe_bei_Stromerzeugung", "110034"}, "2",
                           "Bei Betrieben, die ausschließlich Anlagen zur Erzeugung von Strom und anderen Energieträgern sowie Wärme aus Windenergie und solarer Strahlungsenergie betreiben");

  // Asks whether a group Zerl exists, not whether its fields are filled, so a key with nothing but
  // its Zerlegungsmassstab is already reported.
  w.fehler("Massstab_bei_P29Abs1Nr1", "110036")
      .wenn(zerlegungNach({"1"}) && einesVorhanden(alle("Abweichung/Zerl")))
      .melde("Zerlegung",
             "Bei einer Zerlegung nach § 29 Absatz 1 Nummer 1 GewStG können keine abweichenden Zerlegungsmaßstäbe eingegeben werden. Es werden Arbeitslöhne als Zerlegungsgrundlage unterstellt.");

  // Kind "7" is in the list of values from version 2 on, so version 1 does not get this rule at
  // all.
  if (w.version() >= 2)
    hoechstensZweiMassstaebe(w, {"Anzahl_Massstaebe_bei_Energiespeicheranlagen", "110045"}, "7",
                             "Bei Betrieben, die ausschließlich Energiespeicheranlagen nach § 3 Nummer 15d Energiewirtschaftsgesetz betreiben");

  w.abschnitt("/KStZerl2Vorausz/Ang_Zerl/Abweichung");

  // The helper continues the sentence with " 1. Zerlegungsmaßstab", so the text passed in has to
  // break off right before it. Between the versions only the wording differs.
  arbeitsloehneUndLeistung(w, {"Massstab_bei_Zerlegung_P29Abs1Nr2", "110033"}, "2",
                           w.version() == 1 ? "In den Fällen des § 29 Abs. 1 Nummer 2 GewStG sind in den"
                                            : "In den Fällen des § 29 Absatz 1 Nummer 2 GewStG sind in den");

  w.fehler("Abweichender_Massstab_bei_P33", "110035")
      .wenn(eigeneMassstaebeNoetig() && leer(alle("Zerl/Bezeichnung")))
      .melde("Zerl/Bezeichnung",
             "Bei einer Zerlegung nach § 30 GewStG oder einer besonderen Zerlegung nach § 33 GewStG sind abweichende Zerlegungsmaßstäbe einzutragen.");

  w.fehler("Gleicher_Massstab", "110037")
      .wenn(wiederholt(alle("Zerl/Bezeichnung")))
      .melde("Zerl/Bezeichnung",
             "Es wurde mehrfach der gleiche Zerlegungsmaßstab verwendet. Jeder Zerlegungsmaßstab darf nur einmal erklärt werden.");

  w.fehler("Fortlaufende_Angabe", "110038")
      .wenn(nichtFortlaufend(alle("Zerl/Zerlegungsmassstab")))
      .melde("Zerl/Zerlegungsmassstab", "Die Zerlegungsmaßstäbe müssen fortlaufend eingegeben werden.");

  // alle counts over all keys, while the four fields without it belong to one key at a time. If
  // Zerl1 and Zerl2 are both named and Zerl2 alone lacks its weight, the message begins with
  // "Zweiter Zerlegungsmaßstab:".
  w.fehler("Gemeinsame_Angabe_bei_mehreren_Massstaeben", "110041")
      .wenn(eigeneMassstaebeNoetig() && anzahl(alle("Zerl/Bezeichnung")) > 1 &&
            teilweise("Zerl/Zerlegungsmassstab", "Zerl/Bezeichnung", "Zerl/Einheit", "Zerl/Gewichtung"))
      .melde("Zerl/Zerlegungsmassstab",
             "$Zerl/Zerlegungsmassstab->FT$: Werden mehrere Zerlegungsmaßstäbe eingetragen, müssen Bezeichnung, Einheit und Gewichtung stets gemeinsam eingetragen werden.");

  if (w.version() >= 2)
    arbeitsloehneUndLeistung(w, {"Massstab_bei_Zerlegung_P29Abs1Nr3", "110044"}, "7",
                             "In den Fällen des § 29 Absatz 1 Nummer 3 GewStG sind in dem");

  // Joins the annexes to the main form by the value of the key: the bare name is the field beside
  // Anteil_Zerl, and hier refers to the key for which the rule is being checked.
  const Bezug anteile = alle("/KStZerl2VorauszBS/Zerl/Anteil/Anteil_Zerl")
                            .mit(text("Zerlegungsmassstab") == text(hier("Zerl/Zerlegungsmassstab")));
  // Shares of 0 and 0 for a key are reported, 0 and 5 are not. The test for a filled share keeps
  // out keys for which no annex gives one.
  w.fehler("Summe_Anteile_nicht_0", "110039")
      .dokument()
      .wenn(gefuellt("Zerl/Zerlegungsmassstab") && einesGefuellt(anteile) && summe(anteile) == 0)
      .melde("Zerl/Zerlegungsmassstab",
             "$Zerl/Zerlegungsmassstab->FT$: Die Summe der Anteile aller Bundesländer am Zerlegungsmaßstab darf nicht 0 betragen.");

  // Counterpart of Gemeinsame_Angabe_bei_mehreren_Massstaeben: where own keys are needed, several
  // named keys must each have a weight, while a single key must have none.
  w.fehler("Keine_Gewichtung_bei_einem_Massstab", "110040")
      .dokument()
      .wenn(eigeneMassstaebeNoetig() && anzahl(alle("Zerl/Zerlegungsmassstab")) == 1 &&
            einesGefuellt(alle("Zerl/Gewichtung")))
      .melde("Zerl/Zerlegungsmassstab",
             "Wird nur ein Zerlegungsmaßstab eingetragen, ist eine Gewichtung nicht zulässig.");
}

void betriebsstaetten(Regelwerk& w) {
  w.abschnitt("/KStZerl2VorauszBS");

  w.fehler("Nicht_selbes_Land", "110021")
      .dokument()
      .wenn(vorhanden(".") && doppelt("BS/Land"))
      .melde("BS/Land",
             "Das auf der $#0$. Anlage angegebene Bundesland ist noch auf einer anderen Anlage angegeben worden. Dies ist nicht zulässig.");

  w.fehler("Land_Pflichtangabe", "110024")
      .dokument()
      .wenn(vorhanden(".") && leer("BS/Land"))
      .melde("BS/Land",
             "Es ist das an der Zerlegung beteiligte Bundesland anzugeben ($#0$. Anlage Betriebsstätte).");

  // Guarded by Land, so an annex without it gets Land_Pflichtangabe and not this error as well.
  // One filled share is enough here; a key that lacks its amount is caught by
  // Anteil_immer_angeben.
  w.fehler("Anteil_Pflichtangabe", "110022")
      .wenn(gefuellt("BS/Land") && leer(alle("Zerl/Anteil/Anteil_Zerl")))
      .melde("Zerl/Anteil/Anteil_Zerl",
             "Es ist ein Anteil am Zerlegungsmaßstab anzugeben ($#0$. Anlage Betriebsstätte).");

  w.fehler("Fortlaufende_Angabe_BS", "110043")
      .wenn(nichtFortlaufend(alle("Zerl/Anteil/Zerlegungsmassstab")))
      .melde("Zerl/Anteil/Zerlegungsmassstab",
             w.version() == 1
                 ? "$#0$. Anlage BS: Die Zerlegungsmaßstäbe müssen fortlaufend eingegeben werden."
                 : "$#0$. Anlage Betriebsstätte: Die Zerlegungsmaßstäbe müssen fortlaufend eingegeben werden.");

  w.abschnitt("/KStZerl2VorauszBS/Zerl/Anteil");

  // The numbers in $#0$ and $#2$ count path levels from 0: in /KStZerl2VorauszBS/Zerl/Anteil, 0 is
  // the annex, 1 the group Zerl and 2 the share. Nesting the group differently would change the
  // numbers needed here.
  w.fehler("Anteil_immer_angeben", "110026")
      .wenn(gefuellt("Zerlegungsmassstab") && leer("Anteil_Zerl"))
      .melde("Anteil_Zerl",
             "Es ist der Anteil am Zerlegungsmaßstab anzugeben ($#0$. Anlage Betriebsstätte, $#2$. Zerlegungsmaßstab).");
}

}  // namespace

void regeln(Regelwerk& w) {
  // Each of these three functions opens a section of its own before its first rule, so none
  // depends on the section that the one before it left open.
  erklaerung(w);
  zerlegungsmassstaebe(w);
  betriebsstaetten(w);
  anhaenge(w, "KStZerlegungVZ");
}

}  // namespace ostralrules_54_0::datenarten::kstzerlegungvz
