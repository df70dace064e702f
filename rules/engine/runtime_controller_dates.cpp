// Dates that rules make, move and measure, and ranges of dates that overlap.
#include <map>
#include <stdexcept>

#include "rules/base/date_arithmetic.h"
#include "rules/base/meta_interfaces.h"
#include "rules/engine/field_values.h"
#include "rules/engine/reference_walk.h"
#include "rules/engine/runtime_controller.h"
#include "rules/formats/date_format.h"
#include "rules/formats/partial_date.h"

namespace ostralrules_54_0 {

using enum ValidationResult;

namespace {

OVRDate certain(const DateTime& moment) { return {moment, false, false}; }

// The whole part of a number; 0, which no part of a date is, for one without value.
std::int64_t wholePart(const OVRRationalNumber& number) {
  // NaN is asked for first, so a number without value never reaches getInt.
  return number.value().isNaN() ? 0 : number.value().getInt();
}

// The date that three parts name, with their flags.
OVRDate fromParts(const DateTime& moment, std::initializer_list<const OVRRationalNumber*> parts) {
  // One uncertain part makes the whole date uncertain but keeps the moment that was passed in. One
  // invalid part discards the moment altogether.
  bool uncertain = false;
  for (const OVRRationalNumber* part : parts) {
    // Invalid wins over uncertain wherever it stands in the list, because this return ignores what
    // the loop has gathered so far.
    if (part->isInvalid()) return invalidDate();
    uncertain = uncertain || part->isUncertain();
  }
  return {moment, uncertain, false};
}

// The error text comes from the caller, so that the exception tells which of its fields lacks a
// date format. The result refers to the definition that the metadata hands out and is no copy.
const FormatDefinitionDatum& dateFormatOf(const FieldReference& reference, const IMetaDataValidierung& meta,
                                          const char* error) {
  // A dynamic_cast of a null pointer gives null, so a null definition and one of another kind both
  // end in the throw below.
  const auto* format = dynamic_cast<const FormatDefinitionDatum*>(meta.getFormatDefinition(reference.name()));
  if (format == nullptr) throw std::invalid_argument(error);
  return *format;
}

// Throws for a field that holds no range.
DatumBereich rangeOf(const FieldContent& field, const FieldReference& reference,
                     const ValidationContext& context) {
  const OVRDateRange range = dateRangeValue(field, reference.name(), context);
  return {range.getStart(), range.getEnd()};
}

}  // namespace

// --- Now

OVRDate RuntimeController::getCurrentDate() const { return dateOnly(getCurrentDateTime()); }

// The moment comes from the settings and not from the system clock, so the answer depends on the
// settings alone.
OVRDate RuntimeController::getCurrentDateTime() const { return certain(context_.settings().referenceTime); }

// This moment belongs to the metadata, that of getCurrentDateTime to the settings; the two need
// not be equal.
OVRDate RuntimeController::getMetaDate() const { return certain(context_.meta().getReferenceTime()); }

// --- Dates from parts

OVRDate RuntimeController::makeDate(const OVRRationalNumber& day, const OVRRationalNumber& month,
                                    const OVRRationalNumber& year) {
  // The moment is computed before any flag is looked at, so missing parts go into it as 0. Then
  // fromParts decides: it drops the moment if a part is invalid and marks it if one is uncertain.
  return fromParts(dateFromDayMonthYear(wholePart(day), wholePart(month), wholePart(year)),
                   {&day, &month, &year});
}

OVRDate RuntimeController::makeDateFromCentury(const OVRRationalNumber& day, const OVRRationalNumber& month,
                                               const OVRRationalNumber& century,
                                               const OVRRationalNumber& yearOfCentury) {
  // The century is the leading digits of the year: 19 and 85 give 19 * 100 + 85 = 1985.
  const std::int64_t year = wholePart(century) * 100 + wholePart(yearOfCentury);
  // 0 is a year of a century, but also what an absent one counts for.
  const bool isKnown = wholePart(century) != 0 && !yearOfCentury.isUncertain();
  // Without this choice, century 20 with an absent year of the century would be taken for the year
  // 2000.
  const DateTime moment = isKnown ? dateFromDayMonthYear(wholePart(day), wholePart(month), year) : DateTime();
  return fromParts(moment, {&day, &month, &century, &yearOfCentury});
}

OVRDate RuntimeController::makeTime(const OVRRationalNumber& hour, const OVRRationalNumber& minute,
                                    const OVRRationalNumber& second) {
  // Unlike makeDate, this can't leave a missing part to the 0 of wholePart, since 0 is a proper
  // hour, minute and second. Hour 14 and second 30 with an absent minute would otherwise become
  // 14:00:30.
  const bool isKnown = !hour.isUncertain() && !minute.isUncertain() && !second.isUncertain();
  const DateTime moment =
      isKnown ? timeFromHourMinuteSecond(wholePart(hour), wholePart(minute), wholePart(second)) : DateTime();
  return fromParts(moment, {&hour, &minute, &second});
}

OVRDate RuntimeController::dateFromText(const std::string& text, const std::string& datumsformat) const {
  // Empty text is answered before any parsing. Whatever the parser returns for other text is
  // wrapped with both flags clear.
  if (text.empty()) return noDate();
  return certain(parseDateWithYear(TeilbekanntesDatum(text, datumsformat), context_.meta().getVZJahr()));
}

OVRDate RuntimeController::dateOnly(const OVRDate& date) {
  if (!date.hasValue()) return date;
  // The flags are carried over, so an uncertain date stays uncertain without its time of day.
  return {DateTime::of(date.moment().date()), date.isUncertain(), date.isInvalid()};
}

// The moment is rebuilt through the same function that makeTime uses, so the time of day of some
// date at 14:30:00 and makeTime(14, 30, 0) have the same form and can be compared.
OVRDate RuntimeController::timeOfDay(const OVRDate& date) {
  if (!date.hasValue()) return date;
  const TimeOfDay time = date.moment().timeOfDay();
  return {timeFromHourMinuteSecond(time.hour, time.minute, time.second), date.isUncertain(),
          date.isInvalid()};
}

OVRDate RuntimeController::combineDateAndTime(const OVRDate& date, const OVRDate& time) {
  // This has to come first: the result below sets the invalid flag to false, so an invalid input
  // would go unnoticed.
  if (date.isInvalid() || time.isInvalid()) return invalidDate();
  // The namespace is spelled out because, inside the class, the member of the same name hides the
  // free function.
  return {ostralrules_54_0::combineDateAndTime(date.moment(), time.moment()),
          date.isUncertain() || time.isUncertain(), false};
}

// --- Moved, measured and taken apart

OVRDate RuntimeController::addYears(const OVRDate& date, const OVRRationalNumber& amount) {
  // This function and the five after it differ in the unit alone. The arithmetic and the treatment
  // of both arguments' flags lie in addUnits, so a change there reaches all six.
  return addUnits(date, amount, DateUnit::year);
}
OVRDate RuntimeController::addMonths(const OVRDate& date, const OVRRationalNumber& amount) {
  return addUnits(date, amount, DateUnit::month);
}
OVRDate RuntimeController::addDays(const OVRDate& date, const OVRRationalNumber& amount) {
  return addUnits(date, amount, DateUnit::day);
}
OVRDate RuntimeController::addHours(const OVRDate& date, const OVRRationalNumber& amount) {
  return addUnits(date, amount, DateUnit::hour);
}
OVRDate RuntimeController::addMinutes(const OVRDate& date, const OVRRationalNumber& amount) {
  return addUnits(date, amount, DateUnit::minute);
}
OVRDate RuntimeController::addSeconds(const OVRDate& date, const OVRRationalNumber& amount) {
  return addUnits(date, amount, DateUnit::second);
}

// The operands are passed on in the order given, here and in the functions for the smaller units,
// so sign and rounding are settled in dateDifferenceInUnits for all of them alike.
OVRRationalNumber RuntimeController::yearsBetween(const OVRDate& a, const OVRDate& b) {
  return dateDifferenceInUnits(a, b, DateUnit::year);
}
OVRRationalNumber RuntimeController::monthsBetween(const OVRDate& a, const OVRDate& b) {
  return dateDifferenceInUnits(a, b, DateUnit::month);
}
OVRRationalNumber RuntimeController::daysBetween(const OVRDate& a, const OVRDate& b) {
  return dateDifferenceInUnits(a, b, DateUnit::day);
}
OVRRationalNumber RuntimeController::hoursBetween(const OVRDate& a, const OVRDate& b) {
  return dateDifferenceInUnits(a, b, DateUnit::hour);
}
OVRRationalNumber RuntimeController::minutesBetween(const OVRDate& a, const OVRDate& b) {
  return dateDifferenceInUnits(a, b, DateUnit::minute);
}
OVRRationalNumber RuntimeController::secondsBetween(const OVRDate& a, const OVRDate& b) {
  return dateDifferenceInUnits(a, b, DateUnit::second);
}

OVRRationalNumber RuntimeController::getYear(const OVRDate& date) {
  return datePartInUnits(date, DateUnit::year);
}
OVRRationalNumber RuntimeController::getQuarter(const OVRDate& date) {
  const OVRRationalNumber month = getMonth(date);
  // Adding 2 before the whole-number division rounds up: month 1 gives 3 / 3 = 1, month 3 gives 5
  // / 3 = 1, month 4 gives 6 / 3 = 2 and month 12 gives 14 / 3 = 4.
  return {(month.value().getInt() + 2) / 3, month.isInvalid(), month.mayBeLarger(), month.mayBeSmaller(),
          false};
}
OVRRationalNumber RuntimeController::getMonth(const OVRDate& date) {
  return datePartInUnits(date, DateUnit::month);
}
OVRRationalNumber RuntimeController::getDay(const OVRDate& date) {
  return datePartInUnits(date, DateUnit::day);
}
OVRRationalNumber RuntimeController::getHour(const OVRDate& date) {
  return datePartInUnits(date, DateUnit::hour);
}
OVRRationalNumber RuntimeController::getMinute(const OVRDate& date) {
  return datePartInUnits(date, DateUnit::minute);
}
OVRRationalNumber RuntimeController::getSecond(const OVRDate& date) {
  return datePartInUnits(date, DateUnit::second);
}

// --- Ranges

OVRDateRange RuntimeController::constructDateRange(const IterationState& state, const FieldReference& start,
                                                   const FieldReference& end) const {
  const OVRString from = getString(state, start);
  const OVRString to = getString(state, end);
  // One invalid end settles the matter even if the other is merely uncertain. Both returns come
  // before the formats are looked up, so a field without date format throws only when neither text
  // is invalid or uncertain.
  if (from.isInvalid() || to.isInvalid()) return invalidDateRange();
  if (from.isUncertain() || to.isUncertain()) return uncertainDateRange();
  const IMetaDataValidierung& meta = context_.meta();
  const FormatDefinitionDatum& startFormat =
      dateFormatOf(start, meta, "RuntimeController::constructDateRange(): formatDefStart");
  const FormatDefinitionDatum& endFormat =
      dateFormatOf(end, meta, "RuntimeController::constructDateRange(): formatDefEnd");
  // Each text goes with the format of its own field, so start and end may be written differently.
  return datesAndFormatsToDateRange({from.text(), std::string(startFormat.getDatumsformat())},
                                    {to.text(), std::string(endFormat.getDatumsformat())}, meta.getVZJahr());
}

// The flags of the result are always clear: a start or end that yields no date is reported by an
// exception and not by an invalid range.
OVRDateRange RuntimeController::datesAndFormatsToDateRange(const TeilbekanntesDatum& start,
                                                           const TeilbekanntesDatum& end,
                                                           std::uint32_t jahr) {
  // A partly known start is completed towards the beginning and, below, a partly known end towards
  // the end.
  const DateTime from = parseDateCompleted(start, Ergaenzungsrichtung::anfang, jahr);
  if (!from.isSet()) {
    throw std::invalid_argument("RuntimeController::datesAndFormatsToDateRange(): start");
  }
  const DateTime to = parseDateCompleted(end, Ergaenzungsrichtung::ende, jahr);
  if (!to.isSet()) throw std::invalid_argument("RuntimeController::datesAndFormatsToDateRange(): end");
  return {from, to, false, false};
}

ValidationResult RuntimeController::rangesOverlap(const IterationState& state,
                                                  const References& references) const {
  // The key is the end, because lower_bound on a new start then finds the first stored range that
  // isn't over before it. As the stored ranges are disjoint, their order by end is also their
  // order by start.
  std::map<DateTime, DateTime> startByEnd;  // of ranges that don't overlap
  bool filtered = false;
  for (const FieldReference& reference : references) {
    // Once set, this stays set for later references, because a hit may be with a range that an
    // earlier, filtered reference has stored.
    filtered = filtered || reference.filter() != nullptr;
    const bool none = visitPresentInstances(context_, state, reference, [&](const FieldContent& field) {
      const DatumBereich range = rangeOf(field, reference, context_);
      if (!range.isValid()) return true;
      const auto next = startByEnd.lower_bound(range.anfang());
      // One neighbour is enough: later ones start later still. With 1 to 10 and 20 to 31 stored,
      // 11 to 19 finds the second, and 20 <= 19 is false, so it is stored too. 10 to 15 finds the
      // first, and 1 <= 15 is an overlap; a shared day counts.
      if (next != startByEnd.end() && next->second <= range.ende()) return false;
      startByEnd.emplace(range.ende(), range.anfang());
      return true;
    });
    if (!none) return yes(filtered);
  }
  return fails;
}

ValidationResult RuntimeController::rangeOverlapsAny(const IterationState& state,
                                                     const FieldReference& reference,
                                                     const References& others) const {
  // Of a repeatable reference only the first instance is compared, while the others are walked
  // through all their present instances.
  const FieldContent field = reference.isRepeatable()
                                 ? context_.read(BoundFieldReference(reference, state).firstIdentifier())
                                 : context_.read(state, reference);
  // rangeOf throws for a field that holds no range, so absent and invalid fields must leave here.
  if (field.status != FieldStatus::present) return fails;
  const DatumBereich range = rangeOf(field, reference, context_);
  for (const FieldReference& other : others) {
    const bool none = visitPresentInstances(context_, state, other, [&](const FieldContent& otherField) {
      return !dateRangesOverlap(range, rangeOf(otherField, other, context_));
    });
    // Only the filter of the reference that was hit counts. Ranges of the other references play no
    // part in the hit, unlike in rangesOverlap.
    if (!none) return yes(other.filter() != nullptr);
  }
  return fails;
}

}  // namespace ostralrules_54_0
