// What is known about single characters: their case, and whether a printed text or a name may hold them.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace zolt::util {

enum class CharacterClass : std::uint32_t {
  kControl = 0,
  kNumber = 2,
  kPunctuation = 4,
  kLetter = 5,
  kSymbol = 8,
  kSeparator = 14,
  kMark = 20,
  kNone = 22,
};

enum class CharacterCategory : std::uint32_t {
  kOther = 0,
  kControl = 1,
  kDecimalDigit = 3,
  kUpperCaseLetter = 6,
  kLowerCaseLetter = 7,
  kModifier = 9,
  kMathematicalSymbol = 10,
  kInitialQuote = 11,
  kFinalQuote = 12,
  kCurrencySymbol = 13,
  kSpace = 15,
  kOpeningPunctuation = 16,
  kClosingPunctuation = 17,
  kDash = 18,
  kConnector = 19,
  kNonSpacingMark = 21,
  kNone = 22,
};

struct CharacterEntry {
  char16_t codePoint;  // 0xFFFF: not in the table
  CharacterClass characterClass;
  CharacterCategory category;
  std::uint16_t latin9;  // the byte in ISO-8859-15, 0 without one
  bool allowed;          // may stand in a printed text
  char16_t casePartner;  // the letter in the other case, 0 without one
  // Base letter and mark in UTF-8, filled up with zeros; all zero for a character that has no parts.
  std::array<char, 6> decomposition;
};

// The table knows 781 characters up to U+2265.
const CharacterEntry& lookupCharacter(char16_t codePoint);

// Latin letters change their case; Greek, Cyrillic and "ß" stay as they are.
std::string toLowerUtf8(std::string_view text);
std::string toUpperUtf8(std::string_view text);
// Negative, zero or positive: the bytes of both texts in lower case.
int compareIgnoreCase(std::string_view a, std::string_view b);

// By table: only characters marked as allowed, which are the printable ones of ISO-8859-15. Otherwise every
// character of the table, tabs and line ends included, and letters with those combining marks that occur in
// names; a zero byte at the end of the text does not count. `rejectedAt` receives the position of the first
// character (by table) or byte that does not fit, or npos.
bool checkAllowedCharacters(std::string_view text, bool byTable, std::size_t* rejectedAt = nullptr);

// Behind the first character that is not marked as allowed; npos without one.
std::size_t endOfFirstDisallowed(std::string_view text, bool allowTabsAndLineEnds);

// The position that checkAllowedCharacters() reports when it does not go by the table.
std::size_t runAllowedCharacterAutomaton(std::string_view text);

}  // namespace zolt::util
