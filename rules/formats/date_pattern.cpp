/*
 * Turns dates into numbers and back along a pattern. Reading goes in two steps, from text to parts
 * with getDateParts and from parts to a moment with dateFromParts, so a text of the wrong shape
 * can be told from a day that the calendar lacks. Writing takes the pattern apart with
 * takeDatePiece, the function that splitDate uses for reading, so both directions understand a
 * pattern alike.
 */
#include "rules/formats/date_pattern.h"

#include "rules/formats/date_pieces.h"
#include "rules/verifiers/digits.h"

namespace ostralrules_54_0 {

namespace {

// An empty text means that the pattern lacks the part, since splitDate refuses a part that is
// there but has no digits.
int partNumber(std::string_view digits) { return digits.empty() ? -1 : static_cast<int>(toNumber(digits)); }

int partOr(int part, int fallback) { return part < 0 ? fallback : part; }

int getPart(char letter, const CalendarDate& date, const TimeOfDay& time) {
  switch (letter) {
    case 'd':
      return date.day;
    case 'M':
      return date.month;
    case 'y':
      return date.year;
    case 'H':
      return time.hour;
    case 'm':
      return time.minute;
    default:
      return time.second;
  }
}

bool contains(std::string_view text, char character) {
  return text.find(character) != std::string_view::npos;
}

}  // namespace

std::optional<DateParts> getDateParts(std::string_view datum, std::string_view datumsformat) {
  const auto texts = splitDate(datum, datumsformat);
  if (!texts) return std::nullopt;
  return DateParts{.day = partNumber(texts->day),
                   .month = partNumber(texts->month),
                   .year = partNumber(texts->year),
                   .hour = partNumber(texts->hour),
                   .minute = partNumber(texts->minute),
                   .second = partNumber(texts->second)};
}

// The filled-in year matters for patterns without one: 29.02. is looked up in 1970, which is no
// leap year, and so gives no moment.
DateTime dateFromParts(const DateParts& parts) {
  return combineDateAndTime(
      dateFromDayMonthYear(partOr(parts.day, 1), partOr(parts.month, 1), partOr(parts.year, 1970)),
      timeFromHourMinuteSecond(partOr(parts.hour, 0), partOr(parts.minute, 0), partOr(parts.second, 0)));
}

std::string formatDate(const DateTime& moment, std::string_view datumsformat) {
  const CalendarDate date = moment.date();
  const TimeOfDay time = moment.timeOfDay();
  std::string text;
  while (!datumsformat.empty()) {
    const DatePiece piece = takeDatePiece(datumsformat);
    if (piece.letter == 0) {
      text += piece.separator;
      continue;
    }
    const int number = getPart(piece.letter, date, time);
    // One zero is enough for each part: 7 becomes 07, and years have four digits from 1400 on.
    if (number < 10) text += '0';
    text += std::to_string(number);
  }
  return text;
}

std::string_view getDateSeparator(std::string_view datumsformat) {
  // For "dd.MM.yyyy" the position is 2 and the answer ".". The answer is a view into the pattern,
  // which must outlive it.
  const std::size_t position = datumsformat.find_first_not_of("dMy");
  return position == std::string_view::npos ? std::string_view() : datumsformat.substr(position, 1);
}

bool hasDayMonthWithoutYear(std::string_view datumsformat) {
  return !contains(datumsformat, 'y') && contains(datumsformat, 'd') && contains(datumsformat, 'M');
}

}  // namespace ostralrules_54_0
