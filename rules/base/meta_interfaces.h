// What is known of a Datenart, its groups and its fields, as questions by key and as questions of a run.
//
// Names: one that begins with "/" is an absolute path, any other the UniqueName of a field ("Ort_4"). A model
// is built once and only read afterwards, by any number of threads. References and pointers that it hands out
// live as long as the model.
#pragma once

#include <boost/any.hpp>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "rules/base/date_time.h"
#include "rules/base/index.h"
#include "rules/base/legal_chars.h"

namespace ostralrules_54_0 {

class DarstellungsInformation;
class IDefdatenSteuernummer;
class IFormatDefinition;

// Each kind of entity declares its keys. A declared key without a value answers an empty any, an undeclared
// one throws SchluesselNichtDefiniertException. The type behind a key stands with the key (meta_keys.h).
class IMetaEntity {
 public:
  virtual ~IMetaEntity() = default;
  virtual const std::set<std::string, std::less<>>& attributes() const = 0;
  virtual const std::string& getName() const = 0;
  virtual const boost::any& getWert(std::string_view key) const = 0;
};

class IMetaFeld : public IMetaEntity {
 public:
  // Second text of getSbKz.
  virtual const std::string& getKz(const IndexVector& indices, const std::string& indexWert) const = 0;
  // Keys whose answer depends on parameters: "Validierung", "MinLaenge", "MaxLaenge", "Annotation".
  virtual boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const = 0;
  // Sachbereich and Kennzahl of one occurrence of the field; two empty texts when it has none.
  virtual const std::pair<std::string, std::string>& getSbKz(const IndexVector& indices,
                                                             const std::string& indexWert) const = 0;
  // From the stored to the display form or back. Throws FormalUngueltigException for a value that the field's
  // format refuses. `darstellung` and `steuernummern` may be null.
  virtual std::string convert(const std::string& wert, const DarstellungsInformation* darstellung,
                              bool toDisplayForm, IDefdatenSteuernummer* steuernummern) const = 0;
};

class IMetaContainer : public IMetaEntity {
 public:
  virtual boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const = 0;
};

class IMetaDatenartVZApp : public IMetaEntity {
 public:
  // "MetaFeld", "MetaFeldEindeutig" and "MetaContainer" with one text answer a pointer, null for an unknown
  // name.
  virtual boost::any getWertParams(std::string_view key, const std::vector<boost::any>& parameter) const = 0;
};

// What a run asks of a field or group again and again. It looks a name up once; from then on the number leads
// to whatever it keeps for the place. Fields with one UniqueName share a place.
struct ModelPlace {
  std::int32_t number;    // from 0: groups and fields together, each in the order of its records
  std::string_view name;  // UniqueName of a field, path of a group
  std::string_view path;
  const ModelPlace* group;  // the one around it, null at the top level
  bool isField;
  bool isKeyed;  // a field with the key of its occurrence stands in this group or in one around it
  const IndexVector* maxIndices;
  Index maxUsb;                     // index::kNoContext without a limit
  const IFormatDefinition* format;  // null: any value will do
};

// The same model as a validation run asks it. Operations that need a known name throw std::invalid_argument
// "Feld <...> in Regelmenge nicht definiert" (or "Container <...> ...") for another; the others say what they
// answer.
class IMetaDataValidierung {
 public:
  virtual ~IMetaDataValidierung() = default;

  // Both only while the model is built.
  virtual void setAllowedCharacterRanges(std::span<const CodePointRange> ranges) = 0;
  virtual void setLegalCharTrie(LegalCharTrie trie) = 0;
  virtual std::span<const CodePointRange> getAllowedCharacterRanges() const = 0;
  virtual const LegalCharTrie& getLegalCharTrie() const = 0;
  virtual const std::vector<std::string>& getUsbIndexFieldNames() const = 0;
  virtual const DateTime& getReferenceTime() const = 0;

  virtual const std::string& getAnwendung() const = 0;
  virtual const std::string& getDatenart() const = 0;
  virtual bool isVZbasiert() const = 0;
  virtual const std::string& getVZ() const = 0;  // boost::bad_any_cast unless isVZbasiert()
  virtual const std::string& getAppVersion() const = 0;
  virtual const std::string& getVersion() const = 0;
  virtual char getDezimaltrenner() const = 0;
  virtual std::uint32_t getVZJahr() const = 0;  // 2000 unless isVZbasiert()

  virtual const std::string& getPfadName(std::string_view name) const = 0;
  virtual const std::string& getUniqueName(std::string_view name) const = 0;  // of a container: its path
  virtual const ModelPlace* findPlace(std::string_view name) const = 0;       // null for an unknown one
  virtual std::size_t getPlaceCount() const = 0;
  virtual bool isFeld(std::string_view name) const = 0;
  virtual bool isContainer(std::string_view path) const = 0;

  // The highest occurrence per level of the path; of a field with its line as last one.
  virtual const IndexVector& getMaxIndices(const IMetaFeld& feld) const = 0;
  virtual const IndexVector& getMaxIndicesOfFeld(std::string_view uniqueName) const = 0;
  virtual const IndexVector& getMaxIndicesOfContainer(std::string_view path) const = 0;
  virtual std::int32_t getValidierung(std::string_view uniqueName) const = 0;  // number of the field's record
  virtual bool isUniqueName(std::string_view name) const = 0;
  virtual bool isNotK7DV() const = 0;
  virtual const std::vector<const IMetaFeld*>& getIndexFields(std::string_view path) const = 0;
  virtual bool isIndexField(std::string_view uniqueName) const = 0;  // false for an unknown name
  virtual bool hasIndexFields() const = 0;
  virtual bool isExplicitlyMandatory(std::string_view name) const = 0;
  virtual const IMetaFeld& getMetaFeld(std::string_view name) const = 0;

  // Empty for an unknown path.
  virtual std::set<std::string> getChildNames(std::string_view path) const = 0;
  virtual std::set<std::string> getChildContainerPaths(std::string_view path) const = 0;
  virtual std::set<std::string> getChildFieldNames(std::string_view path) const = 0;

  virtual std::int32_t getMaxUSB(std::string_view name) const = 0;  // index::kNoContext without a limit
  virtual const IFormatDefinition* getFormatDefinition(std::string_view uniqueName) const = 0;  // may be null
  virtual std::uint32_t getMaxZeile(std::string_view uniqueName) const = 0;  // 0 for an unknown name
  virtual std::string getRequiredMessage(std::string_view name) const = 0;
  virtual bool isLegalCharCheckDeactivated() const = 0;
};

}  // namespace ostralrules_54_0
