// What a validation run knows of its payload: values, formal errors, and which occurrences there are.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "rules/base/identifier.h"
#include "rules/engine/semantic_index_table.h"
#include "rules/engine/usb_context_map.h"
#include "rules/engine/validator.h"
#include "rules/model/field_reference.h"
#include "rules/model/identifiers.h"
#include "rules/model/index_registry.h"

namespace ostralrules_54_0 {

class DarstellungsEinstellungen;
class FieldTable;
class IMetaDataValidierung;
class IterationState;
struct FieldValue;
struct ModelPlace;

enum class FieldStatus : std::int32_t {
  present = 0,
  absent = 1,
  invalid = 2,  // carries a formal error: neither present nor absent
};

// A field or group as rules see it.
struct FieldContent {
  FieldStatus status = FieldStatus::absent;
  // In internal form, read through the qualifier; what the run stored, whatever the status. Valid as long as
  // the context is.
  std::string_view text;
};

// Made for one run and used by its thread only. The formal check fills it, in the order in which the
// operations stand here; the rules then ask, and change nothing but through markFormalError.
//
// Identifiers of the run name fields by UniqueName and carry the run's own context numbers (UsbContextMap).
// Where one selects its occurrence by key, the occurrence is found first. A name that the model lacks throws
// as IMetaDataValidierung does.
class ValidationContext final : public IPayloadShape {
 public:
  // Refers to all of them but the conditions.
  ValidationContext(const IMetaDataValidierung& meta, const CheckSettings& settings,
                    const DarstellungsEinstellungen& darstellung, const IDaten& daten,
                    ApplikationsBedingungen bedingungen);
  ~ValidationContext() override;
  ValidationContext(const ValidationContext&) = delete;
  ValidationContext& operator=(const ValidationContext&) = delete;

  const IMetaDataValidierung& meta() const { return meta_; }
  const CheckSettings& settings() const { return settings_; }
  const DarstellungsEinstellungen& darstellung() const { return darstellung_; }
  const IDaten& daten() const { return daten_; }
  IApplikationsBed* findApplicationCondition(const std::string& name) const;  // null for an unknown one

  // --- What the formal check finds

  void recordFormalErrorExternal(const IIdentifier& identifier);
  void recordUndefined(const IIdentifier& identifier);  // of each name the first counts
  // The first identifier of each name that the model lacks.
  const std::map<std::string, RtExternalIdentifier>& undefinedIdentifiers() const { return undefined_; }

  // Every field that the payload holds, and every group that it names itself, still with the payload's id;
  // `payloadText` as it was read, `internalText` as the field's format converted it. Of several for one
  // identifier the first counts.
  void registerValue(const IdentifierView& identifier, std::string_view payloadText,
                     std::string_view internalText);
  // The same for a caller that knows the place already.
  void registerValue(const ModelPlace& place, Index id, std::span<const Index> indices,
                     std::string_view payloadText, std::string_view internalText);
  // After the last registerValue: numbers the contexts and adds what the payload implies, the groups around
  // its fields (K7DV) and the key fields that it may leave out.
  void completeIndex();
  // After that: from now on the fields of recordFormalErrorExternal are invalid.
  void translateFormalErrors();

  // Makes a field invalid, and with it the groups around it for whoever asks strictly.
  void markFormalError(const RtInternalIdentifier& identifier);

  // --- Identifiers of the run and of the payload

  RtExternalIdentifier toExternal(const RtInternalIdentifier& identifier) const;
  RtInternalIdentifier toInternal(const IIdentifier& identifier) const;  // keeps the payload's id

  // With the number of the occurrence in place of its key; index::kKeyMissing when none carries the key.
  RtInternalIdentifier resolveSemanticIndex(const RtInternalIdentifier& identifier) const;

  // --- Fields and groups

  // Status and text in one look-up. `strict`: in a Datenart with K7DV a group around an invalid field is
  // invalid, too. The first form, for a reference to one instance, throws like resolveSingleIdentifier.
  FieldContent read(const IterationState& state, const FieldReference& reference, bool strict = false) const;
  FieldContent read(const RtInternalIdentifier& identifier, bool strict = false) const;

  // Whether the payload holds nothing of that field or group between the bounds (the id first) and nothing
  // there is invalid. Takes about the same time however wide the bounds are.
  bool isAbsentWithin(const FieldReference& reference, std::span<const LayerSpec> bounds, bool strict) const;

  std::string_view getValue(const RtInternalIdentifier& identifier) const { return read(identifier).text; }
  std::string_view payloadText(const RtInternalIdentifier& identifier) const;  // empty without a value
  const IdentifierSet& formallyInvalidExternals() const { return formallyInvalidExternals_; }

  // --- The shape of the payload

  const IndexRegistry& getIndexRegistry() const override { return registry_; }
  Index getMaxIndexOfLevel(std::size_t level) const override;
  Index getMaxTrailingIndex() const override { return maxTrailingIndex_; }
  std::vector<std::string> collectIndexValues(const std::vector<std::string>& containerPaths,
                                              const IndexVector& fullIndices) const override;

  // Of a top-level part ("AenderungAdresse") the numbers of its instances, by id; empty for a part that the
  // payload lacks.
  const std::map<Index, std::set<Index>>& partOccurrences(std::string_view part) const;
  bool hasPart(std::string_view part) const { return !partOccurrences(part).empty(); }
  Index countPartOccurrences(std::string_view part, Index id) const;
  Index maxUsbNumberOfPart(std::string_view part) const;  // 0 for a part that the payload lacks
  // The instance of a part that carries a key; index::kKeyMissing when none does.
  Index topLevelIndexForKey(std::string_view part, const std::string& key) const;

  Index getContextCount() const;  // of numbered contexts; 0 in a Datenart without
  UsbContextMap& usbContextMap() { return usbContextMap_; }
  const UsbContextMap& usbContextMap() const { return usbContextMap_; }

 private:
  struct Fields;  // all fields and groups with a value or a formal error

  void numberContexts();
  void addGroupsAround(const FieldTable& table, std::span<const FieldValue> values);
  void addKeyFields();
  // Adds occurrences of one field or group to the shape of the payload.
  void registerOccurrences(const FieldTable& table, std::span<const FieldValue> values);
  void recordLevels(const FieldTable& table, const IdentifierView& identifier);
  void markInvalid(const IdentifierView& identifier);
  // The field that carries the key of the occurrence at that position. Throws std::runtime_error for a group
  // without one.
  RtInternalIdentifier keyFieldOf(const RtInternalIdentifier& resolved, std::size_t position) const;
  FieldContent read(const IdentifierView& identifier, std::int32_t place, std::string_view qualifier,
                    bool strict) const;
  bool isFreeOfFormalError(const IdentifierView& identifier, bool strict) const;
  // Of an identifier that selects its occurrence by key, and was resolved: the fields that say and carry it.
  bool isKeyFreeOfFormalError(const RtInternalIdentifier& identifier, const RtInternalIdentifier& resolved,
                              bool strict) const;

  const IMetaDataValidierung& meta_;
  const CheckSettings& settings_;
  const DarstellungsEinstellungen& darstellung_;
  const IDaten& daten_;
  const ApplikationsBedingungen bedingungen_;

  std::unique_ptr<Fields> fields_;
  IdentifierSet formallyInvalidExternals_;
  std::map<std::string, RtExternalIdentifier> undefined_;

  UsbContextMap usbContextMap_;
  SemanticIndexTable semanticIndexTable_;
  IndexRegistry registry_;
  std::map<std::string, std::map<Index, std::set<Index>>, std::less<>> parts_;
  IndexVector maxIndexPerLayer_{1};
  Index maxTrailingIndex_ = 0;
  Index maxUsbNumber_ = 0;
  bool hasUsbField_ = false;

  mutable IndexVector readIndices_;  // memory that read() uses again and again
};

}  // namespace ostralrules_54_0
