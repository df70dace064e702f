#include "host/program/check.h"

#include <memory>
#include <utility>

#include "host/program/envelope.h"
#include "host/program/report.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/settings_keys.h"
#include "host/zoltapi/settings_store.h"
#include "host/zoltapi/tax_offices.h"
#include "util/return_codes.h"

namespace zolt::program {

using namespace plugin2::iface;

namespace {

std::string readFile(const std::string& path) {
  const auto file = host::HostHandle().createFileSystemObject();
  file->setPath(path);
  if (!file->access(AccessMode::kExists)) throw Refusal("Die Datei wurde nicht gefunden.");
  std::string content;
  if (!file->readContent(content)) throw Refusal("Die Datei kann nicht gelesen werden.");
  return content;
}

host::DeliveryParameters describeDelivery(const std::string& transferXml, const CheckOptions& options) {
  const Envelope envelope = readEnvelope(transferXml);
  host::DeliveryParameters parameters;
  parameters.header = envelope.header;
  parameters.datenart = options.datenart;
  if (options.datenart.empty()) {
    if (envelope.header.datenArt.empty() || envelope.nutzdatenVersion.empty()) {
      throw Refusal(
          "Die Datenart ist nicht zu erkennen: Es fehlt die DatenArt im TransferHeader oder die Version der "
          "Nutzdaten. --datenart gibt sie vor.");
    }
    parameters.datenart = envelope.header.datenArt + "_" + envelope.nutzdatenVersion;
  }
  parameters.rules = options.rules;
  parameters.testCase = options.testCase || !options.testDatum.empty();
  return parameters;
}

std::unique_ptr<host::HostHandle> makeHandle(const CheckOptions& options, Messages& messages) {
  auto settings = std::make_shared<host::Settings>();
  settings->set(settings_key::kTestDatum, options.testDatum);
  settings->set(settings_key::kOvrDebug, options.trace ? "true" : "false");
  return std::make_unique<host::HostHandle>(
      settings, [&messages](ProgressPhase phase, std::uint32_t current, std::uint32_t total) {
        messages.showProgress(phase, current, total);
      });
}

}  // namespace

int checkDelivery(IOstralDataProcessingService& service, IDeliveryInput& delivery, const std::string& title,
                  const CheckOptions& options, Messages& messages, std::ostream& out) {
  host::ProcessContext taxOffices;
  host::ResultList findings;
  std::int32_t code = service.readData(&delivery);
  if (code == util::ZOLT_OK) code = service.process(&delivery, &taxOffices, &findings);
  messages.endProgress();
  if (options.tsv) {
    writeTsv(out, findings.getFindings(), code);
  } else {
    writeText(out, title, findings.getFindings(), code, options.colours);
  }
  return exitStatusOf(code);
}

int checkFile(const std::string& file, const Plugin& plugin, const CheckOptions& options, Messages& messages,
              std::ostream& out) {
  std::string transferXml = readFile(file);
  auto parameters = describeDelivery(transferXml, options);
  const std::string datenart = parameters.datenart;
  // Declared first, so that it outlives the service that read it.
  host::DeliveryInput delivery(std::move(transferXml), std::move(parameters));
  const auto service = plugin.createDataProcessing(datenart, makeHandle(options, messages));
  if (!service) return kRefused;
  return checkDelivery(*service, delivery, file + " (" + datenart + ")", options, messages, out);
}

}  // namespace zolt::program
