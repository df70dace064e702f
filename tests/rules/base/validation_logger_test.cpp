/*
 * Checks the wording and level of the lines that ValidationLogger writes, and that it writes none
 * when tracing is off. logEverything sends the same calls through a logger built on a recording
 * target, and the tests compare the recorded lines as a whole, so both wording and order count.
 */
#include "rules/base/validation_logger.h"

#include <gtest/gtest.h>

#include <vector>

namespace ostralrules_54_0 {
namespace {

// Keeps "level text" of every line; only its trace switch can be set.
class RecordingLogger final : public ILogger {
 public:
  // The other level switches answer true, so a missing line can be put down to the trace switch
  // alone.
  explicit RecordingLogger(bool isTracing) : isTracing_(isTracing) {}

  void info(const std::string& text) override { lines.push_back("info " + text); }
  void debug(const std::string& text) override { lines.push_back("debug " + text); }
  void trace(const std::string& text) override { lines.push_back("trace " + text); }
  void warn(const std::string& text) override { lines.push_back("warn " + text); }
  void error(const std::string& text) override { lines.push_back("error " + text); }
  void fatal(const std::string& text) override { lines.push_back("fatal " + text); }
  bool isDebugEnabled() const override { return true; }
  bool isInfoEnabled() const override { return true; }
  bool isTraceEnabled() const override { return isTracing_; }
  bool isErrorEnabled() const override { return true; }
  bool isFatalEnabled() const override { return true; }
  bool isWarnEnabled() const override { return true; }

  std::vector<std::string> lines;

 private:
  bool isTracing_;
};

// Returns the plain name as the field path, so the expected line can hold '/A/Feld' unchanged. The
// other two methods return empty results.
class NamedFields final : public IDaten {
 public:
  std::string getWert(const IIdentifier&) const override { return {}; }
  std::string getFeldPfad(const IIdentifier& identifier) const override { return identifier.getName(); }
  std::unique_ptr<IDatenIterator> createIterator() const override { return nullptr; }
};

// The order of these calls is the order of the expected lines; a call added here needs its line in
// the list below.
void logEverything(const ValidationLogger& logger) {
  logger.logRuleChecked("/A/r1");
  logger.logRuleFires("/A/r1", RtExternalIdentifier("/A/Feld", {1}, index::kNoContext), NamedFields());
  logger.logRuleNotEvaluated("/A/<r2>", "Grund.");
  const auto start = logger.startTimer();
  logger.logElapsed("Lauf ", start);
  logger.logElapsedWithCount("Regel", 1, start);
  // The two counts differ in the output: 1 is left out, while 0 appears as "Regel(0)".
  logger.logElapsedWithCount("Regel", 0, start);
}

TEST(ValidationLogger, TracesRulesAndTimes) {
  RecordingLogger target(true);
  logEverything(ValidationLogger(target));
  // Measured times differ from run to run, so the digits behind the last ": " become "N" before
  // the comparison.
  for (std::string& line : target.lines) {
    // For a line without ": " this wraps round to 1, which does no harm because the value is used
    // for timing lines alone.
    const auto time = line.rfind(": ") + 2;
    if (line.ends_with(" microsec"))
      line.replace(time, line.find_first_not_of("0123456789", time) - time, "N");
  }
  const std::vector<std::string> expected = {"trace Regel '/A/r1' wird geprueft.",
                                             "debug Regel '/A/r1' feuert fuer '/A/Feld'",
                                             "debug Regel </A/<r2>> wird nicht ausgewertet. Grund.",
                                             "trace Lauf : N microsec",
                                             "trace Regel: N microsec",
                                             "trace Regel(0): N microsec"};
  EXPECT_EQ(target.lines, expected);
}

TEST(ValidationLogger, IsSilentWithoutTrace) {
  RecordingLogger target(false);
  const ValidationLogger logger(target);
  // Debug is still enabled in the target, yet the debug lines must vanish too: tracing decides for
  // both levels.
  logEverything(logger);
  EXPECT_TRUE(target.lines.empty());
  // Without tracing the timer returns the default time point, and the elapsed-time calls above
  // accept it and stay silent.
  EXPECT_EQ(logger.startTimer(), ValidationLogger::TimePoint());
}

}  // namespace
}  // namespace ostralrules_54_0
