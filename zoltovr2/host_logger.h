// The plug-in's one way to the host's log.
#pragma once

#include <string>

#include "host/zoltapi/logger.h"

namespace zolt::ovr2 {

using plugin2::iface::LogLevel;

// For any thread, at any time. When the host offers no logger, lines are dropped. Deliveries can't forge
// lines: what would end one becomes a blank.
void log(LogLevel level, const std::string& line);
inline void logError(const std::string& line) { log(LogLevel::kError, line); }

// For lines that are costly to build.
bool isLogged(LogLevel level);

}  // namespace zolt::ovr2
