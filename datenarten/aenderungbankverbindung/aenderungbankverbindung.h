// AenderungBankverbindung: a taxpayer tells the tax office of new bank accounts and of the taxes that each of
// them is for.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten {

extern const rulebook::Datenartversion aenderungBankverbindung20;

}  // namespace ostralrules_54_0::datenarten

ZOLT_VALIDATOR(aenderungbankverbindung_20, ostralrules_54_0::datenarten::aenderungBankverbindung20)
