// Makes all that is known of a field readable for the layout and for other attendants, as local variables.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/print/iterator_attendant.h"

namespace zolt::print2 {

// The variables are named like the properties of the field's data item. When the template sets "exportModus"
// to "MAPPING" they have fixed names instead: "feld.wert", "feld.kennung", "feld.index.0" and so on.
class PropertyPublisherAttendant final : public IteratorAttendant {
 public:
  void beginIteration() override;
  void processDataField(FormatState& state, std::uint32_t position, DataField& feld) override;

  // The variable for a property; false when there is none.
  bool getVariablenName(const std::string& property, std::string& variable) const;

 private:
  bool isMapping_ = false;
};

}  // namespace zolt::print2
