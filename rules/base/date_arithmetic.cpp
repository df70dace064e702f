/*
 * Moves rule dates, measures the distance between them and takes them apart. Years and months go
 * through the calendar, because their length varies; days and smaller units are fixed numbers of
 * microseconds. Distances in years and months are checked by moving the earlier date, so both
 * directions follow the same month-end rules. The three public functions let an invalid operand
 * make the result invalid, pass uncertainty on, and otherwise work with missing values without
 * throwing.
 */
#include "rules/base/date_arithmetic.h"

#include <algorithm>
#include <boost/date_time/gregorian/gregorian_types.hpp>

namespace ostralrules_54_0 {
namespace {

// What becomes of the last day of a month.
enum class MonthEnd {
  keepsDay,   // 30 April goes to 30 May
  staysLast,  // 30 April goes to 31 May
};

int lastDayOf(int year, int month) {
  return boost::gregorian::gregorian_calendar::end_of_month_day(static_cast<unsigned short>(year),
                                                                static_cast<unsigned short>(month));
}

// The calendar library's own month arithmetic cuts the resulting year to 16 bits.
DateTime addMonths(const DateTime& moment, std::int64_t months, MonthEnd monthEnd) {
  const CalendarDate from = moment.date();
  // Months are counted from year 0 with January as 0, so division gives the year and the remainder
  // the month. November 2023 plus 3 is 2023 * 12 + 10 + 3 = 24289, which is 2024 with remainder 1:
  // February 2024.
  const std::int64_t target = from.year * std::int64_t{12} + from.month - 1 + months;
  // Checked before the narrowing to int; December 9999 is the last month that passes.
  if (target < 1400 * 12 || target >= 10000 * 12) throw boost::gregorian::bad_year();
  CalendarDate to{static_cast<int>(target / 12), static_cast<int>(target % 12 + 1), 0};
  const int lastDay = lastDayOf(to.year, to.month);
  const bool toLastDay = monthEnd == MonthEnd::staysLast && from.day == lastDayOf(from.year, from.month);
  // With keepsDay, 31 January plus one month becomes 28 or 29 February.
  to.day = toLastDay ? lastDay : std::min(from.day, lastDay);
  // Only the day comes from the calendar; the time of day is kept down to the microsecond.
  return combineDateAndTime(DateTime::of(to), moment);
}

std::int64_t microsecondsIn(DateUnit unit) {
  constexpr std::int64_t kSecond = 1'000'000;
  switch (unit) {
    case DateUnit::day:
      return 86'400 * kSecond;
    case DateUnit::hour:
      return 3'600 * kSecond;
    case DateUnit::minute:
      return 60 * kSecond;
    // Stands for seconds. Years and months have no fixed length and must be handled before this
    // call, as move and unitsBetween do.
    default:
      return kSecond;
  }
}

DateTime addMicroseconds(const DateTime& moment, std::int64_t count, std::int64_t unit) {
  // The limits are the first and the last microsecond of the calendar. From noon on 30 December
  // 9999 there are 36 hours less a microsecond left, so one day passes and two throw.
  static const std::int64_t first = DateTime::of({1400, 1, 1}).microseconds();
  static const std::int64_t last =
      DateTime::of({9999, 12, 31}).microseconds() + microsecondsIn(DateUnit::day) - 1;
  // Divided, not multiplied: two billion days exceed 64 bits.
  if (count > (last - moment.microseconds()) / unit || count < (first - moment.microseconds()) / unit) {
    throw boost::gregorian::bad_year();
  }
  return DateTime::fromMicroseconds(moment.microseconds() + count * unit);
}

DateTime move(const DateTime& moment, std::int64_t count, DateUnit unit) {
  switch (unit) {
    case DateUnit::year:
      return addMonths(moment, 12 * count, MonthEnd::staysLast);
    case DateUnit::month:
      return addMonths(moment, count, MonthEnd::keepsDay);
    default:
      return addMicroseconds(moment, count, microsecondsIn(unit));
  }
}

// Whole years or months from a to b, which does not lie before a.
std::int64_t calendarUnitsBetween(const DateTime& a, const DateTime& b, DateUnit unit) {
  const CalendarDate from = a.date();
  const CalendarDate to = b.date();
  std::int64_t count = to.year - from.year;
  if (unit == DateUnit::month) count = count * 12 + to.month - from.month;
  // The difference of the calendar numbers can be one too many, so it is tried out. From 28
  // February 2019 to 28 February 2020 are 12 months but 0 years: a year from a month's last day
  // leads to 29 February, past b.
  return move(a, count, unit) > b ? count - 1 : count;
}

std::int64_t unitsBetween(const DateTime& a, const DateTime& b, DateUnit unit) {
  if (unit != DateUnit::year && unit != DateUnit::month) {
    // Cut toward zero: 47 hours are 1 day, and 47 hours backwards are -1.
    return (b.microseconds() - a.microseconds()) / microsecondsIn(unit);
  }
  // Counts from the earlier date and then sets the sign, so swapping the dates changes nothing but
  // the sign.
  return b < a ? -calendarUnitsBetween(b, a, unit) : calendarUnitsBetween(a, b, unit);
}

int partOf(const DateTime& moment, DateUnit unit) {
  switch (unit) {
    case DateUnit::year:
      return moment.date().year;
    case DateUnit::month:
      return moment.date().month;
    case DateUnit::day:
      return moment.date().day;
    case DateUnit::hour:
      return moment.timeOfDay().hour;
    case DateUnit::minute:
      return moment.timeOfDay().minute;
    default:
      return moment.timeOfDay().second;
  }
}

}  // namespace

OVRDate addUnits(const OVRDate& date, const OVRRationalNumber& amount, DateUnit unit) {
  if (date.isInvalid() || amount.isInvalid()) return invalidDate();
  // A missing date or a NaN amount gives a result without a moment, not an invalid one.
  const bool movable = date.hasValue() && !amount.value().isNaN();
  return {movable ? move(date.moment(), amount.value().getInt(), unit) : DateTime(),
          date.isUncertain() || amount.isUncertain(), false};
}

OVRRationalNumber dateDifferenceInUnits(const OVRDate& a, const OVRDate& b, DateUnit unit) {
  if (a.isInvalid() || b.isInvalid()) return invalidNumber();
  const bool uncertain = a.isUncertain() || b.isUncertain();
  // A missing date gives 0, the same number as two equal dates.
  const std::int64_t units = a.hasValue() && b.hasValue() ? unitsBetween(a.moment(), b.moment(), unit) : 0;
  return {RationalNumber(units), false, uncertain, uncertain, false};
}

OVRRationalNumber datePartInUnits(const OVRDate& date, DateUnit unit) {
  if (date.isInvalid()) return invalidNumber();
  const bool uncertain = date.isUncertain();
  return {date.hasValue() ? partOf(date.moment(), unit) : 0, false, uncertain, uncertain, false};
}

}  // namespace ostralrules_54_0
