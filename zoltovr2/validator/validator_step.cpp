/*
 * Runs the rules of a Datenart on one block and turns the outcome into a return code.
 * OvrValidator::process first settles the time of reference, then reports empty groups if the
 * schema version calls for it, and last starts the validator with adapters for findings, log, tax
 * numbers and release dates. Both passes write to the same result list, and their counts meet in
 * summarize. A failure handled on the way ends the run before that.
 */
#include "zoltovr2/validator/validator_step.h"

#include <boost/date_time/posix_time/posix_time.hpp>
#include <exception>
#include <stdexcept>
#include <string>
#include <string_view>

#include "host/zoltapi/factories.h"
#include "host/zoltapi/settings_keys.h"
#include "rules/base/exceptions.h"
#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/verifiers/error_keys.h"
#include "util/return_codes.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/validator/findings_adapter.h"
#include "zoltovr2/validator/logger_adapter.h"
#include "zoltovr2/validator/release_date_condition.h"
#include "zoltovr2/validator/tax_office_adapter.h"

namespace zolt::ovr2 {

using namespace ostralrules_54_0;

namespace {

// Payloads of the first schema versions may hold empty groups.
bool mustReportEmptyContexts(const IMetaDatenartVZApp& meta) {
  // The pointer form of any_cast gives null instead of throwing when the value is missing or no
  // std::string.
  const auto* const version = boost::any_cast<std::string>(&meta.getWert(KEY_oXMLSchemaSpecificationVersion));
  if (!version) {
    log(LogLevel::kStep, "Keine O-XML Schemaversion angegeben, Pruefung auf leere Kontexte inaktiv");
    return false;
  }
  // The dot belongs to the prefix: "1.2" turns the check off, while "2.0" and "10.1" turn it on.
  const bool active = !version->starts_with("1.");
  log(LogLevel::kStep,
      "O-XML Schemaversion " + *version + ", Pruefung auf leere Kontexte " + (active ? "aktiv" : "inaktiv"));
  return active;
}

// Without a request for hints only errors are looked for, even if no validation was requested
// either. With hints it is both kinds or, lacking validation, hints alone.
Regelart wantedRules(const IDeliveryParameters& parameters) {
  if (!parameters.isHintCheckRequested()) return Regelart::fehler;
  return parameters.isValidationRequested() ? Regelart::alle : Regelart::hinweise;
}

// "20240615120000" or "20240615". Throws std::exception for any other text.
DateTime parseTestDatum(const std::string& text) {
  static const boost::posix_time::ptime epoch(boost::gregorian::date(1970, 1, 1));
  // Eight characters leave an empty rest, which becomes midnight below; fewer make substr throw
  // std::out_of_range.
  const std::string time = text.substr(8);
  const auto moment =
      boost::posix_time::from_iso_string(text.substr(0, 8) + "T" + (time.empty() ? "000000" : time));
  return DateTime::fromMicroseconds((moment - epoch).total_microseconds());
}

// Replaces `now` by the test date of the host's settings, if there is one.
std::int32_t applyTestDatum(const IDeliveryParameters& parameters, const StepContext& context,
                            DateTime& now) {
  auto* const settings = plugin2::iface::create<plugin2::iface::ISettingsReader>(context.host);
  if (!settings) return util::ZOLT_OK;
  std::string text;
  if (settings->getValue(plugin2::iface::settings_key::kTestDatum, text) != 0) {
    log(LogLevel::kProgress, "Die Einstellung 'test.datum' ist unbekannt.");
    return util::ZOLT_OK;
  }
  if (text.empty()) return util::ZOLT_OK;
  // Comes before parsing, so a real delivery is refused whatever text the setting holds.
  if (!parameters.isTestCase()) {
    logError("Wenn in den Einstellungen ein Test-Datum gesetzt ist, darf kein Echtfall übergeben werden.");
    return util::ZOLT_GLOBAL_ECHTFALL_NICHT_ERLAUBT;
  }
  try {
    now = parseTestDatum(text);
    return util::ZOLT_OK;
  } catch (const std::exception& error) {
    logError("Fehler beim Auswerten des Test-Datums '" + text + "': " + error.what());
    return util::ZOLT_GLOBAL_EINSTELLUNG_WERT_UNGUELTIG;
  }
}

// Errors outrank hints: 2 errors and 5 hints give ZOLT_GLOBAL_PRUEF_FEHLER, and the log line
// counts only the errors.
std::int32_t summarize(std::uint32_t fehler, std::uint32_t hinweise) {
  if (fehler > 0) {
    log(LogLevel::kProgress, "Es wurden " + std::to_string(fehler) + " Plausibilisierungsfehler gefunden");
    return util::ZOLT_GLOBAL_PRUEF_FEHLER;
  }
  if (hinweise > 0) {
    log(LogLevel::kProgress, "Es wurden " + std::to_string(hinweise) + " Hinweise gefunden");
    return util::ZOLT_GLOBAL_HINWEISE;
  }
  log(LogLevel::kStep, "Beende Validierung: Keine Fehler gefunden");
  return util::ZOLT_OK;
}

}  // namespace

OvrValidator::OvrValidator(const IOVValidator& validator)
    : validator_(validator), reportsEmptyContexts_(mustReportEmptyContexts(validator.getMeta())) {
  log(LogLevel::kStep, std::string("Pruefung auf leere Kontexte explizit ") +
                           (reportsEmptyContexts_ ? "aktiviert" : "deaktiviert"));
}

std::int32_t OvrValidator::process(IDeliveryParameters& parameters, OVRDaten& block,
                                   const StepContext& context, IResultList& results) {
  DefdatenSteuernummerImpl steuernummern(*context.processContext);
  CheckSettings settings;
  // Only a pointer is kept, so steuernummern must live until checkAll returns.
  settings.defdatenSteuernummer = &steuernummern;
  settings.regelart = wantedRules(parameters);
  // Has to come before the first finding, so that a refused test date leaves the result list
  // untouched.
  const std::int32_t code = applyTestDatum(parameters, context, settings.referenceTime);
  if (code != util::ZOLT_OK) return code;

  // The 0 becomes an optional holding 0, so a check that is switched off does not look like a
  // failure.
  const auto emptyContexts = reportsEmptyContexts_ ? reportEmptyContexts(block, results) : 0;
  if (!emptyContexts.has_value()) return util::ZOLT_GLOBAL_INTERNER_FEHLER;

  OvrErgebnisAdapter ergebnis(parameters, block, validator_.getMeta(), results);
  CheckFreigabedatumPruefen freigabedatum(parameters);
  OvrLoggerAdapter logger(context.host);
  try {
    validator_.checkAll(block, {{CheckFreigabedatumPruefen::kName, &freigabedatum}}, ergebnis, settings,
                        logger);
  } catch (const ValidatorException& error) {
    logError("Aufruf des Validators scheiterte: " + error.getMessage());
    return util::ZOLT_GLOBAL_INTERNER_FEHLER;
  }
  // Empty groups count as errors: 1 empty group, no rule errors and 3 hints still give the error
  // code.
  return summarize(*emptyContexts + ergebnis.getFehlerAnzahl(), ergebnis.getHinweisAnzahl());
}

// A group that holds nothing is read as a value under the group's own path. Answers how many there are, or
// nothing after a failure.
std::optional<std::uint32_t> OvrValidator::reportEmptyContexts(const OVRDaten& block,
                                                               IResultList& results) const {
  const std::string ticket = ticketInFindings(block.getNutzdatenTicket());
  std::uint32_t count = 0;
  std::string_view asked;  // values come name by name
  bool isGroup = false;
  for (const auto& [identifier, wert] : block.getWerte()) {
    const std::string& name = identifier.getName();
    try {
      // Looks a name up only when it changes, so a run of equal names costs one lookup. Mixed
      // names would cost more lookups but give the same answer.
      if (name != asked) {
        isGroup = isContainer(name);
        asked = name;
      }
      if (!isGroup) continue;
      const std::string pfad = block.getFeldPfad(identifier);
      const std::string text = "Der Kontext '" + pfad + "' ist leer.";
      results.addError(ticket, pfad, "", std::to_string(identifier.getIndices().front()), "", {}, "", "",
                       std::string(kFormalePruefung), "kontextLeer", text);
      log(LogLevel::kProgress, text);
      ++count;
    } catch (const std::runtime_error& error) {
      // Gives up the whole count, since a partial one would let process go on as if every value
      // had been looked at.
      logError("Unerwarteter Fehler beim Zugriff auf die Meta-Informationen zu \"" + name +
               "\" : " + error.what());
      return std::nullopt;
    }
  }
  return count;
}

bool OvrValidator::isContainer(const std::string& name) const {
  const boost::any container = validator_.getMeta().getWertParams(KEY_MetaContainer, {name});
  // The value form of any_cast throws unless the any holds exactly this pointer type, so a name
  // that is no group must come back as a typed null pointer.
  return boost::any_cast<const IMetaContainer*>(container) != nullptr;
}

}  // namespace zolt::ovr2
