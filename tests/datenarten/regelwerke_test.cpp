// The rules of all Datenarten. Making them ready finds misspelt names, values that no field holds and
// placeholders that lead nowhere.
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"

namespace ostralrules_54_0 {
namespace {

using rulebook::BoundRule;
using rulebook::BoundRules;

// A heading for each group of rules, then their functions and keys in the order in which they run.
std::string folge(const BoundRules& regeln) {
  std::string text;
  const auto add = [&](const std::string& gruppe, const std::vector<const BoundRule*>& rules) {
    if (!rules.empty()) text += gruppe + "\n";
    for (const BoundRule* const rule : rules) text += rule->funktion() + " " + rule->schluessel() + "\n";
  };
  add("Vorkommen", regeln.vorkommen());
  add("Dokument: Fehler", regeln.dokument().fehler);
  add("Dokument: Hinweise", regeln.dokument().hinweise);
  for (const BoundRules::Teil& teil : regeln.teile()) {
    add(teil.name + ": Fehler", teil.regeln.fehler);
    add(teil.name + ": Hinweise", teil.regeln.hinweise);
  }
  return text;
}

using Validator = std::unique_ptr<const rulebook::Validator>;

const struct {
  Validator validator;
  const char* folge;
} kDatenarten[] = {
    {
        Validator(zolt_aenderungadresse_20::ErzeugeOVValidator_zolt_aenderungadresse_20()),
#include "tests/datenarten/aenderungadresse_20.inc"
    },
    {
        Validator(zolt_aenderungbankverbindung_20::ErzeugeOVValidator_zolt_aenderungbankverbindung_20()),
#include "tests/datenarten/aenderungbankverbindung_20.inc"
    },
};

TEST(Regelwerke, RunInTheirOrder) {
  for (const auto& datenart : kDatenarten)
    EXPECT_EQ(folge(datenart.validator->regeln().regeln()), datenart.folge);
}

}  // namespace
}  // namespace ostralrules_54_0
