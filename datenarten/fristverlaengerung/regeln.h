/*
 * Declares the one function by which both versions of Fristverlaengerung get their rules.
 */
#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::fristverlaengerung {

void regeln(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten::fristverlaengerung
