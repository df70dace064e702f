// How fields are named to people.
#pragma once

#include <string>
#include <string_view>

namespace zolt::program {

// Findings give the path of a field in its Datenart or through the whole delivery. Answers the former for
// both.
std::string pathInDatenart(std::string_view path);
// The same without occurrence numbers: "/A/B" for "/A[1]/B[2]".
std::string withoutNumbers(std::string_view path);

// The name of a field or group, the same as on paper. `path` leads to it, with or without occurrence numbers:
// "/AenderungAdresse[1]/Abweichender_Absender[1]/Kontakt[1]/Email[1]" gives "E-Mail-Adresse". One that no
// Datenart has is called by its element. The name of a Datenart, "BZSt2_24", gives its title.
std::string fieldLabel(std::string_view path);

// How a value of a key field is shown: "2. Zerlegungsmaßstab" for "Zerl2". One without a text of its own
// stands behind the name of the field.
std::string keyLabel(std::string_view path, const std::string& value);

// Whether some Datenart has this field or group.
bool isKnown(std::string_view path);

// Whether the path leads to the outermost group of a Datenart's form, not of an annex:
// "/AenderungAdresse[1]".
bool isMainForm(std::string_view path);

// The text of a finding with a label in place of each field reference, as in "Das Feld '$/A[1]/B[1]$'
// fehlt.".
std::string withFieldLabels(const std::string& text);

}  // namespace zolt::program
