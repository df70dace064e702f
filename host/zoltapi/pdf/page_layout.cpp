#include "host/zoltapi/pdf/page_layout.h"

#include <algorithm>
#include <span>
#include <utility>

#include "host/zoltapi/pdf/refusal.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::host::pdf {

namespace {

// The left margin leaves room for the holes of a file.
constexpr float kLeft = 72;
constexpr float kRight = kPageWidth - 48;
constexpr float kWidth = kRight - kLeft;
constexpr float kTop = kPageHeight - 44;
constexpr float kFoot = 32;     // lowest line of the foot
constexpr float kFootGap = 12;  // between fields and foot

constexpr float kHeadTextLeft = kLeft + 96;

constexpr Stil kTitel{Schrift::kFett, 16};
constexpr Stil kHinweis{Schrift::kFett, 10};
constexpr Stil kText{Schrift::kNormal, 9.5F};
constexpr Stil kKlein{Schrift::kNormal, 7.5F};
constexpr float kLineGrey = 0.6F;

constexpr float kLeading = 13;
constexpr float kSmallLeading = 9.5F;

constexpr std::size_t kMaxFuss = 6;          // lines
constexpr float kHeadGap = 12;               // between what stands at both ends of a head
constexpr std::size_t kMoreThanALine = 400;  // characters

// Line feeds of the texts that have more of them than `atLeast`.
std::size_t countLineFeeds(std::span<const Section> sections, std::size_t atLeast) {
  std::size_t count = 0;
  for (const Section& section : sections) {
    for (const Entry& entry : section.entries) {
      const std::size_t lines = util::countOccurrences(entry.text, '\n');
      if (lines > atLeast) count += lines;
    }
    count += countLineFeeds(section.sections, atLeast);
  }
  return count;
}

}  // namespace

PageLayout::PageLayout(const PageFrame& frame)
    : frame_(frame), document_(frame.titel), titel_(toFontText(frame.titel)) {
  // The right end of the foot belongs to the page number.
  for (const std::string& text : frame.fuss) {
    for (std::string& line : document_.wrap(kKlein, kWidth - 72, toFontText(text)))
      fuss_.push_back(std::move(line));
  }
  if (fuss_.size() > kMaxFuss) throw Refusal(util::ZOLT_PRINT_FUSSTEXT_ZU_LANG, "Der Fußtext ist zu lang");
  bottom_ = kFoot + kSmallLeading * static_cast<float>(std::max<std::size_t>(fuss_.size(), 1)) + kFootGap;
  setKennzeile();
  for (const std::string& hinweis : frame.hinweise)
    hinweise_ += (hinweise_.empty() ? "" : "   ") + toFontText(hinweis);
}

void PageLayout::drawFirstHead() {
  document_.addPage();
  y_ = kTop;
  for (const std::string& line : document_.wrap(kTitel, kWidth, titel_)) {
    y_ -= kTitel.groesse * 1.2F;
    document_.drawText(kLeft, y_, kTitel, line);
  }
  y_ -= 10;
  drawHinweise();
  y_ -= 5;
  for (const auto& [label, text] : frame_.zeilen) {
    std::string beside = toFontText(label);
    for (const std::string& line : document_.wrap(kText, kRight - kHeadTextLeft, toFontText(text))) {
      if (!fits(kLeading)) startNextPage();
      y_ -= kLeading;
      document_.drawText(kLeft, y_, kText, std::exchange(beside, {}));
      document_.drawText(kHeadTextLeft, y_, kText, line);
    }
  }
  y_ -= 10;
  atTop_ = false;
}

// Mostly the tax number and the name. The longer one is cut where there is no room for both.
void PageLayout::setKennzeile() {
  std::vector<std::string> texts;
  if (!frame_.kennzeichen.empty()) texts.push_back(toFontText(frame_.kennzeichen));
  for (const auto& [label, text] : frame_.zeilen)
    if (texts.size() < 2) texts.push_back(toFontText(label + " " + text));
  const float beside = document_.measure(kKlein, titel_) + kHeadGap;
  const float width = std::max(kWidth * 0.7F, kWidth - beside);
  if (texts.size() == 1) kennzeile_ = document_.shorten(kKlein, width, texts.front());
  if (texts.size() < 2) return;
  const float room = width - document_.measure(kKlein, ", ");
  const auto shorten = [&](const std::string& text, const std::string& other) {
    return document_.shorten(kKlein, std::max(room / 2, room - document_.measure(kKlein, other)), text);
  };
  kennzeile_ = shorten(texts[0], texts[1]) + ", " + shorten(texts[1], texts[0]);
}

void PageLayout::drawHinweise() {
  if (hinweise_.empty()) return;
  for (const std::string& line : document_.wrap(kHinweis, kWidth - 12, hinweise_)) {
    y_ -= 18;
    document_.fillBox(kLeft, y_, kWidth, 18, 0.9F);
    document_.drawText(kLeft + 6, y_ + 5.5F, kHinweis, line);
  }
}

void PageLayout::startNextPage(const OpenPart* goingOn) {
  document_.addPage();
  y_ = kTop - kKlein.groesse;
  const float width = document_.measure(kKlein, kennzeile_);
  document_.drawText(kLeft, y_, kKlein, document_.shorten(kKlein, kWidth - width - kHeadGap, titel_));
  document_.drawText(kRight - width, y_, kKlein, kennzeile_);
  y_ -= 5;
  document_.drawLine(kLeft, y_, kWidth, kLineGrey);
  drawHinweise();
  y_ -= 8;
  if (const std::string path = describe(goingOn); !path.empty()) {
    document_.drawText(kLeft, y_ -= kSmallLeading, kKlein, "Fortsetzung: " + path);
    y_ -= 4;
  }
  atTop_ = true;
  if (goingOn && goingOn->part->columns) draw(*goingOn->part->columns);
}

// A text that is longer than a page has no other beside it. Counted before it needs memory for each line.
void PageLayout::requireRoom(std::span<const Section> forms) const {
  constexpr float kLeastLeading = 11;
  const auto linesOfPage = static_cast<std::size_t>((kTop - bottom_) / kLeastLeading);
  if (countLineFeeds(forms, linesOfPage) > kMaxPages * linesOfPage) refuseTooManyPages();
}

std::vector<char> PageLayout::print(std::span<const Section> forms) {
  requireRoom(forms);
  drawFirstHead();
  const std::vector<Part> parts = Typesetter(document_, kWidth).set(forms);
  const PageBreaks rows(parts);
  std::size_t next = 0;
  for (bool isNewPage = false;; isNewPage = true) {
    const std::size_t end = rows.findNextPage(next, y_ - bottom_, isNewPage);
    for (; next < end; ++next) draw(rows.row(next));
    if (next == rows.countRows()) break;
    startNextPage(rows.goingOn(next));
  }
  drawFeet();
  return document_.finish();
}

// With as many of the headings, from the innermost, as a line holds. Of occurrences at least the names stand
// there, cut only where they leave no room for any other heading.
std::string PageLayout::describe(const OpenPart* goingOn) const {
  const std::string between = toFontText(" › ");
  const float width = kWidth - document_.measure(kKlein, "Fortsetzung: ");
  // A heading may quote a value of any length.
  const auto cut = [](const std::string& text) { return text.substr(0, kMoreThanALine); };
  std::vector<std::pair<std::string, std::string>> headings;  // with the names, from the outermost
  float names = 0;
  for (; goingOn; goingOn = goingOn->around) {
    const Part& part = *goingOn->part;
    if (!part.title.empty()) headings.emplace(headings.begin(), cut(part.title), cut(part.occurrence));
    if (!part.occurrence.empty()) ++names;
  }
  const auto join = [&] {
    std::string path;
    for (const auto& heading : headings)
      if (!heading.first.empty()) path += (path.empty() ? "" : between) + heading.first;
    return path;
  };
  const auto measure = [&](const std::string& text) { return document_.measure(kKlein, text); };
  if (names == 0 && !headings.empty()) headings.back().second = headings.back().first;
  for (auto& [heading, name] : headings)
    if (measure(join()) > width) heading = name;
  if (names > 1) {  // One occurrence stands within another: each has its share, and what the others leave.
    for (auto& [heading, name] : headings) {
      const float left = width - measure(join()) + measure(heading);
      heading = document_.shorten(kKlein, std::max(left, width / names - kHeadGap), heading);
    }
  }
  return document_.shorten(kKlein, width, join());
}

void PageLayout::draw(const Row& row) {
  if (atTop_ && row.pieces.empty()) return;
  for (const Piece& piece : row.pieces)
    document_.drawText(kLeft + piece.x, y_ - piece.below, piece.stil, piece.text);
  y_ -= row.height;
  if (row.lineGrey < 1) document_.drawLine(kLeft + row.lineLeft, y_ + 1, row.lineWidth, row.lineGrey);
  if (!row.pieces.empty()) atTop_ = false;
}

void PageLayout::drawFeet() {
  const std::string total = std::to_string(document_.countPages());
  for (std::size_t page = 0; page < document_.countPages(); ++page) {
    document_.selectPage(page);
    float y = bottom_ - kFootGap;
    document_.drawLine(kLeft, y + 3, kWidth, kLineGrey);
    const std::string number = "Seite " + std::to_string(page + 1) + " von " + total;
    document_.drawText(kRight - document_.measure(kKlein, number), y - kKlein.groesse, kKlein, number);
    for (const std::string& line : fuss_) {
      document_.drawText(kLeft, y - kKlein.groesse, kKlein, line);
      y -= kSmallLeading;
    }
  }
}

}  // namespace zolt::host::pdf
