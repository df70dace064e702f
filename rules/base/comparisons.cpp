/*
 * Evaluates a comparison whose operator arrives as a code, for numbers, dates, date ranges and
 * texts. Numbers give a three-way result because their flags can cast doubt on it; the other kinds
 * give a plain bool. Each kind looks at missing or invalid operands before the operator, so a code
 * that it does not know throws only once the operands are usable. The helpers at the top build
 * these exceptions, and the comparisons throw them.
 */
#include "rules/base/comparisons.h"

#include <stdexcept>
#include <string>

namespace ostralrules_54_0 {

namespace {

std::runtime_error badCode(const std::string& reason) {
  return std::runtime_error("Fehlerhafte Codeerzeugung: " + reason);
}

// Shows the code as its number, since it may lie outside the enum: doesNotMatch on numbers gives
// "<12>".
std::runtime_error unknownOperator(Vergleichsoperator op) {
  return badCode("Unbekannter Vergleichsoperator <" + std::to_string(static_cast<std::int32_t>(op)) + ">");
}

// Dates and texts end this message with a line feed, numbers don't.
std::runtime_error unknownOperatorLine(Vergleichsoperator op) {
  return std::runtime_error(unknownOperator(op).what() + std::string("\n"));
}

// Strict on both sides: with tolerance 5, the values 105 and 100 do not differ enough, 106 and 100
// do, in either order.
bool differByMoreThan(std::int32_t tolerance, const RationalNumber& a, const RationalNumber& b) {
  const RationalNumber difference = a - b;
  return difference > RationalNumber(tolerance) || difference < RationalNumber(-tolerance);
}

// Why a kind of value that only knows == and != refuses an operator.
std::runtime_error onlyEquality(Vergleichsoperator op, const std::string& kind, const std::string& operands) {
  switch (op) {
    case Vergleichsoperator::greater:
    case Vergleichsoperator::less:
    case Vergleichsoperator::greaterOrEqual:
    case Vergleichsoperator::lessOrEqual:
      return badCode("Bei " + kind + " sind nur die Vergleichsoperatoren '==' und '!=' erlaubt.");
    case Vergleichsoperator::differByMoreThan10:
    case Vergleichsoperator::differByMoreThan5:
    case Vergleichsoperator::differByMoreThan2:
    case Vergleichsoperator::differByMoreThan1:
      return badCode("Aufruf eines ToleranzVergleichs mit " + operands);
    // The callers deal with equal and notEqual first, so what arrives here is doesNotMatch or a
    // number outside the enum.
    default:
      return unknownOperatorLine(op);
  }
}

}  // namespace

ValidationResult compareNumberValues(Vergleichsoperator op, const OVRRationalNumber& a,
                                     const OVRRationalNumber& b) {
  // NaN has to go before the ordering below; otherwise notEqual could hold for a value that is no
  // number.
  if (a.isInvalid() || b.isInvalid() || a.value().isNaN() || b.value().isNaN()) {
    return ValidationResult::fails;
  }
  // Where the true distance a - b may lie, seen from the one that the values show.
  const bool mayBeLess = a.mayBeSmaller() || b.mayBeLarger();
  // Example: a = 5 that may be larger, against b = 7. "less" holds for the shown values, but a
  // could rise to 7, so the result is undetermined. If a may only be smaller, it stays "holds".
  const bool mayBeMore = a.mayBeLarger() || b.mayBeSmaller();
  const auto order = a.value() <=> b.value();
  // Whether the true values may lie closer together than the shown ones. For equal values the
  // choice does not matter, because notEqual and the tolerance codes already fail there.
  const bool mayMeet = order < 0 ? mayBeMore : mayBeLess;

  const auto result = [](bool holds, bool mayBeOverturned) {
    // A comparison that fails on the shown values stays failed, even where a flag could make it
    // true.
    if (!holds) return ValidationResult::fails;
    return mayBeOverturned ? ValidationResult::undetermined : ValidationResult::holds;
  };
  switch (op) {
    case Vergleichsoperator::greater:
      return result(order > 0, mayBeLess);
    case Vergleichsoperator::greaterOrEqual:
      return result(order >= 0, mayBeLess);
    case Vergleichsoperator::less:
      return result(order < 0, mayBeMore);
    case Vergleichsoperator::lessOrEqual:
      return result(order <= 0, mayBeMore);
    case Vergleichsoperator::equal:
      return result(order == 0, mayBeLess || mayBeMore);
    case Vergleichsoperator::notEqual:
      return result(order != 0, mayMeet);
    // The flags carry no amount, so a difference of 1000 is as undetermined as one of 11 once the
    // values may move closer.
    case Vergleichsoperator::differByMoreThan10:
      return result(differByMoreThan(10, a.value(), b.value()), mayMeet);
    case Vergleichsoperator::differByMoreThan5:
      return result(differByMoreThan(5, a.value(), b.value()), mayMeet);
    case Vergleichsoperator::differByMoreThan2:
      return result(differByMoreThan(2, a.value(), b.value()), mayMeet);
    case Vergleichsoperator::differByMoreThan1:
      return result(differByMoreThan(1, a.value(), b.value()), mayMeet);
    default:
      throw unknownOperator(op);
  }
}

bool compareDateValues(Vergleichsoperator op, const DateTime& a, const DateTime& b) {
  if (!a.isSet() || !b.isSet()) return false;
  switch (op) {
    case Vergleichsoperator::greater:
      return a > b;
    case Vergleichsoperator::notEqual:
      return a != b;
    case Vergleichsoperator::less:
      return a < b;
    case Vergleichsoperator::equal:
      return a == b;
    case Vergleichsoperator::greaterOrEqual:
      return a >= b;
    case Vergleichsoperator::lessOrEqual:
      return a <= b;
    default:
      throw unknownOperatorLine(op);
  }
}

// Missing moments count per end: if both ranges lack a start and have the same end, neither equal
// nor notEqual holds.
bool compareDateRangeValues(Vergleichsoperator op, const OVRDateRange& a, const OVRDateRange& b) {
  const bool start = compareDateValues(op, a.getStart(), b.getStart());
  const bool end = compareDateValues(op, a.getEnd(), b.getEnd());
  if (op == Vergleichsoperator::equal) return start && end;
  if (op == Vergleichsoperator::notEqual) return start || end;
  throw onlyEquality(op, "Date-Ranges", "Date-Ranges");
}

bool compareStringValues(Vergleichsoperator op, std::string_view a, std::string_view b) {
  // Stands before the operator checks, so an empty text also hides a code that texts do not allow.
  if (a.empty() || b.empty()) return false;
  if (op == Vergleichsoperator::equal) return a == b;
  if (op == Vergleichsoperator::notEqual) return a != b;
  throw onlyEquality(op, "Strings", "Stringparametern");
}

}  // namespace ostralrules_54_0
