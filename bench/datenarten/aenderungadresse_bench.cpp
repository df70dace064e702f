// One message through the validator, and what its bare XML costs.
#include "datenarten/aenderungadresse/aenderungadresse.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <memory>
#include <string_view>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/PlatformUtils.hpp>

#include "rules/model/default_data.h"
#include "rules/model/oxml_reader.h"
#include "tests/rules/model/payload_support.h"

namespace ostralrules_54_0 {
namespace {

// Repeats the outer group Neue_Adressen, with one Neue_Adresse in each, because the layout puts
// the number of occurrences on the outer group. The message has to stay free of findings, or
// CheckAenderungAdresse reports an error instead of a time.
constexpr std::string_view kNachricht =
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

// Built before main, so Xerces is up before the first call of payload(). The function-local
// statics below are made later and are therefore destroyed earlier, while Xerces is still
// initialised.
const struct Xerces {
  Xerces() { xercesc::XMLPlatformUtils::Initialize(); }
  ~Xerces() { xercesc::XMLPlatformUtils::Terminate(); }
} xerces;

// Reads the message on the first call and hands out the same object afterwards. The language
// guards the initialisation of a local static, so with eight threads one reads while the others
// wait.
const Payload& payload() {
  static const Payload payload = [] {
    Payload read;
    // The same setting stands in the descriptor of version20. It is repeated here because this
    // reading does not go through the validator's meta data.
    read.read(kNachricht, {.rootGroupLevelAsRoot = true});
    return read;
  }();
  return payload;
}

// All threads share the validator. Counts the messages of all threads together.
void CheckAenderungAdresse(benchmark::State& state) {
  // Constructed once, by the first thread to arrive, and outside the loop, so its construction is
  // not part of the time per iteration.
  static const zolt_aenderungadresse_20::OVValidator_zolt_aenderungadresse_20 validator;
  const Payload& nachricht = payload();
  const CheckSettings settings;
  LoggerImpl logger;
  const auto start = std::chrono::steady_clock::now();
  for (auto _ : state) {
    // A fresh result for each message keeps the count of findings to that message and stops
    // results from piling up over the iterations.
    ErgebnisFacade ergebnis;
    validator.checkAll(nachricht.daten, {}, ergebnis, settings, logger);
    if (ergebnis.getFehlerAnzahl() != 0) state.SkipWithError("unexpected finding");
  }
  const std::chrono::duration<double> elapsed = std::chrono::steady_clock::now() - start;
  // iterations() is the count of one thread, and the library adds up a plain counter over the
  // threads. Eight threads with 1000 messages each in 0.5 s report 2000 apiece, shown as 16000.
  state.counters["messages/s"] = static_cast<double>(state.iterations()) / elapsed.count();
}
BENCHMARK(CheckAenderungAdresse)->Threads(1)->Threads(8);

// Unlike parseOnly in bench/bare_parse.h, the source is created within the loop and keeps its
// default setting, by which each stream copies the buffer. That copy is therefore in the time.
void ParseAenderungAdresse(benchmark::State& state) {
  for (auto _ : state) {
    xercesc::DefaultHandler handler;
    const std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader());
    parser->setContentHandler(&handler);
    parser->parse(xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(kNachricht.data()),
                                             kNachricht.size(), "xml"));
  }
}
BENCHMARK(ParseAenderungAdresse);

}  // namespace
}  // namespace ostralrules_54_0
