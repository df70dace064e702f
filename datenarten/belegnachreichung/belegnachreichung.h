// Belegnachreichung: a taxpayer hands in receipts after the tax return.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::belegnachreichung {

extern const rulebook::Datenartversion version23;
extern const rulebook::Datenartversion version24;

}  // namespace ostralrules_54_0::datenarten::belegnachreichung

ZOLT_VALIDATOR(belegnachreichung_23, ostralrules_54_0::datenarten::belegnachreichung::version23)
ZOLT_VALIDATOR(belegnachreichung_24, ostralrules_54_0::datenarten::belegnachreichung::version24)
