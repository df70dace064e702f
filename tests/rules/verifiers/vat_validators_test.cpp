#include "rules/verifiers/vat_validators.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace ostralrules_54_0 {
namespace {

TEST(VatValidators, KnowHowEachCountryBuildsItsNumbers) {
  const struct {
    const char* land;
    std::vector<const char*> valid;
    std::vector<const char*> invalid;
  } cases[] = {
      {"AT", {"U12345675"}, {"U12345676", "u12345675", "U1234567", "112345675"}},
      // A multiple of 97 has the check number 97.
      {"BE", {"0123456749", "0000009797"}, {"0123456750", "0000009700", "2123456749"}},
      // Ten digits: of a citizen (also born after 1999), a foreigner and another person.
      {"BG",
       {"123456786", "8501211231", "8541211231", "8513211236", "8513211237"},
       {"123456787", "8513211231"}},
      {"CY", {"10234567S"}, {"10234567T", "70234567J", "80234567L", "12345678F"}},
      // Companies; persons with and without check digit, women, and those without a date of birth.
      {"CZ",
       {"12345679", "530121123", "8501211235", "8571211231", "612345670"},
       {"12345678", "91234565", "540121123", "8501211236", "5301211234", "8541211239", "612345671"}},
      {"DE", {"123456788"}, {"123456789", "012345679", "12345678", "12345678A"}},
      {"DK", {"12345674"}, {"12345675", "01234501"}},
      {"EE", {"101234568"}, {"101234567", "201234565"}},
      {"EL", {"123456783"}, {"123456784"}},
      {"ES",
       {"A12345674", "J12345674", "Q1234567D", "12345678Z", "X1234567L", "Y1234567X", "Z1234567R"},
       {"A12345675", "Q12345674", "J1234567D", "12345678A", "T1234567L", "X1234567l"}},
      {"FI", {"12345671"}, {"12345672"}},
      {"FR", {"11123456782", "A0123456782", "0L123456782"}, {"12123456782", "a0123456782", "O0123456782"}},
      // The kinds of numbers, and the ranges that each leaves out.
      {"GB",
       {"123456782", "123456727", "123456727001", "949000040", "GD499", "HA500"},
       {"123456728", "123456727000", "949000138", "012345620", "012345662", "000000000", "GD500", "HA499"}},
      {"HR", {"12345678903", "00000000001"}, {"12345678904"}},
      {"HU", {"12345676"}, {"12345677"}},
      {"IE",
       {"1234567T", "1234506W", "1234567FA", "8Z45678R"},
       {"1234567U", "1234567RJ", "1?34567T", "8z45678R"}},
      {"IT",
       {"12345670124", "12345671205", "12345671213", "12345678887", "12345679992"},
       {"12345670125", "12345670009", "12345671015", "12345671197"}},
      // The second weighting may fit where the first does not.
      {"LT", {"123456715", "123456710", "123456789011"}, {"123456716", "123456725", "123456789012"}},
      {"LU", {"12345613"}, {"12345614"}},
      // A date of birth has no check digit.
      {"LV", {"40123456783", "29020012340", "29020012341"}, {"40123456784", "29020112349"}},
      {"MT", {"12345634", "10000125"}, {"12345635", "10000034"}},
      {"NL",
       {"123456782B01", "123456789B13", "AB+*56789064", "123456782B+5"},
       {"123456783B01", "123456782B00", "123456782b01", "123456782A01", "123456789B14", "123456782B++"}},
      {"PL", {"1234567802"}, {"1234567803"}},
      {"PT", {"123456789"}, {"123456788"}},
      {"RO", {"1234567897", "12340", "0000012340"}, {"1234567898", "12341", "2340", "00000012340"}},
      {"SE", {"123456789701"}, {"123456789801", "123456789702"}},
      {"SI", {"12345679", "12345601"}, {"12345678"}},
      {"SK", {"1234567895"}, {"1234567896", "1254567809"}},
      {"XI", {"123456727", "GD499"}, {"123456728"}},
      // Greece is EL.
      {"GR", {}, {"123456783"}},
      {"", {}, {"123456783"}},
  };
  for (const auto& c : cases) {
    for (const char* nummer : c.valid) EXPECT_TRUE(isUStIdNrValid(c.land, nummer)) << c.land << nummer;
    for (const char* nummer : c.invalid) EXPECT_FALSE(isUStIdNrValid(c.land, nummer)) << c.land << nummer;
  }
}

TEST(VatValidators, AnyTextIsOnlyInvalid) {
  for (const char* land :
       {"AT", "BE", "BG", "CY", "CZ", "DE", "DK", "EE", "EL", "ES", "FI", "FR", "GB", "HR",
        "HU", "IE", "IT", "LT", "LU", "LV", "MT", "NL", "PL", "PT", "RO", "SE", "SI", "SK"}) {
    for (std::size_t length = 0; length < 14; ++length) {
      for (const char c : {'\0', '\xC3', '/', ':', 'a'}) {
        std::string nummer(length, c);
        EXPECT_FALSE(isUStIdNrValid(land, nummer)) << land << length;
        // Broken only at its end, where some checks look first.
        if (length > 0) nummer.replace(0, length - 1, length - 1, '1');
        EXPECT_FALSE(isUStIdNrValid(land, nummer)) << land << length;
      }
    }
  }
}

}  // namespace
}  // namespace ostralrules_54_0
