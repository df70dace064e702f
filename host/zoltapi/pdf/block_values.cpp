/*
 * Indexes the values of a block by field name and answers which of them lie within an occurrence
 * of a group. The constructor keeps the non-empty values of fields that the template prints and
 * sorts each field's list by its indices. find() relies on that order for its binary searches, and
 * findOccurrences() builds on find().
 */
#include "host/zoltapi/pdf/block_values.h"

#include <algorithm>
#include <cstddef>
#include <set>
#include <string_view>
#include <unordered_set>

#include "util/text.h"

namespace zolt::host::pdf {

namespace {

template <class Visit>
void forEachField(const Block& block, const Visit& visit) {
  for (const Feld& feld : block.felder) visit(feld);
  for (const Block& inner : block.bloecke) forEachField(inner, visit);
}

// How the first levels of a value's address compare with an occurrence.
auto compare(const Value& value, const Occurrence& occurrence) {
  // Only as many levels as the occurrence has are compared: indices {2, 1} equal the occurrence
  // {2}. Indices shorter than it, such as {} against {2}, count as less and so don't match.
  const auto& indices = value.identifier->getIndices();
  const auto levels = std::min(indices.size(), occurrence.size());
  return std::lexicographical_compare_three_way(indices.begin(),
                                                indices.begin() + static_cast<std::ptrdiff_t>(levels),
                                                occurrence.begin(), occurrence.end());
}

}  // namespace

BlockValues::BlockValues(const plugin2::iface::IPrintDaten& block, const Vorlage& vorlage) {
  // The views point into the names held by `vorlage`, which outlives this local set.
  std::unordered_set<std::string_view> printed;
  for (const Vordruck& vordruck : vorlage.vordrucke) {
    forEachField(vordruck.block, [&](const Feld& feld) { printed.insert(feld.name); });
  }
  for (const auto entry = block.createIterator(); entry->hasNext(); entry->next()) {
    const auto& identifier = entry->getIdentifier();
    if (!printed.contains(identifier.getName())) {
      // Once leftOut_ is true, the short circuit spares reading further values.
      leftOut_ = leftOut_ || !entry->getWert().empty();  // read once: attachments have contents of megabytes
      continue;
    }
    std::string text = entry->getWert();
    // Stores the identifier's address, not a copy, so the printed block must outlive this object.
    if (!text.empty()) values_[identifier.getName()].push_back({&identifier, std::move(text)});
  }
  for (auto& [name, values] : values_) {
    std::ranges::sort(values, {},
                      [](const Value& value) -> const Occurrence& { return value.identifier->getIndices(); });
  }
}

std::span<const Value> BlockValues::find(const std::string& feld, const Occurrence& within) const {
  const auto found = values_.find(feld);
  if (found == values_.end()) return {};
  // An empty `within` compares equal to every value, so the whole list is returned.
  const auto first = std::ranges::partition_point(
      found->second, [&](const Value& value) { return compare(value, within) < 0; });
  const auto last = std::partition_point(first, found->second.end(),
                                         [&](const Value& value) { return compare(value, within) == 0; });
  return {first, last};
}

std::vector<Occurrence> BlockValues::findOccurrences(const Block& block, const Occurrence& within) const {
  // One level for each '/' in the group's path.
  const std::size_t levels = util::countOccurrences(block.kontext, '/');
  std::set<Occurrence> found;
  forEachField(block, [&](const Feld& feld) {
    for (const Value& value : find(feld.name, within)) {
      Occurrence occurrence = value.identifier->getIndices();
      // Cuts deeper indices and fills missing ones with 1: for two levels, {2, 3, 1} becomes {2,
      // 3} and {2} becomes {2, 1}.
      occurrence.resize(levels, 1);
      found.insert(std::move(occurrence));
    }
  });
  // The set has dropped duplicates from several fields of one occurrence and put the rest in
  // ascending order.
  return {found.begin(), found.end()};
}

}  // namespace zolt::host::pdf
