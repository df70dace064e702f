// One validation run: the formal check of every stored value, then the rules.
#pragma once

#include <cstdint>
#include <string_view>

#include "rules/base/data_interfaces.h"
#include "rules/base/legal_chars.h"
#include "rules/base/validation_logger.h"
#include "rules/engine/validation_context.h"
#include "rules/engine/validator.h"
#include "rules/formats/display_settings.h"

namespace ostralrules_54_0 {

class IMetaDataValidierung;

// Holds everything that belongs to one run. Rules, model, logger and data outlive it.
class ValidationCommand {
 public:
  // Throws UngueltigeDarstellungsInformationException for display settings that cannot be used.
  ValidationCommand(const IValidatorIntern& regeln, const CheckSettings& settings,
                    const IMetaDataValidierung& meta, ILogger& logger, const IDaten& daten,
                    ApplikationsBedingungen bedingungen = {});
  ValidationCommand(const ValidationCommand&) = delete;
  ValidationCommand& operator=(const ValidationCommand&) = delete;

  // The whole run, to be called once. Throws what ends it: everything but the std::runtime_error of a single
  // rule.
  void execute(IErgebnis& ergebnis);

  // Its first half. Looks at every value of the data once: address, length, blanks, characters, format.
  // Reports what is wrong in the order of the data, then the names that the model lacks, and fills the
  // context with all the rest. To be called once.
  void formalCheck(IErgebnis& ergebnis);

  // Reports a formal error as formalCheck does: under the rule "formalePruefung", and only when the settings
  // ask for errors. Fills "<fieldName>" in the text.
  void reportFormalError(IErgebnis& ergebnis, const IIdentifier& identifier,
                         std::string_view fehlerSchluessel, std::string_view text) const;

  const ValidationLogger& logger() const { return logger_; }
  ValidationContext& context() { return context_; }
  // Values that formats refuse, but only because they are for test cases.
  std::uint32_t softFormalErrorCount() const { return softFormalErrorCount_; }

 private:
  class FieldCheck;  // what formalCheck does with one value (formal_check.cpp)

  bool continueAfterFormalCheck(const IErgebnis& ergebnis) const;

  ValidationLogger logger_;
  CheckSettings settings_;
  DarstellungsEinstellungen darstellung_;
  const IValidatorIntern& regeln_;
  ValidationContext context_;
  LegalCharTester legalChars_;
  bool reportFormalErrors_;
  std::uint32_t softFormalErrorCount_ = 0;
};

}  // namespace ostralrules_54_0
