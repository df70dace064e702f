// E-mail addresses.
#pragma once

#include "rules/verifiers/verifier.h"

namespace ostralrules_54_0 {

// An address in ASCII whose domain ends in a top-level domain that existed on 22 April 2021 ("xn--" forms
// included). a.b@example.de is valid, a.b@example.d is not.
class EMailVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

}  // namespace ostralrules_54_0
