// KStZerlegungVZ: a corporation declares how prepayments of its tax are divided among the Länder.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::kstzerlegungvz {

extern const rulebook::Datenartversion version1;
extern const rulebook::Datenartversion version2;

}  // namespace ostralrules_54_0::datenarten::kstzerlegungvz

ZOLT_VALIDATOR(kstzerlegungvz_1, ostralrules_54_0::datenarten::kstzerlegungvz::version1)
ZOLT_VALIDATOR(kstzerlegungvz_2, ostralrules_54_0::datenarten::kstzerlegungvz::version2)
