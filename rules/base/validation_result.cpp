/*
 * Combines two answers in three-valued logic: `b` picks the case, and `a` is looked at only where
 * `b` does not settle it.
 */
#include "rules/base/validation_result.h"

#include <stdexcept>

namespace ostralrules_54_0 {

using enum ValidationResult;

ValidationResult either(ValidationResult a, ValidationResult b) {
  switch (b) {
    case holds:
      return holds;
    case undetermined:
      // An unknown beside `fails` could still hold, so the answer stays open.
      return a == holds ? holds : undetermined;
    case fails:
      return a;
  }
  // Reached only by a number cast to the enum.
  throw std::invalid_argument("Invalid validation result type.");
}

ValidationResult both(ValidationResult a, ValidationResult b) {
  switch (b) {
    case holds:
      return a;
    case undetermined:
      return a == fails ? fails : undetermined;
    case fails:
      return fails;
  }
  throw std::invalid_argument("Invalid validation result type.");
}

}  // namespace ostralrules_54_0
