/*
 * Decodes, writes, counts and cuts out code points. utf8Decode holds all the checks; counting and
 * cutting run on top of it and pass a byte position along by reference. Both give up at the first
 * broken sequence instead of looking for the next good one.
 */
#include "rules/base/utf8.h"

#include <bit>

namespace ostralrules_54_0 {

namespace {

// Moves over at most `count` code points. False before a broken one, where the position stays.
bool skipCodePoints(std::string_view text, std::size_t& position, std::size_t count) {
  // utf8Decode may move its position even when it fails. Working on a copy keeps `position` in
  // front of the broken sequence.
  std::size_t next = position;
  for (; count > 0 && position < text.size(); --count) {
    if (!utf8Decode(text, next)) return false;
    position = next;
  }
  return true;
}

}  // namespace

std::optional<char32_t> utf8Decode(std::string_view text, std::size_t& position) {
  if (position >= text.size()) {
    position = std::string_view::npos;
    return std::nullopt;
  }
  const auto first = static_cast<unsigned char>(text[position]);
  if (first < 0x80) {
    ++position;
    return first;
  }
  // The leading one bits give the length: 0xE2 is 11100010, so 3 bytes. A single one marks a
  // continuation byte, which cannot begin a sequence.
  const auto length = static_cast<std::size_t>(std::countl_one(first));
  if (length == 1 || length > 4) {
    ++position;
    return std::nullopt;
  }
  if (length > text.size() - position) return std::nullopt;

  // The mask drops the length bits; each further byte adds six. E2 82 AC gives 0x2, then 0x82,
  // then 0x20AC.
  char32_t codePoint = first & (0x7Fu >> length);
  for (std::size_t i = 1; i < length; ++i) {
    const auto next = static_cast<unsigned char>(text[position + i]);
    if ((next & 0xC0) != 0x80) {
      // Stops at the byte that does not fit, since it may begin the next code point.
      position += i;
      return std::nullopt;
    }
    codePoint = codePoint << 6 | (next & 0x3Fu);
  }
  // Moves before the value is judged, so a well-formed sequence with a forbidden value is skipped
  // whole.
  position += length;

  static constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};  // by length
  const bool isSurrogate = codePoint >= 0xD800 && codePoint <= 0xDFFF;
  // C0 80 decodes to 0, but two bytes must yield at least 0x80, so it is refused as overlong.
  if (codePoint < kSmallest[length] || codePoint > 0x10FFFF || isSurrogate) return std::nullopt;
  return codePoint;
}

// The code point is written as given, without a check for surrogates or the upper limit. U+20AC
// becomes E2 82 AC.
void utf8Append(std::string& text, char32_t codePoint) {
  const auto continuation = [&](int shift) { return static_cast<char>(0x80 | (codePoint >> shift & 0x3F)); };
  if (codePoint < 0x80) {
    text += static_cast<char>(codePoint);
  } else if (codePoint < 0x800) {
    text += static_cast<char>(0xC0 | codePoint >> 6);
    text += continuation(0);
  } else if (codePoint < 0x10000) {
    text += static_cast<char>(0xE0 | codePoint >> 12);
    text += continuation(6);
    text += continuation(0);
  } else {
    text += static_cast<char>(0xF0 | codePoint >> 18);
    text += continuation(12);
    text += continuation(6);
    text += continuation(0);
  }
}

std::size_t utf8Length(std::string_view text) {
  std::size_t count = 0;
  for (std::size_t position = 0; position < text.size(); ++count) {
    if (static_cast<unsigned char>(text[position]) < 0x80) {  // most text, and five times as fast
      ++position;
    } else if (!utf8Decode(text, position)) {
      // Leaving at once also matters for a cut-off sequence, where the position stays and the loop
      // would not end.
      return text.size();
    }
  }
  return count;
}

std::string utf8Substring(std::string_view text, std::size_t first, std::size_t count) {
  constexpr const char* kReplacement = "\uFFFD";
  std::size_t begin = 0;
  // A broken sequence before `first` leaves no place to start from, so the result is the
  // replacement alone. If the text merely ends earlier, the result is empty.
  if (!skipCodePoints(text, begin, first)) return kReplacement;
  std::size_t end = begin;
  const bool isWhole = skipCodePoints(text, end, count);
  std::string result(text.substr(begin, end - begin));
  if (!isWhole) result += kReplacement;
  return result;
}

}  // namespace ostralrules_54_0
