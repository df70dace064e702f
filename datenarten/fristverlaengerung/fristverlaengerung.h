// Fristverlaengerung: a taxpayer asks for more time to file a tax return.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::fristverlaengerung {

extern const rulebook::Datenartversion version21;
extern const rulebook::Datenartversion version22;

}  // namespace ostralrules_54_0::datenarten::fristverlaengerung

ZOLT_VALIDATOR(eing_fristverl_21, ostralrules_54_0::datenarten::fristverlaengerung::version21)
ZOLT_VALIDATOR(eing_fristverl_22, ostralrules_54_0::datenarten::fristverlaengerung::version22)
