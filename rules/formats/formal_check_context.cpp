/*
 * Turns what a format finds wrong into an entry in the caller's result and into the verdict that
 * the format hands back. reportError fills in the field's path and passes everything on to
 * reportFormalErrorTo, which needs no context and decides on both.
 */
#include "rules/formats/formal_check_context.h"

#include "rules/base/data_interfaces.h"
#include "rules/base/text.h"
#include "rules/verifiers/error_keys.h"

namespace ostralrules_54_0 {

FormalCheckResult FormalCheckContext::reportError(std::string_view errorKey, std::string_view text) const {
  return reportFormalErrorTo(ergebnis, errorKey, identifier,
                             replaceFieldNamePlaceholder(text, daten, identifier), reportingSuppressed);
}

std::string FormalCheckContext::substituteFieldPlaceholders(std::string_view text) const {
  // The path stays between dollar signs: for a field with the path A/B, "$Feld$" becomes "$A/B$".
  return replaceAllCopy(replaceAllCopy(text, "$Feld.Wert$", wert), "$Feld$",
                        "$" + daten.getFeldPfad(identifier) + "$");
}

FormalCheckResult reportFormalErrorTo(IErgebnis& ergebnis, std::string_view errorKey,
                                      const IIdentifier& identifier, std::string_view text, bool suppressed) {
  if (!suppressed) {
    ergebnis.addFehler(std::string(kFormalePruefung), std::string(errorKey), identifier, std::string(text));
  }
  // The verdict depends on the key alone, so a suppressed error still counts.
  return errorKey == errorkey::testIDNummer ? FormalCheckResult::softError : FormalCheckResult::error;
}

std::string replaceFieldNamePlaceholder(std::string_view text, const IDaten& daten,
                                        const IIdentifier& identifier) {
  return replaceAllCopy(text, "<fieldName>", daten.getFeldPfad(identifier));
}

}  // namespace ostralrules_54_0
