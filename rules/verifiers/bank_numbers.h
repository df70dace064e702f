// Numbers of bank accounts and banks.
#pragma once

#include "rules/verifiers/verifier.h"

namespace ostralrules_54_0 {

// Code of a bank: four letters, the country in capitals, two characters and three more for a branch, for the
// countries that payments may go to. ABCDDEFF and ABCDDEFFXXX are valid, ABCDUSFF is not.
class BICVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// Number of a bank account in one of the countries that payments may go to: country, two check digits (ISO
// 7064, MOD 97-10) and the account as the country writes it. DE41500105170123456789 is valid,
// DE42500105170123456789 is not.
class IBANVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// Number of a bank account anywhere. Of countries whose form is not known only the check digits count:
// BR1800360305000010009795493C1 and ZZ4312345 are valid, ZZ4412345 is not.
class IBANinternationalVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

}  // namespace ostralrules_54_0
