/*
 * Runs the comparison functions for numbers, dates, date ranges and texts on small tables of
 * operands and operators. Numbers answer with one of three results, because their flags can leave
 * the outcome open; the other kinds answer with true or false. The first tests settle the answers,
 * including those for missing operands, and the last one checks the exact error text for operators
 * that a function refuses.
 */
#include "rules/base/comparisons.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

namespace ostralrules_54_0 {
namespace {

using enum Vergleichsoperator;

// The number comes back in the error text as "<7>". Passed along with a missing or invalid operand
// it must not throw, which shows that operands are judged before the operator.
constexpr auto kUnknown = static_cast<Vergleichsoperator>(7);

// A number as text; "+" behind it: may be larger, "-": may be smaller.
OVRRationalNumber number(std::string text) {
  const bool larger = text.ends_with('+');
  const bool smaller = text.ends_with('-');
  // The flag has to go before the text is parsed: RationalNumber throws on a '+' and on a '-'
  // behind the digits.
  if (larger || smaller) text.pop_back();
  return {RationalNumber(text), false, larger, smaller, false};
}

// Turns a thrown error into its text so that it can be compared. A call that doesn't throw gives
// "no error", which matches no expected message; exceptions other than runtime_error pass through
// and fail the test.
template <class Compare>
std::string errorOf(Compare compare) {
  try {
    compare();
  } catch (const std::runtime_error& error) {
    return error.what();
  }
  return "no error";
}

// A comparison that holds for the bare values becomes undetermined when a flag could overturn it.
// "5-" > "3" is open since the 5 may really be 2, while "5" > "3-" holds however small the right
// side is. One that fails for the bare values stays failed here, even for "3" > "3-".
TEST(CompareNumbers, TellsWhatFlagsCouldOverturn) {
  constexpr auto kYes = ValidationResult::holds;
  constexpr auto kMaybe = ValidationResult::undetermined;
  constexpr auto kNo = ValidationResult::fails;
  // Tolerances are strict: 5 and 6 don't differ by more than 1, but 5 and 6.5 do, in either order.
  // "5+" against "7.01" is open because the 5 may move closer than 2.
  const struct {
    const char* a;
    Vergleichsoperator op;
    const char* b;
    ValidationResult result;
  } cases[] = {
      {"5", greater, "3", kYes},
      {"5-", greater, "3", kMaybe},
      {"5", greater, "3-", kYes},
      {"5", greater, "3+", kMaybe},
      {"3", greater, "3-", kNo},
      {"3", greaterOrEqual, "3", kYes},
      {"3-", greaterOrEqual, "3", kMaybe},
      {"3", less, "5", kYes},
      {"3+", less, "5", kMaybe},
      {"3-", less, "5", kYes},
      {"5", less, "3", kNo},
      {"3", lessOrEqual, "3-", kMaybe},
      {"3", equal, "3.0", kYes},
      {"3", equal, "3+", kMaybe},
      {"3-", equal, "3", kMaybe},
      {"3-", equal, "4+", kNo},
      {"3+", notEqual, "4", kMaybe},
      {"3-", notEqual, "4", kYes},
      {"4", notEqual, "3+", kMaybe},
      {"3+", notEqual, "3", kNo},
      {"5", differByMoreThan1, "6.5", kYes},
      {"5", differByMoreThan1, "6", kNo},
      {"6.5", differByMoreThan1, "5", kYes},
      {"5+", differByMoreThan2, "7.01", kMaybe},
      {"0", differByMoreThan5, "-5", kNo},
      {"0", differByMoreThan10, "-10.01", kYes},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(compareNumberValues(c.op, number(c.a), number(c.b)), c.result)
        << c.a << " " << static_cast<int>(c.op) << " " << c.b;
  }
}

TEST(CompareNumbers, FailsForValuesThatAreNone) {
  // The empty number counts as 0 that may be larger or smaller, so equality with 0 holds but can
  // be overturned.
  EXPECT_EQ(compareNumberValues(equal, emptyNumber(), number("0")), ValidationResult::undetermined);
  // Even notEqual fails for an invalid number or NaN, so a failed equal doesn't imply that
  // notEqual holds.
  for (const auto op : {equal, notEqual, kUnknown}) {
    EXPECT_EQ(compareNumberValues(op, invalidNumber(), number("0")), ValidationResult::fails);
    EXPECT_EQ(compareNumberValues(op, number("0"), nanNumber()), ValidationResult::fails);
  }
}

TEST(CompareDates, NeedsBothMoments) {
  const DateTime none, first = DateTime::of({2024, 1, 1}), second = DateTime::of({2024, 1, 2});
  EXPECT_TRUE(compareDateValues(less, first, second));
  EXPECT_TRUE(compareDateValues(notEqual, first, second));
  EXPECT_TRUE(compareDateValues(greaterOrEqual, second, second));
  EXPECT_TRUE(compareDateValues(lessOrEqual, second, second));
  EXPECT_FALSE(compareDateValues(greater, second, second));
  // Two missing moments are neither equal nor unequal.
  for (const auto op : {less, equal, notEqual, kUnknown}) {
    EXPECT_FALSE(compareDateValues(op, none, first));
    EXPECT_FALSE(compareDateValues(op, none, none));
  }
}

TEST(CompareDateRanges, ComparesBothEnds) {
  const DateTime none, first = DateTime::of({2024, 1, 1}), second = DateTime::of({2024, 1, 2});
  const auto compare = [](Vergleichsoperator op, DateTime start, DateTime end, DateTime otherStart,
                          DateTime otherEnd) {
    return compareDateRangeValues(op, {start, end, false, false}, {otherStart, otherEnd, false, false});
  };
  EXPECT_TRUE(compare(equal, first, second, first, second));
  EXPECT_FALSE(compare(equal, first, second, first, first));
  // One differing end is enough for notEqual; equal needs both ends to match.
  EXPECT_TRUE(compare(notEqual, first, second, first, first));
  // A missing start makes both operators false, although the two ranges have the same ends.
  EXPECT_FALSE(compare(equal, none, second, none, second));
  EXPECT_FALSE(compare(notEqual, none, second, none, second));
}

TEST(CompareTexts, NeedsBothTexts) {
  EXPECT_TRUE(compareStringValues(equal, "ä", "ä"));
  EXPECT_TRUE(compareStringValues(notEqual, "a", "A"));
  // An empty text counts as missing, so even greater is answered with false here instead of the
  // error that two filled texts would cause.
  for (const auto op : {equal, notEqual, greater}) EXPECT_FALSE(compareStringValues(op, "", "a"));
}

TEST(Comparisons, RefuseOperatorsTheyDoNotKnow) {
  const DateTime day = DateTime::of({2024, 1, 1});
  const OVRDateRange days(day, day, false, false);
  const std::string prefix = "Fehlerhafte Codeerzeugung: ";
  const std::string unknown = prefix + "Unbekannter Vergleichsoperator <";

  EXPECT_EQ(errorOf([&] { compareNumberValues(doesNotMatch, number("1"), number("1")); }), unknown + "12>");
  EXPECT_EQ(errorOf([&] { compareDateValues(kUnknown, day, day); }), unknown + "7>\n");
  EXPECT_EQ(errorOf([&] { compareDateRangeValues(differByMoreThan10, days, days); }), unknown + "8>\n");
  EXPECT_EQ(errorOf([&] { compareDateRangeValues(less, days, days); }),
            prefix + "Bei Date-Ranges sind nur die Vergleichsoperatoren '==' und '!=' erlaubt.");
  // The same operator as above gets another message once a range without dates is involved, so a
  // missing operand doesn't hide a tolerance operator.
  EXPECT_EQ(errorOf([&] { compareDateRangeValues(differByMoreThan10, noDateRange(), days); }),
            prefix + "Aufruf eines ToleranzVergleichs mit Date-Ranges");
  EXPECT_EQ(errorOf([&] { compareStringValues(less, "a", "b"); }),
            prefix + "Bei Strings sind nur die Vergleichsoperatoren '==' und '!=' erlaubt.");
  EXPECT_EQ(errorOf([&] { compareStringValues(differByMoreThan1, "a", "b"); }),
            prefix + "Aufruf eines ToleranzVergleichs mit Stringparametern");
  EXPECT_EQ(errorOf([&] { compareStringValues(kUnknown, "a", "b"); }), unknown + "7>\n");
}

}  // namespace
}  // namespace ostralrules_54_0
