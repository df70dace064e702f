/*
 * Tests the reading of a transfer document: the text inside DatenTeil is kept, and each
 * Nutzdatenblock in it becomes an object with header data, field values and RABE ids. Small
 * helpers nest the XML from the payload outwards, so that a case spells out only what is special
 * about it. Reading either delivers all blocks or leaves the delivery without any, together with a
 * code and an error in the log. Further tests cover namespaces, foreign content beside the
 * payload, and error texts that name the faulty block or attribute.
 */
#include "zoltovr2/transfer_xml.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/service_environment.h"
#include "tests/zoltovr2/captured_log.h"
#include "util/return_codes.h"
#include "zoltovr2/payload/erklaerung.h"

namespace zolt::ovr2 {
namespace {

// Without this option the tests of rabeId and referenzId below would have nothing to compare.
const ostralrules_54_0::OXMLReader kReader({.readRabeAttributes = true});

std::string block(const std::string& content) { return "<Nutzdatenblock>" + content + "</Nutzdatenblock>"; }

std::string payload(const std::string& ort) {
  return "<Nutzdaten><Adresse version=\"20\"><Neu><Ort>" + ort + "</Ort></Neu></Adresse></Nutzdaten>";
}

std::string transferXml(const std::string& datenTeil) {
  return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<Ostral xmlns=\"urn:x\"><DatenTeil>" + datenTeil +
         "</DatenTeil></Ostral>";
}

// Call it only after a successful read: a failed one leaves a null pointer, which is dereferenced
// here. A list of another type makes the cast throw.
const OVRNutzdatenListe& blocksOf(const host::DeliveryInput& delivery) {
  return dynamic_cast<const OVRNutzdatenListe&>(*delivery.getNutzdaten());
}

TEST(ReadNutzdaten, ReadsHeaderAndPayloadOfEveryBlock) {
  // The first block collects the special cases. The ampersand is decoded, the blanks around 9198
  // stay, and the comment inside Info vanishes although it holds a bare ampersand. A second
  // NutzdatenHeader with ticket C must not replace the first. The other block has no header at
  // all.
  const std::string datenTeil =
      block(
          "<NutzdatenHeader version=\"11\"><NutzdatenTicket>A&amp;B</NutzdatenTicket>"
          "<Empfaenger id=\"F\"> 9198 </Empfaenger>"
          "<Hersteller><ProduktName>P</ProduktName><ProduktVersion>1.2</ProduktVersion></Hersteller>"
          "<DatenLieferant>Käthe</DatenLieferant><Zusatz><Info><!-- & "
          "-->zwei</Info><Info>eins</Info></Zusatz>"
          "</NutzdatenHeader><NutzdatenHeader><NutzdatenTicket>C</NutzdatenTicket></NutzdatenHeader>"
          "<Nutzdaten><Adresse version=\"20\" rabeId=\"rc1\"><Neu><Ort referenzId=\"r1\">Ulm &lt; "
          "Köln</Ort></Neu>"
          "</Adresse></Nutzdaten>") +
      block(payload("Bonn"));
  host::DeliveryInput delivery(transferXml(datenTeil) + "<!-- -->");
  std::string progress;
  const host::HostHandle host(nullptr, [&](auto phase, std::uint32_t current, std::uint32_t total) {
    progress += std::to_string(static_cast<int>(phase)) + ":" + std::to_string(current) + "/" +
                std::to_string(total) + " ";
  });
  ASSERT_EQ(readNutzdaten(&host, delivery, &kReader, false), util::ZOLT_OK);
  // The total is known before the first block is read, and each finished block is reported.
  EXPECT_EQ(progress, "10:0/2 10:1/2 10:2/2 ");

  const char* begin = nullptr;
  std::size_t length = 0;
  delivery.getDatenTeil(begin, length);
  // DatenTeil is handed out as it was written, with entities and comments untouched, unlike the
  // decoded values below.
  EXPECT_EQ(std::string_view(begin, length), datenTeil);

  ASSERT_EQ(blocksOf(delivery).size(), 2);
  const OVRDaten& first = blocksOf(delivery).at(0);
  // Field paths begin below the outermost payload element, so Adresse does not appear in them.
  const OVRIdentifier ort("/Neu/Ort", true);
  EXPECT_EQ(first.getNutzdatenTicket(), "A&B");
  EXPECT_EQ(first.getNutzdatenHeaderVersion(), "11");
  EXPECT_EQ(first.getEmpfaengerId(), "F");
  EXPECT_EQ(first.getEmpfaenger(), " 9198 ");
  EXPECT_EQ(first.getProduktName(), "P");
  EXPECT_EQ(first.getProduktVersion(), "1.2");
  EXPECT_EQ(first.getDatenLieferant(), "Käthe");
  EXPECT_EQ(first.getZusatzInfos(), (std::vector<std::string>{"zwei", "eins"}));
  EXPECT_EQ(first.getArt(), "Adresse");
  EXPECT_EQ(first.getVersion(), "20");
  EXPECT_EQ(first.getWert(ort), "Ulm < Köln");
  EXPECT_EQ(first.getRabeDaten().getRabeId(), "rc1");
  EXPECT_EQ(first.getRabeDaten().getReferenzId(ort), "r1");

  const OVRDaten& second = blocksOf(delivery).at(1);
  // A block without a header has an empty ticket and must not keep the one of its predecessor.
  EXPECT_EQ(second.getNutzdatenTicket(), "");
  // The full path counts the blocks from 1 and also leaves Adresse out.
  EXPECT_EQ(second.getFeldPfad(ort), "/Ostral[1]/DatenTeil[1]/Nutzdatenblock[2]/Nutzdaten[1]/Neu[1]/Ort[1]");
  EXPECT_EQ(second.getWert(ort), "Bonn");
}

TEST(ReadNutzdaten, KnowsThePrefixesThatAreDeclaredAroundThePayload) {
  const std::string xsi = "xmlns:x='http://www.w3.org/2001/XMLSchema-instance'";
  // The payload uses the prefixes x and a without declaring them, so it can be understood only
  // with the declarations of the elements around it.
  const std::string nutzdaten =
      "<Adresse version='20'\nx:schemaLocation='a b'><a:Neu><Ort>Ulm</Ort></a:Neu></Adresse>";
  // In the first document the namespace name for a contains escaped special characters, which must
  // not break the reading, and character references for line breaks surround the payload. In the
  // second, x is bound three times and a twice; the innermost binding applies, which for x is the
  // one on Nutzdatenblock.
  for (const std::string& xml :
       {"<u:Ostral xmlns:u='urn:u' xmlns='urn:v' xmlns:a='&lt;&quot;&amp;' " + xsi +
            "><u:DatenTeil><u:Nutzdatenblock><u:Nutzdaten art='1'>&#13;&#10;" + nutzdaten +
            "&#10;</u:Nutzdaten></u:Nutzdatenblock></u:DatenTeil></u:Ostral>",
        "<Ostral xmlns:x='urn:x' xmlns:a='urn:a'><DatenTeil xmlns:x='urn:y'><Nutzdatenblock " + xsi +
            "><Nutzdaten xmlns:a='urn:b'>" + nutzdaten +
            "</Nutzdaten></Nutzdatenblock></DatenTeil></Ostral>"}) {
    host::DeliveryInput delivery(xml);
    ASSERT_EQ(readNutzdaten(nullptr, delivery, &kReader, false), util::ZOLT_OK) << xml;
    EXPECT_EQ(blocksOf(delivery).at(0).getWert(OVRIdentifier("/Neu/Ort", true)), "Ulm");
  }
}

TEST(ReadNutzdaten, RefusesWhatStandsBesideThePayload) {
  // Text, a second element and a nested Nutzdaten are each refused next to Adresse; nothing beside
  // the payload is silently dropped.
  for (const std::string beside : {"Ulm", "<Neu/>", "<Nutzdaten><Neu/></Nutzdaten>"}) {
    host::DeliveryInput delivery(
        transferXml(block("<Nutzdaten><Adresse version='20'/>" + beside + "</Nutzdaten>")));
    const CapturedLog log;
    EXPECT_EQ(readNutzdaten(nullptr, delivery, &kReader, false), util::ZOLT_IO_PARSE_FEHLER) << beside;
  }
}

TEST(ReadNutzdaten, PassesOverThePdfOfAPrintedDelivery) {
  const auto read = [](const std::string& behindThePayload) {
    std::string nutzdaten = payload("Bonn");
    // Searching from the end finds the closing tag of Nutzdaten, so the addition lands directly
    // behind Adresse.
    nutzdaten.insert(nutzdaten.rfind("</Nutzdaten>"), behindThePayload);
    host::DeliveryInput delivery(transferXml(block(nutzdaten)));
    return readNutzdaten(nullptr, delivery, &kReader, false);
  };
  // The Pdf element may have white space around it or inside its tags, a line break as a character
  // reference, a comment behind it that itself contains a closing Pdf tag, or a prefix.
  for (const char* const pdf : {"\n  <Pdf>JVBERi0=</Pdf>\n", "<Pdf\n>JVBERi0=</Pdf\n>&#10;<!-- </Pdf> & -->",
                                "<p:Pdf xmlns:p='urn:x'>JVBERi0=</p:Pdf>"})
    EXPECT_EQ(read(pdf), util::ZOLT_OK) << pdf;
  // Only a single Pdf is passed over. Another one, a second payload or plain text behind it is an
  // error again.
  for (const char* const behind : {"<Adresse version='20'/>", "<Pdf>JVBERi0=</Pdf>", "Ulm"})
    EXPECT_EQ(read(std::string("<Pdf>JVBERi0=</Pdf>") + behind), util::ZOLT_IO_PARSE_FEHLER) << behind;
}

TEST(ReadNutzdaten, RefusesWhatItCannotReadAsAWhole) {
  const std::string good = block(payload("Ulm"));
  // The whole text has 206 characters, so the cut falls inside the closing tag of Ostral. The
  // block before it is complete, but a document that is not well formed is refused as a whole.
  const std::string truncated = transferXml(good).substr(0, 200);
  // The cases go from the document inwards: first XML that cannot be read, including an encoding
  // other than UTF-8, a byte that is not valid UTF-8, and an entity even though it is declared.
  // Then come a missing DatenTeil, a wrong number of blocks or Nutzdaten elements, and payloads
  // that the reader itself rejects. Where a good block stands in front, the message has to say 2.
  const struct {
    std::string xml;
    std::int32_t code;
    const char* firstError;
  } cases[] = {
      {"", util::ZOLT_IO_PARSE_FEHLER, "Fehler beim Lesen der XML-Daten: "},
      {truncated, util::ZOLT_IO_PARSE_FEHLER, "Fehler beim Lesen der XML-Daten: "},
      {"<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?><Ostral><DatenTeil>" + good + "</DatenTeil></Ostral>",
       util::ZOLT_IO_PARSE_FEHLER, "Fehler beim Lesen der XML-Daten: "},
      {"<Ostral><DatenTeil>" + block(payload("K\xF6ln")) + "</DatenTeil></Ostral>",
       util::ZOLT_IO_PARSE_FEHLER, "Fehler beim Lesen der XML-Daten: "},
      {"<!DOCTYPE Ostral [<!ENTITY x \"y\">]><Ostral><DatenTeil>" + block(payload("&x;")) +
           "</DatenTeil></Ostral>",
       util::ZOLT_IO_PARSE_FEHLER, "Fehler beim Lesen der XML-Daten: "},
      {"<!DOCTYPE Ostral SYSTEM \"x.dtd\"><Ostral><DatenTeil>" +
           block("<NutzdatenHeader><NutzdatenTicket>A&x;B</NutzdatenTicket></NutzdatenHeader>" +
                 payload("Ulm")) +
           "</DatenTeil></Ostral>",
       util::ZOLT_IO_PARSE_FEHLER,
       "Fehler beim Einlesen des XML-Daten: Unbekannte XML-Entitaet bei NutzdatenTicket[1]"},
      {"<Nostral><DatenTeil>" + good + "</DatenTeil></Nostral>", util::ZOLT_IO_DATENTEILNOTFOUND,
       "Keinen DatenTeil in den XML-Daten gefunden"},
      {"<Ostral/>", util::ZOLT_IO_DATENTEILNOTFOUND, "Keinen DatenTeil in den XML-Daten gefunden"},
      {transferXml(""), util::ZOLT_IO_PARSE_FEHLER, "Kein Nutzdatenblock in den XML-Daten gefunden"},
      {transferXml(good + block(payload("Ulm") + payload("Bonn")) + good),
       util::ZOLT_IO_READER_MEHRFACHE_NUTZDATEN_ELEMENTE,
       "Mehrere Nutzdaten-Elemente innerhalb des 2. Nutzdatenblocks gefunden"},
      {transferXml(good + block("<NutzdatenHeader/>")), util::ZOLT_IO_PARSE_FEHLER,
       "Kein Nutzdaten-Element innerhalb des 2. Nutzdatenblock gefunden"},
      {transferXml(good + block("<Nutzdaten/>")), util::ZOLT_GLOBAL_UNKNOWN,
       "Laufzeitfehler aufgetreten, Nachricht: Die uebergebenen Nutzdaten duerfen nicht leer sein"},
      {transferXml(good + block("<Nutzdaten>Ulm</Nutzdaten>")), util::ZOLT_IO_PARSE_FEHLER,
       "XMLException aufgetreten, Nachricht: Fehler beim Parsen des oXMLs: "},
      {transferXml(good + block("<Nutzdaten><Adresse/></Nutzdaten>")), util::ZOLT_IO_PARSE_FEHLER,
       "Das Einlesen durch den OVR-Reader hat 1 Fehler geliefert: "},
  };
  for (const auto& c : cases) {
    host::DeliveryInput delivery(c.xml);
    const CapturedLog log;
    EXPECT_EQ(readNutzdaten(nullptr, delivery, &kReader, false), c.code) << c.xml;
    // Even a good block before the faulty one is not handed over, so callers never see part of a
    // delivery.
    EXPECT_EQ(delivery.getNutzdaten(), nullptr) << c.xml;
    std::string firstError;
    // Takes the first line of level 4, but skips those that begin with "OVR" and two blanks. Only
    // its beginning is compared below, because details may follow it.
    for (const std::string& line : log.lines)
      if (firstError.empty() && line.starts_with("4 ") && !line.starts_with("4 OVR  ")) firstError = line;
    EXPECT_TRUE(firstError.starts_with(std::string("4 ") + c.firstError)) << firstError;
  }
}

TEST(ReadNutzdaten, SaysInGermanWhichAttributeIsWrong) {
  // A missing attribute and an unknown one are explained in different words, and a fault below the
  // outermost element is reported with that element's name. The text may stand in any of the log
  // lines, so the test searches them all.
  const struct {
    const char* nutzdaten;
    const char* explanation;
  } cases[] = {
      {"<Adresse><Ort>Ulm</Ort></Adresse>", "Dem äußersten Element der Nutzdaten fehlt"},
      {"<Adresse version='20'><Anhaenge/></Adresse>", "Dem Element 'Anhaenge' fehlt"},
      {"<Adresse version='20' farbe='rot'><Ort>Ulm</Ort></Adresse>", "Das Element 'Adresse'"},
      {"<Adresse version='20'><Neu><Ort farbe='rot'>Ulm</Ort></Neu></Adresse>", "Das Element 'Ort'"},
  };
  for (const auto& c : cases) {
    host::DeliveryInput delivery(
        transferXml(block(std::string("<Nutzdaten>") + c.nutzdaten + "</Nutzdaten>")));
    const CapturedLog log;
    EXPECT_EQ(readNutzdaten(nullptr, delivery, &kReader, false), util::ZOLT_IO_PARSE_FEHLER);
    EXPECT_TRUE(std::ranges::any_of(log.lines, [&](const std::string& line) {
      return line.find(c.explanation) != std::string::npos;
    })) << c.explanation;
  }
}

TEST(ReadNutzdaten, NamesTheFaultyOneOfSeveralBlocks) {
  const std::string header = "<NutzdatenHeader><NutzdatenTicket>T2</NutzdatenTicket></NutzdatenHeader>";
  const std::string good = block(payload("Ulm"));
  // One payload is empty, the other lacks its version, and these fail with different codes in the
  // tests above. Both must still lead to the same closing line.
  for (const char* const nutzdaten : {"<Nutzdaten/>", "<Nutzdaten><Adresse/></Nutzdaten>"}) {
    host::DeliveryInput delivery(transferXml(good + block(header + nutzdaten) + good));
    const CapturedLog log;
    readNutzdaten(nullptr, delivery, &kReader, false);
    // The line must appear exactly once. The ticket T2 in it shows that the header is read before
    // the payload fails.
    EXPECT_EQ(std::ranges::count(log.lines, "4 Das Einlesen endet bei Nutzdatenblock 2 (Ticket \"T2\")"), 1);
  }
}

TEST(ReadNutzdaten, NeedsAPayloadReader) {
  host::DeliveryInput delivery(transferXml(block(payload("Ulm"))));
  // The document is in order; the null reader alone causes the code, and no blocks are left
  // behind.
  EXPECT_EQ(readNutzdaten(nullptr, delivery, nullptr, false), util::ZOLT_IO_FEHLER);
  EXPECT_EQ(delivery.getNutzdaten(), nullptr);
}

TEST(ReadNutzdaten, KeepsThePrivateKennnummernOfADeclaration) {
  host::DeliveryInput delivery(transferXml(
      block("<Nutzdaten><E version=\"1\"><Vorsatz><StNr alias=\"K7\">1</StNr></Vorsatz></E></Nutzdaten>")));
  // The last argument is what makes the blocks declarations; the tests above pass false.
  ASSERT_EQ(readNutzdaten(nullptr, delivery, &kReader, true), util::ZOLT_OK);
  // The cast to a reference throws if the block is of another type, so it also tests the class
  // that was created.
  const auto& erklaerung = dynamic_cast<const OVRErklDaten&>(blocksOf(delivery).at(0));
  // The alias attribute of a field is found again under the path of that field, apart from its
  // value 1.
  EXPECT_EQ(erklaerung.getPrivateKennnummer(OVRIdentifier("/Vorsatz/StNr", true)), "K7");
}

}  // namespace
}  // namespace zolt::ovr2
