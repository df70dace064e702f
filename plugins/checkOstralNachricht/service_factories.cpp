/*
 * Creates the services that the host asks for, each from the description of one Datenart. Where a
 * validator or packed files are needed and missing, the factory logs an error and returns nullptr.
 * A service that is created takes over the host handle; on nullptr the handle stays with the
 * caller. The services come back as raw pointers that the caller has to release.
 */
#include "plugins/checkOstralNachricht/service_factories.h"

#include <memory>
#include <span>
#include <string>

#include "plugins/checkOstralNachricht/data_processing_service.h"
#include "plugins/checkOstralNachricht/packed_files.h"
#include "plugins/checkOstralNachricht/schema_resolver.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/processing_info.h"
#include "zoltovr2/select_list_service.h"

namespace zolt::ostralnachricht {

using ovr2::logError;
using plugin2::iface::IHostHandle;

namespace {

// A missing template isn't an error: the result is empty and the service is created all the same.
// The data stays packed, so both sizes go along.
ovr2::Druckvorlage findDruckvorlage(const Datenart& datenart) {
  const PackedFile* const file = findPackedFile(datenart, "druckvorlage.xml");
  if (!file) return {};
  return {.data = {file->data, file->packedSize}, .unpackedSize = file->size};
}

}  // namespace

plugin2::iface::IOstralDataProcessingService* createDataProcessingService(const Datenart& datenart,
                                                                          IHostHandle* host) {
  const ostralrules_54_0::IOVValidator* const validator = datenart.validator();
  if (!validator) {
    logError(std::string("Validator fuer ") + datenart.validatorLogName + " kann nicht erstellt werden");
    return nullptr;
  }
  return new OstralNachrichtDataProcessingService(*validator, processingInformation(datenart),
                                                  std::unique_ptr<IHostHandle>(host),
                                                  findDruckvorlage(datenart));
}

plugin2::iface::IProcessingInfoService* createProcessingInfoService(const Datenart& datenart,
                                                                    IHostHandle* host) {
  auto service = std::make_unique<ovr2::ProcessingInfoService>(std::unique_ptr<IHostHandle>(host));
  // Goes through the same processingInformation that createDataProcessingService hands over, so
  // both services report the same values.
  for (const auto& [key, value] : processingInformation(datenart)) service->setValue(key, value);
  return service.release();
}

plugin2::iface::ISchemaResolverServiceTh12* createSchemaResolver(const Datenart& datenart,
                                                                 IHostHandle* host) {
  const std::span<const PackedFile> files = packedFiles(datenart);
  if (files.empty()) {
    logError(std::string("Schemata fuer ") + datenart.name + " sind nicht verfuegbar");
    return nullptr;
  }
  // Together with the prefixes below, this must give the names under which writeSchemas files the
  // envelopes.
  const std::string name = datenart.runtimeName() + "_" + datenart.version() + "_extern.xsd";
  const std::string umschlaege = "zolt://th11/ostral11_" + name + ";zolt://th12/ostral12_" + name;
  const std::string version =
      datenart.runtimeName() + " (" + datenart.labelVersion() + "-" + datenart.schemaRelease + ")";
  // basisschema stays empty, so getBasisschemaVersion returns false for these services. The views
  // in Versions need to last only through the constructor, which copies them into strings.
  auto service = std::make_unique<BaseResolverService>(
      BaseResolverService::Versions{.nutzdatenschemaBasis = umschlaege, .schema = version},
      std::unique_ptr<IHostHandle>(host));
  for (const PackedFile& file : files)
    if (file.name.ends_with(".xsd")) service->registerSchema("zolt://" + std::string(file.name), file);
  return service.release();
}

plugin2::iface::ISelectListService* createSelectListService(const Datenart& datenart, IHostHandle* host) {
  // The select lists come from the metadata of the validator, so without one there is nothing to
  // offer.
  if (const ostralrules_54_0::IOVValidator* const validator = datenart.validator())
    return new ovr2::SelectListService(validator->getMeta(), std::unique_ptr<IHostHandle>(host));
  logError(std::string("Auswahllisten fuer ") + datenart.name + " sind nicht verfuegbar");
  return nullptr;
}

}  // namespace zolt::ostralnachricht
