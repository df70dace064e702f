/*
 * Makes sure that the blocks of one delivery fit together, by holding the first against the later
 * ones. CheckSammeldaten walks the blocks and hands pairs to its comparisons; these look at a text
 * of the header or at the Land of the recipient, and answer a code chosen when they were created.
 * The walk ends as soon as the combined result does not allow going on.
 */
#include "zoltovr2/steps/comparisons.h"

#include <optional>
#include <typeinfo>

#include "util/number_text.h"
#include "zoltovr2/steps/empfaenger.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {
namespace {

// Nothing when the number of the tax office can't be read.
std::optional<std::string> findLand(const Empfaenger& empfaenger, plugin2::iface::IProcessContext& context) {
  // A Land is already the answer. Of a tax office the first two digits are looked up: "9198" asks
  // the host for 91.
  if (!empfaenger.isFinanzamt()) return empfaenger.text;
  std::int32_t nummer = 0;
  try {
    nummer = util::lexicalCastInt(empfaenger.getLandZiffern());
  } catch (const std::bad_cast&) {
    return std::nullopt;
  }
  return context.getLandZuFinanzamt(nummer);
}

}  // namespace

std::int32_t CheckSammeldaten::process(IDeliveryInput& delivery, const StepContext& context, IResultList&) {
  const OVRNutzdatenListe* const blocks = getNutzdatenListe(delivery);
  if (!blocks) return util::ZOLT_GLOBAL_ILLEGAL_STATE;
  if (blocks->size() == 0) return util::ZOLT_GLOBAL_INTERNER_FEHLER;

  log(LogLevel::kStep, "Beginne Sammeldaten-Checks");
  std::int32_t result = util::ZOLT_OK;
  // Block 0 is the yardstick, so the walk starts at 1, and a single block passes without a
  // comparison. Blocks that agree with the first also agree with one another.
  for (std::size_t i = 1; i < blocks->size() && isResultContinuable(result); ++i) {
    result = combineResult(result, comparisons_->process(context, blocks->at(0), blocks->at(i)));
    // The comparison has logged the values but does not know the position of the block; this line
    // adds it.
    if (!isResultContinuable(result)) logError(getBlockTitle(*blocks, i) + " passt nicht zum ersten");
  }
  log(LogLevel::kStep, std::string("Beende Sammeldaten-Checks, Rueckgabe: ") + util::returnCodeName(result));
  return result;
}

// Adds the matches of the comparisons to its own, so that a query by type name also reaches what
// is held inside this step.
std::uint32_t CheckSammeldaten::isA(std::string_view typeName) const {
  return IProcessingStep::isA(typeName) + comparisons_->isA(typeName);
}

std::int32_t CompareContent::process(const StepContext&, const OVRDaten& first, const OVRDaten& other) {
  // The getter is a pointer to a member function, so one class serves different texts of the
  // header.
  const std::string& a = (first.*getter_)();
  const std::string& b = (other.*getter_)();
  if (a == b) return util::ZOLT_OK;
  logError("Die angegebenen Werte \"" + a + "\" und: \"" + b + "\" in " + name_ + " sind nicht einheitlich");
  return code_;
}

std::int32_t CompareBundesland::process(const StepContext& context, const OVRDaten& first,
                                        const OVRDaten& other) {
  const Empfaenger a = getEmpfaenger(first);
  const Empfaenger b = getEmpfaenger(other);
  // Compares what the lookup yields and not the texts: "9198" and "BY" agree if the host answers
  // "BY" for 91.
  const auto landA = findLand(a, *context.processContext);
  const auto landB = findLand(b, *context.processContext);
  // Must come before the two are dereferenced below, as either may be empty.
  if (!landA || !landB) {
    logError("Ein angegebender Empfaenger ist nicht numerisch (" + a.text + "\" oder: \"" + b.text + ")");
    return util::ZOLT_OK;
  }
  if (*landA == *landB) return util::ZOLT_OK;
  logError("Die angegebenen Werte \"" + a.text + "\" und: \"" + b.text +
           "\" im Empfaenger gehoeren nicht zum selben Bundesland");
  return code_;
}

}  // namespace zolt::ovr2
