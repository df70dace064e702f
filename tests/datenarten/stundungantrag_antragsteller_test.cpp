// Who applies for a deferral, why, and in what economic situation.
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "datenarten/stundungantrag/stundungantrag.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

// Checks what the validator says about applicant, spouse, address, reasons, refunds and economic
// situation. Most tests start from one complete application that draws no findings, change a few
// elements through meldung(), and let pruefeFaelle() compare the findings with the expected text.
// The refund test brings its own small application, and the last test builds single entries from a
// table through befundeOhne(). The tests share only constants, so they can run in any order. A
// change to the base application shifts the expected findings of many cases at once.
const zolt_stundungantrag_1::OVValidator_zolt_stundungantrag_1 validator;

// Same address as the one written out for the taxpayer in kAntrag, so a case that puts it back
// changes nothing about the address itself.
const std::string kStrAdr =
    "<StrAdr><Str>Am Wall</Str><HausNr>1</HausNr><Plz>01067</Plz><Ort>Dresden</Ort></StrAdr>";
// The other kind of address. Next to kStrAdr it makes a second address, which the rules on Adr and
// AdrAbw report.
const std::string kPostfAdr =
    "<PostfAdr><Postfach>4711</Postfach><Plz>01067</Plz><Ort>Dresden</Ort></PostfAdr>";
// Repeats the content of Ehegatte in kAntrag. A change replaces the whole content of an element,
// so a case that only wants to add an address to the spouse has to supply these fields again.
const std::string kEhegatte = "<IdNr>86095742719</IdNr><GebDa>01.02.1971</GebDa><Name>Sommerfeld</Name>";

// Together with kVerhaeltnisse this must draw no findings: the cases name only what their own
// change causes. StgArt is 2, which goes with Erlaeuterungen in SonstAng; cases for StgArt 3 have
// to exchange SonstAng as well.
const std::string kAntrag = R"(<Stundung>
  <StundArt><StgArt>2</StgArt></StundArt>
  <Ordnungsbegriff><Steuernummer>2645034815071</Steuernummer></Ordnungsbegriff>
  <Steuerpflichtiger>
    <SteuerpflichtigerTyp>NatPerson</SteuerpflichtigerTyp>
    <IdNr>86095742719</IdNr><GebDa>01.02.1970</GebDa><Name>Sommerfeld</Name>
    <Adr><StrAdr><Str>Am Wall</Str><HausNr>1</HausNr><Plz>01067</Plz><Ort>Dresden</Ort></StrAdr></Adr>
  </Steuerpflichtiger>
  <Ehegatte><IdNr>86095742719</IdNr><GebDa>01.02.1971</GebDa><Name>Sommerfeld</Name></Ehegatte>
  <AbwAbs>
    <Name>Beratung Ost</Name>
    <AdrAbw><PostfAdr><Postfach>4711</Postfach><Plz>01067</Plz><Ort>Dresden</Ort></PostfAdr></AdrAbw>
  </AbwAbs>
  <ZuStdAbg><PersSt><ErbSchenk>
    <AbgabeArt>3000000</AbgabeArt><Stichtag>01.02.2023</Stichtag><ZuStundenderBetrag>100.00</ZuStundenderBetrag>
  </ErbSchenk></PersSt></ZuStdAbg>
  <SonstAng><Erlaeuterungen>Kurzarbeit</Erlaeuterungen></SonstAng>
</Stundung>)";

// The sums have to fit the entries: person 1 has 1500 + 500 = 2000 in and 900 out, person 2 has
// 700 in and neither expenses nor a sum of them. Kredite and VerwBel each give a reason instead of
// details; the cases swap one for the other.
const std::string kVerhaeltnisse = R"(<WirtschaftlicheVerh>
  <Allg><AllgFr>
    <Ursachen>Kurzarbeit</Ursachen><Zahlungen>100 im Monat</Zahlungen>
  </AllgFr></Allg>
  <EinkVerm>
    <EinAus>
      <Person>1</Person>
      <Einnahmen><Bez>Lohn</Bez><Ein>1500</Ein></Einnahmen>
      <Einnahmen><Bez>Miete</Bez><Ein>500</Ein></Einnahmen>
      <Sum><SummeEin>2000</SummeEin></Sum>
      <Ausgaben><Bez>Miete</Bez><Aus>900</Aus></Ausgaben>
      <Summe><SummeAus>900</SummeAus></Summe>
    </EinAus>
    <EinAus>
      <Person>2</Person>
      <Einnahmen><Bez>Rente</Bez><Ein>700</Ein></Einnahmen>
      <Sum><SummeEin>700</SummeEin></Sum>
    </EinAus>
    <VermSchul><Verm>
      <Bar><Eigentuemer>3</Eigentuemer><Bargeld>200</Bargeld></Bar>
    </Verm></VermSchul>
  </EinkVerm>
  <Verbesserung>
    <Kredite><Grund>Keine Sicherheiten</Grund></Kredite>
    <VerwBel><Gruende>Kein Vermögen</Gruende></VerwBel>
    <Eid><EidVers>nein</EidVers></Eid>
    <Aender><Vollst>1</Vollst></Aender>
  </Verbesserung>
</WirtschaftlicheVerh>)";

struct Aenderung {
  const char* element;  // see mitInhalt()
  // The new content without the tags of the element itself. The cases write "-" to take the
  // element out altogether.
  std::string inhalt;
};

// One row of a table: the changes to the base application and what is then found. An empty list of
// changes tests the base application itself.
struct Fall {
  std::vector<Aenderung> aenderungen;
  // One finding per line, each ending in a line break, in the order in which they are reported.
  // The texts are compared as a whole, so an additional finding or another order fails the case.
  const char* befunde;
};

// Changes are applied one after the other, each to the result of the one before. A later change
// therefore sees elements that an earlier one has put in and no longer finds those it has removed.
std::string meldung(const std::vector<Aenderung>& aenderungen) {
  std::string xml = "<StundungAntrag>" + kAntrag + kVerhaeltnisse + "</StundungAntrag>";
  for (const auto& [element, inhalt] : aenderungen) xml = mitInhalt(xml, element, inhalt);
  return xml;
}

// teil is the path that the expected texts leave out. Findings elsewhere are not dropped but show
// their full path, such as /Stundung/StundArt/StgArt in a table for /WirtschaftlicheVerh/.
void pruefeFaelle(const char* teil, const std::vector<Fall>& faelle) {
  for (const Fall& fall : faelle) {
    const std::string xml = meldung(fall.aenderungen);
    // The changed XML is printed on failure, since the rows have no names. EXPECT_EQ lets the
    // remaining rows run after one has failed.
    EXPECT_EQ(befunde(pruefe(validator, xml), teil), fall.befunde) << xml;
  }
}

// The taxpayer needs exactly one address: none and two both draw Stund_007, and none draws
// Stund_000 as well. AbwAbs behaves alike with Stund_014 and, if the address is missing, Stund_013
// at its name. For the spouse only two addresses are wrong. The finding sits at StrAdr/Str even
// where no StrAdr is present.
TEST(StundungAntragAntragsteller, HaveOneAddressEach) {
  const std::string zwei = kStrAdr + kPostfAdr;
  pruefeFaelle(
      "/Stundung/",
      {
          {{}, ""},
          {{{"Steuerpflichtiger/Adr", "-"}},
           "Stund_000 Steuerpflichtiger/Adr/StrAdr/Str\n"
           "Stund_007 Steuerpflichtiger/Adr/StrAdr/Str\n"},
          {{{"Steuerpflichtiger/Adr", zwei}}, "Stund_007 Steuerpflichtiger/Adr/StrAdr/Str\n"},
          // With nothing but a formal error an address is neither there nor missing.
          {{{"Steuerpflichtiger/Adr", "<StrAdr><Plz>x</Plz></StrAdr>"}},
           "stringFalschesMuster Steuerpflichtiger/Adr/StrAdr/Plz\n"},
          {{{"Steuerpflichtiger/Adr", kStrAdr + "<PostfAdr><Plz>x</Plz></PostfAdr>"}},
           "stringFalschesMuster Steuerpflichtiger/Adr/PostfAdr/Plz\n"},
          // That of the spouse can be left out.
          {{{"Ehegatte", kEhegatte + "<Adr>" + kStrAdr + "</Adr>"}}, ""},
          {{{"Ehegatte", kEhegatte + "<Adr>" + zwei + "</Adr>"}}, "Stund_010 Ehegatte/Adr/StrAdr/Str\n"},
          {{{"AbwAbs/AdrAbw", "-"}},
           "Stund_014 AbwAbs/AdrAbw/StrAdr/Str\n"
           "Stund_013 AbwAbs/Name\n"},
          {{{"AbwAbs/AdrAbw", zwei}}, "Stund_014 AbwAbs/AdrAbw/StrAdr/Str\n"},
          {{{"AbwAbs/AdrAbw", "<GrKdAdr><Plz>01067</Plz></GrKdAdr>"}},
           "Stund_317 AbwAbs/AdrAbw/GrKdAdr/Ort\n"},
      });
}

// A natural person needs a date of birth, and so does the spouse. With NichtNatPerson, personal
// details draw Stund_004 and a spouse draws Stund_008; the row that clears both has to remove
// IdNr, GebDa and Ehegatte together. The last row shows that a title alone is enough for
// Stund_004. All of these are reported at SteuerpflichtigerTyp, not at the field that is missing
// or too many.
TEST(StundungAntragAntragsteller, ArePersonsOrNot) {
  pruefeFaelle("/Stundung/Steuerpflichtiger/",
               {
                   {{{"SteuerpflichtigerTyp", "-"}}, "Stund_003 SteuerpflichtigerTyp\n"},
                   {{{"Steuerpflichtiger/GebDa", "-"}}, "Stund_005 SteuerpflichtigerTyp\n"},
                   {{{"Ehegatte/GebDa", "-"}}, "Stund_009 SteuerpflichtigerTyp\n"},
                   {{{"SteuerpflichtigerTyp", "NichtNatPerson"}},
                    "Stund_004 SteuerpflichtigerTyp\n"
                    "Stund_008 SteuerpflichtigerTyp\n"},
                   {{{"SteuerpflichtigerTyp", "NichtNatPerson"},
                     {"Steuerpflichtiger/IdNr", "-"},
                     {"Steuerpflichtiger/GebDa", "-"},
                     {"Ehegatte", "-"}},
                    ""},
                   {{{"Steuerpflichtiger",
                      "<SteuerpflichtigerTyp>NichtNatPerson</SteuerpflichtigerTyp><Name>Sommerfeld</Name>"
                      "<Titel>Dr.</Titel><Adr>" +
                          kStrAdr + "</Adr>"},
                     {"Ehegatte", "-"}},
                    "Stund_004 SteuerpflichtigerTyp\n"},
               });
}

// StgArt decides which reason is due. With 2, Erlaeuterungen must be there and GesGrundlage must
// not, so exchanging one for the other draws two findings. With 3, GesGrundlage is required, and
// UmsatzSt or KoerperschaftSt among the deferred taxes draws Stund_220.
TEST(StundungAntragAntragsteller, GiveTheReasonsForTheirKindOfDeferral) {
  // As new content of SonstAng this also removes the Erlaeuterungen of the base application.
  const std::string grundlage = "<GesGrundlage>§ 222 AO</GesGrundlage>";
  // Takes the place of the whole content of ZuStdAbg, so the ErbSchenk entry is gone and only this
  // tax can cause the finding.
  const std::string umsatzsteuer =
      "<BetriebSt><UmsatzSt><AbgabeArt>2900000</AbgabeArt><Jahr>2023</Jahr><Zeitraum>00</Zeitraum>"
      "<ZuStundenderBetrag>100.00</ZuStundenderBetrag></UmsatzSt></BetriebSt>";
  // Its own row beside umsatzsteuer, because a rule that looked at just one of the two taxes would
  // otherwise go unnoticed.
  const std::string koerperschaftsteuer =
      "<BetriebSt><KoerperschaftSt><AbgabeArt>2500000</AbgabeArt><Jahr>2023</Jahr><Zeitraum>00</Zeitraum>"
      "<ZuStundenderBetrag>100.00</ZuStundenderBetrag></KoerperschaftSt></BetriebSt>";
  pruefeFaelle("/Stundung/",
               {
                   {{{"SonstAng", grundlage}},
                    "Stund_073 SonstAng/GesGrundlage\n"
                    "Stund_074 SonstAng/Erlaeuterungen\n"},
                   {{{"StgArt", "3"}}, "Stund_072 SonstAng/GesGrundlage\n"},
                   {{{"StgArt", "3"}, {"SonstAng", grundlage}}, ""},
                   {{{"StgArt", "3"}, {"SonstAng", grundlage}, {"ZuStdAbg", umsatzsteuer}},
                    "Stund_220 StundArt/StgArt\n"},
                   {{{"StgArt", "3"}, {"SonstAng", grundlage}, {"ZuStdAbg", koerperschaftsteuer}},
                    "Stund_220 StundArt/StgArt\n"},
                   // Neither a missing kind nor one with a formal error is another than 3.
                   {{{"StundArt", "-"}, {"SonstAng", grundlage}}, "Stund_001 StundArt/StgArt\n"},
                   {{{"StgArt", "7"}, {"SonstAng", grundlage}}, "stringFalschesMuster StundArt/StgArt\n"},
               });
}

TEST(StundungAntragAntragsteller, OfferRefundsThatCoverWhatIsDeferred) {
  // Every kind of tax counts on both sides.
  const std::string antrag = R"(<StundungAntrag><Stundung>
    <StundArt><StgArt>1</StgArt></StundArt>
    <ZuStdAbg>
      <PersSt>
        <EinkommenSt><ZuStundenderBetrag>5.10</ZuStundenderBetrag></EinkommenSt>
        <ErbSchenk><ZuStundenderBetrag>6.20</ZuStundenderBetrag></ErbSchenk>
        <Uebrige><ZuStundenderBetrag>7.00</ZuStundenderBetrag></Uebrige>
      </PersSt>
      <BetriebSt>
        <UmsatzSt><ZuStundenderBetrag>9.00</ZuStundenderBetrag></UmsatzSt>
        <KoerperschaftSt><ZuStundenderBetrag>13.00</ZuStundenderBetrag></KoerperschaftSt>
        <Uebrige><ZuStundenderBetrag>20.00</ZuStundenderBetrag></Uebrige>
      </BetriebSt>
    </ZuStdAbg>
    <ErstattungsAnsp><AbgabeArtErst>
      <EinkommenSt><ErwErstattung>20.30</ErwErstattung></EinkommenSt>
      <UmsatzSt><ErwErstattung>10.00</ErwErstattung></UmsatzSt>
    </AbgabeArtErst></ErstattungsAnsp>
    <ErstattungsAnsp><AbgabeArtErst>
      <KoerperschaftSt><ErwErstattung>11.00</ErwErstattung></KoerperschaftSt>
      <ErbSchenk><ErwErstattung>12.00</ErwErstattung></ErbSchenk>
      <Uebrige><ErwErstattung>7.00</ErwErstattung></Uebrige>
    </AbgabeArtErst></ErstattungsAnsp>
  </Stundung></StundungAntrag>)";
  // The deferred amounts are 5.10 + 6.20 + 7.00 + 9.00 + 13.00 + 20.00 = 60.30, and the refunds
  // 20.30 + 10.00 + 11.00 + 12.00 + 7.00 = 60.30, spread over two ErstattungsAnsp. With 10.00 they
  // are just equal, which is enough; 9.99 leaves 60.29, one cent short. The malformed 1,00 gives
  // no sum to compare, so Stund_087 stays silent. Leaving any one tax out of either sum would
  // upset these results.
  const struct {
    const char* erstattung;
    bool reichtNicht;
  } faelle[] = {{"10.00", false}, {"9.99", true}, {"1,00", false}};
  for (const auto& fall : faelle) {
    // The path leaves out AbgabeArtErst, which lies between ErstattungsAnsp and UmsatzSt.
    const std::string text = befunde(
        pruefe(validator, mitInhalt(antrag, "ErstattungsAnsp/UmsatzSt/ErwErstattung", fall.erstattung)));
    // Looks for this one finding instead of comparing the whole text, because this application
    // lacks the taxpayer and much else that other rules ask for.
    EXPECT_EQ(text.find("Stund_087 /Stundung/StundArt/StgArt\n") != std::string::npos, fall.reichtNicht)
        << fall.erstattung;
  }
}

// StgArt 2 requires the section on the economic situation, StgArt 3 does not. Kredite and VerwBel
// each take either a reason or details: neither draws Stund_527 or Stund_529, and both together
// draw Stund_528 for Kredite. Stund_531 and Stund_532 appear when Verbesserung is missing from an
// existing WirtschaftlicheVerh, but not when the whole section is missing.
TEST(StundungAntragAntragsteller, DescribeTheirSituation) {
  // A complete entry: if one of its three fields were missing, Stund_526 would join the expected
  // findings.
  const std::string kredit =
      "<KreditAng><Institut>Bank</Institut><KreditDatum>01.02.2023</KreditDatum><Rahmen>500</Rahmen>"
      "</KreditAng>";
  const std::vector<Fall> faelle = {
      {{{"WirtschaftlicheVerh", "-"}},
       "Stund_500 /Stundung/StundArt/StgArt\n"
       "Stund_527 Verbesserung/Kredite/Grund\n"
       "Stund_529 Verbesserung/VerwBel/Gruende\n"},
      {{{"WirtschaftlicheVerh", "-"}, {"StgArt", "3"}, {"SonstAng", "<GesGrundlage>§ 222 AO</GesGrundlage>"}},
       ""},
      {{{"Verbesserung", "-"}},
       "Stund_500 /Stundung/StundArt/StgArt\n"
       "Stund_527 Verbesserung/Kredite/Grund\n"
       "Stund_529 Verbesserung/VerwBel/Gruende\n"
       "Stund_531 Verbesserung/Eid/EidVers\n"
       "Stund_532 Verbesserung/Aender/Vollst\n"},
      // With nothing but a formal error the section is neither there nor missing.
      {{{"Verbesserung", "<Eid><EidVers/></Eid>"}},
       "feldLeer Verbesserung/Eid/EidVers\n"
       "Stund_527 Verbesserung/Kredite/Grund\n"
       "Stund_529 Verbesserung/VerwBel/Gruende\n"
       "Stund_532 Verbesserung/Aender/Vollst\n"},
      {{{"AllgFr", "<Sicherheiten><Art>Haus</Art></Sicherheiten>"}},
       "Stund_505 Allg/AllgFr/Ursachen\n"
       "Stund_506 Allg/AllgFr/Zahlungen\n"},
      {{{"Kredite", kredit}}, ""},
      {{{"VerwBel", "<VerwBelVerm><VerwVerm>Haus</VerwVerm><Hoehe>Im Mai</Hoehe></VerwBelVerm>"}}, ""},
      {{{"Kredite", "<Grund>Keine Sicherheiten</Grund>" + kredit}}, "Stund_528 Verbesserung/Kredite/Grund\n"},
  };
  pruefeFaelle("/WirtschaftlicheVerh/", faelle);
}

// Income from a business without a BetAng in the application draws Stund_533, once for both
// entries and at StgArt.
TEST(StundungAntragAntragsteller, SayWhoseBusinessTheyLiveOn) {
  // The second entry, that of owner 2, has no Einkart. This is reported as BetrEink[2] only while
  // the application has a spouse; the second row removes Ehegatte and Stund_508 goes with it.
  const std::string einkuenfte =
      "<BetrEink><Einkart>1</Einkart><Inhaber>1</Inhaber></BetrEink>"
      "<BetrEink><Inhaber>2</Inhaber></BetrEink>";
  const std::vector<Fall> faelle = {
      {{{"EinkVerm", einkuenfte}},
       "Stund_533 /Stundung/StundArt/StgArt\n"
       "Stund_508 EinkVerm/BetrEink[2]/Einkart\n"},
      {{{"EinkVerm", einkuenfte}, {"Ehegatte", "-"}}, "Stund_533 /Stundung/StundArt/StgArt\n"},
  };
  pruefeFaelle("/WirtschaftlicheVerh/", faelle);
}

// Each EinAus is added up by itself. Without the 1500 the entries give 500 against a stated 2000,
// so the sum is wrong too, whereas a malformed amount keeps the rule on the sum quiet. In the last
// row there are no entries: the stated 0 equals their sum and draws only Stund_595, but the stated
// 5 for expenses also draws Stund_593. An assigned income without Hoehe draws Stund_513 and not
// Stund_512, although Bez is missing as well.
TEST(StundungAntragAntragsteller, AddUpIncomeAndExpensesOfEachPerson) {
  pruefeFaelle(
      "/WirtschaftlicheVerh/EinkVerm/EinAus/",
      {
          {{{"SummeEin", "2700"}}, "Stund_592 Sum/SummeEin\n"},  // with the income of the other person
          {{{"Sum", "-"}}, "Stund_594 Sum/SummeEin\n"},
          {{{"Einnahmen/Ein", "-"}},
           "Stund_512 Einnahmen/Bez\n"
           "Stund_592 Sum/SummeEin\n"},
          {{{"Einnahmen/Ein", "x"}}, "zahlHatUngueltigeZeichen Einnahmen/Ein\n"},
          {{{"Einnahmen", "<Ein>1500</Ein><Abgetret>1</Abgetret>"}}, "Stund_513 Einnahmen/Hoehe\n"},
          {{{"EinAus", "<Sum><SummeEin>0</SummeEin></Sum><Summe><SummeAus>5</SummeAus></Summe>"}},
           "Stund_511 Person\n"
           "Stund_595 Sum/SummeEin\n"
           "Stund_597 Summe/SummeAus\n"
           "Stund_593 Summe/SummeAus\n"},
      });
}

// Assigned assets call for proof. Without attachments the hint Stund_114 is given; one attachment
// silences it.
TEST(StundungAntragAntragsteller, ProveWhatTheyHaveAssigned) {
  // Goes behind the closing tag of StundungAntrag, not into it. The attachment draws a hint of its
  // own, Anhaenge_9, which is therefore the expected text of the second check.
  const std::string anhaenge = R"(<Anhaenge version="3">
    <Rueckmeldung><RueckmeldungGewuenscht>true</RueckmeldungGewuenscht></Rueckmeldung>
    <Anhang>
      <Dateibezeichnung>Abtretungsanzeige</Dateibezeichnung>
      <Dateityp>application/pdf</Dateityp><Dateiinhalt>JVBERi0=</Dateiinhalt>
    </Anhang>
  </Anhaenge>)";
  // The list holds character pointers; taking each as std::string is what allows "<" + art below.
  for (const std::string art : {"Grundverm", "Bar", "Bank", "Digital", "Wertpap", "Ford", "Bauspar", "Vers",
                                "Beteil", "SonstVermW"}) {
    // Left open on purpose: the closing tag follows where it is used, once directly and once after
    // Abtret.
    const std::string eintrag = "<" + art + "><Eigentuemer>1</Eigentuemer>";
    // Only the second of two entries is assigned, so a rule that looked at the first alone would
    // miss it.
    const std::string xml = meldung(
        {{"Verm", eintrag + "</" + art + ">" + eintrag + "<Abtret>An die Bank</Abtret></" + art + ">"}});
    // Restricted to hints, because the entries lack most of their fields and would draw errors as
    // well. The hint is placed at Bar/Abtret whichever kind of asset is assigned.
    EXPECT_EQ(befunde(pruefe(validator, xml, Regelart::hinweise)),
              "Stund_114? /WirtschaftlicheVerh/EinkVerm/VermSchul/Verm/Bar/Abtret\n")
        << art;
    EXPECT_EQ(befunde(pruefe(validator, xml + anhaenge, Regelart::hinweise)),
              "Anhaenge_9? /Anhaenge/Anhaenge/Anhang/Dateibezeichnung\n");
  }
}

// One kind of entry and the rule that wants it complete. The first of the angaben has a second
// role: the rule reports there, whichever field is missing.
struct Eintrag {
  const char* regel;
  // Path below WirtschaftlicheVerh, without a slash at either end; befundeOhne() adds the leading
  // one that its loop relies on.
  std::string gruppe;
  std::vector<std::string> angaben;  // "Feld" or "Feld Wert"
};

// What the rules on entries say of one that lacks a field.
std::string befundeOhne(const Eintrag& eintrag, const std::string& fehlt) {
  std::string xml;
  for (const std::string& angabe : eintrag.angaben) {
    // Without a space find() gives npos and substr() returns the whole text, so feld equals angabe
    // and the value becomes "1". "Art D" becomes Art with the value D.
    const std::string feld = angabe.substr(0, angabe.find(' '));
    const std::string wert = feld == angabe ? "1" : angabe.substr(feld.size() + 1);
    // Compares the whole text including the value, so fehlt must be passed exactly as it stands in
    // angaben. An empty fehlt matches none of them and leaves the entry complete.
    if (angabe != fehlt) xml += "<" + feld + ">" + wert + "</" + feld + ">";
  }
  std::string gruppe = "/WirtschaftlicheVerh/" + eintrag.gruppe;
  // Wraps from the inside out: for Verbesserung/Kredite/KreditAng first KreditAng, then Kredite,
  // Verbesserung and WirtschaftlicheVerh. The leading slash ends the loop, since the last round
  // finds it at 0. Without it rfind() would return npos and the loop would not stop there.
  for (std::size_t ende = gruppe.size(); ende > 0;) {
    const std::size_t anfang = gruppe.rfind('/', ende - 1);
    const std::string name = gruppe.substr(anfang + 1, ende - anfang - 1);
    xml = "<" + name + ">" + xml + "</" + name + ">";
    ende = anfang;
  }
  // Key and remaining path are joined without any separator, as in Stund_512/Bez, so a second
  // finding on the entry makes the comparison fail.
  std::string text;
  // The document holds nothing but this entry, so findings outside the group are expected and
  // skipped. The range-for keeps the returned object alive because findings is a direct member of
  // it.
  for (const auto& finding : pruefe(validator, "<StundungAntrag>" + xml + "</StundungAntrag>").findings)
    if (finding.identifier.getName().starts_with(gruppe + "/"))
      text += finding.fehlerSchluessel + finding.identifier.getName().substr(gruppe.size());
  return text;
}

// Takes each field away in turn and expects exactly the one rule of the table, reported at the
// first field even if that is the one missing.
TEST(StundungAntragAntragsteller, CompleteWhatTheyBegin) {
  const std::string iban = "IBAN DE02120300000000202051";
  const Eintrag eintraege[] = {
      {"Stund_507", "Allg/AllgFr/Rueckstaende", {"Glaeubiger", "Art", "Hoehe", "ArtVerein"}},
      {"Stund_509", "EinkVerm/Vermoegensueber/VermGeg", {"Geg", "Zeitpunkt", "Erwerber", "GegGegenlei"}},
      {"Stund_510", "EinkVerm/Vermoegensueber/Leistungen", {"Leistung", "Zeitpunkt", "Empf"}},
      {"Stund_512", "EinkVerm/EinAus/Einnahmen", {"Bez", "Ein"}},
      {"Stund_514", "EinkVerm/EinAus/Ausgaben", {"Bez", "Aus"}},
      {"Stund_515",
       "EinkVerm/VermSchul/Verm/Grundverm",
       {"Eigentuemer", "Bez", "Lage", "Wert", "Bel", "Til"}},
      {"Stund_516", "EinkVerm/VermSchul/Verm/Bar", {"Eigentuemer", "Bargeld"}},
      {"Stund_517", "EinkVerm/VermSchul/Verm/Bank", {"Eigentuemer", "Institut", iban, "Guth"}},
      {"Stund_518", "EinkVerm/VermSchul/Verm/Digital", {"Eigentuemer", "Bez", "Wert"}},
      {"Stund_519", "EinkVerm/VermSchul/Verm/Wertpap", {"Eigentuemer", "Bez", "Wert"}},
      {"Stund_520", "EinkVerm/VermSchul/Verm/Ford", {"Eigentuemer", "Bez", "Schuldner", "Wert"}},
      {"Stund_521", "EinkVerm/VermSchul/Verm/Bauspar", {"Eigentuemer", "Kasse", iban, "Wert"}},
      {"Stund_522",
       "EinkVerm/VermSchul/Verm/Vers",
       {"Eigentuemer", "BezVers", "NameVersGes", "VertrNr", "Wert"}},
      {"Stund_523", "EinkVerm/VermSchul/Verm/Beteil", {"Eigentuemer", "BezBet", "AdrBet", "AntBet", "Wert"}},
      {"Stund_524", "EinkVerm/VermSchul/Verm/SonstVermW", {"Eigentuemer", "BezSonstVerm", "Wert"}},
      {"Stund_525",
       "EinkVerm/VermSchul/Schul",
       {"Schuldner", "Art D", "Faelligkeit k", "Bez", "Rest", "Zins", "Tilgung"}},
      {"Stund_526", "Verbesserung/Kredite/KreditAng", {"Institut", "KreditDatum 01.02.2023", "Rahmen"}},
      {"Stund_530", "Verbesserung/VerwBel/VerwBelVerm", {"VerwVerm", "Hoehe"}},
  };
  for (const Eintrag& eintrag : eintraege) {
    // The complete entry must be clean first; otherwise a finding below could come from a bad
    // value and not from the missing field.
    EXPECT_EQ(befundeOhne(eintrag, ""), "") << eintrag.gruppe;
    for (const std::string& angabe : eintrag.angaben)
      EXPECT_EQ(befundeOhne(eintrag, angabe), eintrag.regel + ("/" + eintrag.angaben.front())) << angabe;
  }
}

}  // namespace
}  // namespace ostralrules_54_0
