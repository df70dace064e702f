// Date patterns and the texts written in them, cut into pieces. For the files here that read and write dates.
#pragma once

#include <cstddef>
#include <optional>
#include <string_view>

namespace ostralrules_54_0 {

// A part of a date, or one character between parts.
struct DatePiece {
  char letter;  // of the part in patterns: d, M, y, H, m or s; 0 for a separator
  char separator;
  std::size_t minDigits;
  std::size_t maxDigits;
  char highestFirstDigit;  // when all digits are there
};

// Removes the first piece from a pattern that is not empty.
DatePiece takeDatePiece(std::string_view& datumsformat);

struct DatePartTexts {  // pieces of the date's text; empty where the pattern lacks the part
  std::string_view day;
  std::string_view month;
  std::string_view year;
  std::string_view hour;
  std::string_view minute;
  std::string_view second;

  std::string_view& operator[](char letter);
};

// Nothing when the text does not match the pattern.
std::optional<DatePartTexts> splitDate(std::string_view datum, std::string_view datumsformat);

}  // namespace ostralrules_54_0
