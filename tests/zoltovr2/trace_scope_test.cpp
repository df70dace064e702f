/*
 * Tests the marker pair that a scope writes to the log on entry and exit, both when an exception
 * leaves the function and when the log itself throws.
 */
#include "zoltovr2/trace_scope.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/zoltovr2/captured_log.h"

namespace zolt::ovr2 {
namespace {

TEST(TraceScope, MarksTheEndAlsoWhenTheFunctionIsLeftEarly) {
  const CapturedLog log;
  const auto readNutzdaten = [] {
    const TraceScope trace(LogLevel::kProgress, "zolt::ovr2::readNutzdaten");
    logError("Fehler");
    throw std::runtime_error("");
  };
  EXPECT_THROW(readNutzdaten(), std::runtime_error);
  EXPECT_EQ(log.lines, (std::vector<std::string>{"2 {{ >>zolt::ovr2::readNutzdaten<<", "4 Fehler",
                                                 "2 }} >>zolt::ovr2::readNutzdaten<<"}));
}

// As when its disk is full.
TEST(TraceScope, SurvivesALogThatThrows) {
  const CapturedLog restored;
  int count = 0;
  // The opening marker passes, the message throws as the second call, and the closing marker
  // throws as the third during unwinding. That last exception must not leave the destructor, or
  // the program would terminate; the test therefore expects the first one and a count of 3.
  host::Logger::instance().setSink(LogLevel::kTrace, [&](auto, const std::string&) {
    if (++count > 1) throw std::runtime_error("Platte voll");
  });
  const auto readNutzdaten = [] {
    const TraceScope trace(LogLevel::kProgress, "zolt::ovr2::readNutzdaten");
    log(LogLevel::kProgress, "Lese DatenTeil...");
  };
  EXPECT_THROW(readNutzdaten(), std::runtime_error);
  EXPECT_EQ(count, 3);
}

}  // namespace
}  // namespace zolt::ovr2
