// The questions that rules ask about a payload.
//
// A rule addresses fields and groups by references, which it builds once, and says with each question on
// which state it stands. What it addresses is present, absent or invalid. Invalid is a field with a formal
// error: it is neither present nor absent, and its value counts for nothing.
//
// A predicate answers `holds`, `fails` or `undetermined`: yes, but something is absent, or a filter chose
// among the occurrences that decided. An invalid field makes counts and aggregates invalid, and every
// comparison with an invalid value fails.
//
// A reference that does not denote one instance where a single field is asked for throws
// std::invalid_argument, and a number field that holds no number std::runtime_error.
//
// All questions belong to the interface of the runtime and stay, also those that no rule here asks yet.
#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/comparisons.h"
#include "rules/base/rule_values.h"
#include "rules/base/validation_logger.h"
#include "rules/base/validation_result.h"
#include "rules/engine/literal_sets.h"
#include "rules/engine/validation_context.h"
#include "rules/model/field_reference.h"
#include "rules/model/identifiers.h"
#include "rules/model/iteration.h"

namespace ostralrules_54_0 {

class RepetitionNotUniqueErrorCache;
class TeilbekanntesDatum;
enum class Ergaenzungsrichtung;

// Made for one run and used by its thread only. No question changes anything.
class RuntimeController {
 public:
  using References = std::vector<FieldReference>;

  // Refers to both.
  RuntimeController(const ValidationContext& context, const ValidationLogger& logger)
      : context_(context), logger_(logger) {}
  virtual ~RuntimeController() = default;
  RuntimeController(const RuntimeController&) = delete;
  RuntimeController& operator=(const RuntimeController&) = delete;

  // --- Values of a field
  //
  // An absent field gives an empty, uncertain value, an invalid one an empty, invalid value.

  OVRString getString(const IterationState& state, const FieldReference& reference) const;
  // The bare text, empty when absent or invalid. Valid as long as the run.
  std::string_view getText(const IterationState& state, const FieldReference& reference) const;
  // Absent: 0 that may be larger, and smaller if the field admits a minus sign.
  OVRRationalNumber getNumber(const IterationState& state, const FieldReference& reference) const;
  // The same, but an invalid field gives the number that it holds.
  OVRRationalNumber getRawNumber(const IterationState& state, const FieldReference& reference) const;
  // No date for a field of another kind. An unknown day or month counts as the first, an unknown year makes
  // the date invalid.
  OVRDate getDate(const IterationState& state, const FieldReference& reference) const;
  OVRDateRange getDateRange(const IterationState& state, const FieldReference& reference) const;
  OVRDate getRangeStart(const IterationState& state, const FieldReference& reference) const;
  OVRDate getRangeEnd(const IterationState& state, const FieldReference& reference) const;
  // A text as a date of the given pattern, whatever the field's format; unknown parts as the direction says.
  // Throws std::out_of_range for a text that does not match.
  OVRDate completeDate(const IterationState& state, const FieldReference& reference,
                       Ergaenzungsrichtung richtung, const std::string& datumsformat) const;

  // Characters are code points. Those of a substring are from..to-1, counted from 0; there are none when the
  // text ends before `to`. As a number they are 0 unless all are digits.
  OVRRationalNumber getLength(const IterationState& state, const FieldReference& reference) const;
  OVRString getSubstring(const IterationState& state, const FieldReference& reference, std::int32_t from,
                         std::int32_t to) const;
  OVRRationalNumber getSubstringAsNumber(const IterationState& state, const FieldReference& reference,
                                         std::int32_t from, std::int32_t to) const;

  // The occurrence of the top-level part that holds a field; invalid unless the field is present.
  OVRRationalNumber getFirstIndex(const IterationState& state, const FieldReference& reference) const;
  // The occurrence of a group, or the line of a field, present or not; invalid when a key selects it that no
  // occurrence carries.
  OVRRationalNumber getLastIndex(const IterationState& state, const FieldReference& reference) const;

  // For who walks many fields by himself.
  OVRString getString(const RtInternalIdentifier& identifier) const;
  OVRRationalNumber getNumber(const RtInternalIdentifier& identifier) const;
  OVRRationalNumber getRawNumber(const RtInternalIdentifier& identifier) const;
  OVRDate getDate(const RtInternalIdentifier& identifier) const;
  OVRDateRange getDateRange(const RtInternalIdentifier& identifier) const;
  // `strict`: a group around an invalid field is invalid, too.
  FieldStatus fieldStatus(const RtInternalIdentifier& identifier, bool strict = false) const {
    return context_.read(identifier, strict).status;
  }
  bool isValid(const RtInternalIdentifier& identifier, bool strict = false) const {
    return fieldStatus(identifier, strict) != FieldStatus::invalid;
  }
  static RtInternalIdentifier resolveIdentifier(const IterationState& state, const FieldReference& reference);

  // --- Comparisons
  //
  // Numbers compare as compareNumberValues says. An uncertain date makes the answer `undetermined`; a missing
  // one, and an uncertain or empty text, make it fail, whatever the operator.

  static ValidationResult compareNumbers(Vergleichsoperator op, const OVRRationalNumber& a,
                                         const OVRRationalNumber& b);
  static ValidationResult compareDates(Vergleichsoperator op, const OVRDate& a, const OVRDate& b);
  static ValidationResult compareDateRanges(Vergleichsoperator op, const OVRDateRange& a,
                                            const OVRDateRange& b);
  static ValidationResult compareStrings(Vergleichsoperator op, const OVRString& a, const OVRString& b);
  static ValidationResult compareStringToConstant(Vergleichsoperator op, const OVRString& a,
                                                  std::string_view b);
  static ValidationResult compareTextToString(Vergleichsoperator op, std::string_view a, const OVRString& b);
  static ValidationResult compareTexts(Vergleichsoperator op, std::string_view a, std::string_view b);

  // Whether the whole text matches a regular expression, or with Vergleichsoperator::doesNotMatch does not.
  // An empty text fails both ways.
  static ValidationResult matchesPattern(Vergleichsoperator op, const OVRString& value,
                                         const std::string& pattern);
  // Whether a field holds a valid number of a predefined type (feldtyp). Both fail unless it is present.
  ValidationResult matchesPredefinedType(const IterationState& state, const FieldReference& reference,
                                         std::string_view typ) const;
  ValidationResult doesNotMatchPredefinedType(const IterationState& state, const FieldReference& reference,
                                              std::string_view typ) const;

  static ValidationResult hasCertainValue(const OVRValue& value);
  static ValidationResult isEmptyValue(const OVRValue& value);  // `undetermined` for that of an absent field

  // --- Texts and numbers

  static OVRString makeString(std::string text);
  static OVRRationalNumber absoluteValue(const OVRRationalNumber& number);
  // Half away from zero, up (Rounding::kCeiling) and down (Rounding::kFloor).
  static OVRRationalNumber roundNumber(const OVRRationalNumber& number, std::uint32_t decimals);
  static OVRRationalNumber roundNumberMode3(const OVRRationalNumber& number, std::uint32_t decimals);
  static OVRRationalNumber roundNumberMode4(const OVRRationalNumber& number, std::uint32_t decimals);

  // --- Presence
  //
  // The second name of a pair is for groups and means the same. Questions about absence are strict: a group
  // around an invalid field is not absent. Without references `all...` is true and `any...` is not.

  ValidationResult allFieldsFilled(const IterationState& state, const References& references) const;
  ValidationResult allGroupsPresent(const IterationState& state, const References& references) const;
  ValidationResult anyFieldFilled(const IterationState& state, const References& references) const;
  ValidationResult anyGroupPresent(const IterationState& state, const References& references) const;
  ValidationResult allFieldsEmpty(const IterationState& state, const References& references) const;
  ValidationResult allGroupsAbsent(const IterationState& state, const References& references) const;
  ValidationResult anyFieldEmpty(const IterationState& state, const References& references) const;
  ValidationResult anyGroupAbsent(const IterationState& state, const References& references) const;

  // Some are present and some absent.
  ValidationResult partlyFilled(const IterationState& state, const References& references) const;
  ValidationResult moreThanOneFilled(const IterationState& state, const References& references) const;
  // All are absent, or more than one is present.
  ValidationResult notExactlyOneFilled(const IterationState& state, const References& references) const;
  bool nonePresent(const IterationState& state, const References& references) const;

  // --- Sets of values

  // Of one field; fail both ways unless it is present. An uncertain value in the set makes "not in"
  // `undetermined`, an invalid one makes it fail.
  ValidationResult isValueInSet(const IterationState& state, const FieldReference& reference,
                                const TextSet& values) const;
  ValidationResult isValueNotInSet(const IterationState& state, const FieldReference& reference,
                                   const TextSet& values) const;
  ValidationResult isNumberInSet(const IterationState& state, const FieldReference& reference,
                                 const NumberSet& values) const;
  ValidationResult isNumberNotInSet(const IterationState& state, const FieldReference& reference,
                                    const NumberSet& values) const;
  // Whether the first field holds none of the values that its enumeration has in these categories. Fails also
  // for a category without certain value. Throws std::out_of_range without references.
  ValidationResult isValueNotInCategories(const IterationState& state, const References& references,
                                          const std::vector<OVRString>& kategorien) const;

  // Of many fields, which compare as numbers if the first one is a number. `any...` passes over absent and
  // invalid ones; for `noValue...` an absent one leaves the answer `undetermined`, and an invalid one makes
  // it fail.
  ValidationResult noValueInSet(const IterationState& state, const References& references,
                                const ConstantSet& constants) const;
  ValidationResult anyValueInSet(const IterationState& state, const References& references,
                                 const ConstantSet& constants) const;
  ValidationResult anyValueNotInSet(const IterationState& state, const References& references,
                                    const ConstantSet& constants) const;
  // The same with the values of other fields in place of constants.
  ValidationResult noValueInFields(const IterationState& state, const References& references,
                                   const References& others) const;
  ValidationResult anyValueInFields(const IterationState& state, const References& references,
                                    const References& others) const;
  ValidationResult anyValueNotInFields(const IterationState& state, const References& references,
                                       const References& others) const;

  // Whether two of them hold the same value.
  ValidationResult hasRepeatedValues(const IterationState& state, const References& references) const;

  // --- Counts and sums
  //
  // Where something is absent that the references allow, the true result may be larger; a minimum, and a sum
  // of fields that admit a minus sign, may be smaller. Where a filter chose, it may be either. Without
  // references: 0, or no value.

  OVRRationalNumber countFilledFields(const IterationState& state, const References& references) const;
  OVRRationalNumber countPresentGroups(const IterationState& state, const References& references) const;
  // The occurrences of each anchor, a group, in which one of its references is present.
  OVRRationalNumber countPresentInGroups(const IterationState& state,
                                         const std::map<FieldReference, References>& byAnchor) const;
  OVRRationalNumber countValuesEqual(const IterationState& state, const References& references,
                                     std::string_view text) const;
  OVRRationalNumber countNumbersEqual(const IterationState& state, const References& references,
                                      const OVRRationalNumber& number) const;
  OVRRationalNumber countDifferentNumbers(const IterationState& state, const References& references) const;
  OVRRationalNumber countDifferentStrings(const IterationState& state, const References& references) const;
  OVRRationalNumber countDifferentDates(const IterationState& state, const References& references) const;
  OVRRationalNumber getMaxPresentLastIndex(const IterationState& state, const References& references) const;

  OVRRationalNumber summe(const IterationState& state, const References& references) const;
  // Row by row the first column times the last.
  OVRRationalNumber sumOfProducts(const IterationState& state, const References& references) const;

  OVRRationalNumber maxWert(const IterationState& state, const References& references) const;
  OVRRationalNumber minWert(const IterationState& state, const References& references) const;
  OVRDate maxDate(const IterationState& state, const References& references) const;
  OVRDate minDate(const IterationState& state, const References& references) const;
  static OVRRationalNumber maxWertOfValues(const NumberSet& values);
  static OVRRationalNumber minWertOfValues(const NumberSet& values);
  static OVRDate maxDateOfValues(const std::vector<OVRDate>& values);
  static OVRDate minDateOfValues(const std::vector<OVRDate>& values);

  // The first value that is not missing.
  OVRRationalNumber firstNumber(const IterationState& state, const References& references) const;
  OVRString firstString(const IterationState& state, const References& references) const;
  OVRDate firstDate(const IterationState& state, const References& references) const;
  OVRDateRange firstDateRange(const IterationState& state, const References& references) const;

  // --- Dates

  // What the run takes for now (CheckSettings), at midnight and with its time.
  OVRDate getCurrentDate() const;
  OVRDate getCurrentDateTime() const;
  OVRDate getMetaDate() const;  // the reference time of the Datenart

  // No date where the calendar has none or a part is 0, as an absent one is; uncertain and invalid like the
  // parts.
  static OVRDate makeDate(const OVRRationalNumber& day, const OVRRationalNumber& month,
                          const OVRRationalNumber& year);
  static OVRDate makeDateFromCentury(const OVRRationalNumber& day, const OVRRationalNumber& month,
                                     const OVRRationalNumber& century,
                                     const OVRRationalNumber& yearOfCentury);
  static OVRDate makeTime(const OVRRationalNumber& hour, const OVRRationalNumber& minute,
                          const OVRRationalNumber& second);  // on 1970-01-01
  OVRDate dateFromText(const std::string& text, const std::string& datumsformat) const;
  static OVRDate dateOnly(const OVRDate& date);   // at midnight
  static OVRDate timeOfDay(const OVRDate& date);  // on 1970-01-01
  static OVRDate combineDateAndTime(const OVRDate& date, const OVRDate& time);

  // What rules/base/date_arithmetic.h says of the unit.
  static OVRDate addYears(const OVRDate& date, const OVRRationalNumber& amount);
  static OVRDate addMonths(const OVRDate& date, const OVRRationalNumber& amount);
  static OVRDate addDays(const OVRDate& date, const OVRRationalNumber& amount);
  static OVRDate addHours(const OVRDate& date, const OVRRationalNumber& amount);
  static OVRDate addMinutes(const OVRDate& date, const OVRRationalNumber& amount);
  static OVRDate addSeconds(const OVRDate& date, const OVRRationalNumber& amount);
  static OVRRationalNumber yearsBetween(const OVRDate& a, const OVRDate& b);
  static OVRRationalNumber monthsBetween(const OVRDate& a, const OVRDate& b);
  static OVRRationalNumber daysBetween(const OVRDate& a, const OVRDate& b);
  static OVRRationalNumber hoursBetween(const OVRDate& a, const OVRDate& b);
  static OVRRationalNumber minutesBetween(const OVRDate& a, const OVRDate& b);
  static OVRRationalNumber secondsBetween(const OVRDate& a, const OVRDate& b);
  static OVRRationalNumber getYear(const OVRDate& date);
  static OVRRationalNumber getQuarter(const OVRDate& date);  // 1 to 4, 0 without a date
  static OVRRationalNumber getMonth(const OVRDate& date);
  static OVRRationalNumber getDay(const OVRDate& date);
  static OVRRationalNumber getHour(const OVRDate& date);
  static OVRRationalNumber getMinute(const OVRDate& date);
  static OVRRationalNumber getSecond(const OVRDate& date);

  // From the start of one field to the end of the other; without value when one is absent. Throws
  // std::invalid_argument for a field of another kind and for a text that is no date.
  OVRDateRange constructDateRange(const IterationState& state, const FieldReference& start,
                                  const FieldReference& end) const;
  static OVRDateRange datesAndFormatsToDateRange(const TeilbekanntesDatum& start,
                                                 const TeilbekanntesDatum& end, std::uint32_t jahr);
  // Whether two of the ranges, or the first and one of the others, share a moment, ends included. Throw
  // std::runtime_error for a present field that holds no range.
  ValidationResult rangesOverlap(const IterationState& state, const References& references) const;
  ValidationResult rangeOverlapsAny(const IterationState& state, const FieldReference& reference,
                                    const References& others) const;

  // --- Parts and repetitions
  //
  // A part is a top-level group, named without "/". `instance` counts its occurrences from 1, `id` is their
  // context (index::kNoContext in a Datenart without); 0 stands for any.

  ValidationResult hasPartInstance(std::string_view part, Index instance, Index id) const;
  ValidationResult isPartInstanceMissing(std::string_view part, Index instance, Index id) const;
  // Here `instance` may also be index::kKeyLayer or index::kByKey: the one that carries the key of the state
  // or of the reference.
  ValidationResult hasPartInstanceAt(const IterationState& state, const FieldReference& reference,
                                     std::string_view part, Index instance, Index id) const;
  ValidationResult isPartInstanceMissing(const IterationState& state, const FieldReference& reference,
                                         std::string_view part, Index instance, Index id) const;
  OVRRationalNumber countPartInstances(std::string_view part, Index id) const;  // may be larger
  OVRRationalNumber getContextCount() const;                                    // may be larger

  // Whether the numbers in the payload are others than 1 to n: those of the instances, or of the contexts, of
  // a part. For these and the next two a yes is always `undetermined`.
  ValidationResult partInstancesHaveGaps(std::string_view part, Index id) const;
  ValidationResult partUsbNumbersHaveGaps(std::string_view part) const;
  // Whether the fields that are present fill the rows 1 to n. A row is an occurrence at the second level.
  ValidationResult rowsWithoutGaps(const IterationState& state, const References& references) const;
  // Whether the state's row is filled and the one before it is empty.
  ValidationResult zeilenNichtAufsteigend(const IterationState& state, const References& references) const;

  // Whether another repetition of the state's group has the same values in all key fields; a field that is
  // absent in both does not tell them apart. `layers` are the positions of the state in which repetitions
  // differ. The first call with an empty cache compares all repetitions, the others only look up.
  ValidationResult isRepetitionNotUnique(const IterationState& state, const References& keyFields,
                                         const IndexVector& layers, RepetitionNotUniqueErrorCache& cache,
                                         Index spaceParameter = -1) const;

  // --- The run

  const ValidationContext& getValidationContext() const { return context_; }
  const ValidationLogger& getValidationLogger() const { return logger_; }

  // The highest occurrence in the payload at a level of the paths, at least 1. Layer 0 is the top level.
  Index getMaxIndexOfLayer(std::size_t layer) const { return context_.getMaxIndexOfLevel(layer + 1); }
  Index getMaxTrailingIndex() const { return context_.getMaxTrailingIndex(); }
  Index getMaxContextNumber() const { return context_.getMaxIndexOfLevel(0); }

  // False, after a line in the trace, when the payload leaves context numbers open. Rules that need them then
  // end.
  bool checkUsbIndexFields() const;
  // Says in the trace why the current rule is not evaluated.
  virtual void logRuleNotEvaluated(const std::string& grund) const = 0;

  // Around each rule; both cost next to nothing without trace.
  ValidationLogger::TimePoint startTimer() const { return logger_.startTimer(); }
  void logElapsedTime(const std::string& text, std::int32_t count, ValidationLogger::TimePoint start) const {
    logger_.logElapsedWithCount(text, count, start);
  }

 private:
  const ValidationContext& context_;
  const ValidationLogger& logger_;
};

}  // namespace ostralrules_54_0
