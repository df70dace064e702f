// What a delivery costs on its whole way through the built plug-in, by the number of its blocks.
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include <memory>
#include <string>
#include <xercesc/util/PlatformUtils.hpp>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/registration.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/services.h"
#include "host/zoltapi/tax_offices.h"

namespace zolt {
namespace {

using namespace plugin2::iface;

// As a static object it brackets all benchmarks: Xerces is initialised before main and terminated
// after it.
const struct Xerces {
  Xerces() { xercesc::XMLPlatformUtils::Initialize(); }
  ~Xerces() { xercesc::XMLPlatformUtils::Terminate(); }
} xerces;

// Null when the plug-in was not built. It stands beside this program.
std::unique_ptr<IOstralDataProcessingService> createService() {
  // The name has no slash, so dlopen follows the library search path and does not look in the
  // working directory by itself. RTLD_NOW resolves all symbols at once: one that is missing gives
  // null here and not a failure in the middle of a run. The handle is never closed, because the
  // code of the service must stay loaded as long as the service is in use.
  void* const plugin = dlopen("checkOstralNachricht.so", RTLD_NOW | RTLD_LOCAL);
  if (!plugin) return nullptr;
  const auto create = reinterpret_cast<plugin_export::CreateService<IOstralDataProcessingService>>(
      dlsym(plugin, "zolt_plugin_get_dataprocessing_service_aenderungadresse_20"));
  return std::unique_ptr<IOstralDataProcessingService>(create(new host::HostHandle));
}

// Blocks differ only in their ticket, which counts from 1, so a delivery of 100 blocks is 100
// times the same work. The recipient 9198 is also the beginning of the Steuernummer.
std::string makeDelivery(std::int64_t blocks) {
  std::string xml = "<Ostral><DatenTeil>";
  for (std::int64_t i = 1; i <= blocks; ++i)
    xml += "<Nutzdatenblock><NutzdatenHeader version=\"11\"><NutzdatenTicket>" + std::to_string(i) +
           "</NutzdatenTicket><Empfaenger id=\"F\">9198</Empfaenger></NutzdatenHeader><Nutzdaten>"
           "<AenderungAdresse version=\"20\">"
           "<Ordnungsbegriff><Steuernummer>9198011310010</Steuernummer></Ordnungsbegriff>"
           "<Persoenliche_Daten><Person_A><Identifikationsnummer>86095742719</Identifikationsnummer>"
           "<Anrede>Frau</Anrede><Vorname>Anna</Vorname><Name>Abel</Name>"
           "<Geburtsdatum>01.02.1970</Geburtsdatum></Person_A></Persoenliche_Daten>"
           "<Neue_Adressen><Neue_Adresse><Adresstyp>Wohnsitz</Adresstyp><Strassenadresse_Inland>"
           "<Strasse>Am Wall</Strasse><Hausnummer>7</Hausnummer><Postleitzahl>80331</Postleitzahl>"
           "<Ort>München</Ort></Strassenadresse_Inland></Neue_Adresse></Neue_Adressen>"
           "</AenderungAdresse></Nutzdaten></Nutzdatenblock>";
  return xml + "</DatenTeil></Ostral>";
}

void ReadAndCheckDelivery(benchmark::State& state) {
  const auto service = createService();
  if (!service) return state.SkipWithError("no plug-in: build the target checkOstralNachricht");
  host::DeliveryParameters parameters;
  parameters.header.datenArt = "AenderungAdresse";
  parameters.datenart = "AenderungAdresse_20";
  // The text is made once, before the loop, and each iteration reads this same delivery again from
  // the start.
  host::DeliveryInput delivery(makeDelivery(state.range(0)), parameters);
  host::ProcessContext taxOffices;
  for (auto _ : state) {
    // New for each pass, so that the results of earlier passes do not add up in memory.
    host::ResultList results;
    // Both calls return 0 when all went well. The order matters: process works on the delivery
    // that readData has read, and is not called if reading failed.
    if (service->readData(&delivery) != 0 || service->process(&delivery, &taxOffices, &results) != 0)
      state.SkipWithError("unexpected finding");
  }
  // The library multiplies the blocks by the iterations, divides by the time and, for kInvert,
  // takes the reciprocal. With 100 blocks, 10 iterations and 2 s that is 1000 / 2 = 500 blocks per
  // second, shown as 0.002 s per block.
  state.counters["time/block"] =
      benchmark::Counter(static_cast<double>(state.range(0)),
                         benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
// If time/block stays level from 1 to 10000 blocks, the cost grows in proportion to the delivery.
// The value for one block also carries what a delivery costs regardless of its size.
BENCHMARK(ReadAndCheckDelivery)
    ->ArgName("blocks")
    ->Arg(1)
    ->Arg(100)
    ->Arg(10000)
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace zolt
