// Dates and ranges of dates.
#pragma once

#include <string>
#include <string_view>

#include "rules/formats/format_definition.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

// Dates from 16 October 1583 on, of which parts may be unknown. They compare by
// TeilbekanntesDatum::getVergleichswert.
class FormatDefinitionDatum final : public IFormatDefinition {
 public:
  explicit FormatDefinitionDatum(const DatumFormatRecord& record);

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  FormatTyp getFormatTyp() const override { return FormatTyp::Datum; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer*) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;

  std::string_view getDatumsformat() const { return record_.datumsformat; }  // of the stored form
  bool isTeilbekannt() const { return record_.teilbekanntheit != ArtDerTeilbekanntheit::Bekannt; }

 private:
  DatumFormatRecord record_;
};

// Two fully known dates with a separator between them, the second not before the first:
// 01.01.2023-31.12.2023. Ranges compare by their first date.
class FormatDefinitionDatumBereich final : public IFormatDefinition {
 public:
  explicit FormatDefinitionDatumBereich(const DatumBereichFormatRecord& record);

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  FormatTyp getFormatTyp() const override { return FormatTyp::DatumBereich; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer*) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;

  const DatumBereichFormatRecord& getBereichsformat() const { return record_; }  // of the stored form

 private:
  DatumBereichFormatRecord record_;
};

}  // namespace ostralrules_54_0
