// Copies a document while it is read, with other content for the elements that a registry names.
//
// Of elements within each other the outermost is replaced. Several functions for one element are applied one
// after the other.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "util/xml/transform.h"
#include "util/xml/written_element.h"
#include "util/xpath_follower.h"

namespace zolt::util::xml {

class TransformedCopy {
 public:
  // `copied` tells how far the source is copied, and is kept up to date.
  TransformedCopy(std::string_view source, std::size_t& copied, TransformationRegistry& registry,
                  std::string& output);

  void enter(const XPathStep& element);
  void leave(const WrittenElement& element);
  // Nothing is replaced below the current element.
  bool isIdle() const { return !functions_.empty() || follower_.isIdle(); }

  void copyUpTo(std::size_t end);

 private:
  void replace(const WrittenElement& element);

  std::string_view source_;
  std::size_t& copied_;
  TransformationRegistry& registry_;
  std::string& output_;

  std::vector<XPath> paths_;
  XPathFollower follower_;
  std::vector<XPathFollower::Selection> functions_;  // for the element that is being replaced
  std::size_t depthWithin_ = 0;                      // below that element
};

}  // namespace zolt::util::xml
