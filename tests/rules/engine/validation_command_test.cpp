/*
 * Runs the validation command with a rule set that only records its calls, and checks when the
 * rules run and what happens if they fail. Lauf bundles the settings, data, result and logger that
 * a command needs. A test changes these, calls execute() and then looks at the recorded calls,
 * findings and log.
 */
#include "rules/engine/validation_command.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "rules/engine/main_controller.h"
#include "tests/rules/engine/formal_run.h"

namespace ostralrules_54_0 {
namespace {

// Notes which rules the run calls, and asks for a value in between.
class NotierteRegeln final : public IValidatorIntern {
 public:
  void checkVorkommen(MainValidatorController& controller) const override {
    const ValidationContext& context = controller.getValidationContext();
    calls += "Vorkommen ";
    // The value lands between the two names, so "Vorkommen Abel Regeln" also shows that the data
    // could be read when the rules started.
    calls += context.getValue({"Name_0", {1, 1}, index::kNoContext});
  }
  void checkRegeln(MainValidatorController&, const CheckSettings& settings) const override {
    calls += " Regeln";
    // A Regelart beyond alle makes the rules fail; the call is noted before the throw, so it still
    // shows in calls.
    if (settings.regelart > Regelart::alle) throw std::runtime_error("Regelart");
  }

  mutable std::string calls;
};

struct Lauf {
  // The command is built only here, so a test may change settings and data up to this call.
  void execute() { ValidationCommand(regeln, settings, sample::meta(), logger, daten).execute(ergebnis); }

  CheckSettings settings = testSettings();
  DatenImpl daten;
  RecordingErgebnis ergebnis;
  RecordingLogger logger;
  NotierteRegeln regeln;
};

const RtExternalIdentifier kName("/Vermieter/Name", {1, 1}, index::kNoContext);
const RtExternalIdentifier kSteuernummer("/Vermieter/Steuernummer", {1, 1}, index::kNoContext);

TEST(ValidationCommand, RunsRulesAsTheCheckModeSays) {
  const char* const all = "Vorkommen Abel Regeln";
  const struct {
    // The row with the number 3 expects the rules to run despite errors, as with always.
    CheckMode mode;
    bool hasEarlierError;
    const char* steuernummer;
    const char* calls;
  } cases[] = {
      {CheckMode::formalCheckOnly, false, "2801045678903", ""},
      {CheckMode::rulesUnlessFormalErrors, false, "2801045678903", all},
      {CheckMode::rulesUnlessFormalErrors, false, "1", ""},
      {CheckMode::rulesUnlessFormalErrors, true, "2801045678903", ""},
      {CheckMode::always, true, "1", all},
      {static_cast<CheckMode>(3), true, "1", all},
  };
  for (const auto& c : cases) {
    Lauf run;
    run.settings.checkMode = c.mode;
    run.daten.addWert(kName, "Abel");
    run.daten.addWert(kSteuernummer, c.steuernummer);
    // An error from before the run holds the rules back just as one found by the run does, even
    // with valid data.
    if (c.hasEarlierError) run.ergebnis.addFehler("", "frueher", kName, "");
    run.execute();
    EXPECT_EQ(run.regeln.calls, c.calls);
  }
}

TEST(ValidationCommand, LetsFailuresOfTheRulesOut) {
  Lauf run;
  run.settings.regelart = static_cast<Regelart>(4);
  run.logger.enabled = true;
  run.daten.addWert(kName, "");
  EXPECT_THROW(run.execute(), std::runtime_error);
  // The empty name leaves two spaces between the calls.
  EXPECT_EQ(run.regeln.calls, "Vorkommen  Regeln");
  EXPECT_EQ(run.ergebnis.listing(), "");  // only error rules report formal errors
  EXPECT_TRUE(run.logger.contains("debug: Starte alleRegeln"));
}

TEST(ValidationCommand, RefusesDisplaySettingsThatCannotBeUsed) {
  Lauf run;
  run.settings.darstellungsInformation.setWert("DezimalTrenner", ";");
  EXPECT_THROW(run.execute(), UngueltigeDarstellungsInformationException);
}

}  // namespace
}  // namespace ostralrules_54_0
