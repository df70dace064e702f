/*
 * Follows many paths at once through a document. The trails of all open places lie in one vector,
 * and levels_ marks where those of each place begin. enter() derives the trails of the child from
 * those of the current place, leave() drops them again; each leave() needs its enter().
 */
#include "util/xpath_follower.h"

#include <algorithm>

namespace zolt::util::xml {

namespace {

bool agree(const XPathStep& pattern, const XPathStep& place) {
  const bool anyIndex = pattern.index == XPathStep::kAnyIndex || place.index == XPathStep::kAnyIndex;
  return pattern.kind == place.kind && (anyIndex || pattern.index == place.index) &&
         pattern.name == place.name;
}

}  // namespace

void XPathFollower::start(const XPath& path, std::size_t id, std::size_t origin) {
  // An empty path has no step to wait for and is never selected.
  if (!path.empty()) reach({&path, 0, {id, origin}});
}

const std::vector<XPathFollower::Selection>& XPathFollower::enter(const XPathStep& step) {
  selected_.clear();
  const std::size_t begin = levels_.back();
  const std::size_t end = trails_.size();
  // The new level opens before follow() runs, because reach() adds to the last level and looks for
  // duplicates only there.
  levels_.push_back(end);
  // The trail is passed as a copy, since reach() may reallocate trails_ meanwhile.
  for (std::size_t i = begin; i < end; ++i) follow(trails_[i], step);
  return selected_;
}

void XPathFollower::leave() {
  trails_.resize(levels_.back());
  levels_.pop_back();
}

// A gap stands for the step and stays open, or ends with it, or stands for nothing: then the step behind it
// has to agree.
void XPathFollower::follow(Trail trail, const XPathStep& step) {
  const XPath& path = *trail.path;
  // Pattern a//b, standing at a with next 1, step b: the gap keeps 1 and reaches 2, then b agrees
  // and reaches 3, the end, so b is selected.
  for (; trail.next < path.size(); ++trail.next) {
    const bool gap = path[trail.next].kind == XPathStepKind::kGap;
    if (gap) reach(trail);
    if (gap || agree(path[trail.next], step)) reach({trail.path, trail.next + 1, trail.target});
    if (!gap) return;
  }
}

// Gaps lead to one place in several ways.
void XPathFollower::reach(const Trail& trail) {
  const Selection& target = trail.target;
  if (trail.next == trail.path->size()) {
    const auto known =
        std::find_if(selected_.begin(), selected_.end(), [&](auto& s) { return s.id == target.id; });
    if (known == selected_.end()) return selected_.push_back(trail.target);
    known->origin = std::max(known->origin, target.origin);
  } else {
    // One trail for each id and step is enough, which keeps the number of trails bounded by the
    // path lengths. Paths must therefore have different ids. Of origins 2 and 5, 5 stays.
    const auto known = std::find_if(trails_.begin() + levels_.back(), trails_.end(), [&](auto& t) {
      return t.target.id == target.id && t.next == trail.next;
    });
    if (known == trails_.end()) return trails_.push_back(trail);
    known->target.origin = std::max(known->target.origin, target.origin);
  }
}

}  // namespace zolt::util::xml
