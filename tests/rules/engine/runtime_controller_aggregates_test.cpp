/*
 * Checks the questions that fold many field values into one: sums, extremes, sums of products,
 * counts of different values and first values. Fragen reads the sample payload, the references
 * pick the occurrences, and show turns the result into a text that includes its flags. The flags
 * matter as much as the value, because an absent, filtered or invalid occurrence changes what a
 * rule may conclude. The last test folds ready values without a payload.
 */
#include <gtest/gtest.h>

#include "tests/rules/engine/rule_questions.h"

namespace ostralrules_54_0 {
namespace {

using References = RuntimeController::References;

class RuntimeControllerAggregates : public testing::Test {
 protected:
  // "viel" is not a number, so this Wohnflaeche reads as invalid. It has to be added before the
  // first question, which runs the check and fixes the payload.
  RuntimeControllerAggregates() { fragen.add("/Gebaeude/Einheit/Wohnflaeche", {2, 1, 1}, "viel"); }

  Fragen fragen;
  const IterationState& state = kErsteEinheit;
  const Ohne ohneDritte{3};
};

TEST_F(RuntimeControllerAggregates, FoldNumbersWithTheirFlags) {
  const struct {
    const char* what;
    References references;
    const char* sum;
    const char* maximum;
    const char* minimum;
  } cases[] = {
      {"nothing", {}, "0.00", "0.00", "0.00"},
      {"all present", bezuege("Miete@-2@1@1-2@1"), "8279.50", "8400.00", "-120.50"},
      {"one absent, minus sign admitted", bezuege("Miete@-2@1@1-3@1"), "8279.50 larger smaller",
       "8400.00 larger", "-120.50 smaller"},
      {"one absent, no minus sign", bezuege("Wohnflaeche@-2@1@1-3@1"), "132.50 larger", "72.50 larger",
       "60.00 smaller"},
      {"range beyond the payload", bezuege("Wohnflaeche@-2@1@1-20@1"), "132.50 larger", "72.50 larger",
       "60.00 smaller"},
      {"wide range", bezuege("Miete@-2@1-99999@1-20@1"), "14279.50 larger smaller", "8400.00 larger",
       "-120.50 smaller"},
      {"all absent", bezuege("Wohnflaeche@-2@1@4@1"), "0.00 larger smaller", "0.00 larger smaller",
       "0.00 larger smaller"},
      {"filter",
       {bezug("Miete@-2@1@1-2@1").withFilter(ohneDritte)},
       "8279.50 larger smaller",
       "8400.00 larger smaller",
       "-120.50 larger smaller"},
      {"invalid", bezuege("Miete@-2@1@1@1", "Wohnflaeche@-2@2@1@1"), "0.00 invalid", "0.00 invalid",
       "0.00 invalid"},
  };
  // The sum is 8400.00 - 120.50 = 8279.50. An absent Miete could have either sign, so the sum may
  // be larger or smaller, but the maximum can only rise and the minimum only fall. An absent
  // Wohnflaeche can only raise the sum 72.50 + 60.00. The filter keeps both occurrences here and
  // still leaves all three results open in both directions. One invalid value discards the valid
  // 8400.00 beside it.
  for (const auto& c : cases) {
    EXPECT_EQ(show(fragen->summe(state, c.references)), c.sum) << c.what;
    EXPECT_EQ(show(fragen->maxWert(state, c.references)), c.maximum) << c.what;
    EXPECT_EQ(show(fragen->minWert(state, c.references)), c.minimum) << c.what;
  }
}

TEST_F(RuntimeControllerAggregates, MultiplyRowByRow) {
  const struct {
    References references;
    const char* sum;
  } cases[] = {{{}, "0.00"},
               {bezuege("Wohnflaeche@-2@1@1-2@1", "Miete@-2@1@1-2@1"), "601770.00"},
               {bezuege("Wohnflaeche@-2@1@1-20@1", "Miete@-2@1@1-20@1"), "601770.00 larger smaller"},
               {bezuege("Wohnflaeche@-2@2@1@1", "Miete@-2@2@1@1"), "0.00 invalid"}};
  // 72.50 * 8400.00 + 60.00 * -120.50 = 609000 - 7230 = 601770, so the two references advance
  // together rather than being summed first.
  for (const auto& c : cases) EXPECT_EQ(show(fragen->sumOfProducts(state, c.references)), c.sum);
}

TEST_F(RuntimeControllerAggregates, CountDifferentValues) {
  fragen.add("/Gebaeude/Einheit/Mieter", {1, 2, 1}, "Anna Abel");
  EXPECT_EQ(show(fragen->countDifferentStrings(state, bezuege("Mieter@-2@1@1@1-2", "Mieter@-2@1@2@1"))),
            "2.00");
  // The second Einheit has no second Mieter, and that absent name could be a third one, so the
  // count may be larger.
  EXPECT_EQ(show(fragen->countDifferentStrings(state, bezuege("Mieter@-2@1@1-2@1-2"))), "2.00 larger");
  // The Miete of the first Einheit is named twice but counts once.
  EXPECT_EQ(show(fragen->countDifferentNumbers(state, bezuege("Miete@-2@1@1-2@1", "Miete@-2@1@1@1"))),
            "2.00");
  EXPECT_EQ(show(fragen->countDifferentDates(state, bezuege("Anschaffung@-2@1-2@1"))), "2.00");
}

TEST_F(RuntimeControllerAggregates, TakeTheFirstValue) {
  const References mitLuecke = bezuege("Mieter@-2@1@2@1", "Mieter@-2@1@1@2", "Mieter@-2@1@1@1");
  // The absent Mieter in front is skipped and leaves no flag on the text. The order of the
  // references decides, not that of the payload.
  EXPECT_EQ(show(fragen->firstString(state, mitLuecke)), "'Bruno Abel'");
  EXPECT_EQ(show(fragen->firstString(state, bezuege("Mieter@-2@1@2@1"))), "'' uncertain");
  EXPECT_EQ(show(fragen->firstNumber(state, bezuege("Miete@-2@1@1-2@1"))), "8400.00");
  EXPECT_EQ(show(fragen->firstDate(state, bezuege("Anschaffung@-2@2-3@1"))), "15.3.2005");
  // For dates, unlike texts, an absent value before the first one found makes the result
  // uncertain.
  EXPECT_EQ(show(fragen->firstDate(state, bezuege("Anschaffung@-2@5@1", "Anschaffung@-2@1@1"))),
            "1.7.1998 uncertain");
  EXPECT_EQ(show(fragen->firstDateRange(state, bezuege("Mietzeit@-2@1@1-2@1"))), "1.1.2023-31.12.2023");
  // An invalid value counts even when it comes after a usable one.
  EXPECT_EQ(show(fragen->firstString(state, bezuege("Mieter@-2@1@1@1", "Wohnflaeche@-2@2@1@1"))),
            "'' invalid");
}

TEST_F(RuntimeControllerAggregates, FindTheFirstAndTheLastDate) {
  EXPECT_EQ(show(fragen->maxDate(state, bezuege("Anschaffung@-2@1-2@1"))), "15.3.2005");
  EXPECT_EQ(show(fragen->minDate(state, bezuege("Anschaffung@-2@1-2@1"))), "1.7.1998");
  EXPECT_EQ(show(fragen->minDate(state, bezuege("Anschaffung@-2@1-99999@1"))), "1.7.1998 uncertain");
  EXPECT_EQ(show(fragen->maxDate(state, {})), "none");
}

TEST(RuntimeControllerAggregatesOfValues, FoldThemInOrder) {
  const OVRRationalNumber three("3"), seven(RationalNumber(7), false, false, true, false);
  // The 7 may really be smaller, even below 3, so the minimum carries the flag too although its
  // value comes from the certain 3.
  EXPECT_EQ(show(RuntimeController::maxWertOfValues({three, seven})), "7.00 smaller");
  EXPECT_EQ(show(RuntimeController::minWertOfValues({three, seven})), "3.00 smaller");
  EXPECT_EQ(show(RuntimeController::maxWertOfValues({three, nanNumber()})), "NaN");
  EXPECT_EQ(show(RuntimeController::maxWertOfValues({})), "0.00");

  const OVRDate first(DateTime::of({2024, 1, 1}), false, false),
      second(DateTime::of({2024, 2, 1}), false, false);
  EXPECT_EQ(show(RuntimeController::maxDateOfValues({first, second})), "1.2.2024");
  // An uncertain date leaves the earliest known one as the value and passes on its flag, while an
  // invalid date removes the value.
  EXPECT_EQ(show(RuntimeController::minDateOfValues({second, first, uncertainDate()})), "1.1.2024 uncertain");
  EXPECT_EQ(show(RuntimeController::minDateOfValues({first, invalidDate()})), "none invalid");
}

}  // namespace
}  // namespace ostralrules_54_0
