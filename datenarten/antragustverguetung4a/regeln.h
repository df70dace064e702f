/*
 * Declares the function that enters the rules into a Regelwerk, for version1.
 */
#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::antragustverguetung4a {

void regeln(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten::antragustverguetung4a
