#include "plugins/checkOstralNachricht/resources/labels.h"

#include <stdexcept>

#include "util/text.h"

namespace zolt::ostralnachricht {
namespace {

constexpr std::string_view kNoName = "-";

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
  const auto own = ofPaths_.find(path);
  const std::string label = own == ofPaths_.end() ? translate(path.substr(path.rfind('/') + 1)) : own->second;
  return label == kNoName ? std::string() : label;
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

const std::string& Labels::title(std::string_view outermostGroup) const {
  const auto own = ofPaths_.find(outermostGroup);
  if (own == ofPaths_.end()) throw std::runtime_error("Kein Titel: " + std::string(outermostGroup));
  return own->second;
}

}  // namespace zolt::ostralnachricht
