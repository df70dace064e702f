// What a rule receives: the questions of RuntimeController, and the way to report what it finds.
#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

#include "rules/engine/runtime_controller.h"
#include "rules/model/default_data.h"

namespace ostralrules_54_0 {

class ValidationCommand;
enum class RuntimeFormalErrorEnum : std::int32_t;

// Made for the rules of one run, after the formal check. A finding reaches the result sink at once, and as
// often as it is reported.
//
// A rule walks its states and reports each that its condition does not rule out. A std::runtime_error on the
// way ends the rule, not the run: the rule hands it to reportEvaluationException with the first state of its
// space.
class MainValidatorController final : public RuntimeController {
 public:
  // Refers to both.
  MainValidatorController(IErgebnis& ergebnis, ValidationCommand& command);

  // Before each rule. `regelPfad` is its path: "/AenderungAdresse/Ordnungsbegriff/Ordnungsbegriff_fehlt".
  // With `keepMappedId` findings carry the payload's context number in place of the state's id.
  void setCurrentRule(std::string_view regelPfad, ErgebnisArt art, bool keepMappedId = false);

  // A finding of the current rule for a field, given by its UniqueName, at the state. Placeholders in the
  // message are filled (message_placeholders.h); where that throws, nothing is reported.
  void reportFinding(std::string_view feldName, const IterationState& state,
                     std::string_view fehlerSchluessel, std::string_view meldung);
  // A finding that says why the rule could not be evaluated.
  void reportEvaluationException(std::string_view feldName, const IterationState& state,
                                 std::string_view fehlerSchluessel, const std::exception& exception);
  // What occurrence rules report in place of findings: a missing field ("mandatoryField") or a key that
  // repeats ("uniqueIndex"). The field is invalid from then on, also where the settings keep formal errors
  // from being reported.
  void reportFormalError(std::string_view feldName, const IterationState& state,
                         std::string_view fehlerSchluessel, RuntimeFormalErrorEnum error);

  void logRuleNotEvaluated(const std::string& grund) const override;

  // Asks the calling application; `holds` or `fails`. Throws ValidatorException for an unknown condition and
  // for one that throws.
  ValidationResult evaluateApplicationCondition(const std::string& name,
                                                const RtInternalIdentifier& identifier) const;

 private:
  void recordFinding(std::string_view fehlerSchluessel, const std::string& text,
                     const IIdentifier& identifier);

  IErgebnis& ergebnis_;
  ValidationCommand& command_;
  std::string regelPfad_;
  ErgebnisArt art_ = ErgebnisArt::fehler;
  bool keepMappedId_ = false;
};

}  // namespace ostralrules_54_0
