/*
 * Keeps one set of variables per scope and hands it out by shared pointer, so what one holder
 * sets, the others see. getVariables() never opens a scope; provideVariables() does.
 */
#include "host/zoltapi/print/format_state.h"

namespace zolt::print2 {

util::AbstractService::~AbstractService() = default;

bool FormatState::getVariables(variable_scope_t scope,
                               BaseIntrusivePtr<FormatStateVariables>& variables) const {
  const auto found = variables_.find(scope);
  if (found == variables_.end()) return false;
  variables = found->second;
  return true;
}

BaseIntrusivePtr<FormatStateVariables> FormatState::provideVariables(variable_scope_t scope) {
  // This is a reference into the map, so the assignment below also stores the new set for later
  // calls.
  auto& variables = variables_[scope];
  if (!variables) variables = new FormatStateVariables(static_cast<std::int32_t>(scope));
  return variables;
}

}  // namespace zolt::print2
