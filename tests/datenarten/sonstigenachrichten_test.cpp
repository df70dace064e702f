/*
 * Checks one message against versions 21 and 22 of its rules, which must report the same. A
 * complete message without findings is the base. For each case mitInhalt changes it in one place,
 * and befunde turns the findings into text, a line each, that is compared as a whole. So the order
 * of the findings counts as much as their keys and paths.
 */
#include "datenarten/sonstigenachrichten/sonstigenachrichten.h"

#include <gtest/gtest.h>

#include <string>
#include <string_view>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_eing_sonstnachr_21::OVValidator_zolt_eing_sonstnachr_21 validator21;
const zolt_eing_sonstnachr_22::OVValidator_zolt_eing_sonstnachr_22 validator22;

// Has to stay without findings, or every case would show those of the base next to its own. The
// cases lean on its values, too: NichtNatPerson gives two findings because a spouse and an IdNr
// are there.
constexpr std::string_view kNachricht =
    "<Nachricht version=\"22\"><Steuernummer>2861010234564</Steuernummer>"
    "<Steuerpflichtiger><SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp><IdNr>86095742719</IdNr>"
    "<Name>Weiß</Name><Telefon>1</Telefon>"
    "<Adresse><GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></GKAdrInl></Adresse>"
    "</Steuerpflichtiger>"
    "<Ehegatte><IdNr>36018729503</IdNr><Name>Weiß</Name><Vorname>Ines</Vorname><Telefon>1</Telefon>"
    "<Adresse><GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></GKAdrInl></Adresse></Ehegatte>"
    "<Uebermittler><Name>Ohm</Name><Telefon>1</Telefon>"
    "<Adresse><GKAdrInl><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></GKAdrInl></Adresse></Uebermittler>"
    "<Inhalt><Betreff>Umzug</Betreff><Text>Wir ziehen um.\n\nViele Grüße</Text></Inhalt></Nachricht>";

// Both versions must find the same.
std::string befunde(std::string_view xml) {
  // The paths lose /Nachricht here, hence /Inhalt/Text in the cases. If the versions differ, the
  // test fails but goes on, and the caller compares what version 22 found.
  const std::string neu = befunde(pruefe(validator22, xml), "/Nachricht");
  EXPECT_EQ(befunde(pruefe(validator21, xml), "/Nachricht"), neu) << xml;
  return neu;
}

TEST(SonstigeNachrichten, HaveOneFindingForEachMistake) {
  // A finding need not name the changed field: with the taxpayer's 86095742719 as the spouse's
  // IdNr, it stands at /Steuerpflichtiger/IdNr.
  const struct {
    const char* element;
    std::string inhalt;
    const char* befunde;
  } cases[] = {
      {"Inhalt/Text", std::string(15000, 'x'), ""},
      {"Inhalt/Text", std::string(15001, 'x'), "stringZuLang /Inhalt/Text\n"},
      {"Inhalt/Text", "-", "eEing_332 /Inhalt/Text\n"},
      {"Inhalt", "-", "eEing_331 /Inhalt/Betreff\neEing_332 /Inhalt/Text\n"},
      // A subject of one line only; a wrong one is not missing.
      {"Inhalt/Betreff", "Umzug\nnach Ulm", "stringMitNewline /Inhalt/Betreff\n"},
      {"Steuernummer", "-", "eEing_344 /Steuernummer\n"},
      {"Steuernummer", "2861010234565", "ungueltigeSteuernummer /Steuernummer\n"},
      {"Ehegatte/IdNr", "86095742719", "eEing_358 /Steuerpflichtiger/IdNr\n"},
      {"Steuerpflichtiger/SteuerpflichtigerTyp", "NichtNatPerson",
       "eEing_302 /Ehegatte/Name\neEing_307 /Steuerpflichtiger/IdNr\n"},
      {"Steuerpflichtiger", "-",
       "eEing_308 /Steuerpflichtiger/Name\neEing_309 /Steuerpflichtiger/SteuerpflichtigerTyp\n"},
      // A person with nothing but wrong values is neither there nor missing.
      {"Ehegatte", "<Telefon>x</Telefon>", "stringFalschesMuster /Ehegatte/Telefon\n"},
      {"Uebermittler/Adresse", "<GKAdrInl><Postleitzahl>890</Postleitzahl></GKAdrInl>",
       "stringFalschesMuster /Uebermittler/Adresse/GKAdrInl/Postleitzahl\n"},
  };
  EXPECT_EQ(befunde(kNachricht), "");
  for (const auto& c : cases)
    EXPECT_EQ(befunde(mitInhalt(kNachricht, c.element, c.inhalt)), c.befunde)
        << c.element << " " << c.inhalt.substr(0, 100);

  // Numbers for tests are reported, but compared all the same.
  const std::string_view testnummer = "01234567888";
  // Both numbers have to be replaced by the same one, or eEing_358 would have nothing to report.
  EXPECT_EQ(befunde(mitInhalt(mitInhalt(kNachricht, "Steuerpflichtiger/IdNr", testnummer), "Ehegatte/IdNr",
                              testnummer)),
            "testIDNummer /Ehegatte/IdNr\ntestIDNummer /Steuerpflichtiger/IdNr\n"
            "eEing_358 /Steuerpflichtiger/IdNr\n");
}

}  // namespace
}  // namespace ostralrules_54_0
