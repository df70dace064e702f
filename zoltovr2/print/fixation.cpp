// The order of the exports, and the variables that tell how and when a delivery was sent and printed.
#include "zoltovr2/print/fixation.h"

#include <iterator>

#include "host/zoltapi/delivery.h"
#include "host/zoltapi/print/names.h"
#include "host/zoltapi/print/print_exception.h"
#include "util/dates.h"
#include "util/number_text.h"
#include "util/text.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2::businesslogic {

using ovr2::log;
using ovr2::logError;
using ovr2::LogLevel;
using plugin2::iface::IPrintDaten;
using plugin2::iface::ITransferHeader;

namespace {

constexpr const char* kIstSigniert = "export.steuerfall.istSigniert";
constexpr const char* kBetriebsmodus = "export.zoltprint.betriebsmodus";

[[noreturn]] void giveUp(const std::string& message, int line) {
  throw PrintException(message, "zoltovr2/print/fixations/BaseFixation2", line);
}

const ITransferHeader& getHeader(const IPrintDaten& block) {
  return *block.getDeliveryParameters().getTransferHeaderConst();
}

}  // namespace

void BaseFixation2::execute(FormatState& state, std::vector<std::string>, SimplyTypedMap& input,
                            SimplyTypedMap& output) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) {
    giveUp("DataSetService nicht vorhanden - BaseFixation wird abgebrochen", __LINE__);
  }
  const IPrintDaten* const block = service->getPrintDaten();
  if (!block) {
    giveUp(
        "Keine Steuerfalldaten vorhanden. Besteht eine ZoltData Anbindung? Klasse nicht funktionsfaehig - "
        "BaseFixation wird abgebrochen",
        __LINE__);
  }
  BaseIntrusivePtr<FormatStateVariables> global;
  if (!getVariables(state, variable_scope_t::kGlobal, global)) {
    giveUp("Keine globalen Variablen gefunden - BaseFixation wird abgebrochen", __LINE__);
  }

  exportSigniert(*global, block);
  exportTestmerker(*service, output);
  exportOperatingMode(state, *global);
  exportVersion(*block, *global, input, output);
  exportHashcode(getHeader(*block).getHashcode(), output);
  exportUebermittlungszeitpunkt(block, output);
  exportFeldvariablenPrefix(state, input, output, "feldvariablen.feldids", false);
  exportFeldvariablenPrefix(state, input, output, "feldvariablen.feldids.optional", true);
  exportFeldvariablen(state, output, "ZoltPrintDebugVariable");
  std::int32_t druckmodus = 0;
  global->getIntVariable(getZOLTPRINT2_CONTEXT_PRINT_MODE(), druckmodus);
  exportDruckmodus(druckmodus, output);
  output.setStringVariable("export.meta.copyright", "");
}

bool BaseFixation2::istSigniert(const IPrintDaten* block) {
  if (!block) {
    logError("Kein Steuerfall übergeben!");
    giveUp("Kein Steuerfall übergeben! - Abbruch.", __LINE__);
  }
  log(LogLevel::kStep, "Steuerfall Versandart: " + getHeader(*block).getVersandart());
  return getHeader(*block).isSigniert();
}

void BaseFixation2::exportSigniert(FormatStateVariables& global, const IPrintDaten* block) {
  const bool signiert = istSigniert(block);
  if (global.hasVariable(kIstSigniert)) {
    log(LogLevel::kStep, "Ausdruck gilt bereits als signiert: " + getText(global, kIstSigniert));
    return;
  }
  log(LogLevel::kStep, "Steuerfall Versandart: " + getHeader(*block).getVersandart());
  global.setStringVariable(kIstSigniert, signiert ? "ja" : "nein");
  log(LogLevel::kStep, signiert ? "Ausdruck gilt als signiert" : "Ausdruck gilt als nicht signiert");
}

void BaseFixation2::exportTestmerker(const DataSetServiceZoltDataImpl& service, SimplyTypedMap& output) {
  const ITransferHeader& header = getHeader(*service.getPrintDaten());
  const std::string testmerker = header.getTestmerker();
  output.setStringVariable("datensatz.testmerker", testmerker);
  log(LogLevel::kStep, "Testmerker: " + testmerker);
  log(LogLevel::kStep, "Hersteller: " + header.getHerstellerId());

  const bool testfall = !testmerker.empty() && testmerker != "0" && testmerker != "000000000";
  log(LogLevel::kStep, testfall ? "Steuerfall ist ein Testfall" : "Steuerfall ist kein Testfall");
  output.setStringVariable("export.steuerfall.istTestfall", testfall ? "ja" : "nein");
}

void BaseFixation2::exportOperatingMode(FormatState& state, FormatStateVariables& global) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) {
    giveUp("DataSetService nicht vorhanden - exportOperatingMode wird abgebrochen", __LINE__);
  }
  if (global.hasVariable(kBetriebsmodus)) return;

  std::string modus;
  if (!global.getStringVariable("zolt.betriebsmodus", modus)) {
    log(LogLevel::kWarning,
        "Betriebsmodus per Variable zolt.betriebsmodus NICHT angegeben - Annahme: Client - Betrieb");
    global.setStringVariable(kBetriebsmodus, "client");
    onClientBetrieb(global);
    return;
  }
  const std::int32_t nummer = zolt::util::toIntOrDefault(modus, 0);
  const std::string name = nummer == 1 ? "server" : nummer == 2 ? "client" : "unbekannt";
  global.setStringVariable(kBetriebsmodus, name);
  if (nummer == 1) {
    onServerBetrieb(global);
  } else if (nummer == 2) {
    onClientBetrieb(global);
  } else {
    logError("Unbekannter Betriebsmodus von zoltprint: " + zolt::util::formatInt(nummer));
  }
  log(LogLevel::kStep, "ZoltPrint Betriebsmodus: " + name);
}

void BaseFixation2::exportVersion(const IPrintDaten& block, const FormatStateVariables& global,
                                  const SimplyTypedMap&, SimplyTypedMap& output) {
  const std::string fusstext = block.getDeliveryParameters().getFusstext();
  if (!fusstext.empty()) output.setStringVariable("export.meta.fusstext", fusstext);
  output.setStringVariable("export.meta.programmversion",
                           "gedruckt mit Zolt-Print " +
                               formatVersion(getText(global, "zolt.print.zoltPrintVersion")) + "/" +
                               stripCheckPrefix(getText(global, "zolt.print.PluginName")) + " " +
                               formatVersion(getText(global, "zolt.print.PluginVersion")));
}

std::string BaseFixation2::formatVersion(const std::string& version) {
  const std::string parts = zolt::util::textBeforeLast(version, ",");
  return zolt::util::removeAll(zolt::util::replaceAllText(parts, ",", "."), " ");
}

std::string BaseFixation2::stripCheckPrefix(const std::string& plugin) {
  return plugin.starts_with("check") ? plugin.substr(5) : plugin;
}

void BaseFixation2::exportHashcode(const std::string& hashcode, SimplyTypedMap& output) {
  if (!hashcode.empty()) output.setStringVariable("export.hashcode", hashcode);
}

void BaseFixation2::exportUebermittlungszeitpunkt(const IPrintDaten* block, SimplyTypedMap& output) {
  if (!block) {
    logError("Steuerfall ist nicht gesetzt!");
    return;
  }
  const std::string zeitpunkt = getHeader(*block).getUebermittlungszeitpunkt();
  if (zeitpunkt.empty()) {
    log(LogLevel::kStep, "Uebermittlungszeitpunkt nicht gesetzt!");
    return;
  }
  zolt::util::ZoltDate date;
  if (!zolt::util::ZoltDate::parseTimestamp(zeitpunkt, date)) {
    log(LogLevel::kWarning, "Uebermittlungszeitpunkt nicht lesbar: '" + zeitpunkt + "'");
    return;
  }
  output.setStringVariable("export.meta.datenuebermittlung.datum", date.format("%d.%m.%Y"));
  output.setStringVariable("export.meta.datenuebermittlung.zeit", date.format("%H:%M:%S"));
}

void BaseFixation2::exportDruckmodus(std::int32_t druckmodus, SimplyTypedMap& output) {
  struct Modus {
    const char* name;
    const char* hinweis;
  };
  constexpr Modus kModi[] = {{"UNKNOWN", "Unbekannter Druckmodus"},
                             {"PREVIEW", "*** Vorschau ***"},
                             {"LIVE", " "},
                             {"DEBUG", "*** Debugversion ***"}};
  constexpr Modus kUngueltig = {"UNGUELTIG", "Ungueltiger Druckmodus"};

  const bool gueltig = druckmodus >= 0 && druckmodus < std::ssize(kModi);
  const Modus& modus = gueltig ? kModi[druckmodus] : kUngueltig;
  output.setStringVariable("export.druckmodus", modus.name);
  output.setStringVariable("export.druckmodus.hinweis", modus.hinweis);
  if (!gueltig || druckmodus == 0) logError(modus.hinweis);
}

void BaseFixation2::exportDateiname(const plugin2::iface::IDeliveryParameters& parameters,
                                    const std::string& prefix, const std::string& suffix,
                                    SimplyTypedMap& output) {
  output.setStringVariable("zoltprint.output.filename",
                           prefix + parameters.getTransferHeaderConst()->getDatenArt() + suffix +
                               (parameters.isPreview() ? "_Preview" : "") + ".pdf");
}

}  // namespace zolt::print2::businesslogic
