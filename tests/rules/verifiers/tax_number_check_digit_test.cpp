/*
 * Tests the check digit of tax numbers on their 13-digit stored form. One overload of isValid
 * takes a given procedure, the other asks a host for the one that belongs to the number. The tests
 * cover real procedures for all Laender, a number for which no digit is right, and procedure data
 * that do not fit.
 */
#include "rules/verifiers/tax_number_check_digit.h"

#include <gtest/gtest.h>

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "host/zoltapi/tax_offices.h"

namespace ostralrules_54_0 {
namespace {

using zolt::plugin2::iface::Pruefziffernverfahren;

bool isValid(const std::string& steuernummer, const Pruefziffernverfahren& v) {
  return isTaxNumberCheckDigitValid(steuernummer, v.name, v.faktoren, v.summanden);
}

// With the procedure that the host gives for the number.
bool isValid(const std::string& steuernummer) {
  // The number itself holds all that the host needs. For 9143012345677 these are Land 91, tax
  // office 9143 and, after skipping the fifth digit, district 123; the length of the district
  // comes from the Land's format.
  zolt::host::ProcessContext taxOffices;
  const int land = std::stoi(steuernummer.substr(0, 2));
  const int finanzamt = std::stoi(steuernummer.substr(0, 4));
  // The host hands out raw pointers that the caller has to delete, hence the unique_ptr here and
  // for the procedure.
  const auto form = std::unique_ptr<const zolt::plugin2::iface::SteuernummerFormat>(
      taxOffices.getSteuernummerDefinition(land));
  const int bezirk = std::stoi(steuernummer.substr(5, form->laengeGruppe2));
  const auto verfahren = std::unique_ptr<const Pruefziffernverfahren>(
      taxOffices.getPruefziffernverfahren(land, finanzamt, bezirk));
  return isValid(steuernummer, *verfahren);
}

// Seventeen numbers cover the sixteen Laender. Land 11 appears twice, with offices 1127 and 1137,
// as the procedure is chosen by office and district too.
TEST(TaxNumberCheckDigit, OneDigitIsRightForEachLand) {
  for (std::string steuernummer :
       {"2861010234564", "9143012345677", "1127045678906", "1137045123451", "3048023456714", "2460032165433",
        "2217022213579", "2645034524689", "4082011197537", "2340020586429", "5205057811240", "2741036074125",
        "1040014025834", "3236027036914", "3114015048264", "4162016160480", "2130029059372"}) {
    // Has to be read before the loop, which overwrites the last digit.
    const char right = steuernummer.back();
    for (char digit = '0'; digit <= '9'; ++digit) {
      steuernummer.back() = digit;
      EXPECT_EQ(isValid(steuernummer), digit == right) << steuernummer;
    }
  }
}

TEST(TaxNumberCheckDigit, SomeNumbersHaveNoCheckDigit) {
  // The sum leaves a remainder of 1, for which the procedure would want the digit 10.
  const Pruefziffernverfahren elfer{"11er-Verfahren", {0, 5, 4, 3, 0, 2, 7, 6, 5, 4, 3, 2}, {}};
  // The twelfth digit is 6 and its factor 2, so the sum is 12. That leaves 1 modulo 11, and 11 - 1
  // = 10 is no single digit.
  for (char digit = '0'; digit <= '9'; ++digit) {
    EXPECT_FALSE(isValid(std::string("000000000006") + digit, elfer)) << digit;
  }
}

TEST(TaxNumberCheckDigit, RefusesDataOfTheHostThatDoNotFit) {
  const std::vector<Index> twelve(12, 1);
  const std::vector<Index> eleven(11, 1);
  const std::vector<Index> twenty(20, 0);
  const std::string zeros(13, '0');

  // Names are compared with their case, and an unknown one makes the number invalid instead of
  // throwing.
  EXPECT_FALSE(isTaxNumberCheckDigitValid(zeros, "11ER-Verfahren", twelve, {}));
  EXPECT_THROW(isTaxNumberCheckDigitValid(zeros, "11er-Verfahren", eleven, {}), std::runtime_error);
  // The unknown name does not matter here: the number of factors is checked first, and eleven are
  // too few.
  EXPECT_THROW(isTaxNumberCheckDigitValid(zeros, "unbekannt", eleven, {}), std::runtime_error);
  // Summands beyond the twelve digits count for nothing, and without any only the digit 0 is right.
  EXPECT_TRUE(isTaxNumberCheckDigitValid("1000000000009", "2er-Verfahren", twelve, twenty));
  EXPECT_TRUE(isTaxNumberCheckDigitValid("1000000000000", "2er-Verfahren", twelve, {}));
  EXPECT_FALSE(isTaxNumberCheckDigitValid("1000000000009", "2er-Verfahren", twelve, {}));
}

}  // namespace
}  // namespace ostralrules_54_0
