// The occurrences over which a rule runs, one state per combination.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "rules/base/index.h"
#include "rules/model/field_reference.h"

namespace ostralrules_54_0 {

class FilterPredicate;
class IndexRegistry;
class IPayloadShape;

// One combination: the id, then one occurrence per level. Where a walk goes over key texts instead of
// numbers, the place holds index::kKeyLayer and the state the text.
class IterationState {
 public:
  IterationState() = default;
  explicit IterationState(IndexVector indices, std::string usbText = {},
                          const IterationState* parent = nullptr)
      : indices_(std::move(indices)), usbText_(std::move(usbText)), parent_(parent) {}

  // Position 0 is the id. Throws std::out_of_range "invalid vector subscript".
  Index getIndex(std::size_t position) const;
  const IndexVector& getIndices() const { return indices_; }
  Index getLastIndex() const;  // throws like getIndex when empty
  const std::string& getUsbText() const { return usbText_; }
  // The state of the walk around this one, null without one. Borrowed.
  const IterationState* getParent() const { return parent_; }
  bool isEmpty() const { return indices_.empty() && usbText_.empty(); }

 private:
  friend class IterationSpaceIterator;

  IndexVector indices_;
  std::string usbText_;
  const IterationState* parent_ = nullptr;
};

class IterationSpaceIterator;

// All combinations between the bounds of each position, ends included.
//
// States come in the order of the form: the last position runs fastest. A space borrows registry, payload,
// filter and bound state; they must outlive it and its iterators.
class IterationSpace {
 public:
  // Visits every combination.
  explicit IterationSpace(std::vector<LayerSpec> bounds);
  // Passes over occurrences that the payload does not hold, except the first of each position, which rules
  // may want to miss. `spaceParameter` k >= 0: at position k + 1 every occurrence counts.
  IterationSpace(std::vector<LayerSpec> bounds, const IndexRegistry& registry, Index spaceParameter = -1);
  // Keeps what the filter accepts (null: all). The rows that it is asked about have `boundState` as parent.
  IterationSpace(std::vector<LayerSpec> bounds, const FilterPredicate* filter,
                 const IterationState* boundState);
  // Walks key texts at the position whose lower bound is index::kKeyLayer: those that the groups of `paths`
  // hold. `registry` may be null.
  IterationSpace(std::vector<LayerSpec> bounds, std::vector<std::string> paths, const IPayloadShape& payload,
                 const IndexRegistry* registry);

  // Fixes positions 1, 2, ... to the occurrences that the caller checks; index::kOpen leaves one as it is.
  // False when one lies outside its bounds: then there is nothing to visit.
  bool restrictTo(std::span<const Index> instance);
  bool fixLayer(std::size_t position, Index value);  // the same for one position
  // Lowers the upper bound of a range, never below its lower one. True when that changed something.
  bool restrictUpper(std::size_t position, Index value);
  void setLower(std::size_t position, Index value);
  void setUpper(std::size_t position, Index value);
  void setText(std::string usbText);  // the only key text to visit
  // From now on passes over what the payload does not hold, if there are more than 100 combinations.
  void attachRegistryIfLarge(const IndexRegistry& registry);

  IterationSpaceIterator begin() const&;
  IterationSpaceIterator begin() const&& = delete;
  // For the report of a failed rule: the first state, or the lower bounds when no state is left to visit.
  IterationState firstState() const;

  const std::vector<LayerSpec>& bounds() const { return bounds_; }
  std::size_t layerCount() const { return bounds_.size(); }
  std::int32_t stateCount() const;  // of all combinations, held or not; at most 2147483647
  bool isLarge() const;             // more than 100 combinations
  Index spaceParameter() const { return spaceParameter_; }

 private:
  friend class IterationSpaceIterator;

  std::vector<LayerSpec> bounds_;
  Index spaceParameter_ = -1;
  std::int32_t textLayer_ = -1;  // position that walks key texts, -1: none
  const IndexRegistry* registry_ = nullptr;
  const FilterPredicate* filter_ = nullptr;
  const IterationState* boundState_ = nullptr;
  const IPayloadShape* payload_ = nullptr;
  std::vector<std::string> paths_;
  std::string text_;
};

// Refers to its space, which must outlive it unchanged and in place.
class IterationSpaceIterator {
 public:
  explicit IterationSpaceIterator(const IterationSpace& space);

  bool hasNext();
  // The state is the iterator's own and moves on with it: valid until the next call of either operation; copy
  // it to keep it. Throws std::runtime_error "NoSuchElement" at the end.
  const IterationState& next();
  Index spaceParameter() const { return space_->spaceParameter(); }

 private:
  enum class Position : std::uint8_t { beforeFirst, onReturned, onNext, atEnd };

  bool advance(std::size_t layer, bool first);
  bool advanceNumber(std::size_t layer, bool first);
  bool advanceText(std::size_t layer, bool first);
  bool accept();

  const IterationSpace* space_;
  IterationState state_;
  std::vector<std::string> texts_;  // key texts below the current outer occurrences
  Position position_ = Position::beforeFirst;
};

inline IterationSpaceIterator IterationSpace::begin() const& { return IterationSpaceIterator(*this); }

// Bounds as two lists, and back. Throws std::invalid_argument when the lists differ in length.
std::vector<LayerSpec> startEndIndicesToLayerSpecs(const IndexVector& starts, const IndexVector& ends);
std::pair<IndexVector, IndexVector> splitLayerSpecs(std::span<const LayerSpec> layers);

}  // namespace ostralrules_54_0
