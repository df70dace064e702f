/*
 * Puts blocks into a CheckedDelivery, runs one enrichment step and looks at what the step wrote.
 * AnreichernEmpfaenger runs on the whole delivery and fills its header, while the other two steps
 * run on a single block and add values to it. Those added values must answer true to
 * isEigenerWert, which tells them from values entered with addWert.
 */
#include "zoltovr2/steps/enrichment.h"

#include <gtest/gtest.h>

#include "tests/zoltovr2/checked_delivery.h"

namespace zolt::ovr2 {
namespace {

TEST(AnreichernEmpfaenger, AddressesTheDeliveryToTheLandOfTheFirstBlock) {
  const struct {
    const char* id;
    const char* empfaenger;
    const char* land;
  } cases[] = {{"F", "9198", "BY"},
               {" F ", "\n 9198 ", "BY"},
               {"F", "+02645", "HE"},
               {"F", "X1", ""},
               {"L", " BY\n", "BY"}};
  AnreichernEmpfaenger step;
  for (const auto& c : cases) {
    CheckedDelivery delivery;
    delivery.addBlockFor(c.id, c.empfaenger);
    // The Land SN of this second block must not show up in the header, since the first block
    // decides, even where its recipient X1 yields no Land at all.
    delivery.addBlockFor("L", "SN");
    EXPECT_EQ(delivery.run(step), 0);
    const host::TransferHeader& header = delivery.input.getParameters()->header;
    EXPECT_EQ(header.empfaenger, c.land) << c.empfaenger;
    EXPECT_EQ(header.empfaengerId, "L");
  }
}

TEST(AnreichernEmpfaenger, LeavesTheHeaderOfADeliveryWithoutBlocks) {
  AnreichernEmpfaenger step;
  CheckedDelivery delivery;
  EXPECT_NE(delivery.run(step), 0);
  EXPECT_EQ(delivery.log.lines, std::vector<std::string>{"4 Es liegen keine Nutzdaten vor"});
  EXPECT_EQ(delivery.input.getParameters()->header.empfaengerId, "");
}

TEST(AnreichernAnhaengeDateigroesse, AddsTheSizeOfEachAttachment) {
  // Four Base64 characters stand for three bytes, less one for each = at the end. White space does
  // not count: the fourth text has eight characters of Base64 and so gives 6.
  const struct {
    const char* inhalt;
    const char* groesse;
  } cases[] = {{"Zm9v", "3"}, {"Zm8=", "2"}, {"Zg==", "1"}, {" Zm9v\r\n+/Az\t", "6"}, {"", "0"}};
  CheckedDelivery delivery;
  OVRDaten& block = delivery.addBlock();
  Index nummer = 0;
  for (const auto& c : cases) block.addWert(OVRIdentifier("/A/B/Dateiinhalt", {1, ++nummer, 1}), c.inhalt);
  block.addWert(OVRIdentifier("/B/Dateiinhalt", {1, 1}), "Zm9v");

  AnreichernAnhaengeDateigroesse withoutPraefix("");
  EXPECT_EQ(delivery.run(withoutPraefix, block), 0);
  EXPECT_EQ(block.getWerte().size(), std::size(cases) + 1);

  // The value under /B/ lies outside the prefix, so the count goes from 6 to 11 and not to 12.
  AnreichernAnhaengeDateigroesse step("/A/B/");
  EXPECT_EQ(delivery.run(step, block), 0);
  EXPECT_EQ(block.getWerte().size(), 2 * std::size(cases) + 1);
  nummer = 0;
  for (const auto& c : cases) {
    const OVRIdentifier groesse("/A/B/Dateigroesse", {1, ++nummer, 1});
    EXPECT_EQ(block.getWert(groesse), c.groesse) << c.inhalt;
    EXPECT_TRUE(block.isEigenerWert(groesse));
  }
}

TEST(AnreichernContent, CopiesATextOfTheHeader) {
  const OVRIdentifier target("/A/Bundesfinanzamtsnummer", false);
  AnreichernContent step(&OVRDaten::getEmpfaenger, target);
  CheckedDelivery delivery;
  // Text made of nothing but white space adds no value, whereas 9198 is stored without the blanks
  // around it.
  OVRDaten& block = delivery.addBlockFor("F", " \t\r\n");
  EXPECT_EQ(delivery.run(step, block), 0);
  EXPECT_TRUE(block.getWerte().empty());

  block.setEmpfaenger(" 9198\n");
  EXPECT_EQ(delivery.run(step, block), 0);
  EXPECT_EQ(block.getWert(target), "9198");
  EXPECT_TRUE(block.isEigenerWert(target));
}

}  // namespace
}  // namespace zolt::ovr2
