// Taxes of a person that are to be deferred: income tax, inheritance tax and others.
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

void personensteuern(Regelwerk& /*w*/) {}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
