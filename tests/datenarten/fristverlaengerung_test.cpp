/*
 * Alters one valid request and lets the validators of versions 21 and 22 check the copies. The
 * findings are compared as one text with a line for each, so the tests also fix their order and
 * notice any that are too many. An empty text means that nothing was found, and a question mark
 * after a rule's name marks a finding that is no error. mit() exchanges the content of one
 * element, and antrag() builds on it for lists of tax kinds.
 */
#include "datenarten/fristverlaengerung/fristverlaengerung.h"

#include <gtest/gtest.h>

#include <sstream>
#include <string>
#include <string_view>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_eing_fristverl_21::OVValidator_zolt_eing_fristverl_21 validator21;
const zolt_eing_fristverl_22::OVValidator_zolt_eing_fristverl_22 validator22;

// The run takes place on 15 June 2024.
constexpr std::string_view kGueltig = R"(
<Fristverlaengerung version="22">
  <Steuernummer>2866081508156</Steuernummer>
  <Begruendung>Die Bescheinigung der Bank
fehlt noch.</Begruendung>
  <Bearbeitungsart>maschinell</Bearbeitungsart>
  <Steuerpflichtiger>
    <SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp><IdNr>86095742719</IdNr>
    <Name>Weiß</Name><Vorname>Jörg</Vorname><Telefon>0711/123</Telefon>
    <Adresse><StrAdrInl>
      <Strasse>Ring</Strasse><Hausnummer>3</Hausnummer><Postleitzahl>70173</Postleitzahl><Ort>Stuttgart</Ort>
    </StrAdrInl></Adresse>
  </Steuerpflichtiger>
  <Ehegatte>
    <IdNr>36018729503</IdNr><Name>Weiß</Name><Vorname>Ines</Vorname><Telefon>0711/123</Telefon>
    <Adresse><StrAdrInl>
      <Strasse>Ring</Strasse><Hausnummer>3</Hausnummer><Postleitzahl>70173</Postleitzahl><Ort>Stuttgart</Ort>
    </StrAdrInl></Adresse>
  </Ehegatte>
  <Uebermittler>
    <Name>Ohm</Name><Telefon>0711/456</Telefon>
    <Adresse><GKAdrInl><Postleitzahl>70178</Postleitzahl><Ort>Stuttgart</Ort></GKAdrInl></Adresse>
  </Uebermittler>
  <AntragFuerVZ>
    <Jahr>2023</Jahr><Fristbis>16.06.2024</Fristbis><Steuerarten><Steuerart>0030</Steuerart></Steuerarten>
  </AntragFuerVZ>
</Fristverlaengerung>)";

// The content "-" leaves the element out: for Begruendung it yields eEing_238, just as the request
// without any content does.
std::string mit(std::string_view pfad, std::string_view inhalt) { return mitInhalt(kGueltig, pfad, inhalt); }

// Passes the root's path along, so that the expected paths start below it, as in /Begruendung.
std::string befunde(const IOVValidator& validator, std::string_view xml) {
  return befunde(pruefe(validator, xml), "/Fristverlaengerung");
}

// A request for these tax kinds, which stand apart by blanks.
std::string antrag(const std::string& angaben, const std::string& steuerarten) {
  // The deadline is the day after the run and passes by itself. The year, and a period if there is
  // one, must come from angaben, since the whole content of AntragFuerVZ is replaced.
  std::string xml = angaben + "<Fristbis>16.06.2024</Fristbis>";
  std::istringstream codes(steuerarten);
  // Each code gets a Steuerarten group of its own, which is why the third one is found at
  // Steuerarten[3].
  for (std::string code; codes >> code;)
    xml += "<Steuerarten><Steuerart>" + code + "</Steuerart></Steuerarten>";
  return mit("AntragFuerVZ", xml);
}

TEST(Fristverlaengerung, ChecksTheRequest) {
  // The same message serves both validators, although its version attribute says 22.
  EXPECT_EQ(befunde(validator22, kGueltig), "");
  EXPECT_EQ(befunde(validator21, kGueltig), "");
  // The limits follow from the day of the run. A deadline on 15 June itself is refused, while the
  // 16th in the valid request passes; 31 June is no date and gets only the finding on its format.
  // Of the years, 2021 passes, 2020 and 2025 are errors, and the current one only gets a remark.
  const struct {
    const char* element;
    const char* inhalt;
    const char* befunde;
  } cases[] = {
      {"Begruendung", "-", "eEing_238 /Begruendung\n"},
      {"Bearbeitungsart", "-", "eEing_243 /Bearbeitungsart\n"},
      {"Bearbeitungsart", "personell", "eEing_244? /Bearbeitungsart\n"},
      {"Steuernummer", "-", "eEing_248 /Steuernummer\n"},
      {"AntragFuerVZ", "-",
       "eEing_229 /AntragFuerVZ/Fristbis\neEing_231 /AntragFuerVZ/Jahr\n"
       "eEing_232 /AntragFuerVZ/Steuerarten/Steuerart\n"},
      {"Fristbis", "15.06.2024", "eEing_230 /AntragFuerVZ/Fristbis\n"},
      {"Fristbis", "31.06.2024", "datumFormatFalsch /AntragFuerVZ/Fristbis\n"},
      {"Jahr", "2020", "eEing_245 /AntragFuerVZ/Jahr\n"},
      {"Jahr", "2021", ""},
      {"Jahr", "2024", "eEing_252? /AntragFuerVZ/Jahr\n"},
      {"Jahr", "2025", "eEing_245 /AntragFuerVZ/Jahr\n"},
      {"Steuerart", "0031", "stringFalschesMuster /AntragFuerVZ/Steuerarten/Steuerart\n"},
      {"Ehegatte/IdNr", "86095742719", "eEing_247 /Steuerpflichtiger/IdNr\n"},
      {"Uebermittler/Adresse", "-", "eEing_219 /Uebermittler/Name\n"},
      {"Uebermittler/Adresse", "x", ""},  // the check for empty groups tells it
  };
  for (const auto& c : cases) {
    EXPECT_EQ(befunde(validator22, mit(c.element, c.inhalt)), c.befunde) << c.element << " " << c.inhalt;
    EXPECT_EQ(befunde(validator21, mit(c.element, c.inhalt)), c.befunde) << c.element << " " << c.inhalt;
  }
}

TEST(Fristverlaengerung, KnowsWhichTaxKindsExcludeEachOther) {
  const struct {
    const char* steuerarten;
    bool erlaubt;
  } cases[] = {
      {"0030 2150 2160 0200 1840", true}, {"1810 1811", true},
      {"0610 0611 1940", true},           {"0030 1810", false},
      {"2160 0611 0030", false},          {"1811 0610", false},
      {"2160 2150 2160", false},
  };
  for (const auto& c : cases) {
    const std::string xml = antrag("<Jahr>2023</Jahr>", c.steuerarten);
    // However many codes clash, the finding comes once and at the first group. A code given twice
    // is refused too, as in "2160 2150 2160".
    const char* const expected = c.erlaubt ? "" : "eEing_228 /AntragFuerVZ/Steuerarten/Steuerart\n";
    EXPECT_EQ(befunde(validator22, xml), expected) << c.steuerarten;
    EXPECT_EQ(befunde(validator21, xml), expected) << c.steuerarten;
  }
}

TEST(Fristverlaengerung, CanConcernAnAdvanceReturnSinceVersion22) {
  const std::string unvereinbar = "eEing_228 /AntragFuerVZ/Steuerarten/Steuerart\n";
  const struct {
    const char* angaben;
    const char* steuerarten;
    // A string and not a pointer, because some cases join theirs with +, and that temporary would
    // be gone before the loop reads it.
    std::string befunde;
  } cases[] = {
      // For a period of the current year there is nothing to point out.
      {"<Jahr>2024</Jahr><Zeitraum>41</Zeitraum>", "200", ""},
      {"<Jahr>2024</Jahr><Zeitraum>19</Zeitraum>", "200", "stringFalschesMuster /AntragFuerVZ/Zeitraum\n"},
      {"<Jahr>2023</Jahr>", "200", "eEing_644 /AntragFuerVZ/Steuerarten/Steuerart\n"},
      {"<Jahr>2023</Jahr>", "2160 0200 200",
       unvereinbar + "eEing_644 /AntragFuerVZ/Steuerarten[3]/Steuerart\n"},
      {"<Jahr>2023</Jahr><Zeitraum>12</Zeitraum>", "200 1810",
       unvereinbar + "eEing_645 /AntragFuerVZ/Steuerarten[2]/Steuerart\n"},
  };
  // Code 200 needs a Zeitraum, and the other kinds must not have one. So "2160 0200 200" without a
  // period is faulted at its third group only, as 0200 is another code, and "200 1810" with period
  // 12 at its second.
  for (const auto& c : cases)
    EXPECT_EQ(befunde(validator22, antrag(c.angaben, c.steuerarten)), c.befunde)
        << c.angaben << c.steuerarten;

  // Version 21 knows neither the code nor the field. The path of an unknown field carries an index
  // at each step, counted from 0, unlike the other paths. The remark on the current year remains
  // here.
  EXPECT_EQ(befunde(validator21, antrag("<Jahr>2024</Jahr><Zeitraum>41</Zeitraum>", "200")),
            "stringFalschesMuster /AntragFuerVZ/Steuerarten/Steuerart\n"
            "feldUnbekannt [0]/AntragFuerVZ[0]/Zeitraum[0]\neEing_252? /AntragFuerVZ/Jahr\n");
}

TEST(Fristverlaengerung, LetsReasonsBeLongerSinceVersion22) {
  const std::string zuLang = "stringZuLang /Begruendung\n";
  // Each limit is tried with the longest text that passes and with one character more.
  EXPECT_EQ(befunde(validator21, mit("Begruendung", std::string(5000, 'x'))), "");
  EXPECT_EQ(befunde(validator21, mit("Begruendung", std::string(5001, 'x'))), zuLang);
  EXPECT_EQ(befunde(validator22, mit("Begruendung", std::string(15000, 'x'))), "");
  EXPECT_EQ(befunde(validator22, mit("Begruendung", std::string(15001, 'x'))), zuLang);
}

TEST(Fristverlaengerung, ChecksWhatIsMissingAltogether) {
  // Required fields are missed even if the group around them is absent. Ehegatte and Uebermittler
  // may be left out entirely, so nothing is reported for them.
  EXPECT_EQ(befunde(validator22, "<Fristverlaengerung version=\"22\"/>"),
            "eEing_238 /Begruendung\neEing_243 /Bearbeitungsart\neEing_248 /Steuernummer\n"
            "eEing_204 /Steuerpflichtiger/Name\neEing_205 /Steuerpflichtiger/SteuerpflichtigerTyp\n"
            "eEing_229 /AntragFuerVZ/Fristbis\neEing_231 /AntragFuerVZ/Jahr\n"
            "eEing_232 /AntragFuerVZ/Steuerarten/Steuerart\n");
}

}  // namespace
}  // namespace ostralrules_54_0
