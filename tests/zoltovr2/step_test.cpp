/*
 * Tests how processing steps are chained, for a whole delivery, for its single blocks and for the
 * comparison of two blocks. Small steps that answer fixed codes stand in for real work, so the
 * tests can follow which ones run, which code wins and what is logged. A chain goes on after hints
 * and errors but stops at a fatal code, and the loop over the blocks passes such a stop on to the
 * remaining blocks.
 */
#include "zoltovr2/steps/step.h"

#include <gtest/gtest.h>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/service_environment.h"
#include "tests/zoltovr2/captured_log.h"

namespace zolt::ovr2 {

// Answers one code after the other, and counts the calls.
class ScriptedStep final : public INutzdatenProcessingStep {
 public:
  // The counter belongs to the caller, because the step itself is moved into a chain and out of
  // the test's reach.
  explicit ScriptedStep(std::vector<std::int32_t> codes, std::size_t& calls)
      : codes_(std::move(codes)), calls_(calls) {}
  std::int32_t process(IDeliveryParameters&, OVRDaten&, const StepContext&, IResultList&) override {
    // One call more than there are codes makes at() throw, so a step that runs too often cannot go
    // unnoticed.
    return codes_.at(calls_++);
  }

 private:
  std::vector<std::int32_t> codes_;
  std::size_t& calls_;
};

class ConstantStep final : public IProcessingStep {
 public:
  explicit ConstantStep(std::int32_t code) : code_(code) {}
  std::int32_t process(IDeliveryInput&, const StepContext&, IResultList&) override { return code_; }

 private:
  std::int32_t code_;
};

class ConstantComparison final : public INutzdatenComparison {
 public:
  explicit ConstantComparison(std::int32_t code) : code_(code) {}
  std::int32_t process(const StepContext&, const OVRDaten&, const OVRDaten&) override { return code_; }

 private:
  std::int32_t code_;
};

namespace {

// The severity does not follow the size of the number: the hint 610001003 is greater than the
// error 610001002, but the error is the worse result.
constexpr std::int32_t kHinweise = 610001003;
constexpr std::int32_t kFehler = 610001002;
constexpr std::int32_t kFatal = 610301006;

struct Check {
  host::DeliveryInput delivery{""};
  host::ResultList results;
  StepContext context{};
};

TEST(ProcessingSteps, AnswerTheWorstCodeAndStopAtAFatalOne) {
  // The order of the codes must not matter: an error before or after a hint wins. After a fatal
  // code the rest is skipped, so {kFehler, kFatal, 0} runs two steps. The last case shows that -1,
  // which is none of the three codes above, ends the chain as well.
  const struct {
    std::vector<std::int32_t> codes;
    std::int32_t result;
    std::size_t steps;  // that ran
  } cases[] = {{{}, 0, 0},
               {{kHinweise, 0, kFehler}, kFehler, 3},
               {{0, kFehler, kHinweise, 0}, kFehler, 4},
               {{0, kHinweise, 0}, kHinweise, 3},
               {{kFehler, kFatal, 0}, kFatal, 2},
               {{kHinweise, -1, kFatal}, -1, 2}};
  for (const auto& c : cases) {
    ProcessingSteps steps("X");
    for (const std::int32_t code : c.codes) steps.add(std::make_unique<ConstantStep>(code));
    Check check;
    const CapturedLog log;
    EXPECT_EQ(steps.process(check.delivery, check.context, check.results), c.result);
    // The chain logs its own beginning and end, and two lines for each step that ran. An empty
    // chain thus leaves 2 lines, one with three steps 8.
    EXPECT_EQ(log.lines.size(), 2 + 2 * c.steps);
  }
}

TEST(ProcessingSteps, LogEachStepAndItsResult) {
  ProcessingSteps steps("X");
  steps.add(std::make_unique<ConstantStep>(0));
  steps.add(std::make_unique<ConstantStep>(kFatal));
  Check check;
  const CapturedLog log;
  steps.process(check.delivery, check.context, check.results);
  EXPECT_EQ(log.lines, (std::vector<std::string>{"1 Beginne Verarbeitung von X", "1 Beginne X step[0]",
                                                 "1 Beende X step[0]: ZOLT_OK", "1 Beginne X step[1]",
                                                 "1 Beende X step[1]: ZOLT_IO_PARSE_FEHLER",
                                                 "1 Beende Verarbeitung von X"}));
}

// Unlike the chain above, comparisons log only their beginning and the joint result, with no lines
// for the single members.
TEST(NutzdatenComparisons, LogTheirResult) {
  NutzdatenComparisons comparisons("Vergleich");
  comparisons.add(std::make_unique<ConstantComparison>(0));
  comparisons.add(std::make_unique<ConstantComparison>(kFehler));
  const CapturedLog log;
  EXPECT_EQ(comparisons.process({}, OVRDaten(), OVRDaten()), kFehler);
  EXPECT_EQ(log.lines, (std::vector<std::string>{"1 Beginne Vergleich",
                                                 "1 Beende Vergleich, Ergebnis: ZOLT_GLOBAL_PRUEF_FEHLER"}));
}

// The whole way of a delivery with three blocks, the second of which ends the work.
TEST(LoopNutzdaten, RunsItsStepsOnEachBlockUpToAFatalResult) {
  std::size_t calls = 0;
  auto blockSteps = std::make_unique<NutzdatenProcessingSteps>();
  // The same step serves all blocks and takes one code per call: an error for the first block, a
  // fatal code for the second. The 0 for the third must never be fetched.
  blockSteps->add(std::make_unique<ScriptedStep>(std::vector<std::int32_t>{kFehler, kFatal, 0}, calls));
  LoopNutzdaten loop(std::move(blockSteps));

  std::string progress;
  // Collects each progress call as "phase:current/total", so that the order of the calls is tested
  // too.
  const host::HostHandle handle(nullptr, [&](auto phase, std::uint32_t current, std::uint32_t total) {
    progress += std::to_string(static_cast<int>(phase)) + ":" + std::to_string(current) + "/" +
                std::to_string(total) + " ";
  });
  Check check;
  check.context.host = &handle;
  auto blocks = std::make_unique<OVRNutzdatenListe>();
  for (int i = 0; i < 3; ++i) blocks->add(std::make_unique<OVRDaten>());
  check.delivery.setNutzdaten(blocks.release());

  const CapturedLog log;
  EXPECT_EQ(loop.process(check.delivery, check.context, check.results), kFatal);
  EXPECT_EQ(calls, 2u);
  // The count begins at 0 and moves to 1 after the first block. The fatal second block then takes
  // it straight to 3/3, so a host's progress display is completed although the third block was not
  // processed.
  EXPECT_EQ(progress, "30:0/3 30:1/3 30:3/3 ");
  // Blocks are counted from 1 in the log, and the ticket is empty because none was set.
  EXPECT_EQ(log.lines, std::vector<std::string>{"4 Die Pruefung endet bei Nutzdatenblock 2 (Ticket \"\")"});
}

TEST(LoopNutzdaten, RefusesADeliveryThatWasNotRead) {
  LoopNutzdaten loop(std::make_unique<NutzdatenProcessingSteps>());
  // No payload list is set on this delivery. The loop must answer with a code instead of going
  // over a list that is not there.
  Check check;
  const CapturedLog log;
  EXPECT_EQ(loop.process(check.delivery, check.context, check.results), 610001017);
  EXPECT_EQ(log.lines, (std::vector<std::string>{
                           "4 Inkonsistenter Zustand: Nutzdaten liegen nicht im erwarteten Format vor"}));
}

TEST(Steps, CountTheStepsOfAClass) {
  std::size_t calls = 0;
  auto blockSteps = std::make_unique<NutzdatenProcessingSteps>();
  // These steps are only counted and never run, so they can do without codes.
  for (int i = 0; i < 2; ++i)
    blockSteps->add(std::make_unique<ScriptedStep>(std::vector<std::int32_t>{}, calls));
  ProcessingSteps steps("X");
  steps.add(std::make_unique<ConstantStep>(0));
  steps.add(std::make_unique<LoopNutzdaten>(std::move(blockSteps)));

  // The count goes down into the loop, where both scripted steps sit, but leaves out the chain
  // that is asked. The name must match in full, with "class" and namespaces. ScriptedStep stands
  // outside the unnamed namespace, so that its name has no extra part.
  EXPECT_EQ(steps.isA("class zolt::ovr2::ScriptedStep"), 2u);
  EXPECT_EQ(steps.isA("class zolt::ovr2::LoopNutzdaten"), 1u);
  EXPECT_EQ(steps.isA("class zolt::ovr2::ProcessingSteps"), 0u);
  EXPECT_EQ(steps.isA("ScriptedStep"), 0u);
  EXPECT_EQ(steps.isA(""), 0u);
}

}  // namespace
}  // namespace zolt::ovr2
