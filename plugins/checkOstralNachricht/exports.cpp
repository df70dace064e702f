// The functions that the module exports: three for the host's start-up, and four factories for each Datenart.
// The host finds them by name; their types stand in host/zoltapi/registration.h.

#include "plugins/checkOstralNachricht/catalogue.h"
#include "plugins/checkOstralNachricht/registration.h"
#include "plugins/checkOstralNachricht/service_factories.h"

using namespace zolt::ostralnachricht;
using namespace zolt::plugin2::iface;

#define ZOLT_EXPORT extern "C" ZOLT_API

ZOLT_EXPORT bool zolt_plugin2_initialize(IPluginRegistration* host) {
  registerPlugin(*host);
  return true;
}

ZOLT_EXPORT void zolt_plugin_get_types(std::vector<std::uint32_t>& types) { types.push_back(2); }

ZOLT_EXPORT const char* zolt_plugin_get_ovr_labels() { return labelText().c_str(); }

#define FACTORY(function, create, name) \
  ZOLT_EXPORT auto* function(IHostHandle* host) { return create(datenart(#name), host); }
#define DATENART(name, suffix, ...)                                                                  \
  FACTORY(zolt_plugin_get_selectlistservice_##suffix, createSelectListService, name)                 \
  FACTORY(zolt_plugin_get_processinginformation_service_##suffix, createProcessingInfoService, name) \
  FACTORY(zolt_plugin_get_schema_resolver_##suffix, createSchemaResolver, name)                      \
  FACTORY(zolt_plugin_get_dataprocessing_service_##suffix, createDataProcessingService, name)
#include "plugins/checkOstralNachricht/datenarten.inc"
