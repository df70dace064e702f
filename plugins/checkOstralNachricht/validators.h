// The validators of the Datenarten.
#pragma once

#include "plugins/checkOstralNachricht/catalogue.h"
#include "rules/engine/validator.h"

namespace zolt::ostralnachricht {

// One object for the whole process, made when it is first asked for; null for a Datenart that is not in the
// catalogue.
const ostralrules_54_0::IOVValidator* findValidator(const Datenart& datenart);

}  // namespace zolt::ostralnachricht
