// Tables that a Datenart ships with its code, for instance the values of a long enumeration.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace ostralrules_54_0 {

// A text compressed with zlib. Its lines are rows, cells are separated by ";", the first line names the
// columns.
struct TableBlob {
  std::string_view name;
  std::uint32_t unpackedSize;
  std::span<const unsigned char> data;
};

// Columns by name, all equally long.
using Table = std::map<std::string, std::vector<std::string>, std::less<>>;

// Built once with the model of the Datenart, then read by any number of threads.
class ITableCache {
 public:
  // Unpacks all tables. Throws std::runtime_error for one that does not unpack to its size, or has a row with
  // too few or too many cells.
  explicit ITableCache(std::span<const TableBlob> tables);

  // Throws std::out_of_range for an unknown name. Valid as long as the cache.
  const Table& getTable(std::string_view name) const;

 private:
  std::map<std::string, Table, std::less<>> tables_;
};

// Cells and names lose the white space around them, empty lines are passed over. `name` is for error
// messages.
Table parseCsvTable(std::string_view name, std::string_view text);

}  // namespace ostralrules_54_0
