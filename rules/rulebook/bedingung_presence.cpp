// Whether fields and groups are there, and whether repetitions say the same.
#include <algorithm>
#include <stdexcept>
#include <utility>

#include "rules/engine/repetition_cache.h"
#include "rules/rulebook/nodes.h"
#include "rules/rulebook/read_places.h"

namespace ostralrules_54_0::rulebook {
namespace {

using Predicate = ValidationResult (RuntimeController::*)(const IterationState&, const References&) const;

Predicate predicateOf(Operation operation) {
  switch (operation) {
    case Operation::allPresent:
      return &RuntimeController::allFieldsFilled;
    case Operation::allAbsent:
      return &RuntimeController::allFieldsEmpty;
    case Operation::anyPresent:
      return &RuntimeController::anyFieldFilled;
    case Operation::anyAbsent:
      return &RuntimeController::anyFieldEmpty;
    case Operation::partlyFilled:
      return &RuntimeController::partlyFilled;
    case Operation::notExactlyOneFilled:
      return &RuntimeController::notExactlyOneFilled;
    case Operation::moreThanOneFilled:
      return &RuntimeController::moreThanOneFilled;
    case Operation::hasRepeatedValues:
      return &RuntimeController::hasRepeatedValues;
    default:
      // repetitionNotUnique would end here too, but Frage<Bedingung> sends it to Repetition
      // instead of Presence.
      throw std::logic_error("keine Frage nach Feldern");
  }
}

// The parts of a message, its top-level groups, are known apart from all other groups.
class BoundPartTest final : public Bound<ValidationResult> {
 public:
  BoundPartTest(FieldReference reference, bool missing)
      : reference_(std::move(reference)), missing_(missing) {}

  ValidationResult evaluate(const Situation& at) const override {
    // The name is passed on without its first character. An empty name would make substr throw.
    const std::string_view part = std::string_view(reference_.name()).substr(1);
    const LayerSpec& layer = reference_.layers().front();
    // An outer reference takes its number from the parent state, so it may only be evaluated where
    // the state has a parent.
    const IterationState& state = reference_.outer() ? *at.state.getParent() : at.state;
    // A range is passed as kOpen. Otherwise the number is fixed or, for kCurrent, taken from level
    // 1 of the state: with 2 there, kCurrent gives 2, while a fixed start of 3 gives 3 whatever
    // the state says.
    const Index instance = layer.isRange()                  ? index::kOpen
                           : layer.start == index::kCurrent ? state.getIndex(1)
                                                            : layer.start;
    return missing_
               ? at.controller.isPartInstanceMissing(at.state, reference_, part, instance, index::kNoContext)
               : at.controller.hasPartInstanceAt(at.state, reference_, part, instance, index::kNoContext);
  }
  void addReadPlaces(ReadPlaces& places) const override { places.add(reference_, nullptr); }

 private:
  FieldReference reference_;
  bool missing_;
};

// The written form of the presence questions. Binding checks that the question makes sense in its
// place, then chooses between a test for a top-level group and a predicate of the runtime over all
// references. Misuse throws std::logic_error there, before anything is evaluated.
class Presence final : public Ausdruck<ValidationResult> {
 public:
  Presence(Operation operation, Verweise verweise) : operation_(operation), verweise_(std::move(verweise)) {}

  void collect(std::vector<const Verweis*>& verweise) const override {
    for (const Verweis& verweis : verweise_) verweise.push_back(&verweis);
  }
  std::unique_ptr<const Bound<ValidationResult>> bind(Binding& binding) const override {
    requireAnswer(binding);
    // One top-level group among the references sends the whole question to bindPartTest, which
    // refuses it unless that group stands alone.
    if (std::any_of(verweise_.begin(), verweise_.end(),
                    [&](const Verweis& verweis) { return binding.find(verweis).isTeil(); }))
      return bindPartTest(binding);
    const auto ask = [predicate = predicateOf(operation_)](const Situation& at,
                                                           const References& references) {
      return (at.controller.*predicate)(at.state, references);
    };
    return std::make_unique<BoundLookup<ValidationResult, decltype(ask)>>(binding.references(verweise_), ask);
  }

 private:
  std::unique_ptr<const Bound<ValidationResult>> bindPartTest(Binding& binding) const {
    const bool missing = operation_ == Operation::allAbsent;
    // For a single group `all` and `any` ask the same, so both count as `present`. einesFehlt() is
    // neither and is refused below.
    const bool present = operation_ == Operation::allPresent || operation_ == Operation::anyPresent;
    if (verweise_.size() > 1 || (!missing && !present))
      throw std::logic_error(
          "ein Teil der Nachricht steht allein in vorhanden(), einesVorhanden() oder fehlt()");
    // BoundPartTest has no place for a filter, so a condition given here would go unasked.
    if (verweise_.front().filter)
      throw std::logic_error(
          "mit() fragt nach einem Teil der Nachricht: bitte nach einem seiner Felder fragen");
    return std::make_unique<BoundPartTest>(binding.reference(verweise_.front()), missing);
  }

  // Refuses questions whose answer is always the same, or that of another group: the runtime tells
  // occurrences of a level apart by their numbers only.
  void requireAnswer(const Binding& binding) const {
    const bool absence = operation_ == Operation::allAbsent || operation_ == Operation::anyAbsent;
    // These questions take in occurrences that the message lacks. If the form allows 10 and the
    // message has 3, allPresent is false while anyAbsent and partlyFilled are true, which says
    // little about the message.
    const bool everyOne = operation_ == Operation::allPresent || operation_ == Operation::anyAbsent ||
                          operation_ == Operation::partlyFilled;
    for (const Verweis& verweis : verweise_) {
      const Stelle& stelle = binding.find(verweis);
      if (everyOne && binding.reference(verweis).isRepeatable())
        throw std::logic_error(
            "fragt, ob " + stelle.pfad +
            " so oft da ist, wie das Formular erlaubt: gemeint ist wohl, ob es eines gibt");
      // A field may be empty while its occurrence exists, so fields are exempt. So is alle(),
      // which asks about more than the occurrence being checked.
      if (absence && !verweis.alle && !stelle.isFeld() && binding.walks(stelle, stelle.wiederholungen.size()))
        throw std::logic_error("fragt, ob das Vorkommen von " + stelle.pfad +
                               " fehlt, das sie gerade prueft");
    }
    if (comparesSeveral(operation_)) requireSeveral(verweise_);
  }

  static bool comparesSeveral(Operation operation) {
    return operation == Operation::partlyFilled || operation == Operation::notExactlyOneFilled ||
           operation == Operation::moreThanOneFilled || operation == Operation::hasRepeatedValues;
  }

  Operation operation_;
  Verweise verweise_;
};

// --- Repetitions

struct RepetitionMemory final : CallMemory::Entry {
  RepetitionNotUniqueErrorCache cache;
  IndexVector around;  // the occurrences of the groups around the repeated one that the cache belongs to
};

// Tells whether the current occurrence repeats the key fields of another. The cache in CallMemory
// carries over from state to state as long as the groups around the repeated one stay the same.
class BoundRepetition final : public Bound<ValidationResult> {
 public:
  // `first`: the first state of the rule; `position`: that of the repeated group.
  BoundRepetition(References keyFields, IndexVector first, std::size_t position, std::size_t memoryPlace)
      : keyFields_(std::move(keyFields)),
        first_(std::move(first)),
        position_(position),
        layers_{static_cast<Index>(position)},
        memoryPlace_(memoryPlace) {}

  ValidationResult evaluate(const Situation& at) const override {
    auto& memory =
        at.memory.get<RepetitionMemory>(memoryPlace_, [] { return std::make_unique<RepetitionMemory>(); });
    const IndexVector& indices = at.state.getIndices();
    const auto repeated = indices.begin() + static_cast<std::ptrdiff_t>(position_);
    // With indices {1, 2, 5, 3} and position 2, `around` is {1, 2} and 5 is the occurrence. A next
    // state {1, 2, 6, 1} keeps the cache; {1, 3, 1, 1} clears it, since what was gathered belongs
    // to other outer occurrences. The first call finds `around` empty and fills it.
    if (!std::equal(indices.begin(), repeated, memory.around.begin(), memory.around.end())) {
      memory.cache.clear();
      memory.around.assign(indices.begin(), repeated);
    }
    // The groups within the repeated one have no part in this.
    IndexVector occurrence = first_;
    // Copies up to and including the repeated position; deeper levels keep their first number. If
    // that is 1, the states {1, 2, 5, 3} and {1, 2, 5, 4} both ask about {1, 2, 5, 1}. `first_`
    // must be longer than the position.
    std::copy(indices.begin(), repeated + 1, occurrence.begin());
    return at.controller.isRepetitionNotUnique(IterationState(std::move(occurrence)), keyFields_, layers_,
                                               memory.cache);
  }
  void addReadPlaces(ReadPlaces& places) const override {
    // The position goes along because the test also concerns the key fields of the other
    // occurrences, not just the current one.
    for (const FieldReference& keyField : keyFields_) places.addRepetition(keyField, position_);
  }

 private:
  References keyFields_;
  IndexVector first_;
  std::size_t position_;
  IndexVector layers_;
  std::size_t memoryPlace_;
};

class Repetition final : public Ausdruck<ValidationResult> {
 public:
  explicit Repetition(Verweise keyFields) : keyFields_(std::move(keyFields)) {}

  void collect(std::vector<const Verweis*>& verweise) const override {
    for (const Verweis& verweis : keyFields_) verweise.push_back(&verweis);
  }
  std::unique_ptr<const Bound<ValidationResult>> bind(Binding& binding) const override {
    if (binding.isInFilter()) throw std::logic_error("doppelt() steht in mit()");
    References references;
    // 0 means no field seen yet. It can't be mistaken for a position, as a field for which
    // repeatedPosition() gives 0 is refused.
    std::size_t position = 0;
    for (const Verweis& verweis : keyFields_) {
      if (verweis.alle || verweis.schluessel || verweis.filter)
        throw std::logic_error("doppelt() vergleicht " + verweis.name + " von selbst mit allen anderen");
      references.push_back(binding.reference(verweis));
      const std::size_t own = repeatedPosition(binding, binding.find(verweis));
      // All key fields must share one repeating group, as the bound test has a single position: 2
      // and 2 pass, 2 and then 1 throw.
      if (own == 0 || (position != 0 && own != position))
        throw std::logic_error("doppelt() fragt nach " + verweis.name +
                               ", das nicht in der Gruppe steht, die sich wiederholt");
      position = own;
    }
    IndexVector first;
    // One start per level: the numbers that evaluate() leaves in place below the repeated group.
    for (const LayerSpec& bounds : binding.bounds()) first.push_back(bounds.start);
    return std::make_unique<BoundRepetition>(std::move(references), std::move(first), position,
                                             binding.reserveMemory());
  }

 private:
  // Of the innermost group around a field that repeats; 0 without one.
  static std::size_t repeatedPosition(const Binding& binding, const Stelle& stelle) {
    // Counts outwards from the innermost level to the first that the rule walks. With 3 levels of
    // which the rule walks 1 and 2, the result is 2.
    std::size_t position = stelle.wiederholungen.size();
    while (position > 0 && !binding.walks(stelle, position)) --position;
    return position;
  }

  Verweise keyFields_;
};

}  // namespace

template <>
Bedingung Frage<Bedingung>::operator()(Bezuege bezuege) const {
  // Repetition needs memory between states and one common group, so it has a tree class of its
  // own; the other operations share Presence.
  if (operation_ == Operation::repetitionNotUnique)
    return Bedingung(std::make_shared<Repetition>(verweiseOf(bezuege)));
  return Bedingung(std::make_shared<Presence>(operation_, verweiseOf(bezuege)));
}

}  // namespace ostralrules_54_0::rulebook
