/*
 * Checks bank codes and account numbers in steps from coarse to fine and returns the FehlerId of
 * the first step that fails. The general form comes first, because the later steps cut the text at
 * fixed positions and rely on its length and characters. Country lookups are binary searches in
 * two sorted tables. The two IBAN verifiers share the table and the helpers, but differ in what an
 * unlisted country means.
 */
#include "rules/verifiers/bank_numbers.h"

#include <algorithm>
#include <cstddef>
#include <iterator>

#include "rules/verifiers/digits.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::string_view kLaenderMitBIC[] = {
    "AD", "AL", "AT", "BE", "BG", "BL", "CH", "CY", "CZ", "DE", "DK", "EE", "ES", "FI", "FR", "GB", "GF",
    "GI", "GP", "GR", "HR", "HU", "IE", "IS", "IT", "LI", "LT", "LU", "LV", "MC", "MD", "ME", "MF", "MK",
    "MQ", "MT", "NL", "NO", "PL", "PM", "PT", "RE", "RO", "SE", "SI", "SK", "SM", "VA", "YT"};

enum class Pruefer { beide, iban, ibanInternational };

struct LandMitIBAN {
  std::string_view land;
  // Bank, branch, account and national check digits as numbers of characters: n digits, a capitals, c letters
  // and digits.
  std::string_view form;
  Pruefer pruefer = Pruefer::beide;
};

constexpr LandMitIBAN kLaenderMitIBAN[] = {
#include "rules/verifiers/iban_patterns.inc"
};

static_assert(std::ranges::is_sorted(kLaenderMitBIC));
// findLand searches by halves, so a row out of order stops the build. Equal neighbours would pass,
// but the search looks at the first of them alone.
static_assert(std::ranges::is_sorted(kLaenderMitIBAN, {}, &LandMitIBAN::land));

constexpr std::size_t kKopf = 4;  // country and check digits

constexpr bool isCapital(char c) { return c >= 'A' && c <= 'Z'; }
constexpr bool isLetter(char c) { return isCapital(c) || (c >= 'a' && c <= 'z'); }
constexpr bool isLetterOrDigit(char c) { return isLetter(c) || isDigit(c); }

// Accepts 5 to 34 characters and small letters too, also in the country.
bool isIBANForm(std::string_view wert) {
  return wert.size() > kKopf && wert.size() <= kKopf + 30 &&
         std::ranges::all_of(wert.substr(0, 2), isLetter) && isDigits(wert.substr(2, 2)) &&
         std::ranges::all_of(wert.substr(kKopf), isLetterOrDigit);
}

// Null for a country whose form the verifier does not know.
const LandMitIBAN* findLand(std::string_view land, Pruefer pruefer) {
  // lower_bound yields the first row not less than the country, which may be the end or another
  // country, hence the comparison. A row reserved for the other verifier counts as unknown.
  const auto found = std::ranges::lower_bound(kLaenderMitIBAN, land, {}, &LandMitIBAN::land);
  if (found == std::end(kLaenderMitIBAN) || found->land != land) return nullptr;
  return found->pruefer == Pruefer::beide || found->pruefer == pruefer ? found : nullptr;
}

// Whether the text consists of what the form of a country lists, and of nothing else.
bool hasForm(std::string_view text, std::string_view form) {
  // With the form "2n3a", "12ABC" fits: n takes "12", a takes "ABC" and nothing is left. "12ABCD"
  // leaves "D" and fails. Counts may have several digits: "10n" reads 1, then 10.
  std::size_t count = 0;
  for (const char c : form) {
    if (isDigit(c)) {
      count = 10 * count + (c - '0');
    } else if (c != ' ') {
      const auto belongs = c == 'n' ? isDigit : c == 'a' ? isCapital : isLetterOrDigit;
      // The size is compared first because substr would quietly shorten a text that is too short,
      // and remove_prefix must not go past the end.
      if (text.size() < count || !std::ranges::all_of(text.substr(0, count), belongs)) return false;
      text.remove_prefix(count);
      count = 0;
    }
  }
  return text.empty();
}

bool hasFormOfLand(std::string_view wert, const LandMitIBAN& land) {
  if (!hasForm(wert.substr(kKopf), land.form)) return false;
  // No German account has the number 0.
  return land.land != "DE" || wert.substr(12) != "0000000000";
}

// ISO 7064, MOD 97-10: with country and check digits behind the account and letters as 10 to 35, the number
// leaves the remainder 1.
bool isPruefzifferRichtig(std::string_view wert) {
  // Reducing after each character keeps the number small enough for an int. For ZZ4312345 the
  // account 12345 leaves 26, the two Z (35 each) lead to 16 and 83, the digits 4 and 3 to 58 and
  // 1: valid.
  int rest = 0;
  for (const std::string_view part : {wert.substr(kKopf), wert.substr(0, kKopf)}) {
    for (const char c : part) {
      // A letter adds two decimal places, hence the factor 100. Setting bit 0x20 makes capitals
      // small, so 'A' and 'a' both count as 10.
      rest = isDigit(c) ? 10 * rest + (c - '0') : 100 * rest + (c | 0x20) - 'a' + 10;
      rest %= 97;
    }
  }
  return rest == 1;
}

}  // namespace

FehlerId BICVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  if ((wert.size() != 8 && wert.size() != 11) || !std::ranges::all_of(wert.substr(0, 6), isLetter) ||
      !std::ranges::all_of(wert.substr(6), isLetterOrDigit)) {
    return FehlerId::bicForm;
  }
  // The form allows small letters, but the table holds capitals: ABCDdeFF gets as far as this line
  // and yields bicLand.
  return std::ranges::binary_search(kLaenderMitBIC, wert.substr(4, 2)) ? FehlerId::keiner : FehlerId::bicLand;
}

FehlerId IBANVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  if (!isIBANForm(wert)) return FehlerId::ibanForm;
  const LandMitIBAN* land = findLand(wert.substr(0, 2), Pruefer::iban);
  if (land == nullptr) return FehlerId::ibanLand;
  if (!hasFormOfLand(wert, *land)) return FehlerId::ibanFormDesLandes;
  return isPruefzifferRichtig(wert) ? FehlerId::keiner : FehlerId::ibanPruefziffer;
}

FehlerId IBANinternationalVerifier::check(std::string_view wert, IDefdatenSteuernummer*) const {
  if (!isIBANForm(wert) || !std::ranges::all_of(wert.substr(0, 2), isCapital)) {
    return FehlerId::ibanInternationalForm;
  }
  const LandMitIBAN* land = findLand(wert.substr(0, 2), Pruefer::ibanInternational);
  // An unlisted country skips the form and goes on to the check digits, where IBANVerifier would
  // stop with ibanLand.
  if (land != nullptr && !hasFormOfLand(wert, *land)) return FehlerId::ibanInternationalFormDesLandes;
  return isPruefzifferRichtig(wert) ? FehlerId::keiner : FehlerId::ibanInternationalPruefziffer;
}

}  // namespace ostralrules_54_0
