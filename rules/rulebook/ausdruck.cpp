/*
 * Completes the filtered references of a bound list on first use within a CallMemory and hands out
 * the same list after that. Each filter condition is wrapped so that the runtime can ask it about
 * a row, with the controller and memory of the situation that first needed it.
 */
#include "rules/rulebook/ausdruck.h"

#include "rules/model/filter_predicate.h"
#include "rules/rulebook/read_places.h"

namespace ostralrules_54_0::rulebook {
namespace {

// A filter as the runtime asks it.
class RowFilter final : public FilterPredicate {
 public:
  RowFilter(const Situation& situation, const Bound<ValidationResult>& condition)
      : controller_(situation.controller), memory_(situation.memory), condition_(condition) {}

  bool test(const IterationState& row) const override {
    // Anything but `fails` keeps the row, so an undecided condition doesn't hide it.
    return condition_.evaluate({controller_, row, memory_}) != ValidationResult::fails;
  }

 private:
  const RuntimeController& controller_;
  CallMemory& memory_;
  const Bound<ValidationResult>& condition_;
};

struct FilteredReferences final : CallMemory::Entry {
  std::vector<std::unique_ptr<const FilterPredicate>> filters;
  // Each filter sits on the heap, so its address stays the same while the vector above grows.
  RuntimeController::References references;
};

}  // namespace

const RuntimeController::References& BoundReferences::filtered(const Situation& situation) const {
  const auto make = [&] {
    auto entry = std::make_unique<FilteredReferences>();
    for (std::size_t i = 0; i < references_.size(); ++i) {
      if (!filters_[i]) {
        // Unfiltered references keep their place, as callers pick them by position.
        entry->references.push_back(references_[i]);
        continue;
      }
      entry->filters.push_back(std::make_unique<RowFilter>(situation, *filters_[i]));
      entry->references.push_back(references_[i].withFilter(*entry->filters.back()));
    }
    return entry;
  };
  return situation.memory.get<FilteredReferences>(memoryPlace_, make).references;
}

void BoundReferences::addReadPlaces(ReadPlaces& places) const {
  for (std::size_t i = 0; i < references_.size(); ++i)
    places.add(references_[i], filters_.empty() ? nullptr : filters_[i].get());
}

}  // namespace ostralrules_54_0::rulebook
