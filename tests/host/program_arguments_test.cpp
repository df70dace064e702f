#include <gtest/gtest.h>

#include <sstream>

#include "host/program/arguments.h"

namespace zolt::program {
namespace {

Arguments parse(std::vector<const char*> arguments) {
  arguments.insert(arguments.begin(), {"zolt", "check", "a.xml"});
  std::ostringstream help;
  return parseArguments(static_cast<int>(arguments.size()), arguments.data(), help).value();
}

TEST(Arguments, TakeOnlyRealDates) {
  EXPECT_EQ(parse({"--date", "2024-02-29"}).check.testDatum, "20240229000000");
  EXPECT_EQ(parse({"--date", "2024-06-15T12:30"}).check.testDatum, "20240615123000");
  EXPECT_EQ(parse({"--date", "2024-06-15T23:59:58"}).check.testDatum, "20240615235958");
  for (const char* const wrong : {"", "heute", "2023-02-29", "2024-13-01", "15.06.2024", "2024-06-15T24:00",
                                  "0000-01-01", "1399-12-31"}) {
    EXPECT_THROW(parse({"--date", wrong}), WrongUsage) << wrong;
  }
}

TEST(Arguments, TraceShowsItsLinesUnlessTheLogIsSet) {
  EXPECT_EQ(parse({}).logLevel, plugin2::iface::LogLevel::kError);
  EXPECT_EQ(parse({"--trace"}).logLevel, plugin2::iface::LogLevel::kTrace);
  EXPECT_EQ(parse({"--log", "2", "--trace"}).logLevel, plugin2::iface::LogLevel::kProgress);
}

}  // namespace
}  // namespace zolt::program
