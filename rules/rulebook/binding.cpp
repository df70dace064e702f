#include "rules/rulebook/binding.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <stdexcept>
#include <utility>

#include "rules/base/paths.h"

namespace ostralrules_54_0::rulebook {
namespace {

// The position in an address of the innermost level that can repeat; 0, which is the id, without one.
std::size_t innermostRepetition(const Stelle& stelle) {
  const auto last = std::find_if(stelle.wiederholungen.rbegin(), stelle.wiederholungen.rend(),
                                 [](Index wiederholungen) { return wiederholungen > 1; });
  return static_cast<std::size_t>(std::distance(last, stelle.wiederholungen.rend()));
}

std::string referenceText(const FieldReference& reference) {
  std::string text = reference.name();
  for (const LayerSpec& layer : reference.allLayers())
    text += layer.start == index::kCurrent ? "@e" : "@" + std::to_string(layer.start);
  return text;
}

}  // namespace

Binding::Binding(const Datenart& datenart, const Regel& regel)
    : datenart_(datenart), abschnitt_(regel.abschnitt()), feld_(&datenart.find(abschnitt_, regel.feld())) {
  if (!feld_->isFeld()) throw std::logic_error(regel.feld() + " ist kein Feld");
  if (!regel.bedingung()) throw std::logic_error("keine Bedingung");
  const std::size_t levels = feld_->wiederholungen.size();
  bounds_.assign(levels + 1, LayerSpec{1, 1});
  bounds_.front() = {index::kNoContext, index::kNoContext};
  walked_.resize(levels + 1);

  const Stelle& abschnitt = datenart.find(abschnitt_, ".");
  if (!regel.isDokument()) walk(abschnitt, 1);  // its part
  std::vector<const Verweis*> verweise;
  (*regel.bedingung())->collect(verweise);
  for (const Verweis* verweis : verweise) {
    const Stelle& stelle = find(*verweis);
    if (!verweis->alle && verweis->schluessel.empty()) walk(stelle, stelle.wiederholungen.size());
  }
}

// The first levels of a path: the rule visits the occurrences of those that repeat.
void Binding::walk(const Stelle& stelle, std::size_t levels) {
  for (std::size_t i = 0; i < levels; ++i) {
    if (stelle.wiederholungen[i] == 1) continue;
    std::string gruppe = pathPrefix(stelle.pfad, i);
    if (i + 1 >= feld_->wiederholungen.size())
      throw std::logic_error("meint ein bestimmtes Vorkommen von " + gruppe + ", aber " + feld_->pfad +
                             " steht nicht darin");
    if (!walked_[i + 1].empty() && walked_[i + 1] != gruppe)
      throw std::logic_error("prueft " + gruppe + " und " + walked_[i + 1] + " zugleich");
    walked_[i + 1] = std::move(gruppe);
    bounds_[i + 1].end = stelle.wiederholungen[i];
  }
}

const Stelle& Binding::find(const Verweis& verweis) const {
  const Stelle& stelle = datenart_.find(abschnitt_, verweis.name);
  if (!verweis.spalte.empty() && !hasSpalte(stelle, verweis.spalte))
    throw std::logic_error(verweis.name + " hat keine Spalte " + verweis.spalte);
  return stelle;
}

FieldReference Binding::reference(const Verweis& verweis) const {
  if (verweis.hier && !inFilter_) throw std::logic_error("hier() steht nicht in mit()");
  const Stelle& stelle = find(verweis);
  SemanticIndexTemplateBuilder builder;
  builder.name(stelle.isFeld() ? stelle.uniqueName : stelle.pfad)
      .field(stelle.isFeld())
      .qualifier(verweis.spalte)
      .outer(verweis.hier)
      .start(index::kNoContext);
  if (!verweis.schluessel.empty()) builder.semanticIndexText(verweis.schluessel);

  const std::size_t innermost = innermostRepetition(stelle);
  for (std::size_t position = 1; position <= stelle.wiederholungen.size(); ++position) {
    const Index wiederholungen = stelle.wiederholungen[position - 1];
    const bool current = inFilter_ || walks(position);
    if (wiederholungen == 1) {
      builder.addIndex(1);
    } else if (position == innermost && !verweis.schluessel.empty()) {
      builder.addIndex(index::kByKey);
    } else if (verweis.alle && (position == innermost || !current)) {
      builder.addIndexRange(1, wiederholungen);
    } else {
      builder.addIndex(current ? index::kCurrent : 1);
    }
  }
  return builder.build();
}

BoundReferences Binding::references(const std::vector<Verweis>& verweise) {
  RuntimeController::References references;
  std::vector<BoundReferences::Filter> filters;
  for (const Verweis& verweis : verweise) {
    references.push_back(reference(verweis));
    if (!verweis.filter) continue;
    if (inFilter_) throw std::logic_error("mit() steht in mit()");
    inFilter_ = true;
    filters.resize(verweise.size());
    filters[references.size() - 1] = (*verweis.filter)->bind(*this);
    inFilter_ = false;
  }
  const std::size_t memoryPlace = filters.empty() ? 0 : reserveMemory();
  return BoundReferences(std::move(references), std::move(filters), memoryPlace);
}

std::string Binding::message(std::string_view meldung) const {
  std::string message;
  while (true) {
    const std::size_t begin = meldung.find('$');
    message += meldung.substr(0, begin);
    if (begin == std::string_view::npos) return message;
    const std::size_t end = meldung.find('$', begin + 1);
    if (end == std::string_view::npos) throw std::logic_error("ein Platzhalter der Meldung hat kein Ende");
    message += "$" + placeholder(meldung.substr(begin + 1, end - begin - 1)) + "$";
    meldung.remove_prefix(end + 1);
  }
}

std::string Binding::placeholder(std::string_view text) const {
  if (text.starts_with('#')) {
    std::size_t level = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), level);
    if (error != std::errc() || end != text.data() + text.size() || level + 1 >= bounds_.size())
      throw std::logic_error("die Meldung nennt eine unbekannte Ebene " + std::string(text));
    return std::string(text);
  }
  const std::size_t end = std::min(text.find(".Wert"), text.find("->"));
  const std::string_view what = end == std::string_view::npos ? "" : text.substr(end);
  const Verweis verweis{.name = std::string(text.substr(0, end)),
                        .spalte = what.starts_with("->") ? std::string(what.substr(2)) : ""};
  return referenceText(reference(verweis)) + std::string(what);
}

void Binding::requireWert(const Verweis& verweis, std::string_view wert) const {
  if (!canHold(find(verweis), verweis.spalte, wert))
    throw std::logic_error(verweis.name + " kennt den Wert " + std::string(wert) + " nicht");
}

}  // namespace ostralrules_54_0::rulebook
