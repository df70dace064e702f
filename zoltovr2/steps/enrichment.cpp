/*
 * Fills in values that can be derived from what the delivery already holds. The recipient of the
 * transfer header comes from the first block; sizes of attachments and texts of the
 * NutzdatenHeader become additional values of the block itself. Apart from a delivery without
 * blocks, which is an internal error, the steps here answer ZOLT_OK.
 */
#include "zoltovr2/steps/enrichment.h"

#include <algorithm>
#include <string_view>

#include "util/number_text.h"
#include "util/text.h"
#include "zoltovr2/steps/empfaenger.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {
namespace {

// Of well-formed Base64, without decoding it: an attachment has megabytes.
std::uint64_t decodedSize(std::string_view base64) {
  // Padding and line breaks are no content and must not count.
  const auto isContent = [](char c) {
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '+' || c == '/';
  };
  // Each character holds 6 bits, so four make three bytes. "QUJD" gives 4 * 3 / 4 = 3, "QUI="
  // gives 3 * 3 / 4 = 2, "QQ==" gives 2 * 3 / 4 = 1. Dividing first would lose the last bytes.
  return static_cast<std::uint64_t>(std::ranges::count_if(base64, isContent)) * 3 / 4;
}

}  // namespace

std::int32_t AnreichernEmpfaenger::process(IDeliveryInput& delivery, const StepContext& context,
                                           IResultList&) {
  // Null both when there is no payload and when it is of another type.
  const auto* const blocks = dynamic_cast<const OVRNutzdatenListe*>(delivery.getNutzdaten());
  if (!blocks || blocks->size() == 0)
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "Es liegen keine Nutzdaten vor");

  const Empfaenger empfaenger = getEmpfaenger(blocks->at(0));
  // Right as it stands for a Land; for a tax office such as "9198" the host's answer for 91
  // replaces it.
  std::string land = empfaenger.text;
  if (empfaenger.isFinanzamt())
    land = context.processContext->getLandZuFinanzamt(util::toIntOrDefault(empfaenger.getLandZiffern(), 0));
  plugin2::iface::ITransferHeader& header = *delivery.getParameters()->getTransferHeader();
  header.setEmpfaenger(land);
  // The id has to change along with the text, since a block may have named a tax office with "F".
  header.setEmpfaengerId("L");
  return util::ZOLT_OK;
}

std::int32_t AnreichernAnhaengeDateigroesse::process(IDeliveryParameters&, OVRDaten& block,
                                                     const StepContext&, IResultList&) {
  if (praefix_.empty()) return util::ZOLT_OK;
  const std::string inhalt = praefix_ + "Dateiinhalt";
  const std::string groesse = praefix_ + "Dateigroesse";
  // Adding values does not disturb the walk.
  for (const auto& [identifier, wert] : block.getWerte()) {
    if (identifier.getName() != inhalt) continue;
    // Takes over the indices of the content, so that the size lands at the same attachment.
    block.addEigenenWert(OVRIdentifier(groesse, identifier.getIndices()),
                         util::formatUInt64(decodedSize(wert)));
  }
  return util::ZOLT_OK;
}

std::int32_t AnreichernContent::process(IDeliveryParameters&, OVRDaten& block, const StepContext&,
                                        IResultList&) {
  std::string text = util::trimCharacterSet((block.*getter_)());
  if (!text.empty()) block.addEigenenWert(target_, std::move(text));
  return util::ZOLT_OK;
}

}  // namespace zolt::ovr2
