/*
 * Works on texts byte by byte: splitting and joining, trimming, replacing, comparing,
 * lower-casing, reading a number, escaping for messages. The trimming functions share helpers that
 * only narrow a view; the public ones copy what is left into a string of their own, so the result
 * does not hang on the caller's buffer. No function keeps state, so calls may come in any order.
 * Several steps lean on npos being the largest std::size_t.
 */
#include "rules/base/text.h"

#include <algorithm>
#include <limits>

namespace ostralrules_54_0 {

namespace {

constexpr std::string_view kBlanks = " \t";

std::string_view withoutLeading(std::string_view text, std::string_view characters) {
  // A text made up of `characters` alone gives npos here. The minimum turns that into the whole
  // length, since remove_prefix() must not be given more than size().
  text.remove_prefix(std::min(text.find_first_not_of(characters), text.size()));
  return text;
}

std::string_view withoutTrailing(std::string_view text, std::string_view characters) {
  return text.substr(0, text.find_last_not_of(characters) + 1);  // npos + 1 is 0
}

std::string_view trimmed(std::string_view text, std::string_view characters) {
  return withoutLeading(withoutTrailing(text, characters), characters);
}

// std::tolower would ask the locale.
char toLower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

}  // namespace

std::vector<std::string> splitAtChar(std::string_view text, char separator) {
  std::vector<std::string> parts;
  // n separators make n + 1 pieces, so the vector never has to grow: 3 for "a;;b".
  parts.reserve(countChar(text, separator) + 1);
  std::size_t begin = 0;
  // In "a;;b" the separators are found at 1 and 2, which gives "a" and "".
  for (std::size_t end; (end = text.find(separator, begin)) != std::string_view::npos; begin = end + 1) {
    parts.emplace_back(text.substr(begin, end - begin));
  }
  // What follows the last separator, or the whole text if there was none. After a trailing
  // separator `begin` equals size(), which substr() still accepts, and the piece is empty.
  parts.emplace_back(text.substr(begin));
  return parts;
}

std::string joinStrings(const std::vector<std::string>& parts, char separator) {
  return joinStringsWith(parts, {&separator, 1});
}

std::string joinStringsWith(const std::vector<std::string>& parts, std::string_view separator) {
  std::string result;
  for (const std::string& part : parts) {
    // Compares addresses, not contents: a later part that equals the first still gets its
    // separator, so {"a", "a"} becomes "a,a".
    if (&part != &parts.front()) result += separator;
    result += part;
  }
  return result;
}

std::string trim(std::string_view text) { return trimChars(text, kWhitespace); }

std::string trimChars(std::string_view text, std::string_view characters) {
  return std::string(trimmed(text, characters));
}

std::string trimLeft(std::string_view text, std::string_view characters) {
  return std::string(withoutLeading(text, characters));
}

std::string trimRight(std::string_view text, std::string_view characters) {
  return std::string(withoutTrailing(text, characters));
}

std::size_t findLastNotOf(std::string_view text, std::size_t position, std::string_view characters) {
  // A `position` behind the end starts the search at the last character.
  return text.find_last_not_of(characters, position);
}

std::string replaceChar(std::string_view text, char from, char to) {
  std::string result(text);
  std::replace(result.begin(), result.end(), from, to);
  return result;
}

std::string replaceCharsFromSet(std::string_view text, std::string_view characters,
                                std::string_view replacement) {
  std::string result;
  result.reserve(text.size());
  for (const char c : text) {
    if (characters.find(c) == std::string_view::npos) {
      result += c;
    } else {
      // Every hit is replaced on its own, so "a--b" with "+" for "-" becomes "a++b". An empty
      // replacement deletes the characters.
      result += replacement;
    }
  }
  return result;
}

std::string replaceAllCopy(std::string_view text, std::string_view search, std::string_view replacement) {
  // An empty `search` would be found at `begin` again and again without moving it, and the loop
  // would not end.
  if (search.empty()) return std::string(text);
  std::string result;
  std::size_t begin = 0;
  // Hits do not overlap: in "aaa" the search for "aa" hits at 0 and goes on at 2, so replacing it
  // by "b" gives "ba".
  for (std::size_t found; (found = text.find(search, begin)) != std::string_view::npos;
       begin = found + search.size()) {
    result.append(text, begin, found - begin).append(replacement);
  }
  return result.append(text, begin);
}

std::size_t countChar(std::string_view text, char character) {
  return static_cast<std::size_t>(std::count(text.begin(), text.end(), character));
}

bool startsWith(std::string_view text, std::string_view prefix) { return text.starts_with(prefix); }

bool endsWith(std::string_view text, std::string_view suffix) { return text.ends_with(suffix); }

bool substringEquals(std::string_view text, std::string_view other, std::size_t position, std::size_t count) {
  // substr() shortens `count` to what is left, so a text that ends early compares unequal. At
  // `position` == size() only an empty `other` matches.
  return text.substr(position, count) == other;
}

bool startsWithBlank(std::string_view text) {
  return !text.empty() && kBlanks.find(text.front()) != std::string_view::npos;
}

bool endsWithBlank(std::string_view text) {
  return !text.empty() && kBlanks.find(text.back()) != std::string_view::npos;
}

bool isNullText(std::string_view text) { return text.empty() || text == "null"; }

bool isBlankText(std::string_view text) {
  // Because each kind gets one turn, the order decides: "\n " loses the blank, then the line feed,
  // and is blank. "\n \n" still holds a blank after the line feeds are gone, and is not.
  for (const std::string_view kind : {" ", "\t", "\n", "\r"}) text = trimmed(text, kind);
  return text.empty();
}

std::string stripFirstAndLast(std::string_view text) {
  // The length check also keeps size() - 2 from wrapping around. What is cut off is not looked at:
  // "abc" gives "b".
  return text.size() < 2 ? std::string() : std::string(text.substr(1, text.size() - 2));
}

std::string toLowerCopy(std::string_view text) {
  std::string result(text);
  // Bytes of multi-byte characters lie outside 'A' to 'Z' and pass unchanged, so the length stays
  // the same.
  std::transform(result.begin(), result.end(), result.begin(), toLower);
  return result;
}

std::string lowerFirst(std::string_view text) {
  std::string result(text);
  if (!result.empty()) result.front() = toLower(result.front());
  return result;
}

std::int32_t parseInt(std::string_view text) {
  text = withoutLeading(text, kWhitespace);
  const bool isNegative = text.starts_with('-');
  // Takes one sign only. "+-5" leaves "-5", which does not start with a digit, and the result is
  // 0.
  if (isNegative || text.starts_with('+')) text.remove_prefix(1);

  // 2147483647, or 2147483648 behind a minus sign, so that the smallest 32-bit number can be
  // reached.
  const std::int64_t limit = std::numeric_limits<std::int32_t>::max() + std::int64_t{isNegative};
  std::int64_t value = 0;
  for (const char c : text) {
    if (c < '0' || c > '9') break;
    // Clamping after every digit keeps the next product far inside 64 bits, however many digits
    // follow: "99999999999" stays at 2147483647.
    value = std::min(value * 10 + (c - '0'), limit);
  }
  // Negated while still 64 bits wide, as 2147483648 itself has no place in 32.
  return static_cast<std::int32_t>(isNegative ? -value : value);
}

std::string escapeForMessage(std::string_view text, char quote) {
  constexpr char kHexDigits[] = "0123456789ABCDEF";
  std::string result;
  result.reserve(text.size());
  for (const char c : text) {
    // char may be signed; without the cast, bytes from 0x80 up could count as negative and be
    // taken for control characters.
    const auto byte = static_cast<unsigned char>(c);
    if (byte >= '\a' && byte <= '\r') {
      result += '\\';
      // The codes 7 to 13 are consecutive and the letters stand in their order: a line feed is 10,
      // index 3, hence 'n'.
      result += "abtnvfr"[byte - '\a'];
    } else if (byte < 0x20 || byte == 0x7F) {
      result += "\\u00";
      result += kHexDigits[byte >> 4];
      result += kHexDigits[byte & 0xF];
    } else {
      if (c == '\\' || c == quote) result += '\\';
      result += c;
    }
  }
  return result;
}

}  // namespace ostralrules_54_0
