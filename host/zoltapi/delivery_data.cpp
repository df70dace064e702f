/*
 * Implements the parts of the host's delivery objects that are not inline: the test case rule and
 * the hand-over of the DatenTeil.
 */
#include "host/zoltapi/delivery_data.h"

#include <utility>

namespace zolt::host {

bool TransferHeader::isTestfall() const {
  // Compares exact spellings: "700000004" is a test, and so would "00" be.
  return !testmerker.empty() && testmerker != "0" && testmerker != "000000000";
}

DeliveryInput::DeliveryInput(std::string transferXml, DeliveryParameters parameters)
    : transferXml_(std::move(transferXml)), parameters_(std::move(parameters)) {}

DeliveryInput::~DeliveryInput() = default;

void DeliveryInput::setDatenTeil(const char* begin, std::size_t length) {
  // Keeps the bare pointer without copying, so it must point into text that lives as long as this
  // object.
  datenTeil_ = begin;
  datenTeilLength_ = length;
}

void DeliveryInput::getDatenTeil(const char*& begin, std::size_t& length) const {
  begin = datenTeil_;
  length = datenTeilLength_;
}

}  // namespace zolt::host
