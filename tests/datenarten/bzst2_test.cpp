/*
 * Builds messages from a head and a list of company blocks, joined by meldung(), and compares the
 * findings with expected lines of code and path. Blocks are varied with mitInhalt(), which
 * replaces or removes content, and with dahinter(), which adds elements. The varied block mostly
 * comes second, so that the index in the path and the comparison with its own neighbours are
 * tested too. The last tests leave this pattern: they set the day of the check, read the value
 * lists from the metadata, and run a very long message. Constants made of others must stay below
 * them, as they are built in order.
 */
#include "datenarten/bzst2/bzst2.h"

#include <gtest/gtest.h>

#include <boost/any.hpp>
#include <string>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_bzst2_24::OVValidator_zolt_bzst2_24 validator;

// More elements behind the first one with this name.
std::string dahinter(std::string xml, const std::string& element, const std::string& weitere) {
  // The full closing tag is searched for, so Beteiligte does not stop at BeteiligteOrt. The
  // element must occur in xml with a closing tag, as the result of find() is used unchecked. If it
  // occurs several times, the addition goes behind the first.
  const std::string ende = "</" + element + ">";
  return xml.insert(xml.find(ende) + ende.size(), weitere);
}

// A permanent establishment has neither legal form nor capital nor participants here, which makes
// it the plain first company in many tests. It was founded on 01.03.2024, later than the dates of
// kBeteiligter, so a comparison with the wrong company would show.
const std::string kBetrieb = R"(
<AuslGesellschaftBetrieb>
  <ArtMitteilung>GruendungErwerbAuslBetriebstaette</ArtMitteilung><ArtAuslBetrieb>AuslBetrieb</ArtAuslBetrieb>
  <AllgemeineAngaben><AuslGesBArtAdresse>Betriebsstätte</AuslGesBArtAdresse></AllgemeineAngaben>
  <AuslGesBFirmennamen><AuslGesBFirmenname>Ohm Wien</AuslGesBFirmenname></AuslGesBFirmennamen>
  <WeitereAngaben>
    <AuslGesBGruendungDatum>01.03.2024</AuslGesBGruendungDatum><AuslGesBFirmenzweck>Handel</AuslGesBFirmenzweck>
  </WeitereAngaben>
</AuslGesellschaftBetrieb>)";

// Meant to follow the participant that kBeteiligung already has. Its BeteiligungDatum equals the
// founding date of that company, 01.02.2020, the earliest day that is accepted.
const std::string kBeteiligter = R"(
<Beteiligte>
  <Beteiligungsart>mittelbar</Beteiligungsart><BeteiligterIstMeldender>2</BeteiligterIstMeldender>
  <AllgemeineAngaben>
    <BeteiligteArtPerson>Firma</BeteiligteArtPerson><BeteiligteName>Ohm KG</BeteiligteName>
    <BeteiligteRechtsform>KG</BeteiligteRechtsform><BeteiligteArtAdresse>Rechtssitz</BeteiligteArtAdresse>
    <StrAdr><BeteiligteOrt>Ulm</BeteiligteOrt></StrAdr>
  </AllgemeineAngaben>
  <WeitereAngaben>
    <BeteiligteKapitalAnteil>10</BeteiligteKapitalAnteil>
    <BeteiligteBeteiligungSeit>01.02.2020</BeteiligteBeteiligungSeit>
    <BeteiligungAufgegeben>1</BeteiligungAufgegeben><BeteiligungDatum>01.02.2020</BeteiligungDatum>
  </WeitereAngaben>
</Beteiligte>)";

// Its only participant is the declarant, with a 1 in BeteiligterIstMeldender, and needs no name or
// address of its own; share and date are enough.
const std::string kBeteiligung = R"(
<AuslGesellschaftBetrieb>
  <ArtMitteilung>BeteiligungAuslKGVermPerver</ArtMitteilung>
  <AllgemeineAngaben>
    <AuslGesBRechtsform>GmbH</AuslGesBRechtsform><AuslGesBArtAdresse>Rechtssitz</AuslGesBArtAdresse>
    <Adresse><AuslAdr>
      <AuslGesBPLZ>1010</AuslGesBPLZ><AuslGesBOrt>Wien</AuslGesBOrt><AuslGesBStaat>AT</AuslGesBStaat>
    </AuslAdr></Adresse>
  </AllgemeineAngaben>
  <AuslGesBFirmennamen><AuslGesBFirmenname>Ohm GmbH</AuslGesBFirmenname></AuslGesBFirmennamen>
  <WeitereAngaben>
    <AuslGesBNominalKapital>35000.50</AuslGesBNominalKapital><AuslGesBWaehrung>EUR</AuslGesBWaehrung>
    <AuslGesBGruendungDatum>01.02.2020</AuslGesBGruendungDatum><AuslGesBFirmenzweck>Holding</AuslGesBFirmenzweck>
  </WeitereAngaben>
  <Beteiligte>
    <Beteiligungsart>unmittelbar</Beteiligungsart><BeteiligterIstMeldender>1</BeteiligterIstMeldender>
    <WeitereAngaben>
      <BeteiligteKapitalAnteil>33.33333</BeteiligteKapitalAnteil>
      <BeteiligteBeteiligungSeit>01.02.2020</BeteiligteBeteiligungSeit>
    </WeitereAngaben>
  </Beteiligte>
</AuslGesellschaftBetrieb>)";

// With a 2 in BeteiligungAnDrittstaatGes no share has to be given. A 1 demands the share and the
// day since when it is held.
const std::string kDrittstaat = R"(
<DrittstaatGesellschaft>
  <ArtDrittstaatGesellschaft>DrittstaatGesAuslPersGes</ArtDrittstaatGesellschaft>
  <AllgemeineAngaben>
    <DrittstaatGesRechtsform>LLP</DrittstaatGesRechtsform>
    <DrittstaatGesArtAdresse>Geschäftsadresse</DrittstaatGesArtAdresse>
    <DrittstaatGesFirmennamen><DrittstaatGesFirmenname>Ohm LLP</DrittstaatGesFirmenname></DrittstaatGesFirmennamen>
    <Adresse><AuslAdr>
      <DrittstaatGesOrt>Boston</DrittstaatGesOrt><DrittstaatGesStaat>US</DrittstaatGesStaat>
    </AuslAdr></Adresse>
  </AllgemeineAngaben>
  <WeitereAngaben>
    <DrittstaatGesGruendungDatum>01.02.2020</DrittstaatGesGruendungDatum>
    <DrittstaatGesFirmenzweck>Handel</DrittstaatGesFirmenzweck>
    <BeteiligungAnDrittstaatGes>2</BeteiligungAnDrittstaatGes>
  </WeitereAngaben>
</DrittstaatGesellschaft>)";

std::string meldung(const std::string& kopf, const std::string& mitteilungen) {
  // The head goes in front of Mitteilungen, both inside the inner BZSt2. The outer element has the
  // same name and carries the version.
  return "<BZSt2 version=\"24\"><BZSt2>" + kopf + "<Mitteilungen>" + mitteilungen +
         "</Mitteilungen></BZSt2></BZSt2>";
}

const std::string kPerson = R"(
<AllgemeineAngaben>
  <ArtPerson>Person</ArtPerson><Name>Weiß</Name><Geburtsdatum>05.11.1971</Geburtsdatum>
  <ArtAdresse>Wohnsitz</ArtAdresse><PGMeldung>2</PGMeldung>
  <Adresse><StrAdr><Ort>Ulm</Ort></StrAdr></Adresse>
</AllgemeineAngaben>)";

// Has one number, the IdNr, together with the Finanzamt that it requires. Tests that need other
// numbers or another person build their own head, because both are fixed in here.
const std::string kKopf = "<Finanzamt>2866</Finanzamt><Jahr>2025</Jahr><IdNr>86095742719</IdNr>" + kPerson;
// The 2 says that there are companies to report, so a list has to follow; the 1 says that there
// are none.
const std::string kErklaerung = "<KeinErwerbGruendungBeteiligung>2</KeinErwerbGruendungBeteiligung>";
// Holds each of the three kinds of company once, and the second one has two participants. Tests of
// the head use it so that the list adds no findings.
const std::string kListe =
    kErklaerung + kBetrieb + dahinter(kBeteiligung, "Beteiligte", kBeteiligter) + kDrittstaat;

std::string befunde(const std::string& xml) { return befunde(pruefe(validator, xml), "/BZSt2"); }

TEST(BZSt2, ChecksTheNumbersOfTheDeclarant) {
  EXPECT_EQ(befunde(meldung(kKopf, kListe)), "");
  // Stands for no number as well as for two, and is placed on the IdNr in both cases, even if
  // neither of the two is an IdNr.
  const std::string genauEine = "BZSt2_003 /IdNr\n";
  const std::string finanzamt = "BZSt2_085 /IdNr\n";
  // IdNr and WIdNr need a Finanzamt beside them, while a StNrFeststellung does without. A
  // Finanzamt on its own gives both findings. The wrong IdNr differs from the valid one in its
  // last digit only.
  const struct {
    const char* nummern;
    std::string befunde;
  } cases[] = {
      {"", genauEine},
      {"<Finanzamt>2866</Finanzamt>", genauEine + finanzamt},
      {"<IdNr>86095742719</IdNr>", finanzamt},
      {"<WIdNr>DE012345679-00001</WIdNr>", finanzamt},
      {"<WIdNr>DE012345679-00001</WIdNr><Finanzamt>2866</Finanzamt>", ""},
      {"<StNrFeststellung>2866081508156</StNrFeststellung>", ""},
      {"<StNrFeststellung>2866081508156</StNrFeststellung>"
       "<StNrKoerperschaftsteuer>2866081508156</StNrKoerperschaftsteuer>",
       genauEine},
      // A number with a formal error is neither given nor missing.
      {"<IdNr>86095742718</IdNr>", "ungueltigeIDNummer /IdNr\n"},
      {"<IdNr>86095742718</IdNr><Finanzamt>2866</Finanzamt>", "ungueltigeIDNummer /IdNr\n"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(befunde(meldung("<Jahr>2025</Jahr>" + std::string(c.nummern) + kPerson, kListe)), c.befunde)
        << c.nummern;
}

TEST(BZSt2, ChecksTheDeclarant) {
  // A foreign address with just town and state is complete. It is part of firma and person, so
  // that the cases are free to vary the kind of address and the legal form.
  const std::string ort =
      "<Adresse><AuslAdr><AuslOrt>Wien</AuslOrt><AuslStaat>AT</AuslStaat></AuslAdr></Adresse>";
  const std::string firma = "<ArtPerson>Firma</ArtPerson><Name>Ohm</Name>" + ort;
  const std::string person =
      "<ArtPerson>Person</ArtPerson><Name>Ohm</Name><Geburtsdatum>05.11.1971</Geburtsdatum>" + ort;
  // Kind of person, legal form and kind of address have to fit together: a Firma may not live at a
  // Wohnsitz, an Einzelfirma has no Rechtssitz but a Geschäftsadresse, and a Person has no legal
  // form. Sonstige_Rechtsform without its text gives two findings on the same field.
  const struct {
    std::string angaben;
    const char* befunde;
  } cases[] = {
      {"<Titel>Dr.</Titel>",
       "BZSt2_012 /AllgemeineAngaben/ArtAdresse\nBZSt2_009 /AllgemeineAngaben/Name\n"
       "BZSt2_008 /AllgemeineAngaben/ArtPerson\nBZSt2_018 /AllgemeineAngaben/Adresse/StrAdr/Ort\n"},
      {firma + "<ArtAdresse>Wohnsitz</ArtAdresse><Geburtsdatum>05.11.1971</Geburtsdatum>",
       "BZSt2_017 /AllgemeineAngaben/Geburtsdatum\nBZSt2_011 /AllgemeineAngaben/Rechtsform\n"
       "BZSt2_104 /AllgemeineAngaben/ArtPerson\n"},
      {firma + "<ArtAdresse>Rechtssitz</ArtAdresse><Rechtsform>Sonstige_Rechtsform</Rechtsform>",
       "BZSt2_010 /AllgemeineAngaben/SonstigeRechtsform\nBZSt2_014 /AllgemeineAngaben/SonstigeRechtsform\n"},
      {firma + "<ArtAdresse>Rechtssitz</ArtAdresse><Rechtsform>Einzelfirma</Rechtsform>"
               "<SonstigeRechtsform>Handel</SonstigeRechtsform>",
       "BZSt2_015 /AllgemeineAngaben/SonstigeRechtsform\nBZSt2_105 /AllgemeineAngaben/ArtAdresse\n"},
      {firma + "<ArtAdresse>Geschäftsadresse</ArtAdresse><Rechtsform>Einzelfirma</Rechtsform>", ""},
      {person + "<ArtAdresse>Geschäftsadresse</ArtAdresse><Rechtsform>GmbH</Rechtsform>",
       "BZSt2_098 /AllgemeineAngaben/Rechtsform\nBZSt2_103 /AllgemeineAngaben/ArtPerson\n"
       "BZSt2_106 /AllgemeineAngaben/ArtAdresse\n"},
      {mitInhalt(person, "AuslStaat", "-") + "<ArtAdresse>Wohnsitz</ArtAdresse>",
       "BZSt2_100 /AllgemeineAngaben/Adresse/AuslAdr/AuslStaat\n"},
      // A comparison with a formal error holds no more than its opposite.
      {person + "<ArtAdresse>Zelt</ArtAdresse>", "stringFalschesMuster /AllgemeineAngaben/ArtAdresse\n"},
      {person + "<ArtAdresse>Wohnsitz</ArtAdresse><SonstigeRechtsform>Ltd.</SonstigeRechtsform>"
                "<Rechtsform>Ltd.</Rechtsform>",
       "stringFalschesMuster /AllgemeineAngaben/Rechtsform\n"},
  };
  // kKopf cannot serve here, since it already contains AllgemeineAngaben.
  const std::string nummern = "<Finanzamt>2866</Finanzamt><Jahr>2025</Jahr><IdNr>86095742719</IdNr>";
  for (const auto& c : cases)
    EXPECT_EQ(befunde(meldung(nummern + "<AllgemeineAngaben>" + c.angaben + "</AllgemeineAngaben>", kListe)),
              c.befunde)
        << c.angaben;
}

// One of the participants must have a tax office, whichever company it belongs to.
TEST(BZSt2, WantsATaxOfficeWhenThePartnershipReports) {
  const std::string kopf = mitInhalt(kKopf, "PGMeldung", "1");
  // The IdNr has to come with the tax office, for an office without a number would be reported as
  // BZSt2_063.
  const std::string finanzamt =
      "<BeteiligteInlandsFA>2866</BeteiligteInlandsFA><BeteiligteIdNr>86095742719</BeteiligteIdNr>";
  // The inner call adds the tax office to the participant, the outer one puts this participant
  // into the company as its second.
  const std::string mitFinanzamt =
      dahinter(kBeteiligung, "Beteiligte", dahinter(kBeteiligter, "BeteiligungDatum", finanzamt));
  const std::string befund = "BZSt2_099 /AllgemeineAngaben/PGMeldung\n";
  // Two companies without a tax office give one finding at the head, not one for each. In the next
  // case the office is in the second company only, and that is enough. A list without
  // participants, as with kBetrieb, is not asked for one.
  EXPECT_EQ(befunde(meldung(kopf, kErklaerung + kBeteiligung + kBeteiligung)), befund);
  EXPECT_EQ(befunde(meldung(kopf, kErklaerung + kBeteiligung + mitFinanzamt)), "");
  EXPECT_EQ(befunde(meldung(kopf, kErklaerung + kBetrieb)), "");
}

TEST(BZSt2, ComparesTheDeclarationWithTheLists) {
  const std::string keine = "<KeinErwerbGruendungBeteiligung>1</KeinErwerbGruendungBeteiligung>";
  const std::string erklaerung = " /Mitteilungen/KeinErwerbGruendungBeteiligung\n";
  // The share and its date are added along with the 1, because BZSt2_077 and BZSt2_078 would
  // otherwise join the contradiction. A share of 0 counts as given.
  const std::string beteiligt =
      mitInhalt(dahinter(kDrittstaat, "BeteiligungAnDrittstaatGes",
                         "<AnteilAnDrittstaatGes>0</AnteilAnDrittstaatGes>"
                         "<AnteilAnDrittstaatGesSeit>01.02.2020</AnteilAnDrittstaatGesSeit>"),
                "BeteiligungAnDrittstaatGes", "1");
  // Without a declaration the list does not matter, and BZSt2_019 comes alone. A declaration that
  // there is nothing contradicts two companies only once. It allows companies in third countries
  // as long as the declarant has no share in them, so only the second of the two is named.
  const struct {
    std::string mitteilungen;
    std::string befunde;
  } cases[] = {
      {"", "BZSt2_019" + erklaerung},
      {kBetrieb, "BZSt2_019" + erklaerung},
      {keine, ""},
      {keine + kBetrieb + kBetrieb, "BZSt2_020" + erklaerung},
      {keine + kDrittstaat, ""},
      {keine + kDrittstaat + beteiligt,
       "BZSt2_092 /Mitteilungen/DrittstaatGesellschaft[2]/WeitereAngaben/BeteiligungAnDrittstaatGes\n"},
      {kErklaerung, "BZSt2_022" + erklaerung},
      {kErklaerung + kDrittstaat + kDrittstaat + kBetrieb, ""},
      // A company with nothing but formal errors is neither there nor missing.
      {kErklaerung + "<AuslGesellschaftBetrieb><ArtMitteilung>Kauf</ArtMitteilung></AuslGesellschaftBetrieb>",
       "stringFalschesMuster /Mitteilungen/AuslGesellschaftBetrieb/ArtMitteilung\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(befunde(meldung(kKopf, c.mitteilungen)), c.befunde) << c.mitteilungen;

  // The short form drops the index of a first element, but the text for the user must have the
  // whole path, with [1] for these and [2] for the company that contradicts.
  const RecordingErgebnis widerspruch = pruefe(validator, meldung(kKopf, keine + kDrittstaat + beteiligt));
  ASSERT_EQ(widerspruch.findings.size(), 1u);
  EXPECT_TRUE(widerspruch.findings[0].text.ends_with(
      "/DrittstaatGesellschaft[2]/WeitereAngaben[1]/BeteiligungAnDrittstaatGes[1]$')."))
      << widerspruch.findings[0].text;
}

// The company that changes is the second one.
TEST(BZSt2, ChecksEachCompany) {
  // Each call starts from the untouched kBeteiligung, so the cases do not build on each other.
  const auto mit = [](const char* element, const char* inhalt) {
    return mitInhalt(kBeteiligung, element, inhalt);
  };
  // Many rules work in both directions: capital needs a currency and a currency needs capital, and
  // a c/o address needs a name that no other kind may have. Capital with a formal error gives its
  // own finding and none about the currency. Changing only ArtMitteilung to a permanent
  // establishment gives four findings, as legal form and capital no longer fit and ArtAuslBetrieb
  // is lacking.
  const struct {
    std::string gesellschaft;
    const char* befunde;
  } cases[] = {
      {mit("ArtMitteilung", "-"), "BZSt2_021 /ArtMitteilung\n"},
      {mit("ArtMitteilung", "GruendungErwerbAuslBetriebstaette"),
       "BZSt2_027 /AllgemeineAngaben/AuslGesBRechtsform\nBZSt2_024 /ArtAuslBetrieb\n"
       "BZSt2_049 /ArtMitteilung\n"
       "BZSt2_043 /WeitereAngaben/AuslGesBNominalKapital\n"},
      {dahinter(kBeteiligung, "ArtMitteilung", "<ArtAuslBetrieb>AuslBetrieb</ArtAuslBetrieb>"),
       "BZSt2_025 /ArtAuslBetrieb\n"},
      {"<AuslGesellschaftBetrieb><ArtMitteilung>BeteiligungAuslPersGes</ArtMitteilung>"
       "</AuslGesellschaftBetrieb>",
       "BZSt2_026 /AllgemeineAngaben/AuslGesBRechtsform\nBZSt2_090 /ArtMitteilung\n"
       "BZSt2_028 /AllgemeineAngaben/AuslGesBArtAdresse\nBZSt2_039 /AuslGesBFirmennamen/AuslGesBFirmenname\n"
       "BZSt2_040 /WeitereAngaben/AuslGesBGruendungDatum\nBZSt2_041 /WeitereAngaben/AuslGesBFirmenzweck\n"
       "BZSt2_034 /AllgemeineAngaben/Adresse/AuslAdr/AuslGesBOrt\n"
       "BZSt2_037 /AllgemeineAngaben/Adresse/PostfAdr/AuslGesBPostfachOrt\n"
       "BZSt2_042 /WeitereAngaben/AuslGesBNominalKapital\n"},
      {mit("AuslGesBArtAdresse", "Betriebsstätte"), "BZSt2_107 /ArtMitteilung\n"},
      {mit("AuslGesBArtAdresse", "c/o-Adresse"), "BZSt2_030 /AllgemeineAngaben/AuslGesBCOGeberName\n"},
      {dahinter(kBeteiligung, "AuslGesBArtAdresse", "<AuslGesBCOGeberName>Ohm</AuslGesBCOGeberName>"),
       "BZSt2_029 /AllgemeineAngaben/AuslGesBCOGeberName\n"},
      {mit("AuslGesBPLZ", "-"), "BZSt2_033 /AllgemeineAngaben/Adresse/AuslAdr/AuslGesBPLZ\n"},
      {mit("Adresse", "<PostfAdr><AuslGesBPostfachOrt>Wien</AuslGesBPostfachOrt></PostfAdr>"),
       "BZSt2_038 /AllgemeineAngaben/Adresse/PostfAdr/AuslGesBPostfachStaat\n"
       "BZSt2_036 /AllgemeineAngaben/Adresse/PostfAdr/AuslGesBPostfach\n"},
      {mit("AuslGesBNominalKapital", "-"),
       "BZSt2_045 /WeitereAngaben/AuslGesBWaehrung\nBZSt2_042 /WeitereAngaben/AuslGesBNominalKapital\n"},
      {mit("AuslGesBNominalKapital", "viel"),
       "zahlHatUngueltigeZeichen /WeitereAngaben/AuslGesBNominalKapital\n"},
      {mit("AuslGesBWaehrung", "-"), "BZSt2_044 /WeitereAngaben/AuslGesBWaehrung\n"},
      {mit("AuslGesBFirmenzweck", "Sonstiges"), "BZSt2_093 /WeitereAngaben/AusGesBFirmenzweckSonstiges\n"},
      {dahinter(kBeteiligung, "AuslGesBFirmenzweck",
                "<AuslGesBInlandsFA>2866</AuslGesBInlandsFA>"
                "<AusGesBFirmenzweckSonstiges>Kunst</AusGesBFirmenzweckSonstiges>"),
       "BZSt2_046 /WeitereAngaben/AuslGesBStNrEinkommensteuer\n"
       "BZSt2_094 /WeitereAngaben/AusGesBFirmenzweckSonstiges\n"},
      {dahinter(kBeteiligung, "AuslGesBFirmenzweck",
                "<AuslGesBStNrFeststellung>2866081508156</AuslGesBStNrFeststellung>"
                "<AuslGesBStNrKoepererschaftsteuer>2866081508156</AuslGesBStNrKoepererschaftsteuer>"),
       "BZSt2_047 /WeitereAngaben/AuslGesBStNrEinkommensteuer\n"},
  };
  // kBetrieb comes first, so the company under test has the index 2, and its path is cut off up to
  // there.
  for (const auto& c : cases)
    EXPECT_EQ(befunde(pruefe(validator, meldung(kKopf, kErklaerung + kBetrieb + c.gesellschaft)),
                      "/BZSt2/Mitteilungen/AuslGesellschaftBetrieb[2]"),
              c.befunde)
        << c.gesellschaft;
}

// The participant that changes is the second one of the second company.
TEST(BZSt2, ChecksEachParticipant) {
  const auto mit = [](const char* element, const char* inhalt) {
    return mitInhalt(kBeteiligter, element, inhalt);
  };
  // The additions go behind BeteiligungDatum and so inside WeitereAngaben, where numbers and tax
  // offices belong.
  const auto dazu = [](const char* angaben) { return dahinter(kBeteiligter, "BeteiligungDatum", angaben); };
  // What is demanded depends on BeteiligterIstMeldender. With 2 the kind of person, the name and
  // the kind of address are missing; without any value nothing is demanded; with 1 there is only
  // BZSt2_097.
  const std::string nurGenannt = mit("AllgemeineAngaben", "-");
  // A BeteiligungDatum needs exactly one reason: with neither Aufgegeben nor Veraeussert, or with
  // both, BZSt2_102 follows. An IdNr goes together with a StNrEinkommensteuer but not with a
  // StNrFeststellung, and two tax numbers exclude each other. Such a conflict gives two findings,
  // one on each field for a pair of tax numbers.
  const struct {
    std::string beteiligter;
    const char* befunde;
  } cases[] = {
      {nurGenannt,
       "BZSt2_050 /AllgemeineAngaben/BeteiligteArtPerson\nBZSt2_051 /AllgemeineAngaben/BeteiligteName\n"
       "BZSt2_052 /AllgemeineAngaben/BeteiligteArtAdresse\n"},
      {mitInhalt(nurGenannt, "BeteiligterIstMeldender", "-"), ""},
      {mitInhalt(nurGenannt, "BeteiligterIstMeldender", "1"), "BZSt2_097 /BeteiligterIstMeldender\n"},
      {mit("WeitereAngaben", "-"),
       "BZSt2_060 /WeitereAngaben/BeteiligteKapitalAnteil\n"
       "BZSt2_061 /WeitereAngaben/BeteiligteBeteiligungSeit\n"},
      {mit("StrAdr", "<BeteiligteStrasse>Ring</BeteiligteStrasse>"),
       "BZSt2_054 /AllgemeineAngaben/StrAdr/BeteiligteOrt\n"},
      {dahinter(kBeteiligter, "StrAdr",
                "<AuslAdr><AuslBeteiligteHausnummer>0</AuslBeteiligteHausnummer></AuslAdr>"),
       "BZSt2_059 /AllgemeineAngaben/AuslAdr/AuslBeteiligteStaat\n"},
      {mit("BeteiligteRechtsform", "-"), "BZSt2_057 /AllgemeineAngaben/BeteiligteRechtsform\n"},
      {mit("BeteiligteArtPerson", "Person"),
       "BZSt2_058 /AllgemeineAngaben/BeteiligteRechtsform\n"
       "BZSt2_108 /AllgemeineAngaben/BeteiligteArtPerson\n"},
      {mit("BeteiligteArtAdresse", "Wohnsitz"), "BZSt2_109 /AllgemeineAngaben/BeteiligteArtPerson\n"},
      // Its own company was founded a day later, the first one only in 2024.
      {mit("BeteiligungDatum", "31.01.2020"), "BZSt2_023 /WeitereAngaben/BeteiligungDatum\n"},
      {mit("BeteiligungDatum", "-"), "BZSt2_062 /WeitereAngaben/BeteiligungDatum\n"},
      {mit("BeteiligungAufgegeben", "-"), "BZSt2_102 /WeitereAngaben/BeteiligungDatum\n"},
      {mit("BeteiligungAufgegeben", "2"), "feldJaFalsch /WeitereAngaben/BeteiligungAufgegeben\n"},
      {dazu("<BeteiligungVeraeussert>1</BeteiligungVeraeussert>"),
       "BZSt2_102 /WeitereAngaben/BeteiligungDatum\n"},
      {dazu("<BeteiligteInlandsFA>2866</BeteiligteInlandsFA>"), "BZSt2_063 /WeitereAngaben/BeteiligteIdNr\n"},
      {dazu("<BeteiligteIdNr>86095742719</BeteiligteIdNr>"
            "<BeteiligteStNrEinkommensteuer>2866081508156</BeteiligteStNrEinkommensteuer>"),
       ""},
      {dazu("<BeteiligteIdNr>86095742719</BeteiligteIdNr>"
            "<BeteiligteStNrFeststellung>2866081508156</BeteiligteStNrFeststellung>"),
       "BZSt2_064 /WeitereAngaben/BeteiligteIdNr\nBZSt2_081 /WeitereAngaben/BeteiligteStNrFeststellung\n"},
      {dazu("<BeteiligteStNrEinkommensteuer>2866081508156</BeteiligteStNrEinkommensteuer>"
            "<BeteiligteStNrKoepererschaftsteuer>2866081508156</BeteiligteStNrKoepererschaftsteuer>"),
       "BZSt2_065 /WeitereAngaben/BeteiligteStNrEinkommensteuer\n"
       "BZSt2_082 /WeitereAngaben/BeteiligteStNrKoepererschaftsteuer\n"},
  };
  // The participant is joined on behind the one in kBeteiligung, and this company behind kBetrieb,
  // which leads to index 2 on both levels of the path.
  for (const auto& c : cases)
    EXPECT_EQ(
        befunde(pruefe(validator, meldung(kKopf, kErklaerung + kBetrieb +
                                                     dahinter(kBeteiligung, "Beteiligte", c.beteiligter))),
                "/BZSt2/Mitteilungen/AuslGesellschaftBetrieb[2]/Beteiligte[2]"),
        c.befunde)
        << c.beteiligter;
}

TEST(BZSt2, ChecksEachCompanyInAThirdCountry) {
  const auto mit = [](const char* element, const char* inhalt) {
    return mitInhalt(kDrittstaat, element, inhalt);
  };
  // A company with only its kind is not asked for an address, but a post-office box alone brings
  // up town and state of the street address. The town of the seat can stand in for a missing town
  // in the address. A share of 1 without details gives two findings.
  const struct {
    std::string gesellschaft;
    const char* befunde;
  } cases[] = {
      {"<DrittstaatGesellschaft><ArtDrittstaatGesellschaft>DrittstaatGesAuslKGVermPersver"
       "</ArtDrittstaatGesellschaft></DrittstaatGesellschaft>",
       "BZSt2_066 /AllgemeineAngaben/DrittstaatGesRechtsform\n"
       "BZSt2_067 /AllgemeineAngaben/DrittstaatGesArtAdresse\n"
       "BZSt2_073 /AllgemeineAngaben/DrittstaatGesFirmennamen/DrittstaatGesFirmenname\n"
       "BZSt2_074 /WeitereAngaben/DrittstaatGesGruendungDatum\n"
       "BZSt2_075 /WeitereAngaben/DrittstaatGesFirmenzweck\n"
       "BZSt2_076 /WeitereAngaben/BeteiligungAnDrittstaatGes\n"},
      {mit("ArtDrittstaatGesellschaft", "-"), "BZSt2_101 /ArtDrittstaatGesellschaft\n"},
      {mit("DrittstaatGesArtAdresse", "c/o-Adresse"),
       "BZSt2_070 /AllgemeineAngaben/DrittstaatGesCOGeberName\n"},
      // A post-office box needs the state of a street address, too.
      {mit("Adresse",
           "<PostfAdr><DrittstaatGesPostfachOrt>Boston</DrittstaatGesPostfachOrt>"
           "<DrittstaatGesPostfachStaat>US</DrittstaatGesPostfachStaat></PostfAdr>"),
       "BZSt2_069 /AllgemeineAngaben/Adresse/AuslAdr/DrittstaatGesOrt\n"
       "BZSt2_068 /AllgemeineAngaben/Adresse/AuslAdr/DrittstaatGesStaat\n"},
      {dahinter(mit("DrittstaatGesOrt", "-"), "Adresse",
                "<SitzAuslGesB><AuslAdr><SitzDrittstaatGesStaatOrt>Boston</SitzDrittstaatGesStaatOrt>"
                "</AuslAdr></SitzAuslGesB>"),
       ""},
      {mit("BeteiligungAnDrittstaatGes", "1"),
       "BZSt2_078 /WeitereAngaben/AnteilAnDrittstaatGesSeit\n"
       "BZSt2_077 /WeitereAngaben/AnteilAnDrittstaatGes\n"},
  };
  // An unchanged kDrittstaat stands in front, so a finding placed on the first company instead of
  // the second would not match.
  for (const auto& c : cases)
    EXPECT_EQ(befunde(pruefe(validator, meldung(kKopf, kErklaerung + kDrittstaat + c.gesellschaft)),
                      "/BZSt2/Mitteilungen/DrittstaatGesellschaft[2]"),
              c.befunde)
        << c.gesellschaft;
}

TEST(BZSt2, WarnsOfMessagesBefore2023) {
  // What counts is the day of the check and not the Jahr in the message, which is 2025 in both
  // runs. The days lie on either side of the turn of the year, so the limit is tested to the day.
  const struct {
    CalendarDate tag;
    const char* befunde;
  } cases[] = {{{2022, 12, 31}, "BZSt2_091 /Jahr\n"}, {{2023, 1, 1}, ""}};
  // The message is read once and checked twice, so the two runs differ in nothing but the day.
  const Payload payload = lies(validator.getMeta(), meldung(kKopf, kListe));
  for (const auto& c : cases) {
    CheckSettings settings = einstellungen();
    // pruefe() offers no way to pass a day here, so the settings are taken from einstellungen(),
    // changed, and handed to checkAll() directly.
    settings.referenceTime = DateTime::of(c.tag);
    LoggerImpl logger;
    // New for each run, so that the finding of the first day cannot turn up in the result of the
    // second.
    RecordingErgebnis ergebnis;
    validator.checkAll(payload.daten, {}, ergebnis, settings, logger);
    EXPECT_EQ(befunde(ergebnis, "/BZSt2"), c.befunde) << c.tag.year;
  }
}

// Programs fill their lists with the texts for users.
TEST(BZSt2, HasTextsForUsersAlsoWhereTheyEqualTheValues) {
  for (const char* name : {"ArtPerson", "BeteiligteArtPerson", "ArtAdresse", "BeteiligteArtAdresse",
                           "AuslGesBArtAdresse", "AuslGesBWaehrung", "AuslGesBFirmenzweck",
                           "DrittstaatGesFirmenzweck", "Beteiligungsart", "DrittstaatGesArtIdNrStNr"}) {
    // any_cast wants the exact type: if the value were held as anything but a pointer to const
    // IMetaFeld, it would throw boost::bad_any_cast. The pointer is only read here and not
    // deleted.
    const auto* const feld = boost::any_cast<const IMetaFeld*>(
        validator.getMeta().getWertParams(KEY_MetaFeldUnique, {std::string(name)}));
    const auto listOf = [&](std::string_view key) {
      return boost::any_cast<std::vector<std::string>>(feld->getWert(key));
    };
    // Two empty lists would be equal as well, so the comparison below says something only if there
    // are values.
    EXPECT_FALSE(listOf(KEY_EnumerationWerte).empty()) << name;
    // The order counts too: the text at a position must belong to the value at the same position.
    EXPECT_EQ(listOf(KEY_EnumerationOberflaechenwerte), listOf(KEY_EnumerationWerte)) << name;
  }
}

// Many companies, of which one has many participants: the work must not grow with the product.
TEST(BZSt2, WithstandsLongLists) {
  // Comparing every company with every participant would take 400 million steps, against 40000
  // when each is visited once.
  const int viele = 20000;
  std::string gesellschaften;
  // Starts at 1 and so adds 19999 companies; kBeteiligung follows as number 20000. The
  // participants are counted the same way, behind the one it already has.
  for (int i = 1; i < viele; ++i) gesellschaften += kBetrieb;
  std::string beteiligte;
  // With BeteiligterIstMeldender left out, name and address are not demanded. That leaves
  // BZSt2_060 and BZSt2_061 for each, or 39998 findings for 19999 participants.
  for (int i = 1; i < viele; ++i)
    beteiligte += "<Beteiligte><Beteiligungsart>mittelbar</Beteiligungsart></Beteiligte>";
  const RecordingErgebnis ergebnis =
      pruefe(validator,
             meldung(kKopf, kErklaerung + gesellschaften + dahinter(kBeteiligung, "Beteiligte", beteiligte)));
  // Every one of them lacks its share and its date.
  ASSERT_EQ(ergebnis.findings.size(), 2u * (viele - 1));
  // The last finding must belong to the last participant of the last company, so the indexes are
  // still right at the far end. The ASSERT_EQ above has made sure that back() has an element to
  // return.
  EXPECT_EQ(feldText(ergebnis.findings.back().identifier),
            "/BZSt2/Mitteilungen/AuslGesellschaftBetrieb[20000]/Beteiligte[20000]/WeitereAngaben/"
            "BeteiligteBeteiligungSeit");
}

}  // namespace
}  // namespace ostralrules_54_0
