/*
 * Gives the classes of a plug-in a short way from the FormatState to a field's value: find the
 * data service by its name, ask it for the field, and store the result in the output map.
 */
#include "host/zoltapi/print/fixation.h"

#include "host/zoltapi/log_output.h"

namespace zolt::print2 {

FormatFixationExternalClass::~FormatFixationExternalClass() = default;

bool FormatFixationExternalClass::exportDataField(FormatState& state, const std::string& feldId,
                                                  SimplyTypedMap& output, const std::string& name,
                                                  bool optional, const std::string& prefix) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  BaseIntrusivePtr<DataField> field;
  // A missing service and a field without a value end the same way: `output` stays as it was, the
  // error is logged unless the field is optional, and the result is false. On success the prefix
  // is joined without a space, so "Nr." and "17" give "Nr.17".
  if (getDataSetService(state, service) && service->getDataField(feldId, field)) {
    output.setStringVariable(name, prefix + field->getValue());
    return true;
  }
  if (!optional) {
    host::Logger::instance().log(plugin2::iface::LogLevel::kError,
                                 "Das Feld \"" + feldId + "\" hat keinen Wert für \"" + name + "\"");
  }
  return false;
}

bool FormatFixationExternalClass::getDataSetService(
    const FormatState& state, BaseIntrusivePtr<DataSetServiceZoltDataImpl>& service) const {
  const auto found = state.getServices().find(DataSetServiceZoltDataImpl::getDataSetServiceName());
  if (found == state.getServices().end()) return false;
  // The map knows services only by their base class. A null entry or a service of another class
  // under this name makes the cast yield null, and so counts as no service.
  auto* const own = dynamic_cast<DataSetServiceZoltDataImpl*>(found->second.get());
  if (own) service = own;
  return own != nullptr;
}

bool FormatFixationExternalClass::getVariables(const FormatState& state, variable_scope_t scope,
                                               BaseIntrusivePtr<FormatStateVariables>& variables) const {
  return state.getVariables(scope, variables);
}

}  // namespace zolt::print2
