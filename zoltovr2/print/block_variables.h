// Completes the headings of blocks with data of the message that is printed.
//
//   "$#/Umzug/Adresse$. Adresse"   "2. Adresse": the occurrence of a group around the block
//   "$Ort.Wert$ (neu)"             "Ulm (neu)": a field of the block's group, or one given by its path
//
// What a value holds is never read as a placeholder.
#pragma once

#include <cstdint>
#include <vector>

#include "host/zoltapi/print/iterator_attendant.h"

namespace zolt::print2 {

// Needs the variables of PropertyPublisherAttendant, so it comes after that. A heading is complete once the
// next field was processed. A placeholder for which there is nothing to say stays, with the later ones of its
// kind, and is logged.
class BlockVariableAttendant final : public IteratorAttendant {
 public:
  void blockContextCreated(std::int32_t reserved, BaseIntrusivePtr<FormatContext> context) override;
  // Throws boost::bad_lexical_cast when the block's context lacks the number of its form and the Datenart is
  // one without K7DV.
  void processDataField(FormatState& state, std::uint32_t position, DataField& feld) override;

 private:
  std::vector<BaseIntrusivePtr<FormatContext>> pending_;  // innermost block last
};

}  // namespace zolt::print2
