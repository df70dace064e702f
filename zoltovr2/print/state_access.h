// What the print classes look up in the engine's FormatState and in its variables.
#pragma once

#include <string>

#include "host/zoltapi/print/data_set_service.h"
#include "host/zoltapi/print/format_state.h"

namespace zolt::print2 {

// Null when the scope has no variables at this point of the layout.
BaseIntrusivePtr<FormatStateVariables> findVariables(const FormatState& state, variable_scope_t scope);
// The same for the local ones; their absence is logged.
BaseIntrusivePtr<FormatStateVariables> findLocalVariables(const FormatState& state);

// Empty when there is no such text.
template <class Variables>
std::string getText(const Variables& variables, const std::string& name) {
  std::string text;
  variables.getStringVariable(name, text);
  return text;
}
std::string getText(const FormatState& state, variable_scope_t scope, const std::string& name);

// The way to the block that is printed; null without one.
BaseIntrusivePtr<DataSetServiceZoltDataImpl> findDataSetService(const FormatState& state);

}  // namespace zolt::print2
