// Attachments as all Datenarten have them, with a letter of our own.
#include "datenarten/gemeinsam/anhaenge.h"

#include <gtest/gtest.h>

#include <string>

#include "datenarten/gemeinsam/zeichen.h"
#include "rules/rulebook/validator.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0::datenarten::brief {
namespace {

using rulebook::Zeile;

// Version 2 lets names repeat: the formal check would report them before the rule can.
constexpr Felder<4> anhangOhneSchluessel{{{"Dateigroesse", ZahlFormatRecord{}, {.nurIntern = true}},
                                          {"Dateibezeichnung", zeichenkette(50)},
                                          {"Dateityp", zeichenkette(50)},
                                          {"Dateiinhalt", zeichenkette(50)}}};

// The two rows for Anhang have the same path, but .bis and .ab divide them between the versions:
// version 1 gets the shared fields, version 2 those whose names may repeat. In any one version
// only one of them applies.
constexpr Zeile aufbau[] = {
    {"/Brief"},
    {"Betreff", zeichenkette(50)},
    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", 20, anhang, {.bis = 1}},
    {"/Anhaenge/Anhaenge/Anhang", 20, anhangOhneSchluessel, {.ab = 2}},
};

// The versions differ in appVersion alone, and that decides which row of `aufbau` counts. The
// rules are the same for both.
constexpr rulebook::Datenartversion brief(const char* version) {
  return {.descriptor = {.datenart = "Brief",
                         .appVersion = version,
                         .version = "1.0",
                         .rootElementName = "Brief"},
          .aufbau = aufbau,
          .zeichen = erlaubteZeichen,
          .regeln = [](rulebook::Regelwerk& w) { anhaenge(w, "Brief"); }};
}
constexpr rulebook::Datenartversion version1 = brief("1");
constexpr rulebook::Datenartversion version2 = brief("2");

ZOLT_VALIDATOR(brief_1, version1)
ZOLT_VALIDATOR(brief_2, version2)

const zolt_brief_1::OVValidator_zolt_brief_1 validator;

// Asks for an answer, which keeps Anhaenge_21 and Anhaenge_15 out of cases about something else.
const std::string kRueckmeldung =
    "<Rueckmeldung><RueckmeldungGewuenscht>true</RueckmeldungGewuenscht></Rueckmeldung>";

// The pipeline counts the bytes before the rules run; here they are given.
std::string datei(const std::string& name, int bytes = 1, const std::string& typ = "application/pdf") {
  // The content stays the same whatever `bytes` says, so the limits can be tested without large
  // files.
  return "<Anhang><Dateigroesse>" + std::to_string(bytes) + "</Dateigroesse><Dateibezeichnung>" + name +
         "</Dateibezeichnung><Dateityp>" + typ + "</Dateityp><Dateiinhalt>Zg==</Dateiinhalt></Anhang>";
}

const std::string kOhneInhalt =
    "<Anhang><Dateibezeichnung>ohne</Dateibezeichnung><Dateityp>application/pdf</Dateityp></Anhang>";

// Uses version 1 unless a case passes another validator. Paths lose the two outer Anhaenge, so
// they begin at Rueckmeldung or Anhang.
std::string befunde(const std::string& anhaenge, const IOVValidator& brief = validator) {
  const std::string xml = "<Brief version=\"1\"><Brief><Betreff>Belege</Betreff></Brief></Brief>";
  // An empty text means no Anhaenge element at all, which is valid; one with only a Rueckmeldung
  // lacks its file.
  const std::string files = anhaenge.empty() ? "" : "<Anhaenge version=\"3\">" + anhaenge + "</Anhaenge>";
  return ostralrules_54_0::befunde(pruefe(brief, xml + files), "/Anhaenge/Anhaenge");
}

// Both limits are tested at the last value allowed and the first refused. A file of 10485760
// bytes, 10 times 1024 times 1024, passes and one more byte does not. For the sum, three files of
// 10000000 and one of 8700000 make 38700000 and pass; 8700001 is too much. File types must match
// exactly, so Application/PDF is refused.
TEST(Anhaenge, HaveOneFindingForEachMistake) {
  // Comes last whenever there is an attachment, whatever else is wrong with it.
  const std::string hinweis = "Anhaenge_9? /Anhang/Dateibezeichnung\n";
  const struct {
    std::string anhaenge;
    std::string befunde;
  } cases[] = {
      {"", ""},
      {kRueckmeldung + datei("a"), hinweis},
      {kRueckmeldung, "Anhaenge_2 /Anhang/Dateiinhalt\n"},
      {kRueckmeldung + datei("a", 1, "image/png") + datei("b", 1, "Application/PDF"),
       "Anhaenge_16 /Anhang/Dateityp\nAnhaenge_16 /Anhang[2]/Dateityp\n" + hinweis},
      // Without Rueckmeldung, or with one that wants no answer.
      {datei("a"),
       "Anhaenge_21 /Rueckmeldung/RueckmeldungGewuenscht\n"
       "Anhaenge_15 /Rueckmeldung/RueckmeldungGewuenscht\n" +
           hinweis},
      {"<Rueckmeldung><RueckmeldungGewuenscht>false</RueckmeldungGewuenscht></Rueckmeldung>" + datei("a"),
       "Anhaenge_21 /Rueckmeldung/RueckmeldungGewuenscht\n" + hinweis},
      {"<Rueckmeldung><EmailRueckmeldung>a@b.de</EmailRueckmeldung></Rueckmeldung>" + datei("a"),
       "mandatoryField /Rueckmeldung/RueckmeldungGewuenscht\n" + hinweis},
      // What must be given or unique is reported as such, and by no other rule.
      {kRueckmeldung + datei("a") + datei("b") + datei("a"),
       "uniqueIndex /Anhang/Dateibezeichnung\nuniqueIndex /Anhang[3]/Dateibezeichnung\n" + hinweis},
      {kRueckmeldung + "<Anhang><Dateiinhalt>Zg==</Dateiinhalt></Anhang>",
       "mandatoryField /Anhang/Dateibezeichnung\nmandatoryField /Anhang/Dateityp\n" + hinweis},
      {kRueckmeldung + kOhneInhalt, "Anhaenge_3 /Anhang/Dateibezeichnung\n" + hinweis},
      // 10 MiB for each, 38.7 MB for all of them.
      {kRueckmeldung + datei("a", 10485760) + datei("b", 10485761),
       "Anhaenge_10 /Anhang[2]/Dateigroesse\n" + hinweis},
      {kRueckmeldung + datei("a", 10000000) + datei("b", 10000000) + datei("c", 10000000) +
           datei("d", 8700000),
       hinweis},
      {kRueckmeldung + datei("a", 10000000) + datei("b", 10000000) + datei("c", 10000000) +
           datei("d", 8700001),
       "Anhaenge_11 /Anhang/Dateigroesse\n" + hinweis},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(c.anhaenge), c.befunde) << c.anhaenge.substr(0, 600);
}

// The order is not that of the numbers in the keys. One file of 38700001 bytes breaks the limit
// for a file and the one for the sum, so both findings show their place.
TEST(Anhaenge, AreCheckedInTheOrderOfTheForm) {
  EXPECT_EQ(befunde(datei("a", 38700001, "image/png") + kOhneInhalt),
            "Anhaenge_21 /Rueckmeldung/RueckmeldungGewuenscht\n"
            "Anhaenge_16 /Anhang/Dateityp\n"
            "Anhaenge_15 /Rueckmeldung/RueckmeldungGewuenscht\n"
            "Anhaenge_11 /Anhang/Dateigroesse\n"
            "Anhaenge_3 /Anhang[2]/Dateibezeichnung\n"
            "Anhaenge_10 /Anhang/Dateigroesse\n"
            "Anhaenge_9? /Anhang/Dateibezeichnung\n");
}

// In version 1 the repeated name is a formal error at each of the files that have it; here the
// rule reports it once, at the first attachment.
TEST(Anhaenge, HaveDifferentNames) {
  const zolt_brief_2::OVValidator_zolt_brief_2 withoutKeys;
  EXPECT_EQ(befunde(kRueckmeldung + datei("a") + datei("b") + datei("a"), withoutKeys),
            "Anhaenge_1 /Anhang/Dateibezeichnung\nAnhaenge_9? /Anhang/Dateibezeichnung\n");
}

}  // namespace
}  // namespace ostralrules_54_0::datenarten::brief
