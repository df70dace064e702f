/*
 * Keeps what one run knows about the payload and answers the rules from it. Values come in through
 * registerValue with payload ids and are copied into one table per field or group. completeIndex
 * then sorts the tables, replaces the ids of numbered contexts by run numbers and adds groups and
 * implied key fields; only after that can translateFormalErrors file the errors noted so far under
 * the same numbers. Reads resolve a key to an index first, then look in the table, where an error
 * outweighs a value.
 */
#include "rules/engine/validation_context.h"

#include <algorithm>
#include <boost/any.hpp>
#include <deque>
#include <memory_resource>
#include <stdexcept>
#include <utility>
#include <vector>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "rules/engine/field_table.h"
#include "rules/formats/format_definition.h"
#include "rules/model/bound_reference.h"
#include "rules/model/validation_meta.h"

namespace ostralrules_54_0 {
namespace {

constexpr std::size_t kUsualMemory = 16 * 1024;  // holds the texts of a usual message in one piece

// The place of the occurrence that a key selects; behind the last index when there is none.
std::size_t keyPosition(const RtInternalIdentifier& identifier) {
  const IndexVector& indices = identifier.indices();
  return static_cast<std::size_t>(std::ranges::find(indices, index::kByKey) - indices.begin());
}

bool selectsByKey(const RtInternalIdentifier& identifier) {
  return !identifier.semanticIndex().isNone() && keyPosition(identifier) < identifier.indices().size();
}

}  // namespace

// Owns the tables and the texts and indices they point to. Nothing is given back before the
// context ends, so views of stored texts stay valid until then.
struct ValidationContext::Fields {
  explicit Fields(const IMetaDataValidierung& meta) : meta(meta), byNumber(meta.getPlaceCount()) {}

  // The table of a field or group, made when there is none yet.
  FieldTable& get(const ModelPlace& place) {
    FieldTable*& table = byNumber[static_cast<std::size_t>(place.number)];
    if (!table) table = &tables.emplace_back(place);
    return *table;
  }
  // The name has to be one the model knows, as the place is used without a check.
  FieldTable& get(std::string_view name) { return get(*meta.findPlace(meta.getUniqueName(name))); }

  // Makes no table: null means that the payload has nothing there. Without a number the name must
  // be the unique one; another name that findPlace accepts also gives null.
  const FieldTable* find(std::string_view name, std::int32_t number = kNoPlace) const {
    if (number == kNoPlace) {
      const ModelPlace* const place = meta.findPlace(name);
      if (!place || place->name != name) return nullptr;
      number = place->number;
    }
    return byNumber[static_cast<std::size_t>(number)];
  }

  // Only for types that can be copied into raw memory and need no destructor, such as Index and
  // char.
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
    return {table.place().name, identifier.id, keep(identifier.indices)};
  }

  const IMetaDataValidierung& meta;
  std::pmr::monotonic_buffer_resource memory{kUsualMemory};  // what the tables refer to
  // A deque, because growing at the end leaves the addresses in byNumber valid.
  std::pmr::deque<FieldTable> tables{&memory};               // in the order of the payload
  std::vector<FieldTable*> byNumber;  // of their places, null where the payload has nothing
};

ValidationContext::ValidationContext(const IMetaDataValidierung& meta, const CheckSettings& settings,
                                     const DarstellungsEinstellungen& darstellung, const IDaten& daten,
                                     ApplikationsBedingungen bedingungen)
    : meta_(meta),
      settings_(settings),
      darstellung_(darstellung),
      daten_(daten),
      bedingungen_(std::move(bedingungen)),
      fields_(std::make_unique<Fields>(meta)),
      usbContextMap_(meta),
      semanticIndexTable_(meta) {}

ValidationContext::~ValidationContext() = default;

IApplikationsBed* ValidationContext::findApplicationCondition(const std::string& name) const {
  const auto found = bedingungen_.find(name);
  return found == bedingungen_.end() ? nullptr : found->second;
}

// --- What the formal check finds

void ValidationContext::recordFormalErrorExternal(const IIdentifier& identifier) {
  formallyInvalidExternals_.emplace_hint(formallyInvalidExternals_.end(), identifier);
}

void ValidationContext::recordUndefined(const IIdentifier& identifier) {
  // The first identifier of a name stays, later ones are dropped.
  undefined_.try_emplace(identifier.getName(), identifier);
}

void ValidationContext::registerValue(const IdentifierView& identifier, std::string_view payloadText,
                                      std::string_view internalText) {
  const ModelPlace& place = fields_->get(identifier.name).place();
  registerValue(place, identifier.id, identifier.indices, payloadText, internalText);
}

void ValidationContext::registerValue(const ModelPlace& place, Index id, std::span<const Index> indices,
                                      std::string_view payloadText, std::string_view internalText) {
  const std::string_view payload = fields_->keep(payloadText);
  const std::string_view internal = internalText == payloadText ? payload : fields_->keep(internalText);
  fields_->get(place).add({{place.name, id, fields_->keep(indices)}, payload, internal});
}

// The order matters. Numbering changes ids, so it comes before the steps that record them; groups
// are added before the keys, since the keyed tables that addKeyFields reads may be among the new
// ones.
void ValidationContext::completeIndex() {
  for (FieldTable& table : fields_->tables) table.sort();
  numberContexts();
  // New group tables are appended while the loop runs. Walking by index survives that, where a
  // deque iterator would not, and the new tables need no turn of their own because addGroupsAround
  // goes outwards by itself.
  const std::size_t given = fields_->tables.size();  // there will be more
  for (std::size_t i = 0; i < given; ++i) {
    FieldTable& table = fields_->tables[i];
    registerOccurrences(table, table.values());
    if (!meta_.isNotK7DV()) addGroupsAround(table, table.values());
  }
  if (meta_.hasIndexFields()) addKeyFields();
}

// Fields that carry the number of their context come first: they decide about all others.
void ValidationContext::numberContexts() {
  // Two passes over the tables: the index fields must have given their numbers before the first
  // internalNumberFor. Without USB index fields the first pass numbers the ids, so 5 and 9 in the
  // first table become 1 and 2.
  std::vector<FieldTable*> numbered;
  for (FieldTable& table : fields_->tables) {
    if (table.place().maxUsb != index::kNoContext) numbered.push_back(&table);
  }
  hasUsbField_ = !numbered.empty();
  for (FieldTable* table : numbered) {
    if (!table->place().isField) continue;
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
  if (values.empty() || !table.place().group) return;
  FieldTable& group = fields_->get(*table.place().group);
  addGroupsAround(group, group.addGroupsAround(values));
}

void ValidationContext::addKeyFields() {
  for (FieldTable& table : fields_->tables) {
    if (!table.place().isKeyed) continue;
    for (const FieldValue& value : table.values()) {
      semanticIndexTable_.registerField(value.identifier, value.internalText);
    }
  }
  // The loop above has registered the given keys by now; otherwise a given key field could pass
  // for one left out.
  for (const RtInternalIdentifier& keyField : semanticIndexTable_.impliedKeyFields()) {
    const IFormatDefinition& format = *meta_.getFormatDefinition(keyField.name());
    const auto& wert = boost::any_cast<const std::string&>(format.getProperty(KEY_SValue));
    registerValue(keyField.view(), format.convert(wert, darstellung_, true, settings_.defdatenSteuernummer),
                  wert);
    semanticIndexTable_.registerField(keyField.view(), wert);
    const FieldValue occurrence{keyField.view(), {}, {}};
    registerOccurrences(fields_->get(keyField.name()), {&occurrence, 1});
  }
  // Needed again, because values were added after the first sort.
  for (FieldTable& table : fields_->tables) table.sort();
}

void ValidationContext::registerOccurrences(const FieldTable& table, std::span<const FieldValue> values) {
  std::map<Index, std::set<Index>>& part = parts_[firstPathSegment(table.place().path)];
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
    // With instances 1, 1, 2 in one context only the first and third value reach the set. The
    // iterator is reused only within the same context, since another context has another set.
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
  // A field's last index is its line, which is no group level and is kept apart: {2, 3, 1} raises
  // maxTrailingIndex_ to at least 1 and the two layers to at least 2 and 3.
  if (table.place().isField && !levels.empty()) {
    maxTrailingIndex_ = std::max(maxTrailingIndex_, levels.back());
    levels = levels.first(levels.size() - 1);
  }
  if (maxIndexPerLayer_.size() < levels.size()) maxIndexPerLayer_.resize(levels.size(), 1);
  for (std::size_t i = 0; i < levels.size(); ++i) {
    maxIndexPerLayer_[i] = std::max(maxIndexPerLayer_[i], levels[i]);
  }
}

// Has to follow completeIndex: internalNumberFor needs the registered USB index fields, or it
// hands out numbers that match no stored value.
void ValidationContext::translateFormalErrors() {
  for (const RtExternalIdentifier& external : formallyInvalidExternals_) {
    IdentifierView identifier{meta_.getUniqueName(external.getName()), external.getId(),
                              external.getIndices()};
    identifier.id = usbContextMap_.internalNumberFor(identifier);
    markInvalid(identifier);
    // A sum must not pass over an occurrence because it holds nothing but wrong fields.
    recordLevels(fields_->get(identifier.name), identifier);
  }
}

// For errors found once the run's numbers exist. The key is resolved first, because marks are kept
// by real index, and the payload form joins the errors noted earlier.
void ValidationContext::markFormalError(const RtInternalIdentifier& identifier) {
  const RtInternalIdentifier resolved = resolveSemanticIndex(identifier);
  markInvalid(resolved.view());
  formallyInvalidExternals_.insert(toExternal(resolved));
}

void ValidationContext::markInvalid(const IdentifierView& identifier) {
  FieldTable& table = fields_->get(identifier.name);
  table.markInvalid(fields_->keep(identifier, table));
  if (meta_.isIndexField(identifier.name)) semanticIndexTable_.markKeyFieldError(identifier);

  IdentifierView group = identifier;
  for (const ModelPlace* place = table.place().group; place; place = place->group) {
    FieldTable& groups = fields_->get(*place);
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

// Translates the name alone; the id is taken over without a lookup in usbContextMap_.
RtInternalIdentifier ValidationContext::toInternal(const IIdentifier& identifier) const {
  return {meta_.getUniqueName(identifier.getName()), identifier.getIndices(), identifier.getId()};
}

// Without a key the identifier comes back as it is; with a key but no index::kByKey it loses the
// key; otherwise the occurrence found takes that place. For {2, index::kByKey, 1} the position is
// 1 and the outer indices are {2}; if occurrence 4 there carries the key, the result is {2, 4, 1}.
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

// Expects resolved indices. With position 1, {2, 4, 3, 1} becomes {2, 4, 1}: everything up to the
// occurrence, then the line. Of several key fields the first is taken; a container without one
// throws.
RtInternalIdentifier ValidationContext::keyFieldOf(const RtInternalIdentifier& resolved,
                                                   std::size_t position) const {
  const std::string container = pathPrefix(meta_.getPfadName(resolved.name()), position);
  const std::vector<const IMetaFeld*>& keyFields = meta_.getIndexFields(container);
  if (keyFields.empty()) throw std::runtime_error("Container <" + container + "> hat kein Indexfeld");

  IndexVector indices = resolved.indices();
  indices.resize(position + 2);
  indices.back() = 1;  // the line
  return {boost::any_cast<const std::string&>(keyFields.front()->getWert(KEY_UniqueName)), std::move(indices),
          index::kNoContext};
}

// --- Fields and groups

FieldContent ValidationContext::read(const IterationState& state, const FieldReference& reference,
                                     bool strict) const {
  const auto identifier = resolveSingleView(reference, state, readIndices_);
  return identifier ? read(*identifier, reference.place(), reference.qualifier(), strict)
                    : read(resolveSingleIdentifier(reference, state), strict);
}

FieldContent ValidationContext::read(const RtInternalIdentifier& identifier, bool strict) const {
  const std::int32_t place = identifier.place();
  if (!selectsByKey(identifier)) return read(identifier.view(), place, identifier.qualifier(), strict);
  const RtInternalIdentifier resolved = resolveSemanticIndex(identifier);
  FieldContent content = read(resolved.view(), place, identifier.qualifier(), strict);
  // An error in the key spoils the result even if a value was found, since it may belong to the
  // wrong occurrence.
  if (!isKeyFreeOfFormalError(identifier, resolved, strict)) content.status = FieldStatus::invalid;
  return content;
}

FieldContent ValidationContext::read(const IdentifierView& identifier, std::int32_t place,
                                     std::string_view qualifier, bool strict) const {
  FieldContent content;
  const FieldTable* table = fields_->find(identifier.name, place);
  // Marking an error makes a table too, so without one there is neither value nor error.
  if (!table) return content;
  if (const FieldValue* value = table->find(identifier)) {
    content = {FieldStatus::present, value->internalText};
    if (!qualifier.empty()) {
      content.text = enumerationTableValue(meta_, identifier.name, content.text, qualifier);
    }
  }
  // Overrides present, while the text stays. Strictness has no effect where the model says
  // isNotK7DV.
  if (table->isInvalid(identifier, strict && !meta_.isNotK7DV())) content.status = FieldStatus::invalid;
  return content;
}

bool ValidationContext::isFreeOfFormalError(const IdentifierView& identifier, bool strict) const {
  const FieldTable* table = fields_->find(identifier.name);
  return !table || !table->isInvalid(identifier, strict && !meta_.isNotK7DV());
}

// A key is doubtful in three cases: the field it is taken from is wrong, the key field of the
// chosen occurrence is wrong, or no occurrence was found while a key field among the same outer
// indices is wrong and might have held it.
bool ValidationContext::isKeyFreeOfFormalError(const RtInternalIdentifier& identifier,
                                               const RtInternalIdentifier& resolved, bool strict) const {
  const SemanticIndexSpec& spec = identifier.semanticIndex();
  if (spec.isReference() && !isFreeOfFormalError(spec.identifier().view(), strict)) return false;

  const RtInternalIdentifier keyField = keyFieldOf(resolved, keyPosition(identifier));
  if (!isFreeOfFormalError(keyField.view(), strict)) return false;
  const bool isMissing =
      std::ranges::find(resolved.indices(), index::kKeyMissing) != resolved.indices().end();
  return !isMissing || !semanticIndexTable_.hasKeyFieldError(keyField.view());
}

bool ValidationContext::isAbsentWithin(const FieldReference& reference, std::span<const LayerSpec> bounds,
                                       bool strict) const {
  const FieldTable* table = fields_->find(reference.name(), reference.place());
  return !table || !table->holdsAnyWithin(bounds, strict && !meta_.isNotK7DV());
}

// Gives the text as the payload wrote it, where read gives the internal form. A missing value and
// an empty one look the same here.
std::string_view ValidationContext::payloadText(const RtInternalIdentifier& identifier) const {
  const FieldTable* table = fields_->find(identifier.name());
  const FieldValue* value = table ? table->find(resolveSemanticIndex(identifier).view()) : nullptr;
  return value ? value->payloadText : std::string_view();
}

// --- The shape of the payload

Index ValidationContext::getMaxIndexOfLevel(std::size_t level) const {
  // Level 0 is the context number, the groups follow from 1: with layers {2, 3} level 2 gives 3,
  // and level 3, which the payload does not reach, gives 1.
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
      // fullIndices is one entry ahead of the levels. With outer {1, 99} and fullIndices {1, 5, 7}
      // the result is {1, 7}; with {1, 5} the second level becomes index::kOpen.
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
  // The map is ordered by number, so its last entry is the highest; a negative one counts as 0.
  return occurrences.empty() ? 0 : std::max(0, occurrences.rbegin()->first);
}

Index ValidationContext::topLevelIndexForKey(std::string_view part, const std::string& key) const {
  return semanticIndexTable_.indexForKey("/" + std::string(part), {}, key);
}

Index ValidationContext::getContextCount() const {
  // Without USB index fields the numbers run from 1 without gaps, so the highest is the count.
  // With them each distinct value counts once: 7, 3, 7 make 2 contexts, and numbers given for want
  // of a field are left out.
  if (!hasUsbField_) return 0;
  return meta_.getUsbIndexFieldNames().empty() ? maxUsbNumber_
                                               : static_cast<Index>(usbContextMap_.internalByUsb().size());
}

}  // namespace ostralrules_54_0
