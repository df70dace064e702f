/*
 * Runs three checks on single blocks and compares the code they return, where 0 means accepted.
 * CheckNdhZusatzInfo depends on the version in the delivery header, CheckEmpfaenger on the kind of
 * recipient it was configured with, and CheckEingefuegtKennzeichen on the metadata of the fields.
 * Where a case also looks at the log, it sees the lines of the latest run.
 */
#include "zoltovr2/steps/header_checks.h"

#include <gtest/gtest.h>

#include "tests/rules/model/sample_datenart.h"
#include "tests/zoltovr2/checked_delivery.h"

namespace zolt::ovr2 {
namespace {

using Lines = std::vector<std::string>;

TEST(CheckNdhZusatzInfo, RefusesMarkedTextsBeforeVersion12) {
  // The mark is #! at the very start of the text. A blank before it or a lone # is accepted in
  // version 11 as well, and version 12 accepts the mark itself.
  const struct {
    const char* version;
    const char* info;
    std::int32_t code;
  } cases[] = {{"11", "#!x", 610301006}, {"12", "#!x", 0}, {"11", " #!x", 0}, {"11", "#", 0}};
  CheckNdhZusatzInfo step;
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    delivery.input.getParameters()->header.version = c.version;
    OVRDaten& block = delivery.addBlock();
    // The harmless text comes first, so the check has to look beyond the first entry.
    block.addZusatzInfo("plain");
    block.addZusatzInfo(c.info);
    EXPECT_EQ(delivery.run(step, block), c.code) << c.info;
  }
}

TEST(CheckEmpfaenger, WantsAKnownRecipientOfTheRightKind) {
  // A wrong kind gives 610001869 even if the recipient would be valid for its own kind, as with L
  // and BY where F is expected. White space around both texts is ignored, but a small f is not F.
  // The last number is too large for 64 bits and must end in the ordinary code for a bad number.
  const struct {
    const char* expected;
    const char* id;
    const char* empfaenger;
    std::int32_t code;
  } cases[] = {
      {"F", "F", "9198", 0},
      {"F", " F\n", "\t9198\r\n", 0},
      {"F", "L", "BY", 610001869},
      {"F", "f", "9198", 610001869},
      {"F", "F", "91AB", 610001038},
      {"F", "F", "91 98", 610001038},
      {"F", "F", "", 610001038},
      {"F", "F", "-5", 610001038},
      {"F", "F", "0098", 610001038},
      {"L", "L", " BY ", 0},
      {"L", "L", "XX", 610001528},
      {"L", "F", "9198", 610001869},
      {"F", "F", "99999999999999999999", 610001038},
  };
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    CheckEmpfaenger step{DataProcessingInfo(InfoList{{"validReceiver", c.expected}})};
    EXPECT_EQ(delivery.run(step, delivery.addBlockFor(c.id, c.empfaenger)), c.code) << c.empfaenger;
    EXPECT_EQ(delivery.log.lines.empty(), c.code == 0);
  }
}

TEST(CheckEingefuegtKennzeichen, RefusesFieldsThatTheSenderMustLeaveOut) {
  using namespace ostralrules_54_0;
  constexpr ContainerRecord gruppen[] = {{.path = "/A"}};
  constexpr FieldRecord felder[] = {{.uniqueName = "Name", .path = "/A/Name"},
                                    {.uniqueName = "E", .path = "/A/E", .eingefuegtKennzeichen = "E"},
                                    {.uniqueName = "J", .path = "/A/J", .eingefuegtKennzeichen = "J"},
                                    {.uniqueName = "P", .path = "/A/P", .eingefuegtKennzeichen = "P"}};
  const MetaDatenartVZApp meta(sample::kDatenart, gruppen, felder);
  CheckEingefuegtKennzeichen step(meta);

  CheckedDelivery delivery;
  OVRDaten& block = delivery.addBlock();
  for (const char* name : {"/A/Name", "/A/E", "/A/X"}) block.addWert(OVRIdentifier(name, true), "1");
  // An own value is one that was not sent, so the P field is accepted here, while the same field
  // entered with addWert is refused at the end of the test.
  block.addEigenenWert(OVRIdentifier("/A/P", true), "1");
  const std::string unknown =
      "3 Unbekanntes Feld \"/A/X\" - Meta-Informationen nicht gefunden, evtl. ist der XML-Datensatz nicht "
      "korrekt aufgebaut.";
  // A field without metadata is logged but does not fail the block.
  EXPECT_EQ(delivery.run(step, block), 0);
  EXPECT_EQ(delivery.log.lines, Lines{unknown});

  for (const Index i : {1, 2}) block.addWert(OVRIdentifier("/A/J", {1, i}), "1");
  EXPECT_EQ(delivery.run(step, block), 610301106);
  const std::string refused =
      "4 Nutzdaten enthalten das Feld \"/A/J\" mit dem Eingefuegt-Kennzeichen \"J\" oder \"P\"";
  // Each occurrence of the field is reported, hence two equal lines for the indices {1, 1} and {1,
  // 2}.
  EXPECT_EQ(delivery.log.lines, (Lines{refused, refused, unknown}));

  OVRDaten& other = delivery.addBlock();
  other.addWert(OVRIdentifier("/A/P", true), "1");
  EXPECT_EQ(delivery.run(step, other), 610301106);
}

}  // namespace
}  // namespace zolt::ovr2
