// The countries and territories that an address or a tax residence may name.
#pragma once

#include <array>
#include <cstddef>
#include <stdexcept>
#include <string_view>

#include "rules/formats/format_records.h"

namespace ostralrules_54_0::datenarten {

inline constexpr EnumerationWert laender[] = {
#include "datenarten/gemeinsam/laender.inc"
};

// A list without some of its values. A value that the list lacks does not compile.
//
//   constexpr auto staaten = ohne(laender, {"XL", "XI", "XU"});
template <std::size_t N, std::size_t K>
constexpr std::array<EnumerationWert, N - K> ohne(const EnumerationWert (&werte)[N],
                                                  const std::string_view (&ausgelassen)[K]) {
  std::array<EnumerationWert, N - K> rest;
  std::size_t size = 0;
  for (const EnumerationWert& wert : werte) {
    bool bleibt = true;
    for (const std::string_view name : ausgelassen) bleibt = bleibt && wert.wert != name;
    if (!bleibt) continue;
    if (size == rest.size()) throw std::logic_error("unbekannter Wert");
    rest[size++] = wert;
  }
  return rest;
}

// Those of an address abroad. Melilla and the two parts of the United Kingdom are no countries of their own.
inline constexpr auto auslandsstaaten = ohne(laender, {"DE", "XL", "XI", "XU"});

// What forms propose that let a country be written out.
inline constexpr EnumerationWert staatsnamen[] = {
#include "datenarten/gemeinsam/staaten.inc"
};

}  // namespace ostralrules_54_0::datenarten
