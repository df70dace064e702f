#include "rules/engine/semantic_index_table.h"

#include <algorithm>
#include <boost/any.hpp>

#include "rules/base/meta_interfaces.h"
#include "rules/base/paths.h"
#include "rules/base/text.h"
#include "rules/formats/format_definition.h"
#include "rules/model/validation_meta.h"
#include "rules/verifiers/constants.h"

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
  if (indices.size() >= 2 && meta_.isIndexField(identifier.name)) {
    auto& keys = keysByContainer_[parentPath(meta_.getPfadName(identifier.name))][outerIndices(indices)];
    keys[normalizeKey(identifier.name, value)] = indices[indices.size() - 2];
  }

  // With K7DV the payload counts its groups, which say it all.
  if (!meta_.isNotK7DV() && !meta_.isContainer(identifier.name)) return;
  for (const KeyField& keyField : keyFieldsAbove(identifier.name)) {
    if (keyField.level >= indices.size()) continue;
    const IndexVector outer(indices.begin(), indices.begin() + static_cast<std::ptrdiff_t>(keyField.level));
    const Index occurrence = indices[keyField.level];
    std::optional<Index>& only =
        occurrencesByKeyField_[keyField.path].try_emplace(outer, occurrence).first->second;
    if (only != occurrence) only.reset();
  }
}

const std::vector<SemanticIndexTable::KeyField>& SemanticIndexTable::keyFieldsAbove(std::string_view name) {
  const auto known = keyFieldsByName_.find(name);
  if (known != keyFieldsByName_.end()) return known->second;

  std::vector<KeyField>& keyFields = keyFieldsByName_[std::string(name)];
  std::string path = meta_.isContainer(name) ? std::string(name) : parentPath(meta_.getPfadName(name));
  for (; !path.empty(); path = parentPath(path)) {
    for (const IMetaFeld* feld : meta_.getIndexFields(path)) {
      keyFields.push_back({textOf(*feld, KEY_PfadName), pathDepth(path)});
    }
  }
  return keyFields;
}

std::vector<RtInternalIdentifier> SemanticIndexTable::impliedKeyFields() {
  std::vector<RtInternalIdentifier> implied;
  for (const auto& [path, occurrences] : occurrencesByKeyField_) {
    const std::string& name = meta_.getUniqueName(path);
    if (meta_.isExplicitlyMandatory(name) || !hasDefaultValue(name, meta_)) continue;
    const std::string container = parentPath(path);
    for (const auto& [outer, only] : occurrences) {
      if (!only || !keysUnder(container, outer).empty()) continue;
      IndexVector indices = outer;
      indices.insert(indices.end(), {*only, 1});
      implied.emplace_back(name, std::move(indices), index::kNoContext);
    }
  }
  std::ranges::sort(implied);
  occurrencesByKeyField_.clear();
  keyFieldsByName_.clear();
  return implied;
}

Index SemanticIndexTable::indexForKey(std::string_view containerPath, const IndexVector& outerIndices,
                                      const std::string& key) const {
  const std::map<std::string, Index>& keys = keysUnder(containerPath, outerIndices);
  if (keys.empty()) return index::kKeyMissing;
  const std::vector<const IMetaFeld*>& keyFields = meta_.getIndexFields(containerPath);
  const auto found =
      keys.find(keyFields.size() == 1 ? normalizeKey(textOf(*keyFields.front(), KEY_UniqueName), key) : key);
  return found == keys.end() ? index::kKeyMissing : found->second;
}

const std::map<std::string, Index>& SemanticIndexTable::keysUnder(std::string_view containerPath,
                                                                  const IndexVector& outerIndices) const {
  static const std::map<std::string, Index> none;
  const auto container = keysByContainer_.find(containerPath);
  if (container == keysByContainer_.end()) return none;
  const auto keys = container->second.find(outerIndices);
  return keys == container->second.end() ? none : keys->second;
}

void SemanticIndexTable::markKeyFieldError(const IdentifierView& keyField) {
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
  if (digits.find(trenner) != std::string::npos) digits = trimRight(trimRight(digits, "0"), {&trenner, 1});
  if (digits.empty()) return "0";
  return isNegative ? "-" + digits : digits;
}

}  // namespace ostralrules_54_0
