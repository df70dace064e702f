// Formal checks of single values, as a validation run makes them.
#pragma once

#include <string>

#include "rules/base/validation_logger.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/format_definition.h"
#include "rules/model/default_data.h"
#include "rules/model/meta_datenart.h"

namespace ostralrules_54_0 {

// Outcome of one check, flattened for comparison: the verdict and the key and message of the last
// entry reported.
struct Befund {
  FormalCheckResult result;
  std::string errorKey;  // empty for a valid value
  // The finished message with its placeholders filled in; empty, like the key, when nothing was
  // reported.
  std::string text;
};

// A Datenart of 2023 with the point as decimal separator, and neither groups nor fields.
inline MetaDatenartVZApp& testModel() {
  // Built on the first call and then shared by all callers in the test program, so a change made
  // through the returned reference would carry over into later tests.
  static MetaDatenartVZApp model({.datenart = "Test",
                                  .appVersion = "1",
                                  .version = "1.0",
                                  .vzBasiert = true,
                                  .vz = 2023,
                                  .rootElementName = "Test"},
                                 {}, {});
  return model;
}

// The stored separator is fixed to the point and the year to 2023; a test varies only the
// information. A KEY_DezimalTrenner in it changes the shown separator, not the stored one.
inline DarstellungsEinstellungen einstellungen(const DarstellungsInformation& information) {
  return {'.', information, 2023};
}

// The field's path in messages is "/[]/Test[1]/Feld[1]".
inline Befund check(const IFormatDefinition& format, const std::string& wert,
                    const DarstellungsInformation& information = {},
                    IDefdatenSteuernummer* steuernummern = nullptr) {
  // One index for each step of the path: Test[1], then Feld[1].
  const RtExternalIdentifier feld("/Test/Feld", {1, 1}, index::kNoContext);
  const DarstellungsEinstellungen darstellung = einstellungen(information);
  const DatenImpl daten;
  ErgebnisFacade ergebnis;
  LoggerImpl logger;
  // Reporting must not be suppressed here, because the error key and text are read back from the
  // entries; without an entry, an invalid value would look like a valid one.
  const FormalCheckResult result = format.validate({.wert = wert,
                                                    .identifier = feld,
                                                    .ergebnis = ergebnis,
                                                    .reportingSuppressed = false,
                                                    .darstellung = darstellung,
                                                    .steuernummern = steuernummern,
                                                    .logger = ValidationLogger(logger),
                                                    .daten = daten},
                                                   testModel().metaDataValidierung());
  const auto& eintraege = ergebnis.getEintraege();
  if (eintraege.empty()) return {result, "", ""};
  // If a check reports more than once, the last entry wins.
  return {result, eintraege.back().fehlerSchluessel, eintraege.back().meldungstext};
}

}  // namespace ostralrules_54_0
