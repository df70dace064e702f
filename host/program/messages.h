// What the program tells its user beside the results: messages of its own and the host's log.
#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <ostream>
#include <stdexcept>
#include <string>

#include "host/zoltapi/logger.h"
#include "host/zoltapi/progress.h"
#include "util/return_codes.h"

namespace zolt::program {

enum ExitStatus {
  kNoErrors = 0,  // hints are no errors
  kErrorsFound = 1,
  kRefused = 2,
  kWrongUsage = 64,
};

// Why something that the user asked for cannot be done, in one German sentence. Programs get a result code of
// the host library.
class Refusal : public std::runtime_error {
 public:
  explicit Refusal(const std::string& text, std::int32_t code = util::ZOLT_GLOBAL_UNKNOWN)
      : std::runtime_error(text), code_(code) {}
  std::int32_t code() const { return code_; }

 private:
  std::int32_t code_;
};

// Writes one line for each message, with what it speaks of in front. One object at a time follows the log.
class Messages {
 public:
  // Only a terminal gets to see progress.
  Messages(std::ostream& out, bool isTerminal);
  ~Messages();
  Messages(const Messages&) = delete;
  Messages& operator=(const Messages&) = delete;

  // What the next messages speak of: a file, or the program itself as in the beginning.
  void setSubject(const std::string& subject);

  void write(const std::string& text);

  // From now on, lines of the host's log become messages, if they are of this level or above. All but errors
  // carry their level.
  void followLog(plugin2::iface::LogLevel minimum);

  // Keeps one line up to date while a delivery takes more than a moment. Any message replaces it.
  void showProgress(plugin2::iface::ProgressPhase phase, std::uint32_t current, std::uint32_t total);
  void endProgress();

  // Within a catch clause: writes what went wrong and returns the result code for it.
  std::int32_t writeException();
  // Does the work and returns its exit status. Whatever it throws becomes a message and kRefused.
  int guard(const std::function<int()>& work);

 private:
  using Clock = std::chrono::steady_clock;

  std::ostream& out_;
  const bool isTerminal_;
  std::string subject_ = "zolt";
  std::optional<Clock::time_point> nextProgress_;  // none before the first report
  bool isProgressVisible_ = false;
};

}  // namespace zolt::program
