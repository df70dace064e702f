#include "host/zoltapi/settings_store.h"

#include "host/zoltapi/settings_keys.h"
#include "util/return_codes.h"

namespace zolt::host {

namespace settings_key = plugin2::iface::settings_key;

Settings::Settings()
    : values_{
          {settings_key::kTestDatum, ""}, {settings_key::kOvrDebug, ""}, {settings_key::kDruckvorlage, ""}} {}

Settings::~Settings() = default;

void Settings::set(const std::string& key, const std::string& value) { values_[key] = value; }

int Settings::getValue(const std::string& key, std::string& value) {
  const auto found = values_.find(key);
  if (found == values_.end()) return util::ZOLT_GLOBAL_EINSTELLUNG_NAME_UNGUELTIG;
  value = found->second;
  return 0;
}

int Settings::getBool(const std::string& key, bool& value) {
  std::string text;
  if (const int code = getValue(key, text); code != 0) return code;
  if (text != "true" && text != "false" && !text.empty()) {
    return util::ZOLT_GLOBAL_EINSTELLUNG_WERT_UNGUELTIG;
  }
  value = text == "true";
  return 0;
}

}  // namespace zolt::host
