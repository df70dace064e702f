/*
 * Completes dates whose parts are zeros or absent from the pattern, and turns them into moments,
 * sort values and ranges. A date's text and pattern are stored side by side and have to change in
 * step, because each part is found by splitting the one along the other. A date usually gets its
 * last separator and its year first, then month and day, and is parsed at the end. For ranges the
 * text is cut in two, the years are settled by a trial reading, and each half is then completed
 * with its own year.
 */
#include "rules/formats/partial_date.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include "rules/formats/date_pattern.h"
#include "rules/formats/date_pieces.h"

namespace ostralrules_54_0 {

namespace {

// 24 × 60 × 60 seconds of 1,000,000 microseconds each.
constexpr std::int64_t kMicrosecondsPerDay = 86'400'000'000;
constexpr std::int64_t kMicrosecondsPerMillisecond = 1'000;

// A leap year, so that an unknown year has a 29 February.
constexpr int kVergleichsjahr = 4000;

std::string_view unbekanntText(Datumsteil teil) { return teil == Datumsteil::jahr ? "0000" : "00"; }

// Empty when the pattern lacks the part and when the text does not match it.
std::string_view findTeil(std::string_view datum, std::string_view datumsformat, Datumsteil teil) {
  // The enumerator's value is its letter in the pattern and serves as the key. The result must
  // point into the text passed in, since setTeil computes a position from it.
  auto texts = splitDate(datum, datumsformat);
  return texts ? (*texts)[static_cast<char>(teil)] : std::string_view();
}

bool hasPart(std::string_view datumsformat, char letter) {
  return datumsformat.find(letter) != std::string_view::npos;
}

// Wants a month from 1 to 12; callers see to that. February gives 28 for 2023 and 29 for 2024.
int lastDayOfMonth(int month, int year) {
  const auto last = std::chrono::year(year) / month / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

// Of the month that the text names. A text that names none cannot be completed to a date, whatever the day.
std::string lastDayOfMonthText(std::string_view datum, std::string_view datumsformat) {
  // A negative part is one that the pattern lacks. Then January or 1970 stands in, so February
  // without a year has 28 days. For a month outside 1 to 12 the answer is 31.
  const DateParts parts = getDateParts(datum, datumsformat).value_or(DateParts());
  const int month = parts.month < 0 ? 1 : parts.month;
  const int year = parts.year < 0 ? 1970 : parts.year;
  return std::to_string(month >= 1 && month <= 12 ? lastDayOfMonth(month, year) : 31);
}

bool isAnfang(Ergaenzungsrichtung richtung) { return richtung == Ergaenzungsrichtung::anfang; }

// Whether the end comes first when both dates are read in the same year.
bool rangeWrapsYearEnd(const std::pair<std::string, std::string>& bereich, std::string_view datumsformat,
                       bool nullenOptional) {
  const auto read = [&](const std::string& text) {
    TeilbekanntesDatum datum(text, std::string(datumsformat));
    normalizeTeilbekanntesDatum(datum, datumsformat, nullenOptional, 2000);  // has a 29 February
    return parseDateStrict(datum);
  };
  const DateTime anfang = read(bereich.first);
  const DateTime ende = read(bereich.second);
  // 01.12. and 31.01. are both read in 2000, and the end comes first, so the range wraps. Equal
  // dates do not wrap, nor does a range with a date that cannot be read.
  return anfang.isSet() && ende.isSet() && ende < anfang;
}

}  // namespace

TeilbekanntesDatum::TeilbekanntesDatum(std::string datum, std::string datumsformat)
    : datum_(std::move(datum)), datumsformat_(std::move(datumsformat)) {}

bool TeilbekanntesDatum::matchesFormat() const { return splitDate(datum_, datumsformat_).has_value(); }

std::string TeilbekanntesDatum::getTeil(Datumsteil teil) const {
  return std::string(findTeil(datum_, datumsformat_, teil));
}

// False for a part that the pattern lacks, since its text is empty and not zeros. Such parts are
// the business of ergaenzeFehlendeTeile.
bool TeilbekanntesDatum::isTeilUnbekannt(Datumsteil teil) const {
  return findTeil(datum_, datumsformat_, teil) == unbekanntText(teil);
}

// Replaces the part in place, at the offset of its view within datum_. Does nothing when the
// pattern lacks the part or the text does not match.
void TeilbekanntesDatum::setTeil(Datumsteil teil, std::string_view text) {
  const std::string_view old = findTeil(datum_, datumsformat_, teil);
  if (!old.empty()) datum_.replace(old.data() - datum_.data(), old.size(), text);
}

std::vector<Datumsteil> TeilbekanntesDatum::ersetzeUnbekannteTeile() {
  std::vector<Datumsteil> ersetzt;
  for (const Datumsteil teil : {Datumsteil::tag, Datumsteil::monat, Datumsteil::jahr}) {
    if (!isTeilUnbekannt(teil)) continue;
    // 2000 is a leap year, so 29.02.0000 remains a date that exists.
    setTeil(teil, teil == Datumsteil::jahr ? "2000" : "01");
    ersetzt.push_back(teil);
  }
  return ersetzt;
}

// Expects the list that ersetzeUnbekannteTeile returned. Any other part named here would be
// overwritten with zeros.
void TeilbekanntesDatum::stelleUnbekannteTeileWiederHer(std::span<const Datumsteil> teile) {
  for (const Datumsteil teil : teile) setTeil(teil, unbekanntText(teil));
}

void TeilbekanntesDatum::ergaenzeUnbekannteTeile(Ergaenzungsrichtung richtung) {
  // The month goes first, because the last day depends on it: towards the end, 00.00.2023 becomes
  // 00.12.2023 and then 31.12.2023.
  if (isTeilUnbekannt(Datumsteil::monat)) setTeil(Datumsteil::monat, isAnfang(richtung) ? "01" : "12");
  if (isTeilUnbekannt(Datumsteil::tag)) {
    setTeil(Datumsteil::tag, isAnfang(richtung) ? "01" : lastDayOfMonthText(datum_, datumsformat_));
  }
}

void TeilbekanntesDatum::ergaenzeFehlendeTeile(Ergaenzungsrichtung richtung) {
  if (hasPart(datumsformat_, 'H')) return;
  // A copy, because the pattern from which it is taken is rewritten below.
  const std::string trenner(getDateSeparator(datumsformat_));
  const auto setInFront = [&](std::string_view pattern, std::string_view text) {
    datumsformat_ = std::string(pattern) + trenner + datumsformat_;
    datum_ = std::string(text) + trenner + datum_;
  };
  // Again month before day, as the last day is read from the text completed so far. Towards the
  // end, "02.2024" with "MM.yyyy" becomes "29.02.2024" with "dd.MM.yyyy". New parts always go in
  // front; their place does not matter as long as text and pattern agree.
  if (!hasPart(datumsformat_, 'M')) setInFront("MM", isAnfang(richtung) ? "01" : "12");
  if (!hasPart(datumsformat_, 'd')) {
    setInFront("dd", isAnfang(richtung) ? "01" : lastDayOfMonthText(datum_, datumsformat_));
  }
}

void TeilbekanntesDatum::ergaenzeJahr(std::uint32_t jahr) {
  if (hasPart(datumsformat_, 'y') || hasPart(datumsformat_, 'H')) return;
  const std::string trenner(getDateSeparator(datumsformat_));
  // Looks at the pattern only, so text and pattern must already agree on the last separator.
  // "31.12." with "dd.MM" would otherwise get a second one and no longer match.
  if (!datumsformat_.ends_with(trenner)) {
    datumsformat_ += trenner;
    datum_ += trenner;
  }
  datumsformat_ += "yyyy";
  datum_ += std::to_string(jahr);
}

void TeilbekanntesDatum::angleicheSchlusstrenner() {
  const std::string trenner(getDateSeparator(datumsformat_));
  const bool datumEndsWithIt = datum_.ends_with(trenner);
  const bool datumsformatEndsWithIt = datumsformat_.ends_with(trenner);
  if (datumEndsWithIt && !datumsformatEndsWithIt) datumsformat_ += trenner;
  if (!datumEndsWithIt && datumsformatEndsWithIt) datum_ += trenner;
}

DateTime TeilbekanntesDatum::getVergleichswert() const {
  const auto parts = getDateParts(datum_, datumsformat_);
  // A text that does not match makes parseDate throw. A pattern with a time is parsed as it
  // stands.
  if (!parts || hasPart(datumsformat_, 'H')) return parseDate(*this);

  const auto isOpen = [](int part) { return part <= 0; };  // unknown or not in the pattern
  const int year = isOpen(parts->year) ? kVergleichsjahr : parts->year;
  const int month = isOpen(parts->month) ? 12 : parts->month;
  // Capped at 12 only to look up the last day; the month itself goes on unchanged, even if it is
  // 13.
  const int day = isOpen(parts->day) ? lastDayOfMonth(std::min(month, 12), year) : parts->day;
  const DateTime midnight = DateTime::of({.year = year, .month = month, .day = day});

  const int open = isOpen(parts->year) + isOpen(parts->month) + isOpen(parts->day);
  if (open == 0) return midnight;
  // Vague dates fall into the last milliseconds of their last day, 3 before its end for one open
  // part, 2 for two, 1 for three. So 31.12.2023 (midnight) sorts before 00.12.2023 (23:59:59.997),
  // and that before 00.00.2023 (23:59:59.998).
  return DateTime::fromMicroseconds(midnight.microseconds() + kMicrosecondsPerDay -
                                    (4 - open) * kMicrosecondsPerMillisecond);
}

void normalizeTeilbekanntesDatum(TeilbekanntesDatum& datum, std::string_view datumsformat,
                                 bool nullenOptional, std::uint32_t jahr) {
  // Must come before the year is added, as ergaenzeJahr relies on equal endings.
  if (nullenOptional) datum.angleicheSchlusstrenner();
  if (hasDayMonthWithoutYear(datumsformat)) datum.ergaenzeJahr(jahr);
}

DateTime parseDate(const TeilbekanntesDatum& datum) {
  const DateTime moment = parseDateStrict(datum);
  if (!moment.isSet()) {
    throw std::out_of_range("'" + datum.text() + "' ist kein Datum der Form '" + datum.datumsformat() + "'.");
  }
  return moment;
}

DateTime parseDateStrict(const TeilbekanntesDatum& datum) {
  const auto parts = getDateParts(datum.text(), datum.datumsformat());
  return parts ? dateFromParts(*parts) : DateTime();
}

DateTime parseDateWithYear(TeilbekanntesDatum datum, std::uint32_t jahr) {
  datum.ergaenzeJahr(jahr);
  return parseDateStrict(datum);
}

DateTime parseDateCompleted(TeilbekanntesDatum datum, Ergaenzungsrichtung richtung, std::uint32_t jahr) {
  const auto parts = getDateParts(datum.text(), datum.datumsformat());
  // Zeros and absent parts both fail this test and lead to the completion below.
  const bool isComplete = parts && parts->day > 0 && parts->month > 0 && parts->year > 0;
  if (isComplete) return dateFromParts(*parts);
  // The year comes first, since it decides the last day of February: 00.02 completed towards the
  // end gives 29 for 2024, but would give 28 without a year.
  datum.ergaenzeJahr(jahr);
  datum.ergaenzeUnbekannteTeile(richtung);
  datum.ergaenzeFehlendeTeile(richtung);
  return parseDateStrict(datum);
}

std::pair<std::string, std::string> splitDateRange(std::string_view bereich, std::string_view trenner) {
  // Cuts at the first occurrence, so the separator must not appear within the dates. Without one,
  // "01123101" is cut after 4 of its 8 characters.
  const std::size_t position = trenner.empty() ? bereich.size() / 2 : bereich.find(trenner);
  if (position == std::string_view::npos) return {std::string(bereich), std::string(bereich)};
  return {std::string(bereich.substr(0, position)), std::string(bereich.substr(position + trenner.size()))};
}

std::pair<std::uint32_t, std::uint32_t> rangeYears(const std::pair<std::string, std::string>& bereich,
                                                   std::string_view datumsformat,
                                                   Jahresueberlauf jahresueberlauf, bool nullenOptional,
                                                   std::uint32_t jahr) {
  // Without a rule for the turn of the year both dates get the same year, and 01.12.-31.01.
  // becomes a range whose end precedes its start.
  if (jahresueberlauf == Jahresueberlauf::keiner ||
      !rangeWrapsYearEnd(bereich, datumsformat, nullenOptional)) {
    return {jahr, jahr};
  }
  // For 2023, 01.12.-31.01. gets 2023 and 2024 here, and 2022 and 2023 by the last line.
  if (jahresueberlauf == Jahresueberlauf::endeImFolgejahr) return {jahr, jahr + 1};
  return {jahr - 1, jahr};
}

// Returns texts with their patterns, not moments, so callers still have to parse them. The
// computed years are used only where the pattern names day and month alone.
std::pair<TeilbekanntesDatum, TeilbekanntesDatum> parseDateRange(std::string_view bereich,
                                                                 const DatumBereichFormatRecord& format,
                                                                 bool nullenOptional, std::uint32_t jahr) {
  const auto texte = splitDateRange(bereich, format.trenner);
  const auto jahre = rangeYears(texte, format.datumsformat, format.jahresueberlauf, nullenOptional, jahr);
  const auto read = [&](const std::string& text, std::uint32_t jahrDesDatums) {
    TeilbekanntesDatum datum(text, std::string(format.datumsformat));
    normalizeTeilbekanntesDatum(datum, format.datumsformat, nullenOptional, jahrDesDatums);
    return datum;
  };
  return {read(texte.first, jahre.first), read(texte.second, jahre.second)};
}

DatumBereich::DatumBereich(const DateTime& anfang, const DateTime& ende) : anfang_(anfang), ende_(ende) {
  // Only missing moments are refused. A start after the end is accepted and shows in isValid.
  if (!anfang.isSet() || !ende.isSet()) {
    throw std::runtime_error(
        "Der Konstruktor DatumBereich darf nicht mit einem invaliden Datum aufgerufen werden.");
  }
}

bool dateRangesOverlap(const DatumBereich& a, const DatumBereich& b) {
  // Ranges that share a single moment overlap, as both ends belong to them.
  return a.isValid() && b.isValid() && a.ende() >= b.anfang() && b.ende() >= a.anfang();
}

// False for an empty list.
bool dateRangeOverlapsAny(const DatumBereich& bereich, std::span<const DatumBereich> bereiche) {
  return std::any_of(bereiche.begin(), bereiche.end(),
                     [&](const DatumBereich& other) { return dateRangesOverlap(bereich, other); });
}

}  // namespace ostralrules_54_0
