// The rules of all Datenarten. Making them ready finds misspelt names, values that no field holds and
// placeholders that lead nowhere.
#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <sstream>
#include <string>
#include <vector>

#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/aenderungbankverbindung/aenderungbankverbindung.h"
#include "datenarten/anpassungvorauszahlung/anpassungvorauszahlung.h"
#include "datenarten/antragustverguetung4a/antragustverguetung4a.h"
#include "datenarten/antransaessigkeitbesch/antransaessigkeitbesch.h"
#include "datenarten/aufzeichnung146a/aufzeichnung146a.h"
#include "datenarten/belegnachreichung/belegnachreichung.h"
#include "datenarten/bzst2/bzst2.h"
#include "datenarten/fristverlaengerung/fristverlaengerung.h"
#include "datenarten/kstantrageinlagenrueck/kstantrageinlagenrueck.h"
#include "datenarten/kstzerlegungvz/kstzerlegungvz.h"
#include "datenarten/sonstigenachrichten/sonstigenachrichten.h"
#include "datenarten/stundungantrag/stundungantrag.h"

namespace ostralrules_54_0 {
namespace {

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
    {
        Validator(zolt_eing_vorauszlg_21::ErzeugeOVValidator_zolt_eing_vorauszlg_21()),
#include "tests/datenarten/anpassungvorauszahlung.inc"
    },
    {
        Validator(zolt_eing_vorauszlg_22::ErzeugeOVValidator_zolt_eing_vorauszlg_22()),
#include "tests/datenarten/anpassungvorauszahlung.inc"
    },
    {
        Validator(zolt_antransaessigkeitbesch_1::ErzeugeOVValidator_zolt_antransaessigkeitbesch_1()),
#include "tests/datenarten/antransaessigkeitbesch_1.inc"
    },
    {
        Validator(zolt_antragustverguetung4a_1::ErzeugeOVValidator_zolt_antragustverguetung4a_1()),
#include "tests/datenarten/antragustverguetung4a_1.inc"
    },
    {
        Validator(zolt_aufzeichnung146a_1::ErzeugeOVValidator_zolt_aufzeichnung146a_1()),
#include "tests/datenarten/aufzeichnung146a_1.inc"
    },
    {
        Validator(zolt_belegnachreichung_23::ErzeugeOVValidator_zolt_belegnachreichung_23()),
#include "tests/datenarten/belegnachreichung_23.inc"
    },
    {
        Validator(zolt_belegnachreichung_24::ErzeugeOVValidator_zolt_belegnachreichung_24()),
#include "tests/datenarten/belegnachreichung_24.inc"
    },
    {
        Validator(zolt_bzst2_24::ErzeugeOVValidator_zolt_bzst2_24()),
#include "tests/datenarten/bzst2_24.inc"
    },
    {
        Validator(zolt_eing_fristverl_21::ErzeugeOVValidator_zolt_eing_fristverl_21()),
#include "tests/datenarten/fristverlaengerung_21.inc"
    },
    {
        Validator(zolt_eing_fristverl_22::ErzeugeOVValidator_zolt_eing_fristverl_22()),
#include "tests/datenarten/fristverlaengerung_22.inc"
    },
    {
        Validator(zolt_kstantrageinlagenrueck_1::ErzeugeOVValidator_zolt_kstantrageinlagenrueck_1()),
#include "tests/datenarten/kstantrageinlagenrueck_1.inc"
    },
    {
        Validator(zolt_kstantrageinlagenrueck_2::ErzeugeOVValidator_zolt_kstantrageinlagenrueck_2()),
#include "tests/datenarten/kstantrageinlagenrueck_2.inc"
    },
    {
        Validator(zolt_kstzerlegungvz_1::ErzeugeOVValidator_zolt_kstzerlegungvz_1()),
#include "tests/datenarten/kstzerlegungvz_1.inc"
    },
    {
        Validator(zolt_kstzerlegungvz_2::ErzeugeOVValidator_zolt_kstzerlegungvz_2()),
#include "tests/datenarten/kstzerlegungvz_2.inc"
    },
    {
        Validator(zolt_eing_sonstnachr_21::ErzeugeOVValidator_zolt_eing_sonstnachr_21()),
#include "tests/datenarten/sonstigenachrichten.inc"
    },
    {
        Validator(zolt_eing_sonstnachr_22::ErzeugeOVValidator_zolt_eing_sonstnachr_22()),
#include "tests/datenarten/sonstigenachrichten.inc"
    },
    {
        Validator(zolt_stundungantrag_1::ErzeugeOVValidator_zolt_stundungantrag_1()),
#include "tests/datenarten/stundungantrag_1.inc"
    },
};

std::vector<std::string> linesOf(const std::string& text) {
  std::vector<std::string> lines;
  std::istringstream stream(text);
  for (std::string line; std::getline(stream, line);) lines.push_back(line);
  return lines;
}

// The lines that only the list holds ("- ") and those that only the program has ("+ "). Without any, the
// first line that stands in the wrong place.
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
  const auto misplaced = std::ranges::mismatch(listed, built).in1;
  return text.empty() && misplaced != listed.end() ? "misplaced: " + *misplaced : text;
}

TEST(Regelwerke, RunInTheirOrder) {
  for (const auto& datenart : kDatenarten) {
    const rulebook::Validator& validator = *datenart.validator;
    const std::string program = folge(validator.regeln().regeln(), validator.meta().datenart());
    if (program != datenart.folge)
      ADD_FAILURE() << validator.meta().getName() << "\n" << differences(datenart.folge, program);
  }
}

}  // namespace
}  // namespace ostralrules_54_0
