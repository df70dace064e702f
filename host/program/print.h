// The command "print": what "check" does, then a PDF for each block.
#pragma once

#include <cstdint>
#include <ostream>
#include <string>

#include "host/program/check.h"
#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/services.h"

namespace zolt::program {

struct PrintOptions {
  std::string folder;    // for the PDFs; empty: none are wanted
  std::string embedded;  // file for the delivery with the PDFs inside; empty: it is not wanted
};

// The PDFs in the folder are previews, and say so: also a delivery with errors gets them. Those inside a
// delivery go with it to the tax office, so it must be free of errors, and these are checked even if only
// hints are wanted. Reports and returns what the check does. Throws Refusal when a PDF cannot be made; then
// those of later blocks are missing, too.
std::int32_t printFile(const std::string& file, const Plugin& plugin, CheckOptions checkOptions,
                       const PrintOptions& options, Messages& messages, std::ostream& out);

// Writes a delivery that was checked with the PDFs of its blocks inside. Throws Refusal when a PDF cannot be
// made, and when the service refuses the delivery as it has become: the PDFs may make it too long.
void writeWithPdfs(plugin2::iface::IOstralDataProcessingService& service, host::DeliveryInput& delivery,
                   const std::string& path);

}  // namespace zolt::program
