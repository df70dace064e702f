/*
 * Checks the rules for an application and its attached shareholders' sheets, the Anlagen AE, in
 * two versions. Each version has a complete message of its own, from which the cases derive faulty
 * ones by replacing one element or all sheets. Most cases compare the short form from kurz(),
 * which names the rule and the element. Where it matters which sheet is meant, full paths are
 * compared instead. The strings are joined at start-up in the order of their definition, so the
 * parts must stand above the messages that contain them.
 */
#include "datenarten/kstantrageinlagenrueck/kstantrageinlagenrueck.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>
#include <utility>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

// version1 belongs to kMessage1 and version2 to kMessage2. The version attributes in the messages
// don't follow these numbers: they are 3.0 and 2.9.
const zolt_kstantrageinlagenrueck_1::OVValidator_zolt_kstantrageinlagenrueck_1 version1;
const zolt_kstantrageinlagenrueck_2::OVValidator_zolt_kstantrageinlagenrueck_2 version2;

// A shareholder who bought a quarter of the capital on the first day of the year.
const std::string kAnlage = R"(<AE>
  <Allgemein>
    <AE_Id>86095742719</AE_Id><AE_Steuernummer>2861010234564</AE_Steuernummer>
    <AE_Name>Ines Ohm</AE_Name><AE_Strasse>Am Wall 1</AE_Strasse><AE_PLZ_Ort>89073 Ulm</AE_PLZ_Ort>
  </Allgemein>
  <Besitzdauern>
    <BetBeginn><Anfang>0</Anfang><Anfang_Gesamt>1000</Anfang_Gesamt></BetBeginn>
    <Aend>
      <Art>1</Art><Dauer_Datum>01.01.2023</Dauer_Datum>
      <Anteil>250</Anteil><Gesamt>1000</Gesamt><Prozent>25</Prozent>
    </Aend>
  </Besitzdauern>
</AE>)";

// Kept apart from the message so that a case can repeat these papers and add a group to them.
// Which values are allowed differs by field: 3 passes for Nachweis_Umwandlung, but not for
// Nachweis_JUE.
const std::string kUnterlagen = R"(
  <HR>1</HR><Firmenuebersicht>1</Firmenuebersicht><Vertrag>2</Vertrag>
  <Nachweis_Bar>3</Nachweis_Bar><Nachweis_Sach>3</Nachweis_Sach><Nachweis_Hoehe_Sach>3</Nachweis_Hoehe_Sach>
  <Uebermittlung_Andere>
    <Nachweis_BestandEK>1</Nachweis_BestandEK><Nachweis_Ermittlung_ER>1</Nachweis_Ermittlung_ER>
    <Nachweis_JUE>1</Nachweis_JUE><Nachweis_Einlage_A>1</Nachweis_Einlage_A>
    <Nachweis_Leistung>1</Nachweis_Leistung><Nachweis_VeraenderungNK>2</Nachweis_VeraenderungNK>
    <Nachweis_Umwandlung>3</Nachweis_Umwandlung>
  </Uebermittlung_Andere>)";

// The values sit right at the limits. The repaid amounts 60 and 40 add up to the 100 in ELKRuek,
// the first payment repays all of its 60, and the payments fall on the last and the first day of
// the fiscal year. A small change to one of them therefore breaks a rule.
const std::string kMessage2 = R"(<KStAntragEinlagenrueck version="2.9"><KSt1F_27_8>
  <BeginnWj>01.01.2023</BeginnWj><EndeWj>31.12.2023</EndeWj>
  <Allgemein>
    <OrdNrArt>S</OrdNrArt><Steuernummer>2866081508156</Steuernummer>
    <Name>Ohm SA</Name><Ausl_RF>AG</Ausl_RF><Strasse>Rue Haute</Strasse><Hausnummer>4</Hausnummer>
    <Ausland>1000 Bruxelles</Ausland><Staat>Belgien</Staat><Waehrung>EUR</Waehrung>
  </Allgemein>
  <Vorhergehend><Vorher_Keine>1</Vorher_Keine></Vorhergehend>
  <Fest><ELKRuek>100</ELKRuek></Fest>
  <Leistungen>
    <Leistung>
      <Leistung_Bezeichnung>Dividende</Leistung_Bezeichnung>
      <Leistung_Beschluss>31.12.2023</Leistung_Beschluss><Leistung_Abfluss>31.12.2023</Leistung_Abfluss>
      <Leistung_P27>60</Leistung_P27><Leistung_ELKRueck>60</Leistung_ELKRueck>
    </Leistung>
    <Leistung>
      <Leistung_Bezeichnung>Herabsetzung</Leistung_Bezeichnung>
      <Leistung_Beschluss>01.01.2023</Leistung_Beschluss><Leistung_Abfluss>01.01.2023</Leistung_Abfluss>
      <Leistung_P28>50</Leistung_P28><Leistung_ELKRueck>40</Leistung_ELKRueck>
    </Leistung>
  </Leistungen>
  <Uebermittlung>)" + kUnterlagen +
                              "</Uebermittlung></KSt1F_27_8>" + kAnlage + "</KStAntragEinlagenrueck>";

// Differs from kMessage2 in what version 1 expects: a payment has one Leistung_Betrag instead of
// Leistung_P27 or Leistung_P28, and the previous repayment is given by its year. OrdNrArt is O, so
// there is no Steuernummer.
const std::string kMessage1 = R"(<KStAntragEinlagenrueck version="3.0"><KSt1F_27_8>
  <BeginnWj>01.01.2023</BeginnWj><EndeWj>31.12.2023</EndeWj>
  <Allgemein>
    <OrdNrArt>O</OrdNrArt><Name>Ohm SA</Name><Strasse>Rue Haute</Strasse><Hausnummer>4</Hausnummer>
    <Ausland>1000 Bruxelles</Ausland><Staat>Belgien</Staat><Waehrung>EUR</Waehrung>
  </Allgemein>
  <Vorhergehend>
    <ELK><ELK_Datum>31.12.2021</ELK_Datum><ELK_Steuernummer>2866081508156</ELK_Steuernummer></ELK>
    <ELKRueVorjahr>
      <Rue_DatumVZ>2022</Rue_DatumVZ><Rue_Aktenzeichen_BZSt>St 1</Rue_Aktenzeichen_BZSt>
    </ELKRueVorjahr>
  </Vorhergehend>
  <Fest><ELKRuek>60</ELKRuek></Fest>
  <Leistungen>
    <Leistung>
      <Leistung_Bezeichnung>Dividende</Leistung_Bezeichnung>
      <Leistung_Beschluss>31.12.2023</Leistung_Beschluss><Leistung_Abfluss>31.12.2023</Leistung_Abfluss>
      <Leistung_Betrag>60</Leistung_Betrag><Leistung_ELKRueck>60</Leistung_ELKRueck>
    </Leistung>
  </Leistungen>
  <Nachweis><Nachweis_ausl_Stpfl>Belgien</Nachweis_ausl_Stpfl></Nachweis>
</KSt1F_27_8>)" + kAnlage + "</KStAntragEinlagenrueck>";

// Errors only.
std::string kurz(const IOVValidator& validator, const std::string& xml) {
  // Leaves out remarks such as FC_0011?, which kMessage1 raises even when it is complete. Without
  // this, each case of version 1 would have to expect it.
  return kurzbefunde(pruefe(validator, xml, Regelart::fehler));
}

// The content is a string because many cases join it from parts, while the other two members point
// to literals.
struct Fall {
  const char* element;
  std::string inhalt;  // see mitInhalt()
  const char* befunde;
};

// Each case starts again from the unchanged message, so the cases don't influence one another. The
// element and its content are printed on failure, since the line number is the same for all of
// them.
void pruefeFaelle(const IOVValidator& validator, const std::string& message,
                  std::initializer_list<Fall> faelle) {
  for (const Fall& fall : faelle)
    EXPECT_EQ(kurz(validator, mitInhalt(message, fall.element, fall.inhalt)), fall.befunde)
        << fall.element << ": " << fall.inhalt;
}

TEST(KStAntragEinlagenrueck, AcceptsCompleteApplications) {
  // Uses the full form, so that remarks count as well and this message must raise none.
  EXPECT_EQ(befunde(pruefe(version2, kMessage2)), "");
  // Who writes in which country he pays taxes is reminded to prove it.
  EXPECT_EQ(befunde(pruefe(version1, kMessage1)), "FC_0011? /KSt1F_27_8/Nachweis/Nachweis_ausl_Stpfl\n");
}

TEST(KStAntragEinlagenrueck, WantsOneAddress) {
  // Holds what Allgemein needs besides the address, since its whole content is replaced. With
  // OrdNrArt O no tax number is wanted, so only findings on the address are left.
  const std::string vorn =
      "<OrdNrArt>O</OrdNrArt><Name>Ohm</Name><Ausl_RF>AG</Ausl_RF><Waehrung>EUR</Waehrung>";
  const std::string strasse = vorn + "<Strasse>Rue Haute</Strasse><Hausnummer>4</Hausnummer>";
  // A street needs either PLZ and Ort or Ausland and Staat. Half a pair is faulted at the missing
  // or lone field, and a mixture of both pairs at Ort. The postcode of Dresden is accepted without
  // its leading zero.
  pruefeFaelle(version2, kMessage2,
               {{"Allgemein", strasse + "<PLZ>1067</PLZ><Ort>Dresden</Ort>", ""},
                {"Allgemein", strasse + "<PLZ>1067</PLZ>", "FC_0005 PLZ"},
                {"Allgemein", strasse + "<Staat>Belgien</Staat>", "FC_0006 Ausland"},
                {"Allgemein", strasse + "<PLZ>1067</PLZ><Staat>Belgien</Staat>", "FC_0007 Ort"},
                {"Allgemein", strasse + "<Ort>Gent</Ort><Ausland>9000 Gent</Ausland><Staat>Belgien</Staat>",
                 "FC_0007 Ort"},
                {"Allgemein", strasse, "FC_0035 Strasse"},
                {"Allgemein", vorn + "<Hausnummerzusatz>a</Hausnummerzusatz>",
                 "FC_0004 Strasse, FC_0043 Hausnummerzusatz"},
                // A country alone is no address.
                {"Allgemein", vorn + "<Staat>Belgien</Staat><Sitz>Gent</Sitz>",
                 "FC_0004 Strasse, FC_0006 Ausland, FC_0050 GL"},
                // What is wrong is not missing.
                {"Hausnummer", "4a", "zahlHatUngueltigeZeichen Hausnummer"},
                {"Staat", "Belgique", "stringFalschesMuster Staat"}});
}

TEST(KStAntragEinlagenrueck, WantsATaxNumberWhereThereIsOne) {
  // With S the number is required, with O it is forbidden. If OrdNrArt itself is missing or
  // unreadable, only that is reported, and the number that is still there raises nothing.
  pruefeFaelle(version2, kMessage2,
               {{"Steuernummer", "-", "FC_0054 Steuernummer"},
                {"OrdNrArt", "O", "FC_0055 Steuernummer"},
                {"OrdNrArt", "-", "FC_0053 OrdNrArt"},
                {"OrdNrArt", "s", "stringFalschesMuster OrdNrArt"}});
}

TEST(KStAntragEinlagenrueck, WantsOnePreviousAssessment) {
  const std::string elk =
      "<ELK><ELK_Datum>01.01.2022</ELK_Datum><ELK_Steuernummer>2866081508156</ELK_Steuernummer></ELK>";
  // Always adds the file number, so that the cases differ only in how they date the repayment.
  const auto rueckgewaehr = [](const std::string& angaben) {
    return "<ELKRueVorjahr>" + angaben +
           "<Rue_Aktenzeichen_BZSt>St 1</Rue_Aktenzeichen_BZSt></ELKRueVorjahr>";
  };
  const auto ende = [](const std::string& datum) { return "<Rue_DatumWJ>" + datum + "</Rue_DatumWJ>"; };
  const auto vz = [](const std::string& jahr) { return "<Rue_DatumVZ>" + jahr + "</Rue_DatumVZ>"; };
  // In version 2 both dates must lie before the fiscal year, which begins on 01.01.2023, and
  // ELK_Datum must be later than Rue_DatumWJ. With ELK_Datum 01.01.2022, the end 31.12.2021 passes
  // and 31.12.2022 raises FC_0041; the same day raises FC_0042 in addition.
  pruefeFaelle(
      version2, kMessage2,
      {{"Vorhergehend", "-", "FC_0014 Vorher_Keine"},
       {"Vorhergehend", "<Vorher_Keine>1</Vorher_Keine>" + elk, "FC_0010 Vorher_Keine"},
       {"Vorhergehend", elk + rueckgewaehr(ende("31.12.2021")), ""},
       {"Vorhergehend", elk + rueckgewaehr(ende("31.12.2022")), "FC_0041 ELK_Datum"},
       {"Vorhergehend", elk + rueckgewaehr(ende("01.01.2022")), "FC_0041 ELK_Datum, FC_0042 ELK_Datum"},
       {"Vorhergehend", rueckgewaehr(ende("01.01.2023")), "FC_0038 Rue_DatumWJ"},
       {"Vorhergehend", rueckgewaehr(""), "FC_0024 Rue_DatumWJ"},
       {"Vorhergehend", "<ELK><ELK_Datum>01.01.2023</ELK_Datum></ELK>",
        "FC_0015 ELK_Datum, FC_0040 ELK_Datum"}});
  // Version 1 takes either the year or the end of the fiscal year, but not both and not neither.
  // An ELK_Datum in 2022 clashes with the year 2022, whereas the 31.12.2021 of kMessage1 passes
  // beside it. The end 31.12.2022, which version 2 refuses here, raises nothing.
  pruefeFaelle(version1, kMessage1,
               {{"Vorhergehend", elk + rueckgewaehr(vz("2022")), "FC_0041 ELK_Datum"},
                {"Vorhergehend", elk + rueckgewaehr(ende("31.12.2022")), ""},
                {"Vorhergehend", rueckgewaehr(vz("2022") + ende("31.12.2022")), "FC_0024 Rue_DatumVZ"},
                {"Vorhergehend", rueckgewaehr(""), "FC_0024 Rue_DatumVZ"},
                // Neither empty nor filled.
                {"Vorhergehend", rueckgewaehr(vz("22")), "stringZuKurz Rue_DatumVZ"}});
}

TEST(KStAntragEinlagenrueck, ComparesThePreviousAssessmentWithTheYearInWhichTheFiscalYearBegins) {
  // The year may be at most the one in which the fiscal year begins: from 01.07.2022, 2022 passes
  // and 2023 does not. If the fiscal year is the calendar year 2023, the limit is one lower, so
  // 2023 is wrong and 2022 passes. Beginning a day later, on 02.01.2023, is enough to allow 2023
  // again, and so is an end that is missing or lies before the beginning.
  const struct {
    const char* beginn;
    const char* ende;
    const char* vz;
    bool falsch;
  } cases[] = {{"01.07.2022", "30.06.2023", "2022", false}, {"01.07.2022", "30.06.2023", "2023", true},
               {"01.01.2023", "31.12.2023", "2022", false}, {"01.01.2023", "31.12.2023", "2023", true},
               {"01.01.2023", "31.12.2023", "2024", true},  {"01.02.2023", "31.12.2023", "2023", false},
               {"01.02.2023", "31.12.2023", "2024", true},  {"02.01.2023", "31.12.2023", "2023", false},
               {"01.01.2023", "31.12.2022", "2023", false}, {"01.01.2023", "-", "2023", false}};
  for (const auto& c : cases) {
    const std::string xml = mitInhalt(mitInhalt(mitInhalt(kMessage1, "BeginnWj", c.beginn), "EndeWj", c.ende),
                                      "Rue_DatumVZ", c.vz);
    // Looks for this one rule only, because moving the fiscal year breaks others too: with the end
    // on 30.06.2023, the payment of 31.12.2023 lies outside it.
    EXPECT_EQ(kurz(version1, xml).find("FC_0052 Rue_DatumVZ") != std::string::npos, c.falsch)
        << c.beginn << " " << c.ende << " " << c.vz;
  }
}

TEST(KStAntragEinlagenrueck, ChecksWhatWasPaid) {
  // Everything a payment needs except its amounts, which the cases add.
  const std::string tage =
      "<Leistung_Bezeichnung>Dividende</Leistung_Bezeichnung>"
      "<Leistung_Beschluss>31.12.2023</Leistung_Beschluss><Leistung_Abfluss>31.12.2023</Leistung_Abfluss>";
  const std::string rueck = "<Leistung_ELKRueck>60</Leistung_ELKRueck>";
  // A change of Leistung or its fields meets the first of the two payments. Without its 60 the sum
  // is 40 and differs from 100, but with the unreadable "60,5" no sum is compared. Once the first
  // payment has no Leistung_P27, only the Leistung_P28 of the second is left, and FC_0058 asks for
  // NK_Entwicklung.
  pruefeFaelle(version2, kMessage2,
               {{"ELKRuek", "99", "FC_0016 ELKRuek"},
                {"ELKRuek", "-", "FC_0017 ELKRuek"},
                // Nothing to add up, or not everything.
                {"Leistungen", "-", "FC_0018 Leistung_Bezeichnung"},
                {"Leistung_ELKRueck", "-", "FC_0016 ELKRuek, FC_0019 Leistung_ELKRueck"},
                {"Leistung_ELKRueck", "60,5", "zahlHatUngueltigeZeichen Leistung_ELKRueck"},
                {"Leistung", tage + rueck, "FC_0019 Leistung_ELKRueck, FC_0058 NK_Entwicklung"},
                {"Leistung", tage + rueck + "<Leistung_P27>59</Leistung_P27>", "FC_0020 Leistung_ELKRueck"},
                {"Leistung", tage + rueck + "<Leistung_P28>59</Leistung_P28>",
                 "FC_0020 Leistung_ELKRueck, FC_0058 NK_Entwicklung"},
                {"Leistung", tage + rueck + "<Leistung_P27>59</Leistung_P27><Leistung_P28>1</Leistung_P28>",
                 "FC_0056 Leistung_P27"},
                {"Leistung_Abfluss", "01.01.2024", "FC_0023 Leistung_Abfluss"},
                {"Leistung_Abfluss", "30.12.2023", "FC_0037 Leistung_Beschluss"}});
  // kMessage1 has a single payment, so leaving out its repaid amount leaves no sum to compare, and
  // only FC_0019 comes.
  pruefeFaelle(version1, kMessage1,
               {{"Leistung_Betrag", "59", "FC_0020 Leistung_ELKRueck"},
                {"Leistung_Betrag", "-", "FC_0019 Leistung_ELKRueck"},
                {"Leistung_ELKRueck", "-", "FC_0019 Leistung_ELKRueck"}});
}

TEST(KStAntragEinlagenrueck, ChecksTheFiscalYear) {
  // The year may end today, but not tomorrow. An end on 31.12.2022 lies before the beginning and
  // also puts both payments and the shareholder's purchase of 01.01.2023 outside the year, so four
  // findings come together.
  pruefeFaelle(
      version2, kMessage2,
      {{"EndeWj", "-", "FC_0002 BeginnWj"},
       {"EndeWj", "15.06.2024", ""},  // today
       {"EndeWj", "16.06.2024", "FC_0021 EndeWj"},
       {"EndeWj", "31.12.2022",
        "FC_0049 Dauer_Datum, FC_0003 BeginnWj, FC_0023 Leistung_Abfluss, FC_0023 [2]/Leistung_Abfluss"}});
}

TEST(KStAntragEinlagenrueck, WantsThePapersThatTheAmountsAskFor) {
  const std::string entwicklung = "<Uebermittlung_NK><NK_Entwicklung>1</NK_Entwicklung></Uebermittlung_NK>";
  // A missing paper is reported at the first field of its group, whichever one it is: Vertrag at
  // HR, and Nachweis_JUE at Nachweis_BestandEK. NK_Entwicklung is refused here because the first
  // payment has a Leistung_P27.
  pruefeFaelle(version2, kMessage2,
               {{"Vertrag", "-", "FC_0057 HR"},
                {"Uebermittlung", "-", "FC_0057 HR, FC_0059 Nachweis_BestandEK"},
                {"Nachweis_JUE", "-", "FC_0059 Nachweis_BestandEK"},
                {"Nachweis_JUE", "3", "stringFalschesMuster Nachweis_JUE"},
                {"Uebermittlung", kUnterlagen + entwicklung, "FC_0060 NK_Entwicklung"},
                {"Ausl_RF", "-", "mandatoryField Ausl_RF"}});
}

// --- Anlagen AE

std::string mitAnlagen(const std::string& anlagen, std::string message = kMessage2) {
  // The message must still contain kAnlage unchanged; otherwise find() returns npos and replace()
  // throws. Changes to a sheet are therefore made before it is put in, not afterwards. The message
  // is taken by value, so the constant stays as it is.
  return message.replace(message.find(kAnlage), kAnlage.size(), anlagen);
}

TEST(KStAntragEinlagenrueck, NeedsApplicationAndAnlage) {
  EXPECT_EQ(kurz(version2, mitAnlagen("")), "FC_0047 BeginnWj");
  const std::string ohneAntrag =
      "<KStAntragEinlagenrueck version=\"2.9\">" + kAnlage + "</KStAntragEinlagenrueck>";
  // Without the application its required fields are missed one by one, but not the papers, nor a
  // tax number, as OrdNrArt is missing too.
  EXPECT_EQ(kurz(version2, ohneAntrag),
            "FC_0002 BeginnWj, FC_0001 Name, FC_0004 Strasse, FC_0008 Waehrung, FC_0053 OrdNrArt, "
            "FC_0014 Vorher_Keine, FC_0017 ELKRuek, FC_0018 Leistung_Bezeichnung, FC_0046 AE_Name");
  // A part with nothing but errors is as good as missing.
  EXPECT_EQ(kurz(version2, mitAnlagen("<AE><Allgemein><AE_Id>1</AE_Id></Allgemein></AE>")),
            "ungueltigeIDNummer AE_Id, FC_0047 BeginnWj");
}

TEST(KStAntragEinlagenrueck, ComparesTheAnlagen) {
  const std::string nummer = "Allgemein/AE_Steuernummer";
  // Differs from kAnlage in both numbers and agrees in the total capital, so that the two together
  // raise nothing.
  const std::string zweite = mitInhalt(mitInhalt(kAnlage, "AE_Id", "26876041350"), nummer, "2866081508156");
  // The holding starts at 0, which is 0 percent of any total, so Prozent stays right at 25 and
  // only the differing totals are reported.
  const auto gesamt = [](const std::string& anlage, const char* betrag) {
    return mitInhalt(mitInhalt(anlage, "Anfang_Gesamt", betrag), "Prozent", "25");
  };
  // Two sheets are the same shareholder if either number is equal. Each sheet involved gets a
  // finding, at AE_Steuernummer even if it is AE_Id that is equal. Paths without an index mean the
  // first sheet.
  const struct {
    std::string anlagen;
    const char* befunde;
  } cases[] = {
      {kAnlage + zweite, ""},
      {kAnlage + zweite + mitInhalt(kAnlage, "AE_Id", "-"),
       "FC_0048 /AE/Allgemein/AE_Steuernummer\nFC_0048 /AE[3]/Allgemein/AE_Steuernummer\n"},
      {kAnlage + mitInhalt(zweite, "AE_Id", "86095742719"),
       "FC_0048 /AE/Allgemein/AE_Steuernummer\nFC_0048 /AE[2]/Allgemein/AE_Steuernummer\n"},
      // Nothing equals nothing.
      {mitInhalt(kAnlage, nummer, "-") + mitInhalt(zweite, nummer, "-"), ""},
      {kAnlage + gesamt(zweite, "2000"),
       "FC_0061 /AE/Besitzdauern/BetBeginn/Anfang_Gesamt\n"
       "FC_0061 /AE[2]/Besitzdauern/BetBeginn/Anfang_Gesamt\n"},
      // Only those with a tax number are compared with.
      {kAnlage + gesamt(mitInhalt(zweite, nummer, "-"), "2000"),
       "FC_0061 /AE[2]/Besitzdauern/BetBeginn/Anfang_Gesamt\n"},
      // What is missing is not different.
      {kAnlage + gesamt(zweite, "-"), "FC_0028 /AE[2]/Besitzdauern/BetBeginn/Anfang\n"},
      // A name or a number suffices.
      {mitInhalt(mitInhalt(kAnlage, "AE_Id", "-"), "AE_Name", "-"), ""},
      {mitInhalt(mitInhalt(mitInhalt(kAnlage, "AE_Id", "-"), nummer, "-"), "AE_Name", "-"),
       "FC_0026 /AE/Allgemein/AE_Name\n"},
      {"<AE><Besitzdauern><BetBeginn><Anfang>2</Anfang><Anfang_Gesamt>1</Anfang_Gesamt></BetBeginn>"
       "</Besitzdauern></AE>",
       "FC_0026 /AE/Allgemein/AE_Name\nFC_0027 /AE/Besitzdauern/BetBeginn/Anfang\n"},
      {"<AE><Allgemein><AE_Id>86095742719</AE_Id></Allgemein></AE>",
       "FC_0028 /AE/Besitzdauern/BetBeginn/Anfang\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde(pruefe(version2, mitAnlagen(c.anlagen))), c.befunde) << c.anlagen;
}

TEST(KStAntragEinlagenrueck, CalculatesTheChangeOfAHolding) {
  // The share before and after the change is rounded to whole percent, halves upwards, and Prozent
  // must be the difference. Selling 500 of 1000 out of 4000 goes from 25 to 12.5, rounded to 13,
  // so 12 is right and 13 is not. Art 1 adds and reports FC_0029, Art 2 subtracts and reports
  // FC_0036. If a total is 0 there is no percentage, and even 7 passes.
  const struct {
    const char* art;
    const char* anfang;
    const char* anfangGesamt;
    const char* anteil;
    const char* gesamt;
    const char* prozent;
    const char* befunde;
  } cases[] = {
      {"1", "0", "1000", "250", "1000", "24", "FC_0029 Prozent"},
      // Both percentages are rounded before they are compared: 33 and 67, 25 and 13, 13 and 25.
      {"1", "1", "3", "1", "3", "34", ""},
      {"1", "1", "3", "1", "3", "33", "FC_0029 Prozent"},
      {"2", "1000", "4000", "500", "4000", "12", ""},
      {"2", "1000", "4000", "500", "4000", "13", "FC_0036 Prozent"},
      {"1", "1", "8", "1", "8", "12", ""},
      // A disposal of more than was there.
      {"2", "10", "100", "20", "100", "20", ""},
      {"1", "0", "0", "1", "1", "7", ""},
      {"1", "0", "1", "1", "0", "7", ""},
      {"1", "0", "1000", "250", "1000", "-", "FC_0030 Prozent, FC_0032 Art"},
      {"1", "0", "1000", "-", "1000", "25", "FC_0032 Art"},
      {"1", "-", "-", "-", "-", "25", "FC_0028 Anfang, FC_0031 Anteil, FC_0032 Art"},
  };
  for (const auto& c : cases) {
    std::string anlage = kAnlage;
    // The first pair sets the type for the list, so the others can do with braces.
    for (const auto& [element, inhalt] : {std::pair{"Art", c.art},
                                          {"Anfang", c.anfang},
                                          {"Anfang_Gesamt", c.anfangGesamt},
                                          {"Anteil", c.anteil},
                                          {"Gesamt", c.gesamt},
                                          {"Prozent", c.prozent}})
      anlage = mitInhalt(anlage, element, inhalt);
    EXPECT_EQ(kurz(version2, mitAnlagen(anlage)), c.befunde) << anlage;
    // Both versions calculate alike, so the same expectation holds for either message.
    EXPECT_EQ(kurz(version1, mitAnlagen(anlage, kMessage1)), c.befunde) << anlage;
  }

  // Of several changes none can be checked, nor with one that cannot be read.
  const std::string falsch = mitInhalt(kAnlage, "Prozent", "24");
  // The percentage 24 alone would raise FC_0029, as the first case above shows. The change put in
  // front of it has nothing but an Anteil and raises findings of its own, so only the absence of
  // this rule is checked.
  for (const char* const anteil : {"1", "1,5"}) {
    std::string anlage = falsch;
    anlage.insert(anlage.find("<Aend>"), "<Aend><Anteil>" + std::string(anteil) + "</Anteil></Aend>");
    EXPECT_EQ(kurz(version2, mitAnlagen(anlage)).find("FC_0029"), std::string::npos) << anteil;
  }
}

TEST(KStAntragEinlagenrueck, SaysWhichAnlageIsMeant) {
  // Given another tax number and no AE_Id, so that it isn't taken for the first shareholder and
  // the wrong percentage remains the only finding.
  const std::string zweite = mitInhalt(
      mitInhalt(mitInhalt(kAnlage, "AE_Id", "-"), "AE_Steuernummer", "2866081508156"), "Prozent", "24");
  const RecordingErgebnis ergebnis = pruefe(version2, mitAnlagen(kAnlage + zweite));
  // Must stop the test on failure, as the next check reads the first finding.
  ASSERT_EQ(ergebnis.findings.size(), 1u);
  EXPECT_EQ(
      ergebnis.findings[0].text,
      "Die Änderung der Beteiligungshöhe in Prozent wurde falsch berechnet (2. Anlage AE, 1. Änderung im "
      "Wirtschaftsjahr).");
}

// They are reported, and take no part in the rules.
TEST(KStAntragEinlagenrueck, WithstandsTooManyAnlagen) {
  // The first 99 sheets are allowed, and 98 of them have only a name, so none equals another. The
  // 1000 that follow repeat the first one and would each raise FC_0048 if the rules saw them.
  std::string anlagen = kAnlage;
  for (int i = 2; i <= 99; ++i) anlagen += "<AE><Allgemein><AE_Name>Ohm</AE_Name></Allgemein></AE>";
  for (int i = 0; i < 1000; ++i) anlagen += kAnlage;
  const std::string zuViele = kurz(version2, mitAnlagen(anlagen));
  // Only the beginning is compared and printed, because the full text has findings for the sheets
  // from the 100th on.
  EXPECT_TRUE(zuViele.starts_with("zuGrosseLfdNummer [100]/Allgemein/AE_Id")) << zuViele.substr(0, 99);
  EXPECT_EQ(zuViele.find("FC_0048"), std::string::npos);
}

}  // namespace
}  // namespace ostralrules_54_0
