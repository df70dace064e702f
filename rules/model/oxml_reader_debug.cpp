/*
 * Puts the identifiers of a data store into one log line shaped like a test case. The entry point
 * builds the line by walking the store and turning each identifier into text with its levels and
 * indices.
 */
#include "rules/model/oxml_reader_debug.h"

#include <algorithm>
#include <exception>
#include <vector>

#include "rules/base/text.h"

namespace ostralrules_54_0 {

std::string identifierText(const IIdentifier& identifier) {
  std::vector<std::string> levels = splitAtChar(identifier.getName(), '/');
  levels.erase(levels.begin());  // what stands before the leading "/"
  // Becomes one text per level where it can: /A/B/C/D with the indices 1 and 4 is filled up with
  // two empty texts and gives /[]/A[1]/B[]/C[]/D[4].
  std::vector<std::string> indices;
  for (const Index index : identifier.getIndices()) indices.push_back(std::to_string(index));
  // Of a long path, two indices belong to its first and its last level.
  if (indices.size() == 2 && levels.size() > 2) indices.insert(indices.begin() + 1, levels.size() - 2, "");

  std::string text = "/[";
  if (identifier.getId() != index::kNoContext) text += std::to_string(identifier.getId());
  text += "]";
  // The longer list sets the number of steps, so surplus levels or indices show up with an empty
  // partner instead of being dropped.
  for (std::size_t i = 0; i < std::max(levels.size(), indices.size()); ++i) {
    text += "/" + (i < levels.size() ? levels[i] : "") + "[" + (i < indices.size() ? indices[i] : "") + "]";
  }
  return text;
}

std::string readerResultAsTestCase(const IDaten& daten, const std::string& datenart,
                                   const std::string& version) {
  std::string text =
      "<Testfall aktiv=\"ja\" nr=\"0\" beschreibung=\"Datenartversion laut oXML-Reader: " + datenart + "-" +
      version + "\" methodName=\"checkAll\"><Daten>";
  for (const auto entry = daten.createIterator(); entry->hasNext(); entry->next()) {
    text += "<Feld name=\"" + identifierText(entry->getIdentifier()) + "\"/>";
  }
  return text + "</Daten><Ergebnis></Ergebnis></Testfall>";
}

void writeReaderDebugOutput(const IDaten& daten, const std::string& datenart, const std::string& version,
                            ILogger& logger) {
  const std::string start = "Ergebnis des oXML-Readers (" + datenart + "_" + version + "): ";
  // The output is a by-product of reading, so a standard exception while building it must not make
  // a successful read fail.
  try {
    logger.info(start + readerResultAsTestCase(daten, datenart, version));
  } catch (const std::exception& error) {
    logger.info(start + "Beim Erstellen der Debug-Ausgabe fliegt folgende Exception: " + error.what());
  }
}

}  // namespace ostralrules_54_0
