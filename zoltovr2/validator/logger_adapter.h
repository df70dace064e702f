// The lines of the rules runtime on their way to the host's log.
#pragma once

#include <string>

#include "host/zoltapi/host_handle.h"
#include "rules/base/data_interfaces.h"
#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {

// Marks each line with "OVR  ". Cheap enough to make one for each block.
class OvrLoggerAdapter : public ostralrules_54_0::ILogger {
 public:
  // Asks the host once whether the runtime shall trace every rule.
  explicit OvrLoggerAdapter(const plugin2::iface::IHostHandle* host);

  void info(const std::string& text) override { write(LogLevel::kStep, text); }
  void debug(const std::string& text) override { write(LogLevel::kStep, text); }
  void trace(const std::string& text) override { write(LogLevel::kTrace, text); }
  void warn(const std::string& text) override { write(LogLevel::kWarning, text); }
  void error(const std::string& text) override { write(LogLevel::kError, text); }
  void fatal(const std::string& text) override { write(LogLevel::kError, text); }
  bool isDebugEnabled() const override { return tracing_; }
  bool isInfoEnabled() const override { return true; }
  bool isTraceEnabled() const override { return isDebugEnabled(); }
  bool isErrorEnabled() const override { return true; }
  bool isFatalEnabled() const override { return true; }
  bool isWarnEnabled() const override { return true; }

 private:
  static void write(LogLevel level, const std::string& text) { log(level, "OVR  " + text); }

  bool tracing_ = false;
};

}  // namespace zolt::ovr2
