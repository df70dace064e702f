/*
 * Makes a Delivery from a file: reads the text, takes from its envelope what the plug-in must know
 * beforehand, and has the plug-in create the service for the Datenart. The Datenart comes from the
 * options or, without them, from the envelope. Each obstacle ends in a Refusal that carries a
 * German sentence and a result code.
 */
#include "host/program/delivery.h"

#include <utility>

#include "host/program/envelope.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/settings_keys.h"
#include "host/zoltapi/settings_store.h"

namespace zolt::program {

using namespace plugin2::iface;

namespace {

std::string readFile(const std::string& path) {
  const auto file = host::HostHandle().createFileSystemObject();
  file->setPath(path);
  // Asked separately, so that a missing file and an unreadable one get different codes.
  if (!file->access(AccessMode::kExists))
    throw Refusal("Die Datei wurde nicht gefunden.", util::ZOLT_GLOBAL_DATEI_NICHT_GEFUNDEN);
  std::string content;
  if (!file->readContent(content))
    throw Refusal("Die Datei kann nicht gelesen werden.", util::ZOLT_GLOBAL_DATEIZUGRIFF_VERWEIGERT);
  return content;
}

host::DeliveryParameters describeDelivery(const std::string& transferXml, const DeliveryOptions& options) {
  // Read even when the options name the Datenart, because the header goes along and
  // requireOwnDatenart compares with it.
  const Envelope envelope = readEnvelope(transferXml);
  host::DeliveryParameters parameters;
  parameters.header = envelope.header;
  parameters.datenart = options.datenart;
  if (options.datenart.empty()) {
    // Without a version, the DatenArt tells the cases apart: if it is missing too, there is
    // probably no envelope at all; otherwise only the payload or its attribute is lacking.
    if (envelope.nutzdatenVersion.empty()) {
      throw Refusal(envelope.header.datenArt.empty()
                        ? "Es fehlt ein Umschlag 'Ostral' mit DatenArt und Nutzdaten."
                        : "Es fehlen Nutzdaten mit dem Attribut 'version'.",
                    util::ZOLT_IO_UNBEKANNTE_DATENART);
    }
    if (envelope.header.datenArt.empty()) {
      throw Refusal("Im TransferHeader fehlt die DatenArt; --datenart gibt sie vor.",
                    util::ZOLT_IO_UNBEKANNTE_DATENART);
    }
    // "AenderungAdresse" with version "20" becomes "AenderungAdresse_20".
    parameters.datenart = envelope.header.datenArt + "_" + envelope.nutzdatenVersion;
  }
  parameters.rules = options.rules;
  // A test date alone is enough to make the delivery a test case.
  parameters.testCase = options.testCase || !options.testDatum.empty();
  return parameters;
}

// The handle keeps a reference to `messages` for the progress reports, so `messages` must outlive
// the service that receives the handle.
std::unique_ptr<host::HostHandle> makeHandle(const DeliveryOptions& options, Messages& messages) {
  auto settings = std::make_shared<host::Settings>();
  settings->set(settings_key::kTestDatum, options.testDatum);
  settings->set(settings_key::kOvrDebug, options.trace ? "true" : "false");
  return std::make_unique<host::HostHandle>(
      settings, [&messages](ProgressPhase phase, std::uint32_t current, std::uint32_t total) {
        messages.showProgress(phase, current, total);
      });
}

void requireOwnDatenart(const host::DeliveryParameters& parameters) {
  const std::string& found = parameters.header.datenArt;
  // Compares the name, not the version. The underscore prevents a mere beginning from matching:
  // "Aenderung" does not fit "AenderungAdresse_20". A header without DatenArt passes, since
  // --datenart is meant to help there.
  if (found.empty() || parameters.datenart.starts_with(found + "_")) return;
  throw Refusal("Die Lieferung hat die DatenArt '" + found + "'; --datenart " + parameters.datenart +
                    " passt nicht zu ihr.",
                util::ZOLT_IO_UNBEKANNTE_DATENART);
}

}  // namespace

Delivery openDelivery(const std::string& file, const Plugin& plugin, const DeliveryOptions& options,
                      Messages& messages) {
  std::string transferXml = readFile(file);
  host::DeliveryParameters parameters = describeDelivery(transferXml, options);
  parameters.file = file;
  // A copy, because `parameters` is moved away below while the title and messages still need the
  // name.
  const std::string datenart = parameters.datenart;
  auto service = plugin.createDataProcessing(datenart, makeHandle(options, messages));
  // Comes before the comparison with the header, so an unknown Datenart is reported as such and
  // not as a mismatch.
  if (!service) {
    throw Refusal("Die Datenart '" + datenart + "' kann nicht geprüft werden.",
                  util::ZOLT_IO_UNBEKANNTE_DATENART);
  }
  requireOwnDatenart(parameters);
  return {.title = file + " (" + datenart + ")",
          .input = host::DeliveryInput(std::move(transferXml), std::move(parameters)),
          .service = std::move(service)};
}

}  // namespace zolt::program
