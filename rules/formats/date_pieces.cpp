/*
 * Cuts a pattern and a text written in it into pieces, from left to right and without ever going
 * back. splitDate takes a piece off the pattern, then the characters that fit it off the text, and
 * gives up at the first piece that finds none. What it returns are views into the caller's text,
 * which must outlive them.
 */
#include "rules/formats/date_pieces.h"

#include <algorithm>

#include "rules/verifiers/digits.h"

namespace ostralrules_54_0 {

namespace {

struct PartForm {
  std::string_view pattern;
  DatePiece piece;
};

// The first form that fits wins: with "d" in front, "dd" would be read as two days of one digit
// each.
constexpr PartForm kPartForms[] = {
    // The longer form of a part stands before the shorter one.
    {"dd", {'d', 0, 2, 2, '3'}}, {"d", {'d', 0, 1, 2, '3'}},    {"MM", {'M', 0, 2, 2, '1'}},
    {"M", {'M', 0, 1, 2, '1'}},  {"yyyy", {'y', 0, 4, 4, '9'}}, {"HH", {'H', 0, 2, 2, '2'}},
    {"mm", {'m', 0, 2, 2, '5'}}, {"ss", {'s', 0, 2, 2, '5'}},
};

constexpr std::string_view kQuotedT = "'T'";

// How many characters at the start of the text are the part's; 0 when it does not stand there.
std::size_t partLength(const DatePiece& part, std::string_view text) {
  const std::size_t most = std::min(part.maxDigits, text.size());
  std::size_t digits = 0;
  while (digits < most && isDigit(text[digits])) ++digits;
  // The first digit decides how far a part without leading zeros reaches. In "dMyyyy" the text
  // 5122023 gives day 5, because 51 starts above 3, then month 12 and year 2023. For "dd" the same
  // 51 is a mismatch, while 39 passes here and is left to the calendar.
  if (digits == part.maxDigits && text.front() <= part.highestFirstDigit) return digits;
  return part.minDigits == 1 && digits > 0 ? 1 : 0;
}

}  // namespace

DatePiece takeDatePiece(std::string_view& datumsformat) {
  const char first = datumsformat.front();
  for (const PartForm& form : kPartForms) {
    if (form.pattern.front() == first && datumsformat.starts_with(form.pattern)) {
      datumsformat.remove_prefix(form.pattern.size());
      return form.piece;
    }
  }
  // Letters that fit no form, such as a single "H" or "y", also end up here and stand for
  // themselves.
  const bool isQuotedT = datumsformat.starts_with(kQuotedT);
  const char separator = isQuotedT ? 'T' : datumsformat.front();
  datumsformat.remove_prefix(isQuotedT ? kQuotedT.size() : 1);
  return {0, separator, 0, 0, 0};
}

std::string_view& DatePartTexts::operator[](char letter) {
  switch (letter) {
    case 'd':
      return day;
    case 'M':
      return month;
    case 'y':
      return year;
    case 'H':
      return hour;
    case 'm':
      return minute;
    default:
      return second;
  }
}

std::optional<DatePartTexts> splitDate(std::string_view datum, std::string_view datumsformat) {
  DatePartTexts texts;
  while (!datumsformat.empty()) {
    const DatePiece piece = takeDatePiece(datumsformat);
    std::size_t length = 0;
    if (piece.letter != 0) {
      length = partLength(piece, datum);
      texts[piece.letter] = datum.substr(0, length);
    } else if (datum.starts_with(piece.separator)) {
      length = 1;
    }
    // Both parts and separators must take at least one character, so 0 can serve as the sign of a
    // mismatch for either.
    if (length == 0) return std::nullopt;
    datum.remove_prefix(length);
  }
  // Characters left over after the last piece are a mismatch too, as in 01.01.2023x for
  // "dd.MM.yyyy".
  if (!datum.empty()) return std::nullopt;
  return texts;
}

}  // namespace ostralrules_54_0
