// Checks payload XML as the services do: read by the Datenart's own reader, then checkAll of its validator.
#pragma once

#include <boost/any.hpp>
#include <string>
#include <string_view>

#include "rules/engine/validator.h"
#include "rules/model/oxml_reader.h"
#include "rules/verifiers/constants.h"
#include "tests/rules/engine/formal_run.h"
#include "tests/rules/model/payload_support.h"

namespace ostralrules_54_0 {

inline Payload lies(const IMetaDatenartVZApp& meta, std::string_view xml) {
  Payload payload;
  LoggerImpl logger;
  const auto* const reader = boost::any_cast<const IXMLReader*>(meta.getWert(KEY_XMLReader));
  reader->read(xml, {payload.steuerung, payload.daten}, logger, payload.errors);
  return payload;
}

inline CheckSettings einstellungen(Regelart regelart = Regelart::alle) {
  CheckSettings settings = testSettings();
  settings.regelart = regelart;
  return settings;
}

inline RecordingErgebnis pruefe(const IOVValidator& validator, std::string_view xml,
                                Regelart regelart = Regelart::alle) {
  LoggerImpl logger;
  RecordingErgebnis ergebnis;
  validator.checkAll(lies(validator.getMeta(), xml).daten, {}, ergebnis, einstellungen(regelart), logger);
  return ergebnis;
}

// "/Neue_Adressen[2]/Neue_Adresse/Adresstyp": the path with all occurrences but the first ones. What all
// paths of a test begin with can be left out.
inline std::string feldText(const IIdentifier& feld, std::string_view ohne = {}) {
  std::string text;
  std::string_view rest = feld.getName();
  for (const Index index : feld.getIndices()) {
    const std::size_t end = rest.find('/', 1);
    text += rest.substr(0, end);
    if (index != 1) text += "[" + std::to_string(index) + "]";
    rest.remove_prefix(end == std::string_view::npos ? rest.size() : end);
  }
  return text.starts_with(ohne) ? text.substr(ohne.size()) : text;
}

// One line for each finding: its key, "?" for a hint, and its field.
inline std::string befunde(const RecordingErgebnis& ergebnis, std::string_view ohne = {}) {
  std::string text;
  for (const auto& finding : ergebnis.findings)
    text += finding.fehlerSchluessel + (finding.art == ErgebnisArt::hinweis ? "? " : " ") +
            feldText(finding.identifier, ohne) + "\n";
  return text;
}

}  // namespace ostralrules_54_0
