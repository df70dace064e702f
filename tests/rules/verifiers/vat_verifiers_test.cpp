/*
 * Feeds tables of texts to the verifiers for tax numbers and compares the FehlerId that check
 * returns with the expected one, where keiner means accepted. The tables go through expectErrors,
 * which gets the verifier as its template argument and passes nullptr as the host. A text gets a
 * single error even if it breaks several rules, so the rows also fix the order in which the rules
 * are applied.
 */
#include "rules/verifiers/vat_verifiers.h"

#include <gtest/gtest.h>

namespace ostralrules_54_0 {
namespace {

// Being in an unnamed namespace, this type doesn't clash with the different Case of
// verifier_test.cpp.
struct Case {
  const char* wert;
  FehlerId fehler;
};

// Verifier can't be deduced from the arguments, so a call has to name it. Each row gets a new
// verifier, so no row depends on an earlier one.
template <typename Verifier>
void expectErrors(std::initializer_list<Case> cases) {
  for (const Case& c : cases) EXPECT_EQ(Verifier().check(c.wert, nullptr), c.fehler) << c.wert;
}

TEST(VatVerifiers, UStIdNr) {
  // Characters are judged before the length: with Ü the text has no wrong number of characters,
  // only a wrong one. The length counts without the country, so XX1234 has four characters and is
  // too short. An unknown country such as GR fails only at the last step, once form and length
  // fit.
  expectErrors<UStIdNrVerifier>({{"DE123456788", FehlerId::keiner},
                                 {"ATU12345675", FehlerId::keiner},
                                 {"NL123456782B+5", FehlerId::keiner},
                                 {"", FehlerId::ustIdNrForm},
                                 {"D", FehlerId::ustIdNrForm},
                                 {"de123456788", FehlerId::ustIdNrForm},
                                 {"DE 123456788", FehlerId::ustIdNrForm},
                                 {"DE12345678Ü", FehlerId::ustIdNrForm},
                                 {"DE", FehlerId::ustIdNrLaengeDeutsch},
                                 {"DE1234567888", FehlerId::ustIdNrLaengeDeutsch},
                                 {"AT", FehlerId::ustIdNrZuKurz},
                                 {"XX1234", FehlerId::ustIdNrZuKurz},
                                 {"XX1234567890123", FehlerId::ustIdNrZuLang},
                                 {"DE123456789", FehlerId::ustIdNrUngueltig},
                                 {"DE012345679", FehlerId::ustIdNrUngueltig},
                                 {"GR123456783", FehlerId::ustIdNrUngueltig},
                                 {"SE1234567897+1", FehlerId::ustIdNrUngueltig}});
}

TEST(VatVerifiers, DeutscheUStIdNr) {
  // Here the length comes first and counts characters, not bytes: 12345678Ü has nine characters in
  // ten bytes and so fails by its form. A leading zero is an error of form too, while
  // UStIdNrVerifier calls the same number ungueltig.
  expectErrors<DeutscheUStIdNrVerifier>({{"123456788", FehlerId::keiner},
                                         {"", FehlerId::deutscheUStIdNrLaenge},
                                         {"12345678", FehlerId::deutscheUStIdNrLaenge},
                                         {"DE123456788", FehlerId::deutscheUStIdNrLaenge},
                                         {"012345679", FehlerId::deutscheUStIdNrForm},
                                         {"12345678Ü", FehlerId::deutscheUStIdNrForm},
                                         {"123456789", FehlerId::deutscheUStIdNrUngueltig}});
}

TEST(VatVerifiers, WIdNr) {
  // Unlike a UStIdNr, this number may begin with a zero. A wrong length has no error of its own
  // but counts as wrong form.
  expectErrors<WIdNrVerifier>({{"DE123456788", FehlerId::keiner},
                               {"DE012345679", FehlerId::keiner},
                               {"de012345679", FehlerId::wIdNrForm},
                               {"DE01234567", FehlerId::wIdNrForm},
                               {"", FehlerId::wIdNrForm},
                               {"DE012345678", FehlerId::wIdNrUngueltig}});
  // The suffix is a hyphen and five digits from 00001 to 99999. The check digit is that of the
  // number before the hyphen: 01234567 needs a 9, so an 8 fails whatever the suffix.
  expectErrors<WIdNrUVerifier>({{"DE012345679-00001", FehlerId::keiner},
                                {"DE012345679-99999", FehlerId::keiner},
                                {"DE012345679-00000", FehlerId::wIdNrUForm},
                                {"DE012345679-0001", FehlerId::wIdNrUForm},
                                {"DE012345679/00001", FehlerId::wIdNrUForm},
                                {"DE012345679", FehlerId::wIdNrUForm},
                                {"DE", FehlerId::wIdNrUForm},
                                {"DE012345678-00001", FehlerId::wIdNrUUngueltig}});
}

}  // namespace
}  // namespace ostralrules_54_0
