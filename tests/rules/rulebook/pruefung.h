// Checks payload XML as the services do: read by the Datenart's own reader, then checkAll of its validator.
#pragma once

#include <algorithm>
#include <boost/any.hpp>
#include <stdexcept>
#include <string>
#include <string_view>

#include "rules/base/meta_keys.h"
#include "rules/engine/validator.h"
#include "rules/model/oxml_reader.h"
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

// The same in one line. Paths are cut down to the field, or to where they first name an occurrence:
// "34113 [2]/Steuer, 34011? Telefon".
inline std::string kurzbefunde(const RecordingErgebnis& ergebnis) {
  std::string text;
  for (const auto& finding : ergebnis.findings) {
    std::string feld = feldText(finding.identifier);
    feld.erase(0, std::min(feld.find('['), feld.rfind('/') + 1));
    text += (text.empty() ? "" : ", ") + finding.fehlerSchluessel +
            (finding.art == ErgebnisArt::hinweis ? "? " : " ") + feld;
  }
  return text;
}

// A message with other content in one element: the first "Name" within or behind the first "Person_B" for
// "Person_B/Name". "-" takes the element out.
inline std::string mitInhalt(std::string_view meldung, std::string_view pfad, std::string_view inhalt) {
  std::string xml(meldung);
  std::size_t begin = 0;
  while (true) {
    const std::string element(pfad.substr(0, pfad.find('/')));
    const std::string anfang = "<" + element + ">";
    const std::string ende = "</" + element + ">";
    begin = xml.find(anfang, begin);
    if (begin == std::string::npos) throw std::invalid_argument(element);
    if (element.size() < pfad.size()) {
      pfad.remove_prefix(element.size() + 1);
      begin += anfang.size();
      continue;
    }
    std::size_t end = xml.find(ende, begin);
    for (std::size_t innen = xml.find(anfang, begin + 1); innen < end; innen = xml.find(anfang, innen + 1))
      end = xml.find(ende, end + 1);
    const std::string neu = inhalt == "-" ? "" : anfang + std::string(inhalt) + ende;
    return xml.replace(begin, end + ende.size() - begin, neu);
  }
}

}  // namespace ostralrules_54_0
