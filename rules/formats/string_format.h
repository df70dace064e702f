// Texts, and enumerations: closed ones, open ones whose values are only proposals, and closed ones whose
// values stand in a table of the Datenart.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "rules/formats/format_definition.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

class ITableCache;
class Pattern;

// Enumerations compare by the order of their values, texts and open enumerations without regard to upper and
// lower case (ASCII letters).
class FormatDefinitionString final : public IFormatDefinition {
 public:
  // An invalid regular expression fails at the first check, not here.
  explicit FormatDefinitionString(const StringFormatRecord& record);
  // Throws std::out_of_range for a value that has not as many entries as there are columns.
  explicit FormatDefinitionString(const EnumerationFormatRecord& record);
  explicit FormatDefinitionString(const OffeneEnumerationFormatRecord& record);
  // The tables must outlive the format. Throws std::out_of_range for a missing table or column, and
  // std::invalid_argument when there are not as many texts for users as values.
  FormatDefinitionString(const TabellenEnumerationFormatRecord& record, const ITableCache& tabellen);
  ~FormatDefinitionString() override;

  FormalCheckResult validate(const FormalCheckContext& context,
                             const IMetaDataValidierung& meta) const override;
  FormatTyp getFormatTyp() const override { return FormatTyp::String; }
  std::string convert(const std::string& wert, const DarstellungsEinstellungen& darstellung,
                      bool toDisplayForm, IDefdatenSteuernummer*) const override;
  std::weak_ordering compareValues(const std::string& a, const std::string& b) const override;

  // The error text of the field, or the catalogue's. Its placeholders are "$Feld$" and "$Feld.Wert$".
  std::string getFehlertext() const;
  // What a text field answers for KEY_MinLaenge and KEY_MaxLaenge; the format's own properties are the
  // enforced ones.
  std::int32_t getMinLaenge() const { return record_.feldLaenge.min; }
  std::int32_t getMaxLaenge() const { return record_.feldLaenge.max; }
  // Callers then neither check nor convert the field's values.
  bool isOhneFormalpruefung() const { return record_.ohneFormalpruefung; }

  // The entry of a column (KEY_EnumerationCategoryValues) for a stored value; empty when there is no such
  // value or column. Valid as long as the format.
  std::string_view getTabellenwert(std::string_view wert, std::string_view spalte) const;
  // The stored values whose category columns hold exactly these texts, in the order of the columns. Only
  // tables of the Datenart have such columns; other formats answer none.
  std::set<std::string> getKategorieWerte(const std::vector<std::string>& kategorien) const;

 private:
  struct Enumeration;

  StringFormatRecord record_;                             // enumerations fill in what they share with texts
  std::unique_ptr<const Enumeration> enumeration_;        // null for texts
  mutable std::atomic<const Pattern*> muster_ = nullptr;  // compiled by the first check
};

}  // namespace ostralrules_54_0
