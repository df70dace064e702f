// One field of a Datenart: its names and place, its format, and its number on the form.
#pragma once

#include <boost/any.hpp>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/base/index.h"
#include "rules/base/meta_interfaces.h"
#include "rules/model/meta_entity.h"

namespace ostralrules_54_0 {

class DarstellungsEinstellungen;
class MetaContainer;
class MetaDatenartVZApp;

// What getWertParams("Validierung") answers, in place of true, for a value that it could not examine.
enum class ValidType : std::int32_t { ungeprueft = 0 };

// Made by MetaDatenartVZApp, which owns all groups and fields; only read afterwards. The accessors give what
// getWert gives, without the detour through boost::any.
class MetaFeld final : public IMetaFeld {
 public:
  // `number` is the field's place among all fields. The model may still lack everything but its descriptor
  // and table cache. Throws what the format's record gives rise to.
  MetaFeld(const MetaDatenartVZApp& model, const FieldRecord& record, std::int32_t number,
           const MetaContainer& container);
  MetaFeld(const MetaFeld&) = delete;
  MetaFeld& operator=(const MetaFeld&) = delete;
  ~MetaFeld() override;
  // While the model is built, once all fields exist: finds the field that selects the SbKz entry.
  void linkIndexFeld();

  const MetaEntity::Keys& attributes() const override { return werte_.attributes(); }
  const std::string& getName() const override { return name_; }
  const boost::any& getWert(std::string_view key) const override;
  const std::string& getKz(const IndexVector& indices, const std::string& indexWert) const override {
    return getSbKz(indices, indexWert).second;
  }
  // "Validierung" with a value and, if wanted, an IDefdatenSteuernummer*: true for a valid value, ValidType
  // for a number that cannot be checked without tax-office data, std::runtime_error for an invalid one.
  // "MinLaenge" and "MaxLaenge" with a DarstellungsInformation: the length as displayed.
  boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const override;
  const std::pair<std::string, std::string>& getSbKz(const IndexVector& indices,
                                                     const std::string& indexWert) const override;
  std::string convert(const std::string& wert, const DarstellungsInformation* darstellung, bool toDisplayForm,
                      IDefdatenSteuernummer* steuernummern) const override;

  const std::string& uniqueName() const { return uniqueName_; }
  const std::string& pfadName() const { return pfadName_; }
  std::int32_t number() const { return number_; }
  const MetaContainer& container() const { return container_; }
  const IndexVector& maxIndices() const { return maxIndices_; }  // levels with a limit, then the line
  std::uint32_t maxZeile() const { return maxZeile_; }
  bool isExplicitlyMandatory() const { return explicitlyMandatory_; }
  bool isIndexField() const { return indexField_; }
  bool isTransientField() const { return transientField_; }
  // What to say when the field is missing; empty where nothing demands it.
  const std::string& requiredMessage() const { return requiredMessage_; }
  const IFormatDefinition* getFormatDefinition() const { return format_.get(); }  // may be null

 private:
  DarstellungsEinstellungen darstellungsEinstellungen(const DarstellungsInformation* darstellung) const;
  // The text of the error; nothing for a valid value.
  std::optional<std::string> firstFormalError(const std::string& wert,
                                              const DarstellungsEinstellungen& darstellung,
                                              IDefdatenSteuernummer* steuernummern) const;
  boost::any validate(const std::vector<boost::any>& parameter) const;
  std::int32_t displayLength(bool longest, const DarstellungsInformation& darstellung) const;

  const MetaDatenartVZApp& model_;
  const MetaContainer& container_;
  std::string name_;
  std::string uniqueName_;
  std::string pfadName_;
  std::int32_t number_;
  std::uint32_t maxZeile_;
  bool explicitlyMandatory_;
  bool indexField_;
  bool transientField_;
  std::string requiredMessage_;
  IndexVector maxIndices_;
  std::unique_ptr<const IFormatDefinition> format_;
  std::string sbKzIndexFeldName_;
  const IMetaFeld* sbKzIndexFeld_ = nullptr;
  IndexVector sbKzRepetition1_;
  std::map<IndexVector, std::pair<std::string, std::string>> sbKz_;
  MetaEntity werte_;
};

}  // namespace ostralrules_54_0
