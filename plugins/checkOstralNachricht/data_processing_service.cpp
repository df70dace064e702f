#include "plugins/checkOstralNachricht/data_processing_service.h"

#include <utility>

#include "plugins/checkOstralNachricht/processing_steps.h"
#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "util/return_codes.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/embedded_pdf.h"
#include "zoltovr2/print/pdf_loop.h"
#include "zoltovr2/transfer_xml.h"

namespace zolt::ostralnachricht {

using namespace plugin2::iface;

OstralNachrichtDataProcessingService::OstralNachrichtDataProcessingService(
    const ostralrules_54_0::IOVValidator& validator, ovr2::InfoList info, std::unique_ptr<IHostHandle> host,
    ovr2::Druckvorlage vorlage)
    : BasePluginService(std::move(host)), validator_(validator), info_(std::move(info)), vorlage_(vorlage) {
  ovr2::log(LogLevel::kStep, "OstralDataProcessingService instanziiert");
}

int OstralNachrichtDataProcessingService::readData(IDeliveryInput* delivery) {
  const auto* const reader = boost::any_cast<const ostralrules_54_0::IXMLReader*>(
      validator_.getMeta().getWert(ostralrules_54_0::KEY_XMLReader));
  const int code = ovr2::readNutzdaten(getHostHandleConst(), *delivery, reader, false);
  if (code != util::ZOLT_OK) ovr2::logError("Fehler beim Einlesen der Nutzdaten");
  return code;
}

int OstralNachrichtDataProcessingService::reservedOperation() {
  return util::ZOLT_GLOBAL_FUNKTION_NICHT_UNTERSTUETZT;
}

int OstralNachrichtDataProcessingService::process(IDeliveryInput* delivery, IProcessContext* context,
                                                  IResultList* results) {
  OstralNachrichtProcessingSteps steps(validator_, info_);
  return steps.process(*delivery, {getHostHandleConst(), context}, *results);
}

int OstralNachrichtDataProcessingService::printEmbedded(IDeliveryInput* delivery,
                                                        print2::IPrintParameters* parameters,
                                                        print2::IPrintEngine* engine) {
  return ovr2::embedPdfs(makePrintJob(*delivery, *parameters, *engine));
}

int OstralNachrichtDataProcessingService::print(IDeliveryInput* delivery,
                                                print2::IPrintParameters* parameters,
                                                print2::IPrintEngine* engine) {
  return ovr2::createPdfs(makePrintJob(*delivery, *parameters, *engine));
}

ovr2::PrintJob OstralNachrichtDataProcessingService::makePrintJob(IDeliveryInput& delivery,
                                                                  print2::IPrintParameters& parameters,
                                                                  print2::IPrintEngine& engine) const {
  return {.host = getHostHandleConst(),
          .delivery = delivery,
          .parameters = parameters,
          .engine = engine,
          .validator = validator_,
          .info = info_.getInfoList(),
          .vorlage = vorlage_};
}

}  // namespace zolt::ostralnachricht
