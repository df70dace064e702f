/*
 * Chooses the format class by the type of record that the variant holds: std::visit calls the
 * overload of FormatMaker that fits. A kind of record that no overload accepts does not compile,
 * so a new one needs its line here. The caller owns the new format.
 */
#include "rules/formats/format_factory.h"

#include "rules/formats/date_format.h"
#include "rules/formats/number_format.h"
#include "rules/formats/predefined_format.h"
#include "rules/formats/string_format.h"
#include "rules/formats/yes_format.h"

namespace ostralrules_54_0 {

namespace {

using Format = std::unique_ptr<IFormatDefinition>;

// Which class serves which record.
struct FormatMaker {
  // Only borrowed: the maker lives no longer than the visit.
  const ITableCacheSource& tabellen;

  Format operator()(const ZahlFormatRecord& r) const { return std::make_unique<FormatDefinitionZahl>(r); }
  Format operator()(const StringFormatRecord& r) const { return std::make_unique<FormatDefinitionString>(r); }
  Format operator()(const DatumFormatRecord& r) const { return std::make_unique<FormatDefinitionDatum>(r); }
  Format operator()(const DatumBereichFormatRecord& r) const {
    return std::make_unique<FormatDefinitionDatumBereich>(r);
  }
  Format operator()(const JaFormatRecord& r) const { return std::make_unique<FormatDefinitionJa>(r); }
  Format operator()(const JaNeinFormatRecord& r) const { return std::make_unique<FormatDefinitionJaNein>(r); }
  Format operator()(const VordefiniertFormatRecord& r) const {
    return std::make_unique<FormatDefinitionVordefiniert>(r);
  }
  // Enumerations share the class of plain texts, so callers that need more than the interface cast
  // to FormatDefinitionString for them as well.
  Format operator()(const EnumerationFormatRecord& r) const {
    return std::make_unique<FormatDefinitionString>(r);
  }
  Format operator()(const OffeneEnumerationFormatRecord& r) const {
    return std::make_unique<FormatDefinitionString>(r);
  }
  Format operator()(const TabellenEnumerationFormatRecord& r) const {
    // The table cache is asked for only here; for other records the source is not touched.
    return std::make_unique<FormatDefinitionString>(r, tabellen.getTableCache());
  }
};

}  // namespace

std::unique_ptr<IFormatDefinition> createFormatDefinition(const FormatRecord& record,
                                                          const ITableCacheSource& tabellen) {
  // A variant left without a value by an exception makes this throw std::bad_variant_access.
  return std::visit(FormatMaker{tabellen}, record);
}

}  // namespace ostralrules_54_0
