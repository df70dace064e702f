/*
 * Checks how csv text becomes a Table of named columns, and how ITableCache unpacks blobs into
 * such tables and refuses those that differ from their announced size.
 */
#include "rules/formats/table_cache.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "tests/rules/formats/packed_table.h"

namespace ostralrules_54_0 {
namespace {

// An empty result means that no std::runtime_error was thrown; other exceptions pass through and
// fail the test.
template <typename Action>
std::string failureOf(Action action) {
  try {
    action();
  } catch (const std::runtime_error& e) {
    return e.what();
  }
  return "";
}

TEST(TableCache, ParsesRowsAndCells) {
  EXPECT_EQ(parseCsvTable("T", " A ;B\n 1 ;\r\n\n2; x y \n"), (Table{{"A", {"1", "2"}}, {"B", {"", "x y"}}}));
  // Columns of one name are one.
  EXPECT_EQ(parseCsvTable("T", "A;A\n1;2"), (Table{{"A", {"1", "2"}}}));
  EXPECT_EQ(failureOf([] { parseCsvTable("T", "A;B\n1;2\n3"); }),
            "Erroneous csv-file T values 3 do not correspond to header size 2");
  EXPECT_NE(failureOf([] { parseCsvTable("T", "A;B\n\r\n"); }), "");
}

TEST(TableCache, UnpacksAllTables) {
  const PackedTable a("A", "X\n1");
  const PackedTable nochmalA("A", "X\n2");
  const TableBlob blobs[] = {a.blob(), nochmalA.blob()};
  const ITableCache cache(blobs);
  // The first of two tables with the same name is kept.
  EXPECT_EQ(cache.getTable("A").at("X"), std::vector<std::string>{"1"});
  EXPECT_THROW(cache.getTable("B"), std::out_of_range);
}

TEST(TableCache, RefusesATableOfAnotherSize) {
  const PackedTable table("A", "X\n1");
  TableBlob blob = table.blob();
  blob.unpackedSize = 4;
  // zlib reports success (0), but "X\n1" has 3 bytes, not 4. With 2 announced, the buffer is too
  // small for the content.
  EXPECT_EQ(failureOf([&] { ITableCache({&blob, 1}); }), "0 != Z_OK || 3 != static_cast<uLongf>(4)");
  blob.unpackedSize = 2;
  EXPECT_NE(failureOf([&] { ITableCache({&blob, 1}); }), "");
}

}  // namespace
}  // namespace ostralrules_54_0
