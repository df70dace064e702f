/*
 * Binds the rules of a rulebook once and then runs them against messages. The constructor of
 * BoundRules lists the parts, generates the rules for mandatory and key fields, sorts the written
 * rules into the document group or their part, and numbers rules of the same name last. At run
 * time checkVorkommen() and checkRegeln() hand each rule an instance. BoundRule::check() then
 * evaluates its condition for each state and reports a finding wherever the condition does not
 * fail, so a condition describes the mistake, not the correct case.
 */
#include "rules/rulebook/bound_rules.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <utility>

#include "rules/base/paths.h"
#include "rules/rulebook/binding.h"
#include "rules/rulebook/read_places.h"
#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0::rulebook {
namespace {

// Few occurrences are visited whether the message holds them or not. Of more only those that it holds.
constexpr Index kFewOccurrences = 5;

// Gives the first state, which is also the sole one for a rule that walks nothing.
IndexVector lowerBounds(const std::vector<LayerSpec>& bounds) {
  IndexVector lower;
  for (const LayerSpec& layer : bounds) lower.push_back(layer.start);
  return lower;
}

void run(const std::vector<const BoundRule*>& regeln, MainValidatorController& controller, Index instance) {
  for (const BoundRule* const regel : regeln) {
    const auto start = controller.startTimer();
    regel->check(controller, instance);
    controller.logElapsedTime(regel->funktion(), instance, start);
  }
}

// Errors run before hints. Regelart::keine would pass both tests and run everything, so the caller
// has to stop it beforehand.
void run(const Regelgruppe& gruppe, MainValidatorController& controller, Index instance, Regelart regelart) {
  if (regelart != Regelart::hinweise) run(gruppe.fehler, controller, instance);
  if (regelart != Regelart::fehler) run(gruppe.hinweise, controller, instance);
}

}  // namespace

BoundRule::BoundRule(const Datenart& datenart, const Regel& regel, std::optional<Formfehler> formfehler)
    : funktion_("mvk_" + regel.name()),
      pfad_(regel.abschnitt() + "/" + regel.name()),
      schluessel_(regel.schluessel()),
      art_(regel.art()),
      formfehler_(formfehler) {
  try {
    Binding binding(datenart, regel);
    bedingung_ = (*regel.bedingung())->bind(binding);
    feld_ = binding.feld().uniqueName;
    meldung_ = binding.message(regel.meldung());
    // Read only after the condition is bound, because binding its filters is what reserves the
    // places.
    memorySize_ = binding.memorySize();
    bounds_ = binding.bounds();
  } catch (const std::logic_error& error) {
    // The path is added here because the messages of Binding do not say which rule they concern.
    throw std::logic_error("Regel " + pfad_ + ": " + error.what());
  }
  walks_ =
      std::any_of(bounds_.begin(), bounds_.end(), [](const LayerSpec& layer) { return layer.isRange(); });
  first_ = IterationState(lowerBounds(bounds_));
}

std::string BoundRule::readPlaces(const Datenart& datenart) const {
  // feld_ holds the unique name, so it is found without a section.
  ReadPlaces places(datenart, datenart.find({}, feld_).gruppenpfad());
  bedingung_->addReadPlaces(places);
  return places.text();
}

IterationSpace BoundRule::statesIn(const MainValidatorController& controller) const {
  std::vector<LayerSpec> bounds = bounds_;
  bool many = false;
  for (std::size_t position = 1; position < bounds.size(); ++position) {
    // A level allowed 3 times keeps its end of 3. One allowed 999 times is cut to the highest
    // index in the message, say 12, and the registry then limits the states further.
    if (bounds[position].end <= kFewOccurrences) continue;
    many = true;
    // Layers are counted without the id, so position 1 of the bounds is layer 0.
    bounds[position].end = std::min(bounds[position].end, controller.getMaxIndexOfLayer(position - 1));
  }
  if (!many) return IterationSpace(std::move(bounds));
  return IterationSpace(std::move(bounds), controller.getValidationContext().getIndexRegistry());
}

void BoundRule::check(MainValidatorController& controller, Index instance) const {
  controller.setCurrentRule(pfad_, art_);
  std::optional<IterationSpace> states;
  if (walks_) {
    states = statesIn(controller);
    // Nothing is left to examine when the given instance lies outside the states of the rule.
    if (!states->restrictTo({&instance, 1})) return;
  }

  // One memory serves all states of this call and is discarded with it, so nothing carries over to
  // the next instance or message.
  CallMemory memory(memorySize_);
  const auto examine = [&](const IterationState& state) {
    if (bedingung_->evaluate({controller, state, memory}) != ValidationResult::fails)
      report(controller, state);
  };
  try {
    if (!states) return examine(first_);
    for (IterationSpaceIterator state = states->begin(); state.hasNext();) examine(state.next());
  } catch (const std::runtime_error& error) {
    // A runtime error ends this rule for the instance but not the run. It is reported at the first
    // state, whichever state raised it; findings already reported stay. A std::logic_error passes
    // through.
    controller.reportEvaluationException(feld_, states ? states->firstState() : first_, schluessel_, error);
  }
}

void BoundRule::report(MainValidatorController& controller, const IterationState& state) const {
  // The generated rules for mandatory and key fields carry a formal error, which takes the place
  // of the rule's own key and message.
  if (formfehler_) {
    controller.reportFormalError(feld_, state, formfehler_->schluessel, formfehler_->error);
  } else {
    controller.reportFinding(feld_, state, schluessel_, meldung_);
  }
}

BoundRules::BoundRules(const Datenart& datenart, const Regelwerk& regelwerk) {
  // The parts must be listed before addRegel() looks them up. The leading slash is dropped so that
  // the name equals the first segment of a section: "/A" becomes "A".
  for (const Stelle& stelle : datenart.stellen())
    if (stelle.isTeil()) teile_.push_back({stelle.pfad.substr(1), stelle.wiederholungen.front(), {}});
  addVorkommen(datenart);

  std::vector<std::pair<std::size_t, const Regel*>> inFormOrder;
  for (const Regel& regel : regelwerk.regeln())
    inFormOrder.emplace_back(datenart.find(regel.abschnitt(), ".").gruppe, &regel);
  // The sort is stable, so rules of the same group keep their order from the rulebook.
  std::stable_sort(inFormOrder.begin(), inFormOrder.end(),
                   [](const auto& a, const auto& b) { return a.first < b.first; });
  // Mistakes are gathered so that one attempt names the faulty rules together, one per line.
  std::string mistakes;
  for (const auto& [gruppe, regel] : inFormOrder) {
    try {
      addRegel(datenart, *regel);
    } catch (const std::logic_error& error) {
      mistakes += (mistakes.empty() ? "" : "\n") + std::string(error.what());
    }
  }
  if (!mistakes.empty()) throw std::logic_error(mistakes);
  nameKopien();
}

void BoundRules::addRegel(const Datenart& datenart, const Regel& regel) {
  // The groups keep this pointer, so regeln_ must not move its elements when it grows.
  const BoundRule* const bound = &regeln_.emplace_back(datenart, regel);
  const std::string name = firstPathSegment(regel.abschnitt());
  Regelgruppe& gruppe =
      regel.isDokument() ? dokument_ : std::find_if(teile_.begin(), teile_.end(), [&](const Teil& teil) {
                                         return teil.name == name;
                                       })->regeln;
  (regel.art() == ErgebnisArt::fehler ? gruppe.fehler : gruppe.hinweise).push_back(bound);
}

// Part by part, first what must be given, then what may not repeat.
void BoundRules::addVorkommen(const Datenart& datenart) {
  // Key rules wait here until the next part begins, which puts them behind the mandatory rules of
  // their own part. The call after the loop releases those of the last part.
  std::vector<const BoundRule*> keys;
  const auto add = [&](Regel regel, const Formfehler& formfehler) {
    return &regeln_.emplace_back(datenart, regel, formfehler);
  };
  const auto endPart = [&] {
    vorkommen_.insert(vorkommen_.end(), keys.begin(), keys.end());
    keys.clear();
  };
  for (const Stelle& stelle : datenart.stellen()) {
    if (stelle.isTeil()) endPart();
    if (!stelle.isFeld()) continue;
    const std::string gruppe = parentPath(stelle.pfad);
    const std::string element(stelle.zeile->name);
    if (stelle.zeile->angaben.pflicht) {
      Regel regel(gruppe, {"vk_vk" + element + "_req", "mandatoryField"}, ErgebnisArt::fehler);
      // A mandatory field is missed only where its group is present; "." is that group, being the
      // section of the rule.
      regel.wenn(vorhanden(".") && leer(stelle.pfad)).melde(stelle.pfad, "");
      vorkommen_.push_back(add(regel, {"mandatoryField", RuntimeFormalErrorEnum::mandatoryField}));
    }
    if (stelle.zeile->angaben.schluessel) {
      const std::string name = "vk_vk" + gruppe.substr(gruppe.rfind('/') + 1) + "_vk_grp_" + element + "_unq";
      // The section is the parent of the group, because duplicates show only when the rows are
      // seen together. For a key in "/A/B" the rule stands in "/A".
      Regel regel(parentPath(gruppe), {name, "uniqueField"}, ErgebnisArt::fehler);
      regel.wenn(doppelt(stelle.pfad)).melde(stelle.pfad, "");
      keys.push_back(add(regel, {"uniqueIndex", RuntimeFormalErrorEnum::uniqueIndex}));
    }
  }
  endPart();
}

// Rules of one name in several sections are told apart by a number, in the order of their paths.
void BoundRules::nameKopien() {
  std::map<std::string, std::map<std::string, BoundRule*>> byName;
  // The inner map sorts by path, which makes the numbers independent of the order of binding. A
  // name used once gets no number; otherwise counting starts at 0.
  for (BoundRule& regel : regeln_)
    if (!byName[regel.funktion()].emplace(regel.pfad(), &regel).second)
      throw std::logic_error("Regel " + regel.pfad() + " gibt es zweimal");
  for (auto& [name, kopien] : byName) {
    std::size_t nummer = 0;
    if (kopien.size() == 1) continue;
    for (auto& [pfad, regel] : kopien) regel->setKopie(nummer++);
  }
}

void BoundRules::checkVorkommen(MainValidatorController& controller) const {
  run(vorkommen_, controller, index::kOpen);
}

void BoundRules::checkRegeln(MainValidatorController& controller, const CheckSettings& settings) const {
  const Regelart regelart = settings.regelart;
  if (regelart == Regelart::keine) return;
  // An enum can hold a number that has no enumerator, so unknown values are refused instead of
  // running both groups.
  if (regelart != Regelart::fehler && regelart != Regelart::hinweise && regelart != Regelart::alle)
    throw std::runtime_error("Regelart " + std::to_string(static_cast<std::int32_t>(regelart)) +
                             " wird nicht unterstuetzt.");

  run(dokument_, controller, index::kOpen, regelart);
  for (const Teil& teil : teile_) {
    if (controller.hasPartInstance(teil.name, 0, 0) == ValidationResult::fails) continue;
    // The highest index is not specific to this part, so it is only an upper limit, and each
    // instance is still asked for before its rules run. With 999 allowed and a highest index of 3,
    // the loop ends at 3.
    const Index last = std::min(controller.getMaxIndexOfLayer(0), teil.wiederholungen);
    for (Index instance = 1; instance <= last; ++instance) {
      if (controller.hasPartInstance(teil.name, instance, 0) != ValidationResult::fails)
        run(teil.regeln, controller, instance, regelart);
    }
  }
}

}  // namespace ostralrules_54_0::rulebook
