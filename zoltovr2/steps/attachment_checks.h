// Checks of a block's attachments (Anhaenge) that are not among the rules of its Datenart.
//
// Neither adds findings to the result list: the log says what was wrong.
#pragma once

#include <string>
#include <utility>

#include "zoltovr2/steps/step.h"

namespace zolt::ovr2 {

// Attachments come in one version of their format. A block without any always passes.
class CheckAnhaengeVersion final : public INutzdatenProcessingStep {
 public:
  explicit CheckAnhaengeVersion(std::string erlaubt) : erlaubt_(std::move(erlaubt)) {}
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  const std::string erlaubt_;
};

// The public key with which an answer shall be encrypted must be one that the host accepts.
class CheckAnhaengeSchluesselRueckmeldung final : public INutzdatenProcessingStep {
 public:
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;
};

}  // namespace zolt::ovr2
