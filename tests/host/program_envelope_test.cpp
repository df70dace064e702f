/*
 * Feeds readEnvelope documents from memory and checks both outcomes: the values it takes from the
 * start of a delivery, and the Refusal it throws for a document it will not read. The header and
 * the first payload element are shared text, to which a test adds what matters to it. Reading has
 * to end at that element, so what follows may be broken. The tests of refusals look for a piece of
 * the message or just for the type of the exception.
 */
#include <gtest/gtest.h>

#include "host/program/envelope.h"
#include "host/program/messages.h"
#include "util/text.h"

namespace zolt::program {
namespace {

// The line break and blanks around BZSt2 are there to be trimmed: the tests expect exactly
// "BZSt2".
const std::string kHeader =
    "<TransferHeader version='12'><DatenArt>\n BZSt2 </DatenArt><Testmerker>700000004</Testmerker>"
    "<HerstellerID>12345</HerstellerID></TransferHeader>";
const std::string kPayload = "<DatenTeil><Nutzdatenblock><Nutzdaten><BZSt2 version='24'>";

TEST(Envelope, EndsAtTheFirstPayload) {
  // The first document breaks off inside a tag and the second goes on with version 25, which must
  // not replace 24. The byte \xfc in the third is ü in ISO-8859-1 but no valid UTF-8, so the
  // declared encoding has to be honoured.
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
  // Without a message after the attachments the version stays empty; it must not fall back to the
  // 3 of Anhaenge.
  EXPECT_EQ(
      readEnvelope(begin + "</Anhaenge></Nutzdaten></Nutzdatenblock></DatenTeil></Ostral>").nutzdatenVersion,
      "");
}

TEST(Envelope, TellsWhereAndWhyAFileIsNoXml) {
  std::string endless = "a";  // the parser cuts its message within a character of this name
  // Each of these characters takes four bytes in UTF-8, so the name is 1 + 1500 * 4 = 6001 bytes
  // long and most byte positions in it lie inside a character.
  for (int i = 0; i < 1500; ++i) endless += "😀";
  const struct {
    std::string document;
    const char* reason;
  } cases[] = {
      {"", "Es fehlt ein äußerstes Element"},
      {"<?xml version=„1.0“?><Ostral/>", "gerade Anführungszeichen"},
      {"<Ostral>\nA & B</Ostral>", "(Zeile 2 Spalte 4): Ein & im Text muss &amp; heißen."},
      {"<Ostral>😀</DatenArt></Ostral>", "erst das Element 'Ostral' enden"},
      {"<Ostral>\n<DatenArt>\xfc</DatenArt></Ostral>", "(Zeile 2 Spalte 11): Die Daten sind nicht in UTF-8"},
      {"<" + endless + "></r>", "(Zeile 1 Spalte "},
  };
  for (const auto& c : cases) {
    try {
      readEnvelope(c.document);
      ADD_FAILURE() << c.document;
    } catch (const Refusal& refusal) {
      EXPECT_TRUE(util::contains(refusal.what(), c.reason)) << refusal.what();
    }
  }
}

TEST(Envelope, RefusesWhatIsBeyondAllNeed) {
  // The 301 elements are never closed, yet the refusal has to name the depth and not the missing
  // end tags.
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

TEST(Envelope, RefusesWhatAFileDeclares) {
  // An internal entity, an external one and an attribute with a default value: each lets a
  // document type change what the document says.
  for (const std::string declaration :
       {"<!ENTITY x 'x'>", "<!ENTITY x SYSTEM 'x'>", "<!ATTLIST Ostral x CDATA 'x'>"}) {
    EXPECT_THROW(readEnvelope("<!DOCTYPE Ostral [" + declaration + "]><Ostral/>"), Refusal) << declaration;
  }
}

}  // namespace
}  // namespace zolt::program
