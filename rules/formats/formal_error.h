// How formats report what they find wrong: a text of the error catalogue with its placeholders filled.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/formats/formal_check_context.h"
#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0 {

// Placeholders of the catalogue ("<maxLength>") with what takes their place; "<fieldName>" need not be there.
using Platzhalter = std::vector<std::pair<std::string_view, std::string>>;

FormalCheckResult reportFormalError(const FormalCheckContext& context, std::string_view errorKey,
                                    RuntimeFormalErrorEnum error, const Platzhalter& platzhalter = {});

}  // namespace ostralrules_54_0
