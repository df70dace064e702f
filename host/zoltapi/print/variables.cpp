/*
 * Implements three stores of named variables whose getters share the read() helpers. These write
 * to the caller's variable only on success, so a default set beforehand survives a failed read.
 * FormatStateVariables remembers the type of each value, while SimplyTypedMap and FormatContext
 * hold text only.
 */
#include "host/zoltapi/print/variables.h"

namespace zolt::print2 {

namespace {

// False, and `value` unchanged, unless there is a variable of this name and type.
template <class T>
bool read(const std::map<std::string, std::variant<std::string, std::int32_t, std::uint32_t>>& variables,
          const std::string& name, T& value) {
  const auto found = variables.find(name);
  // The type must match exactly and nothing is converted: a variable set as std::int32_t 7 is
  // found neither as std::uint32_t nor as a string.
  const T* const own = found == variables.end() ? nullptr : std::get_if<T>(&found->second);
  if (own) value = *own;
  return own != nullptr;
}

// Overload for the stores that hold text only, where finding the name is enough.
bool read(const std::map<std::string, std::string>& variables, const std::string& name, std::string& value) {
  const auto found = variables.find(name);
  if (found == variables.end()) return false;
  value = found->second;
  return true;
}

}  // namespace

// FormatState passes the number of the scope as the id when it opens one.
FormatStateVariables::FormatStateVariables(std::int32_t contextId) : contextId_(contextId) {}

FormatStateVariables::~FormatStateVariables() = default;

// Looks at the name alone, so it can be true while a getter of another type still returns false.
bool FormatStateVariables::hasVariable(const std::string& name) const { return variables_.contains(name); }

bool FormatStateVariables::getStringVariable(const std::string& name, std::string& value) const {
  return read(variables_, name, value);
}

bool FormatStateVariables::getIntVariable(const std::string& name, std::int32_t& value) const {
  return read(variables_, name, value);
}

bool FormatStateVariables::getUnsignedVariable(const std::string& name, std::uint32_t& value) const {
  return read(variables_, name, value);
}

// Setting replaces both value and type: after setIntVariable("x", 1) and then
// setStringVariable("x", "a"), getIntVariable("x") fails.
void FormatStateVariables::setStringVariable(const std::string& name, const std::string& value) {
  variables_[name] = value;
}

void FormatStateVariables::setIntVariable(const std::string& name, std::int32_t value) {
  variables_[name] = value;
}

void FormatStateVariables::setUnsignedVariable(const std::string& name, std::uint32_t value) {
  variables_[name] = value;
}

std::int32_t FormatStateVariables::getContextId() const { return contextId_; }

SimplyTypedMap::~SimplyTypedMap() = default;

bool SimplyTypedMap::getStringVariable(const std::string& name, std::string& value) const {
  return read(variables_, name, value);
}

// A name already present is overwritten, so the last value set is the one read.
void SimplyTypedMap::setStringVariable(const std::string& name, const std::string& value) {
  variables_[name] = value;
}

FormatContext::~FormatContext() = default;

bool FormatContext::getStringVariable(const std::string& name, std::string& value) const {
  return read(variables_, name, value);
}

void FormatContext::setStringVariable(const std::string& name, const std::string& value) {
  variables_[name] = value;
}

}  // namespace zolt::print2
