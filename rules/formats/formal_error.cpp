/*
 * Fills the placeholders of a catalogue text one after another in the order given, then leaves the
 * field name, the report and the verdict to the context.
 */
#include "rules/formats/formal_error.h"

#include "rules/base/text.h"

namespace ostralrules_54_0 {

FormalCheckResult reportFormalError(const FormalCheckContext& context, std::string_view errorKey,
                                    RuntimeFormalErrorEnum error, const Platzhalter& platzhalter) {
  std::string text = lookupFormalErrorText(error);
  for (const auto& [name, wert] : platzhalter) text = replaceAllCopy(text, name, wert);
  return context.reportError(errorKey, text);
}

}  // namespace ostralrules_54_0
