/*
 * Wraps the engine's lookups so that a missing scope, text or service comes back as null or empty
 * text, which the print classes can test before they go on.
 */
#include "zoltovr2/print/state_access.h"

#include "zoltovr2/host_logger.h"

namespace zolt::print2 {

BaseIntrusivePtr<FormatStateVariables> findVariables(const FormatState& state, variable_scope_t scope) {
  BaseIntrusivePtr<FormatStateVariables> variables;
  state.getVariables(scope, variables);
  return variables;
}

BaseIntrusivePtr<FormatStateVariables> findLocalVariables(const FormatState& state) {
  auto variables = findVariables(state, variable_scope_t::kLocal);
  if (!variables) {
    ovr2::logError("Kein lokaler Gueltigkeitsbereich fuer Variablen verfuegbar - Abbruch");
  }
  return variables;
}

std::string getText(const FormatState& state, variable_scope_t scope, const std::string& name) {
  const auto variables = findVariables(state, scope);
  // A missing scope and a missing text give the same empty answer.
  return variables ? getText(*variables, name) : std::string();
}

BaseIntrusivePtr<DataSetServiceZoltDataImpl> findDataSetService(const FormatState& state) {
  const auto found = state.getServices().find(DataSetServiceZoltDataImpl::getDataSetServiceName());
  if (found == state.getServices().end()) return nullptr;
  // Also null when the service registered under this name is of another type.
  return boost::dynamic_pointer_cast<DataSetServiceZoltDataImpl>(found->second);
}

}  // namespace zolt::print2
