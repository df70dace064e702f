// A delivery on its whole way: from the transfer XML to the findings of the Datenart's rules.

#include "plugins/checkOstralNachricht/data_processing_service.h"

#include <gtest/gtest.h>

#include <fstream>
#include <memory>
#include <random>
#include <sstream>
#include <string>
#include <vector>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"
#include "host/zoltapi/service_environment.h"
#include "host/zoltapi/tax_offices.h"
#include "plugins/checkOstralNachricht/service_factories.h"
#include "tests/zoltovr2/captured_log.h"
#include "tests/zoltovr2/print_support.h"
#include "util/text.h"

namespace zolt::ostralnachricht {
namespace {

// A whole block without fault, as long as the Identifikationsnummer is right. Its last digit is a
// check digit: 86095742719 is valid, and 86095742718 is not. The cases further down replace pieces
// of this text literally, so a change of its wording can leave them without effect.
std::string block(const std::string& ticket, const std::string& identifikationsnummer) {
  return "<Nutzdatenblock><NutzdatenHeader version=\"11\"><NutzdatenTicket>" + ticket +
         "</NutzdatenTicket><Empfaenger id=\"F\">9198</Empfaenger></NutzdatenHeader><Nutzdaten>"
         "<AenderungAdresse version=\"20\">"
         "<Ordnungsbegriff><Steuernummer>9198011310010</Steuernummer></Ordnungsbegriff>"
         "<Persoenliche_Daten><Person_A><Identifikationsnummer>" +
         identifikationsnummer +
         "</Identifikationsnummer><Anrede>Frau</Anrede><Vorname>Anna</Vorname><Name>Abel</Name>"
         "<Geburtsdatum>01.02.1970</Geburtsdatum></Person_A></Persoenliche_Daten>"
         "<Neue_Adressen><Neue_Adresse><Adresstyp>Wohnsitz</Adresstyp><Strassenadresse_Inland>"
         "<Strasse>Am Wall</Strasse><Hausnummer>7</Hausnummer><Postleitzahl>80331</Postleitzahl>"
         "<Ort>München</Ort></Strassenadresse_Inland></Neue_Adresse></Neue_Adressen>"
         "</AenderungAdresse></Nutzdaten></Nutzdatenblock>";
}

// The XML consists of the DatenTeil alone, so the parameters have to say which Datenart it is.
host::DeliveryInput makeDelivery(const std::string& datenTeil) {
  host::DeliveryParameters parameters;
  parameters.header.datenArt = "AenderungAdresse";
  parameters.datenart = "AenderungAdresse_20";
  return host::DeliveryInput("<Ostral>" + datenTeil + "</Ostral>", parameters);
}

// Runs a delivery through the service and reduces the findings to ticket and key. A test reads the
// delivery first, then calls check() as often as it likes.
class DataProcessingTest : public testing::Test {
 protected:
  // "T2 ungueltigeIDNummer", in the order in which they came.
  std::vector<std::string> check(host::DeliveryInput& delivery, int expectedCode) {
    // Context and results are new in each call, so whatever one check leaves for the next can lie
    // only in the delivery or in the service.
    host::ProcessContext taxOffices;
    host::ResultList results;
    EXPECT_EQ(service->process(&delivery, &taxOffices, &results), expectedCode);
    std::vector<std::string> findings;
    for (const auto& [severity, entry] : results.getFindings())
      findings.push_back(entry.nutzdatenTicket + " " + entry.fehlerSchluessel);
    return findings;
  }

  // GoogleTest builds the fixture anew for each test: tests do not share a service, but repeated
  // checks within one test do. The fixture passes the new handle on and does not delete it itself.
  const std::unique_ptr<plugin2::iface::IOstralDataProcessingService> service{
      createDataProcessingService(datenart("AenderungAdresse_20"), new host::HostHandle)};
};

TEST_F(DataProcessingTest, FindsWhatIsWrongInEachBlockEachTime) {
  host::DeliveryInput delivery =
      makeDelivery("<DatenTeil>" + block("T1", "86095742719") + block("T2", "86095742718") + "</DatenTeil>");
  ASSERT_EQ(service->readData(&delivery), 0);
  // The data is read once and checked twice. The second check has to find the same, neither
  // nothing nor the finding doubled, and T1 with its valid number must not appear.
  for (int i = 0; i < 2; ++i)
    EXPECT_EQ(check(delivery, 610001002), std::vector<std::string>{"T2 ungueltigeIDNummer"});
}

TEST_F(DataProcessingTest, ChecksNothingThatCouldNotBeRead) {
  host::DeliveryInput delivery = makeDelivery("");
  const CapturedLog log;
  // Without a DatenTeil reading fails, and process() then answers with a code of its own and no
  // findings instead of checking an empty delivery. The log has to be captured before this call.
  EXPECT_EQ(service->readData(&delivery), 610301252);
  EXPECT_EQ(log.lines.back(), "4 Fehler beim Einlesen der Nutzdaten");
  EXPECT_TRUE(check(delivery, 610001017).empty());
}

TEST_F(DataProcessingTest, RefusesADeliveryThatCannotBeSent) {
  // Letters of 6 bits each, which repeat too far away for the compression to notice.
  std::mt19937 random(1);
  // The fixed seed gives the same letters in each run. They lie between '0' and 'o', so there is
  // no '-' that could form the "--" forbidden in an XML comment. 600 times 100,000 letters of 6
  // bits are 45,000,000 bytes even if packed without loss.
  std::string letters(100'000, '\0');
  for (char& letter : letters) letter = static_cast<char>('0' + random() % 64);
  std::string large;
  for (int i = 0; i < 600; ++i) large += letters;

  // The first case changes nothing and shows that the others fail because of their replacement.
  // The search for >9198< needs the whole value and so spares the Steuernummer, which begins with
  // the same digits. Cases that name T2 change the second block alone, so that it disagrees with
  // the first. In the last one /dev/null is no folder, so no file can be made in it.
  const struct {
    const char* text;  // in a delivery without fault, replaced by:
    std::string wrong;
    int code;
    const char* pdfName = "";
  } cases[] = {
      {"", "", 0},
      {">9198<", ">9998<", 610001038},
      {">T2<", ">T1<", 610001865},
      {"T2</NutzdatenTicket><Empfaenger id=\"F\">9198", "T2</NutzdatenTicket><Empfaenger id=\"F\">2645",
       610001867},
      {"\"11\"><NutzdatenTicket>T2", "\"12\"><NutzdatenTicket>T2", 610001866},
      {"</Empfaenger>", "</Empfaenger><Zusatz><Info>#!</Info></Zusatz>", 610301006},
      {"</DatenTeil>", "<!--" + large + "--></DatenTeil>", 610001026},
      {"", "", 610501004, "/dev/null/a.pdf"},
  };
  const std::string datenTeil =
      "<DatenTeil>" + block("T1", "86095742719") + block("T2", "86095742719") + "</DatenTeil>";
  for (const auto& c : cases) {
    SCOPED_TRACE(c.code);
    host::DeliveryInput delivery = makeDelivery(util::replaceAllText(datenTeil, c.text, c.wrong));
    delivery.getParameters()->pdfName = c.pdfName;
    delivery.getParameters()->printRequested = *c.pdfName != '\0';
    // Reading accepts these deliveries; it is process() that refuses them, by its code and without
    // a finding.
    ASSERT_EQ(service->readData(&delivery), 0);
    EXPECT_TRUE(check(delivery, c.code).empty());
  }
}

TEST_F(DataProcessingTest, PrintsEachBlockIntoAFileOrTheDatenTeil) {
  host::DeliveryInput delivery =
      makeDelivery("<DatenTeil>" + block("T1", "86095742719") + block("T2", "86095742719") + "</DatenTeil>");
  delivery.getParameters()->pdfName = "a.pdf";
  ASSERT_EQ(service->readData(&delivery), 0);
  host::PrintParameters parameters;
  ovr2::FakeEngine engine;
  EXPECT_EQ(service->print(&delivery, &parameters, &engine), 0);
  // Must hold before calls[1] is looked at. There is one call for each block, and the ticket goes
  // between the name and its ending: a.pdf becomes a_T2.pdf.
  ASSERT_EQ(engine.calls.size(), 2u);
  EXPECT_EQ(engine.calls[1].pdfName, "a_T2.pdf");

  EXPECT_EQ(service->printEmbedded(&delivery, &parameters, &engine), 0);
  const std::string datenTeil = delivery.getEmbeddedDatenTeil();
  EXPECT_NE(datenTeil.find("<Vorname>Anna</Vorname>"), std::string::npos) << datenTeil;
  // UERG is Base64 for the letters PDF. The search starts at T2, so a PDF in the first block alone
  // would not do.
  EXPECT_NE(datenTeil.find("<Pdf>UERG</Pdf>", datenTeil.find("T2")), std::string::npos) << datenTeil;
}

// The groups of this form have keys: printing puts them in order, and one of these keys is unknown.
TEST(DataProcessing, FindsTheSameAfterPrinting) {
  std::ostringstream file;
  // If the example cannot be opened, the text stays empty, and the replace() below throws because
  // find() has found nothing.
  file << std::ifstream(std::string(ZOLT_EXAMPLES_FOLDER) + "/KStZerlegungVZ_2.xml").rdbuf();
  // The '<' keeps longer keys such as Zerl10 as they are. After that the first Zerl4 becomes
  // Zerl9, the key that is unknown.
  std::string xml = util::replaceAllText(file.str(), "Zerl1<", "Zerl4<");
  xml.replace(xml.find("Zerl4"), 5, "Zerl9");

  const std::unique_ptr<plugin2::iface::IOstralDataProcessingService> service(
      createDataProcessingService(datenart("KStZerlegungVZ_2"), new host::HostHandle));
  host::DeliveryParameters parameters;
  parameters.header.datenArt = "KStZerlegungVZ";
  parameters.datenart = "KStZerlegungVZ_2";
  parameters.pdfName = "a.pdf";
  host::DeliveryInput delivery(xml, parameters);
  ASSERT_EQ(service->readData(&delivery), 0);

  // Place and text are part of a finding here, so groups that printing has moved would show even
  // if the keys of the errors stayed the same.
  const auto check = [&] {
    host::ProcessContext taxOffices;
    host::ResultList results;
    EXPECT_EQ(service->process(&delivery, &taxOffices, &results), 610001002);
    std::vector<std::string> findings;
    for (const auto& [severity, entry] : results.getFindings())
      findings.push_back(entry.fehlerSchluessel + " " + entry.feldName + " " + entry.text);
    return findings;
  };
  // Taken before anything is printed, as the measure for the checks after print() and after
  // printEmbedded().
  const std::vector<std::string> findings = check();
  host::PrintParameters printParameters;
  ovr2::FakeEngine engine;
  EXPECT_EQ(service->print(&delivery, &printParameters, &engine), 0);
  EXPECT_EQ(check(), findings);
  EXPECT_EQ(service->printEmbedded(&delivery, &printParameters, &engine), 0);
  EXPECT_EQ(check(), findings);
}

}  // namespace
}  // namespace zolt::ostralnachricht
