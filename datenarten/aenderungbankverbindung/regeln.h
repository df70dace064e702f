/*
 * Declares a function that receives the Regelwerk by reference.
 */
#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten {

void aenderungBankverbindungRegeln(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten
