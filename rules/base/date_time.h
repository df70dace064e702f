// A moment without time zone, to the microsecond, in the Gregorian calendar of the years 1400 to 9999.
#pragma once

#include <compare>
#include <cstdint>
#include <limits>

namespace ostralrules_54_0 {

struct CalendarDate {
  int year = 0;
  int month = 0;  // 1 to 12
  int day = 0;    // 1 to 31

  friend auto operator<=>(const CalendarDate&, const CalendarDate&) = default;
};

struct TimeOfDay {
  int hour = 0;
  int minute = 0;
  int second = 0;

  friend auto operator<=>(const TimeOfDay&, const TimeOfDay&) = default;
};

// A plain value. "No moment" is a value of its own, before every moment in the order that sorted containers
// use; rules compare through compareDateValues, where no comparison with it holds.
class DateTime {
 public:
  constexpr DateTime() = default;  // no moment
  // Microseconds since 1970-01-01T00:00.
  static constexpr DateTime fromMicroseconds(std::int64_t microseconds) { return DateTime(microseconds); }
  // Throws std::out_of_range for a day that the calendar lacks.
  static DateTime of(const CalendarDate& date, const TimeOfDay& time = {});

  constexpr bool isSet() const { return microseconds_ != kNone; }
  constexpr std::int64_t microseconds() const { return microseconds_; }

  // Only for a moment that is set.
  CalendarDate date() const;
  TimeOfDay timeOfDay() const;

  friend constexpr auto operator<=>(const DateTime&, const DateTime&) = default;

 private:
  static constexpr std::int64_t kNone = std::numeric_limits<std::int64_t>::min();
  explicit constexpr DateTime(std::int64_t microseconds) : microseconds_(microseconds) {}

  std::int64_t microseconds_ = kNone;
};

// That day at midnight, or no moment when the calendar lacks it. Never throws.
DateTime dateFromDayMonthYear(std::int64_t day, std::int64_t month, std::int64_t year);
// That time on 1970-01-01, or no moment.
DateTime timeFromHourMinuteSecond(std::int64_t hour, std::int64_t minute, std::int64_t second);
// The day of `date` at the time of day of `time`; no moment when either is missing.
DateTime combineDateAndTime(const DateTime& date, const DateTime& time);

// Wall-clock time in Germany, daylight saving time included, at a moment given in UTC.
DateTime germanLocalTime(const DateTime& utc);
CalendarDate germanDate(const DateTime& utc);
// Now, from the system clock in whole seconds. Throws std::runtime_error when the clock cannot be read.
DateTime currentGermanTime();
CalendarDate currentGermanDate();

}  // namespace ostralrules_54_0
