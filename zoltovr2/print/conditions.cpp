#include "zoltovr2/print/conditions.h"

#include <cstdint>
#include <string>

#include "host/zoltapi/print/names.h"
#include "host/zoltapi/print/print_exception.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2 {

namespace {

bool isLivePrint(const FormatStateVariables& global) {
  constexpr std::int32_t kLive = 2;
  std::int32_t druckmodus = 0;
  global.getIntVariable(getZOLTPRINT2_CONTEXT_PRINT_MODE(), druckmodus);
  return druckmodus == kLive;
}

std::string getBetriebsmodus(const FormatStateVariables& global) {
  return getText(global, "export.zoltprint.betriebsmodus");
}

// Documents of this type never carry a notice.
bool isFzd(const FormatStateVariables& global) { return getText(global, "export.dokument.typ") == "FZD"; }

BaseIntrusivePtr<FormatStateVariables> getGlobalVariables(const FormatState& state,
                                                          const std::string& bedingung,
                                                          const std::string& quelle) {
  if (auto global = findVariables(state, variable_scope_t::kGlobal)) return global;
  ovr2::logError(
      "Kann auf den Variablenspeciher mit Gueltigkeitsbereich 1 nicht zugreifen - Bedingung wird ignoriert!");
  throw PrintException("Keine globalen Variablen gefunden - Bedingung " + bedingung + " wird abgebrochen.",
                       "zoltovr2/print/expressions/" + quelle, __LINE__);
}

}  // namespace

bool Bedingung_nichtFuerFABestimmt::evaluate(FormatState& state) {
  const auto global = getGlobalVariables(state, "nicht fuer FA bestimmt", "Bedingung_nichtFuerFABestimmt");
  return getBetriebsmodus(*global) == "client" && !isFzd(*global) && isLivePrint(*global) &&
         getText(*global, "export.steuerfall.istSigniert") == "ja";
}

bool Bedingung_istVorschau::evaluate(FormatState& state) {
  const auto global = getGlobalVariables(state, "ist Voraschau", "Bedingung_istVorschau");
  const std::string betriebsmodus = getBetriebsmodus(*global);
  return (betriebsmodus == "client" || betriebsmodus == "unbekannt") && !isFzd(*global) &&
         !isLivePrint(*global);
}

}  // namespace zolt::print2
