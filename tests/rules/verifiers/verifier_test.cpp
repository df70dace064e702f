/*
 * Checks the verifiers of single fields: short dates, identification numbers, tax office numbers
 * and state codes. A text goes to check together with an optional host, and the FehlerId that
 * comes back is compared. The tests of dates and identification numbers pass no host, while those
 * that need known offices or states pass a TaxOfficeData. The last test covers the conversion
 * between stored and displayed form, which is separate from check.
 */
#include "rules/verifiers/verifier.h"

#include <gtest/gtest.h>

#include "tests/rules/verifiers/tax_office_data.h"

namespace ostralrules_54_0 {
namespace {

struct Case {
  const char* wert;
  FehlerId fehler;
};

TEST(SimpleVerifiers, DatumMMJJ) {
  // Both parts need two digits, the month from 01 to 12; the year may be 00.
  for (const char* wert : {"12.99", "01.00"}) {
    EXPECT_EQ(DatumMMJJVerifier().check(wert, nullptr), FehlerId::keiner) << wert;
  }
  for (const char* wert : {"00.99", "13.99", "1.99", "12.9", "12-99", "12.9a", "12.999", ""}) {
    EXPECT_EQ(DatumMMJJVerifier().check(wert, nullptr), FehlerId::datum) << wert;
  }
}

TEST(SimpleVerifiers, DatumTTMMJJ) {
  // The year has two digits, and 00 counts as a leap year, as 2000 was and 1900 was not.
  for (const char* wert : {"29.02.00", "29.02.04", "30.04.21", "31.12.21"}) {
    EXPECT_EQ(DatumTTMMJJVerifier().check(wert, nullptr), FehlerId::keiner) << wert;
  }
  // 15.01.+1 has the right length and its dots in place, but a sign is not a digit, even if a
  // number parser would take it.
  for (const char* wert : {"29.02.01", "30.02.04", "31.04.21", "32.01.21", "39.05.21", "00.01.21", "15.00.21",
                           "15.13.21", "1.01.2021", "15.01.2", "15/01/21", "15.01.+1", ""}) {
    EXPECT_EQ(DatumTTMMJJVerifier().check(wert, nullptr), FehlerId::datum) << wert;
  }
}

TEST(SimpleVerifiers, IdNr) {
  // The rows tell the order of the rules. Length counts characters, so ten digits and ß pass it
  // and fail as idNrZeichen. Repetition is counted in the first ten digits: 1121345678 has three
  // ones, of which only two are adjacent. The check digit comes before the leading zero:
  // 02476291359 fails by its check digit, and only with the right 8 does idNrTest appear.
  const Case cases[] = {
      {"86095742719", FehlerId::keiner},
      {"86095742718", FehlerId::idNrPruefziffer},
      {"02476291358", FehlerId::idNrTest},
      {"02476291359", FehlerId::idNrPruefziffer},
      {"8609574271", FehlerId::idNrLaenge},
      {"860957427190", FehlerId::idNrLaenge},
      {"", FehlerId::idNrLaenge},
      {"8609574271a", FehlerId::idNrZeichen},
      {"8609574271ß", FehlerId::idNrZeichen},
      {"12345678903", FehlerId::idNrWiederholung},  // no digit twice
      {"11223456780", FehlerId::idNrWiederholung},  // two digits twice
      {"11112345670", FehlerId::idNrWiederholung},
      {"11123456780", FehlerId::idNrWiederholung},
      {"11213456783", FehlerId::keiner},  // three times, but not in a row
  };
  for (const Case& c : cases) EXPECT_EQ(IdNrVerifier().check(c.wert, nullptr), c.fehler) << c.wert;
}

TEST(SimpleVerifiers, AskTheHostWhereThereIsOne) {
  TaxOfficeData host;
  // Form is judged before the host's data: 0123 is well formed but unknown, while 914a is refused
  // for its letter.
  const Case finanzaemter[] = {{"9143", FehlerId::keiner},
                               {"0123", FehlerId::finanzamtUnbekannt},
                               {"12345", FehlerId::finanzamtForm},
                               {"914a", FehlerId::finanzamtForm},
                               {"", FehlerId::finanzamtForm}};
  for (const Case& c : finanzaemter) {
    EXPECT_EQ(BundesfinanzamtsnummerVerifier().check(c.wert, &host), c.fehler) << c.wert;
    // Without a host the result is keiner even for texts of wrong form, such as 914a or the empty
    // one.
    EXPECT_EQ(BundesfinanzamtsnummerVerifier().check(c.wert, nullptr), FehlerId::keiner) << c.wert;
  }
  EXPECT_EQ(LaenderkuerzelVerifier().check("BY", &host), FehlerId::keiner);
  EXPECT_EQ(LaenderkuerzelVerifier().check("by", &host), FehlerId::laenderkuerzel);
  EXPECT_EQ(LaenderkuerzelVerifier().check("", nullptr), FehlerId::keiner);
}

TEST(SimpleVerifiers, StoredFormIsDisplayForm) {
  // The text is no valid IdNr, yet it comes back unchanged and without a message: conversion
  // doesn't validate.
  const KonvertierungsErgebnis ergebnis = IdNrVerifier().convertFromDisplay("irgendwas", nullptr);
  EXPECT_EQ(ergebnis.wert, "irgendwas");
  EXPECT_EQ(ergebnis.meldung, "");
  EXPECT_EQ(IdNrVerifier().convertToDisplay("irgendwas", nullptr).wert, "irgendwas");
}

}  // namespace
}  // namespace ostralrules_54_0
