// The command "check": deliveries go through the plug-in as they would in a host.
#pragma once

#include <cstdint>
#include <ostream>
#include <string>

#include "host/program/delivery.h"
#include "host/program/messages.h"
#include "host/program/plugin.h"
#include "host/zoltapi/result_list.h"

namespace zolt::program {

struct CheckOptions : DeliveryOptions {
  bool tsv = false;
  bool colours = false;  // in text only
};

// Has the service read the delivery and, when it could, check it. Returns its result code. What the service
// throws is passed on.
std::int32_t processDelivery(plugin2::iface::IOstralDataProcessingService& service,
                             plugin2::iface::IDeliveryInput& delivery, host::ResultList& findings);

// The same, then reports on `out` what the service answered. `title` heads the report for people; that for
// programs still lacks its result. Nothing is written when the service throws.
std::int32_t checkDelivery(plugin2::iface::IOstralDataProcessingService& service,
                           plugin2::iface::IDeliveryInput& delivery, const std::string& title,
                           const CheckOptions& options, Messages& messages, std::ostream& out);

// The same for a file, whose service is found first. Throws Refusal when it does not come that far.
std::int32_t checkFile(const std::string& file, const Plugin& plugin, const CheckOptions& options,
                       Messages& messages, std::ostream& out);

}  // namespace zolt::program
