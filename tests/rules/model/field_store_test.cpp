/*
 * Checks FieldStore, a sorted map from field identifiers to values. Beyond lookup and insertion it
 * covers what a plain map leaves to its user: adding fields during a walk, moving the fields of
 * one name to new addresses, and returning to a snapshot of addresses after such changes.
 */
#include "rules/model/field_store.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <new>
#include <random>
#include <utility>
#include <vector>

namespace ostralrules_54_0 {
namespace {

std::string listing(const FieldStore& store) {
  std::string text;
  for (const auto& [identifier, wert] : store) {
    text += identifier.getName() + "@" + std::to_string(identifier.getId());
    for (const Index index : identifier.getIndices()) text += "," + std::to_string(index);
    text += "=" + wert + " ";
  }
  return text;
}

TEST(FieldStore, IsInOrderWhateverCameFirst) {
  std::vector<RtExternalIdentifier> identifiers;
  for (const char* name : {"/A", "/A/B", "/A0"}) {
    for (const Index id : {-2, 1}) {
      // These make 3 * 2 * 6 = 36 identifiers. {2} and {10} tell numeric from textual order, and
      // "/A0" next to "/A/B" tests names with a common beginning.
      for (const IndexVector& indices : {IndexVector{1}, {1, 1}, {1, 2}, {2}, {2, 1}, {10}})
        identifiers.emplace_back(name, indices, id);
    }
  }
  std::string expected;
  for (int run = 0; run < 50; ++run) {
    FieldStore store;
    for (const RtExternalIdentifier& identifier : identifiers) EXPECT_TRUE(store.insert(identifier, "x"));
    // A duplicate is refused and must leave the stored "x" in place; a "y" would show up in the
    // listing below.
    EXPECT_FALSE(store.insert(identifiers[static_cast<std::size_t>(run) % identifiers.size()], "y"));
    EXPECT_EQ(store.size(), identifiers.size());
    if (expected.empty()) expected = listing(store);
    ASSERT_EQ(listing(store), expected);
    // Seeding with the run number keeps the shuffles repeatable. The first run inserts in the
    // order of creation and provides the expected listing.
    std::shuffle(identifiers.begin(), identifiers.end(), std::mt19937(static_cast<unsigned>(run)));
  }
  EXPECT_TRUE(
      expected.starts_with("/A@-2,1=x /A@-2,1,1=x /A@-2,1,2=x /A@-2,2=x /A@-2,2,1=x /A@-2,10=x /A@1,1=x"));
}

TEST(FieldStore, FindsAndReplaces) {
  FieldStore store;
  const RtExternalIdentifier first("/A/B", {1, 1}, index::kNoContext);
  EXPECT_EQ(store.find(first), store.end());
  store.assign(RtExternalIdentifier("/A/B", {2, 1}, index::kNoContext), "b");
  EXPECT_EQ(store.find(first), store.end());
  store.assign(first, "a");
  store.assign(first, "c");
  EXPECT_EQ(store.find(first).wert(), "c");
  // firstFrom() finds the first entry at or after a name, so "/A" leads to "/A/B".
  EXPECT_EQ(store.firstFrom("/A").wert(), "c");
  EXPECT_EQ(store.firstFrom("/B"), store.end());
}

TEST(FieldStore, TakesOtherFieldsDuringAWalk) {
  FieldStore store;
  for (const Index i : {1, 2, 3}) store.insert(RtExternalIdentifier("/B", {i}, index::kNoContext), "b");
  // The new names sort before and after "/B", so the walk must survive insertions on both sides.
  // The check for "/B" keeps copies from being copied again.
  for (const auto& [identifier, wert] : store) {
    for (const char* name : {"/A", "/C"})
      if (identifier.getName() == "/B")
        store.assign(RtExternalIdentifier(name, identifier.getIndices(), index::kNoContext), wert);
  }
  EXPECT_EQ(store.size(), 9u);
}

TEST(FieldStore, GivesAFieldNewAddresses) {
  FieldStore store;
  for (const Index i : {1, 2, 3})
    store.insert(RtExternalIdentifier("/A", {i}, index::kNoContext), std::to_string(i));
  store.insert(RtExternalIdentifier("/B", {1}, index::kNoContext), "b");
  store.readdress("/A", [&](const IIdentifier& old) {
    // During the callback the old address still leads to the old value. That matters because 1 and
    // 3 swap places: 4 - 1 = 3 and 4 - 3 = 1.
    EXPECT_EQ(store.find(old).wert(), std::to_string(old.getIndices().front()));
    return RtExternalIdentifier("/A", {4 - old.getIndices().front()}, 7);
  });
  // Readdressing a name without entries changes nothing.
  store.readdress("/C", [](const IIdentifier& old) { return RtExternalIdentifier(old); });
  EXPECT_EQ(listing(store), "/A@7,1=3 /A@7,2=2 /A@7,3=1 /B@-2,1=b ");
}

TEST(FieldStore, GoesBackToItsAddresses) {
  FieldStore store;
  for (const Index i : {3, 1, 2})
    store.insert(RtExternalIdentifier("/A", {i}, index::kNoContext), std::to_string(i));
  const std::string before = listing(store);
  // The snapshot is taken before the changes and handed back by move. Restoring it undoes the new
  // addresses and removes the two fields added since.
  FieldStore::Addresses addresses = store.getAddresses();
  const auto turn = [](const IIdentifier& old) {
    return RtExternalIdentifier("/A", {4 - old.getIndices().front()}, 7);
  };
  store.readdress("/A", turn);
  store.insert(RtExternalIdentifier("/A", {2}, index::kNoContext), "new");
  store.insert(RtExternalIdentifier("/B", {1}, index::kNoContext), "new");
  // An exception from the callback must leave the store whole: the 3 moved and 2 new entries still
  // make 5.
  EXPECT_THROW(
      store.readdress("/A", [](const IIdentifier&) -> RtExternalIdentifier { throw std::bad_alloc(); }),
      std::bad_alloc);
  EXPECT_EQ(store.size(), 5u);
  store.restore(std::move(addresses));
  EXPECT_EQ(listing(store), before);
  // The restored store must still take new fields in their proper place.
  store.insert(RtExternalIdentifier("/A", {4}, index::kNoContext), "4");
  EXPECT_EQ(listing(store), before + "/A@-2,4=4 ");
}

}  // namespace
}  // namespace ostralrules_54_0
