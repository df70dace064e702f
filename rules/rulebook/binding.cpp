/*
 * Turns the names that a rule uses into field references with an index for each level, and rejects
 * with std::logic_error what has no clear meaning. The constructor settles first which levels the
 * rule iterates over and keeps them in bounds_. reference() and message() then measure names
 * against these bounds, so they depend on that work being complete. While references() binds the
 * condition of a filter it sets zeilengruppe_, and find() and layer() then resolve names against
 * the group of the row instead of the section of the rule.
 */
#include "rules/rulebook/binding.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <stdexcept>
#include <utility>
#include <variant>

#include "rules/base/paths.h"
#include "rules/base/pattern.h"
#include "rules/base/utf8.h"

namespace ostralrules_54_0::rulebook {
namespace {

// The position in an address of the innermost level that can repeat; 0, which is the id, without one.
std::size_t innermostRepetition(const Stelle& stelle) {
  // Searches from the inside out; the distance to rend() is then already the position counted from
  // 1. Levels {3, 5, 1} give 2, levels {1, 1} give 0.
  const auto last = std::find_if(stelle.wiederholungen.rbegin(), stelle.wiederholungen.rend(),
                                 [](Index wiederholungen) { return wiederholungen > 1; });
  return static_cast<std::size_t>(std::distance(last, stelle.wiederholungen.rend()));
}

// The group at a position of an address: "/A/B" of "/A/B/C" at 2.
std::string gruppeAt(const std::string& pfad, std::size_t position) { return pathPrefix(pfad, position - 1); }

// How many levels a name fixes: all but those that alle() or a key leaves open.
std::size_t fixedLevels(const Verweis& verweis, const Stelle& stelle) {
  // Nothing is demanded of the outer levels here: layer() later pins those that other names have
  // made the rule walk.
  if (verweis.alle) return 0;
  // Levels {3, 5, 1} have their innermost repetition at 2, so a key leaves 1 level fixed. max()
  // keeps the subtraction from wrapping around where nothing repeats; requireSchluessel() rejects
  // that case later.
  return verweis.schluessel ? std::max<std::size_t>(innermostRepetition(stelle), 1) - 1
                            : stelle.wiederholungen.size();
}

std::string referenceText(const FieldReference& reference) {
  std::string text = reference.name();
  // Only the start of a layer is written. That is enough because placeholder() builds its
  // references without alle(), so no layer is an open range.
  for (const LayerSpec& layer : reference.allLayers())
    text += layer.start == index::kCurrent ? "@e" : "@" + std::to_string(layer.start);
  return text;
}

template <class Record>
bool hasFormat(const Stelle& stelle) {
  // A line without a format counts as neither number nor date, so such a field is compared as
  // text.
  const auto& format = stelle.zeile->format;
  return format && std::holds_alternative<Record>(*format);
}

}  // namespace

bool isZahl(std::string_view wert) {
  // Comma and point both separate decimals, and a digit is needed on at least one side: "7." and
  // ",5" fit, "-" does not. Being static, the pattern is built once, at the first call.
  static const Pattern zahl("-?([0-9]+[.,]?[0-9]*|[.,][0-9]+)");
  return zahl.matches(wert);
}

Binding::Binding(const Datenart& datenart, const Regel& regel)
    : datenart_(datenart), abschnitt_(regel.abschnitt()), isDokument_(regel.isDokument()) {
  if (regel.feld().empty()) throw std::logic_error("keine Meldung");
  // Only the address is kept, so the Datenart must outlive the Binding. It is set before the first
  // walk(), which compares each repeating group with the path of this field.
  feld_ = &datenart.find(abschnitt_, regel.feld());
  if (!feld_->isFeld()) throw std::logic_error(regel.feld() + " ist kein Feld");
  if (!regel.bedingung()) throw std::logic_error("keine Bedingung");
  const std::size_t levels = feld_->wiederholungen.size();
  // Each level begins as the single index 1 and becomes a range only when walk() meets a name that
  // needs it. A field with three levels has four entries, as position 0 is the id.
  bounds_.assign(levels + 1, LayerSpec{1, 1});
  bounds_.front() = {index::kNoContext, index::kNoContext};
  if (!isDokument_) walk(datenart.find(abschnitt_, "."), 1);  // its part
  walkNames(regel);
}

// The first levels of a path: the rule visits the occurrences of those that repeat. Each state has a finding
// of its own, so their field must lie in these groups.
void Binding::walk(const Stelle& stelle, std::size_t levels) {
  for (std::size_t position = 1; position <= levels; ++position) {
    if (stelle.wiederholungen[position - 1] == 1) continue;
    const std::string gruppe = gruppeAt(stelle.pfad, position);
    // The last level of the field does not count, only the groups around it: for a field "/A/B/C"
    // with three levels, positions 1 and 2 can match.
    if (position >= feld_->wiederholungen.size() || gruppeAt(feld_->pfad, position) != gruppe)
      throw std::logic_error("meint ein bestimmtes Vorkommen von " + gruppe + ", aber " + feld_->pfad +
                             " steht nicht darin");
    // The start stays 1. Several names may set the same position; all have passed the comparison
    // with the group of the field, so they write the same end.
    bounds_[position].end = stelle.wiederholungen[position - 1];
  }
}

bool Binding::walks(const Stelle& stelle, std::size_t position) const {
  // A range alone is not enough: two groups at the same depth are separate lists, and an index
  // into one says nothing about the other.
  return position < bounds_.size() && bounds_[position].isRange() &&
         gruppeAt(stelle.pfad, position) == gruppeAt(feld_->pfad, position);
}

// Names in a filter mean the occurrence that is looked at, except those in hier().
void Binding::walkNames(const Regel& regel) {
  std::vector<const Verweis*> verweise;
  (*regel.bedingung())->collect(verweise);
  // Names from filters wait for a second pass, because the check for hier() asks walks(), whose
  // answer is complete only after the names outside the filters have been walked.
  std::vector<const Verweis*> inFilters;
  for (const Verweis* const verweis : verweise) {
    const Stelle& stelle = find(*verweis);
    walk(stelle, fixedLevels(*verweis, stelle));
    if (verweis->filter) (*verweis->filter)->collect(inFilters);
  }
  for (const Verweis* const verweis : inFilters) {
    if (!verweis->hier) continue;
    const Stelle& stelle = find(*verweis);
    const std::size_t levels = fixedLevels(*verweis, stelle);
    // In a rule judged on the whole document, hier() can only join a walk that another name has
    // begun. For other rules the loop does not run, and walk() may open further levels.
    for (std::size_t position = 1; regel.isDokument() && position <= levels; ++position)
      if (stelle.wiederholungen[position - 1] > 1 && !walks(stelle, position))
        throw std::logic_error("hier(" + verweis->name +
                               ") meint ein bestimmtes Vorkommen, doch die Regel prueft keines");
    walk(stelle, levels);
  }
}

const Stelle& Binding::find(const Verweis& verweis) const {
  // Inside a filter a plain name is looked up from the group of the row, but "." still means the
  // section of the rule.
  const bool isOfRow = isInFilter() && !verweis.hier && verweis.name != ".";
  const Stelle& stelle = datenart_.find(isOfRow ? *zeilengruppe_ : abschnitt_, verweis.name);
  if (!verweis.spalte.empty() && !hasSpalte(stelle, verweis.spalte))
    throw std::logic_error(verweis.name + " hat keine Spalte " + verweis.spalte);
  return stelle;
}

// One position of a reference.
LayerSpec Binding::layer(const Verweis& verweis, const Stelle& stelle, std::size_t position) const {
  // The order of the cases counts: a level that cannot repeat is 1 even under alle(), and a key
  // outranks the current index. Take alle() on a field in "/A/B" with 3 of A and 5 of B, in a rule
  // that walks only A: A gets the current index, B the range 1 to 5.
  const Index wiederholungen = stelle.wiederholungen[position - 1];
  if (wiederholungen == 1) return {1, 1};
  const std::size_t innermost = innermostRepetition(stelle);
  if (position == innermost && verweis.schluessel) return {index::kByKey, index::kByKey};
  const std::string gruppe = gruppeAt(stelle.pfad, position);
  const bool isOfRow = isInFilter() && !verweis.hier;
  // The added slashes compare whole segments: "/A/B" encloses the row group "/A/B/C" but not
  // "/A/Bx".
  const bool isFixed = isOfRow ? (*zeilengruppe_ + "/").starts_with(gruppe + "/") : walks(stelle, position);
  if (verweis.alle && (position == innermost || !isFixed)) {
    // Of a group that the rule walks alle() opens its own rows: anzahl(alle("Anteil")). For what stands
    // deeper, a repetition within was meant, and there is none.
    if (isFixed && !isOfRow && !verweis.filter && gruppe != stelle.gruppenpfad())
      throw std::logic_error("alle(" + verweis.name + ") meint alle Vorkommen von " + gruppe +
                             ", doch die Regel prueft jedes fuer sich");
    // The rule stands in the section of this group: what its occurrences hold would count together.
    if (position != innermost && !isOfRow && !isDokument_ && (abschnitt_ + "/").starts_with(gruppe + "/"))
      throw std::logic_error("alle(" + verweis.name + ") reicht ueber alle Vorkommen von " + gruppe +
                             ": fuer jedes einzeln steht die Regel in dessen Abschnitt und beginnt mit "
                             "vorhanden(\".\") &&, fuer alle zusammen im Abschnitt darueber");
    return {1, wiederholungen};
  }
  if (isFixed) return {index::kCurrent, index::kCurrent};
  if (isOfRow)
    throw std::logic_error(verweis.name + " steht nicht in " + *zeilengruppe_ + ", nach dem mit() fragt");
  // The rule walks a different group at this depth, so its index cannot serve here. Where nothing
  // is walked, as can happen for a name that only the message mentions, the first occurrence is
  // taken.
  if (position < bounds_.size() && bounds_[position].isRange())
    throw std::logic_error("meint ein bestimmtes Vorkommen von " + gruppe + ", prueft aber " +
                           gruppeAt(feld_->pfad, position));
  return {1, 1};
}

FieldReference Binding::reference(const Verweis& verweis) const {
  if (verweis.hier && !isInFilter()) throw std::logic_error("hier() steht nicht in mit()");
  const Stelle& stelle = find(verweis);
  SemanticIndexTemplateBuilder builder;
  builder.name(stelle.isFeld() ? stelle.uniqueName : stelle.pfad)
      .place(stelle.nummer)
      .field(stelle.isFeld())
      .qualifier(verweis.spalte)
      .outer(verweis.hier)
      .start(index::kNoContext);
  // layer() only marks the level as chosen by key; the key text itself travels in the reference,
  // after the check that it can occur at all.
  if (verweis.schluessel) {
    requireSchluessel(stelle, *verweis.schluessel);
    builder.semanticIndexText(*verweis.schluessel);
  }
  for (std::size_t position = 1; position <= stelle.wiederholungen.size(); ++position) {
    const LayerSpec bounds = layer(verweis, stelle, position);
    builder.addIndexRange(bounds.start, bounds.end);
  }
  return builder.build();
}

// A key selects an occurrence only where the group has a field for it, and that field can hold the key.
void Binding::requireSchluessel(const Stelle& stelle, std::string_view schluessel) const {
  const std::size_t innermost = innermostRepetition(stelle);
  const auto& stellen = datenart_.stellen();
  // The test for innermost > 0 comes first because gruppeAt() subtracts 1 from the position. The
  // key field must lie directly in the innermost repeating group, not in a group below it.
  const auto feld = std::find_if(stellen.begin(), stellen.end(), [&](const Stelle& other) {
    return innermost > 0 && other.isFeld() && other.zeile->angaben.schluessel &&
           parentPath(other.pfad) == gruppeAt(stelle.pfad, innermost);
  });
  if (feld == stellen.end())
    throw std::logic_error("mitSchluessel() fragt nach " + stelle.pfad +
                           ", das in keiner Gruppe mit Schluessel steht");
  if (!canHold(*feld, {}, schluessel))
    throw std::logic_error(feld->pfad + " kennt den Wert " + std::string(schluessel) + " nicht");
}

BoundReferences Binding::references(const std::vector<Verweis>& verweise) {
  RuntimeController::References references;
  std::vector<BoundReferences::Filter> filters;
  for (const Verweis& verweis : verweise) {
    // Built before zeilengruppe_ is set, since the reference itself stands outside its own filter.
    references.push_back(reference(verweis));
    if (!verweis.filter) continue;
    if (isInFilter()) throw std::logic_error("mit() steht in mit()");
    if (!references.back().isRepeatable())
      throw std::logic_error("mit() waehlt unter mehreren, aber " + verweis.name + " steht ohne alle()");
    zeilengruppe_ = find(verweis).gruppenpfad();
    // The list stays empty when no reference has a filter; otherwise it runs parallel to the
    // references. With a filter on the second of three, slots 0 and 2 remain without one.
    filters.resize(verweise.size());
    filters[references.size() - 1] = (*verweis.filter)->bind(*this);
    zeilengruppe_.reset();
  }
  // A place is used up only when there are filters. The 0 is no marker for "none", as it is also
  // the first place that reserveMemory() hands out.
  const std::size_t memoryPlace = filters.empty() ? 0 : reserveMemory();
  return BoundReferences(std::move(references), std::move(filters), memoryPlace);
}

std::string Binding::message(std::string_view meldung) const {
  std::string message;
  while (true) {
    // Each round copies the plain text up to a "$" and replaces what lies between it and the next
    // one. The closing "$" is consumed too, so it cannot open another placeholder.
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
    // The whole rest must be digits, and the count leaves out the id: with four entries in
    // bounds_, "#0" to "#2" are accepted and "#3" is not.
    if (error != std::errc() || end != text.data() + text.size() || level + 1 >= bounds_.size())
      throw std::logic_error("die Meldung nennt eine unbekannte Ebene " + std::string(text));
    return std::string(text);
  }
  // npos is the largest value, so min() finds whichever suffix comes first, or none.
  // "Betrag->Code" splits into the name "Betrag" and the column "Code", and "->Code" is put back
  // behind the address.
  const std::size_t end = std::min(text.find(".Wert"), text.find("->"));
  const std::string_view what = end == std::string_view::npos ? "" : text.substr(end);
  const Verweis verweis{.name = std::string(text.substr(0, end)),
                        .spalte = what.starts_with("->") ? std::string(what.substr(2)) : ""};
  return referenceText(reference(verweis)) + std::string(what);
}

void Binding::require(const Verweis& verweis, const Erwartung& erwartung) const {
  if (erwartung.anzahl == Erwartung::Anzahl::eines && reference(verweis).isRepeatable())
    throw std::logic_error("fragt nach einem Wert, aber alle(" + verweis.name + ") meint mehrere");
  const Stelle& stelle = find(verweis);
  if (erwartung.datum && !hasFormat<DatumFormatRecord>(stelle))
    throw std::logic_error(verweis.name + " ist kein Datum");
  // Numbers compared by value skip canHold(), because a constant such as "7.00" may be written
  // differently from the values the field lists.
  const bool alsZahl = erwartung.zahlenNachWert && hasFormat<ZahlFormatRecord>(stelle);
  for (const std::string& wert : erwartung.werte) {
    if (alsZahl) {
      if (!isZahl(wert)) throw std::logic_error("\"" + wert + "\" ist keine Zahl");
      continue;
    }
    if (!erwartung.zeichen && (hasFormat<ZahlFormatRecord>(stelle) || hasFormat<DatumFormatRecord>(stelle)))
      throw std::logic_error("vergleicht " + verweis.name +
                             " als Text: fuer Zahlen und Daten gibt es zahl() und datum()");
    if (!erwartung.zeichen && !canHold(stelle, verweis.spalte, wert))
      throw std::logic_error(verweis.name + " kennt den Wert " + wert + " nicht");
    // The range is half open: from 2 to 5 means three characters, so a constant of any other
    // length could not be equal. Characters are counted, not bytes, so an umlaut is one.
    if (erwartung.zeichen &&
        utf8Length(wert) != static_cast<std::size_t>(erwartung.zeichen->to - erwartung.zeichen->from))
      throw std::logic_error("vergleicht " + std::to_string(erwartung.zeichen->to - erwartung.zeichen->from) +
                             " Zeichen von " + verweis.name + " mit " + wert);
  }
}

}  // namespace ostralrules_54_0::rulebook
