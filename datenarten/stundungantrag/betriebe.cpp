// The businesses of the applicant: income, assets, liabilities and financial status.
#include <string>
#include <utility>

#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// As falscheSumme, but silent without any entry, which summeOhneWerte reports.
void falscheSummeDerEintraege(Regelwerk& w, Regelname regel, const std::string& summenfeld,
                              const std::string& eintraege, const std::string& wert, std::string meldung) {
  // With entries of 100 and 250 a sum of 350 passes and 300 is reported. An empty sum field is
  // left to werteOhneSumme. The path of the entries serves twice, for the presence test and,
  // joined with the value's name, for the total, so callers pass the two parts separately.
  w.fehler(std::move(regel))
      .wenn(gefuellt(summenfeld) && einesVorhanden(alle(eintraege)) &&
            zahl(summenfeld) != summe(alle(eintraege + "/" + wert)))
      .melde(summenfeld, std::move(meldung));
}

void betrieb(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/BetAng");

  // Inhaber and Bez are plain fields, BetVerh and BetVerm whole groups. For the groups this asks
  // only that they exist; what they must contain is checked in their own sections further down.
  mindestangaben(w, "Stund_534", {"Inhaber", "Bez", "BetVerh", "BetVerm"},
                 "Es wurden ergänzende Angaben zu betrieblichen Einkünften gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Betriebsinhaber' und 'Betriebsbezeichnung', 'Betriebliche Einkommensverhältnisse' und 'Betriebliche Vermögensverhältnisse'.");

  // Tied to Inhaber, which is also where the message points. If Inhaber is empty this stays silent
  // and Stund_534 asks for it first.
  w.fehler("Stund_549")
      .wenn(gefuellt("Inhaber") && fehlt("Liq"))
      .melde("Inhaber",
             "Es wurden ergänzende Angaben zu betrieblichen Einkünften gemacht. Bitte machen Sie auch Angaben zum Liquiditätsplan.");

  // Assets count as declared when their group exists and the box for having none is empty. The
  // condition is shared by Stund_607 and Stund_608, so a change here moves both.
  const Bedingung mitVermoegen = vorhanden("BetVerm/Verm") && leer("BetVerm/Verm/KeinVerm");
  // The same for liabilities, shared by Stund_607 and Stund_609.
  const Bedingung mitVerbindlichkeiten = vorhanden("BetVerm/Verb") && leer("BetVerm/Verb/KeineVerb");

  // Either side is enough to call for a financial status, and here the group is missing
  // altogether. The next two rules look inside it, one for each side.
  w.fehler("Stund_607")
      .wenn(gefuellt("BetVerm/Stand") && (mitVermoegen || mitVerbindlichkeiten) && fehlt("FinanzSt"))
      .melde("BetVerm/Stand",
             "Es wurden Angaben zum betrieblichen Vermögen/Verbindlichkeiten gemacht, jedoch keine Angaben zum vereinfachten Finanzstatus.");

  // A single Vermoe entry satisfies the second half, as fehlt over alle holds only if there is
  // none. With assets declared, a Stand without entries fails just as entries without a Stand do.
  w.fehler("Stund_608")
      .wenn(gefuellt("BetVerm/Stand") && mitVermoegen &&
            (leer("FinanzSt/Stand") || fehlt(alle("FinanzSt/Vermoe"))))
      .melde("BetVerm/Stand",
             "Es wurden Angaben zum betrieblichen Vermögen gemacht. Folgende Felder und Abschnitte zum vereinfachten Finanzstatus müssen mindestens ausgefüllt sein: 'Stand vom:' und 'Vermögen'.");

  // Liabilities get their own rule, so that a business with assets only is not asked for Verbind
  // entries.
  w.fehler("Stund_609")
      .wenn(gefuellt("BetVerm/Stand") && mitVerbindlichkeiten &&
            (leer("FinanzSt/Stand") || fehlt(alle("FinanzSt/Verbind"))))
      .melde("BetVerm/Stand",
             "Es wurden Angaben zu betrieblichen Verbindlichkeiten gemacht. Folgende Felder und Abschnitte zum vereinfachten Finanzstatus müssen mindestens ausgefüllt sein: 'Stand vom:' und 'Verbindlichkeiten'.");

  // Managing directors and shareholders are checked in separate sections, so that details on one
  // do not call for details on the other.
  w.abschnitt("/WirtschaftlicheVerh/BetAng/ErgAngGes/GeschF");

  mindestangaben(w, "Stund_535", {"NameGeschae", "Gehalt"},
                 "Es wurden ergänzende Angaben bei Anträgen für Gesellschaften gemacht. Folgende Felder müssen bei Geschäftsführer mindestens ausgefüllt sein: 'Geschäftsführer' und ' Höhe des Geschäftsführergehalts in Euro'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/ErgAngGes/GesellSch");

  mindestangaben(w, "Stund_536", {"Gesell", "Anteil"},
                 "Es wurden ergänzende Angaben bei Anträgen für Gesellschaften gemacht. Folgende Felder müssen bei Gesellschafter mindestens ausgefüllt sein: 'Gesellschafter' und 'Gesellschafteranteil'.");
}

// The demands form a chain: Stund_534 asks for BetVerh, Stund_537 for ArtHoehe within it,
// Stund_538 for Vorjahr and LaufJahr, and Stund_539 and Stund_540 for the amounts. Each link
// speaks for its own level, so a group renamed in one place has to be renamed in the next section
// path too.
void einkuenfte(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerh");

  // ArtHoehe is a group, so the message is attached to its field Einkart, which the user can fill
  // in.
  w.fehler("Stund_537")
      .wenn(vorhanden(".") && fehlt("ArtHoehe"))
      .melde("ArtHoehe/Einkart",
             "Es wurden Angaben zu betrieblichen Einkommensverhältnissen gemacht. Folgende Abschnitte müssen hier mindestens ausgefüllt sein: 'Art und Höhe der Einkünfte'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerh/ArtHoehe");

  // The attachments lie outside the business data, hence the path from the root. The test is for
  // presence alone: one attachment of whatever content satisfies this rule and Stund_591 alike.
  w.fehler("Stund_590")
      .dokument()
      .wenn(text("Bilanz") == "1" && fehlt(alle("/Anhaenge/Anhaenge/Anhang")))
      .melde("Bilanz",
             "Sie haben angegeben, dass die Bilanz beigefügt wird. Bitte fügen Sie die Bilanz als Anhang bei.");

  w.fehler("Stund_591")
      .dokument()
      .wenn(text("Ausw") == "1" && fehlt(alle("/Anhaenge/Anhaenge/Anhang")))
      .melde("Ausw",
             "Sie haben angegeben, dass die betriebswirtschaftliche Auswertung beigefügt wird. Bitte fügen Sie die betriebswirtschaftliche Auswertung als Anhang bei.");

  mindestangaben(w, "Stund_538", {"Einkart", "GewinnErm", "Vorjahr", "LaufJahr"},
                 "Es wurden Angaben zu Art und Höhe der Einkünfte gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Einkunftsart', 'Gewinnermittlung' 'Vorjahr' und 'laufendes Jahr'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerh/ArtHoehe/Vorjahr");

  mindestangaben(w, "Stund_539", {"BetEin", "BetAus", "PrivatEnt", "EntGeld", "PrivatEin", "EinGeld"},
                 "Es wurden Angaben zur Höhe der Einkünfte im Vorjahr gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Betriebseinnahmen', 'Betriebsausgaben', 'Privatentnahmen (auch für Gesellschafter)', 'davon Entnahmen von Geldmitteln', 'Privateinlagen (auch für Gesellschafter)' und 'davon Einlagen von Geldmitteln'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerh/ArtHoehe/LaufJahr");

  // The same six amounts as for the previous year, plus LJDatum, since figures for a year still
  // running hold only up to a certain day.
  mindestangaben(w, "Stund_540",
                 {"LJDatum", "BetEin", "BetAus", "PrivatEnt", "EntGeld", "PrivatEin", "EinGeld"},
                 "Es wurden Angaben zur Höhe der Einkünfte im laufenden Jahr gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Stand zum:', 'Betriebseinnahmen', 'Betriebsausgaben', 'Privatentnahmen (auch für Gesellschafter)', 'davon Entnahmen von Geldmitteln', 'Privateinlagen (auch für Gesellschafter)' und 'davon Einlagen von Geldmitteln'.");
}

void vermoegen(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm");

  mindestangaben(w, "Stund_542", {"Stand", "Verm", "Verb"},
                 "Es wurden Angaben zu betrieblichen Vermögensverhältnissen gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Stand zum', 'betriebliches Vermögen' und 'betriebliche Verbindlichkeiten'.");

  // A notice and not an error, because liabilities need not include bank loans or mortgages.
  // Nothing is reported once a single BetVerb entry exists.
  w.hinweis("Stund_602")
      .wenn(gefuellt("Stand") && einesVorhanden(alle("Verb/Verb")) && fehlt(alle("BetVerb")))
      .melde("Stand",
             "Es wurden keine ergänzenden Angaben zu Bank-, Darlehens- und Hypothekenverbindlichkeiten gemacht. Bitte prüfen und ggf. Angaben ergänzen.");

  // Likewise only a notice: assets without any real estate are a normal case.
  w.hinweis("Stund_605")
      .wenn(gefuellt("Stand") && einesVorhanden(alle("Verm/Verm")) && fehlt(alle("BetrGrund")))
      .melde("Stand",
             "Es wurden keine ergänzenden Angaben zum betrieblichen Grundvermögen gemacht. Bitte prüfen und ggf. Angaben ergänzen.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/Verm");

  // The box and the entries contradict each other, and one entry of either kind is enough. Real
  // estate counts as assets here although it has a group of its own.
  w.fehler("Stund_598")
      .wenn(text("KeinVerm") == "1" && einesVorhanden(alle("Verm/Verm"), alle("BetrGrund")))
      .melde("KeinVerm",
             "Sie haben 'Kein betriebliches Vermögen vorhanden' ausgewählt. Bitte entfernen Sie Angaben zum betrieblichen Vermögen und betrieblichen Grundvermögen.");

  // Carries the same contradiction over to the financial status, where a sum alone, without
  // entries, already fails. FinanzSt lies outside this section, beside BetVerm, so names here
  // reach beyond the section's own group.
  w.fehler("Stund_614")
      .wenn(text("KeinVerm") == "1" && einesVorhanden(alle("FinanzSt/Vermoe"), "FinanzSt/SumVermoe"))
      .melde("KeinVerm",
             "Sie haben 'Kein betriebliches Vermögen vorhanden' ausgewählt. Bitte entfernen Sie die Angaben zum vereinfachten Finanzstatus und zur Summe des Vermögens.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/Verm/Verm");

  // The dot stands for the single entry. If KeinVerm is ticked this keeps quiet about missing
  // fields, because Stund_598 then wants the entry removed and not completed.
  w.fehler("Stund_543")
      .wenn(vorhanden(".") && leer("KeinVerm") && einesLeer("Bez", "Wert"))
      .melde("Bez",
             "Es wurden Angaben zum betrieblichen Vermögen gemacht. Bitte füllen Sie die Felder 'Bezeichnung' und 'Wert' oder wählen Sie 'Kein betriebliches Vermögen vorhanden'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/BetrGrund");

  mindestangaben(w, "Stund_547", {"Lage", "Eigent", "Wert", "Bel", "Til"},
                 "Es wurden Angaben zu betrieblichem Grundvermögen gemacht. Folgende Abschnitte müssen hier mindestens ausgefüllt sein: 'Lage des Grundstücks (Ort, Straße, Flurstücknummer)', 'Eigentümer (ggf. Eigentumsanteil)', 'Verkehrswert (ggf. geschätzt)', 'im Grundbuch eingetragene Belastungen' und 'davon sind noch zu tilgen'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/SumVerm");

  // The three sum rules share out the cases: both sum and entries given but unequal, a sum without
  // values, and values without a sum. The first gets the group and the value's name apart, the
  // other two the joined path, so a renamed field has to be changed in all three calls.
  falscheSummeDerEintraege(w, "Stund_544", "SummVerm", "Verm/Verm", "Wert",
                           "Die Summe Vermögen wurde nicht korrekt ermittelt.");
  summeOhneWerte(w, "Stund_600", "SummVerm", "Verm/Verm/Wert",
                 "Sie haben eine Summe des betrieblichen Vermögens angegeben aber keine Einzelwerte dazu. Bitte korrigieren Sie Ihre Angaben.");
  werteOhneSumme(w, "Stund_601", "SummVerm", "Verm/Verm/Wert",
                 "Sie haben Werte des betrieblichen Vermögens angegeben aber keine Summe. Bitte ergänzen Sie Ihre Angaben.");
}

// Built like vermoegen, but with names of its own that are easy to mix up: KeineVerb for KeinVerm,
// BezVerb for Bez and SummVerbi for SummVerm.
void verbindlichkeiten(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/Verb");

  // Loan details in BetVerb contradict the box just as plain entries do, so either one is enough.
  w.fehler("Stund_599")
      .wenn(text("KeineVerb") == "1" && einesVorhanden(alle("Verb/Verb"), alle("BetVerb")))
      .melde("KeineVerb",
             "Sie haben 'Keine betrieblichen Verbindlichkeiten vorhanden' ausgewählt. Bitte entfernen Sie Angaben zu den betrieblichen Verbindlichkeiten und Ergänzenden Angaben zu Bank-, Darlehens- und Hypothekenverbindlichkeiten.");

  // Counterpart of Stund_614: with the box ticked, both the Verbind entries and their sum must be
  // gone from the financial status.
  w.fehler("Stund_615")
      .wenn(text("KeineVerb") == "1" && einesVorhanden(alle("FinanzSt/Verbind"), "FinanzSt/SumVerbind"))
      .melde("KeineVerb",
             "Sie haben 'Keine betrieblichen Verbindlichkeiten vorhanden' ausgewählt. Bitte entfernen Sie Angaben zum vereinfachten Finanzstatus und zur Summe der Verbindlichkeiten.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/Verb/Verb");

  // As with assets, an incomplete entry is reported only while the box is empty; otherwise
  // Stund_599 asks for its removal.
  w.fehler("Stund_545")
      .wenn(vorhanden(".") && leer("KeineVerb") && einesLeer("BezVerb", "Wert"))
      .melde("BezVerb",
             "Es wurden Angaben zu betrieblichen Verbindlichkeiten gemacht. Bitte füllen Sie die Felder 'Bezeichnung' und 'Wert' oder wählen Sie 'Keine betrieblichen Verbindlichkeiten vorhanden'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/BetVerb");

  mindestangaben(w, "Stund_548",
                 {"SchuldArt", "Lauf", "KreditIns", "IBAN2", "DarlSumme", "Rest", "Zins", "Tilgung"},
                 "Bei ergänzenden Angaben zu Bank-, Darlehens- und Hypothekenverbindlichkeiten müssen hier mindestens ausgefüllt sein: 'Schuldenart', 'Laufzeit', 'Kreditinstitut', IBAN', 'Darlehnssumme', 'Höhe der Restschuld', 'monatliche Zinsbelastung' und 'monatliche Tilgung'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/BetVerm/SumVerb");

  // Takes the plain entries under Verb/Verb only. The loan details in BetVerb do not enter the
  // sum.
  falscheSummeDerEintraege(w, "Stund_546", "SummVerbi", "Verb/Verb", "Wert",
                           "Die Summe Verbindlichkeiten wurde nicht korrekt ermittelt.");
  summeOhneWerte(w, "Stund_603", "SummVerbi", "Verb/Verb/Wert",
                 "Sie haben eine Summe der betrieblichen Verbindlichkeiten angegeben aber keine Einzelwerte dazu. Bitte korrigieren Sie Ihre Angaben.");
  werteOhneSumme(w, "Stund_604", "SummVerbi", "Verb/Verb/Wert",
                 "Sie haben Werte zu betrieblichen Verbindlichkeiten angegeben aber keine Summe. Bitte ergänzen Sie Ihre Angaben.");
}

// The financial status repeats the pattern of entries and sum for both sides, but its amounts
// stand in Betrag, not Wert. No rule here compares its sums with those under BetVerm.
void finanzstatus(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/BetAng/FinanzSt/Vermoe");

  mindestangaben(w, "Stund_586", {"Bez", "Betrag"},
                 "Es wurden Angaben zum Vermögen gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Bezeichnung' und 'Betrag'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/FinanzSt/SumVermoe");

  // Here the sum field is SumVer, and the entries are direct members of FinanzSt. Entries of 400
  // and 600 need a SumVer of 1000.
  falscheSummeDerEintraege(w, "Stund_587", "SumVer", "Vermoe", "Betrag",
                           "Die Summe Vermögen wurde nicht korrekt ermittelt.");
  summeOhneWerte(w, "Stund_610", "SumVer", "Vermoe/Betrag",
                 "Es wurde die Summe angegeben, jedoch keine Einzelangaben.");
  werteOhneSumme(w, "Stund_611", "SumVer", "Vermoe/Betrag",
                 "Es wurden Einzelangaben gemacht, es fehlt jedoch die Summe.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/FinanzSt/Verbind");

  mindestangaben(w, "Stund_588", {"Bez", "Betrag"},
                 "Es wurden Angaben zu Verbindlichkeiten gemacht. Folgende Felder und Abschnitte müssen hier mindestens ausgefüllt sein: 'Bezeichnung' und 'Betrag'.");

  w.abschnitt("/WirtschaftlicheVerh/BetAng/FinanzSt/SumVerbind");

  // SumVerbi differs by one letter from SummVerbi, the sum under BetVerm. Exchanging them would
  // check the wrong total.
  falscheSummeDerEintraege(w, "Stund_589", "SumVerbi", "Verbind", "Betrag",
                           "Die Summe Verbindlichkeiten wurde nicht korrekt ermittelt.");
  summeOhneWerte(w, "Stund_612", "SumVerbi", "Verbind/Betrag",
                 "Es wurde die Summe angegeben, jedoch keine Einzelangaben.");
  werteOhneSumme(w, "Stund_613", "SumVerbi", "Verbind/Betrag",
                 "Es wurden Einzelangaben gemacht, es fehlt jedoch die Summe.");
}

}  // namespace

void betriebe(Regelwerk& w) {
  betrieb(w);
  einkuenfte(w);
  vermoegen(w);
  verbindlichkeiten(w);
  finanzstatus(w);
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
