// The numbers of numbered contexts (USB): dense ones inside a run, those of the payload outside.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "rules/base/index.h"
#include "rules/model/identifiers.h"

namespace ostralrules_54_0 {

class IMetaDataValidierung;

// Numbers the contexts of one payload 1, 2, 3, ... in the order in which they are met.
//
// A Datenart without USB index fields numbers the ids of its identifiers. With such fields the value of the
// field is the context's number, and instances with the same value share one context. While the payload is
// registered, every USB index field comes before the first internalNumberFor.
class UsbContextMap {
 public:
  explicit UsbContextMap(const IMetaDataValidierung& meta);

  // `value` in its internal form. Throws boost::bad_lexical_cast for a USB index field that holds no 32-bit
  // number.
  void registerUsbIndexField(const IdentifierView& identifier, const std::string& value);
  // The number for an identifier whose id comes from the payload; a context met for the first time gets a new
  // one. Identifiers without context (id 0 or index::kNoContext) keep their id, here and in the next
  // function.
  Index internalNumberFor(const IdentifierView& identifier);
  // The payload's id behind an internal number; 1 for a number that was never given.
  Index externalNumberFor(const IdentifierView& identifier) const;

  std::string usbNumberText(Index internalNumber) const;  // "0" for a number that was never given
  const std::map<Index, Index>& usbByInternal() const { return usbByInternal_; }
  const std::map<Index, Index>& internalByUsb() const { return internalByUsb_; }
  bool isUsbIndexField(std::string_view uniqueName) const;
  // True when an instance lacks its USB index field or holds the same value twice. Rules that need the
  // numbers are then not evaluated.
  bool usbIndexFieldsIncomplete() const { return usbIndexFieldsIncomplete_; }

 private:
  // The top-level part and, with USB index fields, the number of its instance; 0 without.
  using Instance = std::pair<std::string, Index>;
  Instance instanceOf(const IdentifierView& identifier) const;
  void assign(const Instance& instance, Index payloadId, Index usb);

  const IMetaDataValidierung& meta_;
  std::map<Instance, std::map<Index, Index>> payloadIdByInternal_;
  std::map<Instance, std::map<Index, Index>> internalByPayloadId_;
  std::map<Index, Index> usbByInternal_;
  std::map<Index, Index> internalByUsb_;
  Index lastNumber_ = 0;
  bool hasUsbIndexFields_;
  bool usbIndexFieldsIncomplete_ = false;
};

}  // namespace ostralrules_54_0
