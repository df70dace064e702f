// AntragUStVerguetung4a: organisations that export goods for humanitarian, charitable or educational purposes
// apply for a refund of the turnover tax on them (§ 4a UStG).
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::antragustverguetung4a {

extern const rulebook::Datenartversion version1;

}  // namespace ostralrules_54_0::datenarten::antragustverguetung4a

ZOLT_VALIDATOR(antragustverguetung4a_1, ostralrules_54_0::datenarten::antragustverguetung4a::version1)
