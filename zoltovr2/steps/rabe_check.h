// Checks a block's references to receipts that are kept elsewhere (RABE data).
#pragma once

#include <string>
#include <utility>

#include "zoltovr2/steps/step.h"

namespace ostralrules_54_0 {
class IMetaDatenartVZApp;
}

namespace zolt::ovr2 {

// A block without RABE data always passes. What is wrong with others stands in the log, not in the result
// list.
class CheckRabeDaten final : public INutzdatenProcessingStep {
 public:
  // `erlaubt`: whether blocks may have RABE data at all; `nurFuerTestmerker`: and then only in deliveries
  // with one of the `testmerker`, which are divided by "|" (empty: with any). `meta` outlives the step.
  CheckRabeDaten(const ostralrules_54_0::IMetaDatenartVZApp& meta, bool erlaubt, bool nurFuerTestmerker,
                 std::string testmerker)
      : meta_(meta),
        erlaubt_(erlaubt),
        nurFuerTestmerker_(nurFuerTestmerker),
        testmerker_(std::move(testmerker)) {}

  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  const ostralrules_54_0::IMetaDatenartVZApp& meta_;
  const bool erlaubt_;
  const bool nurFuerTestmerker_;
  const std::string testmerker_;
};

}  // namespace zolt::ovr2
