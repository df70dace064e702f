// The host's settings, as plug-ins read them.
#pragma once

#include <string>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

// Belongs to the host: never deleted by a plug-in. Keys: settings_keys.h.
class ZOLT_API ISettingsReader {
 public:
  virtual ~ISettingsReader();
  // 0 when `value` was set. A known key without a value answers the empty text.
  virtual int getValue(const std::string& key, std::string& value) = 0;
  // 0 when `value` was set.
  virtual int getBool(const std::string& key, bool& value) = 0;
};

}  // namespace zolt::plugin2::iface
