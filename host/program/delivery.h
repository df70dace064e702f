// A delivery in a file, ready for the plug-in.
#pragma once

#include <memory>
#include <string>

#include "host/program/messages.h"
#include "host/program/plugin.h"
#include "host/zoltapi/delivery_data.h"

namespace zolt::program {

struct DeliveryOptions {
  std::string datenart;  // with version; empty: what the file says
  host::WantedRules rules = host::WantedRules::kAll;
  std::string testDatum;  // "20240615120000"; makes every delivery a test case; empty: now
  bool testCase = false;
  bool trace = false;
};

struct Delivery {
  std::string title;  // "a.xml (AenderungAdresse_20)"
  host::DeliveryInput input;
  // Never null. Behind the input, which outlives it.
  std::unique_ptr<plugin2::iface::IOstralDataProcessingService> service;
};

// Throws Refusal for a file that cannot be read or does not tell its Datenart, for a Datenart that the
// plug-in cannot check, and for one that is not the delivery's.
Delivery openDelivery(const std::string& file, const Plugin& plugin, const DeliveryOptions& options,
                      Messages& messages);

}  // namespace zolt::program
