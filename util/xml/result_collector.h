// Collects what the queries of a tree select while a document is read.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "util/xml/result_node.h"
#include "util/xml/result_set.h"
#include "util/xml/written_element.h"
#include "util/xpath_follower.h"

namespace zolt::util::xml {

class ResultCollector {
 public:
  explicit ResultCollector(const XmlQuery& root);

  void enter(const XPathStep& element);
  // The attributes of an element are given between its enter() and its children. `index` counts them.
  void addAttribute(const XPathStep& attribute, std::size_t index, AttributeValues& values,
                    const XmlNamespaces& namespaces);
  void leave(const WrittenElement& element, const XmlNamespaces& namespaces);

  // No query selects anything below the current element.
  bool isIdle() const { return follower_.isIdle(); }
  // All queries have a maximum and nothing more can be found.
  bool isComplete() const { return limited_ && unfilled_ == 0; }

  // What the queries below the root found, also within elements that are still open.
  XmlResultSet::Nodes finish();

 private:
  struct Query {
    XPath path;  // from the parent query on
    std::shared_ptr<const std::string> text;
    std::size_t maxCount;
    std::size_t position;  // among the children of the parent
    std::vector<std::size_t> children;
  };
  // An element that a query selects, as long as it is open.
  struct OpenMatch {
    std::size_t query;
    std::size_t parent;  // among the open matches
    std::size_t depth;
    XmlResultSet::Nodes found;  // by the children of the query
  };

  std::size_t compile(const XmlQuery& query, std::size_t position);
  void open(std::size_t query, std::size_t parent);
  void add(OpenMatch match, XmlResultNode::Match found);
  XmlResultNode& nodeOf(std::size_t query, std::size_t parent);
  bool isFull(std::size_t query, std::size_t parent);

  std::vector<Query> queries_;      // the root first
  std::vector<OpenMatch> matches_;  // the document first
  std::size_t depth_ = 0;
  XPathFollower follower_;
  bool limited_ = true;
  std::size_t unfilled_ = 0;  // queries below the root that have not reached their maximum
};

}  // namespace zolt::util::xml
