#include "util/xml/markup_limits.h"

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <utility>

#include "util/text.h"

namespace zolt::util::xml {

namespace {

// The parser compares all attributes of an element that differ in their namespaces only.
constexpr std::size_t kMaxNamespaces = 100;
// It keeps some hundred bytes for each name in the content of an element.
constexpr std::size_t kMaxDeclarations = 65'536;

// Begins and ends of what may hold anything.
constexpr std::pair<std::string_view, std::string_view> kOpaque[] = {
    {"<!--", "-->"}, {"<![CDATA[", "]]>"}, {"<?", "?>"}};

// Takes the next tag or declaration off the source, with all before it, and returns it without its end. Empty
// when there is none. The document type ends where the declarations in it begin.
std::string_view cutTag(std::string_view& source) {
  while (true) {
    source.remove_prefix(std::min(source.find('<'), source.size()));
    const auto* const opaque =
        std::ranges::find_if(kOpaque, [&](const auto& pair) { return source.starts_with(pair.first); });
    if (opaque == std::end(kOpaque)) break;
    const std::size_t end = source.find(opaque->second, opaque->first.size());
    source.remove_prefix(end == source.npos ? source.size() : end);
  }
  std::size_t end = 0;
  for (; end < source.size() && source[end] != '>' && source[end] != '['; ++end) {
    if (source[end] == '"' || source[end] == '\'')
      end = std::min(source.find(source[end], end + 1), source.size() - 1);
  }
  const std::string_view tag = source.substr(0, end);
  source.remove_prefix(end);
  return tag;
}

std::size_t countNamespaces(std::string_view tag) {
  std::size_t count = 0;
  for (std::size_t i = 1; i < tag.size(); ++i) {
    if (tag[i] == '"' || tag[i] == '\'') {
      i = std::min(tag.find(tag[i], i + 1), tag.size());
    } else if (tag.substr(i).starts_with("xmlns") && contains(kWhitespace, tag.substr(i - 1, 1))) {
      ++count;
    }
  }
  return count;
}

}  // namespace

std::string_view findExcess(std::string_view source) {
  std::size_t declarations = 0;
  for (std::string_view tag = cutTag(source); !tag.empty(); tag = cutTag(source)) {
    if (tag.starts_with("<!")) declarations += tag.size();
    if (declarations > kMaxDeclarations) return "Der Dokumenttyp der XML-Daten ist zu lang";
    if (contains(tag, "xmlns") && countNamespaces(tag) > kMaxNamespaces) return kTooManyNamespaces;
  }
  return {};
}

}  // namespace zolt::util::xml
