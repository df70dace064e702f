// Whether a check applies the rules on release dates.
#pragma once

#include <string_view>

#include "host/zoltapi/delivery.h"
#include "rules/engine/validator.h"

namespace zolt::ovr2 {

// The producers of tax programs that this build trusts to leave such rules out, as "12345,67890".
std::string_view getPrivilegedProducers();

// Holds, unless the caller asked to leave the rules out and the message comes from a producer who may.
class CheckFreigabedatumPruefen final : public ostralrules_54_0::IApplikationsBed {
 public:
  // The name by which rules ask for it.
  static constexpr const char* kName = "ZOLT_DV_Freigabedatum_pruefen";

  explicit CheckFreigabedatumPruefen(const plugin2::iface::IDeliveryParameters& parameters,
                                     std::string_view privilegedProducers = getPrivilegedProducers())
      : parameters_(parameters), privilegedProducers_(privilegedProducers) {}

  bool evaluate(const ostralrules_54_0::IDaten& daten, const ostralrules_54_0::IIdentifier& identifier,
                const ostralrules_54_0::IdentifierSet& weitere,
                const ostralrules_54_0::IdentifierSet& formalUngueltig,
                ostralrules_54_0::ILogger& logger) override;

 private:
  bool isProducerPrivileged() const;

  const plugin2::iface::IDeliveryParameters& parameters_;
  std::string_view privilegedProducers_;
};

}  // namespace zolt::ovr2
