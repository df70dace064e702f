#include "datenarten/kstzerlegungvz/kstzerlegungvz.h"

#include <gtest/gtest.h>

#include <string>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_kstzerlegungvz_1::OVValidator_zolt_kstzerlegungvz_1 version1;
const zolt_kstzerlegungvz_2::OVValidator_zolt_kstzerlegungvz_2 version2;

const std::string kAllgemein = "<Allgemein><VZ>2024</VZ><Bezeichnung>Ohm AG</Bezeichnung></Allgemein>";

std::string art(const std::string& zerlegung) {
  return "<Art><Zerlegung>" + zerlegung + "</Zerlegung></Art>";
}
const std::string kP30 = "<Art><Zerlegung_P30>1</Zerlegung_P30></Art>";

std::string element(const char* name, const std::string& wert) {
  return wert.empty() ? "" : "<" + std::string(name) + ">" + wert + "</" + name + ">";
}

// A key as it is declared. What is empty is left out.
std::string massstab(const std::string& nummer, const std::string& bezeichnung = "",
                     const std::string& einheit = "", const std::string& gewichtung = "") {
  return "<Zerl>" + element("Zerlegungsmassstab", nummer) + element("Bezeichnung", bezeichnung) +
         element("Einheit", einheit) + element("Gewichtung", gewichtung) + "</Zerl>";
}

std::string anteil(const std::string& nummer, const std::string& wert) {
  return "<Anteil>" + element("Zerlegungsmassstab", nummer) + element("Anteil_Zerl", wert) + "</Anteil>";
}

std::string anlage(const std::string& land, const std::string& anteile) {
  return "<KStZerl2VorauszBS>" + (land.empty() ? "" : "<BS>" + element("Land", land) + "</BS>") + "<Zerl>" +
         anteile + "</Zerl></KStZerl2VorauszBS>";
}

const std::string kAnlage = anlage("5", anteil("Zerl1", "100"));

std::string meldung(const std::string& erklaerung, const std::string& anlagen) {
  return "<KStZerlegungVZ><KStZerl2Vorausz><Steuernummer>2866081508156</Steuernummer>" + erklaerung +
         "</KStZerl2Vorausz>" + anlagen + "</KStZerlegungVZ>";
}

// On the last day of the year that the declaration is for.
std::string befunde(const std::string& xml, const IOVValidator& validator = version2) {
  CheckSettings settings = einstellungen();
  settings.referenceTime = DateTime::of({2024, 12, 31});
  LoggerImpl logger;
  RecordingErgebnis ergebnis;
  validator.checkAll(lies(validator.getMeta(), xml).daten, {}, ergebnis, settings, logger);
  return befunde(ergebnis, "/KStZerl2Vorausz");
}

TEST(KStZerlegungVZ, ChecksTheDeclaration) {
  const std::string zerlegung = "<Ang_Zerl>" + art("1") + "</Ang_Zerl>";
  const auto mitwirkung = [&](const std::string& mitwirk, const std::string& name) {
    return kAllgemein + zerlegung + "<Steuerberater>" + mitwirk + "<Anfertigung>" + name +
           "<Strasse_Haus>Ring 1</Strasse_Haus><PLZ_Ort>70173 Stuttgart</PLZ_Ort><Mandant>7</Mandant>"
           "</Anfertigung></Steuerberater>";
  };
  const std::string mitwirk = "<Mitwirkung><Mitwirk>1</Mitwirk></Mitwirkung>";
  const struct {
    std::string erklaerung;
    const char* befunde;
  } cases[] = {
      {kAllgemein + zerlegung, ""},
      // One of the three kinds of entries is enough to silence the rule that wants them all.
      {kAllgemein, ""},
      {zerlegung, ""},
      {"<Allgemein><VZ>2024</VZ></Allgemein>", "110000 /Allgemein/Bezeichnung\n"},
      {"<Allgemein><VZ>2024</VZ></Allgemein><Ang_Zerl>" + art("3") + "</Ang_Zerl>",
       "stringFalschesMuster /Ang_Zerl/Art/Zerlegung\n"},
      {"<Allgemein><VZ>2023</VZ></Allgemein>" + zerlegung, "110025 /Allgemein/VZ\n"},
      {"<Allgemein><VZ>1899</VZ></Allgemein>" + zerlegung, "datumFalsch /Allgemein/VZ\n"},
      {mitwirkung(mitwirk, "<Name>Ohm</Name>"), ""},
      {mitwirkung("", "<Name>Ohm</Name>"), "110016? /Steuerberater/Anfertigung/Mandant\n"},
      {mitwirkung(mitwirk, ""), "110015 /Steuerberater/Anfertigung/Mandant\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(meldung(c.erklaerung, kAnlage)), c.befunde) << c.erklaerung;
}

TEST(KStZerlegungVZ, WantsDeclarationAndAnnexTogether) {
  EXPECT_EQ(befunde(meldung(kAllgemein, "")), "110023 /Allgemein/VZ\n");
  EXPECT_EQ(befunde("<KStZerlegungVZ>" + kAnlage + "</KStZerlegungVZ>"),
            "110000 /Allgemein/Bezeichnung\n110027 /Allgemein/Bezeichnung\n");
  EXPECT_EQ(befunde("<KStZerlegungVZ><KStZerl2Vorausz>" + kAllgemein + "</KStZerl2Vorausz>" + kAnlage +
                    "</KStZerlegungVZ>"),
            "mandatoryField /Steuernummer\n");
}

TEST(KStZerlegungVZ, ChecksTheKeysAgainstTheKindOfDivision) {
  const std::string loehne = massstab("Zerl1", "Arbeitslöhne", "€");
  const std::string leistung = massstab("Zerl2", "installierte Leistung", "kW");
  const std::string umsatz = massstab("Zerl1", "Umsätze in Euro", "€", "1");
  const char* const ersteGewichtung = "110033 /Ang_Zerl/Abweichung/Zerl/Gewichtung\n";
  const struct {
    std::string art;
    std::string massstaebe;
    const char* befunde;
  } cases[] = {
      {art("1"), massstab("Zerl1"), "110036 /Ang_Zerl/Art/Zerlegung\n"},

      // The keys are told by their numbers, not by their places.
      {art("2"), loehne + leistung, ""},
      {art("2"), leistung + loehne, ""},
      {art("2"), massstab("Zerl1", "Arbeitslöhne") + massstab("Zerl2", "installierte Leistung"), ""},
      {art("2"), "", ersteGewichtung},
      {art("2"), loehne, ersteGewichtung},
      {art("2"), massstab("Zerl1", "installierte Leistung") + massstab("Zerl2", "Arbeitslöhne"),
       ersteGewichtung},
      {art("2"), massstab("Zerl1", "Arbeitslöhne", "kW") + leistung, ersteGewichtung},
      {art("2"), loehne + massstab("Zerl2", "installierte Leistung", "€"), ersteGewichtung},
      {art("2"), loehne + massstab("Zerl2", "installierte Leistung", "kW", "1"), ersteGewichtung},
      // With a wrong number nobody knows which key is missing.
      {art("2"), loehne + massstab("Zerl6", "installierte Leistung"),
       "stringFalschesMuster /Ang_Zerl/Abweichung/Zerl[2]/Zerlegungsmassstab\n"},
      // Nor, when two have the same number, which one is meant. They count all the same.
      {art("2"), loehne + leistung + massstab("Zerl1", "Gewinn"),
       "uniqueIndex /Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n"
       "uniqueIndex /Ang_Zerl/Abweichung/Zerl[3]/Zerlegungsmassstab\n"
       "110034 /Ang_Zerl/Art/Zerlegung\n"},
      {art("2"), loehne + leistung + massstab("Zerl3"), "110034 /Ang_Zerl/Art/Zerlegung\n"},
      {art("7"), loehne + leistung, ""},
      {art("7"), loehne + leistung + massstab("Zerl3", "", "", "1"),
       "110045 /Ang_Zerl/Art/Zerlegung\n110044 /Ang_Zerl/Abweichung/Zerl/Gewichtung\n"},

      {art("4"), massstab("Zerl1", "", "€"), "110035 /Ang_Zerl/Abweichung/Zerl/Bezeichnung\n"},
      {art("5"), umsatz, "110040 /Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n"},
      {kP30, umsatz, "110040 /Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n"},
      // § 30 counts only without another kind, and a wrong one is none the less given.
      {"<Art><Zerlegung>3</Zerlegung><Zerlegung_P30>1</Zerlegung_P30></Art>", umsatz,
       "stringFalschesMuster /Ang_Zerl/Art/Zerlegung\n"},
      {art("5"), massstab("Zerl1", "Gewinn"), ""},
      {art("5"), umsatz + massstab("Zerl2", "Gewinn", "€", "2"), ""},
      {art("5"), umsatz + massstab("Zerl2", "Gewinn", "€"),
       "110041 /Ang_Zerl/Abweichung/Zerl[2]/Zerlegungsmassstab\n"},
      {art("5"), umsatz + massstab("Zerl2", "Umsätze in Euro", "€", "2"),
       "110037 /Ang_Zerl/Abweichung/Zerl/Bezeichnung\n"},

      {"", massstab("Zerl3") + massstab("Zerl1"), "110038 /Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n"},
      {"", massstab("Zerl2") + massstab("Zerl1"), ""},
      {"", massstab("", "Gewinn"), "mandatoryField /Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n"},
      {"", massstab("Zerl1") + massstab("Zerl1"),
       "uniqueIndex /Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n"
       "uniqueIndex /Ang_Zerl/Abweichung/Zerl[2]/Zerlegungsmassstab\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde(meldung(kAllgemein + "<Ang_Zerl>" + c.art + "<Abweichung>" + c.massstaebe +
                                  "</Abweichung></Ang_Zerl>",
                              kAnlage)),
              c.befunde)
        << c.art << c.massstaebe;
}

TEST(KStZerlegungVZ, ChecksTheAnnexes) {
  const struct {
    std::string anlagen;
    const char* befunde;
  } cases[] = {
      {anlage("5", anteil("Zerl2", "1") + anteil("Zerl1", "0")) + anlage("9", anteil("Zerl1", "7")), ""},
      {anlage("5", anteil("Zerl1", "1")) + anlage("9", anteil("Zerl1", "1")) +
           anlage("5", anteil("Zerl1", "1")),
       "110021 BS/BS/Land\n110021 BS[3]/BS/Land\n"},
      {kAnlage + anlage("", anteil("Zerl1", "1")), "110024 BS[2]/BS/Land\n"},
      {kAnlage + anlage("9", ""), "110022 BS[2]/Zerl/Anteil/Anteil_Zerl\n"},
      {kAnlage + anlage("9", anteil("Zerl1", "1") + anteil("Zerl2", "")),
       "110026 BS[2]/Zerl/Anteil[2]/Anteil_Zerl\n"},
      {kAnlage + anlage("9", anteil("Zerl1", "1") + anteil("Zerl3", "1")),
       "110043 BS[2]/Zerl/Anteil/Zerlegungsmassstab\n"},
      {kAnlage + anlage("9", anteil("", "1")), "mandatoryField BS[2]/Zerl/Anteil/Zerlegungsmassstab\n"},
      // A wrong value is neither missing nor given.
      {anlage("17", anteil("Zerl1", "1,5")) + anlage("17", anteil("Zerl1", "1")),
       "stringFalschesMuster BS/BS/Land\nstringFalschesMuster BS[2]/BS/Land\n"
       "zahlHatUngueltigeZeichen BS/Zerl/Anteil/Anteil_Zerl\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(meldung(kAllgemein, c.anlagen)), c.befunde) << c.anlagen;
}

TEST(KStZerlegungVZ, AddsUpTheSharesOfEachKey) {
  const std::string massstaebe =
      "<Ang_Zerl><Abweichung>" + massstab("Zerl2") + massstab("Zerl1") + "</Abweichung></Ang_Zerl>";
  const auto mitAnteilen = [&](const char* erster, const char* zweiter) {
    return meldung(kAllgemein + massstaebe, anlage("5", anteil("Zerl1", "0") + anteil("Zerl2", erster)) +
                                                anlage("9", anteil("Zerl1", "3") + anteil("Zerl2", zweiter)));
  };
  EXPECT_EQ(befunde(mitAnteilen("0", "1")), "");
  const RecordingErgebnis ergebnis = pruefe(version2, mitAnteilen("0", "0"));
  ASSERT_EQ(befunde(ergebnis), "110039 /KStZerl2Vorausz/Ang_Zerl/Abweichung/Zerl/Zerlegungsmassstab\n");
  EXPECT_TRUE(ergebnis.findings.front().text.starts_with("Zweiter Zerlegungsmaßstab: "))
      << ergebnis.findings.front().text;
}

TEST(KStZerlegungVZ, DiffersBetweenItsVersions) {
  const std::string frei = "<Angaben_Frei>Text</Angaben_Frei>";
  const struct {
    const IOVValidator& validator;
    std::string erklaerung;
    const char* befunde;
  } cases[] = {
      {version1, "<Erg_Ang><Angaben>1</Angaben>" + frei + "</Erg_Ang>", "110031? /Erg_Ang/Angaben\n"},
      {version1, "<Erg_Ang>" + frei + "</Erg_Ang>", "110032 /Erg_Ang/Angaben\n"},
      {version2, "<Erg_Ang><Angaben_Erg>4</Angaben_Erg>" + frei + "</Erg_Ang>",
       "110031? /Erg_Ang/Angaben_Erg\n"},
      {version2, "<Erg_Ang><Angaben_Erg>4</Angaben_Erg></Erg_Ang>", "110032 /Erg_Ang/Angaben_Erg\n"},
      {version1, "<Ang_Zerl>" + art("7") + "</Ang_Zerl>", "stringFalschesMuster /Ang_Zerl/Art/Zerlegung\n"},
      {version2, "<Ang_Zerl>" + art("7") + "</Ang_Zerl>", "110044 /Ang_Zerl/Abweichung/Zerl/Gewichtung\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde(meldung(kAllgemein + c.erklaerung, kAnlage), c.validator), c.befunde) << c.erklaerung;
}

}  // namespace
}  // namespace ostralrules_54_0
