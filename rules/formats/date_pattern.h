// Date patterns: how the dates of a field are written.
//
// "d" day, "M" month, "yyyy" year, "HH" hour, "mm" minute, "ss" second, "'T'" the letter T; every other
// character stands for itself and separates. "dd" and "MM" want two digits, "d" and "M" let a leading zero be
// left out. Dates run from 1400 to 9999.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "rules/base/date_time.h"

namespace ostralrules_54_0 {

struct DateParts {  // -1: the pattern lacks the part
  int day = -1;
  int month = -1;
  int year = -1;
  int hour = -1;
  int minute = -1;
  int second = -1;
};

// Nothing when the text does not match the pattern. The parts may still lie outside the calendar
// (31.02.2023).
std::optional<DateParts> getDateParts(std::string_view datum, std::string_view datumsformat);

// Missing parts are those of 1970-01-01T00:00:00. No moment when the calendar or the clock lacks one.
DateTime dateFromParts(const DateParts& parts);

// Always with leading zeros, also for "d" and "M". `moment` must be set.
std::string formatDate(const DateTime& moment, std::string_view datumsformat);

// The first character that is neither day, month nor year, as part of the pattern; empty when there is none.
std::string_view getDateSeparator(std::string_view datumsformat);
bool hasDayMonthWithoutYear(std::string_view datumsformat);

}  // namespace ostralrules_54_0
