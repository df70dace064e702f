#include "zoltovr2/print/message_preparation.h"

#include <algorithm>
#include <iterator>
#include <string_view>
#include <utility>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/print/print_exception.h"
#include "host/zoltapi/print_view.h"
#include "util/version.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/payload/daten.h"
#include "zoltovr2/print/fixation.h"
#include "zoltovr2/steps/empfaenger.h"

namespace zolt::ostralnachricht {

using plugin2::iface::IPrintDaten;

namespace {

// The fields that may hold the tax number; the first that has a value counts.
constexpr struct {
  std::string_view datenart;
  const char* felder[3];
} kSteuernummerfelder[] = {
    {"AenderungAdresse", {"Steuernummer"}},
    {"AenderungBankverbindung", {"Steuernummer"}},
    {"AnpassungVorauszahlung", {"Steuernummer"}},
    {"AntragUStVerguetung4a", {"Steuernummer"}},
    {"AntrAnsaessigkeitBesch", {"StNr"}},
    {"Aufzeichnung146a", {"StNr"}},
    {"Belegnachreichung", {"Steuernummer"}},
    {"BZSt2", {"StNrEinkommensteuer", "StNrFeststellung", "StNrKoerperschaftsteuer"}},
    {"Fristverlaengerung", {"Steuernummer"}},
    {"KStAntragEinlagenrueck", {"Steuernummer"}},
    {"KStZerlegungVZ", {"Steuernummer"}},
    {"SonstigeNachrichten", {"Steuernummer"}},
};

// Found by its path: in this Datenart the field has another name.
std::string findSteuernummerOfStundung(const IPrintDaten& block) {
  const auto* const daten = dynamic_cast<const ovr2::OVRDaten*>(&block.getNutzdatenblock());
  if (daten) return daten->getWert(ovr2::OVRIdentifier("/Stundung/Ordnungsbegriff/Steuernummer", true));
  ovr2::logError("Steuerfalldaten liegen in einem unbekannten Format vor");
  return {};
}

std::string findSteuernummer(const IPrintDaten& block, const std::string& datenart) {
  if (datenart == "StundungAntrag") return findSteuernummerOfStundung(block);
  const auto* const row =
      std::ranges::find(kSteuernummerfelder, datenart, [](const auto& r) { return r.datenart; });
  if (row == std::end(kSteuernummerfelder)) return {};
  std::string steuernummer;
  for (const char* const feld : row->felder) {
    if (feld && steuernummer.empty()) steuernummer = block.getWertByName(feld);
  }
  return steuernummer;
}

// Only the number: a Land has none.
void exportFinanzamt(const IPrintDaten& block, print2::SimplyTypedMap& output) {
  const auto* const daten = dynamic_cast<const ovr2::OVRDaten*>(&block.getNutzdatenblock());
  if (!daten) return;
  const ovr2::Empfaenger empfaenger = ovr2::getEmpfaenger(*daten);
  if (empfaenger.isFinanzamt()) output.setStringVariable("export.empfaenger.finanzamt", empfaenger.text);
}

}  // namespace

void OstralNachrichtVorbereitung::execute(print2::FormatState& state, std::vector<std::string> parameters,
                                          print2::SimplyTypedMap& input, print2::SimplyTypedMap& output) {
  print2::BaseIntrusivePtr<print2::DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) return;
  print2::BaseIntrusivePtr<print2::FormatStateVariables> global;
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
  fixation.execute(state, std::move(parameters), input, output);
  fixation.exportSteuernamen(*service, input, output);
  if (datenart == "AntrAnsaessigkeitBesch") fixation.exportFinanzamtName(block, output);
  fixation.exportUnterfallart("Einspruch", output);
  exportFinanzamt(*block, output);
  const std::string steuernummer = findSteuernummer(*block, datenart);
  if (steuernummer.empty()) return;
  fixation.exportSteuernummer(block->getPrintParameters(), steuernummer, input, output,
                              "export.steuernummer");
}

}  // namespace zolt::ostralnachricht
