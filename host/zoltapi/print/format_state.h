// Where the engine stands while it lays out a block: the variables in reach and the services for its classes.
#pragma once

#include <map>
#include <string>

#include "host/zoltapi/export.h"
#include "host/zoltapi/print/base_object.h"
#include "host/zoltapi/print/variables.h"

namespace zolt::print2 {

namespace util {

// A service that print classes find by its name in the FormatState.
class ZOLT_API AbstractService : public BaseObject {
 public:
  ~AbstractService() override;
};

}  // namespace util

class ZOLT_API FormatState {
 public:
  using Services = std::map<std::string, BaseIntrusivePtr<util::AbstractService>>;

  // False when the scope has no variables at this point of the layout.
  bool getVariables(variable_scope_t scope, BaseIntrusivePtr<FormatStateVariables>& variables) const;
  // The same, but opens the scope when it has none.
  BaseIntrusivePtr<FormatStateVariables> provideVariables(variable_scope_t scope);

  Services& getServices() { return services_; }
  const Services& getServices() const { return services_; }

 private:
  std::map<variable_scope_t, BaseIntrusivePtr<FormatStateVariables>> variables_;
  Services services_;
};

}  // namespace zolt::print2
