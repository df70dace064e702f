#include "host/program/labels.h"

#include <algorithm>
#include <iterator>

#include "util/regex.h"
#include "util/text.h"

namespace zolt::program {
namespace {

// Fields and groups of all Datenarten by path, values of key fields by path, "=" and value, titles by the
// name of the Datenart. The build makes the rows from the tables of the Datenarten.
constexpr struct Label {
  std::string_view path;
  std::string_view label;
  bool isMainForm = false;
} kLabels[] = {
#include "field_labels.inc"
};

// Null for a path that no Datenart has.
const Label* findLabel(std::string_view pathWithoutNumbers) {
  const auto* const known =
      std::ranges::lower_bound(kLabels, pathWithoutNumbers, {}, [](const auto& row) { return row.path; });
  return known != std::end(kLabels) && known->path == pathWithoutNumbers ? known : nullptr;
}

}  // namespace

std::string pathInDatenart(std::string_view path) {
  return util::contains(path, "/Nutzdaten[1]/") ? util::textAfter(path, "/Nutzdaten[1]") : std::string(path);
}

std::string withoutNumbers(std::string_view path) {
  std::string field;
  bool isNumber = false;
  for (const char c : pathInDatenart(path)) {
    if (c == '[') isNumber = true;
    if (!isNumber) field += c;
    if (c == ']') isNumber = false;
  }
  return field;
}

std::string fieldLabel(std::string_view path) {
  const std::string field = withoutNumbers(path);
  const Label* const known = findLabel(field);
  return known ? std::string(known->label) : field.substr(field.rfind('/') + 1);
}

std::string keyLabel(std::string_view path, const std::string& value) {
  const Label* const shown = findLabel(withoutNumbers(path) + "=" + value);
  return shown ? std::string(shown->label) : fieldLabel(path) + " " + value;
}

bool isKnown(std::string_view path) { return findLabel(withoutNumbers(path)); }

bool isMainForm(std::string_view path) {
  const Label* const known = findLabel(withoutNumbers(path));
  return known && known->isMainForm;
}

std::string withFieldLabels(const std::string& text) {
  // Values from the delivery may hold dollar signs, too: only a path without blanks refers to a field.
  static const util::Regex reference("\\$(/[^$ \t\r\n]*)\\$", false);
  util::RegexMatchIterator match(reference, text);
  std::string result;
  while (match.next()) result += match.prefix() + fieldLabel(match.group(1));
  return result + match.suffix();
}

}  // namespace zolt::program
