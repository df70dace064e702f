// A condition by which a print template chooses between alternatives.
#pragma once

#include <map>
#include <string>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/format_state.h"

namespace zolt::print2::formatting::finder {

class ZOLT_API FormatConditionalAssignmentPredicate : public BaseObject {
 public:
  using Parameters = std::map<std::string, std::string>;

  ~FormatConditionalAssignmentPredicate() override;
  virtual bool evaluate(FormatState& state) = 0;
  // Parameters that the template gives the condition; an unknown one is empty.
  virtual std::string getParameter(const std::string& name) const;
  virtual void setParameters(Parameters parameters);

 private:
  Parameters parameters_;
};

}  // namespace zolt::print2::formatting::finder
