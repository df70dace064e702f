// The businesses in a StundungAntrag: what belongs to each, its sums and its liquidity plan.
#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "datenarten/stundungantrag/stundungantrag.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

// Checks the rules on a business: completeness, assets and liabilities, financial status and
// liquidity plan. betrieb() applies changes to one complete business, befunde() wraps one or more
// of them in a message, validates it and turns the findings below BetAng into text, and
// pruefeFaelle() runs whole tables through both. The sums in kPlan and kBetrieb agree with their
// entries, so a case shows only what its own change upsets. Whoever alters an amount there has to
// carry it through to the sums and results.
const zolt_stundungantrag_1::OVValidator_zolt_stundungantrag_1 validator;

// The order matters: zeile() assigns amounts to months by position, and AddUpEachMonth adds the
// same position to the number of the first month's rule.
constexpr const char* kMonate[] = {"LfdMonat",    "Folgemonat1", "Folgemonat2",
                                   "Folgemonat3", "Folgemonat4", "Folgemonat5"};

// Inserts the content as it is, without escaping, which is what lets calls be nested to build
// whole sections.
std::string element(const std::string& name, const std::string& inhalt) {
  return "<" + name + ">" + inhalt + "</" + name + ">";
}

// A line of the plan: an entry, which says what it is for, or a sum.
std::string zeile(const std::string& name, const std::vector<int>& betraege,
                  const std::string& bezeichnung = "") {
  // An empty bezeichnung leaves Bez out, which is how the sums are written.
  std::string xml = bezeichnung.empty() ? "" : element("Bez", bezeichnung);
  // Fewer than six amounts leave the later months out, as {7, 6} does in kPlan. More than six
  // would read beyond the end of kMonate.
  for (std::size_t i = 0; i < betraege.size(); ++i) xml += element(kMonate[i], std::to_string(betraege[i]));
  return element(name, xml);
}

// No two months have the same sums.
const std::string kPlan =
    element("VonBis", "01.01.2025-30.06.2025") +
    element("FlMittel", zeile("EinzelAng", {10, 20, 30, 40, 50, 60}, "1") +
                            zeile("EinzelAng", {1, -2, 3, -4, 5, -6}, "2") +
                            zeile("SumFlMittel", {11, 18, 33, 36, 55, 54})) +
    element("Zufluss", zeile("EinzelAng", {100, 200, 300, 400, 500, 600}, "1") +
                           zeile("EinzelAng", {7, 6}, "2") + zeile("SumZu", {107, 206, 300, 400, 500, 600})) +
    element("Abfluss", zeile("Einz", {150, 140, 130, 120, 110, 100}, "1") +
                           zeile("SumZaAb", {150, 140, 130, 120, 110, 100})) +
    element("Ergebnisse", zeile("SaldoLi", {-43, 66, 170, 280, 390, 500}) +
                              zeile("UeberUnter", {-32, 84, 203, 316, 445, 554}));

// Must stay below kPlan, since objects at namespace scope are initialised in the order in which
// they are defined in a file. The assets are 600 + 400 = 1000 and the liabilities 70 + 30 = 100;
// the property worth 5000 and the loan with 800 left are not part of these sums. The financial
// status has 60 + 40 = 100 against 9. Bilanz and Ausw are both 1, which calls for attachments.
const std::string kBetrieb = R"(<BetAng>
  <Inhaber>1</Inhaber><Bez>Gasthaus Krone</Bez>
  <ErgAngGes>
    <GeschF><NameGeschae>Ines Ohm</NameGeschae><Gehalt>3000</Gehalt></GeschF>
    <GesellSch><Gesell>Ines Ohm</Gesell><Anteil>1/2</Anteil></GesellSch>
  </ErgAngGes>
  <BetVerh><ArtHoehe>
    <Einkart>1</Einkart><GewinnErm>1</GewinnErm><Bilanz>1</Bilanz><Ausw>1</Ausw>
    <Vorjahr>
      <BetEin>900</BetEin><BetAus>800</BetAus><PrivatEnt>20</PrivatEnt><EntGeld>10</EntGeld>
      <PrivatEin>0</PrivatEin><EinGeld>0</EinGeld>
    </Vorjahr>
    <LaufJahr>
      <LJDatum>31.03.2025</LJDatum><BetEin>200</BetEin><BetAus>300</BetAus><PrivatEnt>5</PrivatEnt>
      <EntGeld>5</EntGeld><PrivatEin>0</PrivatEin><EinGeld>0</EinGeld>
    </LaufJahr>
  </ArtHoehe></BetVerh>
  <BetVerm>
    <Stand>31.03.2025</Stand>
    <Verm>
      <Verm><Bez>Kasse</Bez><Wert>600</Wert></Verm>
      <Verm><Bez>Waren</Bez><Wert>400</Wert></Verm>
    </Verm>
    <BetrGrund>
      <Lage>Ulm, Am Wall 1</Lage><Eigent>Ines Ohm</Eigent><Wert>5000</Wert><Bel>3000</Bel><Til>2000</Til>
    </BetrGrund>
    <SumVerm><SummVerm>1000</SummVerm></SumVerm>
    <Verb>
      <Verb><BezVerb>Lieferanten</BezVerb><Wert>70</Wert></Verb>
      <Verb><BezVerb>Steuern</BezVerb><Wert>30</Wert></Verb>
    </Verb>
    <BetVerb>
      <SchuldArt>1</SchuldArt><Lauf>1</Lauf><KreditIns>Sparkasse</KreditIns>
      <IBAN2>DE02120300000000202051</IBAN2><DarlSumme>900</DarlSumme><Rest>800</Rest><Zins>4</Zins>
      <Tilgung>10</Tilgung>
    </BetVerb>
    <SumVerb><SummVerbi>100</SummVerbi></SumVerb>
  </BetVerm>
  <Liq>)" + kPlan + R"(</Liq>
  <FinanzSt>
    <Stand>31.03.2025</Stand>
    <Vermoe><Bez>1</Bez><Betrag>60</Betrag></Vermoe>
    <Vermoe><Bez>2</Bez><Betrag>40</Betrag></Vermoe>
    <SumVermoe><SumVer>100</SumVer></SumVermoe>
    <Verbind><Bez>1</Bez><Betrag>9</Betrag></Verbind>
    <SumVerbind><SumVerbi>9</SumVerbi></SumVerbind>
  </FinanzSt>
</BetAng>)";

using Aenderungen = std::vector<std::pair<std::string, std::string>>;

// Appends b behind a, so the changes of a are applied first. This lets a case extend a shared set
// such as ohneVermoegen. The right-hand side has to name the type, because a bare braced list
// cannot be an operand of +.
Aenderungen operator+(Aenderungen a, const Aenderungen& b) {
  a.insert(a.end(), b.begin(), b.end());
  return a;
}

// Applies the changes in order, each to what the previous one left. That is why the tables can
// list {"Vermoe", "-"} twice to remove both entries. The result is a single BetAng; several can be
// joined as strings.
std::string betrieb(const Aenderungen& aenderungen) {
  std::string xml = kBetrieb;
  for (const auto& [pfad, inhalt] : aenderungen) xml = mitInhalt(xml, pfad, inhalt);
  return xml;
}

// One attachment is enough to keep Stund_590 and Stund_591 quiet, which the base business would
// otherwise draw through Bilanz and Ausw.
constexpr const char* kAnhang =
    "<Anhaenge version=\"3\"><Anhang><Dateibezeichnung>Bilanz</Dateibezeichnung></Anhang></Anhaenge>";

// The message has no Stundung part, so findings outside the businesses are to be expected and are
// filtered out. Tests on other subjects rely on the default attachment; a test on missing
// attachments passes its own.
std::string befunde(const std::string& betriebe, const std::string& anhaenge = kAnhang) {
  const std::string xml = "<StundungAntrag version=\"1\"><WirtschaftlicheVerh>" + betriebe +
                          "</WirtschaftlicheVerh></StundungAntrag>" + anhaenge;
  // No slash at the end: what follows may be an index as well as a path, as in
  // [2]/BetVerm/SumVerm/SummVerm for the second business.
  const std::string anfang = "/WirtschaftlicheVerh/BetAng";
  std::string text;
  // Findings are separated by commas and keep the order of the validator. A question mark marks a
  // hint, so Stund_602? in a table also checks that it is not an error.
  for (const auto& finding : pruefe(validator, xml).findings)
    if (finding.identifier.getName().starts_with(anfang))
      text += (text.empty() ? "" : ", ") + finding.fehlerSchluessel +
              (finding.art == ErgebnisArt::hinweis ? "? " : " ") + feldText(finding.identifier, anfang);
  return text;
}

// Changes to the base business, and the text that befunde() must return for it, with an empty text
// for no findings.
struct Fall {
  Aenderungen aenderungen;
  const char* befunde;
};

// Prints the changes on failure instead of the XML, which would be several pages long for a whole
// business.
void pruefeFaelle(const std::vector<Fall>& faelle) {
  for (const Fall& fall : faelle) {
    std::string text;
    for (const auto& [pfad, inhalt] : fall.aenderungen) text += pfad + ": " + inhalt + "\n";
    EXPECT_EQ(befunde(betrieb(fall.aenderungen)), fall.befunde) << text;
  }
}

// A missing section or field is mostly reported at the first field of the group it belongs to,
// such as Stund_547 at Lage when Til is missing. Without a liquidity plan Stund_549 is given at
// Inhaber; if Inhaber is missing too, only Stund_534 remains.
TEST(StundungAntragBetriebe, AreComplete) {
  pruefeFaelle({
      {{}, ""},
      {{{"BetAng/Bez", "-"}}, "Stund_534 /Inhaber"},
      {{{"BetVerh", "-"}}, "Stund_534 /Inhaber"},
      {{{"Liq", "-"}}, "Stund_549 /Inhaber"},
      {{{"Inhaber", "-"}, {"Liq", "-"}}, "Stund_534 /Inhaber"},
      {{{"GeschF/Gehalt", "-"}}, "Stund_535 /ErgAngGes/GeschF/NameGeschae"},
      {{{"GesellSch/Anteil", "-"}}, "Stund_536 /ErgAngGes/GesellSch/Gesell"},
      {{{"BetVerh", "<AuftragsL><VorhAuft><Volumen>9</Volumen></VorhAuft></AuftragsL>"}},
       "Stund_537 /BetVerh/ArtHoehe/Einkart"},
      {{{"ArtHoehe/LaufJahr", "-"}}, "Stund_538 /BetVerh/ArtHoehe/Einkart"},
      {{{"Vorjahr/EinGeld", "-"}}, "Stund_539 /BetVerh/ArtHoehe/Vorjahr/BetEin"},
      {{{"LaufJahr/EinGeld", "-"}}, "Stund_540 /BetVerh/ArtHoehe/LaufJahr/LJDatum"},
      {{{"BetrGrund/Til", "-"}}, "Stund_547 /BetVerm/BetrGrund/Lage"},
      {{{"BetVerb/Tilgung", "-"}}, "Stund_548 /BetVerm/BetVerb/SchuldArt"},
      // What holds nothing but a formal error is neither there nor missing.
      {{{"Liq", "<VonBis>bald</VonBis>"}}, "datumBereichTrennerFehlt /Liq/VonBis"},
      {{{"BetVerh", "<ArtHoehe><Einkart>9</Einkart></ArtHoehe>"}},
       "stringFalschesMuster /BetVerh/ArtHoehe/Einkart"},
  });
}

// KeinVerm and KeineVerb declare that there is nothing, and the rest must agree: entries beside
// them, or a property or loan, draw Stund_598 and Stund_599, and matching parts of the financial
// status draw Stund_614 and Stund_615. A missing property or loan is only a hint, and is not given
// while Stund_542 reports the missing Stand. A financial status is needed unless both are declared
// to be nothing.
TEST(StundungAntragBetriebe, SayWhetherTheyHaveAssetsAndLiabilities) {
  // Property and sum have to go too, since the declaration contradicts them. The financial status
  // stays, so a case must also remove Vermoe and SumVermoe to be free of findings.
  const Aenderungen ohneVermoegen = {
      {"BetVerm/Verm", "<KeinVerm>1</KeinVerm>"}, {"BetrGrund", "-"}, {"SumVerm", "-"}};
  // The same for liabilities, with the loan in the place of the property. Here the financial
  // status has a single Verbind, so one removal is enough.
  const Aenderungen ohneSchulden = {
      {"BetVerm/Verb", "<KeineVerb>1</KeineVerb>"}, {"BetVerb", "-"}, {"SumVerb", "-"}};
  // Several rows remove either the entries or the sum of the financial status. An entry without a
  // sum and a sum without entries have different rules: Stund_611 and Stund_610 for assets,
  // Stund_613 and Stund_612 for liabilities.
  pruefeFaelle({
      {{{"BetVerm/Verb", "-"}}, "Stund_542 /BetVerm/Stand, Stund_603 /BetVerm/SumVerb/SummVerbi"},
      {{{"Verm/Verm/Wert", "-"}, {"SummVerm", "400"}, {"Verb/Verb/BezVerb", "-"}},
       "Stund_543 /BetVerm/Verm/Verm/Bez, Stund_545 /BetVerm/Verb/Verb/BezVerb"},
      {{{"BetrGrund", "-"}, {"BetVerb", "-"}}, "Stund_602? /BetVerm/Stand, Stund_605? /BetVerm/Stand"},
      {{{"BetrGrund", "-"}, {"BetVerb", "-"}, {"BetVerm/Stand", "-"}}, "Stund_542 /BetVerm/Stand"},

      {ohneVermoegen + Aenderungen{{"Vermoe", "-"}, {"Vermoe", "-"}, {"SumVermoe", "-"}}, ""},
      {ohneSchulden + Aenderungen{{"Verbind", "-"}, {"SumVerbind", "-"}}, ""},
      {ohneVermoegen + Aenderungen{{"Vermoe", "-"}, {"Vermoe", "-"}},
       "Stund_614 /BetVerm/Verm/KeinVerm, Stund_610 /FinanzSt/SumVermoe/SumVer"},
      {ohneSchulden + Aenderungen{{"SumVerbind", "-"}},
       "Stund_615 /BetVerm/Verb/KeineVerb, Stund_613 /FinanzSt/SumVerbind/SumVerbi"},
      {ohneVermoegen + Aenderungen{{"SumVermoe", "-"}},
       "Stund_614 /BetVerm/Verm/KeinVerm, Stund_611 /FinanzSt/SumVermoe/SumVer"},
      {ohneSchulden + Aenderungen{{"Verbind", "-"}},
       "Stund_615 /BetVerm/Verb/KeineVerb, Stund_612 /FinanzSt/SumVerbind/SumVerbi"},
      {{{"BetVerm/Verm", "<KeinVerm>1</KeinVerm><Verm><Bez>Kasse</Bez></Verm>"},
        {"BetrGrund", "-"},
        {"SumVerm", "-"},
        {"FinanzSt", "-"},
        {"BetVerm/Stand", "-"}},
       "Stund_542 /BetVerm/Stand, Stund_598 /BetVerm/Verm/KeinVerm"},
      {{{"BetVerm/Verb", "<KeineVerb>1</KeineVerb>"},
        {"SumVerb", "-"},
        {"FinanzSt", "-"},
        {"BetVerm/Stand", "-"}},
       "Stund_542 /BetVerm/Stand, Stund_599 /BetVerm/Verb/KeineVerb"},
      {{{"BetVerm/Verm", "<KeinVerm>1</KeinVerm>"},
        {"SumVerm", "-"},
        {"FinanzSt", "-"},
        {"BetVerm/Stand", "-"}},
       "Stund_542 /BetVerm/Stand, Stund_598 /BetVerm/Verm/KeinVerm"},
      {{{"BetVerm/Verb", "<KeineVerb>1</KeineVerb><Verb><BezVerb>Steuern</BezVerb></Verb>"},
        {"BetVerb", "-"},
        {"SumVerb", "-"},
        {"FinanzSt", "-"},
        {"BetVerm/Stand", "-"}},
       "Stund_542 /BetVerm/Stand, Stund_599 /BetVerm/Verb/KeineVerb"},

      {{{"FinanzSt", "-"}}, "Stund_607 /BetVerm/Stand, Stund_608 /BetVerm/Stand, Stund_609 /BetVerm/Stand"},
      {ohneVermoegen + Aenderungen{{"FinanzSt", "-"}}, "Stund_607 /BetVerm/Stand, Stund_609 /BetVerm/Stand"},
      {ohneSchulden + Aenderungen{{"FinanzSt", "-"}}, "Stund_607 /BetVerm/Stand, Stund_608 /BetVerm/Stand"},
      {ohneVermoegen + ohneSchulden + Aenderungen{{"FinanzSt", "-"}}, ""},
      // Where nothing is said of the one, the other decides whether a financial status is needed.
      {ohneSchulden +
           Aenderungen{{"BetVerm/Verm", "-"}, {"BetrGrund", "-"}, {"SumVerm", "-"}, {"FinanzSt", "-"}},
       "Stund_542 /BetVerm/Stand"},
      {ohneVermoegen +
           Aenderungen{{"BetVerm/Verb", "-"}, {"BetVerb", "-"}, {"SumVerb", "-"}, {"FinanzSt", "-"}},
       "Stund_542 /BetVerm/Stand"},
      {{{"FinanzSt/Stand", "-"}}, "Stund_608 /BetVerm/Stand, Stund_609 /BetVerm/Stand"},
      {{{"Verbind", "-"}, {"SumVerbind", "-"}}, "Stund_609 /BetVerm/Stand"},
  });
}

// A wrong sum and a missing one have separate rules: SummVerm 999 against 600 + 400 draws
// Stund_544, no SumVerm at all draws Stund_601. When the only Betrag of Verbind is missing, the
// stated 9 is compared with 0 and draws Stund_589; stating 0 removes that finding, but Stund_612
// stays.
TEST(StundungAntragBetriebe, AddUpAssetsAndLiabilities) {
  pruefeFaelle({
      {{{"SummVerm", "999"}}, "Stund_544 /BetVerm/SumVerm/SummVerm"},
      {{{"SummVerbi", "101"}}, "Stund_546 /BetVerm/SumVerb/SummVerbi"},
      {{{"SumVer", "99"}}, "Stund_587 /FinanzSt/SumVermoe/SumVer"},
      {{{"SumVerbi", "10"}}, "Stund_589 /FinanzSt/SumVerbind/SumVerbi"},
      {{{"SumVerm", "-"}, {"SumVerb", "-"}},
       "Stund_601 /BetVerm/SumVerm/SummVerm, Stund_604 /BetVerm/SumVerb/SummVerbi"},
      {{{"SumVermoe", "-"}}, "Stund_611 /FinanzSt/SumVermoe/SumVer"},
      // Entries without values add up to 0; without entries there is nothing to compare.
      {{{"Verbind/Betrag", "-"}},
       "Stund_588 /FinanzSt/Verbind/Bez, Stund_589 /FinanzSt/SumVerbind/SumVerbi, "
       "Stund_612 /FinanzSt/SumVerbind/SumVerbi"},
      {{{"Verbind/Betrag", "-"}, {"SumVerbi", "0"}},
       "Stund_588 /FinanzSt/Verbind/Bez, Stund_612 /FinanzSt/SumVerbind/SumVerbi"},
      {{{"Verbind", "-"}}, "Stund_609 /BetVerm/Stand, Stund_612 /FinanzSt/SumVerbind/SumVerbi"},
      // While a value is wrong, nothing is said of the sum.
      {{{"Verm/Verm/Wert", "viel"}}, "zahlHatUngueltigeZeichen /BetVerm/Verm/Verm/Wert"},
  });
}

// The results may be left out, the period may not. A stated sum without entries counts as compared
// with 0: LfdMonat 0 passes, Folgemonat1 5 draws Stund_561. In the last row each entry is
// incomplete in another way: no amounts, no Bez, and only the first month. Two months are enough,
// as the entry with 7 and 6 in kPlan shows.
TEST(StundungAntragBetriebe, PlanTheirLiquidity) {
  // New content for Liq replaces the period as well, so it is put back to keep Stund_616 out of
  // these rows.
  const std::string zeitraum = "<VonBis>01.01.2025-30.06.2025</VonBis>";
  pruefeFaelle({
      {{{"Liq/VonBis", "-"}}, "Stund_616 /Liq/VonBis"},
      {{{"Ergebnisse", "-"}}, ""},
      {{{"Liq",
         zeitraum + "<Zufluss><SumZu><LfdMonat>0</LfdMonat><Folgemonat1>5</Folgemonat1></SumZu></Zufluss>"}},
       "Stund_617 /Liq/VonBis, Stund_561 /Liq/Zufluss/SumZu/Folgemonat1"},
      {{{"Liq",
         zeitraum +
             "<FlMittel><EinzelAng><Bez>1</Bez></EinzelAng></FlMittel>"
             "<Zufluss><EinzelAng><LfdMonat>1</LfdMonat><Folgemonat1>2</Folgemonat1></EinzelAng></Zufluss>"
             "<Abfluss><Einz><Bez>1</Bez><LfdMonat>1</LfdMonat></Einz></Abfluss>"}},
       "Stund_552 /Liq/FlMittel/EinzelAng/Bez, Stund_559 /Liq/Zufluss/EinzelAng/Bez, "
       "Stund_566 /Liq/Abfluss/Einz/Bez"},
  });
}

// Each change must upset exactly two rules: the sum against its entries and the result against
// that sum. With 999 as inflow of the first month, 107 no longer fits and 999 - 150 is not -43.
// UeberUnter still holds, because it is calculated from the stated SaldoLi: 11 - 43 = -32. A rule
// that worked from the entries instead would give other findings.
TEST(StundungAntragBetriebe, AddUpEachMonth) {
  // A sum, the rule on its first month, and the result that builds on it.
  const struct {
    std::string summe;
    // Number for LfdMonat; the following months have the next five numbers.
    int regel;
    // Comes later in the expected text than the sum, since the findings are reported in that
    // order.
    std::string ergebnis;
    int ergebnisregel;
  } faelle[] = {{"FlMittel/SumFlMittel", 553, "Ergebnisse/UeberUnter", 579},
                {"Zufluss/SumZu", 560, "Ergebnisse/SaldoLi", 573},
                {"Abfluss/SumZaAb", 567, "Ergebnisse/SaldoLi", 573},
                {"Ergebnisse/SaldoLi", 573, "Ergebnisse/UeberUnter", 579}};
  for (const auto& fall : faelle) {
    // For i = 2 and SumFlMittel the change is made in Folgemonat2, and Stund_555 and Stund_581 are
    // expected.
    for (int i = 0; i < 6; ++i) {
      // One side has to be a std::string, as two character pointers cannot be added.
      const std::string monat = std::string("/") + kMonate[i];
      // 999 occurs nowhere among the sums and results of kPlan, so the change makes a difference
      // in each of the six months.
      EXPECT_EQ(befunde(betrieb({{fall.summe + monat, "999"}})),
                "Stund_" + std::to_string(fall.regel + i) + " /Liq/" + fall.summe + monat + ", Stund_" +
                    std::to_string(fall.ergebnisregel + i) + " /Liq/" + fall.ergebnis + monat);
    }
  }
}

// Two businesses in one message must not influence each other. The second has assets of 601 + 400
// = 1001 against a stated 1000, and only it is reported.
TEST(StundungAntragBetriebe, StandForThemselves) {
  // The first business states Bilanz 2, so without attachments Stund_590 concerns the second
  // alone, while Ausw is 1 in both and draws Stund_591 twice. The expected order goes rule by
  // rule, not business by business.
  const std::string betriebe = betrieb({{"Bilanz", "2"}}) + betrieb({{"Verm/Verm/Wert", "601"}});
  EXPECT_EQ(befunde(betriebe), "Stund_544 [2]/BetVerm/SumVerm/SummVerm");
  // Without attachments, what is said to be attached is missing.
  EXPECT_EQ(befunde(betriebe,
                    "<Anhaenge version=\"3\"><Rueckmeldung><RueckmeldungGewuenscht>false"
                    "</RueckmeldungGewuenscht></Rueckmeldung></Anhaenge>"),
            "Stund_590 [2]/BetVerh/ArtHoehe/Bilanz, Stund_591 /BetVerh/ArtHoehe/Ausw, "
            "Stund_591 [2]/BetVerh/ArtHoehe/Ausw, Stund_544 [2]/BetVerm/SumVerm/SummVerm");
}

}  // namespace
}  // namespace ostralrules_54_0
