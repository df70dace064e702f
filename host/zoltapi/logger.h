// The host's log.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

enum class LogLevel : std::int32_t {
  kTrace = 0,     // what the rules runtime does
  kStep = 1,      // what a service does
  kProgress = 2,  // how far a delivery has come
  kWarning = 3,
  kError = 4,
};

// One for the whole process, never deleted by a plug-in, used by any number of threads at a time.
class ZOLT_API IHostLogger {
 public:
  virtual ~IHostLogger();
  // Lines below the wanted level are dropped, so callers need not ask first.
  virtual void log(LogLevel level, const std::string& line) = 0;
  // For lines that are costly to build.
  virtual bool isEnabled(LogLevel level) const = 0;
};

}  // namespace zolt::plugin2::iface
