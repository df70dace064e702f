// Dates moved by an amount, distances between dates, and parts of dates, with the flags of rule values.
#pragma once

#include <cstdint>

#include "rules/base/rule_values.h"

namespace ostralrules_54_0 {

enum class DateUnit : std::int32_t { year = 1, month = 2, day = 5, hour = 11, minute = 12, second = 13 };

// The amount counts whole, truncated toward zero. Months keep the day or take the last of a shorter month;
// years also keep the end of a month: 28 February 2019 and one year is 29 February 2020. Throws
// std::out_of_range when the result leaves the calendar.
OVRDate addUnits(const OVRDate& date, const OVRRationalNumber& amount, DateUnit unit);

// Whole units from a to b, negative when b lies before a.
OVRRationalNumber dateDifferenceInUnits(const OVRDate& a, const OVRDate& b, DateUnit unit);

// The year, month, day, hour, minute or second of a date; 0 without one.
OVRRationalNumber datePartInUnits(const OVRDate& date, DateUnit unit);

}  // namespace ostralrules_54_0
