// A small message on one page: from the template's text to the finished PDF.
#include <benchmark/benchmark.h>

#include <vector>
#include <xercesc/util/PlatformUtils.hpp>

#include "host/zoltapi/pdf/engine.h"
#include "tests/host/print_support.h"

namespace zolt::host {
namespace {

// Xerces is initialised here and not by a static object, outside the loop, so its start does not
// count.
void PrintSmallMessage(benchmark::State& state) {
  xercesc::XMLPlatformUtils::Initialize();
  // The index in brackets tells the two occurrences of Adresse apart; paths without one occur
  // once.
  TestBlock block(
      {{"/Umzug/Steuernummer", "9143012345677"},
       {"/Umzug/Name", "Weiß"},
       {"/Umzug/Bemerkung", "Zieht im Mai um und ist bis dahin unter der alten Adresse zu erreichen."},
       {"/Umzug/Adresse[1]/Ort", "Stuttgart"},
       {"/Umzug/Adresse[1]/Strasse", "Hauptstraße 12"},
       {"/Umzug/Adresse[2]/Ort", "Berlin"},
       {"/Umzug/Adresse[2]/Strasse", "Ring 3"}});
  DeliveryInput delivery("", makeTestParameters());
  print2::ObjectFactory factory = makeTestFactory();
  for (auto _ : state) {
    // Starts empty in each iteration, so that the test below notices a run that wrote nothing. The
    // engine is new each time too, and its construction is part of the measure.
    std::vector<char> pdf;
    PdfEngine().createPdf(delivery, block, factory, {}, kVorlage, false, &pdf, false);
    if (pdf.empty()) state.SkipWithError("no PDF");
    benchmark::DoNotOptimize(pdf.data());
  }
  xercesc::XMLPlatformUtils::Terminate();
}
BENCHMARK(PrintSmallMessage)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace zolt::host
