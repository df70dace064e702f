// What the plug-in itself demands of a block, whatever the rules of its Datenart say.
//
// None of these checks adds findings to the result list: the log says what was wrong. Every code but 0 ends
// the check of the delivery.
#pragma once

#include "zoltovr2/processing_info.h"
#include "zoltovr2/steps/step.h"

namespace ostralrules_54_0 {
class IMetaDatenartVZApp;
}

namespace zolt::ovr2 {

// Except under transfer headers of version 12, no Zusatz/Info text may begin with "#!".
class CheckNdhZusatzInfo final : public INutzdatenProcessingStep {
 public:
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;
};

// The recipient must be a tax office or a Land, as the Datenart wants it, and one that the host knows.
class CheckEmpfaenger final : public INutzdatenProcessingStep {
 public:
  explicit CheckEmpfaenger(const DataProcessingInfo& info) : expected_(getValidReceiver(info)) {}
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  const char expected_;
};

// Some fields are inserted on the way, by the plug-in for instance: senders must leave them out.
class CheckEingefuegtKennzeichen final : public INutzdatenProcessingStep {
 public:
  // `meta` outlives the step.
  explicit CheckEingefuegtKennzeichen(const ostralrules_54_0::IMetaDatenartVZApp& meta) : meta_(meta) {}
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  const ostralrules_54_0::IMetaDatenartVZApp& meta_;
};

}  // namespace zolt::ovr2
