#include <gtest/gtest.h>

#include <fstream>

#include "host/program/envelope.h"
#include "host/program/messages.h"
#include "tests/temporary_folder.h"
#include "util/text.h"

namespace zolt::program {
namespace {

const std::string kHeader =
    "<TransferHeader version='12'><DatenArt>\n BZSt2 </DatenArt><Testmerker>700000004</Testmerker>"
    "<HerstellerID>12345</HerstellerID></TransferHeader>";
const std::string kPayload = "<DatenTeil><Nutzdatenblock><Nutzdaten><BZSt2 version='24'>";

TEST(Envelope, EndsAtTheFirstPayload) {
  const std::string documents[] = {
      "<Ostral>" + kHeader + kPayload + "<Rest fehlt",
      "<o:Ostral xmlns:o='urn:o'>" + kHeader + kPayload + "<BZSt2 version='25'/></BZSt2>",
      "<?xml version='1.0' encoding='ISO-8859-1'?><Ostral><!-- \xfc -->" + kHeader + kPayload};
  for (const auto& document : documents) {
    const Envelope envelope = readEnvelope(document);
    EXPECT_EQ(envelope.header.version, "12") << document;
    EXPECT_EQ(envelope.header.datenArt, "BZSt2") << document;
    EXPECT_EQ(envelope.header.testmerker, "700000004") << document;
    EXPECT_EQ(envelope.header.herstellerId, "12345") << document;
    EXPECT_EQ(envelope.nutzdatenVersion, "24") << document;
  }
}

TEST(Envelope, TakesTheVersionOfTheMessageNotOfItsAttachments) {
  const std::string begin =
      "<Ostral>" + kHeader + "<DatenTeil><Nutzdatenblock><Nutzdaten><Anhaenge version='3'>";
  EXPECT_EQ(readEnvelope(begin + "<Anhang/></Anhaenge><BZSt2 version='24'>").nutzdatenVersion, "24");
  EXPECT_EQ(
      readEnvelope(begin + "</Anhaenge></Nutzdaten></Nutzdatenblock></DatenTeil></Ostral>").nutzdatenVersion,
      "");
}

TEST(Envelope, RefusesWhatIsNoXml) {
  for (const char* const text : {"", "Hallo", "<Ostral><a></b></Ostral>", "<Ostral>"}) {
    EXPECT_THROW(readEnvelope(text), Refusal) << text;
  }
  try {
    readEnvelope("<Ostral>\n<DatenArt>\xfc</DatenArt></Ostral>");
    ADD_FAILURE();
  } catch (const Refusal& refusal) {
    EXPECT_TRUE(util::contains(refusal.what(), "XML: Sie ist nicht in UTF-8")) << refusal.what();
  }
}

TEST(Envelope, RefusesWhatIsBeyondAllNeed) {
  std::string deep;
  for (int i = 0; i < 301; ++i) deep += "<a>";
  const std::string longType = "<!DOCTYPE a [<!ELEMENT a (" + std::string(70'000, 'a') + ")>]>";
  for (const auto& [document, reason] : {std::pair(deep, "tief"), {longType + "<a/>", "Dokumenttyp"}}) {
    try {
      readEnvelope(document);
      ADD_FAILURE() << reason;
    } catch (const Refusal& refusal) {
      EXPECT_TRUE(util::contains(refusal.what(), reason)) << refusal.what();
    }
  }
}

TEST(Envelope, FollowsNoReferenceOutOfTheDocument) {
  const TemporaryFolder folder;
  const std::string file = folder.path / "geheim";
  std::ofstream(file) << "Geheim";
  const std::string document =
      "<!DOCTYPE Ostral [<!ENTITY x SYSTEM 'file://" + file +
      "'>]><Ostral><TransferHeader><DatenArt>&x;</DatenArt></TransferHeader></Ostral>";
  try {
    EXPECT_EQ(readEnvelope(document).header.datenArt, "");
  } catch (const Refusal&) {
  }
}

TEST(Envelope, GivesUpOnEntitiesThatMultiply) {
  std::string entities = "<!ENTITY e0 'zehnzeichen'>";
  for (int i = 1; i < 10; ++i) {
    entities += "<!ENTITY e" + std::to_string(i) + " '";
    for (int j = 0; j < 10; ++j) entities += "&e" + std::to_string(i - 1) + ";";
    entities += "'>";
  }
  EXPECT_THROW(readEnvelope("<!DOCTYPE Ostral [" + entities +
                            "]><Ostral><TransferHeader><DatenArt>&e9;</DatenArt></TransferHeader></Ostral>"),
               Refusal);
}

TEST(Envelope, RefusesALongEntityThatIsUsedOften) {
  std::string document = "<!DOCTYPE Ostral [<!ENTITY x '" + std::string(100'000, 'x') +
                         "'>]><Ostral><TransferHeader><Testmerker>";
  for (int i = 0; i < 900; ++i) document += "&x;";
  EXPECT_THROW(readEnvelope(document + "</Testmerker></TransferHeader></Ostral>"), Refusal);
}

}  // namespace
}  // namespace zolt::program
