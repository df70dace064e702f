// The rules of all Datenarten as the program has made them ready, against the lists beside this file.
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <sstream>
#include <string>
#include <vector>

#include "plugins/checkOstralNachricht/catalogue.h"
#include "rules/rulebook/validator.h"
#include "util/characters.h"

namespace zolt {
namespace {

namespace rulebook = ostralrules_54_0::rulebook;
using rulebook::BoundRule;
using rulebook::BoundRules;
using rulebook::Datenart;

// The field that findings of a rule name, by its path. "[*]" stands behind the groups whose occurrences the
// rule checks one by one: /AenderungAdresse/Neue_Adressen[*]/Neue_Adresse/Adresstyp.
std::string feld(const BoundRule& regel, const Datenart& datenart) {
  const std::string& pfad = datenart.find({}, regel.feld()).pfad;
  std::string text;
  std::size_t begin = 0;
  for (std::size_t level = 1; begin != std::string::npos; ++level) {
    const std::size_t end = pfad.find('/', begin + 1);
    text += pfad.substr(begin, end - begin);
    if (regel.bounds()[level].isRange()) text += "[*]";
    begin = end;
  }
  return text;
}

// A heading for each group of rules, then the rules in the order in which they run, a line each: function,
// key, field and what the condition reads. Rules that follow from the outline read nothing else.
std::string folge(const BoundRules& regeln, const Datenart& datenart) {
  std::string text;
  const auto add = [&](const std::string& gruppe, const std::vector<const BoundRule*>& rules) {
    if (!rules.empty()) text += gruppe + "\n";
    for (const BoundRule* const rule : rules) {
      EXPECT_TRUE(&rules == &regeln.vorkommen() || !rule->meldung().empty())
          << rule->pfad() << " tells users nothing: give melde(..) a text";
      text += rule->funktion() + " " + std::string(rule->schluessel()) + " " + feld(*rule, datenart);
      if (&rules != &regeln.vorkommen()) text += ": " + rule->readPlaces(datenart);
      text += "\n";
    }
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

// A version whose rules are those of the one before has no list of its own.
std::string listOf(const ostralnachricht::Datenart& datenart) {
  const std::string folder = ZOLT_RULE_LISTS_FOLDER "/" + util::toLowerUtf8(datenart.datenArt()) + "_";
  for (int version = std::stoi(datenart.version()); version > 0; --version) {
    std::ifstream file(folder + std::to_string(version) + ".txt");
    if (file) return {std::istreambuf_iterator<char>(file), {}};
  }
  return {};
}

std::vector<std::string> linesOf(const std::string& text) {
  std::vector<std::string> lines;
  std::istringstream stream(text);
  for (std::string line; std::getline(stream, line);) lines.push_back(line);
  return lines;
}

// The lines that only the list holds ("- ") and those that only the program has ("+ "). Without any, the
// first two that stand the other way round.
std::string differences(const std::string& list, const std::string& program) {
  const std::vector<std::string> listed = linesOf(list);
  const std::vector<std::string> built = linesOf(program);
  std::string text;
  const auto add = [&](const char* mark, const auto& lines, const auto& others) {
    for (const std::string& line : lines)
      if (std::ranges::find(others, line) == others.end()) text += mark + line + "\n";
  };
  add("- ", listed, built);
  add("+ ", built, listed);
  const auto [inList, inProgram] = std::ranges::mismatch(listed, built);
  if (text.empty() && inList != listed.end() && inProgram != built.end())
    text = *inProgram + "\nstands before\n" + *inList + "\n";
  return text;
}

TEST(Regelwerke, RunInTheirOrder) {
  for (const ostralnachricht::Datenart& datenart : ostralnachricht::datenarten()) {
    const auto* const validator = dynamic_cast<const rulebook::Validator*>(datenart.validator());
    ASSERT_TRUE(validator) << datenart.name;
    const std::string list = listOf(datenart);
    const std::string program = folge(validator->regeln(), validator->meta().datenart());
    if (program != list) ADD_FAILURE() << datenart.name << "\n" << differences(list, program);
  }
}

}  // namespace
}  // namespace zolt
