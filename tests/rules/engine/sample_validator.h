// A validator for the sample Datenart "Vermietung", with a handful of rules that use every way to address a
// field: the occurrence itself, a group around it, a range and a key.
//
//   Payload payload;
//   payload.read(sample::kPayload, sample::readerSettings());
//   sample::Validator().checkAll(payload.daten, {}, ergebnis, testSettings(), logger);  // finds nothing
#pragma once

#include <algorithm>
#include <boost/any.hpp>
#include <functional>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "rules/engine/main_controller.h"
#include "rules/engine/repetition_cache.h"
#include "rules/engine/validation_command.h"
#include "rules/verifiers/error_lookup.h"
#include "tests/rules/engine/rule_questions.h"
#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0::sample {

// A rule as data. The condition describes the fault, not the correct state: any answer but fails
// leads to a finding, undetermined included.
struct Regel {
  const char* schluessel;  // that of its findings
  ErgebnisArt art;
  std::vector<LayerSpec> bounds;  // where it looks, the id first
  // The field that the finding is attached to, which need not be the one examined: MietenNegativ
  // adds up Miete and reports at Anschaffung.
  const char* feld;
  // Parts between dollar signs are placeholders, either a field reference or an index, where #0 is
  // the Gebaeude and #1 the Einheit.
  const char* meldung;
  std::function<ValidationResult(const RuntimeController&, const IterationState&)> bedingung;
};

inline const std::vector<LayerSpec> kFeldDesVermieters = {{-2, -2}, {1, 1}, {1, 1}};
// 99999 is only an upper limit; visit cuts it down to what the payload holds.
inline const std::vector<LayerSpec> kFeldDesGebaeudes = {{-2, -2}, {1, 99999}, {1, 1}};
inline const std::vector<LayerSpec> kFeldDerEinheit = {{-2, -2}, {1, 99999}, {1, 20}, {1, 1}};

// Both checks walk the occurrences with visit and report through the controller. They are const
// and keep nothing between calls, since the cache of repetitions lives inside checkVorkommen.
class Regeln final : public IValidatorIntern {
 public:
  void checkVorkommen(MainValidatorController& controller) const override {
    visit(controller, kFeldDesVermieters, [&](const IterationState& state) {
      // Reports a Vermieter who is there without a Steuernummer. An absent field answers
      // undetermined and not holds, so the comparison has to be with fails; asking for holds would
      // miss the very case.
      if (both(controller.allGroupsPresent(state, vermieter_),
               controller.allFieldsEmpty(state, steuernummer_)) == ValidationResult::fails)
        return;
      controller.reportFormalError("Steuernummer", state, "mandatoryField",
                                   RuntimeFormalErrorEnum::mandatoryField);
    });

    // Declared outside the visitor because the Einheiten of one Gebaeude share it.
    RepetitionNotUniqueErrorCache repeated;
    visit(controller, kFeldDerEinheit, [&](const IterationState& state) {
      // Position 0 is the id and 1 the Gebaeude. The clearing relies on the bounds starting at 1
      // and on the Einheit running faster than the Gebaeude.
      if (state.getIndex(2) == 1) repeated.clear();  // the next Gebaeude
      if (controller.isRepetitionNotUnique(state, lage_, {2}, repeated) == ValidationResult::fails) return;
      controller.reportFormalError("Lage", state, "uniqueIndex", RuntimeFormalErrorEnum::uniqueIndex);
    });
  }

  // Runs the rules one after the other, without looking at the settings. The try encloses the
  // whole walk, so an exception ends the rule at that occurrence, and the next rule still runs.
  void checkRegeln(MainValidatorController& controller, const CheckSettings&) const override {
    for (const Regel& regel : regeln_) {
      // Set before the condition is evaluated, so that the controller knows the rule in whose name
      // it works.
      controller.setCurrentRule(regel.schluessel, regel.art);
      try {
        visit(controller, regel.bounds, [&](const IterationState& state) {
          if (regel.bedingung(controller, state) != ValidationResult::fails)
            controller.reportFinding(regel.feld, state, regel.schluessel, regel.meldung);
        });
      } catch (const std::runtime_error& error) {
        // The state that threw is local to the walk and out of reach here, so the first one of the
        // rule's own bounds stands for it.
        const IterationState first = IterationSpace(regel.bounds).firstState();
        controller.reportEvaluationException(regel.feld, first, regel.schluessel, error);
      }
    }
  }

 private:
  // The occurrences that the payload holds, and the first of each group.
  template <class Visitor>
  static void visit(const MainValidatorController& controller, std::vector<LayerSpec> bounds,
                    Visitor visitor) {
    // Starts at 1 because bounds[0] is the id; bounds[i] therefore belongs to layer i - 1. If the
    // highest Gebaeude is 3, {1, 99999} becomes {1, 3}. The bounds are a copy, so the shared
    // constants keep their limits.
    for (std::size_t i = 1; i < bounds.size(); ++i)
      bounds[i].end = std::min(bounds[i].end, controller.getMaxIndexOfLayer(i - 1));
    const IterationSpace space(std::move(bounds), controller.getValidationContext().getIndexRegistry());
    // There is no step in the loop head, as next() both returns a state and moves on.
    for (IterationSpaceIterator states = space.begin(); states.hasNext();) visitor(states.next());
  }

  const RuntimeController::References vermieter_ = bezuege("/Vermieter@-2@1");
  const RuntimeController::References steuernummer_ = bezuege("Steuernummer@-2@1@1");
  // Compared between the Einheiten of a Gebaeude, hence e for both; the references to the
  // Vermieter are fixed at 1.
  const RuntimeController::References lage_ = bezuege("Lage@-2@e@e@1");
  // Each condition captures its references by value, so they are parsed once, when Regeln is
  // built, and not for each occurrence.
  const std::vector<Regel> regeln_ = {
      {"NameAusZiffern", ErgebnisArt::fehler, kFeldDesVermieters, "Name_0",
       "$Name_0@-2@1@1.Wert$ ist kein Name.",
       [name = bezug("Name_0@-2@1@1")](const RuntimeController& c, const IterationState& state) {
         // Here a match is the fault: a name such as "12 34" consists of digits and blanks only.
         return c.matchesPattern(Vergleichsoperator::equal, c.getString(state, name), "[\\d ]+");
       }},
      {"AnschaffungInZukunft", ErgebnisArt::fehler, kFeldDesGebaeudes, "Anschaffung",
       "Gebäude $#0$ ist noch nicht angeschafft.",
       [anschaffung = bezug("Anschaffung@-2@e@1")](const RuntimeController& c, const IterationState& state) {
         return c.compareDates(Vergleichsoperator::greater, c.getDate(state, anschaffung),
                               c.getCurrentDate());
       }},
      {"MietzeitVorAnschaffung", ErgebnisArt::fehler, kFeldDerEinheit, "Mietzeit",
       "Einheit $#1$ war vermietet, bevor es $Anschaffung@-2@e@1$ gab.",
       [mietzeit = bezug("Mietzeit@-2@e@e@1"), anschaffung = bezug("Anschaffung@-2@e@1")](
           const RuntimeController& c, const IterationState& state) {
         // The state names an Einheit, but Anschaffung takes only the Gebaeude from it, so each
         // Einheit is compared with the date of its own Gebaeude.
         return c.compareDates(Vergleichsoperator::less, c.getRangeStart(state, mietzeit),
                               c.getDate(state, anschaffung));
       }},
      {"MietenNegativ", ErgebnisArt::hinweis, kFeldDesGebaeudes, "Anschaffung",
       "Die Mieten des Gebäudes sind zusammen negativ.",
       [mieten = bezuege("Miete@-2@e@1-20@1")](const RuntimeController& c, const IterationState& state) {
         // Only the sum counts: 100 and -150 give -50 and are reported, 200 and -150 are not.
         return c.compareNumbers(Vergleichsoperator::less, c.summe(state, mieten),
                                 OVRRationalNumber(0, false, false, false, false));
       }},
      {"ErdgeschossOhneMiete", ErgebnisArt::info, kFeldDesGebaeudes, "Anschaffung",
       "Das Erdgeschoss von Gebäude $#0$ bringt nichts ein.",
       [gebaeude = bezuege("/Gebaeude@-2@e"), miete = bezuege("Miete@-2@e@-4@1#\"EG\"")](
           const RuntimeController& c, const IterationState& state) {
         // The -4 finds the Einheit by its key, here the Lage EG, wherever it stands in the
         // Gebaeude. The first half keeps a Gebaeude that is not there from being reported.
         return both(c.allGroupsPresent(state, gebaeude), c.allFieldsEmpty(state, miete));
       }},
  };
};

// Runs all rules, whatever the settings ask for.
class Validator final : public IOVValidator {
 public:
  void checkAll(const IDaten& daten, const ApplikationsBedingungen& bedingungen, IErgebnis& ergebnis,
                const CheckSettings& settings, ILogger& logger) const override {
    // The command is made anew for each call from the caller's settings, data and conditions; only
    // the rules are shared.
    ValidationCommand(regeln_, settings, meta(), logger, daten, bedingungen).execute(ergebnis);
  }
  const IMetaDatenartVZApp& getMeta() const override { return datenart(); }
  boost::any getProperty(std::string_view key) const override { return datenart().getWert(key); }

 private:
  Regeln regeln_;
};

}  // namespace ostralrules_54_0::sample
