/*
 * Feeds one record of each supported kind to createFormatDefinition and looks at the format that
 * comes back: its FormatTyp and the field type name it gives as a property. A record for a table
 * enumeration is refused with an exception.
 */
#include "rules/formats/format_factory.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "rules/base/meta_keys.h"
#include "tests/rules/formats/format_check.h"

namespace ostralrules_54_0 {
namespace {

TEST(FormatFactory, MakesTheFormatOfEachRecord) {
  // Several records share a FormatTyp and differ only in the name: enumerations are of type
  // String, and a money amount is called GeldBetragMitCent with two decimals but
  // GeldBetragOhneCent without.
  const struct {
    FormatRecord record;
    FormatTyp typ;
    const char* feldtyp;
  } cases[] = {
      {ZahlFormatRecord{}, FormatTyp::Zahl, "Zahl"},
      {ZahlFormatRecord{.geldbetrag = true}, FormatTyp::Zahl, "GeldBetragOhneCent"},
      {ZahlFormatRecord{.nachkommastellen = 2, .geldbetrag = true}, FormatTyp::Zahl, "GeldBetragMitCent"},
      {StringFormatRecord{}, FormatTyp::String, "String"},
      {DatumFormatRecord{.datumsformat = "dd.MM.yyyy"}, FormatTyp::Datum, "Datum"},
      {DatumBereichFormatRecord{.datumsformat = "dd.MM.yyyy"}, FormatTyp::DatumBereich, "DatumBereich"},
      {JaFormatRecord{"1"}, FormatTyp::Ja, "Ja"},
      {JaNeinFormatRecord{"1", "2"}, FormatTyp::JaNein, "JaNein"},
      {VordefiniertFormatRecord{.typ = feldtyp::IBAN}, FormatTyp::Vordefiniert, "IBAN"},
      {EnumerationFormatRecord{}, FormatTyp::String, "Enumeration"},
      {OffeneEnumerationFormatRecord{}, FormatTyp::String, "NichtAbgeschlosseneEnumeration"},
  };
  for (const auto& c : cases) {
    const auto format = createFormatDefinition(c.record, testModel());
    EXPECT_EQ(format->getFormatTyp(), c.typ) << c.feldtyp;
    // any_cast needs the exact type: a property held as a character pointer would throw here
    // rather than compare equal.
    EXPECT_EQ(boost::any_cast<std::string>(format->getProperty(KEY_Feldtyp)), c.feldtyp);
    // An unknown key gives an empty property, not an exception.
    EXPECT_TRUE(format->getProperty("unbekannt").empty());
  }
  EXPECT_THROW(createFormatDefinition(TabellenEnumerationFormatRecord{}, testModel()), std::runtime_error);
}

}  // namespace
}  // namespace ostralrules_54_0
