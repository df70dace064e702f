// How a plug-in makes itself known: the functions that it exports, and the interface through which it
// registers its services.
//
// Order: zolt_plugin_get_types, then zolt_plugin2_initialize, which registers every service; after that the
// host looks up a service's factory by its export name whenever it needs one.
//
// Plug-ins read XML with Xerces-C 3, but leave it to the host to start it: it calls
// xercesc::XMLPlatformUtils::Initialize() before all this, and Terminate() when no service lives any more.
//
// Compile a host anew whenever libzoltapi.so changes. When it ends, also by exit(), none of its threads may
// be within a plug-in.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

class IHostHandle;

// What a registered factory makes; the interfaces stand in services.h.
enum class ServiceKind : std::int32_t {
  kSelectList = 1,
  kDataProcessing = 2,
  kProcessingInfo = 4,
  kSchemaResolver = 7,
};

class ZOLT_API IPluginRegistration {
 public:
  virtual ~IPluginRegistration();
  virtual void registerVersions(const std::string& produkt, const std::string& datei,
                                const std::string& plugin) = 0;
  // `exportName` names the factory, `labels` describe the service. The host copies what it keeps.
  virtual void registerService(ServiceKind kind, const std::string& exportName, const std::string& datenart,
                               const std::map<std::string, std::string>& labels) = 0;
};

// Types of the exported functions; all have C linkage.
namespace plugin_export {

// "zolt_plugin2_initialize"
using Initialize = bool (*)(IPluginRegistration*);
// "zolt_plugin_get_types": appends the plug-in's types; this interface is type 2.
using GetTypes = void (*)(std::vector<std::uint32_t>&);
// "zolt_plugin_get_ovr_labels": one line for each Datenart; the text is the plug-in's.
using GetOvrLabels = const char* (*)();
// A factory of a registered service. The caller deletes the service, and the service its handle. Null when
// the service cannot be made; only then does the handle stay the caller's, not after an exception.
template <class Service>
using CreateService = Service* (*)(IHostHandle*);

}  // namespace plugin_export

}  // namespace zolt::plugin2::iface
