/*
 * Turns compressed tables into columns of text that are looked up by name. The constructor unpacks
 * and parses all of them at once, so a broken table fails there and not at its first use.
 * Afterwards getTable only reads, and the references it gives point into the cache.
 */
#include "rules/formats/table_cache.h"

#include <zlib.h>

#include <stdexcept>

#include "rules/base/text.h"

namespace ostralrules_54_0 {

namespace {

std::string unpack(const TableBlob& blob) {
  std::string text(blob.unpackedSize, '\0');
  // Goes in as the room available and comes out as the bytes written, so a text that is too short
  // is noticed as well.
  uLongf size = blob.unpackedSize;
  const int result = uncompress(reinterpret_cast<Bytef*>(text.data()), &size, blob.data.data(),
                                static_cast<uLong>(blob.data.size()));
  if (result != Z_OK || size != blob.unpackedSize) {
    throw std::runtime_error(std::to_string(result) + " != Z_OK || " + std::to_string(size) +
                             " != static_cast<uLongf>(" + std::to_string(blob.unpackedSize) + ")");
  }
  return text;
}

std::vector<std::string> splitRow(std::string_view row) {
  std::vector<std::string> cells = splitAtChar(row, ';');
  for (std::string& cell : cells) cell = trim(cell);
  return cells;
}

}  // namespace

ITableCache::ITableCache(std::span<const TableBlob> tables) {
  // Of two tables with the same name the first stays, though the second must still unpack and
  // parse.
  for (const TableBlob& blob : tables)
    tables_.try_emplace(std::string(blob.name), parseCsvTable(blob.name, unpack(blob)));
}

const Table& ITableCache::getTable(std::string_view name) const {
  const auto found = tables_.find(name);
  if (found == tables_.end()) throw std::out_of_range("invalid map<K, T> key");
  return found->second;
}

Table parseCsvTable(std::string_view name, std::string_view text) {
  const std::vector<std::string> rows = splitAtChar(text, '\n');
  const std::vector<std::string> header = splitRow(rows.front());
  Table table;
  // Creates the columns even if no row follows, so that a lookup finds them empty rather than
  // missing.
  for (const std::string& column : header) table[column];

  for (std::size_t i = 1; i < rows.size(); ++i) {
    // Tested before trimming: a line of spaces is still split as a row.
    if (rows[i].empty()) continue;
    std::vector<std::string> cells = splitRow(rows[i]);
    if (cells.size() != header.size()) {
      throw std::runtime_error("Erroneous csv-file " + std::string(name) + " values " + rows[i] +
                               " do not correspond to header size " + std::to_string(header.size()));
    }
    for (std::size_t column = 0; column < cells.size(); ++column) {
      table[header[column]].push_back(std::move(cells[column]));
    }
  }
  return table;
}

}  // namespace ostralrules_54_0
