/*
 * Passes log lines to one sink for the whole process. log() compares the level with an atomic
 * minimum before it locks, so dropped lines cost little; the mutex then keeps setSink() from
 * swapping the sink during a call.
 */
#include "host/zoltapi/log_output.h"

#include <limits>
#include <utility>

namespace zolt::host {

using plugin2::iface::LogLevel;

namespace {

// Above every LogLevel, so isEnabled() answers false for all of them.
constexpr int kSilent = std::numeric_limits<int>::max();

}  // namespace

Logger::Logger() : minimum_(kSilent) {}

Logger& Logger::instance() {
  static Logger logger;
  return logger;
}

void Logger::setSink(LogLevel minimum, Sink sink) {
  const std::lock_guard lock(mutex_);
  // Must come before the move, after which `sink` can't be tested reliably.
  minimum_ = sink ? static_cast<int>(minimum) : kSilent;
  sink_ = std::move(sink);
}

void Logger::log(LogLevel level, const std::string& line) {
  if (!isEnabled(level)) return;
  const std::lock_guard lock(mutex_);
  // setSink() may have emptied the sink between the check above and the lock.
  if (sink_) sink_(level, line);
}

bool Logger::isEnabled(LogLevel level) const { return static_cast<int>(level) >= minimum_; }

}  // namespace zolt::host
