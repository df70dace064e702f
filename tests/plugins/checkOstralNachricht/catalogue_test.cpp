#include "plugins/checkOstralNachricht/catalogue.h"

#include <gtest/gtest.h>

#include <string>

#include "tests/host/program_run.h"
#include "util/text.h"

namespace zolt::ostralnachricht {
namespace {

using DatenartInfo = ProgramRun;

// The program has a list of its own of the keys that it asks for.
TEST_F(DatenartInfo, ShowsEachSetting) {
  for (const Datenart& datenart : datenarten()) {
    const std::string info = run(std::string("info ") + datenart.name).out;
    for (const auto& [key, value] : processingInformation(datenart))
      EXPECT_TRUE(util::contains(info, key + " = " + value + "\n")) << key << " of " << datenart.name;
  }
}

}  // namespace
}  // namespace zolt::ostralnachricht
