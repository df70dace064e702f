// Aufzeichnung146a: a taxpayer reports the electronic cash systems of his business premises (§ 146a AO).
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::aufzeichnung146a {

extern const rulebook::Datenartversion version1;

}  // namespace ostralrules_54_0::datenarten::aufzeichnung146a

ZOLT_VALIDATOR(aufzeichnung146a_1, ostralrules_54_0::datenarten::aufzeichnung146a::version1)
