// VAT identification numbers (USt-IdNr.), and the business identification numbers that are built like them.
#pragma once

#include "rules/verifiers/verifier.h"

namespace ostralrules_54_0 {

// VAT id of a country of the EU, Great Britain or Northern Ireland: two capital letters for the country, then
// the number as the country builds it (vat_validators.h). DE123456788 and ATU12345675 are valid, DE123456789
// is not. Greece is EL, Northern Ireland XI.
class UStIdNrVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// German VAT id without its country: 123456788 is valid, 123456789 is not.
class DeutscheUStIdNrVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// Business identification number (W-IdNr.): as a German VAT id, but it may begin with 0. DE012345679 is
// valid, DE012345678 is not.
class WIdNrVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// Business identification number with the number that tells several activities apart, 00001 to 99999:
// DE012345679-00001 is valid, DE012345679-00000 is not.
class WIdNrUVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

}  // namespace ostralrules_54_0
