// Refund claims for levies other than income, corporation and inheritance tax and VAT.
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

void uebrigeErstattungen(Regelwerk& /*w*/) {}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
