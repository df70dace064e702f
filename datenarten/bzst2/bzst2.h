// BZSt2: a taxpayer reports businesses, participations and third-country companies abroad.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::bzst2 {

extern const rulebook::Datenartversion version24;

}  // namespace ostralrules_54_0::datenarten::bzst2

ZOLT_VALIDATOR(bzst2_24, ostralrules_54_0::datenarten::bzst2::version24)
