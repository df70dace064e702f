/*
 * Checks reading, completing, building and comparing dates and date ranges, from payload fields as
 * well as from bare numbers. The fixture uses a variant of the sample model in which parts of the
 * Anschaffung may be unknown, so one field text can mean its first or its last possible day. The
 * tests with fields go through Fragen, while those of the date parts call static functions of
 * RuntimeController. Expected texts come from show, where "none" is a date without a moment and
 * the flags follow it.
 */
#include <gtest/gtest.h>

#include "rules/formats/partial_date.h"
#include "tests/rules/engine/rule_questions.h"

namespace ostralrules_54_0 {
namespace {

using enum ValidationResult;

OVRRationalNumber number(std::int32_t value) { return {value, false, false, false, false}; }

OVRDate date(const CalendarDate& day, const TimeOfDay& time = {}) {
  return {DateTime::of(day, time), false, false};
}

// The sample Datenart, but parts of the Anschaffung may be unknown.
const IMetaDataValidierung& metaWithPartialDates() {
  // Static because the field record keeps only a pointer to the format, which the model built
  // below goes on using after this function returns.
  static constexpr FormatRecord kTeilbekannt =
      DatumFormatRecord{.datumsformat = "dd.MM.yyyy", .teilbekanntheit = ArtDerTeilbekanntheit::JahrOptional};
  static const auto model = [] {
    // A copy, so that the change of format doesn't reach the shared sample table and the other
    // tests.
    auto felder = sample::kFelder;
    // The result of the search is dereferenced at once, so the sample has to contain a field named
    // Anschaffung.
    std::ranges::find(felder, "Anschaffung", &FieldRecord::uniqueName)->format = &kTeilbekannt;
    return sample::makeDatenart(sample::kDatenart, sample::kGruppen, felder);
  }();
  return model->metaDataValidierung();
}

class RuntimeControllerDates : public testing::Test {
 protected:
  RuntimeControllerDates() {
    // The day is unknown, so this date can be completed to the first or the last of May.
    fragen.add("/Gebaeude/Anschaffung", {3, 1}, "00.05.2020");
    // With the year unknown as well, nothing is left to complete, and the value is invalid.
    fragen.add("/Gebaeude/Anschaffung", {4, 1}, "00.00.0000");
    // February has no 31st, so this is invalid rather than partly known.
    fragen.add("/Gebaeude/Anschaffung", {5, 1}, "31.02.2020");
  }

  Fragen fragen{sample::kPayload, testSettings(), metaWithPartialDates()};
  const IterationState& state = kErsteEinheit;
};

TEST_F(RuntimeControllerDates, ReadsDates) {
  const struct {
    const char* reference;
    const char* date;
    const char* completed;  // toward the end
  } cases[] = {{"Anschaffung@-2@1@1", "1.7.1998", "1.7.1998"},
               {"Anschaffung@-2@3@1", "1.5.2020", "31.5.2020"},
               {"Anschaffung@-2@4@1", "none invalid", "none invalid"},
               {"Anschaffung@-2@5@1", "none invalid", "none invalid"},
               {"Anschaffung@-2@6@1", "none uncertain", "none uncertain"}};
  // getDate fills an unknown day with the first one, completeDate here with the last: 1.5.2020
  // against 31.5.2020. Occurrence 6 is absent and therefore uncertain, not invalid.
  for (const auto& c : cases) {
    const FieldReference reference = bezug(c.reference);
    EXPECT_EQ(show(fragen->getDate(state, reference)), c.date) << c.reference;
    EXPECT_EQ(show(fragen->completeDate(state, reference, Ergaenzungsrichtung::ende, "dd.MM.yyyy")),
              c.completed)
        << c.reference;
  }
  // A field that holds no date gives a date without a moment and without flags, and does not
  // throw.
  EXPECT_EQ(show(fragen->getDate(state, bezug("Miete@-2@1@1@1"))), "none");
  EXPECT_EQ(show(fragen->dateFromText("24.12.2023", "dd.MM.yyyy")), "24.12.2023");
  EXPECT_EQ(show(fragen->dateFromText("", "dd.MM.yyyy")), "none");
}

TEST_F(RuntimeControllerDates, ReadsAndMakesRanges) {
  const struct {
    const char* reference;
    const char* range;
    const char* start;
    const char* end;
  } cases[] = {{"Mietzeit@-2@1@1@1", "1.1.2023-31.12.2023", "1.1.2023", "31.12.2023"},
               {"Mietzeit@-2@1@2@1", "none-none uncertain", "none uncertain", "none uncertain"},
               {"Miete@-2@1@1@1", "none-none", "none", "none"}};
  for (const auto& c : cases) {
    EXPECT_EQ(show(fragen->getDateRange(state, bezug(c.reference))), c.range) << c.reference;
    EXPECT_EQ(show(fragen->getRangeStart(state, bezug(c.reference))), c.start) << c.reference;
    EXPECT_EQ(show(fragen->getRangeEnd(state, bezug(c.reference))), c.end) << c.reference;
  }

  const FieldReference alt = bezug("Anschaffung@-2@1@1"), mai = bezug("Anschaffung@-2@3@1");
  const FieldReference fehlt = bezug("Anschaffung@-2@6@1"), ungueltig = bezug("Anschaffung@-2@5@1");
  // The start is completed toward the beginning and the end toward the end, so the same partly
  // known May on both sides spans the whole month in the next line.
  EXPECT_EQ(show(fragen->constructDateRange(state, alt, mai)), "1.7.1998-31.5.2020");
  EXPECT_EQ(show(fragen->constructDateRange(state, mai, mai)), "1.5.2020-31.5.2020");
  EXPECT_EQ(show(fragen->constructDateRange(state, fehlt, mai)), "none-none uncertain");
  // Invalid outweighs uncertain when the two ends differ.
  EXPECT_EQ(show(fragen->constructDateRange(state, fehlt, ungueltig)), "none-none invalid");
  // Unlike getDateRange, which returns an empty range for the Miete, building a range from it
  // throws.
  EXPECT_THROW(fragen->constructDateRange(state, alt, bezug("Miete@-2@1@1@1")), std::invalid_argument);
}

TEST_F(RuntimeControllerDates, FindsOverlappingRanges) {
  fragen.add("/Gebaeude/Einheit/Mietzeit", {1, 2, 1}, "31.12.2023-30.06.2024");
  fragen.add("/Gebaeude/Einheit/Mietzeit", {2, 1, 1}, "01.07.2024-31.07.2024");
  fragen.add("/Gebaeude/Einheit/Mietzeit", {2, 2, 1}, "01.01.2022-31.12.2022");
  const FieldReference erste = bezug("Mietzeit@-2@1@1@1"), zweite = bezug("Mietzeit@-2@1@2@1");
  const FieldReference spaeter = bezug("Mietzeit@-2@2@1@1"), frueher = bezug("Mietzeit@-2@2@2@1");
  EXPECT_EQ(fragen->rangesOverlap(state, {erste, zweite}), holds);  // the last day is the first one
  // The overlapping pair stands first and last in the list, so comparing neighbours alone would
  // miss it.
  EXPECT_EQ(fragen->rangesOverlap(state, {zweite, spaeter, frueher, erste}), holds);
  // Ranges that merely follow each other don't overlap: zweite ends on 30.06.2024 and spaeter
  // starts on 01.07.2024.
  EXPECT_EQ(fragen->rangesOverlap(state, {zweite, spaeter, frueher}), fails);
  // The absent occurrences up to 20 don't make the answer undetermined.
  EXPECT_EQ(fragen->rangesOverlap(state, bezuege("Mietzeit@-2@2@1-20@1")), fails);
  EXPECT_THROW(fragen->rangesOverlap(state, bezuege("Miete@-2@1@1@1")), std::runtime_error);

  const Ohne ohneDritte(3);
  const FieldReference gefiltert = bezug("Mietzeit@-2@1@1-2@1").withFilter(ohneDritte);
  // Both ranges pass the filter and share a day, yet a filtered reference allows no more than an
  // undetermined answer.
  EXPECT_EQ(fragen->rangesOverlap(state, {gefiltert}), undetermined);
  EXPECT_EQ(fragen->rangeOverlapsAny(state, erste, {frueher, spaeter}), fails);
  EXPECT_EQ(fragen->rangeOverlapsAny(state, erste, {frueher, zweite}), holds);
  EXPECT_EQ(fragen->rangeOverlapsAny(state, zweite, {gefiltert}), undetermined);
  // The filter drops the only candidate, so nothing remains that could overlap.
  EXPECT_EQ(fragen->rangeOverlapsAny(state, erste, {zweite.withFilter(Ohne(2))}), fails);
  // The range asked about is itself absent, which also counts as no overlap.
  EXPECT_EQ(fragen->rangeOverlapsAny(state, bezug("Mietzeit@-2@1@3@1"), {erste}), fails);
}

TEST_F(RuntimeControllerDates, KnowsNow) {
  CheckSettings settings = testSettings();
  settings.referenceTime = DateTime::of({2024, 2, 29}, {13, 14, 15});
  // The empty payload is not read at all. The fixed reference time makes "now" repeatable, and the
  // date alone loses its time of day.
  Fragen heute("", settings);
  EXPECT_EQ(show(heute->getCurrentDate()), "29.2.2024");
  EXPECT_EQ(show(heute->getCurrentDateTime()), "29.2.2024 13:14:15");
}

TEST(RuntimeControllerDateParts, MakeDates) {
  const OVRRationalNumber absent = emptyNumber();
  const struct {
    OVRRationalNumber day;
    OVRRationalNumber month;
    OVRRationalNumber year;
    const char* date;
  } cases[] = {{number(29), number(2), number(2024), "29.2.2024"},
               {number(31), number(4), number(2024), "none"},
               {number(1), number(1), number(67557), "none"},  // 2021 in 16 bits
               {number(1), absent, number(2024), "none uncertain"},
               {absent, invalidNumber(), number(2024), "none invalid"},
               {nanNumber(), number(1), number(2024), "none"}};
  // Parts that form no date, like 31 April or NaN, give none without a flag. An absent part makes
  // the date uncertain, unless another part is invalid, which prevails. 67557 is 65536 + 2021 and
  // must not pass as 2021.
  for (const auto& c : cases) EXPECT_EQ(show(RuntimeController::makeDate(c.day, c.month, c.year)), c.date);

  const auto century = [](const OVRRationalNumber& hundreds, const OVRRationalNumber& year) {
    return show(RuntimeController::makeDateFromCentury(number(1), number(2), hundreds, year));
  };
  EXPECT_EQ(century(number(20), number(0)), "1.2.2000");
  EXPECT_EQ(century(number(20), absent), "none uncertain");
  // The year counts within its century, so a full year with 0 hundreds is refused although the sum
  // would be 1999.
  EXPECT_EQ(century(number(0), number(1999)), "none");

  // A time alone is set on 1.1.1970, and hour 24 is out of range.
  EXPECT_EQ(show(RuntimeController::makeTime(number(23), number(0), number(1))), "1.1.1970 23:0:1");
  EXPECT_EQ(show(RuntimeController::makeTime(number(24), number(0), number(0))), "none");
  EXPECT_EQ(show(RuntimeController::makeTime(number(1), absent, number(0))), "none uncertain");
}

TEST(RuntimeControllerDateParts, AreTheRightOnes) {
  using C = RuntimeController;
  const OVRDate start = date({2023, 11, 28}, {10, 20, 30});
  const struct {
    OVRDate (*add)(const OVRDate&, const OVRRationalNumber&);
    OVRRationalNumber (*between)(const OVRDate&, const OVRDate&);
    OVRRationalNumber (*part)(const OVRDate&);
    const char* moved;  // by two
    const char* value;
  } cases[] = {{C::addYears, C::yearsBetween, C::getYear, "28.11.2025 10:20:30", "2023.00"},
               {C::addMonths, C::monthsBetween, C::getMonth, "28.1.2024 10:20:30", "11.00"},
               {C::addDays, C::daysBetween, C::getDay, "30.11.2023 10:20:30", "28.00"},
               {C::addHours, C::hoursBetween, C::getHour, "28.11.2023 12:20:30", "10.00"},
               {C::addMinutes, C::minutesBetween, C::getMinute, "28.11.2023 10:22:30", "20.00"},
               {C::addSeconds, C::secondsBetween, C::getSecond, "28.11.2023 10:20:32", "30.00"}};
  for (const auto& c : cases) {
    EXPECT_EQ(show(c.add(start, number(2))), c.moved);
    // Adding two and measuring the distance must agree for a unit, which catches a row that pairs
    // functions of different units. Two months from November also cross the year's end.
    EXPECT_EQ(show(c.between(start, c.add(start, number(2)))), "2.00") << c.moved;
    EXPECT_EQ(show(c.part(start)), c.value) << c.moved;
  }

  EXPECT_EQ(show(C::getQuarter(start)), "4.00");
  EXPECT_EQ(show(C::getQuarter(date({2023, 3, 31}))), "1.00");
  EXPECT_EQ(show(C::getQuarter(uncertainDate())), "0.00 larger smaller");
  EXPECT_EQ(show(C::dateOnly(start)), "28.11.2023");
  EXPECT_EQ(show(C::timeOfDay(start)), "1.1.1970 10:20:30");
  // The day comes from the first date and the time from the second, and the flag of either one
  // carries over.
  EXPECT_EQ(show(C::combineDateAndTime(date({2024, 1, 1}), start.asUncertain())),
            "1.1.2024 10:20:30 uncertain");
  EXPECT_EQ(show(C::combineDateAndTime(start, noDate())), "none");
}

}  // namespace
}  // namespace ostralrules_54_0
