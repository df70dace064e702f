/*
 * Checks, converts and orders the values of date fields and date range fields. Validation works on
 * the display form: it derives the display pattern, prepares the text, parses it strictly and only
 * then applies the limits for early dates. When parsing fails, the parts of the date are read once
 * more to choose the most specific error, and the message receives them as placeholders.
 * Conversion is left to DatumDarstellung. Comparison and the published properties use the stored
 * pattern instead.
 */
#include "rules/formats/date_format.h"

#include <stdexcept>
#include <utility>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/text.h"
#include "rules/base/validation_logger.h"
#include "rules/formats/date_pattern.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/formal_error.h"
#include "rules/formats/partial_date.h"
#include "rules/verifiers/error_keys.h"

namespace ostralrules_54_0 {

namespace {

using Fehler = RuntimeFormalErrorEnum;

// Stands for every older date, as messages tell users.
constexpr CalendarDate kFruehestesDatum{.year = 1583, .month = 10, .day = 16};
// Applies only to formats whose record sets zusatzPruefung; the limit of 1583 holds for the others
// as well.
constexpr int kFruehestesJahrZusatzPruefung = 1900;

// KEY_Format: "TT.MM.JJJJ".
std::string formatProperty(std::string_view datumsformat) {
  // M is the same in both notations and stays.
  return replaceChar(replaceChar(datumsformat, 'd', 'T'), 'y', 'J');
}

// The pattern as messages show it, always with two digits for day and month.
std::string germanDateNotation(std::string_view datumsformat) {
  // The order matters: pairs are first reduced to one letter, then each single letter is doubled.
  // So "d.M.yyyy" and "dd.MM.yyyy" both give "TT.MM.JJJJ"; doubling at once would turn "dd" into
  // "TTTT".
  constexpr std::pair<std::string_view, std::string_view> kReplacements[] = {
      {"dd", "d"}, {"d", "TT"}, {"MM", "M"}, {"M", "MM"}, {"y", "J"}, {"a", "AM/PM"}};
  std::string text(datumsformat);
  for (const auto& [from, to] : kReplacements) text = replaceAllCopy(text, from, to);
  return text;
}

// What is said of a date that the calendar lacks, by the place where it stands.
struct UngueltigesDatum {
  std::string_view errorKey;
  Fehler falscheForm;
  Fehler vor1900;
  Fehler tagGibtEsNicht;
  Fehler monatGibtEsNicht;
  Fehler keinSchaltjahr;
};

constexpr UngueltigesDatum kEinzeldatum = {errorkey::datumFormatFalsch,   Fehler::datumFalscheForm,
                                           Fehler::datumVor1900,          Fehler::datumTagGibtEsNicht,
                                           Fehler::datumMonatGibtEsNicht, Fehler::datumKeinSchaltjahr};
// Start and end of a range share the error key and the first two errors. They differ in the last
// three, which tell the user which of the two dates the calendar lacks.
constexpr UngueltigesDatum kAnfang = {errorkey::datumBereichFormatFalsch,
                                      Fehler::datumBereichFalscheForm,
                                      Fehler::datumBereichVor1900,
                                      Fehler::datumBereichAnfangTagGibtEsNicht,
                                      Fehler::datumBereichAnfangMonatGibtEsNicht,
                                      Fehler::datumBereichAnfangKeinSchaltjahr};
constexpr UngueltigesDatum kEnde = {errorkey::datumBereichFormatFalsch,
                                    Fehler::datumBereichFalscheForm,
                                    Fehler::datumBereichVor1900,
                                    Fehler::datumBereichEndeTagGibtEsNicht,
                                    Fehler::datumBereichEndeMonatGibtEsNicht,
                                    Fehler::datumBereichEndeKeinSchaltjahr};

Fehler findFehler(const UngueltigesDatum& texte, const DateParts& parts, bool zusatzPruefung) {
  if (parts.day <= 0 || parts.month <= 0 || parts.year <= 0) return texte.falscheForm;
  if (zusatzPruefung && parts.year < kFruehestesJahrZusatzPruefung) return texte.vor1900;
  if (parts.month > 12) return texte.monatGibtEsNicht;
  return parts.day == 29 && parts.month == 2 ? texte.keinSchaltjahr : texte.tagGibtEsNicht;
}

// The most specific error of a date that did not parse. `platzhalter` holds those of the date's pattern.
FormalCheckResult reportInvalidDate(const FormalCheckContext& context, const UngueltigesDatum& texte,
                                    const TeilbekanntesDatum& datum, bool zusatzPruefung,
                                    Platzhalter platzhalter) {
  // The parts and the text come from the prepared date, which may differ from what was entered. If
  // no parts can be read, default ones take their place.
  const DateParts parts = getDateParts(datum.text(), datum.datumsformat()).value_or(DateParts());
  platzhalter.insert(platzhalter.end(), {{"<dateString>", datum.text()},
                                         {"<dateStringDay>", std::to_string(parts.day)},
                                         {"<dateStringMonth>", std::to_string(parts.month)},
                                         {"<dateStringYear>", std::to_string(parts.year)}});
  return reportFormalError(context, texte.errorKey, findFehler(texte, parts, zusatzPruefung), platzhalter);
}

// Only the day may be unknown, and it must then be written "00". "00.05.2020" passes, "0.5.2020"
// is an error of the day, and "00.00.2020" is an error of the month.
Fehler checkTagOptional(std::string_view tag, std::string_view monat, std::string_view jahr) {
  if (tag == "0") return Fehler::datumTag0StattTagOder00;
  if (monat == "0") return Fehler::datumMonat0StattMonat;
  if (monat == "00") return Fehler::datumMonat00StattMonat;
  if (jahr == "0000") return Fehler::datumJahr0000StattJahr;
  return Fehler::keiner;
}

// The month may be unknown only together with the day: "00.00.2020" and "00.05.2020" pass,
// "05.00.2020" does not. For a single "0" the other part decides which spelling the message
// suggests: day "0" with month "00" can only mean "00", while with month "05" a real day is
// possible too.
Fehler checkMonatOptional(std::string_view tag, std::string_view monat, std::string_view jahr) {
  if (tag == "0") return monat == "00" ? Fehler::datumTag0Statt00 : Fehler::datumTag0StattTagOder00;
  if (monat == "0") return tag == "00" ? Fehler::datumMonat0StattMonatOder00 : Fehler::datumMonat0;
  if (monat == "00" && tag != "00") return Fehler::datumMonat00OhneTag00;
  if (jahr == "0000") return Fehler::datumJahr0000StattJahr;
  return Fehler::keiner;
}

// The year may be unknown only if day and month are as well: "00.00.0000" passes, "00.05.0000"
// does not. isZero also accepts a single "0" here, so that "0.0.0000" gets past this test and is
// reported for the spelling of its day instead.
Fehler checkJahrOptional(std::string_view tag, std::string_view monat, std::string_view jahr) {
  const auto isZero = [](std::string_view teil) { return teil == "0" || teil == "00"; };
  if (jahr == "0000" && !(isZero(tag) && isZero(monat))) return Fehler::datumJahr0000OhneMonat00UndTag00;
  if (tag == "0") return isZero(monat) ? Fehler::datumTag0Statt00 : Fehler::datumTag0StattTagOder00;
  // With the day "00" the month may be a real one or "00", unless the year is unknown too; then
  // only "00" is left.
  if (monat == "0" && tag == "00") {
    return jahr == "0000" ? Fehler::datumMonat0Statt00 : Fehler::datumMonat0StattMonatOder00;
  }
  if (monat == "0") return Fehler::datumMonat0;
  if (monat == "00" && tag != "00") return Fehler::datumMonat00OhneTag00;
  return Fehler::keiner;
}

// Whether the parts that are zeros may be unknown.
Fehler checkTeilbekanntheit(ArtDerTeilbekanntheit art, const TeilbekanntesDatum& datum) {
  // Kept as text, because the checks tell "0" from "00".
  const std::string tag = datum.getTeil(Datumsteil::tag);
  const std::string monat = datum.getTeil(Datumsteil::monat);
  const std::string jahr = datum.getTeil(Datumsteil::jahr);
  switch (art) {
    case ArtDerTeilbekanntheit::Bekannt:
      return Fehler::keiner;
    case ArtDerTeilbekanntheit::TagOptional:
      return checkTagOptional(tag, monat, jahr);
    case ArtDerTeilbekanntheit::MonatOptional:
      return checkMonatOptional(tag, monat, jahr);
    case ArtDerTeilbekanntheit::JahrOptional:
      return checkJahrOptional(tag, monat, jahr);
  }
  // Reached only by a value that none of the cases names.
  throw std::runtime_error("Unbekannte Art der Teilbekanntheit: '" +
                           std::to_string(static_cast<std::int32_t>(art)));
}

// Both texts must be in the given pattern.
std::weak_ordering compareDates(std::string a, std::string b, std::string_view datumsformat) {
  const std::string format(datumsformat);
  return TeilbekanntesDatum(std::move(a), format).getVergleichswert() <=>
         TeilbekanntesDatum(std::move(b), format).getVergleichswert();
}

}  // namespace

// The properties describe the stored form, whatever the display settings are. Quotes in the
// pattern do not count towards the length, and minimum and maximum are equal: "dd.MM.yyyy" gives
// 10 for both.
FormatDefinitionDatum::FormatDefinitionDatum(const DatumFormatRecord& record) : record_(record) {
  const std::string_view format = record.datumsformat;
  const auto laenge = static_cast<std::int32_t>(format.size() - countChar(format, '\''));
  setProperty(KEY_Feldtyp, std::string(feldtyp::Datum));
  setProperty(KEY_Format, formatProperty(format));
  setProperty(KEY_MinLaenge, laenge);
  setProperty(KEY_MaxLaenge, laenge);
}

// Reports the first error found and stops there, so a field gets at most one.
FormalCheckResult FormatDefinitionDatum::validate(const FormalCheckContext& context,
                                                  const IMetaDataValidierung& meta) const {
  // The line is a fixed text and leaves the value out.
  if (context.logger.isTraceEnabled()) context.logger.trace("Validiere Datum <###> .");

  const DatumDarstellung& darstellung = context.darstellung.datum();
  const std::string datumsformat = darstellung.getDatumsformatDarstellung(record_.datumsformat);
  // Built on demand, so that valid dates do not pay for the notation.
  const auto platzhalter = [&] { return Platzhalter{{"<dateFormat>", germanDateNotation(datumsformat)}}; };

  TeilbekanntesDatum datum(context.wert, datumsformat);
  // Comes before every check, so that the format test, the test of the zeros and the parser all
  // see the same prepared text. Whether a last separator is allowed is asked with the stored
  // pattern, as DatumDarstellung expects.
  normalizeTeilbekanntesDatum(datum, record_.datumsformat, darstellung.isNullenOptional(record_.datumsformat),
                              meta.getVZJahr());
  // The steps depend on each other. The parts can be judged only once the text fits the pattern,
  // and the zeros must be judged before they are replaced. Without the replacement, strict parsing
  // would refuse "00.05.2020" even where the day may be unknown.
  if (isTeilbekannt()) {
    if (!datum.matchesFormat()) {
      return reportFormalError(context, errorkey::datumFormatFalsch, Fehler::datumFalscheForm, platzhalter());
    }
    const Fehler fehler = checkTeilbekanntheit(record_.teilbekanntheit, datum);
    if (fehler != Fehler::keiner) return reportFormalError(context, errorkey::datumFalsch, fehler);
    datum.ersetzeUnbekannteTeile();
  }

  const DateTime moment = parseDateStrict(datum);
  if (!moment.isSet()) {
    return reportInvalidDate(context, kEinzeldatum, datum, record_.zusatzPruefung, platzhalter());
  }
  const CalendarDate tag = moment.date();
  // Tested before the older limit: with zusatzPruefung a date of 1500 is reported as before 1900,
  // without it as before 1583. A date of 1850 fails only with zusatzPruefung.
  if (record_.zusatzPruefung && tag.year < kFruehestesJahrZusatzPruefung) {
    return reportFormalError(context, errorkey::datumFalsch, Fehler::datumVor1900, platzhalter());
  }
  // The limit itself is allowed: 16.10.1583 passes, 15.10.1583 does not.
  if (tag < kFruehestesDatum) {
    return reportFormalError(context, errorkey::datumFalsch, Fehler::datumVor1583, platzhalter());
  }
  return FormalCheckResult::valid;
}

std::string FormatDefinitionDatum::convert(const std::string& wert,
                                           const DarstellungsEinstellungen& darstellung, bool toDisplayForm,
                                           IDefdatenSteuernummer*) const {
  // An empty value fits no pattern, and the conversion would throw for it.
  if (wert.empty()) return wert;
  const DatumDarstellung& datum = darstellung.datum();
  return toDisplayForm ? datum.convertDatumToDisplay(wert, record_.datumsformat, isTeilbekannt())
                       : datum.convertDatumFromDisplay(wert, record_.datumsformat, isTeilbekannt());
}

std::weak_ordering FormatDefinitionDatum::compareValues(const std::string& a, const std::string& b) const {
  return compareDates(a, b, record_.datumsformat);
}

FormatDefinitionDatumBereich::FormatDefinitionDatumBereich(const DatumBereichFormatRecord& record)
    : record_(record) {
  const std::string datumsformat = formatProperty(record.datumsformat);
  // The pattern stands on both sides of the separator: "ddMM" with "-" gives "TTMM-TTMM" and the
  // length 9.
  const std::string format = datumsformat + std::string(record.trenner) + datumsformat;
  const auto laenge = static_cast<std::int32_t>(format.size());
  setProperty(KEY_Feldtyp, std::string(feldtyp::DatumBereich));
  setProperty(KEY_Format, format);
  setProperty(KEY_MinLaenge, laenge);
  setProperty(KEY_MaxLaenge, laenge);
}

// Goes from coarse to fine: separator, presence of both dates, each date by itself, their order,
// and last the limits for early dates.
FormalCheckResult FormatDefinitionDatumBereich::validate(const FormalCheckContext& context,
                                                         const IMetaDataValidierung& meta) const {
  const DatumDarstellung& darstellung = context.darstellung.datum();
  const std::string datumsformat = darstellung.getDatumsformatDarstellung(record_.datumsformat);
  const std::string trenner = darstellung.getDatumBereichTrenner(record_.trenner);
  // Messages about ranges can show the pattern of one date or of the whole, such as
  // "TT.MM.JJJJ-TT.MM.JJJJ".
  const auto platzhalter = [&] {
    const std::string datum = germanDateNotation(datumsformat);
    return Platzhalter{{"<dateFormat>", datum}, {"<timeIntervalFormat>", datum + trenner + datum}};
  };
  const auto melde = [&](std::string_view errorKey, Fehler fehler) {
    return reportFormalError(context, errorKey, fehler, platzhalter());
  };

  const std::size_t stelle = context.wert.find(trenner);
  if (stelle == std::string::npos) {
    return melde(errorkey::datumBereichTrennerFehlt, Fehler::datumBereichFalscheForm);
  }
  // In "-31.12." the separator stands at 0; in "01.01.-" it stands at 6, and 6 + 1 is the whole
  // length.
  if (stelle == 0 || stelle + trenner.size() == context.wert.size()) {  // a date is missing
    return melde(errorkey::datumBereichFormatFalsch, Fehler::datumBereichFalscheForm);
  }
  // A copy in which only pattern and separator are those of the display. The other settings of the
  // record still apply when the range is parsed.
  DatumBereichFormatRecord displayed = record_;
  displayed.datumsformat = datumsformat;
  displayed.trenner = trenner;
  const auto [anfang, ende] = parseDateRange(
      context.wert, displayed, darstellung.isNullenOptional(record_.datumsformat), meta.getVZJahr());
  const DateTime ersterTag = parseDateStrict(anfang);
  const DateTime letzterTag = parseDateStrict(ende);
  // If both dates are wrong, only the first is reported.
  if (!ersterTag.isSet()) {
    return reportInvalidDate(context, kAnfang, anfang, record_.zusatzPruefung, platzhalter());
  }
  if (!letzterTag.isSet()) {
    return reportInvalidDate(context, kEnde, ende, record_.zusatzPruefung, platzhalter());
  }

  // Needs both dates to be set. A range of a single day is allowed.
  if (letzterTag < ersterTag) {
    return melde(errorkey::datumBereichNichtGueltig, Fehler::datumBereichEndeVorAnfang);
  }
  // Testing the first day is enough: the last day is not earlier, so it keeps the same limits.
  const CalendarDate tag = ersterTag.date();
  if (record_.zusatzPruefung && tag.year < kFruehestesJahrZusatzPruefung) {
    return melde(errorkey::datumBereichDatumFalsch, Fehler::datumBereichVor1900);
  }
  if (tag < kFruehestesDatum) {
    return melde(errorkey::datumBereichDatumFalsch, Fehler::datumBereichVor1583);
  }
  return FormalCheckResult::valid;
}

std::string FormatDefinitionDatumBereich::convert(const std::string& wert,
                                                  const DarstellungsEinstellungen& darstellung,
                                                  bool toDisplayForm, IDefdatenSteuernummer*) const {
  if (wert.empty()) return wert;
  const DatumDarstellung& datum = darstellung.datum();
  return toDisplayForm ? datum.convertDatumBereichToDisplay(wert, record_)
                       : datum.convertDatumBereichFromDisplay(wert, record_);
}

// Only the first day counts. Ranges that start on the same day but end on different ones are
// equivalent without being equal, hence the weak ordering.
std::weak_ordering FormatDefinitionDatumBereich::compareValues(const std::string& a,
                                                               const std::string& b) const {
  return compareDates(splitDateRange(a, record_.trenner).first, splitDateRange(b, record_.trenner).first,
                      record_.datumsformat);
}

}  // namespace ostralrules_54_0
