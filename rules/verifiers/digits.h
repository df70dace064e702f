// Digits and short dates, as the checks of numbers read them: ASCII digits only, no sign, no blank.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string_view>

#include "rules/base/date_time.h"

namespace ostralrules_54_0 {

constexpr bool isDigit(char c) { return c >= '0' && c <= '9'; }
constexpr bool isDigits(std::string_view text) { return std::ranges::all_of(text, isDigit); }
constexpr bool isDigits(std::string_view text, std::size_t length) {
  return text.size() == length && isDigits(text);
}

// What follows is for texts that hold nothing but digits.

// At most 18 digits; 0 without any.
constexpr std::int64_t toNumber(std::string_view digits) {
  std::int64_t number = 0;
  for (const char c : digits) number = 10 * number + (c - '0');
  return number;
}

// The first digits, each times its weight.
constexpr int weightedSum(std::string_view digits, std::initializer_list<int> weights) {
  int sum = 0;
  auto digit = digits.begin();
  for (const int weight : weights) {
    if (digit == digits.end()) break;
    sum += (*digit++ - '0') * weight;
  }
  return sum;
}

// The sum of all digits, every other doubled and counted with the sum of its own digits (Luhn). The first
// doubled one is the first or second digit: 0 or 1.
constexpr int luhnSum(std::string_view digits, std::size_t firstDoubled) {
  int sum = 0;
  for (std::size_t i = 0; i < digits.size(); ++i) {
    const int digit = digits[i] - '0';
    sum += i % 2 == firstDoubled ? digit / 5 + 2 * (digit % 5) : digit;
  }
  return sum;
}

// Whether the last digit is the check digit of the others (ISO 7064, MOD 11,10).
constexpr bool hasCheckDigitMod11And10(std::string_view digits) {
  if (digits.empty()) return false;
  int product = 10;
  for (const char c : digits.substr(0, digits.size() - 1)) {
    const int sum = (c - '0' + product) % 10;
    product = 2 * (sum == 0 ? 10 : sum) % 11;
  }
  return digits.back() - '0' == (11 - product) % 10;
}

// Whether the day exists in a year of two digits. Which years are leap years does not depend on the century:
// 00 is 2000.
inline bool isShortDate(std::int64_t day, std::int64_t month, std::int64_t year) {
  return dateFromDayMonthYear(day, month, 2000 + year).isSet();
}

}  // namespace ostralrules_54_0
