// Numbers as texts, and back.
//
// Two notations are kept apart by the function that is called. Machine texts, as in settings, log lines and
// XML, look like "-1234.5". German number texts, as people write them, have a decimal comma and may have
// blanks, tabs and line ends around the sign and at both ends. The process's locale plays no part.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace zolt::util {

// --- Numbers to machine texts

std::string formatShort(std::int16_t value);
std::string formatUShort(std::uint16_t value);
std::string formatInt(std::int32_t value);
std::string formatUInt(std::uint32_t value);
std::string formatLong(std::int32_t value);
std::string formatULong(std::uint32_t value);
std::string formatInt64(std::int64_t value);
std::string formatUInt64(std::uint64_t value);
std::string formatUIntAsInt(std::uint32_t value);  // the same bits as a signed number: "-1" for 4294967295
std::string formatBool(bool value);                // "true" or "false"

// With a decimal comma and at most 4 or 13 significant digits: "3,142" for 3.14159.
std::string formatFloat(float value);
std::string formatDouble(double value);
// With a decimal comma and exactly that many decimals.
std::string formatDecimalComma(double value, int decimals);

// Filled with zeros to the width of the type.
std::string formatHex8(std::uint8_t value, bool upperCase);
std::string formatHex16(std::uint16_t value, bool upperCase);
std::string formatHex32(std::uint32_t value, bool upperCase);
std::string formatHexULong(std::uint32_t value, bool upperCase);
std::string formatHex64(std::uint64_t value, bool upperCase);
std::string formatPointer(const void* address);  // 16 upper-case hexadecimal digits

// --- Machine texts to numbers
//
// An integer is an optional sign and decimal digits, nothing before, between or after them. A text that is
// none, or too large for the type, throws boost::bad_lexical_cast (a std::bad_cast); the forms with a
// fallback return that instead.

std::int32_t lexicalCastInt(std::string_view text);
std::int32_t lexicalCastLong(std::string_view text);
std::int64_t lexicalCastInt64(std::string_view text);
std::uint32_t lexicalCastUInt(std::string_view text);  // refuses every '-', also "-0"
std::uint64_t lexicalCastUInt64(std::string_view text);

std::int32_t toIntOrDefault(std::string_view text, std::int32_t fallback);
std::int32_t toLongOrDefault(std::string_view text, std::int32_t fallback);
std::int64_t toInt64OrDefault(std::string_view text, std::int64_t fallback);
std::uint32_t toUIntOrDefault(std::string_view text, std::uint32_t fallback);
std::uint64_t toUInt64OrDefault(std::string_view text, std::uint64_t fallback);

// true, yes, ja, ok, 1 or false, no, nein, 0, in any case of letters.
bool parseBoolWord(std::string_view text);
bool parseBoolWordOrDefault(std::string_view text, bool fallback);

// A decimal number with a point or a comma, put in order first by normalizeSignedNumber().
double lexicalCastDecimalDouble(std::string_view text);
double lexicalCastDecimalDoubleOrDefault(std::string_view text, double fallback);
float lexicalCastDecimalFloat(std::string_view text);
float lexicalCastDecimalFloatOrDefault(std::string_view text, float fallback);

// --- German number texts
//
// None of these throws. What is no number is carried through as it is, unless said otherwise.

std::string stripSign(std::string_view text);           // "- 12" gives "12"
std::string unsignedNumberBody(std::string_view text);  // the same, "0" when nothing is left
// Trimmed, without '+', with "-" directly before the digits; "0" for an empty text.
std::string normalizeIntegerText(std::string_view text);
// The same, with a digit before the comma: "- ,5" gives "-0,5".
std::string normalizeSignedNumber(std::string_view text);
// The same as normalizeIntegerText(), without leading zeros: "-0012,5" gives "-12,5", "000" gives "0".
std::string normalizeNumberText(std::string_view text);

// Zeros in front, up to `width` characters; a '-' comes before them and does not count: "-5", 3 gives "-005".
std::string zeroPadNumber(std::string_view text, std::size_t width);
std::string zeroPadUnsigned(std::string_view text, std::size_t width);  // drops the sign

// "-12345,67" gives "-12.345,67". What stands before a sign is dropped.
std::string insertThousandsSeparators(std::string_view text);

bool isCommaNumber(std::string_view text);  // digits and at most one comma; a sign or a comma alone will do
bool hasTwoDecimalPlaces(std::string_view text);
bool isDigitString(std::string_view text);  // at least one digit and no comma; a sign may lead
bool allDigits(std::string_view text);      // the bare digits 0 to 9, or empty
bool isTrueWord(std::string_view text);     // true, yes, ja, ok or 1, in any case of letters, not trimmed

// 0 for a text that is no number.
std::int64_t numberTextToInt64(std::string_view text);  // without decimals; stops at the ends of its range
double numberTextToDouble(std::string_view text);
float numberTextToFloat(std::string_view text);  // infinite beyond the range

constexpr std::string_view decimalCommaText() { return ","; }
constexpr std::string_view decimalPointText() { return "."; }
std::string localeDecimalPoint();  // the one thing here that the process's global locale decides

}  // namespace zolt::util
