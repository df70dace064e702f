/*
 * Turns references into concrete identifiers by filling their open positions from an iteration
 * state. A reference to one instance goes through resolveIndices and ends as an identifier or as a
 * cheaper, borrowed view. A repeatable one becomes a BoundFieldReference, whose IterationSpace
 * holds the bounds; these can be narrowed to the payload before an iterator walks them.
 * FieldReferenceListIterator builds on both classes: it walks an anchor and, at each occurrence,
 * pins the leading positions of its references and walks what is left of them.
 */
#include "rules/model/bound_reference.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace ostralrules_54_0 {

namespace {

[[noreturn]] void refuseState() {
  throw std::invalid_argument(
      "given iteration state is insufficient to resolve all iterations in given layer spec");
}

// The state from which the reference takes its open positions.
const IterationState& stateFor(const FieldReference& reference, const IterationState& state) {
  // An outer reference counts its positions from the parent state, so a state without a parent
  // cannot serve it.
  if (!reference.outer()) return state;
  if (state.getParent() == nullptr) refuseState();
  return *state.getParent();
}

// The same for a walk, which may also do without any state.
const IterationState& walkStateFor(const FieldReference& reference, const IterationState& state) {
  // The empty state is handed on before outer() is looked at, so a walk over fixed positions needs
  // no parent.
  return state.isEmpty() ? state : stateFor(reference, state);
}

// Fills `indices` with the id and the indices of the one instance. True when a key selects an occurrence.
bool resolveIndices(const FieldReference& reference, const IterationState& state, IndexVector& indices) {
  if (reference.hasRangeLayer()) {
    throw std::invalid_argument("Internal error: the method must not be called for repeatable templates!");
  }
  const std::vector<LayerSpec>& layers = reference.allLayers();
  indices.resize(layers.size());
  bool byKey = false;
  // Open positions take the state's value at the same place: layers e, e, 2 with a state at 5, 3
  // give 5, 3, 2. A state with fewer positions than the reference will do as long as those beyond
  // its end are fixed.
  for (std::size_t i = 0; i < layers.size(); ++i) {
    Index index = layers[i].start;
    if (index == index::kCurrent) {
      if (i >= state.getIndices().size()) refuseState();
      index = state.getIndices()[i];
    }
    // Must follow the look-up above, because the value taken from the state can itself be this
    // marker. Both markers leave as kByKey, which tells the caller that a key is needed.
    if (index == index::kKeyLayer) index = index::kByKey;
    byKey = byKey || index == index::kByKey;
    indices[i] = index;
  }
  return byKey;
}

// The instance at `state`. Where the state stands on a key text, that text selects the occurrence, unless
// `key` already does.
RtInternalIdentifier makeIdentifier(std::string name, const IterationState& state, std::string qualifier,
                                    SemanticIndexSpec key) {
  // A copy, because the marker is replaced below while the state itself must keep it.
  IndexVector indices = state.getIndices();
  if (const auto text = std::ranges::find(indices, index::kKeyLayer); text != indices.end()) {
    *text = index::kByKey;
    if (key.isNone()) key = SemanticIndexSpec(state.getUsbText());
  }
  // Id and indices come in one vector, so the constructor gets placeholders that setFullIndices
  // then replaces.
  RtInternalIdentifier identifier(std::move(name), {}, index::kNoContext, std::move(qualifier),
                                  std::move(key));
  identifier.setFullIndices(indices);
  return identifier;
}

}  // namespace

RtInternalIdentifier resolveSingleIdentifier(const FieldReference& reference, const IterationState& state) {
  const IterationState& from = stateFor(reference, state);
  IndexVector indices;
  const bool byKey = resolveIndices(reference, from, indices);
  // The key is resolved against the same state as the indices, which is the parent for an outer
  // reference. The reference's own key takes precedence; the state's text steps in when there is
  // none.
  SemanticIndexSpec key = reference.semanticIndexTemplate().resolve(from);
  if (byKey && key.isNone()) key = SemanticIndexSpec(from.getUsbText());
  RtInternalIdentifier identifier(reference.name(), {}, index::kNoContext, reference.qualifier(),
                                  std::move(key));
  identifier.setFullIndices(indices);
  return identifier;
}

std::optional<IdentifierView> resolveSingleView(const FieldReference& reference, const IterationState& state,
                                                IndexVector& indices) {
  const bool byKey = resolveIndices(reference, stateFor(reference, state), indices);
  if (byKey || !reference.semanticIndexTemplate().isNone()) return std::nullopt;
  // A reference without any position has not even an id; front() and subspan(1) need at least one
  // element.
  if (indices.empty()) return IdentifierView{reference.name(), index::kNoContext, {}};
  // The span points into the caller's vector, so the view ends as soon as that vector is refilled
  // or resized.
  return IdentifierView{reference.name(), indices.front(), std::span(indices).subspan(1)};
}

RtInternalIdentifier identifierForRule(std::string name, const IterationState& state) {
  return makeIdentifier(std::move(name), state, {}, {});
}

std::vector<LayerSpec> resolveLayerSpecIndices(std::span<const LayerSpec> layers,
                                               const IndexVector& stateIndices) {
  std::vector<LayerSpec> resolved(layers.begin(), layers.end());
  for (std::size_t i = 0; i < resolved.size(); ++i) {
    // Fixed positions and ranges pass unchanged: e and 1-9 with a state at 4 become 4-4 and 1-9.
    if (resolved[i].start != index::kCurrent) continue;
    if (i >= stateIndices.size()) refuseState();
    resolved[i] = {stateIndices[i], stateIndices[i]};
  }
  return resolved;
}

// Open positions are replaced once, at binding, so the narrowing methods work on bounds that no
// longer contain kCurrent from the reference. Ranges remain for the walk.
BoundFieldReference::BoundFieldReference(const FieldReference& reference, const IterationState& state)
    : reference_(&reference),
      state_(&state),
      space_(resolveLayerSpecIndices(reference.allLayers(), walkStateFor(reference, state).getIndices()),
             reference.filter(), &walkStateFor(reference, state)) {
  space_.setText(walkStateFor(reference, state).getUsbText());
}

RtInternalIdentifier BoundFieldReference::firstIdentifier() const {
  SemanticIndexSpec key = reference_->semanticIndexTemplate().resolve(stateFor(*reference_, *state_));
  // A fresh iterator over the present bounds supplies the instance, so earlier narrowing and
  // fixing count here too.
  IterationSpaceIterator states(space_);
  return makeIdentifier(reference_->name(), states.next(), reference_->qualifier(), std::move(key));
}

bool BoundFieldReference::isRangeAt(std::size_t position) const {
  return position < layerCount() && bounds()[position].end > bounds()[position].start;
}

void BoundFieldReference::setData(const IPayloadShape& payload) {
  space_.attachRegistryIfLarge(payload.getIndexRegistry());
}

bool BoundFieldReference::restrictLayer(std::size_t position, Index value) {
  return space_.restrictUpper(position, value);
}

bool BoundFieldReference::restrictFirstLayer(const IPayloadShape& payload) {
  return restrictLayer(0, payload.getMaxIndexOfLevel(0));
}

bool BoundFieldReference::restrictLastLayer(const IPayloadShape& payload) {
  return restrictLayer(layerCount() - 1, payload.getMaxTrailingIndex());
}

bool BoundFieldReference::restrictLayersFrom(const IPayloadShape& payload, std::size_t first) {
  // For a field the last position is its line, which is limited by the highest trailing index and
  // not by a level. With four positions and `first` = 1, position 3 is handled here and positions
  // 1 and 2 in the loop.
  bool changed = isField() && restrictLastLayer(payload);
  const std::size_t levels = isField() ? layerCount() - 1 : layerCount();
  for (std::size_t i = first; i < levels; ++i) {
    // The call stands to the left of || so that it runs even when an earlier position has already
    // changed; the other way round, later positions would stay wide.
    changed = restrictLayer(i, payload.getMaxIndexOfLevel(i)) || changed;
  }
  return changed;
}

// Sets both bounds outright, where restrictLayer can only lower the upper one. That lets the same
// bound reference move on to a higher occurrence of the anchor.
void BoundFieldReference::fixLayer(std::size_t position, Index value) {
  space_.setLower(position, value);
  space_.setUpper(position, value);
}

// The key is resolved once and holds for the whole walk. It is kept beside the identifier because
// next() may have to build that anew.
BoundFieldReferenceIterator::BoundFieldReferenceIterator(const BoundFieldReference& reference)
    : states_(reference.space_),
      semanticIndex_(reference.reference_->semanticIndexTemplate().resolve(*reference.state_)),
      identifier_(reference.reference_->name(), {}, index::kNoContext, reference.reference_->qualifier(),
                  semanticIndex_) {
  identifier_.setPlace(reference.reference_->place());
}

const RtInternalIdentifier& BoundFieldReferenceIterator::next() {
  const IterationState& state = states_.next();
  // Without a key marker the same identifier is reused and just its indices change, which spares
  // building one per step.
  if (std::ranges::find(state.getIndices(), index::kKeyLayer) == state.getIndices().end()) {
    identifier_.setFullIndices(state.getIndices());
  } else {
    // Starts from semanticIndex_ and not from the identifier's present key, which may be the text
    // of the previous state and would then hide the text of this one.
    identifier_ = makeIdentifier(identifier_.name(), state, identifier_.qualifier(), semanticIndex_);
  }
  return identifier_;
}

FieldReferenceListIterator::FieldReferenceListIterator(const FieldReference& anchor,
                                                       const std::vector<FieldReference>& references,
                                                       const IterationState& state)
    : anchor_(anchor, state) {
  // The iterators refer to the elements of bound_, so the vector is filled completely before
  // start() creates the first of them.
  bound_.reserve(references.size());
  for (const FieldReference& reference : references) bound_.emplace_back(reference, state);
  start();
}

void FieldReferenceListIterator::restrictTo(const IPayloadShape& payload) {
  for (std::size_t i = 0; i < anchor_.layerCount(); ++i) {
    anchor_.restrictLayer(i, payload.getMaxIndexOfLevel(i));
  }
  anchor_.setData(payload);
  for (BoundFieldReference& reference : bound_) {
    // The leading positions are left out because prepare() fixes them to the anchor's occurrence
    // anyway.
    reference.restrictLayersFrom(payload, anchor_.layerCount());
    reference.setData(payload);
  }
  // The bounds have changed beneath the running iterators, so all of them are created anew.
  start();
}

// Each round either returns an instance, moves to the next reference or moves the anchor.
// References without instances are thus passed over, and an empty list of references runs to the
// end and gives null.
const RtInternalIdentifier* FieldReferenceListIterator::next() {
  while (active_) {
    if (position_ == iterators_.size()) {
      advanceAnchor();
    } else if (iterators_[position_].hasNext()) {
      return &iterators_[position_].next();
    } else {
      ++position_;
    }
  }
  return nullptr;
}

bool FieldReferenceListIterator::advanceAnchor() {
  active_ = anchorStates_->hasNext();
  if (active_) prepare(anchorStates_->next().getIndices());
  return active_;
}

void FieldReferenceListIterator::start() {
  anchorStates_.emplace(anchor_.space_);
  active_ = true;
  // Asks for the first occurrence without hasNext(), which is why an anchor without occurrences
  // throws here.
  prepare(anchorStates_->next().getIndices());
}

void FieldReferenceListIterator::prepare(const IndexVector& anchorIndices) {
  // The old iterators go first, since the bounds they walk are changed in the loop. With the
  // anchor at 1, 2, a reference with the bounds 1-4, 1-6, 1-3 is then walked as 1, 2, 1-3.
  iterators_.clear();
  for (BoundFieldReference& reference : bound_) {
    for (std::size_t i = 0; i < anchorIndices.size(); ++i) reference.fixLayer(i, anchorIndices[i]);
    iterators_.emplace_back(reference);
  }
  position_ = 0;
}

}  // namespace ostralrules_54_0
