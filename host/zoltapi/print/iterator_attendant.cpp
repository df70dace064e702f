/*
 * Stores the name, id and variables that a template gives to a component.
 */
#include "host/zoltapi/print/iterator_attendant.h"

#include <utility>

namespace zolt::print2 {

XMLConfigComponent::~XMLConfigComponent() = default;

std::string XMLConfigComponent::getName() const { return name_; }

std::uint32_t XMLConfigComponent::getId() const { return id_; }

void XMLConfigComponent::setName(const std::string& name) { name_ = name; }

void XMLConfigComponent::setVariables(BaseIntrusivePtr<SimplyTypedMap> variables) {
  variables_ = std::move(variables);
}

BaseIntrusivePtr<SimplyTypedMap> XMLConfigComponent::getVariables() {
  // Covers both a component that never got variables and one that was given null. The new map is
  // kept, so variables set through the returned pointer are still there at the next call.
  if (!variables_) variables_ = new SimplyTypedMap;
  return variables_;
}

void XMLConfigComponent::setId(std::uint32_t id) { id_ = id; }

IteratorAttendant::~IteratorAttendant() = default;

}  // namespace zolt::print2
