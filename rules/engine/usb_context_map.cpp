/*
 * Gives contexts dense numbers and translates between these and the payload's ids. Registration
 * links a value to a number in internalByUsb_ and usbByInternal_, which hold for the whole
 * payload, and ties that number to the payload's id in two maps kept per instance. An
 * internalNumberFor that came before its USB index field would hand out a number of its own, so
 * the fields have to be registered first.
 */
#include "rules/engine/usb_context_map.h"

#include <algorithm>
#include <boost/lexical_cast.hpp>

#include "rules/base/meta_interfaces.h"
#include "rules/base/paths.h"

namespace ostralrules_54_0 {
namespace {

// Null when the map lacks the key.
template <class Map, class Key>
const typename Map::mapped_type* find(const Map& map, const Key& key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

bool hasContext(const IdentifierView& identifier) {
  return identifier.id != 0 && identifier.id != index::kNoContext;
}

}  // namespace

UsbContextMap::UsbContextMap(const IMetaDataValidierung& meta)
    : meta_(meta), hasUsbIndexFields_(!meta.getUsbIndexFieldNames().empty()) {}

UsbContextMap::Instance UsbContextMap::instanceOf(const IdentifierView& identifier) const {
  const bool isNumbered = hasUsbIndexFields_ && !identifier.indices.empty();
  return {firstPathSegment(meta_.getPfadName(identifier.name)), isNumbered ? identifier.indices.front() : 0};
}

// Reuses the number of a value already known, which is how instances share a context: the values
// 7, 3, 7 get 1, 2, 1. lastNumber_ grows only with a new value, so repeating the same call changes
// nothing.
void UsbContextMap::assign(const Instance& instance, Index payloadId, Index usb) {
  const auto [number, isNew] = internalByUsb_.try_emplace(usb, lastNumber_ + 1);
  if (isNew) usbByInternal_[++lastNumber_] = usb;
  payloadIdByInternal_[instance][number->second] = payloadId;
  internalByPayloadId_[instance][payloadId] = number->second;
}

void UsbContextMap::registerUsbIndexField(const IdentifierView& identifier, const std::string& value) {
  const Instance instance = instanceOf(identifier);
  if (!hasUsbIndexFields_) return assign(instance, identifier.id, identifier.id);
  if (!isUsbIndexField(identifier.name)) return;

  const auto usb = boost::lexical_cast<Index>(value);
  const Index* number = find(internalByUsb_, usb);
  const auto* numbers = find(payloadIdByInternal_, instance);
  // The instance has this number already, so the value occurs twice in it. The first id keeps the
  // number; assigning again would lose the way back to that id.
  if (number && numbers && numbers->contains(*number)) {
    usbIndexFieldsIncomplete_ = true;
  } else {
    assign(instance, identifier.id, usb);
  }
}

Index UsbContextMap::internalNumberFor(const IdentifierView& identifier) {
  if (!hasContext(identifier) || meta_.getMaxUSB(identifier.name) == index::kNoContext) return identifier.id;
  Instance instance = instanceOf(identifier);
  if (!hasUsbIndexFields_) {
    assign(instance, identifier.id, identifier.id);
    return internalByUsb_.at(identifier.id);
  }

  // An identifier without indices names no instance and is looked up in the first one.
  if (instance.second == 0) instance.second = 1;
  auto& numbers = internalByPayloadId_[instance];
  if (const Index* number = find(numbers, identifier.id)) return *number;
  // No index field has named this id. The new number gets no entry in usbByInternal_, so
  // usbNumberText answers "0" for it.
  usbIndexFieldsIncomplete_ = true;
  numbers[identifier.id] = ++lastNumber_;
  payloadIdByInternal_[instance][lastNumber_] = identifier.id;
  return lastNumber_;
}

Index UsbContextMap::externalNumberFor(const IdentifierView& identifier) const {
  if (!hasContext(identifier)) return identifier.id;
  // Without USB index fields assign got the id as the value too, so usbByInternal_ leads straight
  // back to it.
  const std::map<Index, Index>* numbers =
      hasUsbIndexFields_ ? find(payloadIdByInternal_, instanceOf(identifier)) : &usbByInternal_;
  const Index* number = numbers ? find(*numbers, identifier.id) : nullptr;
  return number ? *number : 1;
}

std::string UsbContextMap::usbNumberText(Index internalNumber) const {
  const Index* usb = find(usbByInternal_, internalNumber);
  return usb ? std::to_string(*usb) : "0";
}

bool UsbContextMap::isUsbIndexField(std::string_view uniqueName) const {
  return std::ranges::find(meta_.getUsbIndexFieldNames(), uniqueName) != meta_.getUsbIndexFieldNames().end();
}

}  // namespace ostralrules_54_0
