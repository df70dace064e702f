// What a validation run costs: beside the bare XML of a small message, and per field of a large one.
#include <benchmark/benchmark.h>

#include <string>
#include <string_view>

#include "bench/bare_parse.h"
#include "rules/model/default_data.h"
#include "tests/rules/engine/sample_validator.h"
#include "tests/rules/model/payload_support.h"

namespace ostralrules_54_0 {
namespace {

// Reads the message once before the loop, so the time holds the check alone. The view is needed no
// longer than this call, which lets CheckFields pass a temporary string.
void check(benchmark::State& state, std::string_view xml) {
  Payload payload;
  payload.read(xml, sample::readerSettings());
  const sample::Validator validator;
  const CheckSettings settings = testSettings();
  LoggerImpl logger;
  for (auto _ : state) {
    ErgebnisFacade ergebnis;
    validator.checkAll(payload.daten, {}, ergebnis, settings, logger);
    if (ergebnis.getFehlerAnzahl() != 0) state.SkipWithError("unexpected finding");
  }
}

// Parses the same text that CheckSmallMessage validates, so the two times can be set against each
// other.
void ParseSmallMessage(benchmark::State& state) { parseOnly(state, sample::kPayload); }
BENCHMARK(ParseSmallMessage);

void CheckSmallMessage(benchmark::State& state) { check(state, sample::kPayload); }
BENCHMARK(CheckSmallMessage);

// A message of so many fields, in Gebaeude of 15.
std::string largeMessage(std::int64_t fields) {
  std::string xml =
      "<Vermietung version=\"3\"><Vermieter><Steuernummer>2801045678903</Steuernummer></Vermieter>";
  // Counting starts at 1 for the Steuernummer. A Gebaeude adds 15 fields: Anschaffung, four in
  // each of three Einheiten, and two Mieter. The number is rounded up to whole Gebaeude: 1000
  // gives 67 of them and 1 + 67 * 15 = 1006 fields.
  for (std::int64_t count = 1; count < fields; count += 15) {
    xml += "<Gebaeude><Anschaffung>01.07.1998</Anschaffung>";
    for (const std::string lage : {"EG", "KG", "OG1"}) {
      xml += "<Einheit><Lage>" + lage +
             "</Lage><Wohnflaeche>72.5</Wohnflaeche><Miete>8400.00</Miete>"
             "<Mietzeit>01.01.2023-31.12.2023</Mietzeit>";
      // Only one of the three Einheiten has Mieter; with them the Gebaeude reaches its 15 fields.
      if (lage == "EG") xml += "<Mieter>Anna Abel</Mieter><Mieter>Bruno Abel</Mieter>";
      xml += "</Einheit>";
    }
    xml += "</Gebaeude>";
  }
  return xml + "</Vermietung>";
}

void countFields(benchmark::State& state) {
  state.counters["time/field"] =
      benchmark::Counter(static_cast<double>(state.range(0)),
                         benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}

void ParseFields(benchmark::State& state) {
  // The temporary string lives until parseOnly returns, so the view on it stays valid.
  parseOnly(state, largeMessage(state.range(0)));
  countFields(state);
}
void ReadFields(benchmark::State& state) {
  const std::string xml = largeMessage(state.range(0));
  // Each iteration fills a new Payload, whose construction and release are in the time.
  for (auto _ : state) Payload().read(xml, sample::readerSettings());
  countFields(state);
}
void CheckFields(benchmark::State& state) {
  check(state, largeMessage(state.range(0)));
  countFields(state);
}
// Large runs are as warm as small ones, and several.
const auto sizes = [](auto* benchmark) {
  // A time/field that stays level over the four sizes shows that the cost grows linearly with the
  // message.
  for (const int fields : {1000, 10000, 100000, 600000}) benchmark->Arg(fields);
  benchmark->MinWarmUpTime(0.5)->MinTime(2)->Unit(benchmark::kMillisecond);
};
BENCHMARK(ParseFields)->Apply(sizes);
BENCHMARK(ReadFields)->Apply(sizes);
BENCHMARK(CheckFields)->Apply(sizes);

}  // namespace
}  // namespace ostralrules_54_0
