/*
 * Sends the same kind of message through two versions of a validator and compares the findings,
 * one per line with their path below the root element. mit() replaces the content of one element
 * in kGueltig, which has no findings, and belege() does so for the whole block of receipts.
 * befunde() uses version 24 unless a test passes the other one, which the tests do where the two
 * differ or must agree. The expected texts are joined from path constants, some of which already
 * end with a line break.
 */
#include "datenarten/belegnachreichung/belegnachreichung.h"

#include <gtest/gtest.h>

#include <sstream>
#include <string>
#include <string_view>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_belegnachreichung_23::OVValidator_zolt_belegnachreichung_23 version23;
const zolt_belegnachreichung_24::OVValidator_zolt_belegnachreichung_24 version24;

// Says version 24 but goes to the older validator as well, which does not object to the attribute.
// Person_B has no SteuerpflichtigerTyp, and none is demanded for it.
constexpr std::string_view kGueltig = R"(
<Belegnachreichung version="24">
  <Ordnungsbegriff><Steuernummer>2866081508156</Steuernummer></Ordnungsbegriff>
  <Persoenliche_Daten>
    <Person_A>
      <SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp>
      <Titel>Dr.</Titel><Vorname>Jörg</Vorname><Name>Weiß</Name>
      <Identifikationsnummer>86095742719</Identifikationsnummer><Geburtsdatum>05.11.1971</Geburtsdatum>
    </Person_A>
    <Person_B>
      <Name>Weiß</Name>
      <Identifikationsnummer>36018729503</Identifikationsnummer><Geburtsdatum>30.06.1974</Geburtsdatum>
    </Person_B>
  </Persoenliche_Daten>
  <Abweichender_Absender>
    <Name>Kanzlei Ohm</Name>
    <Strassenadresse_Inland>
      <Strasse>Ring</Strasse><Hausnummer>3</Hausnummer><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort>
    </Strassenadresse_Inland>
    <Kontakt><Telefon>0731/555</Telefon></Kontakt>
  </Abweichender_Absender>
  <Belege>
    <Jahr>2023</Jahr><Text>Spenden</Text>
    <Steuerarten><Steuerart>0030</Steuerart></Steuerarten>
  </Belege>
</Belegnachreichung>)";

// The path may name a parent to pick one of several elements, as in Person_A/Geburtsdatum, since
// Person_B has a Geburtsdatum too.
std::string mit(std::string_view pfad, std::string_view inhalt) { return mitInhalt(kGueltig, pfad, inhalt); }

std::string befunde(std::string_view xml, const IOVValidator& validator = version24) {
  return befunde(pruefe(validator, xml), "/Belegnachreichung");
}

TEST(Belegnachreichung, ChecksThePersons) {
  // Ends with a line break and so completes a finding, unlike personB, which still needs a field
  // name. Several findings about Person_A are placed on the kind of person and not on the field
  // concerned.
  const std::string typ = " /Persoenliche_Daten/Person_A/SteuerpflichtigerTyp\n";
  const std::string personB = " /Persoenliche_Daten/Person_B/";
  // With NichtNatPerson the other entries of kGueltig become wrong, which gives five findings; a
  // company with only a name has none. Two persons with the same Identifikationsnummer are
  // reported once, at Person_A.
  const struct {
    const char* element;
    const char* inhalt;
    std::string befunde;
  } cases[] = {
      {"Person_A/SteuerpflichtigerTyp", "NichtNatPerson",
       "eEing_622" + typ + "eEing_610" + typ + "eEing_614" + typ + "eEing_616" + typ + "eEing_620" + typ},
      {"Person_A", "<SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp>",
       "eEing_618 /Persoenliche_Daten/Person_A/Name\neEing_608" + typ + "eEing_612" + typ},
      {"Persoenliche_Daten",
       "<Person_A><SteuerpflichtigerTyp>NichtNatPerson</SteuerpflichtigerTyp><Name>Ohm "
       "GmbH</Name></Person_A>",
       ""},
      {"Persoenliche_Daten", "-", "eEing_618 /Persoenliche_Daten/Person_A/Name\neEing_205" + typ},
      // Of whom the kind is not known, or wrong, nothing else is demanded.
      {"Person_A", "<Name>Weiß</Name>", "eEing_205" + typ},
      {"Person_A", "<SteuerpflichtigerTyp>Mensch</SteuerpflichtigerTyp><Name>Weiß</Name>",
       "stringFalschesMuster" + typ},
      {"Person_A/Geburtsdatum", "31.02.1971",
       "datumFormatFalsch /Persoenliche_Daten/Person_A/Geburtsdatum\n"},
      {"Person_B", "<Vorname>Ines</Vorname>",
       "eEing_609" + personB + "Identifikationsnummer\neEing_613" + personB + "Geburtsdatum\neEing_619" +
           personB + "Name\n"},
      {"Person_B/Identifikationsnummer", "86095742719",
       "eEing_635 /Persoenliche_Daten/Person_A/Identifikationsnummer\n"},
  };
  EXPECT_EQ(befunde(kGueltig), "");
  for (const auto& c : cases) EXPECT_EQ(befunde(mit(c.element, c.inhalt)), c.befunde) << c.inhalt;
}

TEST(Belegnachreichung, ChecksWhoSendsTheReceipts) {
  const std::string absender = " /Abweichender_Absender/";
  const std::string strasse = absender + "Strassenadresse_Inland/Strasse\n";
  // Name and telephone are what eEing_623 and eEing_636 ask for, so with them only the addresses
  // can lead to findings.
  const std::string ohm = "<Name>Ohm</Name><Kontakt><Telefon>1</Telefon></Kontakt>";
  const std::string grosskunde =
      "<Grosskundenadresse_Inland><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></"
      "Grosskundenadresse_Inland>";
  // The sender may be left out, but if there is one, it needs exactly one address. None gives
  // eEing_627 and several give eEing_628, both placed on the street even if no street address is
  // involved. Four incomplete addresses give eEing_628 once, and then each is checked for its own
  // gaps.
  const struct {
    std::string inhalt;
    std::string befunde;
  } cases[] = {
      {"-", ""},
      {ohm + grosskunde, ""},
      {ohm + grosskunde +
           "<Postfachadresse_Inland><Postfach>1</Postfach><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort>"
           "</Postfachadresse_Inland>",
       "eEing_628" + strasse},
      {"<Bezeichnung>Kanzlei</Bezeichnung>",
       "eEing_627" + strasse + "eEing_623" + absender + "Name\neEing_636?" + absender + "Kontakt/Telefon\n"},
      {ohm + "<Strassenadresse_Inland><Hausnummer>3</Hausnummer></Strassenadresse_Inland>"
             "<Postfachadresse_Inland><Ort>Ulm</Ort></Postfachadresse_Inland>"
             "<Grosskundenadresse_Inland><Ort>Ulm</Ort></Grosskundenadresse_Inland>"
             "<Strassenadresse_Ausland><Strasse>Ring</Strasse></Strassenadresse_Ausland>",
       "eEing_628" + strasse + "eEing_629" + absender + "Strassenadresse_Inland/Postleitzahl\neEing_633" +
           absender + "Postfachadresse_Inland/Postfach\neEing_634" + absender +
           "Grosskundenadresse_Inland/Postleitzahl\neEing_631" + absender +
           "Strassenadresse_Ausland/Postleitzahl\neEing_630?" + strasse + "eEing_632?" + absender +
           "Strassenadresse_Ausland/Strasse\n"},
      // An address with nothing but formal errors is neither missing nor one too many.
      {ohm + "<Postfachadresse_Inland><Postfach>x</Postfach></Postfachadresse_Inland>",
       "stringFalschesMuster" + absender + "Postfachadresse_Inland/Postfach\n"},
      {ohm + grosskunde + "<Postfachadresse_Inland><Postfach>x</Postfach></Postfachadresse_Inland>",
       "stringFalschesMuster" + absender + "Postfachadresse_Inland/Postfach\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde(mit("Abweichender_Absender", c.inhalt)), c.befunde) << c.inhalt;
}

// The receipts of this year, with these tax kinds, which stand apart by blanks.
std::string belege(const std::string& angaben, const std::string& steuerarten) {
  std::string inhalt = angaben + "<Text>Belege</Text>";
  std::istringstream codes(steuerarten);
  // Reading with the stream operator skips blanks, so an empty text adds no Steuerarten at all.
  // Each code gets a Steuerarten of its own, which is why the second one is found under
  // Steuerarten[2].
  for (std::string code; codes >> code;)
    inhalt += "<Steuerarten><Steuerart>" + code + "</Steuerart></Steuerarten>";
  return mit("Belege", inhalt);
}

const std::string kJahr = "<Jahr>2023</Jahr>";
const std::string kSteuerart = " /Belege/Steuerarten/Steuerart\n";
const std::string kZweite = " /Belege/Steuerarten[2]/Steuerart\n";

TEST(Belegnachreichung, ChecksYearAndTaxes) {
  const std::string ohneAngaben = "eEing_617 /Belege/Jahr\neEing_621" + kSteuerart;
  const std::string falschesJahr = "eEing_624 /Belege/Jahr\n";
  const std::string grundsteuer = "eEing_639 /Ordnungsbegriff/Steuernummer\n";
  // In 2024 the years from 2011 to 2024 are allowed. Codes such as 0010 and 200 fail on their form
  // in version 23, while version 24 knows them and reports eEing_641, which does not come up once
  // a Zeitraum is given. A code named twice is reported once, at the first place.
  const struct {
    std::string angaben;
    const char* steuerarten;
    std::string version23;
    std::string version24;
  } cases[] = {
      // The run takes place in 2024.
      {"<Jahr>2010</Jahr>", "0030", falschesJahr, falschesJahr},
      {"<Jahr>2011</Jahr>", "0030", "", ""},
      {"<Jahr>2024</Jahr>", "0030", "", ""},
      {"<Jahr>2025</Jahr>", "0030", falschesJahr, falschesJahr},
      {"", "", ohneAngaben, ohneAngaben},
      {kJahr, "0030 2190", grundsteuer, grundsteuer},
      {kJahr, "0030 0200 0030", "eEing_625" + kSteuerart,
       "eEing_625" + kSteuerart + "eEing_647" + kSteuerart},
      {kJahr, "0010", "stringFalschesMuster" + kSteuerart, "eEing_641" + kSteuerart},
      {kJahr, "0030 200", "stringFalschesMuster" + kZweite, "eEing_647" + kSteuerart + "eEing_641" + kZweite},
      // The only tax kind, with a formal error, is not missing.
      {kJahr, "0000", "stringFalschesMuster" + kSteuerart, "stringFalschesMuster" + kSteuerart},
  };
  for (const auto& c : cases) {
    // Both validators get the same text, so a difference in findings comes from their rules alone.
    const std::string xml = belege(c.angaben, c.steuerarten);
    EXPECT_EQ(befunde(xml, version23), c.version23) << c.angaben << c.steuerarten;
    EXPECT_EQ(befunde(xml, version24), c.version24) << c.angaben << c.steuerarten;
  }
}

TEST(Belegnachreichung, ChecksThePeriodSinceVersion24) {
  // The same code can be right for one period and wrong for another: 200 passes with 01 but not
  // with 19.
  const struct {
    const char* zeitraum;
    const char* steuerarten;
    std::string befunde;
  } cases[] = {
      {"01", "0010 200", ""},
      {"19", "0010", ""},
      {"19", "200", "eEing_643" + kSteuerart},
      {"19", "0010 0011", "eEing_647" + kSteuerart + "eEing_642" + kZweite + "eEing_643" + kZweite},
  };
  for (const auto& c : cases) {
    const std::string angaben = kJahr + "<Zeitraum>" + c.zeitraum + "</Zeitraum>";
    EXPECT_EQ(befunde(belege(angaben, c.steuerarten)), c.befunde) << c.zeitraum << c.steuerarten;
  }
  // For version 23 the field does not exist. The path of this finding counts from 0 and gives an
  // index at each level, unlike the others, where a first element has none.
  EXPECT_EQ(befunde(belege(kJahr + "<Zeitraum>19</Zeitraum>", "0030"), version23),
            "feldUnbekannt [0]/Belege[0]/Zeitraum[0]\n");
}

TEST(Belegnachreichung, NeedsTextOrAttachment) {
  const std::string ohneText = mit("Belege/Text", "-");
  EXPECT_EQ(befunde(ohneText), "eEing_626 /Belege/Text\n");
  // The attachment is joined on behind the closing root tag, so it stands beside Belegnachreichung
  // and not in it. It takes the place of the text: eEing_626 is gone, and only a remark on the
  // attachment itself is left.
  EXPECT_EQ(
      befunde(ohneText +
              "<Anhaenge version=\"3\"><Rueckmeldung><RueckmeldungGewuenscht>true"
              "</RueckmeldungGewuenscht></Rueckmeldung><Anhang><Dateibezeichnung>Beleg</Dateibezeichnung>"
              "<Dateityp>application/pdf</Dateityp><Dateiinhalt>Zg==</Dateiinhalt></Anhang></Anhaenge>"),
      "Anhaenge_9? /Anhaenge/Anhaenge/Anhang/Dateibezeichnung\n");

  // 999 letters, a line break and one more letter make 1001 characters, which version 24 accepts
  // and version 23 finds too long.
  const std::string lang = mit("Belege/Text", std::string(999, 'a') + "\n" + "b");
  EXPECT_EQ(befunde(lang), "");
  EXPECT_EQ(befunde(lang, version23), "stringZuLang /Belege/Text\n");
}

}  // namespace
}  // namespace ostralrules_54_0
