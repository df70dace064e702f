/*
 * Copies the properties of a field's data item into the local variables of the layout, keeping the
 * type of each value. beginIteration reads the naming mode from the template's variables and has
 * to run before the fields, since processDataField relies on it for every name. For each property
 * getVariablenName gives the variable, and the matching set() stores the value. A property without
 * a name in the table is logged and skipped, and the others still get through.
 */
#include "zoltovr2/print/property_publisher.h"

#include <map>
#include <string_view>
#include <variant>

#include "util/characters.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2 {

using ovr2::logError;
using ovr2::LogLevel;

namespace {

// Stands in the table for properties that are left out on purpose. They are skipped silently,
// while a property missing from the table is logged as an error.
constexpr std::string_view kNotPublished = "wird.nicht.exportiert";
constexpr std::string_view kIndex = "feld.index.";

const std::map<std::string, std::string_view>& getVariableByProperty() {
  using Names = DataItemSetZoltData2;
  // Built on the first call, so it does not depend on the order in which static objects of other
  // files are set up. The views point to string literals, which live as long as the program.
  static const std::map<std::string, std::string_view> variables = {
      {Names::getPropertyFeldkennung(), "feld.kennung"},
      {Names::getPropertyKennzahl(), "feld.kennzahl"},
      {Names::getPropertyKennzahl_ignoriert(), "feld.kennzahlIgnoriert"},
      {Names::getPropertyLfdnr_vordruck(), "feld.lfdnrvordruck"},
      {Names::getPropertyMzi(), "feld.mzi"},
      {Names::getPropertySachbereich(), "feld.sachbereich"},
      {Names::getPropertySonderdruck(), "feld.sonderdruck"},
      {Names::getPropertyUntersachbereich(), "feld.untersachbereich"},
      {Names::getPropertyWert(), "feld.wert"},
      {Names::getPropertyWertlaenge(), "feld.wert.laenge"},
      {Names::getPropertyFormat(), "feld.format"},
      {Names::getPropertyAnzahlnachkommastellen(), "feld.anzahlNachkommastellen"},
      {Names::getPropertyFeldformat(), kNotPublished},
      {Names::getPropertyReferenzId(), kNotPublished},
  };
  return variables;
}

// The overloads let std::visit choose the setter by the type that the property holds. A new type
// in the variant needs its own overload here, or it may be converted to one of these.
void set(FormatStateVariables& variables, const std::string& name, const std::string& value) {
  variables.setStringVariable(name, value);
}
void set(FormatStateVariables& variables, const std::string& name, std::int32_t value) {
  variables.setIntVariable(name, value);
}
void set(FormatStateVariables& variables, const std::string& name, std::uint32_t value) {
  variables.setUnsignedVariable(name, value);
}

}  // namespace

void PropertyPublisherAttendant::beginIteration() {
  std::string modus;
  getVariables()->getStringVariable("exportModus", modus);
  // Upper and lower case do not matter: "mapping" counts too. Any other text, including an empty
  // one, selects the properties' own names.
  isMapping_ = zolt::util::toUpperUtf8(modus) == "MAPPING";
}

void PropertyPublisherAttendant::processDataField(FormatState& state, std::uint32_t, DataField& feld) {
  const auto* const own = dynamic_cast<const DataItemDataField*>(&feld);
  const auto item = own ? own->getDataItem() : nullptr;
  if (!item) {
    logError(
        "Fehler: aufruf mit DataField, das keine DataItem ist! Dieser Iterator kann nur mit dem neuen "
        "Data API benutzt werden!");
    return;
  }
  const auto local = findVariables(state, variable_scope_t::kLocal);
  const auto properties = item->createPropertyIterator();
  // Without local variables there is nowhere to write, so the field is passed over without a line
  // in the log.
  if (!local || !properties) return;
  while (properties->hasNext()) {
    const Property property = properties->next();
    std::string variable;
    if (!getVariablenName(property.name, variable)) {
      logError("Fehlende Information, worunter die Property [" + property.name +
               "] veroeffentlicht werden soll - wird ignoriert");
    } else if (variable != kNotPublished) {
      std::visit([&](const auto& value) { set(*local, variable, value); }, property.value);
    }
  }
}

bool PropertyPublisherAttendant::getVariablenName(const std::string& property, std::string& variable) const {
  const std::string& index = DataItemSetZoltData2::getPropertyIndex();
  // Without mapping, the table is not consulted, so the properties it leaves out are published as
  // well.
  if (!isMapping_) {
    variable = property;
  } else if (property.starts_with(index)) {
    // The rest after the prefix is kept: a property made of the prefix and "0" becomes
    // "feld.index.0". Tested before the table, which has no entries for single indices.
    variable = std::string(kIndex) + property.substr(index.size());
  } else {
    const auto found = getVariableByProperty().find(property);
    if (found == getVariableByProperty().end()) return false;
    variable = found->second;
  }
  return true;
}

}  // namespace zolt::print2
