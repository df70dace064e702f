// Whom a block's NutzdatenHeader names as its recipient.
#pragma once

#include <string>

#include "util/text.h"
#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

struct Empfaenger {
  std::string id;    // "F": a tax office, "L": a Land
  std::string text;  // "9198", "BY"

  bool isFinanzamt() const { return id == "F"; }
  std::string getLandZiffern() const { return text.substr(0, 2); }  // of a tax office
};

// Without the blanks and line breaks that may stand around both texts in the XML.
inline Empfaenger getEmpfaenger(const OVRDaten& block) {
  return {util::trimCharacterSet(block.getEmpfaengerId()), util::trimCharacterSet(block.getEmpfaenger())};
}

}  // namespace zolt::ovr2
