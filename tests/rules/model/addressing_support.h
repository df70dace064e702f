// What the tests of field addresses share: addresses as short texts, and a payload that is only a shape.
#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "rules/model/identifiers.h"
#include "rules/model/index_registry.h"
#include "rules/model/iteration.h"

namespace ostralrules_54_0 {

// "-2,1,3", and "-2,1,-6:Text" for a state that stands on a key text.
inline std::string show(const IterationState& state) {
  std::string text;
  for (const Index index : state.getIndices()) text += (text.empty() ? "" : ",") + std::to_string(index);
  return state.getUsbText().empty() ? text : text + ":" + state.getUsbText();
}

// "Ort_4 -2,1,3", then "#Text" or "#(Feld -2,1)" for a semantic index.
inline std::string show(const RtInternalIdentifier& identifier) {
  std::string text = identifier.name() + " " + show(IterationState(identifier.fullIndices()));
  const SemanticIndexSpec& key = identifier.semanticIndex();
  if (key.isText()) text += "#" + key.text();
  if (key.isReference()) text += "#(" + show(key.identifier()) + ")";
  return text;
}

class PayloadOfOccurrences final : public IPayloadShape {
 public:
  // Each with its id first.
  explicit PayloadOfOccurrences(const std::vector<IndexVector>& occurrences) {
    for (const IndexVector& full : occurrences) {
      registry_.record(full.front(), std::span(full).subspan(1));
      highest_.resize(std::max(highest_.size(), full.size()), 1);
      for (std::size_t i = 0; i < full.size(); ++i) highest_[i] = std::max(highest_[i], full[i]);
    }
  }

  const IndexRegistry& getIndexRegistry() const override { return registry_; }
  Index getMaxIndexOfLevel(std::size_t level) const override {
    return level < highest_.size() ? highest_[level] : 1;
  }
  Index getMaxTrailingIndex() const override { return maxTrailingIndex; }
  std::vector<std::string> collectIndexValues(const std::vector<std::string>& containerPaths,
                                              const IndexVector& fullIndices) const override {
    const auto found = keysOfSecondPosition.find(fullIndices.at(1));
    return containerPaths.empty() || found == keysOfSecondPosition.end() ? std::vector<std::string>()
                                                                         : found->second;
  }

  Index maxTrailingIndex = 1;
  std::map<Index, std::vector<std::string>> keysOfSecondPosition;

 private:
  IndexRegistry registry_;
  IndexVector highest_;
};

}  // namespace ostralrules_54_0
