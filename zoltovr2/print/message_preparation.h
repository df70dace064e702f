// What the print templates of all messages have done before a block is laid out.
#pragma once

#include <string>
#include <vector>

#include "host/zoltapi/print/fixation.h"

namespace zolt::ostralnachricht {

// Exports what BaseFixation2 does, the taxpayers' names, and the block's tax number as "export.steuernummer".
// Without a data service in the state it does nothing; without a block it throws a PrintException.
class OstralNachrichtVorbereitung final : public print2::FormatFixationExternalClass {
 public:
  void execute(print2::FormatState& state, std::vector<std::string> parameters, print2::SimplyTypedMap& input,
               print2::SimplyTypedMap& output) override;
};

}  // namespace zolt::ostralnachricht
