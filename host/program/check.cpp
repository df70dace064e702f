#include "host/program/check.h"

#include "host/program/report.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/tax_offices.h"
#include "util/return_codes.h"

namespace zolt::program {

using namespace plugin2::iface;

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
  Delivery delivery = openDelivery(file, plugin, options, messages);
  return checkDelivery(*delivery.service, delivery.input, delivery.title, options, messages, out);
}

}  // namespace zolt::program
