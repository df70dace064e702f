/*
 * Reads the matches of a query tree and turns slices of the source into text. A path becomes an
 * index in findQuery(), find() turns the index into a node or null, and for null the getters give
 * empty results. Raw slices are passed on as they are, while getString() and getStrings() send
 * them through toText(). Sets for the children of a query point into the same tree and share its
 * ownership, so they can outlive the set they came from.
 */
#include "util/xml/result_set.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "util/characters.h"
#include "util/text.h"
#include "util/xml/result_node.h"

namespace zolt::util::xml {

namespace {

constexpr char32_t kLastCodePoint = 0x10FFFF;

constexpr std::pair<std::string_view, char> kEntities[] = {
    {"amp", '&'}, {"apos", '\''}, {"gt", '>'}, {"lt", '<'}, {"quot", '"'}};

// Both append what a reference stands for and return false for one that is malformed.

bool appendCharacter(std::string& target, std::string_view digits) {
  // Only a small x marks hexadecimal: "x41" and "65" both give the letter A, while "X41" fails as
  // a decimal number.
  const bool hexadecimal = digits.starts_with('x');
  if (hexadecimal) digits.remove_prefix(1);
  // "&#;" and "&#x;" end here with an exception, whereas other malformed numbers make the whole
  // text empty.
  if (digits.empty()) {
    throw XmlResultSet::ParseException(
        "Fehler beim Aufloesen einer XML-Entitaet: Zeichen #0 nicht zulaessig bei ");
  }
  std::uint32_t codePoint = 0;
  const char* const end = digits.data() + digits.size();
  const auto [parsed, error] = std::from_chars(digits.data(), end, codePoint, hexadecimal ? 16 : 10);
  // The number must use up all digits, so "12a" is refused. A value beyond 32 bits shows up in
  // error, one beyond Unicode in the last comparison.
  if (parsed != end || error != std::errc() || codePoint > kLastCodePoint) return false;
  appendUtf8(target, codePoint);
  return true;
}

bool appendEntity(std::string& target, std::string_view name) {
  const auto known = std::find_if(std::begin(kEntities), std::end(kEntities), [&](const auto& entity) {
    // Case does not matter, so "&AMP;" is resolved like "&amp;".
    return compareIgnoreCase(entity.first, name) == 0;
  });
  if (known == std::end(kEntities)) return false;
  target += known->second;
  return true;
}

// Takes everything up to the end of the terminator off the front of the text.
std::string_view cutThrough(std::string_view& text, std::string_view terminator) {
  const std::size_t end = text.find(terminator);
  // Without a terminator the rest of the text is taken, so an unfinished comment or section runs
  // to the end of the value.
  const std::string_view part = end == text.npos ? text : text.substr(0, end + terminator.size());
  text.remove_prefix(part.size());
  return part;
}

bool appendReference(std::string& target, std::string_view& text) {
  std::string_view reference = cutThrough(text, ";");
  if (!reference.ends_with(';')) return false;
  // Drops the ampersand and the semicolon: "&lt;" becomes "lt". The text must start with the
  // ampersand, as it does when toText() calls.
  reference = reference.substr(1, reference.size() - 2);
  return reference.starts_with('#') ? appendCharacter(target, reference.substr(1))
                                    : appendEntity(target, reference);
}

void appendCData(std::string& target, std::string_view section) {
  constexpr std::string_view kStart = "<![CDATA[", kEnd = "]]>";
  section.remove_prefix(kStart.size());
  // The end is missing if the section was cut off by the end of the value.
  if (section.ends_with(kEnd)) section.remove_suffix(kEnd.size());
  target += section;
}

// As every parser does: a line ends with a line feed, however it is written.
std::string unifyLineEnds(XmlSlice value) {
  // The pair goes first; otherwise "\r\n" would become two line feeds.
  return replaceAllText(replaceAllText(value, "\r\n", "\n"), "\r", "\n");
}

}  // namespace

// Each round copies the plain text up to the next markup and then deals with that one piece.
// "a&lt;<!--x-->b" gives "a", then "<" for the reference, nothing for the comment, and "b".
std::string toText(XmlSlice value, bool resolveEntities, bool removeComments) {
  std::string unified;
  // Done before references are resolved, so a carriage return written as "&#13;" survives. The
  // copy is declared outside because value points into it from here on.
  if (resolveEntities && contains(value, "\r")) value = unified = unifyLineEnds(value);
  std::string text;
  while (!value.empty()) {
    // An ampersand stops the search only if references are to be resolved; otherwise it passes as
    // plain text. The minimum turns "not found" into the rest of the value.
    const std::size_t plain = std::min(value.find_first_of(resolveEntities ? "<&" : "<"), value.size());
    text += value.substr(0, plain);
    value.remove_prefix(plain);
    if (value.starts_with("<!--") || value.starts_with("<?")) {
      const XmlSlice comment = cutThrough(value, value[1] == '?' ? "?>" : "-->");
      if (!removeComments) text += comment;
    } else if (value.starts_with("<![CDATA[")) {
      const XmlSlice section = cutThrough(value, "]]>");
      // When references are resolved, the section loses its markup and its content is copied
      // untouched; otherwise it stays as written.
      resolveEntities ? appendCData(text, section) : void(text += section);
    } else if (value.starts_with('<')) {
      // The start of an ordinary tag. The bracket is copied alone and the rest follows as plain
      // text, so nested elements keep their tags.
      text += '<';
      value.remove_prefix(1);
    } else if (!value.empty() && !appendReference(text, value)) {
      // One bad reference discards the whole text, including what was already collected.
      return "";
    }
  }
  return text;
}

XmlQuery::XmlQuery(std::string path, std::int64_t maxCount) : path_(std::move(path)), maxCount_(maxCount) {}

int XmlQuery::addChild(XmlQuery child) {
  children_.push_back(std::move(child));
  return static_cast<int>(children_.size()) - 1;
}

XmlResultSet::XmlResultSet(XmlStatus status, std::string errorMessage, std::shared_ptr<const Nodes> nodes,
                           bool encodingDeclared)
    : status_(status),
      errorMessage_(std::move(errorMessage)),
      nodes_(std::move(nodes)),
      encodingDeclared_(encodingDeclared) {}

int XmlResultSet::findQuery(std::string_view path) const {
  if (!nodes_) return -1;
  // The path is null for a query that found nothing. After a parse error it can be set by a
  // subtree alone, so an index found here does not guarantee a value.
  const auto found = std::find_if(nodes_->begin(), nodes_->end(),
                                  [&](const XmlResultNode& node) { return node.path && *node.path == path; });
  return found == nodes_->end() ? -1 : static_cast<int>(found - nodes_->begin());
}

std::string XmlResultSet::getQueryPath(int query) const { return hasValue(query) ? *find(query)->path : ""; }

std::size_t XmlResultSet::getValueCount(int query) const {
  const XmlResultNode* const node = find(query);
  return node ? node->matches.size() : 0;
}

std::string XmlResultSet::getString(std::string_view path) const { return getString(findQuery(path)); }

std::string XmlResultSet::getString(int query, bool resolveEntities, bool removeComments) const {
  const auto value = getRawValue(query);
  if (!value) return "";
  try {
    return toText(*value, resolveEntities, removeComments);
  } catch (ParseException& error) {
    // The text functions do not know the query, so the path is added here, and the same exception
    // goes on.
    error.xpath = getQueryPath(query);
    throw;
  }
}

std::vector<std::string> XmlResultSet::getStrings(int query, bool removeComments) const {
  std::vector<std::string> texts;
  // A value with a bad reference adds an empty text, so the positions agree with getValueSlices().
  for (const XmlSlice value : getValueSlices(query)) texts.push_back(toText(value, true, removeComments));
  return texts;
}

std::optional<XmlSlice> XmlResultSet::getRawValue(int query) const {
  if (!hasValue(query)) return std::nullopt;
  return find(query)->matches.front().value;
}

std::vector<XmlSlice> XmlResultSet::getValueSlices(int query) const {
  std::vector<XmlSlice> values;
  if (const XmlResultNode* const node = find(query)) {
    for (const auto& match : node->matches) values.push_back(match.value);
  }
  return values;
}

std::optional<XmlSlice> XmlResultSet::getOuterSlice(int query, std::size_t match) const {
  // Also covers a query that does not exist, as its count is 0.
  if (match >= getValueCount(query)) return std::nullopt;
  return find(query)->matches[match].outer;
}

std::vector<XmlNamespaces> XmlResultSet::getNamespaceDeclarations(int query) const {
  std::vector<XmlNamespaces> namespaces;
  if (const XmlResultNode* const node = find(query)) {
    for (const auto& match : node->matches) namespaces.push_back(match.namespaces);
  }
  return namespaces;
}

XmlResultSet XmlResultSet::getResultSet(int query) const {
  const XmlResultNode* const node = find(query);
  if (!node || node->subtrees.empty()) {
    return XmlResultSet(XmlStatus::kNoResults, "No results", nullptr, encodingDeclared_);
  }
  // The pointer shares ownership of the whole tree but points to one subtree, so nothing is
  // copied.
  return XmlResultSet(XmlStatus::kSuccess, "", {nodes_, &node->subtrees.front()}, encodingDeclared_);
}

std::vector<XmlResultSet> XmlResultSet::getResultSets(int query) const {
  std::vector<XmlResultSet> sets;
  if (const XmlResultNode* const node = find(query)) {
    // Goes by subtrees, not by matches: after a parse error there can be one set more than
    // getValueCount() says.
    for (const Nodes& subtree : node->subtrees) {
      sets.emplace_back(XmlStatus::kSuccess, "", std::shared_ptr<const Nodes>(nodes_, &subtree),
                        encodingDeclared_);
    }
  }
  return sets;
}

const XmlResultNode* XmlResultSet::find(int query) const {
  // Takes the -1 of findQuery() as well, which is why lookups by an unknown path need no check of
  // their own.
  return nodes_ && query >= 0 && static_cast<std::size_t>(query) < nodes_->size() ? &(*nodes_)[query]
                                                                                  : nullptr;
}

}  // namespace zolt::util::xml
