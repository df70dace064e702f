// AntrAnsaessigkeitBesch: somebody who lives in Germany applies for a certificate of residence, with which
// another state grants relief from its taxes under a double taxation agreement.
#pragma once

#include "rules/rulebook/validator.h"

namespace ostralrules_54_0::datenarten::antransaessigkeitbesch {

extern const rulebook::Datenartversion version1;

}  // namespace ostralrules_54_0::datenarten::antransaessigkeitbesch

ZOLT_VALIDATOR(antransaessigkeitbesch_1, ostralrules_54_0::datenarten::antransaessigkeitbesch::version1)
