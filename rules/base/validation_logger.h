// The trace of one validation run: rules examined and fired, and times in microseconds.
//
// Texts are built only after the logger was asked, so a run without trace pays for none of them.
#pragma once

#include <chrono>
#include <cstdint>
#include <string>

#include "rules/base/data_interfaces.h"

namespace ostralrules_54_0 {

// Refers to the caller's logger, which must outlive it; copies refer to the same one.
class ValidationLogger {
 public:
  using TimePoint = std::chrono::steady_clock::time_point;

  explicit ValidationLogger(ILogger& logger) : logger_(&logger) {}

  void logRuleNotEvaluated(const std::string& regel, const std::string& grund) const;
  void logRuleFires(const std::string& regel, const IIdentifier& identifier, const IDaten& daten) const;
  void logRuleChecked(const std::string& regel) const;

  void debug(const std::string& text) const { logger_->debug(text); }
  void trace(const std::string& text) const { logger_->trace(text); }
  void info(const std::string& text) const { logger_->info(text); }
  void error(const std::string& text) const { logger_->error(text); }
  void fatal(const std::string& text) const { logger_->fatal(text); }
  void warn(const std::string& text) const { logger_->warn(text); }
  bool isDebugEnabled() const { return logger_->isDebugEnabled(); }
  bool isTraceEnabled() const { return logger_->isTraceEnabled(); }
  bool isInfoEnabled() const { return logger_->isInfoEnabled(); }
  bool isErrorEnabled() const { return logger_->isErrorEnabled(); }
  bool isFatalEnabled() const { return logger_->isFatalEnabled(); }
  bool isWarnEnabled() const { return logger_->isWarnEnabled(); }

  // Reads the clock only when tracing is on; the matching logElapsed writes nothing otherwise.
  TimePoint startTimer() const;
  void logElapsed(const std::string& text, TimePoint start) const;
  // The count stands behind the text in parentheses unless it is 1.
  void logElapsedWithCount(const std::string& text, std::int32_t count, TimePoint start) const;

  ILogger& getLogger() const { return *logger_; }

 private:
  ILogger* logger_;
};

}  // namespace ostralrules_54_0
