#include "rules/engine/validation_context.h"

#include <algorithm>
#include <boost/any.hpp>
#include <memory_resource>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "rules/base/meta_interfaces.h"
#include "rules/base/paths.h"
#include "rules/engine/field_table.h"
#include "rules/formats/format_definition.h"
#include "rules/model/bound_reference.h"
#include "rules/model/validation_meta.h"
#include "rules/verifiers/constants.h"

namespace ostralrules_54_0 {
namespace {

// The place of the occurrence that a key selects; behind the last index when there is none.
std::size_t keyPosition(const RtInternalIdentifier& identifier) {
  const IndexVector& indices = identifier.indices();
  return static_cast<std::size_t>(std::ranges::find(indices, index::kByKey) - indices.begin());
}

bool selectsByKey(const RtInternalIdentifier& identifier) {
  return !identifier.semanticIndex().isNone() && keyPosition(identifier) < identifier.indices().size();
}

}  // namespace

struct ValidationContext::Fields {
  // The table of a field or group, made when there is none yet. Names live as long as the model.
  FieldTable& get(std::string_view name, const IMetaDataValidierung& meta) {
    if (!tables.empty() && tables.back()->name() == name) return *tables.back();
    if (const auto known = byName.find(name); known != byName.end()) return known->second;
    const std::string& kept = meta.getUniqueName(name);
    const auto [table, isNew] = byName.try_emplace(kept, kept, meta.getPfadName(kept));
    if (isNew) tables.push_back(&table->second);
    return table->second;
  }

  const FieldTable* find(std::string_view name) const {
    const auto known = byName.find(name);
    return known == byName.end() ? nullptr : &known->second;
  }

  template <class T>
  std::span<const T> keep(std::span<const T> values) {
    T* const kept = static_cast<T*>(memory.allocate(values.size_bytes(), alignof(T)));
    std::ranges::copy(values, kept);
    return {kept, values.size()};
  }
  std::string_view keep(std::string_view text) {
    const std::span<const char> kept = keep(std::span<const char>(text));
    return {kept.data(), kept.size()};
  }
  IdentifierView keep(const IdentifierView& identifier, const FieldTable& table) {
    return {table.name(), identifier.id, keep(identifier.indices)};
  }

  std::pmr::monotonic_buffer_resource memory;  // what the tables refer to
  std::unordered_map<std::string_view, FieldTable> byName;
  std::vector<FieldTable*> tables;  // in the order of the payload
};

ValidationContext::ValidationContext(const IMetaDataValidierung& meta, const CheckSettings& settings,
                                     const DarstellungsEinstellungen& darstellung)
    : meta_(meta),
      settings_(settings),
      darstellung_(darstellung),
      fields_(std::make_unique<Fields>()),
      usbContextMap_(meta),
      semanticIndexTable_(meta) {}

ValidationContext::~ValidationContext() = default;

IApplikationsBed* ValidationContext::findApplicationCondition(const std::string& name) const {
  if (!bedingungen_) return nullptr;
  const auto found = bedingungen_->find(name);
  return found == bedingungen_->end() ? nullptr : found->second;
}

// --- What the formal check finds

void ValidationContext::recordFormalErrorExternal(const IIdentifier& identifier) {
  formallyInvalidExternals_.emplace_hint(formallyInvalidExternals_.end(), identifier);
}

void ValidationContext::recordUndefined(const IIdentifier& identifier) {
  undefined_.try_emplace(identifier.getName(), identifier);
}

void ValidationContext::registerValue(const IdentifierView& identifier, std::string_view payloadText,
                                      std::string_view internalText) {
  FieldTable& table = fields_->get(identifier.name, meta_);
  const std::string_view payload = fields_->keep(payloadText);
  const std::string_view internal = internalText == payloadText ? payload : fields_->keep(internalText);
  table.add({fields_->keep(identifier, table), payload, internal});
}

void ValidationContext::completeIndex() {
  for (FieldTable* table : fields_->tables) table->sort();
  numberContexts();
  const std::vector<FieldTable*> given = fields_->tables;  // there will be more
  for (FieldTable* table : given) {
    registerOccurrences(*table, table->values());
    if (!meta_.isNotK7DV()) addGroupsAround(*table, table->values());
  }
  if (meta_.hasIndexFields()) addKeyFields();
}

// Fields that carry the number of their context come first: they decide about all others.
void ValidationContext::numberContexts() {
  std::vector<FieldTable*> numbered;
  for (FieldTable* table : fields_->tables) {
    if (meta_.getMaxUSB(table->name()) != index::kNoContext) numbered.push_back(table);
  }
  hasUsbField_ = !numbered.empty();
  for (FieldTable* table : numbered) {
    if (table->isGroup()) continue;
    for (const FieldValue& value : table->values()) {
      usbContextMap_.registerUsbIndexField(value.identifier, std::string(value.internalText));
    }
  }
  for (FieldTable* table : numbered) {
    for (FieldValue& value : table->values()) {
      value.identifier.id = usbContextMap_.internalNumberFor(value.identifier);
    }
    table->sort();
  }
}

// What is new in a group may need further groups around it.
void ValidationContext::addGroupsAround(const FieldTable& table, std::span<const FieldValue> values) {
  const std::string_view path = groupPath(table.path());
  if (values.empty() || path.empty()) return;
  FieldTable& group = fields_->get(path, meta_);
  addGroupsAround(group, group.addGroupsAround(values));
}

void ValidationContext::addKeyFields() {
  for (FieldTable* table : fields_->tables) {
    for (const FieldValue& value : table->values()) {
      semanticIndexTable_.registerField(value.identifier, value.internalText);
    }
  }
  for (const RtInternalIdentifier& keyField : semanticIndexTable_.impliedKeyFields()) {
    const IFormatDefinition& format = *meta_.getFormatDefinition(keyField.name());
    const auto& wert = boost::any_cast<const std::string&>(format.getProperty(KEY_SValue));
    registerValue(keyField.view(), format.convert(wert, darstellung_, true, settings_.defdatenSteuernummer),
                  wert);
    semanticIndexTable_.registerField(keyField.view(), wert);
    const FieldValue occurrence{keyField.view(), {}, {}};
    registerOccurrences(fields_->get(keyField.name(), meta_), {&occurrence, 1});
  }
  for (FieldTable* table : fields_->tables) table->sort();
}

void ValidationContext::registerOccurrences(const FieldTable& table, std::span<const FieldValue> values) {
  std::map<Index, std::set<Index>>& part = parts_[firstPathSegment(table.path())];
  const IdentifierView* last = nullptr;
  std::set<Index>::iterator instance;
  for (const FieldValue& value : values) {
    const IdentifierView& identifier = value.identifier;
    const std::span<const Index> levels = identifier.indices;
    recordLevels(table, identifier);
    maxUsbNumber_ = std::max(maxUsbNumber_, identifier.id);
    if (levels.empty()) continue;

    // Instances ascend: each is found, or goes, right behind the last one.
    const bool isSameContext = last && last->id == identifier.id;
    if (!isSameContext || last->indices.front() != levels.front()) {
      std::set<Index>& instances = part[identifier.id];
      instance = instances.insert(isSameContext ? std::next(instance) : instances.begin(), levels.front());
    }
    last = &identifier;
  }
}

// How far the payload reaches at each level.
void ValidationContext::recordLevels(const FieldTable& table, const IdentifierView& identifier) {
  std::span<const Index> levels = identifier.indices;
  registry_.record(identifier.id, levels);
  if (!table.isGroup() && !levels.empty()) {
    maxTrailingIndex_ = std::max(maxTrailingIndex_, levels.back());
    levels = levels.first(levels.size() - 1);
  }
  if (maxIndexPerLayer_.size() < levels.size()) maxIndexPerLayer_.resize(levels.size(), 1);
  for (std::size_t i = 0; i < levels.size(); ++i) {
    maxIndexPerLayer_[i] = std::max(maxIndexPerLayer_[i], levels[i]);
  }
}

void ValidationContext::translateFormalErrors() {
  for (const RtExternalIdentifier& external : formallyInvalidExternals_) {
    IdentifierView identifier{meta_.getUniqueName(external.getName()), external.getId(),
                              external.getIndices()};
    identifier.id = usbContextMap_.internalNumberFor(identifier);
    markInvalid(identifier);
    // A sum must not pass over an occurrence because it holds nothing but wrong fields.
    recordLevels(fields_->get(identifier.name, meta_), identifier);
  }
}

void ValidationContext::markFormalError(const RtInternalIdentifier& identifier) {
  const RtInternalIdentifier resolved = resolveSemanticIndex(identifier);
  markInvalid(resolved.view());
  formallyInvalidExternals_.insert(toExternal(resolved));
}

void ValidationContext::markInvalid(const IdentifierView& identifier) {
  FieldTable& table = fields_->get(identifier.name, meta_);
  table.markInvalid(fields_->keep(identifier, table));
  if (meta_.isIndexField(identifier.name)) semanticIndexTable_.markKeyFieldError(identifier);

  IdentifierView group = identifier;
  for (auto path = groupPath(table.path()); !path.empty(); path = groupPath(path)) {
    FieldTable& groups = fields_->get(path, meta_);
    group.indices = groupIndices(group.indices);
    if (!groups.markStrictlyInvalid(fields_->keep(group, groups))) return;  // and so are those around it
  }
}

// --- Identifiers of the run and of the payload

RtExternalIdentifier ValidationContext::toExternal(const RtInternalIdentifier& identifier) const {
  const RtInternalIdentifier resolved = resolveSemanticIndex(identifier);
  return {meta_.getPfadName(resolved.name()), resolved.indices(),
          usbContextMap_.externalNumberFor(resolved.view())};
}

RtInternalIdentifier ValidationContext::toInternal(const IIdentifier& identifier) const {
  return {meta_.getUniqueName(identifier.getName()), identifier.getIndices(), identifier.getId()};
}

RtInternalIdentifier ValidationContext::resolveSemanticIndex(const RtInternalIdentifier& identifier) const {
  const SemanticIndexSpec& spec = identifier.semanticIndex();
  if (spec.isNone()) return identifier;
  const IndexVector& indices = identifier.indices();
  if (!selectsByKey(identifier)) return {identifier.name(), indices, identifier.id(), identifier.qualifier()};

  const std::size_t position = keyPosition(identifier);
  const std::string container = pathPrefix(meta_.getPfadName(identifier.name()), position);
  const IndexVector outer(indices.begin(), indices.begin() + static_cast<std::ptrdiff_t>(position));
  const std::string key = spec.isReference() ? std::string(getValue(spec.identifier())) : spec.text();
  return identifier.withIndex(position, semanticIndexTable_.indexForKey(container, outer, key));
}

RtInternalIdentifier ValidationContext::keyFieldIdentifier(const RtInternalIdentifier& identifier) const {
  const std::size_t position = keyPosition(identifier);
  const std::string container = pathPrefix(meta_.getPfadName(identifier.name()), position);
  const std::vector<const IMetaFeld*>& keyFields = meta_.getIndexFields(container);
  if (keyFields.empty()) throw std::runtime_error("Container <" + container + "> hat kein Indexfeld");

  IndexVector indices = identifier.indices();
  indices.resize(position + 2);
  indices.back() = 1;  // the line
  return {boost::any_cast<const std::string&>(keyFields.front()->getWert(KEY_UniqueName)),
          std::move(indices),
          index::kNoContext,
          {},
          identifier.semanticIndex()};
}

// --- Fields and groups

FieldContent ValidationContext::read(const IterationState& state, const FieldReference& reference,
                                     bool strict) const {
  const auto identifier = resolveSingleView(reference, state, readIndices_);
  return identifier ? read(*identifier, reference.qualifier(), strict)
                    : read(resolveSingleIdentifier(reference, state), strict);
}

FieldContent ValidationContext::read(const RtInternalIdentifier& identifier, bool strict) const {
  if (!selectsByKey(identifier)) return read(identifier.view(), identifier.qualifier(), strict);
  FieldContent content = read(resolveSemanticIndex(identifier).view(), identifier.qualifier(), strict);
  if (!isFreeOfFormalErrorResolved(identifier, strict)) content.status = FieldStatus::invalid;
  return content;
}

FieldContent ValidationContext::read(const IdentifierView& identifier, std::string_view qualifier,
                                     bool strict) const {
  FieldContent content;
  const FieldTable* table = fields_->find(identifier.name);
  if (!table) return content;
  if (const FieldValue* value = table->find(identifier)) {
    content = {FieldStatus::present, value->internalText};
    if (!qualifier.empty()) {
      content.text = enumerationTableValue(meta_, identifier.name, content.text, qualifier);
    }
  }
  if (table->isInvalid(identifier, strict && !meta_.isNotK7DV())) content.status = FieldStatus::invalid;
  return content;
}

bool ValidationContext::isFreeOfFormalError(const IdentifierView& identifier, bool strict) const {
  const FieldTable* table = fields_->find(identifier.name);
  return !table || !table->isInvalid(identifier, strict && !meta_.isNotK7DV());
}

bool ValidationContext::isFreeOfFormalErrorResolved(const RtInternalIdentifier& identifier,
                                                    bool strict) const {
  const SemanticIndexSpec& spec = identifier.semanticIndex();
  if (spec.isReference() && !isFreeOfFormalError(spec.identifier().view(), strict)) return false;

  const RtInternalIdentifier keyField = resolveSemanticIndex(keyFieldIdentifier(identifier));
  if (!isFreeOfFormalError(keyField.view(), strict)) return false;
  const RtInternalIdentifier resolved = resolveSemanticIndex(identifier);
  const bool isMissing =
      std::ranges::find(resolved.indices(), index::kKeyMissing) != resolved.indices().end();
  if (isMissing && semanticIndexTable_.hasKeyFieldError(keyField.view())) return false;
  return isFreeOfFormalError(resolved.view(), strict);
}

bool ValidationContext::isAbsentWithin(std::string_view name, std::span<const LayerSpec> bounds,
                                       bool strict) const {
  const FieldTable* table = fields_->find(name);
  return !table || !table->holdsAnyWithin(bounds, strict && !meta_.isNotK7DV());
}

std::string_view ValidationContext::payloadText(const RtInternalIdentifier& identifier) const {
  const FieldTable* table = fields_->find(identifier.name());
  const FieldValue* value = table ? table->find(resolveSemanticIndex(identifier).view()) : nullptr;
  return value ? value->payloadText : std::string_view();
}

// --- The shape of the payload

Index ValidationContext::getMaxIndexOfLevel(std::size_t level) const {
  if (level == 0) return maxUsbNumber_;
  return level <= maxIndexPerLayer_.size() ? maxIndexPerLayer_[level - 1] : 1;
}

std::vector<std::string> ValidationContext::collectIndexValues(const std::vector<std::string>& containerPaths,
                                                               const IndexVector& fullIndices) const {
  std::set<std::string> keys;
  for (const std::string& path : containerPaths) {
    // A level that occurs at most once need not be fixed, and one that the caller lacks can't be.
    IndexVector outer = meta_.getMaxIndicesOfContainer(path);
    outer.pop_back();
    for (std::size_t i = 0; i < outer.size(); ++i) {
      if (outer[i] != 1) outer[i] = i + 1 < fullIndices.size() ? fullIndices[i + 1] : index::kOpen;
    }
    for (const auto& [key, occurrence] : semanticIndexTable_.keysUnder(path, outer)) keys.insert(key);
  }
  return {keys.begin(), keys.end()};
}

const std::map<Index, std::set<Index>>& ValidationContext::partOccurrences(std::string_view part) const {
  static const std::map<Index, std::set<Index>> none;
  const auto found = parts_.find(part);
  return found == parts_.end() ? none : found->second;
}

Index ValidationContext::countPartOccurrences(std::string_view part, Index id) const {
  const auto& occurrences = partOccurrences(part);
  const auto found = occurrences.find(id);
  return found == occurrences.end() ? 0 : static_cast<Index>(found->second.size());
}

Index ValidationContext::maxUsbNumberOfPart(std::string_view part) const {
  const auto& occurrences = partOccurrences(part);
  return occurrences.empty() ? 0 : std::max(0, occurrences.rbegin()->first);
}

Index ValidationContext::topLevelIndexForKey(std::string_view part, const std::string& key) const {
  return semanticIndexTable_.indexForKey("/" + std::string(part), {}, key);
}

Index ValidationContext::getContextCount() const {
  if (!hasUsbField_) return 0;
  return meta_.getUsbIndexFieldNames().empty() ? maxUsbNumber_
                                               : static_cast<Index>(usbContextMap_.internalByUsb().size());
}

}  // namespace ostralrules_54_0
