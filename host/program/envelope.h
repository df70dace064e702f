// The front of a transfer XML: what must be known before the service that reads the rest can be chosen.
#pragma once

#include <string>

#include "host/zoltapi/delivery_data.h"

namespace zolt::program {

struct Envelope {
  host::TransferHeader header;
  std::string nutzdatenVersion;  // of the first message, whose Anhaenge have another: "20"
};

// Reads no further than the root element of the first message; what did not occur up to there stays empty.
// Loads nothing from outside. Throws Refusal when the text declares entities or attributes, asks too much of
// the parser, or is not XML.
Envelope readEnvelope(const std::string& transferXml);

}  // namespace zolt::program
