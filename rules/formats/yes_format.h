// Fields that say yes, and fields that say yes or no.
//
// Where the display settings give texts for yes and no, those take the place of the stored ones.
#pragma once

#include <string>

#include "rules/formats/format_definition.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

// The field holds the text for yes, or is left out.
class FormatDefinitionJa final : public IFormatDefinition {
 public:
  explicit FormatDefinitionJa(const JaFormatRecord& record);

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  FormatTyp getFormatTyp() const override { return FormatTyp::Ja; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer*) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;  // all equal

 private:
  JaFormatRecord record_;
};

class FormatDefinitionJaNein final : public IFormatDefinition {
 public:
  explicit FormatDefinitionJaNein(const JaNeinFormatRecord& record);

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  FormatTyp getFormatTyp() const override { return FormatTyp::JaNein; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer*) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;  // yes first

 private:
  JaNeinFormatRecord record_;
};

}  // namespace ostralrules_54_0
