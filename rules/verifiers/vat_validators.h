// How each country builds the number of its VAT ids: length, characters, check digits.
#pragma once

#include <string_view>

namespace ostralrules_54_0 {

// `nummer` is what follows the two letters of the country: ("AT", "U12345675") is valid. False also for a
// country that has no VAT ids. Never throws for a number, whatever it holds.
bool isUStIdNrValid(std::string_view laenderkuerzel, std::string_view nummer);

// The nine digits of a business identification number: as of a German VAT id, but the first may be 0.
bool isWIdNrValid(std::string_view ziffern);

}  // namespace ostralrules_54_0
