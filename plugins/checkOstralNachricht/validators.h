// The validators of the Datenarten.
#pragma once

#include <string>

#include "plugins/checkOstralNachricht/catalogue.h"
#include "rules/engine/validator.h"

namespace zolt::ostralnachricht {

std::string validatorName(const Datenart& datenart);  // "eing_fristverl_22"

// One object for the whole process, made when it is first asked for; null for a Datenart that has none, which
// the build refuses.
const ostralrules_54_0::IOVValidator* findValidator(const Datenart& datenart);

}  // namespace zolt::ostralnachricht
