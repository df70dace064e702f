/*
 * Turns print events into local variables of the FormatState, which carries what one event leaves
 * for the next. The begin events write the numbers of forms and groups, and two of them also raise
 * the flag kSpaceIsDue. The next processDataField consumes that flag and then publishes the field.
 * The printed value comes from the formatter registered for the field's format, which can also
 * supply the text beside the Kennzahl. The texts for legal forms and religions come from the
 * tables behind getRechtsform and getReligion.
 */
#include "zoltovr2/print/iterator_attendant.h"

#include "host/zoltapi/print/names.h"
#include "util/number_text.h"
#include "util/text.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/formatters.h"
#include "zoltovr2/print/key_texts.h"
#include "zoltovr2/print/state_access.h"

namespace zolt::print2 {

using businesslogic::formatter::FieldContext;
using businesslogic::formatter::FormatterRegistry;
using ovr2::isLogged;
using ovr2::log;
using ovr2::logError;
using ovr2::LogLevel;

namespace {

// Set to 1 when a block or Mzi-Bereich begins and back to 0 by its first field. It lives in the
// local variables because the attendant has no members to hold it.
constexpr const char* kSpaceIsDue = "setzeAbstandVorErstemFeld";

// There are several such lines for each field: they are built only for somebody who reads them.
template <class... Parts>
void logStep(const Parts&... parts) {
  // Only the joining is saved when nobody reads the steps: the arguments are still evaluated at
  // the call. Numbers have to arrive as text, since the fold appends each part to a std::string.
  if (isLogged(LogLevel::kStep)) {
    log(LogLevel::kStep, (std::string() + ... + parts));
  }
}

// Returns null after logging the error, so callers must test the result. beginBlock and
// processDataField use findLocalVariables directly and pass over absent variables without this log
// line.
BaseIntrusivePtr<FormatStateVariables> getLocalVariables(const FormatState& state) {
  auto variables = findVariables(state, variable_scope_t::kLocal);
  if (!variables) {
    logError("Kann auf den Variablenspeicher mit Gueltigkeitsbereich " +
             std::to_string(static_cast<int>(variable_scope_t::kLocal)) +
             " nicht zugreifen - wird ignoriert!");
  }
  return variables;
}

BaseIntrusivePtr<DataSetServiceZoltDataImpl> getDataSetService(const FormatState& state) {
  auto service = findDataSetService(state);
  if (!service) {
    logError("Kann Service " + DataSetServiceZoltDataImpl::getDataSetServiceName() +
             " zum Zugriff auf ZoltData nicht auffinden - wird ignoriert");
  }
  return service;
}

void setSpaceBeforeFirstField(FormatStateVariables& local) {
  const std::string variable = "layout.pdf.zeilenabstand.erstesFeldImBlock";
  std::int32_t due = 0;
  // A flag that is absent or 0 means no space is due, and "haru.platzDavor" is then left as it is.
  if (!local.getIntVariable(kSpaceIsDue, due) || due != 1) return;
  std::string space = "5";
  // The default relies on a failed lookup leaving the string unchanged.
  if (!local.getStringVariable(variable, space)) {
    logStep("Abstandswert nicht als Variable '", variable,
            "' in der Seitenbeschreibung definiert - ignoriere und benutze Default: ", space);
  }
  local.setStringVariable("haru.platzDavor", space);
  // Lowered so that later fields return above until another block or Mzi-Bereich begins.
  local.setIntVariable(kSpaceIsDue, 0);
}

// Marks fields for which there is a receipt.
std::string getRabeMarkierung(const FormatStateVariables& local) {
  std::string markierung;
  // An undefined mark is logged and yields empty text, the same as for a field without a mark.
  if (!local.getStringVariable("k_rabe_markierung", markierung)) {
    logError("Keine Definition fuer \"k_rabe_markierung\" gefunden");
  }
  return markierung;
}

void publish(FormatStateVariables& local, const std::string& variable, const std::string& text) {
  local.setStringVariable(variable, text);
  logStep("\t", variable, "\t:\t", text);
}

// The field in which a taxpayer names a religion that has no key of its own; its number follows from that of
// the key's field. Empty for other fields.
std::string getFreitextKennung(const std::string& kennung) {
  constexpr std::int32_t kStpfl = 100400;
  constexpr std::int32_t kEhegatte = 101000;
  // Only the bare seven-digit form is accepted, so a path in front of the number has to be cut off
  // by the caller.
  if (kennung.size() != 7 || !zolt::util::allDigits(kennung)) return {};
  const std::int32_t nummer = zolt::util::lexicalCastInt(kennung);
  // Both persons' fields are brought to the same offsets: 0100402 gives 100402 - 100400 = 2, and
  // 0101002 gives 101002 - 101000 = 2. Numbers below the first base become negative and are
  // refused by the next test.
  const std::int32_t feld = nummer - (nummer < kEhegatte ? kStpfl : kEhegatte);
  if (feld != 2 && (feld < 10 || feld > 21)) return {};
  // The text field lies 20 above the key's field: 0100402 leads to 0100422, and 0101010 to
  // 0101030. The accepted numbers have six digits, so the zero in front restores the length of
  // seven.
  return "0" + std::to_string(nummer + 20);
}

}  // namespace

void BasicIteratorAttendant::beginBlock(FormatState& state) {
  if (const auto local = findLocalVariables(state)) local->setIntVariable(kSpaceIsDue, 1);
}

void BasicIteratorAttendant::beginMziBereich(FormatState& state, std::int32_t, std::int32_t nummer) {
  const auto local = getLocalVariables(state);
  if (!local) return;
  local->setStringVariable("mzibereich.aktuellerMZI", std::to_string(nummer));
  local->setIntVariable(kSpaceIsDue, 1);
}

// Unlike beginMziBereich this leaves kSpaceIsDue alone, so an Untersachbereich by itself causes no
// space before its first field.
void BasicIteratorAttendant::beginUntersachbereich(FormatState& state, std::int32_t, std::int32_t nummer) {
  if (const auto local = getLocalVariables(state)) {
    local->setStringVariable("untersachbereich.aktuellerUSB", std::to_string(nummer));
  }
}

void BasicIteratorAttendant::beginVordruck(FormatState& state, const FormatTemplateInstanceAbstract& vordruck,
                                           std::int32_t nummer) {
  const auto local = getLocalVariables(state);
  if (!local) return;
  local->setStringVariable("vordrucknr", std::to_string(nummer));
  local->setStringVariable("vordruck.name", vordruck.getTemplate().getName());
}

void BasicIteratorAttendant::processDataField(FormatState& state, std::uint32_t, DataField& feld) {
  const auto local = findLocalVariables(state);
  if (!local) return;
  const std::string name = feld.getName();
  logStep("Befuellung des Contexts mit Context-ID=", std::to_string(local->getContextId()),
          "mit Werten aus Feld mit Kennung = ", name);
  // Has to run for the first field that arrives, because it also lowers the flag for the fields
  // after it.
  setSpaceBeforeFirstField(*local);

  local->setStringVariable(getPrintOutput_VAR_FIELD_SBKEY(), "99");
  if (feld.hasSachbereich()) {
    publish(*local, getPrintOutput_VAR_FIELD_SB(), feld.getSachbereich());
  } else {
    logStep("Kein Sachbereich fuer Feld mit ID=", name, " gesetzt");
  }
  // Written for unmarked fields too, as empty text, so that the mark of the field before does not
  // carry over.
  local->setStringVariable(getPrintOutput_VAR_FIELD_RABEMARKIERUNG(),
                           feld.isRabeMarkiert() ? getRabeMarkierung(*local) : std::string());

  std::string kennzahlText;
  // The formatter fills kennzahlText during this call, so the value must be formatted before the
  // Kennzahl's text is stored below. Without a Kennzahl that text is dropped.
  local->setStringVariable(getPrintOutput_VAR_FIELD_VALUE(), formatValue(state, feld, kennzahlText));
  if (feld.hasKennzahl()) {
    publish(*local, getPrintOutput_VAR_FIELD_KZ(), feld.getKennzahl());
    local->setStringVariable(getPrintOutput_VAR_FIELD_KZVALUE(), kennzahlText);
  } else {
    logStep("Keine Kennzahl fuer Feld mit ID=", name, " gesetzt");
  }
}

std::string BasicIteratorAttendant::formatValue(const FormatState& state, const DataField& feld,
                                                std::string& kennzahlText) const {
  const auto service = getDataSetService(state);
  if (!service) logError("DataSetService nicht gefunden - wird ignoriert");
  // A missing data service does not stop the formatting: the formatter then gets a null daten and
  // still has the field and the state.
  const FieldContext context{
      .feld = feld,
      .state = state,
      .veranlagungszeitraum = getText(state, variable_scope_t::kLocal, "export.meta.veranlagungszeitraum"),
      .daten = service ? service->getPrintDaten() : nullptr};
  return FormatterRegistry::instance().getFormatter(feld.getFeldformat()).format(context, &kennzahlText);
}

std::string BasicIteratorAttendant::getRechtsformText(const DataField& feld) const {
  return getRechtsform(feld.getValue());
}

std::string BasicIteratorAttendant::getReligionText(const FormatState& state, const DataField& feld,
                                                    std::int32_t veranlagungszeitraum) const {
  constexpr const char* kAndereReligion = "10";
  const auto service = getDataSetService(state);
  if (!service) return {};
  logStep("Veranlagerungszeitraum fuer Religion: ", std::to_string(veranlagungszeitraum));
  logStep("Religionskey wird ersetzt");
  const std::string schluessel = feld.getValue();
  // Only this key looks for the taxpayer's own words. If no such field is found, the key's text
  // from the table is used: "sonstige" before 2012, "Sonstige" from then on.
  if (schluessel == kAndereReligion) {
    logStep("freieReligionField gelesen.");
    const std::string name = feld.getName();
    BaseIntrusivePtr<DataField> freitext;
    // Cuts the name down to what follows the last slash. Without a slash rfind gives npos, and
    // npos + 1 wraps to 0, so the whole name is taken.
    if (service->getDataField(getFreitextKennung(name.substr(name.rfind('/') + 1)), freitext)) {
      return freitext->getValue();
    }
  }
  return getReligion(schluessel, veranlagungszeitraum);
}

}  // namespace zolt::print2
