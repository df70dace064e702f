/*
 * Builds a tree of matches from the open and close events of a document. A selected element
 * becomes an open match on a stack, and its child queries start in the follower from there; at its
 * end the match moves, with its value, into the node of its parent. Calls must follow the nesting
 * of the document: enter(), attributes, children, leave(). finish() comes last, as it moves the
 * results out.
 */
#include "util/xml/result_collector.h"

#include <algorithm>
#include <utility>

namespace zolt::util::xml {

ResultCollector::ResultCollector(const XmlQuery& root) : limited_(!root.getChildren().empty()) {
  compile(root, 0);
  // A maximum of 0 is full from the start; counted here, it would keep isComplete() false.
  for (const std::size_t query : queries_.front().children) unfilled_ += queries_[query].maxCount > 0;
  open(0, 0);
}

std::size_t ResultCollector::compile(const XmlQuery& query, std::size_t position) {
  const std::size_t index = queries_.size();
  // kNoLimit is -1 and turns into the largest std::size_t, so isFull() needs no special case for
  // it.
  queries_.push_back({.path = parseXPath(query.getPath()),
                      .text = std::make_shared<const std::string>(query.getPath()),
                      .maxCount = static_cast<std::size_t>(query.getMaxCount()),
                      .position = position,
                      .children = {}});
  if (index > 0 && query.getMaxCount() == XmlQuery::kNoLimit) limited_ = false;
  for (std::size_t i = 0; i < query.getChildren().size(); ++i) {
    const std::size_t child = compile(query.getChildren()[i], i);
    // By index, because the recursion appends to queries_ and may move its entries.
    queries_[index].children.push_back(child);
  }
  return index;
}

void ResultCollector::enter(const XPathStep& element) {
  ++depth_;
  for (const auto& [query, parent] : follower_.enter(element)) {
    if (!isFull(query, parent)) open(query, parent);
  }
}

void ResultCollector::addAttribute(const XPathStep& attribute, std::size_t index, AttributeValues& values,
                                   const XmlNamespaces& namespaces) {
  const auto& selected = follower_.enter(attribute);
  const XmlSlice value = selected.empty() ? XmlSlice() : values.get(index);
  for (const auto& [query, parent] : selected) {
    add({query, parent, depth_, XmlResultSet::Nodes(queries_[query].children.size())},
        {.value = value, .outer = {}, .namespaces = namespaces});
  }
  follower_.leave();
}

void ResultCollector::leave(const WrittenElement& element, const XmlNamespaces& namespaces) {
  // Several queries can select the same element. A parent lies below its child matches on the
  // stack, so its index still holds after the pop. The document has depth 0 and stays.
  while (matches_.back().depth == depth_) {
    OpenMatch match = std::move(matches_.back());
    matches_.pop_back();
    add(std::move(match), {.value = element.content, .outer = element.outer, .namespaces = namespaces});
  }
  --depth_;
  follower_.leave();
}

XmlResultSet::Nodes ResultCollector::finish() {
  // From the innermost out, so that what a match hands up already counts as a result when its
  // parent's turn comes.
  for (; matches_.size() > 1; matches_.pop_back()) {
    OpenMatch& match = matches_.back();
    const auto hasResults = [](const XmlResultNode& node) { return node.path != nullptr; };
    if (std::none_of(match.found.begin(), match.found.end(), hasResults)) continue;
    XmlResultNode& node = nodeOf(match.query, match.parent);
    node.path = queries_[match.query].text;
    node.subtrees.push_back(std::move(match.found));
  }
  return std::move(matches_.front().found);
}

void ResultCollector::open(std::size_t query, std::size_t parent) {
  const std::vector<std::size_t>& children = queries_[query].children;
  matches_.push_back({query, parent, depth_, XmlResultSet::Nodes(children.size())});
  for (const std::size_t child : children) {
    follower_.start(queries_[child].path, child, matches_.size() - 1);
  }
}

XmlResultNode& ResultCollector::nodeOf(std::size_t query, std::size_t parent) {
  return matches_[parent].found[queries_[query].position];
}

bool ResultCollector::isFull(std::size_t query, std::size_t parent) {
  return nodeOf(query, parent).matches.size() >= queries_[query].maxCount;
}

void ResultCollector::add(OpenMatch match, XmlResultNode::Match found) {
  // Attributes come here without an earlier check, unlike elements, which enter() tests first.
  if (isFull(match.query, match.parent)) return;
  const Query& query = queries_[match.query];
  XmlResultNode& node = nodeOf(match.query, match.parent);
  node.path = query.text;
  node.matches.push_back(std::move(found));
  if (!query.children.empty()) node.subtrees.push_back(std::move(match.found));
  // Reached once per query, since a full one takes no more: with a maximum of 2, the second match
  // counts down.
  if (match.parent == 0 && node.matches.size() == query.maxCount) --unfilled_;
}

}  // namespace zolt::util::xml
