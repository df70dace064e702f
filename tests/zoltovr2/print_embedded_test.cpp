/*
 * Runs embedPdfs over the blocks of a delivery and checks the XML it leaves in the embedded
 * Datenteil. For a block, the engine prints a PDF and the XML writer produces the payload, and
 * both go into one Nutzdatenblock. A failure of either ends the run with a return code, and the
 * text of blocks finished before stays. The preview flag of the delivery is off while the engine
 * prints and has its old value again on return.
 */
#include "zoltovr2/print/embedded_pdf.h"

#include <gtest/gtest.h>

#include "rules/base/exceptions.h"
#include "tests/zoltovr2/print_support.h"
#include "util/return_codes.h"

namespace zolt::ovr2 {
namespace {

class EmbeddedPdf : public testing::Test, protected PrintedDelivery {
 protected:
  // The returned reference lets a test set further header parts or the version before embedPdfs
  // runs.
  OVRDaten& addBlockWith(const std::string& ticket, const std::string& pfad, const std::string& wert) {
    OVRDaten& block = addBlock(ticket);
    block.setNutzdatenHeaderVersion("11");
    block.addWert(parseIdentifier(pfad), wert);
    return block;
  }
  // Drops line breaks and tabs so that expected texts need no layout. A raw line feed inside a
  // value goes too, while a carriage return in a value survives because it is written as a
  // character reference.
  std::string datenTeil() const {
    std::string text = delivery.getEmbeddedDatenTeil();
    std::erase_if(text, [](char c) { return c == '\r' || c == '\n' || c == '\t'; });
    return text;
  }
};

TEST_F(EmbeddedPdf, WritesEachBlockWithItsPdf) {
  OVRDaten& first = addBlockWith("T1", "/Vermieter/Name", "Ohm &\r\nSohn");
  first.setEmpfaengerId("F");
  first.setEmpfaenger("9198");
  first.setProduktVersion("1.2");
  first.setDatenLieferant("<Kanzlei>");
  first.addZusatzInfo("a");
  first.addZusatzInfo("b");
  // With little set, ticket and Empfaenger still appear as empty elements, while Hersteller,
  // DatenLieferant and Zusatz are left out.
  addBlockWith("", "/Vermieter/Name", "Watt");
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_OK);
  EXPECT_EQ(
      datenTeil(),
      "<Nutzdatenblock><NutzdatenHeader version=\"11\"><NutzdatenTicket>T1</NutzdatenTicket>"
      "<Empfaenger id=\"F\">9198</Empfaenger><Hersteller><ProduktVersion>1.2</ProduktVersion></Hersteller>"
      "<DatenLieferant>&lt;Kanzlei&gt;</DatenLieferant><Zusatz><Info>a</Info><Info>b</Info></Zusatz>"
      "</NutzdatenHeader><Nutzdaten><Vermietung version=\"3\"><Vermieter><Name>Ohm &amp;&#13;Sohn</Name>"
      "</Vermieter></Vermietung><Pdf>UERG</Pdf></Nutzdaten></Nutzdatenblock>"
      "<Nutzdatenblock><NutzdatenHeader version=\"11\"><NutzdatenTicket/><Empfaenger id=\"\"></Empfaenger>"
      "</NutzdatenHeader><Nutzdaten><Vermietung version=\"3\"><Vermieter><Name>Watt</Name></Vermieter>"
      "</Vermietung><Pdf>UERG</Pdf></Nutzdaten></Nutzdatenblock>");
}

// Ordered by their keys, the Einheiten are the third and fourth. The payload has no empty places for the
// others, nor for what is not written at all.
TEST_F(EmbeddedPdf, WritesAllOfABlockWhoseNumbersHaveGaps) {
  OVRDaten& block = addBlockWith("T1", "/Gebaeude[2]/Einheit[1]/Lage", "OG1");
  // Neither the empty Gebaeude[1] nor AnzahlGebaeude below reaches the payload, so Gebaeude[2] is
  // written as the sole Gebaeude.
  block.addWert(parseIdentifier("/Gebaeude[1]"), "");
  block.addWert(parseIdentifier("/Gebaeude[2]/Einheit[2]/Lage"), "OG1");
  block.addWert(parseIdentifier("/Gebaeude[2]/Einheit[2]/Mieter[2]"), "Ohm");
  block.addWert(parseIdentifier("/Vermieter/AnzahlGebaeude"), "2");
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_OK);
  EXPECT_NE(
      datenTeil().find("<Vermietung version=\"3\"><Gebaeude><Einheit><Lage>OG1</Lage></Einheit>"
                       "<Einheit><Lage>OG1</Lage><Mieter>Ohm</Mieter></Einheit></Gebaeude></Vermietung>"),
      std::string::npos)
      << datenTeil();
  EXPECT_EQ(block.getWert(parseIdentifier("/Gebaeude[2]/Einheit[2]/Mieter[2]")), "Ohm");  // as it was read
}

// Throws on each call, to reach the path where the payload fails although the engine reports
// success.
struct FailingWriter final : ostralrules_54_0::IXMLWriter {
  std::string write(const ostralrules_54_0::IDaten&, const std::map<std::string, std::string>&,
                    const ostralrules_54_0::IRabeDaten*,
                    const ostralrules_54_0::XMLWriterModus&) const override {
    throw ostralrules_54_0::XMLException("", "", "", "kaputt");
  }
};

TEST_F(EmbeddedPdf, RestoresThePreviewHoweverItEnds) {
  delivery.getParameters()->preview = true;
  addBlockWith("T1", "/Vermieter/Name", "Ohm");
  addBlockWith("T2", "/Vermieter/Name", "Watt");
  // Block indexes start at 0, so index 1 is T2. The code is captured by value because
  // engine.answer runs after this lambda has returned.
  const auto failAtSecond = [&](int code) {
    engine.answer = [code](const auto& block) { return block.getBlockIndex() == 1 ? code : 0; };
  };
  failAtSecond(610501002);
  EXPECT_EQ(embedPdfs(job()), 610501002);
  EXPECT_FALSE(engine.calls.back().preview);
  EXPECT_TRUE(delivery.getParameters()->preview);
  EXPECT_NE(datenTeil().find("T1"), std::string::npos);
  EXPECT_EQ(datenTeil().find("T2"), std::string::npos) << "only the blocks before the failure";

  engine.answer = nullptr;
  // Without this, the text T1 left above could be taken for a result of the next run.
  delivery.setEmbeddedDatenTeil("");
  validator.getMeta().setXMLWriter(std::make_unique<FailingWriter>());
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_GLOBAL_INTERNER_FEHLER);
  EXPECT_EQ(log.lines.back(), "4 Fehler beim Erstellen der Nutzdaten: kaputt");
  EXPECT_TRUE(delivery.getParameters()->preview);
  EXPECT_EQ(datenTeil(), "");
}

TEST_F(EmbeddedPdf, TurnsNoPayloadIntoOneOfAnotherVersion) {
  addBlockWith("T1", "/Vermieter/Name", "Ohm").setVersion("3");
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_OK);
  // T1 is still in the delivery and passes with version 3, the one the payload has; version 2 of
  // T2 makes the run fail.
  addBlockWith("T2", "/Vermieter/Name", "Watt").setVersion("2");
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_GLOBAL_DATENARTVERSION_XML_INKONSISTENT);
}

TEST_F(EmbeddedPdf, NeedsBlocksAndAPayloadWriter) {
  // This call must come before addBlock, since having no blocks is the case tested. The later call
  // gets past it and fails for lack of a writer.
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_GLOBAL_ILLEGAL_STATE);
  addBlock("T1");
  validator.getMeta().setXMLWriter(nullptr);
  EXPECT_EQ(embedPdfs(job()), util::ZOLT_GLOBAL_INTERNER_FEHLER);
  EXPECT_EQ(log.lines.back(), "4 XML-Writer konnte nicht gefunden werden");
}

}  // namespace
}  // namespace zolt::ovr2
