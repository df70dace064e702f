// Operations on UTF-8 texts.
//
// "Characters" are code points, positions are byte offsets, and std::string_view::npos means "none".
// Only characters up to U+FFFF have a code point here; a four-byte character or a broken sequence reads as
// kNoCodePoint. Functions that cut or search texts nevertheless take a four-byte character as one and a
// broken byte as one of its own, copy both unchanged, and find neither in any set.
//
// A set of characters is a text that holds them, in any order; one that isValidUtf8() refuses finds nothing.
// Nothing here depends on the locale.
#pragma once

#include <cstddef>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace zolt::util {

inline constexpr std::string_view kWhitespace = " \t\r\n";

// --- Code points

inline constexpr char16_t kNoCodePoint = 0xFFFF;

// The code point at `position`, which moves behind it, or by one byte when there is none. At the end of the
// text it becomes npos.
char16_t nextCodePoint(std::size_t& position, std::string_view text);
// Appends one to four bytes.
void appendUtf8(std::string& text, char32_t codePoint);

// Where the character after or before the one at `position` starts, judged by the lead bytes alone. Before
// npos stands the last character.
std::size_t nextCharacterPosition(std::size_t position, std::string_view text);
std::size_t previousCharacterPosition(std::size_t position, std::string_view text);

// The number of bytes when a character has no code point here.
std::size_t countCodePoints(std::string_view text);
// True when the text consists of complete sequences of one to three bytes. Overlong forms pass.
bool isValidUtf8(std::string_view text);
// Also tells where the check ended: at the first byte that is wrong, or at the end of the text.
bool isValidUtf8(std::string_view text, std::size_t& checkedUpTo);

bool isControlCode(char32_t codePoint);  // also the separators of lines and paragraphs
bool isDigitCode(char16_t codePoint);
bool isAsciiLetter(char16_t codePoint);
bool isAsciiLetterOrDigit(char16_t codePoint);

// --- Parts measured in characters; a text that is shorter counts as a whole

std::string utf8Left(std::string_view text, std::size_t count);
std::string utf8Right(std::string_view text, std::size_t count);
std::string utf8DropLeft(std::string_view text, std::size_t count);
std::string utf8DropRight(std::string_view text, std::size_t count);
// Return the part and remove it from the text.
std::string takeLeft(std::string& text, std::size_t count);
std::string takeRight(std::string& text, std::size_t count);

// --- Searching

bool hasPrefix(std::string_view text, std::string_view prefix);
bool hasSuffix(std::string_view text, std::string_view suffix);
std::string ensurePrefix(std::string_view text, std::string_view prefix);
std::string ensureSuffix(std::string_view text, std::string_view suffix);
// Whether the text, longer than the suffix, ends with it when its occurrences are counted off from the left:
// "aaa" does not end with "aa".
bool hasSuffixByOccurrence(std::string_view text, std::string_view suffix);

bool contains(std::string_view text, std::string_view needle);
std::size_t findLast(std::string_view text, std::string_view needle);
// Only within the first `count` characters; none in an empty part, also for an empty needle.
std::size_t findInLeft(std::string_view text, std::string_view needle, std::size_t count);
std::size_t countOccurrences(std::string_view text, char byte);

// The first or last character at or after `start` that is in the set, or is not. For an empty set,
// utf8FindFirstNotOf() returns 0.
std::size_t utf8FindFirstOf(std::string_view text, std::string_view set, std::size_t start = 0);
std::size_t utf8FindFirstNotOf(std::string_view text, std::string_view set, std::size_t start = 0);
std::size_t utf8FindLastOf(std::string_view text, std::string_view set, std::size_t start = 0);
std::size_t utf8FindLastNotOf(std::string_view text, std::string_view set, std::size_t start = 0);

// --- Taking texts apart and joining them

// The whole text when the needle is absent.
std::string textBefore(std::string_view text, std::string_view needle);
std::string textBeforeLast(std::string_view text, std::string_view needle);
std::string textFrom(std::string_view text, std::string_view needle);   // with the needle
std::string textAfter(std::string_view text, std::string_view needle);  // without it

// Return what stands before the first separator, or behind the last character of the set, and remove it from
// the text together with the separator. Without one they return the whole text and leave it empty.
std::string cutToken(std::string& text, std::string_view separator);
std::string cutLastToken(std::string& text, std::string_view separatorSet);
// What stands before and behind the first separator; without one the whole text and "".
std::pair<std::string, std::string> splitAtFirst(std::string_view text, std::string_view separator);
// The pieces between the characters of the set, empty ones included: "a;" gives "a" and "", "" gives "".
std::vector<std::string> splitAtAny(std::string_view text, std::string_view set);

// "a", "a oder b", "a, b oder c"; "{ leer! }" for none.
std::string joinAlternatives(const std::vector<std::string>& texts);
// Each text followed by the separator.
std::string concatWithSeparator(const std::set<std::string>& texts, std::string_view separator);

// --- Replacing and removing

// Left to right; what was inserted is not searched again. An empty search text leaves the text as it is.
std::string replaceAllText(std::string_view text, std::string_view search, std::string_view replacement);
// Also removes what comes together by removing: "aabb" without "ab" is empty.
std::string removeAll(std::string_view text, std::string_view needle);
std::string removeCharacter(std::string_view text, char16_t codePoint);
std::string removeAnyOf(std::string_view text, std::string_view set);
void removeAnyOfInPlace(std::string& text, std::string_view set);

std::string keepDigits(std::string_view text);
std::string keepLettersAndDigits(std::string_view text);         // of ASCII
std::string keepLettersDigitsAndUmlauts(std::string_view text);  // these and ÄÖÜäöüß
int sumOfDigits(std::string_view text);                          // passes over everything else

// --- Trimming and filling

std::string trimCharacterSet(std::string_view text, std::string_view set = kWhitespace);
std::string trimLeftCharacterSet(std::string_view text, std::string_view set = kWhitespace);
std::string trimRightCharacterSet(std::string_view text, std::string_view set = kWhitespace);
void trimInPlace(std::string& text, std::string_view set = kWhitespace);
void trimLeftInPlace(std::string& text, std::string_view set = kWhitespace);
void trimRightInPlace(std::string& text, std::string_view set = kWhitespace);

// Up to `width` characters as countCodePoints() counts them; a longer text stays.
std::string padLeft(std::string_view text, std::size_t width, char16_t fill);
std::string padRight(std::string_view text, std::size_t width, char16_t fill);

// --- Other forms of texts

// Percent-encodes control characters, bytes from 0x80 on and the characters $&+,/:;=?@#% and blank.
std::string urlEncode(std::string_view text);
// Throws std::invalid_argument for a '%' without two hexadecimal digits behind it.
std::string urlDecode(std::string_view text);

// Blanks in place of line breaks of any kind, control characters and those that turn the direction of text,
// and "�" for bytes that are no UTF-8: whatever the text holds, it can't end its line, add a column or steer a
// terminal.
std::string onOneLine(std::string_view text);

// A byte order mark of any Unicode encoding.
bool startsWithByteOrderMark(std::string_view text);

// As std::snprintf, cut to `maxLength` characters. Empty without a format or when formatting fails.
[[gnu::format(printf, 2, 3)]] std::string formatPrintf(std::size_t maxLength, const char* format, ...);

// Makes a text unreadable for the eye, at twice its length, and readable again. This protects nothing.
std::string scrambleText(std::string_view text);
std::string unscrambleText(std::string_view text);  // empty for a text of odd length

}  // namespace zolt::util
