// Tells, on the way through a document, which paths select the place where one stands.
//
// Below an element where no path can go on there is nothing to follow: isIdle() tells.
#pragma once

#include <cstddef>
#include <vector>

#include "util/xpath.h"

namespace zolt::util::xml {

class XPathFollower {
 public:
  struct Selection {
    std::size_t id;
    std::size_t origin;
  };

  // Follows a path from the current place on. The path must outlive the follower, `id` names it. When it is
  // started at several places and selects the same one from each, it tells the greatest `origin`.
  void start(const XPath& path, std::size_t id, std::size_t origin);

  // Steps into a child element or an attribute, and back. Returns what selects it, in the order of starting;
  // valid until the next step.
  const std::vector<Selection>& enter(const XPathStep& step);
  void leave();

  bool isIdle() const { return trails_.size() == levels_.back(); }

 private:
  // A path on its way: the steps before `next` led to the current place.
  struct Trail {
    const XPath* path;
    std::size_t next;
    Selection target;
  };

  void follow(Trail trail, const XPathStep& step);
  void reach(const Trail& trail);

  std::vector<Trail> trails_;              // of all places on the way, the current one last
  std::vector<std::size_t> levels_ = {0};  // where the trails of each place begin
  std::vector<Selection> selected_;
};

}  // namespace zolt::util::xml
