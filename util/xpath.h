// The small subset of XPath by which values of an XML document are selected.
//
//   /Ostral[1]/DatenTeil[1]/Nutzdatenblock   elements, where [n] is the n-th of that name under its parent
//   Empfaenger[1]/@id                        an attribute
//   a//b                                     b at any depth below a
//
// A path is always relative to where it is used: a slash in front means nothing. Names are local names,
// without namespace prefix.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace zolt::util::xml {

enum class XPathStepKind : std::uint32_t { kElement, kAttribute, kGap };

struct XPathStep {
  static constexpr std::int64_t kAnyIndex = -1;

  std::string name;  // empty for a gap
  std::int64_t index = kAnyIndex;
  XPathStepKind kind = XPathStepKind::kElement;
};

// A pattern, or a position in a document: there one step for each open element, with its index, and no gaps.
// Empty for the document itself.
using XPath = std::vector<XPathStep>;

// Throws boost::bad_lexical_cast for an index that is no number.
XPath parseXPath(std::string_view text);

enum class XPathMatch : std::int32_t {
  kNone = 0,
  kBelow = 1,  // the pattern selects something around the position
  kExact = 2,
};
// The time depends on both lengths, not on the number of ways in which gaps can be filled.
XPathMatch matchXPath(const XPath& pattern, const XPath& position);
bool isExactXPathMatch(const XPath& pattern, const XPath& position);

// The child's path below its parent's.
XPath concatXPathSteps(XPath parent, const XPath& child);

std::string xpathToString(const XPath& path);

}  // namespace zolt::util::xml
