// StundungAntrag: somebody who can't pay taxes in time applies to pay them later.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

extern const rulebook::Datenartversion version1;

}  // namespace ostralrules_54_0::datenarten::stundungantrag

ZOLT_VALIDATOR(stundungantrag_1, ostralrules_54_0::datenarten::stundungantrag::version1)
