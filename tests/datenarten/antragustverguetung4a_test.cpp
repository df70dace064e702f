/*
 * Starts from an application and an annex that together give no finding, changes one part for a
 * case and compares what the validator then reports. kurz() wraps the parts in the root element,
 * runs the check and returns the findings as one line separated by commas. pruefeAntraege() alters
 * the application and keeps the annex, pruefeAnlagen() does the reverse. The amounts of both
 * halves depend on each other: 100.00 + 50.50 = 150.50, less 10.00, is 140.50. One altered amount
 * can therefore raise several findings, and whoever changes a constant has to carry the new figure
 * through to the totals.
 */
#include "datenarten/antragustverguetung4a/antragustverguetung4a.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>

#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

const zolt_antragustverguetung4a_1::OVValidator_zolt_antragustverguetung4a_1 validator;

// The root element has the same name as this one; meldung() adds it, with the annex as a sibling.
// The total of 140.50 has to match GesamtbetragVerguetung in kAnlage.
const std::string kAntrag = R"(<AntragUStVerguetung4a>
  <Steuernummer>2866081508156</Steuernummer>
  <Antragsteller>
    <Name>Hilfe e. V.</Name><AufgabeZweck>Entwicklungshilfe</AufgabeZweck>
    <Adresse><AdrInl>
      <Strasse>Am Wall</Strasse><Hausnummer>1</Hausnummer><Postleitzahl>01067</Postleitzahl><Ort>Dresden</Ort>
    </AdrInl></Adresse>
    <AngabenAntragsteller>
      <Telefon>0351 123</Telefon><Email>a@example.org</Email>
      <Geldinstitut>Sparkasse</Geldinstitut><IBANInland>DE89370400440532013000</IBANInland>
    </AngabenAntragsteller>
  </Antragsteller>
  <Antrag>
    <VerguetungszeitraumVonBis>2023-01/2023-06</VerguetungszeitraumVonBis>
    <GesamtbetragUStVerguetung>140.50</GesamtbetragUStVerguetung>
  </Antrag>
  <AntragZustimmung><Zustimmung>1</Zustimmung></AntragZustimmung>
</AntragUStVerguetung4a>)";

// With a BMG of 1000.00 the tax may run from 55.00 to 190.00, and the refund may not exceed the
// tax. The payment falls on the day of the invoice, the earliest that is accepted.
std::string ausfuhr(const std::string& nummer, const std::string& steuer, const std::string& verguetung) {
  return "<Einzelaufstellung><LfdNummer>" + nummer +
         "</LfdNummer><TagAusfuhr>15.06.2024</TagAusfuhr><ArtGegenstand>Zelte</ArtGegenstand>"
         "<Verwendungszweck>Katastrophenhilfe</Verwendungszweck>"
         "<DatumDerEingangsrechnung>10.03.2024</DatumDerEingangsrechnung>"
         "<NummerDerEingangsrechnung>R 1</NummerDerEingangsrechnung>"
         "<DatumDerBezahlung>10.03.2024</DatumDerBezahlung><BMG>1000.00</BMG><Steuer>" +
         steuer + "</Steuer><Verguetungsbetrag>" + verguetung + "</Verguetungsbetrag></Einzelaufstellung>";
}

// The same bounds apply to a reduction: for 100.00 the tax may fall by 5.50 to 19.00.
std::string minderung(const std::string& nummer, const std::string& steuer, const std::string& verguetung) {
  return "<Einzelaufstellung><LfdNummer>" + nummer +
         "</LfdNummer><AntragUStVerguetung>01.02.2023</AntragUStVerguetung><LfdNummerAntrag>4</"
         "LfdNummerAntrag>"
         "<BetragNachtrEntgeltsminderung>100.00</BetragNachtrEntgeltsminderung><BetragMinderungSteuer>" +
         steuer + "</BetragMinderungSteuer><BetragMinderungVerguetungsanspruch>" + verguetung +
         "</BetragMinderungVerguetungsanspruch></Einzelaufstellung>";
}

// The second row asks for 50.50 out of a tax of 60.00, so a refund below the tax is covered by the
// valid case as well.
const std::string kAnlage =
    "<AnlageUStVerguetung4a><AufstellungVerguetungsbetraege>" + ausfuhr("1", "100.00", "100.00") +
    ausfuhr("2", "60.00", "50.50") +
    "<Sum><SummeVerguetungsbetraege>150.50</SummeVerguetungsbetraege></Sum></AufstellungVerguetungsbetraege>"
    "<AbzusetzendeBetraege>" +
    minderung("1", "10.00", "10.00") +
    "<Sum><GesamtbetragVerguetungsminderungen>10.00</GesamtbetragVerguetungsminderungen></Sum>"
    "</AbzusetzendeBetraege>"
    "<Gesamtbetrag><GesamtbetragVerguetung>140.50</GesamtbetragVerguetung></Gesamtbetrag>"
    "</AnlageUStVerguetung4a>";

std::string meldung(const std::string& teile) {
  return "<AntragUStVerguetung4a version=\"1\">" + teile + "</AntragUStVerguetung4a>";
}

// The settings are a copy, so another day of reference holds for this call alone. Logger and
// result are new as well, and nothing carries over from one case to the next.
std::string kurz(const std::string& teile, const DateTime& heute = testSettings().referenceTime) {
  CheckSettings settings = testSettings();
  settings.referenceTime = heute;
  LoggerImpl logger;
  RecordingErgebnis ergebnis;
  // The document that lies() returns is a temporary; it lives until the end of this statement and
  // thus for the whole of checkAll().
  validator.checkAll(lies(validator.getMeta(), meldung(teile)).daten, {}, ergebnis, settings, logger);
  return kurzbefunde(ergebnis);
}

// The element is given by its bare name. Where it occurs more than once, the first one is changed,
// so a case on a row concerns row 1. The content "-" removes the element.
struct Fall {
  const char* element;
  std::string inhalt;  // see mitInhalt()
  const char* befunde;
};

void pruefeAntraege(std::initializer_list<Fall> faelle) {
  for (const Fall& fall : faelle)
    EXPECT_EQ(kurz(mitInhalt(kAntrag, fall.element, fall.inhalt) + kAnlage), fall.befunde)
        << fall.element << ": " << fall.inhalt;
}

void pruefeAnlagen(std::initializer_list<Fall> faelle) {
  for (const Fall& fall : faelle)
    EXPECT_EQ(kurz(kAntrag + mitInhalt(kAnlage, fall.element, fall.inhalt)), fall.befunde)
        << fall.element << ": " << fall.inhalt;
}

TEST(AntragUStVerguetung4a, AcceptsACompleteApplication) { EXPECT_EQ(kurz(kAntrag + kAnlage), ""); }

// 34023 means that just one of the two totals is there, so it appears whichever half is left out.
// 34024 is added when the missing one is that of the application. Findings with a question mark
// come after the others, whatever their numbers.
TEST(AntragUStVerguetung4a, NeedsApplicationAndAnlage) {
  EXPECT_EQ(kurz(kAntrag),
            "34023 GesamtbetragUStVerguetung, 34101 GesamtbetragVerguetung, 34104 Verguetungsbetrag");
  EXPECT_EQ(kurz(kAnlage),
            "34002 Steuernummer, 34003 Name, 34004 AufgabeZweck, 34006 Ort, 34013 Geldinstitut, "
            "34014 IBANInland, 34021 VerguetungszeitraumVonBis, 34023 GesamtbetragUStVerguetung, "
            "34024 GesamtbetragUStVerguetung, 34025 Zustimmung, 34011? Telefon, 34012? Email");
}

// Whatever it holds.
TEST(AntragUStVerguetung4a, IsNotReceivedBefore2023) {
  // Further findings may follow, since the dates in the rows are later than this day; hence the
  // look at the beginning only. The identifier appears here in its long form.
  const std::string frueh = kurz(kAntrag + kAnlage, DateTime::of({2022, 12, 31}));
  EXPECT_TRUE(frueh.starts_with("AntragUStVerguetung4a_34026 Steuernummer")) << frueh;
  // The first day on which the finding is gone. Other findings remain possible, so the number is
  // searched for instead of comparing the whole line.
  EXPECT_EQ(kurz(kAntrag + kAnlage, DateTime::of({2023, 1, 1})).find("34026"), std::string::npos);
  // An annex without the application part does not raise it, even on the last day before the
  // limit.
  EXPECT_EQ(kurz(kAnlage, DateTime::of({2022, 12, 31})).find("34026"), std::string::npos);
}

TEST(AntragUStVerguetung4a, WantsOneAddress) {
  const std::string inland =
      "<AdrInl><Strasse>Am Wall</Strasse><Hausnummer>1</Hausnummer><Postleitzahl>01067</Postleitzahl>"
      "<Ort>Dresden</Ort></AdrInl>";
  const std::string ausland =
      "<AdrAusl><Strasse>Ring</Strasse><Hausnummer>1</Hausnummer><Postleitzahl>1010</Postleitzahl>"
      "<Ort>Wien</Ort><Land>AT</Land></AdrAusl>";
  // Each case replaces the whole content of Adresse. Both kinds together give 34005, none gives
  // 34006. In the last case street and postcode are absent too, but the unreadable Ort holds back
  // the findings on them.
  pruefeAntraege({{"Adresse", ausland, ""},
                  {"Adresse", inland + ausland, "34005 Ort"},
                  {"Adresse", "-", "34006 Ort"},
                  {"Adresse", mitInhalt(inland, "Hausnummer", "-"), "34007? Strasse"},
                  {"Adresse", mitInhalt(inland, "Ort", "-"), "34008 Postleitzahl"},
                  {"Adresse", mitInhalt(ausland, "Strasse", "-"), "34009? Strasse"},
                  {"Adresse", mitInhalt(ausland, "Land", "-"), "34010 Postleitzahl"},
                  // What is wrong is not missing.
                  {"Adresse", mitInhalt(ausland, "Land", "DE"), "stringFalschesMuster Land"},
                  {"Adresse", "<AdrInl><Ort>Łódź</Ort></AdrInl>", "ZeichenNichtImZeichensatz Ort"}});
}

TEST(AntragUStVerguetung4a, WantsOneBankAccount) {
  // Telefon, Email and Geldinstitut are filled in, so that the findings concern the account alone.
  const auto konto = [](const char* inland, const char* ausland, const char* bic) {
    std::string text =
        "<Telefon>0351 123</Telefon><Email>a@example.org</Email><Geldinstitut>Bank</Geldinstitut>";
    // An empty string leaves the element out. The first character is read without a check of the
    // pointer, so a null pointer must not be passed.
    if (*inland) text += "<IBANInland>" + std::string(inland) + "</IBANInland>";
    if (*ausland) text += "<IBANAusland>" + std::string(ausland) + "</IBANAusland>";
    if (*bic) text += "<BIC>" + std::string(bic) + "</BIC>";
    return text;
  };
  const char* const deutsch = "DE89370400440532013000";
  const char* const schweizer = "CH9300762011623852957";
  const char* const oesterreicher = "AT611904300234573201";
  // A Swiss IBAN needs a BIC, an Austrian one does not. If a BIC is there, its fifth and sixth
  // letters have to name the country of the IBAN: DEUTDEFF says DE and clashes with an AT account,
  // DEUTATWW fits. The German IBAN ending in 1 differs from the valid one in its last digit, so
  // its check digits no longer agree.
  const struct {
    const char* inland;
    const char* ausland;
    const char* bic;
    const char* befunde;
  } cases[] = {
      {"", "", "", "34014 IBANInland"},
      {"", "", "UBSWCHZH80A", "34015 IBANAusland"},
      {"", schweizer, "UBSWCHZH80A", ""},
      {"", schweizer, "", "34015 IBANAusland"},
      {"", oesterreicher, "", ""},
      {deutsch, "", "UBSWCHZH80A", "34015 IBANAusland, 34016 IBANInland"},
      {"", deutsch, "", "34017 IBANAusland"},
      {deutsch, oesterreicher, "", "34018 IBANAusland"},
      {"", oesterreicher, "DEUTDEFF", "34019 BIC"},
      {"", oesterreicher, "DEUTATWW", ""},
      {oesterreicher, "", "", "34020 IBANInland"},
      {"DE89370400440532013001", "", "", "ungueltigeIBAN IBANInland"},
      {"", schweizer, "UBSW", "ungueltigeBIC BIC"},
  };
  for (const auto& c : cases)
    EXPECT_EQ(kurz(mitInhalt(kAntrag, "AngabenAntragsteller", konto(c.inland, c.ausland, c.bic)) + kAnlage),
              c.befunde)
        << c.inland << " " << c.ausland << " " << c.bic;
}

TEST(AntragUStVerguetung4a, ComparesTheTotals) {
  // With a comma the amount cannot be read; it is then neither missing nor compared.
  pruefeAntraege(
      {{"GesamtbetragUStVerguetung", "140.51", "34022 GesamtbetragUStVerguetung"},
       {"GesamtbetragUStVerguetung", "-", "34023 GesamtbetragUStVerguetung, 34024 GesamtbetragUStVerguetung"},
       {"GesamtbetragUStVerguetung", "140,50", "zahlHatUngueltigeZeichen GesamtbetragUStVerguetung"}});
  // A wrong sum is reported against its rows and again in the total: with 150.49 the rows still
  // give 150.50 (34120), and 150.49 - 10.00 = 140.49 is not 140.50 (34134). A sum left out counts
  // as zero in the total, but one entered as 0.00 is a formal error and ends the comparison.
  pruefeAnlagen(
      {{"GesamtbetragVerguetung", "140.49", "34022 GesamtbetragUStVerguetung, 34134 GesamtbetragVerguetung"},
       {"GesamtbetragVerguetung", "-", "34023 GesamtbetragUStVerguetung, 34135 GesamtbetragVerguetung"},
       {"SummeVerguetungsbetraege", "150.49", "34120 SummeVerguetungsbetraege, 34134 GesamtbetragVerguetung"},
       {"SummeVerguetungsbetraege", "-", "34121 SummeVerguetungsbetraege, 34134 GesamtbetragVerguetung"},
       {"SummeVerguetungsbetraege", "0.00", "zahlIstNull SummeVerguetungsbetraege"},
       {"GesamtbetragVerguetungsminderungen", "9.99",
        "34132 GesamtbetragVerguetungsminderungen, 34134 GesamtbetragVerguetung"},
       {"GesamtbetragVerguetungsminderungen", "-",
        "34133 GesamtbetragVerguetungsminderungen, 34134 GesamtbetragVerguetung"},
       {"BetragMinderungVerguetungsanspruch", "-",
        "34136 GesamtbetragVerguetungsminderungen, 34129 BetragMinderungVerguetungsanspruch"}});

  // Without refunds the total is what is taken off.
  const std::string abzug = mitInhalt(mitInhalt(kAnlage, "AufstellungVerguetungsbetraege", "-"),
                                      "GesamtbetragVerguetung", "-10.00");
  // With no refunds, 0 - 10.00 = -10.00, and the application states the same; so a negative total
  // passes, and what remains is the complaint that no refund is listed.
  EXPECT_EQ(kurz(mitInhalt(kAntrag, "GesamtbetragUStVerguetung", "-10.00") + abzug),
            "34104 Verguetungsbetrag");
  // A sum of nothing is not compared.
  EXPECT_EQ(
      kurz(kAntrag + mitInhalt(kAnlage, "AufstellungVerguetungsbetraege",
                               "<Sum><SummeVerguetungsbetraege>150.50</SummeVerguetungsbetraege></Sum>")),
      "34104 Verguetungsbetrag");
}

TEST(AntragUStVerguetung4a, NumbersTheRowsOfEachListFromOne) {
  const struct {
    const char* name;
    const char* feld;
    const char* luecke;
    const char* doppelt;
  } listen[] = {{"AufstellungVerguetungsbetraege", "Steuer", "34102 LfdNummer", "34103 LfdNummer"},
                {"AbzusetzendeBetraege", "BetragMinderungSteuer", "34122 LfdNummer", "34123 LfdNummer"}};
  // The expected gaps follow from comparing the highest number with how many numbers are given.
  // For 1, 2, 2 the highest is 2 out of three, a gap and a duplicate; 1, 1, 3 reaches 3 and is
  // just a duplicate. Rows without a number at all count as a gap, an empty list does not, and an
  // unreadable number such as x suspends both checks.
  const struct {
    std::initializer_list<const char*> nummern;  // "-": none
    bool luecke;
    bool doppelt;
  } cases[] = {
      {{"1", "2", "3"}, false, false}, {{"3", "1", "2"}, false, false}, {{"1", "3"}, true, false},
      {{"2", "3"}, true, false},       {{"1", "2", "2"}, true, true},   {{"1", "1", "3"}, false, true},
      {{"-", "-"}, true, false},       {{"1", "x", "5"}, false, false}, {{}, false, false}};
  for (const auto& liste : listen) {
    for (const auto& c : cases) {
      std::string zeilen;
      // The amount beside the number keeps a row from being empty when its number is "-".
      for (const char* const nummer : c.nummern)
        zeilen += "<Einzelaufstellung>" + mitInhalt("<LfdNummer></LfdNummer>", "LfdNummer", nummer) + "<" +
                  liste.feld + ">1.00</" + liste.feld + "></Einzelaufstellung>";
      // This replaces the whole list including its sum, which raises further findings. The test
      // therefore looks for the two numbers and demands their absence as firmly as their presence.
      const std::string befunde = kurz(kAntrag + mitInhalt(kAnlage, liste.name, zeilen));
      EXPECT_EQ(befunde.find(liste.luecke) != std::string::npos, c.luecke) << zeilen << befunde;
      EXPECT_EQ(befunde.find(liste.doppelt) != std::string::npos, c.doppelt) << zeilen << befunde;
    }
  }
}

TEST(AntragUStVerguetung4a, WantsCompleteRows) {
  const std::string nurNummer = "<Einzelaufstellung><LfdNummer>2</LfdNummer></Einzelaufstellung>";
  const auto ohneNummer = [](const std::string& feld) {
    return "<Einzelaufstellung><" + feld + ">1.00</" + feld + "></Einzelaufstellung>";
  };
  // Puts the row behind the existing ones, before the Sum of the list that is named. The search
  // for Sum starts at the list, as otherwise the second list would get its row in the first. The
  // name needs its angle brackets here, and an unknown list would make insert() throw.
  const auto mitZeile = [](const char* liste, const std::string& zeile) {
    std::string anlage = kAnlage;
    return anlage.insert(anlage.find("<Sum>", anlage.find(liste)), zeile);
  };
  // The new row is the third of the first list and the second of the other, hence the indexes, and
  // its number continues the count. A row with just a number lacks all its other fields; a row
  // without one is asked for the number alone. The sums stay right, as the new rows hold no
  // amounts.
  const struct {
    std::string anlage;
    const char* befunde;
  } cases[] = {
      {mitZeile("<AufstellungVerguetungsbetraege>", mitInhalt(nurNummer, "LfdNummer", "3")),
       "34106 [3]/TagAusfuhr, 34107 [3]/ArtGegenstand, 34108 [3]/Verwendungszweck, "
       "34109 [3]/DatumDerEingangsrechnung, 34110 [3]/NummerDerEingangsrechnung, "
       "34111 [3]/DatumDerBezahlung, 34112 [3]/BMG, 34113 [3]/Steuer, 34114 [3]/Verguetungsbetrag"},
      {mitZeile("<AufstellungVerguetungsbetraege>", ohneNummer("ArtGegenstand")), "34105 [3]/LfdNummer"},
      {mitZeile("<AbzusetzendeBetraege>", nurNummer),
       "34125 [2]/AntragUStVerguetung, 34126 [2]/LfdNummerAntrag, 34127 [2]/BetragNachtrEntgeltsminderung, "
       "34128 [2]/BetragMinderungSteuer, 34129 [2]/BetragMinderungVerguetungsanspruch"},
      {mitZeile("<AbzusetzendeBetraege>", ohneNummer("LfdNummerAntrag")), "34124 [2]/LfdNummer"},
  };
  for (const auto& c : cases) EXPECT_EQ(kurz(kAntrag + c.anlage), c.befunde) << c.anlage;
}

TEST(AntragUStVerguetung4a, ChecksEachRow) {
  // At 19 percent, 526.31 gives 99.9989, less than the tax of 100.00, and 526.32 gives 100.0008;
  // at 5.5 percent, 1818.18 gives 99.9999 and 1818.19 gives 100.00045. Rounded to cents, these
  // would all be 100.00 and the two findings would vanish. A missing tax counts as zero against
  // the refund, an unreadable one is not compared.
  pruefeAnlagen({{"TagAusfuhr", "16.06.2024", "34117 TagAusfuhr"},
                 {"TagAusfuhr", "01.01.2023", ""},
                 {"TagAusfuhr", "31.12.2022", "34116? TagAusfuhr"},
                 {"DatumDerBezahlung", "09.03.2024", "34115 DatumDerBezahlung"},
                 // A tax of 100.00 between 5.5 and 19 percent: both bounds are exact, not rounded to cents.
                 {"BMG", "526.31", "34118 Steuer"},
                 {"BMG", "526.32", ""},
                 {"BMG", "1818.18", ""},
                 {"BMG", "1818.19", "34118 Steuer"},
                 {"Steuer", "190.00", ""},
                 {"Steuer", "55.00", "34119 Verguetungsbetrag"},
                 {"Steuer", "99.99", "34119 Verguetungsbetrag"},
                 {"Steuer", "-", "34113 Steuer, 34119 Verguetungsbetrag"},
                 {"Steuer", "1,00", "zahlHatUngueltigeZeichen Steuer"},
                 // The same with a reduction of the tax by 10.00.
                 {"BetragNachtrEntgeltsminderung", "52.63", "34130 BetragMinderungSteuer"},
                 {"BetragNachtrEntgeltsminderung", "181.82", "34130 BetragMinderungSteuer"},
                 {"BetragMinderungSteuer", "9.99", "34131 BetragMinderungVerguetungsanspruch"},
                 {"BetragMinderungSteuer", "-",
                  "34128 BetragMinderungSteuer, 34131 BetragMinderungVerguetungsanspruch"}});
}

// By its number, which need not be that of its place.
TEST(AntragUStVerguetung4a, SaysWhichRowIsMeant) {
  // The numbers are now 3 and 2, which leaves a gap that is reported as well. The finding on the
  // row comes last, hence back().
  const std::string anlage = mitInhalt(mitInhalt(kAnlage, "LfdNummer", "3"), "BMG", "-");
  const RecordingErgebnis ergebnis = pruefe(validator, meldung(kAntrag + anlage));
  // back() on an empty list is undefined, so the test has to stop here if nothing was found.
  ASSERT_FALSE(ergebnis.findings.empty());
  EXPECT_EQ(ergebnis.findings.back().text,
            "Bei den Angaben zum 3. Eintrag der Aufstellung der Vergütungsbeiträge wurde die "
            "Bemessungsgrundlage nicht angegeben. Bitte ergänzen Sie Ihre Angaben.");
}

}  // namespace
}  // namespace ostralrules_54_0
