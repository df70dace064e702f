// SonstigeNachrichten: a free text to the tax office, with files if need be, for what has no form of its own.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::sonstigenachrichten {

extern const rulebook::Datenartversion version21;
extern const rulebook::Datenartversion version22;

}  // namespace ostralrules_54_0::datenarten::sonstigenachrichten

ZOLT_VALIDATOR(eing_sonstnachr_21, ostralrules_54_0::datenarten::sonstigenachrichten::version21)
ZOLT_VALIDATOR(eing_sonstnachr_22, ostralrules_54_0::datenarten::sonstigenachrichten::version22)
