/*
 * Runs tables of bank identifiers through the BIC verifier and two IBAN verifiers and compares the
 * error each returns. Every IBAN row carries two expectations, because the verifiers for known
 * countries and for international use judge the same value differently. No check here needs a
 * host, so all are called with nullptr.
 */
#include "rules/verifiers/bank_numbers.h"

#include <gtest/gtest.h>

namespace ostralrules_54_0 {
namespace {

// The length must be 8 or 11, so 9, 10 and 12 characters are form errors. Small letters pass in
// the bank and place parts, but the country has to be in capitals: deFF gives bicLand, just as the
// unlisted US does.
TEST(BICVerifier, KnowsFormAndCountries) {
  const struct {
    const char* wert;
    FehlerId fehlerId;
  } cases[] = {
      {"ABCDDEFF", FehlerId::keiner},      {"ABCDDEFFXXX", FehlerId::keiner},
      {"abcdDEff1x9", FehlerId::keiner},   {"ABCDADFF", FehlerId::keiner},
      {"ABCDYTFF", FehlerId::keiner},      {"ABCDUSFF", FehlerId::bicLand},
      {"ABCDdeFF", FehlerId::bicLand},     {"", FehlerId::bicForm},
      {"ABCDDEFFX", FehlerId::bicForm},    {"ABCDDEFFXX", FehlerId::bicForm},
      {"ABCDDEFFXXXX", FehlerId::bicForm}, {"ABC1DEFF", FehlerId::bicForm},
      {"ABCDDEF ", FehlerId::bicForm},
  };
  for (const auto& c : cases) EXPECT_EQ(BICVerifier().check(c.wert, nullptr), c.fehlerId) << c.wert;
}

// Check digits are right when the number, with its first four characters moved to the end and
// letters read as A=10 to Z=35, leaves 1 modulo 97. ZZ4312345 becomes 12345353543, which leaves 1;
// ZZ44 leaves 2. IBANVerifier reports the unknown country in both cases.
TEST(IBANVerifier, TellsWhatIsWrongHereAndAbroad) {
  const struct {
    const char* wert;
    FehlerId iban;
    FehlerId international;
  } cases[] = {
      {"DE41500105170123456789", FehlerId::keiner, FehlerId::keiner},
      {"FI2112345600000785", FehlerId::keiner, FehlerId::keiner},
      {"GB29NWBK60161331926819", FehlerId::keiner, FehlerId::keiner},
      {"FR1420041010050500013M02606", FehlerId::keiner, FehlerId::keiner},
      {"FR1420041010050500013m02606", FehlerId::keiner, FehlerId::keiner},
      {"MT84MALT011000012345MTLCAST001S", FehlerId::keiner, FehlerId::keiner},
      {"VA59001123000012345678", FehlerId::keiner, FehlerId::keiner},
      {"BR1800360305000010009795493C1", FehlerId::ibanLand, FehlerId::keiner},
      {"MU17BOMM0101101030300200000MUR", FehlerId::ibanLand, FehlerId::keiner},
      {"ZZ4312345", FehlerId::ibanLand, FehlerId::keiner},
      // Check digits
      {"DE42500105170123456789", FehlerId::ibanPruefziffer, FehlerId::ibanInternationalPruefziffer},
      {"DE41500105170123456798", FehlerId::ibanPruefziffer, FehlerId::ibanInternationalPruefziffer},
      {"ZZ4412345", FehlerId::ibanLand, FehlerId::ibanInternationalPruefziffer},
      // The country's form
      {"DE415001051701234567890", FehlerId::ibanFormDesLandes, FehlerId::ibanInternationalFormDesLandes},
      {"DE4150010517012345678", FehlerId::ibanFormDesLandes, FehlerId::ibanInternationalFormDesLandes},
      {"DE4150010517012345678A", FehlerId::ibanFormDesLandes, FehlerId::ibanInternationalFormDesLandes},
      {"GB29nwbk60161331926819", FehlerId::ibanFormDesLandes, FehlerId::ibanInternationalFormDesLandes},
      {"DE27500105170000000000", FehlerId::ibanFormDesLandes, FehlerId::ibanInternationalFormDesLandes},
      {"VA5900112300001234567", FehlerId::ibanFormDesLandes, FehlerId::ibanInternationalPruefziffer},
      // No IBAN at all
      {"de41500105170123456789", FehlerId::ibanLand, FehlerId::ibanInternationalForm},
      {"DE41 5001 0517 0123 4567 89", FehlerId::ibanForm, FehlerId::ibanInternationalForm},
      {"DE41", FehlerId::ibanForm, FehlerId::ibanInternationalForm},
      {"", FehlerId::ibanForm, FehlerId::ibanInternationalForm},
      {"ZZ431234512345123451234512345123451", FehlerId::ibanForm, FehlerId::ibanInternationalForm},
  };
  // The country's form is judged before the check digits: DE415001051701234567890 leaves 53, yet
  // the form error is expected. DE27500105170000000000 leaves 1 and has the right length, but is
  // still a form error. The short VA number shows a difference: only IBANVerifier reports its
  // form, the international one its check digits.
  for (const auto& c : cases) {
    EXPECT_EQ(IBANVerifier().check(c.wert, nullptr), c.iban) << c.wert;
    EXPECT_EQ(IBANinternationalVerifier().check(c.wert, nullptr), c.international) << c.wert;
  }
}

}  // namespace
}  // namespace ostralrules_54_0
