// A message on its way through its validator: the bare XML, reading and checking.
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <string>
#include <string_view>

#include "bench/bare_parse.h"
#include "datenarten/aenderungadresse/aenderungadresse.h"
#include "datenarten/stundungantrag/stundungantrag.h"
#include "tests/rules/rulebook/pruefung.h"

namespace ostralrules_54_0 {
namespace {

// Has no XML declaration, so the parser takes the bytes as UTF-8, and this source has to be stored
// in that encoding for the umlauts to arrive intact.
constexpr std::string_view kAenderungAdresse =
    "<AenderungAdresse version=\"2.0\">"
    "<Ordnungsbegriff><Steuernummer>2866081508156</Steuernummer></Ordnungsbegriff>"
    "<Persoenliche_Daten><Person_A><Identifikationsnummer>86095742719</Identifikationsnummer>"
    "<Anrede>Herrn</Anrede><Titel>Dr.</Titel><Vorname>Jörg</Vorname><Name>Weiß</Name>"
    "<Geburtsdatum>05.11.1971</Geburtsdatum></Person_A>"
    "<Person_B><Identifikationsnummer>36018729503</Identifikationsnummer><Anrede>Frau</Anrede>"
    "<Vorname>Ines</Vorname><Name>Weiß</Name><Geburtsdatum>30.06.1974</Geburtsdatum></Person_B>"
    "</Persoenliche_Daten>"
    "<Abweichender_Absender><Name>Kanzlei Ohm</Name><Strassenadresse_Inland><Strasse>Ring</Strasse>"
    "<Hausnummer>3</Hausnummer><Postleitzahl>70173</Postleitzahl><Ort>Stuttgart</Ort></"
    "Strassenadresse_Inland>"
    "<Kontakt><Telefon>0711/555</Telefon><Email>ohm@kanzlei.de</Email></Kontakt></Abweichender_Absender>"
    "<Neue_Adressen><Neue_Adresse><Adresstyp>Wohnsitz</Adresstyp><Strassenadresse_Inland>"
    "<Strasse>Hauptstraße</Strasse><Hausnummer>12</Hausnummer><Postleitzahl>70174</Postleitzahl>"
    "<Ort>Stuttgart</Ort></Strassenadresse_Inland></Neue_Adresse></Neue_Adressen>"
    "<Neue_Adressen><Neue_Adresse><Adresstyp>vom Wohnsitz abweichende Bekanntgabeadresse</Adresstyp>"
    "<Postfachadresse_Inland><Postfach>4711</Postfach><Postleitzahl>70001</Postleitzahl><Ort>Stuttgart</Ort>"
    "</Postfachadresse_Inland></Neue_Adresse></Neue_Adressen>"
    "</AenderungAdresse>";

// The payload of the example, a full one, without the blanks that make it readable.
const std::string& stundungAntrag() {
  // File access and the regular expression run once, on the first call. The benchmarks call this
  // while passing their arguments, before their loops start.
  static const std::string xml = [] {
    std::ifstream file(std::filesystem::path(ZOLT_EXAMPLES_FOLDER) / "StundungAntrag_1.xml");
    const std::string text(std::istreambuf_iterator<char>(file), {});
    const std::string end = "</StundungAntrag>";
    // The blank after the name finds the opening tag with its attributes, and no element whose
    // name merely begins the same way.
    const std::size_t begin = text.find("<StundungAntrag ");
    // Cuts from the opening tag through the closing tag: with begin at 100 and the closing tag of
    // 17 characters at 900, the length is 900 + 17 - 100 = 817. Only blanks between two tags
    // vanish, those within a text stay. If the file cannot be read, text is empty, begin is npos
    // and substr throws std::out_of_range, so an empty message is never measured.
    return std::regex_replace(text.substr(begin, text.find(end) + end.size() - begin), std::regex(">\\s+<"),
                              "><");
  }();
  return xml;
}

// Both validators are constructed before main, so no benchmark pays for them and all threads use
// the same objects.
const zolt_aenderungadresse_20::OVValidator_zolt_aenderungadresse_20 aenderungAdresseValidator;
const zolt_stundungantrag_1::OVValidator_zolt_stundungantrag_1 stundungAntragValidator;

// The payload is a temporary that dies within the iteration, so the time covers building and
// releasing it as well as parsing.
void read(benchmark::State& state, const IOVValidator& validator, std::string_view xml) {
  for (auto _ : state) benchmark::DoNotOptimize(lies(validator.getMeta(), xml));
}

// Counts the messages of all threads together, without the time in which they wait for each other.
void check(benchmark::State& state, const IOVValidator& validator, std::string_view xml) {
  using Clock = std::chrono::steady_clock;
  // Reading happens before the loop and once per thread. The threads thus have their own payload,
  // settings and logger, and share the validator alone.
  const Payload nachricht = lies(validator.getMeta(), xml);
  const CheckSettings settings = testSettings();
  LoggerImpl logger;
  // A default time_point is the clock's epoch and serves here as the mark for "not started yet".
  Clock::time_point first;
  Clock::time_point last;
  for (auto _ : state) {
    // Taken inside the loop because threads wait for each other when they enter it. For the same
    // reason last is set at the end of each iteration and not after the loop, where they wait
    // again until the slowest has finished.
    if (first == Clock::time_point()) first = Clock::now();
    ErgebnisFacade ergebnis;
    validator.checkAll(nachricht.daten, {}, ergebnis, settings, logger);
    if (ergebnis.getFehlerAnzahl() != 0) state.SkipWithError("unexpected finding");
    last = Clock::now();
  }
  const std::chrono::duration<double> elapsed = last - first;
  // The rate of this thread alone; the library sums it over the threads. Two threads at 3000
  // messages per second each are shown as 6000.
  state.counters["messages/s"] = static_cast<double>(state.iterations()) / elapsed.count();
}

void ParseAenderungAdresse(benchmark::State& state) { parseOnly(state, kAenderungAdresse); }
void ReadAenderungAdresse(benchmark::State& state) {
  read(state, aenderungAdresseValidator, kAenderungAdresse);
}
// All threads share the validator.
void CheckAenderungAdresse(benchmark::State& state) {
  check(state, aenderungAdresseValidator, kAenderungAdresse);
}
BENCHMARK(ParseAenderungAdresse);
BENCHMARK(ReadAenderungAdresse);
// Runs twice, with one thread and with eight, so that the two values of messages/s show how well a
// shared validator scales.
BENCHMARK(CheckAenderungAdresse)->Threads(1)->Threads(8);

// The string is a static of stundungAntrag(), so the view that parseOnly receives stays valid for
// the whole run.
void ParseStundungAntrag(benchmark::State& state) { parseOnly(state, stundungAntrag()); }
void ReadStundungAntrag(benchmark::State& state) { read(state, stundungAntragValidator, stundungAntrag()); }
void CheckStundungAntrag(benchmark::State& state) { check(state, stundungAntragValidator, stundungAntrag()); }
BENCHMARK(ParseStundungAntrag)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadStundungAntrag)->Unit(benchmark::kMicrosecond);
BENCHMARK(CheckStundungAntrag)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace ostralrules_54_0
