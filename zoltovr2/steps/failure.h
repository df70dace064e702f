// How a step gives up.
#pragma once

#include <cstdint>
#include <string>

#include "util/return_codes.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {

// Tells the log why, and answers the code.
inline std::int32_t fail(util::ReturnCode code, const std::string& line) {
  logError(line);
  return code;
}

}  // namespace zolt::ovr2
