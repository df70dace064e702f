// The formal check of one value, as a format sees it, and how its errors are reported.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace ostralrules_54_0 {

class DarstellungsEinstellungen;
class DarstellungsInformation;
class IDaten;
class IDefdatenSteuernummer;
class IErgebnis;
class IIdentifier;
class ValidationLogger;

enum class FormalCheckResult : std::int32_t {
  valid = 0,
  error = 1,
  softError = 2,  // reported, but only because the value is one for test cases: rules may read it
};

// Made on the stack for one value, from objects of the caller that outlive the check.
struct FormalCheckContext {
  const std::string& wert;
  const IIdentifier& identifier;
  IErgebnis& ergebnis;
  bool reportingSuppressed;  // errors count, but nobody hears of them
  const DarstellungsEinstellungen& darstellung;
  IDefdatenSteuernummer* steuernummern;  // null where the host has no tax-office data
  const ValidationLogger& logger;
  const IDaten& daten;  // names the field in texts

  // Fills "<fieldName>" in the text and reports it. Never answers `valid`: formats return what it says.
  FormalCheckResult reportError(std::string_view errorKey, std::string_view text) const;

  // Fills "$Feld.Wert$" and then "$Feld$", the placeholders of texts that a Datenart writes for its own
  // fields.
  std::string substituteFieldPlaceholders(std::string_view text) const;
};

// Reports a text whose placeholders are filled, unless `suppressed`. `softError` for errorkey::testIDNummer,
// else `error`.
FormalCheckResult reportFormalErrorTo(IErgebnis& ergebnis, std::string_view errorKey,
                                      const IIdentifier& identifier, std::string_view text, bool suppressed);

// The text with the field's path for every "<fieldName>".
std::string replaceFieldNamePlaceholder(std::string_view text, const IDaten& daten,
                                        const IIdentifier& identifier);

}  // namespace ostralrules_54_0
