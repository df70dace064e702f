// What the content of a field means to rules: a text, a number, a date or a range of dates.
//
// An absent field gives an empty, uncertain value, an invalid one an empty, invalid value.
#pragma once

#include <string_view>

#include "rules/base/rule_values.h"
#include "rules/engine/validation_context.h"

namespace ostralrules_54_0 {

OVRString textValue(const FieldContent& field);

// `name` is the field's UniqueName: its format says what an absent number may be, and how dates are written.
// Throws like RationalNumber for a text that is no number.
OVRRationalNumber numberValue(const FieldContent& field, std::string_view name,
                              const ValidationContext& context);
// Without value and flags for a field of another kind.
OVRDate dateValue(const FieldContent& field, std::string_view name, const ValidationContext& context);
OVRDateRange dateRangeValue(const FieldContent& field, std::string_view name,
                            const ValidationContext& context);

// Whether an absent number of this field could carry a minus sign.
bool mayBeNegative(std::string_view name, const IMetaDataValidierung& meta);

}  // namespace ostralrules_54_0
