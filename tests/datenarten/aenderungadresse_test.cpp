/*
 * Runs the validator for version 2.0 of AenderungAdresse over messages and compares what it finds
 * with expected texts. One valid message is the base: each table case exchanges the content of a
 * single element and lists the findings this must bring. Findings are joined into one text with
 * key and path of each, so a case fails on a finding too many, on one too few and on a changed
 * order. The last test leaves the tables for an empty message, an element in the wrong place and a
 * very long message.
 */
#include "datenarten/aenderungadresse/aenderungadresse.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <string_view>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_aenderungadresse_20::OVValidator_zolt_aenderungadresse_20 validator;

// Must stay without findings, or the tables below go wrong. The cases lean on its details: Herrn
// with a Person_B beside him, two different numbers with correct check digits, a sender with
// exactly one complete address and a telephone number, and two new addresses of different types,
// the Wohnsitz first.
constexpr std::string_view kGueltig = R"(
<AenderungAdresse version="2.0">
  <Ordnungsbegriff><Steuernummer>2866081508156</Steuernummer></Ordnungsbegriff>
  <Persoenliche_Daten>
    <Person_A>
      <Identifikationsnummer>86095742719</Identifikationsnummer>
      <Anrede>Herrn</Anrede><Titel>Dr.</Titel><Vorname>Jörg</Vorname><Name>Weiß</Name>
      <Geburtsdatum>05.11.1971</Geburtsdatum>
    </Person_A>
    <Person_B>
      <Identifikationsnummer>36018729503</Identifikationsnummer>
      <Anrede>Frau</Anrede><Vorname>Ines</Vorname><Name>Weiß</Name><Geburtsdatum>30.06.1974</Geburtsdatum>
    </Person_B>
  </Persoenliche_Daten>
  <Abweichender_Absender>
    <Name>Kanzlei Ohm</Name>
    <Strassenadresse_Ausland>
      <Strasse>Ring</Strasse><Hausnummer>3</Hausnummer><Postleitzahl>1010</Postleitzahl><Ort>Wien</Ort><Land>AT</Land>
    </Strassenadresse_Ausland>
    <Kontakt><Telefon>+43-1/555</Telefon></Kontakt>
  </Abweichender_Absender>
  <Neue_Adressen><Neue_Adresse>
    <Adresstyp>Wohnsitz</Adresstyp>
    <Strassenadresse_Inland>
      <Strasse>Hauptstraße</Strasse><Hausnummer>12</Hausnummer><Postleitzahl>70173</Postleitzahl><Ort>Stuttgart</Ort>
    </Strassenadresse_Inland>
  </Neue_Adresse></Neue_Adressen>
  <Neue_Adressen><Neue_Adresse>
    <Adresstyp>vom Wohnsitz abweichende Bekanntgabeadresse</Adresstyp>
    <Postfachadresse_Inland>
      <Postfach>4711</Postfach><Postleitzahl>70001</Postleitzahl><Ort>Stuttgart</Ort>
    </Postfachadresse_Inland>
  </Neue_Adresse></Neue_Adressen>
</AenderungAdresse>)";

// Every call starts again from the unchanged kGueltig, so cases do not build on each other. `pfad`
// may begin below the root. Neue_Adresse occurs twice in the message, and the expected findings
// show that only the first is exchanged.
std::string mit(std::string_view pfad, std::string_view inhalt) { return mitInhalt(kGueltig, pfad, inhalt); }

// Cuts the root from the paths, so a full path /AenderungAdresse/Ordnungsbegriff/Steuernummer is
// expected as /Ordnungsbegriff/Steuernummer. The call inside has two arguments and therefore goes
// to the helper for recorded results, not back to this function.
std::string befunde(std::string_view xml) { return befunde(pruefe(validator, xml), "/AenderungAdresse"); }

// A missing group is reported at one of its fields: without Ordnungsbegriff the finding stands at
// Steuernummer. eEing_403 comes only while Person_B is left without a Person_A, so it disappears
// when both are removed. Making Person_A a Firma upsets several rules at once: Person_B may not
// stand beside it, four of its fields are not allowed, and neither address type suits it, which
// gives eEing_442 once for each address.
TEST(AenderungAdresse, ChecksTheTaxpayer) {
  EXPECT_EQ(befunde(kGueltig), "");
  const struct {
    const char* element;
    // The new content of the element, as text or as XML. A dash is used where the element is to be
    // missing.
    const char* inhalt;
    const char* befunde;
  } cases[] = {
      {"Ordnungsbegriff", "-", "eEing_401 /Ordnungsbegriff/Steuernummer\n"},
      {"Person_A", "-",
       "eEing_402 /Persoenliche_Daten/Person_A/Name\neEing_403 /Persoenliche_Daten/Person_A/Name\n"
       "eEing_442 /Neue_Adressen/Neue_Adresse/Adresstyp\neEing_442 "
       "/Neue_Adressen[2]/Neue_Adresse/Adresstyp\n"},
      {"Persoenliche_Daten", "-",
       "eEing_402 /Persoenliche_Daten/Person_A/Name\n"
       "eEing_442 /Neue_Adressen/Neue_Adresse/Adresstyp\neEing_442 "
       "/Neue_Adressen[2]/Neue_Adresse/Adresstyp\n"},
      {"Person_A/Anrede", "Firma",
       "eEing_404 /Persoenliche_Daten/Person_A/Anrede\n"
       "eEing_406 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"
       "eEing_408 /Persoenliche_Daten/Person_A/Geburtsdatum\neEing_409 /Persoenliche_Daten/Person_A/Titel\n"
       "eEing_411 /Persoenliche_Daten/Person_A/Vorname\n"
       "eEing_442 /Neue_Adressen/Neue_Adresse/Adresstyp\neEing_442 "
       "/Neue_Adressen[2]/Neue_Adresse/Adresstyp\n"},
      {"Person_A", "<Anrede>Frau</Anrede>",
       "eEing_405 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"
       "eEing_407 /Persoenliche_Daten/Person_A/Geburtsdatum\neEing_410 /Persoenliche_Daten/Person_A/Name\n"},
      {"Person_B", "<Vorname>Ines</Vorname>",
       "eEing_412 /Persoenliche_Daten/Person_B/Identifikationsnummer\n"
       "eEing_414 /Persoenliche_Daten/Person_B/Geburtsdatum\neEing_417 /Persoenliche_Daten/Person_B/Name\n"
       "eEing_418 /Persoenliche_Daten/Person_B/Anrede\n"},
      {"Person_B/Identifikationsnummer", "86095742719",
       "eEing_444 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"},
      // A value with a formal error is neither missing nor given.
      {"Person_A/Identifikationsnummer", "86095742718",
       "ungueltigeIDNummer /Persoenliche_Daten/Person_A/Identifikationsnummer\n"},
      {"Person_A/Anrede", "Herr", "stringFalschesMuster /Persoenliche_Daten/Person_A/Anrede\n"},
      // Nor is a person of whom nothing else is known.
      {"Person_A", "<Anrede>Herr</Anrede>", "stringFalschesMuster /Persoenliche_Daten/Person_A/Anrede\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(mit(c.element, c.inhalt)), c.befunde) << c.element;
}

// The sender may be missing, but one that is given needs a name, exactly one address and, as a
// hint, a telephone number. Several addresses bring one eEing_421, however many there are. The
// hint at Strasse comes when either street or house number is lacking: Hausnummer 3 alone brings
// eEing_423, Strasse Ring alone eEing_425. In the last case two complete addresses stand beside
// one with a formal error, and that error alone keeps eEing_421 away.
TEST(AenderungAdresse, ChecksWhoSendsTheNotice) {
  // Each case replaces the whole sender, so nothing of the one in kGueltig is left. That is why
  // most cases bring a name and a telephone number of their own: without them their findings would
  // mix with those for the addresses.
  const char* const absender = "Abweichender_Absender";
  const struct {
    const char* element;
    const char* inhalt;
    const char* befunde;
  } cases[] = {
      {absender, "-", ""},
      {absender, "<Bezeichnung>Kanzlei</Bezeichnung>",
       "eEing_419 /Abweichender_Absender/Name\neEing_420 /Abweichender_Absender/Name\n"
       "eEing_413? /Abweichender_Absender/Kontakt/Telefon\n"},
      {absender,
       "<Name>Ohm</Name><Kontakt><Telefon>1</Telefon></Kontakt>"
       "<Strassenadresse_Inland><Hausnummer>3</Hausnummer></Strassenadresse_Inland>"
       "<Strassenadresse_Ausland><Strasse>Ring</Strasse><Postleitzahl>1010</Postleitzahl><Ort>Wien</Ort>"
       "</Strassenadresse_Ausland>"
       "<Postfachadresse_Inland><Postfach>1</Postfach></Postfachadresse_Inland>"
       "<Grosskundenadresse_Inland><Ort>Ulm</Ort></Grosskundenadresse_Inland>",
       "eEing_421 /Abweichender_Absender/Name\n"
       "eEing_422 /Abweichender_Absender/Strassenadresse_Inland/Postleitzahl\n"
       "eEing_424 /Abweichender_Absender/Strassenadresse_Ausland/Postleitzahl\n"
       "eEing_426 /Abweichender_Absender/Postfachadresse_Inland/Postfach\n"
       "eEing_427 /Abweichender_Absender/Grosskundenadresse_Inland/Postleitzahl\n"
       "eEing_423? /Abweichender_Absender/Strassenadresse_Inland/Strasse\n"
       "eEing_425? /Abweichender_Absender/Strassenadresse_Ausland/Strasse\n"},
      {absender,
       "<Name>Ohm</Name><Kontakt><Telefon>1</Telefon></Kontakt>"
       "<Strassenadresse_Inland><Strasse>Ring</Strasse><Hausnummer>3</Hausnummer>"
       "<Postleitzahl>89073</Postleitzahl></Strassenadresse_Inland>"
       "<Grosskundenadresse_Inland><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort>"
       "</Grosskundenadresse_Inland>",
       "eEing_421 /Abweichender_Absender/Name\n"
       "eEing_422 /Abweichender_Absender/Strassenadresse_Inland/Postleitzahl\n"},
      {absender,
       "<Name>Ohm</Name><Kontakt><Telefon>1</Telefon></Kontakt>"
       "<Strassenadresse_Ausland><Strasse>Ring</Strasse><Hausnummer>3</Hausnummer>"
       "<Postleitzahl>1010</Postleitzahl><Land>AT</Land></Strassenadresse_Ausland>"
       "<Postfachadresse_Inland><Postfach>1</Postfach><Postleitzahl>89073</Postleitzahl>"
       "</Postfachadresse_Inland>"
       "<Grosskundenadresse_Inland><Postleitzahl>89073</Postleitzahl></Grosskundenadresse_Inland>",
       "eEing_421 /Abweichender_Absender/Name\n"
       "eEing_424 /Abweichender_Absender/Strassenadresse_Ausland/Postleitzahl\n"
       "eEing_426 /Abweichender_Absender/Postfachadresse_Inland/Postfach\n"
       "eEing_427 /Abweichender_Absender/Grosskundenadresse_Inland/Postleitzahl\n"},
      // An address with nothing but formal errors is neither missing nor one too many.
      {absender,
       "<Name>Ohm</Name><Kontakt><Telefon>1</Telefon></Kontakt>"
       "<Postfachadresse_Inland><Postfach>x</Postfach></Postfachadresse_Inland>",
       "stringFalschesMuster /Abweichender_Absender/Postfachadresse_Inland/Postfach\n"},
      {absender,
       "<Name>Ohm</Name><Kontakt><Telefon>1</Telefon></Kontakt>"
       "<Strassenadresse_Inland><Strasse>Ring</Strasse><Hausnummer>3</Hausnummer>"
       "<Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></Strassenadresse_Inland>"
       "<Postfachadresse_Inland><Postfach>x</Postfach></Postfachadresse_Inland>"
       "<Grosskundenadresse_Inland><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort>"
       "</Grosskundenadresse_Inland>",
       "stringFalschesMuster /Abweichender_Absender/Postfachadresse_Inland/Postfach\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(mit(c.element, c.inhalt)), c.befunde) << c.inhalt;
}

// Only the first address changes; the second keeps its type, so giving the first the same one
// brings eEing_429 for the repetition. eEing_436 comes for a Wohnsitz with no address as well as
// for one with four: there must be exactly one. The type for a company's seat is refused because
// Person_A is a Herrn. With four incomplete addresses the errors at Adresstyp come first, then
// those for each address, then the hints.
TEST(AenderungAdresse, ChecksTheNewAddresses) {
  const struct {
    const char* element;
    const char* inhalt;
    const char* befunde;
  } cases[] = {
      {"Neue_Adresse/Adresstyp", "-", "eEing_443 /Neue_Adressen/Neue_Adresse/Adresstyp\n"},
      {"Neue_Adresse/Adresstyp", "vom Wohnsitz abweichende Bekanntgabeadresse",
       "eEing_429 /Neue_Adressen/Neue_Adresse/Adresstyp\n"},
      {"Neue_Adresse/Adresstyp", "Ort der Geschäftsleitung/Sitz",
       "eEing_441 /Neue_Adressen/Neue_Adresse/Adresstyp\n"},
      {"Neue_Adresse", "<Adresstyp>Wohnsitz</Adresstyp>",
       "eEing_436 /Neue_Adressen/Neue_Adresse/Adresstyp\n"},
      {"Neue_Adresse",
       "<Adresstyp>Wohnsitz</Adresstyp>"
       "<Strassenadresse_Inland><Strasse>Ring</Strasse></Strassenadresse_Inland>"
       "<Strassenadresse_Ausland><Ort>Wien</Ort></Strassenadresse_Ausland>"
       "<Postfachadresse_Inland><Ort>Ulm</Ort></Postfachadresse_Inland>"
       "<Grosskundenadresse_Inland><Ort>Ulm</Ort></Grosskundenadresse_Inland>",
       "eEing_436 /Neue_Adressen/Neue_Adresse/Adresstyp\neEing_439 /Neue_Adressen/Neue_Adresse/Adresstyp\n"
       "eEing_440 /Neue_Adressen/Neue_Adresse/Adresstyp\n"
       "eEing_430 /Neue_Adressen/Neue_Adresse/Strassenadresse_Inland/Postleitzahl\n"
       "eEing_432 /Neue_Adressen/Neue_Adresse/Strassenadresse_Ausland/Postleitzahl\n"
       "eEing_434 /Neue_Adressen/Neue_Adresse/Postfachadresse_Inland/Postfach\n"
       "eEing_435 /Neue_Adressen/Neue_Adresse/Grosskundenadresse_Inland/Postleitzahl\n"
       "eEing_431? /Neue_Adressen/Neue_Adresse/Strassenadresse_Inland/Strasse\n"
       "eEing_433? /Neue_Adressen/Neue_Adresse/Strassenadresse_Ausland/Strasse\n"},
      {"Neue_Adresse/Strassenadresse_Inland/Hausnummer", "07",
       "zahlHatFuehrendeNullen /Neue_Adressen/Neue_Adresse/Strassenadresse_Inland/Hausnummer\n"},
      {"Neue_Adresse",
       "<Adresstyp>Wohnung</Adresstyp>"
       "<Postfachadresse_Inland><Postfach>x</Postfach></Postfachadresse_Inland>",
       "stringFalschesMuster /Neue_Adressen/Neue_Adresse/Adresstyp\n"
       "stringFalschesMuster /Neue_Adressen/Neue_Adresse/Postfachadresse_Inland/Postfach\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(mit(c.element, c.inhalt)), c.befunde) << c.inhalt;

  // A company moves its seat.
  const std::string firma =
      "<AenderungAdresse version=\"2.0\">"
      "<Ordnungsbegriff><Steuernummer>2866081508156</Steuernummer></Ordnungsbegriff><Persoenliche_Daten>"
      "<Person_A><Anrede>Firma</Anrede><Name>Ohm GmbH</Name></Person_A></Persoenliche_Daten>"
      "<Neue_Adressen><Neue_Adresse>";
  // Closes what `firma` leaves open, so that only the content of the one new address goes between
  // them. kGueltig would not do as a base: its Person_B and its address types do not go with a
  // company.
  const std::string ende = "</Neue_Adresse></Neue_Adressen></AenderungAdresse>";
  EXPECT_EQ(befunde(firma +
                    "<Adresstyp>Ort der Geschäftsleitung/Sitz</Adresstyp><Grosskundenadresse_Inland>"
                    "<Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></Grosskundenadresse_Inland>" +
                    ende),
            "");
  // The only address, with nothing but formal errors, is not missing.
  EXPECT_EQ(befunde(firma + "<Adresstyp>Sitz</Adresstyp>" + ende),
            "stringFalschesMuster /Neue_Adressen/Neue_Adresse/Adresstyp\n");

  // The joined text has only key and path, so the result itself is kept here to get at the German
  // text.
  const RecordingErgebnis postfach =
      pruefe(validator, mit("Neue_Adresse",
                            "<Adresstyp>Wohnsitz</Adresstyp><Postfachadresse_Inland><Postfach>1</Postfach>"
                            "<Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></Postfachadresse_Inland>"));
  // Stops the test here when nothing was found, since the next line reads the first element.
  ASSERT_EQ(postfach.findings.size(), 1u);
  EXPECT_EQ(postfach.findings[0].text,
            "Beim Adresstyp Wohnsitz ist die Angabe einer inländischen Postfachadresse nicht zulässig.");
}

TEST(AenderungAdresse, WithstandsOddMessages) {
  // Findings do not follow the numbers of their keys: eEing_428, for the missing new address,
  // comes before eEing_401. Sender and Person_B bring nothing, as both may be left out.
  EXPECT_EQ(befunde("<AenderungAdresse version=\"2.0\"/>"),
            "eEing_428 /Neue_Adressen/Neue_Adresse/Strassenadresse_Inland/Postleitzahl\n"
            "eEing_401 /Ordnungsbegriff/Steuernummer\neEing_402 /Persoenliche_Daten/Person_A/Name\n");
  // An element inside a value leaves the field without a value, hence the second finding. The path
  // of an unknown field has an index at every step; once /AenderungAdresse is cut off, the index
  // of the root remains in front as [0].
  EXPECT_EQ(befunde(mit("Ordnungsbegriff/Steuernummer", "<Land>28</Land>")),
            "feldUnbekannt [0]/Ordnungsbegriff[0]/Steuernummer[0]/Land[0]\neEing_401 "
            "/Ordnungsbegriff/Steuernummer\n");

  std::string viele;
  // Inserted before the two addresses of kGueltig, these take the places 1 to 100000. All have the
  // same type, so the rules still have a repetition to report among the few they look at.
  for (int i = 0; i < 100000; ++i)
    viele += "<Neue_Adressen><Neue_Adresse><Adresstyp>Wohnsitz</Adresstyp></Neue_Adresse></Neue_Adressen>";
  std::string xml(kGueltig);
  xml.insert(xml.find("<Neue_Adressen>"), viele);
  const RecordingErgebnis ergebnis = pruefe(validator, xml, Regelart::fehler);
  // The fifth address is the first one too many, so four are accepted. The path is complete here
  // because it is read from the finding itself. That the last finding comes from a rule shows that
  // the surplus does not keep the rules from running.
  EXPECT_EQ(feldText(ergebnis.findings[0].identifier),
            "/AenderungAdresse/Neue_Adressen[5]/Neue_Adresse/Adresstyp");
  EXPECT_EQ(ergebnis.findings[0].fehlerSchluessel, "zuGrosseKontextnummer");
  EXPECT_EQ(ergebnis.findings.back().fehlerSchluessel, "eEing_429");
}

}  // namespace
}  // namespace ostralrules_54_0
