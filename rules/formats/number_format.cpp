/*
 * Checks, converts and compares numbers that are kept as text. The constructor brings the record
 * to one spelling and parses the limits; the checks read that normalised copy and rely on its
 * form. validate cuts the text into sign and digits, then tests sign and decimals, size, and
 * limits in this order, and reports the first broken rule only. The checks know nothing of
 * wording: they name an error key and a slot in a table of texts, and validate picks table and
 * variant from the record when it reports.
 */
#include "rules/formats/number_format.h"

#include <algorithm>
#include <string_view>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/text.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/formal_error.h"
#include "rules/verifiers/error_keys.h"

namespace ostralrules_54_0 {

namespace {

using Fehler = RuntimeFormalErrorEnum;

// Digits on both sides of the separator together; sign and separator do not count.
// -1234567890123,45 has 13 + 2 = 15 digits and passes.
constexpr std::size_t kMaxStellen = 15;

// Brings the ways to write the same limits to one: afterwards `nachkommastellen` is -1 for any number of
// decimals, else the least number, and `nachkommastellenBis` the highest.
ZahlFormatRecord normalised(ZahlFormatRecord record) {
  // An upper bound turns "any number" into a range: -1 with an upper bound of 3 means 0 to 3
  // decimals.
  if (record.nachkommastellenBis > 0) record.nachkommastellen = std::max(record.nachkommastellen, 0);
  // A record that gives only the exact number gets it as its upper bound, too: 2 and 0 become 2
  // and 2, while 0 and 3 stay as they are.
  record.nachkommastellenBis = std::max(record.nachkommastellenBis, record.nachkommastellen);
  // The line above leaves 0 here when the record says -1 and 0, and an upper bound of 0 means
  // whole numbers to the checks. With -1 in both fields they admit decimals.
  if (record.nachkommastellen < 0) record.nachkommastellenBis = -1;
  return record;
}

// The decimals of 0, where their number is fixed.
std::string nullen(const ZahlFormatRecord& record) {
  // The test for more than 0 also keeps -1 from becoming a string length. 2 and 2 give "00", 0 and
  // 3 give an empty text.
  const bool isFixed = record.nachkommastellen > 0 && record.nachkommastellen == record.nachkommastellenBis;
  return std::string(isFixed ? record.nachkommastellen : 0, '0');
}

std::string_view feldtypOf(const ZahlFormatRecord& record) {
  if (!record.geldbetrag) return feldtyp::Zahl;
  return record.nachkommastellen == 0 ? feldtyp::GeldBetragOhneCent : feldtyp::GeldBetragMitCent;
}

// The parts of a text that is a number.
struct Ziffern {
  // 0 when the text has no sign, because scan starts from a value-initialised object.
  char vorzeichen;  // '+', '-' or 0
  // This and the next are views into the scanned text and live no longer than it does.
  std::string_view vorkomma;
  std::string_view nachkomma;  // empty: no separator either

  // The sign does not matter, so -0,00 is zero as well. Missing decimals count as zeros.
  bool isNull() const {
    return vorkomma.find_first_not_of('0') == std::string_view::npos &&
           nachkomma.find_first_not_of('0') == std::string_view::npos;
  }
};

// Moves the leading digits from the text to the result, which still points into the same
// characters. Only 0 to 9 count, whatever the locale.
std::string_view takeDigits(std::string_view& text) {
  const auto end = std::ranges::find_if(text, [](char c) { return c < '0' || c > '9'; });
  const std::string_view digits = text.substr(0, end - text.begin());
  text.remove_prefix(digits.size());
  return digits;
}

// With a comma as separator, "-12,50" becomes '-', "12" and "50", while "1.234,5" is refused. A
// plus sign is let through, so that validate can report it with an error of its own.
std::optional<Ziffern> scan(std::string_view text, char trenner) {
  Ziffern zahl{};
  if (text.starts_with('-') || text.starts_with('+')) {
    zahl.vorzeichen = text.front();
    text.remove_prefix(1);
  }
  zahl.vorkomma = takeDigits(text);
  // Refuses the empty text, a lone sign and ",50".
  if (zahl.vorkomma.empty()) return {};
  if (text.empty()) return zahl;

  if (text.front() != trenner) return {};
  text.remove_prefix(1);
  zahl.nachkomma = takeDigits(text);
  // Refuses "12," and "12,5x". As a separator without digits never gets through, the checks may
  // take empty decimals to mean that there is no separator.
  if (zahl.nachkomma.empty() || !text.empty()) return {};
  return zahl;
}

// What a field says of an error, which may depend on whether it admits negative values.
struct Text {
  // Deliberately usable as an implicit conversion: the tables below write a single error where
  // both cases share it.
  constexpr Text(Fehler immer) : ohneNegative(immer), mitNegativen(immer) {}
  constexpr Text(Fehler ohne, Fehler mit) : ohneNegative(ohne), mitNegativen(mit) {}

  Fehler ohneNegative;
  Fehler mitNegativen;
};

// One slot for each kind of error, selected through a member pointer in Befund. The tables below
// do not set the last slot, so they share its default.
struct Texte {
  Text falscheForm;
  Text hatDezimalTrenner;
  Text mitVorzeichen;
  Text mitPlus;
  Text nullEnthaeltVorzeichen;
  Text hatFuehrendeNullen;
  Text zuvieleVorkommastellen;
  Text zuKurz;
  Text zuLang;
  Text zuKlein;
  Text zuGross;
  Text istNull = {Fehler::zahlIstNull, Fehler::zahlIstNullNegativ};
};

// The wording for wrong decimals fits a fixed number of them; texteOf replaces it for the other
// kinds of number.
constexpr Texte kZahl = {
    .falscheForm = {Fehler::zahlNachkommastellen, Fehler::zahlNachkommastellenNegativ},
    .hatDezimalTrenner = Fehler::zahlHatDezimalTrenner,
    .mitVorzeichen = Fehler::zahlMitVorzeichen,
    .mitPlus = {Fehler::zahlMitVorzeichen, Fehler::zahlMitPlusNegativ},
    .nullEnthaeltVorzeichen = Fehler::zahlNullEnthaeltVorzeichen,
    .hatFuehrendeNullen = Fehler::zahlHatFuehrendeNullen,
    .zuvieleVorkommastellen = {Fehler::zahlZuvieleVorkommastellen, Fehler::zahlZuvieleVorkommastellenNegativ},
    .zuKurz = Fehler::zahlZuKurz,
    .zuLang = Fehler::zahlZuLang,
    .zuKlein = Fehler::zahlZuKlein,
    .zuGross = Fehler::zahlZuGross,
};

constexpr Texte kBetragOhneCent = {
    .falscheForm = {Fehler::ohneCentFalscheForm, Fehler::ohneCentFalscheFormNegativ},
    .hatDezimalTrenner = {Fehler::ohneCentFalscheForm, Fehler::ohneCentFalscheFormNegativ},
    .mitVorzeichen = Fehler::ohneCentMitVorzeichen,
    .mitPlus = {Fehler::ohneCentMitVorzeichen, Fehler::ohneCentMitPlusNegativ},
    .nullEnthaeltVorzeichen = Fehler::ohneCentNullEnthaeltVorzeichen,
    .hatFuehrendeNullen = Fehler::ohneCentHatFuehrendeNullen,
    .zuvieleVorkommastellen = {Fehler::ohneCentZuvieleStellen, Fehler::ohneCentZuvieleStellenNegativ},
    .zuKurz = Fehler::ohneCentZuKurz,
    .zuLang = Fehler::ohneCentZuLang,
    .zuKlein = Fehler::ohneCentZuKlein,
    .zuGross = Fehler::ohneCentZuGross,
};

constexpr Texte kBetragMitCent = {
    .falscheForm = {Fehler::mitCentFalscheForm, Fehler::mitCentFalscheFormNegativ},
    .hatDezimalTrenner = {Fehler::mitCentFalscheForm, Fehler::mitCentFalscheFormNegativ},
    .mitVorzeichen = Fehler::mitCentMitVorzeichen,
    .mitPlus = {Fehler::mitCentMitVorzeichen, Fehler::mitCentMitPlusNegativ},
    .nullEnthaeltVorzeichen = Fehler::mitCentNullEnthaeltVorzeichen,
    .hatFuehrendeNullen = Fehler::mitCentHatFuehrendeNullen,
    .zuvieleVorkommastellen = {Fehler::mitCentZuvieleVorkommastellen,
                               Fehler::mitCentZuvieleVorkommastellenNegativ},
    .zuKurz = Fehler::mitCentZuKurz,
    .zuLang = Fehler::mitCentZuLang,
    .zuKlein = Fehler::mitCentZuKlein,
    .zuGross = Fehler::mitCentZuGross,
};

// Expects a normalised record. Bounds of 0 and 0 are a whole number, -1 and -1 any number of
// decimals, 0 and 3 a range; 2 and 2 keep the table's own texts. Works on a copy, as the tables
// are constant.
Texte texteOf(const ZahlFormatRecord& record) {
  if (record.geldbetrag) return record.nachkommastellen == 2 ? kBetragMitCent : kBetragOhneCent;

  Texte texte = kZahl;
  if (record.nachkommastellenBis == 0) {
    texte.falscheForm = Fehler::zahlNichtGanz;
    texte.zuvieleVorkommastellen = {Fehler::zahlZuvieleStellen, Fehler::zahlZuvieleStellenNegativ};
  } else if (record.nachkommastellen < 0) {
    texte.falscheForm = Fehler::zahlKeineZahl;
  } else if (record.nachkommastellen != record.nachkommastellenBis) {
    texte.falscheForm = Fehler::zahlNachkommastellenVonBis;
  }
  return texte;
}

Platzhalter platzhalterOf(const ZahlFormatRecord& record, char trenner) {
  return {{"<decimalSeparator>", {trenner}},
          {"<decimalSeparatorInvalid>", trenner == '.' ? "Kommata" : "Punkte"},
          {"<zeros>", nullen(record)},
          {"<numberOfDecimalPlaces>", std::to_string(record.nachkommastellen)},
          {"<maxNumberOfDecimalPlaces>", std::to_string(record.nachkommastellenBis)},
          {"<numberOfDigitsBeforeDecimalPoint>", std::to_string(record.vorkommastellen)},
          {"<minLength>", std::to_string(record.formatLaenge.min)},
          {"<maxLength>", std::to_string(record.formatLaenge.max)},
          {"<minValue>", replaceChar(record.minWert, '.', trenner)},
          {"<maxValue>", replaceChar(record.maxWert, '.', trenner)}};
}

// The member pointer lets a check choose the kind of error without knowing which of the tables
// applies to the field.
struct Befund {
  std::string_view errorKey;
  Text Texte::*text;
};

// The first rule for signs and decimals that the number breaks.
std::optional<Befund> checkVorzeichenUndNachkomma(const Ziffern& zahl, const ZahlFormatRecord& record) {
  if (zahl.vorzeichen == '-') {
    // "-0" where both minus signs and zero are allowed: the sign alone is wrong. Where signs are
    // allowed but zero is not, the number passes here and checkStellen reports it as zero.
    if (record.vorzeichenErlaubt && record.nullErlaubt && zahl.isNull()) {
      return Befund{errorkey::zahlNullEnthaeltVorzeichen, &Texte::nullEnthaeltVorzeichen};
    }
    // For amounts that admit neither a sign nor zero, "-0" is reported as zero, not as a number
    // with a sign. This has to come before the general refusal of the sign below.
    if (!record.vorzeichenErlaubt && record.geldbetrag && !record.nullErlaubt && zahl.isNull()) {
      return Befund{errorkey::zahlIstNull, &Texte::istNull};
    }
    if (!record.vorzeichenErlaubt) return Befund{errorkey::zahlMitVorzeichen, &Texte::mitVorzeichen};
  }

  const auto nachkommastellen = static_cast<std::int32_t>(zahl.nachkomma.size());
  // Whole numbers only. Any number of decimals is -1 after normalising and does not get caught
  // here.
  if (record.nachkommastellenBis == 0 && nachkommastellen > 0) {
    return Befund{errorkey::zahlHatDezimalTrenner, &Texte::hatDezimalTrenner};
  }
  // With exactly 2 decimals, "12" ends here and "12,5" at the next check. The keys differ, the
  // text is the same.
  if (record.nachkommastellen > 0 && nachkommastellen == 0) {
    return Befund{errorkey::zahlOhneDezimalTrenner, &Texte::falscheForm};
  }
  // Skipped for -1. With 0 to 3 decimals, "1" and "1,25" pass and "1,2345" is refused.
  if (record.nachkommastellen >= 0 &&
      (nachkommastellen < record.nachkommastellen || nachkommastellen > record.nachkommastellenBis)) {
    return Befund{errorkey::zahlFalscheAnzahlNachkommastellen, &Texte::falscheForm};
  }
  return {};
}

// The same for the size of the number; `laenge` is that of the whole text.
std::optional<Befund> checkStellen(const Ziffern& zahl, std::int32_t laenge, const ZahlFormatRecord& record) {
  const auto vorkommastellen = static_cast<std::int32_t>(zahl.vorkomma.size());
  // Leading zeros count as digits. With at most 2 digits, "007" is reported for its length, even
  // where leading zeros are forbidden.
  if (record.vorkommastellen >= 0 && vorkommastellen > record.vorkommastellen) {
    return Befund{errorkey::zahlZuvieleVorkommastellen, &Texte::zuvieleVorkommastellen};
  }
  // Comes before the check for leading zeros, so "00" is reported as zero in a field that does not
  // admit zero.
  if (!record.nullErlaubt && zahl.isNull()) return Befund{errorkey::zahlIstNull, &Texte::istNull};
  // A single 0 before the separator is no leading zero: "0,5" passes, "00,5" does not.
  if (!record.fuehrendeNullenErlaubt && vorkommastellen > 1 && zahl.vorkomma.front() == '0') {
    return Befund{errorkey::zahlHatFuehrendeNullen, &Texte::hatFuehrendeNullen};
  }
  // The length includes sign and separator: "-1,50" has 5. A negative limit switches the check
  // off, here and below.
  if (record.formatLaenge.min >= 0 && laenge < record.formatLaenge.min) {
    return Befund{errorkey::zahlZuKurz, &Texte::zuKurz};
  }
  if (record.formatLaenge.max >= 0 && laenge > record.formatLaenge.max) {
    return Befund{errorkey::zahlZuLang, &Texte::zuLang};
  }
  return {};
}

std::optional<RationalNumber> limit(std::string_view text) {
  return text.empty() ? std::nullopt : std::optional(RationalNumber(text));
}

}  // namespace

FormatDefinitionZahl::FormatDefinitionZahl(const ZahlFormatRecord& record)
    : record_(normalised(record)), minWert_(limit(record.minWert)), maxWert_(limit(record.maxWert)) {
  setProperty(KEY_Feldtyp, std::string(feldtypOf(record)));
  // Any number of decimals is answered as 0, and a range by its lower end.
  setProperty(KEY_Nachkommastellen, std::max(record_.nachkommastellen, 0));
  setProperty(KEY_MinLaenge, record_.feldLaenge.min);
  setProperty(KEY_MaxLaenge, record_.feldLaenge.max);
}

// The order of the steps decides which error users see when a value breaks several rules.
FormalCheckResult FormatDefinitionZahl::validate(const FormalCheckContext& context,
                                                 const IMetaDataValidierung&) const {
  const char trenner = context.darstellung.getDezimalTrenner();
  const auto report = [&](const Befund& befund) {
    // The table is looked up only once an error is found. Its second variant is for fields that
    // admit negative values, whatever the sign of this value.
    const Text text = texteOf(record_).*befund.text;
    return reportFormalError(context, befund.errorKey,
                             record_.vorzeichenErlaubt ? text.mitNegativen : text.ohneNegative,
                             platzhalterOf(record_, trenner));
  };

  const std::optional<Ziffern> zahl = scan(context.wert, trenner);
  if (!zahl) return report({errorkey::zahlHatUngueltigeZeichen, &Texte::falscheForm});
  if (zahl->vorzeichen == '+') return report({errorkey::zahlMitPlus, &Texte::mitPlus});
  // Has to precede the checks that follow, which narrow digit counts to 32 bits. It reports
  // directly, since this error has no slot in the tables and its maximum length is 15 digits, not
  // the limit of the field.
  if (zahl->vorkomma.size() + zahl->nachkomma.size() > kMaxStellen) {
    return reportFormalError(context, errorkey::stelligkeitZuLang, Fehler::stelligkeitZuLang,
                             {{"<maxLength>", std::to_string(kMaxStellen)}});
  }
  if (const auto befund = checkVorzeichenUndNachkomma(*zahl, record_)) return report(*befund);
  const auto laenge = static_cast<std::int32_t>(context.wert.size());
  if (const auto befund = checkStellen(*zahl, laenge, record_)) return report(*befund);

  // Both limits belong to the permitted range, and the comparison is by value: 1,50 passes a
  // highest value of 1.5.
  if (minWert_ && RationalNumber(context.wert) < *minWert_) {
    return report({errorkey::zahlZuKlein, &Texte::zuKlein});
  }
  if (maxWert_ && RationalNumber(context.wert) > *maxWert_) {
    return report({errorkey::zahlZuGross, &Texte::zuGross});
  }
  return FormalCheckResult::valid;
}

std::string FormatDefinitionZahl::getNullWert(const IMetaDataValidierung& meta,
                                              const DarstellungsInformation& darstellung) const {
  const std::string nachkomma = nullen(record_);
  if (nachkomma.empty()) return "0";
  const DarstellungsEinstellungen einstellungen(meta.getDezimaltrenner(), darstellung, meta.getVZJahr());
  // The braces matter: they make a string of two characters. In parentheses, the '0' would be
  // taken as a count. With two fixed decimals and a comma the result is "0,00".
  return std::string{'0', einstellungen.getDezimalTrenner()} + nachkomma;
}

// Exchanges the separator and nothing else: stored 1234.50 is displayed as 1234,50. The value is
// not checked, and digits are neither grouped nor rounded.
std::string FormatDefinitionZahl::convert(const std::string& wert,
                                          const DarstellungsEinstellungen& darstellung, bool toDisplayForm,
                                          IDefdatenSteuernummer*) const {
  const char gespeichert = darstellung.getDezimalTrennerGespeichert();
  const char angezeigt = darstellung.getDezimalTrenner();
  return toDisplayForm ? replaceChar(wert, gespeichert, angezeigt)
                       : replaceChar(wert, angezeigt, gespeichert);
}

std::weak_ordering FormatDefinitionZahl::compareValues(const std::string& a, const std::string& b) const {
  // The order of two rational numbers is partial here, the result must be weak. A pair without any
  // order would end up as equivalent.
  const std::partial_ordering order = RationalNumber(a) <=> RationalNumber(b);
  if (order < 0) return std::weak_ordering::less;
  return order > 0 ? std::weak_ordering::greater : std::weak_ordering::equivalent;
}

}  // namespace ostralrules_54_0
