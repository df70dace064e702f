// The validator step with a validator that does what each test wants.

#include "zoltovr2/validator/validator_step.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/settings_keys.h"
#include "host/zoltapi/settings_store.h"
#include "host/zoltapi/tax_offices.h"
#include "rules/base/exceptions.h"
#include "rules/base/tax_office_data.h"
#include "tests/rules/model/sample_datenart.h"
#include "tests/zoltovr2/captured_log.h"

namespace zolt::ovr2 {
namespace {

using namespace ostralrules_54_0;

// Stands in for a rule set. checkAll() is const and reports through its arguments, so a script
// that has to hand something to its test captures a local variable by reference.
class ScriptedValidator final : public IOVValidator {
 public:
  using Script = std::function<void(IErgebnis&, const CheckSettings&, ILogger&)>;

  explicit ScriptedValidator(Script script, std::string_view schemaVersion = "1.3")
      : script_(std::move(script)) {
    // A copy of the sample, so the schema version of one validator leaves the others alone.
    DatenartDescriptor descriptor = sample::kDatenart;
    descriptor.schemaSpecificationVersion = schemaVersion;
    meta_ = sample::makeDatenart(descriptor);
  }

  void checkAll(const IDaten&, const ApplikationsBedingungen& bedingungen, IErgebnis& ergebnis,
                const CheckSettings& settings, ILogger& logger) const override {
    // Stands here so that each test that gets as far as the validator also proves that the step
    // passes this condition.
    EXPECT_TRUE(bedingungen.contains("ZOLT_DV_Freigabedatum_pruefen"));
    // A null script means a validator without findings; calling the empty std::function would
    // throw std::bad_function_call.
    if (script_) script_(ergebnis, settings, logger);
  }
  const IMetaDatenartVZApp& getMeta() const override { return *meta_; }
  boost::any getProperty(std::string_view) const override { return {}; }

 private:
  Script script_;
  // getMeta() hands out a reference to this object, so the validator must outlive the step that
  // uses it.
  std::unique_ptr<const MetaDatenartVZApp> meta_;
};

class OvrValidatorTest : public testing::Test {
 protected:
  // Builds handle and step anew, so a test may change settings, parameters and block between two
  // calls. The results are not emptied and carry over.
  std::int32_t check(const IOVValidator& validator) {
    const host::HostHandle handle(settings);
    OvrValidator step(validator);
    log.lines.clear();
    return step.process(parameters, block, {&handle, &taxOffices}, results);
  }

  std::shared_ptr<host::Settings> settings = std::make_shared<host::Settings>();
  host::DeliveryParameters parameters;
  host::ProcessContext taxOffices;
  host::ResultList results;
  OVRDaten block{"/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]"};
  CapturedLog log;
};

using Lines = std::vector<std::string>;

// Errors outrank hints: 3 errors and 2 hints give the code for errors, and the line counts the 3
// errors alone. The last case also expects that findings of the earlier runs leave its answer at
// 0.
TEST_F(OvrValidatorTest, AnswersTheWorstFinding) {
  const struct {
    int fehler, hinweise;
    std::int32_t result;
    std::string line;
  } cases[] = {{3, 2, 610001002, "2 Es wurden 3 Plausibilisierungsfehler gefunden"},
               {0, 2, 610001003, "2 Es wurden 2 Hinweise gefunden"},
               {0, 0, 0, "1 Beende Validierung: Keine Fehler gefunden"}};
  for (const auto& c : cases) {
    const OVRIdentifier name("/Vermieter/Name", {1, 1});
    const ScriptedValidator validator([&](IErgebnis& ergebnis, const CheckSettings&, ILogger&) {
      // All findings carry the same name and must still count one by one.
      for (int i = 0; i < c.fehler; ++i) ergebnis.addFehler("", "", name, "");
      for (int i = 0; i < c.hinweise; ++i) ergebnis.addHinweis("", "", name, "");
    });
    EXPECT_EQ(check(validator), c.result);
    EXPECT_EQ(log.lines, Lines{c.line});
  }
}

TEST_F(OvrValidatorTest, AsksForTheRulesThatTheCallerWants) {
  const struct {
    host::WantedRules wanted;
    Regelart regelart;
  } cases[] = {{host::WantedRules::kErrors, Regelart::fehler},
               {host::WantedRules::kHints, Regelart::hinweise},
               {host::WantedRules::kAll, Regelart::alle}};
  for (const auto& c : cases) {
    parameters.rules = c.wanted;
    check(ScriptedValidator([&](IErgebnis&, const CheckSettings& checkSettings, ILogger&) {
      // The wanted rules decide regelart alone; the check mode is the same in all three cases.
      EXPECT_EQ(checkSettings.regelart, c.regelart);
      EXPECT_EQ(checkSettings.checkMode, CheckMode::always);
      EXPECT_EQ(checkSettings.defdatenSteuernummer->getLandZuFinanzamt(91), "BY");
    }));
  }
}

// The same fourteen digits give 12:30:05 in a test case and are refused with 610001019 outside of
// one. Eight digits mean midnight. Seven digits, month 13 and letters give 610001861.
TEST_F(OvrValidatorTest, ChecksForTheTestDateInTestCasesOnly) {
  const DateTime midnight = DateTime::of({2024, 1, 15});
  const DateTime noon = DateTime::of({2024, 1, 15}, {12, 30, 5});
  const struct {
    std::string text;
    bool testCase;
    std::int32_t result;
    DateTime now;  // none: the validator does not run
  } cases[] = {{"20240115123005", true, 0, noon},        {"20240115", true, 0, midnight},
               {"20240115123005", false, 610001019, {}}, {"2024011", true, 610001861, {}},
               {"20241315", true, 610001861, {}},        {"morgen frueh", true, 610001861, {}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.text);
    settings->set(plugin2::iface::settings_key::kTestDatum, c.text);
    parameters.testCase = c.testCase;
    // Fresh for each case: where the step stops before the validator, it must still equal the {}
    // of the table.
    DateTime now;
    const ScriptedValidator validator(
        [&](IErgebnis&, const CheckSettings& checkSettings, ILogger&) { now = checkSettings.referenceTime; });
    EXPECT_EQ(check(validator), c.result);
    EXPECT_EQ(now, c.now);
    // Compares the beginning of the line only, because a reason follows the colon.
    if (c.result == 610001861) {
      EXPECT_TRUE(log.lines.at(0).starts_with("4 Fehler beim Auswerten des Test-Datums '" + c.text + "': "));
    }
  }
}

TEST_F(OvrValidatorTest, ReportsEmptyGroups) {
  block.setNutzdatenTicket("T2");
  block.addWert(OVRIdentifier("/Gebaeude/Einheit", {3, 1}), "");
  block.addWert(OVRIdentifier("/Gebaeude/Anschaffung", {3, 1}), "");
  // Must leave the results empty, or the single finding expected below could not be put down to
  // the second run.
  EXPECT_EQ(check(ScriptedValidator(nullptr, "1.3")), 0);
  EXPECT_TRUE(results.getFindings().empty());

  // The script is null here too, so the finding comes from the step and not from the validator.
  // Two values are empty, but one finding is expected, for the first.
  EXPECT_EQ(check(ScriptedValidator(nullptr, "2.0")), 610001002);
  ASSERT_EQ(results.getFindings().size(), 1u);
  const host::ResultEntry& entry = results.getFindings()[0].entry;
  // The path of the block, then the name with its indexes: {3, 1} becomes Gebaeude[3] and
  // Einheit[1].
  const std::string pfad = "/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Gebaeude[3]/Einheit[1]";
  EXPECT_EQ(entry.feldName, pfad);
  EXPECT_EQ(entry.text, "Der Kontext '" + pfad + "' ist leer.");
  EXPECT_EQ(entry.nutzdatenTicket, "T2");
  // Of the indexes {3, 1} the outer one is reported here; the inner one shows in the path alone.
  EXPECT_EQ(entry.ersterIndex, "3");
  EXPECT_EQ(entry.letzterIndex, "");
  EXPECT_EQ(entry.regelName, "formalePruefung");
  EXPECT_EQ(entry.fehlerSchluessel, "kontextLeer");
}

// The exception must not leave process(): it becomes a code and one line, whose text is the fourth
// argument.
TEST_F(OvrValidatorTest, FailsWithItsValidator) {
  const ScriptedValidator validator([](IErgebnis&, const CheckSettings&, ILogger&) {
    throw ValidatorException("", "", "", "Regelwerk defekt");
  });
  EXPECT_EQ(check(validator), 610001032);
  EXPECT_EQ(log.lines, Lines{"4 Aufruf des Validators scheiterte: Regelwerk defekt"});
}

// Six calls fall on four levels: debug and info share 1, error and fatal share 4. The trace line
// is expected in both rounds, so the setting changes what isTraceEnabled() answers and holds no
// line back.
TEST_F(OvrValidatorTest, MarksTheLinesOfTheRulesRuntime) {
  for (const bool tracing : {false, true}) {
    settings->set(plugin2::iface::settings_key::kOvrDebug, tracing ? "true" : "false");
    check(ScriptedValidator([&](IErgebnis&, const CheckSettings&, ILogger& logger) {
      EXPECT_EQ(logger.isTraceEnabled(), tracing);
      logger.trace("a");
      logger.debug("b");
      logger.info("c");
      logger.warn("d");
      logger.error("e");
      logger.fatal("f");
    }));
    // The last line is the closing one of the step itself, without the "OVR" mark.
    log.lines.pop_back();
    EXPECT_EQ(log.lines, (Lines{"0 OVR  a", "1 OVR  b", "1 OVR  c", "3 OVR  d", "4 OVR  e", "4 OVR  f"}));
  }
}

}  // namespace
}  // namespace zolt::ovr2
