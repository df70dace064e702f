#include "rules/verifiers/tax_number.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "tests/rules/verifiers/tax_office_data.h"

namespace ostralrules_54_0 {
namespace {

constexpr const char* kUngueltig = "Feld '$<fieldName>$': Sie haben eine ungültige Steuernummer angegeben.";

struct Steuernummer : testing::Test {
  FehlerId check(const char* wert) { return verifier.check(wert, &host); }

  TaxOfficeData host;
  const SteuernummerVerifier verifier{};
};

// Each refused value differs from a good one in the part that its error names. 9143112345677 has a
// 1 as fifth digit, where 0 is required, so it fails by its form before any office is looked up.
TEST_F(Steuernummer, ChecksFormThenTaxOfficeThenDistrictThenCheckDigit) {
  const struct {
    const char* wert;
    FehlerId fehler;
  } cases[] = {
      {"9143012345677", FehlerId::keiner},
      {"9143112345677", FehlerId::steuernummerForm},
      {"914301234567", FehlerId::steuernummerForm},
      {"91430123456770", FehlerId::steuernummerForm},
      {"914301234567a", FehlerId::steuernummerForm},
      {"", FehlerId::steuernummerForm},
      {"9943012345677", FehlerId::steuernummerFinanzamt},
      {"9143000045677", FehlerId::steuernummerBezirk},
      {"9143012345678", FehlerId::steuernummerPruefziffer},
  };
  for (const auto& c : cases) EXPECT_EQ(check(c.wert), c.fehler) << c.wert;

  // Without a host only the form is checked, so even the unknown office 9943 passes.
  EXPECT_EQ(verifier.check("9943012345670", nullptr), FehlerId::keiner);
  EXPECT_EQ(verifier.check("9143112345677", nullptr), FehlerId::steuernummerForm);
}

TEST_F(Steuernummer, NegativePatternsExcludeNumbers) {
  // This number also has a wrong check digit. The expected error shows that patterns are applied
  // before it.
  host.muster = {{"91.*", ""}, {"[0-9]{4}0123.*", ""}};
  EXPECT_EQ(check("9143012345678"), FehlerId::steuernummerMuster);
  // 0123 occurs inside the number, so a search instead of a full match would refuse it.
  host.muster = {{"0123", ""}};
  EXPECT_EQ(check("9143012345677"), FehlerId::keiner) << "a pattern is for the whole number";
}

TEST_F(Steuernummer, HostDataThatCannotBeRightAreNoFindings) {
  const auto failure = [&]() -> std::string {
    try {
      check("9143012345677");
    } catch (const std::runtime_error& e) {
      return e.what();
    }
    return "";
  };
  // An unclosed group is no valid regular expression. The pattern is cleared afterwards, since it
  // would otherwise fail first and hide the next case.
  host.muster = {{"(", ""}};
  EXPECT_EQ(failure(), "Das Negativmuster \"(\" hat eine ungueltige Syntax.");
  host.muster.clear();
  // Eleven factors cannot cover the twelve digits before the check digit, which is an error in the
  // data and so throws. The unknown name further down, with twelve factors, is reported as a wrong
  // check digit.
  host.verfahren = {"11er-Verfahren", std::vector<std::int32_t>(11, 1), {}};
  EXPECT_NE(failure().find("Laenge 12"), std::string::npos);
  host.verfahren = {"11ER-Verfahren", std::vector<std::int32_t>(12, 1), {}};
  EXPECT_EQ(check("9143012345677"), FehlerId::steuernummerPruefziffer);
}

// The fifth digit, a 0, is left out and the Land goes behind the @: 9143012345677 is 9, 143, 0,
// 123, 45677 and becomes 143/123/45677@91. How many leading digits are dropped depends on the
// Land, one for 91 but two for 28.
TEST_F(Steuernummer, IsShownInTheFormOfItsLand) {
  const struct {
    const char* gespeichert;
    const char* angezeigt;
  } cases[] = {
      {"9143012345677", "143/123/45677@91"}, {"2861010234564", "61102/34564@28"},
      {"2645034524689", "045/345/24689@26"}, {"5205057811240", "205/5781/1240@52"},
      {"1040014025834", "040/140/25834@10"}, {"1137045123451", "37/451/23451@11"},
  };
  for (const auto& c : cases) {
    const auto anzeige = verifier.convertToDisplay(c.gespeichert, &host);
    EXPECT_EQ(anzeige.wert, c.angezeigt);
    EXPECT_EQ(anzeige.meldung, "");
    const auto gespeichert = verifier.convertFromDisplay(c.angezeigt, &host);
    EXPECT_EQ(gespeichert.wert, c.gespeichert);
    EXPECT_EQ(gespeichert.meldung, "");
  }
}

TEST_F(Steuernummer, RefusedConversionsLeaveTheValue) {
  const auto anzeige = verifier.convertToDisplay("9143012345678", &host);
  EXPECT_EQ(anzeige.wert, "9143012345678");
  EXPECT_EQ(anzeige.meldung, "Konvertiere nur gültige Steuernummmern.");

  // After the @ exactly two digits of a known Land are needed, without a sign. Unlike file
  // numbers, tax numbers take no hyphen as a separator.
  for (const char* wert : {"143/123/45677@", "143/123/45677@9", "143/123/45677@+91", "143/123/45677@99",
                           "143/123/45677@91@91", "143-123-45677@91", "043/123/45677@92", "@91"}) {
    const auto ergebnis = verifier.convertFromDisplay(wert, &host);
    EXPECT_EQ(ergebnis.wert, wert);
    EXPECT_EQ(ergebnis.meldung, kUngueltig) << wert;
  }
}

TEST_F(Steuernummer, ConversionsNeedTheHostAndTheLand) {
  EXPECT_THROW(verifier.convertToDisplay("9143012345677", nullptr), std::runtime_error);
  EXPECT_THROW(verifier.convertFromDisplay("143/123/45677@91", nullptr), std::runtime_error);
  // Without any @ the Land is missing altogether, which throws. An @ with nothing behind it is
  // only a refused value.
  EXPECT_THROW(verifier.convertFromDisplay("143/123/45677", &host), std::runtime_error);
}

// A number has to begin with 91160 and also be right as a whole: 9116012345689 fails by its last
// digit, and 9143012345677 is a good tax number but not of this kind. Without a host all are
// accepted, whatever their form.
TEST(Bundessteuernummer, BeginsWith91160) {
  TaxOfficeData host;
  const BundessteuernummerVerifier verifier;
  EXPECT_EQ(verifier.check("9116012345688", &host), FehlerId::keiner);
  for (const char* wert : {"9116012345689", "9143012345677", "91160", "", "91160123456880"}) {
    EXPECT_EQ(verifier.check(wert, &host), FehlerId::bundessteuernummer) << wert;
    EXPECT_EQ(verifier.check(wert, nullptr), FehlerId::keiner) << wert;
  }
}

}  // namespace
}  // namespace ostralrules_54_0
