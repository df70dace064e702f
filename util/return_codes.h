// The result codes of the host library, and their names for log lines.
#pragma once

#include <cstdint>
#include <iosfwd>

namespace zolt::util {

// Each code under the name that the host gives it: ZOLT_OK, ZOLT_GLOBAL_PRUEF_FEHLER, ...
enum ReturnCode : std::int32_t {
#define RETURN_CODE(code, name) name = code,
#include "util/return_codes.inc"
#undef RETURN_CODE
};

// "UNKNOWN_ERROR_CODE" for a number that is no code. The text lives as long as the program.
const char* returnCodeName(std::int32_t code);

// Writes the name alone, without the number and without a line end.
void writeReturnCodeName(std::ostream& out, std::int32_t code);

}  // namespace zolt::util
