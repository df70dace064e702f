// Comparisons that rules write with an operator code.
//
// A code that a kind of value does not know throws std::runtime_error "Fehlerhafte Codeerzeugung: ...".
#pragma once

#include <cstdint>
#include <string_view>

#include "rules/base/rule_values.h"
#include "rules/base/validation_result.h"

namespace ostralrules_54_0 {

enum class Vergleichsoperator : std::int32_t {
  greater = 0,
  notEqual = 1,
  less = 2,
  equal = 3,
  greaterOrEqual = 4,
  lessOrEqual = 5,
  differByMoreThan10 = 8,  // this and the next three: numbers only
  differByMoreThan5 = 9,
  differByMoreThan2 = 10,
  differByMoreThan1 = 11,
  doesNotMatch = 12,  // patterns only
};

// `undetermined` when a flag of an operand could overturn a comparison that holds; `fails` for invalid and
// NaN.
ValidationResult compareNumberValues(Vergleichsoperator op, const OVRRationalNumber& a,
                                     const OVRRationalNumber& b);
// False as soon as a moment is missing, also for notEqual.
bool compareDateValues(Vergleichsoperator op, const DateTime& a, const DateTime& b);
bool compareDateRangeValues(Vergleichsoperator op, const OVRDateRange& a, const OVRDateRange& b);
// equal and notEqual only; false as soon as a text is empty.
bool compareStringValues(Vergleichsoperator op, std::string_view a, std::string_view b);

}  // namespace ostralrules_54_0
