/*
 * Translates between a count of microseconds since 1970 and calendar days, times of day and German
 * wall-clock time. Most functions split a moment into a day number, rounded down, and a remainder
 * within that day that is never negative, so moments before 1970 work too. DateTime::of throws for
 * a day that does not exist, while dateFromDayMonthYear and timeFromHourMinuteSecond check first
 * and return no moment.
 */
#include "rules/base/date_time.h"

#include <algorithm>
#include <boost/date_time/gregorian/gregorian_types.hpp>
#include <boost/date_time/local_time/local_time.hpp>
#include <boost/date_time/posix_time/posix_time_types.hpp>
#include <chrono>

namespace ostralrules_54_0 {
namespace {

namespace gregorian = boost::gregorian;
namespace local_time = boost::local_time;
namespace posix_time = boost::posix_time;

constexpr std::int64_t kMicrosecondsPerSecond = 1'000'000;
constexpr std::int64_t kMicrosecondsPerDay = 86'400 * kMicrosecondsPerSecond;

const gregorian::date& epoch() {
  static const gregorian::date day(1970, 1, 1);
  return day;
}

// Whole days since the epoch, also before it.
std::int64_t dayNumber(const DateTime& moment) {
  // Division cuts toward zero, which is one day too late before 1970: -1 microsecond gives 0 with
  // a negative remainder and must become day -1. An exact midnight has remainder 0 and needs no
  // correction.
  const std::int64_t days = moment.microseconds() / kMicrosecondsPerDay;
  return moment.microseconds() % kMicrosecondsPerDay < 0 ? days - 1 : days;
}

// The calendar counts days in 32 bits without a check, so one beyond its years is refused here.
gregorian::date calendarDay(const DateTime& moment) {
  static const std::int64_t first = (gregorian::date(1400, 1, 1) - epoch()).days();
  static const std::int64_t last = (gregorian::date(9999, 12, 31) - epoch()).days();
  const std::int64_t days = dayNumber(moment);
  // Also catches a DateTime that is not set, because its count lies far before the year 1400.
  if (days < first || days > last) throw gregorian::bad_year();
  return epoch() + gregorian::days(static_cast<long>(days));
}

bool isInCalendar(std::int64_t day, std::int64_t month, std::int64_t year) {
  // The order matters: year and month are in range before they are cut to 16 bits and used to look
  // up the month's length.
  return year >= 1400 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 &&
         day <= gregorian::gregorian_calendar::end_of_month_day(static_cast<unsigned short>(year),
                                                                static_cast<unsigned short>(month));
}

// The calendar takes 16 bits: a year such as 67557 must not become 2021.
unsigned short saturated(int part) { return static_cast<unsigned short>(std::clamp(part, 0, 0xFFFF)); }

}  // namespace

DateTime DateTime::of(const CalendarDate& date, const TimeOfDay& time) {
  const gregorian::date day(saturated(date.year), saturated(date.month), saturated(date.day));
  // The time is not checked but simply added, so 24:00:00 gives midnight of the next day.
  const std::int64_t seconds = time.hour * std::int64_t{3600} + time.minute * std::int64_t{60} + time.second;
  return DateTime((day - epoch()).days() * kMicrosecondsPerDay + seconds * kMicrosecondsPerSecond);
}

CalendarDate DateTime::date() const {
  const auto day = calendarDay(*this).year_month_day();
  return {day.year, day.month, day.day};
}

TimeOfDay DateTime::timeOfDay() const {
  const std::int64_t inDay = microseconds_ - dayNumber(*this) * kMicrosecondsPerDay;
  // Fractions of a second are dropped. One microsecond before 1970 leaves 86399 whole seconds in
  // its day, which is 23:59:59.
  const int seconds = static_cast<int>(inDay / kMicrosecondsPerSecond);
  return {seconds / 3600, seconds / 60 % 60, seconds % 60};
}

DateTime dateFromDayMonthYear(std::int64_t day, std::int64_t month, std::int64_t year) {
  // The casts below rely on this check; 29 February 2023 ends here as no moment.
  if (!isInCalendar(day, month, year)) return {};
  const std::chrono::sys_days date =
      std::chrono::year(static_cast<int>(year)) / static_cast<int>(month) / static_cast<int>(day);
  return DateTime::fromMicroseconds(date.time_since_epoch().count() * kMicrosecondsPerDay);
}

DateTime timeFromHourMinuteSecond(std::int64_t hour, std::int64_t minute, std::int64_t second) {
  // Neither 24:00:00 nor a leap second 60 is accepted. Midnight gives the count 0, which is a set
  // moment.
  if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return {};
  return DateTime::fromMicroseconds((hour * 3600 + minute * 60 + second) * kMicrosecondsPerSecond);
}

DateTime combineDateAndTime(const DateTime& date, const DateTime& time) {
  if (!date.isSet() || !time.isSet()) return {};
  // Shifts `time` by whole days, which keeps its microseconds: day 2 at 06:30 combined with any
  // moment of day 10 gives day 10 at 06:30.
  return DateTime::fromMicroseconds(time.microseconds() +
                                    (dayNumber(date) - dayNumber(time)) * kMicrosecondsPerDay);
}

DateTime germanLocalTime(const DateTime& utc) {
  // One hour ahead of UTC, and one more from 02:00 on the last Sunday of March to 03:00 on the
  // last Sunday of October. This one rule is applied to every year.
  static const local_time::time_zone_ptr germany(
      new local_time::posix_time_zone("CET+01CEST+01,M3.5.0/02:00,M10.5.0/03:00"));
  if (!utc.isSet()) return {};
  const gregorian::date day = calendarDay(utc);
  const posix_time::ptime start(day);
  const std::int64_t inDay = utc.microseconds() - dayNumber(utc) * kMicrosecondsPerDay;
  const posix_time::ptime local =
      local_time::local_date_time(start + posix_time::microseconds(inDay), germany).local_time();
  // Local time since the start of the UTC day, less the UTC time in that day, leaves just the
  // offset: one or two hours.
  return DateTime::fromMicroseconds(utc.microseconds() + (local - start).total_microseconds() - inDay);
}

// The day can be later than in UTC: 1 July 23:30 UTC is 2 July 01:30 in Germany. Without a moment,
// date() throws.
CalendarDate germanDate(const DateTime& utc) { return germanLocalTime(utc).date(); }

DateTime currentGermanTime() {
  const posix_time::time_duration sinceEpoch =
      posix_time::second_clock::universal_time() - posix_time::ptime(epoch());
  return germanLocalTime(DateTime::fromMicroseconds(sinceEpoch.total_microseconds()));
}

CalendarDate currentGermanDate() { return currentGermanTime().date(); }

}  // namespace ostralrules_54_0
