#include "util/number_text.h"

#include <algorithm>
#include <boost/lexical_cast/bad_lexical_cast.hpp>
#include <charconv>
#include <cstdlib>
#include <locale>
#include <sstream>
#include <typeinfo>

#include "util/characters.h"
#include "util/text.h"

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

std::string_view trimmed(std::string_view text) {
  const std::size_t start = std::min(text.find_first_not_of(kWhitespace), text.size());
  return text.substr(start, text.find_last_not_of(kWhitespace) + 1 - start);
}

struct SignedText {
  std::string minus;      // "-" or empty; a '+' is dropped
  std::string_view body;  // without white space at its ends
};

SignedText splitSign(std::string_view text) {
  const std::string_view whole = trimmed(text);
  const bool isNegative = whole.starts_with('-');
  if (!isNegative && !whole.starts_with('+')) return {"", whole};
  return {isNegative ? "-" : "", trimmed(whole.substr(1))};
}

// Whether the text is one number as a whole. One too large for the type leaves the largest value; one too
// small reads as 0, where std::from_chars would refuse it.
template <typename Float>
bool readDecimal(std::string_view text, Float& value) {
  std::istringstream stream(replaceAllText(normalizeSignedNumber(text), ",", "."));
  stream.imbue(std::locale::classic());
  stream >> value;
  return !stream.fail() && stream.peek() == std::char_traits<char>::eof();
}

template <typename Float>
Float castDecimal(std::string_view text) {
  Float value = 0;
  if (!readDecimal(text, value)) throw boost::bad_lexical_cast(typeid(std::string_view), typeid(Float));
  return value;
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

bool parseBoolWord(std::string_view text) {
  if (isTrueWord(text)) return true;
  const std::string word = toLowerUtf8(text);
  if (word == "false" || word == "no" || word == "nein" || word == "0") return false;
  throw boost::bad_lexical_cast(typeid(std::string_view), typeid(bool));
}
bool parseBoolWordOrDefault(std::string_view text, bool fallback) {
  return orDefault(parseBoolWord, text, fallback);
}

double lexicalCastDecimalDouble(std::string_view text) { return castDecimal<double>(text); }
double lexicalCastDecimalDoubleOrDefault(std::string_view text, double fallback) {
  return orDefault(lexicalCastDecimalDouble, text, fallback);
}
float lexicalCastDecimalFloat(std::string_view text) { return castDecimal<float>(text); }
float lexicalCastDecimalFloatOrDefault(std::string_view text, float fallback) {
  return orDefault(lexicalCastDecimalFloat, text, fallback);
}

std::string stripSign(std::string_view text) { return std::string(splitSign(text).body); }
std::string unsignedNumberBody(std::string_view text) {
  const std::string body = stripSign(text);
  return body.empty() ? "0" : body;
}
std::string normalizeIntegerText(std::string_view text) {
  return splitSign(text).minus + unsignedNumberBody(text);
}
std::string normalizeSignedNumber(std::string_view text) {
  const auto [minus, body] = splitSign(text);
  const bool beginsWithDigit = !body.empty() && isDigitCode(static_cast<unsigned char>(body[0]));
  return (minus + (beginsWithDigit ? "" : "0")).append(body);
}
std::string normalizeNumberText(std::string_view text) {
  const auto [minus, body] = splitSign(text);
  const std::string_view stripped = body.substr(std::min(body.find_first_not_of('0'), body.size()));
  const bool lostItsInteger = stripped.size() < body.size() && stripped.starts_with(',');
  return (minus + (stripped.empty() || lostItsInteger ? "0" : "")).append(stripped);
}

std::string zeroPadNumber(std::string_view text, std::size_t width) {
  return splitSign(text).minus + zeroPadUnsigned(text, width);
}
std::string zeroPadUnsigned(std::string_view text, std::size_t width) {
  return padLeft(unsignedNumberBody(text), width, u'0');
}

std::string insertThousandsSeparators(std::string_view text) {
  const std::size_t comma = std::min(text.rfind(','), text.size());
  const std::size_t sign = text.substr(0, comma).find_last_of("+-");
  std::string separated;
  std::size_t position = 0;
  if (sign != std::string_view::npos) {
    separated = text[sign];
    position = sign + 1;
  }
  for (const std::size_t first = position; position < comma; ++position) {
    if (position > first && (comma - position) % 3 == 0) separated += '.';
    separated += text[position];
  }
  return separated.append(text.substr(comma));
}

bool isCommaNumber(std::string_view text) {
  const std::string_view body = splitSign(text).body;
  return !trimmed(text).empty() && body.find_first_not_of("0123456789,") == std::string_view::npos &&
         countOccurrences(body, ',') <= 1;
}
bool hasTwoDecimalPlaces(std::string_view text) {
  const std::string_view number = trimmed(text);
  return isCommaNumber(number) && number.size() >= 3 && number[number.size() - 3] == ',';
}
bool isDigitString(std::string_view text) {
  const std::string_view body = splitSign(text).body;
  return !body.empty() && allDigits(body);
}
bool allDigits(std::string_view text) {
  return text.find_first_not_of("0123456789") == std::string_view::npos;
}
bool isTrueWord(std::string_view text) {
  const std::string word = toLowerUtf8(text);
  return word == "true" || word == "yes" || word == "ja" || word == "ok" || word == "1";
}

std::int64_t numberTextToInt64(std::string_view text) {
  if (!isCommaNumber(text)) return 0;
  return std::strtoll(normalizeIntegerText(text.substr(0, text.find(','))).c_str(), nullptr, 10);
}
double numberTextToDouble(std::string_view text) {
  double value = 0;
  if (isCommaNumber(text)) readDecimal(text, value);
  return value;
}
float numberTextToFloat(std::string_view text) { return static_cast<float>(numberTextToDouble(text)); }

std::string localeDecimalPoint() {
  return {std::use_facet<std::numpunct<char>>(std::locale()).decimal_point()};
}

}  // namespace zolt::util
