// Refund claims that are to be set off against the deferred taxes.
#include "datenarten/stundungantrag/regeln.h"

namespace ostralrules_54_0::datenarten::stundungantrag {

using namespace rulebook;

void erstattungsansprueche(Regelwerk& /*w*/) {}

}  // namespace ostralrules_54_0::datenarten::stundungantrag
