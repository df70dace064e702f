/*
 * Builds the constants that rules compare field values with, and does that comparison directly
 * where a few literals need no set. A ConstantSet holds its constants as texts and, as far as they
 * can be read, as numbers. A failed reading surfaces when a caller asks for the numbers.
 */
#include "rules/engine/literal_sets.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "rules/engine/runtime_controller.h"

namespace ostralrules_54_0 {

TextSet makeLiteralSet(std::initializer_list<std::string_view> literals) {
  TextSet set;
  for (const std::string_view literal : literals) set.emplace(std::string(literal), false, false);
  return set;
}

ConstantSet::ConstantSet(std::initializer_list<std::string_view> constants)
    : ConstantSet(std::set<std::string, std::less<>>(constants.begin(), constants.end())) {}

ConstantSet::ConstantSet(std::set<std::string, std::less<>> constants) : texts_(std::move(constants)) {
  // Nobody knows yet whether the fields will be number fields: for all others any text will do.
  try {
    // The first constant that is no number ends the loop: of "1", "2" and "A", numbers_ keeps 1
    // and 2, and numberError_ is set.
    for (const std::string& text : texts_) numbers_.emplace(text);
  } catch (const std::runtime_error& error) {
    numberError_ = error.what();
  }
}

const std::set<RationalNumber, NumberLess>& ConstantSet::numbers() const {
  // Keeps a set that was filled only in part from reaching a caller.
  if (!numberError_.empty()) throw std::runtime_error(numberError_);
  return numbers_;
}

ValidationResult isValueInLiterals(const RuntimeController& controller, const IterationState& state,
                                   const FieldReference& reference,
                                   std::initializer_list<std::string_view> literals) {
  const std::string_view text = controller.getText(state, reference);
  // An empty text fails even if "" is among the literals.
  const bool found = !text.empty() && std::ranges::find(literals, text) != literals.end();
  return found ? ValidationResult::holds : ValidationResult::fails;
}

ValidationResult isValueNotInLiterals(const RuntimeController& controller, const IterationState& state,
                                      const FieldReference& reference,
                                      std::initializer_list<std::string_view> literals) {
  const std::string_view text = controller.getText(state, reference);
  // An empty text fails here too, so this is not the negation of isValueInLiterals.
  const bool missing = !text.empty() && std::ranges::find(literals, text) == literals.end();
  return missing ? ValidationResult::holds : ValidationResult::fails;
}

}  // namespace ostralrules_54_0
