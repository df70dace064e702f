/*
 * Supplies the length check and the order of texts that the formats share, both without state.
 */
#include "rules/formats/text_values.h"

#include <algorithm>
#include <cstdint>

#include "rules/base/utf8.h"
#include "rules/formats/formal_error.h"
#include "rules/verifiers/error_keys.h"

namespace ostralrules_54_0 {

FormalCheckResult checkLaenge(const FormalCheckContext& context, std::string_view wert,
                              const Laengen& erlaubt) {
  // Signed, because the limits can be negative. A limit of zero or less is not applied.
  const auto laenge = static_cast<std::int64_t>(utf8Length(wert));
  if (erlaubt.min > 0 && laenge < erlaubt.min) {
    return reportFormalError(context, errorkey::stringZuKurz, RuntimeFormalErrorEnum::stringZuKurz,
                             {{"<minLength>", std::to_string(erlaubt.min)}});
  }
  if (erlaubt.max > 0 && laenge > erlaubt.max) {
    return reportFormalError(context, errorkey::stringZuLang, RuntimeFormalErrorEnum::stringZuLang,
                             {{"<maxLength>", std::to_string(erlaubt.max)}});
  }
  return FormalCheckResult::valid;
}

std::weak_ordering compareIgnoringCase(std::string_view a, std::string_view b) {
  // The signed type puts bytes from 0x80 up below zero on every platform: 0xC3 becomes -61 and
  // sorts before "A" with 65.
  const auto key = [](char c) { return static_cast<signed char>(c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c); };
  // If one text begins with the other, the shorter comes first: "ab" before "ABC".
  return std::lexicographical_compare_three_way(
      a.begin(), a.end(), b.begin(), b.end(),
      [key](char x, char y) -> std::weak_ordering { return key(x) <=> key(y); });
}

}  // namespace ostralrules_54_0
