// Which repetitions of a group have the same key values as another one, kept between the calls of one rule.
#pragma once

#include <cstddef>
#include <set>
#include <utility>

#include "rules/base/index.h"

namespace ostralrules_54_0 {

// A rule makes one before it visits its states, and clears it whenever a state begins a new repetition of the
// groups around the compared one. RuntimeController::isRepetitionNotUnique fills it when it is not filled.
class RepetitionNotUniqueErrorCache {
 public:
  // Repetitions are named by the full index vector of their state.
  void add(IndexVector repetition) { repeated_.insert(std::move(repetition)); }
  bool contains(const IndexVector& repetition) const { return repeated_.contains(repetition); }

  bool isFilled() const { return filled_; }
  void setFilled() { filled_ = true; }
  void clear() {
    repeated_.clear();
    filled_ = false;
  }

 private:
  std::set<IndexVector> repeated_;
  bool filled_ = false;
};

// True when both have the same length, reach beyond `position` and agree from there to the end. With a state
// and the lower bounds of its space: the state is the first one in the groups before `position`.
bool indexVectorsEqualFrom(const IndexVector& a, const IndexVector& b, std::size_t position);

}  // namespace ostralrules_54_0
