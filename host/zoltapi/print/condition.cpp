/*
 * Holds the parameters of a condition by name; setParameters() replaces the whole map instead of
 * merging, and getParameter() gives the same empty text for an unknown name as for an empty
 * parameter.
 */
#include "host/zoltapi/print/condition.h"

#include <utility>

namespace zolt::print2::formatting::finder {

FormatConditionalAssignmentPredicate::~FormatConditionalAssignmentPredicate() = default;

std::string FormatConditionalAssignmentPredicate::getParameter(const std::string& name) const {
  const auto found = parameters_.find(name);
  return found == parameters_.end() ? std::string() : found->second;
}

void FormatConditionalAssignmentPredicate::setParameters(Parameters parameters) {
  parameters_ = std::move(parameters);
}

}  // namespace zolt::print2::formatting::finder
