// Operations on texts that the whole rules runtime shares.
//
// Texts are UTF-8; positions and counts here are bytes (code points: utf8.h). Nothing depends on the locale.
//
// The runtime has its own functions for texts and dates, since those of `util` promise other things: which
// characters are white space, what a character above U+FFFF is, with which year the calendar begins.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace ostralrules_54_0 {

inline constexpr std::string_view kWhitespace = " \t\n\v\f\r";

// The pieces between separators, empty ones included: ";a" gives "" and "a", the empty text one empty piece.
std::vector<std::string> splitAtChar(std::string_view text, char separator);
std::string joinStrings(const std::vector<std::string>& parts, char separator);
std::string joinStringsWith(const std::vector<std::string>& parts, std::string_view separator);

std::string trim(std::string_view text);  // of kWhitespace
std::string trimChars(std::string_view text, std::string_view characters);
std::string trimLeft(std::string_view text, std::string_view characters);
std::string trimRight(std::string_view text, std::string_view characters);

// Last position at or before `position` whose character is not in the set; std::string_view::npos if none.
std::size_t findLastNotOf(std::string_view text, std::size_t position, std::string_view characters);

std::string replaceChar(std::string_view text, char from, char to);
std::string replaceCharsFromSet(std::string_view text, std::string_view characters,
                                std::string_view replacement);
// Left to right; what was inserted is not searched again. An empty `search` leaves the text as it is.
std::string replaceAllCopy(std::string_view text, std::string_view search, std::string_view replacement);
std::size_t countChar(std::string_view text, char character);

bool startsWith(std::string_view text, std::string_view prefix);
bool endsWith(std::string_view text, std::string_view suffix);
// Throws std::out_of_range for a position beyond the text's end.
bool substringEquals(std::string_view text, std::string_view other, std::size_t position, std::size_t count);

bool startsWithBlank(std::string_view text);  // a blank or a tab; false for the empty text
bool endsWithBlank(std::string_view text);
bool isNullText(std::string_view text);  // empty or "null": how settings say "not given"
// Strips blanks, tabs, line feeds and carriage returns, each kind once in this order, and tells whether
// nothing is left.
bool isBlankText(std::string_view text);

// Without the quotes around a literal; empty when there is no room for two.
std::string stripFirstAndLast(std::string_view text);
std::string toLowerCopy(std::string_view text);  // ASCII letters only
std::string lowerFirst(std::string_view text);

// The number at the start of a text, after blanks and a sign; 0 without one, clamped to 32 bits.
std::int32_t parseInt(std::string_view text);

// The text made printable for a message: control characters, backslash and `quote` escaped with a backslash.
std::string escapeForMessage(std::string_view text, char quote);

}  // namespace ostralrules_54_0
