// Steps that judge nothing, but add to a delivery what senders leave to the plug-in.
#pragma once

#include <string>
#include <utility>

#include "zoltovr2/steps/step.h"

namespace zolt::ovr2 {

// The transfer header gets the Land of the first block as its recipient.
class AnreichernEmpfaenger final : public IProcessingStep {
 public:
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;
};

// Beside the content of each attachment (Dateiinhalt, Base64) comes its size in bytes (Dateigroesse).
class AnreichernAnhaengeDateigroesse final : public INutzdatenProcessingStep {
 public:
  // `praefix`: path of the attachments, with "/" at its end. Without one nothing is added.
  explicit AnreichernAnhaengeDateigroesse(std::string praefix) : praefix_(std::move(praefix)) {}
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  const std::string praefix_;
};

// A payload field gets a text of the NutzdatenHeader, unless that is blank.
class AnreichernContent final : public INutzdatenProcessingStep {
 public:
  using Getter = const std::string& (OVRDaten::*)() const;
  AnreichernContent(Getter getter, OVRIdentifier target) : getter_(getter), target_(std::move(target)) {}
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  const Getter getter_;
  const OVRIdentifier target_;
};

}  // namespace zolt::ovr2
