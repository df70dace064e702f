// The periods for which a tax is declared.
#pragma once

#include <string_view>

#include "rules/formats/format_records.h"

namespace ostralrules_54_0::datenarten {

// Names no particular field, so that one text can serve any field that holds a period.
inline constexpr std::string_view ungueltigerZeitraum = "Das Feld '$Feld$' enthält keinen gültigen Zeitraum.";

// The values are text, not numbers: January is "01", and "1" is not in the list. They have gaps as
// well, so a period cannot be checked by a range from "01" to "44".
inline constexpr EnumerationWert zeitraeume[] = {
    {"41", "1. Kalendervierteljahr"},
    {"42", "2. Kalendervierteljahr"},
    {"43", "3. Kalendervierteljahr"},
    {"44", "4. Kalendervierteljahr"},
    {"01", "Januar"},
    {"02", "Februar"},
    {"03", "März"},
    {"04", "April"},
    {"05", "Mai"},
    {"06", "Juni"},
    {"07", "Juli"},
    {"08", "August"},
    {"09", "September"},
    {"10", "Oktober"},
    {"11", "November"},
    {"12", "Dezember"},
    {"19", "Kalenderjahr"},
};

}  // namespace ostralrules_54_0::datenarten
