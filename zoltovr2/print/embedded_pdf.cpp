#include "zoltovr2/print/embedded_pdf.h"

#include <boost/any.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/zoltapi/factories.h"
#include "rules/base/exceptions.h"
#include "rules/base/meta_interfaces.h"
#include "rules/base/meta_keys.h"
#include "rules/model/oxml_writer.h"
#include "util/base64.h"
#include "util/return_codes.h"
#include "util/text.h"
#include "util/xml/stream_writer.h"
#include "zoltovr2/host_logger.h"
#include "zoltovr2/print/group_order.h"
#include "zoltovr2/print/payload_numbers.h"
#include "zoltovr2/steps/failure.h"

namespace zolt::ovr2 {

using ostralrules_54_0::IMetaDatenartVZApp;
using ostralrules_54_0::IXMLWriter;
using plugin2::iface::IDeliveryParameters;
using plugin2::iface::IHostProgress;
using plugin2::iface::ProgressPhase;
using util::xml::XmlStreamWriter;

namespace {

// What the tax office gets is never a preview. The caller gets his wish back, however printing ends.
template <class Print>
std::int32_t withoutPreview(IDeliveryParameters& parameters, const Print& print) {
  const bool preview = parameters.isPreview();
  std::int32_t code = util::ZOLT_OK;
  try {
    parameters.setPreview(false);
    code = print();
  } catch (...) {
    parameters.setPreview(preview);
    throw;
  }
  parameters.setPreview(preview);
  return code;
}

void writeHersteller(const OVRDaten& block, XmlStreamWriter& writer) {
  if (block.getProduktName().empty() && block.getProduktVersion().empty()) return;
  writer.writeStartElement("Hersteller");
  writer.writeOptionalTextElement("ProduktName", block.getProduktName());
  writer.writeOptionalTextElement("ProduktVersion", block.getProduktVersion());
  writer.writeEndElement();
}

void writeNutzdatenHeader(const OVRDaten& block, XmlStreamWriter& writer) {
  writer.writeStartElement("NutzdatenHeader");
  writer.writeAttribute("version", block.getNutzdatenHeaderVersion());
  writer.writeTextElement("NutzdatenTicket", block.getNutzdatenTicket());
  writer.writeStartElement("Empfaenger");
  writer.writeAttribute("id", block.getEmpfaengerId());
  writer.writeCharacters(block.getEmpfaenger());
  writer.writeEndElement();
  writeHersteller(block, writer);
  writer.writeOptionalTextElement("DatenLieferant", block.getDatenLieferant());
  if (!block.getZusatzInfos().empty()) {
    writer.writeStartElement("Zusatz");
    for (const std::string& info : block.getZusatzInfos()) writer.writeTextElement("Info", info);
    writer.writeEndElement();
  }
  writer.writeEndElement();
}

std::string writePayload(const OVRDaten& block, const IMetaDatenartVZApp& meta, const IXMLWriter& writer) {
  std::optional<OVRDaten::Werte> gapless = closeGaps(block, meta);
  OVRDaten copy;
  if (gapless) copy.setWerte(*std::move(gapless));
  const std::string payload = writer.write(gapless ? copy : block, {}, nullptr, {});
  // Only values hold carriage returns, and would lose them to the next reader.
  return util::replaceAllText(payload, "\r", "&#13;");
}

// The namespace is that of the document around it, which declares it.
void writeNutzdatenblock(const OVRDaten& block, std::string_view payload, std::string_view pdf,
                         std::string& datenTeil) {
  XmlStreamWriter writer(datenTeil, "UTF-8", true);
  writer.writeStartElement("Nutzdatenblock");
  writeNutzdatenHeader(block, writer);
  writer.writeStartElement("Nutzdaten");
  writer.writeRaw(payload);
  writer.writeOptionalTextElement("Pdf", pdf);
  writer.writeEndDocument();
}

std::int32_t embedAll(const PrintJob& job, const OVRNutzdatenListe& blocks, const IXMLWriter& xmlWriter) {
  const auto progress = plugin2::iface::create<IHostProgress>(job.host);
  const auto report = [&](std::size_t current) {
    if (progress)
      progress->reportProgress(ProgressPhase::kPrinting, static_cast<std::uint32_t>(current),
                               static_cast<std::uint32_t>(blocks.size()));
  };

  BlockPrinter printer(job, PrintTarget::kDatenTeil, blocks.size());
  std::string datenTeil;
  std::int32_t code = util::ZOLT_OK;
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    report(i);
    OVRDaten& block = blocks.at(i);
    const ValueKeeper asRead(block);
    std::vector<char> pdf;
    code = printer.print(block, i, {}, &pdf);
    if (code != util::ZOLT_OK) break;
    try {
      const std::string payload = writePayload(block, job.validator.getMeta(), xmlWriter);
      writeNutzdatenblock(block, payload, util::base64Encode({pdf.data(), pdf.size()}), datenTeil);
    } catch (const ostralrules_54_0::XMLException& error) {
      return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER,
                  "Fehler beim Erstellen der Nutzdaten: " + error.getMessage());
    }
  }
  report(blocks.size());
  job.delivery.setEmbeddedDatenTeil(datenTeil);
  return code;
}

// The payload is written anew, always in the version of the Datenart.
std::int32_t checkVersions(const OVRNutzdatenListe& blocks, const IMetaDatenartVZApp& meta) {
  const auto version = boost::any_cast<std::string>(meta.getWert(ostralrules_54_0::KEY_AppVersion));
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    const std::string& found = blocks.at(i).getVersion();
    if (!found.empty() && found != version)
      return fail(util::ZOLT_GLOBAL_DATENARTVERSION_XML_INKONSISTENT,
                  "Die Nutzdaten haben die Version " + found + " und werden nicht in Version " + version +
                      " umgeschrieben");
  }
  return util::ZOLT_OK;
}

}  // namespace

std::int32_t embedPdfs(const PrintJob& job) {
  log(LogLevel::kStep, "PDF wird in XML eingebettet.");
  const auto* const blocks = dynamic_cast<const OVRNutzdatenListe*>(job.delivery.getNutzdaten());
  if (!blocks || blocks->size() == 0)
    return fail(util::ZOLT_GLOBAL_ILLEGAL_STATE,
                "Inkonsistenter Zustand: Nutzdaten liegen nicht im erwarteten Format vor");
  const auto* const writer =
      boost::any_cast<const IXMLWriter*>(&job.validator.getMeta().getWert(ostralrules_54_0::KEY_XMLWriter));
  if (!writer || !*writer)
    return fail(util::ZOLT_GLOBAL_INTERNER_FEHLER, "XML-Writer konnte nicht gefunden werden");
  const std::int32_t code = checkVersions(*blocks, job.validator.getMeta());
  if (code != util::ZOLT_OK) return code;
  return withoutPreview(*job.delivery.getParameters(), [&] { return embedAll(job, *blocks, **writer); });
}

}  // namespace zolt::ovr2
