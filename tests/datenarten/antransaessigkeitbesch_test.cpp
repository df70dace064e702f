/*
 * Runs one validator over complete documents and compares the findings in short form, or with
 * their paths where the place matters. antrag() sets personal data and income rows into a fixed
 * frame, and kAntrag, built that way, gives no finding. pruefeFaelle() changes one element of it,
 * while the tests on persons and rows call antrag() with parts of their own. The string constants
 * are built from one another at start-up, so each must stay below those it uses. A rule that
 * recurs in the cases is that unreadable content counts neither as given nor as missing.
 */
#include "datenarten/antransaessigkeitbesch/antransaessigkeitbesch.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_antransaessigkeitbesch_1::OVValidator_zolt_antransaessigkeitbesch_1 validator;

// The two kinds of address differ in their fields, Plz here and AuslPlz with StaatId abroad, and
// in what an Ort may hold: the digit in "Bruxelles 1" passes, while "Marburg 1" is rejected at
// home.
const std::string kInlandsadresse = "<Str>Am Wall</Str><HausNr>1</HausNr><Plz>35037</Plz><Ort>Marburg</Ort>";
const std::string kAuslandsadresse =
    "<Str>Rue Haute</Str><HausNr>4</HausNr><AuslPlz>1000</AuslPlz><Ort>Bruxelles 1</Ort>"
    "<StaatId>Belgien</StaatId>";
// Serves as debtor, as applicant and as partnership. The last two also want a W_IdNr, which the
// tests put in front.
const std::string kFirma = "<AnredeId>5</AnredeId><Firmenname>Ohm</Firmenname>";
const std::string kSchuldner =
    "<Schuldner>" + kFirma + "<Adresse>" + kAuslandsadresse + "</Adresse></Schuldner>";

const std::string kPerson = R"(<NatPers>
  <IdNr>26876041350</IdNr><AnredeId>2</AnredeId><Vorname>Ines</Vorname><Name>Ohm</Name>
  <GebDat>23.07.1985</GebDat>
</NatPers>)";

// Income other than a depot: it has a day, a debtor and no Depot element.
const std::string kZeile = R"(<Detailaufstellung>
  <Vermoegensart>Privatvermoegen</Vermoegensart><Einkunftsart>Zinsen</Einkunftsart>
  <Zuflusszeitpunkt>01.02.2024</Zuflusszeitpunkt>)" +
                           kSchuldner + "</Detailaufstellung>";

// The StNr begins with 2645, the Bundesfinanzamtsnummer above it; the two have to agree. The 2 in
// WohnstaetteAusl stands for no home abroad, so no address is asked for.
std::string antrag(const std::string& personen, const std::string& einkuenfte) {
  return R"(<AntrAnsaessigkeitBesch version="1"><AntrAnsaessigkeitBesch>
  <Vertragsstaat>KO</Vertragsstaat><Bundesfinanzamtsnummer>2645</Bundesfinanzamtsnummer>
  <SpracheAnsaessigkeitsBes>1</SpracheAnsaessigkeitsBes>
  <Person>
    <StNr>2645034815071</StNr><Inlandsadresse>)" +
         kInlandsadresse + R"(</Inlandsadresse>
    <WohnstaetteAusl><AuslStaendigeWohnstaette>2</AuslStaendigeWohnstaette></WohnstaetteAusl>)" +
         personen + "</Person><Einkuenfte>" + einkuenfte +
         "</Einkuenfte></AntrAnsaessigkeitBesch></AntrAnsaessigkeitBesch>";
}
const std::string kAntrag = antrag(kPerson, kZeile);

std::string kurz(const std::string& xml) { return kurzbefunde(pruefe(validator, xml)); }

struct Fall {
  const char* element;
  std::string inhalt;  // see mitInhalt()
  const char* befunde;
};

void pruefeFaelle(std::initializer_list<Fall> faelle) {
  for (const Fall& fall : faelle)
    EXPECT_EQ(kurz(mitInhalt(kAntrag, fall.element, fall.inhalt)), fall.befunde)
        << fall.element << ": " << fall.inhalt;
}

TEST(AntrAnsaessigkeitBesch, WantsWhatEveryApplicationNeeds) {
  EXPECT_EQ(kurz(kAntrag), "");
  // Missing groups are reported once, at one of their fields, and not field by field. Income
  // without a row gives eAB_26, whereas a row without its Einkunftsart gives eAB_27.
  EXPECT_EQ(kurz("<AntrAnsaessigkeitBesch version=\"1\"/>"),
            "eAB_1 Vertragsstaat, eAB_2 Bundesfinanzamtsnummer, eAB_3 SpracheAnsaessigkeitsBes, eAB_4 StNr, "
            "eAB_5 Name, eAB_7 Ort, eAB_17 AuslStaendigeWohnstaette, eAB_26 Einkunftsart");
}

TEST(AntrAnsaessigkeitBesch, WantsATaxNumberOfTheTaxOffice) {
  // With 2613 the StNr, which begins with 2645, no longer fits. If the office is missing or
  // unreadable, there is nothing to compare and the StNr is left alone.
  pruefeFaelle({{"Bundesfinanzamtsnummer", "2613", "eAB_38 StNr"},
                {"Bundesfinanzamtsnummer", "-", "eAB_2 Bundesfinanzamtsnummer"},
                {"Bundesfinanzamtsnummer", "26", "ungueltigeBundesfinanzamtsnummer Bundesfinanzamtsnummer"}});
}

TEST(AntrAnsaessigkeitBesch, AsksAboutAHomeAbroadOnlyWhereThereIsOne) {
  const std::string ja = "<AuslStaendigeWohnstaette>1</AuslStaendigeWohnstaette>";
  const std::string nein = "<AuslStaendigeWohnstaette>2</AuslStaendigeWohnstaette>";
  const std::string mittelpunkt = "<MittelpunktInteressen>2</MittelpunktInteressen>";
  const auto adresse = [](const std::string& angaben) {
    return "<AdresseAuslStaendigeWohnstaette>" + angaben + "</AdresseAuslStaendigeWohnstaette>";
  };
  const std::string vollstaendig = adresse(kAuslandsadresse);
  const std::string unlesbar = adresse("<HausNr>4a</HausNr>");
  // With yes, both the Mittelpunkt and an address are required; with no, neither may be there, and
  // two surplus addresses still give one finding. Without an answer, the answer itself is asked
  // for and the rest is not judged.
  pruefeFaelle({{"WohnstaetteAusl", ja + mittelpunkt + vollstaendig, ""},
                {"WohnstaetteAusl", ja, "eAB_18 MittelpunktInteressen, eAB_41 AuslStaendigeWohnstaette"},
                {"WohnstaetteAusl", nein + mittelpunkt, "eAB_19 MittelpunktInteressen"},
                {"WohnstaetteAusl", nein + vollstaendig + vollstaendig, "eAB_20 AuslStaendigeWohnstaette"},
                {"WohnstaetteAusl", mittelpunkt + vollstaendig, "eAB_17 AuslStaendigeWohnstaette"},
                // An address that cannot be read is neither there nor missing.
                {"WohnstaetteAusl", ja + mittelpunkt + unlesbar, "stringFalschesMuster HausNr"},
                {"WohnstaetteAusl", nein + unlesbar, "stringFalschesMuster HausNr"}});

  // The address in the middle is the incomplete one, so the [2] in the paths shows that the
  // addresses are checked one by one.
  const std::string zweite = ja + mittelpunkt + vollstaendig + adresse("<Ort>Gent</Ort>") + vollstaendig;
  EXPECT_EQ(befunde(pruefe(validator, mitInhalt(kAntrag, "WohnstaetteAusl", zweite)),
                    "/AntrAnsaessigkeitBesch/Person/WohnstaetteAusl"),
            "AuslAdr_1 /AdresseAuslStaendigeWohnstaette[2]/AuslPlz\n"
            "AuslAdr_2? /AdresseAuslStaendigeWohnstaette[2]/Str\n");
}

TEST(AntrAnsaessigkeitBesch, WantsOnePerson) {
  const auto firma = [](const std::string& angaben) { return "<NNatPers>" + angaben + "</NNatPers>"; };
  const std::string wIdNr = "<W_IdNr>DE012345679-00001</W_IdNr>";
  const std::string ort =
      "<AngabenZuOrtGeschaeftsleitung><OrtGeschaeftsleitungInBRD>2</OrtGeschaeftsleitungInBRD>"
      "</AngabenZuOrtGeschaeftsleitung>";
  // A natural person and a firm exclude each other, and one of them is required. A group whose
  // sole field is unreadable, like the IdNr of 1, counts as begun but is not asked for its other
  // fields.
  const struct {
    std::string personen;
    const char* befunde;
  } cases[] = {
      {"", "eAB_5 Name"},
      {firma(wIdNr + kFirma + ort), ""},
      {kPerson + firma(wIdNr + kFirma + ort), "eAB_6 Name"},
      {firma(wIdNr + kFirma), "eAB_16 Firmenname"},
      {firma(ort), "eAB_14 AnredeId, eAB_15 Firmenname, eAB_13? W_IdNr"},
      {mitInhalt(kPerson, "Name", "-"), "eAB_11 Name"},
      {"<NatPers><Name>Ohm</Name></NatPers>", "eAB_9 AnredeId, eAB_12 GebDat, eAB_8? IdNr, eAB_10? Vorname"},
      {mitInhalt(kPerson, "GebDat", "31.02.1985"), "datumFormatFalsch GebDat"},
      {"<NatPers><IdNr>1</IdNr></NatPers>", "ungueltigeIDNummer IdNr"},
  };
  for (const auto& c : cases) EXPECT_EQ(kurz(antrag(c.personen, kZeile)), c.befunde) << c.personen;
}

TEST(AntrAnsaessigkeitBesch, WantsAPartnershipWithItsAddress) {
  const std::string alsGesellschafter =
      "<AnsaessigkeitsBesAlsGesellschafterPersG>1</AnsaessigkeitsBesAlsGesellschafterPersG>";
  const std::string firma = "<W_IdNr>DE012345679-00001</W_IdNr>" + kFirma;
  const auto inland = [](const std::string& angaben) {
    return "<AdressePersG><StrAdr>" + angaben + "</StrAdr></AdressePersG>";
  };
  const std::string ausland = "<AdressePersG><AuslAdr>" + kAuslandsadresse + "</AuslAdr></AdressePersG>";
  // The address comes in one of two forms, StrAdr or AuslAdr, and either will do. The unreadable
  // "Marburg 1" also holds back the findings on Plz and Str that the readable "Marburg" brings.
  const struct {
    std::string angaben;
    const char* befunde;
  } cases[] = {
      {alsGesellschafter + firma + inland(kInlandsadresse), ""},
      {alsGesellschafter + firma + ausland, ""},
      {alsGesellschafter, "eAB_23 AnredeId, eAB_24 Firmenname, eAB_25 Ort, eAB_22? W_IdNr"},
      // Only an address asks for the statement that goes with it.
      {firma, "eAB_25 Ort"},
      {firma + ausland, "eAB_21 AnsaessigkeitsBesAlsGesellschafterPersG"},
      {alsGesellschafter + firma + inland("<Ort>Marburg</Ort>"), "StrAdr_1 Plz, StrAdr_2? Str"},
      {alsGesellschafter + firma + inland("<Ort>Marburg 1</Ort>"), "stringFalschesMuster Ort"},
  };
  for (const auto& c : cases) {
    const std::string gruppe =
        "<AngabenZuGesellschafterPersG>" + c.angaben + "</AngabenZuGesellschafterPersG>";
    EXPECT_EQ(kurz(antrag(gruppe + kPerson, kZeile)), c.befunde) << c.angaben;
  }
}

std::string zeile(const std::string& einkunftsart, const std::string& angaben) {
  return "<Detailaufstellung><Vermoegensart>Privatvermoegen</Vermoegensart><Einkunftsart>" + einkunftsart +
         "</Einkunftsart>" + angaben + "</Detailaufstellung>";
}

const std::string kTag = "<Zuflusszeitpunkt>01.02.2024</Zuflusszeitpunkt>";
const std::string kJahr = "<Zuflussjahr>2024</Zuflussjahr>";
const std::string kDepot = "<Depot><Depotname>Bank</Depotname><Depotnummer>1</Depotnummer></Depot>";

TEST(AntrAnsaessigkeitBesch, TellsADepotInGermanyFromOtherIncome) {
  const std::string depot = "Inländisches Depot";
  // A depot takes either the day or the year, but not both and not neither; other income needs the
  // day and must not have the year. The value has to match exactly: with a small i it is treated
  // like Zinsen.
  const struct {
    std::string einkunftsart;
    std::string angaben;
    const char* befunde;
  } cases[] = {
      {"Zinsen", kSchuldner, "eAB_28 Zuflusszeitpunkt"},
      {"Zinsen", kTag + kJahr + kSchuldner, "eAB_39 Zuflussjahr"},
      {"Zinsen", kJahr + kSchuldner, "eAB_28 Zuflusszeitpunkt, eAB_39 Zuflussjahr"},
      {"inländisches Depot", kJahr + kSchuldner, "eAB_28 Zuflusszeitpunkt, eAB_39 Zuflussjahr"},
      {depot, kTag + kSchuldner + kDepot, ""},
      {depot, kJahr + kSchuldner + kDepot, ""},
      {depot, kSchuldner + kDepot, "eAB_30 Zuflussjahr"},
      {depot, kTag + kJahr + kSchuldner + kDepot, "eAB_30 Zuflussjahr"},
      {depot, kTag + kSchuldner, "eAB_35 Depotname"},
      {"Zinsen", kTag + kSchuldner + "<Depot><Depotnummer>1</Depotnummer></Depot>", "eAB_36 Depotname"},
      // What cannot be read is neither a depot nor something else.
      {"Zinsen ©", kJahr + kSchuldner, "ZeichenNichtImZeichensatz Einkunftsart"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(kurz(antrag(kPerson, zeile(c.einkunftsart, c.angaben))), c.befunde)
        << c.einkunftsart << c.angaben;

  // Without an Einkunftsart neither set of rules applies, so the year alone brings no finding.
  const std::string ohneArt = "<Detailaufstellung>" + kJahr + kSchuldner + "</Detailaufstellung>";
  EXPECT_EQ(kurz(antrag(kPerson, ohneArt)), "eAB_37 Vermoegensart, eAB_27 Einkunftsart");
}

TEST(AntrAnsaessigkeitBesch, WantsADebtorOrTheDepotInHisPlace) {
  const std::string verzicht = "<Schuldner_Depot_Inland>1</Schuldner_Depot_Inland>";
  const std::string adresse = "<Adresse>" + kAuslandsadresse + "</Adresse>";
  // Once the debtor has any field, the general eAB_29 gives way to findings on the single fields.
  // With the waiver set to 1, a name or an address is too much; a 2 is not a valid value, and the
  // missing name is then not reported either.
  const struct {
    std::string schuldner;
    const char* befunde;
  } cases[] = {
      {"", "eAB_29 Firmenname"},
      {verzicht, ""},
      {verzicht + "<Firmenname>Ohm</Firmenname>", "eAB_31 AnredeId"},
      {verzicht + adresse, "eAB_31 AnredeId"},
      {adresse, "eAB_32 AnredeId, eAB_33 Firmenname"},
      {kFirma, "eAB_34 Ort"},
      {"<Schuldner_Depot_Inland>2</Schuldner_Depot_Inland><AnredeId>5</AnredeId>",
       "feldJaFalsch Schuldner_Depot_Inland"},
  };
  for (const auto& c : cases) {
    // An empty entry leaves out the whole element, since an empty Schuldner would be a different
    // case. The row is otherwise complete, with day and depot.
    const std::string schuldner = c.schuldner.empty() ? "" : "<Schuldner>" + c.schuldner + "</Schuldner>";
    EXPECT_EQ(kurz(antrag(kPerson, zeile("Inländisches Depot", kTag + schuldner + kDepot))), c.befunde)
        << c.schuldner;
  }
}

// Other rows have no say in it.
TEST(AntrAnsaessigkeitBesch, NamesTheRowThatIsWrong) {
  const std::string verzicht = "<Schuldner><Schuldner_Depot_Inland>1</Schuldner_Depot_Inland></Schuldner>";
  const std::string depot = zeile("Inländisches Depot", kJahr + verzicht + kDepot);
  // The rows before and after are correct, the first with the same waiver but for a depot, where
  // it is allowed.
  const RecordingErgebnis ergebnis =
      pruefe(validator, antrag(kPerson, depot + zeile("Dividenden", kTag + verzicht) + kZeile));
  EXPECT_EQ(befunde(ergebnis, "/AntrAnsaessigkeitBesch/Einkuenfte"),
            "eAB_40 /Detailaufstellung[2]/Schuldner/Schuldner_Depot_Inland\n");
  // The next line reads the first finding, so the test has to end here if there is none.
  ASSERT_EQ(ergebnis.findings.size(), 1u);
  // The text quotes the Einkunftsart of the second row, which shows that it is filled from the row
  // at fault.
  EXPECT_TRUE(ergebnis.findings[0].text.ends_with("jedoch den Wert \"Dividenden\" gesetzt."))
      << ergebnis.findings[0].text;
}

}  // namespace
}  // namespace ostralrules_54_0
