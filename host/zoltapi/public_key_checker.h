// Check of public keys that a delivery carries.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

class ZOLT_API IPublicKeyChecker {
 public:
  virtual ~IPublicKeyChecker();
  // `key`: the bytes of the key, already decoded. 0 for a valid one, otherwise the code that ends the check
  // of the delivery.
  virtual std::int32_t checkPublicKey(const std::string& key) = 0;
};

}  // namespace zolt::plugin2::iface
