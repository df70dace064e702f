/*
 * Sends one delivery through the plug-in's data processing service and reports the outcome.
 * checkFile opens the file, checkDelivery runs the service and writes the report, and
 * processDelivery makes the two calls to the service, reading before processing. The findings live
 * for one delivery only, and the service's result code goes back to the caller unchanged.
 */
#include "host/program/check.h"

#include "host/program/report.h"
#include "host/zoltapi/tax_offices.h"
#include "util/return_codes.h"

namespace zolt::program {

using namespace plugin2::iface;

namespace {

// Says in one sentence what the plug-in's log leaves open about a refusal. Empty for all other results.
std::string explanationOf(std::int32_t code) {
  switch (code) {
    case util::ZOLT_IO_READER_MEHRFACHE_NUTZDATENBLOCK_ELEMENTE:
      return "Eine Lieferung dieser Datenart darf nur einen Nutzdatenblock enthalten.";
    case util::ZOLT_IO_READER_ZU_VIELE_NUTZDATENBLOCK_ELEMENTE:
      return "Die Lieferung enthält mehr Nutzdatenblöcke, als ihre Datenart erlaubt.";
    case util::ZOLT_IO_READER_UNERWARTETE_ELEMENTE:
      return "Felder mit diesem Kennzeichen werden erst später eingefügt; die Lieferung darf sie nicht "
             "enthalten.";
    case util::ZOLT_GLOBAL_DATENSATZ_ZU_GROSS:
      return "Die Lieferung ist zu groß; Anhänge müssen verkleinert oder auf mehrere Lieferungen verteilt "
             "werden.";
    default:
      return "";
  }
}

}  // namespace

std::int32_t processDelivery(IOstralDataProcessingService& service, IDeliveryInput& delivery,
                             host::ResultList& findings) {
  // Passed by address, so it has to live until process returns.
  host::ProcessContext taxOffices;
  const std::int32_t code = service.readData(&delivery);
  // When reading fails, process is not called; its code is returned and `findings` stays as it
  // was.
  return code == util::ZOLT_OK ? service.process(&delivery, &taxOffices, &findings) : code;
}

std::int32_t checkDelivery(IOstralDataProcessingService& service, IDeliveryInput& delivery,
                           const std::string& title, const CheckOptions& options, Messages& messages,
                           std::ostream& out) {
  host::ResultList findings;
  const std::int32_t code = processDelivery(service, delivery, findings);
  // Ends the progress display before a sentence or the report is written.
  messages.endProgress();
  const std::string explanation = explanationOf(code);
  // Goes to the messages and not to `out`, so that a TSV output holds nothing but findings.
  if (!explanation.empty()) messages.write(explanation);
  if (options.tsv) {
    // Neither title nor code appears in this form; a caller learns the code from the return value.
    writeTsv(out, findings.getFindings());
  } else {
    writeText(out, title, findings.getFindings(), code, options.colours);
  }
  return code;
}

std::int32_t checkFile(const std::string& file, const Plugin& plugin, const CheckOptions& options,
                       Messages& messages, std::ostream& out) {
  // Refusals leave from here, before anything is written to `out`. The Delivery owns both input
  // and service and so must live through the check.
  Delivery delivery = openDelivery(file, plugin, options, messages);
  return checkDelivery(*delivery.service, delivery.input, delivery.title, options, messages, out);
}

}  // namespace zolt::program
