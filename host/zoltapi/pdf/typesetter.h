// Turns what a form says into rows: texts that have their place side by side, but no page yet.
//
// Each text stands below its label. Short ones share a row, a long one has the whole width. The occurrences
// of a block are the rows of a table where that can be read.
#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/pdf/content.h"
#include "host/zoltapi/pdf/document.h"
#include "host/zoltapi/pdf/grid.h"

namespace zolt::host::pdf {

struct Piece {
  float x;      // from the left margin; negative within it
  float below;  // the top of the row, down to the base line
  Stil stil;
  std::string text;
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
  std::string title = {};           // by which the next page goes on,
  std::string occurrence = {};      // and what of it that page can't do without
  std::vector<Row> heading = {};    // its first rows, then the heads of a table's columns,
  std::optional<Row> columns = {};  // which each page repeats,
  std::vector<Row> rows = {};       // the other rows,
  std::vector<Part> parts = {};     // and what the part consists of
};

class Typesetter {
 public:
  Typesetter(const Document& document, float width) : document_(document), width_(width) {}

  // To be called once, with all forms.
  std::vector<Part> set(std::span<const Section> forms);

 private:
  struct Cell;
  using Lines = std::map<std::size_t, std::vector<Cell>>;  // of a table's row, by their number
  enum class TableHeading { kNone, kUnlessColumnsSayIt, kAlways };

  void measure(std::span<const Section> sections);
  const std::optional<Places>& findTable(const Block& block, float left);
  const Places& findEntries(const Block& block, float left);

  // `level`: 0 for the outermost. `isAll`: nothing else stands below the heading around them, nor could with
  // the same labels.
  std::vector<Part> setSections(std::span<const Section> sections, std::size_t level, bool isAll);
  Part setSection(const Section& section, const Block& block, std::size_t level);
  Part setTable(std::span<const Section> occurrences, const Places& places, std::size_t level,
                TableHeading with) const;
  Row setOccurrence(const Section& section, const Places& places, float left, const Lines& head) const;
  std::optional<Part> setComparison(std::span<const Section> blocks, std::size_t level) const;
  Row setSum(const Section& section, const Places& places, float left) const;
  Part setTotal(const Section& section, const Row& columns, std::size_t level) const;
  std::vector<Part> setEntries(std::span<const Entry> entries, const Places& places, float left) const;
  Part setLongEntry(const Entry& entry, float left) const;
  std::vector<Row> setHeading(const std::string& text, std::size_t level) const;
  Row setCells(std::span<const Cell> cells) const;

  const Document& document_;
  float width_;
  // By the number of the blocks' shape; the places also by where the left margin is.
  std::map<std::size_t, Grid> grids_;
  std::map<std::pair<std::size_t, float>, std::optional<Places>> tables_;
  std::map<std::pair<std::size_t, float>, Places> entries_;
};

}  // namespace zolt::host::pdf
