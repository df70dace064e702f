// Taxes of a business that are to be deferred: VAT, corporation tax and others.
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

void betriebsteuern(Regelwerk& /*w*/) {}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
