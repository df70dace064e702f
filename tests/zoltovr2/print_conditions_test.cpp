/*
 * Evaluates the print conditions against a FormatState whose global variables come from a table
 * row and compares the answers. Operating mode, document type, print mode and signed flag are read
 * together, so a row that differs in one of them can get another notice. A second test evaluates
 * against a state without variables, where the conditions throw instead of answering false.
 */
#include "zoltovr2/print/conditions.h"

#include <gtest/gtest.h>

#include "host/zoltapi/print/names.h"
#include "host/zoltapi/print/print_exception.h"

namespace zolt::print2 {
namespace {

TEST(PrintConditions, ChooseTheNoticeOfAPage) {
  constexpr int kPreview = 1, kLive = 2;
  const struct {
    const char* betriebsmodus;
    const char* dokumentTyp;
    int druckmodus;  // 0: not set
    const char* istSigniert;
    bool nichtFuerFA;
    bool istVorschau;
  } cases[] = {
      {"client", "", kLive, "ja", true, false},       {"client", "", kLive, "nein", false, false},
      {"client", "", kPreview, "ja", false, true},    {"client", "", 0, "", false, true},
      {"unbekannt", "", kPreview, "ja", false, true}, {"unbekannt", "", kLive, "ja", false, false},
      {"server", "", kPreview, "ja", false, false},   {"Client", "", kLive, "ja", false, false},
      {"client", "FZD", kLive, "ja", false, false},   {"client", "FZD", kPreview, "ja", false, false},
  };
  for (const auto& c : cases) {
    // A new state per row keeps variables of one row from reaching the next.
    FormatState state;
    const auto global = state.provideVariables(variable_scope_t::kGlobal);
    global->setStringVariable("export.zoltprint.betriebsmodus", c.betriebsmodus);
    // An empty type and print mode 0 leave their variable unset, which is a case of its own:
    // client without a print mode counts as a preview.
    if (*c.dokumentTyp) global->setStringVariable("export.dokument.typ", c.dokumentTyp);
    if (c.druckmodus) global->setIntVariable(getZOLTPRINT2_CONTEXT_PRINT_MODE(), c.druckmodus);
    global->setStringVariable("export.steuerfall.istSigniert", c.istSigniert);
    const std::string which = std::string(c.betriebsmodus) + c.dokumentTyp + std::to_string(c.druckmodus);
    EXPECT_EQ(Bedingung_nichtFuerFABestimmt().evaluate(state), c.nichtFuerFA) << which;
    EXPECT_EQ(Bedingung_istVorschau().evaluate(state), c.istVorschau) << which;
    EXPECT_FALSE(Bedingung_istFalse().evaluate(state));
  }
}

TEST(PrintConditions, EndThePrintWithoutVariables) {
  FormatState state;
  EXPECT_THROW(Bedingung_nichtFuerFABestimmt().evaluate(state), PrintException);
  EXPECT_THROW(Bedingung_istVorschau().evaluate(state), PrintException);
}

}  // namespace
}  // namespace zolt::print2
