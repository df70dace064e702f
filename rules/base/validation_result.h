// The answer to every question that a rule asks.
#pragma once

#include <cstdint>

namespace ostralrules_54_0 {

// A rule reports a finding unless its condition `fails`: what cannot be ruled out is reported.
enum class ValidationResult : std::uint32_t {
  holds = 0,
  undetermined = 1,
  fails = 2,
};

// Kleene's OR and AND. Both throw std::invalid_argument when `b` is none of the three.
ValidationResult either(ValidationResult a, ValidationResult b);
ValidationResult both(ValidationResult a, ValidationResult b);

}  // namespace ostralrules_54_0
