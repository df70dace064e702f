// How dates are shown: in which order, with which separator, with or without leading zeros.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

class DarstellungsInformation;

// The date part of the display settings. Date patterns given to its operations are those of the stored form.
// With no setting at all dates keep their stored form unread; otherwise conversions throw std::out_of_range
// for a value that does not fit its pattern.
class DatumDarstellung {
 public:
  // `jahr` is taken for dates that name no year. Throws UngueltigeDarstellungsInformationException for values
  // that are not allowed or do not go together.
  DatumDarstellung(std::uint32_t jahr, const DarstellungsInformation& information);

  std::string getDatumsformatDarstellung(std::string_view datumsformat) const;
  std::string getDatumBereichTrenner(std::string_view trenner) const;
  // Whether users may end a date of day and month with the separator ("31.12."), as German usage has it.
  bool isNullenOptional(std::string_view datumsformat) const;

  // `teilbekannt`: parts of the date may be zeros, and stay so.
  std::string convertDatumToDisplay(const std::string& wert, std::string_view datumsformat,
                                    bool teilbekannt) const;
  std::string convertDatumFromDisplay(const std::string& wert, std::string_view datumsformat,
                                      bool teilbekannt) const;
  std::string convertDatumBereichToDisplay(const std::string& wert,
                                           const DatumBereichFormatRecord& format) const;
  std::string convertDatumBereichFromDisplay(const std::string& wert,
                                             const DatumBereichFormatRecord& format) const;

  // Shortest and longest display text.
  std::int32_t getMinLaengeDatum(std::string_view datumsformat) const;
  std::int32_t getMaxLaengeDatum(std::string_view datumsformat) const;
  std::int32_t getMinLaengeDatumBereich(const DatumBereichFormatRecord& format) const;
  std::int32_t getMaxLaengeDatumBereich(const DatumBereichFormatRecord& format) const;

 private:
  bool unveraendert_;  // no setting at all
  // Letters of date patterns: "dMy". Empty when neither order nor separators were given.
  std::string reihenfolge_;
  std::string datumTrenner_;
  std::string bereichTrenner_;
  bool nullenOptional_;
  std::uint32_t jahr_;
};

}  // namespace ostralrules_54_0
