// The rules of a Datenart, ready to run.
//
// What can be worked out from the rule and the form is worked out once: addresses, the occurrences to visit,
// the order. After construction everything is only read, by any number of threads.
#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "rules/engine/main_controller.h"
#include "rules/engine/validator.h"
#include "rules/model/iteration.h"
#include "rules/rulebook/ausdruck.h"
#include "rules/rulebook/datenart.h"
#include "rules/rulebook/regel.h"

namespace ostralrules_54_0::rulebook {

// What a rule about the form itself reports: a field that is missing, or a key that repeats.
struct Formfehler {
  std::string_view schluessel;
  RuntimeFormalErrorEnum error;
};

class BoundRule {
 public:
  // Throws std::logic_error for a rule that cannot be bound. With `formfehler` the rule reports that; the key
  // of the rule then only stands with a failure of its evaluation.
  BoundRule(const Datenart& datenart, const Regel& regel, std::optional<Formfehler> formfehler = {});

  // Reports each state that the condition does not rule out. `instance` is the occurrence of the part to look
  // at, index::kOpen for all.
  void check(MainValidatorController& controller, Index instance) const;

  const std::string& funktion() const { return funktion_; }  // "mvk_Ordnungsbegriff_fehlt", for the trace
  const std::string& pfad() const { return pfad_; }
  // The key of its findings.
  std::string_view schluessel() const { return formfehler_ ? formfehler_->schluessel : schluessel_; }
  const std::string& feld() const { return feld_; }
  const std::string& meldung() const { return meldung_; }
  const std::vector<LayerSpec>& bounds() const { return bounds_; }

  // What its condition reads (read_places.h). Takes the Datenart that the rule was made with.
  std::string readPlaces(const Datenart& datenart) const;

  void setKopie(std::size_t nummer) { funktion_ += "_" + std::to_string(nummer); }

 private:
  IterationSpace statesIn(const MainValidatorController& controller) const;
  void report(MainValidatorController& controller, const IterationState& state) const;

  std::string funktion_;
  std::string pfad_;
  std::string schluessel_;
  std::string feld_;
  std::string meldung_;
  ErgebnisArt art_;
  std::optional<Formfehler> formfehler_;
  std::unique_ptr<const Bound<ValidationResult>> bedingung_;
  std::size_t memorySize_;
  std::vector<LayerSpec> bounds_;
  bool walks_;            // more than one state
  IterationState first_;  // the only state of a rule that does not walk
};

// Rules that run one after the other on the same thing.
struct Regelgruppe {
  std::vector<const BoundRule*> fehler;
  std::vector<const BoundRule*> hinweise;
};

class BoundRules final : public IValidatorIntern {
 public:
  // A part of the message, a group at the top level, and the rules that run on each of its occurrences.
  struct Teil {
    std::string name;
    Index wiederholungen;
    Regelgruppe regeln;
  };

  // Keeps nothing of its arguments. Throws std::logic_error with a line for each rule that cannot be bound.
  BoundRules(const Datenart& datenart, const Regelwerk& regelwerk);

  // Rules that follow from the outline alone: mandatory fields and keys.
  void checkVorkommen(MainValidatorController& controller) const override;
  // First the rules on the whole message, then part by part and occurrence by occurrence.
  void checkRegeln(MainValidatorController& controller, const CheckSettings& settings) const override;

  const std::vector<const BoundRule*>& vorkommen() const { return vorkommen_; }
  const Regelgruppe& dokument() const { return dokument_; }
  const std::vector<Teil>& teile() const { return teile_; }

 private:
  void addRegel(const Datenart& datenart, const Regel& regel);
  void addVorkommen(const Datenart& datenart);
  void nameKopien();

  std::deque<BoundRule> regeln_;
  std::vector<const BoundRule*> vorkommen_;
  Regelgruppe dokument_;
  std::vector<Teil> teile_;
};

}  // namespace ostralrules_54_0::rulebook
