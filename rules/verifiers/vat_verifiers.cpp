/*
 * Checks VAT ids and business identification numbers in two stages: first the form of the text,
 * then the number itself through isUStIdNrValid or isWIdNrValid. The order matters, since cutting
 * off the country with substr would throw std::out_of_range for a value shorter than two
 * characters. Each stage has its own FehlerId, and the host pointer is ignored throughout.
 */
#include "rules/verifiers/vat_verifiers.h"

#include <algorithm>

#include "rules/base/utf8.h"
#include "rules/verifiers/digits.h"
#include "rules/verifiers/vat_validators.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::size_t kLand = 2;  // letters before the number

bool isGrossbuchstabe(char c) { return c >= 'A' && c <= 'Z'; }

// Lower-case letters pass here, so in the number they do not lead to ustIdNrForm; the country
// itself must be in capitals.
bool isZeichen(char c) {
  return isDigit(c) || isGrossbuchstabe(c) || (c >= 'a' && c <= 'z') || c == '+' || c == '*';
}

// "DE" and nine digits.
bool hasWIdNrForm(std::string_view wert) { return wert.starts_with("DE") && isDigits(wert.substr(kLand), 9); }

}  // namespace

FehlerId UStIdNrVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  const std::string_view land = wert.substr(0, kLand);
  if (land.size() < kLand || !std::ranges::all_of(land, isGrossbuchstabe) ||
      !std::ranges::all_of(wert, isZeichen)) {
    return FehlerId::ustIdNrForm;
  }
  // From here on the value holds ASCII characters only, so size() counts characters.
  const std::string_view nummer = wert.substr(kLand);
  if (land == "DE") {
    if (nummer.size() != 9) return FehlerId::ustIdNrLaengeDeutsch;
  } else {
    if (nummer.size() < 5) return FehlerId::ustIdNrZuKurz;
    if (nummer.size() > 12) return FehlerId::ustIdNrZuLang;
  }
  return isUStIdNrValid(land, nummer) ? FehlerId::keiner : FehlerId::ustIdNrUngueltig;
}

FehlerId DeutscheUStIdNrVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  // The length is tested first and also guarantees that front() has a character to read.
  if (utf8Length(wert) != 9) return FehlerId::deutscheUStIdNrLaenge;
  if (!isDigits(wert) || wert.front() == '0') return FehlerId::deutscheUStIdNrForm;
  return isUStIdNrValid("DE", wert) ? FehlerId::keiner : FehlerId::deutscheUStIdNrUngueltig;
}

FehlerId WIdNrVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  if (!hasWIdNrForm(wert)) return FehlerId::wIdNrForm;
  return isWIdNrValid(wert.substr(kLand)) ? FehlerId::keiner : FehlerId::wIdNrUngueltig;
}

FehlerId WIdNrUVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  // "DE012345679-00001" splits into "DE012345679" and "-00001". A shorter value leaves the second
  // part empty; starts_with then fails before substr(1) could throw.
  const std::string_view wIdNr = wert.substr(0, 11);
  const std::string_view unterscheidung = wert.substr(wIdNr.size());
  const bool form = hasWIdNrForm(wIdNr) && unterscheidung.starts_with('-') &&
                    isDigits(unterscheidung.substr(1), 5) && unterscheidung != "-00000";
  if (!form) return FehlerId::wIdNrUForm;
  return isWIdNrValid(wIdNr.substr(kLand)) ? FehlerId::keiner : FehlerId::wIdNrUUngueltig;
}

}  // namespace ostralrules_54_0
