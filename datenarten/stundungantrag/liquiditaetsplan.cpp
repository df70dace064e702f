// The liquidity plan of a business: cash, inflows and outflows of six months.
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

void liquiditaetsplan(Regelwerk& /*w*/) {}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
