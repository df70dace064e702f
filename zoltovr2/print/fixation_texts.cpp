// Period, type of document, and the fields that a template wants as variables.
#include <algorithm>
#include <iterator>
#include <string_view>

#include "host/zoltapi/print/names.h"
#include "util/number_text.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/fixation.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2::businesslogic {

using ovr2::log;
using ovr2::logError;
using ovr2::LogLevel;

namespace {

// The one value of the global print mode with which exportFeldvariablen writes its variables. With
// any other value it logs a step and leaves the output as it was.
constexpr std::int32_t kDruckmodusDebug = 3;

// Codes are compared one by one, so the order of the rows is free, but each code may stand here
// once: the search stops at the first match. A code without a row gives an empty text in
// exportZeitraum.
constexpr struct {
  std::int32_t code;
  const char* text;
} kZeitraeume[] = {
    {1, "Januar"},
    {2, "Februar"},
    {3, "März"},
    {4, "April"},
    {5, "Mai"},
    {6, "Juni"},
    {7, "Juli"},
    {8, "August"},
    {9, "September"},
    {10, "Oktober"},
    {11, "November"},
    {12, "Dezember"},
    {19, "Kalenderjahr"},
    {41, "1. Kalendervierteljahr"},
    {42, "2. Kalendervierteljahr"},
    {43, "3. Kalendervierteljahr"},
    {44, "4. Kalendervierteljahr"},
};

// Compares the whole type, upper and lower case included. For these three types exportDokumentTyp
// spreads the long description over numbered variables instead of writing it as one.
bool wantsSentences(std::string_view dokumentTyp) {
  return dokumentTyp == "FZD" || dokumentTyp == "FZDoMStB" || dokumentTyp == "KEeU";
}

// Each with its full stop, without the blank that follows it. Behind a last ". " stands an empty one.
std::vector<std::string> splitSentences(const std::string& text) {
  std::vector<std::string> sentences;
  std::size_t begin = 0;
  // A full stop ends a piece only with a blank behind it, so "1.000 Euro" stays whole. In "Ab.
  // Cd." the stop is found at 2: the first piece takes 3 characters, the search goes on at 4, and
  // "Cd." is left for the push after the loop.
  for (std::size_t end; (end = text.find(". ", begin)) != std::string::npos; begin = end + 2) {
    sentences.push_back(text.substr(begin, end + 1 - begin));
  }
  sentences.push_back(text.substr(begin));
  return sentences;
}

// The value of the item's `property` becomes the name of the variable, and the value of the field
// its content. Both failures are logged and skip this one field, so the caller's loop goes on.
void exportDebugField(const DataField& field, const std::string& property, SimplyTypedMap& output) {
  // Another kind of DataField gives null here, and so ends in the same branch as an item field
  // without an item.
  const auto* const itemField = dynamic_cast<const DataItemDataField*>(&field);
  const BaseIntrusivePtr<AbstractDataItem> item = itemField ? itemField->getDataItem() : nullptr;
  std::string name;
  if (!item) {
    logError(
        "Fehler: aufruf mit DataField, das keine DataItem ist! Dieser Iterator kann nur mit dem "
        "neuen Data API benutzt werden!");
  } else if (!item->getStringProperty(property, name)) {
    logError("Bei Feld mit ID >" + property + "< ist die Eigenschaft >" + item->getKey() +
             "< nicht gesetzt.Konnte Wert nicht laden - Feld wird ignoriert");
  } else {
    output.setStringVariable(name, field.getValue());
  }
}

}  // namespace

// Under `key` the input holds a list of field IDs separated by commas. Each field is looked up by
// its bare ID but stored with the prefix: "a.", with the ID "X", gives the variable "a.X".
void BaseFixation2::exportFeldvariablenPrefix(FormatState& state, const SimplyTypedMap& input,
                                              SimplyTypedMap& output, const std::string& key, bool optional) {
  std::vector<std::string> ids;
  PrintUtil_splitStringX(getText(input, key), ",", ids);
  const std::string prefix = getText(input, "prefix.feldvariablen");
  for (const std::string& id : ids) exportDataField(state, id, output, prefix + id, optional, "");
}

// `name` serves twice: as the stem of the numbered fields, and as the property that
// exportDebugField asks each item for. Every condition is checked before the first variable is
// written, so an early return leaves the output unchanged.
void BaseFixation2::exportFeldvariablen(FormatState& state, SimplyTypedMap& output, const std::string& name) {
  BaseIntrusivePtr<DataSetServiceZoltDataImpl> service;
  if (!getDataSetService(state, service)) return;
  if (!service->getPrintDaten()) {
    logError(
        "Keine Steuerfalldaten vorhanden. Besteht eine ZoltData Anbindung? Klasse nicht "
        "funktionsfaehig!");
    return;
  }
  BaseIntrusivePtr<FormatStateVariables> global;
  if (!getVariables(state, variable_scope_t::kGlobal, global)) return;
  std::int32_t druckmodus = 0;
  global->getIntVariable(getZOLTPRINT2_CONTEXT_PRINT_MODE(), druckmodus);
  if (druckmodus != kDruckmodusDebug) {
    log(LogLevel::kStep,
        "Debug-Variablen wurden nicht gesetzt, da diese Funktionalitaet nur im Druckmodus "
        ">DEBUG< moeglich ist!");
    return;
  }
  BaseIntrusivePtr<DataField> field;
  // Counting starts at 1 and ends at the first number without a field. With name.1, name.2 and
  // name.4 the last one isn't reached.
  for (std::uint32_t i = 1; service->getDataField(name + "." + zolt::util::formatUInt(i), field); ++i) {
    exportDebugField(*field, name, output);
  }
}

// An empty `zeitraum` means the whole year. "41" with the year "2024" gives "1.
// Kalendervierteljahr 2024". The result is true in every case, so a caller can't tell from it
// whether the code was known.
bool BaseFixation2::exportZeitraum(SimplyTypedMap& output, const std::string& name, const std::string& jahr,
                                   const std::string& zeitraum) {
  std::string text = "Kalenderjahr";
  if (!zeitraum.empty()) {
    const std::int32_t code = zolt::util::lexicalCastInt(zeitraum);
    // The struct of the table has no name, so the projection has to be a generic lambda.
    const auto* const found = std::ranges::find(kZeitraeume, code, [](const auto& z) { return z.code; });
    text = found == std::end(kZeitraeume) ? "" : found->text;
  }
  if (text.empty()) {
    logError("Quartal/Monat im Veranlagungszeitraum nicht aufloesbar: " + zeitraum + " - wird ignoriert");
  }
  output.setStringVariable(name, text + " " + jahr);
  return true;
}

// The short form also writes the signature line, the long form doesn't. For the long form
// "export.dokument.typ" must already stand in the output, because it is read from there and not
// from the input.
void BaseFixation2::exportDokumentTyp(bool ausfuehrlich, bool variante, const DokumentTypKeys& keys,
                                      const SimplyTypedMap& input, SimplyTypedMap& output) {
  const std::string kBeschreibung = "export.block103031.beschreibung";
  if (!ausfuehrlich) {
    output.setStringVariable(kBeschreibung, getText(input, variante ? keys.kurztextVariante : keys.kurztext));
    output.setStringVariable("export.block1030.unterschriftlinie", getText(input, keys.unterschriftlinie));
    return;
  }
  const std::string text = getText(input, variante ? keys.beschreibungVariante : keys.beschreibung);
  if (!wantsSentences(getText(output, "export.dokument.typ"))) {
    output.setStringVariable(kBeschreibung, text);
    return;
  }
  // Numbers start at 1: "A. B." fills the variable ending in ".1" with "A." and the one ending in
  // ".2" with "B.".
  std::uint64_t number = 0;
  for (const std::string& sentence : splitSentences(text)) {
    output.setStringVariable(kBeschreibung + "." + zolt::util::formatUInt64(++number), sentence);
  }
  // The variable without a number is set here too, to a dash, since the text itself now stands in
  // the numbered ones.
  output.setStringVariable(kBeschreibung, "-");
}

void BaseFixation2::exportUnterfallart(const std::string& unterfallart, SimplyTypedMap& output) {
  output.setStringVariable("export.meta.unterfallart", unterfallart);
}

}  // namespace zolt::print2::businesslogic
