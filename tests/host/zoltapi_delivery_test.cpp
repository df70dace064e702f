// What a delivery and its findings keep of the objects that a plug-in hands over.

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "host/zoltapi/delivery_data.h"
#include "host/zoltapi/result_list.h"

namespace zolt::host {
namespace {

// Counts the living objects in a variable of the test, which therefore has to outlive them. This
// makes it visible when an owner deletes.
class CountedNutzdaten final : public plugin2::iface::INutzdaten {
 public:
  explicit CountedNutzdaten(int& alive) : alive_(alive) { ++alive_; }
  ~CountedNutzdaten() override { --alive_; }
  void dump() const override {}

 private:
  int& alive_;
};

TEST(DeliveryInput, OwnsTheNutzdatenReadLast) {
  int alive = 0;
  {
    DeliveryInput delivery("<Ostral/>");
    EXPECT_EQ(delivery.getNutzdaten(), nullptr);
    // The delivery takes over the raw pointer. Setting a second object has to delete the first, so
    // one remains alive, and the end of the block deletes that one too.
    delivery.setNutzdaten(new CountedNutzdaten(alive));
    delivery.setNutzdaten(new CountedNutzdaten(alive));
    EXPECT_EQ(alive, 1);
  }
  EXPECT_EQ(alive, 0);
}

TEST(DeliveryParameters, KnowsATestCaseByItsTestmerker) {
  DeliveryParameters parameters;
  // A missing Testmerker and one of nothing but zeros, whatever its length, mean a real case. A
  // single other digit makes it a test.
  for (const char* realCase : {"", "0", "000000000"}) {
    parameters.header.testmerker = realCase;
    EXPECT_FALSE(parameters.isTestCase()) << realCase;
  }
  parameters.header.testmerker = "000000001";
  EXPECT_TRUE(parameters.isTestCase());
}

TEST(ResultList, KeepsCopiesInTheOrderOfArrival) {
  ResultList results;
  {
    // One entry is used for both findings and is gone before they are read. If the list kept
    // references, the first finding would show "fehler" or point to a deleted object.
    const std::unique_ptr<plugin2::iface::IResultEntry> entry(results.createEntry());
    entry->setFehlerSchluessel("hinweis");
    results.addHintEntry(*entry);
    entry->setFehlerSchluessel("fehler");
    results.addErrorEntry(*entry);
  }
  // Each argument has a text of its own, so two swapped fields would be noticed. Note that the
  // last index comes before the first.
  results.addError("ticket", "feld", "letzter", "erster", "zeile", {{"Nr", "7"}}, "id", "kennnummer", "regel",
                   "schluessel", "text");

  // ASSERT ends the test here if the number is wrong; the lines below would otherwise reach beyond
  // the end.
  ASSERT_EQ(results.getFindings().size(), 3U);
  EXPECT_EQ(results.getFindings()[0].severity, Severity::kHint);
  EXPECT_EQ(results.getFindings()[0].entry.fehlerSchluessel, "hinweis");
  EXPECT_EQ(results.getFindings()[1].severity, Severity::kError);
  EXPECT_EQ(results.getFindings()[1].entry.fehlerSchluessel, "fehler");

  const ResultEntry& e = results.getFindings()[2].entry;
  EXPECT_EQ((std::vector{e.nutzdatenTicket, e.feldName, e.letzterIndex, e.ersterIndex, e.vordruckZeilennummer,
                         e.indexFelder.at(0).second, e.id, e.privateKennnummer, e.regelName,
                         e.fehlerSchluessel, e.text}),
            (std::vector<std::string>{"ticket", "feld", "letzter", "erster", "zeile", "7", "id", "kennnummer",
                                      "regel", "schluessel", "text"}));
}

}  // namespace
}  // namespace zolt::host
