/*
 * Turns the transfer XML into blocks in two readings. One set of queries finds the envelope: the
 * DatenTeil, the headers and the place of each payload as a slice of the XML. Then the payload
 * reader gets one slice at a time, with a start tag that gives it back the namespace prefixes
 * declared outside the slice. readNutzdaten drives this block by block, readEnvelope and readXml
 * fill the block, and the first failure ends the work. The delivery gets the list of blocks only
 * when all have been read.
 */
#include "zoltovr2/transfer_xml.h"

#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "host/zoltapi/factories.h"
#include "rules/base/exceptions.h"
#include "util/text.h"
#include "util/xml/parser_messages.h"
#include "util/xml/reader.h"
#include "util/xml/stream_writer.h"
#include "zoltovr2/payload/erklaerung.h"
#include "zoltovr2/steps/failure.h"
#include "zoltovr2/steps/step.h"
#include "zoltovr2/trace_scope.h"
#include "zoltovr2/validator/logger_adapter.h"

namespace zolt::ovr2 {
namespace {

using plugin2::iface::IHostHandle;
using plugin2::iface::IHostProgress;
using plugin2::iface::ProgressPhase;
using util::xml::XmlNamespaces;
using util::xml::XmlQuery;
using util::xml::XmlResultSet;

// What is looked for in a transfer XML, and the places at which the result sets hold it.
struct TransferQueries {
  // The order of these members matters, as they are initialised from top to bottom: header has its
  // children before block takes it in, and block has its own before root does. Each int is a place
  // in the result set of the query it was added to, so version is asked of a header, nutzdaten of
  // a block and datenTeil of the root.
  XmlQuery header{"NutzdatenHeader"};
  int version = header.addChild(XmlQuery("@version"));
  int ticket = header.addChild(XmlQuery("NutzdatenTicket[1]"));
  int empfaenger = header.addChild(XmlQuery("Empfaenger[1]"));
  int empfaengerId = header.addChild(XmlQuery("Empfaenger[1]/@id"));
  int produktName = header.addChild(XmlQuery("Hersteller[1]/ProduktName[1]"));
  int produktVersion = header.addChild(XmlQuery("Hersteller[1]/ProduktVersion[1]"));
  int datenLieferant = header.addChild(XmlQuery("DatenLieferant[1]"));
  int zusatzInfo = header.addChild(XmlQuery("Zusatz/Info"));

  XmlQuery block{"/Ostral[1]/DatenTeil[1]/Nutzdatenblock"};
  int blockHeader = block.addChild(header);
  int nutzdaten = block.addChild(XmlQuery("Nutzdaten"));
  int pdf = block.addChild(XmlQuery("Nutzdaten/Pdf"));

  XmlQuery root;
  int ostral = root.addChild(XmlQuery("/Ostral[1]"));
  int blocks = root.addChild(block);
  int datenTeil = root.addChild(XmlQuery("/Ostral[1]/DatenTeil[1]"));
};

// The flag must be the same that readXml gets later, since addPrivateKennnummern needs an
// OVROErklDaten.
std::unique_ptr<OVRDaten> makeBlock(std::size_t blockNumber, bool erklaerung) {
  if (erklaerung) return std::make_unique<OVROErklDaten>();
  return std::make_unique<OVRDaten>("/Ostral[1]/DatenTeil[1]/Nutzdatenblock[" + std::to_string(blockNumber) +
                                    "]/Nutzdaten[1]");
}

// A document type may leave entities to a file that nobody loads. A value with such an entity has no text,
// and must not pass for an empty one.
void requireKnownEntities(const XmlResultSet& header, int query) {
  // Both lists run in step, one entry for each place found. For an undeclared "&foo;" the text is
  // "" but the written form has the "&", so it fails. An empty element is "" in both and passes,
  // and "&amp;" passes because its text is "&".
  const std::vector<std::string> texts = header.getStrings(query);
  const std::vector<util::xml::XmlSlice> written = header.getValueSlices(query);
  for (std::size_t i = 0; i < texts.size(); ++i) {
    if (!texts[i].empty() || !util::contains(written[i], "&")) continue;
    XmlResultSet::ParseException error("Unbekannte XML-Entitaet bei ");
    error.xpath = header.getQueryPath(query);
    throw error;
  }
}

void readHeader(const XmlResultSet& header, const TransferQueries& queries, OVRDaten& block) {
  const auto read = [&](int query) {
    requireKnownEntities(header, query);
    return header.getString(query);
  };
  block.setNutzdatenHeaderVersion(read(queries.version));
  block.setNutzdatenTicket(read(queries.ticket));
  block.setEmpfaenger(read(queries.empfaenger));
  block.setEmpfaengerId(read(queries.empfaengerId));
  block.setProduktName(read(queries.produktName));
  block.setProduktVersion(read(queries.produktVersion));
  block.setDatenLieferant(read(queries.datenLieferant));
  requireKnownEntities(header, queries.zusatzInfo);
  for (const std::string& info : header.getStrings(queries.zusatzInfo, true)) block.addZusatzInfo(info);
}

// A delivery that was printed (print/embedded_pdf.h) holds the PDF of each block behind its payload.
std::string_view withoutPdf(std::string_view nutzdaten, const XmlResultSet& block, int query) {
  const auto pdf = block.getRawValue(query);
  if (!pdf || pdf->empty()) return nutzdaten;
  const util::xml::XmlSlice element = *block.getOuterSlice(query, 0);
  // Both slices must lie in the same buffer, or this difference means nothing. For
  // "<A/><Pdf>x</Pdf>" begin is 4 and the element has 12 characters, so `behind` starts at the
  // last ">", at 15. Nothing else is left, and "<A/>" comes back. If more follows the Pdf element,
  // the payload stays whole.
  const auto begin = static_cast<std::size_t>(element.data() - nutzdaten.data());
  // With the end of its tag, because a text with an unknown entity comes back empty.
  const std::string behind = util::xml::toText(nutzdaten.substr(begin + element.size() - 1));
  return util::trimCharacterSet(behind) == ">" ? nutzdaten.substr(0, begin) : nutzdaten;
}

// Begins a Nutzdaten element with the prefixes that its payload uses. The innermost declaration holds.
// Those far longer than any that a payload needs are left out, since the parser reads them anew for each
// block.
std::string startNutzdaten(std::string_view payload,
                           std::initializer_list<const XmlNamespaces*> fromInnermost) {
  constexpr std::size_t kMaxLength = 200;
  XmlNamespaces used;
  // Prefixes stand before colons. Looking for each one instead takes long where attachments are large.
  for (std::size_t begin = 0, colon; (colon = payload.find(':', begin)) != payload.npos; begin = colon + 1) {
    // For "<abc:Feld" the part before the colon is "<abc" and the prefix "abc"; without a
    // separator the whole part is taken. A colon in plain text, as in "12:30", gives "12", which
    // no element declares, so nothing is added.
    const std::string_view before = payload.substr(begin, colon - begin);
    const std::string prefix(before.substr(before.find_last_of("</\"' \t\r\n") + 1));
    for (const XmlNamespaces* const declared : fromInnermost) {
      const auto found = declared->find(prefix);
      // An entry that is already there is left alone by insert, so of two declarations that fit,
      // the one nearer to the payload stays.
      if (found != declared->end() && prefix.size() + found->second.size() <= kMaxLength) used.insert(*found);
    }
  }
  std::string tag;
  util::xml::XmlStreamWriter writer(tag, "UTF-8", false);
  writer.writeStartElement("Nutzdaten");
  for (const auto& [prefix, uri] : used) {
    // A colon right behind a space or a quote gives an empty prefix, which finds the default
    // namespace if there is one. That one is not written to the tag.
    if (!prefix.empty()) writer.writeNamespace(prefix, uri);
  }
  writer.writeCharacters("");  // ends the tag
  return tag;
}

// Everything but the payload, whose place in the transfer XML comes back in `nutzdaten`.
std::int32_t readEnvelope(const XmlResultSet& found, const TransferQueries& queries, std::size_t blockNumber,
                          OVRDaten& block, std::string_view& nutzdaten) {
  const std::string number = std::to_string(blockNumber);
  // Two or more elements are refused before the header is read. None at all shows further down, by
  // the missing slice; a slice that is merely empty goes on to the reader.
  if (found.getValueCount(queries.nutzdaten) > 1)
    return fail(util::ZOLT_IO_READER_MEHRFACHE_NUTZDATEN_ELEMENTE,
                "Mehrere Nutzdaten-Elemente innerhalb des " + number + ". Nutzdatenblocks gefunden");
  try {
    readHeader(found.getResultSet(queries.blockHeader), queries, block);
  } catch (const XmlResultSet::ParseException& error) {
    return fail(util::ZOLT_IO_PARSE_FEHLER,
                "Fehler beim Einlesen des XML-Daten: " + std::string(error.what()) + error.xpath);
  }
  const auto slice = found.getRawValue(queries.nutzdaten);
  if (!slice)
    return fail(util::ZOLT_IO_PARSE_FEHLER,
                "Kein Nutzdaten-Element innerhalb des " + number + ". Nutzdatenblock gefunden");
  nutzdaten = withoutPdf(*slice, found, queries.pdf);
  return util::ZOLT_OK;
}

void addPrivateKennnummern(const OVRDaten& kennnummern, OVRDaten& block) {
  auto* const erklaerung = dynamic_cast<OVROErklDaten*>(&block);
  // A block of another type only leaves a line in the log; readXml goes on without the private
  // numbers.
  if (!erklaerung) return logError("Nutzdaten liegen nicht im erwartetem Typ vor.");
  for (const auto& [identifier, kennnummer] : kennnummern.getWerte())
    erklaerung->addPrivateKennnummer(identifier, kennnummer);
}

// The reader's own texts are for developers.
std::string explanationOf(const ostralrules_54_0::ReadError& error) {
  // Two keys have a text of their own; any other is taken for an unknown attribute of
  // error.element.
  if (error.key == "VersionNotSet")
    return "Dem äußersten Element der Nutzdaten fehlt das Attribut 'version'.";
  if (error.key == "AnhaengeVersionNotSet") return "Dem Element 'Anhaenge' fehlt das Attribut 'version'.";
  return "Das Element '" + error.element + "' der Nutzdaten hat ein Attribut, das es dort nicht gibt.";
}

std::int32_t reportErrors(const std::vector<ostralrules_54_0::ReadError>& errors) {
  // One error is enough to fail. Each gets two lines in the log, the reader's own and then one for
  // users.
  if (errors.empty()) return util::ZOLT_OK;
  logError("Das Einlesen durch den OVR-Reader hat " + std::to_string(errors.size()) + " Fehler geliefert: ");
  for (const auto& error : errors) {
    logError("Einlesefehler: Code " + error.key + "; Text \"" + error.text + "\"");
    logError(explanationOf(error));
  }
  return util::ZOLT_IO_PARSE_FEHLER;
}

}  // namespace

std::int32_t readNutzdaten(const IHostHandle* host, plugin2::iface::IDeliveryInput& delivery,
                           const ostralrules_54_0::IXMLReader* reader, bool erklaerung) {
  const TraceScope trace(LogLevel::kProgress, "zolt::ovr2::readNutzdaten");
  log(LogLevel::kProgress, "Lese DatenTeil...");
  const TransferQueries queries;
  const XmlResultSet found =
      util::xml::readXmlResultSet(delivery.getTransferXml(), queries.root, {.expectedEncoding = "UTF-8"});
  if (found.hasError())
    return fail(util::ZOLT_IO_PARSE_FEHLER, "Fehler beim Lesen der XML-Daten: " + found.getErrorMessage());

  const auto datenTeil = found.getRawValue(queries.datenTeil);
  if (!datenTeil) return fail(util::ZOLT_IO_DATENTEILNOTFOUND, "Keinen DatenTeil in den XML-Daten gefunden");
  delivery.setDatenTeil(datenTeil->data(), datenTeil->size());
  const std::vector<XmlResultSet> blocks = found.getResultSets(queries.blocks);
  if (blocks.empty())
    return fail(util::ZOLT_IO_PARSE_FEHLER, "Kein Nutzdatenblock in den XML-Daten gefunden");
  // A payload slice has lost the declarations of the elements around it, so they are kept here for
  // startNutzdaten. Ostral and DatenTeil are queried with [1] and so have the index 0, while
  // ofBlocks runs parallel to blocks.
  const auto ofOstral = found.getNamespaceDeclarations(queries.ostral);
  const auto ofDatenTeil = found.getNamespaceDeclarations(queries.datenTeil);
  const auto ofBlocks = found.getNamespaceDeclarations(queries.blocks);

  const auto progress = plugin2::iface::create<IHostProgress>(host);
  const auto report = [&, total = static_cast<std::uint32_t>(blocks.size())](std::size_t done) {
    if (progress) progress->reportProgress(ProgressPhase::kReading, static_cast<std::uint32_t>(done), total);
  };
  // Owns the blocks until all are read: a failure or an exception on the way frees them, and the
  // delivery gets none.
  auto list = std::make_unique<OVRNutzdatenListe>();
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    auto block = makeBlock(i + 1, erklaerung);
    std::string_view nutzdaten;
    std::int32_t code = readEnvelope(blocks[i], queries, i + 1, *block, nutzdaten);
    if (code != util::ZOLT_OK) return code;

    report(i);
    // Asked only after the envelope of the first block, so a fault in that envelope is reported
    // ahead of a missing reader.
    if (!reader) return fail(util::ZOLT_IO_FEHLER, "Kein OVR-Reader vorhanden");
    log(LogLevel::kProgress, "Lese mit OVR-XML Reader");
    const auto ofNutzdaten = blocks[i].getNamespaceDeclarations(queries.nutzdaten);
    code = readXml(host, nutzdaten, i + 1, *reader, *block, erklaerung,
                   startNutzdaten(nutzdaten, {&ofNutzdaten[0], &ofBlocks[i], &ofDatenTeil[0], &ofOstral[0]}));
    // Added even when reading failed, because getBlockTitle takes the ticket from the list and its
    // at(i) would throw without the block.
    list->add(std::move(block));
    if (code != util::ZOLT_OK) {
      if (blocks.size() > 1) logError("Das Einlesen endet bei " + getBlockTitle(*list, i));
      return code;
    }
  }
  // The list is given up with release, so from here on it belongs to the delivery.
  delivery.setNutzdaten(list.release());
  report(blocks.size());
  return util::ZOLT_OK;
}

std::int32_t readXml(const IHostHandle* host, std::string_view nutzdaten, std::size_t blockNumber,
                     const ostralrules_54_0::IXMLReader& reader, OVRDaten& block, bool erklaerung,
                     std::string_view startTag) {
  const TraceScope trace(LogLevel::kStep, "zolt::ovr2::readXml");
  log(LogLevel::kStep, "nutzdatenIdx=" + std::to_string(blockNumber));
  OvrSteuerungsInformation information;
  // Private numbers are read into an object of their own, so that they do not mix with the values
  // of the declaration; afterwards they are added to the block under the same identifiers.
  OVRDaten kennnummern;
  OvrLoggerAdapter logger(host);
  std::vector<ostralrules_54_0::ReadError> errors;
  try {
    log(LogLevel::kStep, "Beginne einlesen XML...");
    reader.read(nutzdaten,
                {.steuerungsInformation = information,
                 .daten = block,
                 .aliasDaten = erklaerung ? &kennnummern : nullptr,
                 .rabeDaten = &block.getRabeDaten()},
                logger, errors, startTag);
    if (erklaerung) addPrivateKennnummern(kennnummern, block);
    block.setAnhaengeVersion(information.getAnhaengeVersion());
    log(LogLevel::kStep, "Ende einlesen XML.");
  } catch (const ostralrules_54_0::XMLException& error) {
    return fail(util::ZOLT_IO_PARSE_FEHLER, "XMLException aufgetreten, Nachricht: " +
                                                util::xml::translateParserMessage(error.getMessage()));
  } catch (const std::runtime_error& error) {
    return fail(util::ZOLT_GLOBAL_UNKNOWN,
                "Laufzeitfehler aufgetreten, Nachricht: " + std::string(error.what()));
  }
  // Version and Art are set also when the reader has collected errors, but not after an exception.
  block.setVersion(information.getVersion());
  block.setArt(information.getArt());
  return reportErrors(errors);
}

}  // namespace zolt::ovr2
