// A condition that keeps only some occurrences of a repeated group.
#pragma once

namespace ostralrules_54_0 {

class IterationState;

// Rules implement it. A field reference borrows the object, which must live as long as anybody walks the
// reference.
class FilterPredicate {
 public:
  virtual ~FilterPredicate() = default;
  // True keeps the row. The row's parent is the state to which the reference was bound, so that the condition
  // can compare a row with the occurrence that the rule checks. Asked for complete rows only; what it throws
  // ends the walk.
  virtual bool test(const IterationState& row) const = 0;

 protected:
  FilterPredicate() = default;
  FilterPredicate(const FilterPredicate&) = default;
  FilterPredicate& operator=(const FilterPredicate&) = default;
};

}  // namespace ostralrules_54_0
