#include "host/program/labels.h"

#include <algorithm>
#include <iterator>

#include "util/text.h"

namespace zolt::program {
namespace {

// All fields and groups of all Datenarten, by path. The build makes the rows from the tables of the
// Datenarten.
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

// Values from the delivery may hold dollar signs, too: only a path without blanks refers to a field.
bool isReference(std::string_view between) {
  return between.starts_with('/') && between.find_first_of(" \t\r\n") == std::string_view::npos;
}

}  // namespace

std::string pathInDatenart(std::string_view path) {
  return util::contains(path, "/Nutzdaten[1]/") ? util::textAfter(path, "/Nutzdaten[1]") : std::string(path);
}

std::string withoutNumbers(std::string_view path) {
  const std::string numbered = pathInDatenart(path);
  std::string field;
  for (std::string_view rest = numbered; !rest.empty();) {
    const auto number = rest.find('[');
    field += rest.substr(0, number);
    const auto end = rest.find(']', number);
    rest.remove_prefix(end == std::string_view::npos ? rest.size() : end + 1);
  }
  return field;
}

std::string fieldLabel(std::string_view path) {
  const std::string field = withoutNumbers(path);
  const Label* const known = findLabel(field);
  return known ? std::string(known->label) : field.substr(field.rfind('/') + 1);
}

bool isKnown(std::string_view path) { return findLabel(withoutNumbers(path)); }

bool isMainForm(std::string_view path) {
  const Label* const known = findLabel(withoutNumbers(path));
  return known && known->isMainForm;
}

std::string withFieldLabels(std::string_view text) {
  std::string result;
  std::size_t copied = 0;
  for (auto begin = text.find('$'); begin != std::string_view::npos;) {
    const auto end = text.find('$', begin + 1);
    if (end == std::string_view::npos) break;
    const auto between = text.substr(begin + 1, end - begin - 1);
    if (!isReference(between)) {
      begin = end;
      continue;
    }
    result += text.substr(copied, begin - copied);
    result += fieldLabel(between);
    copied = end + 1;
    begin = text.find('$', copied);
  }
  result += text.substr(copied);
  return result;
}

}  // namespace zolt::program
