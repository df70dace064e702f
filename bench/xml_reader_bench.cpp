/*
 * Compares reading a large delivery through readXmlResultSet with running the Xerces parser alone
 * over the same text. The text is built once and shared; readBlocks and parseOnly each make one
 * pass over it, timed by seconds. ReadXml runs them in turn within each iteration, reports the
 * first as the iteration's time and puts both into a ratio. Xerces must be initialised before
 * either runs.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <memory>
#include <string>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/PlatformUtils.hpp>
#include <xercesc/util/XMLUni.hpp>

#include "util/xml/reader.h"

namespace zolt::util::xml {
namespace {

// A delivery of 50 MB: 2,600 blocks with 640 fields each.
const std::string& delivery() {
  static const std::string xml = [] {
    std::string fields;
    // Gives the names E1000 to E1639, all of equal length and distinct within a block. "Größe"
    // brings in characters of more than one byte, so decoding UTF-8 is part of the work. The
    // largest number is 639 * 7919 = 5060241.
    for (int i = 0; i < 640; ++i) {
      const std::string name = "E" + std::to_string(1000 + i);
      fields += "<" + name + ">Größe " + std::to_string(i * 7919) + "</" + name + ">\n";
    }
    std::string text = "<?xml version=\"1.0\" encoding=\"UTF-8\"?><Ostral xmlns=\"urn:o\"><DatenTeil>";
    for (int i = 0; i < 2600; ++i) {
      text += "<Nutzdatenblock><NutzdatenHeader version=\"11\"><NutzdatenTicket>" + std::to_string(i) +
              "</NutzdatenTicket></NutzdatenHeader><Nutzdaten>" + fields + "</Nutzdaten></Nutzdatenblock>";
    }
    return text + "</DatenTeil></Ostral>";
  }();
  return xml;
}

// Asks the parser for its position at each start and end tag. The sum has no meaning of its own;
// it gives the offsets a use, so that the calls cannot be dropped. The parser is held by reference
// and has to outlive the handler.
class OffsetHandler final : public xercesc::DefaultHandler {
 public:
  explicit OffsetHandler(const xercesc::SAX2XMLReader& parser) : parser_(parser) {}
  void startElement(const XMLCh*, const XMLCh*, const XMLCh*, const xercesc::Attributes&) override {
    sum_ += parser_.getSrcOffset();
  }
  void endElement(const XMLCh*, const XMLCh*, const XMLCh*) override { sum_ += parser_.getSrcOffset(); }
  XMLFilePos sum() const { return sum_; }

 private:
  const xercesc::SAX2XMLReader& parser_;
  XMLFilePos sum_ = 0;
};

void parseOnly(const std::string& xml) {
  const std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader());
  // Without this feature the parser does not keep track of the offsets that OffsetHandler asks
  // for. Validation and schema are switched off below, which leaves plain parsing as the
  // yardstick.
  parser->setFeature(xercesc::XMLUni::fgXercesCalculateSrcOfs, true);
  parser->setFeature(xercesc::XMLUni::fgSAX2CoreValidation, false);
  parser->setFeature(xercesc::XMLUni::fgXercesSchema, false);
  OffsetHandler handler(*parser);
  parser->setContentHandler(&handler);
  xercesc::MemBufInputSource source(reinterpret_cast<const XMLByte*>(xml.data()), xml.size(), "xml");
  // Spares a copy of the whole 50 MB, which would otherwise be counted against the parser.
  source.setCopyBufToStream(false);
  parser->parse(source);
  benchmark::DoNotOptimize(handler.sum());
}

// The query is put together from the inside out: version and ticket under the header, header and
// Nutzdaten under the block. The path of the block selects all 2600 of them.
void readBlocks(const std::string& xml) {
  XmlQuery header("NutzdatenHeader");
  header.addChild(XmlQuery("@version"));
  header.addChild(XmlQuery("NutzdatenTicket[1]"));
  XmlQuery block("/Ostral[1]/DatenTeil[1]/Nutzdatenblock");
  block.addChild(header);
  block.addChild(XmlQuery("Nutzdaten"));
  XmlQuery root;
  root.addChild(block);
  benchmark::DoNotOptimize(readXmlResultSet(xml, root, {.expectedEncoding = "UTF-8"}).getValueCount(0));
}

// The clock starts before delivery() is called, so the text must exist already, or the first
// measurement would include building it.
double seconds(void (*run)(const std::string&)) {
  const auto start = std::chrono::steady_clock::now();
  run(delivery());
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// "ratio" is our time by that of the parser alone, which reports the offsets of all elements.
void ReadXml(benchmark::State& state) {
  xercesc::XMLPlatformUtils::Initialize();
  // Builds the text ahead of the first call of seconds.
  delivery();
  double ours = 0, parser = 0;
  for (auto _ : state) {
    const double time = seconds(readBlocks);
    // Hands over the time of readBlocks alone. The parser runs in the same iteration, so both meet
    // the same conditions, but its time goes only into the ratio.
    state.SetIterationTime(time);
    ours += time;
    parser += seconds(parseOnly);
  }
  // Made from the sums over all iterations: 3 s of ours against 2 s of the parser give 1.5.
  state.counters["ratio"] = ours / parser;
  state.SetBytesProcessed(state.iterations() * delivery().size());
  xercesc::XMLPlatformUtils::Terminate();
}
// Manual time is required here, as the clock of the library would count both passes.
BENCHMARK(ReadXml)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace zolt::util::xml
