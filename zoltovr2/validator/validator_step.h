// Runs the rules of the Datenart on a block.
#pragma once

#include <cstdint>
#include <optional>

#include "rules/engine/validator.h"
#include "zoltovr2/steps/step.h"

namespace zolt::ovr2 {

// Errors and hints go to the result list, one by one; the answer is the worst of them, or a failure that the
// log explains.
class OvrValidator final : public INutzdatenProcessingStep {
 public:
  // `validator` outlives the step.
  explicit OvrValidator(const ostralrules_54_0::IOVValidator& validator);

  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  std::optional<std::uint32_t> reportEmptyContexts(const OVRDaten& block, IResultList& results) const;
  bool isContainer(const std::string& name) const;

  const ostralrules_54_0::IOVValidator& validator_;
  bool reportsEmptyContexts_;
};

}  // namespace zolt::ovr2
