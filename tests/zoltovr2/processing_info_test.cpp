/*
 * Checks how values are read from an InfoList and kept by ProcessingInfoService, and who owns a
 * host handle. Lookups fall back to a default or leave the caller's variable alone when a key is
 * missing, and the first value of a key wins.
 */
#include "zoltovr2/processing_info.h"

#include <gtest/gtest.h>

#include <typeinfo>

#include "tests/zoltovr2/counted_handle.h"

namespace zolt::ovr2 {
namespace {

TEST(DataProcessingInfo, TellsHowManyBlocksAndWhichRecipientAreAllowed) {
  // Without entries one block and recipient F are allowed. The order of different keys does not
  // matter, LF counts by its first letter, and of the values 2 and 3 for one key the first is
  // used.
  const struct {
    InfoList list;
    std::uint32_t blocks;
    char recipient;
  } cases[] = {{{}, 1, 'F'},
               {{{"allowMultipleData", "4294967295"}, {"validReceiver", ""}}, 4294967295, 'F'},
               {{{"x", "9"}, {"validReceiver", "LF"}, {"allowMultipleData", "7"}}, 7, 'L'},
               {{{"allowMultipleData", "2"}, {"allowMultipleData", "3"}}, 2, 'F'}};
  for (const auto& c : cases) {
    const DataProcessingInfo info(c.list);
    EXPECT_EQ(getAllowMultipleData(info), c.blocks);
    EXPECT_EQ(getValidReceiver(info), c.recipient);
  }
  // One more than 32 bits can hold: it must throw rather than wrap around to 0.
  const InfoList tooLarge{{"allowMultipleData", "4294967296"}};
  EXPECT_THROW(getAllowMultipleData(DataProcessingInfo(tooLarge)), std::bad_cast);
}

TEST(ProcessingInfoService, KeepsTheFirstValueOfAKey) {
  ProcessingInfoService service(nullptr);
  std::string value = "unchanged";
  EXPECT_FALSE(service.getValue("neu", value));
  EXPECT_EQ(value, "unchanged");

  service.setValue("neu", "1");
  service.setValue("neu", "2");
  EXPECT_TRUE(service.getValue("neu", value));
  EXPECT_EQ(value, "1");
}

TEST(PluginService, DeletesItsOwnHandleOnce) {
  int deleted = 0;
  int othersDeleted = 0;
  // Has its own counter and outlives the inner scope, so deleting a handle that belongs to another
  // service would show.
  const ProcessingInfoService other(std::make_unique<CountedHandle>(othersDeleted));
  {
    // The plain pointer is kept for comparison only; the service owns the handle and deletes it at
    // the end of this scope.
    auto* handle = new CountedHandle(deleted);
    ProcessingInfoService service{std::unique_ptr<plugin2::iface::IHostHandle>(handle)};
    EXPECT_EQ(service.getHostHandle(), handle);
    EXPECT_EQ(service.getHostHandleConst(), handle);
    EXPECT_EQ(deleted, 0);
  }
  EXPECT_EQ(deleted, 1);
  EXPECT_EQ(othersDeleted, 0);
}

}  // namespace
}  // namespace zolt::ovr2
