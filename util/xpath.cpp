/*
 * Turns path texts into steps and back, and compares a pattern with a position. Matching is left
 * to an XPathFollower that is led down the position step by step, so gaps are treated here as they
 * are while reading a document.
 */
#include "util/xpath.h"

#include <algorithm>
#include <iterator>

#include "util/number_text.h"
#include "util/xpath_follower.h"

namespace zolt::util::xml {

namespace {

XPathStep parseStep(std::string_view token) {
  if (token.empty()) return {.name = "", .kind = XPathStepKind::kGap};
  if (token.front() == '@') return {.name = std::string(token.substr(1)), .kind = XPathStepKind::kAttribute};
  const std::size_t open = token.find('[');
  const std::size_t close = token.find(']', std::min(open, token.size()));
  // Without a closing bracket the whole token is the name: "a[2" is not an error.
  if (close == std::string_view::npos) return {.name = std::string(token)};
  return {.name = std::string(token.substr(0, open)),
          .index = lexicalCastInt(token.substr(open + 1, close - open - 1))};
}

}  // namespace

XPath parseXPath(std::string_view text) {
  // Just one slash goes. "//b" leaves "/b", whose empty first token becomes a gap before b; "/"
  // alone gives the empty path.
  if (text.starts_with('/')) text.remove_prefix(1);
  XPath path;
  while (!text.empty()) {
    const std::size_t slash = std::min(text.find('/'), text.size());
    path.push_back(parseStep(text.substr(0, slash)));
    text.remove_prefix(std::min(slash + 1, text.size()));
  }
  return path;
}

XPathMatch matchXPath(const XPath& pattern, const XPath& position) {
  // The follower ignores an empty pattern, so its match with the document itself is settled here.
  bool exact = pattern.empty();
  bool below = false;
  XPathFollower follower;
  follower.start(pattern, 0, 0);
  for (const XPathStep& step : position) {
    // Takes the result of the step before. Pattern a at position a/b: a is exact, then b sets
    // below and clears exact, which gives kBelow. An exact match at the last step wins over it.
    below = below || exact;
    exact = !follower.enter(step).empty();
  }
  return exact ? XPathMatch::kExact : below ? XPathMatch::kBelow : XPathMatch::kNone;
}

bool isExactXPathMatch(const XPath& pattern, const XPath& position) {
  return matchXPath(pattern, position) == XPathMatch::kExact;
}

XPath concatXPathSteps(XPath parent, const XPath& child) {
  parent.insert(parent.end(), child.begin(), child.end());
  return parent;
}

std::string xpathToString(const XPath& path) {
  std::string text;
  for (const XPathStep& step : path) {
    text += step.kind == XPathStepKind::kGap ? "//" : step.kind == XPathStepKind::kAttribute ? "/@" : "/";
    text += step.name;
    if (step.index != XPathStep::kAnyIndex) text += '[' + formatInt64(step.index) + ']';
  }
  return text;
}

}  // namespace zolt::util::xml
