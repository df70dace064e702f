// The tree of matches that the reader builds and result sets read. Nobody else needs it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "util/xml/result_set.h"

namespace zolt::util::xml {

// What one query found below one match of its parent.
struct XmlResultNode {
  struct Match {
    XmlSlice value;
    XmlSlice outer;
    XmlNamespaces namespaces;
  };

  // One text for all nodes of a query; null as long as it found nothing.
  std::shared_ptr<const std::string> path;
  std::vector<Match> matches;
  // Of a query with children: for each match one node per child. An element's children are found before its
  // end completes the match, so after a parse error there may be one subtree more than there are matches.
  std::vector<XmlResultSet::Nodes> subtrees;
};

}  // namespace zolt::util::xml
