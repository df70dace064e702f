// Fills the local variables that the layout reads for each field: its text, Sachbereich, Kennzahl and mark,
// the numbers of the form and group around it, and the space before the first field of a block.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/print/iterator_attendant.h"

namespace zolt::print2 {

// Keeps nothing between events.
class BasicIteratorAttendant final : public IteratorAttendant {
 public:
  void beginBlock(FormatState& state) override;
  void processDataField(FormatState& state, std::uint32_t position, DataField& feld) override;
  void beginVordruck(FormatState& state, const FormatTemplateInstanceAbstract& vordruck,
                     std::int32_t nummer) override;
  void beginUntersachbereich(FormatState& state, std::int32_t reserved, std::int32_t nummer) override;
  void beginMziBereich(FormatState& state, std::int32_t reserved, std::int32_t nummer) override;

  // The field's value as the formatter of its format prints it, and the text beside its Kennzahl.
  std::string formatValue(const FormatState& state, const DataField& feld, std::string& kennzahlText) const;

  // For fields that hold the key of a legal form or a religion. "Schlüssel unbekannt" for any other value.
  std::string getRechtsformText(const DataField& feld) const;
  // With the key of an unlisted religion the text that the taxpayer gave. Empty when the state has no data.
  std::string getReligionText(const FormatState& state, const DataField& feld,
                              std::int32_t veranlagungszeitraum) const;
};

}  // namespace zolt::print2
