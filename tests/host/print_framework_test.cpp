/*
 * Checks three parts of the print layer: the export of block fields into an output map, variables
 * that remember their type, and the splitting of strings. The export test walks one state through
 * its stages, first without a data service and then with one that reads the test block, so the
 * order of its steps matters.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "host/zoltapi/log_output.h"
#include "host/zoltapi/print/fixation.h"
#include "host/zoltapi/print/names.h"
#include "tests/host/print_support.h"

namespace zolt::print2 {
namespace {

TEST(PrintFramework, ExportsFieldsOfTheBlock) {
  int errors = 0;
  // The logger is one shared instance and the sink holds a reference to a local counter, so the
  // sink is taken out again at the end.
  host::Logger::instance().setSink(plugin2::iface::LogLevel::kError, [&](auto, const auto&) { ++errors; });
  host::TestBlock block{{"/Umzug/Name", "Weiß"}, {"/Umzug/Titel", ""}};
  FormatState state;
  SimplyTypedMap output;
  host::TestVorbereitung fixation;
  const auto exportField = [&](const char* feld, bool optional) {
    return fixation.exportDataField(state, feld, output, feld, optional, "Name: ");
  };
  EXPECT_FALSE(exportField("/Umzug/Name", true)) << "without the service";

  state.getServices()[DataSetServiceZoltDataImpl::getDataSetServiceName()] =
      new DataSetServiceZoltDataImpl(&block);
  EXPECT_TRUE(exportField("/Umzug/Name", false));
  for (const char* feld : {"/Umzug/Titel", "/Umzug/Ort", "Unbekannt", ""}) {
    EXPECT_FALSE(exportField(feld, true)) << feld;
  }
  EXPECT_EQ(errors, 0);
  EXPECT_FALSE(exportField("/Umzug/Ort", false));
  EXPECT_EQ(errors, 1);
  EXPECT_EQ(output.getVariables(), (std::map<std::string, std::string>{{"/Umzug/Name", "Name: Weiß"}}));
  host::Logger::instance().setSink(plugin2::iface::LogLevel::kError, nullptr);
}

TEST(PrintFramework, VariablesHaveAType) {
  FormatStateVariables variables(2);
  variables.setIntVariable("n", 3);
  std::string text = "alt";
  std::int32_t number = 0;
  // A failed read leaves its target alone, hence "alt" and 3 join to "alt3" below.
  EXPECT_FALSE(variables.getStringVariable("n", text));
  EXPECT_TRUE(variables.getIntVariable("n", number));
  variables.setStringVariable("n", "drei");
  EXPECT_FALSE(variables.getIntVariable("n", number));
  EXPECT_TRUE(variables.hasVariable("n"));
  EXPECT_EQ(text + std::to_string(number), "alt3");
}

TEST(PrintFramework, SplitsTextsAsTheyStand) {
  const struct {
    const char* text;
    std::vector<std::string> parts;
  } cases[] = {{"", {}}, {"a", {"a"}}, {"a, b,", {"a", " b", ""}}, {",", {"", ""}}};
  for (const auto& c : cases) {
    // The old element shows that the result replaces the contents instead of being appended.
    std::vector<std::string> parts = {"alt"};
    PrintUtil_splitStringX(c.text, ",", parts);
    EXPECT_EQ(parts, c.parts) << c.text;
  }
}

}  // namespace
}  // namespace zolt::print2
