/*
 * Checks the findings of one validator against expected texts, in which the order of the findings
 * counts too. The message is put together from string constants, and mitSystemen() adds the cash
 * systems with a matching number, so that kMessage passes. A test then changes one part with
 * mitInhalt(), where "-" takes an element out, or adds something with davor(), and kurz() or
 * jeSystem() turns the findings into text. The constants are built from top to bottom when the
 * program starts, so each must stay below those it is made of.
 */
#include "datenarten/aufzeichnung146a/aufzeichnung146a.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>
#include <vector>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_aufzeichnung146a_1::OVValidator_zolt_aufzeichnung146a_1 validator;

const std::string kPerson = R"(<NatuerlichePerson>
  <IdNr>86095742719</IdNr><Anrede>2</Anrede><Name>Ohm</Name><Vorname>Ines</Vorname>
  <Geburtsdatum>01.01.1980</Geburtsdatum>
</NatuerlichePerson>)";

const std::string kInland = R"(<AdrInl>
  <Strasse>Am Wall</Strasse><Hausnummer>1</Hausnummer><Postleitzahl>01067</Postleitzahl><Ort>Dresden</Ort>
</AdrInl>)";

// The inside of one system; mitSystemen() puts the enclosing element around it. These are just the
// six fields that ChecksASystem finds missing in an otherwise empty system.
const std::string kAngaben = R"(
  <Art>1</Art><Software>Kasse 7</Software><SeriennummerAS>A1</SeriennummerAS><Hersteller>Tresen</Hersteller>
  <Modell>T 4</Modell><AnschaffungAS>02.01.2024</AnschaffungAS>)";

// States 0 systems and has none, which is a finding in itself, Aufz146a_083. The outer and the
// inner element share one name, so a search for the closing tag hits the inner one first.
const std::string kOhneSysteme = R"(<Aufzeichnung146a version="1"><Aufzeichnung146a>
  <Bundesfinanzamtsnummer>2866</Bundesfinanzamtsnummer><StNr>2866081508156</StNr>
  <AllgAngaben>)" + kPerson + "<Adresse>" +
                                 kInland + R"(</Adresse></AllgAngaben>
  <AngabenZuBetriebsstaette>
    <AnzahlAufzeichnungssysteme>0</AnzahlAufzeichnungssysteme>
    <Adresse>
      <Strasse>Markt</Strasse><Hausnummer>3</Hausnummer><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort>
    </Adresse>
  </AngabenZuBetriebsstaette>
</Aufzeichnung146a></Aufzeichnung146a>)";

// More in front of the first of these tags.
std::string davor(std::string xml, const std::string& tag, const std::string& weitere) {
  // A tag that the message lacks makes find() return npos, and insert() then throws
  // std::out_of_range, so the test does not go on with an unchanged message.
  return xml.insert(xml.find(tag), weitere);
}

// A message with these cash systems, which states how many of them are in use.
std::string mitSystemen(const std::vector<std::string>& angaben) {
  std::string systeme;
  int anzahl = 0;
  for (const std::string& system : angaben) {
    systeme += "<AngabenAufzeichnungssystem>" + system + "</AngabenAufzeichnungssystem>";
    // Only the tag is looked for, not its value: a system with an impossible date in it is left
    // out of the count as well.
    if (system.find("<AusserbetriebnahmeAS>") == std::string::npos) ++anzahl;
  }
  // The systems go in front of the inner closing tag, behind the business premises. The count
  // replaces the 0, since a number that does not fit would add Aufz146a_026 to tests about
  // something else.
  return mitInhalt(davor(kOhneSysteme, "</Aufzeichnung146a>", systeme), "AnzahlAufzeichnungssysteme",
                   std::to_string(anzahl));
}

const std::string kMessage = mitSystemen({kAngaben});

std::string kurz(const std::string& xml) { return kurzbefunde(pruefe(validator, xml)); }

struct Fall {
  const char* element;
  std::string inhalt;  // see mitInhalt()
  const char* befunde;
};

// Each case starts again from kMessage, so no change carries over to the next. The cases share one
// line of code, so element and content are printed to tell which one failed.
void pruefeFaelle(std::initializer_list<Fall> faelle) {
  for (const Fall& fall : faelle)
    EXPECT_EQ(kurz(mitInhalt(kMessage, fall.element, fall.inhalt)), fall.befunde)
        << fall.element << ": " << fall.inhalt;
}

TEST(Aufzeichnung146a, AcceptsACompleteMessage) { EXPECT_EQ(kurz(kMessage), ""); }

TEST(Aufzeichnung146a, WantsOneTaxpayer) {
  const std::string firma = "<NichtNatuerlichePerson><Rechtsform>35</Rechtsform></NichtNatuerlichePerson>";
  // Cases that replace all of AllgAngaben have to bring the address along, or its absence would be
  // reported too.
  const std::string adresse = "<Adresse>" + kInland + "</Adresse>";
  // Without a person, one finding asks for a taxpayer; a person with just a title counts as given
  // and lacks five fields.
  pruefeFaelle({{"NatuerlichePerson", "-", "Aufz146a_002 Name"},
                {"NatuerlichePerson", "<Titel>Dr.</Titel>",
                 "Aufz146a_004 IdNr, Aufz146a_005 Anrede, Aufz146a_006 Name, Aufz146a_007 Vorname, "
                 "Aufz146a_008 Geburtsdatum"},
                // Neither there nor missing.
                {"NatuerlichePerson", "<IdNr>1</IdNr>", "ungueltigeIDNummer IdNr"},
                {"AllgAngaben", kPerson + firma + adresse, "Aufz146a_003 Name, Aufz146a_010 Firmenname"},
                {"AllgAngaben",
                 "<NichtNatuerlichePerson><Firmenname>Ohm</Firmenname></NichtNatuerlichePerson>" + adresse,
                 "Aufz146a_011? Rechtsform"},
                {"Geburtsdatum", "15.06.2024", ""},  // today
                {"Geburtsdatum", "16.06.2024", "Aufz146a_081 Geburtsdatum"},
                // Characters that few forms let pass.
                {"Name", "©¶·", ""},
                {"Name", "Ω", "ZeichenNichtImZeichensatz Name"}});
}

TEST(Aufzeichnung146a, WantsATaxNumberOfTheTaxOfficeThatReceivesTheMessage) {
  // The number 2866081508156 begins with the 2866 of the tax office and passes, 2645034815071 does
  // not. Without the office only its absence is reported.
  pruefeFaelle({{"StNr", "-", "Aufz146a_027 StNr"},
                {"StNr", "2645034815071", "Aufz146a_086 Bundesfinanzamtsnummer"},
                {"Bundesfinanzamtsnummer", "-", "Aufz146a_085 Bundesfinanzamtsnummer"}});
  const RecordingErgebnis ergebnis = pruefe(validator, mitInhalt(kMessage, "StNr", "2645034815071"));
  ASSERT_EQ(ergebnis.findings.size(), 1u);
  // kurz() shows no texts, so this one is looked at here: the office number of the message must
  // have been filled in. ASSERT_EQ comes first because an empty list has no element 0.
  EXPECT_NE(ergebnis.findings[0].text.find(" mit der Bundesfinanzamtsnummer 2866. "), std::string::npos)
      << ergebnis.findings[0].text;

  EXPECT_EQ(kurz(davor(kMessage, "<StNr>", "<WIdNr>DE012345679-00001</WIdNr>")), "Aufz146a_009 WIdNr");
}

TEST(Aufzeichnung146a, WantsOneAddressOfTheTaxpayer) {
  const std::string internet =
      "<AdresseInternet><InternetAdresse>ohm.example</InternetAdresse></AdresseInternet>";
  // The paths name the parent because the business premises have an Adresse and a Postleitzahl
  // too. A web address does not count as the address. Of two addresses, the incomplete foreign one
  // is still checked for what it lacks.
  pruefeFaelle(
      {{"AllgAngaben/Adresse", internet, "Aufz146a_012 Strasse"},
       {"AllgAngaben/Adresse", kInland + "<AdrAusl><Ort>Gent</Ort></AdrAusl>",
        "Aufz146a_013 Strasse, Aufz146a_018 Postleitzahl, Aufz146a_020 Land, Aufz146a_017? Strasse, "
        "Aufz146a_029? Hausnummer"},
       {"AllgAngaben/Adresse", "<AdrAusl><Strasse>Kaai</Strasse><Hausnummer>1</Hausnummer></AdrAusl>",
        "Aufz146a_018 Postleitzahl, Aufz146a_019 Ort, Aufz146a_020 Land"},
       {"AdrInl", "<Anschriftenzusatz>Hof</Anschriftenzusatz>",
        "Aufz146a_015 Postleitzahl, Aufz146a_016 Ort, Aufz146a_014? Strasse, Aufz146a_028? Hausnummer"},
       {"AdrInl/Postleitzahl", "00123", "stringFalschesMuster Postleitzahl"}});
}

TEST(Aufzeichnung146a, WantsTheAddressOfTheBusinessPremises) {
  const std::string anzahl = "<AnzahlAufzeichnungssysteme>1</AnzahlAufzeichnungssysteme>";
  // Without an address only postcode and town are demanded; street and house number are asked for
  // once these two are given.
  pruefeFaelle({{"AngabenZuBetriebsstaette", "-",
                 "Aufz146a_021 AnzahlAufzeichnungssysteme, Aufz146a_048 Postleitzahl, Aufz146a_049 Ort"},
                {"AngabenZuBetriebsstaette", anzahl, "Aufz146a_048 Postleitzahl, Aufz146a_049 Ort"},
                {"AngabenZuBetriebsstaette",
                 anzahl + "<Adresse><Postleitzahl>89073</Postleitzahl><Ort>Ulm</Ort></Adresse>",
                 "Aufz146a_046? Strasse, Aufz146a_047? Hausnummer"}});
}

// --- Cash systems

// Findings with the number of their system.
std::string jeSystem(const std::vector<std::string>& angaben) {
  return befunde(pruefe(validator, mitSystemen(angaben)), "/Aufzeichnung146a/AngabenAufzeichnungssystem");
}

TEST(Aufzeichnung146a, ChecksASystem) {
  const std::string taxameter = mitInhalt(kAngaben, "Art", "4");
  const std::string wegstreckenzaehler = mitInhalt(kAngaben, "Art", "5");
  // Art 6 has a valid form but breaks a rule, while 7 already fails on the form. For Art 5, the
  // remark ÄÖ does not lift Aufz146a_067, but ÄÖ1 does. A remark with a forbidden character lifts
  // it too, as its content cannot be judged.
  const struct {
    std::string angaben;
    const char* befunde;
  } cases[] = {
      {"<Bemerkungen>alt</Bemerkungen>",
       "Aufz146a_050 Art, Aufz146a_053 Software, Aufz146a_054 SeriennummerAS, Aufz146a_055 Hersteller, "
       "Aufz146a_056 Modell, Aufz146a_063 AnschaffungAS"},
      {mitInhalt(kAngaben, "Art", "6"), "Aufz146a_069 Art"},
      {mitInhalt(kAngaben, "Art", "7"), "stringFalschesMuster Art"},
      {kAngaben + "<ArtTSE>3</ArtTSE>", ""},
      {kAngaben + "<ArtTSE>4</ArtTSE>", "Aufz146a_070 ArtTSE"},

      // In which car is it?
      {taxameter, "Aufz146a_067 Art, Aufz146a_066? Art"},
      {wegstreckenzaehler + "<Bemerkungen>ÄÖ</Bemerkungen>", "Aufz146a_067 Art, Aufz146a_066? Art"},
      {wegstreckenzaehler + "<Bemerkungen>ÄÖ1</Bemerkungen>", "Aufz146a_066? Art"},
      {wegstreckenzaehler + "<Bemerkungen>Ω</Bemerkungen>",
       "ZeichenNichtImZeichensatz Bemerkungen, Aufz146a_066? Art"},

      {kAngaben + "<InbetriebnahmeTSE>15.06.2024</InbetriebnahmeTSE>",
       "Aufz146a_057 SeriennummerTSE, Aufz146a_062 BSIID"},
      {kAngaben + "<InbetriebnahmeAS>02.01.2024</InbetriebnahmeAS>", "Aufz146a_082? InbetriebnahmeTSE"},
  };
  for (const auto& c : cases) EXPECT_EQ(kurz(mitSystemen({c.angaben})), c.befunde) << c.angaben;
}

TEST(Aufzeichnung146a, KnowsTheCertificatesUntil2025) {
  // Number and year must match together: 0362-2019 is known, 0362-2020 is not. Unknown ones are
  // reported for 2025 but no longer for 2026, so a later certificate passes without a change to
  // the list.
  const struct {
    const char* bsiid;
    const char* befunde;
  } cases[] = {{"0362-2019", ""},
               {"0620-2025", ""},
               {"0362-2020", "Aufz146a_084? BSIID"},
               {"0620-2018", "Aufz146a_084? BSIID"},
               {"0999-2025", "Aufz146a_084? BSIID"},
               {"0999-2026", ""},
               {"BSI-K-TR-0362-2019", "stringFalschesMuster BSIID"}};
  for (const auto& c : cases)
    EXPECT_EQ(kurz(mitSystemen({kAngaben + "<BSIID>" + c.bsiid + "</BSIID>"})), c.befunde) << c.bsiid;
}

// A system, bought on 02.01.2024, with other dates; "" leaves one out.
std::string zeiten(const char* nummer, const std::string& inbetriebnahme,
                   const std::string& ausserbetriebnahme) {
  std::string angaben = mitInhalt(kAngaben, "SeriennummerAS", nummer);
  // A start date for the TSE demands its certificate and serial number, and a start date for the
  // system alone draws Aufz146a_082. All of them are set together here, so that only the dates can
  // lead to findings.
  if (!inbetriebnahme.empty())
    angaben += "<InbetriebnahmeAS>" + inbetriebnahme + "</InbetriebnahmeAS><InbetriebnahmeTSE>" +
               inbetriebnahme + "</InbetriebnahmeTSE><BSIID>0362-2019</BSIID><SeriennummerTSE>" +
               std::string(64, 'f') + "</SeriennummerTSE>";
  if (!ausserbetriebnahme.empty())
    angaben += "<AusserbetriebnahmeAS>" + ausserbetriebnahme + "</AusserbetriebnahmeAS>";
  return angaben;
}

TEST(Aufzeichnung146a, ChecksWhenASystemWasInUse) {
  // The start may fall on the day of purchase, 02.01.2024, but not before it, and the end may not
  // lie before the start. An end before the purchase passes when there is no start to compare it
  // with. Today is still allowed, tomorrow is not.
  const struct {
    const char* inbetriebnahme;
    const char* ausserbetriebnahme;
    const char* befunde;
  } cases[] = {
      {"02.01.2024", "02.01.2024", ""},
      {"01.01.2024", "", "Aufz146a_024 /InbetriebnahmeAS\n"},
      {"03.01.2024", "02.01.2024", "Aufz146a_025 /AusserbetriebnahmeAS\n"},
      {"", "01.01.2024", ""},
      {"15.06.2024", "15.06.2024", ""},  // today
      {"16.06.2024", "16.06.2024",
       "Aufz146a_076 /InbetriebnahmeAS\nAufz146a_077 /AusserbetriebnahmeAS\nAufz146a_079 "
       "/InbetriebnahmeTSE\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(jeSystem({zeiten("1", c.inbetriebnahme, c.ausserbetriebnahme)}), c.befunde)
        << c.inbetriebnahme << " " << c.ausserbetriebnahme;
  EXPECT_EQ(jeSystem({mitInhalt(kAngaben, "AnschaffungAS", "16.06.2024")}), "Aufz146a_075 /AnschaffungAS\n");
}

TEST(Aufzeichnung146a, ClosedPremisesHaveNoSystemInUse) {
  const std::string systeme =
      mitSystemen({zeiten("1", "", ""), zeiten("2", "", "01.02.2024"), zeiten("3", "", "")});
  const auto geschlossen = [](const std::string& xml, const std::string& datum) {
    return kurz(davor(xml, "<AnzahlAufzeichnungssysteme>",
                      "<AusserbetriebnahmeBetrieb>" + datum + "</AusserbetriebnahmeBetrieb>"));
  };
  // The second system has its date, so only the first and the third are reported; the first shows
  // no index.
  EXPECT_EQ(geschlossen(systeme, "15.06.2024"),
            "Aufz146a_022 AusserbetriebnahmeAS, Aufz146a_022 [3]/AusserbetriebnahmeAS");
  EXPECT_EQ(geschlossen(systeme, "16.06.2024"),
            "Aufz146a_080 AusserbetriebnahmeBetrieb, Aufz146a_022 AusserbetriebnahmeAS, "
            "Aufz146a_022 [3]/AusserbetriebnahmeAS");
  // An impossible date does not close the premises, so the systems are not asked for their dates.
  EXPECT_EQ(geschlossen(systeme, "31.02.2024"), "datumFormatFalsch AusserbetriebnahmeBetrieb");
  // A system that is missing needs no date.
  EXPECT_EQ(geschlossen(kOhneSysteme, "15.06.2024"), "Aufz146a_083 Art");
}

TEST(Aufzeichnung146a, ComparesTheNumberOfSystemsWithThoseInUse) {
  const std::string drei =
      mitSystemen({zeiten("1", "", ""), zeiten("2", "", "01.02.2024"), zeiten("3", "", "")});
  const std::string keines = mitSystemen({zeiten("1", "", "01.02.2024"), zeiten("2", "", "01.02.2024")});
  const char* const falsch = "Aufz146a_026 AnzahlAufzeichnungssysteme";
  // In drei two of three systems are in use, so only 2 is right. Where the number is missing or
  // too long, or no system is given, that is reported alone, without Aufz146a_026 on top.
  const struct {
    std::string meldung;
    const char* anzahl;
    const char* befunde;
  } cases[] = {
      {drei, "2", ""},
      {drei, "3", falsch},
      {drei, "1", falsch},
      {drei, "-", "Aufz146a_021 AnzahlAufzeichnungssysteme"},
      {drei, "100000", "zahlZuLang AnzahlAufzeichnungssysteme"},
      {keines, "0", ""},
      {keines, "2", falsch},
      {mitSystemen({}), "2", "Aufz146a_083 Art"},
      // Nobody knows how many there are, or are in use.
      {mitSystemen({kAngaben, "<Art>7</Art>"}), "9", "stringFalschesMuster [2]/Art"},
      {mitInhalt(drei, "AusserbetriebnahmeAS", "31.02.2024"), "9",
       "datumFormatFalsch [2]/AusserbetriebnahmeAS"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(kurz(mitInhalt(c.meldung, "AnzahlAufzeichnungssysteme", c.anzahl)), c.befunde)
        << c.anzahl << c.meldung;
}

TEST(Aufzeichnung146a, WantsEachSystemOnce) {
  // The case of the letters counts: a1 is another serial number than A1.
  const std::string anderes = mitInhalt(kAngaben, "SeriennummerAS", "a1");
  // A missing manufacturer equals another missing one but not a given one. One with a formal error
  // takes its system out of the comparison, even against an identical system.
  const std::string ohneHersteller = mitInhalt(kAngaben, "Hersteller", "-");
  const std::string falscherHersteller = mitInhalt(kAngaben, "Hersteller", "Ω");
  EXPECT_EQ(
      jeSystem({kAngaben, anderes, kAngaben, kAngaben}),
      "Aufz146a_001 /SeriennummerAS\nAufz146a_001 [3]/SeriennummerAS\nAufz146a_001 [4]/SeriennummerAS\n");
  EXPECT_EQ(jeSystem({kAngaben, ohneHersteller}), "Aufz146a_055 [2]/Hersteller\n");
  EXPECT_EQ(jeSystem({ohneHersteller, ohneHersteller}),
            "Aufz146a_001 /SeriennummerAS\nAufz146a_001 [2]/SeriennummerAS\n"
            "Aufz146a_055 /Hersteller\nAufz146a_055 [2]/Hersteller\n");
  EXPECT_EQ(jeSystem({falscherHersteller, falscherHersteller}),
            "ZeichenNichtImZeichensatz /Hersteller\nZeichenNichtImZeichensatz [2]/Hersteller\n");
}

// In a second: nothing compares each of them with every other.
TEST(Aufzeichnung146a, ChecksAsManySystemsAsAMessageMayHold) {
  std::vector<std::string> systeme;
  // The remainder runs from 1 to 39998, then comes 0, and 40000 gives 1 again. So only the first
  // and the last system are equal, as far apart as they can be. Comparing every pair would take
  // about 800 million steps.
  for (int i = 1; i <= 40000; ++i)
    systeme.push_back(mitInhalt(kAngaben, "SeriennummerAS", std::to_string(i % 39999)));
  EXPECT_EQ(jeSystem(systeme), "Aufz146a_001 /SeriennummerAS\nAufz146a_001 [40000]/SeriennummerAS\n");
}

}  // namespace
}  // namespace ostralrules_54_0
