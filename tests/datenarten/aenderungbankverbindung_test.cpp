/*
 * Runs the validator for version 2.0 of AenderungBankverbindung over messages put together from
 * parts: an account, the data of a person, and the frame with the tax number. The findings are
 * compared as one text, in their order, with paths counted either from the root or from the list
 * of accounts. The tests begin with taxpayer and sender, go on to the accounts by themselves, and
 * then hold the tax kinds against the person and against the Land. The Land follows from the tax
 * number, so tests of other rules keep to one number and change the remaining parts.
 */
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>
#include <string_view>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_aenderungbankverbindung_20::OVValidator_zolt_aenderungbankverbindung_20 validator;

// Valid as it stands: without an Anrede neither identification number nor date of birth is asked
// for. For the tax kinds such a person counts like a Firma.
const std::string kOhneAnrede =
    "<Persoenliche_Daten><Person_A><Name>Ohm</Name></Person_A></Persoenliche_Daten>";
const std::string kFirma =
    "<Persoenliche_Daten><Person_A><Anrede>Firma</Anrede><Name>Ohm "
    "GmbH</Name></Person_A></Persoenliche_Daten>";
// Has the number, name and date of birth that Frau makes necessary, so findings in the tests of
// accounts come from the accounts.
const std::string kFrau =
    "<Persoenliche_Daten><Person_A><Identifikationsnummer>86095742719</Identifikationsnummer>"
    "<Anrede>Frau</Anrede><Name>Ohm</Name><Geburtsdatum>05.11.1971</Geburtsdatum></Person_A></"
    "Persoenliche_Daten>";

// The check digits fit: with DE09 moved to the end and its letters written as 13 and 14,
// 123456780001234567131409 leaves 1 when divided by 97. DE10, used below for a formal error,
// leaves 2.
const std::string kIban = "DE09123456780001234567";
// Differs from kIban because the same IBAN in both accounts brings eEing_528. An Austrian one is
// accepted, while the Swiss one in the cases below brings eEing_532.
const std::string kZweiteIban = "AT611904300234573201";

// Of two accounts, one must have this kind and nothing else, and the other must name its taxes.
// Nordrhein-Westfalen is the exception.
constexpr const char* kAlle = "Alle (übrigen)";

// An empty `iban` or `inhaber` leaves the element out, which tests a missing value and not an
// empty one; an empty list gives an account without tax kinds. Each kind gets a Steuerarten
// element of its own, so Steuerarten[2] in a path is the second kind in the list.
std::string konto(const std::string& iban, const std::string& inhaber,
                  std::initializer_list<const char*> steuerarten) {
  std::string xml = "<Bankverbindungen><Bankverbindung>";
  if (!iban.empty()) xml += "<IBAN>" + iban + "</IBAN>";
  if (!inhaber.empty()) xml += "<Kontoinhaber>" + inhaber + "</Kontoinhaber>";
  // The copy turns the char pointer into a std::string; without it the + below would have two
  // pointers to add and would not compile.
  for (const std::string steuerart : steuerarten)
    xml += "<Steuerarten><Steuerart>" + steuerart + "</Steuerart></Steuerarten>";
  return xml + "</Bankverbindung></Bankverbindungen>";
}

// `angaben` is finished XML for the persons. Empty `konten` still leaves the element around the
// accounts in place.
std::string nachricht(const std::string& steuernummer, const std::string& angaben,
                      const std::string& konten) {
  return "<AenderungBankverbindung version=\"2.0\"><Ordnungsbegriff><Steuernummer>" + steuernummer +
         "</Steuernummer></Ordnungsbegriff>" + angaben + "<Aenderung_der_Bankverbindung>" + konten +
         "</Aenderung_der_Bankverbindung></AenderungBankverbindung>";
}

std::string befunde(std::string_view xml) {
  return befunde(pruefe(validator, xml), "/AenderungBankverbindung");
}

// Fields of the accounts without what all their paths begin with.
std::string kontobefunde(const std::string& xml) {
  // The prefix ends just before the index of the account: a path that begins with [2] belongs to
  // the second account, one without an index to the first.
  return befunde(pruefe(validator, xml),
                 "/AenderungBankverbindung/Aenderung_der_Bankverbindung/Bankverbindungen");
}

// The first case has a Person_B without a Person_A, and a sender with neither name, address nor
// telephone. The last has a Firma with every field it must not have, a Person_B with the same
// number, and four incomplete addresses. Hausnummer 07 passes here, although AenderungAdresse
// refuses the leading zero.
TEST(AenderungBankverbindung, ChecksTaxpayerAndSender) {
  // One account without findings of its own, so that the expected texts show only what `angaben`
  // causes. The frame is written out in the loop because the first case needs a message without
  // Ordnungsbegriff, which nachricht cannot give.
  const std::string konten = "<Aenderung_der_Bankverbindung>" + konto(kIban, "Person_A", {kAlle}) +
                             "</Aenderung_der_Bankverbindung>";
  const struct {
    const char* angaben;
    const char* befunde;
  } cases[] = {
      {"<Persoenliche_Daten><Person_B><Vorname>Ines</Vorname></Person_B></Persoenliche_Daten>"
       "<Abweichender_Absender><Bezeichnung>Kanzlei</Bezeichnung></Abweichender_Absender>",
       "eEing_501 /Ordnungsbegriff/Steuernummer\neEing_502 /Persoenliche_Daten/Person_A/Name\n"
       "eEing_503 /Persoenliche_Daten/Person_A/Name\n"
       "eEing_512 /Persoenliche_Daten/Person_B/Identifikationsnummer\n"
       "eEing_514 /Persoenliche_Daten/Person_B/Geburtsdatum\neEing_517 /Persoenliche_Daten/Person_B/Name\n"
       "eEing_537 /Persoenliche_Daten/Person_B/Anrede\n"
       "eEing_519 /Abweichender_Absender/Name\neEing_520 /Abweichender_Absender/Name\n"
       "eEing_513? /Abweichender_Absender/Kontakt/Telefon\n"},
      {"<Ordnungsbegriff><Steuernummer>2861010234564</Steuernummer></Ordnungsbegriff>"
       "<Persoenliche_Daten><Person_A><Anrede>Frau</Anrede></Person_A></Persoenliche_Daten>",
       "eEing_505 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"
       "eEing_507 /Persoenliche_Daten/Person_A/Geburtsdatum\neEing_510 /Persoenliche_Daten/Person_A/Name\n"},
      {"<Ordnungsbegriff><Steuernummer>2861010234564</Steuernummer></Ordnungsbegriff>"
       "<Persoenliche_Daten>"
       "<Person_A><Identifikationsnummer>86095742719</Identifikationsnummer><Anrede>Firma</Anrede>"
       "<Titel>Dr.</Titel><Vorname>Jo</Vorname><Name>Ohm</Name><Geburtsdatum>05.11.1971</Geburtsdatum></"
       "Person_A>"
       "<Person_B><Identifikationsnummer>86095742719</Identifikationsnummer><Anrede>Frau</Anrede>"
       "<Name>Ohm</Name><Geburtsdatum>30.06.1974</Geburtsdatum></Person_B></Persoenliche_Daten>"
       "<Abweichender_Absender><Name>Kanzlei</Name>"
       "<Strassenadresse_Inland><Hausnummer>07</Hausnummer></Strassenadresse_Inland>"
       "<Strassenadresse_Ausland><Strasse>Ring</Strasse><Postleitzahl>1010</Postleitzahl><Ort>Wien</Ort>"
       "</Strassenadresse_Ausland>"
       "<Postfachadresse_Inland><Ort>Ulm</Ort></Postfachadresse_Inland>"
       "<Grosskundenadresse_Inland><Ort>Ulm</Ort></Grosskundenadresse_Inland>"
       "<Kontakt><Telefon>+49/731</Telefon></Kontakt></Abweichender_Absender>",
       "eEing_504 /Persoenliche_Daten/Person_A/Anrede\n"
       "eEing_538 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"
       "eEing_506 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"
       "eEing_508 /Persoenliche_Daten/Person_A/Geburtsdatum\neEing_509 /Persoenliche_Daten/Person_A/Titel\n"
       "eEing_511 /Persoenliche_Daten/Person_A/Vorname\neEing_536 /Abweichender_Absender/Name\n"
       "eEing_521 /Abweichender_Absender/Strassenadresse_Inland/Postleitzahl\n"
       "eEing_523 /Abweichender_Absender/Strassenadresse_Ausland/Postleitzahl\n"
       "eEing_525 /Abweichender_Absender/Postfachadresse_Inland/Postfach\n"
       "eEing_526 /Abweichender_Absender/Grosskundenadresse_Inland/Postleitzahl\n"
       "eEing_522? /Abweichender_Absender/Strassenadresse_Inland/Strasse\n"
       "eEing_524? /Abweichender_Absender/Strassenadresse_Ausland/Strasse\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde("<AenderungBankverbindung version=\"2.0\">" + std::string(c.angaben) + konten +
                      "</AenderungBankverbindung>"),
              c.befunde);
}

// A single account may name just some taxes; only with a second one must kAlle take the rest. Two
// named lists therefore bring eEing_530, and so does kAlle in both, together with eEing_529 for
// the repetition. Within one account kAlle beside another kind is eEing_560, but kAlle twice is
// eEing_529 alone. Person_B and Personen_A_B are refused as holders because kFrau has no Person_B.
TEST(AenderungBankverbindung, ChecksTheAccounts) {
  const std::string zweites = konto(kZweiteIban, "Person_A", {kAlle});
  const struct {
    std::string konten;
    const char* befunde;
  } cases[] = {
      {konto(kIban, "Person_A", {"Einkommensteuer", "Umsatzsteuer"}) + zweites, ""},
      {konto(kIban, "Person_A", {"Lohnsteuer"}), ""},
      {"", "eEing_527 /Bankverbindung/IBAN\n"},
      {konto("", "", {"Lohnsteuer"}) + zweites,
       "eEing_531 /Bankverbindung/IBAN\neEing_533 /Bankverbindung/Kontoinhaber\n"},
      {konto(kZweiteIban, "Person_A", {"Lohnsteuer"}) + zweites, "eEing_528 /Bankverbindung/IBAN\n"},
      {konto(kIban, "Person_A", {"Lohnsteuer"}) + konto("CH9300762011623852957", "Person_A", {kAlle}),
       "eEing_532 [2]/Bankverbindung/IBAN\n"},
      {konto(kIban, "Person_B", {"Lohnsteuer"}) + konto(kZweiteIban, "Personen_A_B", {kAlle}),
       "eEing_534 /Bankverbindung/Kontoinhaber\neEing_535 [2]/Bankverbindung/Kontoinhaber\n"},
      {zweites + konto(kIban, "Person_A", {}), "eEing_561 [2]/Bankverbindung/Steuerarten/Steuerart\n"},
      {konto(kIban, "Person_A", {kAlle, "Lohnsteuer"}), "eEing_560 /Bankverbindung/Steuerarten/Steuerart\n"},
      {konto(kIban, "Person_A", {kAlle, "Lohnsteuer", kAlle}),
       "eEing_529 /Bankverbindung/Steuerarten/Steuerart\n"},
      {konto(kIban, "Person_A", {"Lohnsteuer"}) + konto(kZweiteIban, "Person_A", {"Umsatzsteuer"}),
       "eEing_530 /Bankverbindung/Steuerarten/Steuerart\n"},
      {konto(kIban, "Person_A", {kAlle}) + zweites,
       "eEing_530 /Bankverbindung/Steuerarten/Steuerart\neEing_529 /Bankverbindung/Steuerarten/Steuerart\n"},
      // A value with a formal error is neither missing nor given.
      {konto("DE10123456780001234567", "Person_C", {"Lohnsteuern"}),
       "ungueltigeIBAN /Bankverbindung/IBAN\n"
       "stringFalschesMuster /Bankverbindung/Kontoinhaber\n"
       "stringFalschesMuster /Bankverbindung/Steuerarten/Steuerart\n"},
      // Nor can tax kinds be counted when one of them is unknown.
      {konto(kIban, "Person_A", {kAlle, "Lohnsteuern", "Lohnsteuer"}),
       "stringFalschesMuster /Bankverbindung/Steuerarten[2]/Steuerart\n"},
      {konto(kIban, "Person_A", {"Lohnsteuern", "Lohnsteuer"}) +
           konto(kZweiteIban, "Person_A", {"Umsatzsteuer"}),
       "stringFalschesMuster /Bankverbindung/Steuerarten/Steuerart\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(kontobefunde(nachricht("2861010234564", kFrau, c.konten)), c.befunde) << c.konten;

  // With a Person_B in the message, the two holders that brought eEing_534 and eEing_535 above are
  // accepted.
  const std::string ehepaar =
      "<Persoenliche_Daten>"
      "<Person_A><Identifikationsnummer>86095742719</Identifikationsnummer><Anrede>Frau</Anrede>"
      "<Name>Ohm</Name><Geburtsdatum>05.11.1971</Geburtsdatum></Person_A>"
      "<Person_B><Identifikationsnummer>36018729503</Identifikationsnummer><Anrede>Herrn</Anrede>"
      "<Name>Ohm</Name><Geburtsdatum>30.06.1974</Geburtsdatum></Person_B></Persoenliche_Daten>";
  EXPECT_EQ(kontobefunde(nachricht(
                "2861010234564", ehepaar,
                konto(kIban, "Person_B", {"Lohnsteuer"}) + konto(kZweiteIban, "Personen_A_B", {kAlle}))),
            "");

  // Nordrhein-Westfalen does not ask for a division of the taxes.
  EXPECT_EQ(kontobefunde(nachricht("5205057811240", kFrau,
                                   konto(kIban, "Person_A", {"Personensteuern"}) +
                                       konto(kZweiteIban, "Person_A", {"Betriebssteuern"}))),
            "");
}

TEST(AenderungBankverbindung, ChecksTaxKindsAgainstThePerson) {
  // kAlle on the first account satisfies the division of the taxes, so only the two kinds on the
  // second can be refused. Einkommensteuer is refused for a company and Körperschaftsteuer for a
  // woman, hence the different index in the expected paths.
  const std::string konten = konto(kIban, "Person_A", {kAlle}) +
                             konto(kZweiteIban, "Person_A", {"Einkommensteuer", "Körperschaftsteuer"});
  const char* const einkommensteuer = "eEing_515 [2]/Bankverbindung/Steuerarten/Steuerart\n";
  EXPECT_EQ(kontobefunde(nachricht("2861010234564", kFirma, konten)), einkommensteuer);
  EXPECT_EQ(kontobefunde(nachricht("2861010234564", kOhneAnrede, konten)), einkommensteuer);
  EXPECT_EQ(kontobefunde(nachricht("2861010234564", kFrau, konten)),
            "eEing_516 [2]/Bankverbindung/Steuerarten[2]/Steuerart\n");
}

TEST(AenderungBankverbindung, ChecksTaxKindsAgainstTheLand) {
  // The order matters: `unzulaessig` names the kinds by their place in this list, 1 for
  // Personensteuern up to 9 for Schuldner-Kapitalertragsteuer. One digit for each allows no more
  // than nine. Körperschaftsteuer is left out because kFrau would bring a finding for it in every
  // Land.
  const std::string konten = konto(
      kIban, "Person_A",
      {"Personensteuern", "Betriebssteuern", "Gewerbesteuer", "Lohnsteuer", "Einkommensteuer", "Umsatzsteuer",
       "Umsatzsteuer im Abzugsverfahren", "Steuerabzug für Bauleistungen", "Schuldner-Kapitalertragsteuer"});
  // Personensteuern and Betriebssteuern. Nordrhein-Westfalen allows exactly these two of the nine,
  // so its own row has the other seven.
  const std::string_view nurNrw = "12";
  const std::string_view nurNrwUndStadtstaaten = "123";
  const struct {
    const char* steuernummer;
    const char* schluessel;
    std::string_view unzulaessig;  // numbers of the tax kinds
  } cases[] = {
      {"2861010234564", "eEing_540", nurNrwUndStadtstaaten},
      {"9143012345677", "eEing_541", nurNrwUndStadtstaaten},
      {"1137045123451", "eEing_542", nurNrw},
      {"3048023456714", "eEing_543", nurNrwUndStadtstaaten},
      {"2460032165433", "eEing_544", nurNrw},
      {"2217022213579", "eEing_545", nurNrw},
      {"2645034524689", "eEing_546", nurNrwUndStadtstaaten},
      {"4082011197537", "eEing_547", nurNrwUndStadtstaaten},
      {"2340020586429", "eEing_548", nurNrwUndStadtstaaten},
      {"5205057811240", "eEing_549", "3456789"},
      {"2741036074125", "eEing_550", nurNrwUndStadtstaaten},
      {"1040014025834", "eEing_551", nurNrwUndStadtstaaten},
      {"3236027036914", "eEing_552", nurNrwUndStadtstaaten},
      {"3114015048264", "eEing_553", nurNrwUndStadtstaaten},
      {"2130029059372", "eEing_554", nurNrwUndStadtstaaten},
      {"4162016160480", "eEing_555", nurNrwUndStadtstaaten},
  };
  for (const auto& c : cases) {
    std::string erwartet;
    // The first kind has no index in its path, the others have: "12" gives /Steuerarten/Steuerart
    // and then /Steuerarten[2]/Steuerart, both with the key of the Land. The digits ascend because
    // findings follow the order of the kinds.
    for (const char nummer : c.unzulaessig)
      erwartet += std::string(c.schluessel) + " /Bankverbindung/Steuerarten" +
                  (nummer == '1' ? "" : std::string("[") + nummer + "]") + "/Steuerart\n";
    EXPECT_EQ(kontobefunde(nachricht(c.steuernummer, kFrau, konten)), erwartet) << c.steuernummer;
  }

  // Lohnsteuer is allowed there, so the one finding must be for the second kind and name it.
  const RecordingErgebnis bayern =
      pruefe(validator,
             nachricht("9143012345677", kFrau, konto(kIban, "Person_A", {"Lohnsteuer", "Gewerbesteuer"})));
  ASSERT_EQ(bayern.findings.size(), 1u);
  EXPECT_EQ(bayern.findings[0].text, "Die Steuerart Gewerbesteuer ist in Bayern nicht zulässig.");
}

// Without an account only its absence is reported, not a missing holder or tax kind. A third
// account gets one formal finding for each of its fields; its repeated IBAN and its Person_B bring
// no finding from the rules.
TEST(AenderungBankverbindung, WithstandsOddMessages) {
  EXPECT_EQ(befunde("<AenderungBankverbindung version=\"2.0\"/>"),
            "eEing_501 /Ordnungsbegriff/Steuernummer\neEing_502 /Persoenliche_Daten/Person_A/Name\n"
            "eEing_527 /Aenderung_der_Bankverbindung/Bankverbindungen/Bankverbindung/IBAN\n");
  // Rules see no third account.
  EXPECT_EQ(kontobefunde(nachricht("2861010234564", kFrau,
                                   konto(kIban, "Person_A", {"Lohnsteuer"}) +
                                       konto(kZweiteIban, "Person_A", {kAlle}) +
                                       konto(kIban, "Person_B", {"Lohnsteuer"}))),
            "zuGrosseKontextnummer [3]/Bankverbindung/IBAN\n"
            "zuGrosseKontextnummer [3]/Bankverbindung/Kontoinhaber\n"
            "zuGrosseKontextnummer [3]/Bankverbindung/Steuerarten/Steuerart\n");
}

}  // namespace
}  // namespace ostralrules_54_0
