// The conditions by which the head of a page chooses its notice. They read the global variables.
#pragma once

#include "host/zoltapi/print/condition.h"

namespace zolt::print2 {

// This paper stays with the taxpayer: a signed message that was sent, so the tax office has it already.
// Throws a PrintException when there are no global variables, as the next one does.
class Bedingung_nichtFuerFABestimmt final : public formatting::finder::FormatConditionalAssignmentPredicate {
 public:
  bool evaluate(FormatState& state) override;
};

// Nothing was sent yet.
class Bedingung_istVorschau final : public formatting::finder::FormatConditionalAssignmentPredicate {
 public:
  bool evaluate(FormatState& state) override;
};

class Bedingung_istFalse final : public formatting::finder::FormatConditionalAssignmentPredicate {
 public:
  bool evaluate(FormatState&) override { return false; }
};

}  // namespace zolt::print2
