#include "host/zoltapi/pdf/typesetter.h"

#include <algorithm>
#include <iterator>
#include <numeric>
#include <utility>

#include "host/zoltapi/pdf/vorlage.h"
#include "util/text.h"

namespace zolt::host::pdf {

namespace {

using Lines = std::vector<std::string>;

constexpr Stil kLabel{Schrift::kNormal, 7.5F, 0.35F};
constexpr Stil kText{Schrift::kNormal, 9.5F};
constexpr Stil kNummer{Schrift::kNormal, 6.5F, 0.35F};
constexpr float kLabelLeading = 8.5F;
constexpr float kLeading = 11.5F;
constexpr float kRowGap = 2.5F;
constexpr float kColumnGap = 10;
constexpr float kMaxSpace = 50;   // that a column has for nothing
constexpr float kSpaceAbove = 5;  // a table without a heading
constexpr float kIndent = 12;

constexpr std::size_t kUnits = 12;      // a text is as wide as one or several twelfths of the page
constexpr std::size_t kMaxHeading = 3;  // lines, as the next two
constexpr std::size_t kMaxText = 5;     // where other texts stand beside it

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
    {{Schrift::kFett, 9.5F, 0.35F}, 4, 0, 1},
};

const HeadingStil& headingStil(std::size_t level) {
  return kHeadings[std::min(level, std::size(kHeadings) - 1)];
}

// The two outermost levels are told apart by their headings alone.
float indentOf(std::size_t level) { return level < 2 ? 0 : kIndent * static_cast<float>(level - 1); }

std::string labelOf(const Entry& entry) {
  return entry.zeile.empty() ? entry.label : "Zeile " + entry.zeile + " " + entry.label;
}

std::string textOf(const Entry& entry) {
  return entry.einheit.empty() ? entry.text : entry.text + " " + entry.einheit;
}

// Of a text for the fonts, whose characters are bytes.
Lines split(std::string_view text, std::string_view separators) {
  Lines pieces;
  for (std::size_t end; (end = text.find_first_of(separators)) != text.npos; text.remove_prefix(end + 1))
    pieces.emplace_back(text.substr(0, end));
  pieces.emplace_back(text);
  return pieces;
}

float sum(const std::vector<float>& widths) { return std::accumulate(widths.begin(), widths.end(), 0.0F); }

void addHeight(Part& part) {
  for (const auto* const rows : {&part.heading, &part.rows})
    for (const Row& row : *rows) part.height += row.height;
  if (part.columns) part.height += part.columns->height;
  for (const Part& inner : part.parts) part.height += inner.height;
}

}  // namespace

// A place in a row: the lines of a label, and those of the text below it.
struct Typesetter::Cell {
  float left;
  float width;
  Lines label = {};
  Lines text = {};
  std::string kennzahl = {};
  bool toTheRight = false;
};

struct Typesetter::Column {
  std::string name = {};   // of the field
  std::string label = {};  // for the fonts, as the texts
  std::vector<std::string> texts = {};
  std::vector<std::string> kennzahlen = {};
  bool isNumber = false;
  float width = 0;
};

float Typesetter::measure(const Stil& stil, const Lines& lines) const {
  float width = 0;
  for (const std::string& line : lines) width = std::max(width, document_.measure(stil, line));
  return width;
}

float Typesetter::widthOf(const std::string& kennzahl) const {
  return kennzahl.empty() ? 0 : document_.measure(kNummer, kennzahl) + 4;
}

// Labels end where the texts begin, so that each stands close to its own.
Row Typesetter::setCells(std::span<const Cell> cells) const {
  std::size_t labels = 0;
  std::size_t texts = 0;
  for (const Cell& cell : cells) {
    labels = std::max(labels, cell.label.size());
    texts = std::max(texts, cell.text.size());
  }
  const float top = kLabelLeading * static_cast<float>(labels);
  Row row{.height = top + kLeading * static_cast<float>(texts) + kRowGap};
  for (const Cell& cell : cells) {
    const auto add = [&](const Stil& stil, const std::string& line, float below) {
      float x = cell.left;
      if (cell.toTheRight) {
        x += cell.width - document_.measure(stil, line);
      } else if (&stil == &kText) {
        x += widthOf(cell.kennzahl);
      }
      row.pieces.push_back({x, below, stil, line});
    };
    float below = top - kLabelLeading * static_cast<float>(cell.label.size());
    for (const std::string& line : cell.label) add(kLabel, line, (below += kLabelLeading) - 1.5F);
    if (!cell.kennzahl.empty())
      row.pieces.push_back({cell.left, top + kLeading - 2.5F, kNummer, cell.kennzahl});
    below = top;
    for (const std::string& line : cell.text) add(kText, line, (below += kLeading) - 2.5F);
  }
  return row;
}

std::vector<Row> Typesetter::setHeading(const std::string& text, std::size_t level) const {
  if (text.empty()) return {};
  const HeadingStil& heading = headingStil(level);
  Lines lines = document_.wrap(heading.stil, width_ - indentOf(level), toFontText(text));
  // A heading may quote a value, which its entry shows in full.
  if (lines.size() > kMaxHeading) {
    lines.resize(kMaxHeading);
    lines.back() += toFontText(" …");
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

std::vector<Part> Typesetter::setEntries(std::span<const Entry> entries, float left) const {
  const float unit = (width_ - left + kColumnGap) / kUnits;
  std::vector<Part> parts;
  std::vector<Cell> cells;
  std::size_t used = 0;
  const auto endRow = [&] {
    if (cells.empty()) return;
    if (parts.empty() || !parts.back().title.empty()) parts.emplace_back();
    parts.back().rows.push_back(setCells(cells));
    cells.clear();
    used = 0;
  };
  for (const Entry& entry : entries) {
    const std::string label = toFontText(labelOf(entry));
    const Lines text = split(toFontText(textOf(entry)), "\n");
    const float needed =
        std::max(measure(kText, text) + widthOf(entry.kennzahl), measure(kLabel, split(label, " ")));
    const auto countUnits = [&](std::size_t labelLines) {
      std::size_t units = 1;
      for (float width = unit - kColumnGap; units <= kUnits; ++units, width += unit)
        if (needed <= width && document_.wrap(kLabel, width, label).size() <= labelLines) break;
      return units;
    };
    // A label takes a second line where that is what lets the text stand beside the others.
    std::size_t units = countUnits(1);
    if (used + units > kUnits || units > kUnits / 3) units = countUnits(2);
    if (units > kUnits || text.size() > kMaxText) {
      endRow();
      parts.push_back(setLongEntry(entry, left));
      continue;
    }
    if (used + units > kUnits) endRow();
    const float width = unit * static_cast<float>(units) - kColumnGap;
    cells.push_back({.left = left + unit * static_cast<float>(used),
                     .width = width,
                     .label = document_.wrap(kLabel, width, label),
                     .text = text,
                     .kennzahl = entry.kennzahl,
                     .toTheRight = !entry.einheit.empty()});
    used += units;
  }
  endRow();
  for (Part& part : parts) addHeight(part);
  return parts;
}

// Can take several pages: every line is a row. Neither its first nor its last line stands alone.
Part Typesetter::setLongEntry(const Entry& entry, float left) const {
  Part part{.title = entry.label};
  const auto add = [&](const Stil& stil, float leading, std::string line) {
    part.rows.push_back({.height = leading, .pieces = {{left, leading - 2, stil, std::move(line)}}});
  };
  for (std::string& line : document_.wrap(kLabel, width_ - left, toFontText(labelOf(entry))))
    add(kLabel, kLabelLeading, std::move(line));
  const std::size_t first = part.rows.size();
  for (std::string& line : document_.wrap(kText, width_ - left, toFontText(textOf(entry))))
    add(kText, kLeading, std::move(line));
  const std::size_t count = part.rows.size();
  for (std::size_t i = 0; i + 1 < count; ++i) part.rows[i].keepsNext = i <= first || i + 2 == count;
  part.rows.push_back({.height = kRowGap});
  return part;
}

// --- Tables

namespace {

bool fieldsHave(const Block& block, const Entry& entry) {
  return std::ranges::find(block.felder, entry.label, &Feld::label) != block.felder.end();
}

// Whether the entries can stand below the labels of the block's fields.
bool isLine(const Section& section, const Block& block) {
  return section.block->tabelle && section.sections.empty() && !section.entries.empty() &&
         std::ranges::all_of(section.entries, [&](const Entry& entry) { return fieldsHave(block, entry); });
}

// The only column of amounts, under which a sum can stand.
const Feld* findAmounts(const Block& block) {
  const auto isAmount = [](const Feld& feld) { return !feld.einheit.empty(); };
  const auto found = std::ranges::find_if(block.felder, isAmount);
  return std::ranges::count_if(block.felder, isAmount) == 1 ? &*found : nullptr;
}

// How many of the first sections are the lines of one table: occurrences of a block, and single blocks whose
// fields have the names of its columns, or that hold nothing but a sum.
std::size_t countLines(std::span<const Section> sections) {
  const Block& block = *sections.front().block;
  const bool isRepeated = !block.kontext.empty();
  const auto belongs = [&](const Section& section) {
    if (section.block != &block && !section.block->kontext.empty()) return false;
    const bool isSum = isRepeated && section.block->isLoneField() && findAmounts(*section.block);
    return isSum ? findAmounts(block) != nullptr : isLine(section, block);
  };
  const auto count =
      static_cast<std::size_t>(std::distance(sections.begin(), std::ranges::find_if_not(sections, belongs)));
  return count == 1 && !isRepeated ? 0 : count;
}

}  // namespace

// Single blocks have no number. Their headings stand in the first column, where that is free, or in one
// before it.
std::vector<Typesetter::Column> Typesetter::gatherColumns(std::span<const Section> lines) {
  const Block& block = *lines.front().block;
  const Feld* const amounts = findAmounts(block);
  std::vector<Column> columns(1);
  for (const Feld& feld : block.felder) columns.push_back({.name = feld.label});
  for (Column& column : columns) {
    column.texts.resize(lines.size());
    column.kennzahlen.resize(lines.size());
  }
  for (std::size_t i = 0; i < lines.size(); ++i) {
    const bool isSum = lines[i].block->isLoneField();
    for (const Entry& entry : lines[i].entries) {
      // The first column has no name.
      Column& column = *std::ranges::find(columns.begin() + 1, columns.end(),
                                          isSum ? amounts->label : entry.label, &Column::name);
      if (column.label.empty())
        column.label = toFontText(labelOf(entry) + (entry.einheit.empty() ? "" : " in " + entry.einheit));
      column.isNumber = entry.isNumber;
      column.texts[i] += (column.texts[i].empty() ? "" : "\n") + toFontText(entry.text);
      column.kennzahlen[i] = entry.kennzahl;
    }
    if (!lines[i].block->kontext.empty()) continue;
    const bool isFree = !block.kontext.empty() && columns[1].texts[i].empty();
    columns[isFree ? 1 : 0].texts[i] = toFontText(lines[i].heading);
  }
  std::erase_if(columns,
                [](const Column& column) { return std::ranges::all_of(column.texts, &std::string::empty); });
  return columns;
}

std::optional<Part> Typesetter::setTable(std::span<const Section> lines, std::size_t level,
                                         TableHeading with) const {
  const float left = indentOf(level);
  std::vector<Column> columns = gatherColumns(lines);
  if (!chooseWidths(columns, width_ - left)) return std::nullopt;

  std::vector<Cell> cells;
  float right = left - kColumnGap;
  for (const Column& column : columns) {
    cells.push_back({.left = right + kColumnGap,
                     .width = column.width,
                     .label = document_.wrap(kLabel, column.width, column.label),
                     .toTheRight = column.isNumber});
    right = cells.back().left + column.width;
  }
  const auto setLine = [&](float grey) {
    Row row = setCells(cells);
    row.lineGrey = grey;
    row.lineLeft = left;
    row.lineWidth = right - left;
    return row;
  };
  Part part{.heading = {{.height = kSpaceAbove}}, .columns = setLine(0.6F)};
  const std::string& heading = *lines.front().block->tabelle;
  const auto saysIt = [&](const Column& column) { return util::contains(column.label, toFontText(heading)); };
  const bool isNeeded = with == TableHeading::kAlways ||
                        (with == TableHeading::kUnlessColumnsSayIt && std::ranges::none_of(columns, saysIt));
  if (isNeeded && !heading.empty()) {
    part.title = heading;
    part.heading = setHeading(heading, level);
  }
  for (Cell& cell : cells) cell.label.clear();
  for (std::size_t i = 0; i < lines.size(); ++i) {
    for (std::size_t k = 0; k < columns.size(); ++k) {
      cells[k].kennzahl = columns[k].kennzahlen[i];
      cells[k].text =
          document_.wrap(kText, columns[k].width - widthOf(cells[k].kennzahl), columns[k].texts[i]);
      if (cells[k].text.size() > kMaxText) return std::nullopt;
    }
    Row& row = part.rows.emplace_back(setLine(0.85F));
    const float margin = left - 6 - document_.measure(kNummer, lines[i].nummer);
    row.pieces.insert(row.pieces.begin(), {margin, kLeading - 2.5F, kNummer, lines[i].nummer});
  }
  addHeight(part);
  return part;
}

// Each column has the width of its texts, or at least that of its widest word. False when the page is too
// narrow for that.
bool Typesetter::chooseWidths(std::vector<Column>& columns, float width) const {
  std::vector<float> least;
  std::vector<float> wanted;
  std::vector<float> withLabel;  // in one line
  for (const Column& column : columns) {
    float words = measure(kLabel, split(column.label, " "));
    const float label = document_.measure(kLabel, column.label);
    float texts = label / 3;
    for (std::size_t i = 0; i < column.texts.size(); ++i) {
      const float kennzahl = widthOf(column.kennzahlen[i]);
      const float whole = measure(kText, split(column.texts[i], "\n")) + kennzahl;
      texts = std::max(texts, whole);
      words =
          std::max(words, column.isNumber ? whole : measure(kText, split(column.texts[i], " \n")) + kennzahl);
    }
    least.push_back(words + 1);
    wanted.push_back(std::max(texts, words) + 1);
    withLabel.push_back(std::max(wanted.back(), label + 1));
  }
  width -= kColumnGap * static_cast<float>(columns.size() - 1);
  if (sum(least) > width) return false;
  if (sum(withLabel) <= width) wanted = withLabel;
  const float free = width - sum(least);
  const float missing = sum(wanted) - sum(least);
  const float share = missing > free ? free / missing : 1;
  const float rest = std::min(kMaxSpace, std::max(0.0F, free - missing) / static_cast<float>(columns.size()));
  for (std::size_t i = 0; i < columns.size(); ++i)
    columns[i].width = least[i] + (wanted[i] - least[i]) * share + rest;
  return true;
}

// --- All together

namespace {

bool endsBelowHeading(const std::vector<Part>& parts) {
  return !parts.empty() && (!parts.back().title.empty() || endsBelowHeading(parts.back().parts));
}

}  // namespace

std::vector<Part> Typesetter::set(std::span<const Section> sections, std::size_t level, bool isAll) const {
  std::vector<Part> parts;
  const std::size_t all = sections.size();
  while (!sections.empty()) {
    const std::size_t lines = countLines(sections);
    std::optional<Part> table;
    // Without one, the table would seem to belong to the heading above it.
    TableHeading with = endsBelowHeading(parts) ? TableHeading::kAlways : TableHeading::kUnlessColumnsSayIt;
    if (isAll && lines == all) with = TableHeading::kNone;
    if (lines > 0) table = setTable(sections.first(lines), level, with);
    const std::size_t count = std::max<std::size_t>(lines, 1);
    if (table) {
      parts.push_back(std::move(*table));
    } else {
      for (const Section& section : sections.first(count)) parts.push_back(setSection(section, level));
    }
    sections = sections.subspan(count);
  }
  return parts;
}

Part Typesetter::setSection(const Section& section, std::size_t level) const {
  if (level > 0 && !section.heading.empty() && section.block->isLoneField()) {
    Section entry = section;
    entry.dropHeading();
    return setSection(entry, level);
  }
  Part part{.title = section.heading, .heading = setHeading(section.heading, level)};
  part.heading.push_back({.height = section.platzDavor});
  const std::size_t below = section.heading.empty() ? level : level + 1;
  part.parts =
      setEntries(section.entries, indentOf(section.heading.empty() && level > 0 ? level - 1 : level));
  for (Part& inner : set(section.sections, below, section.entries.empty() && !section.heading.empty()))
    part.parts.push_back(std::move(inner));
  addHeight(part);
  return part;
}

}  // namespace zolt::host::pdf
