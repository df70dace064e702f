/*
 * Tests dates, times of day and their combination ZoltDate, from parsing and formatting to
 * arithmetic, and then the functions that read the clock. Day numbers are compared with
 * std::chrono as an independent calendar. Time arithmetic returns the day it carries or borrows,
 * and ZoltDate applies that to its date. Several tables give a value a recognizable start, so that
 * it shows whether a failed or out-of-range call changed it.
 */
#include "util/dates.h"

#include <gtest/gtest.h>

#include <boost/numeric/conversion/cast.hpp>
#include <chrono>
#include <typeinfo>

namespace zolt::util {
namespace {

// The zeros are only placeholders until parse sets the fields. A text that can't be parsed throws
// out of here into the test.
SimpleDate date(const char* text) {
  SimpleDate date(0, 0, 0);
  date.parse(text);
  return date;
}
SimpleTime time(const char* text) {
  SimpleTime time(0, 0, 0, 0);
  time.parse(text);
  return time;
}

TEST(SimpleDate, CountsDaysAsTheCalendarDoes) {
  const std::chrono::sys_days yearOne = std::chrono::year(1) / 1 / 1;
  // A million days reach into the year 2738, so the rule of 400 years is passed several times. Day
  // 1 is 01.01.0001, hence the number - 1.
  for (int number = 1; number <= 1'000'000; ++number) {
    const std::chrono::year_month_day expected(yearOne + std::chrono::days(number - 1));
    SimpleDate reached(0, 0, 0);
    // The product reaches 86.4 trillion and needs 64 bits.
    reached.setFromMilliseconds(number * std::int64_t{86'400'000});
    // ASSERT ends the test at the first wrong day instead of reporting up to a million of them.
    ASSERT_EQ(reached.dayNumber(), number);
    ASSERT_EQ(std::chrono::year(reached.getYear()) / reached.getMonth() / reached.getDay(), expected);
  }
  EXPECT_EQ(date("31.12.2024").dayOfYear(), 366);
  // 0 is divisible by 400, yet it is no leap year here.
  EXPECT_FALSE(SimpleDate::isLeapYear(0));
}

TEST(SimpleDate, MovesByDaysAndByMonths) {
  // Nothing goes below 01.01.0001: nine days before 05.01.0001 stop there.
  const struct {
    SimpleDate moved;
    const char* expected;
  } cases[] = {
      {date("31.12.2024") + 1, "01.01.2025"},
      {date("01.03.2024") - 1, "29.02.2024"},
      {date("05.01.0001") - 9, "01.01.0001"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.moved.toString(), c.expected);

  // Years and months move first and the day is cut to the length of the month reached, then the
  // days follow. 29.02.2024 and one year give 28.02.2025, and one more day gives 01.03.2025.
  // Months beyond 12 run over into years: 15.11.2023 and one year give November 2024, and 14
  // months more January 2026.
  const struct {
    const char* from;
    int years, months, days;
    const char* added;
    const char* subtracted;
  } spans[] = {
      {"31.03.2023", 0, 1, 0, "30.04.2023", "28.02.2023"},
      {"29.02.2024", 1, 0, 1, "01.03.2025", "27.02.2023"},
      {"15.11.2023", 1, 14, 0, "15.01.2026", "15.09.2021"},
      {"15.11.0002", 5, 0, 0, "15.11.0007", "01.01.0001"},
  };
  for (const auto& c : spans) {
    SimpleDate added = date(c.from);
    added.add(c.years, c.months, c.days);
    EXPECT_EQ(added.toString(), c.added);
    SimpleDate subtracted = date(c.from);
    subtracted.subtract(c.years, c.months, c.days);
    EXPECT_EQ(subtracted.toString(), c.subtracted);
  }
}

TEST(SimpleDate, TakesDatesThatNoCalendarHas) {
  // parse takes any integers, so such dates still need an order and a day of the year. The largest
  // and smallest int must compare rightly too, without an overflow that would turn the order
  // around.
  EXPECT_GT(date("01.99.2024"), date("01.12.2024"));
  EXPECT_EQ(date("01.-7.2024").dayOfYear(), 1);
  EXPECT_GT(date("2147483647.2147483647.2147483647"), date("31.12.9999"));
  EXPECT_LT(date("-2147483648.-2147483648.-2147483648"), date("01.01.0001"));
}

TEST(SimpleTime, StaysWithinTheDay) {
  // The result of add is 1 when midnight is passed, that of subtract -1. An hour count of 25 is
  // ignored as out of range, but milliseconds may exceed a day: 90,000,000 are 25 hours, so 01:00
  // becomes 02:00 with a carry of 1.
  const struct {
    const char* from;
    int hours, milliseconds;
    int carried;
    const char* added;
    int borrowed;
    const char* subtracted;
  } cases[] = {
      {"23:30:00", 1, 0, 1, "00:30:00", 0, "22:30:00"},
      {"01:00:00", 2, 0, 0, "03:00:00", -1, "23:00:00"},
      {"01:00:00", 25, 0, 0, "01:00:00", 0, "01:00:00"},  // no such hour
      {"01:00:00", 0, 90'000'000, 1, "02:00:00", -1, "00:00:00"},
  };
  for (const auto& c : cases) {
    SimpleTime added = time(c.from);
    EXPECT_EQ(added.add(c.hours, 0, 0, c.milliseconds), c.carried) << c.from;
    EXPECT_EQ(added.toString(), c.added);
    SimpleTime subtracted = time(c.from);
    EXPECT_EQ(subtracted.subtract(c.hours, 0, 0, c.milliseconds), c.borrowed) << c.from;
    EXPECT_EQ(subtracted.toString(), c.subtracted);
  }
  SimpleTime lastSecond(0, 0, 0, 0);
  lastSecond.setFromSeconds(86'399);
  EXPECT_EQ(lastSecond.toString(), "23:59:59");
  // A day has 86,400,000 milliseconds, so the last valid value is one less. Values outside give
  // midnight, and the start at 23:59:59 makes that visible.
  for (const std::int64_t outside : {std::int64_t{86'400'000}, std::int64_t{-1}}) {
    SimpleTime midnight = lastSecond;
    midnight.setFromMilliseconds(outside);
    EXPECT_EQ(midnight.format("%T.%X"), "00:00:00.000");
  }
}

TEST(ZoltDate, FillsPlaceholders) {
  ZoltDate moment("05.03.2026 08:04:09");
  moment.setMillisecond(42);
  // An unknown placeholder stays as written, and so does a lone percent sign. Two of them are no
  // escape: in %%H the first stays and %H is still filled, which gives %08.
  const struct {
    const char* pattern;
    const char* expected;
  } cases[] = {
      {"%c", "08:04:09 05.03.2026"},      {"%d.%m.%Y um %H:%M:%S.%X", "05.03.2026 um 08:04:09.042"},
      {"%D %e %C", "05.03.26 3 20"},      {"%r, %R", "08:04:09 am, 08:04"},
      {"100% %q %%H %", "100% %q %08 %"},
  };
  for (const auto& c : cases) EXPECT_EQ(moment.format(c.pattern), c.expected);
  // The twelve-hour clock has no hour 0: half past midnight is 12 am, half past noon 12 pm.
  EXPECT_EQ(time("00:30:00").format("%I %p"), "12 am");
  EXPECT_EQ(time("12:30:00").format("%I %p"), "12 pm");
  EXPECT_EQ(time("13:30:00").format("%I %p"), "01 pm");
  EXPECT_EQ(SimpleDate(12345, 1, 1).format("%Y"), "12345");
}

TEST(ZoltDate, ReadsTexts) {
  EXPECT_EQ(ZoltDate("31.12.2024").toString(), "00:00:00 31.12.2024");
  // A word may stand between date and time, and day and month may have one digit. A time without
  // seconds is refused, as the broken texts below show.
  EXPECT_EQ(ZoltDate("1.2.2024 um 07:08:09").toString(), "07:08:09 01.02.2024");
  for (const char* broken : {"", "31.12", "31.12.2024x", "31.12.2024 12:30", "31.12.2024 aa:30:00"}) {
    EXPECT_THROW(ZoltDate{broken}, std::bad_cast) << broken;
  }
  // Day and month can be read before the year fails, yet none of them may reach the date.
  SimpleDate unchanged(2024, 5, 6);
  EXPECT_THROW(unchanged.parse("31.12.zwei"), std::bad_cast);
  EXPECT_EQ(unchanged.toString(), "06.05.2024");
}

TEST(ZoltDate, ReadsTimestamps) {
  // The fields come from the year down to the second. Those missing become 0, even day and month,
  // so 2026 gives 00.00.2026. If nothing can be read, the target keeps its old value down to the
  // milliseconds.
  const struct {
    const char* text;
    bool read;
    const char* expected;
  } cases[] = {
      {"20241231123456", true, "12:34:56.000 31.12.2024"},
      {"2026", true, "00:00:00.000 00.00.2026"},
      {"x2026", false, "01:02:03.004 05.06.2007"},
      {"  ", false, "01:02:03.004 05.06.2007"},
      {"", false, "01:02:03.004 05.06.2007"},
  };
  for (const auto& c : cases) {
    ZoltDate target("05.06.2007 01:02:03");
    target.setMillisecond(4);
    EXPECT_EQ(ZoltDate::parseTimestamp(c.text, target), c.read) << c.text;
    EXPECT_EQ(target.format("%T.%X %F"), c.expected) << c.text;
  }
}

TEST(ZoltDate, MovesAndMeasuresAcrossMidnight) {
  ZoltDate moment("31.12.2023 23:30:00");
  const ZoltDate before = moment;
  // Two months after 31.12.2023 is 29.02.2024, cut to the month's length. One hour after 23:30
  // passes midnight and carries the date on to 01.03.2024.
  moment.add(0, 2, 0, 1, 0, 0, 5);
  EXPECT_EQ(moment.toString(), "00:30:00 01.03.2024");
  const DateDifference difference = before.difference(moment);
  // The object is earlier than the argument, which only this flag tells: the parts themselves
  // carry no sign.
  EXPECT_FALSE(difference.notNegative);
  EXPECT_EQ(difference.days, 60);
  EXPECT_EQ(difference.hours, 1);
  EXPECT_EQ(difference.minutes, 0);
  EXPECT_EQ(difference.milliseconds, 5);
  // The way back uses the 60 days, since two months before 01.03.2024 would be 01.01.2024.
  moment.subtract(0, 0, 60, 1, 0, 0, 5);
  EXPECT_EQ(moment, before);

  ZoltDate farAway = moment;
  // 5,800,000 years are about 2.12 billion days, which an int of 32 bits can still hold. The
  // distance between the two dates is twice that and can't be converted, so it throws instead of
  // wrapping.
  farAway.setYear(5'800'000);
  moment.setYear(-5'800'000);
  EXPECT_THROW(farAway.difference(moment), boost::numeric::bad_numeric_cast);
}

TEST(Clock, TellsTheSameTimeInAllForms) {
  // std::time may lag behind the clock that the others read.
  const auto clock = [] { return std::chrono::system_clock::to_time_t(std::chrono::system_clock::now()); };
  // The readings below must lie between the two of this clock, both included, as they may fall
  // into the same second.
  const auto before = clock();
  const ZoltDate now;
  const LocalTime local = localTimeNow();
  const TimeOfDay utc = getTimeOfDay();
  const auto after = clock();

  std::tm fields{};
  fields.tm_year = now.getYear() - 1900;
  fields.tm_mon = now.getMonth() - 1;
  fields.tm_mday = now.getDay();
  fields.tm_hour = now.getHour();
  fields.tm_min = now.getMinute();
  fields.tm_sec = now.getSecond();
  // In the hour that comes twice when summer time ends, only this flag tells mktime which of the
  // two is meant.
  fields.tm_isdst = local.time.tm_isdst;
  const auto seconds = std::mktime(&fields);
  EXPECT_GE(seconds, before);
  EXPECT_LE(seconds, after);
  EXPECT_GE(utc.time.seconds, before);
  EXPECT_LE(utc.time.seconds, after);

  // File times count steps of 100 nanoseconds from 1601, and the first number is 1970 in that
  // count. The 15,000,000 steps added are 1.5 seconds.
  const Timeval converted = fileTimeToTimeval(116'444'736'000'000'000 + 15'000'000);
  EXPECT_EQ(converted.seconds, 1);
  EXPECT_EQ(converted.microseconds, 500'000);
}

}  // namespace
}  // namespace zolt::util
