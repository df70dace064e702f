#include "rules/verifiers/vat_validators.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <string>

#include "rules/base/date_time.h"
#include "rules/verifiers/digits.h"

namespace ostralrules_54_0 {

namespace {

// One function for each country, in the order of their codes. `n` is the number without its country.

constexpr std::string_view kGrossbuchstaben = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

constexpr bool isGrossbuchstabe(char c) { return c >= 'A' && c <= 'Z'; }

constexpr bool isOneOf(char c, std::string_view characters) {
  return characters.find(c) != std::string_view::npos;
}

constexpr int digitAt(std::string_view n, std::size_t position) { return n[position] - '0'; }
constexpr int lastDigit(std::string_view n) { return n.back() - '0'; }

// Austria: U and eight digits. U12345675 is valid, U12345676 is not.
bool isValidAT(std::string_view n) {
  if (!n.starts_with('U') || !isDigits(n.substr(1), 8)) return false;
  return (luhnSum(n.substr(1, 7), 1) + 4 + lastDigit(n)) % 10 == 0;
}

// Belgium: 0 or 1, seven digits and two check digits from 01 to 97. 0123456749 is valid, 0123456750 is not.
bool isValidBE(std::string_view n) {
  if (!isDigits(n, 10) || digitAt(n, 0) > 1) return false;
  return toNumber(n.substr(8)) == 97 - toNumber(n.substr(0, 8)) % 97;
}

// Bulgaria: nine digits for companies, of which 123456786 is valid and 123456787 is not; ten digits for
// others. Those of citizens begin with their date of birth, with 20 added to the month before 1900 and 40
// after 1999; foreigners and all others have check digits of their own.
bool isValidBG(std::string_view n) {
  if (isDigits(n, 9)) {
    const int rest = weightedSum(n, {1, 2, 3, 4, 5, 6, 7, 8}) % 11;
    return lastDigit(n) == (rest < 10 ? rest : weightedSum(n, {3, 4, 5, 6, 7, 8, 9, 10}) % 11 % 10);
  }
  if (!isDigits(n, 10)) return false;
  const auto monat = toNumber(n.substr(2, 2));
  const bool geburtsdatum =
      monat <= 52 && isShortDate(toNumber(n.substr(4, 2)), monat % 20, toNumber(n.substr(0, 2)));
  return (geburtsdatum && weightedSum(n, {2, 4, 8, 5, 10, 9, 7, 3, 6}) % 11 % 10 == lastDigit(n)) ||
         weightedSum(n, {21, 19, 17, 13, 11, 9, 7, 3, 1}) % 10 == lastDigit(n) ||
         weightedSum(n, {4, 3, 2, 7, 6, 5, 4, 3, 2, 1}) % 11 == 0;
}

// Cyprus: eight digits and a check letter. 10234567S is valid, 10234567T is not; none begins with 12, 7 or 8.
bool isValidCY(std::string_view n) {
  if (n.size() != 9 || !isDigits(n.substr(0, 8))) return false;
  if (n.starts_with("12") || n.starts_with('7') || n.starts_with('8')) return false;
  constexpr int kUngeradeStelle[] = {1, 0, 5, 7, 9, 13, 15, 17, 19, 21};
  int summe = 0;
  for (std::size_t i = 0; i < 8; ++i) {
    summe += i % 2 == 0 ? kUngeradeStelle[digitAt(n, i)] : digitAt(n, i);
  }
  return n[8] == kGrossbuchstaben[summe % 26];
}

// Czech Republic: eight digits for companies, of which 12345679 is valid and 12345678 is not. Persons have a
// number that begins with their date of birth (year, month, day), women with 50 added to the month: nine
// digits without check digit for those born before 1954, later ten, where 20 more may be added to the month.
// Nine digits that begin with 6 are for persons without such a number.
bool isValidCZ(std::string_view n) {
  if (!isDigits(n)) return false;
  if (n.size() == 8) {
    return digitAt(n, 0) != 9 && lastDigit(n) == (11 - weightedSum(n, {8, 7, 6, 5, 4, 3, 2}) % 11) % 10;
  }
  if (n.size() != 9 && n.size() != 10) return false;
  const auto jahr = toNumber(n.substr(0, 2));
  const auto monat = toNumber(n.substr(2, 2));
  const auto tag = toNumber(n.substr(4, 2));
  if (n.size() == 9) {
    if (jahr <= 53 && isShortDate(tag, monat > 12 ? monat - 50 : monat, jahr)) return true;
    return digitAt(n, 0) == 6 &&
           lastDigit(n) == (weightedSum(n.substr(1), {8, 7, 6, 5, 4, 3, 2}) % 11 + 8) % 10;
  }
  // Years below 54 are those of this century, which must have begun.
  if (toNumber(n) % 11 != 0 || (jahr < 54 && jahr > currentGermanDate().year % 100)) return false;
  return monat % 50 <= 32 && isShortDate(tag, monat % 50 % 20, jahr);
}

// Germany: nine digits, the first not 0. 123456788 is valid, 123456789 is not.
bool isValidDE(std::string_view n) { return !n.starts_with('0') && isWIdNrValid(n); }

// Denmark: eight digits, the first not 0. 12345674 is valid, 12345675 is not.
bool isValidDK(std::string_view n) {
  return isDigits(n, 8) && digitAt(n, 0) != 0 && weightedSum(n, {2, 7, 6, 5, 4, 3, 2, 1}) % 11 == 0;
}

// Estonia: nine digits that begin with 10. 101234568 is valid, 101234567 is not.
bool isValidEE(std::string_view n) {
  return isDigits(n, 9) && n.starts_with("10") && weightedSum(n, {3, 7, 1, 3, 7, 1, 3, 7, 1}) % 10 == 0;
}

// Greece: nine digits. 123456783 is valid, 123456784 is not.
bool isValidEL(std::string_view n) {
  return isDigits(n, 9) && weightedSum(n, {256, 128, 64, 32, 16, 8, 4, 2}) % 11 % 10 == lastDigit(n);
}

// Spain: a letter for the kind of company, seven digits and a check digit or, for some kinds, a check letter:
// A12345674 and Q1234567D are valid, A12345675 is not. Persons have eight digits, or K, L, M, X, Y or Z and
// seven, and a check letter: 12345678Z and X1234567L are valid.
bool isValidES(std::string_view n) {
  if (n.size() != 9 || !isDigits(n.substr(1, 7))) return false;
  const char art = n[0];
  const char pruefzeichen = n[8];
  const int summe = luhnSum(n.substr(1, 7), 0) % 10;
  if (isDigit(pruefzeichen)) return isOneOf(art, "ABCDEFGHJUV") && (summe + lastDigit(n)) % 10 == 0;
  if (isOneOf(art, "ABCDEFGHNPQRSW")) return pruefzeichen == kGrossbuchstaben[9 - summe];

  auto person = toNumber(n.substr(1, 7));
  if (isDigit(art)) {
    person += digitAt(n, 0) * 10'000'000;
  } else if (art == 'Y') {
    person += 10'000'000;
  } else if (art == 'Z') {
    person += 20'000'000;
  } else if (!isOneOf(art, "KLMX")) {
    return false;
  }
  return pruefzeichen == "TRWAGMYFPDXBNJZSQVHLCKE"[person % 23];
}

// Finland: eight digits. 12345671 is valid, 12345672 is not.
bool isValidFI(std::string_view n) {
  return isDigits(n, 8) && weightedSum(n, {7, 9, 10, 5, 8, 4, 2, 1}) % 11 == 0;
}

// What a character of a French key with letters counts; I and O are not used.
std::optional<int> frenchValue(char c) {
  const auto value = std::string_view("0123456789ABCDEFGHJKLMNPQRSTUVWXYZ").find(c);
  if (value == std::string_view::npos) return std::nullopt;
  return static_cast<int>(value);
}

// France: a key of two characters and the nine digits of the company. 11123456782, A0123456782 and
// 0L123456782 are valid, 12123456782 is not.
bool isValidFR(std::string_view n) {
  if (n.size() != 11 || !isDigits(n.substr(2))) return false;
  const auto unternehmen = toNumber(n.substr(2));
  if (isDigits(n.substr(0, 2))) return toNumber(n.substr(0, 2)) == (100 * unternehmen + 12) % 97;

  const auto erstes = frenchValue(n[0]);
  const auto zweites = frenchValue(n[1]);
  if (!erstes || !zweites) return false;
  const int schluessel = isDigit(n[0]) ? 24 * *erstes + *zweites - 10 : 34 * *erstes + *zweites - 100;
  return schluessel % 11 == (unternehmen + schluessel / 11 + 1) % 11;
}

// Great Britain and Northern Ireland: nine digits, which a branch of three digits may follow. 123456727 is
// valid, 123456728 is not. Numbers of the newer kind have another check number (55 less), and neither kind
// uses all numbers. Departments of the government are GD000 to GD499, health authorities HA500 to HA999.
bool isValidGB(std::string_view n) {
  if (n.size() == 5) {
    if (!isDigits(n.substr(2))) return false;
    return n.starts_with(toNumber(n.substr(2)) < 500 ? "GD" : "HA");
  }
  if ((n.size() != 9 && n.size() != 12) || !isDigits(n)) return false;
  if (n.substr(9) == "000" || toNumber(n.substr(0, 9)) == 0) return false;

  const auto nummer = toNumber(n.substr(0, 7));
  const auto isBetween = [&](int von, int bis) { return von <= nummer && nummer <= bis; };
  const int summe = weightedSum(n, {8, 7, 6, 5, 4, 3, 2, 10, 1});
  if (summe % 97 == 0) {
    return !isBetween(100'000, 999'999) && !isBetween(9'490'001, 9'700'000) &&
           !isBetween(9'990'001, 9'999'999);
  }
  return (summe + 55) % 97 == 0 && !isBetween(1, 1'000'000);
}

// Croatia: eleven digits. 12345678903 is valid, 12345678904 is not.
bool isValidHR(std::string_view n) { return isDigits(n, 11) && hasCheckDigitMod11And10(n); }

// Hungary: eight digits. 12345676 is valid, 12345677 is not.
bool isValidHU(std::string_view n) {
  return isDigits(n, 8) && weightedSum(n, {9, 7, 3, 1, 9, 7, 3, 1}) % 10 == 0;
}

// Ireland: seven digits and a check letter, to which a letter from A to I may be added: 1234567T and
// 1234567FA are valid, 1234567U is not. Old numbers have a letter in the second place, which does not count:
// 8Z45678R.
bool isValidIE(std::string_view n) {
  if (n.size() != 8 && n.size() != 9) return false;
  std::string ziffern(n.substr(0, 7));
  int summe = 0;
  if (n.size() == 9) {
    if (n[8] < 'A' || n[8] > 'I') return false;
    summe = 9 * (n[8] - 'A' + 1);
  } else if (isGrossbuchstabe(n[1])) {
    ziffern = "0" + ziffern.substr(2) + ziffern[0];
  }
  if (!isDigits(ziffern)) return false;
  summe += weightedSum(ziffern, {8, 7, 6, 5, 4, 3, 2});
  return n[7] == "WABCDEFGHIJKLMNOPQRSTUV"[summe % 23];
}

// Italy: seven digits, three for the tax office and a check digit. 12345670124 is valid, 12345670125 is not.
bool isValidIT(std::string_view n) {
  if (!isDigits(n, 11)) return false;
  const auto amt = toNumber(n.substr(7, 3));
  if ((amt < 1 || amt > 100) && amt != 120 && amt != 121 && amt != 888 && amt != 999) return false;
  return (luhnSum(n.substr(0, 10), 1) + lastDigit(n)) % 10 == 0;
}

// Lithuania: nine digits, or twelve for those who are taxed for a time only; the last but one is 1. 123456715
// and 123456789011 are valid, 123456716 is not.
bool isValidLT(std::string_view n) {
  if (!isDigits(n, 9) && !isDigits(n, 12)) return false;
  if (n[n.size() - 2] != '1') return false;
  const std::string_view davor = n.substr(0, n.size() - 1);
  return weightedSum(davor, {1, 2, 3, 4, 5, 6, 7, 8, 9, 1, 2}) % 11 == lastDigit(n) ||
         weightedSum(davor, {3, 4, 5, 6, 7, 8, 9, 1, 2, 3, 4}) % 11 % 10 == lastDigit(n);
}

// Luxembourg: six digits and two check digits. 12345613 is valid, 12345614 is not.
bool isValidLU(std::string_view n) {
  return isDigits(n, 8) && toNumber(n.substr(0, 6)) % 89 == toNumber(n.substr(6));
}

// Latvia: eleven digits. Those of companies have a check digit: 40123456783 is valid, 40123456784 is not.
// Those of persons begin with their date of birth (day, month, year) and have none.
bool isValidLV(std::string_view n) {
  if (!isDigits(n, 11)) return false;
  return lastDigit(n) == (14 - weightedSum(n, {9, 1, 4, 8, 3, 10, 2, 5, 7, 6}) % 11) % 11 ||
         isShortDate(toNumber(n.substr(0, 2)), toNumber(n.substr(2, 2)), toNumber(n.substr(4, 2)));
}

// Malta: six digits, above 100000, and two check digits from 01 to 37. 12345634 is valid, 12345635 is not.
bool isValidMT(std::string_view n) {
  if (!isDigits(n, 8) || toNumber(n.substr(0, 6)) <= 100'000) return false;
  return toNumber(n.substr(6)) == 37 - weightedSum(n, {3, 4, 6, 7, 8, 9}) % 37;
}

// Remainder by 97 of a text whose letters count as 10 to 35, + as 36 and * as 37. Nothing for other
// characters.
std::optional<int> remainderBy97(std::string_view text) {
  constexpr std::string_view kWerte = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ+*";
  int rest = 0;
  for (const char c : text) {
    const auto wert = kWerte.find(c);
    if (wert == std::string_view::npos) return std::nullopt;
    rest = (rest * (wert < 10 ? 10 : 100) + static_cast<int>(wert)) % 97;
  }
  return rest;
}

// Netherlands: twelve characters, the last two a number from 01 on. Companies have nine digits, the last of
// which is the check digit, and B: 123456782B01 is valid, 123456783B01 is not. Persons have ten characters,
// among them "+" and "*", and check digits over all: 123456789B13 is valid.
bool isValidNL(std::string_view n) {
  if (n.size() != 12) return false;
  const std::string_view endung = n.substr(n[10] == '+' ? 11 : 10);  // "+5" counts as 5
  if (!isDigits(endung) || toNumber(endung) == 0) return false;
  if (isDigits(n.substr(0, 9)) && n[9] == 'B' &&
      weightedSum(n, {9, 8, 7, 6, 5, 4, 3, 2}) % 11 == digitAt(n, 8)) {
    return true;
  }
  return toNumber(endung) >= 2 && toNumber(endung) <= 98 && remainderBy97("NL" + std::string(n)) == 1;
}

// Poland: ten digits. 1234567802 is valid, 1234567803 is not.
bool isValidPL(std::string_view n) {
  return isDigits(n, 10) && weightedSum(n, {6, 5, 7, 2, 3, 4, 5, 6, 7}) % 11 == lastDigit(n);
}

// Portugal: nine digits. 123456789 is valid, 123456788 is not.
bool isValidPT(std::string_view n) {
  return isDigits(n, 9) && lastDigit(n) == (11 - weightedSum(n, {9, 8, 7, 6, 5, 4, 3, 2}) % 11) % 11 % 10;
}

// Romania: five to ten digits. 1234567897 and 12340 are valid, 12341 is not.
bool isValidRO(std::string_view n) {
  if (n.size() < 5 || n.size() > 10 || !isDigits(n)) return false;
  const std::string zehnstellig = std::string(10 - n.size(), '0').append(n);
  return 10 * weightedSum(zehnstellig, {7, 5, 3, 2, 1, 7, 5, 3, 2}) % 11 % 10 == lastDigit(n);
}

// Sweden: ten digits and 01. 123456789701 is valid, 123456789801 is not.
bool isValidSE(std::string_view n) {
  return isDigits(n, 12) && n.ends_with("01") && (luhnSum(n.substr(0, 9), 0) + digitAt(n, 9)) % 10 == 0;
}

// Slovenia: eight digits, the first not 0. 12345679 is valid, 12345678 is not.
bool isValidSI(std::string_view n) {
  if (!isDigits(n, 8) || digitAt(n, 0) == 0) return false;
  const int rest = weightedSum(n, {8, 7, 6, 5, 4, 3, 2}) % 11;
  return rest != 0 && lastDigit(n) == (11 - rest) % 10;
}

// Slovakia: ten digits that 11 divides, the first not 0 and the third 2, 3, 4, 7, 8 or 9. 1234567895 is
// valid, 1234567896 is not.
bool isValidSK(std::string_view n) {
  return isDigits(n, 10) && digitAt(n, 0) != 0 && isOneOf(n[2], "234789") && toNumber(n) % 11 == 0;
}

struct Land {
  std::string_view kuerzel;
  bool (*isValid)(std::string_view nummer);
};

constexpr Land kLaender[] = {
    {"AT", isValidAT}, {"BE", isValidBE}, {"BG", isValidBG}, {"CY", isValidCY}, {"CZ", isValidCZ},
    {"DE", isValidDE}, {"DK", isValidDK}, {"EE", isValidEE}, {"EL", isValidEL}, {"ES", isValidES},
    {"FI", isValidFI}, {"FR", isValidFR}, {"GB", isValidGB}, {"HR", isValidHR}, {"HU", isValidHU},
    {"IE", isValidIE}, {"IT", isValidIT}, {"LT", isValidLT}, {"LU", isValidLU}, {"LV", isValidLV},
    {"MT", isValidMT}, {"NL", isValidNL}, {"PL", isValidPL}, {"PT", isValidPT}, {"RO", isValidRO},
    {"SE", isValidSE}, {"SI", isValidSI}, {"SK", isValidSK}, {"XI", isValidGB},
};

}  // namespace

bool isUStIdNrValid(std::string_view laenderkuerzel, std::string_view nummer) {
  const auto land = std::ranges::find(kLaender, laenderkuerzel, &Land::kuerzel);
  return land != std::end(kLaender) && land->isValid(nummer);
}

bool isWIdNrValid(std::string_view ziffern) {
  return isDigits(ziffern, 9) && hasCheckDigitMod11And10(ziffern);
}

}  // namespace ostralrules_54_0
