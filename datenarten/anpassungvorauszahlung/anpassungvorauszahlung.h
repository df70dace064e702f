// AnpassungVorauszahlung: a taxpayer asks the tax office to change advance payments.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::anpassungvorauszahlung {

extern const rulebook::Datenartversion version21;
extern const rulebook::Datenartversion version22;

}  // namespace ostralrules_54_0::datenarten::anpassungvorauszahlung

ZOLT_VALIDATOR(eing_vorauszlg_21, ostralrules_54_0::datenarten::anpassungvorauszahlung::version21)
ZOLT_VALIDATOR(eing_vorauszlg_22, ostralrules_54_0::datenarten::anpassungvorauszahlung::version22)
