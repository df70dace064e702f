// What formats of texts share: limits on the length, and an order.
#pragma once

#include <compare>
#include <string_view>

#include "rules/formats/formal_check_context.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

// Counts characters. `wert` is the context's value, or what the format made of it.
FormalCheckResult checkLaenge(const FormalCheckContext& context, std::string_view wert,
                              const Laengen& erlaubt);

// Without regard to upper and lower case of ASCII letters. Characters beyond ASCII come before all others.
std::weak_ordering compareIgnoringCase(std::string_view a, std::string_view b);

}  // namespace ostralrules_54_0
