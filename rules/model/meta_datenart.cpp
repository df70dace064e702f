#include "rules/model/meta_datenart.h"

#include <iterator>
#include <stdexcept>
#include <utility>

#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "rules/model/oxml_reader.h"
#include "rules/model/oxml_writer.h"

namespace ostralrules_54_0 {
namespace {

const MetaEntity::Keys& datenartKeys() {
  static constexpr std::string_view declared[] = {KEY_Datenart,
                                                  KEY_VZ,
                                                  KEY_AppVersion,
                                                  KEY_Anwendung,
                                                  KEY_Version,
                                                  KEY_BranchUrsprung,
                                                  KEY_Dezimaltrenner,
                                                  KEY_VZbasiert,
                                                  KEY_MetaContainer,
                                                  KEY_ContainerListe,
                                                  KEY_MetaFeld,
                                                  KEY_XMLReader,
                                                  KEY_XMLWriter,
                                                  KEY_IndexFields,
                                                  KEY_oXMLRootGroupLevelAsRoot,
                                                  KEY_oXMLRootElementName,
                                                  KEY_oXMLSchemaSpecificationVersion,
                                                  KEY_DVLNamespace,
                                                  KEY_AnhaengeVersion,
                                                  KEY_AnhaengeNamespace,
                                                  KEY_K7DV,
                                                  KEY_Annotation,
                                                  KEY_ALL_AnnotatedEntities};
  static const MetaEntity::Keys keys(std::begin(declared), std::end(declared));
  return keys;
}

std::string modelName(const DatenartDescriptor& descriptor) {
  const std::string version =
      descriptor.vzBasiert ? std::to_string(descriptor.vz) : std::string(descriptor.appVersion);
  return std::string(descriptor.anwendung) + "_" + std::string(descriptor.datenart) + "_" + version + "_" +
         std::string(descriptor.runtimeVersion);
}

// The one name that a question for a field or group takes; `expected` tells what kind of name.
const std::string& entityName(const std::vector<boost::any>& parameter, const char* expected) {
  if (parameter.size() != 1) throw std::runtime_error("Anzahl der Parameter muss 1 sein");
  if (const auto* name = boost::any_cast<std::string>(&parameter.front())) return *name;
  throw std::runtime_error(std::string("Falscher Datentyp fuer Parameter (erwartet: std::string als ") +
                           expected + ").");
}

[[noreturn]] void throwMissingContainer(std::string_view path) {
  throw std::runtime_error("Container <" + parentPath(path) + "> fuer <" + std::string(path) +
                           "> in Regelmenge nicht definiert");
}

template <class Names>
auto find(const Names& names, std::string_view name) {
  const auto entity = names.find(name);
  return entity == names.end() ? nullptr : entity->second;
}

}  // namespace

MetaDatenartVZApp::MetaDatenartVZApp(const DatenartDescriptor& descriptor,
                                     std::span<const ContainerRecord> container,
                                     std::span<const FieldRecord> felder, const ITableCache* tableCache)
    : descriptor_(descriptor),
      tableCache_(tableCache),
      name_(modelName(descriptor)),
      referenceTime_(DateTime::of({.year = descriptor.basisjahr, .month = 1, .day = 1})),
      werte_(datenartKeys()),
      validierung_(*this) {
  for (const ContainerRecord& record : container) addContainer(record);
  for (const FieldRecord& record : felder) addFeld(record);
  for (const auto& feld : felder_) feld->linkIndexFeld();
  publishContainer(container);
  numberPlaces();
  setWerte();

  indexAnnotations({}, werte_);
  for (const auto& entity : container_) indexAnnotations(entity->pfadName(), *entity);
  for (const auto& entity : felder_) indexAnnotations(entity->pfadName(), *entity);
}

MetaDatenartVZApp::~MetaDatenartVZApp() = default;

void MetaDatenartVZApp::addContainer(const ContainerRecord& record) {
  const std::string above = parentPath(record.path);
  MetaContainer* const parent = find(containerByPath_, above);
  if (!parent && !above.empty()) throwMissingContainer(record.path);
  MetaContainer& container = *container_.emplace_back(std::make_unique<MetaContainer>(record, parent));
  containerByPath_.emplace(container.pfadName(), &container);
  if (parent) parent->addContainer(container);
}

void MetaDatenartVZApp::addFeld(const FieldRecord& record) {
  MetaContainer* const container = find(containerByPath_, parentPath(record.path));
  if (!container) throwMissingContainer(record.path);
  const auto number = static_cast<std::int32_t>(felder_.size());
  const MetaFeld& feld = *felder_.emplace_back(std::make_unique<MetaFeld>(*this, record, number, *container));
  container->addFeld(feld);
  felderByPath_.insert_or_assign(feld.pfadName(), &feld);
  felderByUniqueName_.insert_or_assign(feld.uniqueName(), &feld);
  if (!descriptor_.k7dv) ersteFelderByUniqueName_.emplace(feld.uniqueName(), &feld);
  hasIndexFields_ = hasIndexFields_ || feld.isIndexField();
}

void MetaDatenartVZApp::publishContainer(std::span<const ContainerRecord> records) {
  for (std::size_t i = 0; i < records.size(); ++i) {
    const std::string_view usbIndexFeld = container_[i]->parent() ? "" : records[i].usbIndexField;
    if (!usbIndexFeld.empty()) usbIndexFieldNames_.emplace_back(nameOfPath(usbIndexFeld));
    container_[i]->publish(findFeldByPath(usbIndexFeld));
  }
}

void MetaDatenartVZApp::numberPlaces() {
  places_.reserve(container_.size() + felder_.size());  // they point to each other
  const auto add = [&](std::string_view name, std::string_view path, const MetaContainer* group,
                       const IndexVector& maxIndices) -> ModelPlace& {
    const ModelPlace* const around = group ? findPlace(group->pfadName()) : nullptr;
    return places_.emplace_back(ModelPlace{.number = static_cast<std::int32_t>(places_.size()),
                                           .name = name,
                                           .path = path,
                                           .group = around,
                                           .isField = false,
                                           .isKeyed = around && around->isKeyed,
                                           .maxIndices = &maxIndices,
                                           .maxUsb = validierung_.getMaxUSB(name),
                                           .format = validierung_.getFormatDefinition(name)});
  };
  for (const auto& container : container_) {
    ModelPlace& place =
        add(container->pfadName(), container->pfadName(), container->parent(), container->maxIndices());
    place.isKeyed = place.isKeyed || !container->indexFelder().empty();
    placesByName_.emplace(place.name, &place);
  }
  for (const auto& feld : felder_) {
    ModelPlace& place = add(feld->uniqueName(), feld->pfadName(), &feld->container(), feld->maxIndices());
    place.isField = true;
  }
  for (const auto& feld : felder_) {
    const std::int32_t number = findFeldEindeutig(feld->uniqueName())->number();
    const ModelPlace* const place = &places_[container_.size() + static_cast<std::size_t>(number)];
    placesByName_.insert_or_assign(feld->pfadName(), place);
    placesByName_.insert_or_assign(feld->uniqueName(), place);
  }
}

void MetaDatenartVZApp::setWerte() {
  std::vector<const IMetaContainer*> topLevel;
  for (const auto& container : container_)
    if (!container->parent()) topLevel.push_back(container.get());
  werte_.setWert(KEY_ContainerListe, std::move(topLevel));

  const DatenartDescriptor& d = descriptor_;
  const std::pair<std::string_view, std::string_view> texte[] = {
      {KEY_Datenart, d.datenart},
      {KEY_Anwendung, d.anwendung},
      {KEY_Version, d.version},
      {KEY_BranchUrsprung, d.branchUrsprung},
      {KEY_oXMLRootElementName, d.rootElementName},
      {KEY_oXMLSchemaSpecificationVersion, d.schemaSpecificationVersion},
      {KEY_DVLNamespace, d.dvlNamespace},
      {KEY_AnhaengeVersion, d.anhaengeVersion},
      {KEY_AnhaengeNamespace, d.anhaengeNamespace}};
  for (const auto& [key, text] : texte) werte_.setWert(key, std::string(text));
  if (d.vz != 0) werte_.setWert(KEY_VZ, std::to_string(d.vz));
  if (!d.appVersion.empty()) werte_.setWert(KEY_AppVersion, std::string(d.appVersion));

  werte_.setWert(KEY_Dezimaltrenner, d.dezimaltrenner);
  werte_.setWert(KEY_VZbasiert, d.vzBasiert);
  werte_.setWert(KEY_K7DV, d.k7dv);
  werte_.setWert(KEY_oXMLRootGroupLevelAsRoot, d.rootGroupLevelAsRoot);
  werte_.setWert(KEY_IndexFields, hasIndexFields_);
  werte_.setWert(KEY_XMLReader, std::as_const(reader_).get());
  werte_.setWert(KEY_XMLWriter, std::as_const(writer_).get());
  if (!d.annotations.empty()) werte_.setWert(KEY_Annotation, readAnnotations(d.annotations));
}

void MetaDatenartVZApp::indexAnnotations(const std::string& path, const IMetaEntity& entity) {
  const auto* annotations =
      boost::any_cast<std::map<std::string, std::string>>(&entity.getWert(KEY_Annotation));
  if (!annotations) return;
  for (const auto& [key, value] : *annotations) annotatedEntities_[key].insert_or_assign(path, value);
}

void MetaDatenartVZApp::setXMLReader(std::unique_ptr<const IXMLReader> reader) {
  reader_ = std::move(reader);
  werte_.setWert(KEY_XMLReader, reader_.get());
}

void MetaDatenartVZApp::setXMLWriter(std::unique_ptr<const IXMLWriter> writer) {
  writer_ = std::move(writer);
  werte_.setWert(KEY_XMLWriter, writer_.get());
}

const boost::any& MetaDatenartVZApp::getWert(std::string_view key) const {
  const char* const schluessel = key == KEY_MetaContainer    ? "KEY_MetaContainer"
                                 : key == KEY_MetaFeld       ? "KEY_MetaFeld"
                                 : key == KEY_MetaFeldUnique ? "KEY_MetaFeldUnique"
                                                             : nullptr;
  if (schluessel)
    throw std::runtime_error(std::string("Fuer den Schluessel '") + schluessel +
                             "' muss ein Parameter angegeben werden. Dies erfolgt mit getWertParams().");
  return werte_.getWert(key);
}

boost::any MetaDatenartVZApp::getWertParams(std::string_view key,
                                            const std::vector<boost::any>& parameter) const {
  if (key == KEY_MetaFeld) return static_cast<const IMetaFeld*>(findFeld(entityName(parameter, "Feldpfad")));
  if (key == KEY_MetaContainer)
    return static_cast<const IMetaContainer*>(findContainerByPath(entityName(parameter, "Pfadname")));
  if (key == KEY_MetaFeldUnique)
    return static_cast<const IMetaFeld*>(findFeldEindeutig(entityName(parameter, "UniqueName")));
  if (key == KEY_Annotation) return werte_.getAnnotationWert(key, parameter);
  if (key == KEY_ALL_AnnotatedEntities) {
    const auto entities = annotatedEntities_.find(annotationName(parameter));
    return entities == annotatedEntities_.end() ? boost::any() : boost::any(entities->second);
  }
  return getWert(key);
}

const MetaFeld* MetaDatenartVZApp::findFeld(std::string_view name) const {
  return name.starts_with('/') ? findFeldByPath(name) : findFeldByUniqueName(name);
}

const MetaFeld* MetaDatenartVZApp::findFeldByPath(std::string_view path) const {
  return find(felderByPath_, path);
}

const MetaFeld* MetaDatenartVZApp::findFeldByUniqueName(std::string_view uniqueName) const {
  return find(felderByUniqueName_, uniqueName);
}

const MetaFeld* MetaDatenartVZApp::findFeldEindeutig(std::string_view uniqueName) const {
  return find(descriptor_.k7dv ? felderByUniqueName_ : ersteFelderByUniqueName_, uniqueName);
}

const MetaFeld* MetaDatenartVZApp::findFeldByNumber(std::int32_t number) const {
  return number >= 0 && static_cast<std::size_t>(number) < felder_.size()
             ? felder_[static_cast<std::size_t>(number)].get()
             : nullptr;
}

const MetaContainer* MetaDatenartVZApp::findContainerByPath(std::string_view path) const {
  return find(containerByPath_, path);
}

const ModelPlace* MetaDatenartVZApp::findPlace(std::string_view name) const {
  return find(placesByName_, name);
}

const ITableCache& MetaDatenartVZApp::getTableCache() const {
  if (!tableCache_)
    throw std::runtime_error(
        "MetaDatenartVZApp::getTableCache() has been called although the generated code has not provided any "
        "ITableCache. This should not happen.");
  return *tableCache_;
}

}  // namespace ostralrules_54_0
