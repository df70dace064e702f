/*
 * Turns what a rule found into entries of the result sink. The path, kind and id choice that
 * setCurrentRule stores go into the findings that follow, so it has to be called before each rule.
 * A finding has its message expanded and its identifier made external, then recordFinding passes
 * it to the sink and logs it. Formal errors take another way: they go through the command and also
 * mark the field in the context. Questions to the calling application end in an answer or in a
 * ValidatorException.
 */
#include "rules/engine/main_controller.h"

#include "rules/base/meta_interfaces.h"
#include "rules/base/text.h"
#include "rules/engine/message_placeholders.h"
#include "rules/engine/validation_command.h"
#include "rules/formats/formal_check_context.h"
#include "rules/model/bound_reference.h"
#include "rules/model/validation_meta.h"
#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0 {

// The base is built before command_ is set, so it takes context and logger from the parameter.
MainValidatorController::MainValidatorController(IErgebnis& ergebnis, ValidationCommand& command)
    : RuntimeController(command.context(), command.logger()), ergebnis_(ergebnis), command_(command) {}

void MainValidatorController::setCurrentRule(std::string_view regelPfad, ErgebnisArt art, bool keepMappedId) {
  regelPfad_ = regelPfad;
  art_ = art;
  keepMappedId_ = keepMappedId;
}

void MainValidatorController::reportFinding(std::string_view feldName, const IterationState& state,
                                            std::string_view fehlerSchluessel, std::string_view meldung) {
  const ValidationContext& context = getValidationContext();
  // Expanded before the sink is touched, because a placeholder that cannot be read throws.
  const std::string text = expandRuleMessage(context, state, meldung, keepMappedId_);
  RtExternalIdentifier identifier = context.toExternal(identifierForRule(std::string(feldName), state));
  // Position 0 of the state's indices is the id. It replaces the context number that toExternal
  // has put in.
  if (!keepMappedId_) identifier.setId(state.getIndex(0));
  recordFinding(fehlerSchluessel, text, identifier);
}

// Goes through reportFinding and so through the placeholder expansion, where "$$" yields one
// dollar sign: "5$" is passed on as "5$$" and appears as "5$". A single one would turn the rest of
// the text into a placeholder.
void MainValidatorController::reportEvaluationException(std::string_view feldName,
                                                        const IterationState& state,
                                                        std::string_view fehlerSchluessel,
                                                        const std::exception& exception) {
  // The text may quote values of the payload: a dollar sign in it begins no placeholder.
  reportFinding(feldName, state, fehlerSchluessel,
                "Es trat ein Fehler beim Auswerten der Datenprüfung auf: " +
                    replaceAllCopy(exception.what(), "$", "$$"));
}

void MainValidatorController::reportFormalError(std::string_view feldName, const IterationState& state,
                                                std::string_view fehlerSchluessel,
                                                RuntimeFormalErrorEnum error) {
  ValidationContext& context = command_.context();
  const RtInternalIdentifier internal = identifierForRule(std::string(feldName), state);
  const RtExternalIdentifier external = context.toExternal(internal);
  const std::string wert(context.payloadText(internal));
  // A missing field has a message of its own in the metadata, other errors share a text for each
  // kind.
  const std::string text = error == RuntimeFormalErrorEnum::mandatoryField
                               ? context.meta().getRequiredMessage(feldName)
                               : lookupFormalErrorText(error);
  const FormalCheckContext feld{.wert = wert,
                                .identifier = external,
                                .ergebnis = ergebnis_,
                                .reportingSuppressed = false,
                                .darstellung = context.darstellung(),
                                .steuernummern = context.settings().defdatenSteuernummer,
                                .logger = getValidationLogger(),
                                .daten = context.daten()};
  // The value is put in first, then substituteFieldPlaceholders fills what remains. Neither
  // expandRuleMessage nor the kind set by setCurrentRule plays a part here.
  command_.reportFormalError(
      ergebnis_, external, fehlerSchluessel,
      feld.substituteFieldPlaceholders(replaceAllCopy(text, "$<fieldName>.Value$", wert)));
  // The context is marked under the internal identifier, while the report above names the field by
  // the external one.
  context.markFormalError(internal);
}

void MainValidatorController::logRuleNotEvaluated(const std::string& grund) const {
  getValidationLogger().logRuleNotEvaluated(regelPfad_, grund);
}

ValidationResult MainValidatorController::evaluateApplicationCondition(
    const std::string& name, const RtInternalIdentifier& identifier) const {
  const ValidationContext& context = getValidationContext();
  const ValidationLogger& logger = getValidationLogger();
  const RtExternalIdentifier external = context.toExternal(identifier);
  const std::string bedingung = "Applikationsbedingung '" + name + "' ";
  IApplikationsBed* const condition = context.findApplicationCondition(name);
  if (!condition) throwValidatorException(bedingung + "für Regel '" + regelPfad_ + "' fehlt", context.meta());

  // Built before the call so that both handlers just append their ending.
  std::string fehler = bedingung + "in Regel '" + regelPfad_ + "' wirft ";
  try {
    return condition->evaluate(context.daten(), external, {}, context.formallyInvalidExternals(),
                               logger.getLogger())
               ? ValidationResult::holds
               : ValidationResult::fails;
  } catch (const std::exception& exception) {
    fehler += "Exception: '" + std::string(exception.what()) + "'.";
  } catch (...) {
    fehler += "unbekannte Exception";
  }
  if (logger.isFatalEnabled()) logger.error(fehler);
  // Reached from both handlers only, as a successful evaluation has returned. The exception of the
  // application is thus replaced by one that names the condition and the rule.
  throwValidatorException(fehler, context.meta());
}

void MainValidatorController::recordFinding(std::string_view fehlerSchluessel, const std::string& text,
                                            const IIdentifier& identifier) {
  const ValidationLogger& logger = getValidationLogger();
  // The three operations of the sink share one signature, so the kind decides just the member
  // pointer and the trace text.
  const auto add = [&](const char* trace, auto operation) {
    if (logger.isDebugEnabled()) logger.info(trace);
    (ergebnis_.*operation)(regelPfad_, std::string(fehlerSchluessel), identifier, text);
  };
  switch (art_) {
    case ErgebnisArt::fehler:
      add("Fuege Fehler ein", &IErgebnis::addFehler);
      break;
    case ErgebnisArt::hinweis:
      add("Fuege Hinweis ein", &IErgebnis::addHinweis);
      break;
    // Takes info and any value without a case of its own.
    default:
      add("Fuege Info ein", &IErgebnis::addInfo);
  }
  // Comes after the sink has taken the finding: if that throws, no firing is logged.
  logger.logRuleFires(regelPfad_, identifier, getValidationContext().daten());
}

}  // namespace ostralrules_54_0
