#include "rules/model/iteration.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <stdexcept>

#include "rules/model/filter_predicate.h"
#include "rules/model/index_registry.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::int64_t kLargeStateCount = 100;  // more than that is a large space

// How many occurrences lie between the bounds of one position.
std::int64_t width(const LayerSpec& bounds) {
  return std::max<std::int64_t>(0, std::int64_t{bounds.end} - bounds.start + 1);
}

std::int32_t findTextLayer(const std::vector<LayerSpec>& bounds) {
  const auto text = std::ranges::find(bounds, index::kKeyLayer, &LayerSpec::start);
  return text == bounds.end() ? -1 : static_cast<std::int32_t>(text - bounds.begin());
}

// The next occurrence at `layer` that the payload holds, below the occurrences before it; position `open`, if
// it is one of these, may then have any. Negative: none is open.
std::optional<Index> nextHeld(const IndexRegistry& registry, IndexVector& indices, std::size_t layer,
                              Index open) {
  const std::span<const Index> place = std::span(indices).first(layer);
  if (open < 0 || static_cast<std::size_t>(open) >= layer) return registry.next(place, indices[layer]);
  Index& opened = indices[static_cast<std::size_t>(open)];
  const Index kept = std::exchange(opened, index::kByKey);
  const std::optional<Index> next = registry.next(place, indices[layer]);
  opened = kept;
  return next;
}

}  // namespace

Index IterationState::getIndex(std::size_t position) const {
  if (position >= indices_.size()) throw std::out_of_range("invalid vector subscript");
  return indices_[position];
}

Index IterationState::getLastIndex() const { return getIndex(indices_.size() - 1); }

IterationSpace::IterationSpace(std::vector<LayerSpec> bounds)
    : bounds_(std::move(bounds)), textLayer_(findTextLayer(bounds_)) {}

IterationSpace::IterationSpace(std::vector<LayerSpec> bounds, const IndexRegistry& registry,
                               Index spaceParameter)
    : IterationSpace(std::move(bounds)) {
  registry_ = &registry;
  spaceParameter_ = spaceParameter;
}

IterationSpace::IterationSpace(std::vector<LayerSpec> bounds, const FilterPredicate* filter,
                               const IterationState* boundState)
    : IterationSpace(std::move(bounds)) {
  filter_ = filter;
  boundState_ = boundState;
}

IterationSpace::IterationSpace(std::vector<LayerSpec> bounds, std::vector<std::string> paths,
                               const IPayloadShape& payload, const IndexRegistry* registry)
    : IterationSpace(std::move(bounds)) {
  paths_ = std::move(paths);
  payload_ = &payload;
  registry_ = registry;
}

bool IterationSpace::restrictTo(std::span<const Index> instance) {
  for (std::size_t i = 0; i < instance.size(); ++i) {
    if (!fixLayer(i + 1, instance[i])) return false;
  }
  return true;
}

bool IterationSpace::fixLayer(std::size_t position, Index value) {
  if (value == index::kOpen) return true;
  if (position >= bounds_.size()) return false;
  LayerSpec& bounds = bounds_[position];
  if (value < bounds.start || value > bounds.end) return false;
  bounds = {value, value};
  return true;
}

bool IterationSpace::restrictUpper(std::size_t position, Index value) {
  if (position >= bounds_.size()) return false;
  LayerSpec& bounds = bounds_[position];
  if (!bounds.isRange() || value >= bounds.end) return false;
  bounds.end = std::max(value, bounds.start);
  return true;
}

void IterationSpace::setLower(std::size_t position, Index value) {
  bounds_.at(position).start = value;
  textLayer_ = findTextLayer(bounds_);
}

void IterationSpace::setUpper(std::size_t position, Index value) { bounds_.at(position).end = value; }

void IterationSpace::setText(std::string usbText) { text_ = std::move(usbText); }

void IterationSpace::attachRegistryIfLarge(const IndexRegistry& registry) {
  if (isLarge()) registry_ = &registry;
}

IterationState IterationSpace::firstState() const {
  IterationSpaceIterator states(*this);
  if (states.hasNext()) return states.next();
  IndexVector lower;
  lower.reserve(bounds_.size());
  for (const LayerSpec& bounds : bounds_) lower.push_back(bounds.start);
  if (textLayer_ >= 0) lower[static_cast<std::size_t>(textLayer_)] = 1;
  return IterationState(std::move(lower));
}

std::int32_t IterationSpace::stateCount() const {
  std::int64_t count = 1;
  for (const LayerSpec& bounds : bounds_) {
    count = std::min<std::int64_t>(count * width(bounds), std::numeric_limits<std::int32_t>::max());
  }
  return static_cast<std::int32_t>(count);
}

bool IterationSpace::isLarge() const {
  std::int64_t count = 1;
  for (const LayerSpec& bounds : bounds_) {
    if (width(bounds) > 0) count *= width(bounds);
    if (count > kLargeStateCount) return true;
  }
  return false;
}

IterationSpaceIterator::IterationSpaceIterator(const IterationSpace& space) : space_(&space) {
  state_.indices_.reserve(space.bounds_.size());
  for (const LayerSpec& bounds : space.bounds_) state_.indices_.push_back(bounds.start);
  state_.parent_ = space.boundState_;
}

// An odometer: behind a position that moved, the next one starts afresh; before one that is through, the
// previous one moves.
bool IterationSpaceIterator::hasNext() {
  if (position_ == Position::onNext || position_ == Position::atEnd) return position_ == Position::onNext;

  const std::size_t count = space_->bounds_.size();
  bool moved = position_ == Position::beforeFirst;
  std::size_t layer = moved ? 0 : count;
  position_ = Position::atEnd;  // also when the filter throws
  while (true) {
    if (moved && layer == count) {
      if (accept()) {
        position_ = Position::onNext;
        return true;
      }
      moved = false;
    }
    if (!moved && layer-- == 0) return false;
    moved = advance(layer, moved);
    if (moved) ++layer;
  }
}

const IterationState& IterationSpaceIterator::next() {
  if (!hasNext()) throw std::runtime_error("NoSuchElement");
  position_ = Position::onReturned;
  return state_;
}

// Sets one position to its first or its next occurrence. False when there is none.
bool IterationSpaceIterator::advance(std::size_t layer, bool first) {
  return static_cast<std::int32_t>(layer) == space_->textLayer_ ? advanceText(layer, first)
                                                                : advanceNumber(layer, first);
}

bool IterationSpaceIterator::advanceNumber(std::size_t layer, bool first) {
  const LayerSpec& bounds = space_->bounds_[layer];
  Index& current = state_.indices_[layer];
  if (first) {
    current = bounds.start;
    return bounds.start <= bounds.end;
  }
  if (current >= bounds.end) return false;
  if (space_->registry_ == nullptr) {
    ++current;
    return true;
  }
  const Index parameter = space_->spaceParameter_;
  const Index open = space_->textLayer_ >= 0 || parameter < 0 ? space_->textLayer_ : parameter + 1;
  const std::optional<Index> next = nextHeld(*space_->registry_, state_.indices_, layer, open);
  if (!next || *next > bounds.end) return false;
  current = *next;
  return true;
}

bool IterationSpaceIterator::advanceText(std::size_t, bool first) {
  if (first) {
    texts_.clear();
    if (!space_->text_.empty()) {
      texts_.push_back(space_->text_);
    } else if (space_->payload_ != nullptr) {
      texts_ = space_->payload_->collectIndexValues(space_->paths_, state_.indices_);
    }
  }
  const auto text = first ? texts_.begin() : std::ranges::upper_bound(texts_, state_.usbText_);
  if (text == texts_.end()) return false;
  state_.usbText_ = *text;
  return true;
}

bool IterationSpaceIterator::accept() { return space_->filter_ == nullptr || space_->filter_->test(state_); }

std::vector<LayerSpec> startEndIndicesToLayerSpecs(const IndexVector& starts, const IndexVector& ends) {
  if (starts.size() != ends.size()) {
    throw std::invalid_argument(
        "Internal error: the method startEndIndicesToLayerSpecs() must not be called with indices with "
        "different sizes!");
  }
  std::vector<LayerSpec> layers;
  layers.reserve(starts.size());
  for (std::size_t i = 0; i < starts.size(); ++i) layers.push_back({starts[i], ends[i]});
  return layers;
}

std::pair<IndexVector, IndexVector> splitLayerSpecs(std::span<const LayerSpec> layers) {
  std::pair<IndexVector, IndexVector> split;
  for (const LayerSpec& layer : layers) {
    split.first.push_back(layer.start);
    split.second.push_back(layer.end);
  }
  return split;
}

}  // namespace ostralrules_54_0
