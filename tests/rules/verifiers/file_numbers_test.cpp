#include "rules/verifiers/file_numbers.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/rules/verifiers/tax_office_data.h"

namespace ostralrules_54_0 {
namespace {

struct Case {
  const char* wert;
  FehlerId fehler;
};

// Google Test builds this fixture anew for each test, so host.asked starts at 0 every time.
struct EinheitswertAktenzeichen : testing::Test {
  TaxOfficeData host;
  const EWAzVerifier verifier{};
};

// The first four digits name the tax office and the fifth is a fixed digit of the Land: 4 in
// 91024..., 5 in 52055..., 0 in 21300.... A digit that fits another Land gives ewAzKennziffer, as
// 0 does after 9102 and 4 after 2130, whereas a 1 is already a form error.
TEST_F(EinheitswertAktenzeichen, FollowsTheRulesOfItsLand) {
  const Case cases[] = {
      {"9102412345678901233", FehlerId::keiner},
      {"2861412345678901233", FehlerId::keiner},
      {"2645412345678901234", FehlerId::keiner},
      {"2322412345678901239", FehlerId::keiner},
      {"520551231456788", FehlerId::keiner},
      {"2130029059372", FehlerId::keiner},
      {"9102412345678901234", FehlerId::ewAzPruefziffer},
      {"2861412345678901234", FehlerId::ewAzPruefziffer},
      {"2322412345678901230", FehlerId::ewAzPruefziffer},
      {"520551231456789", FehlerId::ewAzPruefziffer},
      {"2130029059373", FehlerId::ewAzPruefziffer},
      {"9102012345678901233", FehlerId::ewAzKennziffer},
      {"2130429059372", FehlerId::ewAzKennziffer},
      {"9302412345678901233", FehlerId::ewAzFinanzamt},
      {"9102112345678901233", FehlerId::ewAzForm},
      {"28614123456789012", FehlerId::ewAzForm},
      {"520551232456788", FehlerId::ewAzForm},  // the ninth digit is 1 or 3
      {"2130000059372", FehlerId::ewAzForm},    // districts are 001 to 898
      {"2130089959372", FehlerId::ewAzForm},
      {"6502412345678901233", FehlerId::ewAzForm},
      {"91024123456789012a3", FehlerId::ewAzForm},
      {"-9", FehlerId::ewAzForm},
      {"9", FehlerId::ewAzForm},
      {"", FehlerId::ewAzForm},
  };
  for (const Case& c : cases) EXPECT_EQ(verifier.check(c.wert, &host), c.fehler) << c.wert;
}

// Office 9102 is in the verifier's own table, so the host is not asked and the counter stays 0.
// Office 9116 is not, and its number reaches the host.
TEST_F(EinheitswertAktenzeichen, AsksTheHostOnlyForUnknownTaxOffices) {
  verifier.check("9102412345678901233", &host);
  EXPECT_EQ(host.asked, 0);
  verifier.check("9116412345678901233", &host);
  EXPECT_EQ(host.asked, 9116);
}

// The display drops the Land's prefix and the fixed fifth digit: 9 102 4 12345678901233 becomes
// 10212345678901233@BY. The way back has to restore both from the letters after the @.
TEST_F(EinheitswertAktenzeichen, IsShownWithItsLand) {
  const struct {
    const char* gespeichert;
    const char* angezeigt;
    const char* eingegeben;
  } cases[] = {
      {"9102412345678901233", "10212345678901233@BY", "102/123/4567.890 123-3@BY"},
      {"2861412345678901233", "6112345678901233@BW", "61/123/4567/890/123/3@BW"},
      {"520551231456788", "2051231456788@NW", "205/123-1-45678.8@NW"},
      {"2130029059372", "3029059372@SH", "30/290/59372@SH"},
  };
  for (const auto& c : cases) {
    const auto anzeige = verifier.convertToDisplay(c.gespeichert, &host);
    EXPECT_EQ(anzeige.wert, c.angezeigt);
    EXPECT_EQ(anzeige.meldung, "");
    // Separators are optional on input, and slash, dot, blank and hyphen are all taken. Both
    // spellings must lead to the same stored value.
    for (const char* wert : {c.angezeigt, c.eingegeben}) {
      const auto gespeichert = verifier.convertFromDisplay(wert, &host);
      EXPECT_EQ(gespeichert.wert, c.gespeichert);
      EXPECT_EQ(gespeichert.meldung, "");
    }
  }
}

// A refused conversion returns its input unchanged along with a message, so a caller has to look
// at meldung to tell failure from success.
TEST_F(EinheitswertAktenzeichen, RefusedConversionsLeaveTheValue) {
  const auto anzeige = verifier.convertToDisplay("9102412345678901234", &host);
  EXPECT_EQ(anzeige.wert, "9102412345678901234");
  EXPECT_EQ(anzeige.meldung,
            "Konvertiere nur gültige Aktenzeichen. Sie haben ein ungültiges Aktenzeichen angegeben.");

  // Among these are a missing or unknown Land, a Land in small letters, one digit too few, and two
  // separators in a row.
  for (const char* wert :
       {"", "@", "10212345678901233", "10212345678901233@", "10212345678901233@by", "10212345678901233@XX",
        "1021234567890123@BY", "102//12345678901233@BY", "20212345678901233@TH"}) {
    const auto ergebnis = verifier.convertFromDisplay(wert, &host);
    EXPECT_EQ(ergebnis.wert, wert);
    EXPECT_EQ(ergebnis.meldung, "Sie haben ein ungültiges Aktenzeichen angegeben.") << wert;
  }
}

// The host is required even for 9102, an office that is known without asking it.
TEST_F(EinheitswertAktenzeichen, NeedsTheHost) {
  EXPECT_THROW(verifier.check("9102412345678901233", nullptr), std::invalid_argument);
  EXPECT_THROW(verifier.convertFromDisplay("10212345678901233@BY", nullptr), std::invalid_argument);
  EXPECT_THROW(verifier.convertToDisplay("9102412345678901233", nullptr), std::invalid_argument);
}

// The form is four digits, a capital D, and twelve more digits, the last of which is the check
// digit.
TEST(StrafAktenzeichen, HasTaxOfficeAndCheckDigit) {
  TaxOfficeData host;
  const StrafAzVerifier verifier;
  const Case cases[] = {
      {"9143D202400123451", FehlerId::keiner},
      {"1137D202400123452", FehlerId::keiner},
      {"9143D202400123452", FehlerId::strafAzPruefziffer},
      {"9943D202400123452", FehlerId::strafAzFinanzamt},
      {"9143d202400123451", FehlerId::strafAzForm},
      {"9143D20240012345", FehlerId::strafAzForm},
      {"9143D2024001234511", FehlerId::strafAzForm},
      {"", FehlerId::strafAzForm},
  };
  for (const Case& c : cases) EXPECT_EQ(verifier.check(c.wert, &host), c.fehler) << c.wert;

  // Without the host the tax office is not checked, the rest is.
  EXPECT_EQ(verifier.check("9143D202400123451", nullptr), FehlerId::keiner);
  // This differs from SteuernummerVerifier, which checks nothing but the form when it has no host.
  EXPECT_EQ(verifier.check("9143D202400123452", nullptr), FehlerId::strafAzPruefziffer);
}

}  // namespace
}  // namespace ostralrules_54_0
