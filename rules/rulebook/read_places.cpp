/*
 * Writes the places that a bound rule reads as text. References come in through add and
 * addRepetition, show turns each into a path with its occurrences, and text joins them. A filter
 * is collected in a ReadPlaces of its own, whose around_ leads back to the rule.
 */
#include "rules/rulebook/read_places.h"

#include <algorithm>
#include <utility>

#include "rules/base/paths.h"
#include "rules/model/iteration.h"

namespace ostralrules_54_0::rulebook {
namespace {

constexpr std::size_t kNone = 0;  // the position of the id, which never repeats

// Which occurrences are read at a position of the address; empty for the one that the rule is checking.
std::string occurrences(const FieldReference& reference, std::size_t position, bool isRepetition) {
  const LayerSpec& layer = reference.allLayers()[position];
  if (layer.isRange() || isRepetition) return "[*]";
  if (layer.start != index::kByKey) return {};
  // No rule is running here, so the key is resolved with an empty IterationState.
  return "[" + reference.semanticIndexTemplate().resolve(IterationState()).text() + "]";
}

}  // namespace

std::string ReadPlaces::show(const FieldReference& reference, std::size_t repetition) const {
  const std::string& pfad = datenart_.find({}, reference.name()).pfad;
  const std::size_t levels = countSlashes(pfad);
  std::string place;
  // Position 0 is the id, so the path starts at 1: "/Verein/Konto/Bank" with repetition 2 becomes
  // "/Verein/Konto[*]/Bank".
  for (std::size_t position = 1; position <= levels; ++position) {
    const std::string level = pathPrefix(pfad, position - 1);
    place += level.substr(level.rfind('/')) + occurrences(reference, position, position == repetition);
  }
  // Compared after the occurrences are put in: "/Verein/Konto[*]/Bank" does not begin with
  // "/Verein/Konto/" and so keeps its whole path.
  if (place == gruppe_) {
    place = ".";
  } else if (place.starts_with(gruppe_ + "/")) {
    place.erase(0, gruppe_.size() + 1);
  }
  return reference.qualifier().empty() ? place : place + "->" + reference.qualifier();
}

void ReadPlaces::add(const FieldReference& reference, const Bound<ValidationResult>* filter) {
  // An outer reference belongs to the rule, so its short paths begin in the rule's group. It needs
  // around_, which is null outside a filter.
  if (reference.outer()) return add("hier " + around_->show(reference, kNone));
  std::string place = show(reference, kNone);
  if (filter) {
    ReadPlaces kept(datenart_, datenart_.find({}, reference.name()).gruppenpfad(), this);
    filter->addReadPlaces(kept);
    place += " mit (" + kept.text() + ")";
  }
  add(std::move(place));
}

void ReadPlaces::addRepetition(const FieldReference& reference, std::size_t position) {
  add(show(reference, position));
}

void ReadPlaces::add(std::string place) {
  if (std::find(places_.begin(), places_.end(), place) == places_.end()) places_.push_back(std::move(place));
}

std::string ReadPlaces::text() const {
  std::string text;
  for (const std::string& place : places_) text += (text.empty() ? "" : ", ") + place;
  return text;
}

}  // namespace ostralrules_54_0::rulebook
