// Instances of the top-level parts, rows and repetitions: which there are, in which order, and which say the
// same.
#include <algorithm>
#include <optional>
#include <unordered_map>
#include <utility>

#include "rules/engine/reference_walk.h"
#include "rules/engine/repetition_cache.h"
#include "rules/engine/runtime_controller.h"
#include "rules/model/validation_meta.h"

namespace ostralrules_54_0 {

using enum ValidationResult;

namespace {

using References = RuntimeController::References;

// What is missing makes no answer certain: the payload may be incomplete.
ValidationResult suspect(bool condition) { return condition ? undetermined : fails; }

// Whether numbers that count from 1 are others than 1 to n.
bool haveGaps(const std::set<Index>& numbers) {
  // A set holds each number once and in order, so the largest equals the count exactly if none is
  // left out. {1, 2, 3} gives 3 and 3; {1, 2, 4} gives 4 and 3, a gap. The test for empty protects
  // rbegin.
  return !numbers.empty() && static_cast<std::size_t>(*numbers.rbegin()) != numbers.size();
}

// The instance of a part that a marker stands for; a marker without key stays as it is.
Index resolveMarker(const ValidationContext& context, const IterationState& state,
                    const FieldReference& reference, std::string_view part, Index instance) {
  // The key of this marker is the text that the state carries. A state without one, such as the
  // default state of hasPartInstance, leaves the marker unresolved.
  if (instance == index::kKeyLayer && !state.getUsbText().empty()) {
    return context.topLevelIndexForKey(part, state.getUsbText());
  }
  // Here the key comes from the reference: its template, resolved for this state, names either the
  // key itself or a field whose value is the key.
  if (instance == index::kByKey && !reference.isUndefined()) {
    const SemanticIndexSpec key = reference.semanticIndexTemplate().resolve(state);
    if (key.isText()) return context.topLevelIndexForKey(part, key.text());
    if (key.isReference()) {
      return context.topLevelIndexForKey(part, std::string(context.getValue(key.identifier())));
    }
  }
  return instance;
}

// For a repeatable reference only the first instance counts, not the others. The parameter strict
// is merely handed on to the context.
FieldContent readFirst(const ValidationContext& context, const IterationState& state,
                       const FieldReference& reference, bool strict) {
  if (!reference.isRepeatable()) return context.read(state, reference, strict);
  return context.read(BoundFieldReference(reference, state).firstIdentifier(), strict);
}

// --- Repetitions with equal keys

// What a repetition holds in one key field. Absent: neither text nor number. Texts are the context's.
struct KeyPart {
  // At most one of the two is set, chosen by the format of the key field. So a number is compared
  // by its value and not by its spelling, and two absent parts are equal.
  std::optional<std::string_view> text;
  std::optional<RationalNumber> number;

  friend bool operator==(const KeyPart&, const KeyPart&) = default;
};
using RepetitionKey = std::vector<KeyPart>;

// Equal keys must have equal hashes, so this covers just what the comparison of KeyPart covers:
// numbers by value, and 0 for an absent part.
struct RepetitionKeyHash {
  std::size_t operator()(const RepetitionKey& key) const {
    std::size_t hash = 0;
    for (const KeyPart& part : key) {
      const std::size_t value = part.text     ? std::hash<std::string_view>()(*part.text)
                                : part.number ? part.number->hash()
                                              : 0;
      // The factor makes the order count: parts with the values 2 and 3 give 2 * 31 + 3 = 65,
      // swapped they give 3 * 31 + 2 = 95. Overflow wraps around, as the type is unsigned.
      hash = hash * 31 + value;
    }
    return hash;
  }
};

// Nothing when the repetition takes no part: a key field is invalid, or all are absent.
std::optional<RepetitionKey> readKey(const ValidationContext& context, const IterationState& state,
                                     const References& keyFields, const std::vector<bool>& areNumbers) {
  // All parts start out absent, so a field that is skipped below keeps its place in the key. A
  // value in the first field can't be mistaken for the same value in the second.
  RepetitionKey key(keyFields.size());
  bool anyPresent = false;
  for (std::size_t i = 0; i < keyFields.size(); ++i) {
    const FieldContent field = readFirst(context, state, keyFields[i], false);
    // This applies even if other key fields were present: no repetition is called equal on the
    // strength of a faulty key.
    if (field.status == FieldStatus::invalid) return std::nullopt;
    if (field.status == FieldStatus::absent) continue;
    anyPresent = true;
    if (areNumbers[i]) {
      key[i].number.emplace(field.text);
    } else {
      // Only a view is stored, so the keys must not outlive the texts of the context.
      key[i].text = field.text;
    }
  }
  if (!anyPresent) return std::nullopt;
  return key;
}

// The state's surroundings with all repetitions in the given layers, as far as the payload goes.
IterationSpace repetitionsAround(const ValidationContext& context, const IterationState& state,
                                 const IndexVector& layers, Index spaceParameter) {
  std::vector<LayerSpec> bounds;
  // Each layer is first pinned to the state's own index, so the space covers nothing but this
  // state until a layer is opened.
  for (const Index index : state.getIndices()) bounds.push_back({index, index});
  for (const Index layer : layers) {
    const auto position = static_cast<std::size_t>(layer);
    // Layers beyond the state's depth are ignored.
    if (position < bounds.size()) bounds[position] = {1, context.getMaxIndexOfLevel(position)};
  }
  // The last layer is always opened, listed or not, and this comes after the loop so that its
  // limit prevails. State {2, 3, 1} with layer 1 gives 2 to 2, 1 to the level's maximum, and 1 to
  // the trailing maximum.
  if (!bounds.empty()) bounds.back() = {1, context.getMaxTrailingIndex()};
  return {std::move(bounds), context.getIndexRegistry(), spaceParameter};
}

// Two states of one repetition stand on different lines of it.
bool isSameRepetition(const IndexVector& a, const IndexVector& b, const IndexVector& layers) {
  // Only the given layers are compared: with layer 1, {2, 3, 1} and {2, 3, 4} are one repetition,
  // {2, 4, 1} is another. Both vectors need the same length, as the size is checked for a alone;
  // states of one space have it.
  return std::ranges::all_of(layers, [&](Index layer) {
    const auto position = static_cast<std::size_t>(layer);
    return position >= a.size() || a[position] == b[position];
  });
}

void collectRepeated(const ValidationContext& context, const IterationSpace& space,
                     const References& keyFields, const IndexVector& layers,
                     RepetitionNotUniqueErrorCache& cache) {
  // The formats are looked up once per field and not once per state. The entries stand in the
  // order of keyFields, which readKey relies on.
  std::vector<bool> areNumbers;
  for (const FieldReference& field : keyFields) {
    areNumbers.push_back(isZahlFormat(field.name(), context.meta()));
  }
  std::unordered_map<RepetitionKey, std::vector<IndexVector>, RepetitionKeyHash> statesByKey;
  IterationSpaceIterator states = space.begin();
  while (states.hasNext()) {
    const IterationState& state = states.next();
    if (auto key = readKey(context, state, keyFields, areNumbers)) {
      // The indices are stored and not the state, which is only a reference to what the iterator
      // hands out.
      statesByKey[std::move(*key)].push_back(state.getIndices());
    }
  }
  for (auto& entry : statesByKey) {
    std::vector<IndexVector>& equal = entry.second;
    // Comparing with the first state is enough: if none differs from it, all belong to one
    // repetition. This keeps a repetition from counting as its own duplicate just because it has
    // several lines.
    const bool repeats = std::ranges::any_of(
        equal, [&](const IndexVector& indices) { return !isSameRepetition(equal.front(), indices, layers); });
    if (!repeats) continue;
    // All states of the group go into the cache, the first one too, so each of the equal
    // repetitions is reported and not just the later ones.
    for (IndexVector& indices : equal) cache.add(std::move(indices));
  }
}

}  // namespace

// --- Parts

ValidationResult RuntimeController::hasPartInstance(std::string_view part, Index instance, Index id) const {
  // State and reference are empty, so markers that need a key from either stay unresolved.
  return hasPartInstanceAt(IterationState(), FieldReference(), part, instance, id);
}

ValidationResult RuntimeController::hasPartInstanceAt(const IterationState& state,
                                                      const FieldReference& reference, std::string_view part,
                                                      Index instance, Index id) const {
  const std::map<Index, std::set<Index>>& byId = context_.partOccurrences(part);
  const auto answer = [](bool found) { return found ? holds : fails; };
  // An open id asks across all contexts, an open instance for any number. Both open means that the
  // part occurs at all.
  if (id == index::kOpen) {
    if (instance == index::kOpen) return answer(!byId.empty());
    // Keys are those of one context: without it a marker finds nothing.
    return answer(std::ranges::any_of(
        byId, [&](const auto& instances) { return instances.second.contains(instance); }));
  }
  const auto instances = byId.find(id);
  if (instances == byId.end()) return fails;
  // This comes before any marker is resolved, since an open instance needs no number: the entry
  // for the id is enough.
  if (instance == index::kOpen) return holds;
  return answer(instances->second.contains(resolveMarker(context_, state, reference, part, instance)));
}

ValidationResult RuntimeController::isPartInstanceMissing(std::string_view part, Index instance,
                                                          Index id) const {
  return isPartInstanceMissing(IterationState(), FieldReference(), part, instance, id);
}

ValidationResult RuntimeController::isPartInstanceMissing(const IterationState& state,
                                                          const FieldReference& reference,
                                                          std::string_view part, Index instance,
                                                          Index id) const {
  // Fails for an instance that exists, so what follows deals with absent ones only.
  if (hasPartInstanceAt(state, reference, part, instance, id) != fails) return fails;
  const Index number = resolveMarker(context_, state, reference, part, instance);
  // An absent instance is suspect only if its identifier is valid at all; a number that the part
  // can't have isn't missing.
  return suspect(isValid(RtInternalIdentifier("/" + std::string(part), {number}, id), true));
}

ValidationResult RuntimeController::partInstancesHaveGaps(std::string_view part, Index id) const {
  const std::map<Index, std::set<Index>>& byId = context_.partOccurrences(part);
  const auto instances = byId.find(id);
  // A context in which the part doesn't occur has no gaps. The instances {1, 3} have one, as 3 is
  // not their count of 2, and the answer is undetermined.
  return suspect(instances != byId.end() && haveGaps(instances->second));
}

ValidationResult RuntimeController::partUsbNumbersHaveGaps(std::string_view part) const {
  const std::map<Index, Index>& usbByInternal = context_.usbContextMap().usbByInternal();
  std::set<Index> numbers;
  for (const auto& [id, instances] : context_.partOccurrences(part)) {
    // Contexts without a USB number are left out. The numbers are gathered over all contexts in
    // which the part occurs, so one that is used only by contexts without this part shows up as a
    // gap.
    if (const auto usb = usbByInternal.find(id); usb != usbByInternal.end()) numbers.insert(usb->second);
  }
  return suspect(haveGaps(numbers));
}

// --- Rows

ValidationResult RuntimeController::rowsWithoutGaps(const IterationState& state,
                                                    const References& references) const {
  constexpr std::size_t kRow = 1;  // position among the indices
  // The rows of all references go into one set: if one field fills rows 1 and 3 and another row 2,
  // there is no gap.
  std::set<Index> rows;
  for (const FieldReference& reference : references) {
    const BoundFieldReference bound(reference, state);
    for (BoundFieldReferenceIterator instances(bound); instances.hasNext();) {
      const RtInternalIdentifier& identifier = instances.next();
      const FieldStatus status = fieldStatus(identifier);
      // A single invalid field ends the search, as it leaves open which rows are really filled.
      if (status == FieldStatus::invalid) return fails;
      // An identifier with fewer indices has no row and must not be accessed at that position.
      if (status == FieldStatus::present && identifier.indices().size() > kRow) {
        rows.insert(identifier.indices()[kRow]);
      }
    }
  }
  return suspect(!rows.empty() && !haveGaps(rows));
}

ValidationResult RuntimeController::zeilenNichtAufsteigend(const IterationState& state,
                                                           const References& references) const {
  constexpr std::size_t kRow = 2;  // position in the state
  if (logger_.isTraceEnabled()) logger_.trace("zeilenNichtAufsteigend");

  IndexVector indices = state.getIndices();
  // The first row has none before it, and a state without this layer has no rows to compare.
  if (indices.size() <= kRow || indices[kRow] <= 1) return fails;
  // An empty row needs no filled predecessor, so only a row with content goes on.
  if (anyGroupPresent(state, references) == fails) return fails;
  --indices[kRow];
  const IterationState previous(std::move(indices));
  // Every field of the row before must be absent. An invalid one isn't, so a faulty row still
  // counts as filled.
  return suspect(std::ranges::all_of(references, [&](const FieldReference& reference) {
    return readFirst(context_, previous, reference, true).status == FieldStatus::absent;
  }));
}

// --- Repetitions

ValidationResult RuntimeController::isRepetitionNotUnique(const IterationState& state,
                                                          const References& keyFields,
                                                          const IndexVector& layers,
                                                          RepetitionNotUniqueErrorCache& cache,
                                                          Index spaceParameter) const {
  // The first call finds the duplicates for the whole space, and later ones just look up their
  // state. Key fields, layers and surroundings of later calls are then ignored, so a cache may
  // serve only calls that agree in them.
  if (!cache.isFilled()) {
    const IterationSpace space = repetitionsAround(context_, state, layers, spaceParameter);
    collectRepeated(context_, space, keyFields, layers, cache);
    // The mark is set even if nothing was found; otherwise a payload without duplicates would be
    // searched again for every state.
    cache.setFilled();
  }
  // Holds and not undetermined: equal keys are found in what is there, and nothing missing could
  // undo them.
  return cache.contains(state.getIndices()) ? holds : fails;
}

}  // namespace ostralrules_54_0
