// The host's side of the settings.
#pragma once

#include <map>
#include <string>

#include "host/zoltapi/settings.h"

namespace zolt::host {

// Knows the keys of settings_keys.h from the start, without values. Set everything before a service reads it.
class ZOLT_API Settings final : public plugin2::iface::ISettingsReader {
 public:
  Settings();
  ~Settings() override;

  void set(const std::string& key, const std::string& value);

  // 610001860 for an unknown key.
  int getValue(const std::string& key, std::string& value) override;
  // "true", or "false" and the empty text; 610001861 for any other.
  int getBool(const std::string& key, bool& value) override;

 private:
  std::map<std::string, std::string> values_;
};

}  // namespace zolt::host
