/*
 * Runs one validation from the payload to the finished result. The formal check comes first; the
 * check mode and the number of errors then decide whether the rules run at all. If they do, a
 * controller made for this run links them to the result and to the command.
 */
#include "rules/engine/check_command.h"

#include "rules/base/meta_interfaces.h"
#include "rules/engine/main_controller.h"

namespace ostralrules_54_0 {

// Members are initialised in the order of their declaration. settings_ has to come before
// darstellung_, context_ and reportFormalErrors_, and darstellung_ before context_, because the
// later ones are built from the earlier.
CheckCommand::CheckCommand(const IValidatorIntern& regeln, const CheckSettings& settings,
                           const IMetaDataValidierung& meta, ILogger& logger)
    : logger_(logger),
      settings_(settings),
      darstellung_(meta.getDezimaltrenner(), settings_.darstellungsInformation, meta.getVZJahr()),
      regeln_(regeln),
      context_(meta, settings_, darstellung_),
      legalChars_(meta.getAllowedCharacterRanges(), meta.getLegalCharTrie(),
                  meta.isLegalCharCheckDeactivated()),
      reportFormalErrors_(settings_.regelart == Regelart::fehler || settings_.regelart == Regelart::alle) {}

CheckCommand::CheckCommand(const IValidatorIntern& regeln, const IMetaDataValidierung& meta, ILogger& logger,
                           const IDaten& daten)
    : CheckCommand(regeln, CheckSettings(), meta, logger) {
  // The other constructor has finished by now, so context_ is complete.
  context_.setDaten(daten);
}

void ValidationCommand::execute(const IDaten& daten, const ApplikationsBedingungen& bedingungen,
                                IErgebnis& ergebnis) {
  const auto start = logger().startTimer();
  context().setApplicationConditions(bedingungen);
  context().setDaten(daten);
  formalCheck(ergebnis);
  if (continueAfterFormalCheck(ergebnis)) {
    MainValidatorController controller(ergebnis, *this);
    logger().debug("Starte alleRegeln");
    regeln().checkVorkommen(controller);
    regeln().checkRegeln(controller, settings());
  }
  // Also reached when the run ends after the formal check, so the time covers whichever part was
  // done.
  logger().logElapsed("Die Validierung der neuen Schnittstelle benoetigt ", start);
}

// `reason` stays null as long as the run may go on.
bool ValidationCommand::continueAfterFormalCheck(const IErgebnis& ergebnis) const {
  const char* reason = nullptr;
  if (settings().checkMode == CheckMode::formalCheckOnly) {
    reason = "Ende der Plausibilitaetspruefung, da nur formale Pruefung.";
  } else if (settings().checkMode == CheckMode::rulesUnlessFormalErrors &&
             ergebnis.getFehlerAnzahl() > softFormalErrorCount()) {
    reason = "Ende der Plausibilitaetspruefung, da Fehlern in der formalen Pruefung";
  }
  if (reason && logger().isInfoEnabled()) logger().debug(reason);
  return !reason;
}

}  // namespace ostralrules_54_0
