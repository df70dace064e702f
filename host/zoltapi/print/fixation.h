// A class of a plug-in that fills template variables before a block is laid out.
#pragma once

#include <string>
#include <vector>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/data_set_service.h"
#include "host/zoltapi/print/format_state.h"

namespace zolt::print2 {

class ZOLT_API FormatFixationExternalClass : public BaseObject {
 public:
  ~FormatFixationExternalClass() override;

  // `input`: the parameters that the template gives the class; `output`: the variables that it fills.
  virtual void execute(FormatState& state, std::vector<std::string> parameters, SimplyTypedMap& input,
                       SimplyTypedMap& output) = 0;
  virtual void reservedOperation() {}
  // Exports a field's value, behind `prefix`, as the variable `name`. False when the field has no value,
  // which is logged as an error unless `optional`.
  virtual bool exportDataField(FormatState& state, const std::string& feldId, SimplyTypedMap& output,
                               const std::string& name, bool optional, const std::string& prefix);

 protected:
  // False, and the pointer unchanged, when the state has none.
  bool getDataSetService(const FormatState& state,
                         BaseIntrusivePtr<DataSetServiceZoltDataImpl>& service) const;
  bool getVariables(const FormatState& state, variable_scope_t scope,
                    BaseIntrusivePtr<FormatStateVariables>& variables) const;
};

}  // namespace zolt::print2
