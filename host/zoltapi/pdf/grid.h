// Finds the places of a group's fields on paper, once for all its occurrences: readers meet each value where
// it stood before, and amounts stand below those that they are added to.
#pragma once

#include <cstddef>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "host/zoltapi/pdf/content.h"
#include "host/zoltapi/pdf/document.h"
#include "host/zoltapi/pdf/vorlage.h"

namespace zolt::host::pdf {

inline constexpr Stil kLabelStil{Schrift::kNormal, 7.5F};
inline constexpr Stil kTextStil{Schrift::kNormal, 9.5F};
inline constexpr Stil kNummerStil{Schrift::kNormal, 6.5F};
inline constexpr float kColumnGap = 10;

// What a Kennzahl takes of the width of its text.
float measureKennzahl(const Document& document, const std::string& kennzahl);

// A place in each occurrence.
struct Column {
  std::vector<const Feld*> felder = {};  // of all blocks that share the grid, and all lines of an address
  bool isNumber = false;
  std::size_t line = 0;  // of a table's row
  float left = 0;
  float width = 0;
  bool isLong = false;  // nothing stands beside it, and it may go on on the next page

  bool holds(const Feld& feld) const;
};

struct Places {
  std::vector<Column> columns = {};  // in the order of the form
  // In a table, blocks that stand once have their headings before the columns. 0: in the first one.
  float headings = 0;
  std::string zeile = {};  // of the paper form, where all columns of a table have the same
  Stil text = kTextStil;   // of a table

  const Column& find(const Feld& feld) const;
};

class Grid {
 public:
  explicit Grid(const Document& document) : document_(document) {}

  void add(const Section& occurrence);
  void addSum(const Section& sum);  // that stands below the column that it adds up

  // For the rows of a table, with up to three lines each, whose labels stand at its head. Rows of amounts get
  // smaller before they take a second line. None when the texts are too long, or the template wants no table.
  std::optional<Places> arrangeTable(float width) const;
  // For texts that stand below their labels.
  Places arrangeEntries(float width) const;
  Places listFields() const;  // without places

 private:
  struct Measured : Column {
    std::vector<Entry> labels = {};  // without texts; the longest of each block
    std::string longest = {};        // of the texts
    std::size_t lines = 0;           // of the text that has most
    float word = 0;                  // width of the widest word, or number
    float text = 0;                  // of the widest line
    double squares = 0;              // of the widths of all texts
    std::size_t count = 0;           // of the texts

    // In a table:
    float least = 0;
    float withHead = 0;  // and a label of few lines
    float usual = 0;     // for most texts
    float wanted = 0;
    float withLabel = 0;  // in one line

    void merge(const Measured& other);
    void scaleTexts(float by);
  };
  using Columns = std::span<Measured>;
  struct Lines {
    float height;
    std::vector<Columns> lines;
  };

  std::optional<Places> arrangeRows(float width, const Stil& text) const;
  Measured& measure(const Entry& entry);
  void measureText(Measured& column, const std::string& text, float besides) const;
  void measureLabels(Columns columns, bool withZeile) const;
  std::vector<Measured> sortColumns() const;
  Measured gather(std::span<const Feld> felder) const;
  float placeHeadings(Columns columns, float width) const;
  bool isReadable(const Measured& column, const Places& places) const;
  static Lines breakIntoLines(Columns columns, float width, std::size_t most);
  static void chooseWidths(Columns columns, float width, bool isOnlyLine);
  static void alignWith(Columns pattern, Columns columns, float width);
  std::vector<Measured> shareColumns(std::vector<Measured> columns) const;
  std::size_t countUnits(const Measured& column, float unit, std::size_t labelLines) const;
  float widest(const Stil& stil, std::string_view text, std::string_view separators) const;

  const Document& document_;
  std::vector<const Block*> blocks_;
  std::vector<Measured> columns_;                    // as they came
  std::set<std::vector<const Feld*>> combinations_;  // that occurrences hold
  Measured headings_;                                // of blocks that stand once
  Measured sums_;                                    // their names
  std::size_t count_ = 0;                            // of occurrences
};

}  // namespace zolt::host::pdf
