// The plug-in, as a host loads it: a shared library that registers services and makes them on demand.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "host/zoltapi/registered_services.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/services.h"

namespace zolt::program {

// Xerces must run before the plug-in is loaded and as long as one of its services lives. The library is never
// unloaded, so nothing that came out of it can dangle.
class Plugin {
 public:
  // Throws Refusal when the file is no plug-in that can be loaded.
  explicit Plugin(const std::string& file);

  // In the order of registration: "AenderungAdresse_20", ...
  std::vector<std::string> getDatenarten() const;
  // The plug-in's own line on a Datenart: "20;AenderungAdresse;2.0;2.0;;".
  std::string getLabelLine(const std::string& datenart) const;

  // Services of a Datenart; an unknown one throws Refusal. Null when the plug-in refuses: then it has said
  // why in the log.
  std::unique_ptr<plugin2::iface::IOstralDataProcessingService> createDataProcessing(
      const std::string& datenart, std::unique_ptr<host::HostHandle> handle) const;
  std::unique_ptr<plugin2::iface::IProcessingInfoService> createProcessingInfo(
      const std::string& datenart) const;
  std::unique_ptr<plugin2::iface::ISelectListService> createSelectList(const std::string& datenart) const;
  std::unique_ptr<plugin2::iface::ISchemaResolverServiceTh12> createSchemaResolver(
      const std::string& datenart) const;

 private:
  template <class Service>
  std::unique_ptr<Service> create(plugin2::iface::ServiceKind kind, const std::string& datenart,
                                  std::unique_ptr<host::HostHandle> handle) const;
  const host::RegisteredService& find(plugin2::iface::ServiceKind kind, const std::string& datenart) const;
  template <class Function>
  Function findExport(const std::string& name) const;

  std::string file_;
  void* library_;
  host::Registration registration_;
};

}  // namespace zolt::program
