/*
 * Translates between the external ids of contexts and internal numbers that count from 1 in the
 * order of first meeting. Without a number field the id alone decides; with one, its value does,
 * so that instances with equal values share a context. Registering has to come first, since a
 * lookup of an unknown id gives out the next number.
 */
#include "rules/engine/usb_context_map.h"

#include <gtest/gtest.h>

#include <boost/lexical_cast.hpp>

#include "tests/rules/model/sample_datenart.h"

namespace ostralrules_54_0 {
namespace {

const IndexVector kErster{1, 1};
const IndexVector kZweiter{2, 1};
const IndexVector kDritter{3, 1};

TEST(UsbContextMap, NumbersIdsInTheOrderInWhichTheyAreMet) {
  UsbContextMap contexts(sample::meta());
  // Id 7 is met first and becomes 1, so id 3 becomes 2 on its lookup, although it is smaller.
  contexts.registerUsbIndexField({"Nummer", 7, kErster}, "");
  EXPECT_EQ(contexts.internalNumberFor({"Name_1", 3, kErster}), 2);
  EXPECT_EQ(contexts.internalNumberFor({"Name_1", 7, kErster}), 1);
  EXPECT_EQ(contexts.externalNumberFor({"Nummer", 2, kErster}), 3);
  // Number 5 was never given out: the way back yields 1, and the text below is 0.
  EXPECT_EQ(contexts.externalNumberFor({"Nummer", 5, kErster}), 1);
  EXPECT_EQ(contexts.usbNumberText(2), "3");
  EXPECT_EQ(contexts.usbNumberText(5), "0");
  EXPECT_FALSE(contexts.usbIndexFieldsIncomplete());
}

// Zero and kNoContext come back unchanged in both directions and take up no number.
TEST(UsbContextMap, LeavesIdsThatNameNoContext) {
  UsbContextMap contexts(sample::meta());
  for (const Index id : {0, index::kNoContext}) {
    EXPECT_EQ(contexts.internalNumberFor({"Nummer", id, kErster}), id);
    EXPECT_EQ(contexts.externalNumberFor({"Nummer", id, kErster}), id);
  }
  EXPECT_EQ(contexts.internalNumberFor({"Name_0", 4, kErster}), 4);  // a field without contexts
}

class WithUsbIndexField : public testing::Test {
 protected:
  static std::unique_ptr<MetaDatenartVZApp> makeModel() {
    auto gruppen = sample::kGruppen;
    // The path must belong to the group changed, which is the last one of the sample. The change
    // is made in a copy, so that other tests keep the model without a number field.
    gruppen.back().usbIndexField = "/Beteiligter/Nummer";
    return sample::makeDatenart(sample::kDatenart, gruppen);
  }

  std::unique_ptr<MetaDatenartVZApp> model = makeModel();
  UsbContextMap contexts{model->metaDataValidierung()};
};

// The value 50 puts the ids 1 and 2 into context 1, and 70 opens context 2 for id 3. The 60 is
// ignored because Name_1 is not the number field.
TEST_F(WithUsbIndexField, InstancesWithOneValueShareAContext) {
  contexts.registerUsbIndexField({"Nummer", 1, kErster}, "50");
  contexts.registerUsbIndexField({"Nummer", 2, kZweiter}, "50");
  contexts.registerUsbIndexField({"Name_1", 2, kZweiter}, "60");  // no number
  contexts.registerUsbIndexField({"Nummer", 3, kDritter}, "70");
  EXPECT_EQ(contexts.internalNumberFor({"Name_1", 1, kErster}), 1);
  EXPECT_EQ(contexts.internalNumberFor({"Name_1", 2, kZweiter}), 1);
  EXPECT_EQ(contexts.internalNumberFor({"Name_1", 3, kDritter}), 2);
  // Context 1 has two ids, so the instance decides which one comes back: 2 for the second.
  EXPECT_EQ(contexts.externalNumberFor({"Name_1", 1, kZweiter}), 2);
  // With a number field the text is its value, 70, and not the id 3.
  EXPECT_EQ(contexts.usbNumberText(2), "70");
  EXPECT_FALSE(contexts.usbIndexFieldsIncomplete());
}

TEST_F(WithUsbIndexField, NoticesInstancesWithoutANumberOfTheirOwn) {
  contexts.registerUsbIndexField({"Nummer", 1, kErster}, "50");
  // Id 2 has no value registered. It still gets the next number, 2, but the map is marked as
  // incomplete.
  EXPECT_EQ(contexts.internalNumberFor({"Name_1", 2, kZweiter}), 2);
  EXPECT_TRUE(contexts.usbIndexFieldsIncomplete());
  EXPECT_EQ(contexts.externalNumberFor({"Name_1", 2, kZweiter}), 2);

  UsbContextMap repeated(model->metaDataValidierung());
  repeated.registerUsbIndexField({"Nummer", 1, kErster}, "50");
  // The same instance and value under a second id: this too counts as incomplete, unlike equal
  // values in different instances.
  repeated.registerUsbIndexField({"Nummer", 2, kErster}, "50");
  EXPECT_TRUE(repeated.usbIndexFieldsIncomplete());
}

// The whole value must be a number; the leading 5 is not enough, and the exception reaches the
// caller.
TEST_F(WithUsbIndexField, RefusesValuesThatAreNoNumbers) {
  EXPECT_THROW(contexts.registerUsbIndexField({"Nummer", 1, kErster}, "5a"), boost::bad_lexical_cast);
}

}  // namespace
}  // namespace ostralrules_54_0
