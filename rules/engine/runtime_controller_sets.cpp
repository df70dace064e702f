// Fields whose values lie in a set, of constants or of other fields, and values that repeat.
#include <algorithm>
#include <stdexcept>
#include <unordered_set>

#include "rules/base/meta_interfaces.h"
#include "rules/engine/field_values.h"
#include "rules/engine/reference_walk.h"
#include "rules/engine/runtime_controller.h"
#include "rules/formats/string_format.h"
#include "rules/model/validation_meta.h"

namespace ostralrules_54_0 {

using enum ValidationResult;

namespace {

using References = RuntimeController::References;

// An unordered_set needs equal numbers to have equal hashes, so hash() must agree with the == of
// RationalNumber.
struct NumberHash {
  std::size_t operator()(const RationalNumber& number) const { return number.hash(); }
};

// How the fields of a list compare: as numbers if the first one is a number.
bool areNumbers(const ValidationContext& context, const References& references) {
  // Reads front(), so the list must not be empty; each caller deals with an empty list first. The
  // format of the first field decides for the whole list.
  return isZahlFormat(references.front().name(), context.meta());
}

// Whether a field that is present holds one of the constants.
bool holdsConstant(const FieldContent& field, const ConstantSet& constants, bool asNumbers) {
  return asNumbers ? constants.numbers().contains(RationalNumber(field.text))
                   : constants.texts().contains(field.text);
}

// Lowers every level to the highest occurrence in the payload, but not the lines of a field: an invalid one
// may lie behind all valid ones.
bool narrowLevels(BoundFieldReference& bound, const ValidationContext& context) {
  bool lowered = false;
  // The last layer of a field is its line and is left out: with three layers, layers 0 and 1 are
  // lowered and layer 2 keeps its range.
  const std::size_t levels = bound.layerCount() - (bound.isField() ? 1 : 0);
  for (std::size_t i = 0; i < levels; ++i) {
    // restrictLayer stands first so that it runs for each level, even once lowered is true.
    lowered = bound.restrictLayer(i, context.getMaxIndexOfLevel(i)) || lowered;
  }
  return lowered;
}

// Whether every field that is present passes `test(const FieldContent&)`. Fails for an invalid one;
// undetermined when one is absent, may lie beyond the payload or was kept out by a filter.
template <class Test>
ValidationResult allPresent(const ValidationContext& context, const IterationState& state,
                            const References& references, Test test) {
  bool incomplete = false;
  for (const FieldReference& reference : references) {
    incomplete = incomplete || reference.filter() != nullptr;
    const auto narrow = [&](BoundFieldReference& bound) {
      incomplete = narrowLevels(bound, context) || incomplete;
    };
    const bool all = visitInstances(context, state, reference, narrow, [&](const FieldContent& field) {
      incomplete = incomplete || field.status == FieldStatus::absent;
      // An absent field passes without the test and merely weakens the answer. An invalid one, or
      // a present one that doesn't pass the test, ends the walk, so a failure wins over
      // undetermined whatever was absent before it.
      return field.status == FieldStatus::absent || (field.status == FieldStatus::present && test(field));
    });
    if (!all) return fails;
  }
  return yes(incomplete);
}

// The values of fields as constants for others, and how far they can be trusted.
struct CollectedValues {
  std::set<std::string, std::less<>> texts;
  // Joined by both() with the result of the comparison, as an answer can't be more certain than
  // the values it was compared with.
  ValidationResult trust;
};

// The test accepts each present value, so trust is fails just when an invalid field was met. The
// walk stops there and texts stays partial, so callers check trust before they use it.
CollectedValues collectValues(const ValidationContext& context, const IterationState& state,
                              const References& references) {
  CollectedValues values;
  values.trust = allPresent(context, state, references, [&](const FieldContent& field) {
    values.texts.emplace(field.text);
    return true;
  });
  return values;
}

// The same, but what is absent or invalid doesn't matter.
CollectedValues collectPresentValues(const ValidationContext& context, const IterationState& state,
                                     const References& references) {
  CollectedValues values;
  bool filtered = false;
  for (const FieldReference& reference : references) {
    visitPresentInstances(context, state, reference, [&](const FieldContent& field) {
      values.texts.emplace(field.text);
      filtered = filtered || reference.filter() != nullptr;
      return true;
    });
  }
  values.trust = yes(filtered);
  return values;
}

}  // namespace

// --- One field

ValidationResult RuntimeController::isValueInSet(const IterationState& state, const FieldReference& reference,
                                                 const TextSet& values) const {
  const OVRString text = getString(state, reference);
  return text.hasValue() && values.contains(text) ? holds : fails;
}

ValidationResult RuntimeController::isValueNotInSet(const IterationState& state,
                                                    const FieldReference& reference,
                                                    const TextSet& values) const {
  const OVRString text = getString(state, reference);
  if (!text.hasValue() || values.contains(text)) return fails;
  // An invalid or uncertain member might equal the text after all, so not finding the text proves
  // nothing while such a member is in the set.
  const auto doubtful = std::ranges::find_if(
      values, [](const OVRString& value) { return value.isInvalid() || value.isUncertain(); });
  if (doubtful == values.end()) return holds;
  return doubtful->isInvalid() ? fails : undetermined;
}

ValidationResult RuntimeController::isNumberInSet(const IterationState& state,
                                                  const FieldReference& reference,
                                                  const NumberSet& values) const {
  if (getText(state, reference).empty()) return fails;
  const auto found = values.find(getNumber(state, reference));
  // A match counts just when the member itself is certain: an uncertain 5 in the set doesn't give
  // holds for a field with 5.
  return found != values.end() && !found->isInvalid() && !found->isUncertain() ? holds : fails;
}

ValidationResult RuntimeController::isNumberNotInSet(const IterationState& state,
                                                     const FieldReference& reference,
                                                     const NumberSet& values) const {
  if (getText(state, reference).empty()) return fails;
  const OVRRationalNumber number = getNumber(state, reference);
  bool uncertain = false;
  for (const OVRRationalNumber& value : values) {
    if (value.isInvalid()) return fails;
    // An uncertain member is not compared but remembered. For the number 5, the set {3} gives
    // holds, {5} gives fails, and {3, uncertain 5} gives undetermined.
    if (!value.isUncertain() && value == number) return fails;
    uncertain = uncertain || value.isUncertain();
  }
  return yes(uncertain);
}

ValidationResult RuntimeController::isValueNotInCategories(const IterationState& state,
                                                           const References& references,
                                                           const std::vector<OVRString>& kategorien) const {
  std::vector<std::string> texts;
  for (const OVRString& kategorie : kategorien) {
    // One category without a certain value fails the whole check, since the list of excluded
    // values would have a gap.
    if (hasCertainValue(kategorie) == fails) return fails;
    texts.push_back(kategorie.text());
  }
  // Ends with an exception instead of reading front() of an empty list. From here on the first
  // reference alone is looked at.
  if (references.empty()) throw std::out_of_range("invalid vector subscript");
  const FieldReference& reference = references.front();
  const std::string text(getText(state, reference));
  if (text.empty()) return fails;
  // The cast gives null for a missing format and for one of another kind. No category can then
  // contain the text, so the result is holds.
  const auto* format =
      dynamic_cast<const FormatDefinitionString*>(context_.meta().getFormatDefinition(reference.name()));
  return format != nullptr && format->getKategorieWerte(texts).contains(text) ? fails : holds;
}

// --- Many fields

ValidationResult RuntimeController::noValueInSet(const IterationState& state, const References& references,
                                                 const ConstantSet& constants) const {
  // Has to come before areNumbers, which reads the first reference. An empty list has no value
  // that could lie in the set.
  if (references.empty()) return holds;
  return allPresent(context_, state, references,
                    [&, asNumbers = areNumbers(context_, references)](const FieldContent& field) {
                      return !holdsConstant(field, constants, asNumbers);
                    });
}

ValidationResult RuntimeController::anyValueInSet(const IterationState& state, const References& references,
                                                  const ConstantSet& constants) const {
  if (references.empty() || constants.texts().empty()) return fails;
  return anyPresent(context_, state, references,
                    [&, asNumbers = areNumbers(context_, references)](const FieldContent& field) {
                      return holdsConstant(field, constants, asNumbers);
                    });
}

ValidationResult RuntimeController::anyValueNotInSet(const IterationState& state,
                                                     const References& references,
                                                     const ConstantSet& constants) const {
  // Unlike in anyValueInSet, an empty set of constants is no reason to stop: each present value
  // then lies outside it.
  if (references.empty()) return fails;
  return anyPresent(context_, state, references,
                    [&, asNumbers = areNumbers(context_, references)](const FieldContent& field) {
                      return !holdsConstant(field, constants, asNumbers);
                    });
}

ValidationResult RuntimeController::noValueInFields(const IterationState& state, const References& references,
                                                    const References& others) const {
  // To say that no value is among the others, all of them must be known: an invalid one gives
  // fails, an absent one leaves undetermined at best.
  CollectedValues values = collectValues(context_, state, others);
  if (values.trust == fails) return fails;
  // The move takes texts and leaves trust alone, so the order in which the two arguments are
  // evaluated doesn't matter.
  return both(noValueInSet(state, references, ConstantSet(std::move(values.texts))), values.trust);
}

ValidationResult RuntimeController::anyValueInFields(const IterationState& state,
                                                     const References& references,
                                                     const References& others) const {
  // One match is enough here, so absent and invalid fields among the others are passed over. If
  // none is present, texts is empty and anyValueInSet fails.
  CollectedValues values = collectPresentValues(context_, state, others);
  return both(anyValueInSet(state, references, ConstantSet(std::move(values.texts))), values.trust);
}

ValidationResult RuntimeController::anyValueNotInFields(const IterationState& state,
                                                        const References& references,
                                                        const References& others) const {
  // With nothing present to compare, the result is settled and the others needn't be read.
  if (nonePresent(state, references)) return fails;
  CollectedValues values = collectValues(context_, state, others);
  if (values.trust == fails) return fails;
  return both(anyValueNotInSet(state, references, ConstantSet(std::move(values.texts))), values.trust);
}

ValidationResult RuntimeController::hasRepeatedValues(const IterationState& state,
                                                      const References& references) const {
  if (references.empty()) return fails;
  const bool asNumbers = areNumbers(context_, references);
  // Holds views, not copies, so the texts of the fields must stay in place until the walk is over.
  std::unordered_set<std::string_view> texts;
  std::unordered_set<RationalNumber, NumberHash> numbers;
  bool filtered = false;
  const bool allDiffer =
      visitFields(context_, state, references, Walk::present, false,
                  [&](const FieldContent& field, const FieldReference& reference) {
                    if (field.status != FieldStatus::present) return true;
                    filtered = filtered || isFiltered(reference);
                    // For a value that is already there, second is false, which ends the walk.
                    // With 7, 8, 7 the third field stops it, allDiffer is false and yes(filtered)
                    // is returned. The sets are shared by all references, so a repeat across two
                    // of them counts too.
                    return asNumbers ? numbers.emplace(field.text).second : texts.insert(field.text).second;
                  });
  return allDiffer ? fails : yes(filtered);
}

}  // namespace ostralrules_54_0
