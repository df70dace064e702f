// What forms share that name a case and the taxes that it is about, with a small form of our own.
#include "datenarten/gemeinsam/steuerarten.h"

#include <gtest/gtest.h>

#include <sstream>
#include <string>

#include "datenarten/gemeinsam/formate.h"
#include "datenarten/gemeinsam/ordnungsbegriff.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "datenarten/gemeinsam/zeitraeume.h"
#include "rules/rulebook/validator.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0::datenarten::steuerantrag {
namespace {

using namespace rulebook;

// The last column is the one that aufbau calls Zeitraum_Pflicht. Only 200 says "ja": without a
// period it gives zeitraumFehlt, while 0030 and 2190 give zeitraumUnzulaessig with one.
constexpr EnumerationWert steuerarten[] = {{"0030", "Einkommensteuer", "nein"},
                                           {"0610", "Körperschaftsteuer", "nein"},
                                           {"1810", "Gesonderte Feststellung", "nein"},
                                           {"2190", "Grundsteuer", "nein"},
                                           {"200", "Umsatzsteuer-Voranmeldung", "ja"}};

// Jahr and Zeitraum stand once in a case while Steuerart repeats, so the one period is held
// against each tax kind in turn.
constexpr Zeile aufbau[] = {
    {"/Antrag"},
    {"Steuernummer", steuernummer},
    {"Aktenzeichen", aktenzeichen},
    {"Jahr", ZahlFormatRecord{.formatLaenge = {4, 4}}},
    {"Zeitraum", auswahl(zeitraeume, ungueltigerZeitraum)},
    {"/Antrag/Steuerarten", 5},
    {"Steuerart", auswahl(steuerarten, ungueltigerWert, "Zeitraum_Pflicht")},
};

void regeln(Regelwerk& w) {
  w.abschnitt("/Antrag");
  // The names on the left belong to the shared rules, the strings on the right are the keys that
  // this form's findings carry.
  ordnungsbegriff(w, {.Ordnungskriterium_erforderlich = "genauEinOrdnungsbegriff",
                      .Nicht_Unterstuetzte_Laender_Aktenzeichen = "keinAktenzeichen",
                      .Nicht_Unterstuetzte_Laender_Steuernummer_GrSt = "keineSteuernummer"});
  // Both ends count from the year of the run and are still allowed: in 2024, the years 2021 to
  // 2025 pass.
  w.fehler("falschesJahr").wenn(jahrAusserhalb("Jahr", -3, +1)).melde("Jahr", "");
  // Stands in the section of the whole case because it compares the occurrences with each other.
  // Two different codes of these three set it off; the same code twice does not, nor does 0030
  // next to 200 and 2190.
  w.fehler("unvereinbar")
      .wenn(verschiedeneAus(alle("Steuerart"), {"0030", "0610", "1810"}))
      .melde("Steuerart", "");

  // The rules after this line look at one Steuerarten at a time, so their findings carry its
  // number, as in /Steuerarten[2]/Steuerart.
  w.abschnitt("/Antrag/Steuerarten");
  zeitraumJeSteuerart(w, {.Steuerart_Zeitraum_BedingtesPflichtfeld = "zeitraumFehlt",
                          .Steuerart_Zeitraum_Invers = "zeitraumUnzulaessig"});
}

}  // namespace

// A const object in a namespace has internal linkage unless it was declared extern before, so this
// line has to come first.
extern const Datenartversion version1;
// The root name Antrag stands in aufbau, in regeln and in the XML that befunde writes as well; a
// change has to reach them all.
const Datenartversion version1{.descriptor = {.datenart = "Antrag",
                                              .appVersion = "1",
                                              .version = "1.0",
                                              .rootElementName = "Antrag",
                                              .rootGroupLevelAsRoot = true},
                               .aufbau = aufbau,
                               .zeichen = erlaubteZeichen,
                               .regeln = regeln};

}  // namespace ostralrules_54_0::datenarten::steuerantrag

// Stands outside of all namespaces, hence the full name of version1. The first argument comes back
// in zolt_steuerantrag_1::OVValidator_zolt_steuerantrag_1 below.
ZOLT_VALIDATOR(steuerantrag_1, ostralrules_54_0::datenarten::steuerantrag::version1)

namespace ostralrules_54_0 {
namespace {

const zolt_steuerantrag_1::OVValidator_zolt_steuerantrag_1 validator;

const std::string kSteuernummer = "<Steuernummer>2861010234564</Steuernummer>";

// A case with these tax kinds, which stand apart by blanks.
std::string befunde(const std::string& angaben, const std::string& steuerarten) {
  // Each code gets a group of its own in the order given: "2190 200" makes 200 the second,
  // /Steuerarten[2]. An empty string makes no group at all.
  std::string xml = "<Antrag version=\"1.0\">" + angaben;
  std::istringstream codes(steuerarten);
  for (std::string code; codes >> code;)
    xml += "<Steuerarten><Steuerart>" + code + "</Steuerart></Steuerarten>";
  return befunde(pruefe(validator, xml + "</Antrag>"), "/Antrag");
}

TEST(Ordnungsbegriff, IsTheNumberThatTheLandUses) {
  // For 0030, no number and both numbers give the same finding. For 2190 the file numbers that
  // begin with 28 and 91 pass, while those with 11, 21, 22 and 24 are refused and the tax number
  // is taken instead. A single 2190 among the kinds is enough to refuse the tax number that begins
  // with 28.
  const struct {
    const char* steuernummer;
    const char* aktenzeichen;
    const char* steuerarten;
    const char* befunde;
  } cases[] = {
      {"", "", "0030", "genauEinOrdnungsbegriff /Steuernummer\n"},
      {"2861010234564", "2861412345678901233", "0030", "genauEinOrdnungsbegriff /Steuernummer\n"},
      {"", "2861412345678901233", "2190", ""},
      {"", "9102412345678901233", "2190", ""},
      {"", "1137045123451", "2190", "keinAktenzeichen /Aktenzeichen\n"},
      {"", "2130029059372", "2190", "keinAktenzeichen /Aktenzeichen\n"},
      {"", "2217022213579", "2190", "keinAktenzeichen /Aktenzeichen\n"},
      {"", "2460032165433", "2190", "keinAktenzeichen /Aktenzeichen\n"},
      {"2861010234564", "", "0030", ""},
      {"2861010234564", "", "0030 2190", "keineSteuernummer /Steuernummer\n"},
      {"1137045123451", "", "2190", ""},
      {"2130029059372", "", "2190", ""},
      {"2217022213579", "", "2190", ""},
      {"2460032165433", "", "2190", ""},
      // A number with a formal error is neither missing nor given.
      {"", "2130029059373", "2190", "ungueltigesEinheitswertAktenzeichen /Aktenzeichen\n"},
      {"2861010234565", "", "2190", "ungueltigeSteuernummer /Steuernummer\n"},
  };
  for (const auto& c : cases) {
    std::string nummern;
    // An empty string leaves the element out altogether, so the case tests a missing number and
    // not an empty one.
    if (*c.steuernummer) nummern += std::string("<Steuernummer>") + c.steuernummer + "</Steuernummer>";
    if (*c.aktenzeichen) nummern += std::string("<Aktenzeichen>") + c.aktenzeichen + "</Aktenzeichen>";
    EXPECT_EQ(befunde(nummern, c.steuerarten), c.befunde) << nummern << c.steuerarten;
  }
}

TEST(Steuerarten, GoWithTheirYearAndPeriod) {
  // A value with a formal error gives that finding alone: the year 20 is not also outside the
  // range, and period 13 is neither missing for 200 nor forbidden for 0030.
  const struct {
    const char* angaben;
    const char* steuerarten;
    const char* befunde;
  } cases[] = {
      // The run takes place in 2024.
      {"<Jahr>2020</Jahr>", "", "falschesJahr /Jahr\n"},
      {"<Jahr>2021</Jahr>", "", ""},
      {"<Jahr>2025</Jahr>", "", ""},
      {"<Jahr>2026</Jahr>", "", "falschesJahr /Jahr\n"},
      {"<Jahr>20</Jahr>", "", "zahlZuKurz /Jahr\n"},
      {"<Zeitraum>41</Zeitraum>", "200", ""},
      {"", "2190 200", "zeitraumFehlt /Steuerarten[2]/Steuerart\n"},
      {"<Zeitraum>41</Zeitraum>", "200 0030 2190",
       "zeitraumUnzulaessig /Steuerarten[2]/Steuerart\nzeitraumUnzulaessig /Steuerarten[3]/Steuerart\n"},
      {"<Zeitraum>13</Zeitraum>", "200 0030", "stringFalschesMuster /Zeitraum\n"},
  };
  // Every case needs a number that passes with and without 2190, or findings about the number
  // would mix with those about year and period.
  for (const auto& c : cases) {
    // Property tax is known by the tax number here.
    const std::string angaben = std::string("<Steuernummer>2460032165433</Steuernummer>") + c.angaben;
    EXPECT_EQ(befunde(angaben, c.steuerarten), c.befunde) << c.angaben << c.steuerarten;
  }
}

TEST(Steuerarten, MayExcludeEachOther) {
  // One finding covers the whole case and carries no occurrence number, whichever of the kinds
  // comes first.
  const char* const unvereinbar = "unvereinbar /Steuerarten/Steuerart\n";
  EXPECT_EQ(befunde(kSteuernummer, "0030 0610"), unvereinbar);
  EXPECT_EQ(befunde(kSteuernummer, "1810 0030"), unvereinbar);
  EXPECT_EQ(befunde(kSteuernummer, "0610 1810"), unvereinbar);
  EXPECT_EQ(befunde(kSteuernummer, "0610 0610"), "");
}

}  // namespace
}  // namespace ostralrules_54_0
