/*
 * Tests the check that decides whether a payload block may carry RABE data and whether its ids are
 * well formed. A fixture fills a new block with values for four fields, adds the ids under test,
 * runs the step and keeps what it logged. The tests then compare the return code and, where the
 * same code has several causes, the text of the single log line. Form, step and log live as long
 * as one test, while block and log lines start afresh with each call of the helper.
 */
#include "zoltovr2/steps/rabe_check.h"

#include <gtest/gtest.h>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"
#include "tests/rules/model/sample_datenart.h"
#include "tests/zoltovr2/captured_log.h"
#include "util/return_codes.h"

namespace zolt::ovr2 {
namespace {

using namespace ostralrules_54_0;

// Set on the whole Datenart, this permits RABE data; the form without it in the first test is
// refused.
constexpr AnnotationRecord kRabe[] = {{"RABE_DV", "ja"}};
constexpr AnnotationRecord kKeineRabe[] = {{"KEINE_RABE_NUTZDATEN_FELDER", "ja"}};
// The ban stands on the group "/Absender" here. Its field Name has no annotation of its own, so a
// refusal for Name shows that the ban reaches down from the group, whereas Kuerzel is banned
// directly.
constexpr ContainerRecord kGruppen[] = {{.path = "/Antrag"},
                                        {.path = "/Absender", .annotations = kKeineRabe}};
constexpr FieldRecord kFelder[] = {
    {.uniqueName = "Betrag", .path = "/Antrag/Betrag"},
    {.uniqueName = "Datum", .path = "/Antrag/Datum"},
    {.uniqueName = "Kuerzel", .path = "/Antrag/Kuerzel", .annotations = kKeineRabe},
    {.uniqueName = "Name", .path = "/Absender/Name"}};

constexpr const char* kRabeId = "rc36600000000000000000000000000n";
constexpr const char* kUuid = "0f8fad5b-d9cb-469f-a165-70867728950e";

class CheckRabeDatenTest : public testing::Test {
 protected:
  // Checks a block with these data, in which the fields "/Antrag/..." and "/Absender/..." have values.
  std::int32_t check(const std::string& rabeId, const std::string& verifikationsId = {},
                     const std::vector<std::pair<std::string, std::string>>& referenzen = {},
                     CheckRabeDaten* step = nullptr) {
    // A new block for each call, so that ids from an earlier call cannot make a later one fail.
    OVRDaten block;
    block.setNutzdatenTicket("T1");
    // All four fields get a value, because a ReferenzID on a field without one is refused for that
    // reason alone. The paths have no indices; the log shows them as "/Antrag[1]/Betrag[1]".
    for (const FieldRecord& feld : kFelder) block.addWert(OVRIdentifier(std::string(feld.path), true), "x");
    block.getRabeDaten().setRabeId(rabeId);
    block.getRabeDaten().setVerifikationsId(verifikationsId);
    for (const auto& [feld, referenzId] : referenzen)
      block.getRabeDaten().setReferenzId(OVRIdentifier(feld, true), referenzId);
    // Needed before the step runs: line() gives "?" unless there is exactly one line, so leftovers
    // from an earlier call would hide the text.
    log.lines.clear();
    return (step ? *step : permitting).process(parameters, block, {}, results);
  }
  // Text of the one line that the last check wrote.
  std::string line() const { return log.lines.size() == 1 ? log.lines.front() : "?"; }

  // Works on a copy of the sample Datenart and swaps only its annotations, so the shared sample
  // stays as it is.
  static MetaDatenartVZApp makeMeta(std::span<const AnnotationRecord> annotations) {
    DatenartDescriptor datenart = sample::kDatenart;
    datenart.annotations = annotations;
    return {datenart, kGruppen, kFelder};
  }

  // Must stay above the step below: members are initialized in the order of their declaration, and
  // the step is built from this object.
  const MetaDatenartVZApp meta = makeMeta(kRabe);
  // The flags mean: RABE data are permitted, and not just for test deliveries. The last argument
  // lists the permitted Testmerker and matters when the second flag is set.
  CheckRabeDaten permitting{meta, true, false, ""};
  host::DeliveryParameters parameters;
  host::ResultList results;
  CapturedLog log;
};

// Three things can forbid RABE data: the first flag of the step, the Testmerker and the Datenart.
// All give the same code; the log text tells the flag and the Datenart apart.
TEST_F(CheckRabeDatenTest, RefusesDataThatTheDeliveryMayNotHave) {
  CheckRabeDaten never(meta, false, false, "");
  EXPECT_EQ(check("", "", {}, &never), util::ZOLT_OK);
  // A VerifikationsID alone already counts as RABE data. The ban is tested before the ids
  // themselves: the same input gives KEINE_RABEID in the next test, where RABE data are permitted.
  EXPECT_EQ(check("", "V1", {}, &never), util::ZOLT_IO_READER_RABE_FEHLER);
  EXPECT_EQ(
      line(),
      "4 Fuer diese Kombination von Datenart und Testmerker duerfen keine RABE-bezogenen Angaben gemacht "
      "werden");

  // The list is split at "|" and compared by whole entries: "70000000" is the beginning of both,
  // yet matches neither. An empty list admits any of the non-empty markers tried here, while a
  // delivery without a marker fails with both steps.
  CheckRabeDaten someTests(meta, true, true, "700000004|700000001");
  CheckRabeDaten allTests(meta, true, true, "");
  const struct {
    const char* testmerker;
    bool some;
    bool all;
  } cases[] = {{"", false, false}, {"700000001", true, true}, {"70000000", false, true}};
  for (const auto& c : cases) {
    parameters.header.testmerker = c.testmerker;
    EXPECT_EQ(check(kRabeId, "", {}, &someTests) == util::ZOLT_OK, c.some) << c.testmerker;
    EXPECT_EQ(check(kRabeId, "", {}, &allTests) == util::ZOLT_OK, c.all) << c.testmerker;
  }

  // The step itself permits RABE data here, so the refusal can only come from the missing
  // annotation.
  const MetaDatenartVZApp withoutRabe = makeMeta({});
  CheckRabeDaten otherDatenart(withoutRabe, true, false, "");
  EXPECT_EQ(check(kRabeId, "", {}, &otherDatenart), util::ZOLT_IO_READER_RABE_FEHLER);
  EXPECT_EQ(line(), "4 Fuer diese Datenart duerfen keine RABE-bezogenen Angaben gemacht werden");
}

TEST_F(CheckRabeDatenTest, ChecksRabeIdAndVerifikationsId) {
  // A VerifikationsID may have 250 characters but not 251, and neither a blank nor a letter
  // outside ASCII. It also needs a RabeID beside it. The refused RabeIDs are near misses of
  // kRabeId: one differs only in its last character, one is a single zero short, others change the
  // beginning.
  const struct {
    std::string rabeId;
    std::string verifikationsId;
    std::int32_t code;
  } cases[] = {
      {kRabeId, "", util::ZOLT_OK},
      {kRabeId, std::string(250, '~'), util::ZOLT_OK},
      {"", "V1", util::ZOLT_IO_READER_KEINE_RABEID},
      {"rc36600000000000000000000000000m", "", util::ZOLT_IO_READER_RABEID_UNGUELTIG},
      {"rc3660000000000000000000000000n", "", util::ZOLT_IO_READER_RABEID_UNGUELTIG},
      {"rd36600000000000000000000000000w", "", util::ZOLT_IO_READER_RABEID_UNGUELTIG},
      {"rc000000000000000000000000000002", "", util::ZOLT_IO_READER_RABEID_UNGUELTIG},
      {"rc36700000000000000000000000000r", "", util::ZOLT_IO_READER_RABEID_UNGUELTIG},
      {"rc3660000000000000000000000000ln", "", util::ZOLT_IO_READER_RABEID_UNGUELTIG},
      {kRabeId, std::string(251, 'x'), util::ZOLT_IO_READER_RABE_VERIFIKATIONSID_UNGUELTIG},
      {kRabeId, "a b", util::ZOLT_IO_READER_RABE_VERIFIKATIONSID_UNGUELTIG},
      {kRabeId, "Ä", util::ZOLT_IO_READER_RABE_VERIFIKATIONSID_UNGUELTIG},
  };
  for (const auto& c : cases) EXPECT_EQ(check(c.rabeId, c.verifikationsId), c.code) << c.rabeId;
}

TEST_F(CheckRabeDatenTest, ChecksTheFormOfAReferenzId) {
  // Each id breaks one rule and keeps those tested before it. In the second a hyphen has moved by
  // one place, but the length is still 36. The third has version 5 where 4 is required. In the
  // last, the fourth group begins with c, binary 1100, whose top bits are 11 instead of the 10
  // that a (1010) has.
  const struct {
    const char* referenzId;
    const char* reason;
  } cases[] = {{"0f8fad5b-d9cb-469f-a165-70867728950", "Falsche Laenge"},
               {"0f8fad5bd-9cb-469f-a165-70867728950e", "Bindestriche \"-\" nicht richtig gesetzt"},
               {"0f8fad5b-d9cb-569f-a165-70867728950e", "Falsche UUID-Version"},
               {"0f8fad5b-d9cb-469f-a165-70867728950g", "Unerlaubte Zeichen"},
               {"0f8fad5b-d9cb-469f-c165-70867728950e", "Falsche Variant-Bits"}};
  for (const auto& c : cases) {
    EXPECT_EQ(check(kRabeId, "", {{"/Antrag/Betrag", c.referenzId}}),
              util::ZOLT_IO_READER_RABE_REFERENZID_UNGUELTIG);
    EXPECT_EQ(line(), std::string("1 RabeDaten: Nutzdatenblock \"T1\", ReferenzID von Feld "
                                  "\"/Antrag[1]/Betrag[1]\" ist nicht im UUID-Format: ") +
                          c.reason);
  }
}

TEST_F(CheckRabeDatenTest, AllowsOneReferenzIdPerFilledFieldWhereTheFormAllowsIt) {
  // The second case repeats the first UUID in capitals and is a duplicate, so case does not count;
  // the first differs in its leading digit and passes. "/Antrag/Zeit" has no value in the block.
  // For the accepted case "?" is expected, which is what line() gives when nothing was logged.
  const struct {
    std::vector<std::pair<std::string, std::string>> referenzen;
    std::int32_t code;
    const char* line;
  } cases[] = {
      {{{"/Antrag/Betrag", kUuid}, {"/Antrag/Datum", "1F8FAD5B-D9CB-469F-A165-70867728950E"}},
       util::ZOLT_OK,
       "?"},
      {{{"/Antrag/Betrag", kUuid}, {"/Antrag/Datum", "0F8FAD5B-D9CB-469F-A165-70867728950E"}},
       util::ZOLT_IO_READER_RABE_REFERENZIDS_NICHT_EINDEUTIG,
       "1 RabeDaten: Der Nutzdatenblock \"T1\" enthaelt mehrfach vorkommende ReferenzIDs"},
      {{{"/Antrag/Zeit", kUuid}},
       util::ZOLT_IO_READER_RABE_REFERENZID_UNGUELTIG,
       "1 RabeDaten: Nutzdatenblock \"T1\", fuer das Feld \"/Antrag[1]/Zeit[1]\" wurde eine ReferenzId aber "
       "kein Wert angegeben."},
      {{{"/Antrag/Kuerzel", kUuid}},
       util::ZOLT_IO_READER_RABE_REFERENZID_NICHT_ERLAUBT,
       "1 RabeDaten: Fuer das Feld \"/Antrag/Kuerzel\" darf keine ReferenzId angegeben werden."},
      {{{"/Absender/Name", kUuid}},
       util::ZOLT_IO_READER_RABE_REFERENZID_NICHT_ERLAUBT,
       "1 RabeDaten: Fuer das Feld \"/Absender/Name\" darf keine ReferenzId angegeben werden."},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(check(kRabeId, "", c.referenzen), c.code);
    EXPECT_EQ(line(), c.line);
  }
}

}  // namespace
}  // namespace zolt::ovr2
