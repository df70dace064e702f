// The rows of a form, one below the other, and the best places for its pages to end.
#pragma once

#include <cstddef>
#include <deque>
#include <span>
#include <vector>

#include "host/zoltapi/pdf/typesetter.h"

namespace zolt::host::pdf {

// A part that has begun, and those around it that have begun, too.
struct OpenPart {
  const Part* part;
  const OpenPart* around;  // null for none
  float height = 0;        // of its rows, without the space above them
};

class PageBreaks {
 public:
  explicit PageBreaks(std::span<const Part> parts);  // borrows them

  std::size_t countRows() const { return lines_.size(); }
  const Row& row(std::size_t number) const { return *lines_[number].row; }
  // The innermost part that goes on with this row; null for none.
  const OpenPart* goingOn(std::size_t number) const { return lines_[number].open; }

  // The row with which the next page begins, when `begin` is the next one on a page that has `room` left.
  // countRows() when all others have room there. `atTop`: nothing stands above it, so that it cannot move on.
  std::size_t findNextPage(std::size_t begin, float room, bool atTop) const;

 private:
  struct Line {
    const Row* row;
    const OpenPart* open;
    bool staysBelow;  // the row above it
    int leavesAlone;  // the first and the last row of the part, when a page begins here
  };

  void add(const Part& part, const OpenPart* around);

  std::vector<Line> lines_;
  std::deque<OpenPart> open_;
  bool nextStaysBelow_ = false;
};

}  // namespace zolt::host::pdf
