/*
 * Feeds small XML documents to the validators of versions 21 and 22 and compares the findings as
 * text, one line for each with its identifier and path. antraege() turns a short notation into
 * request groups, meldung() sets them in a document with a fixed taxpayer, and befunde() runs a
 * validator, version 22 unless told otherwise. An empty result means that nothing was found. The
 * order of the lines is compared too, so a validator that reports the same findings in another
 * order fails here.
 */
#include "datenarten/anpassungvorauszahlung/anpassungvorauszahlung.h"

#include <gtest/gtest.h>

#include <sstream>
#include <string>
#include <string_view>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_eing_vorauszlg_21::OVValidator_zolt_eing_vorauszlg_21 validator21;
const zolt_eing_vorauszlg_22::OVValidator_zolt_eing_vorauszlg_22 validator22;

// Church tax (0500) is accepted with this number, which the first test relies on; the test for
// Bayern brings its own.
const std::string kSteuernummer = "<Steuernummer>2866081508156</Steuernummer>";
const std::string kBegruendung = "<Begruendung>Der Gewinn\nging zurück.</Begruendung>";

// A "-" yields no element, while an empty string yields an empty one; the two mean different
// things to a validator.
std::string element(const std::string& name, const std::string& wert) {
  return wert == "-" ? "" : "<" + name + ">" + wert + "</" + name + ">";
}

// "0030 Q1 2024, 1841 - 2024": Steuerart, Quartal and Jahr of each line of the form; "-" leaves one out.
std::string antraege(const std::string& zeilen) {
  std::istringstream text(zeilen);
  std::string xml;
  // An empty text gives no pass through the loop and so no group, which is how the case "" asks
  // for eEing_135. The blank after a comma is skipped by >>.
  for (std::string zeile; std::getline(text, zeile, ',');) {
    std::istringstream worte(zeile);
    std::string steuerart, quartal, jahr;
    worte >> steuerart >> quartal >> jahr;
    xml += "<AntragFuerSteuerartZeitraum>" + element("Steuerart", steuerart) + element("Quartal", quartal) +
           element("Jahr", jahr) + "</AntragFuerSteuerartZeitraum>";
  }
  return xml;
}

// The version attribute stays 22 even when validator21 reads the document.
std::string meldung(const std::string& angaben, const std::string& telefon = "0711-1") {
  return "<Vorauszahlung version=\"22\">" + angaben +
         "<Steuerpflichtiger><SteuerpflichtigerTyp>NichtNatPerson</SteuerpflichtigerTyp><Name>Ohm</Name>"
         "<Telefon>" +
         telefon +
         "</Telefon><Adresse><GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></GKAdrInl></Adresse>"
         "</Steuerpflichtiger></Vorauszahlung>";
}

std::string befunde(const std::string& xml, const IOVValidator& validator = validator22) {
  return befunde(pruefe(validator, xml), "/Vorauszahlung");
}

// The day of the check lies in 2024.
TEST(AnpassungVorauszahlung, ChecksTheTaxesAndTheirPeriods) {
  // The years 2021 to 2025 pass, 2020 and 2026 do not. 0030, 0500, 1840 and 0610 need a Quartal,
  // whereas 0031 and 1841 must come without one.
  const struct {
    const char* antraege;
    const char* befunde;  // without the path of the group
  } cases[] = {
      {"0030 Q1 2021, 0500 nVz 2023, 1840 Q4 2025, 1841 - 2024", ""},
      {"", "eEing_135 /Steuerart\n"},
      {"- Q1 -", "eEing_142 /Steuerart\neEing_143 /Jahr\n"},
      {"0030 - 2024, 0500 - 2024, 1840 - 2024",
       "eEing_127 /Quartal\neEing_127 [2]/Quartal\neEing_127 [3]/Quartal\n"},
      {"0610 - 2024", "eEing_127 /Quartal\n"},
      {"0031 Q1 2024, 1841 nVz 2024", "eEing_137 /Quartal\neEing_137 [2]/Quartal\n"},
      {"0030 Q1 2020, 1841 - 2026", "eEing_144 /Jahr\neEing_144 [2]/Jahr\n"},

      // Taxes that exclude each other, or stand there twice, are reported once and in the first line.
      {"1840 Q1 2024, 0030 Q1 2024, 0031 - 2024", "eEing_136 /Steuerart\n"},
      {"0610 Q1 2024, 0030 Q1 2024", "eEing_136 /Steuerart\n"},
      {"0031 - 2024, 0610 Q1 2024", "eEing_136 /Steuerart\n"},
      {"1840 Q1 2024, 0610 Q1 2023, 0610 Q1 2024", "eEing_136b /Steuerart\n"},
      {"0610 Q1 2024, 1840 Q1 2024, 0610 Q2 2024",
       "eEing_136b /Steuerart\neEing_141 /Jahr\neEing_141 [3]/Jahr\n"},
      {"1841 - -, 1841 - -",
       "eEing_136b /Steuerart\neEing_141 /Jahr\neEing_141 [2]/Jahr\neEing_143 /Jahr\neEing_143 [2]/Jahr\n"},

      // What has a formal error is neither missing nor given.
      {"0300 - -", "stringFalschesMuster /Steuerart\n"},
      {"0030 Q5 24", "zahlZuKurz /Jahr\nstringFalschesMuster /Quartal\n"},
  };
  for (const auto& c : cases) {
    // Steuernummer and Begruendung are filled in, so that the findings come from the groups alone.
    const std::string xml = meldung(kSteuernummer + kBegruendung + antraege(c.antraege));
    EXPECT_EQ(befunde(pruefe(validator22, xml), "/Vorauszahlung/AntragFuerSteuerartZeitraum"), c.befunde)
        << c.antraege;
  }
}

// The church tax stands in the second group, hence the [2]. Without a Steuernummer there is no
// state to judge it by, and just the missing number is reported.
TEST(AnpassungVorauszahlung, HasNoChurchTaxInBayern) {
  const std::string antrag = kBegruendung + antraege("1840 Q1 2024, 0500 Q1 2024");
  EXPECT_EQ(befunde(meldung("<Steuernummer>9143015607346</Steuernummer>" + antrag)),
            "eEing_129 /AntragFuerSteuerartZeitraum[2]/Steuerart\n");
  EXPECT_EQ(befunde(meldung(antrag)), "eEing_130 /Steuernummer\n");
}

TEST(AnpassungVorauszahlung, NeedsItsOwnData) {
  EXPECT_EQ(befunde("<Vorauszahlung version=\"22\"/>"),
            "eEing_130 /Steuernummer\neEing_133 /Begruendung\n"
            "eEing_135 /AntragFuerSteuerartZeitraum/Steuerart\neEing_104 /Steuerpflichtiger/Name\n"
            "eEing_105 /Steuerpflichtiger/SteuerpflichtigerTyp\n");
}

TEST(AnpassungVorauszahlung, DiffersBetweenItsVersions) {
  const std::string antrag = antraege("1840 Q1 2024");
  // An 'x' is one byte, so bytes and characters agree at the limits of 10000 and 15000.
  const auto begruendung = [&](std::size_t zeichen) {
    return meldung(kSteuernummer + element("Begruendung", std::string(zeichen, 'x')) + antrag);
  };
  EXPECT_EQ(befunde(begruendung(10000), validator21), "");
  EXPECT_EQ(befunde(begruendung(10001), validator21), "stringZuLang /Begruendung\n");
  EXPECT_EQ(befunde(begruendung(15000)), "");
  EXPECT_EQ(befunde(begruendung(15001)), "stringZuLang /Begruendung\n");

  const std::string mitPunkt = meldung(kSteuernummer + kBegruendung + antrag, "0711.1");
  EXPECT_EQ(befunde(mitPunkt, validator21), "stringFalschesMuster /Steuerpflichtiger/Telefon\n");
  EXPECT_EQ(befunde(mitPunkt), "");

  // Up to version 21 the text has a blank before the full stop.
  const std::string ohneQuartal = meldung(kSteuernummer + kBegruendung + antraege("1840 - 2024"));
  // Identifier and path are the same in both versions, so the wording has to be read from the
  // finding itself. at(0) throws if there is none, which fails the test instead of reading past
  // the end.
  const auto text = [&](const IOVValidator& validator) {
    return pruefe(validator, ohneQuartal).findings.at(0).text;
  };
  EXPECT_NE(text(validator21).find("$ . Bitte"), std::string::npos) << text(validator21);
  EXPECT_NE(text(validator22).find("$. Bitte"), std::string::npos) << text(validator22);
}

}  // namespace
}  // namespace ostralrules_54_0
