/*
 * Puts messages, log lines, progress and caught exceptions on one stream, each message on a line
 * of its own behind the current subject. A progress line stays without a line end, so
 * isProgressVisible_ remembers that it must be wiped before anything else is written. Log lines
 * and exceptions both pass through write() and so get the same treatment.
 */
#include "host/program/messages.h"

#include <algorithm>
#include <new>
#include <xercesc/util/OutOfMemoryException.hpp>

#include "host/zoltapi/log_output.h"
#include "util/text.h"

namespace zolt::program {

using namespace std::chrono_literals;
using plugin2::iface::LogLevel;
using plugin2::iface::ProgressPhase;

namespace {

constexpr const char* kClearLine = "\r\033[K";
constexpr const char* kNoMemory = "Der Arbeitsspeicher reicht nicht aus.";

}  // namespace

Messages::Messages(std::ostream& out, bool isTerminal) : out_(out), isTerminal_(isTerminal) {}

// The plug-in may still log when the process ends.
Messages::~Messages() { host::Logger::instance().setSink(LogLevel::kError, nullptr); }

// The progress line goes first, because it names the old subject; the next delivery also gets its
// own second of delay.
void Messages::setSubject(const std::string& subject) {
  endProgress();
  subject_ = subject;
}

void Messages::write(const std::string& text) {
  if (isProgressVisible_) out_ << kClearLine;
  isProgressVisible_ = false;
  // At once: other processes may write into the same log.
  out_ << util::onOneLine(subject_ + ": " + text) + '\n' << std::flush;
}

void Messages::followLog(LogLevel minimum) {
  // The sink keeps a bare `this`, so the object must stay where it is until the destructor has
  // taken the sink out.
  host::Logger::instance().setSink(minimum, [this](LogLevel level, const std::string& line) {
    write(level == LogLevel::kError ? line : "[" + std::to_string(static_cast<int>(level)) + "] " + line);
  });
}

void Messages::showProgress(ProgressPhase phase, std::uint32_t current, std::uint32_t total) {
  if (!isTerminal_) return;
  const auto now = Clock::now();
  // The first report only starts the clock. With reports at 0, 0.5, 1.2 and 1.25 seconds, just the
  // third is shown, and the next can be from 1.3 on.
  if (!nextProgress_) nextProgress_ = now + 1s;
  if (now < *nextProgress_) return;
  nextProgress_ = now + 100ms;
  const char* const work = phase == ProgressPhase::kReading    ? "gelesen"
                           : phase == ProgressPhase::kPrinting ? "gedruckt"
                                                               : "geprüft";
  // `current` counts from zero: 0 of 3 reads "1 von 3", and the minimum keeps a final 3 of 3 from
  // reading "4 von 3".
  out_ << kClearLine << util::onOneLine(subject_) << ": Nutzdatenblock " << std::min(current + 1, total)
       << " von " << total << " wird " << work << std::flush;
  isProgressVisible_ = true;
}

void Messages::endProgress() {
  if (isProgressVisible_) out_ << kClearLine << std::flush;
  isProgressVisible_ = false;
  nextProgress_.reset();
}

// Rethrows the active exception to sort it by type; without one, `throw` would end the process.
// Refusal must stand before std::exception, its base, or its code would be lost. The Xerces
// exception has no standard base and needs a clause of its own.
std::int32_t Messages::writeException() {
  try {
    throw;
  } catch (const Refusal& refusal) {
    write(refusal.what());
    return refusal.code();
  } catch (const std::bad_alloc&) {
    write(kNoMemory);
    return util::ZOLT_GLOBAL_NICHT_GENUEGEND_ARBEITSSPEICHER;
  } catch (const xercesc::OutOfMemoryException&) {
    write(kNoMemory);
    return util::ZOLT_GLOBAL_NICHT_GENUEGEND_ARBEITSSPEICHER;
  } catch (const std::exception& error) {
    write(std::string("Unerwarteter Fehler: ") + error.what());
  } catch (...) {
    write("Unerwarteter Fehler ohne Beschreibung.");
  }
  return util::ZOLT_GLOBAL_UNKNOWN;
}

int Messages::guard(const std::function<int()>& work) {
  try {
    return work();
  } catch (...) {
    // The result code is dropped here: callers of guard() get an exit status, not a code of the
    // host library.
    writeException();
    return kRefused;
  }
}

}  // namespace zolt::program
