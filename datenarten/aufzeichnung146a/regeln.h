/*
 * Declares the function that receives the rulebook for the type aufzeichnung146a.
 */
#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::aufzeichnung146a {

void regeln(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten::aufzeichnung146a
