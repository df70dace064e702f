/*
 * Runs one validation from the formal check to the rules. execute lets formalCheck fill the
 * context and the result, then asks continueAfterFormalCheck whether the rules may run; the
 * controller built for them gets the result and the command.
 */
#include "rules/engine/validation_command.h"

#include <utility>

#include "rules/base/meta_interfaces.h"
#include "rules/engine/main_controller.h"

namespace ostralrules_54_0 {

// Members are set up in the order of their declaration: settings_ has to come before darstellung_,
// and both before context_, because the later ones are built from the earlier.
ValidationCommand::ValidationCommand(const IValidatorIntern& regeln, const CheckSettings& settings,
                                     const IMetaDataValidierung& meta, ILogger& logger, const IDaten& daten,
                                     ApplikationsBedingungen bedingungen)
    : logger_(logger),
      settings_(settings),
      darstellung_(meta.getDezimaltrenner(), settings_.darstellungsInformation, meta.getVZJahr()),
      regeln_(regeln),
      context_(meta, settings_, darstellung_, daten, std::move(bedingungen)),
      legalChars_(meta.getAllowedCharacterRanges(), meta.getLegalCharTrie(),
                  meta.isLegalCharCheckDeactivated()),
      reportFormalErrors_(settings_.regelart == Regelart::fehler || settings_.regelart == Regelart::alle) {}

void ValidationCommand::execute(IErgebnis& ergebnis) {
  const auto start = logger_.startTimer();
  formalCheck(ergebnis);
  if (continueAfterFormalCheck(ergebnis)) {
    MainValidatorController controller(ergebnis, *this);
    logger_.debug("Starte alleRegeln");
    regeln_.checkVorkommen(controller);
    regeln_.checkRegeln(controller, settings_);
  }
  logger_.logElapsed("Die Validierung der neuen Schnittstelle benoetigt ", start);
}

// Soft errors alone do not stop the rules under rulesUnlessFormalErrors: with 2 errors and a soft
// count of 2 they run, with 3 errors they do not.
bool ValidationCommand::continueAfterFormalCheck(const IErgebnis& ergebnis) const {
  const char* reason = nullptr;
  if (settings_.checkMode == CheckMode::formalCheckOnly) {
    reason = "Ende der Plausibilitaetspruefung, da nur formale Pruefung.";
  } else if (settings_.checkMode == CheckMode::rulesUnlessFormalErrors &&
             ergebnis.getFehlerAnzahl() > softFormalErrorCount()) {
    reason = "Ende der Plausibilitaetspruefung, da Fehlern in der formalen Pruefung";
  }
  if (reason && logger_.isInfoEnabled()) logger_.debug(reason);
  return !reason;
}

}  // namespace ostralrules_54_0
