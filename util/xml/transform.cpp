/*
 * Keeps the replacements by path and collects where each one stands in the output. Adding an entry
 * yields its index, which addResult() and getResults() take later; entries are never removed, so
 * an index stays valid.
 */
#include "util/xml/transform.h"

#include <algorithm>
#include <utility>

namespace zolt::util::xml {

namespace {

class StaticTransformationFunction final : public ITransformationFunction {
 public:
  explicit StaticTransformationFunction(std::string replacement) : replacement_(std::move(replacement)) {}
  std::string apply(std::string_view) override { return replacement_; }

 private:
  std::string replacement_;
};

}  // namespace

std::size_t TransformationRegistry::addStaticTransformation(std::string xpath, std::string replacement) {
  // The entry holds a plain pointer. Each function has an allocation of its own, so that pointer
  // stays good when ownedFunctions_ grows.
  ownedFunctions_.push_back(std::make_unique<StaticTransformationFunction>(std::move(replacement)));
  return addTransformation(std::move(xpath), *ownedFunctions_.back());
}

std::size_t TransformationRegistry::addTransformation(std::string xpath, ITransformationFunction& function) {
  entries_.push_back({std::move(xpath), &function, {}});
  return entries_.size() - 1;
}

void TransformationRegistry::addResult(std::size_t entry, Position position) {
  // Throws std::out_of_range for an unknown index, which getResults() answers with an empty list.
  entries_.at(entry).results.push_back(position);
}

std::vector<TransformationRegistry::Position> TransformationRegistry::getResults(
    std::string_view xpath) const {
  // Paths are compared as text, not parsed: "/a" does not find an entry added as "a".
  const auto entry = std::find_if(entries_.begin(), entries_.end(),
                                  [&](const Entry& candidate) { return candidate.xpath == xpath; });
  return entry == entries_.end() ? std::vector<Position>() : entry->results;
}

std::vector<TransformationRegistry::Position> TransformationRegistry::getResults(std::size_t entry) const {
  return entry < entries_.size() ? entries_[entry].results : std::vector<Position>();
}

}  // namespace zolt::util::xml
