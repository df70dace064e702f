#include "host/zoltapi/pdf/page_breaks.h"

#include <optional>

namespace zolt::host::pdf {

namespace {

// For each part that the end of a page tears, as much of the page may rather stay empty.
constexpr float kTorn = 20;
// The same for one that is no higher than that: 5 cm.
constexpr float kShortTorn = 141.7F;
// The same for each of its rows that would stand alone.
constexpr float kAlone = 40;

float costOf(const OpenPart* torn) {
  float cost = 0;
  for (; torn; torn = torn->around) cost += torn->height > kShortTorn ? kTorn : kShortTorn;
  return cost;
}

}  // namespace

PageBreaks::PageBreaks(std::span<const Part> parts) {
  for (const Part& part : parts) add(part, nullptr);
}

void PageBreaks::add(const Part& part, const OpenPart* around) {
  const std::size_t first = lines_.size();
  OpenPart* const self = &open_.emplace_back(OpenPart{&part, around});
  const auto open = [&] { return lines_.size() > first ? self : around; };
  const auto addRow = [&](const Row& row, bool keepsNext, int leavesAlone) {
    // A space that ends a part stays there.
    const bool isEnd = row.pieces.empty() && open() == self;
    lines_.push_back({&row, open(), nextStaysBelow_ || isEnd, leavesAlone});
    nextStaysBelow_ = keepsNext;
  };
  for (const Row& row : part.heading) addRow(row, true, 0);
  if (part.columns) addRow(*part.columns, true, 0);
  for (std::size_t i = 0; i < part.rows.size(); ++i)
    addRow(part.rows[i], part.rows[i].keepsNext, (i == 1) + (i > 0 && i + 1 == part.rows.size()));
  for (const Part& inner : part.parts) add(inner, open());
  for (std::size_t i = first; i < lines_.size(); ++i) {
    const Row& row = *lines_[i].row;
    if (self->height > 0 || !row.pieces.empty()) self->height += row.height;
  }
}

std::size_t PageBreaks::findNextPage(std::size_t begin, float room, bool atTop) const {
  std::optional<std::size_t> best;
  float least = 0;  // that the best place costs
  for (std::size_t i = begin; i < lines_.size(); ++i) {
    const Line& line = lines_[i];
    const bool isSpace = line.row->pieces.empty();
    const float cost = room + costOf(line.open) + kAlone * static_cast<float>(line.leavesAlone);
    if (!atTop && !line.staysBelow && (!best || cost <= least)) {
      best = i;
      least = cost;
    }
    // Without a place for it, what belongs together is torn apart.
    if (!isSpace && line.row->height > room) return best.value_or(atTop ? i + 1 : i);
    if (atTop && isSpace) continue;
    room -= line.row->height;
    atTop = false;
  }
  return lines_.size();
}

}  // namespace zolt::host::pdf
