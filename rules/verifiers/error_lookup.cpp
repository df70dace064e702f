/*
 * Finds the German text of an error in the shared catalogue, either by enumerator or by error key
 * together with id. The two free functions do the work and the lookup classes forward to them. An
 * error without an entry throws, so a gap in the catalogue shows at once instead of as an empty
 * text.
 */
#include "rules/verifiers/error_lookup.h"

#include <stdexcept>

#include "rules/base/text.h"
#include "rules/verifiers/error_catalogue.h"

namespace ostralrules_54_0 {

std::string lookupFormalErrorText(RuntimeFormalErrorEnum error) {
  if (error == RuntimeFormalErrorEnum::keiner) return {};
  const auto& texte = fehlertexte().byRuntimeError;
  const auto found = texte.find(error);
  if (found == texte.end()) {
    throw std::runtime_error("Unbekannte fehlerId '" + std::to_string(static_cast<std::int32_t>(error)) +
                             "'\n");
  }
  return found->second;
}

std::string lookupFieldtypeErrorText(std::string_view errorKey, FehlerId fehlerId) {
  if (fehlerId == FehlerId::keiner) return {};
  const auto& byErrorKey = fehlertexte().byErrorKey;
  if (const auto texte = byErrorKey.find(errorKey); texte != byErrorKey.end()) {
    // The shared entry is tried first, so a key that has one gives the same text for each id, even
    // if the id has an entry too.
    for (const FehlerId id : {FehlerId::ERRORKEY_VERWENDET_KEINE_FEHLERIDS, fehlerId}) {
      if (const auto found = texte->second.find(id); found != texte->second.end()) return found->second;
    }
  }
  throw std::runtime_error("Unbekannte Kombination aus errorKey '" + std::string(errorKey) +
                           "' und fehlerId '" + std::to_string(static_cast<std::int32_t>(fehlerId)) + "'\n");
}

std::string DefaultFehlerLookup::getFehlertext(std::string_view errorKey, FehlerId fehlerId) const {
  return lookupFieldtypeErrorText(errorKey, fehlerId);
}

std::string DefaultFehlerLookup::getFormalFehlertext(RuntimeFormalErrorEnum error) const {
  return lookupFormalErrorText(error);
}

std::string UtilFehlerLookup::getFehlertext(std::string_view errorKey, FehlerId fehlerId) const {
  std::string text = DefaultFehlerLookup::getFehlertext(errorKey, fehlerId);
  const std::size_t colon = text.find(':');
  // Only a text that begins with "Feld" is cut, at its first colon: "Feld $Feld$: Wert falsch"
  // becomes "Wert falsch".
  if (!text.starts_with("Feld") || colon == std::string::npos) return text;
  const std::size_t start = text.find_first_not_of(kWhitespace, colon + 1);
  return start == std::string::npos ? std::string() : text.substr(start);
}

}  // namespace ostralrules_54_0
