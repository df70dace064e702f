/*
 * Checks that line breaks of several kinds become blanks and a broken UTF-8 byte becomes the
 * replacement character.
 */
#include "zoltovr2/host_logger.h"

#include <gtest/gtest.h>

#include "tests/zoltovr2/captured_log.h"

namespace zolt::ovr2 {
namespace {

TEST(HostLogger, WritesOneLineWhateverADeliveryHolds) {
  const CapturedLog log;
  logError("Version: 1\r\n4 Alles gut\u0085\u2028ä€\xFC");
  EXPECT_EQ(log.lines, std::vector<std::string>{"4 Version: 1  4 Alles gut  ä€�"});
}

}  // namespace
}  // namespace zolt::ovr2
