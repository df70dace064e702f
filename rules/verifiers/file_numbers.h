// File numbers of the tax administration.
#pragma once

#include "rules/verifiers/verifier.h"

namespace ostralrules_54_0 {

// Einheitswert-Aktenzeichen, the file number of an assessed property: tax office (4 digits), a digit that
// marks the kind of number, then 8 to 14 digits, the last of which is the check digit. Form and check digit
// are those of the Land (land_tables.h). 9102412345678901233 is valid, 9102412345678901234 is not; the
// display form is 10212345678901233@BY, and separators are accepted where the Land writes them.
//
// Needs the host's data: without them all three operations throw std::invalid_argument.
class EWAzVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const override;
  KonvertierungsErgebnis convertFromDisplay(std::string_view wert,
                                            IDefdatenSteuernummer* steuernummern) const override;
  KonvertierungsErgebnis convertToDisplay(std::string_view wert,
                                          IDefdatenSteuernummer* steuernummern) const override;
};

// File number of a tax offence: tax office (4 digits), "D", the year, a running number (7 digits) and a check
// digit. 9143D202400123451 is valid, 9143D202400123452 is not.
class StrafAzVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const override;
};

}  // namespace ostralrules_54_0
