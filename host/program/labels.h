// How fields are named to people.
#pragma once

#include <string>
#include <string_view>

namespace zolt::program {

// The name of a field for people. `path` leads to the field, with or without occurrence numbers:
// "/AenderungAdresse[1]/Ordnungsbegriff[1]/Steuernummer[1]" gives "Steuernummer".
std::string fieldLabel(std::string_view path);

// The text of a finding with a label in place of each field reference, as in "Das Feld '$/A[1]/B[1]$'
// fehlt.".
std::string withFieldLabels(std::string_view text);

}  // namespace zolt::program
