// AenderungAdresse: a taxpayer tells the tax office of new addresses.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten {

extern const rulebook::Datenartversion aenderungAdresse20;

}  // namespace ostralrules_54_0::datenarten

ZOLT_VALIDATOR(aenderungadresse_20, ostralrules_54_0::datenarten::aenderungAdresse20)
