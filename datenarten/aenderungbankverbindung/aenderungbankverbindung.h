// AenderungBankverbindung: a taxpayer tells the tax office of new bank accounts and of the taxes that each of
// them is for.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::aenderungbankverbindung {

extern const rulebook::Datenartversion version20;

}  // namespace ostralrules_54_0::datenarten::aenderungbankverbindung

ZOLT_VALIDATOR(aenderungbankverbindung_20, ostralrules_54_0::datenarten::aenderungbankverbindung::version20)
