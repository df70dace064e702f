// Calendar dates and times of day as the forms print them, in the Gregorian calendar from the year 1 on.
//
// The three classes are plain values that take any number as it is; only parsing refuses. Comparisons and
// arithmetic go by milliseconds, where an hour, minute or second that no clock shows counts as 0.
#pragma once

#include <compare>
#include <cstdint>
#include <ctime>
#include <string>
#include <string_view>

#include "util/platform.h"

namespace zolt::util {

// Patterns for format() are texts with placeholders:
//
//   %H hour      %I hour, 1 to 12      %M minute      %S second      %X millisecond      %p am or pm
//   %T %H:%M:%S  %R %H:%M              %r %I:%M:%S %p
class SimpleTime {
 public:
  SimpleTime();  // now
  SimpleTime(int hour, int minute, int second, int millisecond)
      : millisecond_(millisecond), second_(second), minute_(minute), hour_(hour) {}

  int getHour() const { return hour_; }
  int getMinute() const { return minute_; }
  int getSecond() const { return second_; }
  int getMillisecond() const { return millisecond_; }
  void setHour(int hour) { hour_ = hour; }
  void setMinute(int minute) { minute_ = minute; }
  void setSecond(int second) { second_ = second; }
  void setMillisecond(int millisecond) { millisecond_ = millisecond; }

  std::int32_t totalMilliseconds() const;
  std::int32_t totalSeconds() const;
  // Midnight for a count outside one day.
  void setFromMilliseconds(std::int64_t count);
  void setFromSeconds(std::int64_t count);

  // Stay within the day and return the days carried over (from 0 up) or borrowed (from 0 down).
  int add(int hours, int minutes, int seconds, int milliseconds);
  int subtract(int hours, int minutes, int seconds, int milliseconds);
  // The same without telling the days.
  SimpleTime& operator+=(const SimpleTime& other);
  SimpleTime& operator-=(const SimpleTime& other);
  SimpleTime operator+(const SimpleTime& other) const { return SimpleTime(*this) += other; }
  SimpleTime operator-(const SimpleTime& other) const { return SimpleTime(*this) -= other; }

  bool operator==(const SimpleTime& other) const { return totalMilliseconds() == other.totalMilliseconds(); }
  auto operator<=>(const SimpleTime& other) const {
    return totalMilliseconds() <=> other.totalMilliseconds();
  }

  std::string format(std::string_view pattern) const;
  std::string toString() const { return format("%T"); }
  // "12:34:56"; text before the hour's two digits is passed over. Throws boost::bad_lexical_cast for a part
  // that is no number and then changes nothing.
  void parse(std::string_view text);

 private:
  int millisecond_;
  int second_;
  int minute_;
  int hour_;
};

// Placeholders for format():
//
//   %d day       %m month      %e month, no leading zero      %Y year      %y its last two digits
//   %F %d.%m.%Y  %D %d.%m.%y   %C year / 100
class SimpleDate {
 public:
  SimpleDate();  // today
  SimpleDate(int year, int month, int day) : year_(year), month_(month), day_(day) {}

  int getYear() const { return year_; }
  int getMonth() const { return month_; }
  int getDay() const { return day_; }
  void setYear(int year) { year_ = year; }
  void setMonth(int month) { month_ = month; }
  void setDay(int day) { day_ = day; }

  static bool isLeapYear(int year);
  static std::int32_t dayNumber(int year, int month, int day);  // 1 for the first day of the year 1
  std::int32_t dayNumber() const { return dayNumber(year_, month_, day_); }
  std::int32_t dayOfYear() const;

  std::int64_t totalMilliseconds() const;
  void setFromMilliseconds(std::int64_t count);

  void addDays(std::int32_t days);
  void subtractDays(std::int32_t days);
  SimpleDate& operator+=(std::int32_t days);
  SimpleDate& operator-=(std::int32_t days);
  SimpleDate operator+(std::int32_t days) const { return SimpleDate(*this) += days; }
  SimpleDate operator-(std::int32_t days) const { return SimpleDate(*this) -= days; }
  // A span of years and months, then of days. A day that the month reached lacks becomes its last one: a
  // month after 31 January is the end of February.
  void add(int years, int months, int days);
  void subtract(int years, int months, int days);

  bool operator==(const SimpleDate& other) const { return totalMilliseconds() == other.totalMilliseconds(); }
  auto operator<=>(const SimpleDate& other) const {
    return totalMilliseconds() <=> other.totalMilliseconds();
  }

  std::string format(std::string_view pattern) const;
  std::string toString() const { return format("%F"); }
  // "31.12.2024". Throws boost::bad_lexical_cast for a part that is no number and then changes nothing.
  void parse(std::string_view text);

 private:
  int year_;
  int month_;
  int day_;
};

// The time between two moments, without sign.
struct DateDifference {
  bool notNegative;  // false when the other moment is the later one
  std::int32_t days;
  int hours;
  int minutes;
  int seconds;
  int milliseconds;
};

// A date with a time. Formats with the placeholders of both and with %c, which stands for toString().
class ZoltDate : public SimpleDate, public SimpleTime {
 public:
  ZoltDate();  // now, from one reading of the clock
  // "31.12.2024 12:34:56", or the date alone for midnight. Throws as the parsers of the two parts.
  explicit ZoltDate(std::string_view text);

  // Reads "20241231123456" as a message carries it. What the text does not supply becomes 0. False, with the
  // target unchanged, when it does not begin with a number.
  static bool parseTimestamp(std::string_view text, ZoltDate& target);

  std::int64_t totalMilliseconds() const;

  ZoltDate& operator+=(std::int32_t days);
  ZoltDate& operator-=(std::int32_t days);
  ZoltDate operator+(std::int32_t days) const { return ZoltDate(*this) += days; }
  ZoltDate operator-(std::int32_t days) const { return ZoltDate(*this) -= days; }
  void add(int years, int months, int days, int hours, int minutes, int seconds, int milliseconds);
  void subtract(int years, int months, int days, int hours, int minutes, int seconds, int milliseconds);
  // This moment less the other. Throws boost::numeric::bad_numeric_cast when the days exceed 32 bits.
  DateDifference difference(const ZoltDate& other) const;

  bool operator==(const ZoltDate& other) const { return totalMilliseconds() == other.totalMilliseconds(); }
  auto operator<=>(const ZoltDate& other) const { return totalMilliseconds() <=> other.totalMilliseconds(); }

  std::string format(std::string_view pattern) const;
  std::string toString() const { return format("%T %F"); }
};

// The local time on the wall, from one reading of the clock.
struct LocalTime {
  std::tm time;
  int millisecond;
};
LocalTime localTimeNow();

// The system clock, counted from 1 January 1970 in UTC, and the local zone.
struct Timeval {
  std::int64_t seconds;
  std::int32_t microseconds;
};
struct TimeOfDay {
  Timeval time;
  platform::TimeZone zone;
};
TimeOfDay getTimeOfDay();
// From a count of 100 nanoseconds since 1 January 1601.
Timeval fileTimeToTimeval(std::uint64_t fileTime);

}  // namespace zolt::util
