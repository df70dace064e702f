// The formal error catalogue: one JSON document that names every formal error with its German text, and the
// two tables that look-ups read (error_lookup.h).
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0 {

// ERRORKEY_VERWENDET_KEINE_FEHLERIDS is the only entry where it occurs.
using FehlerIdZuFehlertextMap = std::map<FehlerId, std::string>;

struct Fehlertexte {
  std::map<RuntimeFormalErrorEnum, std::string> byRuntimeError;
  std::map<std::string, FehlerIdZuFehlertextMap, std::less<>> byErrorKey;
};

// The document. Its "formalErrors" are what is loaded; its "parameters" explain the placeholders to readers.
std::string buildFehlertexteJson();

// Throws std::runtime_error "Fehler beim Initialisieren der Fehlertexte: ..." for a text that is not JSON, a
// number that occurs twice, and unless every runtime error has its text.
Fehlertexte loadFehlertexte(const std::string& json);

// The tables of the document, loaded by the first call. A call that throws leaves the next one to try again.
const Fehlertexte& fehlertexte();

// From the placeholders of the document ("<MaxLaenge>") to those that checks fill ("<maxLength>").
std::string convertPlaceholders(std::string_view text);

}  // namespace ostralrules_54_0
