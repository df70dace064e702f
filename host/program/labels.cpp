#include "host/program/labels.h"

namespace zolt::program {
namespace {

// Values from the delivery may hold dollar signs, too: only a path without blanks refers to a field.
bool isReference(std::string_view between) {
  return between.starts_with('/') && between.find_first_of(" \t\r\n") == std::string_view::npos;
}

}  // namespace

std::string fieldLabel(std::string_view path) {
  const auto name = path.substr(path.rfind('/') + 1);
  return std::string(name.substr(0, name.find('[')));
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
