#include "rules/model/meta_container.h"

#include <iterator>
#include <utility>

#include "rules/base/meta_keys.h"
#include "rules/model/meta_feld.h"

namespace ostralrules_54_0 {
namespace {

const MetaEntity::Keys& containerKeys() {
  static constexpr std::string_view declared[] = {
      KEY_Name,     KEY_PfadName, KEY_ContainerListe, KEY_FelderListe, KEY_MaxIndices,
      KEY_MaxIndex, KEY_MaxUSB,   KEY_USBIndexFeld,   KEY_IndexFields, KEY_Annotation};
  static const MetaEntity::Keys keys(std::begin(declared), std::end(declared));
  return keys;
}

}  // namespace

MetaContainer::MetaContainer(const ContainerRecord& record, const MetaContainer* parent)
    : name_(nameOfPath(record.path)),
      pfadName_(record.path),
      parent_(parent),
      maxIndices_(parent ? parent->maxIndices_ : IndexVector()),
      maxUsb_(parent ? parent->maxUsb_ : record.maxUsb),
      werte_(containerKeys()) {
  const auto maxIndex = static_cast<Index>(record.maxOccurs);
  maxIndices_.push_back(maxIndex);
  werte_.setWert(KEY_Name, name_);
  werte_.setWert(KEY_PfadName, pfadName_);
  werte_.setWert(KEY_MaxIndices, maxIndices_);
  if (maxIndex != 0) werte_.setWert(KEY_MaxIndex, maxIndex);
  if (record.maxUsb != index::kNoContext) werte_.setWert(KEY_MaxUSB, record.maxUsb);
  werte_.setWert(KEY_USBIndexFeld, static_cast<const IMetaFeld*>(nullptr));
  werte_.setWert(KEY_IndexFields, &std::as_const(indexFelder_));
  if (auto annotations = readAnnotations(record.annotations); !annotations.empty())
    werte_.setWert(KEY_Annotation, std::move(annotations));
}

boost::any MetaContainer::getWertParams(std::string_view key,
                                        const std::vector<boost::any>& parameter) const {
  return key == KEY_Annotation ? werte_.getAnnotationWert(key, parameter) : getWert(key);
}

void MetaContainer::addContainer(const MetaContainer& container) { container_.push_back(&container); }

void MetaContainer::addFeld(const MetaFeld& feld) {
  felder_.push_back(&feld);
  if (feld.isIndexField()) indexFelder_.push_back(&feld);
}

void MetaContainer::publish(const IMetaFeld* usbIndexFeld) {
  werte_.setWert(KEY_USBIndexFeld, usbIndexFeld);
  werte_.setWert(KEY_ContainerListe,
                 std::vector<const IMetaContainer*>(container_.begin(), container_.end()));
  werte_.setWert(KEY_FelderListe, std::vector<const IMetaFeld*>(felder_.begin(), felder_.end()));
}

}  // namespace ostralrules_54_0
