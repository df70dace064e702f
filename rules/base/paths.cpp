/*
 * Cuts and measures slash-separated paths purely by searching for slashes, without checking that
 * the text is well formed.
 */
#include "rules/base/paths.h"

#include <stdexcept>

#include "rules/base/text.h"

namespace ostralrules_54_0 {

std::string parentPath(std::string_view path) { return std::string(path.substr(0, path.rfind('/'))); }

std::string firstPathSegment(std::string_view path) {
  if (path.empty()) throw std::out_of_range("invalid string position");
  path.remove_prefix(1);
  return std::string(path.substr(0, path.find('/')));
}

std::size_t countSlashes(std::string_view path) { return countChar(path, '/'); }

// Needs at least one slash: without one the unsigned subtraction wraps around.
std::size_t pathDepth(std::string_view path) { return countSlashes(path) - 1; }

std::string pathPrefix(std::string_view path, std::size_t i) {
  // The search begins behind the leading slash, which would otherwise end an empty first segment.
  std::size_t end = path.find('/', 1);
  for (; i > 0 && end != std::string_view::npos; --i) end = path.find('/', end + 1);
  return std::string(path.substr(0, end));
}

}  // namespace ostralrules_54_0
