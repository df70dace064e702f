// Finds the XML schemas of a Datenart for the host, by their URIs.
//
// A schema that begins with "zolt://th11/" or "zolt://th12/" belongs to that version of the transfer header,
// every other one to both.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "host/zoltapi/services.h"
#include "plugins/checkOstralNachricht/packed_files.h"
#include "zoltovr2/service_base.h"

namespace zolt::ostralnachricht {

// Log lines call it by the name of its class.
class BaseResolverService final : public ovr2::BasePluginService<plugin2::iface::ISchemaResolverServiceTh12> {
 public:
  struct Versions {
    // URIs of the schemas with which a validation starts, separated by ";": one for each version of the
    // transfer header, or one for all.
    std::string_view nutzdatenschemaBasis = {};
    std::string_view basisschema = {};
    std::string_view schema = {};  // "AenderungAdresse (2.0-43.5-3)"
  };

  BaseResolverService(const Versions& versions, std::unique_ptr<plugin2::iface::IHostHandle> host);

  // The file must outlive the service. Of several schemas with one URI the first counts.
  void registerSchema(const std::string& uri, const PackedFile& schema);

  // With version 11 of the transfer header, the last part of a URI will do, too.
  bool resolveSchema(const std::string& uri, const unsigned char*& data, std::uint64_t& inflatedSize,
                     std::uint64_t& compressedSize) const override;
  bool getNutzdatenschemaBasisVersion(std::string& uri) const override;
  bool getBasisschemaVersion(std::string& uri) const override;
  std::string getSchemaVersion() const override;
  std::string reservedText() const override { return {}; }
  void setThVersion(std::uint32_t version) override { thVersion_ = version; }
  std::uint32_t getThVersion() const override { return thVersion_; }

 private:
  using UriByThVersion = std::map<std::uint32_t, std::string>;  // 0: for every version

  const PackedFile* findSchema(const std::string& uri) const;
  bool findUri(const UriByThVersion& uris, const char* kind, std::string& uri) const;

  std::map<std::string, const PackedFile*> schemas_;
  UriByThVersion nutzdatenschemaBasis_;
  UriByThVersion basisschema_;
  std::string schemaVersion_;
  std::uint32_t thVersion_ = 11;
};

}  // namespace zolt::ostralnachricht
