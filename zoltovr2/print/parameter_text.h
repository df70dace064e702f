// Reading what a print template gives a class, or what the class exported.
#pragma once

#include <string>

#include "host/zoltapi/print/variables.h"

namespace zolt::print2 {

// Empty when there is no such text.
inline std::string getText(const SimplyTypedMap& parameters, const std::string& name) {
  std::string text;
  parameters.getStringVariable(name, text);
  return text;
}

}  // namespace zolt::print2
