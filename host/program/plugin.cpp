/*
 * Loads the shared library, lets it fill registration_ and from then on answers from that list. To
 * make a service, find() picks the entry by kind and Datenart, findExport() turns its export name
 * into a function, and create() calls that with a host handle. What goes wrong on this way is
 * thrown as Refusal, except that a factory may also answer null, which is passed on.
 */
#include "host/program/plugin.h"

#include <dlfcn.h>

#include <algorithm>
#include <sstream>

#include "host/program/messages.h"
#include "util/file_path.h"

namespace zolt::program {

using namespace plugin2::iface;

namespace {

// The constructor refuses a plug-in that doesn't name this type among its own.
constexpr std::uint32_t kPluginType = 2;

// To be called directly after the loader has failed.
std::string whyNotLoaded(const std::string& file) {
  // Fetched before anything else: dlerror() hands out an error once and then gives null, from
  // which no string can be made.
  const std::string reason = dlerror();
  const bool missing = util::FilePath(file).fileType() != util::FilePath::FileType::kFile;
  return missing ? "Die Datei '" + file + "' fehlt." : reason;
}

}  // namespace

// RTLD_NOW resolves all functions at once, so one that is missing fails here and not in the middle
// of a delivery. file_ and library_ are declared before registration_ and set first; findExport()
// needs both.
Plugin::Plugin(const std::string& file) : file_(file), library_(dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL)) {
  if (!library_) throw Refusal("Das Plug-in kann nicht geladen werden: " + whyNotLoaded(file));
  std::vector<std::uint32_t> types;
  findExport<plugin_export::GetTypes>("zolt_plugin_get_types")(types);
  // The order matters: a plug-in without the wanted type is never initialised, as the second half
  // is then skipped.
  if (std::find(types.begin(), types.end(), kPluginType) == types.end() ||
      !findExport<plugin_export::Initialize>("zolt_plugin2_initialize")(&registration_)) {
    throw Refusal("Das Plug-in '" + file_ + "' bietet keine Dienste an.");
  }
}

std::vector<std::string> Plugin::getDatenarten() const {
  std::vector<std::string> names;
  // A Datenart may be registered once for each kind of service; taking a single kind names it
  // once.
  for (const auto& service : registration_.services) {
    if (service.kind == ServiceKind::kDataProcessing) names.push_back(service.datenart);
  }
  return names;
}

std::string Plugin::getLabelLine(const std::string& datenart) const {
  const auto& labels = find(ServiceKind::kDataProcessing, datenart).labels;
  // For "AenderungAdresse_20" this is "20;AenderungAdresse;". The last semicolon keeps a Datenart
  // from matching another whose name merely begins the same. If no line fits, the answer is empty.
  const std::string begin = labels.at("Version") + ";" + labels.at("Datenart") + ";";
  std::istringstream lines(findExport<plugin_export::GetOvrLabels>("zolt_plugin_get_ovr_labels")());
  for (std::string line; std::getline(lines, line);) {
    if (line.starts_with(begin)) return line;
  }
  return {};
}

std::unique_ptr<IOstralDataProcessingService> Plugin::createDataProcessing(
    const std::string& datenart, std::unique_ptr<host::HostHandle> handle) const {
  return create<IOstralDataProcessingService>(ServiceKind::kDataProcessing, datenart, std::move(handle));
}

// This service and the two below get a fresh handle with nothing set; only data processing takes
// one from the caller.
std::unique_ptr<IProcessingInfoService> Plugin::createProcessingInfo(const std::string& datenart) const {
  return create<IProcessingInfoService>(ServiceKind::kProcessingInfo, datenart,
                                        std::make_unique<host::HostHandle>());
}

std::unique_ptr<ISelectListService> Plugin::createSelectList(const std::string& datenart) const {
  return create<ISelectListService>(ServiceKind::kSelectList, datenart, std::make_unique<host::HostHandle>());
}

std::unique_ptr<ISchemaResolverServiceTh12> Plugin::createSchemaResolver(const std::string& datenart) const {
  return create<ISchemaResolverServiceTh12>(ServiceKind::kSchemaResolver, datenart,
                                            std::make_unique<host::HostHandle>());
}

template <class Service>
std::unique_ptr<Service> Plugin::create(ServiceKind kind, const std::string& datenart,
                                        std::unique_ptr<host::HostHandle> handle) const {
  // Both lookups may throw, so they come before release(): up to there the unique_ptr still frees
  // the handle.
  const auto factory = findExport<plugin_export::CreateService<Service>>(find(kind, datenart).exportName);
  // A factory that throws may have handed the handle on already, so only a refusal gives it back.
  IHostHandle* const lent = handle.release();
  std::unique_ptr<Service> service(factory(lent));
  // Null means that the handle was not taken over. With a service, it belongs to that and must not
  // be deleted here.
  if (!service) delete lent;
  return service;
}

// The reference points into registration_ and is good only as long as this Plugin. The first match
// wins.
const host::RegisteredService& Plugin::find(ServiceKind kind, const std::string& datenart) const {
  for (const auto& service : registration_.services) {
    if (service.kind == kind && service.datenart == datenart) return service;
  }
  throw Refusal("Die Datenart '" + datenart + "' ist unbekannt; 'zolt list' zeigt alle.",
                util::ZOLT_IO_UNBEKANNTE_DATENART);
}

template <class Function>
Function Plugin::findExport(const std::string& name) const {
  void* const address = dlsym(library_, name.c_str());
  if (!address) throw Refusal("Dem Plug-in '" + file_ + "' fehlt die Funktion '" + name + "'.");
  // Only the name has been checked. The caller must ask for the very signature that the plug-in
  // exports, as a wrong one shows neither here nor when compiling.
  return reinterpret_cast<Function>(address);
}

}  // namespace zolt::program
