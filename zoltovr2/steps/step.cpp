/*
 * Runs a check as nested lists of steps: a list for the whole delivery can hold LoopNutzdaten,
 * which runs a list of block steps on one block after the other. The lists share one loop, which
 * merges the result codes and stops at the first that does not let the work go on. The loop over
 * the blocks merges in the same way, so a fatal code from a block step ends its list, the
 * remaining blocks and the list around them. The blocks must already be in the delivery when
 * LoopNutzdaten runs.
 */
#include "zoltovr2/steps/step.h"

#include <boost/core/demangle.hpp>
#include <typeinfo>

#include "host/zoltapi/factories.h"
#include "util/return_codes.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {

using plugin2::iface::IHostProgress;
using plugin2::iface::ProgressPhase;

namespace {

void logStep(const std::string& line) { log(LogLevel::kStep, line); }

// Runs steps in their order, up to the first one that ends the work.
template <class Steps, class Run>
std::int32_t runAll(const Steps& steps, Run run) {
  // A list without steps answers this, so it counts as passed.
  std::int32_t result = util::ZOLT_OK;
  for (const auto& step : steps) {
    result = combineResult(result, run(*step));
    if (!isResultContinuable(result)) break;
  }
  return result;
}

}  // namespace

// The order is OK, hints, errors, fatal. Errors followed by hints stay errors, hints followed by
// errors become errors, and a code that is none of the first three is kept whatever comes next.
std::int32_t combineResult(std::int32_t accumulated, std::int32_t next) {
  switch (accumulated) {
    case util::ZOLT_OK:
      return next;
    case util::ZOLT_GLOBAL_HINWEISE:
      return next == util::ZOLT_OK ? accumulated : next;
    case util::ZOLT_GLOBAL_PRUEF_FEHLER:
      return isResultContinuable(next) ? accumulated : next;
    default:
      return accumulated;
  }
}

bool isResultContinuable(std::int32_t accumulated) {
  return accumulated == util::ZOLT_OK || accumulated == util::ZOLT_GLOBAL_HINWEISE ||
         accumulated == util::ZOLT_GLOBAL_PRUEF_FEHLER;
}

std::uint32_t IStep::isA(std::string_view typeName) const {
  // The dynamic type must match exactly: a subclass does not count as its base.
  return typeName == "class " + boost::core::demangle(typeid(*this).name()) ? 1 : 0;
}

std::int32_t ProcessingSteps::process(IDeliveryInput& delivery, const StepContext& context,
                                      IResultList& results) {
  logStep("Beginne Verarbeitung von " + name_);
  std::size_t number = 0;
  const std::int32_t result = runAll(steps(), [&](IProcessingStep& step) {
    const std::string title = name_ + " step[" + std::to_string(number++) + "]";
    logStep("Beginne " + title);
    const std::int32_t code = step.process(delivery, context, results);
    logStep("Beende " + title + ": " + util::returnCodeName(code));
    return code;
  });
  logStep("Beende Verarbeitung von " + name_);
  return result;
}

std::int32_t NutzdatenProcessingSteps::process(IDeliveryParameters& parameters, OVRDaten& block,
                                               const StepContext& context, IResultList& results) {
  if (!name_.empty()) logStep("Beginne Verarbeitung von " + name_);
  const std::int32_t result = runAll(steps(), [&](INutzdatenProcessingStep& step) {
    return step.process(parameters, block, context, results);
  });
  if (!name_.empty()) logStep("Beende Verarbeitung von " + name_);
  return result;
}

std::int32_t NutzdatenComparisons::process(const StepContext& context, const OVRDaten& first,
                                           const OVRDaten& other) {
  logStep("Beginne " + name_);
  const std::int32_t result = runAll(
      steps(), [&](INutzdatenComparison& comparison) { return comparison.process(context, first, other); });
  logStep("Beende " + name_ + ", Ergebnis: " + util::returnCodeName(result));
  return result;
}

const OVRNutzdatenListe* getNutzdatenListe(const IDeliveryInput& delivery) {
  // The cast gives null both for a delivery without blocks and for a list of another type.
  const auto* const liste = dynamic_cast<const OVRNutzdatenListe*>(delivery.getNutzdaten());
  if (!liste) {
    logError("Inkonsistenter Zustand: Nutzdaten liegen nicht im erwarteten Format vor");
  }
  return liste;
}

std::string getBlockTitle(const OVRNutzdatenListe& blocks, std::size_t index) {
  return "Nutzdatenblock " + std::to_string(index + 1) + " (Ticket \"" +
         blocks.at(index).getNutzdatenTicket() + "\")";
}

std::int32_t LoopNutzdaten::process(IDeliveryInput& delivery, const StepContext& context,
                                    IResultList& results) {
  const OVRNutzdatenListe* const blocks = getNutzdatenListe(delivery);
  if (!blocks) return util::ZOLT_GLOBAL_ILLEGAL_STATE;

  const auto progress = plugin2::iface::create<IHostProgress>(context.host);
  const auto total = static_cast<std::uint32_t>(blocks->size());
  const auto report = [&](std::uint32_t current) {
    if (progress) progress->reportProgress(ProgressPhase::kChecking, current, total);
  };

  std::int32_t result = util::ZOLT_OK;
  for (std::uint32_t i = 0; i < total && isResultContinuable(result); ++i) {
    // Tells how many blocks are finished: with three blocks the host hears 0, 1, 2 and at the end
    // 3. It hears the total also when a fatal code stopped the loop early.
    report(i);
    // The list is const here but its blocks are not, so what a step changes in a block is there
    // for the steps after it.
    const std::int32_t code = steps_->process(*delivery.getParameters(), blocks->at(i), context, results);
    result = combineResult(result, code);
    if (total > 1 && !isResultContinuable(code))
      logError("Die Pruefung endet bei " + getBlockTitle(*blocks, i));
  }
  report(total);
  return result;
}

std::uint32_t LoopNutzdaten::isA(std::string_view typeName) const {
  // The loop counts itself as well as the steps inside it.
  return IProcessingStep::isA(typeName) + steps_->isA(typeName);
}

}  // namespace zolt::ovr2
