/*
 * Reads the tables of names and looks up what a field or group is called. The lookups go through
 * findLine, which searches the Datenart's own table before the common words; find falls back on
 * translating the element word by word, and the variants for repeated groups fall back on find.
 * Only title and isNamedByDatenart look at the own table alone.
 */
#include "plugins/checkOstralNachricht/resources/labels.h"

#include <stdexcept>
#include <utility>

#include "util/text.h"

namespace zolt::ostralnachricht {
namespace {

constexpr std::string_view kNoName = "-";

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole text is the element.
std::string_view elementOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

Labels::Table Labels::readTable(std::istream& lines) {
  Table table;
  for (std::string line; std::getline(lines, line);) {
    if (line.empty() || line.starts_with('#')) continue;
    const auto [key, label] = util::splitAtFirst(line, "\t");
    if (key.empty() || label.empty() || util::contains(label, "\t")) {
      throw std::runtime_error("Zwischen Name und Beschriftung muss genau ein Tabulator stehen: " + line);
    }
    if (!table.emplace(key, label).second) throw std::runtime_error("Zwei Zeilen beschriften " + key);
  }
  return table;
}

// The suffix is appended before the element is cut off, so "/A/Betrieb" with "[]" tries
// "/A/Betrieb[]", then "Betrieb[]" in both tables. The result points into a table and lives as
// long as this object.
const std::string* Labels::findLine(std::string_view path, std::string_view suffix) const {
  const std::string whole = std::string(path).append(suffix);
  const std::string_view element = elementOf(whole);
  for (const auto& [table, name] :
       {std::pair(&own_, std::string_view(whole)), {&own_, element}, {&words_, element}})
    if (const auto line = table->find(name); line != table->end()) return &line->second;
  return nullptr;
}

std::string Labels::find(std::string_view path) const {
  const std::string* const line = findLine(path);
  const std::string label = line ? *line : translate(elementOf(path));
  return label == kNoName ? std::string() : label;
}

// A line with "[]" wins even from the common words over a plain line of the Datenart, since find
// comes second.
std::string Labels::findForAll(std::string_view path) const {
  const std::string* const line = findLine(path, "[]");
  return line ? *line : find(path);
}

std::string Labels::findWithNumber(std::string_view path) const {
  if (const std::string* const line = findLine(path, "[#]")) return *line;
  const std::string label = find(path);
  // An empty name stays empty, or a group without a heading would get a bare number.
  return label.empty() ? label : "#. " + label;
}

// A line with the name "-" counts as well; one that exists only with "[]" or "[#]" doesn't.
bool Labels::isNamedByDatenart(std::string_view path) const {
  return own_.contains(path) || own_.contains(elementOf(path));
}

std::string Labels::translate(std::string_view element) const {
  std::string label;
  for (const std::string& word : util::splitAtAny(element, "_")) {
    const auto known = words_.find(word);
    if (!label.empty()) label += ' ';
    label += known == words_.end() ? word : known->second;
  }
  return label;
}

// Needs the full path in the own table, so a title is never pieced together from words.
const std::string& Labels::title(std::string_view outermostGroup) const {
  const auto own = own_.find(outermostGroup);
  if (own == own_.end()) throw std::runtime_error("Kein Titel: " + std::string(outermostGroup));
  return own->second;
}

void Labels::checkOwnNames(const std::set<std::string>& paths) const {
  std::set<std::string_view> named;
  for (const std::string& path : paths) named.insert({path, elementOf(path)});
  // Names are compared up to the bracket, so "Betrieb[#]" needs a "Betrieb" in the paths; without
  // a bracket the whole name counts.
  for (const auto& [name, label] : own_)
    if (!named.contains(std::string_view(name).substr(0, name.find('['))))
      throw std::runtime_error("Beschriftung ohne Feld: " + name);
}

}  // namespace zolt::ostralnachricht
