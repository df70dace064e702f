// Turns what a form says into rows: texts that have their place side by side, but no page yet.
//
// Each text stands below its label. Short ones share a row, a long one has the whole width. The occurrences
// of a block are the lines of a table where the page is wide enough for it.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "host/zoltapi/pdf/content.h"
#include "host/zoltapi/pdf/document.h"

namespace zolt::host::pdf {

struct Piece {
  float x;      // from the left margin; negative within it
  float below;  // the top of the row, down to the base line
  Stil stil;
  std::string text;  // for the fonts
};

// One without pieces is a space, which no page begins with.
struct Row {
  float height = 0;
  std::vector<Piece> pieces = {};
  float lineGrey = 1;  // of a line at its foot, which has this place:
  float lineLeft = 0;
  float lineWidth = 0;
  bool keepsNext = false;  // stands on the page of the next row
};

struct Part {
  std::string title = {};           // by which the next page goes on
  std::vector<Row> heading = {};    // its first rows, then the heads of a table's columns,
  std::optional<Row> columns = {};  // which each page repeats,
  std::vector<Row> rows = {};       // the other rows
  std::vector<Part> parts = {};     // and what the part consists of
  float height = 0;                 // of all this
};

class Typesetter {
 public:
  Typesetter(const Document& document, float width) : document_(document), width_(width) {}

  // `level`: 0 for the outermost. `isAll`: nothing else stands below the heading around them.
  std::vector<Part> set(std::span<const Section> sections, std::size_t level = 0, bool isAll = false) const;

 private:
  struct Cell;
  struct Column;
  enum class TableHeading { kNone, kUnlessColumnsSayIt, kAlways };

  Part setSection(const Section& section, std::size_t level) const;
  std::optional<Part> setTable(std::span<const Section> lines, std::size_t level, TableHeading with) const;
  static std::vector<Column> gatherColumns(std::span<const Section> lines);
  bool chooseWidths(std::vector<Column>& columns, float width) const;
  std::vector<Part> setEntries(std::span<const Entry> entries, float left) const;
  Part setLongEntry(const Entry& entry, float left) const;
  std::vector<Row> setHeading(const std::string& text, std::size_t level) const;
  Row setCells(std::span<const Cell> cells) const;
  float measure(const Stil& stil, const std::vector<std::string>& texts) const;
  float widthOf(const std::string& kennzahl) const;

  const Document& document_;
  float width_;
};

}  // namespace zolt::host::pdf
