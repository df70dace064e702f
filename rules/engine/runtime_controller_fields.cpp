// Values of single fields, and what rules compare and compute with them.
#include <utility>

#include "rules/base/pattern.h"
#include "rules/base/utf8.h"
#include "rules/engine/field_values.h"
#include "rules/engine/runtime_controller.h"
#include "rules/formats/partial_date.h"
#include "rules/formats/predefined_format.h"
#include "rules/model/bound_reference.h"

namespace ostralrules_54_0 {

using enum ValidationResult;

namespace {

ValidationResult answer(bool condition) { return condition ? holds : fails; }

// What a comparison of two dates or ranges is worth.
ValidationResult weigh(bool condition, const OVRValue& a, const OVRValue& b) {
  // A comparison that is false fails even for uncertain values. One that is true holds only if
  // both sides are certain; with an uncertain side it is undetermined.
  if (!condition || a.isInvalid() || b.isInvalid()) return fails;
  return a.isUncertain() || b.isUncertain() ? undetermined : holds;
}

// This says nothing about whether there is a value: one that is absent without any flag is certain
// too. hasCertainValue asks for both.
bool isCertain(const OVRValue& value) { return !value.isInvalid() && !value.isUncertain(); }

OVRRationalNumber exactly(Index number) { return {number, false, false, false, false}; }

// A field as if it had no formal error.
FieldContent pardoned(FieldContent field) {
  // The status is derived anew from the text alone, so an invalid field with text counts as
  // present and its content can be read. The parameter is a copy, so what the context holds stays
  // as it is.
  field.status = field.text.empty() ? FieldStatus::absent : FieldStatus::present;
  return field;
}

// One end of a range that is there, otherwise why there is none.
OVRDate endOf(const OVRDateRange& range, const DateTime& end) {
  // The moment is left unset unless the range is certain, but the flags are handed on, so a caller
  // can tell an uncertain end from an invalid one.
  return {isCertain(range) ? end : DateTime(), range.isUncertain(), range.isInvalid()};
}

}  // namespace

// --- Values of a field

OVRString RuntimeController::getString(const IterationState& state, const FieldReference& reference) const {
  return textValue(context_.read(state, reference));
}

OVRString RuntimeController::getString(const RtInternalIdentifier& identifier) const {
  return textValue(context_.read(identifier));
}

// An invalid field gives an empty view, just like one without text; callers that must tell them
// apart need getString, which has flags. The view points to text of the context and must not
// outlive it.
std::string_view RuntimeController::getText(const IterationState& state,
                                            const FieldReference& reference) const {
  const FieldContent field = context_.read(state, reference);
  return field.status == FieldStatus::invalid ? std::string_view() : field.text;
}

OVRRationalNumber RuntimeController::getNumber(const IterationState& state,
                                               const FieldReference& reference) const {
  return numberValue(context_.read(state, reference), reference.name(), context_);
}

OVRRationalNumber RuntimeController::getNumber(const RtInternalIdentifier& identifier) const {
  return numberValue(context_.read(identifier), identifier.name(), context_);
}

// Differs from getNumber in passing the field through pardoned first: text with a formal error is
// still converted, where getNumber sees the invalid status.
OVRRationalNumber RuntimeController::getRawNumber(const IterationState& state,
                                                  const FieldReference& reference) const {
  return numberValue(pardoned(context_.read(state, reference)), reference.name(), context_);
}

OVRRationalNumber RuntimeController::getRawNumber(const RtInternalIdentifier& identifier) const {
  return numberValue(pardoned(context_.read(identifier)), identifier.name(), context_);
}

OVRDate RuntimeController::getDate(const IterationState& state, const FieldReference& reference) const {
  return dateValue(context_.read(state, reference), reference.name(), context_);
}

OVRDate RuntimeController::getDate(const RtInternalIdentifier& identifier) const {
  return dateValue(context_.read(identifier), identifier.name(), context_);
}

OVRDateRange RuntimeController::getDateRange(const IterationState& state,
                                             const FieldReference& reference) const {
  return dateRangeValue(context_.read(state, reference), reference.name(), context_);
}

OVRDateRange RuntimeController::getDateRange(const RtInternalIdentifier& identifier) const {
  return dateRangeValue(context_.read(identifier), identifier.name(), context_);
}

OVRDate RuntimeController::getRangeStart(const IterationState& state, const FieldReference& reference) const {
  // The range is fetched as a whole, even for one end, because its flags decide whether that end
  // may be given out.
  const OVRDateRange range = getDateRange(state, reference);
  return endOf(range, range.getStart());
}

OVRDate RuntimeController::getRangeEnd(const IterationState& state, const FieldReference& reference) const {
  const OVRDateRange range = getDateRange(state, reference);
  return endOf(range, range.getEnd());
}

OVRDate RuntimeController::completeDate(const IterationState& state, const FieldReference& reference,
                                        Ergaenzungsrichtung richtung, const std::string& datumsformat) const {
  const OVRString text = getString(state, reference);
  // Text that is invalid or uncertain is not parsed; its flags go into a date without moment.
  if (!isCertain(text)) return {DateTime(), text.isUncertain(), text.isInvalid()};
  TeilbekanntesDatum datum(text.text(), datumsformat);
  // A missing year can't be filled in, whereas day and month can. This must be asked before the
  // completion below, which changes datum.
  if (datum.isJahrUnbekannt()) return invalidDate();
  // The direction decides which way unknown parts are filled, so the same text can serve as the
  // start or the end of a period.
  datum.ergaenzeUnbekannteTeile(richtung);
  return {parseDate(datum), false, false};
}

OVRRationalNumber RuntimeController::getLength(const IterationState& state,
                                               const FieldReference& reference) const {
  const OVRString text = getString(state, reference);
  // The length is taken in UTF-8 characters and not in bytes, in line with the positions of
  // getSubstring. The flags of the text go over to the number, so the length of an uncertain text
  // is uncertain as well.
  return {RationalNumber(static_cast<std::int64_t>(utf8Length(text.text()))), text.isInvalid(),
          text.isUncertain(), false, false};
}

OVRString RuntimeController::getSubstring(const IterationState& state, const FieldReference& reference,
                                          std::int32_t from, std::int32_t to) const {
  const OVRString text = getString(state, reference);
  // Positions count from 0, and the one at to is not included. The sign of to needs no check of
  // its own before the cast, since from >= 0 and from < to already make it positive.
  const bool isInside = from >= 0 && from < to && static_cast<std::size_t>(to) <= utf8Length(text.text());
  // For "12345" with from 1 and to 3, two characters are taken from position 1: "23". With to 6
  // the range goes beyond the end, and the result is empty rather than cut off at 5. The flags of
  // the text are kept in both cases.
  return {isInside ? utf8Substring(text.text(), from, to - from) : std::string(), text.isUncertain(),
          text.isInvalid()};
}

OVRRationalNumber RuntimeController::getSubstringAsNumber(const IterationState& state,
                                                          const FieldReference& reference, std::int32_t from,
                                                          std::int32_t to) const {
  const OVRString text = getSubstring(state, reference, from, to);
  // Only plain digits count, so a sign, a blank or a decimal separator within the part gives a
  // number without value. The flags still come from the text, so such a part isn't marked invalid
  // here.
  const bool isNumber = text.text().find_first_not_of("0123456789") == std::string::npos;
  return {isNumber ? RationalNumber(text.text()) : RationalNumber(), text.isInvalid(), text.isUncertain(),
          false, false};
}

OVRRationalNumber RuntimeController::getFirstIndex(const IterationState& state,
                                                   const FieldReference& reference) const {
  // The first index is given only for a field that is present; getLastIndex doesn't read the field
  // and answers for absent ones too.
  if (context_.read(state, reference).status != FieldStatus::present) return invalidNumber();
  const RtInternalIdentifier identifier = context_.resolveSemanticIndex(resolveIdentifier(state, reference));
  // For an identifier with the indices 2 and 5 this gives 2, and getLastIndex gives 5. One without
  // indices gives an invalid number, as front() of an empty vector is undefined.
  return identifier.indices().empty() ? invalidNumber() : exactly(identifier.indices().front());
}

OVRRationalNumber RuntimeController::getLastIndex(const IterationState& state,
                                                  const FieldReference& reference) const {
  const RtInternalIdentifier identifier = context_.resolveSemanticIndex(resolveIdentifier(state, reference));
  const IndexVector& indices = identifier.indices();
  // The size is tested before back() is read. An index whose key was not found is still a marker
  // after resolving and must not pass for a number that rules compute with.
  return indices.empty() || indices.back() == index::kKeyMissing ? invalidNumber() : exactly(indices.back());
}

RtInternalIdentifier RuntimeController::resolveIdentifier(const IterationState& state,
                                                          const FieldReference& reference) {
  return resolveSingleIdentifier(reference, state);
}

// --- Comparisons

ValidationResult RuntimeController::compareNumbers(Vergleichsoperator op, const OVRRationalNumber& a,
                                                   const OVRRationalNumber& b) {
  return compareNumberValues(op, a, b);
}

ValidationResult RuntimeController::compareDates(Vergleichsoperator op, const OVRDate& a, const OVRDate& b) {
  // The moments are compared first and the flags weighed afterwards: an uncertain date that
  // satisfies the operator gives undetermined, one that doesn't gives fails.
  return weigh(compareDateValues(op, a.moment(), b.moment()), a, b);
}

ValidationResult RuntimeController::compareDateRanges(Vergleichsoperator op, const OVRDateRange& a,
                                                      const OVRDateRange& b) {
  return weigh(compareDateRangeValues(op, a, b), a, b);
}

ValidationResult RuntimeController::compareStrings(Vergleichsoperator op, const OVRString& a,
                                                   const OVRString& b) {
  // Only b is tested here; compareStringToConstant tests a. Either one being uncertain gives fails
  // and not undetermined, unlike with dates, and that holds for negated operators too.
  return isCertain(b) ? compareStringToConstant(op, a, b.text()) : fails;
}

ValidationResult RuntimeController::compareStringToConstant(Vergleichsoperator op, const OVRString& a,
                                                            std::string_view b) {
  return isCertain(a) ? compareTexts(op, a.text(), b) : fails;
}

ValidationResult RuntimeController::compareTextToString(Vergleichsoperator op, std::string_view a,
                                                        const OVRString& b) {
  return isCertain(b) ? compareTexts(op, a, b.text()) : fails;
}

ValidationResult RuntimeController::compareTexts(Vergleichsoperator op, std::string_view a,
                                                 std::string_view b) {
  return answer(compareStringValues(op, a, b));
}

ValidationResult RuntimeController::matchesPattern(Vergleichsoperator op, const OVRString& value,
                                                   const std::string& pattern) {
  // Without a value both the match and its negation fail, so the two are no opposites.
  if (!value.hasValue()) return fails;
  // The inequality negates the match for doesNotMatch: a text that fits gives true != true, which
  // fails. Any other operator is taken as a plain match.
  return answer(getCachedPattern(pattern).matches(value.text()) != (op == Vergleichsoperator::doesNotMatch));
}

ValidationResult RuntimeController::matchesPredefinedType(const IterationState& state,
                                                          const FieldReference& reference,
                                                          std::string_view typ) const {
  const FieldContent field = context_.read(state, reference);
  if (field.status != FieldStatus::present) return fails;
  IDefdatenSteuernummer* const steuernummern = context_.settings().defdatenSteuernummer;
  // The check reports an error code, and keiner, meaning none, is the one that counts as a match.
  return answer(getFeldtypVordefiniert(typ).check(field.text, steuernummern) == FehlerId::keiner);
}

ValidationResult RuntimeController::doesNotMatchPredefinedType(const IterationState& state,
                                                               const FieldReference& reference,
                                                               std::string_view typ) const {
  // The status is asked here as well, because matchesPredefinedType also fails for a field that
  // isn't present. Negating that answer alone would make an absent field hold.
  if (context_.read(state, reference).status != FieldStatus::present) return fails;
  return answer(matchesPredefinedType(state, reference, typ) == fails);
}

ValidationResult RuntimeController::hasCertainValue(const OVRValue& value) {
  return answer(value.hasValue() && isCertain(value));
}

ValidationResult RuntimeController::isEmptyValue(const OVRValue& value) {
  // An invalid value is not empty, since something was entered. Both this and hasCertainValue fail
  // for it, so neither may be used as the negation of the other.
  if (value.hasValue() || value.isInvalid()) return fails;
  // If there is no value and the flag says uncertain, it can't be told whether the field is really
  // empty.
  return value.isUncertain() ? undetermined : holds;
}

// --- Texts and numbers

OVRString RuntimeController::makeString(std::string text) { return {std::move(text), false, false}; }

OVRRationalNumber RuntimeController::absoluteValue(const OVRRationalNumber& number) { return number.abs(); }

// Halves go away from zero: 2.345 with 2 decimals becomes 2.35, and -2.345 becomes -2.35.
OVRRationalNumber RuntimeController::roundNumber(const OVRRationalNumber& number, std::uint32_t decimals) {
  return number.roundToDecimals(decimals, Rounding::kHalfAwayFromZero);
}

// Rounds towards positive infinity: 2.341 with 2 decimals becomes 2.35, but -2.349 becomes -2.34.
OVRRationalNumber RuntimeController::roundNumberMode3(const OVRRationalNumber& number,
                                                      std::uint32_t decimals) {
  return number.roundToDecimals(decimals, Rounding::kCeiling);
}

// Rounds towards negative infinity: 2.349 with 2 decimals becomes 2.34, but -2.341 becomes -2.35.
OVRRationalNumber RuntimeController::roundNumberMode4(const OVRRationalNumber& number,
                                                      std::uint32_t decimals) {
  return number.roundToDecimals(decimals, Rounding::kFloor);
}

// --- The run

bool RuntimeController::checkUsbIndexFields() const {
  if (!context_.usbContextMap().usbIndexFieldsIncomplete()) return true;
  // Nothing is thrown here: the log entry and the false result are all there is, so the calling
  // rule has to stop by itself.
  logRuleNotEvaluated("Regel wird nicht ausgewertet, da nicht alle USB Index Felder korrekt angegeben sind.");
  return false;
}

}  // namespace ostralrules_54_0
