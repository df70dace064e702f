// The model of one Datenart in one version, built from its tables.
#pragma once

#include <boost/any.hpp>
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "rules/base/date_time.h"
#include "rules/base/meta_interfaces.h"
#include "rules/formats/format_factory.h"
#include "rules/model/meta_container.h"
#include "rules/model/meta_entity.h"
#include "rules/model/meta_feld.h"
#include "rules/model/meta_tables.h"
#include "rules/model/validation_meta.h"

namespace ostralrules_54_0 {

class IXMLReader;
class IXMLWriter;

// Complete after construction, except for reader, writer and legal characters, which whoever builds the model
// adds before others see it. From then on any number of threads may read it. Owns everything that it hands
// out.
class MetaDatenartVZApp final : public IMetaDatenartVZApp, public ITableCacheSource {
 public:
  // Borrows what the records point to, and the table cache, which only value tables kept there need. Throws
  // std::runtime_error for records that do not fit together, such as a group or field whose enclosing group
  // has no earlier record.
  MetaDatenartVZApp(const DatenartDescriptor& descriptor, std::span<const ContainerRecord> container,
                    std::span<const FieldRecord> felder, const ITableCache* tableCache = nullptr);
  MetaDatenartVZApp(const MetaDatenartVZApp&) = delete;
  MetaDatenartVZApp& operator=(const MetaDatenartVZApp&) = delete;
  ~MetaDatenartVZApp() override;

  void setXMLReader(std::unique_ptr<const IXMLReader> reader);
  void setXMLWriter(std::unique_ptr<const IXMLWriter> writer);

  const MetaEntity::Keys& attributes() const override { return werte_.attributes(); }
  const std::string& getName() const override { return name_; }  // "zolt_AenderungAdresse_20_54.0.1"
  // "MetaFeld", "MetaFeldEindeutig" and "MetaContainer" need a parameter: here they throw std::runtime_error.
  const boost::any& getWert(std::string_view key) const override;
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override;

  IMetaDataValidierung& metaDataValidierung() { return validierung_; }
  const IMetaDataValidierung& metaDataValidierung() const { return validierung_; }

  // All null for a name that the model lacks.
  const MetaFeld* findFeld(std::string_view name) const;  // by path when it begins with "/"
  const MetaFeld* findFeldByPath(std::string_view path) const;
  const MetaFeld* findFeldByUniqueName(std::string_view uniqueName) const;
  // Differs only for a UniqueName that several fields carry, and only without K7DV: the first one, not the
  // last.
  const MetaFeld* findFeldEindeutig(std::string_view uniqueName) const;
  const MetaFeld* findFeldByNumber(std::int32_t number) const;
  const MetaContainer* findContainerByPath(std::string_view path) const;
  const ModelPlace* findPlace(std::string_view name) const;  // of a field or group, by UniqueName or path
  std::size_t placeCount() const { return places_.size(); }

  const DatenartDescriptor& descriptor() const { return descriptor_; }
  const std::vector<std::string>& usbIndexFieldNames() const { return usbIndexFieldNames_; }
  const DateTime& referenceTime() const { return referenceTime_; }  // 1 January of the base year
  bool hasIndexFields() const { return hasIndexFields_; }

  const ITableCache& getTableCache() const override;

 private:
  using FeldIndex = std::unordered_map<std::string_view, const MetaFeld*>;

  void addContainer(const ContainerRecord& record);
  void addFeld(const FieldRecord& record);
  void publishContainer(std::span<const ContainerRecord> records);
  void numberPlaces();
  void setWerte();
  void indexAnnotations(const std::string& path, const IMetaEntity& entity);

  DatenartDescriptor descriptor_;
  const ITableCache* tableCache_;
  std::string name_;
  DateTime referenceTime_;
  MetaEntity werte_;
  std::vector<std::unique_ptr<MetaContainer>> container_;
  std::vector<std::unique_ptr<MetaFeld>> felder_;  // by number
  // The keys refer to the names that groups and fields hold.
  std::unordered_map<std::string_view, MetaContainer*> containerByPath_;
  FeldIndex felderByPath_;
  FeldIndex felderByUniqueName_;
  FeldIndex ersteFelderByUniqueName_;  // without K7DV only
  std::vector<ModelPlace> places_;     // by number
  std::unordered_map<std::string_view, const ModelPlace*> placesByName_;
  std::vector<std::string> usbIndexFieldNames_;
  bool hasIndexFields_ = false;
  std::map<std::string, std::map<std::string, std::string>, std::less<>> annotatedEntities_;
  std::unique_ptr<const IXMLReader> reader_;
  std::unique_ptr<const IXMLWriter> writer_;
  MetaDataValidierungIntern validierung_;
};

}  // namespace ostralrules_54_0
