#include "util/number_text.h"

#include <algorithm>
#include <boost/lexical_cast/bad_lexical_cast.hpp>
#include <charconv>
#include <typeinfo>

namespace zolt::util {

namespace {

std::string formatCommaNumber(double value, std::chars_format format, int precision) {
  // Room for the largest double with all its digits before the comma.
  std::string text(std::max(precision, 0) + 320, '\0');
  const auto end = std::to_chars(text.data(), text.data() + text.size(), value, format, precision).ptr;
  text.resize(end - text.data());
  std::ranges::replace(text, '.', ',');
  return text;
}

std::string formatHex(std::uint64_t value, std::size_t width, bool upperCase) {
  const char* digits = upperCase ? "0123456789ABCDEF" : "0123456789abcdef";
  std::string text(width, '0');
  for (auto place = text.rbegin(); place != text.rend(); ++place, value >>= 4) *place = digits[value & 15];
  return text;
}

// By hand, since boost::lexical_cast lets the global locale's thousands separators pass.
template <typename Integer>
Integer castInteger(std::string_view text) {
  std::string_view digits = text;
  if (digits.size() > 1 && digits[0] == '+' && digits[1] != '-') digits.remove_prefix(1);
  Integer value = 0;
  const char* end = digits.data() + digits.size();
  const auto result = std::from_chars(digits.data(), end, value);
  if (result.ec != std::errc() || result.ptr != end) {
    throw boost::bad_lexical_cast(typeid(std::string_view), typeid(Integer));
  }
  return value;
}

template <typename Value>
Value orDefault(Value (*cast)(std::string_view), std::string_view text, Value fallback) {
  try {
    return cast(text);
  } catch (const std::bad_cast&) {
    return fallback;
  }
}

}  // namespace

std::string formatShort(std::int16_t value) { return std::to_string(value); }
std::string formatUShort(std::uint16_t value) { return std::to_string(value); }
std::string formatInt(std::int32_t value) { return std::to_string(value); }
std::string formatUInt(std::uint32_t value) { return std::to_string(value); }
std::string formatLong(std::int32_t value) { return std::to_string(value); }
std::string formatULong(std::uint32_t value) { return std::to_string(value); }
std::string formatInt64(std::int64_t value) { return std::to_string(value); }
std::string formatUInt64(std::uint64_t value) { return std::to_string(value); }
std::string formatUIntAsInt(std::uint32_t value) { return formatInt(static_cast<std::int32_t>(value)); }
std::string formatBool(bool value) { return value ? "true" : "false"; }

std::string formatFloat(float value) { return formatCommaNumber(value, std::chars_format::general, 4); }
std::string formatDouble(double value) { return formatCommaNumber(value, std::chars_format::general, 13); }
std::string formatDecimalComma(double value, int decimals) {
  return formatCommaNumber(value, std::chars_format::fixed, decimals);
}

std::string formatHex8(std::uint8_t value, bool upperCase) { return formatHex(value, 2, upperCase); }
std::string formatHex16(std::uint16_t value, bool upperCase) { return formatHex(value, 4, upperCase); }
std::string formatHex32(std::uint32_t value, bool upperCase) { return formatHex(value, 8, upperCase); }
std::string formatHexULong(std::uint32_t value, bool upperCase) { return formatHex(value, 8, upperCase); }
std::string formatHex64(std::uint64_t value, bool upperCase) { return formatHex(value, 16, upperCase); }
std::string formatPointer(const void* address) {
  return formatHex64(reinterpret_cast<std::uintptr_t>(address), true);
}

std::int32_t lexicalCastInt(std::string_view text) { return castInteger<std::int32_t>(text); }
std::int32_t lexicalCastLong(std::string_view text) { return castInteger<std::int32_t>(text); }
std::int64_t lexicalCastInt64(std::string_view text) { return castInteger<std::int64_t>(text); }
std::uint32_t lexicalCastUInt(std::string_view text) { return castInteger<std::uint32_t>(text); }
std::uint64_t lexicalCastUInt64(std::string_view text) { return castInteger<std::uint64_t>(text); }

std::int32_t toIntOrDefault(std::string_view text, std::int32_t fallback) {
  return orDefault(lexicalCastInt, text, fallback);
}
std::int32_t toLongOrDefault(std::string_view text, std::int32_t fallback) {
  return orDefault(lexicalCastLong, text, fallback);
}
std::int64_t toInt64OrDefault(std::string_view text, std::int64_t fallback) {
  return orDefault(lexicalCastInt64, text, fallback);
}
std::uint32_t toUIntOrDefault(std::string_view text, std::uint32_t fallback) {
  return orDefault(lexicalCastUInt, text, fallback);
}
std::uint64_t toUInt64OrDefault(std::string_view text, std::uint64_t fallback) {
  return orDefault(lexicalCastUInt64, text, fallback);
}

}  // namespace zolt::util
