#include "util/text.h"

#include <algorithm>
#include <array>
#include <bit>
#include <bitset>
#include <boost/locale/utf.hpp>
#include <charconv>
#include <cstdarg>
#include <cstdio>
#include <stdexcept>

namespace zolt::util {

namespace {

constexpr std::size_t kNone = std::string_view::npos;

// How many bytes the character at `position` has, one to four; 0 for a byte that begins no complete sequence.
std::size_t sequenceLength(std::string_view text, std::size_t position) {
  const int leadingOnes = std::countl_one(static_cast<unsigned char>(text[position]));
  if (leadingOnes == 0) return 1;
  const std::size_t length = leadingOnes;
  if (length == 1 || length > 4 || length > text.size() - position) return 0;
  for (const char byte : text.substr(position + 1, length - 1)) {
    if ((byte & 0xC0) != 0x80) return 0;
  }
  return length;
}

// Where the character that starts or ends at a position has its other border. A byte outside of a complete
// sequence is a character of its own, so walking back meets the same borders as walking on.
std::size_t characterEnd(std::string_view text, std::size_t start) {
  return start + std::max<std::size_t>(sequenceLength(text, start), 1);
}
std::size_t characterStart(std::string_view text, std::size_t end) {
  for (std::size_t length = 1; length <= std::min<std::size_t>(end, 4); ++length) {
    if (sequenceLength(text, end - length) == length) return end - length;
  }
  return end - 1;
}

std::size_t endOfLeft(std::string_view text, std::size_t count) {
  std::size_t position = 0;
  for (; count > 0 && position < text.size(); --count) position = characterEnd(text, position);
  return position;
}
std::size_t startOfRight(std::string_view text, std::size_t count) {
  std::size_t position = text.size();
  for (; count > 0 && position > 0; --count) position = characterStart(text, position);
  return position;
}

// Empty for a text that is not valid UTF-8.
class CharacterSet {
 public:
  explicit CharacterSet(std::string_view characters) {
    if (!isValidUtf8(characters)) return;
    for (std::size_t position = 0; position < characters.size();) {
      const char16_t codePoint = nextCodePoint(position, characters);
      if (codePoint < ascii_.size()) {
        ascii_.set(codePoint);
      } else if (codePoint != kNoCodePoint) {
        others_ += codePoint;
      }
    }
  }

  bool holds(char16_t codePoint) const {
    return codePoint < ascii_.size() ? ascii_[codePoint] : others_.find(codePoint) != others_.npos;
  }

 private:
  std::bitset<128> ascii_;
  std::u16string others_;
};

// The first or last character that is in the set (`wanted` true) or is not.
std::size_t firstCharacter(std::string_view text, const CharacterSet& set, bool wanted, std::size_t start) {
  for (std::size_t position = start; position < text.size();) {
    const std::size_t found = position;
    if (set.holds(nextCodePoint(position, text)) == wanted) return found;
  }
  return kNone;
}
std::size_t lastCharacter(std::string_view text, const CharacterSet& set, bool wanted, std::size_t start) {
  if (start >= text.size()) return kNone;
  const std::string_view searched = text.substr(start);
  for (std::size_t end = searched.size(); end > 0;) {
    end = characterStart(searched, end);
    std::size_t position = end;
    if (set.holds(nextCodePoint(position, searched)) == wanted) return start + end;
  }
  return kNone;
}

std::string_view withoutLeft(std::string_view text, const CharacterSet& set) {
  return text.substr(std::min(firstCharacter(text, set, false, 0), text.size()));
}
std::string_view withoutRight(std::string_view text, const CharacterSet& set) {
  const std::size_t last = lastCharacter(text, set, false, 0);
  return text.substr(0, last == kNone ? 0 : characterEnd(text, last));
}

template <typename Predicate>
std::string keepCharacters(std::string_view text, Predicate keeps) {
  std::string kept;
  for (std::size_t position = 0; position < text.size();) {
    const std::size_t start = position;
    if (keeps(nextCodePoint(position, text))) kept += text.substr(start, position - start);
  }
  return kept;
}

std::string padding(std::string_view text, std::size_t width, char16_t fill) {
  std::string filled;
  for (std::size_t count = countCodePoints(text); count < width; ++count) appendUtf8(filled, fill);
  return filled;
}

// Mixes the bytes in pairs from both ends. Done twice it gives the text back.
void mixBytes(std::string& text) {
  constexpr unsigned kSwappedBits = 0x5A;
  constexpr unsigned kFlippedBits = 0xC5;
  const unsigned flipped = kFlippedBits ^ text.size();
  for (std::size_t front = 0, back = text.size(); front < back; ++front) {
    --back;
    const unsigned swapped = (text[front] ^ text[back]) & kSwappedBits;
    const char mixedFront = static_cast<char>(text[front] ^ swapped ^ flipped);
    text[back] = static_cast<char>(text[back] ^ swapped ^ flipped);
    text[front] = mixedFront;
  }
}

bool turnsDirection(char32_t codePoint) {
  return codePoint == 0x061C || codePoint == 0x200E || codePoint == 0x200F ||
         (codePoint >= 0x202A && codePoint <= 0x202E) || (codePoint >= 0x2066 && codePoint <= 0x2069);
}

}  // namespace

char16_t nextCodePoint(std::size_t& position, std::string_view text) {
  if (position >= text.size()) {
    position = kNone;
    return kNoCodePoint;
  }
  const std::size_t length = sequenceLength(text, position);
  const auto lead = static_cast<unsigned char>(text[position++]);
  if (length == 1) return lead;
  if (length == 0 || length == 4) return kNoCodePoint;
  unsigned codePoint = lead & (length == 2 ? 0x1F : 0x0F);
  for (std::size_t i = 1; i < length; ++i) codePoint = codePoint << 6 | (text[position++] & 0x3F);
  return static_cast<char16_t>(codePoint);
}

void appendUtf8(std::string& text, char32_t codePoint) {
  constexpr std::array<unsigned char, 4> kLeads = {0x00, 0xC0, 0xE0, 0xF0};
  int following = codePoint < 0x80 ? 0 : codePoint < 0x800 ? 1 : codePoint < 0x10000 ? 2 : 3;
  text += static_cast<char>(kLeads[following] | codePoint >> 6 * following);
  while (following-- > 0) text += static_cast<char>(0x80 | (codePoint >> 6 * following & 0x3F));
}

std::size_t nextCharacterPosition(std::size_t position, std::string_view text) {
  if (position >= text.size()) return kNone;
  const int leadingOnes = std::countl_one(static_cast<unsigned char>(text[position]));
  const std::size_t length = leadingOnes == 2 || leadingOnes == 3 ? leadingOnes : 1;
  return std::min(position + length, text.size());
}

std::size_t previousCharacterPosition(std::size_t position, std::string_view text) {
  const std::size_t end = std::min(position, text.size());
  if (end == 0) return kNone;
  if (static_cast<unsigned char>(text[end - 1]) < 0x80) return end - 1;
  for (const std::size_t length : {2, 3}) {
    if (length > end) break;
    const auto lead = static_cast<unsigned char>(text[end - length]);
    if (std::countl_one(lead) == static_cast<int>(length)) return end - length;
  }
  return end - 1;
}

std::size_t countCodePoints(std::string_view text) {
  std::size_t count = 0;
  for (std::size_t position = 0; position < text.size(); ++count) {
    if (nextCodePoint(position, text) == kNoCodePoint) return text.size();
  }
  return count;
}

bool isValidUtf8(std::string_view text) {
  std::size_t checkedUpTo;
  return isValidUtf8(text, checkedUpTo);
}

bool isValidUtf8(std::string_view text, std::size_t& checkedUpTo) {
  for (checkedUpTo = 0; checkedUpTo < text.size();) {
    const std::size_t length = sequenceLength(text, checkedUpTo);
    if (length == 0 || length == 4) return false;
    checkedUpTo += length;
  }
  return true;
}

bool isControlCode(char32_t codePoint) {
  return codePoint < 0x20 || (codePoint >= 0x7F && codePoint < 0xA0) || codePoint == 0x2028 ||
         codePoint == 0x2029;
}
bool isDigitCode(char16_t codePoint) { return codePoint >= '0' && codePoint <= '9'; }
bool isAsciiLetter(char16_t codePoint) {
  return (codePoint >= 'A' && codePoint <= 'Z') || (codePoint >= 'a' && codePoint <= 'z');
}
bool isAsciiLetterOrDigit(char16_t codePoint) { return isAsciiLetter(codePoint) || isDigitCode(codePoint); }

std::string utf8Left(std::string_view text, std::size_t count) {
  return std::string(text.substr(0, endOfLeft(text, count)));
}
std::string utf8Right(std::string_view text, std::size_t count) {
  return std::string(text.substr(startOfRight(text, count)));
}
std::string utf8DropLeft(std::string_view text, std::size_t count) {
  return std::string(text.substr(endOfLeft(text, count)));
}
std::string utf8DropRight(std::string_view text, std::size_t count) {
  return std::string(text.substr(0, startOfRight(text, count)));
}

std::string takeLeft(std::string& text, std::size_t count) {
  std::string taken = utf8Left(text, count);
  text.erase(0, taken.size());
  return taken;
}
std::string takeRight(std::string& text, std::size_t count) {
  std::string taken = utf8Right(text, count);
  text.resize(text.size() - taken.size());
  return taken;
}

bool hasPrefix(std::string_view text, std::string_view prefix) { return text.starts_with(prefix); }
bool hasSuffix(std::string_view text, std::string_view suffix) { return text.ends_with(suffix); }
std::string ensurePrefix(std::string_view text, std::string_view prefix) {
  return std::string(hasPrefix(text, prefix) ? "" : prefix).append(text);
}
std::string ensureSuffix(std::string_view text, std::string_view suffix) {
  return std::string(text).append(hasSuffix(text, suffix) ? "" : suffix);
}

bool hasSuffixByOccurrence(std::string_view text, std::string_view suffix) {
  if (suffix.size() >= text.size()) return false;
  if (suffix.empty()) return true;
  std::size_t end = 0;
  for (std::size_t found; (found = text.find(suffix, end)) != kNone;) end = found + suffix.size();
  return end == text.size();
}

bool contains(std::string_view text, std::string_view needle) { return text.find(needle) != kNone; }
std::size_t findLast(std::string_view text, std::string_view needle) { return text.rfind(needle); }
std::size_t findInLeft(std::string_view text, std::string_view needle, std::size_t count) {
  const std::string_view left = text.substr(0, endOfLeft(text, count));
  return left.empty() ? kNone : left.find(needle);
}
std::size_t countOccurrences(std::string_view text, char byte) { return std::ranges::count(text, byte); }

std::size_t utf8FindFirstOf(std::string_view text, std::string_view set, std::size_t start) {
  return firstCharacter(text, CharacterSet(set), true, start);
}
std::size_t utf8FindFirstNotOf(std::string_view text, std::string_view set, std::size_t start) {
  if (set.empty()) return 0;
  return isValidUtf8(set) ? firstCharacter(text, CharacterSet(set), false, start) : kNone;
}
std::size_t utf8FindLastOf(std::string_view text, std::string_view set, std::size_t start) {
  return lastCharacter(text, CharacterSet(set), true, start);
}
std::size_t utf8FindLastNotOf(std::string_view text, std::string_view set, std::size_t start) {
  return isValidUtf8(set) ? lastCharacter(text, CharacterSet(set), false, start) : kNone;
}

std::string textBefore(std::string_view text, std::string_view needle) {
  return std::string(text.substr(0, text.find(needle)));
}
std::string textBeforeLast(std::string_view text, std::string_view needle) {
  return std::string(text.substr(0, text.rfind(needle)));
}
std::string textFrom(std::string_view text, std::string_view needle) {
  const std::size_t found = text.find(needle);
  return std::string(text.substr(found == kNone ? 0 : found));
}
std::string textAfter(std::string_view text, std::string_view needle) {
  const std::size_t found = text.find(needle);
  return std::string(text.substr(found == kNone ? 0 : found + needle.size()));
}

std::string cutToken(std::string& text, std::string_view separator) {
  auto [token, rest] = splitAtFirst(text, separator);
  text = std::move(rest);
  return std::move(token);
}

std::string cutLastToken(std::string& text, std::string_view separatorSet) {
  const std::size_t separator = utf8FindLastOf(text, separatorSet);
  if (separator == kNone) return std::exchange(text, {});
  std::string token = text.substr(characterEnd(text, separator));
  text.resize(separator);
  return token;
}

std::pair<std::string, std::string> splitAtFirst(std::string_view text, std::string_view separator) {
  const std::size_t found = text.find(separator);
  if (found == kNone) return {std::string(text), ""};
  return {std::string(text.substr(0, found)), std::string(text.substr(found + separator.size()))};
}

std::vector<std::string> splitAtAny(std::string_view text, std::string_view set) {
  const CharacterSet delimiters(set);
  std::vector<std::string> pieces;
  std::size_t start = 0;
  for (std::size_t end; (end = firstCharacter(text, delimiters, true, start)) != kNone;) {
    pieces.emplace_back(text.substr(start, end - start));
    start = characterEnd(text, end);
  }
  pieces.emplace_back(text.substr(start));
  return pieces;
}

std::string joinAlternatives(const std::vector<std::string>& texts) {
  if (texts.empty()) return "{ leer! }";
  std::string joined = texts.front();
  for (std::size_t i = 1; i < texts.size(); ++i)
    joined += (i + 1 < texts.size() ? ", " : " oder ") + texts[i];
  return joined;
}

std::string concatWithSeparator(const std::set<std::string>& texts, std::string_view separator) {
  std::string joined;
  for (const std::string& text : texts) joined.append(text).append(separator);
  return joined;
}

std::string replaceAllText(std::string_view text, std::string_view search, std::string_view replacement) {
  if (search.empty()) return std::string(text);
  std::string replaced;
  std::size_t start = 0;
  for (std::size_t found; (found = text.find(search, start)) != kNone; start = found + search.size()) {
    replaced.append(text.substr(start, found - start)).append(replacement);
  }
  return replaced.append(text.substr(start));
}

std::string removeAll(std::string_view text, std::string_view needle) {
  if (needle.empty()) return std::string(text);
  std::string kept;
  for (const char byte : text) {
    kept += byte;
    if (kept.ends_with(needle)) kept.resize(kept.size() - needle.size());
  }
  return kept;
}

std::string removeCharacter(std::string_view text, char16_t codePoint) {
  std::string character;
  appendUtf8(character, codePoint);
  return removeAll(text, character);
}

std::string removeAnyOf(std::string_view text, std::string_view set) {
  return keepCharacters(text, [removed = CharacterSet(set)](char16_t c) { return !removed.holds(c); });
}
void removeAnyOfInPlace(std::string& text, std::string_view set) { text = removeAnyOf(text, set); }

std::string keepDigits(std::string_view text) { return keepCharacters(text, isDigitCode); }
std::string keepLettersAndDigits(std::string_view text) { return keepCharacters(text, isAsciiLetterOrDigit); }
std::string keepLettersDigitsAndUmlauts(std::string_view text) {
  constexpr std::u16string_view kUmlauts = u"ÄÖÜäöüß";
  return keepCharacters(
      text, [&](char16_t c) { return isAsciiLetterOrDigit(c) || kUmlauts.find(c) != kUmlauts.npos; });
}

int sumOfDigits(std::string_view text) {
  int sum = 0;
  for (const char digit : keepDigits(text)) sum += digit - '0';
  return sum;
}

std::string trimCharacterSet(std::string_view text, std::string_view set) {
  const CharacterSet trimmed(set);
  return std::string(withoutRight(withoutLeft(text, trimmed), trimmed));
}
std::string trimLeftCharacterSet(std::string_view text, std::string_view set) {
  return std::string(withoutLeft(text, CharacterSet(set)));
}
std::string trimRightCharacterSet(std::string_view text, std::string_view set) {
  return std::string(withoutRight(text, CharacterSet(set)));
}
void trimInPlace(std::string& text, std::string_view set) { text = trimCharacterSet(text, set); }
void trimLeftInPlace(std::string& text, std::string_view set) { text = trimLeftCharacterSet(text, set); }
void trimRightInPlace(std::string& text, std::string_view set) { text = trimRightCharacterSet(text, set); }

std::string padLeft(std::string_view text, std::size_t width, char16_t fill) {
  return padding(text, width, fill).append(text);
}
std::string padRight(std::string_view text, std::size_t width, char16_t fill) {
  return std::string(text).append(padding(text, width, fill));
}

std::string urlEncode(std::string_view text) {
  constexpr std::string_view kReserved = "$&+,/:;=?@ #%";
  constexpr std::string_view kHexDigits = "0123456789ABCDEF";
  std::string encoded;
  for (const char character : text) {
    const auto byte = static_cast<unsigned char>(character);
    if (byte < 0x20 || byte >= 0x80 || contains(kReserved, {&character, 1})) {
      encoded += {'%', kHexDigits[byte >> 4], kHexDigits[byte & 15]};
    } else {
      encoded += character;
    }
  }
  return encoded;
}

std::string urlDecode(std::string_view text) {
  std::string decoded;
  decoded.reserve(text.size());
  for (std::size_t position = 0; position < text.size(); ++position) {
    if (text[position] != '%') {
      decoded += text[position];
      continue;
    }
    const std::string_view digits = text.substr(position + 1, 2);
    const char* end = digits.data() + digits.size();
    unsigned char byte = 0;
    if (digits.size() != 2 || std::from_chars(digits.data(), end, byte, 16).ptr != end) {
      throw std::invalid_argument("invalid stoi argument");
    }
    decoded += static_cast<char>(byte);
    position += 2;
  }
  return decoded;
}

std::string onOneLine(std::string_view text) {
  namespace utf = boost::locale::utf;
  std::string line;
  for (auto position = text.begin(); position != text.end();) {
    const auto begin = position;
    const utf::code_point codePoint = utf::utf_traits<char>::decode(position, text.end());
    if (!utf::is_valid_codepoint(codePoint)) {
      position = begin + 1;
      line += "\uFFFD";
    } else if (isControlCode(codePoint) || turnsDirection(codePoint)) {
      line += ' ';
    } else {
      line.append(begin, position);
    }
  }
  return line;
}

bool startsWithByteOrderMark(std::string_view text) {
  constexpr std::array<std::string_view, 9> kMarks = {"\xEF\xBB\xBF", "\xFE\xFF", "\xFF\xFE",
                                                      "\xF7\x64\x4C", "+/v8",     "+/v9",
                                                      "+/v+",         "+/v/",     "\xDD\x73\x66\x73"};
  return std::ranges::any_of(kMarks, [&](std::string_view mark) { return text.starts_with(mark); });
}

std::string formatPrintf(std::size_t maxLength, const char* format, ...) {
  if (!format) return "";
  va_list arguments;
  va_list argumentsAgain;
  va_start(arguments, format);
  va_copy(argumentsAgain, arguments);
  const int length = std::vsnprintf(nullptr, 0, format, arguments);
  std::string text(std::min<std::size_t>(std::max(length, 0), maxLength), '\0');
  if (!text.empty()) std::vsnprintf(text.data(), text.size() + 1, format, argumentsAgain);
  va_end(argumentsAgain);
  va_end(arguments);
  return text;
}

// Each byte becomes two: one keeps its low half, the other its high half, beside the inverse of that half.
std::string scrambleText(std::string_view text) {
  std::string mixed(text);
  mixBytes(mixed);
  std::string scrambled;
  for (const char character : mixed) {
    const auto byte = static_cast<unsigned char>(character);
    scrambled += static_cast<char>((byte & 0x0F) | (~byte << 4 & 0xF0));
    scrambled += static_cast<char>((byte & 0xF0) | (~byte >> 4 & 0x0F));
  }
  return scrambled;
}

std::string unscrambleText(std::string_view text) {
  if (text.size() % 2 != 0) return "";
  std::string unscrambled;
  for (std::size_t i = 0; i < text.size(); i += 2) {
    unscrambled += static_cast<char>((text[i] & 0x0F) | (text[i + 1] & 0xF0));
  }
  mixBytes(unscrambled);
  return unscrambled;
}

}  // namespace zolt::util
