// The occurrences stand in one sorted table, a row each: the id and the indices, filled up to the same width.
// A row stands for the occurrences around it too. Payloads come field by field, each field in the order of
// its occurrences, and rules walk in that order as well: hence every search starts where the last one ended.
#include "rules/model/index_registry.h"

#include <algorithm>
#include <limits>
#include <map>
#include <numeric>
#include <utility>

namespace ostralrules_54_0 {

namespace {

constexpr Index kNothing = std::numeric_limits<Index>::min();  // fills short rows; sorts before all indices

class Table {
 public:
  void add(Index id, std::span<const Index> indices) {
    if (indices.size() >= width_) widen(indices.size() + 1);
    key_.assign(1, id);
    key_.insert(key_.end(), indices.begin(), indices.end());
    key_.resize(width_, kNothing);

    // The next field has much the same occurrences. So many must wait that sorting them in is worth its
    // price.
    const bool isNextField = count() > sorted_ && !isBelow(count() - 1, key_);
    if (isNextField && count() - sorted_ > sorted_ / 4) sortIn();
    cursor_ = seek(key_);
    if (cursor_ < sorted_ && std::ranges::equal(row(cursor_), key_)) return;
    if (cursor_ == count()) ++sorted_;
    values_.insert(values_.end(), key_.begin(), key_.end());
  }

  // The smallest index above `after` that follows `place` in any row.
  std::optional<Index> next(std::span<const Index> place, Index after) {
    if (place.size() >= width_ || after == std::numeric_limits<Index>::max()) return std::nullopt;
    if (sorted_ < count()) sortIn();
    key_.assign(place.begin(), place.end());
    key_.push_back(after + 1);
    cursor_ = seek(key_);
    if (cursor_ == sorted_ || !std::ranges::equal(row(cursor_).first(place.size()), place)) {
      return std::nullopt;
    }
    return row(cursor_)[place.size()];
  }

  // The same rows, all with index::kByKey at `position`.
  Table withOpen(std::size_t position) const {
    Table open;
    IndexVector changed;
    for (std::size_t i = 0; i < count() && position < width_; ++i) {
      if (row(i)[position] == kNothing) continue;
      changed.assign(row(i).begin(), row(i).end());
      changed[position] = index::kByKey;
      open.add(changed.front(), std::span(changed).subspan(1));
    }
    return open;
  }

 private:
  std::size_t count() const { return width_ == 0 ? 0 : values_.size() / width_; }
  std::span<const Index> row(std::size_t number) const { return {&values_[number * width_], width_}; }

  bool isBelow(std::size_t number, const IndexVector& key) const {
    const Index* held = &values_[number * width_];
    for (const Index wanted : key) {
      if (*held != wanted) return *held < wanted;
      ++held;
    }
    return false;
  }

  // The first sorted row whose beginning is not below `key`.
  std::size_t seek(const IndexVector& key) const {
    std::size_t from = 0;      // all rows before it are below
    std::size_t to = sorted_;  // it and all rows behind it are not
    if (cursor_ < sorted_ && !isBelow(cursor_, key)) {
      if (cursor_ == 0 || isBelow(cursor_ - 1, key)) return cursor_;
      to = cursor_ - 1;
    } else if (cursor_ < sorted_) {
      from = cursor_ + 1;
      for (std::size_t step = 1; from + step <= to; step *= 2) {
        if (isBelow(from + step - 1, key)) {
          from += step;
        } else {
          to = from + step - 1;
        }
      }
    }
    while (from < to) {
      const std::size_t middle = from + (to - from) / 2;
      if (isBelow(middle, key)) {
        from = middle + 1;
      } else {
        to = middle;
      }
    }
    return from;
  }

  // Merges the rows that wait into the sorted ones.
  void sortIn() {
    const auto isLess = [&](std::size_t a, std::size_t b) {
      return std::ranges::lexicographical_compare(row(a), row(b));
    };
    std::vector<std::size_t> waiting(count() - sorted_);
    std::iota(waiting.begin(), waiting.end(), sorted_);
    if (!std::ranges::is_sorted(waiting, isLess)) std::ranges::sort(waiting, isLess);

    IndexVector values;
    values.reserve(values_.size());
    const auto append = [&](std::size_t number) {
      const std::span<const Index> added = row(number);
      if (values.empty() || !std::ranges::equal(std::span(values).last(width_), added)) {
        values.insert(values.end(), added.begin(), added.end());
      }
    };
    std::size_t sorted = 0;
    for (const std::size_t number : waiting) {
      for (; sorted < sorted_ && isLess(sorted, number); ++sorted) append(sorted);
      append(number);
    }
    for (; sorted < sorted_; ++sorted) append(sorted);
    values_ = std::move(values);
    sorted_ = count();
    cursor_ = 0;
  }

  void widen(std::size_t width) {
    IndexVector values;
    values.reserve(count() * width);
    for (std::size_t i = 0; i < count(); ++i) {
      values.insert(values.end(), row(i).begin(), row(i).end());
      values.resize((i + 1) * width, kNothing);
    }
    values_ = std::move(values);
    width_ = width;
  }

  std::size_t width_ = 0;
  IndexVector values_;
  std::size_t sorted_ = 0;  // so many rows are in order and each is there once; those behind wait for it
  std::size_t cursor_ = 0;  // the row that the last search found
  IndexVector key_;         // what the last search looked for
};

}  // namespace

struct IndexRegistry::Levels {
  Table held;
  std::map<std::size_t, Table> open;  // the same by open position, made when asked for
};

IndexRegistry::IndexRegistry() : levels_(std::make_unique<Levels>()) {}
IndexRegistry::IndexRegistry(IndexRegistry&&) noexcept = default;
IndexRegistry& IndexRegistry::operator=(IndexRegistry&&) noexcept = default;
IndexRegistry::~IndexRegistry() = default;

void IndexRegistry::record(Index id, std::span<const Index> indices) {
  levels_->held.add(id, indices);
  levels_->open.clear();
}

std::optional<Index> IndexRegistry::next(std::span<const Index> place, Index after) const {
  const auto byKey = std::ranges::find(place, index::kByKey);
  if (byKey == place.end()) return levels_->held.next(place, after);

  const auto position = static_cast<std::size_t>(byKey - place.begin());
  auto open = levels_->open.find(position);
  if (open == levels_->open.end()) {
    open = levels_->open.emplace(position, levels_->held.withOpen(position)).first;
  }
  return open->second.next(place, after);
}

}  // namespace ostralrules_54_0
