/*
 * Declares the function that fills the rulebook for both versions.
 */
#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::belegnachreichung {

void regeln(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten::belegnachreichung
