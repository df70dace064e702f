// Sets of values that rules compare fields with. Made once with the rule; any number of threads may read
// them.
#pragma once

#include <initializer_list>
#include <set>
#include <string>
#include <string_view>

#include "rules/base/rule_values.h"
#include "rules/base/validation_result.h"

namespace ostralrules_54_0 {

class FieldReference;
class IterationState;
class RuntimeController;

// By exact value, flags don't count; NaN comes first.
struct NumberValueLess {
  bool operator()(const OVRRationalNumber& a, const OVRRationalNumber& b) const {
    return NumberLess()(a.value(), b.value());
  }
};

using TextSet = std::set<OVRString>;
using NumberSet = std::set<OVRRationalNumber, NumberValueLess>;

TextSet makeLiteralSet(std::initializer_list<std::string_view> literals);

// Constants for fields of any kind: compared as numbers with number fields, as texts with all others.
class ConstantSet {
 public:
  ConstantSet(std::initializer_list<std::string_view> constants);
  explicit ConstantSet(std::set<std::string, std::less<>> constants);

  const std::set<std::string, std::less<>>& texts() const { return texts_; }
  // Throws std::runtime_error when a constant is no number.
  const std::set<RationalNumber, NumberLess>& numbers() const;

 private:
  std::set<std::string, std::less<>> texts_;
  std::set<RationalNumber, NumberLess> numbers_;
  std::string numberError_;  // why there are no numbers
};

// RuntimeController::isValueInSet and isValueNotInSet for a few literals, without a set.
ValidationResult isValueInLiterals(const RuntimeController& controller, const IterationState& state,
                                   const FieldReference& reference,
                                   std::initializer_list<std::string_view> literals);
ValidationResult isValueNotInLiterals(const RuntimeController& controller, const IterationState& state,
                                      const FieldReference& reference,
                                      std::initializer_list<std::string_view> literals);

}  // namespace ostralrules_54_0
