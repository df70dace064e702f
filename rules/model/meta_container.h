// One group of a Datenart: its place, how often it may occur, and what it holds.
#pragma once

#include <boost/any.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/index.h"
#include "rules/base/meta_interfaces.h"
#include "rules/model/meta_entity.h"

namespace ostralrules_54_0 {

class MetaFeld;

// Made and filled by MetaDatenartVZApp, which owns all groups and fields; only read afterwards. The accessors
// give what getWert gives, without the detour through boost::any.
class MetaContainer final : public IMetaContainer {
 public:
  // `parent` is null at the top level.
  MetaContainer(const ContainerRecord& record, const MetaContainer* parent);
  MetaContainer(const MetaContainer&) = delete;
  MetaContainer& operator=(const MetaContainer&) = delete;

  const MetaEntity::Keys& attributes() const override { return werte_.attributes(); }
  const std::string& getName() const override { return name_; }
  const boost::any& getWert(std::string_view key) const override { return werte_.getWert(key); }
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override;

  const std::string& pfadName() const { return pfadName_; }
  const MetaContainer* parent() const { return parent_; }
  const IndexVector& maxIndices() const { return maxIndices_; }  // 0 for a level without limit
  Index maxUsb() const { return maxUsb_; }                       // that of its top-level group
  const std::vector<const MetaContainer*>& container() const { return container_; }
  const std::vector<const MetaFeld*>& felder() const { return felder_; }
  const std::vector<const IMetaFeld*>& indexFelder() const { return indexFelder_; }

  // While the model is built, in the order of the form; publish once, at the end. `usbIndexFeld` may be null.
  void addContainer(const MetaContainer& container);
  void addFeld(const MetaFeld& feld);
  void publish(const IMetaFeld* usbIndexFeld);

 private:
  std::string name_;
  std::string pfadName_;
  const MetaContainer* parent_;
  IndexVector maxIndices_;
  Index maxUsb_;
  std::vector<const MetaContainer*> container_;
  std::vector<const MetaFeld*> felder_;
  std::vector<const IMetaFeld*> indexFelder_;
  MetaEntity werte_;
};

}  // namespace ostralrules_54_0
