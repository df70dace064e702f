// The host's side of the log: where the lines go.
#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <string>

#include "host/zoltapi/logger.h"

namespace zolt::host {

// The one log of the process, for the host and its plug-ins. Without a sink, lines are dropped.
class ZOLT_API Logger final : public plugin2::iface::IHostLogger {
 public:
  // Called for one line at a time, whatever thread it comes from. Must not log itself.
  using Sink = std::function<void(plugin2::iface::LogLevel, const std::string& line)>;

  static Logger& instance();

  // From now on, lines of `minimum` and above go to `sink`; an empty one stops the log.
  void setSink(plugin2::iface::LogLevel minimum, Sink sink);

  void log(plugin2::iface::LogLevel level, const std::string& line) override;
  bool isEnabled(plugin2::iface::LogLevel level) const override;

 private:
  Logger();

  std::mutex mutex_;  // guards sink_ and its calls
  Sink sink_;
  std::atomic<int> minimum_;
};

}  // namespace zolt::host
