/*
 * Maps the key values of repeated groups to the index of their occurrence. registerField stores
 * each key under its container path and the indices around the group, and notes which groups occur
 * whose key field has a default value. Once all fields are registered, impliedKeyFields derives
 * the key fields that were left out and clears those notes; the keys themselves stay for
 * indexForKey. Errors in key fields are kept apart, by name and the same outer indices.
 */
#include "rules/engine/semantic_index_table.h"

#include <algorithm>
#include <boost/any.hpp>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/base/paths.h"
#include "rules/base/text.h"
#include "rules/formats/format_definition.h"
#include "rules/model/validation_meta.h"

namespace ostralrules_54_0 {
namespace {

// A field counts one index for each group around it and one for its line: the innermost group stands last but
// one.
IndexVector outerIndices(std::span<const Index> indices) {
  return {indices.begin(),
          indices.end() - static_cast<std::ptrdiff_t>(std::min<std::size_t>(indices.size(), 2))};
}

const std::string& textOf(const IMetaFeld& feld, std::string_view key) {
  return boost::any_cast<const std::string&>(feld.getWert(key));
}

bool hasDefaultValue(std::string_view keyField, const IMetaDataValidierung& meta) {
  const IFormatDefinition* format = meta.getFormatDefinition(keyField);
  const auto* wert = format ? boost::any_cast<std::string>(&format->getProperty(KEY_SValue)) : nullptr;
  return wert && !wert->empty();
}

}  // namespace

void SemanticIndexTable::registerField(const IdentifierView& identifier, std::string_view value) {
  const std::span<const Index> indices = identifier.indices;
  const Registration& registration = registrationOf(identifier.name);
  if (registration.keys && indices.size() >= 2) {
    auto& keys = (*registration.keys)[outerIndices(indices)];
    // A numeric key 007 at indices {2, 3, 1} stores index 3 for key 7 under {2}. If a key comes
    // twice there, the later occurrence replaces the earlier.
    keys[normalizeKey(identifier.name, value)] = indices[indices.size() - 2];
  }
  for (const auto& [level, occurrences] : registration.implied) {
    if (level >= indices.size()) continue;
    const auto outer = indices.first(level);
    const Index occurrence = indices[level];
    std::optional<Index>& only =
        occurrences->try_emplace(IndexVector(outer.begin(), outer.end()), occurrence).first->second;
    // Keeps the occurrence while it is the sole one under these outer indices. Occurrence 1
    // followed by 2 empties it, and it stays empty, since an empty optional differs from any
    // index.
    if (only != occurrence) only.reset();
  }
}

const SemanticIndexTable::Registration& SemanticIndexTable::registrationOf(std::string_view name) {
  if (last_ && last_->name == name) return *last_;
  last_ = Registration{std::string(name)};
  if (meta_.isIndexField(name)) last_->keys = &keysByContainer_[parentPath(meta_.getPfadName(name))];

  // With K7DV the payload counts its groups, which say it all.
  const bool isContainer = meta_.isContainer(name);
  if (!meta_.isNotK7DV() && !isContainer) return *last_;
  std::string path = isContainer ? std::string(name) : parentPath(meta_.getPfadName(name));
  for (; !path.empty(); path = parentPath(path)) {
    for (const IMetaFeld* feld : meta_.getIndexFields(path)) {
      const std::string& keyField = textOf(*feld, KEY_UniqueName);
      if (meta_.isExplicitlyMandatory(keyField) || !hasDefaultValue(keyField, meta_)) continue;
      last_->implied.push_back({pathDepth(path), &occurrencesByKeyField_[textOf(*feld, KEY_PfadName)]});
    }
  }
  return *last_;
}

std::vector<RtInternalIdentifier> SemanticIndexTable::impliedKeyFields() {
  std::vector<RtInternalIdentifier> implied;
  for (const auto& [path, occurrences] : occurrencesByKeyField_) {
    const std::string& name = meta_.getUniqueName(path);
    const std::string container = parentPath(path);
    for (const auto& [outer, only] : occurrences) {
      // A key is implied where a single occurrence is known and no key was registered; two
      // occurrences without keys couldn't be told apart.
      if (!only || !keysUnder(container, outer).empty()) continue;
      IndexVector indices = outer;
      indices.insert(indices.end(), {*only, 1});
      implied.emplace_back(name, std::move(indices), index::kNoContext);
    }
  }
  std::ranges::sort(implied);
  // last_ holds pointers into the map that is cleared next, so it has to go as well.
  last_.reset();
  occurrencesByKeyField_.clear();
  return implied;
}

Index SemanticIndexTable::indexForKey(std::string_view containerPath, const IndexVector& outerIndices,
                                      const std::string& key) const {
  const std::map<std::string, Index>& keys = keysUnder(containerPath, outerIndices);
  if (keys.empty()) return index::kKeyMissing;
  const std::vector<const IMetaFeld*>& keyFields = meta_.getIndexFields(containerPath);
  // With a single key field the key is normalized as on registration, so a numeric 007 finds 7.
  // With several there is no one format to go by, and the key is used as it is.
  const auto found =
      keys.find(keyFields.size() == 1 ? normalizeKey(textOf(*keyFields.front(), KEY_UniqueName), key) : key);
  return found == keys.end() ? index::kKeyMissing : found->second;
}

const std::map<std::string, Index>& SemanticIndexTable::keysUnder(std::string_view containerPath,
                                                                  const IndexVector& outerIndices) const {
  // Static because a reference to it is returned.
  static const std::map<std::string, Index> none;
  const auto container = keysByContainer_.find(containerPath);
  if (container == keysByContainer_.end()) return none;
  const auto keys = container->second.find(outerIndices);
  return keys == container->second.end() ? none : keys->second;
}

void SemanticIndexTable::markKeyFieldError(const IdentifierView& keyField) {
  // The group's own index is dropped, so an error in one occurrence applies to its siblings under
  // the same outer group.
  keyFieldErrors_[std::string(keyField.name)].insert(outerIndices(keyField.indices));
}

bool SemanticIndexTable::hasKeyFieldError(const IdentifierView& keyField) const {
  const auto errors = keyFieldErrors_.find(keyField.name);
  return errors != keyFieldErrors_.end() && errors->second.contains(outerIndices(keyField.indices));
}

// Without what does not change a number: leading zeros, and zeros at the end of the decimal places.
std::string SemanticIndexTable::normalizeKey(std::string_view keyField, std::string_view value) const {
  if (value.empty() || !isZahlFormat(keyField, meta_)) return std::string(value);
  const bool isNegative = value.front() == '-';
  std::string digits = trimLeft(value.substr(isNegative ? 1 : 0), "0");
  const char trenner = meta_.getDezimaltrenner();
  // Without a separator the zeros at the end count, as in 100. With a comma as separator, -007,50
  // becomes 7,50, then 7,5 and in the end -7,5; 3,00 loses the bare separator too and gives 3.
  if (digits.find(trenner) != std::string::npos) digits = trimRight(trimRight(digits, "0"), {&trenner, 1});
  // Comes before the sign is put back, so -0 becomes 0 as well.
  if (digits.empty()) return "0";
  return isNegative ? "-" + digits : digits;
}

}  // namespace ostralrules_54_0
