#include "plugins/checkOstralNachricht/resources/labels.h"

#include <stdexcept>

#include "util/text.h"

namespace zolt::ostralnachricht {
namespace {

constexpr std::string_view kNoName = "-";

std::string_view elementOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace

Labels::Table Labels::readTable(std::istream& lines) {
  Table table;
  for (std::string line; std::getline(lines, line);) {
    if (line.empty() || line.starts_with('#')) continue;
    const auto [key, label] = util::splitAtFirst(line, "\t");
    if (key.empty() || label.empty() || util::contains(label, "\t")) {
      throw std::runtime_error("Keine zwei Spalten: " + line);
    }
    if (!table.emplace(key, label).second) throw std::runtime_error("Doppelt: " + key);
  }
  return table;
}

std::string Labels::find(std::string_view path) const {
  auto own = own_.find(path);
  if (own == own_.end()) own = own_.find(elementOf(path));
  const std::string label = own == own_.end() ? translate(elementOf(path)) : own->second;
  return label == kNoName ? std::string() : label;
}

std::string Labels::translate(std::string_view element) const {
  if (const auto known = words_.find(element); known != words_.end()) return known->second;
  std::string label;
  for (const std::string& word : util::splitAtAny(element, "_")) {
    const auto known = words_.find(word);
    if (!label.empty()) label += ' ';
    label += known == words_.end() ? word : known->second;
  }
  return label;
}

const std::string& Labels::title(std::string_view outermostGroup) const {
  const auto own = own_.find(outermostGroup);
  if (own == own_.end()) throw std::runtime_error("Kein Titel: " + std::string(outermostGroup));
  return own->second;
}

void Labels::checkOwnNames(const std::set<std::string>& paths) const {
  std::set<std::string_view> named;
  for (const std::string& path : paths) named.insert({path, elementOf(path)});
  for (const auto& [name, label] : own_)
    if (!named.contains(name)) throw std::runtime_error("Beschriftung ohne Feld: " + name);
}

}  // namespace zolt::ostralnachricht
