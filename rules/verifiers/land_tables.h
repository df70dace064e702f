// How each Land writes its Einheitswert-Aktenzeichen, and the tax offices that issue them.
#pragma once

#include <string_view>

#include "rules/base/pattern.h"

namespace ostralrules_54_0 {

// How the check digit is computed, named by a Land that does so.
enum class EWAzVerfahren {
  wieBY,
  wieBW,
  wieNI,
  steuernummer,  // the whole number is a tax number
  wieNW,
};

struct EWAzLand {
  std::string_view kuerzel;  // "BY"
  int nummer;                // 9: how a stored number begins
  int stellenFinanzamt;      // how many digits of the tax office the display form shows, the last ones
  int kennziffer;            // the fifth digit of a stored number, by which its kind is told
  int laenge;                // digits of a stored number, not counting the fifth
  EWAzVerfahren verfahren;
  // Display forms, separated by "|": Z a digit, B a capital letter, - at most one blank, "/", "." or "-".
  std::string_view maske;
};

// Null when there is none.
const EWAzLand* findEWAzLand(int nummer);
const EWAzLand* findEWAzLand(std::string_view kuerzel);

// Whether a tax office is known to issue these numbers; of others the host is asked.
bool isEWAzFinanzamt(int finanzamt);

// What a display form of the Land matches, "@" and the Land's code included.
const Pattern& getDarstellungsmuster(const EWAzLand& land);
// Throws std::domain_error for a character that masks do not know.
Pattern compilePseudoRegex(std::string_view maske);

}  // namespace ostralrules_54_0
