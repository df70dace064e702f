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

}  // namespace

bool Basic_Bedingung::getVariables(const FormatState& state, variable_scope_t scope,
                                   BaseIntrusivePtr<FormatStateVariables>& variables) {
  if (state.getVariables(scope, variables)) return true;
  ovr2::logError("Kann auf den Variablenspeciher mit Gueltigkeitsbereich " +
                 std::to_string(static_cast<int>(scope)) + " nicht zugreifen - Bedingung wird ignoriert!");
  return false;
}

bool Bedingung_nichtFuerFABestimmt::evaluate(FormatState& state) {
  BaseIntrusivePtr<FormatStateVariables> global;
  if (!getVariables(state, variable_scope_t::kGlobal, global)) {
    throw PrintException(
        "Keine globalen Variablen gefunden - Bedingung nicht fuer FA bestimmt wird abgebrochen.",
        "zoltovr2/print/expressions/Bedingung_nichtFuerFABestimmt", __LINE__);
  }
  return getBetriebsmodus(*global) == "client" && !isFzd(*global) && isLivePrint(*global) &&
         getText(*global, "export.steuerfall.istSigniert") == "ja";
}

bool Bedingung_istVorschau::evaluate(FormatState& state) {
  BaseIntrusivePtr<FormatStateVariables> global;
  if (!getVariables(state, variable_scope_t::kGlobal, global)) {
    throw PrintException("Keine globalen Variablen gefunden - Bedingung ist Voraschau wird abgebrochen.",
                         "zoltovr2/print/expressions/Bedingung_istVorschau", __LINE__);
  }
  const std::string betriebsmodus = getBetriebsmodus(*global);
  return (betriebsmodus == "client" || betriebsmodus == "unbekannt") && !isFzd(*global) &&
         !isLivePrint(*global);
}

}  // namespace zolt::print2
