// AenderungAdresse: a taxpayer tells the tax office of new addresses.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::aenderungadresse {

extern const rulebook::Datenartversion version20;

}  // namespace ostralrules_54_0::datenarten::aenderungadresse

ZOLT_VALIDATOR(aenderungadresse_20, ostralrules_54_0::datenarten::aenderungadresse::version20)
