/*
 * Puts together the trace lines about rules and run times and passes them to the caller's logger.
 * For a time, startTimer() comes first and its result goes to logElapsed() or
 * logElapsedWithCount().
 */
#include "rules/base/validation_logger.h"

namespace ostralrules_54_0 {

void ValidationLogger::logRuleNotEvaluated(const std::string& regel, const std::string& grund) const {
  if (isTraceEnabled()) debug("Regel <" + regel + "> wird nicht ausgewertet. " + grund);
}

void ValidationLogger::logRuleFires(const std::string& regel, const IIdentifier& identifier,
                                    const IDaten& daten) const {
  // The trace switch guards this line, though it goes out through debug(). The field path, too, is
  // only asked for when tracing is on.
  if (isTraceEnabled()) {
    debug("Regel '" + regel + "' feuert fuer '" + daten.getFeldPfad(identifier) + "'");
  }
}

void ValidationLogger::logRuleChecked(const std::string& regel) const {
  if (isTraceEnabled()) trace("Regel '" + regel + "' wird geprueft.");
}

ValidationLogger::TimePoint ValidationLogger::startTimer() const {
  // Without tracing the empty time is a mere placeholder: logElapsedWithCount() returns before it
  // looks at it.
  return isTraceEnabled() ? std::chrono::steady_clock::now() : TimePoint();
}

void ValidationLogger::logElapsed(const std::string& text, TimePoint start) const {
  logElapsedWithCount(text, 1, start);
}

void ValidationLogger::logElapsedWithCount(const std::string& text, std::int32_t count,
                                           TimePoint start) const {
  if (!isTraceEnabled()) return;
  const auto elapsed =
      std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - start);
  // A count of 3 gives "text(3): 120 microsec".
  const std::string suffix = count == 1 ? "" : "(" + std::to_string(count) + ")";
  trace(text + suffix + ": " + std::to_string(elapsed.count()) + " microsec");
}

}  // namespace ostralrules_54_0
