// Numbers and amounts of money.
#pragma once

#include <optional>
#include <string>

#include "rules/base/rational_number.h"
#include "rules/formats/format_definition.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

// Whole values only: an optional minus sign, digits, and a decimal separator with digits behind it. No
// blanks, no separators between thousands, at most 15 digits. Values are compared exactly: 1,50 equals 1.5.
class FormatDefinitionZahl final : public IFormatDefinition {
 public:
  // Throws std::runtime_error for a lowest or highest value that is no number.
  explicit FormatDefinitionZahl(const ZahlFormatRecord& record);

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  std::string getNullWert(const IMetaDataValidierung& meta,
                          const DarstellungsInformation& darstellung) const override;  // "0" or "0,00"
  FormatTyp getFormatTyp() const override { return FormatTyp::Zahl; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer*) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;

  bool isVorzeichenErlaubt() const { return record_.vorzeichenErlaubt; }

 private:
  ZahlFormatRecord record_;
  std::optional<RationalNumber> minWert_;
  std::optional<RationalNumber> maxWert_;
};

}  // namespace ostralrules_54_0
