// Fields that hold one of the predefined kinds of number: tax numbers, IBANs, e-mail addresses and so on.
#pragma once

#include <string>
#include <string_view>

#include "rules/formats/format_definition.h"
#include "rules/formats/format_records.h"
#include "rules/verifiers/verifier.h"

namespace ostralrules_54_0 {

// The verifier of a predefined type, for who only asks whether a text is valid. `typ` is one of feldtyp;
// throws std::runtime_error "Ungueltiger Vordefinierter Typ" for any other text. The reference stays valid.
const IFeldtypVordefiniert& getFeldtypVordefiniert(std::string_view typ);

// Tax numbers and Einheitswert-Aktenzeichen have a display form of their own, which the display settings turn
// on (isKonvertiereSteuernummer). Checks then expect it, and convert throws without tax-office data.
class FormatDefinitionVordefiniert final : public IFormatDefinition {
 public:
  // Throws as getFeldtypVordefiniert does.
  explicit FormatDefinitionVordefiniert(const VordefiniertFormatRecord& record);

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  FormatTyp getFormatTyp() const override { return FormatTyp::Vordefiniert; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer* steuernummern) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;

 private:
  VordefiniertFormatRecord record_;
  const IFeldtypVordefiniert& verifier_;
};

}  // namespace ostralrules_54_0
