/*
 * Prints the blocks of a delivery one after another. The names of all PDFs are settled and
 * compared before the printer is created, so a clash is noticed before the first file. Each block
 * is then printed with its values under the care of a ValueKeeper, and the first failing code ends
 * the loop and becomes the result.
 */
#include "zoltovr2/print/pdf_loop.h"

#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "util/return_codes.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/pdf_names.h"
#include "zoltovr2/print/group_order.h"

namespace zolt::ovr2 {
namespace {

// The names stand in the order of the blocks, so printAll can use one index for both.
std::vector<std::string> getPdfNames(const plugin2::iface::IDeliveryParameters& parameters,
                                     const OVRNutzdatenListe& blocks) {
  const auto identifier = createPdfIdentifier(parameters, blocks.size());
  std::vector<std::string> names;
  for (std::size_t i = 0; i < blocks.size(); ++i)
    names.push_back(identifier->getPdfName(blocks.at(i).getNutzdatenTicket()));
  return names;
}

bool allDiffer(const std::vector<std::string>& names) {
  // Holds views into names, which must therefore stay unchanged during the loop.
  std::unordered_set<std::string_view> seen;
  for (const std::string& name : names) {
    if (name.empty() || seen.insert(name).second) continue;  // the engine refuses an empty one
    logError("Mehrere Nutzdatenbloecke haben denselben PDF-Namen: " + name);
    return false;
  }
  return true;
}

std::int32_t printAll(const PrintJob& job, const OVRNutzdatenListe& blocks) {
  const std::vector<std::string> names = getPdfNames(*job.delivery.getParameters(), blocks);
  if (!allDiffer(names)) return util::ZOLT_GLOBAL_NUTZDATENTICKETS_NICHT_EINDEUTIG;
  BlockPrinter printer(job, PrintTarget::kFile, blocks.size());
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    // Created anew in each pass, so a block gets its values back before the next one is printed,
    // and also when the return below leaves the loop early.
    const ValueKeeper asRead(blocks.at(i));
    const std::int32_t code = printer.print(blocks.at(i), i, names[i]);
    if (code != util::ZOLT_OK) return code;
  }
  return util::ZOLT_OK;
}

}  // namespace

std::int32_t createPdfs(const PrintJob& job) {
  const auto* const blocks = dynamic_cast<const OVRNutzdatenListe*>(job.delivery.getNutzdaten());
  // The cast gives null both when there is no payload and when it is of another type, so the two
  // end in the same code.
  if (!blocks) {
    logError("Keine Nutzdaten vorhanden");
    return util::ZOLT_GLOBAL_UNKNOWN;
  }
  log(LogLevel::kProgress,
      "Beginne PDF-Erstellung von " + std::to_string(blocks->size()) + " Nutzdatenbloecken");
  const std::int32_t code = printAll(job, *blocks);
  log(LogLevel::kProgress, std::string("Beende PDF-Erstellung: ") +
                               (code == util::ZOLT_OK ? "Keine Fehler" : "Fehler sind aufgetreten"));
  return code;
}

}  // namespace zolt::ovr2
