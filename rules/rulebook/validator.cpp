/*
 * Turns the constant description of a Datenart version into a model with bound rules and runs
 * checks against them. The Meta constructor comes first, because bindRules attaches the rules to
 * the outline that it holds. checkAll hands both to a ValidationCommand, directly or, where the
 * model has a payload view, through wrappers that translate the names. getMeta makes the same
 * choice between model and view.
 */
#include "rules/rulebook/validator.h"

#include <algorithm>
#include <charconv>
#include <exception>
#include <stdexcept>

#include "rules/base/meta_keys.h"
#include "rules/engine/ebilanz.h"
#include "rules/engine/validation_command.h"
#include "rules/model/oxml_reader.h"
#include "rules/model/oxml_writer.h"

namespace ostralrules_54_0::rulebook {
namespace {

// Reads the leading digits, so "20" and "20a" both give 20. from_chars leaves the variable alone
// when it fails, so an empty, non-numeric or too large text gives 0.
int versionNumber(const DatenartDescriptor& descriptor) {
  const std::string_view text = descriptor.appVersion;
  int version = 0;
  std::from_chars(text.data(), text.data() + text.size(), version);
  return version;
}

}  // namespace

boost::any propertyOf(const DatenartDescriptor& descriptor, std::string_view key) {
  const auto text = [](std::string_view value) { return boost::any(std::string(value)); };
  if (key == KEY_Datenart) return text(descriptor.datenart);
  if (key == KEY_AppVersion)
    return descriptor.appVersion.empty() ? boost::any() : text(descriptor.appVersion);
  if (key == KEY_Version) return text(descriptor.version);
  if (key == KEY_Anwendung) return text(descriptor.anwendung);
  if (key == KEY_BranchUrsprung) return text(descriptor.branchUrsprung);
  if (key == KEY_Dezimaltrenner) return descriptor.dezimaltrenner;
  if (key == KEY_VZbasiert) return descriptor.vzBasiert;
  if (key == KEY_K7DV) return descriptor.k7dv;
  // A vz of 0 gives an empty any; other values come as text, 2020 as "2020".
  if (key == KEY_VZ) return descriptor.vz == 0 ? boost::any() : boost::any(std::to_string(descriptor.vz));
  throw std::runtime_error("Der Schlüssel wird nicht unterstützt!");
}

// datenart_ has to stay declared before model_, which is built from its container and felder.
// payloadView_ comes last and so is destroyed before the model it was made from.
Meta::Meta(const Datenartversion& version)
    : datenart_(version.aufbau, versionNumber(version.descriptor)),
      model_(version.descriptor, datenart_.container(), datenart_.felder()) {
  const auto isAnhaenge = [](const ContainerRecord& container) { return container.path == "/Anhaenge"; };
  const DatenartDescriptor& descriptor = version.descriptor;
  model_.setXMLWriter(std::make_unique<OXMLWriter>(model_));
  model_.setXMLReader(std::make_unique<OXMLReader>(OXMLReaderSettings{
      .rootGroupLevelAsRoot = descriptor.rootGroupLevelAsRoot,
      .rootElementName = std::string(descriptor.rootElementName),
      .datenartName = std::string(descriptor.datenart),
      .anhaengeBesideRoot =
          std::any_of(datenart_.container().begin(), datenart_.container().end(), isAnhaenge)}));
  model_.metaDataValidierung().setAllowedCharacterRanges(version.zeichen);

  const std::string substitutes = "_Cpp_point_colon_instead_substitute";
  // Any value in answer to this query gives the model a payload view, which also switches checkAll
  // to the translating path.
  if (!model_.getWertParams(KEY_Annotation, {substitutes}).empty()) {
    payloadView_ = std::make_unique<EBilanzMetaDatenartVZApp>(model_);
  }
}

// Both arguments have to belong to the same version: the rules come from the first, the number of
// the book and the outline from the second.
BoundRules bindRules(const Datenartversion& version, const Meta& meta) {
  Regelwerk regelwerk(meta.datenart().version());
  version.regeln(regelwerk);
  return BoundRules(meta.datenart(), regelwerk);
}

const IMetaDatenartVZApp& Validator::getMeta() const {
  const IMetaDatenartVZApp* const payloadView = meta().payloadView();
  return payloadView ? *payloadView : meta();
}

void Validator::checkAll(const IDaten& daten, const ApplikationsBedingungen& bedingungen, IErgebnis& ergebnis,
                         const CheckSettings& settings, ILogger& logger) const {
  const std::string where = std::string("Validator_zolt_") + name_ + "::checkAll()";
  const auto log = [&](const std::string& text) {
    if (logger.isFatalEnabled()) logger.error(text);
  };
  try {
    // meta() and regeln() may build their objects here on first use. Inside the try, a failure to
    // do so is logged as well.
    const Meta& model = meta();
    const IMetaDataValidierung& names = model.metaDataValidierung();
    if (!model.payloadView())
      return ValidationCommand(regeln(), settings, names, logger, daten, bedingungen).execute(ergebnis);
    // Both wrappers share this map, so it is declared before them and outlives them.
    EBilanzIdentifierMap identifiers;
    const EBilanzDaten translated(daten, identifiers);
    EBilanzErgebnis findings(ergebnis, identifiers);
    // Conditions would be asked about names that the payload does not have: the run gets none.
    ValidationCommand(regeln(), settings, names, logger, translated).execute(findings);
  } catch (const std::exception& error) {
    log("Unerwarteter Fehler in " + where + ": " + error.what());
    throw;
  } catch (...) {
    log("Unbekannte exception in " + where + ".");
    throw;
  }
}

}  // namespace ostralrules_54_0::rulebook
