// From references to identifiers: what a FieldReference means for the occurrence that a rule checks.
//
// A reference to one instance is resolved at once; a repeatable one is bound to the state and walked. All of
// this throws std::invalid_argument when the state lacks a position that the reference takes from it.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "rules/model/field_reference.h"
#include "rules/model/identifiers.h"
#include "rules/model/index_registry.h"
#include "rules/model/iteration.h"

namespace ostralrules_54_0 {

// The one instance that a reference denotes. Throws std::invalid_argument when a position behind the id is a
// range; of a range of ids the first counts.
RtInternalIdentifier resolveSingleIdentifier(const FieldReference& reference, const IterationState& state);
// The same for a look-up, without building an identifier: the view refers to the reference's name and to
// `indices`, whose memory the next call can use again; the qualifier stays with the reference. Nothing when a
// key selects the occurrence: that takes an identifier. Throws like resolveSingleIdentifier.
std::optional<IdentifierView> resolveSingleView(const FieldReference& reference, const IterationState& state,
                                                IndexVector& indices);

// The instance of a field or group that lies at the state itself. Findings name their field so.
RtInternalIdentifier identifierForRule(std::string name, const IterationState& state);

// Replaces index::kCurrent by the state's occurrence at the same position.
std::vector<LayerSpec> resolveLayerSpecIndices(std::span<const LayerSpec> layers,
                                               const IndexVector& stateIndices);

// A reference and the state to which it is relative: a set of instances that can be narrowed to what the
// payload holds before it is walked.
//
// Borrows both, and the reference's filter; they must outlive it. Positions are those of an address: 0 is the
// id.
class BoundFieldReference {
 public:
  BoundFieldReference(const FieldReference& reference, const IterationState& state);
  BoundFieldReference(const FieldReference&&, const IterationState&) = delete;
  BoundFieldReference(const FieldReference&, const IterationState&&) = delete;

  const FieldReference& reference() const { return *reference_; }
  // Throws std::runtime_error "NoSuchElement" when there is none.
  RtInternalIdentifier firstIdentifier() const;

  // What the bounds leave, whether the payload holds it or not.
  std::int32_t stateCount() const { return space_.stateCount(); }
  std::size_t layerCount() const { return space_.layerCount(); }
  const std::vector<LayerSpec>& bounds() const { return space_.bounds(); }
  bool isField() const { return reference_->isField(); }
  bool isRangeAt(std::size_t position) const;
  bool isRepeatedAtFirstLayer() const { return isRangeAt(0); }

  // From now on a large walk passes over what the payload does not hold.
  void setData(const IPayloadShape& payload);

  // All of these lower upper bounds of ranges, never below the lower ones, and tell whether one changed.
  bool restrictLayer(std::size_t position, Index value);
  bool restrictFirstLayer(const IPayloadShape& payload);
  bool restrictLastLayer(const IPayloadShape& payload);  // to the highest line of any field
  // Each from `first` on to the highest occurrence at its level, the line of a field as restrictLastLayer.
  bool restrictLayersFrom(const IPayloadShape& payload, std::size_t first);

  void fixLayer(std::size_t position, Index value);

 private:
  friend class BoundFieldReferenceIterator;
  friend class FieldReferenceListIterator;

  const FieldReference* reference_;
  const IterationState* state_;  // as given, also for a reference to the outer state
  IterationSpace space_;
};

// Walks the instances, last position fastest. The reference must stay in place and unchanged meanwhile.
class BoundFieldReferenceIterator {
 public:
  explicit BoundFieldReferenceIterator(const BoundFieldReference& reference);

  bool hasNext() { return states_.hasNext(); }
  // The identifier is the iterator's own: valid until the next call. Throws std::runtime_error
  // "NoSuchElement" at the end.
  const RtInternalIdentifier& next();

 private:
  IterationSpaceIterator states_;
  SemanticIndexSpec semanticIndex_;
  RtInternalIdentifier identifier_;
};

// Walks several references side by side: for each occurrence of the anchor, a group, what the first reference
// denotes there, then the second and so on. Each has at least the anchor's positions.
//
// Borrows all that it is given. Throws std::runtime_error "NoSuchElement" for an anchor without occurrences.
class FieldReferenceListIterator {
 public:
  FieldReferenceListIterator(const FieldReference& anchor, const std::vector<FieldReference>& references,
                             const IterationState& state);
  FieldReferenceListIterator(const FieldReferenceListIterator&) = delete;
  FieldReferenceListIterator& operator=(const FieldReferenceListIterator&) = delete;

  // Narrows everything to what the payload holds and starts again. Throws like the constructor.
  void restrictTo(const IPayloadShape& payload);
  // Null at the end. The identifier is valid until the next call.
  const RtInternalIdentifier* next();
  // Leaves out the rest of the current occurrence. False when it was the last.
  bool advanceAnchor();
  std::int32_t stateCount() const { return anchor_.stateCount(); }  // of the anchor

 private:
  void start();
  void prepare(const IndexVector& anchorIndices);

  BoundFieldReference anchor_;
  std::vector<BoundFieldReference> bound_;
  std::optional<IterationSpaceIterator> anchorStates_;
  std::vector<BoundFieldReferenceIterator> iterators_;  // one per reference, for the current occurrence
  std::size_t position_ = 0;
  bool active_ = true;
};

}  // namespace ostralrules_54_0
