// What the check of a delivery consists of: steps that see the whole delivery, one block, or two blocks, and
// lists that run them in order.
//
// A step answers a result code. 0, 610001003 (hints) and 610001002 (errors in the message) let the work go
// on; any other code ends it and is the result of the whole check. Steps may throw; nothing is caught here.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/process_context.h"
#include "host/zoltapi/results.h"
#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

using plugin2::iface::IDeliveryInput;
using plugin2::iface::IDeliveryParameters;
using plugin2::iface::IResultList;

// What steps ask the host with. Borrowed for one check.
struct StepContext {
  const plugin2::iface::IHostHandle* host;
  plugin2::iface::IProcessContext* processContext;
};

// Takes the more serious of two codes; the first fatal one stays.
std::int32_t combineResult(std::int32_t accumulated, std::int32_t next);
bool isResultContinuable(std::int32_t accumulated);

class IStep {
 public:
  virtual ~IStep() = default;
  // How many steps of a class there are in here; `typeName` is "class zolt::ovr2::CheckEmpfaenger".
  virtual std::uint32_t isA(std::string_view typeName) const;
};

class IProcessingStep : public IStep {
 public:
  virtual std::int32_t process(IDeliveryInput& delivery, const StepContext& context,
                               IResultList& results) = 0;
};

class INutzdatenProcessingStep : public IStep {
 public:
  virtual std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                               IResultList& results) = 0;
};

class INutzdatenComparison : public IStep {
 public:
  virtual std::int32_t process(const StepContext& context, const OVRDaten& first, const OVRDaten& other) = 0;
};

// Steps of one kind that run in the order in which they were added.
template <class Step>
class Composite : public Step {
 public:
  void add(std::unique_ptr<Step> step) { steps_.push_back(std::move(step)); }
  std::uint32_t isA(std::string_view typeName) const final {
    std::uint32_t count = 0;
    for (const auto& step : steps_) count += step->isA(typeName);
    return count;
  }

 protected:
  const std::vector<std::unique_ptr<Step>>& steps() const { return steps_; }

 private:
  std::vector<std::unique_ptr<Step>> steps_;
};

class ProcessingSteps : public Composite<IProcessingStep> {
 public:
  explicit ProcessingSteps(std::string name) : name_(std::move(name)) {}
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;

 private:
  std::string name_;
};

class NutzdatenProcessingSteps final : public Composite<INutzdatenProcessingStep> {
 public:
  // Without a name the list itself leaves no line in the log.
  explicit NutzdatenProcessingSteps(std::string name = {}) : name_(std::move(name)) {}
  std::int32_t process(IDeliveryParameters& parameters, OVRDaten& block, const StepContext& context,
                       IResultList& results) override;

 private:
  std::string name_;
};

class NutzdatenComparisons final : public Composite<INutzdatenComparison> {
 public:
  explicit NutzdatenComparisons(std::string name) : name_(std::move(name)) {}
  std::int32_t process(const StepContext& context, const OVRDaten& first, const OVRDaten& other) override;

 private:
  std::string name_;
};

// The blocks of a delivery; null, after a line in the log, when it was not read by this plug-in.
const OVRNutzdatenListe* getNutzdatenListe(const IDeliveryInput& delivery);

// How the log names a block among others: "Nutzdatenblock 57 (Ticket "T57")" for that with the index 56.
std::string getBlockTitle(const OVRNutzdatenListe& blocks, std::size_t index);

// Runs a list of steps on each block of the delivery.
class LoopNutzdaten final : public IProcessingStep {
 public:
  explicit LoopNutzdaten(std::unique_ptr<NutzdatenProcessingSteps> steps) : steps_(std::move(steps)) {}
  std::int32_t process(IDeliveryInput& delivery, const StepContext& context, IResultList& results) override;
  std::uint32_t isA(std::string_view typeName) const override;

 private:
  std::unique_ptr<NutzdatenProcessingSteps> steps_;
};

}  // namespace zolt::ovr2
