// The rules of Aufzeichnung146a.
#include "datenarten/aufzeichnung146a/regeln.h"

#include <string>
#include <string_view>
#include <utility>

#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::aufzeichnung146a {
namespace {

using namespace rulebook;

// Registers the checks for the report of electronic cash systems. The functions below open one
// group after another with abschnitt and add errors and hints for it, while regeln at the end runs
// them all. Field names may reach beyond the open group: the stated number of systems is compared
// with the systems themselves, and the closing date of the premises affects every system. The
// helper at the top serves the date fields that must not lie in the future; it compares with a
// strict "greater than", so today's date is accepted.
void nichtInDerZukunft(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  w.fehler(std::move(regel)).wenn(datum(feld) > heute()).melde(feld, std::move(meldung));
}

// Checks the taxpayer from the root down to the two kinds of person. Rules that compare several
// systems, or a root field with another, are also placed here.
void steuerpflichtiger(Regelwerk& w) {
  w.abschnitt("/Aufzeichnung146a");

  immerPflicht(w, {"StNr_Pflicht", "Aufz146a_027"}, "StNr",
               "Bitte geben Sie die Steuernummer des Steuerpflichtigen an.");

  // Demands at least one system. The count check in betriebsstaette skips a form without systems,
  // so the gap is reported once, by this rule.
  w.fehler("Aufzeichnungssystem_angegeben", "Aufz146a_083")
      .dokument()
      .wenn(fehlt(alle("AngabenAufzeichnungssystem")))
      .melde("AngabenAufzeichnungssystem/Art",
             "Bitte machen Sie Angaben zu mindestens einem elektronischen Aufzeichnungssystem. Bitte beachten Sie, dass genau so viele Angaben gemacht werden müssen, wie im Feld \"Anzahl der zugeordneten elektronischen Aufzeichnungssysteme (eAs)\" erklärt werden.");

  immerPflicht(w, {"Bundesfinanzamtsnummer_Pflicht", "Aufz146a_085"}, "Bundesfinanzamtsnummer",
               "Die Bundesfinanzamtsnummer muss im Feld $Bundesfinanzamtsnummer$ angegeben werden.");

  // Looks at the pair, not at the single fields, across the systems of the report. Serial number
  // 17 from two different makers is accepted; the same number twice from one maker is reported.
  w.fehler("SeriennummerAS_Hersteller_eindeutig", "Aufz146a_001")
      .wenn(doppelt("SeriennummerAS", "Hersteller"))
      .melde("SeriennummerAS",
             "Die Angaben zu den elektronischen Aufzeichnungssystemen sind unplausibel. Die Kombination aus Seriennummer und Hersteller wurde mehrfach verwendet. Bitte prüfen Sie Ihre Eingaben.");

  // The first four characters of StNr must equal the office number: a StNr starting with 9198
  // needs Bundesfinanzamtsnummer 9198. The report goes to the office number and quotes its value
  // through the placeholder.
  w.fehler("Bundesfinanzamtsnummer_Pruefung", "Aufz146a_086")
      .wenn(text("Bundesfinanzamtsnummer") != zeichen("StNr", 0, 4))
      .melde("Bundesfinanzamtsnummer",
             "Die angegebene Steuernummer gehört nicht zum als Empfänger der Erklärung angegebenen Finanzamt mit der Bundesfinanzamtsnummer $Bundesfinanzamtsnummer.Wert$. Bitte prüfen Sie ihre Eingabe.");

  w.abschnitt("/Aufzeichnung146a/AllgAngaben");

  // Holds when both groups are absent, the next rule when both are present. Between them exactly
  // one kind of person remains possible.
  w.fehler("Person_Pflicht", "Aufz146a_002")
      .dokument()
      .wenn(fehlt("NatuerlichePerson", "NichtNatuerlichePerson"))
      .melde("NatuerlichePerson/Name",
             "Es wurden keine Eingaben zur Person des Steuerpflichtigen vorgenommen. Bitte ergänzen Sie Ihre Eingaben.");

  w.fehler("Person_Ausschluss", "Aufz146a_003")
      .wenn(vorhanden("NatuerlichePerson", "NichtNatuerlichePerson"))
      .melde("NatuerlichePerson/Name",
             "Die Eingaben zum Steuerpflichtigen sind unplausibel. Es liegen sowohl Eingaben zu einer natürlichen als auch zu einer nicht natürlichen Person vor. Bitte prüfen Sie Ihre Eingaben.");

  // The fields here and in NichtNatuerlichePerson use pflicht, not immerPflicht. One of the two
  // groups is absent in a valid form, and its fields must not be demanded then.
  w.abschnitt("/Aufzeichnung146a/AllgAngaben/NatuerlichePerson");

  pflicht(w, {"IdNr_Pflicht", "Aufz146a_004"}, "IdNr", "Bitte geben Sie die IdNr des Steuerpflichtigen an.");
  pflicht(w, {"Anrede_Pflicht", "Aufz146a_005"}, "Anrede",
          "Bitte geben Sie eine Anrede für den Steuerpflichtigen an.");
  pflicht(w, {"Name_Pflicht", "Aufz146a_006"}, "Name", "Bitte geben Sie den Namen des Steuerpflichtigen an.");
  pflicht(w, {"Vorname_Pflicht", "Aufz146a_007"}, "Vorname",
          "Bitte geben Sie den Vornamen des Steuerpflichtigen an.");
  pflicht(w, {"Geburtsdatum_Pflicht", "Aufz146a_008"}, "Geburtsdatum",
          "Bitte geben Sie das Geburtsdatum des Steuerpflichtigen an.");
  nichtInDerZukunft(w, {"Geburtsdatum_Zukunft", "Aufz146a_081"}, "Geburtsdatum",
                    "Datumsangaben zum Geburtsdatum dürfen nicht in der Zukunft liegen. Bitte prüfen Sie ihre Angaben hierzu.");

  w.abschnitt("/Aufzeichnung146a/AllgAngaben/NichtNatuerlichePerson");

  // Fires when both numbers are filled; it does not demand WIdNr, whatever its name suggests. Both
  // fields belong to the root group, not to this section. As StNr is required there, filling WIdNr
  // conflicts with one rule or the other.
  w.fehler("WIdNr_Pflicht", "Aufz146a_009")
      .wenn(gefuellt("WIdNr", "StNr"))
      .melde("WIdNr", "Die Felder '$WIdNr$' und '$StNr$' dürfen nicht gemeinsam ausgefüllt werden.");

  pflicht(w, {"Firmenname_Pflicht", "Aufz146a_010"}, "Firmenname",
          "Bitte geben Sie die Firma des Steuerpflichtigen an.");
  // Asked for through erwuenscht, like a missing street or house number, although the rule name
  // speaks of Pflicht.
  erwuenscht(w, {"Rechtsform_Pflicht", "Aufz146a_011"}, "Rechtsform",
             "Bitte geben Sie die Rechtsform des Steuerpflichtigen an.");
}

// Checks the taxpayer's address, which is either German or foreign. Rule names such as Plz_Pflicht
// recur in several sections, here and for the premises; the code tells them apart, for example
// Aufz146a_015, 018 and 048.
void adresse(Regelwerk& w) {
  w.abschnitt("/Aufzeichnung146a/AllgAngaben/Adresse");

  // Neither form present gives this error, both present give Aufz146a_013, so exactly one form
  // passes.
  w.fehler("Adresse_Pflicht", "Aufz146a_012")
      .dokument()
      .wenn(fehlt("AdrInl", "AdrAusl"))
      .melde("AdrInl/Strasse", "Bitte geben Sie eine Adresse zum Absender an.");

  w.fehler("Adresse_Ausschluss", "Aufz146a_013")
      .wenn(vorhanden("AdrInl", "AdrAusl"))
      .melde("AdrInl/Strasse",
             "Es sind nur Eingaben zur Inlands- oder Auslandsadresse erlaubt. Bitte prüfen Sie Ihre Eingaben.");

  w.abschnitt("/Aufzeichnung146a/AllgAngaben/Adresse/AdrInl");

  pflicht(w, {"Plz_Pflicht", "Aufz146a_015"}, "Postleitzahl",
          "Bitte geben Sie eine Postleitzahl für den Steuerpflichtigen an.");
  pflicht(w, {"Ort_Pflicht", "Aufz146a_016"}, "Ort",
          "Bitte geben Sie einen Ort für den Steuerpflichtigen an.");
  erwuenscht(w, {"Strasse_fehlt", "Aufz146a_014"}, "Strasse",
             "Bitte geben Sie die Straße des Steuerpflichtigen an.");
  erwuenscht(w, {"Hausnr_fehlt", "Aufz146a_028"}, "Hausnummer",
             "Bitte geben Sie die Hausnummer des Steuerpflichtigen an.");

  // Same checks as for the German form plus Land, which the German form does not have. They use
  // pflicht, because this group is absent when the address is German.
  w.abschnitt("/Aufzeichnung146a/AllgAngaben/Adresse/AdrAusl");

  pflicht(w, {"Plz_Pflicht", "Aufz146a_018"}, "Postleitzahl",
          "Bitte geben Sie eine Postleitzahl für den Steuerpflichtigen an.");
  pflicht(w, {"Ort_Pflicht", "Aufz146a_019"}, "Ort",
          "Bitte geben Sie einen Ort für den Steuerpflichtigen an.");
  pflicht(w, {"Land_Pflicht", "Aufz146a_020"}, "Land",
          "Bitte geben Sie ein Land für den Steuerpflichtigen an.");
  erwuenscht(w, {"Strasse_fehlt", "Aufz146a_017"}, "Strasse",
             "Bitte geben Sie die Straße des Steuerpflichtigen an.");
  erwuenscht(w, {"Hausnr_fehlt", "Aufz146a_029"}, "Hausnummer",
             "Bitte geben Sie die Hausnummer des Steuerpflichtigen an.");
}

// Checks the premises and compares the stated number of systems with the systems that are listed.
void betriebsstaette(Regelwerk& w) {
  w.abschnitt("/Aufzeichnung146a/AngabenZuBetriebsstaette");

  immerPflicht(w, {"Anzahl_Pflicht", "Aufz146a_021"}, "AnzahlAufzeichnungssysteme",
               "Bitte geben Sie die Anzahl der elektronischen Aufzeichnungssysteme an.");

  // The number that is stated counts those still in use.
  const Bezug systeme = alle("AngabenAufzeichnungssystem");
  // Of five listed systems with two closing dates, 5 - 2 = 3 must be stated; stating 5 is an
  // error. If all are closed, the right number is 0. The first two conditions leave out cases that
  // have their own error: no system at all (Aufz146a_083) and an empty number (Aufz146a_021).
  w.fehler("Anzahl_plausibel", "Aufz146a_026")
      .dokument()
      .wenn(einesVorhanden(systeme) && gefuellt("AnzahlAufzeichnungssysteme") &&
            zahl("AnzahlAufzeichnungssysteme") != anzahl(systeme) - anzahl(alle("AusserbetriebnahmeAS")))
      .melde("AnzahlAufzeichnungssysteme",
             "Die Anzahl der elektronischen Aufzeichnungssysteme muss mit der tatsächlichen Anzahl übereinstimmen. Bitte prüfen Sie Ihre Eingaben.");

  nichtInDerZukunft(w, {"AusserbetriebnahmeBetrieb_Zukunft", "Aufz146a_080"}, "AusserbetriebnahmeBetrieb",
                    "Datumsangaben zur Außerbetriebnahme der Betriebsstätte dürfen nicht in der Zukunft liegen. Bitte prüfen Sie ihre Angaben hierzu.");

  // Postcode and town use immerPflicht here. Unlike the taxpayer's address, that of the premises
  // has no foreign alternative that could take its place.
  w.abschnitt("/Aufzeichnung146a/AngabenZuBetriebsstaette/Adresse");

  immerPflicht(w, {"Plz_Pflicht", "Aufz146a_048"}, "Postleitzahl",
               "Bitte geben Sie die Postleitzahl für die Betriebsstätte an.");
  immerPflicht(w, {"Ort_Pflicht", "Aufz146a_049"}, "Ort",
               "Bitte geben Sie den Ort für die Betriebsstätte an.");
  erwuenscht(w, {"Strasse_fehlt", "Aufz146a_046"}, "Strasse",
             "Bitte geben Sie die Straße für die Betriebsstätte an.");
  erwuenscht(w, {"Hausnr_fehlt", "Aufz146a_047"}, "Hausnummer",
             "Bitte geben Sie die Hausnummer für die Betriebsstätte an.");
}

// Checks the dates of a system against each other, against the closing of the premises and against
// today. The accepted order is purchase, start of use, end of use.
void betriebszeiten(Regelwerk& w) {
  w.abschnitt("/Aufzeichnung146a/AngabenAufzeichnungssystem");

  // AusserbetriebnahmeBetrieb belongs to the premises and applies to the systems as a whole: once
  // it is filled, a system without its own closing date is reported. With the dates completed, the
  // count check then expects 0 as the stated number.
  w.fehler("AusserbetriebnahmeAS_bedingt_Pflicht", "Aufz146a_022")
      .wenn(vorhanden(".") && gefuellt("AusserbetriebnahmeBetrieb") && leer("AusserbetriebnahmeAS"))
      .melde("AusserbetriebnahmeAS",
             "Es liegt keine aktive Betriebsstätte vor. Das Datum der Außerbetriebnahme ist bei den elektronischen Aufzeichnungssystemen zu hinterlegen. Bitte prüfen Sie Ihre Eingabe.");

  // A strict comparison, so purchase and start of use on the same day pass. A purchase on 10 March
  // with a start on 9 March is reported. The next rule treats start and end of use in the same
  // way.
  w.fehler("InbetriebnahmeAS_vor_AnschaffungAS", "Aufz146a_024")
      .wenn(datum("InbetriebnahmeAS") < datum("AnschaffungAS"))
      .melde("InbetriebnahmeAS",
             "Das Datum der Inbetriebnahme des elektronischen Aufzeichnungssystems liegt vor der dem Anschaffungsdatum. Bitte prüfen Sie Ihre Eingaben.");

  w.fehler("AusserbetriebnahmeAS_vor_InbetriebnahmeAS", "Aufz146a_025")
      .wenn(datum("AusserbetriebnahmeAS") < datum("InbetriebnahmeAS"))
      .melde("AusserbetriebnahmeAS",
             "Das Datum der Außerbetriebnahme des elektronischen Aufzeichnungssystems liegt vor der dem Datum der Inbetriebnahme. Bitte prüfen Sie Ihre Eingaben.");

  nichtInDerZukunft(w, {"AnschaffungAS_Zukunft", "Aufz146a_075"}, "AnschaffungAS",
                    "Datumsangaben zum Anschaffungsdatum des elektronischen Aufzeichnungssystems dürfen nicht in der Zukunft liegen. Bitte prüfen Sie ihre Angaben hierzu.");
  nichtInDerZukunft(w, {"InbetriebnahmeAS_Zukunft", "Aufz146a_076"}, "InbetriebnahmeAS",
                    "Datumsangaben zur Inbetriebnahme des elektronischen Aufzeichnungssystems dürfen nicht in der Zukunft liegen. Bitte prüfen Sie ihre Angaben hierzu.");
  nichtInDerZukunft(w, {"AusserbetriebnahmeAS_Zukunft", "Aufz146a_077"}, "AusserbetriebnahmeAS",
                    "Datumsangaben zur Außerbetriebnahme des elektronischen Aufzeichnungssystems dürfen nicht in der Zukunft liegen. Bitte prüfen Sie ihre Angaben hierzu.");
  nichtInDerZukunft(w, {"InbetriebnahmeTSE_Zukunft", "Aufz146a_079"}, "InbetriebnahmeTSE",
                    "Datumsangaben zur Inbetriebnahme der TSE dürfen nicht in der Zukunft liegen. Bitte prüfen Sie ihre Angaben hierzu.");

  // A hint and not an error, since the text addresses those who use a TSE. Filling the date has
  // consequences: aufzeichnungssystem then demands SeriennummerTSE and BSIID.
  w.hinweis("InbetriebnahmeTSE_Hinweis", "Aufz146a_082")
      .wenn(gefuellt("InbetriebnahmeAS") && leer("InbetriebnahmeTSE"))
      .melde("InbetriebnahmeTSE",
             "Wenn Sie an Ihrem eAs eine TSE verwenden, geben Sie bitte das Datum an, ab dem das elektronische Aufzeichnungssystem funktional durch die technische Sicherheitseinrichtung geschützt wurde.");
}

// All certificates that the BSI issued until 2025. Later ones are taken on trust.
constexpr std::string_view zertifikate[] = {"0362-2019", "0373-2019", "0393-2020", "0374-2020", "0412-2020",
                                            "0414-2020", "0415-2021", "0403-2021", "0477-2021", "0487-2021",
                                            "0448-2021", "0474-2021", "0490-2021", "0525-2022", "0526-2022",
                                            "0482-2023", "0563-2023", "0524-2024", "0591-2024", "0626-2024",
                                            "0522-2025", "0612-2024", "0717-2025", "0781-2025", "0775-2025",
                                            "0620-2025"};

// Checks what identifies a system and its security device. It opens the same section as
// betriebszeiten, which deals with the order of the dates.
void aufzeichnungssystem(Regelwerk& w) {
  w.abschnitt("/Aufzeichnung146a/AngabenAufzeichnungssystem");

  pflicht(w, {"Art_Pflicht", "Aufz146a_050"}, "Art",
          "Bitte geben Sie die Art des verwendeten elektronischen Aufzeichnungssystems des Steuerpflichtigen an.");
  pflicht(w, {"Software_Pflicht", "Aufz146a_053"}, "Software",
          "Bitte machen Sie Angaben zu der eingesetzten Software für die elektronischen Aufzeichnungssysteme.");
  pflicht(w, {"SeriennummerAS_Pflicht", "Aufz146a_054"}, "SeriennummerAS",
          "Bitte machen Sie Angaben zu der Seriennummer der elektronischen Aufzeichnungssysteme.");
  pflicht(w, {"Hersteller_Pflicht", "Aufz146a_055"}, "Hersteller",
          "Bitte machen Sie Angaben zum Hersteller der elektronischen Aufzeichnungssysteme.");
  pflicht(w, {"Modell_Pflicht", "Aufz146a_056"}, "Modell",
          "Bitte machen Sie Angaben zu der Modellbezeichnung der elektronischen Aufzeichnungssysteme.");

  // InbetriebnahmeTSE acts as the sign that a security device is in use. This rule and the next
  // demand its serial number and certificate when that date is filled, and leave a system without
  // the date alone.
  w.fehler("SeriennummerTSE_bedingt_Pflicht", "Aufz146a_057")
      .wenn(gefuellt("InbetriebnahmeTSE") && leer("SeriennummerTSE"))
      .melde("SeriennummerTSE",
             "Bitte machen Sie Angaben zu der Seriennummer der zertifizierten technischen Sicherheitseinrichtung.");

  w.fehler("BSIID_bedingt_Pflicht", "Aufz146a_062")
      .wenn(gefuellt("InbetriebnahmeTSE") && leer("BSIID"))
      .melde("BSIID", "Bitte geben Sie die BSI-Zertifizierungs-ID an.");

  pflicht(w, {"AnschaffungAS_Pflicht", "Aufz146a_063"}, "AnschaffungAS",
          "Bitte geben Sie das Datum der Anschaffung des verwendeten elektronischen Aufzeichnungssystems an.");

  // The keys stand for Taxameter and Wegstreckenzähler in the value list for Art. The condition
  // serves the error below and the hint further down, so both cover the same kinds.
  const Bedingung imFahrzeug = istEines("Art", {"4", "5"});
  // Two characters are too few, three pass; the content is not examined. Bemerkungen is the field
  // of the system, not the one of the premises with the same name. The report goes to Art, the
  // choice that causes the demand.
  w.fehler("Mindestlaenge_Kfz_Kennzeichen", "Aufz146a_067")
      .wenn(imFahrzeug && laenge("Bemerkungen") < 3)
      .melde("Art",
             "Sie haben bei der Art des Aufzeichnungssystems die Auswahl Taxameter oder Wegstreckenzähler getroffen. Im Feld Bemerkungen (zum eAufzeichnungssystem) muss das jeweilige Kfz-Kennzeichen des Fahrzeuges angegeben werden. Bitte ergänzen Sie ihre Angaben zum Feld Bemerkungen (eAufzeichnungssystem).");

  // "Sonstiges" can no longer be chosen.
  w.fehler("Aktuelle_Auswahlwerte_Art_DynEnum", "Aufz146a_069")
      .wenn(istKeines("Art", {"1", "2", "3", "4", "5"}))
      .melde("Art", "Dieser Wert ist nicht zulässig.");
  // Same restriction for the security device: key "4" is still in the value list but not accepted
  // here. The keys must be kept in step with that list.
  w.fehler("Aktuelle_Auswahlwerte_ArtTSE_DynEnum", "Aufz146a_070")
      .wenn(istKeines("ArtTSE", {"1", "2", "3"}))
      .melde("ArtTSE", "Dieser Wert ist nicht zulässig.");

  // Depends on the kind of system alone, so it also appears when Bemerkungen is filled properly. A
  // remark that is too short brings both the error and this hint.
  w.hinweis("Hinweis_Kfz_Kennzeichen", "Aufz146a_066")
      .wenn(imFahrzeug)
      .melde("Art",
             "Bitte beachten Sie, dass bei Taxametern oder Wegstreckenzählern im Feld Bemerkungen (zum eAufzeichnungssystem) das jeweilige Kfz-Kennzeichen des Fahrzeuges mitzuteilen ist.");

  // Takes the year behind the hyphen: in 0362-2019 the characters from position 5, counted from 0,
  // give 2019. This relies on the NNNN-YYYY format of the field.
  const Zahl jahr = ziffern("BSIID", 5, 9);
  // A year before 2019 gets the hint without a look at the list. From 2019 to 2025 the whole
  // number must be listed: 0362-2019 passes, 0362-2020 does not. From 2026 on nothing is reported.
  // When certificates of a later year are added to the list, the limit 2025 has to move with them,
  // or the new entries have no effect.
  w.hinweis("BSIID_Inhalt", "Aufz146a_084")
      .wenn(gefuellt("BSIID") && (jahr < 2019 || (jahr <= 2025 && istKeines("BSIID", zertifikate))))
      .melde("BSIID",
             "Sie haben im Feld BSI-Zertifizierungs-ID: \"BSI-K-TR-\" eine Kombination (NNNN-YYYY) erfasst, die keine der vergebenen BSI-Zertifizierungs-IDs entspricht. Bitte überprüfen Sie Ihre Eingabe erneut.");
}

}  // namespace

// Entry point, handed to version1 in aufbau.cpp. Each function called here opens its own section
// before adding a rule, so none relies on the section its predecessor left open.
void regeln(Regelwerk& w) {
  steuerpflichtiger(w);
  adresse(w);
  betriebsstaette(w);
  betriebszeiten(w);
  aufzeichnungssystem(w);
}

}  // namespace ostralrules_54_0::datenarten::aufzeichnung146a
