/*
 * Calculates with dates and times of day, prints and parses them, and reads the clock. Dates go
 * through a day number in which 1 January of year 1 is day 1, times through the milliseconds since
 * midnight. Adding to a time returns the whole days that went over midnight, and ZoltDate passes
 * them on to its date, so the time has to be changed first. Printing works in a similar chain: the
 * time fills in its placeholders and leaves those of the date standing for the second pass.
 */
#include "util/dates.h"

#include <algorithm>
#include <boost/numeric/conversion/cast.hpp>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <limits>
#include <optional>

#include "util/number_text.h"
#include "util/text.h"

namespace zolt::util {

namespace {

using Limits = std::numeric_limits<std::int32_t>;

constexpr std::int64_t kMillisecondsPerDay = 86'400'000;
constexpr std::int64_t kSecondsPerDay = 86'400;

constexpr int kMonthLengths[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// Rounds down for a positive divisor, where C++ rounds towards zero: -1 divided by 12 gives -1, so
// the rest stays between 0 and 11.
std::int64_t floorDivide(std::int64_t dividend, std::int64_t divisor) {
  return dividend / divisor - (dividend % divisor < 0 ? 1 : 0);
}

// The month must be 1 to 12, as it is used as an index.
int monthLength(int year, int month) {
  return kMonthLengths[month - 1] + (month == 2 && SimpleDate::isLeapYear(year) ? 1 : 0);
}

int daysBeforeMonth(int year, int month) {
  int days = 0;
  // A month above 12 counts as the whole year, which keeps monthLength() within its table; 0 or
  // less gives 0 days.
  for (int before = 1; before < std::min(month, 13); ++before) days += monthLength(year, before);
  return days;
}

// As SimpleDate::dayNumber(), for every date without overflow.
std::int64_t countDays(int year, int month, int day) {
  // 64 bits, so that even the largest year does not overflow. For 1 January 1970 the sum is 718685
  // + 492 - 19 + 4 + 0 + 1 = 719163.
  const std::int64_t yearsBefore = std::int64_t{year} - 1;
  return 365 * yearsBefore + yearsBefore / 4 - yearsBefore / 100 + yearsBefore / 400 +
         daysBeforeMonth(year, month) + day;
}

// Days outside of what dayNumber() counts become the first or the last one.
SimpleDate dateOfDay(std::int64_t dayNumber) {
  const std::int64_t day = std::clamp<std::int64_t>(dayNumber, 1, Limits::max());
  // Day 1461 is 31 December of year 4, but the estimate is 5. Year 5 begins with day 1462, so the
  // first loop goes back to 4.
  int year = static_cast<int>(day * 400 / 146'097) + 1;  // 400 years have so many days; at most one year off
  while (countDays(year, 1, 1) > day) --year;
  while (countDays(year + 1, 1, 1) <= day) ++year;
  // Goes back from December to the month that has begun by that day. In the example December
  // begins with day 1431, which makes 1461 the 31st.
  int month = 12;
  while (countDays(year, month, 1) > day) --month;
  return {year, month, static_cast<int>(day - countDays(year, month, 1)) + 1};
}

void move(SimpleDate& date, std::int64_t months, std::int64_t days) {
  // Months are counted from 0 in one number, so years and months carry over into each other in
  // both directions.
  const std::int64_t monthsBefore = 12 * std::int64_t{date.getYear()} + date.getMonth() - 1 + months;
  const int year = static_cast<int>(floorDivide(monthsBefore, 12));
  const int month = static_cast<int>(monthsBefore - 12 * std::int64_t{year}) + 1;
  // The day is cut to the length of the new month before the days are added. 31 January 2024 and
  // one month give 29 February; one day more gives 1 March.
  const int day = std::min(date.getDay(), monthLength(year, month));
  date = dateOfDay(countDays(year, month, day) + days);
}

std::int64_t countMilliseconds(int hour, int minute, int second, int millisecond) {
  // An hour, minute or second outside its range counts as 0, while milliseconds are taken as they
  // are. The amounts for add() and subtract() come through here too, so 90 minutes add nothing.
  const auto upTo = [](int value, int last) { return value >= 0 && value <= last ? value : 0; };
  return (upTo(hour, 23) * 3600 + upTo(minute, 59) * 60 + upTo(second, 59)) * std::int64_t{1000} +
         millisecond;
}

// Sets the time of day and returns the whole days beside it.
int setWithinDay(SimpleTime& time, std::int64_t milliseconds) {
  // Rounding down keeps the rest within the day. 23:00 and two hours give 01:00 and 1; 01:00 less
  // two hours gives 23:00 and -1.
  const std::int64_t days = floorDivide(milliseconds, kMillisecondsPerDay);
  time.setFromMilliseconds(milliseconds - days * kMillisecondsPerDay);
  return static_cast<int>(days);
}

SimpleTime timeOf(const LocalTime& now) {
  return {now.time.tm_hour, now.time.tm_min, now.time.tm_sec, now.millisecond};
}
// The C library counts years from 1900 and months from 0.
SimpleDate dateOf(const LocalTime& now) {
  return {now.time.tm_year + 1900, now.time.tm_mon + 1, now.time.tm_mday};
}

std::string padded(int value, std::size_t width) { return zeroPadNumber(formatInt(value), width); }

// `valueOf` gives the text for the letter behind a '%', or nothing when that is no placeholder.
std::string fillPlaceholders(std::string_view pattern,
                             const std::function<std::optional<std::string>(char)>& valueOf) {
  std::string filled;
  for (std::size_t position = 0; position < pattern.size(); ++position) {
    // An unknown placeholder stays as it is, and so does a '%' at the end. "%%" is no escape:
    // "%%H" gives a '%' and then the hour.
    if (pattern[position] == '%' && position + 1 < pattern.size()) {
      if (const auto value = valueOf(pattern[position + 1])) {
        filled += *value;
        ++position;
        continue;
      }
    }
    filled += pattern[position];
  }
  return filled;
}

Timeval toTimeval(std::chrono::microseconds since1970) {
  // Rounding down keeps the microseconds from 0 to 999999 before 1970 as well: -1 microsecond
  // becomes second -1 and 999999.
  const auto seconds = std::chrono::floor<std::chrono::seconds>(since1970);
  return {seconds.count(), static_cast<std::int32_t>((since1970 - seconds).count())};
}

}  // namespace

// --- SimpleTime

SimpleTime::SimpleTime() : SimpleTime(timeOf(localTimeNow())) {}

std::int32_t SimpleTime::totalMilliseconds() const {
  return static_cast<std::int32_t>(countMilliseconds(hour_, minute_, second_, millisecond_));
}
std::int32_t SimpleTime::totalSeconds() const {
  return static_cast<std::int32_t>(countMilliseconds(hour_, minute_, second_, 0) / 1000);
}

void SimpleTime::setFromMilliseconds(std::int64_t count) {
  // A count outside of one day means midnight; it is not carried over.
  const int rest = count >= 0 && count < kMillisecondsPerDay ? static_cast<int>(count) : 0;
  hour_ = rest / 3'600'000;
  minute_ = rest / 60'000 % 60;
  second_ = rest / 1000 % 60;
  millisecond_ = rest % 1000;
}
void SimpleTime::setFromSeconds(std::int64_t count) {
  // Tested before the multiplication, which could overflow for a large count.
  setFromMilliseconds(count >= 0 && count < kSecondsPerDay ? count * 1000 : 0);
}

int SimpleTime::add(int hours, int minutes, int seconds, int milliseconds) {
  return setWithinDay(*this, countMilliseconds(hour_, minute_, second_, millisecond_) +
                                 countMilliseconds(hours, minutes, seconds, milliseconds));
}
int SimpleTime::subtract(int hours, int minutes, int seconds, int milliseconds) {
  return setWithinDay(*this, countMilliseconds(hour_, minute_, second_, millisecond_) -
                                 countMilliseconds(hours, minutes, seconds, milliseconds));
}
SimpleTime& SimpleTime::operator+=(const SimpleTime& other) {
  // The days that add() returns are dropped, so the time wraps around at midnight.
  add(other.hour_, other.minute_, other.second_, other.millisecond_);
  return *this;
}
SimpleTime& SimpleTime::operator-=(const SimpleTime& other) {
  subtract(other.hour_, other.minute_, other.second_, other.millisecond_);
  return *this;
}

std::string SimpleTime::format(std::string_view pattern) const {
  return fillPlaceholders(pattern, [this](char letter) -> std::optional<std::string> {
    switch (letter) {
      case 'H':
        return padded(hour_, 2);
      case 'I':
        // The hours 0 and 12 both print as 12; "%p" tells them apart.
        return padded(hour_ == 0 ? 12 : hour_ > 12 ? hour_ - 12 : hour_, 2);
      case 'M':
        return padded(minute_, 2);
      case 'S':
        return padded(second_, 2);
      case 'X':
        return padded(millisecond_, 3);
      case 'p':
        return hour_ < 12 ? "am" : "pm";
      case 'T':
        return format("%H:%M:%S");
      case 'R':
        return format("%H:%M");
      case 'r':
        return format("%I:%M:%S %p");
      default:
        return std::nullopt;
    }
  });
}

void SimpleTime::parse(std::string_view text) {
  std::string rest(text);
  // Reads from the back, so each cut leaves the earlier parts in the rest. Of what stands before
  // the minutes, the last two characters are the hour.
  const int second = lexicalCastInt(cutLastToken(rest, ":"));
  const int minute = lexicalCastInt(cutLastToken(rest, ":"));
  const int hour = lexicalCastInt(takeRight(rest, 2));
  *this = SimpleTime(hour, minute, second, 0);
}

// --- SimpleDate

SimpleDate::SimpleDate() : SimpleDate(dateOf(localTimeNow())) {}

bool SimpleDate::isLeapYear(int year) {
  return year >= 1 && year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
}
std::int32_t SimpleDate::dayNumber(int year, int month, int day) {
  // Clamped, because the conversion to 32 bits would otherwise change the value of very distant
  // dates.
  return static_cast<std::int32_t>(
      std::clamp<std::int64_t>(countDays(year, month, day), Limits::min(), Limits::max()));
}
std::int32_t SimpleDate::dayOfYear() const { return daysBeforeMonth(year_, month_) + day_; }

std::int64_t SimpleDate::totalMilliseconds() const { return dayNumber() * kMillisecondsPerDay; }
// Expects the count of totalMilliseconds(), where day 1 is 86400000 and not 0. The time of day is
// dropped.
void SimpleDate::setFromMilliseconds(std::int64_t count) { *this = dateOfDay(count / kMillisecondsPerDay); }

// Widened before the addition, so the sum cannot overflow; dateOfDay() then clamps it.
void SimpleDate::addDays(std::int32_t days) { *this = dateOfDay(std::int64_t{dayNumber()} + days); }
void SimpleDate::subtractDays(std::int32_t days) { *this = dateOfDay(std::int64_t{dayNumber()} - days); }
SimpleDate& SimpleDate::operator+=(std::int32_t days) {
  addDays(days);
  return *this;
}
SimpleDate& SimpleDate::operator-=(std::int32_t days) {
  subtractDays(days);
  return *this;
}

void SimpleDate::add(int years, int months, int days) {
  move(*this, 12 * std::int64_t{years} + months, days);
}
void SimpleDate::subtract(int years, int months, int days) {
  // Each part is negated in 64 bits, where even the smallest int has a positive counterpart.
  move(*this, -12 * std::int64_t{years} - months, -std::int64_t{days});
}

std::string SimpleDate::format(std::string_view pattern) const {
  return fillPlaceholders(pattern, [this](char letter) -> std::optional<std::string> {
    switch (letter) {
      case 'd':
        return padded(day_, 2);
      case 'm':
        return padded(month_, 2);
      // "%m" has two digits, "%e" prints the same month without a leading zero.
      case 'e':
        return formatInt(month_);
      case 'Y':
        return padded(year_, 4);
      case 'y':
        return padded(year_ % 100, 2);
      case 'C':
        return padded(year_ / 100, 2);
      case 'F':
        return format("%d.%m.%Y");
      case 'D':
        return format("%d.%m.%y");
      default:
        return std::nullopt;
    }
  });
}

void SimpleDate::parse(std::string_view text) {
  std::string rest(text);
  // Day, month and year in this order, cut from the front; what is left is the year.
  const int day = lexicalCastInt(cutToken(rest, "."));
  const int month = lexicalCastInt(cutToken(rest, "."));
  const int year = lexicalCastInt(rest);
  *this = SimpleDate(year, month, day);
}

// --- ZoltDate

ZoltDate::ZoltDate() : SimpleDate(0, 0, 0), SimpleTime(0, 0, 0, 0) {
  const LocalTime now = localTimeNow();
  static_cast<SimpleDate&>(*this) = dateOf(now);
  static_cast<SimpleTime&>(*this) = timeOf(now);
}

ZoltDate::ZoltDate(std::string_view text) : SimpleDate(0, 0, 0), SimpleTime(0, 0, 0, 0) {
  SimpleDate::parse(textBefore(text, " "));
  // Without a blank the time stays at the midnight set above.
  if (contains(text, " ")) SimpleTime::parse(textAfter(text, " "));
}

bool ZoltDate::parseTimestamp(std::string_view text, ZoltDate& target) {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
  // The copy supplies the zero byte that sscanf needs and a string_view need not have. Parts
  // behind the end of the text keep their 0, so "20240115" means midnight.
  const int count = std::sscanf(std::string(text).c_str(), "%4d%2d%2d%2d%2d%2d", &year, &month, &day, &hour,
                                &minute, &second);
  // Also covers the negative answer for an empty text. The target is still unchanged here.
  if (count < 1) return false;
  static_cast<SimpleDate&>(target) = {year, month, day};
  static_cast<SimpleTime&>(target) = {hour, minute, second, 0};
  return true;
}

std::int64_t ZoltDate::totalMilliseconds() const {
  return SimpleDate::totalMilliseconds() + SimpleTime::totalMilliseconds();
}

ZoltDate& ZoltDate::operator+=(std::int32_t days) {
  addDays(days);
  return *this;
}
ZoltDate& ZoltDate::operator-=(std::int32_t days) {
  subtractDays(days);
  return *this;
}

void ZoltDate::add(int years, int months, int days, int hours, int minutes, int seconds, int milliseconds) {
  // Changes the time first, because its carry goes into the date. 31 January 2024, 23:00, with one
  // month and two hours becomes 01:00 with 1 carried: 29 February and one day, so 1 March.
  const int carried = SimpleTime::add(hours, minutes, seconds, milliseconds);
  move(*this, 12 * std::int64_t{years} + months, std::int64_t{days} + carried);
}
void ZoltDate::subtract(int years, int months, int days, int hours, int minutes, int seconds,
                        int milliseconds) {
  const int borrowed = SimpleTime::subtract(hours, minutes, seconds, milliseconds);
  // `borrowed` is already negative when the time went below midnight, so it is added. 1 March
  // 2024, 01:00, less two hours gives -1 and thus 29 February, 23:00.
  move(*this, -12 * std::int64_t{years} - months, borrowed - std::int64_t{days});
}

DateDifference ZoltDate::difference(const ZoltDate& other) const {
  const std::int64_t count = totalMilliseconds() - other.totalMilliseconds();
  SimpleTime rest(0, 0, 0, 0);
  // The parts are those of the absolute distance and the direction stands in the flag alone. One
  // hour earlier gives false, 0 days and 1 hour; equal times give true.
  rest.setFromMilliseconds(std::abs(count) % kMillisecondsPerDay);
  return {count >= 0,       boost::numeric_cast<std::int32_t>(std::abs(count) / kMillisecondsPerDay),
          rest.getHour(),   rest.getMinute(),
          rest.getSecond(), rest.getMillisecond()};
}

std::string ZoltDate::format(std::string_view pattern) const {
  // "%c" goes first, as it stands for one placeholder of each side. The time then leaves "%F"
  // untouched for the date, which works because the two share no letter.
  return SimpleDate::format(SimpleTime::format(replaceAllText(pattern, "%c", "%T %F")));
}

// --- The clock

LocalTime localTimeNow() {
  const auto now = std::chrono::system_clock::now();
  // Second and milliseconds come from the same reading, and rounding down keeps the rest from 0 to
  // 999.
  const auto second = std::chrono::floor<std::chrono::seconds>(now);
  const auto rest = std::chrono::duration_cast<std::chrono::milliseconds>(now - second);
  return {platform::localTime(std::chrono::system_clock::to_time_t(second)), static_cast<int>(rest.count())};
}

TimeOfDay getTimeOfDay() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return {toTimeval(std::chrono::duration_cast<std::chrono::microseconds>(now)), platform::localTimeZone()};
}

Timeval fileTimeToTimeval(std::uint64_t fileTime) {
  constexpr std::int64_t kMicrosecondsUpTo1970 = 11'644'473'600'000'000;
  return toTimeval(
      std::chrono::microseconds(static_cast<std::int64_t>(fileTime / 10) - kMicrosecondsUpTo1970));
}

}  // namespace zolt::util
