// The levies that a StundungAntrag asks to defer.
#include <gtest/gtest.h>

#include <sstream>
#include <string>
#include <vector>

#include "datenarten/stundungantrag/stundungantrag.h"
#include "tests/datenarten/freie_zeitraeume.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_stundungantrag_1::OVValidator_zolt_stundungantrag_1 validator;

// The tax number decides which Land's rules apply, so a case changes the Land by changing only
// this number.
constexpr const char* kBerlin = "1100060722193";
constexpr const char* kHamburg = "2200017904507";
constexpr const char* kBremen = "2400055247927";
constexpr const char* kHessen = "2600093561636";
constexpr const char* kBayern = "9100075892999";
// kHessen with another last digit, which makes it formally wrong. The rules that depend on the
// Land then report nothing about the entries, as the cases with this number expect.
constexpr const char* kFalsch = "2600093561637";

// The cases fill the members by position. One that changes only the person has to repeat kHessen
// and "2" before it.
struct Fall {
  // An entry in each line, with what it says in the order of `kFelder`: "PersSt/Uebrige 4100000 2023 00".
  std::vector<std::string> abgaben;
  // Holds key and path of each finding, joined by ", " in the order reported. Only the pointer is
  // kept, so a text put together at run time has to outlive the check.
  const char* befunde;  // in these entries
  const char* steuernummer = kHessen;
  const char* stundungsart = "2";
  const char* person = "NatPerson";
};

// The words of an entry are matched to these names by position, so a change of the order here
// changes the meaning of all cases.
constexpr const char* kFelder[] = {"AbgabeArt", "Jahr",        "Zeitraum",
                                   "Stichtag",  "Faelligkeit", "ZuStundenderBetrag"};

std::string element(const std::string& name, const std::string& inhalt) {
  return "<" + name + ">" + inhalt + "</" + name + ">";
}

// Turns a line into an element, with "-" for a field to leave out. "PersSt/Uebrige 4100000 2023
// 00" becomes Uebrige with AbgabeArt 4100000, Jahr 2023, Zeitraum 00 and the amount 100.00; key
// date and due date are missing.
std::string eintrag(const std::string& zeile) {
  std::istringstream woerter(zeile);
  std::string gruppe;
  std::string angaben;
  woerter >> gruppe;
  for (const std::string feld : kFelder) {
    // The amount is there unless the line says "-" in sixth place, so that cases about other
    // fields need not name it.
    std::string wert = feld == "ZuStundenderBetrag" ? "100.00" : "-";
    // Once the words have run out, the extraction fails without touching wert, and the default set
    // above remains.
    woerter >> wert;
    if (wert != "-") angaben += element(feld, wert);
  }
  // Only the part behind the slash names the element. The part before it is the group into which
  // meldung puts the entry.
  return element(gruppe.substr(gruppe.find('/') + 1), angaben);
}

// Builds the smallest message around the entries. They are sorted into PersSt and then BetriebSt
// but keep their order within each, which is what numbers such as EinkommenSt[2] count. An entry
// has to begin with one of the two names, or it lands in neither group.
std::string meldung(const Fall& fall) {
  std::string abgaben;
  for (const std::string seite : {"PersSt", "BetriebSt"}) {
    std::string eintraege;
    for (const std::string& zeile : fall.abgaben)
      if (zeile.starts_with(seite)) eintraege += eintrag(zeile);
    // A side without entries is left out rather than written empty, and so is ZuStdAbg below if
    // both are. The case without any entries thus tests levies that are missing altogether.
    if (!eintraege.empty()) abgaben += element(seite, eintraege);
  }
  if (!abgaben.empty()) abgaben = element("ZuStdAbg", abgaben);
  return "<StundungAntrag version=\"1\">" +
         element("Stundung", element("StundArt", element("StgArt", fall.stundungsart)) +
                                 element("Ordnungsbegriff", element("Steuernummer", fall.steuernummer)) +
                                 element("Steuerpflichtiger", element("SteuerpflichtigerTyp", fall.person)) +
                                 abgaben) +
         "</StundungAntrag>";
}

// Takes the validator as a parameter, which hides the constant above, because the last test brings
// another one. A case that fails does not stop those after it, and its XML is printed.
void pruefeFaelle(const IOVValidator& validator, const std::vector<Fall>& faelle) {
  const std::string abgaben = "/Stundung/ZuStdAbg/";
  for (const Fall& fall : faelle) {
    const std::string xml = meldung(fall);
    // Only findings below ZuStdAbg are gathered; what the rules say about the rest of this short
    // message does not matter. The text follows the order of the findings, which in these cases
    // goes by key before occurrence: Stund_264 for the second and third entry stands before
    // Stund_314 for the first.
    std::string befunde;
    for (const auto& finding : pruefe(validator, xml).findings)
      if (finding.identifier.getName().starts_with(abgaben))
        befunde += (befunde.empty() ? "" : ", ") + finding.fehlerSchluessel + " " +
                   feldText(finding.identifier, abgaben);
    EXPECT_EQ(befunde, fall.befunde) << xml;
  }
}

// Without entries Stund_016 asks for some, and valid ones on both sides give Stund_015. The kind
// of person has to fit as well: a NatPerson may not name KoerperschaftSt, nor a NichtNatPerson
// EinkommenSt. The five "-" behind 1234567 also remove the default amount, so that the wrong
// AbgabeArt is all the entry has.
TEST(StundungAntragAbgaben, AreThoseOfAPersonOrOfABusiness) {
  pruefeFaelle(
      validator,
      {
          {{}, "Stund_016 PersSt/EinkommenSt/AbgabeArt"},
          {{"PersSt/ErbSchenk 3000000", "BetriebSt/Uebrige 0000022 - - 01.02.2024"},
           "Stund_015 PersSt/EinkommenSt/AbgabeArt"},
          // With nothing but a formal error they are neither there nor missing.
          {{"PersSt/ErbSchenk 3000000", "BetriebSt/Uebrige 1234567 - - - - -"},
           "stringFalschesMuster BetriebSt/Uebrige/AbgabeArt"},
          {{"PersSt/EinkommenSt 1234567 - - - - -"}, "stringFalschesMuster PersSt/EinkommenSt/AbgabeArt"},
          {{"PersSt/EinkommenSt 2000000 2023 00"},
           "Stund_112 PersSt/EinkommenSt/AbgabeArt",
           kHessen,
           "2",
           "NichtNatPerson"},
          {{"BetriebSt/KoerperschaftSt 2500000 2023 00", "BetriebSt/KoerperschaftSt 2500000 2023 41"},
           "Stund_033 BetriebSt/KoerperschaftSt/AbgabeArt, Stund_033 BetriebSt/KoerperschaftSt[2]/AbgabeArt"},
      });
}

// Every entry of an equal pair is reported, not just the later one. In the first case the entries
// 1 and 3 are equal, while the second differs in its due date alone. Entries whose period 99 is
// formally wrong are not compared: they give the formal findings but no Stund_078.
TEST(StundungAntragAbgaben, StandOnlyOnce) {
  pruefeFaelle(
      validator,
      {
          {{"PersSt/EinkommenSt 2000000 2023 00 - 15.03.2024",
            "PersSt/EinkommenSt 2000000 2023 00 - 15.06.2024",
            "PersSt/EinkommenSt 2000000 2023 00 - 15.03.2024"},
           "Stund_075 PersSt/EinkommenSt/AbgabeArt, Stund_075 PersSt/EinkommenSt[3]/AbgabeArt"},
          // What both leave out is the same, what only one leaves out is not.
          {{"BetriebSt/UmsatzSt 2900000 2023 00", "BetriebSt/UmsatzSt 2900000 2023 00 - 15.03.2024",
            "BetriebSt/UmsatzSt 2900000 2023 00"},
           "Stund_078 BetriebSt/UmsatzSt/AbgabeArt, Stund_078 BetriebSt/UmsatzSt[3]/AbgabeArt"},
          // The key date counts for inheritance tax only.
          {{"PersSt/ErbSchenk 3000000 - - 01.02.2023", "PersSt/ErbSchenk 3000000 - - 01.03.2023"}, ""},
          {{"PersSt/Uebrige 0000018 - - 01.02.2023", "PersSt/Uebrige 0000018 - - 01.03.2023"},
           "Stund_077 PersSt/Uebrige/AbgabeArt, Stund_077 PersSt/Uebrige[2]/AbgabeArt"},
          {{"BetriebSt/UmsatzSt 2900000 2023 99", "BetriebSt/UmsatzSt 2900000 2023 99"},
           "stringFalschesMuster BetriebSt/UmsatzSt/Zeitraum, "
           "stringFalschesMuster BetriebSt/UmsatzSt[2]/Zeitraum"},
      });
}

// Church tax needs an entry 2000000 with the same year and period, before or after it. The cases
// that fail break one of these at a time: period 41, year 2022, AbgabeArt 2000001, and a year 20x3
// that cannot be compared.
TEST(StundungAntragAbgaben, HoldChurchTaxWithItsIncomeTaxOnly) {
  const std::string kirchensteuer = "PersSt/EinkommenSt 2130000 2023 00";
  pruefeFaelle(
      validator,
      {
          {{kirchensteuer, "PersSt/EinkommenSt 2000000 2023 00"}, ""},
          {{"PersSt/EinkommenSt 2000000 2023 41", kirchensteuer},
           "Stund_086 PersSt/EinkommenSt[2]/AbgabeArt"},
          {{"PersSt/EinkommenSt 2000000 2022 00", kirchensteuer},
           "Stund_086 PersSt/EinkommenSt[2]/AbgabeArt"},
          {{"PersSt/EinkommenSt 2000001 2023 00", kirchensteuer},
           "Stund_086 PersSt/EinkommenSt[2]/AbgabeArt"},
          {{"PersSt/EinkommenSt 2000000 20x3 00", kirchensteuer},
           "stringFalschesMuster PersSt/EinkommenSt/Jahr, Stund_086 PersSt/EinkommenSt[2]/AbgabeArt"},
          // Two missing periods are not the same one.
          {{"PersSt/EinkommenSt 2000000 2023", "PersSt/EinkommenSt 2130000 2023"},
           "Stund_019 PersSt/EinkommenSt/Zeitraum, Stund_019 PersSt/EinkommenSt[2]/Zeitraum, "
           "Stund_086 PersSt/EinkommenSt[2]/AbgabeArt"},
      });
}

// The same entry without kind, year and amount gives three findings for deferral 2 but only
// Stund_029 for 3. In the first case the missing period is not reported next to the missing year;
// Stund_031 comes once the year is there. The last case has both its findings under deferral 3.
TEST(StundungAntragAbgaben, DependOnTheKindOfDeferral) {
  pruefeFaelle(validator, {
                              {{"BetriebSt/UmsatzSt - - - - 15.03.2024 -"},
                               "Stund_029 BetriebSt/UmsatzSt/AbgabeArt, Stund_030 BetriebSt/UmsatzSt/Jahr, "
                               "Stund_032 BetriebSt/UmsatzSt/ZuStundenderBetrag"},
                              {{"BetriebSt/UmsatzSt 2900000 2023"}, "Stund_031 BetriebSt/UmsatzSt/Zeitraum"},
                              {{"BetriebSt/UmsatzSt - - - - 15.03.2024 -"},
                               "Stund_029 BetriebSt/UmsatzSt/AbgabeArt",
                               kHessen,
                               "3"},
                              // A kind with a formal error is not another than 3.
                              {{"BetriebSt/UmsatzSt - - - - 15.03.2024 -"},
                               "Stund_029 BetriebSt/UmsatzSt/AbgabeArt",
                               kHessen,
                               "7"},
                              {{"BetriebSt/KoerperschaftSt 2500000 - - - - -"}, "", kHessen, "3"},
                              {{"PersSt/Uebrige 4310000 2023 00", "PersSt/Uebrige 0000018 - - 01.02.2023"},
                               "Stund_025 PersSt/Uebrige/AbgabeArt, Stund_221 PersSt/Uebrige[2]/AbgabeArt",
                               kHamburg,
                               "3"},
                          });
}

TEST(StundungAntragAbgaben, HaveAYearAndPeriodOrAKeyDate) {
  pruefeFaelle(
      validator,
      {
          {{"PersSt/EinkommenSt 2000000 2026 00", "PersSt/EinkommenSt 2000000 2027 00"},
           "Stund_096 PersSt/EinkommenSt[2]/Jahr"},
          {{"PersSt/ErbSchenk 3000000 - - 15.06.2024", "PersSt/ErbSchenk 3000000 - - 16.06.2024"},
           "Stund_116 PersSt/ErbSchenk[2]/Stichtag"},
          {{"PersSt/Uebrige 0000023", "PersSt/Uebrige 0000024 - 00 01.02.2023",
            "PersSt/Uebrige 3200000 - 00"},
           "Stund_027 PersSt/Uebrige/Stichtag, Stund_259 PersSt/Uebrige[3]/Jahr, "
           "Stund_310 PersSt/Uebrige[2]/Jahr"},
          {{"PersSt/Uebrige 4100000 - - 01.02.2023"},
           "Stund_250 PersSt/Uebrige/Jahr, Stund_251 PersSt/Uebrige/Stichtag",
           kBerlin},
          {{"BetriebSt/Uebrige 4320000 - - 01.02.2023", "BetriebSt/Uebrige 4331000 - - 01.02.2023"},
           "Stund_040 BetriebSt/Uebrige/Zeitraum, Stund_040 BetriebSt/Uebrige[2]/Zeitraum, "
           "Stund_260 BetriebSt/Uebrige/Jahr, Stund_260 BetriebSt/Uebrige[2]/Jahr, "
           "Stund_261 BetriebSt/Uebrige/Stichtag",
           kBerlin},
          {{"BetriebSt/Uebrige 4320100"},
           "Stund_039 BetriebSt/Uebrige/Jahr, Stund_040 BetriebSt/Uebrige/Zeitraum",
           kBremen},
          // For corporation tax a missing period is a wrong one, too.
          {{"PersSt/EinkommenSt 2000001 2023", "PersSt/EinkommenSt 2000001 2023 41"},
           "Stund_019 PersSt/EinkommenSt/Zeitraum, Stund_290 PersSt/EinkommenSt[2]/AbgabeArt"},
          {{"BetriebSt/KoerperschaftSt 2500001 2023", "BetriebSt/KoerperschaftSt 2500001 2023 41",
            "BetriebSt/KoerperschaftSt 2500002 2023", "BetriebSt/KoerperschaftSt 2500002 2023 41"},
           "Stund_036 BetriebSt/KoerperschaftSt/Zeitraum, Stund_036 BetriebSt/KoerperschaftSt[3]/Zeitraum, "
           "Stund_296 BetriebSt/KoerperschaftSt/AbgabeArt, Stund_296 BetriebSt/KoerperschaftSt[2]/AbgabeArt, "
           "Stund_620 BetriebSt/KoerperschaftSt[3]/AbgabeArt",
           kHessen,
           "2",
           "NichtNatPerson"},
          {{"BetriebSt/UmsatzSt 2900001 2023 12", "BetriebSt/UmsatzSt 2900001 2023 13"},
           "Stund_292 BetriebSt/UmsatzSt[2]/AbgabeArt"},
      });
}

TEST(StundungAntragAbgaben, DependOnTheLand) {
  // The income tax entry comes first so that Stund_086 stays silent and only the rules of the Land
  // can speak.
  const std::vector<std::string> kirchensteuern = {"PersSt/EinkommenSt 2000000 2023 00",
                                                   "PersSt/EinkommenSt 2110000 2023 00",
                                                   "PersSt/EinkommenSt 2150400 2023 00"};
  // The two periods tell the Länder apart: Berlin refuses 21, Hamburg refuses 41, and Bremen
  // refuses the levy with either.
  const std::vector<std::string> hundesteuer = {"PersSt/Uebrige 4360000 2023 21",
                                                "PersSt/Uebrige 4360000 2023 41"};
  // Hamburg accepts 21 and refuses 07. Bremen and Hessen refuse both, but under different keys,
  // Stund_252 and Stund_254.
  const std::vector<std::string> grundsteuer = {"PersSt/Uebrige 4100000 2023 21",
                                                "PersSt/Uebrige 4100000 2023 07"};
  // Of these only the first passes in Berlin. Hamburg and Hessen refuse both, with Stund_262 and
  // Stund_264.
  const std::vector<std::string> gewerbesteuer = {"BetriebSt/Uebrige 4000000 2023 41",
                                                  "BetriebSt/Uebrige 4000000 2023 07"};
  // Here the period stays the same and the AbgabeArt changes. In Hamburg 4320100 breaks two rules
  // at once, so the second entry appears under Stund_264 and again under Stund_268.
  const std::vector<std::string> vergnuegungsteuer = {"BetriebSt/Uebrige 4320000 2023 41",
                                                      "BetriebSt/Uebrige 4320100 2023 41",
                                                      "BetriebSt/Uebrige 4322000 2023 41"};
  // Cases that name no tax number run with kHessen. Those with kFalsch repeat entries that Bayern
  // or Hessen refuses and expect nothing, because without a valid number there is no Land to judge
  // by.
  pruefeFaelle(
      validator,
      {
          {kirchensteuern, ""},
          {kirchensteuern,
           "Stund_201 PersSt/EinkommenSt[2]/AbgabeArt, Stund_209 PersSt/EinkommenSt[3]/AbgabeArt", kBayern},
          {kirchensteuern, "", kFalsch},
          {hundesteuer, "Stund_257 PersSt/Uebrige/AbgabeArt", kBerlin},
          {hundesteuer, "Stund_256 PersSt/Uebrige[2]/AbgabeArt", kHamburg},
          {hundesteuer, "Stund_255 PersSt/Uebrige/AbgabeArt, Stund_255 PersSt/Uebrige[2]/AbgabeArt", kBremen},
          {grundsteuer, "Stund_253 PersSt/Uebrige[2]/AbgabeArt", kHamburg},
          {grundsteuer, "Stund_252 PersSt/Uebrige/AbgabeArt, Stund_252 PersSt/Uebrige[2]/AbgabeArt", kBremen},
          {grundsteuer, "Stund_254 PersSt/Uebrige/AbgabeArt, Stund_254 PersSt/Uebrige[2]/AbgabeArt"},
          {grundsteuer, "", kFalsch},
          {{"PersSt/Uebrige 4310000 2023 41"},
           "Stund_254 PersSt/Uebrige/AbgabeArt, Stund_258 PersSt/Uebrige/AbgabeArt"},
          {gewerbesteuer, "Stund_263 BetriebSt/Uebrige[2]/AbgabeArt", kBerlin},
          {gewerbesteuer, "Stund_262 BetriebSt/Uebrige/AbgabeArt, Stund_262 BetriebSt/Uebrige[2]/AbgabeArt",
           kHamburg},
          {gewerbesteuer, "Stund_264 BetriebSt/Uebrige/AbgabeArt, Stund_264 BetriebSt/Uebrige[2]/AbgabeArt"},
          {vergnuegungsteuer,
           "Stund_264 BetriebSt/Uebrige[2]/AbgabeArt, Stund_264 BetriebSt/Uebrige[3]/AbgabeArt, "
           "Stund_314 BetriebSt/Uebrige/AbgabeArt",
           kBerlin},
          {vergnuegungsteuer,
           "Stund_264 BetriebSt/Uebrige/AbgabeArt, Stund_264 BetriebSt/Uebrige[2]/AbgabeArt, "
           "Stund_268 BetriebSt/Uebrige[2]/AbgabeArt, Stund_268 BetriebSt/Uebrige[3]/AbgabeArt",
           kHamburg},
          {{"BetriebSt/Uebrige 4331000 2023 44", "BetriebSt/Uebrige 4331000 2023 45"},
           "Stund_266 BetriebSt/Uebrige[2]/AbgabeArt",
           kBerlin},
          {{"BetriebSt/Uebrige 1000000 2023 45"}, "Stund_269 BetriebSt/Uebrige/AbgabeArt"},
          {{"BetriebSt/Uebrige 1000000 2023 45"}, "", kFalsch},
      });
}

// Each in a Land that has it, and in Bayern, where the tax offices levy none.
TEST(StundungAntragAbgaben, HoldOnlyChurchTaxesOfTheLand) {
  constexpr const char* kSaarland = "1000004511204";
  constexpr const char* kSchleswigHolstein = "2100004511209";
  constexpr const char* kRheinlandPfalz = "2700004511200";
  constexpr const char* kBadenWuerttemberg = "2800004511209";
  constexpr const char* kNordrheinWestfalen = "5100004511208";
  // Each row holds the kinds that share a rule, the key of that rule and a Land that accepts them
  // all. A row without such a Land could not show that the rule ever lets the tax pass.
  const struct {
    std::vector<std::string> abgabearten;
    std::string regel;
    const char* zulaessig;
  } kirchensteuern[] = {
      {{"2130000"}, "Stund_200", kNordrheinWestfalen},
      {{"2110000", "2120000"}, "Stund_201", kBremen},
      {{"2120100", "2140400"}, "Stund_202", kHamburg},
      {{"2140600"}, "Stund_203", kNordrheinWestfalen},
      {{"2140700", "2150300", "2150500"}, "Stund_204", kRheinlandPfalz},
      {{"2140000"}, "Stund_205", kSchleswigHolstein},
      {{"2140500", "2140900", "2150200"}, "Stund_206", kHessen},
      {{"2140100", "2140200", "2150100"}, "Stund_207", kBadenWuerttemberg},
      {{"2140800"}, "Stund_208", kSaarland},
      {{"2150400"}, "Stund_209", kRheinlandPfalz},
  };
  // Has the year and period of the church tax entries below, as Stund_086 would otherwise join
  // each expected finding.
  const std::string einkommensteuer = "PersSt/EinkommenSt 2000000 2023 00";
  for (const auto& [abgabearten, regel, zulaessig] : kirchensteuern)
    for (const std::string& abgabeart : abgabearten) {
      const std::vector<std::string> abgaben = {einkommensteuer,
                                                "PersSt/EinkommenSt " + abgabeart + " 2023 00"};
      // Needs a name of its own: Fall keeps just the pointer from c_str(), and the string has to
      // live until pruefeFaelle returns.
      const std::string befund = regel + " PersSt/EinkommenSt[2]/AbgabeArt";
      // The same entries run twice, so that only the Land can make the difference. For 2140600
      // that means no finding in Nordrhein-Westfalen and Stund_203 at the second entry in Bayern.
      pruefeFaelle(validator, {{abgaben, "", zulaessig}, {abgaben, befund.c_str(), kBayern}});
    }
}

// The periods 45 and 13 change places between the taxes: interest on income and corporation tax
// passes with 45 and fails with 13, while for 2900002 it is the other way round. Each case holds
// both, so a rule that refused everything or nothing would fail.
TEST(StundungAntragAbgaben, HaveInterestForThePeriodsOfTheTax) {
  // Uses the validator from freie_zeitraeume.h instead of the constant above. The temporary lives
  // until the call returns, which is long enough since pruefeFaelle only borrows it.
  pruefeFaelle(
      zolt_freiezeitraeume_1::OVValidator_zolt_freiezeitraeume_1(),
      {
          {{"PersSt/EinkommenSt 2350007 2023 45", "PersSt/EinkommenSt 2350007 2023 13"},
           "Stund_618 PersSt/EinkommenSt[2]/AbgabeArt"},
          {{"BetriebSt/UmsatzSt 2900002 2023 13", "BetriebSt/UmsatzSt 2900002 2023 45"},
           "Stund_294 BetriebSt/UmsatzSt[2]/AbgabeArt"},
          {{"BetriebSt/KoerperschaftSt 2550007 2023 45", "BetriebSt/KoerperschaftSt 2550007 2023 13"},
           "Stund_620 BetriebSt/KoerperschaftSt[2]/AbgabeArt",
           kHessen,
           "2",
           "NichtNatPerson"},
      });
}

}  // namespace
}  // namespace ostralrules_54_0
