#include "host/zoltapi/pdf/grid.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <limits>
#include <set>
#include <utility>

namespace zolt::host::pdf {

namespace {

constexpr std::size_t kMaxLines = 3;  // of a table's row
constexpr std::size_t kMaxCell = 8;   // lines of a text or label in a table
constexpr std::size_t kMaxLabel = 3;  // lines at the head of a table where there is room
constexpr std::size_t kMaxText = 5;   // lines, where other texts stand beside it
constexpr float kSmallest = 6.5F;     // type of amounts
constexpr float kHeadRoom = 60;       // width that a label may take from texts for that
constexpr float kMaxSpace = 50;       // that a column has for nothing, where each row has one line
constexpr float kMaxShift = 60;       // of a column that moves below one of another line
constexpr float kMinShare = 0.75F;    // of the width that such a column keeps
constexpr std::size_t kUnits = 12;    // an entry is as wide as one or several twelfths of the page

template <class Columns, class Width>
float sum(const Columns& columns, Width width) {
  float total = 0;
  for (const auto& column : columns) total += column.*width;
  return total + kColumnGap * static_cast<float>(columns.size() - 1);
}

// The one that all columns have.
template <class Columns>
std::string findZeile(const Columns& columns) {
  std::set<std::string> zeilen;
  for (const auto& column : columns)
    for (const Entry& label : column.labels) zeilen.insert(label.zeile);
  return columns.size() > 1 && zeilen.size() == 1 ? *zeilen.begin() : "";
}

// Fields that have a place of their own; those of an address share one. Blocks without a heading stand among
// the fields around them.
std::vector<std::span<const Feld>> listPlaces(const Block& block) {
  std::vector<std::span<const Feld>> places;
  const auto isInAddress = [](const Feld& feld) { return !feld.adresszeile.empty(); };
  for (auto feld = block.felder.begin(); feld != block.felder.end();) {
    const auto end = isInAddress(*feld) ? std::find_if_not(feld, block.felder.end(), isInAddress) : feld + 1;
    places.emplace_back(feld, end);
    feld = end;
  }
  for (const Block& inner : block.bloecke) std::ranges::copy(listPlaces(inner), std::back_inserter(places));
  return places;
}

}  // namespace

float measureKennzahl(const Document& document, const std::string& kennzahl) {
  return kennzahl.empty() ? 0 : document.measure(kNummerStil, kennzahl) + 4;
}

bool Column::holds(const Feld& feld) const { return std::ranges::find(felder, &feld) != felder.end(); }

const Column& Places::find(const Feld& feld) const {
  return *std::ranges::find_if(columns, [&](const Column& column) { return column.holds(feld); });
}

void Grid::Measured::merge(const Measured& other) {
  if (felder.empty()) isNumber = other.isNumber;
  std::ranges::copy(other.felder, std::back_inserter(felder));
  std::ranges::copy(other.labels, std::back_inserter(labels));
  if (other.longest.size() > longest.size()) longest = other.longest;
  lines = std::max(lines, other.lines);
  word = std::max(word, other.word);
  text = std::max(text, other.text);
  squares += other.squares;
  count += other.count;
}

void Grid::Measured::scaleTexts(float by) {
  word *= by;
  text *= by;
  squares *= by * by;
}

// --- What stands in the grid

void Grid::add(const Section& occurrence) {
  ++count_;
  if (std::ranges::find(blocks_, occurrence.block) == blocks_.end()) blocks_.push_back(occurrence.block);
  if (occurrence.block->kontext.empty()) measureText(headings_, occurrence.heading, 0);
  std::vector<const Feld*> combination;
  for (const Entry& entry : occurrence.entries) {
    measure(entry);
    combination.push_back(entry.feld);
  }
  combinations_.insert(std::move(combination));
}

void Grid::addSum(const Section& sum) {
  Measured& column = measure(sum.entries.front());
  column.labels.clear();
  measureText(sums_, sum.nameOfSum(), 0);
}

Grid::Measured& Grid::measure(const Entry& entry) {
  auto column = std::ranges::find_if(columns_, [&](const Measured& c) { return c.holds(*entry.feld); });
  if (column == columns_.end()) {
    column = columns_.insert(column, Measured());
    column->felder.push_back(entry.feld);
    column->isNumber = entry.isNumber;
  }
  // Those of addresses are numbered.
  const auto length = [](const Entry& label) { return label.label.size() + label.zeile.size(); };
  if (column->labels.empty() || length(entry) > length(column->labels.front())) {
    column->labels = {entry};
    column->labels.front().text.clear();
  }
  measureText(*column, entry.text, measureKennzahl(document_, entry.kennzahl));
  return *column;
}

void Grid::measureText(Measured& column, const std::string& text, float besides) const {
  const float width = widest(kTextStil, text, "\n") + besides;
  column.text = std::max(column.text, width);
  column.squares += static_cast<double>(width) * width;
  ++column.count;
  if (column.isNumber) {
    column.word = column.text;
  } else if (width > column.word) {
    column.word = std::max(column.word, widest(kTextStil, text, " \n") + besides);
  }
  if (text.size() > column.longest.size()) column.longest = text;
  column.lines = std::max(column.lines, 1 + static_cast<std::size_t>(std::ranges::count(text, '\n')));
}

float Grid::widest(const Stil& stil, std::string_view text, std::string_view separators) const {
  float width = 0;
  std::size_t begin = 0;
  for (std::size_t end = 0; (end = text.find_first_of(separators, end)) != text.npos; ++end) {
    if (text[end] == ' ' && standsTogether(text, end)) continue;
    width = std::max(width, document_.measure(stil, text.substr(begin, end - begin)));
    begin = end + 1;
  }
  return std::max(width, document_.measure(stil, text.substr(begin)));
}

// In the order of the form. Blocks of one shape are merged into the one that has most fields; what it lacks
// stands behind the field that comes before it in its own block.
std::vector<Grid::Measured> Grid::sortColumns() const {
  std::vector<const Block*> blocks = blocks_;
  std::ranges::stable_sort(blocks, std::greater(), [](const Block* block) { return block->felder.size(); });
  std::vector<Measured> sorted;
  for (const Block* const block : blocks) {
    const bool isFirst = block == blocks.front();
    auto next = sorted.begin();
    for (const std::span<const Feld> felder : listPlaces(*block)) {
      Measured column = gather(felder);
      if (column.felder.empty()) continue;
      const auto same = isFirst ? sorted.end() : std::ranges::find_if(sorted, [&](const Measured& other) {
        return other.felder.front()->element() == column.felder.front()->element();
      });
      if (same == sorted.end()) {
        next = sorted.insert(next, std::move(column)) + 1;
      } else {
        same->merge(column);
        next = same + 1;
      }
    }
  }
  return sorted;
}

// What stands at the place of these fields, and the sums below them.
Grid::Measured Grid::gather(std::span<const Feld> felder) const {
  Measured column;
  for (const Measured& measured : columns_) {
    const bool belongs = std::ranges::any_of(felder, [&](const Feld& feld) {
      return measured.holds(feld) || measured.felder.front()->summiert == feld.name;
    });
    if (belongs) column.merge(measured);
  }
  return column;
}

Places Grid::listFields() const {
  const std::vector<Measured> columns = sortColumns();
  Places fields;
  fields.columns.assign(columns.begin(), columns.end());
  return fields;
}

// --- Tables

std::optional<Places> Grid::arrangeTable(float width) const {
  std::optional<Places> places = arrangeRows(width, kTextStil);
  const auto hasLines = [](const Places& rows) { return rows.columns.back().line > 0; };
  if (!places || !hasLines(*places)) return places;
  // Amounts can be added up only where all that belong together stand below each other.
  if (!std::ranges::all_of(std::span(places->columns).subspan(1), &Column::isNumber)) return places;
  for (Stil text = kTextStil; text.groesse > kSmallest;) {
    text.groesse -= 0.5F;
    std::optional<Places> smaller = arrangeRows(width, text);
    if (smaller && !hasLines(*smaller)) return smaller;
  }
  return places;
}

std::optional<Places> Grid::arrangeRows(float width, const Stil& text) const {
  if (!std::ranges::all_of(blocks_, &Block::canBeLine)) return std::nullopt;
  const bool isRepeated =
      std::ranges::any_of(blocks_, [](const Block* block) { return !block->kontext.empty(); });
  if (!isRepeated && count_ == 1) return std::nullopt;
  std::vector<Measured> columns = sortColumns();
  Places places{.headings = placeHeadings(columns, width), .text = text};
  for (Measured& column : columns) column.scaleTexts(text.groesse / kTextStil.groesse);
  const float left = places.headings > 0 ? places.headings + kColumnGap : 0;
  width -= left;
  places.zeile = findZeile(columns);
  measureLabels(columns, places.zeile.empty());
  const auto [height, lines] = breakIntoLines(columns, width, kMaxLines);
  // A lone row without amounts, which others could stand below, is read more easily as an entry.
  const bool mayHaveLines = isRepeated && (count_ > 1 || std::ranges::any_of(columns, &Measured::isNumber));
  if (!std::isfinite(height) || (!mayHaveLines && lines.size() > 1)) return std::nullopt;
  for (const Columns line : lines) chooseWidths(line, width, lines.size() == 1);
  const Columns pattern = *std::ranges::max_element(lines, {}, &Columns::size);
  for (const Columns line : lines)
    if (line.data() != pattern.data()) alignWith(pattern, line, width);
  for (std::size_t i = 0; i < lines.size(); ++i) {
    for (Measured& column : lines[i]) {
      if (!isReadable(column, places)) return std::nullopt;
      column.line = i;
      column.left += left;
    }
  }
  places.columns.assign(columns.begin(), columns.end());
  return places;
}

bool Grid::isReadable(const Measured& column, const Places& places) const {
  const auto fits = [&](const Entry& label) {
    const std::string text = label.tableLabel(places.zeile.empty());
    return document_.wrap(kLabelStil, column.width, text).size() <= kMaxCell;
  };
  return document_.wrap(places.text, column.width, column.longest).size() <= kMaxCell &&
         std::ranges::all_of(column.labels, fits);
}

// They stand in the first column, where the blocks that have them need it for nothing else. So do the names
// of the sums.
float Grid::placeHeadings(Columns columns, float width) const {
  Measured& first = columns.front();
  const auto isSum = [](const Feld* feld) { return !feld->summiert.empty(); };
  if (columns.size() > 1 && std::ranges::any_of(columns[1].felder, isSum)) {
    first.text = std::max(first.text, sums_.text);
    first.word = std::max(first.word, std::min(sums_.text, width / 4));
  }
  if (headings_.text == 0) return 0;
  const bool isFree = !first.isNumber && std::ranges::none_of(blocks_, [&](const Block* block) {
    return block->kontext.empty() &&
           std::ranges::any_of(block->felder, [&](const Feld& feld) { return first.holds(feld); });
  });
  if (!isFree) return std::max(headings_.word, std::min(headings_.text, width / 4)) + 1;
  first.word = std::max(first.word, headings_.word);
  first.text = std::max(first.text, headings_.text);
  return 0;
}

void Grid::measureLabels(Columns columns, bool withZeile) const {
  for (Measured& column : columns) {
    float label = 0;
    float word = 0;
    float broken = 0;  // width of the label in few lines
    for (const Entry& entry : column.labels) {
      const std::string text = entry.tableLabel(withZeile);
      label = std::max(label, document_.measure(kLabelStil, text));
      word = std::max(word, widest(kLabelStil, text, " "));
      broken = std::max({broken, word, label / kMaxLabel});
      while (document_.wrap(kLabelStil, broken, text).size() > kMaxLabel) broken += 2;
    }
    column.least = std::max(word, column.word) + 1;
    column.withHead = std::max(column.least, std::min(broken, kHeadRoom));
    const auto usual = static_cast<float>(std::sqrt(column.squares / static_cast<double>(column.count)));
    column.usual = std::max({column.least, broken, usual + 1});
    column.wanted = std::max(column.text + 1, column.usual);
    column.withLabel = std::max(column.wanted, label + 1);
  }
}

// So that the rows become as low as possible. An infinite height when the page is too narrow for a word.
Grid::Lines Grid::breakIntoLines(Columns columns, float width, std::size_t most) {
  const auto measureHeight = [&](Columns line) {  // in lines of text
    if (sum(line, &Measured::least) > width) return std::numeric_limits<float>::infinity();
    const float share = sum(line, &Measured::wanted) / width;
    // Of rows that are equally low, the ones with lines of equal length look best.
    return std::max(1.0F, share) + 0.1F * share * share;
  };
  Lines best{measureHeight(columns), {columns}};
  for (std::size_t count = 1; most > 1 && count < columns.size(); ++count) {
    Lines rest = breakIntoLines(columns.subspan(count), width, most - 1);
    rest.height += measureHeight(columns.first(count));
    if (rest.height >= best.height) continue;
    rest.lines.insert(rest.lines.begin(), columns.first(count));
    best = std::move(rest);
  }
  return best;
}

// Each column has at least the width of its widest word. What is left goes to labels that would make the head
// high, then to most texts, then to all, then to all labels. Where a row has several lines, each is as wide
// as the page, with its numbers at the right.
void Grid::chooseWidths(Columns columns, float width, bool isOnlyLine) {
  std::vector needs = {&Measured::least, &Measured::withHead, &Measured::usual, &Measured::wanted};
  if (isOnlyLine) needs.push_back(&Measured::withLabel);
  const auto tooMuch = std::ranges::find_if(needs, [&](auto need) { return sum(columns, need) > width; });
  const auto met = *(tooMuch - 1);
  const auto next = tooMuch == needs.end() ? met : *tooMuch;
  float rest = width - sum(columns, met);
  const float missing = sum(columns, next) - sum(columns, met);
  const float share = missing > 0 ? rest / missing : 0;
  if (missing > 0) rest = 0;
  // The column before the first number, or that of the number itself.
  auto widest = std::ranges::find_if(columns, &Measured::isNumber);
  if (widest != columns.begin()) --widest;
  float left = 0;
  for (auto column = columns.begin(); column != columns.end(); ++column) {
    column->left = left;
    column->width = (*column).*met + ((*column).*next - (*column).*met) * share;
    if (isOnlyLine) {
      column->width += std::min(kMaxSpace, rest / static_cast<float>(columns.size()));
    } else if (column == widest) {
      column->width += rest;
    }
    left += column->width + kColumnGap;
  }
}

// Moves columns below those of another line that begin nearby. None loses much of its width, nor so much that
// its texts break.
void Grid::alignWith(Columns pattern, Columns columns, float width) {
  for (Measured& column : columns) {
    const float needed = column.text < column.width ? std::min(column.text + 1, column.width) : 0;
    column.least = std::max({column.least, needed, kMinShare * column.width});
  }
  for (std::size_t i = 1; i < columns.size(); ++i) {
    Measured& before = columns[i - 1];
    Measured& column = columns[i];
    const float lowest = before.left + before.least + kColumnGap;
    const float highest = width - sum(columns.subspan(i), &Measured::least);
    const float wanted = std::clamp(column.left, lowest, std::max(lowest, highest));
    float nearest = wanted;
    float shift = kMaxShift;
    for (const Measured& other : pattern) {
      if (other.left < lowest || other.left > highest || std::abs(other.left - wanted) >= shift) continue;
      nearest = other.left;
      shift = std::abs(other.left - wanted);
    }
    column.left = nearest;
    before.width = nearest - kColumnGap - before.left;
  }
  columns.back().width = width - columns.back().left;
}

// --- Entries

// Neighbours of which no occurrence has both stand at one place, as the forms that an address may have.
std::vector<Grid::Measured> Grid::shareColumns(std::vector<Measured> columns) const {
  const auto areTogether = [&](const Measured& some, const Measured& others) {
    return std::ranges::any_of(combinations_, [&](const auto& felder) {
      const auto has = [&](const Measured& column) {
        return std::ranges::any_of(felder, [&](const Feld* feld) { return column.holds(*feld); });
      };
      return has(some) && has(others);
    });
  };
  std::vector<Measured> shared;
  for (Measured& column : columns) {
    if (shared.empty() || column.isNumber || shared.back().isNumber || areTogether(shared.back(), column)) {
      shared.push_back(std::move(column));
    } else {
      shared.back().merge(column);
    }
  }
  return shared;
}

Places Grid::arrangeEntries(float width) const {
  const float unit = (width + kColumnGap) / kUnits;
  std::vector<Measured> columns = shareColumns(sortColumns());
  std::vector<std::size_t> units(columns.size());
  std::size_t begin = 0;  // of the line
  std::size_t used = 0;
  // What is left of a line goes to labels that would break.
  const auto endLine = [&](std::size_t end) {
    std::size_t from = 0;
    for (std::size_t i = begin; i < end; ++i) {
      const std::size_t more = countUnits(columns[i], unit, 1) - units[i];
      if (more <= kUnits - used) {
        units[i] += more;
        used += more;
      }
      columns[i].left = unit * static_cast<float>(from);
      columns[i].width = unit * static_cast<float>(units[i]) - kColumnGap;
      from += units[i];
    }
    begin = end;
    used = 0;
  };
  for (std::size_t i = 0; i < columns.size(); ++i) {
    // A label takes a second line where that is what lets the text stand beside the others.
    units[i] = countUnits(columns[i], unit, 1);
    if (used + units[i] > kUnits || units[i] > kUnits / 3) units[i] = countUnits(columns[i], unit, 2);
    columns[i].isLong = units[i] > kUnits || columns[i].lines > kMaxText;
    if (columns[i].isLong || used + units[i] > kUnits) endLine(i);
    if (columns[i].isLong) {
      begin = i + 1;
    } else {
      used += units[i];
    }
  }
  endLine(columns.size());
  Places places;
  places.columns.assign(columns.begin(), columns.end());
  return places;
}

// More than there are, when the page is too narrow.
std::size_t Grid::countUnits(const Measured& column, float unit, std::size_t labelLines) const {
  float needed = column.text;
  std::vector<std::string> labels;
  for (const Entry& label : column.labels) {
    labels.push_back(label.labelWithZeile());
    needed = std::max(needed, widest(kLabelStil, labels.back(), " "));
    if (!label.einheit.empty())
      needed = std::max(needed, column.text + document_.measure(kTextStil, " " + label.einheit));
  }
  std::size_t units = 1;
  for (float width = unit - kColumnGap; units <= kUnits; ++units, width += unit) {
    const auto fits = [&](const std::string& label) {
      return document_.wrap(kLabelStil, width, label).size() <= labelLines;
    };
    if (needed <= width && std::ranges::all_of(labels, fits)) break;
  }
  return units;
}

}  // namespace zolt::host::pdf
