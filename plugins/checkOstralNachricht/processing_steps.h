// The check of a delivery: everything that is done with it and with each of its blocks, in order.
#pragma once

#include "rules/engine/validator.h"
#include "zoltovr2/processing_info.h"
#include "zoltovr2/steps/step.h"

namespace zolt::ostralnachricht {

class OstralNachrichtProcessingSteps final : public ovr2::ProcessingSteps {
 public:
  // Both arguments outlive the steps.
  OstralNachrichtProcessingSteps(const ostralrules_54_0::IOVValidator& validator,
                                 const ovr2::DataProcessingInfo& info);
};

}  // namespace zolt::ostralnachricht
