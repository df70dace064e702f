// KStAntragEinlagenrueck: a foreign corporation applies for an assessment of contributions that it returned
// to its shareholders in Germany (§ 27 Absatz 8 KStG).
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::kstantrageinlagenrueck {

extern const rulebook::Datenartversion version1;
extern const rulebook::Datenartversion version2;

}  // namespace ostralrules_54_0::datenarten::kstantrageinlagenrueck

ZOLT_VALIDATOR(kstantrageinlagenrueck_1, ostralrules_54_0::datenarten::kstantrageinlagenrueck::version1)
ZOLT_VALIDATOR(kstantrageinlagenrueck_2, ostralrules_54_0::datenarten::kstantrageinlagenrueck::version2)
