/*
 * Checks how the controller turns the outcome of a rule into a finding, an invalid field or an
 * answer of the calling application. A FormalRun supplies the checked payload and the sink; the
 * controller is built over both and shares their state. setCurrentRule fixes the rule name and
 * kind that later reports carry, so it comes before the calls whose findings or messages name the
 * rule. The tests then compare the listing, the message text, the log lines or the thrown
 * exception.
 */
#include "rules/engine/main_controller.h"

#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <utility>

#include "rules/base/exceptions.h"
#include "rules/verifiers/error_lookup.h"
#include "tests/rules/engine/formal_run.h"

namespace ostralrules_54_0 {
namespace {

// The context number comes first, here -2 for none, followed by the indices: first Gebaeude,
// second Einheit, first row.
const IterationState kZweiteEinheit({-2, 1, 2, 1});

// The text of what `action` throws.
template <class Exception>
std::string messageOf(const std::function<void()>& action) {
  // Other exception types pass through and fail the test, so the helper checks the type along with
  // the text.
  try {
    action();
  } catch (const Exception& exception) {
    return exception.what();
  }
  // An action that does not throw shows up as this text in the failed comparison.
  return "nothing thrown";
}

TEST(MainController, ReportsAFindingAsTheRuleSays) {
  FormalRun run(sample::kPayload);
  run.logger.enabled = true;
  MainValidatorController controller(run.ergebnis, run.command);
  // The last row uses a kind outside the three that are named; it is reported as info instead of
  // being dropped.
  const struct {
    ErgebnisArt art;
    ErgebnisArt reported;
    const char* trace;
  } cases[] = {{ErgebnisArt::fehler, ErgebnisArt::fehler, "info: Fuege Fehler ein"},
               {ErgebnisArt::hinweis, ErgebnisArt::hinweis, "info: Fuege Hinweis ein"},
               {ErgebnisArt::info, ErgebnisArt::info, "info: Fuege Info ein"},
               {static_cast<ErgebnisArt>(7), ErgebnisArt::info, "info: Fuege Info ein"}};
  for (const auto& c : cases) {
    // Findings and lines of the previous row must go, or the check for the trace line could be met
    // by an older one.
    run.ergebnis.findings.clear();
    run.logger.lines.clear();
    controller.setCurrentRule("/Vermietung/Miete_negativ", c.art);
    for (int i = 0; i < 2; ++i)  // the same again is a finding of its own
      controller.reportFinding("Miete", kZweiteEinheit, "Verm_1", "Einheit $#1$: $Miete@-2@e@e@1.Wert$");

    EXPECT_EQ(run.ergebnis.listing(),
              "Verm_1 /Gebaeude/Einheit/Miete -2,1,2,1; Verm_1 /Gebaeude/Einheit/Miete -2,1,2,1");
    const auto& finding = run.ergebnis.findings.at(0);
    EXPECT_EQ(finding.art, c.reported);
    EXPECT_EQ(finding.regel, "/Vermietung/Miete_negativ");
    // "$#1$" gives the second index, counted from 0 without the context number: {1,2,1} gives 2.
    // The field reference resolves to the same unit, whose rent in the payload is -120.50.
    EXPECT_EQ(finding.text, "Einheit 2: -120.50");
    EXPECT_TRUE(run.logger.contains(c.trace));
  }
}

// The payload uses context number 7, while the run counts its contexts from 1. Without
// keepMappedId the finding carries the 1 of the iteration state, with it the caller's own 7.
TEST(MainController, NumbersContextsAsTheRunOrThePayloadDoes) {
  FormalRun run;
  run.add("/Beteiligter/Nummer", {1, 1}, "17", 7);
  run.check();
  MainValidatorController controller(run.ergebnis, run.command);
  for (const bool keepMappedId : {false, true}) {
    controller.setCurrentRule("/R", ErgebnisArt::fehler, keepMappedId);
    controller.reportFinding("Nummer", IterationState({1, 1, 1}), "k", "");
  }
  EXPECT_EQ(run.ergebnis.listing(), "k /Beteiligter/Nummer 1,1,1; k /Beteiligter/Nummer 7,1,1");
}

TEST(MainController, ReportsNothingWhenTheMessageCannotBeFilled) {
  FormalRun run(sample::kPayload);
  MainValidatorController controller(run.ergebnis, run.command);
  // The template names a field without the address it needs. The message is filled before the sink
  // is called, so the exception leaves no half-finished finding behind.
  EXPECT_THROW(controller.reportFinding("Miete", kZweiteEinheit, "k", "$Miete$"), std::runtime_error);
  EXPECT_EQ(run.ergebnis.listing(), "");
}

TEST(MainController, SaysWhyARuleCouldNotBeEvaluated) {
  FormalRun run(sample::kPayload);
  MainValidatorController controller(run.ergebnis, run.command);
  controller.setCurrentRule("/R", ErgebnisArt::hinweis);
  // The text of the exception contains '$' signs and even a valid placeholder. It must appear
  // unchanged: were it treated as a template, '$#1$' would be replaced or the filling would fail.
  controller.reportEvaluationException("Miete", kZweiteEinheit, "k",
                                       std::runtime_error("'a$b' und '$#1$' sind keine Zahlen"));
  ASSERT_EQ(run.ergebnis.findings.size(), 1u);
  EXPECT_EQ(run.ergebnis.findings[0].art, ErgebnisArt::hinweis);
  EXPECT_EQ(run.ergebnis.findings[0].text,
            "Es trat ein Fehler beim Auswerten der Datenprüfung auf: 'a$b' und '$#1$' sind keine Zahlen");
}

TEST(MainController, ReportsFormalErrorsAndKeepsTheFieldInvalid) {
  // Both modes have to mark the fields invalid; they differ in whether the errors are reported.
  for (const Regelart regelart : {Regelart::alle, Regelart::hinweise}) {
    CheckSettings settings = testSettings();
    settings.regelart = regelart;
    FormalRun run(sample::kPayload, settings);
    MainValidatorController controller(run.ergebnis, run.command);
    // The rule is set to hint on purpose: a formal error ignores it and is reported as an error
    // under the name "formalePruefung", as checked below.
    controller.setCurrentRule("/R", ErgebnisArt::hinweis);
    controller.reportFormalError("Wohnflaeche", IterationState({-2, 2, 1, 1}), "mandatoryField",
                                 RuntimeFormalErrorEnum::mandatoryField);
    controller.reportFormalError("Lage", kZweiteEinheit, "uniqueIndex", RuntimeFormalErrorEnum::uniqueIndex);

    const RtInternalIdentifier lage("Lage", {1, 2, 1}, index::kNoContext);
    // The payload has a value for this field that passed the formal check. The error found later
    // by a rule must override that, so that further rules do not read it.
    EXPECT_EQ(run.context().read(lage).status, FieldStatus::invalid);
    EXPECT_EQ(run.context().formallyInvalidExternals().size(), 2u);
    if (regelart == Regelart::hinweise) {
      EXPECT_EQ(run.ergebnis.listing(), "");
      continue;
    }
    EXPECT_EQ(run.ergebnis.listing(),
              "mandatoryField /Gebaeude/Einheit/Wohnflaeche -2,2,1,1; "
              "uniqueIndex /Gebaeude/Einheit/Lage -2,1,2,1");
    const auto& finding = run.ergebnis.findings.at(1);
    EXPECT_EQ(finding.art, ErgebnisArt::fehler);
    EXPECT_EQ(finding.regel, "formalePruefung");
    EXPECT_EQ(finding.text,
              "'$/[]/Gebaeude[1]/Einheit[2]/Lage[1]$': Die Werte des Feldes müssen eindeutig sein.");
  }
}

TEST(MainController, FillsTheMessageThatAMandatoryFieldBringsAlong) {
  auto felder = sample::kFelder;
  // This relies on the order of the sample table: entry 1 has to be "/Vermieter/Name", known to
  // rules as "Name_0". The change is made in a copy, so other tests keep the original.
  FieldRecord& name = felder[1];
  name.explicitlyMandatory = true;
  name.customErrorMessageForRequired = "$Feld$: $Feld.Wert$, $<fieldName>.Value$ und $<fieldName>.Value$";
  const auto model = sample::makeDatenart(sample::kDatenart, sample::kGruppen, felder);
  FormalRun run(testSettings(), model->metaDataValidierung());
  run.add("/Vermieter/Name", {1, 1}, "Abel");
  run.check();
  MainValidatorController controller(run.ergebnis, run.command);
  controller.reportFormalError("Name_0", IterationState({-2, 1, 1}), "mandatoryField",
                               RuntimeFormalErrorEnum::mandatoryField);
  ASSERT_EQ(run.ergebnis.findings.size(), 1u);
  // A reference to the field itself gives its full path between '$' signs, while the three forms
  // that ask for the value each give "Abel".
  EXPECT_EQ(run.ergebnis.findings[0].text, "$/[]/Vermieter[1]/Name[1]$: Abel, Abel und Abel");
}

class Bedingung final : public IApplikationsBed {
 public:
  // Wraps a function as an application condition, so each test case can be a lambda. It is handed
  // the identifier and the set of formally invalid fields; the remaining arguments are ignored.
  explicit Bedingung(std::function<bool(const IIdentifier&, const IdentifierSet&)> evaluate)
      : evaluate_(std::move(evaluate)) {}
  bool evaluate(const IDaten&, const IIdentifier& identifier, const IdentifierSet&,
                const IdentifierSet& formalUngueltig, ILogger&) override {
    return evaluate_(identifier, formalUngueltig);
  }

 private:
  std::function<bool(const IIdentifier&, const IdentifierSet&)> evaluate_;
};

TEST(MainController, AsksTheCallingApplication) {
  // Answers true when the field is in the invalid set. The 31st of February puts the date of
  // Gebaeude 2 there, so the condition holds for 2 and fails for 1.
  Bedingung isInvalid([](const IIdentifier& identifier, const IdentifierSet& formalUngueltig) {
    return formalUngueltig.contains(RtExternalIdentifier(identifier));
  });
  Bedingung fails([](auto&, auto&) -> bool { throw std::logic_error("kaputt"); });
  // An int is not derived from std::exception, so this reaches the path for unknown exceptions,
  // whose message has no text to quote.
  Bedingung failsOddly([](auto&, auto&) -> bool { throw 1; });
  // The map holds plain pointers, so the conditions are declared before the run and outlive it.
  const ApplikationsBedingungen bedingungen{
      {"ungueltig", &isInvalid}, {"wirft", &fails}, {"wirftZahl", &failsOddly}};
  FormalRun run(testSettings(), sample::meta(), bedingungen);
  run.add("/Gebaeude/Anschaffung", {2, 1}, "31.02.2020");
  run.check();
  // Switched on after check(), so that lines of the formal check do not disturb the test for an
  // empty log below.
  run.logger.enabled = true;
  MainValidatorController controller(run.ergebnis, run.command);
  controller.setCurrentRule("/R", ErgebnisArt::fehler);

  const auto ask = [&](const char* name, Index gebaeude = 1) {
    return controller.evaluateApplicationCondition(name, {"Anschaffung", {gebaeude, 1}, index::kNoContext});
  };
  EXPECT_EQ(ask("ungueltig", 1), ValidationResult::fails);
  EXPECT_EQ(ask("ungueltig", 2), ValidationResult::holds);
  EXPECT_EQ(messageOf<ValidatorException>([&] { ask("fehlt"); }),
            "Applikationsbedingung 'fehlt' für Regel '/R' fehlt");
  // A missing condition throws without logging. This has to be checked before the throwing
  // conditions are asked, because the first of those writes an error line.
  EXPECT_TRUE(run.logger.lines.empty());

  const std::string text = "Applikationsbedingung 'wirft' in Regel '/R' wirft Exception: 'kaputt'.";
  EXPECT_EQ(messageOf<ValidatorException>([&] { ask("wirft"); }), text);
  EXPECT_TRUE(run.logger.contains("error: " + text));
  EXPECT_EQ(messageOf<ValidatorException>([&] { ask("wirftZahl"); }),
            "Applikationsbedingung 'wirftZahl' in Regel '/R' wirft unbekannte Exception");
}

}  // namespace
}  // namespace ostralrules_54_0
