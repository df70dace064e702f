// A message with attachments on its whole way, from its XML to the report for the user.
#include <gtest/gtest.h>

#include <memory>
#include <sstream>
#include <string>

#include "datenarten/gemeinsam/anhaenge.h"
#include "datenarten/gemeinsam/zeichen.h"
#include "host/program/check.h"
#include "host/program/report.h"
#include "host/zoltapi/service_environment.h"
#include "plugins/checkOstralNachricht/catalogue.h"
#include "plugins/checkOstralNachricht/data_processing_service.h"
#include "rules/base/namespaces.h"
#include "rules/rulebook/validator.h"

namespace {

using namespace ostralrules_54_0;

// A letter with files.
constexpr rulebook::Zeile kAufbau[] = {
    {"/Brief"},
    {"Betreff", datenarten::zeichenkette(50)},
    {"/Anhaenge"},
    {"/Anhaenge/Anhaenge"},
    {"/Anhaenge/Anhaenge/Rueckmeldung", datenarten::rueckmeldung},
    {"/Anhaenge/Anhaenge/Anhang", 20, datenarten::anhang},
};

// A limit that a short test can exceed.
void regeln(rulebook::Regelwerk& w) {
  using namespace rulebook;
  // Field names in the rule are relative to this section. Its path and the name of the rule
  // together make the key in the report, /Anhaenge/Anhaenge/Anhang/Datei_zu_gross.
  w.abschnitt("/Anhaenge/Anhaenge/Anhang");
  w.fehler("Datei_zu_gross", "Brief_1")
      .wenn(zahl("Dateigroesse") > 3)
      .melde("Dateiinhalt", "Die Datei ist zu groß.");
}

// The version attribute of the Anhaenge element is held against anhaengeVersion, so the case with
// version 2 ends with a message instead of a finding.
constexpr rulebook::Datenartversion kBrief = {.descriptor = {.datenart = "Brief",
                                                             .appVersion = "1",
                                                             .version = "1.0",
                                                             .rootElementName = "Brief",
                                                             .anhaengeVersion = "3",
                                                             .anhaengeNamespace = namensraum::kAnhaenge3},
                                              .aufbau = kAufbau,
                                              .zeichen = datenarten::erlaubteZeichen,
                                              .regeln = regeln};

// Defines zolt_brief_1::OVValidator_zolt_brief_1, which check() below creates.
ZOLT_VALIDATOR(brief_1, kBrief)

}  // namespace

namespace zolt::ostralnachricht {
namespace {

// The XML has one Anhaenge element where the outline and the findings have two levels,
// /Anhaenge/Anhaenge. The content goes in as it is, so callers pass text that is Base64 already.
std::string datei(const std::string& inhalt, const std::string& version = "3") {
  return "<Anhaenge version=\"" + version +
         "\"><Anhang><Dateibezeichnung>a.pdf</Dateibezeichnung><Dateityp>application/pdf</Dateityp>"
         "<Dateiinhalt>" +
         inhalt + "</Dateiinhalt></Anhang></Anhaenge>";
}

// What "zolt check --format tsv" says of a letter, messages first.
std::string check(const std::string& anhaenge) {
  // Declared before the service, so that it outlives it. The rules are those of Brief, while the
  // processing information is borrowed from an entry of the catalogue, whose Datenart the header
  // below names.
  const zolt_brief_1::OVValidator_zolt_brief_1 validator;
  OstralNachrichtDataProcessingService service(validator,
                                               processingInformation(datenart("SonstigeNachrichten_22")),
                                               std::make_unique<host::HostHandle>());
  host::DeliveryParameters parameters;
  parameters.header.datenArt = "SonstigeNachrichten";
  // The attachments stand beside the Brief within Nutzdaten, not inside it. The ticket T1 comes
  // back as the last column of a finding.
  host::DeliveryInput delivery(
      "<Ostral><DatenTeil><Nutzdatenblock><NutzdatenHeader version=\"11\">"
      "<NutzdatenTicket>T1</NutzdatenTicket><Empfaenger id=\"F\">9198</Empfaenger></NutzdatenHeader>"
      "<Nutzdaten><Brief version=\"1\"><Brief><Betreff>Belege</Betreff></Brief></Brief>" +
          anhaenge + "</Nutzdaten></Nutzdatenblock></DatenTeil></Ostral>",
      parameters);

  // Messages, findings and the result share one stream, so comparing the text also fixes their
  // order. The call of checkDelivery() is an argument of writeTsvResult() and has therefore
  // written its part before the Ergebnis line.
  std::ostringstream out;
  program::Messages messages(out, false);
  messages.setSubject("a.xml");
  messages.followLog(plugin2::iface::LogLevel::kError);
  program::CheckOptions options;
  options.tsv = true;
  program::writeTsvResult(out, program::checkDelivery(service, delivery, "a.xml", options, messages, out));
  return out.str();
}

TEST(Attachments, AreReadAndCheckedWithTheirMessage) {
  // The code tells how a delivery ended: 610001002 comes with findings, while the wrong version
  // and the broken key give a message and no finding. The key Zm9vY has 5 characters, but Base64
  // comes in groups of 4.
  const struct {
    std::string anhaenge;
    const char* report;
  } cases[] = {
      {datei("Zm9v"), "Ergebnis\t0\tZOLT_OK\n"},
      // The rule knows the size that the pipeline has counted.
      {datei("Zm9vYg=="),
       "Fehler\tBrief_1\t/Anhaenge[1]/Anhaenge[1]/Anhang[1]/Dateiinhalt[1]\t"
       "/Anhaenge/Anhaenge/Anhang/Datei_zu_gross\tDie Datei ist zu groß.\tT1\n"
       "Ergebnis\t610001002\tZOLT_GLOBAL_PRUEF_FEHLER\n"},
      // An empty file has 0 bytes, which is no size.
      {datei(""),
       "Fehler\tzahlIstNull\t/Anhaenge[1]/Anhaenge[1]/Anhang[1]/Dateigroesse[1]\tformalePruefung\t"
       "Der im Feld '$/Ostral[1]/DatenTeil[1]/Nutzdatenblock[1]/Nutzdaten[1]/Anhaenge[1]/Anhaenge[1]/"
       "Anhang[1]/Dateigroesse[1]$' eingegebene Wert muss größer als 0 sein.\tT1\n"
       "Ergebnis\t610001002\tZOLT_GLOBAL_PRUEF_FEHLER\n"},
      {datei("Zm9v", "2"),
       "a.xml: Es sind nur Anhaenge der Version 3 zulaessig. Die angegebene Version \"2\" ist nicht "
       "erlaubt.\n"
       "Ergebnis\t610301200\tZOLT_IO_READER_SCHEMA_VALIDIERUNGSFEHLER\n"},
      {"<Anhaenge version=\"3\"><Rueckmeldung><SchluesselRueckmeldung>Zm9vY</SchluesselRueckmeldung>"
       "</Rueckmeldung></Anhaenge>",
       "a.xml: Der Inhalt des Elements "
       "/Anhaenge[1]/Anhaenge[1]/Rueckmeldung[1]/SchluesselRueckmeldung[1] liegt nicht in einer gueltigen "
       "Base64-Kodierung vor: Invalid source, size is not a multiple of 4\n"
       "Ergebnis\t610001048\tZOLT_GLOBAL_OEFFENTLICHER_SCHLUESSEL_UNGUELTIG\n"},
  };
  for (const auto& c : cases) EXPECT_EQ(check(c.anhaenge), c.report);
}

}  // namespace
}  // namespace zolt::ostralnachricht
