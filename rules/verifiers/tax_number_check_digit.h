// Check digit of a tax number (Steuernummer) in its nationwide form: 13 digits, the last of which is computed
// from the others. 9143012345677 is valid, 9143012345678 is not.
//
// Each Land chooses one of four procedures and its factors: both come from the host (IDefdatenSteuernummer).
#pragma once

#include <span>
#include <string_view>

#include "rules/base/index.h"

namespace ostralrules_54_0 {

// `verfahren`: "11er-Verfahren", "2er-Verfahren", "modifiziertes 11er-Verfahren" or "11er-Verfahren-NRW";
// with any other name no number is valid. `summanden` matter to the "2er-Verfahren" only. Throws
// std::runtime_error unless there are 12 factors.
bool isTaxNumberCheckDigitValid(std::string_view steuernummer, std::string_view verfahren,
                                std::span<const Index> faktoren, std::span<const Index> summanden);

// Digit functions that other check digits use as well. A negative number throws std::domain_error.
Index modulo10(Index n);
Index quersumme(Index n);             // 4608: 18
Index einstelligeQuersumme(Index n);  // 4608: 18, so 9

}  // namespace ostralrules_54_0
