#pragma once

#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::datenarten::bzst2 {

void regeln(rulebook::Regelwerk& w);

// Those on the sections that a message can have many of; regeln() calls them.
void auslandsgesellschaften(rulebook::Regelwerk& w);
void beteiligte(rulebook::Regelwerk& w);
void drittstaatgesellschaften(rulebook::Regelwerk& w);

}  // namespace ostralrules_54_0::datenarten::bzst2
