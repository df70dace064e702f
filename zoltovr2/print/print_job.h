// What all PDFs of a delivery are made with.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/print/object_factory.h"
#include "host/zoltapi/print_engine.h"
#include "rules/engine/validator.h"
#include "zoltovr2/payload/daten.h"
#include "zoltovr2/print/print_classes.h"
#include "zoltovr2/processing_info.h"

namespace zolt::ovr2 {

// A print template as a zlib stream. The host's settings may name another one, which is used in its place.
struct Druckvorlage {
  std::span<const unsigned char> data;
  std::size_t unpackedSize = 0;
};

// Borrowed for one operation of a service.
struct PrintJob {
  const plugin2::iface::IHostHandle* host;
  plugin2::iface::IDeliveryInput& delivery;
  print2::IPrintParameters& parameters;
  print2::IPrintEngine& engine;
  const ostralrules_54_0::IOVValidator& validator;
  const InfoList& info;  // the Datenart's processing information
  Druckvorlage vorlage;
};

// Prints the blocks of a delivery, one after the other.
class BlockPrinter {
 public:
  BlockPrinter(const PrintJob& job, PrintTarget target, std::size_t blockCount);

  // With a `buffer` the PDF is appended to it, otherwise the engine writes it under `pdfName`. Answers 0 or
  // what went wrong, which the log explains.
  std::int32_t print(OVRDaten& block, std::size_t index, const std::string& pdfName,
                     std::vector<char>* buffer = nullptr);

 private:
  const PrintJob& job_;
  const std::size_t blockCount_;
  const std::string vorlage_;
  const bool datenartFlag_;
  print2::ObjectFactory factory_;
};

}  // namespace zolt::ovr2
