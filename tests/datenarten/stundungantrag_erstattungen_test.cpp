// The refund claims that a StundungAntrag offers against the taxes to be deferred.
#include <gtest/gtest.h>

#include <sstream>
#include <string>
#include <vector>

#include "datenarten/stundungantrag/stundungantrag.h"
#include "tests/datenarten/freie_zeitraeume.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

// Shared by the tests up to the last one, which hands pruefeFaelle a validator of its own.
const zolt_stundungantrag_1::OVValidator_zolt_stundungantrag_1 validator;

// Also the default number in erstattung, so a claim made without a number argument is one of the
// applicant's own.
constexpr const char* kEigene = "2645034815071";  // that of the application, in Hessen
constexpr const char* kBerlin = "1121081508150";
constexpr const char* kHamburg = "2241081508154";
constexpr const char* kBremen = "2475081508152";
constexpr const char* kBayern = "9198081508152";
// This is kBerlin with 1 instead of 0 as its last digit, which is enough to make the number
// invalid.
constexpr const char* kFalsch = "1121081508151";

// Goes behind the closing tag of the StundungAntrag, not into it. With it, an assigned claim no
// longer brings Stund_043.
constexpr const char* kAnhang =
    "<Anhaenge version=\"3\"><Anhang><Dateibezeichnung>Abtretung</Dateibezeichnung></Anhang></Anhaenge>";

// Empty content leaves out the tags as well, so a test drops an element by passing "" for it, and
// a parent whose children are all dropped vanishes with them. Content is put in as it is, without
// escaping, which is what lets the calls nest.
std::string element(const std::string& name, const std::string& inhalt) {
  return inhalt.empty() ? "" : "<" + name + ">" + inhalt + "</" + name + ">";
}

using Zeilen = std::vector<std::string>;

// A levy for each line: its group, then AbgabeArt, Jahr, Zeitraum, Stichtag and the amount, "-" for none.
std::string abgaben(const Zeilen& zeilen, const std::string& betrag) {
  std::string xml;
  for (const std::string& zeile : zeilen) {
    std::istringstream woerter(zeile);
    std::string gruppe;
    std::string angaben;
    woerter >> gruppe;
    // The order of the names is the order of the words in a line and of the elements in the XML.
    // Only the last name varies, as refunds and deferrals name their amount differently.
    for (const std::string& feld : {std::string("AbgabeArt"), std::string("Jahr"), std::string("Zeitraum"),
                                    std::string("Stichtag"), betrag}) {
      // At the end of the line the extraction fails without touching wert, so the value set here
      // stays. "EinkommenSt 2000000 2023 00" thus gets no Stichtag but an amount of 100.00, while
      // "EinkommenSt - - 00 - -" has to spell out that even the amount is missing.
      std::string wert = feld == betrag ? "100.00" : "-";
      woerter >> wert;
      if (wert != "-") angaben += element(feld, wert);
    }
    xml += element(gruppe, angaben);
  }
  return xml;
}

// XML rather than plain text, since erstattung puts it between the number and the levies without
// wrapping it.
constexpr const char* kErklaerung = "<Begruendung>1</Begruendung>";

// An empty steuernummer or an empty list of lines leaves out that part of the claim:
// erstattung({}, kFalsch, "") consists of the number alone. ursprung may hold several elements, as
// it does for an assigned claim.
std::string erstattung(const Zeilen& zeilen, const std::string& steuernummer = kEigene,
                       const std::string& ursprung = kErklaerung) {
  return element("ErstattungsAnsp", element("Steuernummer", steuernummer) + ursprung +
                                        element("AbgabeArtErst", abgaben(zeilen, "ErwErstattung")));
}

// Takes the same line format as the claims, so that one Zeilen value can stand on both sides of a
// comparison.
std::string personensteuern(const Zeilen& zeilen) {
  return element("ZuStdAbg", element("PersSt", abgaben(zeilen, "ZuStundenderBetrag")));
}
std::string betriebsteuern(const Zeilen& zeilen) {
  return element("ZuStdAbg", element("BetriebSt", abgaben(zeilen, "ZuStundenderBetrag")));
}

// Filled by position, with the defaults at the end: a case that needs anhaenge must repeat "1" and
// "NatPerson" before it.
struct Fall {
  std::string inhalt;   // of the application: levies to be deferred and refund claims
  const char* befunde;  // in the claims, without the level AbgabeArtErst
  const char* stundungsart = "1";
  const char* person = "NatPerson";
  const char* anhaenge = "";
};

// The application bears kEigene in every case; tests vary the number of a claim instead.
std::string meldung(const Fall& fall) {
  return "<StundungAntrag version=\"1\">" +
         element("Stundung", element("StundArt", element("StgArt", fall.stundungsart)) +
                                 element("Ordnungsbegriff", element("Steuernummer", kEigene)) +
                                 element("Steuerpflichtiger", element("SteuerpflichtigerTyp", fall.person)) +
                                 fall.inhalt) +
         "</StundungAntrag>" + fall.anhaenge;
}

// Compares the findings of each message as one text, so their order and number count as well as
// their keys. Findings outside the claims are skipped, which lets a case hold levies to be
// deferred without listing what is wrong with them. In "Stund_081 [2]/EinkommenSt/AbgabeArt", [2]
// is the second claim; the first has no index. Lines count within their group, so the first
// KoerperschaftSt line has no index even behind three lines of other groups.
void pruefeFaelle(const IOVValidator& validator, const std::vector<Fall>& faelle) {
  const std::string ansprueche = "/Stundung/ErstattungsAnsp";
  const std::string ebene = "/AbgabeArtErst";
  for (const Fall& fall : faelle) {
    const std::string xml = meldung(fall);
    std::string befunde;
    for (const auto& finding : pruefe(validator, xml).findings) {
      if (!finding.identifier.getName().starts_with(ansprueche)) continue;
      std::string feld = feldText(finding.identifier, ansprueche);
      // Removes the level only under its full name; the shorter /AbgabeArt at the end of many
      // fields does not match and stays.
      if (const std::size_t begin = feld.find(ebene); begin != std::string::npos)
        feld.erase(begin, ebene.size());
      befunde += (befunde.empty() ? "" : ", ") + finding.fehlerSchluessel + " " + feld;
    }
    // The XML tells which case failed, as all cases share this line. The loop goes on after a
    // failure.
    EXPECT_EQ(befunde, fall.befunde) << xml;
  }
}

TEST(StundungAntragErstattungen, BelongToADeferralBySetOff) {
  const std::string anspruch = erstattung({"EinkommenSt 2000000 2023 00"});
  // Without declaration and levies, this claim holds nothing but a number with an error.
  const std::string falsch = erstattung({}, kFalsch, "");
  // Kind 1 needs a claim, and kinds 2 and 3 must have none. Two claims with kind 3 still bring one
  // finding, at the first of them.
  pruefeFaelle(validator, {
                              {anspruch, ""},
                              {"", "Stund_044 /Steuernummer"},
                              {"", "", "2"},
                              {anspruch + anspruch, "Stund_045 /Steuernummer", "3"},
                              // A kind with a formal error is not another than 1.
                              {anspruch, "", "7"},
                              // With nothing but a formal error a claim is neither there nor missing.
                              {falsch, "ungueltigeSteuernummer /Steuernummer"},
                              {falsch, "ungueltigeSteuernummer /Steuernummer", "2"},
                          });
}

TEST(StundungAntragErstattungen, AreToldInFull) {
  const Zeilen einkommensteuer = {"EinkommenSt 2000000 2023 00"};
  const std::string anspruch = erstattung(einkommensteuer);
  // The conversion to std::string is needed because two character pointers cannot be joined with
  // +.
  const std::string abgetreten =
      erstattung(einkommensteuer, kEigene, "<AbwGlaeubiger>1</AbwGlaeubiger>" + std::string(kErklaerung));
  // Some findings lie at fields that the message lacks: a second claim without levies is told at
  // [2]/EinkommenSt/AbgabeArt. A missing number or declaration brings two keys, Stund_046 and one
  // of its own. Uebrige 3200000 passes without year, period and key date.
  pruefeFaelle(
      validator,
      {
          {anspruch + erstattung(einkommensteuer, ""),
           "Stund_046 [2]/Steuernummer, Stund_048 [2]/Steuernummer"},
          {erstattung(einkommensteuer, kEigene, ""), "Stund_046 /Steuernummer, Stund_049 /Begruendung"},
          {erstattung(einkommensteuer, kEigene, "<Begruendung>2</Begruendung>"), "Stund_050 /ArtAntrag"},
          {anspruch + erstattung({}), "Stund_047 [2]/EinkommenSt/AbgabeArt"},
          {erstattung({"Uebrige 3200000"}), ""},
          {abgetreten + anspruch + abgetreten, "Stund_043 /AbwGlaeubiger, Stund_043 [3]/AbwGlaeubiger"},
          {abgetreten, "", "1", "NatPerson", kAnhang},
      });
}

TEST(StundungAntragErstattungen, NameALevyOnlyOnce) {
  const std::string steuer = "EinkommenSt 2000000 2023 00";
  // Lines are the same if AbgabeArt, Jahr and Zeitraum agree, and each of them is told, the first
  // included: of the four lines in the first case, 1 and 4. Years with a formal error are not
  // compared, so the two lines with 20x3 bring their pattern findings but no Stund_081.
  pruefeFaelle(
      validator,
      {
          {erstattung({steuer, "EinkommenSt 2000000 2023 41", "EinkommenSt 2000000 2022 00", steuer}),
           "Stund_081 /EinkommenSt/AbgabeArt, Stund_081 /EinkommenSt[4]/AbgabeArt"},
          // Each claim counts for itself.
          {erstattung({steuer}) + erstattung({steuer}), ""},
          {erstattung({steuer}) + erstattung({steuer, steuer}),
           "Stund_081 [2]/EinkommenSt/AbgabeArt, Stund_081 [2]/EinkommenSt[2]/AbgabeArt"},
          {erstattung({"EinkommenSt 2000000 20x3 00", "EinkommenSt 2000000 20x3 00"}),
           "stringFalschesMuster /EinkommenSt/Jahr, stringFalschesMuster /EinkommenSt[2]/Jahr"},
          // The key date counts for inheritance tax only.
          {erstattung({"ErbSchenk 3000000 - - 01.02.2023", "ErbSchenk 3000000 - - 01.03.2023"}), ""},
          {erstattung({"Uebrige 0000024 - - 01.02.2023", "Uebrige 0000024 - - 01.03.2023"}),
           "Stund_085 /Uebrige/AbgabeArt, Stund_085 /Uebrige[2]/AbgabeArt"},
      });
}

TEST(StundungAntragErstattungen, AreNotForWhatIsToBeDeferred) {
  const Zeilen quartal = {"EinkommenSt 2000000 2023 41"};
  const Zeilen zuschlag = {"EinkommenSt 2000001"};
  const Zeilen betrieb = {"UmsatzSt 2900000 2023 00", "KoerperschaftSt 2500000 2023 00",
                          "Uebrige 0000022 - - 15.03.2024"};
  pruefeFaelle(validator,
               {
                   {personensteuern({"EinkommenSt 2000000 2022 41", "EinkommenSt 2000000 2023 41"}) +
                        erstattung({"EinkommenSt 2000000 2023 42", "EinkommenSt 2350000 2023 41",
                                    "EinkommenSt 2000000 2023 41"}),
                    "Stund_300 /EinkommenSt[3]/AbgabeArt"},
                   {personensteuern(quartal) + erstattung(quartal, kBerlin), ""},
                   // What both leave out is the same; what only one leaves out or gets wrong is not.
                   {personensteuern(zuschlag) + erstattung(zuschlag),
                    "Stund_052 /EinkommenSt/Jahr, Stund_300 /EinkommenSt/AbgabeArt"},
                   {personensteuern({"EinkommenSt 2000001 2023"}) + erstattung(zuschlag),
                    "Stund_052 /EinkommenSt/Jahr"},
                   {personensteuern({"EinkommenSt 2000001 20x3"}) + erstattung(zuschlag),
                    "Stund_052 /EinkommenSt/Jahr"},
                   {personensteuern({"ErbSchenk 3000000 - - 15.03.2024", "Uebrige 0000023 - - 15.03.2024"}) +
                        erstattung({"ErbSchenk 3000000 - - 16.03.2024", "ErbSchenk 3000000 - - 15.03.2024",
                                    "Uebrige 0000023 - - 16.03.2024", "Uebrige 0000024 - - 15.03.2024"}),
                    "Stund_303 /ErbSchenk[2]/AbgabeArt"},
                   {personensteuern({"Uebrige 0000023 - - 15.03.2024"}) +
                        erstattung({"Uebrige 0000023 - - 15.03.2024"}),
                    "Stund_304 /Uebrige/AbgabeArt"},
                   {betriebsteuern(betrieb) + erstattung(betrieb),
                    "Stund_301 /UmsatzSt/AbgabeArt, Stund_302 /KoerperschaftSt/AbgabeArt, Stund_305 "
                    "/Uebrige/AbgabeArt"},
                   // Who pays no income tax gets none back, but others may have assigned theirs.
                   {erstattung(quartal) + erstattung(quartal, kBerlin), "Stund_113 /EinkommenSt/AbgabeArt",
                    "1", "NichtNatPerson"},
               });

  // pruefeFaelle looks at keys and fields only, so the wording needs a run of its own. The text
  // has to name the AbgabeArt of the clash, 0000022; without the finding it would stay empty and
  // the comparison would fail.
  std::string text;
  for (const auto& finding :
       pruefe(validator, meldung({betriebsteuern(betrieb) + erstattung(betrieb), ""})).findings)
    if (finding.fehlerSchluessel == "Stund_305") text = finding.text;
  EXPECT_EQ(text,
            "Sie haben einen Erstattungsanspruch mit identischen Angaben zu einer zu stundenden Abgabenart "
            "0000022 angelegt. Dies ist nicht zulässig.");
}

TEST(StundungAntragErstattungen, HaveAYearAndPeriodOrAKeyDate) {
  pruefeFaelle(
      validator,
      {
          {erstattung({"EinkommenSt - - 00 - -", "EinkommenSt 2000000", "EinkommenSt 2000002"}),
           "Stund_051 /EinkommenSt/AbgabeArt, Stund_052 /EinkommenSt[2]/Jahr, Stund_052 "
           "/EinkommenSt[3]/Jahr, "
           "Stund_053 /EinkommenSt[2]/Zeitraum, Stund_054 /EinkommenSt/ErwErstattung"},
          {erstattung({"EinkommenSt - - 00 - -"}), "Stund_045 /Steuernummer", "2"},
          {erstattung({"UmsatzSt - - 00", "KoerperschaftSt 2500000"}),
           "Stund_055 /UmsatzSt/AbgabeArt, Stund_056 /UmsatzSt/Jahr, Stund_060 /KoerperschaftSt/Jahr, "
           "Stund_061 /KoerperschaftSt/Zeitraum"},
          {erstattung({"Uebrige 0000022", "Uebrige 4320000", "Uebrige 4331000", "Uebrige 4000000"}, kBerlin),
           "Stund_069 /Uebrige/Stichtag, Stund_070 /Uebrige[2]/Zeitraum, Stund_070 /Uebrige[4]/Zeitraum, "
           "Stund_270 /Uebrige[2]/Jahr, Stund_270 /Uebrige[4]/Jahr, Stund_280 /Uebrige[3]/Jahr, "
           "Stund_280 /Uebrige[4]/Jahr"},
          {erstattung({"Uebrige 3200000 - - 01.02.2023", "Uebrige 0000023 - 00 01.02.2023"}),
           "Stund_279 /Uebrige/Jahr, Stund_312 /Uebrige[2]/Jahr"},
          {erstattung({"Uebrige 4320000 2023 00 01.02.2023", "Uebrige 4000000 2023 00 01.02.2023"}, kBerlin),
           "Stund_271 /Uebrige/Stichtag, Stund_281 /Uebrige[2]/Stichtag, Stund_312 /Uebrige/Jahr, "
           "Stund_312 /Uebrige[2]/Jahr"},
          {erstattung({"EinkommenSt 2000000 2026 00", "EinkommenSt 2000000 2027 00",
                       "ErbSchenk 3000000 - - 15.06.2024", "ErbSchenk 3000000 - - 16.06.2024",
                       "Uebrige 0000023 - - 16.06.2024"}),
           "Stund_088 /EinkommenSt[2]/Jahr, Stund_115 /ErbSchenk[2]/Stichtag, Stund_099 /Uebrige/Stichtag"},
          {erstattung({"EinkommenSt 2000001 2023 41", "UmsatzSt 2900001 2023 12", "UmsatzSt 2900001 2023 13",
                       "KoerperschaftSt 2500001 2023", "KoerperschaftSt 2500001 2023 41"}),
           "Stund_291 /EinkommenSt/AbgabeArt, Stund_293 /UmsatzSt[2]/AbgabeArt, "
           "Stund_061 /KoerperschaftSt/Zeitraum, Stund_297 /KoerperschaftSt[2]/AbgabeArt"},
      });
}

TEST(StundungAntragErstattungen, DependOnTheLandOfTheClaim) {
  const Zeilen kirchensteuern = {"EinkommenSt 2110000 2023 00", "EinkommenSt 2140500 2023 00"};
  // The two periods fare differently only with kHamburg, where 21 passes. kEigene and kBremen
  // refuse both, each with its own key.
  const Zeilen grundsteuer = {"Uebrige 4100000 2023 21", "Uebrige 4100000 2023 07"};
  // With kBerlin 41 passes, with kHamburg 21, and 45 passes with neither.
  const Zeilen hundesteuer = {"Uebrige 4360000 2023 21", "Uebrige 4360000 2023 41",
                              "Uebrige 4360000 2023 45"};
  const Zeilen gewerbesteuer = {"Uebrige 4000000 2023 41", "Uebrige 4000000 2023 07"};
  // With kBremen, 4322000 breaks two rules at once and is told under Stund_284 and Stund_288.
  const Zeilen vergnuegungsteuer = {"Uebrige 4320000 2023 41", "Uebrige 4320100 2023 41",
                                    "Uebrige 4322000 2023 21"};
  // The number of the claim decides, not that of the application, which stays in Hessen. With
  // kFalsch no rule of a Land is reported, only the formal error.
  pruefeFaelle(
      validator,
      {
          {erstattung(kirchensteuern) + erstattung(kirchensteuern, kBayern),
           "Stund_103 [2]/EinkommenSt/AbgabeArt, Stund_108 [2]/EinkommenSt[2]/AbgabeArt"},
          {erstattung(grundsteuer), "Stund_274 /Uebrige/AbgabeArt, Stund_274 /Uebrige[2]/AbgabeArt"},
          {erstattung(grundsteuer, kHamburg), "Stund_273 /Uebrige[2]/AbgabeArt"},
          {erstattung(grundsteuer, kBremen), "Stund_272 /Uebrige/AbgabeArt, Stund_272 /Uebrige[2]/AbgabeArt"},
          {erstattung(grundsteuer, kFalsch), "ungueltigeSteuernummer /Steuernummer"},
          {erstattung(hundesteuer, kBerlin), "Stund_277 /Uebrige/AbgabeArt, Stund_277 /Uebrige[3]/AbgabeArt"},
          {erstattung(hundesteuer, kHamburg),
           "Stund_276 /Uebrige[2]/AbgabeArt, Stund_276 /Uebrige[3]/AbgabeArt"},
          {erstattung({"Uebrige 4310000 2023 41"}),
           "Stund_274 /Uebrige/AbgabeArt, Stund_278 /Uebrige/AbgabeArt"},
          {erstattung(gewerbesteuer), "Stund_284 /Uebrige/AbgabeArt, Stund_284 /Uebrige[2]/AbgabeArt"},
          {erstattung(gewerbesteuer, kBerlin), "Stund_283 /Uebrige[2]/AbgabeArt"},
          {erstattung(gewerbesteuer, kHamburg),
           "Stund_282 /Uebrige/AbgabeArt, Stund_282 /Uebrige[2]/AbgabeArt"},
          {erstattung(vergnuegungsteuer, kBerlin),
           "Stund_284 /Uebrige[2]/AbgabeArt, Stund_284 /Uebrige[3]/AbgabeArt, Stund_313 /Uebrige/AbgabeArt"},
          {erstattung(vergnuegungsteuer, kBremen),
           "Stund_284 /Uebrige/AbgabeArt, Stund_284 /Uebrige[3]/AbgabeArt, Stund_288 /Uebrige[2]/AbgabeArt, "
           "Stund_288 /Uebrige[3]/AbgabeArt"},
          {erstattung({"Uebrige 4331000 2023 22", "Uebrige 4331000 2023 41"}, kBerlin),
           "Stund_286 /Uebrige/AbgabeArt"},
          {erstattung({"Uebrige 4330000 2023 45", "Uebrige 4330000 2023 41"}, kHamburg),
           "Stund_285 /Uebrige/AbgabeArt"},
          // Wage tax for a whole year can be deferred, but not refunded.
          {erstattung({"Uebrige 1000000 2023 00", "Uebrige 1000000 2023 21"}),
           "Stund_289 /Uebrige/AbgabeArt"},
      });
}

TEST(StundungAntragErstattungen, HaveInterestForThePeriodsOfTheTax) {
  // The temporary validator lives until pruefeFaelle returns. Each pair holds a period that passes
  // and one that is refused: 45 passes for EinkommenSt and KoerperschaftSt, but 13 for UmsatzSt.
  pruefeFaelle(zolt_freiezeitraeume_1::OVValidator_zolt_freiezeitraeume_1(),
               {{erstattung({"EinkommenSt 2350007 2023 45", "EinkommenSt 2350007 2023 13",
                             "UmsatzSt 2900002 2023 13", "UmsatzSt 2900002 2023 45",
                             "KoerperschaftSt 2550007 2023 45", "KoerperschaftSt 2550007 2023 13"}),
                 "Stund_619 /EinkommenSt[2]/AbgabeArt, Stund_295 /UmsatzSt[2]/AbgabeArt, "
                 "Stund_621 /KoerperschaftSt[2]/AbgabeArt"}});
}

}  // namespace
}  // namespace ostralrules_54_0
