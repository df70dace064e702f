/*
 * Checks which mail addresses EMailVerifier accepts and which it refuses with its one error,
 * FehlerId::email.
 */
#include "rules/verifiers/email.h"

#include <gtest/gtest.h>

#include <string>

namespace ostralrules_54_0 {
namespace {

FehlerId check(const std::string& wert) { return EMailVerifier().check(wert, nullptr); }

// The last label must be a known top-level domain, in capitals or small letters. It may stand
// alone, which is why a@aaa passes while a@example does not.
TEST(EMailVerifier, AcceptsAddressesInKnownDomains) {
  for (const char* wert :
       {"a.b@example.de", "A.B@EXAMPLE.DE", "..a..@example.com", "o'neill+x@a-b.example.museum", "a@aaa",
        "a@example.zw", "a@example.xn--vermgensberater-ctb", "a@example.XN--VERMGENSBERATUNG-PWB"}) {
    EXPECT_EQ(check(wert), FehlerId::keiner) << wert;
  }
  // 63 characters is the longest label that DNS allows; the refusing test tries 64.
  EXPECT_EQ(check("a@" + std::string(63, 'b') + ".de"), FehlerId::keiner);
}

TEST(EMailVerifier, RefusesAllOthers) {
  for (const char* wert :
       {"", "a", "@example.de", "a@", "a@example", "a@example.d", "a@example.de.", "a@example..de",
        "a@-example.de", "a@example-.de", "a@b@example.de", "a b@example.de", "a@example.de ",
        "a@example.de\n", "ä@example.de", "a@exämple.de", "a@example.2021042200", "a@example.zw\nAAA"}) {
    EXPECT_EQ(check(wert), FehlerId::email) << wert;
  }
  EXPECT_EQ(check("a@" + std::string(64, 'b') + ".de"), FehlerId::email);
  // A matcher that recurses for each character could exhaust the stack on a value this long.
  EXPECT_EQ(check(std::string(1'000'000, 'a')), FehlerId::email);
}

}  // namespace
}  // namespace ostralrules_54_0
