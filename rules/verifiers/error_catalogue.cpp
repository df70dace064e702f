/*
 * Builds the formal error catalogue as a JSON document from constant tables, then parses that
 * document into the maps that look-ups read. The look-ups thus work on the published document
 * itself, not on the tables beside it. While parsing, placeholders are renamed to those that
 * checks fill, and duplicate or missing numbers end the load with an exception. fehlertexte ties
 * the steps together and keeps the result for the rest of the program.
 */
#include "rules/verifiers/error_catalogue.h"

// Without it the JSON parser's own headers print a warning.
#define BOOST_BIND_GLOBAL_PLACEHOLDERS
#include <boost/algorithm/string/replace.hpp>
#include <boost/property_tree/json_parser.hpp>
#include <boost/property_tree/ptree.hpp>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <iomanip>
#include <locale>
#include <new>
#include <sstream>
#include <stdexcept>

namespace ostralrules_54_0 {

namespace {

using Laufzeit = RuntimeFormalErrorEnum;

// The number under which a text is looked up. Entries without one only explain a case to readers.
struct Fehlernummer {
  constexpr Fehlernummer() = default;
  // Both constructors are implicit, so that a row can name the enum value directly. The type of
  // the enum selects the JSON member, and with it the map that parseFehlertexte fills.
  constexpr Fehlernummer(Laufzeit error)
      : member("runtimeFormalError"), wert(static_cast<std::int32_t>(error)) {}
  constexpr Fehlernummer(FehlerId id)
      : member("feldTypVordefiniertFehlerId"), wert(static_cast<std::int32_t>(id)) {}

  // Null marks an entry without a number: writeFehler leaves the member out and parseFehlertexte
  // then passes the entry over.
  const char* member = nullptr;
  std::int32_t wert = 0;
};

// feldtyp may be null and is then written as JSON null. The other three texts must not be null, as
// they go to std::quoted without a check.
struct Fehlereintrag {
  Fehlernummer nummer;
  const char* feldtyp;
  const char* errorKey;
  const char* beschreibung;
  const char* text;
};

constexpr Fehlereintrag kFehler[] = {
#include "rules/verifiers/error_rows.inc"
};

// Has to equal the number of different runtime errors in kFehler. A row added or removed without a
// change here makes every load fail.
constexpr std::size_t kRuntimeErrors = 97;

// Serves two tables: in kPlatzhalter ersetzung is an explanation for readers, in kUmbenennungen it
// is the text put in place of name.
struct Platzhalter {
  const char* name;
  const char* ersetzung;
};

// Goes into the document and is not read back. A new placeholder that checks know by another name
// needs a row in kUmbenennungen as well.
constexpr Platzhalter kPlatzhalter[] = {
    {"<FeldName>", "Name des Feldes."},
    {"<FeldName>.Wert", "Wert des Feldes."},
    {"<KontextName>", "Name des Kontexts, also der Gruppe, die sich wiederholt."},
    {"<FeldSchluessel>", "Name des Feldes mit laufender Nummer des Vordrucks, Zeile und USB."},
    {"<FeldPfadname>",
     "Pfadname des Feldes: Er beginnt mit einem Schrägstrich und nennt vom Vordruck abwärts alle Container, "
     "in denen das Feld liegt, zuletzt das Feld selbst. Anders als <FeldSchluessel> enthält er keine "
     "Indices."},
    {"<MaxLaenge>", "Höchste erlaubte Länge."},
    {"<MinLaenge>", "Kleinste erlaubte Länge."},
    {"<MaxWert>", "Größter erlaubter Wert."},
    {"<MinWert>", "Kleinster erlaubter Wert."},
    {"<AnzahlIndicesErwartet>", "Anzahl der erwarteten Indices."},
    {"<AnzahlIndicesAngegeben>", "Anzahl der angegebenen Indices."},
    {"<MaxKontextIndex>", "Höchster Index, der für diesen Kontext erlaubt ist."},
    {"<KontextIndexAngegeben>", "Index, der für diesen Kontext angegeben wurde."},
    {"<FalschWert>", "Wert, der für dieses Ja/Nein-Feld als Nein festgelegt ist."},
    {"<WahrWert>", "Wert, der für dieses Ja- oder Ja/Nein-Feld als Ja festgelegt ist."},
    {"<AnzahlNachkommastellen>", "Anzahl der Nachkommastellen."},
    {"<AnzahlNachkommastellenBis>", "Höchste Anzahl der Nachkommastellen."},
    {"<AnzahlVorkommastellen>", "Höchste Anzahl der Vorkommastellen."},
    {"<Nullen>", "So viele Nullen, wie es Nachkommastellen gibt: 0000 bei 4 Nachkommastellen."},
    {"<NullWert>", "Der Wert 0, mit Nachkommastellen, wo das Format sie verlangt."},
    {"<Datumformat>", "Format, das für dieses Datum festgelegt ist."},
    {"<Datumwert>", "Angegebenes Datum."},
    {"<DatumwertTag>", "Tag des angegebenen Datums."},
    {"<DatumwertMonat>", "Monat des angegebenen Datums."},
    {"<DatumwertJahr>", "Jahr des angegebenen Datums."},
    {"<Datumsbereichsformat>", "Format, das für diesen Datumsbereich festgelegt ist."},
    {"<DezimalTrenner>", "Zeichen, das als Dezimaltrenner dient."},
    {"<DezimalTrennerFalsch>", "Zeichen, das Dezimaltrenner sein könnte, hier aber nicht ist."},
};

// Applied in this order, each to the result of the one before.
constexpr Platzhalter kUmbenennungen[] = {
    {"$<FeldName>.Wert$", "$<fieldName>.Value$"},
    {"$<FeldName>$", "$<fieldName>$"},
    {"$<FeldSchluessel>$", "$<fieldName>$"},
    {"$<FeldPfadname>$", "<fieldPathName>"},
    {"$<KontextName>$", "<groupName>"},
    {"<AnzahlIndicesAngegeben>", "<numberOfIndicesSpecified>"},
    {"<AnzahlIndicesErwartet>", "<numberOfIndicesExpected>"},
    {"<KontextIndexAngegeben>", "<groupIndexSpecified>"},
    {"<MaxKontextIndex>", "<maxGroupIndex>"},
    {"<MinLaenge>", "<minLength>"},
    {"<MaxLaenge>", "<maxLength>"},
    {"<MinWert>", "<minValue>"},
    {"<MaxWert>", "<maxValue>"},
    {"<AnzahlVorkommastellen>", "<numberOfDigitsBeforeDecimalPoint>"},
    {"<AnzahlNachkommastellen>", "<numberOfDecimalPlaces>"},
    {"<AnzahlNachkommastellenBis>", "<maxNumberOfDecimalPlaces>"},
    {"<WahrWert>", "<trueValue>"},
    {"<FalschWert>", "<falseValue>"},
    {"<Datumformat>", "<dateFormat>"},
    {"<Datumwert>", "<dateString>"},
    {"<DatumwertTag>", "<dateStringDay>"},
    {"<DatumwertMonat>", "<dateStringMonth>"},
    {"<DatumwertJahr>", "<dateStringYear>"},
    {"<Datumsbereichsformat>", "<timeIntervalFormat>"},
    {"0<DezimalTrenner>00", "0<decimalSeparator>00"},
    {"0<DezimalTrenner><Nullen>", "0<decimalSeparator><zeros>"},
    {"<DezimalTrennerFalsch>", "<decimalSeparatorInvalid>"},
    {"<NullWert>", "0"},
};

// std::quoted escapes quotation marks and backslashes but no control characters, so the texts must
// not contain raw line breaks, which JSON forbids within strings.
void writeFehler(std::ostream& json, const Fehlereintrag& fehler) {
  json << "    {\n";
  if (fehler.nummer.member) {
    json << "      " << std::quoted(fehler.nummer.member) << ": " << fehler.nummer.wert << ",\n";
  }
  json << "      \"fieldtype\": ";
  if (fehler.feldtyp) {
    json << std::quoted(fehler.feldtyp);
  } else {
    json << "null";
  }
  json << ",\n      \"errorKey\": " << std::quoted(fehler.errorKey)
       << ",\n      \"description\": " << std::quoted(fehler.beschreibung)
       << ",\n      \"errorText\": " << std::quoted(fehler.text) << "\n    }";
}

void writePlatzhalter(std::ostream& json, const Platzhalter& platzhalter) {
  json << "    {\n      \"name\": " << std::quoted(platzhalter.name)
       << ",\n      \"replacement\": " << std::quoted(platzhalter.ersetzung) << "\n    }";
}

template <typename Table, typename Write>
void writeArray(std::ostream& json, const char* name, const Table& table, Write write) {
  json << "  " << std::quoted(name) << ": [";
  // The separator goes before each entry and gains its comma after the first, so none trails the
  // last one, which JSON would not allow.
  const char* separator = "\n";
  for (const auto& entry : table) {
    json << separator;
    write(json, entry);
    separator = ",\n";
  }
  json << "\n  ]";
}

// A key has either one text for all cases, filed under kAlle, or one text for each id. The same id
// may occur again under another key, since every key has a map of its own.
void addFieldtypeError(Fehlertexte& texte, const std::string& errorKey, std::int32_t nummer,
                       const std::string& text) {
  constexpr auto kAlle = FehlerId::ERRORKEY_VERWENDET_KEINE_FEHLERIDS;
  const auto id = static_cast<FehlerId>(nummer);
  // operator[] creates an empty map for a key seen for the first time, so the checks below need no
  // special case for it.
  FehlerIdZuFehlertextMap& texteDesKeys = texte.byErrorKey[errorKey];
  if (texteDesKeys.contains(id)) {
    throw std::runtime_error("Mehrmals verwendete feldTypVordefiniertFehlerId " + std::to_string(nummer));
  }
  // Covers both orders: an id that follows kAlle, and kAlle that follows an id. Without the second
  // half the result would depend on the order of the rows.
  if (texteDesKeys.contains(kAlle) || (id == kAlle && !texteDesKeys.empty())) {
    throw std::runtime_error(
        "feldTypVordefiniertFehlerId ERRORKEY_VERWENDET_KEINE_FEHLERIDS muß einziger Eintrag in der "
        "FehlerIdZuFehlertextMap sein");
  }
  texteDesKeys.emplace(id, text);
}

void addRuntimeError(Fehlertexte& texte, std::int32_t nummer, const std::string& text) {
  // emplace keeps an existing text and reports that in second, so a duplicate throws instead of
  // replacing the earlier text.
  if (!texte.byRuntimeError.emplace(static_cast<Laufzeit>(nummer), text).second) {
    throw std::runtime_error("Mehrmals verwendeter runtimeFormalError " + std::to_string(nummer));
  }
}

Fehlertexte parseFehlertexte(const std::string& json) {
  std::istringstream stream(json);
  boost::property_tree::ptree document;
  boost::property_tree::read_json(stream, document);

  Fehlertexte texte;
  // get_child and the get calls below throw when a member is missing, so even an entry without a
  // number needs its errorKey and errorText.
  for (const auto& [_, entry] : document.get_child("formalErrors")) {
    const auto errorKey = entry.get<std::string>("errorKey");
    // Renaming happens once, at load time, so both maps hold the converted texts.
    const std::string text = convertPlaceholders(entry.get<std::string>("errorText"));
    // get_optional gives nothing for a missing member and for one that is no 32-bit integer. An
    // entry with both numbers would count as a field type error.
    if (const auto id = entry.get_optional<std::int32_t>("feldTypVordefiniertFehlerId")) {
      addFieldtypeError(texte, errorKey, *id, text);
    } else if (const auto error = entry.get_optional<std::int32_t>("runtimeFormalError")) {
      addRuntimeError(texte, *error, text);
    }
  }
  // Duplicates have thrown by now, so the size is the number of different errors: 96 fails as well
  // as 98.
  if (texte.byRuntimeError.size() != kRuntimeErrors) {
    throw std::runtime_error("Nicht für alle RuntimeFormalErrorEnum ist ein Eintrag vorhanden.");
  }
  return texte;
}

}  // namespace

std::string buildFehlertexteJson() {
  std::ostringstream json;
  // A new stream takes the global locale, which may group digits: 1234 could become "1.234" and
  // would not be read back as an integer.
  json.imbue(std::locale::classic());
  json << "{\n";
  writeArray(json, "formalErrors", kFehler, writeFehler);
  json << ",\n";
  writeArray(json, "parameters", kPlatzhalter, writePlatzhalter);
  json << "\n}\n";
  return json.str();
}

Fehlertexte loadFehlertexte(const std::string& json) {
  try {
    // Exceptions of the parser and of the checks alike get the common prefix below, with their own
    // message behind it.
    return parseFehlertexte(json);
  } catch (const std::bad_alloc&) {
    // Has to stand before the handler for std::exception, its base class. Passing it on unchanged
    // keeps its type and avoids building a message when memory has run out.
    throw;
  } catch (const std::exception& e) {
    throw std::runtime_error(std::string("Fehler beim Initialisieren der Fehlertexte: ") + e.what());
  }
}

const Fehlertexte& fehlertexte() {
  // The static is initialised once, even when several threads make the first call together, and
  // the reference stays valid until the program ends.
  static const Fehlertexte texte = loadFehlertexte(buildFehlertexteJson());
  return texte;
}

std::string convertPlaceholders(std::string_view text) {
  // This text goes to findings that know their field by "$Feld$".
  if (text == "Das Feld '$<FeldName>$' enthält einen ungültigen Wert.") {
    // Returns before the table is applied, which would turn the placeholder into "$<fieldName>$".
    // The comparison is exact, so a change to this sentence in the catalogue has to be made here
    // too.
    return "Das Feld '$Feld$' enthält einen ungültigen Wert.";
  }
  std::string converted(text);
  // The closing bracket is part of each placeholder name, so "<AnzahlNachkommastellen>" does not
  // match inside "<AnzahlNachkommastellenBis>". Text that fits no row stays as it is, such as
  // "<FeldName>" without the dollar signs.
  for (const auto& [german, runtime] : kUmbenennungen) boost::replace_all(converted, german, runtime);
  return converted;
}

}  // namespace ostralrules_54_0
