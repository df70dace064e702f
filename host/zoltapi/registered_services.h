// The host's side of registration: what a plug-in said of itself.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "host/zoltapi/registration.h"

namespace zolt::host {

struct RegisteredService {
  plugin2::iface::ServiceKind kind;
  std::string exportName;
  std::string datenart;
  std::map<std::string, std::string> labels;
};

// Hand it to the plug-in's zolt_plugin2_initialize, then read it.
struct Registration final : plugin2::iface::IPluginRegistration {
  std::string produktVersion;
  std::string dateiVersion;
  std::string pluginVersion;
  std::vector<RegisteredService> services;  // in the order of their registration

  void registerVersions(const std::string& produkt, const std::string& datei,
                        const std::string& plugin) override {
    produktVersion = produkt;
    dateiVersion = datei;
    pluginVersion = plugin;
  }
  void registerService(plugin2::iface::ServiceKind kind, const std::string& exportName,
                       const std::string& datenart,
                       const std::map<std::string, std::string>& labels) override {
    services.push_back({kind, exportName, datenart, labels});
  }
};

}  // namespace zolt::host
