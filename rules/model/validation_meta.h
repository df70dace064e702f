// The questions of a validation run, answered by the model of a Datenart.
#pragma once

#include <string>
#include <string_view>

#include "rules/base/meta_interfaces.h"

namespace ostralrules_54_0 {

class MetaContainer;
class MetaDatenartVZApp;
class MetaFeld;

// Belongs to its model. Each question costs one search by name; none copies a text.
class MetaDataValidierungIntern final : public IMetaDataValidierung {
 public:
  explicit MetaDataValidierungIntern(const MetaDatenartVZApp& model) : model_(model) {}

  void setAllowedCharacterRanges(std::span<const CodePointRange> ranges) override;  // borrowed
  void setLegalCharTrie(LegalCharTrie trie) override;
  std::span<const CodePointRange> getAllowedCharacterRanges() const override { return ranges_; }
  const LegalCharTrie& getLegalCharTrie() const override { return trie_; }
  const std::vector<std::string>& getUsbIndexFieldNames() const override;
  const DateTime& getReferenceTime() const override;

  const std::string& getAnwendung() const override;
  const std::string& getDatenart() const override;
  bool isVZbasiert() const override;
  const std::string& getVZ() const override;
  const std::string& getAppVersion() const override;
  const std::string& getVersion() const override;
  char getDezimaltrenner() const override;
  std::uint32_t getVZJahr() const override;

  const std::string& getPfadName(std::string_view name) const override;
  const std::string& getUniqueName(std::string_view name) const override;
  const ModelPlace* findPlace(std::string_view name) const override;
  std::size_t getPlaceCount() const override;
  bool isFeld(std::string_view name) const override;
  bool isContainer(std::string_view path) const override;

  const IndexVector& getMaxIndices(const IMetaFeld& feld) const override;
  const IndexVector& getMaxIndicesOfFeld(std::string_view uniqueName) const override;
  const IndexVector& getMaxIndicesOfContainer(std::string_view path) const override;
  std::int32_t getValidierung(std::string_view uniqueName) const override;
  bool isUniqueName(std::string_view name) const override;
  bool isNotK7DV() const override;
  const std::vector<const IMetaFeld*>& getIndexFields(std::string_view path) const override;
  bool isIndexField(std::string_view uniqueName) const override;
  bool hasIndexFields() const override;
  bool isExplicitlyMandatory(std::string_view name) const override;
  const IMetaFeld& getMetaFeld(std::string_view name) const override;

  std::set<std::string> getChildNames(std::string_view path) const override;
  std::set<std::string> getChildContainerPaths(std::string_view path) const override;
  std::set<std::string> getChildFieldNames(std::string_view path) const override;

  std::int32_t getMaxUSB(std::string_view name) const override;
  const IFormatDefinition* getFormatDefinition(std::string_view uniqueName) const override;
  std::uint32_t getMaxZeile(std::string_view uniqueName) const override;
  std::string getRequiredMessage(std::string_view name) const override;
  bool isLegalCharCheckDeactivated() const override;

 private:
  // Throw std::invalid_argument for an unknown name.
  const MetaFeld& feldByUniqueName(std::string_view uniqueName) const;
  const MetaContainer& container(std::string_view path) const;

  const MetaDatenartVZApp& model_;
  std::span<const CodePointRange> ranges_;
  LegalCharTrie trie_;
};

// True for a field whose values are numbers or amounts; false for an unknown name.
bool isZahlFormat(std::string_view uniqueName, const IMetaDataValidierung& meta);
// The entry of a column of the field's value table in the row of `wert`, empty when there is none. Valid as
// long as the model.
std::string_view enumerationTableValue(const IMetaDataValidierung& meta, std::string_view uniqueName,
                                       std::string_view wert, std::string_view spalte);
// How often a field may occur at one level of its path, 0 being the outermost. Throws std::out_of_range for a
// level that it does not have, std::invalid_argument for an unknown name.
Index maxIndexOfFeldLayer(std::string_view uniqueName, std::size_t level, const IMetaDataValidierung& meta);

// Throws a ValidatorException that names the Datenart.
[[noreturn]] void throwValidatorException(const std::string& message, const IMetaDataValidierung& meta);

}  // namespace ostralrules_54_0
