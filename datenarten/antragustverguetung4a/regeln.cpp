// The rules of AntragUStVerguetung4a: those on the application, then those on its Anlage with the two lists.
#include "datenarten/antragustverguetung4a/regeln.h"

#include <string>
#include <utility>

#include "datenarten/gemeinsam/regelformen.h"

namespace ostralrules_54_0::datenarten::antragustverguetung4a {

using namespace rulebook;

namespace {

// The rules have numbers, which are also the keys of their findings.
Regelname antragRegel(const std::string& nr) { return {"AntragUStVerguetung4a_" + nr, nr.c_str()}; }
// Numbers from 34101 on belong to the Anlage, those below to the application. anlageRegel("34115")
// gives the key AnlageUStVerguetung4a_34115, so a number passed to the wrong one of the two
// helpers ends up under a different key.
Regelname anlageRegel(const std::string& nr) { return {"AnlageUStVerguetung4a_" + nr, nr.c_str()}; }

// Each abschnitt sets the group from which the names in the rules after it are looked up, until
// the next abschnitt. A rule moved across such a line means another field, for example the Strasse
// of AdrAusl instead of that of AdrInl.
void antragsteller(Regelwerk& w) {
  w.abschnitt("/AntragUStVerguetung4a");

  immerPflicht(w, antragRegel("34002"), "Steuernummer", "Bitte geben Sie die Steuernummer an.");

  // Depends on the clock and not on what was entered: on 31.12.2022 each application gets this
  // error, from 01.01.2023 on none does. The key is written out in full here, without the separate
  // number that antragRegel adds.
  w.fehler("AntragUStVerguetung4a_34026")
      .dokument()
      .wenn(vorhanden(".") && jahr(heute()) < 2023)
      .melde("Steuernummer",
             "ACHTUNG, eine übermittelte Erklärung vor dem 01.01.2023 gilt als nicht eingegangen!");

  w.abschnitt("/AntragUStVerguetung4a/Antragsteller");

  immerPflicht(w, antragRegel("34003"), "Name",
               "Bitte geben Sie den Namen beziehungsweise die Bezeichnung oder Firma des Antragstellers an.");
  immerPflicht(w, antragRegel("34004"), "AufgabeZweck",
               "Bitte machen Sie Angaben zu Aufgabenbereich / Zweckbestimmung.");

  w.abschnitt("/AntragUStVerguetung4a/Antragsteller/Adresse");

  // Together with 34005 this demands exactly one address: neither group present is an error here,
  // both present is one there. Both rules look at the groups and not at their fields; which fields
  // a chosen address needs is left to 34008 and 34010.
  w.fehler(antragRegel("34006"))
      .dokument()
      .wenn(fehlt("AdrInl", "AdrAusl"))
      .melde("AdrInl/Ort", "Bitte geben Sie eine Anschrift an.");

  // The finding is placed on the domestic Ort, as in 34006, although either address could be the
  // one to remove.
  w.fehler(antragRegel("34005"))
      .wenn(vorhanden("AdrInl", "AdrAusl"))
      .melde("AdrInl/Ort", "Bitte geben Sie nur genau eine Anschrift an.");

  w.abschnitt("/AntragUStVerguetung4a/Antragsteller/Adresse/AdrInl");

  // Applies to a domestic address that was begun. A foreign one needs Land as well, see 34010.
  mindestangaben(w, antragRegel("34008"), {"Postleitzahl", "Ort"},
                 "Es wurden Angaben zu einer Inlandsanschrift gemacht, jedoch fehlen Angaben zu Postleitzahl und Ort.");

  // One of the two fields being empty is enough, so a street without a house number is reported,
  // too. It is only a hint, as neither field belongs to the minimum that 34008 asks for.
  w.hinweis(antragRegel("34007"))
      .wenn(vorhanden(".") && einesLeer("Strasse", "Hausnummer"))
      .melde("Strasse",
             "Es wurden Angaben zu einer Inlandsanschrift gemacht, jedoch fehlen Angaben zur Straße beziehungsweise Hausnummer.");

  w.abschnitt("/AntragUStVerguetung4a/Antragsteller/Adresse/AdrAusl");

  // Land is part of the minimum here because the foreign postal code is free text of up to 12
  // characters and does not tell the country.
  mindestangaben(w, antragRegel("34010"), {"Postleitzahl", "Ort", "Land"},
                 "Es wurden Angaben zu einer Auslandsanschrift gemacht. Folgende Felder müssen hier mindestens ausgefüllt sein: Postleitzahl, Ort, Land.");

  // The same hint as 34007, but the names now refer to AdrAusl.
  w.hinweis(antragRegel("34009"))
      .wenn(vorhanden(".") && einesLeer("Strasse", "Hausnummer"))
      .melde("Strasse",
             "Es wurden Angaben zu einer Auslandsanschrift gemacht, jedoch fehlen Angaben zur Straße beziehungsweise Hausnummer.");
}

// The account may be given in one of two ways: a domestic IBAN alone, or a foreign IBAN, for some
// countries with a BIC. The rules from 34014 to 34020 rule out the other combinations one by one,
// and several of them can fire for the same input.
void kontaktUndBankverbindung(Regelwerk& w) {
  w.abschnitt("/AntragUStVerguetung4a/Antragsteller/AngabenAntragsteller");

  immerPflicht(w, antragRegel("34013"), "Geldinstitut", "Bitte machen Sie Angaben zum Geldinstitut.");

  // Fires only if all three fields are empty. A BIC on its own passes here and is caught by 34015.
  w.fehler(antragRegel("34014"))
      .dokument()
      .wenn(leer("IBANInland", "IBANAusland", "BIC"))
      .melde("IBANInland", "Bei den Bankverbindungsdaten wurde keine IBAN / BIC angegeben.");

  // Two cases share this number: a BIC without a foreign IBAN, and a foreign IBAN of one of the
  // listed countries without a BIC. An IBAN starting with CH and no BIC is an error, one starting
  // with FR is not. The message names the same seven countries in words, so list and text have to
  // change together.
  w.fehler(antragRegel("34015"))
      .wenn(
          (leer("IBANAusland") && gefuellt("BIC")) ||
          (istEines(zeichen("IBANAusland", 0, 2), {"AL", "MD", "MC", "ME", "MK", "SM", "CH"}) && leer("BIC")))
      .melde("IBANAusland",
             "Bei der Angabe der Bankverbindung im SEPA-Format ist die Angabe der IBAN erforderlich. Bei Angabe einer IBAN aus Albanien, Moldawien (Republik Moldau), Monaco, Montenegro, Nordmazedonien, San Marino oder der Schweiz ist zudem die Angabe des BIC erforderlich.");

  // A domestic IBAN with a BIC but without a foreign IBAN breaks 34015 as well, so the applicant
  // gets two findings, one on each IBAN field.
  w.fehler(antragRegel("34016"))
      .wenn(gefuellt("IBANInland", "BIC"))
      .melde("IBANInland",
             "Es wurden gemeinsam Angaben zur IBAN eines inländischen Geldinstituts sowie zum BIC eines ausländischen Geldinstituts gemacht.");

  // The counterpart of 34020: here DE at the start is the error, there its absence is. An IBAN
  // entered in the wrong one of the two fields is noticed by one of them.
  w.fehler(antragRegel("34017"))
      .wenn(zeichen("IBANAusland", 0, 2) == "DE")
      .melde("IBANAusland",
             "Es wurde die IBAN eines ausländischen Geldinstitutes angegeben, die jedoch mit \"DE\" beginnt.");

  w.fehler(antragRegel("34018"))
      .wenn(mehrAlsEines("IBANInland", "IBANAusland"))
      .melde("IBANAusland",
             "Es wurde sowohl eine Bankverbindung bei einem inländischen als auch bei einem ausländischen Geldinstitut angegeben. Es ist jedoch nur eine Angabe zulässig.");

  // Positions count from 0 and the end is not included, so 4 to 6 are the fifth and sixth
  // characters, which hold the country in a BIC. In ABCDDEFF they are DE, and the rule fires.
  w.fehler(antragRegel("34019"))
      .wenn(zeichen("BIC", 4, 6) == "DE")
      .melde("BIC",
             "Es wurde der BIC eines ausländischen Geldinstitutes angegeben, der jedoch an den Stellen 5 und 6 \"DE\" enthält.");

  w.fehler(antragRegel("34020"))
      .wenn(zeichen("IBANInland", 0, 2) != "DE")
      .melde("IBANInland", "Es wurde eine inländische IBAN eingegeben, die nicht mit \"DE\" beginnt.");

  // Telephone and e-mail are each asked for by a hint of their own, so one of them does not make
  // up for the other.
  w.hinweis(antragRegel("34011"))
      .dokument()
      .wenn(leer("Telefon"))
      .melde("Telefon", "Bitte geben Sie für telefonische Rückfragen des Finanzamts die Telefonnummer an.");

  w.hinweis(antragRegel("34012"))
      .dokument()
      .wenn(leer("Email"))
      .melde("Email", "Bitte geben Sie für Rückfragen des Finanzamts Ihre E-Mail-Adresse an.");
}

// The total of the refund stands on the application and on the Anlage. 34022 to 34024 work
// together on it: both filled but different, only one filled, and the one on the application
// missing.
void antrag(Regelwerk& w) {
  w.abschnitt("/AntragUStVerguetung4a/Antrag");

  immerPflicht(w, antragRegel("34021"), "VerguetungszeitraumVonBis",
               "Bitte geben Sie den Vergütungszeitraum an.");

  // GesamtbetragVerguetung lies in the Anlage, outside the group set above, and is found by its
  // name alone; that name occurs only once in aufbau. The amounts are compared as numbers, not as
  // text.
  w.fehler(antragRegel("34022"))
      .dokument()
      .wenn(gefuellt("GesamtbetragUStVerguetung", "GesamtbetragVerguetung") &&
            zahl("GesamtbetragUStVerguetung") != zahl("GesamtbetragVerguetung"))
      .melde("GesamtbetragUStVerguetung",
             "Der Gesamtbetrag der Umsatzsteuer-Vergütung entspricht nicht dem Gesamtbetrag laut der Anlage.");

  // Covers the case that 34022 leaves out, in which there is nothing to compare because just one
  // of the totals was given.
  w.fehler(antragRegel("34023"))
      .dokument()
      .wenn(teilweise("GesamtbetragUStVerguetung", "GesamtbetragVerguetung"))
      .melde("GesamtbetragUStVerguetung",
             "Bitte geben Sie den Gesamtbetrag der Umsatzsteuer-Vergütung auf dem Antrag und auf der Anlage an.");

  // If only the Anlage has a total, 34023 fires as well, on the same field. If both totals are
  // missing, this is the one of the three that still reports it.
  immerPflicht(w, antragRegel("34024"), "GesamtbetragUStVerguetung",
               "Bitte geben Sie den Gesamtbetrag der Umsatzsteuer-Vergütung an.");

  w.abschnitt("/AntragUStVerguetung4a/AntragZustimmung");

  immerPflicht(w, antragRegel("34025"), "Zustimmung", "Bitte bestätigen Sie den Antrag und die Erklärung.");
}

// --- Rules that both lists of the Anlage have

// Rows are numbered from 1 on, in any order. Numbers that all rows lack are a gap, too.
void lueckenhafteNummern(Regelwerk& w, Regelname regel, std::string meldung) {
  // The name is relative, so the caller must have set the group that directly contains the
  // Einzelaufstellung rows. Each of the two lists is then checked for itself.
  const Bezug nummern = alle("Einzelaufstellung/LfdNummer");
  // Without gaps, the count equals the largest less the smallest plus 1. For 1, 2, 4 there are 3
  // numbers but 4 - 1 + 1 = 4, so the rule fires. For 2, 3 the count fits, and only the check that
  // the smallest is 1 finds the error. A list without rows is left alone by the first condition.
  w.fehler(std::move(regel))
      .dokument()
      .wenn(einesVorhanden(alle("Einzelaufstellung")) &&
            (anzahl(nummern) != maxWert(nummern) - minWert(nummern) + 1 || minWert(nummern) != 1))
      .melde("Einzelaufstellung/LfdNummer", std::move(meldung));
}

// Needed beside lueckenhafteNummern, because a duplicate can hide a gap there: 1, 2, 2, 4 are four
// numbers, and 4 - 1 + 1 is also 4.
void doppelteNummern(Regelwerk& w, Regelname regel, std::string meldung) {
  w.fehler(std::move(regel))
      .wenn(einesVorhanden(alle("Einzelaufstellung")) && wiederholt(alle("Einzelaufstellung/LfdNummer")))
      .melde("Einzelaufstellung/LfdNummer", std::move(meldung));
}

// A row with a number lacks this field.
void fehlendeAngabe(Regelwerk& w, Regelname regel, const std::string& feld, std::string meldung) {
  // Rows without a number are skipped, since the messages quote it as $LfdNummer.Wert$ to say
  // which row is meant; the missing number itself is reported by 34105 or 34124. feld is both the
  // condition and the place of the finding.
  w.fehler(std::move(regel)).wenn(gefuellt("LfdNummer") && leer(feld)).melde(feld, std::move(meldung));
}

// Must be called with the group of a single row set, as it compares fields of the same row. The
// two lists use it with different pairs of fields.
void falscherSteuersatz(Regelwerk& w, Regelname regel, const std::string& bemessungsgrundlage,
                        const std::string& steuer, std::string meldung) {
  // Both limits are themselves allowed: for a base of 200.00 the tax may be from 11.00 to 38.00.
  // With a base of 0, only a tax of 0 passes. All three fields must be filled, so an empty tax
  // gets just the finding of fehlendeAngabe. The factors are given as text; 0.055 has no exact
  // value as a binary floating-point number.
  w.fehler(std::move(regel))
      .wenn(gefuellt(bemessungsgrundlage, steuer, "LfdNummer") &&
            (zahl(steuer) < "0.055" * zahl(bemessungsgrundlage) ||
             zahl(steuer) > "0.19" * zahl(bemessungsgrundlage)))
      .melde(steuer, std::move(meldung));
}

// A tax that is missing counts as 0.
void hoeherAlsDieSteuer(Regelwerk& w, Regelname regel, const std::string& betrag, const std::string& steuer,
                        std::string meldung) {
  // Equal amounts pass. Since the tax need not be filled, an amount of 50.00 without a tax is
  // compared with 0 and gets this finding in addition to the one for the missing tax.
  w.fehler(std::move(regel))
      .wenn(gefuellt(betrag, "LfdNummer") && zahl(betrag) > zahl(steuer))
      .melde(betrag, std::move(meldung));
}

// Goes from the outside in: first whether the Anlage exists, then the list as a whole with its
// numbers and sum, and last the single row.
void verguetungsbetraege(Regelwerk& w) {
  w.abschnitt("/AnlageUStVerguetung4a");

  // "." is the Anlage itself, the group set just before. The rule ties the two parts together: an
  // application on its own is not enough.
  w.fehler(anlageRegel("34101"))
      .dokument()
      .wenn(vorhanden("/AntragUStVerguetung4a") && fehlt("."))
      .melde("GesamtbetragVerguetung",
             "Bitte geben Sie die Anlage zum Antrag auf Umsatzsteuer-Vergütung nach § 4a UStG an.");

  w.abschnitt("/AnlageUStVerguetung4a/AufstellungVerguetungsbetraege");

  // Silent if there are no rows, which 34104 reports, so an empty list does not also get a
  // complaint about its numbering.
  lueckenhafteNummern(w, anlageRegel("34102"),
                      "Bitte geben Sie bei der laufenden Nummer der Vergütungsbeträge eine lückenlose aufsteigende Nummerierung an.");

  // Only this list must have a row. That of the reductions may be missing, since not everybody has
  // something to be taken off.
  w.fehler(anlageRegel("34104"))
      .dokument()
      .wenn(fehlt(alle("Einzelaufstellung")))
      .melde("Verguetungsbetrag",
             "Bitte geben Sie für die Berücksichtigung der Umsatzsteuer-Vergütung mindestens eine vollständig ausgefüllte Zeile bei der Aufstellung der Vergütungsbeträge an.");

  doppelteNummern(w, anlageRegel("34103"),
                  "Bitte beachten Sie, dass bei der laufenden Nummer der Vergütungsbeträge die angegebene Nummer nicht doppelt vorkommen darf.");
  // Checks the declared sum against the single amounts. The case in which there are amounts but no
  // sum has its own number, 34121.
  falscheSummeDerWerte(w, anlageRegel("34120"), "SummeVerguetungsbetraege", "Verguetungsbetrag",
                       "Die sich rechnerisch ergebende Summe aus den erklärten Einzelwerten zu Vergütungsbetrag stimmt nicht mit dem erklärten Gesamtbetrag überein.");
  werteOhneSumme(w, anlageRegel("34121"), "SummeVerguetungsbetraege", "Verguetungsbetrag",
                 "Es wurde ein Einzelbetrag zu Vergütungsbetrag angegeben, aber nicht der Gesamtbetrag.");

  w.abschnitt("/AnlageUStVerguetung4a/AufstellungVerguetungsbetraege/Einzelaufstellung");

  // The number is the key to the other checks of a row: the rules below all require it, so a row
  // without one gets this finding first and its further errors only once the number has been
  // added.
  pflicht(w, anlageRegel("34105"), "LfdNummer",
          "Bei der Aufstellung der Vergütungsbeträge wurde in mindestens einer Zeile die laufende Nummer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34106"), "TagAusfuhr",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde der Tag der Ausfuhr nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34107"), "ArtGegenstand",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde die Art des ausgeführten Gegenstands nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34108"), "Verwendungszweck",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde der Verwendungszweck im Drittlandsgebiet nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34109"), "DatumDerEingangsrechnung",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde das Datum der Eingangsrechnung, des Belegs über den innergemeinschaftlichen Erwerb oder über Einfuhrumsatzsteuer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34110"), "NummerDerEingangsrechnung",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde die Nummer der Eingangsrechnung, des Belegs über den innergemeinschaftlichen Erwerb oder über Einfuhrumsatzsteuer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34111"), "DatumDerBezahlung",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde das Datum der Bezahlung des Rechnungsbetrags oder der Entrichtung der für den innergemeinschaftlichen Erwerb beziehungsweise die Einfuhr geschuldeten Steuer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34112"), "BMG",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde die Bemessungsgrundlage nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34113"), "Steuer",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde die Steuer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34114"), "Verguetungsbetrag",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag der Aufstellung der Vergütungsbeiträge wurde der Vergütungsbetrag nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");

  // Payment on the day of the invoice is allowed, only an earlier day is an error. If one of the
  // dates is missing, 34109 or 34111 reports that instead.
  w.fehler(anlageRegel("34115"))
      .wenn(gefuellt("DatumDerBezahlung", "DatumDerEingangsrechnung", "LfdNummer") &&
            datum("DatumDerBezahlung") < datum("DatumDerEingangsrechnung"))
      .melde("DatumDerBezahlung",
             "Bei den Angaben zum $LfdNummer.Wert$. Eintrag kann das Datum der Bezahlung des Rechnungsbetrages nicht vor dem Datum der Eingangsrechnung liegen. Bitte prüfen Sie ihre Eingaben.");

  // An export today is still allowed. The outcome depends on the day of the check: what is
  // rejected today can pass tomorrow unchanged.
  w.fehler(anlageRegel("34117"))
      .wenn(gefuellt("TagAusfuhr", "LfdNummer") && datum("TagAusfuhr") > heute())
      .melde("TagAusfuhr",
             "Der Tag der Ausfuhr zum $LfdNummer.Wert$. Eintrag darf nicht in der Zukunft liegen. Bitte überprüfen Sie Ihre Eingaben.");

  // Base and tax of the same row. The sum of the list plays no part here.
  falscherSteuersatz(w, anlageRegel("34118"), "BMG", "Steuer",
                     "Die angegebene Steuer zum $LfdNummer.Wert$. Eintrag muss zwischen 5,5 Prozent und 19 Prozent von der Bemessungsgrundlage betragen. Bitte prüfen Sie ihre Eingaben.");
  hoeherAlsDieSteuer(w, anlageRegel("34119"), "Verguetungsbetrag", "Steuer",
                     "Der Vergütungsbetrag zum $LfdNummer.Wert$. Eintrag kann nicht höher sein als die Steuer. Bitte prüfen Sie ihre Eingaben.");

  // Compares calendar years, not periods of 12 months. In 2024, an export on 01.01.2023 passes,
  // while one on 31.12.2022 gets the hint. It stays a hint, so an older export is pointed out but
  // is no error.
  w.hinweis(anlageRegel("34116"))
      .wenn(gefuellt("TagAusfuhr", "LfdNummer") && jahr(datum("TagAusfuhr")) < jahr(heute()) - 1)
      .melde("TagAusfuhr",
             "Der Tag der Ausfuhr zum $LfdNummer.Wert$. Eintrag liegt nicht in diesem oder dem letzten Kalenderjahr. Die Steuervergütung ist grundsätzlich bis spätestens zum Ablauf des Kalenderjahres zu beantragen, das auf das Kalenderjahr folgt, in dem der Gegenstand in das Drittlandsgebiet gelangt. Bitte überprüfen Sie Ihre Eingaben.");
}

// Built like verguetungsbetraege, but for a list that may stay empty: no rule here asks for a row,
// and 34124 asks for a number only if the row holds something else.
void abzusetzendeBetraege(Regelwerk& w) {
  w.abschnitt("/AnlageUStVerguetung4a/AbzusetzendeBetraege");

  lueckenhafteNummern(w, anlageRegel("34122"),
                      "Bitte geben Sie bei der laufenden Nummer der Vergütungsminderungen eine lückenlose aufsteigende Nummerierung an.");
  doppelteNummern(w, anlageRegel("34123"),
                  "Bitte beachten Sie, dass bei der laufenden Nummer der Vergütungsminderungen die angegebene Nummer nicht doppelt vorkommen darf.");
  falscheSummeDerWerte(w, anlageRegel("34132"), "GesamtbetragVerguetungsminderungen",
                       "BetragMinderungVerguetungsanspruch",
                       "Die sich rechnerisch ergebende Summe aus den erklärten Einzelwerten zu Betrag der Minderung des Vergütungsanspruchs stimmt nicht mit dem erklärten Gesamtbetrag überein.");
  werteOhneSumme(w, anlageRegel("34133"), "GesamtbetragVerguetungsminderungen",
                 "BetragMinderungVerguetungsanspruch",
                 "Es wurde ein Einzelbetrag zu Betrag der Minderung des Vergütungsanspruchs angegeben, aber nicht der Gesamtbetrag.");

  // The reverse of 34133. The list of refunds has no such rule; there, 34104 already demands a row
  // and 34114 its amount.
  summeOhneWerte(w, anlageRegel("34136"), "GesamtbetragVerguetungsminderungen",
                 "BetragMinderungVerguetungsanspruch",
                 "Es wurde der Gesamtbetrag angegeben, aber kein Einzelbetrag zum Betrag der Minderung des Vergütungsanspruchs.");

  w.abschnitt("/AnlageUStVerguetung4a/AbzusetzendeBetraege/Einzelaufstellung");

  // Unlike 34105, this leaves a row alone in which nothing is filled. The five names are all
  // fields of the row besides the number, so a new field in aufbau has to be added here, or a row
  // with only that field would go unnoticed.
  w.fehler(anlageRegel("34124"))
      .wenn(einesGefuellt("AntragUStVerguetung", "LfdNummerAntrag", "BetragNachtrEntgeltsminderung",
                          "BetragMinderungSteuer", "BetragMinderungVerguetungsanspruch") &&
            leer("LfdNummer"))
      .melde("LfdNummer",
             "Bei den Angaben zu einem Eintrag zu den abzusetzenden Beträgen wurde die laufende Nummer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");

  fehlendeAngabe(w, anlageRegel("34125"), "AntragUStVerguetung",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag zu den abzusetzenden Beträgen wurde das Datum zum Feld \"Antrag auf Umsatzsteuer-Vergütung vom\" nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34126"), "LfdNummerAntrag",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag zu den abzusetzenden Beträgen wurde die laufende Nummer aus der Anlage zum Antrag nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34127"), "BetragNachtrEntgeltsminderung",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag zu den abzusetzenden Beträgen wurde der Betrag der nachträglichen Entgeltsminderung nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34128"), "BetragMinderungSteuer",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag zu den abzusetzenden Beträgen wurde der Betrag der Minderung der Steuer nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  fehlendeAngabe(w, anlageRegel("34129"), "BetragMinderungVerguetungsanspruch",
                 "Bei den Angaben zum $LfdNummer.Wert$. Eintrag zu den abzusetzenden Beträgen wurde der Betrag der Minderung des Vergütungsanspruchs nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
  // Here the later reduction of the price takes the place of the base, and the reduction of the
  // tax that of the tax. A reduction of 100.00 goes with 5.50 to 19.00 of tax.
  falscherSteuersatz(w, anlageRegel("34130"), "BetragNachtrEntgeltsminderung", "BetragMinderungSteuer",
                     "Die angegebene Steuer zum $LfdNummer.Wert$. Eintrag muss zwischen 5,5 Prozent und 19 Prozent von der Bemessungsgrundlage betragen. Bitte prüfen Sie ihre Eingaben.");
  // A reduction of 0 passes even without a tax, as 0 is not greater than 0.
  hoeherAlsDieSteuer(w, anlageRegel("34131"), "BetragMinderungVerguetungsanspruch", "BetragMinderungSteuer",
                     "Der Betrag der Minderung des Vergütungsanspruchs zum $LfdNummer.Wert$. Eintrag kann nicht höher sein als die Steuer. Bitte prüfen Sie Ihre Eingaben.");
}

// Brings the results of both lists together. The total checked here is the one that 34022 compares
// with the application, so the chain runs from the rows over the sums and this total to the
// application.
void gesamtbetrag(Regelwerk& w) {
  w.abschnitt("/AnlageUStVerguetung4a/Gesamtbetrag");

  // One of the two sums is enough, the other then counts as 0: with refunds of 500.00 and no
  // reductions the total must be 500.00. With reductions of 620.00 it must be -120.00, which the
  // format of the field permits.
  w.fehler(anlageRegel("34134"))
      .wenn(gefuellt("GesamtbetragVerguetung") &&
            einesGefuellt("SummeVerguetungsbetraege", "GesamtbetragVerguetungsminderungen") &&
            zahl("GesamtbetragVerguetung") !=
                zahl("SummeVerguetungsbetraege") - zahl("GesamtbetragVerguetungsminderungen"))
      .melde("GesamtbetragVerguetung",
             "Der sich rechnerisch ergebende Betrag aus Summe der Vergütungsbeträge abzüglich Gesamtbetrag der Vergütungsminderungen stimmt nicht mit dem erklärten Gesamtbetrag überein.");

  // Excludes 34134, which needs the total to be filled; at most one of the two fires.
  w.fehler(anlageRegel("34135"))
      .wenn(einesGefuellt("SummeVerguetungsbetraege", "GesamtbetragVerguetungsminderungen") &&
            leer("GesamtbetragVerguetung"))
      .melde("GesamtbetragVerguetung",
             "Es wurden Angaben zu Summe der Vergütungsbeträge / Gesamtbetrag der Vergütungsminderungen gemacht, aber nicht zum Gesamtbetrag der Umsatzsteuer-Vergütung.");
}

}  // namespace

// The only way into this file from outside, so a new group of rules has no effect until it is
// called here. Each of these functions sets its own group first and does not rely on the one its
// predecessor left behind.
void regeln(Regelwerk& w) {
  antragsteller(w);
  kontaktUndBankverbindung(w);
  antrag(w);
  verguetungsbetraege(w);
  abzusetzendeBetraege(w);
  gesamtbetrag(w);
}

}  // namespace ostralrules_54_0::datenarten::antragustverguetung4a
