/*
 * Decides whether the last of 13 digits follows from the twelve before it, with the procedure and
 * factors the caller passes in. Each procedure turns a digit and its factor into a contribution,
 * adds these up and compares a remainder, or what the sum lacks to the next multiple, with the
 * check digit. The digit functions feed the 2er-Verfahren and refuse negative numbers, because %
 * would keep the sign.
 */
#include "rules/verifiers/tax_number_check_digit.h"

#include <algorithm>
#include <cstddef>
#include <stdexcept>

namespace ostralrules_54_0 {

namespace {

constexpr std::size_t kStellen = 12;  // digits before the check digit

void requireNotNegative(Index n) {
  if (n < 0) throw std::domain_error("Parameter ist negativ.");
}

// What a sum lacks to the next multiple of the modulus.
Index ergaenzung(Index summe, Index modul) { return (modul - summe % modul) % modul; }

}  // namespace

Index modulo10(Index n) {
  requireNotNegative(n);
  return n % 10;
}

Index quersumme(Index n) {
  requireNotNegative(n);
  Index summe = 0;
  for (; n > 0; n /= 10) summe += n % 10;
  return summe;
}

// Terminates because the digit sum of a number from 10 on is smaller than the number; 0 to 9 come
// back unchanged.
Index einstelligeQuersumme(Index n) {
  requireNotNegative(n);
  while (n >= 10) n = quersumme(n);
  return n;
}

bool isTaxNumberCheckDigitValid(std::string_view steuernummer, std::string_view verfahren,
                                std::span<const Index> faktoren, std::span<const Index> summanden) {
  // Comes first, so wrong factors throw even for a number of the wrong length, and `faktoren[i]`
  // stays in range below.
  if (faktoren.size() != kStellen) {
    throw std::runtime_error(
        "Der Array mit den im Pruefziffernverfahren notwendigen Faktoren hat nicht die erwartete Laenge 12.");
  }
  if (steuernummer.size() != kStellen + 1) return false;

  // Expects digits: other characters are not refused here and would give values outside 0 to 9.
  const auto ziffer = [&](std::size_t stelle) -> Index { return steuernummer[stelle] - '0'; };
  // Adds up what `beitrag` makes of each of the first digits.
  const auto summe = [](std::size_t stellen, auto beitrag) {
    Index ergebnis = 0;
    for (std::size_t i = 0; i < stellen; ++i) ergebnis += beitrag(i);
    return ergebnis;
  };
  const auto produkt = [&](std::size_t i) { return ziffer(i) * faktoren[i]; };
  const Index pruefziffer = ziffer(kStellen);

  // With modulus 11 the result can be 10, which no digit equals, so such a number is invalid
  // whatever its last digit. A sum of 45 needs 10 more to reach 55.
  if (verfahren == "11er-Verfahren") return pruefziffer == ergaenzung(summe(kStellen, produkt), 11);
  if (verfahren == "11er-Verfahren-NRW") return pruefziffer == summe(kStellen, produkt) % 11;
  if (verfahren == "modifiziertes 11er-Verfahren") {
    const auto einstellig = [&](std::size_t i) {
      const Index p = produkt(i);
      // For products from 10 to 19 this is the digit sum: 18 gives 8 + 1 = 9.
      return p < 10 ? p : p % 10 + 1;
    };
    return pruefziffer == ergaenzung(summe(kStellen, einstellig), 10);
  }
  if (verfahren == "2er-Verfahren") {
    const auto verschoben = [&](std::size_t i) {
      // Digit 7, summand 9 and factor 8: 16 becomes 6, 6 * 8 = 48, then 12, then 3.
      return einstelligeQuersumme(modulo10(ziffer(i) + summanden[i]) * faktoren[i]);
    };
    // Positions without a summand add nothing, and summands after the twelfth are ignored.
    return pruefziffer == ergaenzung(summe(std::min(kStellen, summanden.size()), verschoben), 10);
  }
  return false;
}

}  // namespace ostralrules_54_0
