// Whom a block's NutzdatenHeader names as its recipient.
#pragma once

#include <cstdint>
#include <string>

#include "util/number_text.h"
#include "util/text.h"
#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

struct Empfaenger {
  std::string id;    // "F": a tax office, "L": a Land
  std::string text;  // "9198", "BY"

  bool isFinanzamt() const { return id == "F"; }
  std::string getLandZiffern() const { return text.substr(0, 2); }  // of a tax office
};

// Without the blanks and line breaks that may stand around both texts in the XML. The number of a tax office
// has no zeros in front, as its first two digits are the Land.
inline Empfaenger getEmpfaenger(const OVRDaten& block) {
  Empfaenger empfaenger{util::trimCharacterSet(block.getEmpfaengerId()),
                        util::trimCharacterSet(block.getEmpfaenger())};
  const std::int32_t nummer = empfaenger.isFinanzamt() ? util::toIntOrDefault(empfaenger.text, 0) : 0;
  if (nummer > 0) empfaenger.text = std::to_string(nummer);
  return empfaenger;
}

}  // namespace zolt::ovr2
