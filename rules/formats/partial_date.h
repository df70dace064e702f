// Dates of which only some parts are known, and ranges of dates.
//
// A part that is not known is written as zeros ("00.05.2023"), or the date's pattern lacks it ("yyyy-MM").
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/base/date_time.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

enum class Datumsteil : char { jahr = 'y', monat = 'M', tag = 'd' };  // its letter in date patterns

enum class Ergaenzungsrichtung {
  anfang,  // the first day of the month, the first month
  ende,    // the last ones
};

// A date text with the pattern in which it is written. Operations on parts want a text that matches the
// pattern.
class TeilbekanntesDatum {
 public:
  TeilbekanntesDatum(std::string datum, std::string datumsformat);

  const std::string& text() const { return datum_; }
  const std::string& datumsformat() const { return datumsformat_; }
  bool matchesFormat() const;

  std::string getTeil(Datumsteil teil) const;   // empty when the pattern lacks it
  bool isTeilUnbekannt(Datumsteil teil) const;  // given as zeros
  bool isJahrUnbekannt() const { return isTeilUnbekannt(Datumsteil::jahr); }
  void setTeil(Datumsteil teil, std::string_view text);

  // Puts a date in place of the zeros, so that the text can be parsed, and names the parts; the second writes
  // the zeros back.
  std::vector<Datumsteil> ersetzeUnbekannteTeile();
  void stelleUnbekannteTeileWiederHer(std::span<const Datumsteil> teile);

  // Day and month, where they are zeros and where the pattern lacks them. An unknown year stays unknown.
  void ergaenzeUnbekannteTeile(Ergaenzungsrichtung richtung);
  void ergaenzeFehlendeTeile(Ergaenzungsrichtung richtung);
  // A pattern that has neither year nor time gets the year.
  void ergaenzeJahr(std::uint32_t jahr);
  // A trailing separator that only the text or only the pattern has is added to the other ("31.12." and
  // "dd.MM").
  void angleicheSchlusstrenner();

  // By which partly known dates are ordered: the end of the period that they stand for, the vaguer one later.
  // Throws std::out_of_range for a date that does not exist.
  DateTime getVergleichswert() const;

 private:
  std::string datum_;
  std::string datumsformat_;
};

// Makes a date as it was entered complete enough to be parsed: with the year of the data where the field's
// pattern names day and month only, and with its last separator where leading zeros may be left out.
void normalizeTeilbekanntesDatum(TeilbekanntesDatum& datum, std::string_view datumsformat,
                                 bool nullenOptional, std::uint32_t jahr);

// The moment that the date names; throws std::out_of_range when the text does not match its pattern or names
// one that does not exist.
DateTime parseDate(const TeilbekanntesDatum& datum);
// The same without exception: no moment. The second adds the year when the pattern lacks it, the third
// completes all that is missing or unknown, too.
DateTime parseDateStrict(const TeilbekanntesDatum& datum);
DateTime parseDateWithYear(TeilbekanntesDatum datum, std::uint32_t jahr);
DateTime parseDateCompleted(TeilbekanntesDatum datum, Ergaenzungsrichtung richtung, std::uint32_t jahr);

// Start and end. Both are the whole text when the separator does not occur; an empty separator cuts in the
// middle.
std::pair<std::string, std::string> splitDateRange(std::string_view bereich, std::string_view trenner);

// The years of start and end for dates that name none.
std::pair<std::uint32_t, std::uint32_t> rangeYears(const std::pair<std::string, std::string>& bereich,
                                                   std::string_view datumsformat,
                                                   Jahresueberlauf jahresueberlauf, bool nullenOptional,
                                                   std::uint32_t jahr);

// Start and end, normalised with their years.
std::pair<TeilbekanntesDatum, TeilbekanntesDatum> parseDateRange(std::string_view bereich,
                                                                 const DatumBereichFormatRecord& format,
                                                                 bool nullenOptional, std::uint32_t jahr);

// Two moments, both of which belong to the range.
class DatumBereich {
 public:
  // Throws std::runtime_error when a moment is missing.
  DatumBereich(const DateTime& anfang, const DateTime& ende);

  const DateTime& anfang() const { return anfang_; }
  const DateTime& ende() const { return ende_; }
  bool isValid() const { return anfang_ <= ende_; }

 private:
  DateTime anfang_;
  DateTime ende_;
};

// A range that is not valid overlaps nothing.
bool dateRangesOverlap(const DatumBereich& a, const DatumBereich& b);
bool dateRangeOverlapsAny(const DatumBereich& bereich, std::span<const DatumBereich> bereiche);

}  // namespace ostralrules_54_0
