/*
 * Announces the module to its host: first the versions, then the services of each Datenart, every
 * one by the name of its factory, which is a fixed beginning plus the export suffix of the
 * Datenart. The module also carries its versions as searchable texts, and the build stops when
 * these differ from the constants in util.
 */
#include "plugins/checkOstralNachricht/registration.h"

#include <map>
#include <string>
#include <string_view>

#include "plugins/checkOstralNachricht/catalogue.h"
#include "util/version.h"

namespace zolt::ostralnachricht {
namespace {

using plugin2::iface::ServiceKind;

// Tools search a built module for these texts to find its version, so nothing may drop them.
[[gnu::used]] constexpr char kProductMarker[] = "§ZOLTVERSIONPROD=43, 5, 2, 0";
[[gnu::used]] constexpr char kFileMarker[] = "§ZOLTVERSIONFILE=2026, 43, 5, 2";
// sizeof counts the terminating zero of the literal, which makes up for the "=" behind the name,
// so the comparison starts at "43, 5, 2, 0".
static_assert(std::string_view(kProductMarker).substr(sizeof "§ZOLTVERSIONPROD") ==
              util::kProductVersionText);
static_assert(std::string_view(kFileMarker).substr(sizeof "§ZOLTVERSIONFILE") == util::kFileVersionText);

// Describes a Datenart to the host.
std::map<std::string, std::string> labelMap(const Datenart& datenart) {
  return {{"Label-Information", datenart.labelVersion()},
          {"Datenart", datenart.runtimeName()},
          {"Version", datenart.version()},
          {"OVR Runtime-Version", "54_0"}};
}

}  // namespace

void registerPlugin(plugin2::iface::IPluginRegistration& host) {
  host.registerVersions(util::kProductVersionText, util::kFileVersionText, util::pluginVersionString());

  for (const Datenart& datenart : datenarten()) {
    std::map<std::string, std::string> labels = labelMap(datenart);
    const auto add = [&](ServiceKind kind, const std::string& factory) {
      host.registerService(kind, factory + datenart.exportSuffix, datenart.name, labels);
    };
    add(ServiceKind::kSelectList, "zolt_plugin_get_selectlistservice_");
    add(ServiceKind::kProcessingInfo, "zolt_plugin_get_processinginformation_service_");
    add(ServiceKind::kSchemaResolver, "zolt_plugin_get_schema_resolver_");

    // The lambda holds the labels by reference, so entries set here reach only the service added
    // below: it gets six labels, the three before it four. Moving its call up would lose both.
    labels["OVR Paketbezeichnung"] = "";
    labels["Druckvorlage-Information"] = templateInfo(datenart);
    add(ServiceKind::kDataProcessing, "zolt_plugin_get_dataprocessing_service_");
  }
}

}  // namespace zolt::ostralnachricht
