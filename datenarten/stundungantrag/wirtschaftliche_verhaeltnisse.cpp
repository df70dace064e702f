// The economic situation of the applicant: income, assets, debts, and what may improve it.
#include "datenarten/gemeinsam/regelformen.h"
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

namespace {

// abschnitt opens a part of the form, and the relative paths of the rules after it belong to that
// part until the next call. A rule moved past another abschnitt would therefore look for its
// fields in the wrong place.
void allgemeines(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh");

  // Rules here that read StgArt or an absolute path are marked dokument(); those that stay within
  // their own section aren't. With StgArt "2", one missing part of the three is enough: Allg and
  // EinkVerm without Verbesserung is reported. Part III isn't asked for, as it depends on business
  // income and has its own rule, Stund_533.
  w.fehler("Stund_500")
      .dokument()
      .wenn(text("StgArt") == persoenlicheGruende && einesFehlt("Allg", "EinkVerm", "Verbesserung"))
      .melde("StgArt",
             "Sie haben als Art der Stundung eine Stundung aus persönlichen (wirtschaftlichen) Billigkeitsgründen ausgewählt. Bitte füllen Sie dazu im 'Fragebogen zu den persönlichen und wirtschaftlichen Verhältnissen zur Ergänzung des Antrags auf Stundung' mindestens folgende Abschnitte aus: 'Teil I: Allgemeines', 'Teil II: Einkommens- und Vermögensverhältnisse' und 'Teil IV: Maßnahmen zur Verbesserung der Zahlungsfähigkeit / zur Schuldentilgung.");

  // Holds for every kind of deferral, not just for personal reasons. The message is put on StgArt,
  // and the rule keeps quiet as long as that field is empty.
  w.fehler("Stund_533")
      .dokument()
      .wenn(einesVorhanden(alle("EinkVerm/BetrEink")) && fehlt(alle("BetAng")) && gefuellt("StgArt"))
      .melde("StgArt",
             "Sie haben angegeben, dass betriebliche Einkünfte vorliegen. Bitte füllen Sie Teil III: Ergänzende Angaben bei betrieblichen Einkünften aus.");

  w.abschnitt("/WirtschaftlicheVerh/Allg");

  // Applies only once AllgFr is there. A missing Allg is left to Stund_500, so that an applicant
  // who needn't fill in this part isn't asked for causes.
  w.fehler("Stund_505")
      .wenn(vorhanden("AllgFr") && leer("AllgFr/Ursachen"))
      .melde("AllgFr/Ursachen",
             "Bitte machen Sie Angaben zu den Ursachen für die derzeitigen Zahlungsschwierigkeiten.");
  w.fehler("Stund_506")
      .wenn(vorhanden("AllgFr") && leer("AllgFr/Zahlungen"))
      .melde("AllgFr/Zahlungen", "Bitte machen Sie Angaben zu leistbaren Zahlungen.");

  w.abschnitt("/WirtschaftlicheVerh/Allg/AllgFr/Rueckstaende");
  // The field names and the labels in the message are two separate lists in the same order. A
  // field added to one has to be added to the other; this holds for all calls of mindestangaben
  // below.
  mindestangaben(w, "Stund_507", {"Glaeubiger", "Art", "Hoehe", "ArtVerein"},
                 "Es wurden Angaben zu Zahlungsrückständen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Gläubiger', 'Art des Rückstandes', 'Höhe' und 'Art der Vereinbarung'.");
}

void einkommen(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/BetrEink");

  // "." is the open section itself. Without /Stundung/Ehegatte in the application the rule is
  // silent, even if Einkart is given and Inhaber is not.
  w.fehler("Stund_508")
      .dokument()
      .wenn(vorhanden(".") && vorhanden("/Stundung/Ehegatte") && teilweise("Einkart", "Inhaber"))
      .melde("Einkart", "Bitte geben Sie die Einkunftsart und den Betriebsinhaber an.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/Vermoegensueber/VermGeg");
  mindestangaben(w, "Stund_509", {"Geg", "Zeitpunkt", "Erwerber", "GegGegenlei"},
                 "Es wurden Angaben zu Vermögensgegenständen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Vermögensgegenstand', 'Zeitpunkt', 'Erwerber' und 'Gegenleistung'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/Vermoegensueber/Leistungen");
  mindestangaben(w, "Stund_510", {"Leistung", "Zeitpunkt", "Empf"},
                 "Es wurden Angaben zu Leistungen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Leistung', 'Zeitpunkt' und 'Empfänger'.");
}

// Totals and entries are checked in two steps: the first four rules on them ask whether both are
// there, and falscheSumme then compares the amounts. Note the names: the total of income is in
// Sum, that of expenses in Summe.
void einnahmenUndAusgaben(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/EinAus");

  pflicht(w, "Stund_511", "Person", "Bitte geben Sie die betroffene Person an.");

  // Entries without a total; Stund_595 is the reverse. One needs SummeEin empty and the other
  // needs it filled, so they can't both apply. Wages of 2000 with no total lead to Stund_594, a
  // total of 2000 with no entries to Stund_595.
  w.fehler("Stund_594")
      .wenn(einesVorhanden(alle("Einnahmen")) && leer("Sum/SummeEin"))
      .melde("Sum/SummeEin",
             "Sie haben monatliche Einnahmen angegeben aber keine Summe. Bitte ergänzen Sie Ihre Angaben.");

  w.fehler("Stund_595")
      .wenn(gefuellt("Sum/SummeEin") && fehlt(alle("Einnahmen")))
      .melde("Sum/SummeEin",
             "Sie haben eine Summe zu monatlichen Einnahmen angegeben aber keine Einzelwerte dazu. Bitte korrigieren Sie Ihre Angaben.");

  w.fehler("Stund_596")
      .wenn(einesVorhanden(alle("Ausgaben")) && leer("Summe/SummeAus"))
      .melde("Summe/SummeAus",
             "Sie haben monatliche Ausgaben angegeben aber keine Summe. Bitte ergänzen Sie Ihre Angaben.");

  w.fehler("Stund_597")
      .wenn(gefuellt("Summe/SummeAus") && fehlt(alle("Ausgaben")))
      .melde("Summe/SummeAus",
             "Sie haben eine Summe zu monatlichen Ausgaben angegeben aber keine Einzelwerte dazu. Bitte korrigieren Sie Ihre Angaben.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/EinAus/Einnahmen");

  // Written out instead of using mindestangaben because of the last condition: as soon as Abgetret
  // is filled, a missing Bez or Ein is no longer reported here. Expenses have no such exception,
  // see Stund_514.
  w.fehler("Stund_512")
      .wenn(vorhanden(".") && einesLeer("Bez", "Ein") && leer("Abgetret"))
      .melde("Bez",
             "Es wurden Angaben zu Einnahmen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Bezeichnung' und 'monatliche Einnahmen'.");

  // Only the value "1" asks for Hoehe. An empty Abgetret or another value leaves the field
  // optional.
  w.fehler("Stund_513")
      .wenn(text("Abgetret") == "1" && leer("Hoehe"))
      .melde("Hoehe", "Bitte machen Sie Angaben zur Abtretung/Sicherungsübereignung/Pfändung.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/EinAus/Sum");
  // SummeEin is in the open section, but its addends are in Einnahmen, which lies beside Sum under
  // EinAus. Entries of 2000 and 250 call for 2250; a total of 2200 is reported.
  falscheSumme(w, "Stund_592", "SummeEin", "Einnahmen/Ein",
               "Die Summe der monatlichen Einnahmen wurde nicht korrekt ermittelt.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/EinAus/Ausgaben");
  mindestangaben(w, "Stund_514", {"Bez", "Aus"},
                 "Es wurden Angaben zu Ausgaben gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Bezeichnung' und 'monatliche Ausgaben'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/EinAus/Summe");
  falscheSumme(w, "Stund_593", "SummeAus", "Ausgaben/Aus",
               "Die Summe der monatlichen Ausgaben wurde nicht korrekt ermittelt.");
}

void vermoegenUndSchulden(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm");

  // A hint, not an error like the other rules here. One filled Abtret among the ten kinds of
  // assets is enough, and a single attachment of whatever content silences it, since only presence
  // is tested. The paths are relative to Verm, so the rule has to stand before the sections of the
  // single kinds. A new kind of asset needs an entry here as well as a section below.
  w.hinweis("Stund_114")
      .dokument()
      .wenn(einesGefuellt(alle("Grundverm/Abtret"), alle("Bar/Abtret"), alle("Bank/Abtret"),
                          alle("Digital/Abtret"), alle("Wertpap/Abtret"), alle("Ford/Abtret"),
                          alle("Bauspar/Abtret"), alle("Vers/Abtret"), alle("Beteil/Abtret"),
                          alle("SonstVermW/Abtret")) &&
            fehlt(alle("/Anhaenge/Anhaenge/Anhang")))
      .melde("Bar/Abtret",
             "Sie haben Angaben in Bezug auf die Abtretung von in- und ausländischem Vermögen gemacht. Bitte fügen Sie daher die Abtretungsanzeige als Anhang bei.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Grundverm");
  // Bel and Til are listed without a condition, so they are asked for even where a property has no
  // debts. Abtret isn't in this list nor in those of the other assets: it stays optional and
  // matters only to Stund_114.
  mindestangaben(w, "Stund_515", {"Eigentuemer", "Bez", "Lage", "Wert", "Bel", "Til"},
                 "Es wurden Angaben zu Grundvermögen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung', 'Lage', 'Verkehrswert', 'im Grundbuch eingetragene Belastungen' und 'davon noch zu tilgen'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Bar");
  mindestangaben(w, "Stund_516", {"Eigentuemer", "Bargeld"},
                 "Es wurden Angaben zu Bargeld gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer' und 'Bargeld'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Bank");
  mindestangaben(w, "Stund_517", {"Eigentuemer", "Institut", "IBAN", "Guth"},
                 "Es wurden Angaben zu Bank- oder Sparguthaben gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Kreditinstitut', 'IBAN' und 'Guthaben'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Digital");
  mindestangaben(w, "Stund_518", {"Eigentuemer", "Bez", "Wert"},
                 "Es wurden Angaben zu Digital Assets gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Wertpap");
  mindestangaben(w, "Stund_519", {"Eigentuemer", "Bez", "Wert"},
                 "Es wurden Angaben zu Wertpapiere/Depots gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung des Wertpapiers' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Ford");
  // Two people are involved here: Eigentuemer holds the claim and Schuldner owes it. Under Schul
  // below, Schuldner is the one who has the debt.
  mindestangaben(w, "Stund_520", {"Eigentuemer", "Bez", "Schuldner", "Wert"},
                 "Es wurden Angaben zu Darlehensforderungen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung', 'Schuldner' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Bauspar");
  mindestangaben(w, "Stund_521", {"Eigentuemer", "Kasse", "IBAN", "Wert"},
                 "Es wurden Angaben zu Bausparguthaben gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bausparkasse', 'IBAN' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Vers");
  mindestangaben(w, "Stund_522", {"Eigentuemer", "BezVers", "NameVersGes", "VertrNr", "Wert"},
                 "Es wurden Angaben zu Forderungen gegen Versicherungen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung der Versicherung', 'Name der Versicherungsgesellschaft', 'Vertrags-Nr.' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Beteil");
  // The field for the description changes its name with the kind of asset: Bez, BezVers, BezBet,
  // BezSonstVerm. The lists therefore can't be merged into one.
  mindestangaben(w, "Stund_523", {"Eigentuemer", "BezBet", "AdrBet", "AntBet", "Wert"},
                 "Es wurden Angaben zu Unternehmensbeteiligungen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung der Beteiligung', 'Anschrift des Unternehmens', 'Anteil (in %)' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/SonstVermW");
  mindestangaben(w, "Stund_524", {"Eigentuemer", "BezSonstVerm", "Wert"},
                 "Es wurden Angaben zu Sonstigen Vermögenswerten oder Vermögensgegenständen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Eigentümer', 'Bezeichnung' und 'Wert'.");

  w.abschnitt("/WirtschaftlicheVerh/EinkVerm/VermSchul/Schul");
  // Schul lies beside Verm, not in it. Bez takes creditor, IBAN, original amount and security all
  // in one field; the rule can ask for the field but not for its single parts.
  mindestangaben(w, "Stund_525", {"Schuldner", "Art", "Faelligkeit", "Bez", "Rest", "Zins", "Tilgung"},
                 "Es wurden Angaben zu Schulden oder Vermögensgegenständen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Schuldner', 'Art der Schuld', 'Fälligkeit', 'Bezeichnung, Gläubiger/Kreditinstitut, IBAN, Höhe der ursprünglichen Verbindlichkeit, abgesichert auf dem Grundstück (Lage)', 'Höhe der Restschuld', 'monatliche Zinsbelastung' und 'monatliche Tilgung'.");
}

void verbesserung(Regelwerk& w) {
  w.abschnitt("/WirtschaftlicheVerh/Verbesserung/Kredite");

  // With personal reasons, the applicant gives either credits or the reason for having none.
  // Neither leads to this error, both to Stund_528.
  w.fehler("Stund_527")
      .dokument()
      .wenn(text("StgArt") == persoenlicheGruende && leer("Grund") && fehlt(alle("KreditAng")))
      .melde("Grund",
             "Sie haben keine Angaben zu Krediten gemacht. Bitte begründen Sie, warum kein Kredit beantragt wurde.");

  // Doesn't ask for StgArt: the contradiction is reported for every kind of deferral. It needs
  // Grund filled, so it can't appear together with Stund_527.
  w.fehler("Stund_528")
      .wenn(gefuellt("Grund") && einesVorhanden(alle("KreditAng")))
      .melde("Grund",
             "Sie haben Angaben zu Krediten gemacht. Bitte löschen Sie die Begründung, warum kein Kredit beantragt wurde.");

  w.abschnitt("/WirtschaftlicheVerh/Verbesserung/Kredite/KreditAng");
  mindestangaben(w, "Stund_526", {"Institut", "KreditDatum", "Rahmen"},
                 "Es wurden Angaben zu Krediten gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'Kreditinstitut', 'Datum' und 'Kreditrahmen'.");

  w.abschnitt("/WirtschaftlicheVerh/Verbesserung/VerwBel");

  // Built like Stund_527, with assets to sell or borrow against in place of credits. There is no
  // counterpart to Stund_528 in this section: reasons given beside such assets aren't reported.
  w.fehler("Stund_529")
      .dokument()
      .wenn(text("StgArt") == persoenlicheGruende && leer("Gruende") && fehlt(alle("VerwBelVerm")))
      .melde("Gruende",
             "Bitte geben Sie Gründe an, warum Ihnen die Verwertung/Beleihung eigenen Vermögens nicht möglich ist.");

  w.abschnitt("/WirtschaftlicheVerh/Verbesserung/VerwBel/VerwBelVerm");
  mindestangaben(w, "Stund_530", {"VerwVerm", "Hoehe"},
                 "Es wurden Angaben zu verwertbarem/beleihbarem Vermögen gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: 'verwertbares/beleihbares Vermögen' und 'Höhe und Zeitpunkt der möglichen Zahlung'.");

  w.abschnitt("/WirtschaftlicheVerh/Verbesserung/Eid");

  // Asked as soon as any of this questionnaire is there, whatever StgArt says. The check for
  // /WirtschaftlicheVerh keeps applications without the questionnaire free of the error.
  w.fehler("Stund_531")
      .dokument()
      .wenn(vorhanden("/WirtschaftlicheVerh") && leer("EidVers"))
      .melde("EidVers", "Bitte geben Sie an, ob bereits eine eidesstattliche Versicherung abgegeben wurde.");

  w.abschnitt("/WirtschaftlicheVerh/Verbesserung/Aender");

  // Tests only whether Vollst is empty, not which value it has.
  w.fehler("Stund_532")
      .dokument()
      .wenn(vorhanden("/WirtschaftlicheVerh") && leer("Vollst"))
      .melde("Vollst", "Bitte bestätigen Sie die Vollständigkeit und Richtigkeit Ihrer Angaben.");
}

}  // namespace

// Each of these functions opens its own section first, so none depends on the section that the one
// before it left open.
void wirtschaftlicheVerhaeltnisse(Regelwerk& w) {
  allgemeines(w);
  einkommen(w);
  einnahmenUndAusgaben(w);
  vermoegenUndSchulden(w);
  verbesserung(w);
}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
