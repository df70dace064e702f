/*
 * Prepares the variables of a message block for its print template. The data service in the state
 * leads to the block, whose transfer header gives the Datenart. BaseFixation2 then does its
 * general export, and further calls on the same object add names, the Unterfallart and the tax
 * number to the output. Facts that only certain block types carry are found by dynamic_cast.
 */
#include "zoltovr2/print/message_preparation.h"

#include <utility>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/print/print_exception.h"
#include "host/zoltapi/print_view.h"
#include "util/version.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/payload/daten.h"
#include "zoltovr2/print/fixation.h"
#include "zoltovr2/print/print_daten.h"
#include "zoltovr2/steps/empfaenger.h"

namespace zolt::ostralnachricht {

using plugin2::iface::IPrintDaten;

namespace {

// Only a PrintDaten can give the number. Any other block is logged and gives empty text, on which
// execute ends without exporting a number.
std::string findSteuernummer(const IPrintDaten& block) {
  if (const auto* const daten = dynamic_cast<const ovr2::PrintDaten*>(&block))
    return daten->getSteuernummer();
  ovr2::logError("Steuerfalldaten liegen in einem unbekannten Format vor");
  return {};
}

// Only the number: a Land has none.
void exportFinanzamt(const IPrintDaten& block, print2::SimplyTypedMap& output) {
  const auto* const daten = dynamic_cast<const ovr2::OVRDaten*>(&block.getNutzdatenblock());
  if (!daten) return;
  const ovr2::Empfaenger empfaenger = ovr2::getEmpfaenger(*daten);
  // For other recipients the variable is not written at all, rather than set to empty text.
  if (empfaenger.isFinanzamt()) output.setStringVariable("export.empfaenger.finanzamt", empfaenger.text);
}

}  // namespace

void OstralNachrichtVorbereitung::execute(print2::FormatState& state, std::vector<std::string> parameters,
                                          print2::SimplyTypedMap& input, print2::SimplyTypedMap& output) {
  print2::BaseIntrusivePtr<print2::DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) return;
  print2::BaseIntrusivePtr<print2::FormatStateVariables> global;
  // Missing global variables do not stop the preparation. When they exist, they are written before
  // the block is tested, so they remain even if the exception below is thrown.
  if (getVariables(state, print2::variable_scope_t::kGlobal, global)) {
    global->setStringVariable("zolt.print.PluginName", "checkOstralNachricht");
    global->setStringVariable("zolt.print.PluginVersion", util::kProductVersionText);
  }
  const IPrintDaten* const block = service->getPrintDaten();
  if (!block) {
    throw print2::PrintException(
        "Keine Steuerfalldaten vorhanden. Besteht eine ZoltData Anbindung? Klasse nicht funktionsfaehig - "
        "OstralNachichtVorbereitung wird abgebrochen",
        "plugins/checkOstralNachricht/OstralNachrichtVorbereitung", __LINE__);
  }
  const std::string datenart = block->getDeliveryParameters().getTransferHeaderConst()->getDatenArt();

  print2::businesslogic::BaseFixation2 fixation;
  // The parameters are moved into this call and must not be read after it.
  fixation.execute(state, std::move(parameters), input, output);
  fixation.exportSteuernamen(*service, input, output);
  if (datenart == "AntrAnsaessigkeitBesch") fixation.exportFinanzamtName(block, output);
  fixation.exportUnterfallart("Einspruch", output);
  exportFinanzamt(*block, output);
  const std::string steuernummer = findSteuernummer(*block);
  // The tax number has to stay the last export: anything added below this return would be skipped
  // for blocks without one.
  if (steuernummer.empty()) return;
  fixation.exportSteuernummer(block->getPrintParameters(), steuernummer, input, output,
                              "export.steuernummer");
}

}  // namespace zolt::ostralnachricht
