// Tax numbers (Steuernummern): 13 digits in the nationwide form in which they are stored, groups of digits in
// the form that their Land uses.
//
// The 13 digits are the number of the tax office (4, the first two of which name the Land), 0, district and
// running number (7) and a check digit. 9143012345677 is valid, 9143012345678 is not; in the form of its Land
// it is 143/123/45677, to which the display form adds the number of the Land: 143/123/45677@91. How Länder
// write and check their numbers, and which tax offices there are, is the host's knowledge.
#pragma once

#include <cstdint>

#include "rules/verifiers/verifier.h"

namespace ostralrules_54_0 {

// Without the host's data only the form is checked, and both conversions throw std::runtime_error. So does
// convertFromDisplay for a value without "@". Host data that cannot be right (a pattern that does not
// compile, a list of factors that is not 12 long) throw std::runtime_error.
class SteuernummerVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const override;
  KonvertierungsErgebnis convertFromDisplay(std::string_view wert,
                                            IDefdatenSteuernummer* steuernummern) const override;
  KonvertierungsErgebnis convertToDisplay(std::string_view wert,
                                          IDefdatenSteuernummer* steuernummern) const override;
};

// Tax number of the federal tax administration, always 13 digits that begin with 91160. 9116012345688 is
// valid, 9116012345689 is not. Without the host every value is valid.
class BundessteuernummerVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const override;
};

// District, forms that the Land never issues, and check digit of a value that has the nationwide form and a
// known tax office. `finanzamt` is -1 where the procedure does not depend on it. Throws as
// SteuernummerVerifier does.
FehlerId checkBundeseinheitlich(std::string_view steuernummer, std::int32_t finanzamt,
                                IDefdatenSteuernummer& steuernummern);

}  // namespace ostralrules_54_0
