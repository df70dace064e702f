/*
 * Runs a valid and an invalid sample of each predefined field type through check() and expects
 * that type's own error key. Further tests cover what goes beyond a plain yes or no:
 * identification numbers meant for tests, length limits, and tax numbers, which are stored in one
 * form and shown in another. Tax number conversion depends on a display option and on the tax
 * office data passed in by pointer.
 */
#include "rules/formats/predefined_format.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "rules/base/meta_keys.h"
#include "tests/rules/formats/format_check.h"
#include "tests/rules/verifiers/tax_office_data.h"

namespace ostralrules_54_0 {
namespace {

// Switches on the regional form of tax numbers. Without it they are shown and checked as stored.
DarstellungsInformation mitSteuernummern() {
  DarstellungsInformation information;
  information.setWert(KEY_KonvertiereSteuernummer, "j");
  return information;
}

TEST(FormatDefinitionVordefiniert, KnowsAllTypes) {
  // Many invalid samples differ from their valid partner in one digit, so that only the type's own
  // rule can tell them apart: IBAN DE41 against DE42, or 29.02.04 against 29.02.01, which is no
  // leap year.
  const struct {
    std::string_view typ;
    const char* valid;
    const char* invalid;
    const char* errorKey;
  } cases[] = {
      {feldtyp::IDNr, "86095742719", "86095742718", "ungueltigeIDNummer"},
      {feldtyp::Steuernummer, "9143012345677", "9143012345678", "ungueltigeSteuernummer"},
      {feldtyp::Bundesfinanzamtsnummer, "9143", "914", "ungueltigeBundesfinanzamtsnummer"},
      {feldtyp::Laenderkuerzel, "BY", "ZZ", "ungueltigesLaenderkuerzel"},
      {feldtyp::UStIdNr, "ATU12345675", "DE123456789", "ungueltigeUStIDNr"},
      {feldtyp::EMail, "a.b@example.de", "a.b@example.d", "ungueltigeEmail"},
      {feldtyp::IBAN, "DE41500105170123456789", "DE42500105170123456789", "ungueltigeIBAN"},
      {feldtyp::BIC, "ABCDDEFF", "ABCDUSFF", "ungueltigeBIC"},
      {feldtyp::DATUM_MMJJ, "12.99", "13.99", "ungueltigesDatumMMJJ"},
      {feldtyp::DATUM_TTMMJJ, "29.02.04", "29.02.01", "ungueltigesDatumTTMMJJ"},
      {feldtyp::deutscheUStIdNr, "123456788", "123456789", "ungueltigeDeutscheUStIDNr"},
      {feldtyp::EinheitswertAktenzeichen, "9102412345678901233", "9102412345678901234",
       "ungueltigesEinheitswertAktenzeichen"},
      {feldtyp::WirtschaftsIdentifikationsnummer, "DE012345679", "DE012345678",
       "ungueltigeWirtschaftsIdentifikationsnummer"},
      {feldtyp::StrafAktenzeichen, "9143D202400123451", "9143D202400123452", "ungueltigesStrafAktenzeichen"},
      {feldtyp::WirtschaftsIdentifikationsnummerU, "DE012345679-00001", "DE012345679-00000",
       "ungueltigeWirtschaftsIdentifikationsnummerU"},
      {feldtyp::IBANinternational, "ZZ4312345", "ZZ4412345", "ungueltigeIBANinternational"},
  };
  TaxOfficeData steuernummern;
  for (const auto& c : cases) {
    const FormatDefinitionVordefiniert format({.typ = c.typ});
    EXPECT_EQ(check(format, c.valid, {}, &steuernummern).errorKey, "") << c.valid;
    EXPECT_EQ(check(format, c.invalid, {}, &steuernummern).errorKey, c.errorKey) << c.invalid;
  }
  // Type names are matched with their case: "IBAN" is known, "iban" is not.
  EXPECT_THROW(getFeldtypVordefiniert("iban"), std::runtime_error);
}

TEST(FormatDefinitionVordefiniert, MarksIdentificationNumbersForTests) {
  const Befund befund = check(FormatDefinitionVordefiniert({.typ = feldtyp::IDNr}), "01234567888");
  EXPECT_EQ(befund.errorKey, "testIDNummer");
  // The number is reported, but as a soft error and not as an invalid one.
  EXPECT_EQ(befund.result, FormalCheckResult::softError);
}

TEST(FormatDefinitionVordefiniert, LimitsTheLengthOfEMailAddresses) {
  const FormatDefinitionVordefiniert format({.typ = feldtyp::EMail, .feldLaenge = {-1, 16}});
  EXPECT_EQ(check(format, "ab@example.berlin").errorKey, "stringZuLang");
  EXPECT_EQ(check(format, "ab@example.berlim").errorKey, "ungueltigeEmail");
  EXPECT_EQ(check(format, "a@example.berlin").errorKey, "");
  EXPECT_EQ(check(FormatDefinitionVordefiniert({.typ = feldtyp::IBAN, .feldLaenge = {-1, 5}}),
                  "DE41500105170123456789")
                .errorKey,
            "");
}

TEST(FormatDefinitionVordefiniert, ShowsTaxNumbersAsTheirLandWritesThem) {
  TaxOfficeData steuernummern;
  const FormatDefinitionVordefiniert steuernummer({.typ = feldtyp::Steuernummer, .feldLaenge = {13, 13}});
  const DarstellungsEinstellungen angezeigt = einstellungen(mitSteuernummern());
  // 143 is the second to fourth digit, the fifth digit 0 is left out, 123 and 45677 follow, and
  // the first two digits, 91, go behind the @.
  EXPECT_EQ(steuernummer.convert("9143012345677", angezeigt, true, &steuernummern), "143/123/45677@91");
  // The way back restores the left-out 0 and the leading digits.
  EXPECT_EQ(steuernummer.convert("143/123/45677@91", angezeigt, false, &steuernummern), "9143012345677");
  // With the option off, or for an empty value, no tax office data is needed and the text comes
  // back unchanged.
  EXPECT_EQ(steuernummer.convert("9143012345677", einstellungen({}), true, nullptr), "9143012345677");
  EXPECT_EQ(steuernummer.convert("", angezeigt, true, nullptr), "");

  // The shown form has 16 characters and still passes a format limited to 13, so the limit is not
  // applied to the text as entered.
  EXPECT_EQ(check(steuernummer, "143/123/45677@91", mitSteuernummern(), &steuernummern).errorKey, "");
  EXPECT_EQ(check(steuernummer, "143/123/45678@91", mitSteuernummern(), &steuernummern).errorKey,
            "ungueltigeSteuernummer");
  // Wrong separators, a missing @ part and a text that is too short all end in the same message as
  // a wrong number.
  for (const char* wert : {"143-123-45677@91", "143/123/45677", "123"})
    EXPECT_EQ(check(steuernummer, wert, mitSteuernummern(), &steuernummern).text,
              "Feld '$/[]/Test[1]/Feld[1]$': Sie haben eine ungültige Steuernummer angegeben.");
  // Others look alike in both forms.
  EXPECT_EQ(FormatDefinitionVordefiniert({.typ = feldtyp::BIC}).convert("ABCDDEFF", angezeigt, true, nullptr),
            "ABCDDEFF");
}

}  // namespace
}  // namespace ostralrules_54_0
