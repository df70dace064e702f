/*
 * Moves dates by units, counts the units between two dates, picks single parts and converts UTC to
 * German local time. Two small helpers build the operands, and the tables sit at the edges: ends
 * of months, leap days, both ends of the calendar from 1400 to 9999, and the two clock changes of
 * a year. Flags of dates and amounts are checked apart from the plain arithmetic.
 */
#include "rules/base/date_arithmetic.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <limits>
#include <stdexcept>
#include <string>
#include <utility>

namespace ostralrules_54_0 {
namespace {

using enum DateUnit;

// Stands for a missing date in the tables: at() turns it into an unset DateTime without asking
// DateTime::of.
constexpr CalendarDate kNone{};

OVRDate at(const CalendarDate& date, const TimeOfDay& time = {}) {
  return {date == kNone ? DateTime() : DateTime::of(date, time), false, false};
}

OVRRationalNumber amount(std::string_view decimal) { return OVRRationalNumber(decimal); }

TEST(DateArithmetic, MovesDates) {
  // A move by months keeps the day unless the target month is too short: 31 January becomes 28
  // February, but 30 April becomes 30 May. A move by years keeps the last day of February the last
  // day, so 28 February 2019 becomes 29 February 2020. Fractions are cut toward zero: 2.9 days
  // count as 2 in both directions.
  const struct {
    CalendarDate from;
    const char* amount;
    DateUnit unit;
    CalendarDate to;
  } cases[] = {{{2021, 1, 31}, "1", month, {2021, 2, 28}},    {{2020, 1, 31}, "1", month, {2020, 2, 29}},
               {{2021, 4, 30}, "1", month, {2021, 5, 30}},    {{2021, 1, 15}, "-13", month, {2019, 12, 15}},
               {{1400, 1, 1}, "100000", month, {9733, 5, 1}}, {{2019, 2, 28}, "1", year, {2020, 2, 29}},
               {{2020, 2, 29}, "1", year, {2021, 2, 28}},     {{2020, 2, 28}, "-1", year, {2019, 2, 28}},
               {{2020, 2, 28}, "2.9", day, {2020, 3, 1}},     {{2020, 3, 1}, "-2.9", day, {2020, 2, 28}},
               {{1400, 1, 1}, "3141084", day, {9999, 12, 31}}};
  for (const auto& c : cases) {
    // The time of day must come through each move unchanged.
    const OVRDate moved = addUnits(at(c.from, {10, 30, 5}), amount(c.amount), c.unit);
    EXPECT_EQ(moved, at(c.to, {10, 30, 5})) << c.from.year << "-" << c.from.month << " " << c.amount;
  }
  EXPECT_EQ(addUnits(at({2020, 2, 28}, {23, 30}), amount("45"), minute), at({2020, 2, 29}, {0, 15}));
}

TEST(DateArithmetic, RefusesToLeaveTheCalendar) {
  const std::string billions = std::to_string(std::numeric_limits<std::int32_t>::max());
  // Minutes and seconds are left out because this amount needn't leave the calendar with them:
  // 2147483647 minutes are about 4083 years, which from 2020 still ends before 9999.
  for (const DateUnit unit : {year, month, day, hour}) {
    EXPECT_THROW(addUnits(at({2020, 1, 1}), amount(billions), unit), std::out_of_range);
    EXPECT_THROW(addUnits(at({2020, 1, 1}), amount("-" + billions), unit), std::out_of_range);
  }
  EXPECT_THROW(addUnits(at({9999, 12, 31}), amount("1"), day), std::out_of_range);
  EXPECT_THROW(addUnits(at({1400, 1, 1}), amount("-1"), second), std::out_of_range);
  // The year would be 67557, which cut to 16 bits is 2021 again. The range has to be checked
  // before the year is narrowed, or the date would seem not to have moved.
  EXPECT_THROW(addUnits(at({2021, 1, 1}), amount("65536"), year), std::out_of_range);
}

TEST(DateArithmetic, CountsWholeUnitsBetweenDates) {
  // Counting agrees with adding. 28 February 2019 plus a year is 29 February 2020, so the 28th is
  // still 0 years away but already 12 months. Unfinished units are dropped toward zero in both
  // directions: 23 hours are 0 days, forwards and backwards. The whole calendar in seconds is
  // 3141084 days times 86400, far beyond 32 bits. A missing date without flags gives a certain 0.
  const struct {
    OVRDate a;
    OVRDate b;
    DateUnit unit;
    std::int64_t expected;
  } cases[] = {{at({2019, 2, 28}), at({2020, 2, 28}), year, 0},
               {at({2019, 2, 28}), at({2020, 2, 29}), year, 1},
               {at({2019, 2, 28}), at({2020, 2, 28}), month, 12},
               {at({2021, 1, 31}), at({2021, 2, 28}), month, 1},
               {at({2021, 1, 31}), at({2021, 2, 27}), month, 0},
               {at({2021, 2, 28}), at({2021, 1, 31}), month, -1},
               {at({2020, 5, 5}, {12}), at({2030, 5, 5}, {11}), year, 9},
               {at({9998, 12, 31}), at({9999, 12, 31}), month, 12},
               {at({2021, 1, 1}, {10}), at({2021, 1, 2}, {9}), day, 0},
               {at({2021, 1, 2}, {9}), at({2021, 1, 1}, {10}), day, 0},
               {at({2021, 1, 2}, {10}), at({2021, 1, 1}, {10}), day, -1},
               {at({1400, 1, 1}), at({9999, 12, 31}), second, 271389657600},
               {at({2021, 1, 1}), at(kNone), day, 0}};
  for (const auto& c : cases) {
    const OVRRationalNumber count = dateDifferenceInUnits(c.a, c.b, c.unit);
    EXPECT_EQ(count.value(), c.expected) << c.a.moment().microseconds() << " " << c.b.moment().microseconds();
    EXPECT_FALSE(count.isUncertain());
  }
}

TEST(DateArithmetic, PicksPartsOfDates) {
  // Before 1970 the count of microseconds is negative, the time of day isn't.
  for (const int y : {1899, 2024}) {
    // Plain division rounds toward zero, so for 1899 it would give the wrong day and a negative
    // time; the parts need rounding down.
    const OVRDate date = at({y, 2, 28}, {23, 59, 58});
    const std::pair<DateUnit, int> parts[] = {{year, y},  {month, 2},   {day, 28},
                                              {hour, 23}, {minute, 59}, {second, 58}};
    for (const auto& [unit, value] : parts) EXPECT_EQ(datePartInUnits(date, unit).value(), value);
  }
  EXPECT_EQ(datePartInUnits(noDate(), year).value(), 0);
}

// An empty amount keeps the moment but makes it uncertain. NaN and invalid amounts drop the
// moment, and the second also marks the result as invalid.
TEST(DateArithmetic, CarriesFlagsOn) {
  const OVRDate date = at({2021, 1, 1});
  EXPECT_EQ(addUnits(uncertainDate(), amount("1"), day), uncertainDate());
  EXPECT_EQ(addUnits(date, emptyNumber(), day), date.asUncertain());
  EXPECT_EQ(addUnits(date, nanNumber(), day), noDate());
  EXPECT_EQ(addUnits(date, invalidNumber(), day), invalidDate());

  // The difference of a date with itself is 0, but one uncertain side lets it go either way while
  // it still counts as a value.
  const OVRRationalNumber uncertain = dateDifferenceInUnits(date.asUncertain(), date, year);
  EXPECT_TRUE(uncertain.mayBeLarger() && uncertain.mayBeSmaller() && uncertain.hasValue());
  EXPECT_TRUE(dateDifferenceInUnits(date, invalidDate(), year).isInvalid());
  EXPECT_TRUE(datePartInUnits(uncertainDate(), month).isUncertain());
  EXPECT_TRUE(datePartInUnits(invalidDate(), month).isInvalid());
}

TEST(DateTime, KnowsTheCalendar) {
  EXPECT_EQ(dateFromDayMonthYear(29, 2, 2020), DateTime::of({2020, 2, 29}));
  // 67557 and 65537 would shrink to the valid year 2021 and month 1 in 16 bits, so they must be
  // refused at full width.
  const std::int64_t missing[][3] = {{31, 4, 2021}, {29, 2, 1900}, {0, 1, 2021},  {1, 13, 2021},
                                     {1, 1, 1399},  {1, 1, 10000}, {1, 1, 67557}, {1, 65537, 2021}};
  for (const auto& [d, m, y] : missing) EXPECT_FALSE(dateFromDayMonthYear(d, m, y).isSet()) << d << m << y;
  // Unlike dateFromDayMonthYear, which answers an unset moment, DateTime::of throws for a day that
  // doesn't exist.
  EXPECT_THROW(DateTime::of({67557, 1, 1}), std::out_of_range);
  EXPECT_THROW(DateTime::of({2021, 2, 29}), std::out_of_range);

  EXPECT_FALSE(timeFromHourMinuteSecond(24, 0, 0).isSet());
  const DateTime time = timeFromHourMinuteSecond(7, 8, 9);
  // The day comes from the first operand, whose 22 o'clock is dropped, and the time from the
  // second.
  EXPECT_EQ(combineDateAndTime(DateTime::of({1950, 3, 4}, {22}), time),
            DateTime::of({1950, 3, 4}, {7, 8, 9}));
  EXPECT_FALSE(combineDateAndTime(time, DateTime()).isSet());
}

TEST(DateTime, FollowsGermanWallClocks) {
  // Local time is UTC plus one hour in winter and plus two in summer. Both changes happen at 1:00
  // UTC: in March the clock jumps from 1:59:59 to 3:00, in October it falls from 2:59:59 back to
  // 2:00.
  const struct {
    DateTime utc;
    DateTime local;
  } cases[] = {{DateTime::of({2021, 12, 31}, {23, 30}), DateTime::of({2022, 1, 1}, {0, 30})},
               {DateTime::of({2021, 6, 30}, {22, 30}), DateTime::of({2021, 7, 1}, {0, 30})},
               {DateTime::of({2021, 3, 28}, {0, 59, 59}), DateTime::of({2021, 3, 28}, {1, 59, 59})},
               {DateTime::of({2021, 3, 28}, {1}), DateTime::of({2021, 3, 28}, {3})},
               {DateTime::of({2021, 10, 31}, {0, 59, 59}), DateTime::of({2021, 10, 31}, {2, 59, 59})},
               {DateTime::of({2021, 10, 31}, {1}), DateTime::of({2021, 10, 31}, {2})}};
  for (const auto& c : cases) EXPECT_EQ(germanLocalTime(c.utc), c.local) << c.utc.microseconds();
  EXPECT_EQ(germanDate(cases[0].utc), (CalendarDate{2022, 1, 1}));
}

}  // namespace
}  // namespace ostralrules_54_0
