// The plug-in's one way to the host's log.
#pragma once

#include "host/zoltapi/logger.h"

namespace zolt::ovr2 {

using plugin2::iface::LogLevel;

// For any thread, at any time. When the host offers no logger, lines are dropped.
plugin2::iface::IHostLogger& getLogger();

}  // namespace zolt::ovr2
