// What the blocks of one delivery must have in common.
//
// A difference is no finding in the result list: the log names both values.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "zoltovr2/steps/step.h"

namespace zolt::ovr2 {

// Compares the first block with each of the others.
class CheckSammeldaten final : public IProcessingStep {
 public:
  explicit CheckSammeldaten(std::unique_ptr<NutzdatenComparisons> comparisons)
      : comparisons_(std::move(comparisons)) {}
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;
  std::uint32_t isA(std::string_view typeName) const override;

 private:
  const std::unique_ptr<NutzdatenComparisons> comparisons_;
};

// A text of the NutzdatenHeader must be the same, byte by byte.
class CompareContent final : public INutzdatenComparison {
 public:
  using Getter = const std::string& (OVRDaten::*)() const;
  // `name`: how the log calls the text; `code`: the answer to a difference.
  CompareContent(std::string name, Getter getter, std::int32_t code)
      : name_(std::move(name)), getter_(getter), code_(code) {}
  std::int32_t process(const StepContext& context, const OVRDaten& first, const OVRDaten& other) override;

 private:
  const std::string name_;
  const Getter getter_;
  const std::int32_t code_;
};

// The recipients must belong to the same Land, be they tax offices or the Land itself. Recipients whose
// number can't be read pass here.
class CompareBundesland final : public INutzdatenComparison {
 public:
  explicit CompareBundesland(std::int32_t code) : code_(code) {}
  std::int32_t process(const StepContext& context, const OVRDaten& first, const OVRDaten& other) override;

 private:
  const std::int32_t code_;
};

}  // namespace zolt::ovr2
