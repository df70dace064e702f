/*
 * Turns the outline of a form into tables and lookups for one version. The constructor walks the
 * lines once, adding groups and fields to stellen_ and indexing them by path; only then does
 * nameFelder make element names unique, number the fields and write their records. The maps hold
 * views and pointers into the elements of stellen_, which works because a deque does not move its
 * elements when it grows at the end. find, canHold and hasSpalte then answer questions about the
 * outline.
 */
#include "rules/rulebook/datenart.h"

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <variant>

#include "rules/base/paths.h"

namespace ostralrules_54_0::rulebook {
namespace {

bool isIn(int version, const Versionen& versionen) {
  return versionen.ab <= version && version <= versionen.bis;
}

// The entry `number` of a list that is separated by "|".
std::string_view entryAt(std::string_view list, std::size_t number) {
  // Each round cuts off one entry with its bar: for entry 1 of "a|b|c" this leaves "b|c" and gives
  // "b". A number beyond the end gives an empty view, just as an empty entry does.
  for (; number > 0; --number) {
    const std::size_t end = list.find('|');
    if (end == std::string_view::npos) return {};
    list.remove_prefix(end + 1);
  }
  return list.substr(0, list.find('|'));
}

std::optional<std::size_t> numberOf(std::string_view list, std::string_view entry) {
  const auto last = static_cast<std::size_t>(std::count(list.begin(), list.end(), '|'));
  for (std::size_t number = 0; number <= last; ++number)
    if (entryAt(list, number) == entry) return number;
  return std::nullopt;
}

// A group line has no format, so isFeld() must be asked before the optional is dereferenced.
const EnumerationFormatRecord* enumerationOf(const Stelle& feld) {
  return feld.isFeld() ? std::get_if<EnumerationFormatRecord>(&*feld.zeile->format) : nullptr;
}

}  // namespace

Datenart::Datenart(std::span<const Zeile> aufbau, int version) : version_(version) {
  const Stelle* gruppe = nullptr;
  std::string_view missing;  // the last group that this version lacks
  for (const Zeile& zeile : aufbau) {
    if (!zeile.format) {
      // The slash behind the prefix keeps siblings apart: with "/A/B" missing, "/A/B/C" lies below
      // it, "/A/Bank" does not.
      const bool below = !missing.empty() && zeile.name.starts_with(missing) &&
                         zeile.name.substr(missing.size()).starts_with('/');
      // A group below a missing one is skipped whatever its own versions say, and `missing` stays
      // at the outer group so that the next ones below it are skipped too.
      if (!below) missing = isIn(version, zeile.versionen) ? std::string_view{} : zeile.name;
      if (missing.empty()) addGruppe(zeile);
      gruppe = missing.empty() ? &stellen_.back() : nullptr;
      for (const Zeile& feld : std::span(zeile.felder, zeile.anzahlFelder))
        if (gruppe && isIn(version, feld.versionen)) addFeld(feld, *gruppe);
    } else if (missing.empty() && isIn(version, zeile.versionen)) {
      // Behind a group line, gruppe is null exactly when `missing` is set, so this catches a field
      // before the first group.
      if (!gruppe) throw std::logic_error("Feld " + std::string(zeile.name) + " steht in keiner Gruppe");
      addFeld(zeile, *gruppe);
    }
  }
  nameFelder();
}

// The group around must stand earlier in the outline, as its repetitions are taken over: 1 for
// "/A" and 4 for "/A/B" give {1, 4}.
void Datenart::addGruppe(const Zeile& zeile) {
  const std::string around = parentPath(zeile.name);
  const Stelle* const parent = findPfad(around);
  if (!zeile.name.starts_with('/') || (!parent && !around.empty()))
    throw std::logic_error("Gruppe " + std::string(zeile.name) + " steht in keiner Gruppe");
  IndexVector wiederholungen = parent ? parent->wiederholungen : IndexVector{};
  wiederholungen.push_back(static_cast<Index>(zeile.wiederholungen));
  // Both numbers are the index that the record gets in container_ below, so the record must not be
  // added earlier.
  const Stelle& stelle = stellen_.emplace_back(Stelle{std::string(zeile.name),
                                                      {},
                                                      &zeile,
                                                      static_cast<std::int32_t>(container_.size()),
                                                      container_.size(),
                                                      std::move(wiederholungen)});
  if (!stellenByPfad_.emplace(stelle.pfad, &stelle).second)
    throw std::logic_error("Gruppe " + stelle.pfad + " gibt es zweimal");
  container_.push_back({.path = stelle.pfad, .maxOccurs = zeile.wiederholungen});
}

void Datenart::addFeld(const Zeile& zeile, const Stelle& gruppe) {
  IndexVector wiederholungen = gruppe.wiederholungen;
  wiederholungen.push_back(1);  // its line
  const std::string name(zeile.name);
  const Stelle& stelle = stellen_.emplace_back(
      Stelle{gruppe.pfad + "/" + name, name, &zeile, kNoPlace, gruppe.gruppe, std::move(wiederholungen)});
  if (!stellenByPfad_.emplace(stelle.pfad, &stelle).second)
    throw std::logic_error("Feld " + stelle.pfad + " gibt es zweimal");
}

// A field whose element name occurs more than once is numbered in the order of the paths: Ort_0, Ort_1, ...
void Datenart::nameFelder() {
  std::map<std::string, std::vector<Stelle*>> byElement;
  for (Stelle& stelle : stellen_)
    if (stelle.isFeld()) byElement[stelle.uniqueName].push_back(&stelle);
  for (auto& [name, felder] : byElement) {
    if (felder.size() == 1) continue;
    // Not the order of the outline: a new Ort whose path sorts in between shifts the numbers
    // behind it, and with them what a rule means by Ort_1.
    std::sort(felder.begin(), felder.end(),
              [](const Stelle* a, const Stelle* b) { return a->pfad < b->pfad; });
    for (std::size_t i = 0; i < felder.size(); ++i) felder[i]->uniqueName += "_" + std::to_string(i);
  }
  // A second pass, since felderByUniqueName_ keeps views of the unique names, which must not
  // change any more.
  for (Stelle& stelle : stellen_) {
    if (!stelle.isFeld()) continue;
    // Fields are numbered behind all groups: with 3 groups the first field gets 3.
    stelle.nummer = static_cast<std::int32_t>(container_.size() + felder_.size());
    if (!felderByUniqueName_.emplace(stelle.uniqueName, &stelle).second)
      throw std::logic_error("Feldname " + stelle.uniqueName + " ist nicht eindeutig");
    const Feldangaben& angaben = stelle.zeile->angaben;
    // summiert is looked up from the field's own group outwards. By unique name alone it is found
    // only if it stands no later in the outline than this field, as that map is still being
    // filled.
    felder_.push_back({.uniqueName = stelle.uniqueName,
                       .path = stelle.pfad,
                       .format = &*stelle.zeile->format,
                       .explicitlyMandatory = angaben.pflicht,
                       .indexField = angaben.schluessel,
                       .transientField = angaben.nurIntern,
                       .eingefuegtKennzeichen = angaben.eingefuegtKennzeichen,
                       .sonderdruck = angaben.sonderdruck,
                       .steuername = angaben.steuername,
                       .steuernummer = angaben.steuernummer,
                       .benennt = angaben.benennt,
                       .adresszeile = angaben.adresszeile,
                       .summiert = angaben.summiert.empty()
                                       ? std::string_view()
                                       : find(parentPath(stelle.pfad), angaben.summiert).pfad,
                       .vordruckZeilennummer = angaben.vordruckzeile,
                       .sbKz = angaben.sbKz,
                       .annotations = angaben.annotationen});
  }
}

const Stelle* Datenart::findPfad(std::string_view pfad) const {
  const auto found = stellenByPfad_.find(pfad);
  return found == stellenByPfad_.end() ? nullptr : found->second;
}

// Tries the innermost group first: from "/A/B" the name "Ort" means "/A/B/Ort", else "/A/Ort",
// else the field with that unique name. A name with a leading slash is a whole path and is not
// tried in any other way.
const Stelle& Datenart::find(std::string_view abschnitt, std::string_view name) const {
  if ((name == "." || !abschnitt.empty()) && !findPfad(abschnitt))
    throw std::logic_error("unbekannter Abschnitt \"" + std::string(abschnitt) + "\"");
  if (name == ".") name = abschnitt;
  if (name.starts_with('/')) {
    if (const Stelle* const stelle = findPfad(name)) return *stelle;
  } else {
    for (std::string section(abschnitt); !section.empty(); section = parentPath(section)) {
      if (const Stelle* const stelle = findPfad(section + "/" + std::string(name))) return *stelle;
    }
    const auto feld = felderByUniqueName_.find(name);
    if (feld != felderByUniqueName_.end()) return *feld->second;
  }
  throw std::logic_error("unbekannter Name " + std::string(name));
}

bool canHold(const Stelle& feld, std::string_view spalte, std::string_view wert) {
  if (feld.isFeld() && spalte.empty()) {
    const FormatRecord& format = *feld.zeile->format;
    if (const auto* const ja = std::get_if<JaFormatRecord>(&format)) return wert == ja->wertWahr;
    if (const auto* const jaNein = std::get_if<JaNeinFormatRecord>(&format))
      return wert == jaNein->wertWahr || wert == jaNein->wertFalsch;
  }
  const EnumerationFormatRecord* const enumeration = enumerationOf(feld);
  if (!enumeration) return true;
  const auto column = numberOf(enumeration->kategorien, spalte);
  // The column's position in the heading picks the entry of a row: with kategorien "Satz|Beitrag"
  // the column Beitrag is number 1, and a row "A|12" holds "12" there.
  return std::any_of(enumeration->werte.begin(), enumeration->werte.end(), [&](const EnumerationWert& zeile) {
    return wert == (spalte.empty() ? zeile.wert : column ? entryAt(zeile.kategorien, *column) : "");
  });
}

bool hasSpalte(const Stelle& feld, std::string_view spalte) {
  const EnumerationFormatRecord* const enumeration = enumerationOf(feld);
  // The optional is tested, not the number in it, so the first column, number 0, counts as well.
  return enumeration && numberOf(enumeration->kategorien, spalte);
}

}  // namespace ostralrules_54_0::rulebook
