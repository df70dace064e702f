/*
 * Checks, converts and orders text values, either free or limited to an enumeration. The
 * constructors for enumerations first delegate to the one for plain texts, then fill an
 * Enumeration and move it into `enumeration_` last; from then on it is const. Whether that pointer
 * is null decides how validate, convert and compareValues behave. The Enumeration holds views and
 * spans into the record's texts or the table, not copies, so that source has to outlive the
 * format.
 */
#include "rules/formats/string_format.h"

#include <algorithm>
#include <map>
#include <span>
#include <stdexcept>
#include <unordered_map>

#include "rules/base/meta_keys.h"
#include "rules/base/pattern.h"
#include "rules/base/text.h"
#include "rules/formats/display_settings.h"
#include "rules/formats/formal_error.h"
#include "rules/formats/table_cache.h"
#include "rules/formats/text_values.h"
#include "rules/verifiers/error_keys.h"

namespace ostralrules_54_0 {

namespace {

// One piece for the empty list.
std::vector<std::string_view> splitList(std::string_view list) {
  // The parts are views into `list`. Empty parts are kept: "a||b" gives "a", "" and "b", and "a|"
  // gives "a" and "".
  std::vector<std::string_view> parts;
  for (std::size_t end; (end = list.find('|')) != std::string_view::npos; list.remove_prefix(end + 1)) {
    parts.push_back(list.substr(0, end));
  }
  parts.push_back(list);
  return parts;
}

// The names of columns; the empty list names none.
std::vector<std::string_view> splitNames(std::string_view list) {
  // splitList would give one empty name here, and the enumeration would then have a column without
  // a name.
  return list.empty() ? std::vector<std::string_view>() : splitList(list);
}

// Throws std::out_of_range for a column that is missing or has fewer rows.
std::span<const std::string> getColumn(const Table& table, std::string_view name, std::size_t rows) {
  const auto found = table.find(name);
  if (found == table.end()) throw std::out_of_range("invalid map<K, T> key");
  // Surplus rows are accepted. With `rows` 0 this asks only whether the column exists.
  if (found->second.size() < rows) throw std::out_of_range("invalid vector subscript");
  return found->second;
}

const Pattern& getCompiled(std::atomic<const Pattern*>& pattern, std::string_view expression) {
  // Threads that find null at the same time each ask the cache and store its answer, without a
  // lock. The pointer is kept, so the cached pattern has to outlive the format.
  const Pattern* compiled = pattern;
  if (!compiled) pattern = compiled = &getCachedPattern(std::string(expression));
  return *compiled;
}

}  // namespace

// The values of a closed enumeration. All texts are those of the record or the table.
struct FormatDefinitionString::Enumeration {
  // A new value gets the number of values before it: the first 0, the second 1. The same number
  // finds its row in `eintraege`.
  std::unordered_map<std::string_view, std::size_t> positionen;  // in the order in which values compare
  // Both empty where users see the stored values.
  std::unordered_map<std::string_view, std::string_view> oberflaechenwerte;  // by stored value
  std::unordered_map<std::string_view, std::string_view> gespeicherteWerte;  // by text for users

  std::vector<std::string_view> spalten;
  // With 3 columns, the entry of the value at position 2 in column 1 is at 2 * 3 + 1 = 7.
  std::vector<std::string_view> eintraege;  // position by position, as many as there are columns

  // Only of a table: its key column, and the category columns beside it.
  std::span<const std::string> schluessel;
  // Indexed by table row, repeated keys included, and therefore not by the positions above.
  std::vector<std::span<const std::string>> kategorien;

  // Both true for a value, or a text, that is new. Otherwise the earlier one stands.
  bool addWert(std::string_view wert) { return positionen.try_emplace(wert, positionen.size()).second; }
  // Each map keeps its first entry on its own. If "A" and "B" both have the text "x", both are
  // shown as "x", but "x" converts back to "A".
  bool addOberflaechenwert(std::string_view wert, std::string_view oberflaechenwert) {
    oberflaechenwerte.try_emplace(wert, oberflaechenwert);
    return gespeicherteWerte.try_emplace(oberflaechenwert, wert).second;
  }

  std::size_t getPosition(std::string_view wert) const {
    const auto found = positionen.find(wert);
    // Unknown values get the number after the last position: they sort behind all known ones and
    // are equivalent to each other.
    return found == positionen.end() ? positionen.size() : found->second;
  }

  // Of a value as users see it, where they see another.
  bool isAllowed(std::string_view wert, const DarstellungsEinstellungen& darstellung) const {
    // Once users see texts of their own, a stored value passes only if it is also such a text.
    if (darstellung.isKonvertiereEnumerationen() && !gespeicherteWerte.empty()) {
      return gespeicherteWerte.contains(wert);
    }
    return positionen.contains(wert);
  }

  // What KEY_EnumerationCategoryValues answers.
  std::map<std::string, std::map<std::string, std::string>> getKategoriewerte() const {
    std::map<std::string, std::map<std::string, std::string>> result;
    // Without columns the loop does not run and the answer is an empty map, even if there are
    // values.
    for (std::size_t spalte = 0; spalte < spalten.size(); ++spalte) {
      for (const auto& [wert, position] : positionen) {
        result[std::string(wert)][std::string(spalten[spalte])] =
            eintraege[position * spalten.size() + spalte];
      }
    }
    return result;
  }
};

FormatDefinitionString::FormatDefinitionString(const StringFormatRecord& record) : record_(record) {
  const Laengen& laenge = record_.formatLaenge;
  setProperty(KEY_Feldtyp, std::string(feldtyp::String));
  // A minimum of -1 sets no limit in checkLaenge, while the property then says 1.
  setProperty(KEY_MinLaenge, laenge.min == -1 ? 1 : laenge.min);
  setProperty(KEY_MaxLaenge, laenge.max);
  if (!record_.fehlertext.empty()) setProperty(KEY_Fehlertext, std::string(record_.fehlertext));
}

FormatDefinitionString::FormatDefinitionString(const EnumerationFormatRecord& record)
    : FormatDefinitionString(StringFormatRecord{.fehlertext = record.fehlertext}) {
  auto enumeration = std::make_unique<Enumeration>();
  enumeration->spalten = splitNames(record.kategorien);
  // One text for users is enough to give all values one. With "Alpha" for "A" and none for "B",
  // users see "Alpha" and "B".
  const bool hasOberflaechenwerte =
      record.mitOberflaechenwerten || std::ranges::any_of(record.werte, [](const EnumerationWert& wert) {
        return !wert.oberflaechenwert.empty();
      });

  std::vector<std::string> werte;
  std::vector<std::string> oberflaechenwerte;
  for (const EnumerationWert& wert : record.werte) {
    werte.emplace_back(wert.wert);
    // A repeated value stays in the lists for the properties, but gets neither a second position
    // nor a second row of entries.
    const bool isNew = enumeration->addWert(wert.wert);
    if (hasOberflaechenwerte) {
      const std::string_view text = wert.oberflaechenwert.empty() ? wert.wert : wert.oberflaechenwert;
      enumeration->addOberflaechenwert(wert.wert, text);
      oberflaechenwerte.emplace_back(text);
    }
    // `eintraege` must grow by exactly one row for each new position. A row for a repeated value
    // would shift the entries of all later values.
    if (enumeration->spalten.empty() || !isNew) continue;
    const std::vector<std::string_view> eintraege = splitList(wert.kategorien);
    // A value without entries still counts as one empty entry, which fits an enumeration with a
    // single column.
    if (eintraege.size() != enumeration->spalten.size()) throw std::out_of_range("invalid vector subscript");
    enumeration->eintraege.insert(enumeration->eintraege.end(), eintraege.begin(), eintraege.end());
  }

  // The delegated constructor has already entered the type String.
  setProperty(KEY_Feldtyp, std::string(feldtyp::Enumeration));
  setProperty(KEY_EnumerationWerte, std::move(werte));
  setProperty(KEY_EnumerationOberflaechenwerte, std::move(oberflaechenwerte));
  // Has to come before the move below, which leaves `enumeration` null.
  setProperty(KEY_EnumerationCategoryValues, enumeration->getKategoriewerte());
  if (!record.sWert.empty()) setProperty(KEY_SValue, std::string(record.sWert));
  // One without values limits nothing and compares as a text.
  if (!record.werte.empty()) enumeration_ = std::move(enumeration);
}

// Sets no `enumeration_`, so the values appear only in the property: validate looks at line breaks
// and length, and other texts pass.
FormatDefinitionString::FormatDefinitionString(const OffeneEnumerationFormatRecord& record)
    : FormatDefinitionString(StringFormatRecord{.formatLaenge = {.max = record.maxLaenge},
                                                .feldLaenge = {.max = record.maxLaenge}}) {
  std::vector<std::string> werte;
  for (const EnumerationWert& wert : record.werte) werte.emplace_back(wert.wert);
  setProperty(KEY_Feldtyp, std::string(feldtyp::NichtAbgeschlosseneEnumeration));
  setProperty(KEY_EnumerationWerte, std::move(werte));
}

// The minimum length of 1 also rejects an empty text that stands in the key column, since validate
// checks the length after the enumeration.
FormatDefinitionString::FormatDefinitionString(const TabellenEnumerationFormatRecord& record,
                                               const ITableCache& tabellen)
    : FormatDefinitionString(
          StringFormatRecord{.formatLaenge = {.min = 1}, .fehlertext = record.fehlertext}) {
  const Table& tabelle = tabellen.getTable(record.tabelle);
  const std::string name(record.schluesselspalte);
  // Only existence matters here, since this column sets the number of rows for the others.
  const auto schluessel = getColumn(tabelle, name, 0);
  // Optional. For the key column "Land" it would be "Land_Display".
  const auto anzeige = tabelle.find(name + "_Display");
  if (anzeige != tabelle.end() && anzeige->second.size() != schluessel.size()) {
    throw std::invalid_argument("Inconsistent table for columns " + name + " and " + anzeige->first);
  }

  auto enumeration = std::make_unique<Enumeration>();
  enumeration->schluessel = schluessel;
  for (const std::string_view kategorie : splitNames(record.kategoriespalten)) {
    enumeration->kategorien.push_back(getColumn(tabelle, kategorie, schluessel.size()));
  }
  // The columns "Schluessel.Name" are those of getTabellenwert.
  std::vector<std::span<const std::string>> quellen;
  // For the key "Land", the column "Land.Name" becomes "Name". The shortened name views the key of
  // the table's map, not the loop's own copy.
  for (const auto& [spalte, zellen] : tabelle) {
    if (!spalte.starts_with(name + ".")) continue;
    enumeration->spalten.push_back(std::string_view(spalte).substr(name.size() + 1));
    quellen.push_back(getColumn(tabelle, spalte, schluessel.size()));
  }

  std::vector<std::string> werte;
  std::vector<std::string> oberflaechenwerte;
  for (std::size_t zeile = 0; zeile < schluessel.size(); ++zeile) {
    // Only the first row of a repeated key supplies entries. Its later rows still count in
    // `kategorien`.
    if (enumeration->addWert(schluessel[zeile])) {
      werte.push_back(schluessel[zeile]);
      for (const auto& quelle : quellen) enumeration->eintraege.push_back(quelle[zeile]);
    }
    // Repeated keys go on to their text as well. With the rows "A", "x" and "A", "y", users see
    // "x" for "A", yet "y" also converts back to "A".
    if (anzeige == tabelle.end()) continue;
    const std::string& text = anzeige->second[zeile];
    // Collects each text once, so this list need not be as long as `werte`.
    if (enumeration->addOberflaechenwert(schluessel[zeile], text)) oberflaechenwerte.push_back(text);
  }
  setProperty(KEY_Feldtyp, std::string(feldtyp::Enumeration));
  setProperty(KEY_EnumerationWerte, std::move(werte));
  if (anzeige != tabelle.end()) {
    setProperty(KEY_EnumerationOberflaechenwerte, std::move(oberflaechenwerte));
  }
  // A table with nothing but its header limits nothing and compares as a text.
  if (!schluessel.empty()) enumeration_ = std::move(enumeration);
}

// Defined here because the unique_ptr needs the complete Enumeration to delete it.
FormatDefinitionString::~FormatDefinitionString() = default;

FormalCheckResult FormatDefinitionString::validate(const FormalCheckContext& context,
                                                   const IMetaDataValidierung&) const {
  const std::string& wert = context.wert;
  // Comes first, so a forbidden line break is reported as that and not as a wrong pattern or
  // value.
  if (!record_.zeilenumbruchErlaubt && wert.find_first_of("\r\n") != std::string::npos) {
    return reportFormalError(context, errorkey::stringMitNewline, RuntimeFormalErrorEnum::stringMitNewline);
  }
  // However it is written, a line break is one character.
  const bool hasPairs = wert.find("\r\n") != std::string::npos;
  // "a\r\nb" counts 3 characters instead of 4, and the pattern sees only "\n". `replaced` must
  // live as long as `text`, which views it.
  const std::string replaced = hasPairs ? replaceAllCopy(wert, "\r\n", "\n") : std::string();
  const std::string_view text = hasPairs ? replaced : wert;

  // A pattern takes precedence over an enumeration. With neither, the content is free.
  const bool isAllowed = !record_.muster.empty() ? getCompiled(muster_, record_.muster).matches(text)
                         : enumeration_          ? enumeration_->isAllowed(text, context.darstellung)
                                                 : true;
  if (!isAllowed) {
    // A value outside an enumeration is reported under the same key as a pattern that does not
    // match.
    return context.reportError(errorkey::stringFalschesMuster,
                               context.substituteFieldPlaceholders(getFehlertext()));
  }
  // Reached only with permitted content, so a value that is both wrong and too long gets the error
  // about its content.
  return checkLaenge(context, text, record_.formatLaenge);
}

std::string FormatDefinitionString::convert(const std::string& wert,
                                            const DarstellungsEinstellungen& darstellung, bool toDisplayForm,
                                            IDefdatenSteuernummer*) const {
  if (!enumeration_ || !darstellung.isKonvertiereEnumerationen()) return wert;
  // Both maps are empty when users see the stored values, and the value then comes back unchanged.
  const auto& ziele = toDisplayForm ? enumeration_->oberflaechenwerte : enumeration_->gespeicherteWerte;
  const auto found = ziele.find(wert);
  // A text that is not listed is passed through, which leaves it to validate to reject it.
  return found == ziele.end() ? wert : std::string(found->second);
}

std::weak_ordering FormatDefinitionString::compareValues(const std::string& a, const std::string& b) const {
  if (!enumeration_) return compareIgnoringCase(a, b);
  // Takes stored values. A text for users that is not itself a stored value would rank as unknown.
  return enumeration_->getPosition(a) <=> enumeration_->getPosition(b);
}

std::string FormatDefinitionString::getFehlertext() const {
  if (!record_.fehlertext.empty()) return std::string(record_.fehlertext);
  return lookupFormalErrorText(RuntimeFormalErrorEnum::enumerationFalscherWert);
}

std::string_view FormatDefinitionString::getTabellenwert(std::string_view wert,
                                                         std::string_view spalte) const {
  if (!enumeration_) return {};
  const auto position = enumeration_->positionen.find(wert);
  const std::vector<std::string_view>& spalten = enumeration_->spalten;
  const auto found = std::ranges::find(spalten, spalte);
  // Tested before the index is formed, since an unknown value or column has no place in
  // `eintraege`.
  if (position == enumeration_->positionen.end() || found == spalten.end()) return {};
  return enumeration_->eintraege[position->second * spalten.size() + (found - spalten.begin())];
}

std::set<std::string> FormatDefinitionString::getKategorieWerte(
    const std::vector<std::string>& kategorien) const {
  std::set<std::string> werte;
  // For a table without category columns an empty list matches every row and gives all keys.
  if (!enumeration_ || enumeration_->kategorien.size() != kategorien.size()) return werte;
  // Walks rows, not positions: a key that stands in several rows is found under the categories of
  // each of them, and the set holds it once.
  for (std::size_t zeile = 0; zeile < enumeration_->schluessel.size(); ++zeile) {
    // Compares the cells of this row with the wanted texts, column by column, exactly.
    const bool isMatch = std::ranges::equal(enumeration_->kategorien, kategorien, {},
                                            [zeile](const auto& spalte) { return spalte[zeile]; });
    if (isMatch) werte.insert(enumeration_->schluessel[zeile]);
  }
  return werte;
}

}  // namespace ostralrules_54_0
