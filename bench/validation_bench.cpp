// What a validation run costs: beside the bare XML of a small message, and per field of a large one.
#include <benchmark/benchmark.h>

#include <memory>
#include <utility>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/PlatformUtils.hpp>

#include "rules/model/default_data.h"
#include "tests/rules/engine/sample_validator.h"

namespace ostralrules_54_0 {
namespace {

const struct Xerces {
  Xerces() { xercesc::XMLPlatformUtils::Initialize(); }
  ~Xerces() { xercesc::XMLPlatformUtils::Terminate(); }
} xerces;

void ParseSmallMessage(benchmark::State& state) {
  for (auto _ : state) {
    xercesc::DefaultHandler handler;
    const std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader());
    parser->setContentHandler(&handler);
    parser->parse(xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(sample::kPayload.data()),
                                             sample::kPayload.size(), "xml"));
  }
}
BENCHMARK(ParseSmallMessage);

void check(benchmark::State& state, const IDaten& daten) {
  const sample::Validator validator;
  const CheckSettings settings = testSettings();
  LoggerImpl logger;
  for (auto _ : state) {
    ErgebnisFacade ergebnis;
    validator.checkAll(daten, {}, ergebnis, settings, logger);
    if (ergebnis.getFehlerAnzahl() != 0) state.SkipWithError("unexpected finding");
  }
}

void CheckSmallMessage(benchmark::State& state) {
  Payload payload;
  payload.read(sample::kPayload, sample::readerSettings());
  check(state, payload.daten);
}
BENCHMARK(CheckSmallMessage);

// Gebaeude of 15 fields each, until there are enough.
void CheckFields(benchmark::State& state) {
  DatenImpl daten;
  auto left = state.range(0);
  const auto add = [&](const char* path, IndexVector indices, const char* wert) {
    if (left == 0) return;
    daten.addWert(RtExternalIdentifier(path, std::move(indices), index::kNoContext), wert);
    --left;
  };
  add("/Vermieter/Steuernummer", {1, 1}, "2801045678903");
  for (Index gebaeude = 1; left > 0; ++gebaeude) {
    Index einheit = 0;
    for (const char* const lage : {"EG", "KG", "OG1"}) {
      ++einheit;
      add("/Gebaeude/Einheit/Lage", {gebaeude, einheit, 1}, lage);
      add("/Gebaeude/Einheit/Miete", {gebaeude, einheit, 1}, "8400.00");
      add("/Gebaeude/Einheit/Wohnflaeche", {gebaeude, einheit, 1}, "72.5");
      add("/Gebaeude/Einheit/Mietzeit", {gebaeude, einheit, 1}, "01.01.2023-31.12.2023");
    }
    add("/Gebaeude/Einheit/Mieter", {gebaeude, 1, 1}, "Anna Abel");
    add("/Gebaeude/Einheit/Mieter", {gebaeude, 1, 2}, "Bruno Abel");
    add("/Gebaeude/Anschaffung", {gebaeude, 1}, "01.07.1998");
  }
  check(state, daten);
  state.counters["time/field"] =
      benchmark::Counter(static_cast<double>(state.range(0)),
                         benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(CheckFields)->Arg(1000)->Arg(10000)->Arg(100000)->Arg(600000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace ostralrules_54_0
