/*
 * Rewrites dates and date ranges between their stored pattern and the one that the display
 * settings ask for. The constructor checks the settings and how they go together, and the other
 * operations rely on that. Each conversion derives the display pattern from the stored one and
 * hands both to one helper, which parses with the source pattern and formats with the target
 * pattern; the direction is just the order of the two. Ranges are split, converted end by end and
 * joined again. The length limits are computed from the same derived pattern, so they follow the
 * settings too.
 */
#include "rules/formats/date_display.h"

#include <algorithm>
#include <array>
#include <vector>

#include "rules/base/text.h"
#include "rules/formats/date_pattern.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/partial_date.h"

namespace ostralrules_54_0 {

namespace {

using Ungueltig = UngueltigeDarstellungsInformationException;

// All six orders of year (J), month (M) and day (T).
constexpr std::array<std::string_view, 6> kReihenfolgen = {"JMT", "JTM", "MTJ", "MJT", "TMJ", "TJM"};

bool contains(std::string_view text, std::string_view part) {
  return text.find(part) != std::string_view::npos;
}

// The order in the letters of date patterns.
std::string readReihenfolge(std::string reihenfolge) {
  if (std::find(kReihenfolgen.begin(), kReihenfolgen.end(), reihenfolge) == kReihenfolgen.end()) {
    throw Ungueltig("Ungueltige Reihenfolge '" + reihenfolge + "' fuer Datumsbestandteile.");
  }
  // M stands for the month in both notations, so only two letters change: "TMJ" becomes "dMy".
  std::replace(reihenfolge.begin(), reihenfolge.end(), 'J', 'y');
  std::replace(reihenfolge.begin(), reihenfolge.end(), 'T', 'd');
  return reihenfolge;
}

// Reads `wert` by the pattern `from` and writes it by `to`. `jahr` matters only when `from` has
// day and month but no year; the parser then still gets a full date.
std::string rewrite(const std::string& wert, std::string_view from, std::string_view to, bool teilbekannt,
                    std::uint32_t jahr) {
  TeilbekanntesDatum datum(wert, std::string(from));
  datum.angleicheSchlusstrenner();
  if (hasDayMonthWithoutYear(from)) datum.ergaenzeJahr(jahr);
  // Zeros are no calendar date, so unknown parts get substitutes before parsing and are put back
  // after formatting. From "ddMMyyyy" to "dd.MM.yyyy", "00052020" thus ends as "00.05.2020". The
  // list stays empty for dates that must be complete.
  const std::vector<Datumsteil> unbekannt =
      teilbekannt ? datum.ersetzeUnbekannteTeile() : std::vector<Datumsteil>();
  TeilbekanntesDatum ergebnis(formatDate(parseDate(datum), to), std::string(to));
  ergebnis.stelleUnbekannteTeileWiederHer(unbekannt);
  return ergebnis.text();
}

std::int32_t lengthWithoutQuotes(std::string_view datumsformat) {
  return static_cast<std::int32_t>(datumsformat.size() - countChar(datumsformat, '\''));
}

}  // namespace

// Throws on the first setting that breaks a rule. When it returns normally, order and both
// separators were given together or not at all, which isNullenOptional relies on.
DatumDarstellung::DatumDarstellung(std::uint32_t jahr, const DarstellungsInformation& information)
    : unveraendert_(information.isEmpty()), nullenOptional_(false), jahr_(jahr) {
  if (unveraendert_) return;

  // A missing setting reads as the text "null". An empty string therefore counts as given.
  const auto isGiven = [](const std::string& wert) { return wert != "null"; };
  const std::string& datumTrenner = information.getWert(KEY_DatumTrenner);
  const std::string& bereichTrenner = information.getWert(KEY_DatumBereichTrenner);
  const std::string& reihenfolge = information.getWert(KEY_DatumReihenfolge);
  const std::string& nullenOptional = information.getWert(KEY_DatumNullenOptional);

  if (isGiven(reihenfolge)) reihenfolge_ = readReihenfolge(reihenfolge);
  if (isGiven(nullenOptional) && nullenOptional != "j" && nullenOptional != "n") {
    throw Ungueltig("Schluessel 'DatumNullenOptional' hat unzulaessigen Wert '" + nullenOptional + "'");
  }
  nullenOptional_ = nullenOptional == "j";
  if (isGiven(datumTrenner)) {
    // An empty separator passes these checks: with the order "TMJ" it gives "ddMMyyyy".
    if (datumTrenner == " ") throw Ungueltig("Datumstrenner darf nicht das Leerzeichen sein");
    if (datumTrenner.size() > 1) {
      throw Ungueltig("Datumstrenner darf nur ein Zeichen umfassen ('" + datumTrenner + "')");
    }
    datumTrenner_ = datumTrenner;
  }
  if (isGiven(bereichTrenner)) {
    if (bereichTrenner.size() != 1) throw Ungueltig("DatumsBereichtrenner darf nur ein Zeichen umfassen");
    bereichTrenner_ = bereichTrenner;
  }
  // Two comparisons with the same setting are enough to show that all three are given or all three
  // are missing.
  if (isGiven(datumTrenner) != isGiven(bereichTrenner) || isGiven(datumTrenner) != isGiven(reihenfolge)) {
    throw Ungueltig(
        "Wenn fuer einen der Schluessel 'DatumTrenner', 'DatumBereichTrenner' oder 'DatumReihenfolge' ein "
        "Wert spezifiziert wird, muss fuer die anderen Schluessel auch ein Wert spezifiziert werden.");
  }
  // Without a separator, days and months of one digit would be ambiguous: "111" could be 1
  // November or 11 January.
  if (nullenOptional_ && datumTrenner_.empty()) {
    throw Ungueltig("DatumNullenOptional gewaehlt, aber keinen DatumTrenner spezifiziert.");
  }
  // Equal separators would leave no way to tell where the first date of a range ends. The test for
  // a given value is needed because two missing separators are both empty, and so equal.
  if (isGiven(datumTrenner) && datumTrenner_ == bereichTrenner_) {
    throw Ungueltig("DatumTrenner und DatumBereichTrenner muessen verschieden sein.");
  }
}

std::string DatumDarstellung::getDatumsformatDarstellung(std::string_view datumsformat) const {
  // Patterns with a time of day keep their stored form, as do all patterns when no order is set.
  if (reihenfolge_.empty() || contains(datumsformat, "HH")) return std::string(datumsformat);
  std::string darstellung;
  for (const char letter : reihenfolge_) {
    // Parts that the stored pattern lacks are left out, and their separator with them. With "dMy"
    // and ".", "MMdd" becomes "dd.MM", or "d.M" if zeros are optional. A year is shown with four
    // digits.
    if (!contains(datumsformat, {&letter, 1})) continue;
    if (!darstellung.empty()) darstellung += datumTrenner_;
    darstellung.append(letter == 'y' ? 4 : nullenOptional_ ? 1 : 2, letter);
  }
  return darstellung;
}

std::string DatumDarstellung::getDatumBereichTrenner(std::string_view trenner) const {
  return bereichTrenner_.empty() ? std::string(trenner) : bereichTrenner_;
}

// The last two tests together hold exactly for the orders with the day before the month: dMy, dyM
// and ydM. front() and back() need a non-empty order; the separator "." guarantees it, since the
// constructor accepts separators only along with an order.
bool DatumDarstellung::isNullenOptional(std::string_view datumsformat) const {
  return datumTrenner_ == "." && hasDayMonthWithoutYear(datumsformat) &&
         (reihenfolge_.front() == 'd' || reihenfolge_.back() == 'M');
}

std::string DatumDarstellung::convertDatumToDisplay(const std::string& wert, std::string_view datumsformat,
                                                    bool teilbekannt) const {
  if (unveraendert_) return wert;
  return rewrite(wert, datumsformat, getDatumsformatDarstellung(datumsformat), teilbekannt, jahr_);
}

std::string DatumDarstellung::convertDatumFromDisplay(const std::string& wert, std::string_view datumsformat,
                                                      bool teilbekannt) const {
  if (unveraendert_) return wert;
  return rewrite(wert, getDatumsformatDarstellung(datumsformat), datumsformat, teilbekannt, jahr_);
}

std::string DatumDarstellung::convertDatumBereichToDisplay(const std::string& wert,
                                                           const DatumBereichFormatRecord& format) const {
  if (unveraendert_) return wert;
  const std::string darstellung = getDatumsformatDarstellung(format.datumsformat);
  const auto bereich = splitDateRange(wert, format.trenner);
  // Each end gets a year of its own, because a range without years may run past the end of a year.
  const auto jahre = rangeYears(bereich, format.datumsformat, format.jahresueberlauf,
                                isNullenOptional(format.datumsformat), jahr_);
  return rewrite(bereich.first, format.datumsformat, darstellung, false, jahre.first) +
         getDatumBereichTrenner(format.trenner) +
         rewrite(bereich.second, format.datumsformat, darstellung, false, jahre.second);
}

std::string DatumDarstellung::convertDatumBereichFromDisplay(const std::string& wert,
                                                             const DatumBereichFormatRecord& format) const {
  if (unveraendert_) return wert;
  const std::string darstellung = getDatumsformatDarstellung(format.datumsformat);
  // Here the input is in display form, so the split uses the display separator and the years are
  // read with the display pattern. The way to the display uses the stored ones for both.
  const auto bereich = splitDateRange(wert, getDatumBereichTrenner(format.trenner));
  const auto jahre =
      rangeYears(bereich, darstellung, format.jahresueberlauf, isNullenOptional(format.datumsformat), jahr_);
  return rewrite(bereich.first, darstellung, format.datumsformat, false, jahre.first)
      .append(format.trenner)
      .append(rewrite(bereich.second, darstellung, format.datumsformat, false, jahre.second));
}

std::int32_t DatumDarstellung::getMinLaengeDatum(std::string_view datumsformat) const {
  return lengthWithoutQuotes(getDatumsformatDarstellung(datumsformat));
}

// A single letter d or M may still stand for two digits, so each adds one. "d.M.yyyy" has a
// minimum of 8 and a maximum of 10; "d.M" has 3 and, with the last separator of "31.12.", 6.
std::int32_t DatumDarstellung::getMaxLaengeDatum(std::string_view datumsformat) const {
  const std::string darstellung = getDatumsformatDarstellung(datumsformat);
  // Day and month with their zeros, and a last separator.
  const std::int32_t day = countChar(darstellung, 'd') == 1;
  const std::int32_t month = countChar(darstellung, 'M') == 1;
  return lengthWithoutQuotes(darstellung) + day + month + isNullenOptional(datumsformat);
}

std::int32_t DatumDarstellung::getMinLaengeDatumBereich(const DatumBereichFormatRecord& format) const {
  return 2 * getMinLaengeDatum(format.datumsformat) +
         static_cast<std::int32_t>(getDatumBereichTrenner(format.trenner).size());
}

// Both ends may have their last separator: "31.12.-31.12." gives 2 * 6 + 1 = 13.
std::int32_t DatumDarstellung::getMaxLaengeDatumBereich(const DatumBereichFormatRecord& format) const {
  return 2 * getMaxLaengeDatum(format.datumsformat) +
         static_cast<std::int32_t>(getDatumBereichTrenner(format.trenner).size());
}

}  // namespace ostralrules_54_0
