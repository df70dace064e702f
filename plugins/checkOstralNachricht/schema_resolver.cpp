/*
 * Keeps a table from URIs to packed schemas and gives the host pointers into them, still
 * compressed, with both sizes. The schemas have to be registered before the host asks for them.
 * The version set by setThVersion, 11 at first, steers both lookups: which URI a validation starts
 * with and whether a shortened URI is enough.
 */
#include "plugins/checkOstralNachricht/schema_resolver.h"

#include <utility>

#include "util/text.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ostralnachricht {

using ovr2::LogLevel;

namespace {

// 0: for every version.
std::uint32_t thVersionOf(std::string_view uri) {
  if (uri.starts_with("zolt://th11/")) return 11;
  if (uri.starts_with("zolt://th12/")) return 12;
  return 0;
}

std::map<std::uint32_t, std::string> readUris(std::string_view list, const std::string& kind) {
  std::map<std::uint32_t, std::string> uris;
  if (list.empty()) return uris;
  for (const std::string& uri : util::splitAtAny(list, ";"))
    if (!uris.emplace(thVersionOf(uri), uri).second)
      ovr2::logError("Uneindeutige Basisschema-Version des " + kind + "s");
  return uris;
}

}  // namespace

BaseResolverService::BaseResolverService(const Versions& versions,
                                         std::unique_ptr<plugin2::iface::IHostHandle> host)
    : BasePluginService(std::move(host)),
      nutzdatenschemaBasis_(readUris(versions.nutzdatenschemaBasis, "Nutzdatenschema")),
      basisschema_(readUris(versions.basisschema, "Basisschema")),
      schemaVersion_(versions.schema) {}

void BaseResolverService::registerSchema(const std::string& uri, const PackedFile& schema) {
  if (!schemas_.emplace(uri, &schema).second)
    ovr2::log(LogLevel::kWarning, "BaseResolverService: Ein Schema mit diesem Namen existiert bereits");
}

const PackedFile* BaseResolverService::findSchema(const std::string& uri) const {
  if (const auto found = schemas_.find(uri); found != schemas_.end()) return found->second;
  if (thVersion_ != 11) return nullptr;
  for (const auto& [known, schema] : schemas_)
    if (thVersionOf(known) != 12 && known.ends_with("/" + uri)) return schema;
  return nullptr;
}

// If nothing is found, the output parameters stay as they were.
bool BaseResolverService::resolveSchema(const std::string& uri, const unsigned char*& data,
                                        std::uint64_t& inflatedSize, std::uint64_t& compressedSize) const {
  const PackedFile* const schema = findSchema(uri);
  if (!schema) return false;
  data = schema->data;
  inflatedSize = schema->size;
  compressedSize = schema->packedSize;
  return true;
}

// An entry for every version can't stand beside others, as it would be unclear which one counts.
// On false, uri is left unchanged.
bool BaseResolverService::findUri(const UriByThVersion& uris, const char* kind, std::string& uri) const {
  const bool isForEveryVersion = uris.contains(0);
  if (isForEveryVersion && uris.size() > 1) {
    ovr2::logError(std::string("Uneindeutige Basisschema-Version fuer ") + kind);
    return false;
  }
  const auto found = uris.find(isForEveryVersion ? 0 : thVersion_);
  if (found == uris.end()) return false;
  uri = found->second;
  return true;
}

bool BaseResolverService::getNutzdatenschemaBasisVersion(std::string& uri) const {
  return findUri(nutzdatenschemaBasis_, "Nutzdatenschema", uri);
}

bool BaseResolverService::getBasisschemaVersion(std::string& uri) const {
  return findUri(basisschema_, "Basisschema", uri);
}

std::string BaseResolverService::getSchemaVersion() const {
  return schemaVersion_.empty() ? "NN" : schemaVersion_;
}

}  // namespace zolt::ostralnachricht
