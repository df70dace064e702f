// The rules of KStAntragEinlagenrueck. Most hold for both versions; the second asks for the papers that prove
// the application, and for amounts by § 27 and § 28 KStG.
#include "datenarten/kstantrageinlagenrueck/regeln.h"

#include <string>
#include <utility>

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::kstantrageinlagenrueck {

using namespace rulebook;

namespace {

Bedingung ausserhalbDesWirtschaftsjahres(const std::string& feld) {
  return gefuellt(feld, "BeginnWj", "EndeWj") &&
         (datum(feld) < datum("BeginnWj") || datum(feld) > datum("EndeWj"));
}

// Catches a street without any place, domestic or foreign. As soon as one of the four place fields
// is filled, this rule is silent and FC_0005, FC_0006 or FC_0007 judges the place. It stands in a
// function of its own because the two versions register it at different points of antrag.
void unvollstaendigeAdresse(Regelwerk& w) {
  w.fehler("PLZ_und_Ort_Pflicht", "FC_0035")
      .wenn(gefuellt("Strasse") && leer("PLZ", "Ort", "Ausland", "Staat"))
      .melde("Strasse", "Es liegt eine unvollständige Adresse vor.");
}

// The section set by abschnitt holds for the rules that follow it, and paths such as "." are read
// against it. A rule moved past the next abschnitt call would therefore be judged in another place
// of the document.
void antrag(Regelwerk& w) {
  w.abschnitt("/KSt1F_27_8");

  // Fires when either end of the year is empty, and also when both are. The message hangs on
  // BeginnWj even if only EndeWj is missing.
  w.fehler("BeginnWJ_EndeWJ_Pflicht", "FC_0002")
      .dokument()
      .wenn(einesLeer("BeginnWj", "EndeWj"))
      .melde("BeginnWj",
             "Der Beginn und das Ende des Wirtschaftsjahres, für das der Antrag gestellt wird, sind anzugeben.");

  // Counterpart of FC_0046 in anteilseigner: this rule finds an application without an Anlage AE,
  // the other an Anlage AE without an application. Together they let neither part stand alone.
  w.fehler("Antrag_ohne_Anlage", "FC_0047")
      .dokument()
      .wenn(vorhanden(".") && fehlt(alle("/AE")))
      .melde("BeginnWj",
             "Es wurde ein Antrag auf Feststellung der Einlagenrückgewähr im Sinne des § 27 Absatz 8 KStG gestellt, jedoch liegt keine Anlage AE vor.");

  // A year that begins and ends on the same day is accepted, as only an earlier end is refused.
  w.fehler("BeginnWJ_nach_EndeWJ", "FC_0003")
      .wenn(datum("EndeWj") < datum("BeginnWj"))
      .melde("BeginnWj", "Das Ende des Wirtschaftsjahres darf nicht vor dessen Beginn liegen.");

  // The result depends on the day of the check: an end of year that is refused today can pass
  // later. An end that falls on the current day is accepted.
  w.fehler("Absicherung_EndeWJ_gegen_heute", "FC_0021")
      .wenn(datum("EndeWj") > heute())
      .melde("EndeWj",
             "Das Ende des Wirtschaftsjahres, für das der Antrag gestellt wird, darf nicht in der Zukunft liegen.");

  // The two groups of papers exclude each other as whole sections, whatever they contain. Which
  // group is needed is decided in unterlagen2 by the kind of the amounts. The rule belongs here
  // because its paths start from the application, above both sections.
  if (w.version() >= 2)
    w.fehler("Weitere_Unterlagen_Nicht_Gemeinsam", "FC_0060")
        .wenn(vorhanden("Uebermittlung/Uebermittlung_NK", "Uebermittlung/Uebermittlung_Andere"))
        .melde("NK_Entwicklung",
               "Angaben zu weiteren Unterlagen, wenn die beantragte Feststellung der Einlagenrückgewähr ausschließlich auf einer Nennkapitalrückzahlung beruht, sowie Angaben zu weiteren Unterlagen, wenn die beantragte Feststellung der Einlagenrückgewähr nicht ausschließlich auf einer Nennkapitalrückzahlung beruht, dürfen nicht gemeinsam angegeben werden.");

  w.abschnitt("/KSt1F_27_8/Allgemein");

  immerPflicht(w, {"Name_Pflicht", "FC_0001"}, "Name",
               "Die Bezeichnung der Körperschaft oder Personenvereinigung ist anzugeben.");

  // Asks for both fields, not merely for their agreement: an application with neither street nor
  // house number is refused as well.
  w.fehler("Adresse_Pflicht", "FC_0004")
      .dokument()
      .wenn(einesLeer("Strasse", "Hausnummer"))
      .melde("Strasse", "Die Angaben zur Straße und Hausnummer sind gemeinsam anzugeben.");

  immerPflicht(w, {"Waehrung_Pflicht", "FC_0008"}, "Waehrung",
               "Die Währung des Nenn-/Stammkapitals ist anzugeben.");

  // The answer given here steers FC_0054 and FC_0055 below, which compare it with the tax number.
  immerPflicht(w, {"OrdNrArt_Pflicht", "FC_0053"}, "OrdNrArt",
               "Bitte machen Sie Angaben im Feld '$OrdNrArt$'.");

  // The foreign fields must be empty, so that mixed entries yield one message instead of two. A
  // domestic postcode alone fires here; the same postcode together with a Staat is left to
  // FC_0007.
  w.fehler("PLZ_Ort_gemeinsam", "FC_0005")
      .wenn(teilweise("PLZ", "Ort") && leer("Ausland", "Staat"))
      .melde("PLZ", "Die inländische Postleitzahl und der Ort sind gemeinsam anzugeben.");

  // Version 1 registers this rule before the foreign address rules, version 2 after them. The two
  // conditions must stay exclusive, or the rule would be registered twice under one name and code.
  if (w.version() == 1) unvollstaendigeAdresse(w);

  // Mirror image of FC_0005 for foreign places, with the domestic fields required to be empty for
  // the same reason.
  w.fehler("Ausland_Staat_gemeinsam", "FC_0006")
      .wenn(teilweise("Ausland", "Staat") && leer("PLZ", "Ort"))
      .melde("Ausland",
             "Die ausländische Postleitzahl, der dazugehörige Ort und der Staat sind gemeinsam anzugeben.");

  // One field from each group is enough to fire, so this covers the mixtures that FC_0005 and
  // FC_0006 leave out by their second condition.
  w.fehler("PLZ_Ausland_nicht_gemeinsam", "FC_0007")
      .wenn(einesGefuellt("PLZ", "Ort") && einesGefuellt("Ausland", "Staat"))
      .melde("Ort",
             "Es ist entweder eine inländische Postleitzahl mit Ort oder eine ausländische Postleitzahl mit Ort und Staat anzugeben.");

  if (w.version() >= 2) unvollstaendigeAdresse(w);

  // An empty house number is already refused by FC_0004, so both messages appear in this case;
  // this one points at the suffix.
  w.fehler("Hausnummerzusatz_nur_bei_Hausnummer", "FC_0043")
      .wenn(gefuellt("Hausnummerzusatz") && leer("Hausnummer"))
      .melde("Hausnummerzusatz",
             "Es wurde ein Hausnummerzusatz angegeben, jedoch keine Hausnummer auf die sich dieser Zusatz bezieht.");

  // Only the line numbers quoted in the message depend on the version; the condition of FC_0050 is
  // the same for both.
  const std::string adresszeilen = w.version() == 1 ? "2 bis 4" : "4 bis 6";
  // Either of GL and Sitz is enough to demand an address. Staat is not among the fields looked at,
  // so a state on its own does not count as an address here.
  w.fehler("AngabeAdresse_bei_Sitz_OdG", "FC_0050")
      .wenn(einesGefuellt("GL", "Sitz") &&
            leer("Strasse", "Hausnummer", "Hausnummerzusatz", "PLZ", "Ort", "Ausland"))
      .melde("GL",
             "Wenn eine Eintragung zum Ort der Geschäftsführung und/oder zum Sitz gemacht wurde, sind auch Angaben zur Adresse in den Zeilen " +
                 adresszeilen + " zu machen.");

  // Together with FC_0055 this ties the number to OrdNrArt: "S" demands a tax number and "O"
  // forbids one. With another value neither rule fires, and an empty OrdNrArt is reported by
  // FC_0053.
  w.fehler("StNr_bedingt_Pflicht", "FC_0054")
      .wenn(text("OrdNrArt") == "S" && leer("Steuernummer"))
      .melde("Steuernummer",
             "Es wurde im Feld $OrdNrArt$ angegeben, dass der Antrag mit einer vorhandenen Steuernummer abgegeben wird. Diese Steuernummer ist im Feld $Steuernummer$ zu erklären.");

  w.fehler("StNr_obwohl_Neuaufnahme", "FC_0055")
      .wenn(text("OrdNrArt") == "O" && gefuellt("Steuernummer"))
      .melde("Steuernummer",
             "Es wurde im Feld $OrdNrArt$ angegeben, dass der Antrag ohne Angabe einer Steuernummer abgegeben wird, da keine Steuernummer vorhanden ist. Im Feld $Steuernummer$ wurde jedoch eine Steuernummer erklärt.");

  w.abschnitt("/KSt1F_27_8/Allgemein/Empfangsvollmacht");

  // All three fields or none: a section that is present but has none of them filled is not
  // reported here.
  w.fehler("Empfangsvollmacht_Angaben_gemeinsam", "FC_0009")
      .wenn(vorhanden(".") && teilweise("Empfang_Name", "Empfang_Strasse", "Empfang_PLZ"))
      .melde("Empfang_Name", "Die Angaben zum Empfangsbevollmächtigten sind gemeinsam anzugeben.");
}

// Version 1 also lets the last assessment be named by its Veranlagungszeitraum, the year in which the fiscal
// year ends.
void vorhergehendeFeststellungen(Regelwerk& w) {
  w.abschnitt("/KSt1F_27_8/Vorhergehend");

  // The applicant must either declare that there was no earlier assessment or give at least one of
  // the two sections. This rule takes the case of neither, FC_0010 the case of both. ELK and
  // ELKRueVorjahr may stand side by side, subject to the comparison of their years below.
  w.fehler("Vorhergehende_Feststellung_Mindestangabe", "FC_0014")
      .dokument()
      .wenn(leer("Vorher_Keine") && fehlt("ELK", "ELKRueVorjahr"))
      .melde("Vorher_Keine",
             "Es fehlt die Angabe, ob in den Vorjahren bereits eine gesonderte Feststellung des steuerlichen Einlagekontos oder der Einlagenrückgewähr vorgenommen wurde oder nicht. In den Fällen der gesonderten Feststellung des steuerlichen Einlagekontos sind Angaben in den Zeilen 16 und 17 zu machen. In den Fällen der Einlagenrückgewähr sind Angaben in den Zeilen 18 bis 20 vorzunehmen. Wurde bisher keine Feststellung vorgenommen, ist Zeile 15 auszufüllen.");

  w.fehler("Keine_vorherige_Feststellung", "FC_0010")
      .wenn(gefuellt("Vorher_Keine") && einesVorhanden("ELK", "ELKRueVorjahr"))
      .melde("Vorher_Keine",
             "Es wurde angegeben, dass für die Vorjahre noch keine gesonderte Feststellung des steuerlichen Einlagekontos oder der Einlagenrückgewähr erfolgte. Jedoch liegen Angaben in den Zeilen 16 bis 20 vor.");

  // Shared by FC_0041 and FC_0042, which find the same contradiction by year and by exact date.
  const std::string zweiFeststellungen =
      "Es wurde angegeben, dass für das selbe Jahr zuletzt sowohl eine gesonderte Feststellung des steuerlichen Einlagekontos nach § 27 Absatz 2 Satz 1 KStG als auch eine gesonderte Feststellung der Einlagenrückgewähr nach § 27 Absatz 8 KStG durchgeführt wurde. Dies ist nicht zulässig.";
  // Field and conversion must be chosen together: Rue_DatumVZ holds a bare year and is read as a
  // number, while Rue_DatumWJ is a date from which the year has to be taken.
  const std::string letzte = w.version() == 1 ? "Rue_DatumVZ" : "Rue_DatumWJ";
  const Zahl jahrDerRueckgewaehr = w.version() == 1 ? zahl(letzte) : jahr(datum(letzte));
  // Compares calendar years, not days. In version 1 an ELK_Datum of 31.12.2019 collides with a
  // Rue_DatumVZ of 2019; in version 2 it collides with a Rue_DatumWJ of 30.06.2019 too, although
  // the dates differ.
  w.fehler("ELK_ELRGVZ_nicht_beide", "FC_0041")
      .wenn(gefuellt("ELK_Datum", letzte) && jahr(datum("ELK_Datum")) == jahrDerRueckgewaehr)
      .melde("ELK_Datum", zweiFeststellungen);

  // Needed for version 1, where FC_0041 looks at Rue_DatumVZ and does not see Rue_DatumWJ. There
  // only the same day counts, not the same year. In version 2 two equal dates also share their
  // year, so both rules report them.
  w.fehler("ELK_ELRGWJ_nicht_zusammen", "FC_0042")
      .wenn(datum("ELK_Datum") == datum("Rue_DatumWJ"))
      .melde("ELK_Datum", zweiFeststellungen);

  w.abschnitt("/KSt1F_27_8/Vorhergehend/ELK");

  // A difference in wording only; both versions demand the same pair of fields.
  const std::string steuernummer = w.version() == 1 ? "die Steuernummer" : "die Steuernummer des Finanzamtes";
  w.fehler("Datum_Steuernummer_zusammen", "FC_0015")
      .wenn(vorhanden(".") && teilweise("ELK_Datum", "ELK_Steuernummer"))
      .melde("ELK_Datum",
             "Das Datum der letztmaligen gesonderten Feststellung des steuerlichen Einlagekontos und " +
                 steuernummer + " sind gemeinsam anzugeben.");

  // The first day of the fiscal year is already too late: with a year beginning on 01.01.2021, an
  // assessment as of 31.12.2020 passes and one as of 01.01.2021 is refused.
  w.fehler("Letzte_Feststellung_ELK_nach_BeginnWJ", "FC_0040")
      .wenn(datum("ELK_Datum") >= datum("BeginnWj"))
      .melde("ELK_Datum",
             "Die letzte gesonderte Feststellung des steuerlichen Einlagekontos nach § 27 Absatz 2 Satz 1 KStG muss vor dem Beginn des Wirtschaftsjahres liegen, für das der Antrag gestellt wird.");

  w.abschnitt("/KSt1F_27_8/Vorhergehend/ELKRueVorjahr");

  // In version 1 the earlier assessment is named by exactly one of the two fields, so neither and
  // both are errors. The check on the section itself keeps applications without an earlier
  // assessment of this kind out of it.
  if (w.version() == 1) {
    w.fehler("DatumWJ_DatumVZ_nicht_gemeinsam", "FC_0024")
        .wenn(vorhanden(".") && nichtGenauEines("Rue_DatumWJ", "Rue_DatumVZ"))
        .melde("Rue_DatumVZ",
               "Wurde in einem Vorjahr eine gesonderte Feststellung nach § 27 Absatz 8 KStG durchgeführt, so ist entweder das Ende des letzten Wirtschaftsjahres oder das Ende des letzten Veranlagungszeitraums anzugeben.");
  } else {
    // Without the choice of a year, the date itself becomes mandatory. The code FC_0024 stays the
    // same in both versions, but the rule has another name.
    pflicht(w, {"DatumWJ_nicht_angegeben", "FC_0024"}, "Rue_DatumWJ",
            "Wurde in einem Vorjahr eine gesonderte Feststellung nach § 27 Absatz 8 KStG durchgeführt, so ist das Ende des letzten Wirtschaftsjahres anzugeben.");
  }

  // Fires for neither number and for both, since exactly one office is to be identified as the
  // source of the earlier assessment.
  w.fehler("Entweder_AZ_oder_Steuernummer", "FC_0025")
      .wenn(vorhanden(".") && nichtGenauEines("Rue_Aktenzeichen_BZSt", "Rue_Steuernummer"))
      .melde("Rue_Aktenzeichen_BZSt",
             "Wenn in einem Vorjahr eine gesonderte Feststellung nach § 27 Absatz 8 KStG durchgeführt wurde, ist entweder das vom Bundeszentralamt für Steuern vergebene Aktenzeichen oder die Steuernummer des Finanzamtes anzugeben.");

  w.fehler("Letzte_Feststellung_ELRG_nach_BeginnWJ", "FC_0038")
      .wenn(datum("Rue_DatumWJ") >= datum("BeginnWj"))
      .melde("Rue_DatumWJ",
             "Das Ende des letzten Wirtschaftsjahres, für das eine Feststellung der Einlagenrückgewähr nach § 27 Absatz 8 KStG erfolgt ist, muss vor dem Beginn des Wirtschaftsjahres, für welches der Antrag gestellt wird, liegen.");

  // Works on years because Rue_DatumVZ has no day. For a year from 01.07.2019 to 30.06.2020, 2020
  // is refused (2020 > 2019) and 2019 passes. For 01.01.2020 to 31.12.2020, 2020 is refused by the
  // second part. For a short year from 01.07.2020 to 31.12.2020, 2020 passes, because an earlier
  // fiscal year may have ended in that same year; hence the test for 1 January.
  if (w.version() == 1) {
    const Zahl letzter = zahl("Rue_DatumVZ");
    const Datum beginn = datum("BeginnWj");
    const Zahl ende = jahr(datum("EndeWj"));
    w.fehler("Letzte_Feststellung_VZ_nicht_nach_BeginnWJ", "FC_0052")
        .wenn(gefuellt("Rue_DatumVZ", "BeginnWj") &&
              ((jahr(beginn) <= ende && letzter > jahr(beginn)) ||
               (jahr(beginn) == ende && tag(beginn) == 1 && monat(beginn) == 1 && letzter == jahr(beginn))))
        .melde("Rue_DatumVZ",
               "Der Veranlagungszeitraum der letzten gesonderten Feststellung der Einlagenrückgewähr nach § 27 Absatz 8 KStG darf nicht dem Veranlagungszeitraum des Wirtschaftsjahres entsprechen, für das der Antrag gestellt wird. Als Veranlagungszeitraum gilt das Jahr, in dem das Wirtschaftsjahr endet.");
  }
}

void leistungen(Regelwerk& w) {
  w.abschnitt("/KSt1F_27_8/Fest");

  immerPflicht(w, {"Absicherung_Eingabe_ELRG", "FC_0017"}, "ELKRuek",
               "Die beantragte Einlagenrückgewähr muss immer angegeben werden.");

  // Ties the total applied for to the single payments: with Leistung_ELKRueck of 300 and 200,
  // ELKRuek has to be 500. The single values are checked further down against their own payment.
  falscheSummeDerWerte(w, {"Berechnung_ELRG", "FC_0016"}, "ELKRuek", "Leistung_ELKRueck",
                       "Die beantragte Einlagenrückgewähr wurde falsch berechnet.");

  w.abschnitt("/KSt1F_27_8/Leistungen");

  // Set on the parent section, because a rule on Leistung itself would have no place to report
  // from if there is none.
  w.fehler("Angabe_Leistung", "FC_0018")
      .dokument()
      .wenn(fehlt(alle("Leistung")))
      .melde("Leistung_Bezeichnung", "Es muss mindestens eine Leistung angegeben werden.");

  // From here on the rules look at one payment at a time. In the messages $#2$ is the number of
  // the entry at the third level of the path, counted from 0, which is Leistung here and Aend
  // under /AE/Besitzdauern; $#0$ is the number of the Anlage AE.
  w.abschnitt("/KSt1F_27_8/Leistungen/Leistung");

  if (w.version() == 1) {
    mindestangaben(w, {"Daten_Leistung_gemeinsam", "FC_0019"},
                   {"Leistung_ELKRueck", "Leistung_Bezeichnung", "Leistung_Beschluss", "Leistung_Abfluss",
                    "Leistung_Betrag"},
                   "Bei der $#2$. Leistung sind die Bezeichnung, der Beschluss, der Abfluss und der Betrag der Leistung sowie die Einlagenrückgewähr zusammen anzugeben.");
  } else {
    // Version 2 splits the amount into Leistung_P27 and Leistung_P28, and one of them is enough.
    // This rule refuses a payment with neither, FC_0056 one with both, so that exactly one amount
    // remains.
    w.fehler("Daten_Leistung_gemeinsam", "FC_0019")
        .wenn(vorhanden(".") && (einesLeer("Leistung_Bezeichnung", "Leistung_Beschluss", "Leistung_Abfluss",
                                           "Leistung_ELKRueck") ||
                                 leer("Leistung_P27", "Leistung_P28")))
        .melde("Leistung_ELKRueck",
               "Bei der $#2$. Leistung sind die Bezeichnung, der Beschluss, der Abfluss, die Einlagenrückgewähr und der Betrag der Leistung oder der Nennkapitalrückzahlung zusammen anzugeben.");
  }

  // Compares only if both values are there; a missing amount is reported by FC_0019. Equal values
  // pass, as a payment may consist wholly of returned contributions.
  const auto uebersteigt = [](const char* betrag) {
    return gefuellt("Leistung_ELKRueck", betrag) && zahl("Leistung_ELKRueck") > zahl(betrag);
  };
  // In version 2 the comparison uses whichever amount stands alone. With Leistung_P28 of 1000,
  // Leistung_P27 empty and Leistung_ELKRueck of 1200 the rule fires. If both amounts are filled,
  // neither branch holds and only FC_0056 reports, since it is open which amount is meant.
  w.fehler("ELK_kleiner_Betrag", "FC_0020")
      .wenn(w.version() == 1 ? uebersteigt("Leistung_Betrag")
                             : (leer("Leistung_P27") && uebersteigt("Leistung_P28")) ||
                                   (leer("Leistung_P28") && uebersteigt("Leistung_P27")))
      .melde("Leistung_ELKRueck",
             "Der Betrag der Einlagenrückgewähr bei der $#2$. Leistung kann nicht größer als der Betrag der Leistung sein.");

  w.fehler("Leistung_aus_anderem_WJ", "FC_0023")
      .wenn(ausserhalbDesWirtschaftsjahres("Leistung_Abfluss"))
      .melde("Leistung_Abfluss",
             "Der Abfluss der $#2$. Leistung liegt nicht innerhalb des Wirtschaftsjahres, für das der Antrag gestellt wird. Die Leistung ist in einem anderen Antrag für das entsprechende Wirtschaftsjahr anzugeben.");

  // A resolution on the day of the payment itself is accepted.
  w.fehler("Datum_Beschluss_nach_Leistung", "FC_0037")
      .wenn(datum("Leistung_Beschluss") > datum("Leistung_Abfluss"))
      .melde("Leistung_Beschluss",
             "Das Datum des gesellschaftsrechtlichen Beschlusses darf nicht nach dem Abfluss der $#2$. Leistung sein.");

  if (w.version() >= 2)
    w.fehler("P27_und_P28NichtGemeinsam", "FC_0056")
        .wenn(gefuellt("Leistung_P27", "Leistung_P28"))
        .melde("Leistung_P27",
               "Die Leistung im Sinne des § 27 Absatz 1 KStG und die Nennkapitalrückzahlung im Sinne des § 28 Absatz 2 KStG dürfen nicht gemeinsam angegeben werden ($#2$. Leistung).");
}

void unterlagen1(Regelwerk& w) {
  w.abschnitt("/KSt1F_27_8/Nachweis");

  // Every application of version 1 gets one of two messages on this field: this error if it is
  // empty, or the reminder FC_0011 if it is filled.
  immerPflicht(w, {"Nachweis_Pflicht", "FC_0012"}, "Nachweis_ausl_Stpfl",
               "Es ist anzugeben in welchem ausländischen Staat eine unbeschränkte Steuerpflicht vorliegt.");

  // A notice, not an error: the document can show that a state was named, but not that the proof
  // was really enclosed.
  w.hinweis("Hinweis_Senden_Nachweis", "FC_0011")
      .wenn(gefuellt("Nachweis_ausl_Stpfl"))
      .melde("Nachweis_ausl_Stpfl",
             "Bitte fügen Sie dem Antrag den Nachweis über die unbeschränkte Steuerpflicht im ausländischen Staat bei.");

  w.abschnitt("/KSt1F_27_8/Uebermittlung");

  w.hinweis("Hinweis_Senden_Anlage", "FC_0013")
      .wenn(gefuellt("Uebermittlung_Anlage"))
      .melde("Uebermittlung_Anlage", "Bitte fügen Sie dem Antrag die beschriebenen Anlagen bei.");
}

// Replaces the notices of version 1 by errors. The general papers are due with every application;
// which further group is due follows from the amounts entered for the payments.
void unterlagen2(Regelwerk& w) {
  w.abschnitt("/KSt1F_27_8/Uebermittlung");

  // One gap among the six fields is enough to fire. The test on the application keeps the rule
  // quiet for a document that has no application, which FC_0046 reports if there is an Anlage AE.
  w.fehler("Uebermittlung_Allgemeine_Nachweise", "FC_0057")
      .dokument()
      .wenn(vorhanden("/KSt1F_27_8") && einesLeer("HR", "Firmenuebersicht", "Vertrag", "Nachweis_Bar",
                                                  "Nachweis_Sach", "Nachweis_Hoehe_Sach"))
      .melde("HR",
             "Bei Angabe des Vordruckes KSt1F_27_8 sind auch Angaben zur Übermittlung des aktuellen Handelsregisterauszugs der Antragstellerin, der Unternehmensübersicht, des Gesellschaftsvertrages (Gründungsvertrag) oder der Satzung der Antragstellerin, von Kontoauszügen zum Nachweis von Bareinlagen und Barleistungen, von Vertragsunterlagen und Buchungsnachweisen von Sacheinlagen und Sachleistungen und von Nachweisen der Höhe von Sacheinlagen und Sachleistungen zu machen.");

  w.abschnitt("/KSt1F_27_8/Uebermittlung/Uebermittlung_NK");

  // Looks at the payments of the whole document, not at a single one: at least one Leistung_P28
  // and not one Leistung_P27. A single Leistung_P27 turns the application into the mixed case and
  // hands it to FC_0059.
  w.fehler("Uebermittlung_Nachweise_NK", "FC_0058")
      .wenn(einesGefuellt(alle("Leistung_P28")) && leer(alle("Leistung_P27")) &&
            einesLeer("NK_Entwicklung", "Nachweis_EinlageNK", "Nachweis_NKRueck", "Nachweis_NKVeraenderung"))
      .melde("NK_Entwicklung",
             "Es wurde angegeben, dass die beantragte Feststellung der Einlagenrückgewähr ausschließlich auf einer Nennkapitalrückzahlung beruht. Dabei sind Angaben zu weiteren Unterlagen in den Zeilen 46 bis 49 zu machen.");

  w.abschnitt("/KSt1F_27_8/Uebermittlung/Uebermittlung_Andere");

  // One Leistung_P27 is enough, even beside payments with Leistung_P28. With P28 on the first
  // payment and P27 on the second, these seven fields are due and those of FC_0058 are not, which
  // fits the ban on giving both groups in FC_0060.
  w.fehler("Uebermittlung_Andere_Nachweise", "FC_0059")
      .wenn(einesGefuellt(alle("Leistung_P27")) &&
            einesLeer("Nachweis_BestandEK", "Nachweis_Ermittlung_ER", "Nachweis_JUE", "Nachweis_Einlage_A",
                      "Nachweis_Leistung", "Nachweis_VeraenderungNK", "Nachweis_Umwandlung"))
      .melde("Nachweis_BestandEK",
             "Es wurde angegeben, dass die beantragte Feststellung der Einlagenrückgewähr nicht ausschließlich auf einer Nennkapitalrückzahlung beruht. Dabei sind Angaben zu weiteren Unterlagen in den Zeilen 50 bis 56 zu machen.");
}

void anfertigung(Regelwerk& w) {
  w.abschnitt("/KSt1F_27_8/Anfertigung");

  // The field name Name also occurs in Allgemein, so the section set above has to be the right one
  // for this block.
  mindestangaben(w, {"Angabe_Mitwirkung_Mindestangaben", "FC_0044"},
                 {"Name", "Strasse_Haus", "PLZ_Ort", "Telefon"},
                 "Es liegen Angaben zur Mitwirkung bei der Anfertigung des Antrags vor. Dabei sind der Name, die Anschrift und die Telefonnummer zusammen anzugeben.");
}

void anteilseigner(Regelwerk& w) {
  w.abschnitt("/AE");

  w.fehler("Anlage_ohne_Antrag", "FC_0046")
      .dokument()
      .wenn(einesVorhanden(alle(".")) && fehlt("/KSt1F_27_8"))
      .melde("AE_Name",
             "Es wurden Angaben auf der Anlage AE zu inländischen Anteilseignern gemacht, jedoch liegt kein Antrag auf Feststellung der Einlagenrückgewähr im Sinne des § 27 Absatz 8 KStG vor.");

  // Tax numbers are compared with tax numbers and identification numbers with identification
  // numbers; one match of either kind is enough.
  w.fehler("Anlage_pro_AE_einmalig", "FC_0048")
      .dokument()
      .wenn(doppelt("AE_Steuernummer") || doppelt("AE_Id"))
      .melde("AE_Steuernummer",
             "Die auf der $#0$. Anlage AE angegebene Steuernummer oder Identifikationsnummer wurde noch auf einer anderen Anlage AE verwendet. Dies ist nicht zulässig.");

  // Compares with those Anlagen only that have a tax number.
  if (w.version() >= 2)
    w.fehler("Anfang_Gesamt_Ungleich", "FC_0061")
        .dokument()
        .wenn(gefuellt("Anfang_Gesamt") &&
              einesGefuellt(alle("AE_Steuernummer")
                                .mit(gefuellt("Anfang_Gesamt") &&
                                     zahl("Anfang_Gesamt") != zahl(hier("Anfang_Gesamt")))))
        .melde("Anfang_Gesamt",
               "Auf den Anlagen AE werden unterschiedliche Angaben zum Gesamtbetrag des Nenn-/Stammkapitals der Körperschaft zum Beginn des Wirtschaftsjahres gemacht. Das ist nicht zulässig.");

  w.abschnitt("/AE/Allgemein");

  w.fehler("AE_Pflichtangaben_Allgemeines", "FC_0026")
      .dokument()
      .wenn(vorhanden("/AE") && einesLeer("AE_Name", "AE_Strasse", "AE_PLZ_Ort") &&
            leer("AE_Id", "AE_Steuernummer"))
      .melde("AE_Name",
             "Der Name und die Adresse des inländischen Anteilseigners sind gemeinsam anzugeben. Darüber hinaus ist entweder die Steuernummer oder die Identifikationsnummer des Anteilseigners anzugeben ($#0$. Anlage AE).");
}

// The change of a holding in percent, of whole percents before and after. It can be told only of an Anlage
// with a single change.
void falscheBeteiligungshoehe(Regelwerk& w, Regelname regel, const char* art, const Zahl& anteilDanach,
                              std::string meldung) {
  // The holding at the start of the year. Each side is rounded before the subtraction, which can
  // differ from rounding the difference: 10000 of 30000 gives 33, after an increase of 10000 it is
  // 67, so 34 is expected and not 33.
  const Zahl vorher = gerundet(100 * zahl("Anfang") / zahl("Anfang_Gesamt"), 0);
  const Zahl nachher = gerundet(100 * anteilDanach / zahl("Gesamt"), 0);
  // Prozent carries no sign, so the absolute difference is compared: from 25 to 30 and from 30 to
  // 25 both expect 5. Only a single change can be checked, because Anfang is the holding at the
  // start of the year and not the one just before a second change. Incomplete entries are left to
  // FC_0028, FC_0030 and FC_0032.
  w.fehler(std::move(regel))
      .dokument()
      .wenn(text("Art") == art && anzahl(alle("Anteil")) == 1 &&
            gefuellt("Prozent", "Anfang", "Anfang_Gesamt", "Anteil", "Gesamt") &&
            zahl("Prozent") != betrag(vorher - nachher))
      .melde("Prozent", std::move(meldung));
}

void besitzdauern(Regelwerk& w) {
  w.abschnitt("/AE/Besitzdauern/BetBeginn");

  w.fehler("Angaben_Stammkapital_Pflicht", "FC_0028")
      .dokument()
      .wenn(vorhanden("/AE") && einesLeer("Anfang", "Anfang_Gesamt"))
      .melde("Anfang",
             "Der Anteil am Nenn-/Stammkapital und der Gesamtbetrag des Nenn-/Stammkapitals sind gemeinsam anzugeben ($#0$. Anlage AE).");

  // A holding equal to the whole capital is allowed, as for a sole shareholder.
  w.fehler("Anteil_groesser_Stammkapital", "FC_0027")
      .wenn(gefuellt("Anfang", "Anfang_Gesamt") && zahl("Anfang") > zahl("Anfang_Gesamt"))
      .melde("Anfang",
             "Der Anteil am Nenn-/Stammkapital kann nicht größer als der Gesamtbetrag des Nenn-/Stammkapitals sein ($#0$. Anlage AE).");

  w.abschnitt("/AE/Besitzdauern/Aend");

  // Art "1" adds the share to the initial holding and "2" below subtracts it. Both calls are
  // registered, but for a given change the comparison with Art lets at most one of them fire.
  falscheBeteiligungshoehe(w, {"Berechnung_Beteiligungshoehe_Zugang", "FC_0029"}, "1",
                           zahl("Anfang") + zahl("Anteil"),
                           "Die Änderung der Beteiligungshöhe in Prozent wurde falsch berechnet ($#0$. Anlage AE, $#2$. Änderung im Wirtschaftsjahr).");
  falscheBeteiligungshoehe(w, {"Berechnung_Beteiligungshoehe_Abgang", "FC_0036"}, "2",
                           zahl("Anfang") - zahl("Anteil"),
                           "Die Änderung der Beteiligungshöhe in Prozent wurde falsch berechnet ($#0$ Anlage AE, $#2$. Änderung im Wirtschaftsjahr).");

  w.fehler("Datum_ausserhalb_WJ_Aenderung", "FC_0049")
      .dokument()
      .wenn(ausserhalbDesWirtschaftsjahres("Dauer_Datum"))
      .melde("Dauer_Datum",
             "Das Datum der Änderung liegt außerhalb des Wirtschaftsjahres für das der Antrag auf Einlagenrückgewähr nach § 27 Absatz 8 KStG gestellt wird ($#0$. Anlage AE, $#2$. Änderung im Wirtschaftsjahr). Diese Änderung ist in einer anderen Anlage AE für das entsprechende Wirtschaftsjahr zu berücksichtigen.");

  // Fires only when the percentage could be worked out from the four amounts. FC_0031 is the
  // opposite case, a percentage without any amount behind it.
  w.fehler("Absicherung1_Berechnung", "FC_0030")
      .wenn(leer("Prozent") && gefuellt("Anfang", "Anfang_Gesamt", "Anteil", "Gesamt"))
      .melde("Prozent",
             "Die Änderung der Beteiligungshöhe des Anteilseigners in Prozent ist anzugeben ($#0$. Anlage AE, $#2$. Änderung im Wirtschaftsjahr).");

  w.fehler("Absicherung2_Berechnung", "FC_0031")
      .wenn(gefuellt("Prozent") && leer("Anteil", "Gesamt", "Anfang", "Anfang_Gesamt"))
      .melde("Anteil",
             "Die Änderung der Beteiligungshöhe des Anteilseigners in Prozent darf nicht angegeben werden ($#0$. Anlage AE, $#2$. Änderung im Wirtschaftsjahr).");

  mindestangaben(w, {"Pflichtangaben_Aenderung", "FC_0032"},
                 {"Art", "Dauer_Datum", "Anteil", "Gesamt", "Prozent"},
                 "Die Art, das Datum, der Anteil am Nenn-/Stammkapital, der zu- oder abgeht, der Gesamtbetrag des Nenn-/Stammkapitals nach der Änderung und die Änderungshöhe des Anteilseigners in Prozent sind zusammen anzugeben ($#0$. Anlage AE, $#2$. Änderung im Wirtschaftsjahr).");
}

}  // namespace

// Blocks may be reordered without changing what they check, as each sets its own section first.
// Some conditions ask for version 1 and others for version 2 or higher, so a later version would
// get the rules of version 2 unless these places are changed.
void regeln(Regelwerk& w) {
  antrag(w);
  vorhergehendeFeststellungen(w);
  leistungen(w);
  // Exactly one of the two blocks is registered. Both work on the section Uebermittlung, but with
  // different fields.
  if (w.version() == 1) {
    unterlagen1(w);
  } else {
    unterlagen2(w);
  }
  anfertigung(w);
  anteilseigner(w);
  besitzdauern(w);
  anhaenge(w, "KStAntragEinlagenrueck");
}

}  // namespace ostralrules_54_0::datenarten::kstantrageinlagenrueck
