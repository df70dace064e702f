/*
 * Feeds findings into an OvrErgebnisAdapter and reads back what reaches the host's ResultList. The
 * adapter takes an identifier and combines it with the block, the metadata and the delivery
 * parameters to fill an entry with path, indices, form line, key fields and ticket. The tests also
 * cover how long texts and tickets are shortened, which findings are dropped, and where the
 * private Kennnummer comes from. An adapter writes into the list it was given, so each case starts
 * with an empty list and its own adapter.
 */
#include "zoltovr2/validator/findings_adapter.h"

#include <gtest/gtest.h>

#include <limits>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"
#include "tests/rules/model/sample_datenart.h"
#include "zoltovr2/payload/erklaerung.h"

namespace zolt::ovr2 {
namespace {

namespace sample = ostralrules_54_0::sample;

using plugin2::iface::IndexFelder;

TEST(OvrErgebnisAdapter, TellsWhereAFindingStands) {
  // The fields are changed in a copy and picked by position, so a new order in the sample table
  // would put the line numbers on the wrong fields. A line number of 0 means none: the Mietzeit
  // case expects an empty text.
  auto felder = sample::kFelder;
  felder[5].vordruckZeilennummer = "17";  // Anschaffung
  felder[9].vordruckZeilennummer = "0";   // Mietzeit
  const auto meta = sample::makeDatenart(sample::kDatenart, sample::kGruppen, felder);
  OVRDaten block;
  block.setNutzdatenTicket("T1");
  // This gives the key field of Einheit 3 in Gebaeude 2 a value. The finding on Mieter {2, 3, 2}
  // must find it through the first two indices, although its own last index is 2.
  block.addWert(OVRIdentifier("/Gebaeude/Einheit/Lage", {2, 3, 1}), "OG1");

  // The first and the last index are reported separately, so {2, 3, 2} gives 2 and 2, and {2, 3}
  // gives 2 and 3. Numbers out of range are raised to a floor: a first index of -5 becomes 0, and
  // the smallest possible id becomes -2. An identifier without an id leaves the id text empty.
  const struct {
    OVRIdentifier identifier;
    std::string feldName, ersterIndex, letzterIndex, zeile;
    IndexFelder indexFelder;
    std::string id = {};
  } cases[] = {{{"/Gebaeude/Anschaffung", {4, 1}}, "/Gebaeude[4]/Anschaffung[1]", "4", "1", "17", {}},
               {{"/Gebaeude/Einheit/Mietzeit", {1, 1, 1}},  // the key field's own default
                "/Gebaeude[1]/Einheit[1]/Mietzeit[1]",
                "1",
                "1",
                "",
                {{"Lage", "EG"}}},
               {{"/Gebaeude/Einheit/Mieter", {2, 3, 2}},
                "/Gebaeude[2]/Einheit[3]/Mieter[2]",
                "2",
                "2",
                "",
                {{"Lage", "OG1"}}},
               {{"/Gebaeude/Einheit", {2, 3}}, "/Gebaeude[2]/Einheit[3]", "2", "3", "", {}},
               {{"/Gebaeude/Keller/Lage", {-5, 1, 3}}, "/Gebaeude[0]/Keller[1]/Lage[3]", "0", "3", "", {}},
               {{"/Beteiligter/Name", {1, 1}, 7}, "/Beteiligter[1]/Name[1]", "1", "1", "", {}, "7"},
               {{"/Beteiligter/Name", {1, 1}, std::numeric_limits<Index>::min()},
                "/Beteiligter[1]/Name[1]",
                "1",
                "1",
                "",
                {},
                "-2"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.feldName);
    host::ResultList results;
    OvrErgebnisAdapter ergebnis(host::DeliveryParameters(), block, *meta, results);
    ergebnis.addFehler("/Regel", "key", c.identifier, "Text");
    ASSERT_EQ(results.getFindings().size(), 1u);
    const host::ResultEntry& entry = results.getFindings()[0].entry;
    EXPECT_EQ(entry.feldName, c.feldName);
    EXPECT_EQ(entry.ersterIndex, c.ersterIndex);
    EXPECT_EQ(entry.letzterIndex, c.letzterIndex);
    EXPECT_EQ(entry.vordruckZeilennummer, c.zeile);
    EXPECT_EQ(entry.indexFelder, c.indexFelder);
    // Joining the four texts checks them in one comparison: T1, /Regel, key and Text.
    EXPECT_EQ(entry.nutzdatenTicket + entry.regelName + entry.fehlerSchluessel + entry.text,
              "T1/RegelkeyText");
    EXPECT_EQ(entry.id, c.id);
    EXPECT_EQ(entry.privateKennnummer, "");
  }
}

// A message could exhaust the host with a long text and many errors.
TEST(OvrErgebnisAdapter, CutsLongTextsOfTheMessage) {
  // The limit counts characters and not bytes. 199 letters and one euro sign are 200 characters in
  // 202 bytes and stay whole; with three more letters the text is cut after the euro sign and gets
  // an ellipsis.
  EXPECT_EQ(shortened(std::string(199, 'x') + "€"), std::string(199, 'x') + "€");
  EXPECT_EQ(shortened(std::string(199, 'x') + "€uro"), std::string(199, 'x') + "€…");
  OVRDaten block;
  block.addWert(OVRIdentifier("/Gebaeude/Einheit/Lage", {1, 1, 1}), std::string(1000, 'L'));
  host::ResultList results;
  OvrErgebnisAdapter(host::DeliveryParameters(), block, sample::datenart(), results)
      .addFehler("/Regel", "key", OVRIdentifier("/Gebaeude/Einheit/Mieter", {1, 1, 1}), "Text");
  EXPECT_EQ(results.getFindings().at(0).entry.indexFelder,
            (IndexFelder{{"Lage", std::string(200, 'L') + "…"}}));
}

// By their tickets, callers know which findings belong to which block.
TEST(OvrErgebnisAdapter, KeepsLongTicketsApart) {
  const std::string usual(251, 'T');
  EXPECT_EQ(ticketInFindings(usual), usual);
  // Cutting alone would make these two tickets equal, as they differ in nothing but the last
  // character after about a million others. The short form must therefore depend on the whole
  // ticket.
  const std::string tooLong(1 << 20, 'T');
  EXPECT_LT(ticketInFindings(tooLong + "1").size(), 300u);
  EXPECT_NE(ticketInFindings(tooLong + "1"), ticketInFindings(tooLong + "2"));
}

TEST(OvrErgebnisAdapter, HandsErrorsAndHintsOn) {
  const OVRIdentifier name("/Vermieter/Name", {1, 1});
  const OVRDaten block;
  // A test case drops the testIDNummer error but keeps the hint with the same key and the other
  // error. The info is not handed on in either mode.
  for (const bool testCase : {false, true}) {
    host::DeliveryParameters parameters;
    parameters.testCase = testCase;
    host::ResultList results;
    OvrErgebnisAdapter ergebnis(parameters, block, sample::datenart(), results);
    ergebnis.addInfo("", "info", name, "");
    ergebnis.addHinweis("", "testIDNummer", name, "");
    ergebnis.addFehler("", "testIDNummer", name, "");
    ergebnis.addFehler("", "feldLeer", name, "");

    std::string handedOn;
    for (const host::Finding& finding : results.getFindings())
      handedOn += (finding.severity == host::Severity::kHint ? "?" : "!") + finding.entry.fehlerSchluessel;
    EXPECT_EQ(handedOn, testCase ? "?testIDNummer!feldLeer" : "?testIDNummer!testIDNummer!feldLeer");
    EXPECT_EQ(ergebnis.getHinweisAnzahl(), 1u);
    // A dropped error is not counted either, so the count matches the errors in the list.
    EXPECT_EQ(ergebnis.getFehlerAnzahl(), testCase ? 1u : 2u);
  }
}

TEST(OvrErgebnisAdapter, NamesThePrivateKennnummerOfADeclaration) {
  const OVRIdentifier name("/Vermieter/Name", {1, 1});
  // The block has to be a declaration here, because the Kennnummer is looked up there by the
  // identifier of the finding.
  OVROErklDaten erklaerung;
  erklaerung.addPrivateKennnummer(name, "4711");
  host::ResultList results;
  OvrErgebnisAdapter(host::DeliveryParameters(), erklaerung, sample::datenart(), results)
      .addFehler("", "feldLeer", name, "");
  EXPECT_EQ(results.getFindings().at(0).entry.privateKennnummer, "4711");
}

}  // namespace
}  // namespace zolt::ovr2
