/*
 * Holds the default conversions, which hand the value back unchanged, and the checks for dates,
 * Länder, federal tax offices and identification numbers. Each check returns at the first rule
 * that is broken, so the order of the tests decides which FehlerId is reported, and earlier tests
 * protect the indexing and parsing after them. Where the host is asked for its data, a null
 * pointer means that the value is accepted.
 */
#include "rules/verifiers/verifier.h"

#include <array>

#include "rules/base/tax_office_data.h"
#include "rules/base/utf8.h"
#include "rules/verifiers/digits.h"

namespace ostralrules_54_0 {

namespace {

// One digit occurs twice or three times, but not three times in a row, and no other more than once.
bool isWiederholungErlaubt(std::string_view ziffern) {
  // Needs digits only, because each character becomes an index into the ten counters.
  std::array<int, 10> anzahl{};
  for (const char ziffer : ziffern) ++anzahl[ziffer - '0'];
  // Ten digits without any repetition give 0 here and are refused, as are two different repeated
  // digits. 1123456789 passes.
  if (std::ranges::count_if(anzahl, [](int n) { return n > 1; }) != 1) return false;

  // Exactly one digit is repeated at this point, so the maximum is that digit. 1213415678 is
  // allowed with its three separate 1s, 1112345678 is not.
  const auto haeufigste = std::ranges::max_element(anzahl);
  const std::string dreimal(3, static_cast<char>('0' + (haeufigste - anzahl.begin())));
  return *haeufigste <= 3 && ziffern.find(dreimal) == std::string_view::npos;
}

}  // namespace

// Types that do not override the conversions have one form for storage and display, and need no
// host for it.
KonvertierungsErgebnis IFeldtypVordefiniert::convertFromDisplay(std::string_view wert,
                                                                IDefdatenSteuernummer*) const {
  return {std::string(wert), ""};
}

KonvertierungsErgebnis IFeldtypVordefiniert::convertToDisplay(std::string_view wert,
                                                              IDefdatenSteuernummer*) const {
  return {std::string(wert), ""};
}

FehlerId DatumMMJJVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  // The size is tested before wert[2] is read; any two digits will do as the year.
  if (wert.size() != 5 || wert[2] != '.') return FehlerId::datum;
  if (!isDigits(wert.substr(0, 2)) || !isDigits(wert.substr(3))) return FehlerId::datum;
  const auto monat = toNumber(wert.substr(0, 2));
  return monat >= 1 && monat <= 12 ? FehlerId::keiner : FehlerId::datum;
}

FehlerId DatumTTMMJJVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  if (wert.size() != 8 || wert[2] != '.' || wert[5] != '.') return FehlerId::datum;
  const auto tag = wert.substr(0, 2);
  const auto monat = wert.substr(3, 2);
  const auto jahr = wert.substr(6);
  if (!isDigits(tag) || !isDigits(monat) || !isDigits(jahr)) return FehlerId::datum;
  // "31.12.24" arrives as 31, 12, 24; whether the day exists in that month is left to isShortDate.
  return isShortDate(toNumber(tag), toNumber(monat), toNumber(jahr)) ? FehlerId::keiner : FehlerId::datum;
}

FehlerId LaenderkuerzelVerifier::check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const {
  // The null test must stay on the left, as || then skips the call.
  if (!steuernummern || steuernummern->checkLaenderkuerzel(std::string(wert))) return FehlerId::keiner;
  return FehlerId::laenderkuerzel;
}

FehlerId BundesfinanzamtsnummerVerifier::check(std::string_view wert,
                                               IDefdatenSteuernummer* steuernummern) const {
  // Comes before the test of the form, so without the host even a value that is not four digits is
  // accepted.
  if (!steuernummern) return FehlerId::keiner;
  if (!isDigits(wert, 4)) return FehlerId::finanzamtForm;
  // Four digits are at most 9999, so the cast loses nothing.
  const auto finanzamt = static_cast<std::int32_t>(toNumber(wert));
  return steuernummern->checkBundesfinanzamtsnummer(finanzamt) ? FehlerId::keiner
                                                               : FehlerId::finanzamtUnbekannt;
}

FehlerId IdNrVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  if (utf8Length(wert) != 11) return FehlerId::idNrLaenge;
  if (!isDigits(wert)) return FehlerId::idNrZeichen;
  // Must follow the digit test, which isWiederholungErlaubt relies on. The eleventh digit is left
  // out, as it is the check digit and may repeat any other.
  if (!isWiederholungErlaubt(wert.substr(0, 10))) return FehlerId::idNrWiederholung;
  if (!hasCheckDigitMod11And10(wert)) return FehlerId::idNrPruefziffer;
  // A leading 0 is reported only for a number that passes everything else; with a wrong check
  // digit it gets idNrPruefziffer instead.
  return wert.front() == '0' ? FehlerId::idNrTest : FehlerId::keiner;
}

}  // namespace ostralrules_54_0
