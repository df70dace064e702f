/*
 * Holds what differs between the Länder as constant tables and answers look-ups in them. A row
 * found by number or code leads on to the compiled pattern of its display mask. The patterns are
 * built together on first use and kept until the program ends. Pointers and references handed out
 * refer to static data, so callers must not free them.
 */
#include "rules/verifiers/land_tables.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <stdexcept>
#include <string>

#include "rules/verifiers/digits.h"

namespace ostralrules_54_0 {

namespace {

// Most Länder show three digits of the tax office.
constexpr std::string_view kDreistellig = "ZZZ-ZZZ-ZZZZ-ZZZ-ZZZ-Z@BB|ZZZ-ZZZ-9ZZ-ZZZZ-ZZZ-Z@BB";
// Alternatives differ in where separators may stand, not in how many digits they hold. That number
// must be the digits shown of the tax office plus the length less 4, here 2 + 18 - 4 = 16, because
// parseDarstellung cuts the digits by count.
constexpr std::string_view kNI = "ZZ-ZZZ-ZZZZ-ZZZ-ZZZ-Z@BB|ZZ-ZZZ-9ZZ-ZZZZ-ZZZ-Z@BB";
constexpr std::string_view kHE = "ZZ-ZZZ-ZZZZ-ZZZ-ZZZ-Z@BB|ZZ-ZZZ-7-ZZZZZ-ZZZZ-Z@BB";
// "@BB" accepts any two capital letters. The Land itself is settled before, when parseDarstellung
// looks up the code to choose the mask.
constexpr std::string_view kSteuernummer = "ZZ-ZZZ-ZZZZZ@BB";
// The single Z in the middle is position 8 of the stored number, where hasForm asks for 1 or 3.
// The mask takes any digit there.
constexpr std::string_view kNW = "ZZZ-ZZZ-Z-ZZZZZ-Z@BB";
constexpr std::string_view kBW = "ZZ-ZZZ-9-ZZZZZZ-ZZZ-Z@BB|ZZ-ZZZ-ZZZZ-ZZZ-ZZZ-Z@BB|ZZ-ZZZ-7-ZZZZZ-ZZZZ-Z@BB";

// Code, number, digits of the tax office, mark digit, length, check digit, mask.
constexpr EWAzLand kLaender[] = {
    {"BW", 28, 2, 4, 18, EWAzVerfahren::wieBW, kBW},
    {"BY", 9, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"BE", 11, 2, 0, 12, EWAzVerfahren::steuernummer, kSteuernummer},
    {"BB", 30, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"HB", 24, 2, 0, 12, EWAzVerfahren::steuernummer, kSteuernummer},
    {"HH", 22, 2, 0, 12, EWAzVerfahren::steuernummer, kSteuernummer},
    {"HE", 26, 2, 4, 18, EWAzVerfahren::wieBW, kHE},
    {"MV", 40, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"NI", 23, 2, 4, 18, EWAzVerfahren::wieNI, kNI},
    {"NW", 5, 3, 5, 14, EWAzVerfahren::wieNW, kNW},
    {"RP", 27, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"SL", 10, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"SN", 32, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"ST", 31, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
    {"SH", 21, 2, 0, 12, EWAzVerfahren::steuernummer, kSteuernummer},
    {"TH", 41, 3, 4, 18, EWAzVerfahren::wieBY, kDreistellig},
};

// Tax offices with consecutive numbers, both ends included.
struct Bereich {
  int von;
  int bis;
};

// Ascending; a line for each Land and, where it has several, each first two digits.
// clang-format off
constexpr Bereich kFinanzaemter[] = {
    {1010, 1010}, {1055, 1055}, {1060, 1060},
    {1100, 1114}, {1116, 1127}, {1129, 1137}, {1139, 1190}, {1192, 1199},
    {2171, 2192},
    {2216, 2216},
    {2313, 2323}, {2326, 2331}, {2333, 2336}, {2338, 2338}, {2340, 2341}, {2343, 2361}, {2363, 2370},
    {2375, 2376}, {2378, 2379}, {2388, 2388},
    {2457, 2457}, {2477, 2477},
    {2601, 2647},
    {2701, 2702}, {2706, 2706}, {2708, 2710}, {2719, 2719}, {2722, 2724}, {2726, 2727}, {2729, 2732},
    {2735, 2735}, {2740, 2744},
    {2801, 2801}, {2804, 2812}, {2814, 2816}, {2818, 2823}, {2830, 2859}, {2861, 2865}, {2869, 2871},
    {2874, 2874}, {2876, 2891}, {2899, 2899},
    {3046, 3046}, {3048, 3053}, {3056, 3057}, {3061, 3062}, {3064, 3065},
    {3102, 3103}, {3105, 3108}, {3110, 3110}, {3112, 3112}, {3114, 3119},
    {3202, 3202}, {3204, 3204}, {3207, 3210}, {3213, 3214}, {3217, 3218}, {3220, 3220}, {3222, 3224},
    {3227, 3228}, {3232, 3232}, {3236, 3239},
    {4072, 4072}, {4075, 4075}, {4079, 4082}, {4084, 4084}, {4086, 4087}, {4090, 4090},
    {4151, 4151}, {4154, 4157}, {4159, 4159}, {4161, 4162}, {4165, 4166}, {4171, 4171},
    {5101, 5183},
    {5201, 5283},
    {5301, 5384},
    {9102, 9115}, {9117, 9117}, {9119, 9119}, {9121, 9121}, {9123, 9127}, {9131, 9132}, {9134, 9134},
    {9138, 9142}, {9151, 9154}, {9156, 9157}, {9159, 9159}, {9161, 9163}, {9168, 9171},
    {9201, 9208}, {9211, 9212}, {9216, 9218}, {9220, 9223}, {9227, 9231}, {9235, 9235}, {9241, 9241},
    {9244, 9244}, {9247, 9249}, {9252, 9252}, {9254, 9255}, {9257, 9259},
};
// clang-format on

}  // namespace

const EWAzLand* findEWAzLand(int nummer) {
  // The table is an array, so the iterator is a plain pointer to the row and can be returned
  // directly.
  const auto land = std::ranges::find(kLaender, nummer, &EWAzLand::nummer);
  return land == std::end(kLaender) ? nullptr : land;
}

const EWAzLand* findEWAzLand(std::string_view kuerzel) {
  // Compares exactly: "BY" is found, "by" is not.
  const auto land = std::ranges::find(kLaender, kuerzel, &EWAzLand::kuerzel);
  return land == std::end(kLaender) ? nullptr : land;
}

bool isEWAzFinanzamt(int finanzamt) {
  // Finds the first range that does not end before the number, which needs the ranges ascending
  // and without overlap. For 1120 that is 1116 to 1127, a hit. For 1115 it is the same range, but
  // it begins too late, so the answer is false.
  const auto bereich = std::ranges::lower_bound(kFinanzaemter, finanzamt, {}, &Bereich::bis);
  // The end must be tested first: a number above 9259 finds no range to read.
  return bereich != std::end(kFinanzaemter) && bereich->von <= finanzamt;
}

const Pattern& getDarstellungsmuster(const EWAzLand& land) {
  // Initialised once, even when several threads call at the same time. If a mask fails to compile,
  // the exception leaves the function and the next call tries again.
  static const auto musterJeMaske = [] {
    std::map<std::string_view, Pattern> muster;
    for (const EWAzLand& l : kLaender) {
      // Several Länder share a mask, which is compiled only once. The keys are views of the
      // constants above and stay valid.
      if (!muster.contains(l.maske)) muster.emplace(l.maske, compilePseudoRegex(l.maske));
    }
    return muster;
  }();
  // Throws std::out_of_range for a mask that is not in the table, so the row should come from
  // findEWAzLand.
  return musterJeMaske.at(land.maske);
}

Pattern compilePseudoRegex(std::string_view maske) {
  std::string expression;
  for (const char c : maske) {
    if (c == 'Z') {
      expression += "[0-9]";
    } else if (c == 'B') {
      expression += "[A-Z]";
    } else if (c == '-') {
      // The hyphen stands last in the brackets and so means itself. "ZZ-Z" becomes "[0-9][0-9][
      // /.-]?[0-9]", which matches "12/3" as well as "123".
      expression += "[ /.-]?";
    } else if (c == '@' || c == '|' || isDigit(c)) {
      // "|" splits the whole expression, which is why each alternative of a mask repeats its
      // "@BB".
      expression += c;
    } else {
      throw std::domain_error(std::string("Unhandled character in pseudo-regex encountered: '") + c + "'");
    }
  }
  return Pattern(expression);
}

}  // namespace ostralrules_54_0
