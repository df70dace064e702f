/*
 * Checks which processing steps a Datenart gets and what they do to a delivery, without any XML.
 * The first test takes validators from the catalogue and looks only at the kinds of steps. The
 * others run the steps on a CheckedDelivery with a validator that finds nothing, so a code other
 * than 0 comes from the steps themselves. Blocks are filled before run(), which changes them in
 * place.
 */
#include "plugins/checkOstralNachricht/processing_steps.h"

#include <gtest/gtest.h>

#include <string>

#include "plugins/checkOstralNachricht/catalogue.h"
#include "rules/model/meta_datenart.h"
#include "tests/zoltovr2/checked_delivery.h"

namespace zolt::ostralnachricht {
namespace {

using namespace ostralrules_54_0;
using ovr2::OVRIdentifier;

// The smallest outline that the steps need here. The two fields with a mark are those that the
// last test expects to be filled in; Dateiinhalt has none and comes with the message.
constexpr ContainerRecord kGruppen[] = {{.path = "/Antrag"},
                                        {.path = "/Anhaenge"},
                                        {.path = "/Anhaenge/Anhaenge"},
                                        {.path = "/Anhaenge/Anhaenge/Anhang"}};
constexpr FieldRecord kFelder[] = {
    {.uniqueName = "Bundesfinanzamtsnummer",
     .path = "/Antrag/Bundesfinanzamtsnummer",
     .eingefuegtKennzeichen = "J"},
    {.uniqueName = "Dateigroesse",
     .path = "/Anhaenge/Anhaenge/Anhang/Dateigroesse",
     .eingefuegtKennzeichen = "P"},
    {.uniqueName = "Dateiinhalt", .path = "/Anhaenge/Anhaenge/Anhang/Dateiinhalt"}};

// Finds nothing in any message.
class ContentValidator final : public IOVValidator {
 public:
  void checkAll(const IDaten&, const ApplikationsBedingungen&, IErgebnis&, const CheckSettings&,
                ILogger&) const override {}
  const IMetaDatenartVZApp& getMeta() const override { return meta_; }
  boost::any getProperty(std::string_view) const override { return {}; }

 private:
  // Says that it is Aufzeichnung146a, the one Datenart in the test below that gets
  // AnreichernContent. Unlike that one it also has groups for attachments, so one delivery can
  // show both kinds of additions.
  const MetaDatenartVZApp meta_{
      {.datenart = "Aufzeichnung146a", .appVersion = "1", .version = "1.0", .rootElementName = "Antrag"},
      kGruppen,
      kFelder};
};

TEST(ProcessingSteps, DependOnTheDatenart) {
  const struct {
    const char* datenart;
    std::uint32_t anhaenge;
    std::uint32_t content;
  } cases[] = {{"AenderungAdresse_20", 0, 0},
               {"Belegnachreichung_24", 1, 0},
               {"KStAntragEinlagenrueck_1", 1, 0},
               {"KStAntragEinlagenrueck_2", 1, 0},
               {"Aufzeichnung146a_1", 0, 1}};
  // Empty and the same for all cases, so the differences can come only from the validators.
  const ovr2::DataProcessingInfo info({});
  for (const auto& c : cases) {
    const OstralNachrichtProcessingSteps steps(*datenart(c.datenart).validator(), info);
    for (const char* name :
         {"CheckAnhaengeVersion", "CheckAnhaengeSchluesselRueckmeldung", "AnreichernAnhaengeDateigroesse"})
      EXPECT_EQ(steps.isA(std::string("class zolt::ovr2::") + name), c.anhaenge) << c.datenart << name;
    EXPECT_EQ(steps.isA("class zolt::ovr2::AnreichernContent"), c.content) << c.datenart;
  }
}

// The readers of all Datenarten skip them, so no transfer XML leads here.
TEST(ProcessingSteps, RefuseRabeDaten) {
  const ContentValidator validator;
  const ovr2::DataProcessingInfo info({});
  CheckedDelivery delivery;
  delivery.addBlockFor("F", "9198").getRabeDaten().setRabeId("rc36600000000000000000000000000n");
  OstralNachrichtProcessingSteps steps(validator, info);
  EXPECT_EQ(delivery.run(steps), 610301170);
}

// What the first check adds to the message is no fault of the sender in the second.
TEST(ProcessingSteps, CheckADeliveryAgain) {
  const ContentValidator validator;
  const ovr2::DataProcessingInfo info({});
  CheckedDelivery delivery;
  // The blanks around the number must not reach the message: the field added below is 9198 without
  // them.
  ovr2::OVRDaten& block = delivery.addBlockFor("F", " 9198 ");
  // An index for each level of the path. Zm9v is Base64 for 3 bytes, which gives the Dateigroesse
  // 3.
  block.addWert(OVRIdentifier("/Anhaenge/Anhaenge/Anhang/Dateiinhalt", {1, 1, 1, 1}), "Zm9v");
  // The steps are new in each round, but the block stays. In the second round both added fields
  // are there already and have to keep their values without an error.
  for (int i = 0; i < 2; ++i) {
    OstralNachrichtProcessingSteps steps(validator, info);
    EXPECT_EQ(delivery.run(steps), 0);
    EXPECT_EQ(block.getWert(OVRIdentifier("/Anhaenge/Anhaenge/Anhang/Dateigroesse", {1, 1, 1, 1})), "3");
    EXPECT_EQ(block.getWert(OVRIdentifier("/Antrag/Bundesfinanzamtsnummer", {1, 1})), "9198");
    // The header names the Land of office 9198, not the number of the office.
    EXPECT_EQ(delivery.input.getParameters()->header.empfaenger, "BY");
  }
}

}  // namespace
}  // namespace zolt::ostralnachricht
