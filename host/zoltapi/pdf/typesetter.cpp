/*
 * Turns the sections of forms into parts made of rows, whose pieces lie relative to the top of
 * their row. `set` first walks the whole tree to measure a grid for each `raster`, since later
 * lookups in `grids_` need it to be there. Then `setSections` takes the sections in runs that
 * share their places and sets each run as a table, as a comparison, or one by one through
 * `setSection`, which calls it again for the inner sections. Arrangements are cached by shape and
 * left edge. Rows too high for a page are divided last.
 */
#include "host/zoltapi/pdf/typesetter.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "host/zoltapi/pdf/vorlage.h"
#include "util/text.h"

namespace zolt::host::pdf {

namespace {

constexpr float kLabelLeading = 8.5F;
constexpr float kLeading = 11.5F;
constexpr float kBelowBase = 2.5F;  // of it
// Rows stand so far apart that programs which copy text read each as one.
constexpr float kRowGap = 3;
constexpr float kSpaceAbove = 5;  // a table without a heading
constexpr float kIndent = 12;
constexpr float kHeadGrey = 0.6F;  // of the lines of a table
constexpr float kRowGrey = 0.85F;

constexpr float kMinName = 50;         // width for the name of a row beside its values
constexpr float kComparedLabel = 200;  // width, where blocks stand beside each other, and that of each block:
constexpr float kComparedText = 90;

constexpr std::size_t kMaxHeading = 3;  // lines

// `before` and `after` become rows without pieces, which count as mere space at the top of a page.
// A `lineGrey` of 1 means no line. Levels beyond the table use its last entry.
struct HeadingStil {
  Stil stil;
  float before;
  float after;
  float lineGrey;
};
constexpr HeadingStil kHeadings[] = {
    {{Schrift::kFett, 12}, 14, 5, 0.6F},
    {{Schrift::kFett, 10.5F}, 8, 1, 1},
    {{Schrift::kFett, 9.5F}, 5, 0, 1},
    {{Schrift::kFett, 9.5F}, 4, 0, 1},
};

const HeadingStil& headingStil(std::size_t level) {
  return kHeadings[std::min(level, std::size(kHeadings) - 1)];
}

// The two outermost levels are told apart by their headings alone.
float indentOf(std::size_t level) { return level < 2 ? 0 : kIndent * static_cast<float>(level - 1); }

// Puts a row below another, as one.
void append(Row& row, Row below) {
  // Base lines count from the top of the joined row, so those from below move down by the height
  // so far. The line under `below` is not taken over: underline only after the last append.
  for (Piece& piece : below.pieces) {
    piece.below += row.height;
    row.pieces.push_back(std::move(piece));
  }
  row.height += below.height;
}

Row underline(Row row, float left, float right, float grey) {
  row.lineGrey = grey;
  row.lineLeft = left;
  row.lineWidth = right - left;
  return row;
}

// How many of the first sections have their places in common: occurrences of a block, single blocks of its
// shape, and sums of its fields.
std::size_t countTogether(std::span<const Section> sections) {
  const Block& block = *sections.front().block;
  // The first section belongs in any case, so the count is at least 1 and loops that skip a run
  // come to an end. Another block with a `kontext` ends the run even if its shape is the same, and
  // a sum belongs only if it adds up a field of the first block.
  const auto belongs = [&](const Section& section) {
    if (section.block == &block) return true;
    if (!section.block->kontext.empty()) return false;
    if (!section.block->isSum()) return section.block->raster == block.raster;
    return std::ranges::find(block.felder, section.block->felder.front().summiert, &Feld::name) !=
           block.felder.end();
  };
  return static_cast<std::size_t>(
      std::distance(sections.begin(), std::ranges::find_if_not(sections, belongs)));
}

bool isSumOf(const Section& section, const Block& block) {
  return section.block->isSum() && section.block != &block;
}

}  // namespace

// A place in a row: the lines of a label, and those of the text below it.
struct Typesetter::Cell {
  float left;
  float width;
  std::vector<std::string> label = {};
  std::vector<std::string> text = {};
  std::string kennzahl = {};
  bool toTheRight = false;
  Stil stil = kTextStil;  // of the text
};

// Labels end where the texts begin, so that each stands close to its own.
Row Typesetter::setCells(std::span<const Cell> cells) const {
  std::size_t labels = 0;
  std::size_t texts = 0;
  for (const Cell& cell : cells) {
    labels = std::max(labels, cell.label.size());
    texts = std::max(texts, cell.text.size());
  }
  // With labels of two lines and one, and texts of one line, `top` is 17 and the row 17 + 11.5 + 3
  // = 31.5 high. The single label line starts its count at 8.5 and stands at 15.5, level with the
  // second line of the other label; both texts stand at 26.
  const float top = kLabelLeading * static_cast<float>(labels);
  Row row{.height = top + kLeading * static_cast<float>(texts) + kRowGap};
  for (const Cell& cell : cells) {
    const auto add = [&](const Stil& stil, const std::string& line, float left, float below) {
      const float x = cell.toTheRight ? cell.left + (cell.width - document_.measure(stil, line)) : left;
      row.pieces.push_back({x, below, stil, line});
    };
    float below = top - kLabelLeading * static_cast<float>(cell.label.size());
    for (const std::string& line : cell.label)
      add(kLabelStil, line, cell.left, (below += kLabelLeading) - 1.5F);
    if (!cell.kennzahl.empty())
      row.pieces.push_back({cell.left, top + kLeading - kBelowBase, kNummerStil, cell.kennzahl});
    const float left = cell.left + measureKennzahl(document_, cell.kennzahl);
    below = top;
    for (const std::string& line : cell.text) add(cell.stil, line, left, (below += kLeading) - kBelowBase);
  }
  return row;
}

std::vector<Row> Typesetter::setHeading(const std::string& text, std::size_t level) const {
  if (text.empty()) return {};
  const HeadingStil& heading = headingStil(level);
  const float width = width_ - indentOf(level);
  std::vector<std::string> lines = document_.wrap(heading.stil, width, text);
  // A heading may quote a value, which its entry shows in full.
  if (lines.size() > kMaxHeading) {
    // The last line that stays is wrapped again in a width without the ellipsis, and only its
    // first piece is kept, so the ellipsis never runs over the edge.
    const std::string more = toFontText(" …");
    lines.resize(kMaxHeading);
    lines.back() =
        document_.wrap(heading.stil, width - document_.measure(heading.stil, more), lines.back()).front() +
        more;
  }
  std::vector<Row> rows = {{.height = heading.before}};
  for (std::string& line : lines) {
    const float height = heading.stil.groesse * 1.25F;
    rows.push_back({.height = height,
                    .pieces = {{indentOf(level), heading.stil.groesse, heading.stil, std::move(line)}}});
  }
  if (heading.lineGrey < 1) {
    rows.back().height += 2;
    rows.back().lineGrey = heading.lineGrey;
    rows.back().lineWidth = width_;
  }
  rows.push_back({.height = heading.after});
  return rows;
}

// --- Texts side by side

std::vector<Part> Typesetter::setEntries(std::span<const Entry> entries, const Places& places,
                                         float left) const {
  std::vector<Part> parts;
  std::vector<Cell> cells;
  const Column* last = nullptr;
  // Does nothing without cells, so it may be called at any time. A long entry with a title stays a
  // part of its own: rows that follow it open a new part without one, or they would be continued
  // under its title.
  const auto endRow = [&] {
    if (cells.empty()) return;
    if (parts.empty() || !parts.back().title.empty()) parts.emplace_back();
    parts.back().rows.push_back(setCells(cells));
    cells.clear();
  };
  for (const Entry& entry : entries) {
    const Column& column = places.find(*entry.feld);
    if (column.isLong) {
      endRow();
      parts.push_back(setLongEntry(entry, left));
      continue;
    }
    float place = left + column.left;
    if (!cells.empty()) {
      // A column seen twice in succession does not return to its own place but goes on to the
      // right of the last cell, or to the left edge of a new row. Another column keeps its place
      // and needs a new row only if the last cell reaches into it, with 1 point of tolerance.
      const float free = cells.back().left + cells.back().width + kColumnGap;
      const bool isNext = last == &column;  // of several addresses, which stand side by side
      const bool fits = isNext ? free + column.width <= width_ : place >= free - 1;
      if (!fits) endRow();
      if (isNext) place = fits ? free : left;
    }
    last = &column;
    cells.push_back({.left = place,
                     .width = column.width,
                     .label = document_.wrap(kLabelStil, column.width, entry.labelWithZeile()),
                     .text = document_.wrap(kTextStil, width_, entry.textWithEinheit()),
                     .kennzahl = entry.kennzahl,
                     .toTheRight = !entry.einheit.empty()});
  }
  endRow();
  return parts;
}

// Can take several pages: every line is a row. Neither its first nor its last line stands alone.
Part Typesetter::setLongEntry(const Entry& entry, float left) const {
  Part part{.title = entry.label};
  const auto add = [&](const Stil& stil, float leading, float x, std::string line) {
    part.rows.push_back({.height = leading});
    // An empty line stays a row without pieces, so it keeps its height within a page but is
    // dropped at the top of one.
    if (!line.empty()) part.rows.back().pieces = {{x, leading - 2, stil, std::move(line)}};
  };
  for (std::string& line : document_.wrap(kLabelStil, width_ - left, entry.labelWithZeile()))
    add(kLabelStil, kLabelLeading, left, std::move(line));
  const std::size_t first = part.rows.size();
  // Where there may be several values, only their first lines begin at the margin.
  const bool isList = entry.feld->labelMehrerer != entry.feld->label;
  // The indent is taken from the width of all lines, the first included, so that those moved to
  // the right still end within the page.
  const float indent = isList ? kIndent : 0;
  for (const std::string& value : util::splitAtAny(entry.textWithEinheit(), isList ? "\n" : "")) {
    float x = left;
    for (std::string& line : document_.wrap(kTextStil, width_ - left - indent, value)) {
      add(kTextStil, kLeading, x, std::move(line));
      x = left + indent;
    }
  }
  const std::size_t count = part.rows.size();
  // The label lines keep together with the first two lines of text, and the last two with each
  // other. With one label line and five of text, rows 0, 1 and 4 keep their next, so a page can
  // end only after the second or third line of text.
  for (std::size_t i = 0; i + 1 < count; ++i) part.rows[i].keepsNext = i <= first || i + 2 == count;
  part.rows.push_back({.height = kRowGap});
  return part;
}

// --- Tables

Part Typesetter::setTable(std::span<const Section> occurrences, const Places& places, std::size_t level,
                          TableHeading with) const {
  const float left = indentOf(level);
  const Block& block = *occurrences.front().block;
  // Blocks of one shape share their columns, but each table shows only its own.
  std::map<const Column*, std::string> labels;
  float right = left;
  for (const Section& section : occurrences) {
    for (const Entry& entry : section.entries) {
      const Column& column = places.find(*entry.feld);
      // Sums widen the table, too, but give it no label: they are skipped only after this.
      right = std::max(right, left + column.left + column.width);
      if (isSumOf(section, block)) continue;
      std::string& label = labels[&column];
      if (label.empty()) label = entry.tableLabel(places.zeile.empty());
    }
  }
  Lines head;
  for (const auto& [column, label] : labels)
    head[column->line].push_back({.left = left + column->left,
                                  .width = column->width,
                                  .label = document_.wrap(kLabelStil, column->width, label),
                                  .toTheRight = column->isNumber});

  Part part{.heading = {{.height = kSpaceAbove}}};
  Row columns;
  if (!places.zeile.empty())
    columns = setCells({{{.left = left, .width = width_, .label = {"Zeile " + places.zeile}}}});
  for (const auto& [line, cells] : head) append(columns, setCells(cells));
  // The columns are repeated on each page where the table goes on, and they mark the part as a
  // table for `findLastTable`. `setTotal` reads the right edge from their line.
  part.columns = underline(std::move(columns), left, right, kHeadGrey);
  const std::string heading = toFontText(*block.tabelle);
  const auto saysIt = [&](const auto& label) { return util::contains(label.second, heading); };
  const bool isNeeded = with == TableHeading::kAlways ||
                        (with == TableHeading::kUnlessColumnsSayIt && std::ranges::none_of(labels, saysIt));
  // Without a heading the title stays empty as well, so the table is not named where it continues,
  // and `endsBelowHeading` does not count it.
  if (isNeeded && !block.kontext.empty() && !heading.empty()) {
    part.title = heading;
    part.heading = setHeading(heading, level);
  }
  for (const Section& section : occurrences) {
    Row row =
        isSumOf(section, block) ? setSum(section, places, left) : setOccurrence(section, places, left, head);
    part.rows.push_back(underline(std::move(row), left, right, kRowGrey));
  }
  return part;
}

// With all lines of the table's head, so that no value seems to belong to another column.
Row Typesetter::setOccurrence(const Section& section, const Places& places, float left,
                              const Lines& head) const {
  Lines lines;
  for (const Entry& entry : section.entries) {
    const Column& column = places.find(*entry.feld);
    const float width = column.width - measureKennzahl(document_, entry.kennzahl);
    lines[column.line].push_back({.left = left + column.left,
                                  .width = column.width,
                                  .text = document_.wrap(places.text, width, entry.text),
                                  .kennzahl = entry.kennzahl,
                                  .toTheRight = column.isNumber,
                                  .stil = places.text});
  }
  Row row;
  if (section.block->kontext.empty()) {
    std::vector<Cell>& first = lines[head.begin()->first];
    const float room = (first.empty() ? width_ : first.front().left - kColumnGap) - left;
    // A name may wrap, but not into less than 50 unless it is narrower itself. Room of 40 holds a
    // name 35 wide, since min(50, 35) is 35, but not one 120 wide, which then gets a row of its
    // own above the values.
    const bool isBeside = room >= std::min(kMinName, document_.measure(places.text, section.heading));
    Cell name{.left = left, .width = isBeside ? room : width_ - left, .stil = places.text};
    name.text = document_.wrap(places.text, name.width, section.heading);
    if (isBeside) {
      first.insert(first.begin(), std::move(name));
    } else {
      row = setCells({{std::move(name)}});
    }
  }
  // Goes by the lines of the head, not by those found: a line without values takes 14.5 of empty
  // height, so that the later ones stay in step with the head.
  for (const auto& [line, labels] : head) {
    const auto found = lines.find(line);
    append(row, found == lines.end() || found->second.empty() ? Row{.height = kLeading + kRowGap}
                                                              : setCells(found->second));
  }
  // The number ends 6 left of the table and may reach into the page margin with a negative x. It
  // goes in after all appends, level with the first line of text at 9. As the row then has a
  // piece, even an occurrence without values is not taken for space.
  const float margin = left - 6 - document_.measure(kNummerStil, section.nummer);
  row.pieces.insert(row.pieces.begin(), {margin, kLeading - kBelowBase, kNummerStil, section.nummer});
  return row;
}

// Below the column that it adds up, with its name beside it, or above it where that has no room.
Row Typesetter::setSum(const Section& section, const Places& places, float left) const {
  const Entry& entry = section.entries.front();
  const Column& column = places.find(*entry.feld);
  Cell sum{.left = left + column.left,
           .width = column.width,
           .text = document_.wrap(places.text, column.width, entry.text),
           .kennzahl = entry.kennzahl,
           .toTheRight = column.isNumber,
           .stil = places.text};
  const std::string name = section.nameOfSum();
  const float before = column.left - kColumnGap;
  // Half the width of the name is enough, as it may wrap: a name 150 wide needs 75 beside the
  // column.
  if (before >= document_.measure(places.text, name) / 2 && before > 0)
    return setCells({{{.left = left,
                       .width = before,
                       .text = document_.wrap(places.text, before, name),
                       .stil = places.text},
                      std::move(sum)}});
  // The cell now runs from the left edge of the table to the old right end: a column at 100 that
  // is 60 wide gives a cell of 160. A number set to the right stays below its column.
  sum.width += column.left;
  sum.left = left;
  sum.label = document_.wrap(kLabelStil, sum.width, name);
  return setCells({{std::move(sum)}});
}

// An amount below tables, such as the difference of their sums: its end stands below theirs.
Part Typesetter::setTotal(const Section& section, const Row& columns, std::size_t level) const {
  const float left = indentOf(level);
  const float right = columns.lineLeft + columns.lineWidth;
  const Entry& entry = section.entries.front();
  // The amount takes its own width and 1 more, but at most half of the table; the name gets the
  // rest less the gap. In a table 400 wide, an amount of 59 begins at 340. Its unit stands behind
  // the name instead.
  const float width = std::min(document_.measure(kTextStil, entry.text) + 1, (right - left) / 2);
  const float room = right - left - width - kColumnGap;
  Row row =
      setCells({{{.left = left,
                  .width = room,
                  .text = document_.wrap(kTextStil, room, section.nameOfSum() + " in " + entry.einheit)},
                 {.left = right - width,
                  .width = width,
                  .text = document_.wrap(kTextStil, width, entry.text),
                  .kennzahl = entry.kennzahl,
                  .toTheRight = true}}});
  return {.heading = {{.height = kSpaceAbove}}, .rows = {underline(std::move(row), left, right, kRowGrey)}};
}

// Blocks that stand once, but are too wide for lines: each is a column, and their fields are the lines.
std::optional<Part> Typesetter::setComparison(std::span<const Section> blocks, std::size_t level) const {
  const auto isColumn = [](const Section& section) {
    return section.block->kontext.empty() && section.block->canBeLine() && !section.block->isSum();
  };
  const float left = indentOf(level);
  const float right =
      left + kComparedLabel + (kComparedText + kColumnGap) * static_cast<float>(blocks.size());
  // Null tells the caller to set the sections one by one. `right` is also where the last cell of
  // `cellOf` ends, since each block adds its width and one gap.
  if (blocks.size() < 2 || right > width_ || !std::ranges::all_of(blocks, isColumn)) return std::nullopt;

  const auto cellOf = [&](std::size_t number) {
    return Cell{.left = left + kComparedLabel + kColumnGap +
                        (kComparedText + kColumnGap) * static_cast<float>(number),
                .width = kComparedText,
                .toTheRight = true};
  };
  const Places fields = grids_.at(blocks.front().block->raster).listFields();
  std::vector<Cell> head;
  std::map<const Column*, std::vector<Cell>> lines;
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    head.push_back(cellOf(i));
    head.back().label = document_.wrap(kLabelStil, kComparedText, blocks[i].heading);
    for (const Entry& entry : blocks[i].entries) {
      // Fields of different blocks meet in one line when `fields` finds the same column for them.
      // The first of them gives the label; a block without the field leaves its place empty.
      std::vector<Cell>& line = lines[&fields.find(*entry.feld)];
      if (line.empty())
        line.push_back({.left = left,
                        .width = kComparedLabel,
                        .text = document_.wrap(kTextStil, kComparedLabel, entry.labelWithZeile())});
      line.push_back(cellOf(i));
      line.back().text = document_.wrap(kTextStil, kComparedText, entry.textWithEinheit());
      line.back().kennzahl = entry.kennzahl;
    }
  }
  Part part{.heading = {{.height = kSpaceAbove}},
            .columns = underline(setCells(head), left, right, kHeadGrey)};
  for (const auto& [column, line] : lines)
    part.rows.push_back(underline(setCells(line), left, right, kRowGrey));
  return part;
}

// --- All together

void Typesetter::measure(std::span<const Section> sections) {
  while (!sections.empty()) {
    const std::size_t count = countTogether(sections);
    const Block& block = *sections.front().block;
    // One grid serves all runs of a shape, wherever they stand in the tree. The reference is used
    // again after the inner call, which may add grids, so `grids_` must be a container whose
    // elements stay where they are.
    Grid& grid = grids_.try_emplace(block.raster, document_).first->second;
    for (const Section& section : sections.first(count)) {
      if (isSumOf(section, block)) {
        grid.addSum(section);
      } else if (section.block->isLoneField()) {
        // Below the outermost level `setSection` drops this heading, too, so the entry is measured
        // as it will be set.
        Section entry = section;
        entry.dropHeading();
        grid.add(entry);
      } else {
        grid.add(section);
      }
      measure(section.sections);
    }
    sections = sections.subspan(count);
  }
}

// Null is an answer as well and is kept: whether the key is new decides about arranging, not
// whether there is a value. Needs the grid from `measure`.
const std::optional<Places>& Typesetter::findTable(const Block& block, float left) {
  const auto [found, isNew] = tables_.try_emplace({block.raster, left});
  if (isNew) found->second = grids_.at(block.raster).arrangeTable(width_ - left);
  return found->second;
}

const Places& Typesetter::findEntries(const Block& block, float left) {
  const auto [found, isNew] = entries_.try_emplace({block.raster, left});
  if (isNew) found->second = grids_.at(block.raster).arrangeEntries(width_ - left);
  return found->second;
}

namespace {

// The table with which the parts end.
Part* findLastTable(std::vector<Part>& parts) {
  // Follows only the last part at each depth, so a table with anything below it is not found. That
  // holds for a total, too: a second one in succession finds no table and is set as an ordinary
  // section.
  if (parts.empty()) return nullptr;
  Part& last = parts.back();
  return last.columns ? &last : findLastTable(last.parts);
}

bool isTotal(const Section& section) {
  return section.block->isLoneField() && !section.block->isSum() && !section.entries.front().einheit.empty();
}

// Whether a group that the section lacks has all the labels of those that it holds.
bool couldBeOthers(const Section& section) {
  // If so, the reader could not tell from the columns which group is shown, and `setSection` lets
  // the table keep its heading.
  return std::ranges::any_of(section.block->bloecke, [&](const Block& other) {
    const auto has = [&](const Entry& entry) {
      return std::ranges::find(other.felder, entry.feld->label, &Feld::label) != other.felder.end();
    };
    return std::ranges::all_of(section.sections, [&](const Section& held) {
      return held.block != &other && std::ranges::all_of(held.entries, has);
    });
  });
}

bool endsBelowHeading(const std::vector<Part>& parts) {
  return !parts.empty() && (!parts.back().title.empty() || endsBelowHeading(parts.back().parts));
}

// Each line of the texts as a row, and the foot of the old one as a space below them.
void divide(Row row, std::vector<Row>& rows) {
  std::map<float, std::vector<Piece>> lines;  // by their base lines
  // Pieces of one line meet under the same key because label and text positions are sums of
  // multiples of a half, which a float holds exactly. Base lines of 9 and 20.5 give two rows of
  // 11.5, in both of which the text stands at 9.
  for (Piece& piece : row.pieces) lines[piece.below].push_back(std::move(piece));
  float top = 0;
  for (auto& [base, pieces] : lines) {
    const float end = base + kBelowBase;
    for (Piece& piece : pieces) piece.below -= top;
    rows.push_back({.height = end - top, .pieces = std::move(pieces)});
    top = end;
  }
  // What is left keeps the grey line and `keepsNext` of the old row, so both still apply after its
  // last line of text.
  row.pieces.clear();
  row.height -= top;
  rows.push_back(std::move(row));
}

// Every page has room for a row that is half as high.
void divideHighRows(std::vector<Part>& parts) {
  for (Part& part : parts) {
    // The old rows are taken out first, so that `part.rows` can be filled anew. Heading and
    // columns are not divided.
    for (Row& row : std::exchange(part.rows, {})) {
      if (row.height > kPageHeight / 2) {
        divide(std::move(row), part.rows);
      } else {
        part.rows.push_back(std::move(row));
      }
    }
    divideHighRows(part.parts);
  }
}

}  // namespace

std::vector<Part> Typesetter::set(std::span<const Section> forms) {
  measure(forms);
  std::vector<Part> parts = setSections(forms, 0, false);
  divideHighRows(parts);
  return parts;
}

std::vector<Part> Typesetter::setSections(std::span<const Section> sections, std::size_t level, bool isAll) {
  std::vector<Part> parts;
  const std::size_t all = sections.size();
  while (!sections.empty()) {
    const std::size_t count = countTogether(sections);
    const Block& block = *sections.front().block;
    if (const auto& places = findTable(block, indentOf(level))) {
      // Without one, the table would seem to belong to the heading above it.
      TableHeading with = endsBelowHeading(parts) ? TableHeading::kAlways : TableHeading::kUnlessColumnsSayIt;
      // The heading above names the only run there is, so the table needs none of its own.
      if (isAll && count == all) with = TableHeading::kNone;
      parts.push_back(setTable(sections.first(count), *places, level, with));
    } else if (auto comparison = setComparison(sections.first(count), level)) {
      parts.push_back(*std::move(comparison));
    } else {
      for (const Section& section : sections.first(count)) {
        // Points into `parts` and is void after the next push_back, so it is looked up for each
        // section. The new part is complete before it is added, which keeps the columns valid
        // while `setTotal` reads them.
        Part* const table = level > 0 && isTotal(section) ? findLastTable(parts) : nullptr;
        if (table) table->rows.back().keepsNext = true;
        parts.push_back(table ? setTotal(section, *table->columns, level)
                              : setSection(section, block, level));
      }
    }
    sections = sections.subspan(count);
  }
  return parts;
}

// `block`: the one whose places the entries have.
Part Typesetter::setSection(const Section& section, const Block& block, std::size_t level) {
  if (level > 0 && !section.heading.empty() && section.block->isLoneField()) {
    Section entry = section;
    // Must leave the heading empty, or the call below would never end.
    entry.dropHeading();
    return setSection(entry, block, level);
  }
  Part part{.title = section.heading,
            .occurrence = section.nameOfOccurrence(),
            .heading = setHeading(section.heading, level)};
  part.heading.push_back({.height = section.platzDavor});
  const std::size_t below = section.heading.empty() ? level : level + 1;
  // Entries without a heading among headed sections begin where the headings of their neighbours'
  // parent level do: at level 3 they stand at 12 instead of 24. Sums keep the full indent.
  const bool isAmongOthers = section.heading.empty() && level > 0 && !isSumOf(section, block);
  const float left = indentOf(isAmongOthers ? level - 1 : level);
  part.parts = setEntries(section.entries, findEntries(block, left), left);
  // Only a section that shows a heading and no entries of its own can speak for the table below
  // it.
  const bool isAll = section.entries.empty() && !section.heading.empty() && !couldBeOthers(section);
  for (Part& inner : setSections(section.sections, below, isAll)) part.parts.push_back(std::move(inner));
  return part;
}

}  // namespace zolt::host::pdf
