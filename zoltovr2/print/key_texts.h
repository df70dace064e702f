// What the keys stand for by which tax forms name legal forms and religions.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace zolt::print2 {

// "Gesellschaft mit beschränkter Haftung" for "35", also with zeros in front. An unknown key gives "Schlüssel
// unbekannt", here and below.
std::string getRechtsform(std::string_view schluessel);

// "Evangelisch" for "02". Keys and texts differ from year to year.
std::string getReligion(std::string_view schluessel, std::int32_t veranlagungszeitraum);

}  // namespace zolt::print2
