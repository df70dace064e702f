// Reads, checks and prints the deliveries of one Datenart.
#pragma once

#include <memory>

#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/services.h"
#include "rules/engine/validator.h"
#include "zoltovr2/print/print_job.h"
#include "zoltovr2/processing_info.h"
#include "zoltovr2/service_base.h"

namespace zolt::ostralnachricht {

// Keeps nothing of a delivery: what was read stays in the delivery, and may be checked any number of times.
class OstralNachrichtDataProcessingService final
    : public ovr2::BasePluginService<plugin2::iface::IOstralDataProcessingService> {
 public:
  // `validator` and the template's data outlive the service.
  OstralNachrichtDataProcessingService(const ostralrules_54_0::IOVValidator& validator, ovr2::InfoList info,
                                       std::unique_ptr<plugin2::iface::IHostHandle> host,
                                       ovr2::Druckvorlage vorlage = {});

  int readData(plugin2::iface::IDeliveryInput* delivery) override;
  int reservedOperation() override;
  int printEmbedded(plugin2::iface::IDeliveryInput* delivery, print2::IPrintParameters* parameters,
                    print2::IPrintEngine* engine) override;
  int process(plugin2::iface::IDeliveryInput* delivery, plugin2::iface::IProcessContext* context,
              plugin2::iface::IResultList* results) override;
  int print(plugin2::iface::IDeliveryInput* delivery, print2::IPrintParameters* parameters,
            print2::IPrintEngine* engine) override;

 private:
  ovr2::PrintJob makePrintJob(plugin2::iface::IDeliveryInput& delivery, print2::IPrintParameters& parameters,
                              print2::IPrintEngine& engine) const;

  const ostralrules_54_0::IOVValidator& validator_;
  const ovr2::DataProcessingInfo info_;
  const ovr2::Druckvorlage vorlage_;
};

}  // namespace zolt::ostralnachricht
