/*
 * Builds the list of steps that check a delivery. The constructor adds the steps for the delivery
 * as a whole, and one of them, LoopNutzdaten, takes over a second list that makeBlockSteps puts
 * together for the single blocks. What that second list holds depends on the model of the Datenart
 * alone, so it is settled once, before any message is seen. Each list takes ownership of its
 * steps, and the order of the add calls is the order of the checks.
 */
#include "plugins/checkOstralNachricht/processing_steps.h"

#include <boost/any.hpp>
#include <cstdint>
#include <memory>
#include <string>

#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "util/return_codes.h"
#include "zoltovr2/steps/attachment_checks.h"
#include "zoltovr2/steps/comparisons.h"
#include "zoltovr2/steps/delivery_checks.h"
#include "zoltovr2/steps/enrichment.h"
#include "zoltovr2/steps/header_checks.h"
#include "zoltovr2/steps/rabe_check.h"
#include "zoltovr2/validator/validator_step.h"

namespace zolt::ostralnachricht {

using namespace ovr2;

namespace {

// 8000 bytes below the limit that the processing information tells senders ("maxCompressedSize").
constexpr std::uint64_t kMaxCompressedSize = 52'428'800 - 8'000;

// The cast names the pointer type itself, so the model must answer with exactly that type: a null
// pointer means that there is no such group, while an empty or differently typed value throws
// boost::bad_any_cast.
bool hasAnhaenge(const ostralrules_54_0::IMetaDatenartVZApp& meta) {
  const boost::any gruppe =
      meta.getWertParams(ostralrules_54_0::KEY_MetaContainer, {std::string("/Anhaenge/Anhaenge")});
  return boost::any_cast<const ostralrules_54_0::IMetaContainer*>(gruppe) != nullptr;
}

std::unique_ptr<NutzdatenComparisons> makeComparisons() {
  auto comparisons = std::make_unique<NutzdatenComparisons>("OstralNachricht-Sammeldaten-Vergleich");
  comparisons->add(std::make_unique<CompareBundesland>(util::ZOLT_GLOBAL_BUNDESLAENDER_UNEINHEITLICH));
  // The getter picks the value that is compared, and the code is specific to this comparison, so a
  // further one needs its own name, getter and code.
  comparisons->add(
      std::make_unique<CompareContent>("NutzdatenHeader/@version", &OVRDaten::getNutzdatenHeaderVersion,
                                       util::ZOLT_GLOBAL_NUTZDATENHEADERVERSIONEN_UNEINHEITLICH));
  return comparisons;
}

std::unique_ptr<NutzdatenProcessingSteps> makeBlockSteps(const ostralrules_54_0::IOVValidator& validator,
                                                         const DataProcessingInfo& info) {
  const ostralrules_54_0::IMetaDatenartVZApp& meta = validator.getMeta();
  auto steps = std::make_unique<NutzdatenProcessingSteps>();
  steps->add(std::make_unique<CheckNdhZusatzInfo>());
  steps->add(std::make_unique<CheckEmpfaenger>(info));
  steps->add(std::make_unique<CheckEingefuegtKennzeichen>(meta));
  steps->add(std::make_unique<CheckRabeDaten>(meta, false, false, ""));
  // Decided by the model: a Datenart without this group gets none of the three steps, whatever a
  // message contains.
  if (hasAnhaenge(meta)) {
    steps->add(std::make_unique<CheckAnhaengeVersion>("3"));
    steps->add(std::make_unique<CheckAnhaengeSchluesselRueckmeldung>());
    steps->add(std::make_unique<AnreichernAnhaengeDateigroesse>("/Anhaenge/Anhaenge/Anhang/"));
  }
  // The cast throws for anything but a std::string. For every other Datenart the step is left out,
  // so its model needs no field of that name.
  if (boost::any_cast<std::string>(meta.getWert(ostralrules_54_0::KEY_Datenart)) == "Aufzeichnung146a") {
    const OVRIdentifier finanzamt(getMetaPfadName("Bundesfinanzamtsnummer", meta), false);
    steps->add(std::make_unique<AnreichernContent>(&OVRDaten::getEmpfaenger, finanzamt));
  }
  // Stays last, so that the rules run after the steps that enrich a block.
  steps->add(std::make_unique<OvrValidator>(validator));
  return steps;
}

}  // namespace

OstralNachrichtProcessingSteps::OstralNachrichtProcessingSteps(
    const ostralrules_54_0::IOVValidator& validator, const DataProcessingInfo& info)
    : ProcessingSteps("OstralNachricht-Verarbeitung") {
  // The limit comes to 52'420'800 bytes. It stands first, ahead of the loop over the blocks.
  add(std::make_unique<CheckCompressedSize>(kMaxCompressedSize));
  add(std::make_unique<CheckMaxNumSammeldaten>(info));
  add(std::make_unique<CheckNutzdatenTickets>());
  add(std::make_unique<CheckPrintWriteAccess>());
  add(std::make_unique<CheckSammeldaten>(makeComparisons()));
  add(std::make_unique<LoopNutzdaten>(makeBlockSteps(validator, info)));
  add(std::make_unique<AnreichernEmpfaenger>());
}

}  // namespace zolt::ostralnachricht
