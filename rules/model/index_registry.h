// Which occurrences a payload holds: what walks over repeated groups ask, so that they cost as much as the
// payload is large and not as much as the form allows.
#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "rules/base/index.h"

namespace ostralrules_54_0 {

// All occurrences, level by level. Filled by the formal check, then asked by the rules; belongs to one run
// and its thread.
class IndexRegistry {
 public:
  IndexRegistry();
  IndexRegistry(IndexRegistry&&) noexcept;
  IndexRegistry& operator=(IndexRegistry&&) noexcept;
  ~IndexRegistry();

  // Adds an occurrence and those around it. Any order will do; sorted, each costs only what differs from the
  // one before.
  void record(Index id, std::span<const Index> indices);

  // The smallest occurrence above `after` among those directly below `place`, which is the id and the indices
  // down to there. One place may be index::kByKey: then every occurrence there counts. Takes about the same
  // time however many occurrences there are.
  std::optional<Index> next(std::span<const Index> place, Index after) const;

 private:
  struct Levels;
  std::unique_ptr<Levels> levels_;
};

// The payload under validation as the addressing of fields sees it. The context of a run implements it.
class IPayloadShape {
 public:
  virtual ~IPayloadShape() = default;
  virtual const IndexRegistry& getIndexRegistry() const = 0;
  // Level 0: the highest id, 0 without one; level k: the highest occurrence at index k, at least 1.
  virtual Index getMaxIndexOfLevel(std::size_t level) const = 0;
  virtual Index getMaxTrailingIndex() const = 0;  // the highest line of any field
  // The key texts that occur in the groups of these paths below the occurrences given (the id first),
  // ascending and each once.
  virtual std::vector<std::string> collectIndexValues(const std::vector<std::string>& containerPaths,
                                                      const IndexVector& fullIndices) const = 0;

 protected:
  IPayloadShape() = default;
  IPayloadShape(const IPayloadShape&) = default;
  IPayloadShape& operator=(const IPayloadShape&) = default;
};

}  // namespace ostralrules_54_0
