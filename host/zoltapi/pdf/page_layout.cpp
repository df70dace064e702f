#include "host/zoltapi/pdf/page_layout.h"

#include <algorithm>
#include <span>

#include "host/zoltapi/pdf/refusal.h"
#include "util/return_codes.h"

namespace zolt::host::pdf {

namespace {

// The left margin leaves room for the holes of a file.
constexpr float kLeft = 72;
constexpr float kRight = kPageWidth - 48;
constexpr float kWidth = kRight - kLeft;
constexpr float kTop = kPageHeight - 48;
constexpr float kFoot = 36;     // lowest line of the foot
constexpr float kFootGap = 16;  // between fields and foot

constexpr float kValueLeft = kLeft + 168;
constexpr float kLabelWidth = kValueLeft - kLeft - 12;
constexpr float kLineNumberRight = kLeft - 6;

constexpr Stil kTitel{Schrift::kFett, 16};
constexpr Stil kHinweis{Schrift::kFett, 10};
constexpr Stil kLabel{Schrift::kNormal, 9.5F, 0.35F};
constexpr Stil kWert{Schrift::kNormal, 9.5F};
constexpr Stil kKlein{Schrift::kNormal, 7.5F, 0.35F};
constexpr Stil kZeile{Schrift::kNormal, 6.5F, 0.35F};
constexpr float kLineGrey = 0.6F;

constexpr float kLeading = 12.5F;
constexpr float kRowGap = 2.5F;
constexpr float kSmallLeading = 9.5F;

constexpr std::size_t kMaxHeading = 3;  // lines, as the next two
constexpr std::size_t kMaxFuss = 6;     // lines
constexpr std::size_t kTogether = 3;    // lines of a value that start on the same page as its heading

struct HeadingStil {
  Stil stil;
  float before;
  float after;
  bool underlined;
};
constexpr HeadingStil kHeadings[] = {
    {{Schrift::kFett, 12}, 14, 8, true},
    {{Schrift::kFett, 10}, 8, 3, false},
    {{Schrift::kFett, 9.5F, 0.35F}, 6, 2, false},
};

const HeadingStil& headingStil(std::size_t rang) {
  return kHeadings[std::min(rang, std::size(kHeadings) - 1)];
}

}  // namespace

PageLayout::PageLayout(const PageFrame& frame)
    : document_(frame.titel), titel_(toFontText(frame.titel)) {
  // The right end of the foot belongs to the page number.
  for (const std::string& text : frame.fuss) {
    for (std::string& line : document_.wrap(kKlein, kWidth - 72, toFontText(text)))
      fuss_.push_back(std::move(line));
  }
  if (fuss_.size() > kMaxFuss) throw Refusal(util::ZOLT_PRINT_FUSSTEXT_ZU_LANG, "Der Fußtext ist zu lang");
  bottom_ = kFoot + kSmallLeading * static_cast<float>(std::max<std::size_t>(fuss_.size(), 1)) + kFootGap;
  for (const auto& [label, text] : std::span(frame.zeilen).first(std::min<std::size_t>(frame.zeilen.size(), 2)))
    kennzeile_ += (kennzeile_.empty() ? "" : ", ") + toFontText(label + " " + text);
  kennzeile_ = document_.wrap(kKlein, kWidth / 2, kennzeile_).front();
  for (const std::string& hinweis : frame.hinweise)
    hinweise_ += (hinweise_.empty() ? "" : "   ") + toFontText(hinweis);
  drawFirstHead(frame);
}

void PageLayout::drawFirstHead(const PageFrame& frame) {
  document_.addPage();
  y_ = kTop;
  for (const std::string& line : document_.wrap(kTitel, kWidth, titel_)) {
    y_ -= kTitel.groesse * 1.2F;
    document_.drawText(kLeft, y_, kTitel, line);
  }
  y_ -= 10;
  for (const std::string& hinweis : frame.hinweise) {
    for (const std::string& line : document_.wrap(kHinweis, kWidth - 12, toFontText(hinweis)))
      drawHinweis(line);
    y_ -= 3;
  }
  y_ -= 5;
  for (const auto& [label, text] : frame.zeilen) addField("", label, text);
  addSpace(6);
}

void PageLayout::drawHinweis(const std::string& line) {
  y_ -= 18;
  document_.fillBox(kLeft, y_, kWidth, 18, 0.9F);
  document_.drawText(kLeft + 6, y_ + 5.5F, kHinweis, line);
}

void PageLayout::startNextPage() {
  document_.addPage();
  y_ = kTop - kKlein.groesse;
  const float width = document_.measure(kKlein, kennzeile_);
  document_.drawText(kLeft, y_, kKlein, document_.wrap(kKlein, kWidth - width - 12, titel_).front());
  document_.drawText(kRight - width, y_, kKlein, kennzeile_);
  y_ -= 5;
  document_.drawLine(kLeft, y_, kWidth, kLineGrey);
  if (!hinweise_.empty()) drawHinweis(document_.wrap(kHinweis, kWidth - 12, hinweise_).front());
  y_ -= 8;
  atTop_ = true;
  repeatHeadings();
}

void PageLayout::addHeading(std::size_t rang, const std::string& text) {
  auto lines = document_.wrap(headingStil(rang).stil, kWidth, toFontText(text));
  // A heading may quote a value, which its field shows in full.
  if (lines.size() > kMaxHeading) {
    lines.resize(kMaxHeading);
    lines.back() += toFontText(" …");
  }
  headings_.push_back({rang, std::move(lines)});
}

float PageLayout::heightOf(const Heading& heading) const {
  const HeadingStil& stil = headingStil(heading.rang);
  return (atTop_ ? 0 : stil.before) + stil.stil.groesse * 1.2F * static_cast<float>(heading.lines.size()) +
         stil.after;
}

void PageLayout::drawHeading(const Heading& heading) {
  const HeadingStil& stil = headingStil(heading.rang);
  const float below = y_ - heightOf(heading);
  if (!atTop_) y_ -= stil.before;
  for (const std::string& line : heading.lines) {
    y_ -= stil.stil.groesse * 1.2F;
    document_.drawText(kLeft, y_, stil.stil, line);
  }
  y_ = below;
  if (stil.underlined) document_.drawLine(kLeft, y_ + 3, kWidth, kLineGrey);
  atTop_ = false;
}

void PageLayout::addField(const std::string& zeile, const std::string& label, const std::string& wert) {
  auto labelLines = document_.wrap(kLabel, kLabelWidth, toFontText(label));
  const auto lines = document_.wrap(kWert, kRight - kValueLeft, toFontText(wert));
  std::size_t count = std::max(labelLines.size(), lines.size());
  startRow(kLeading * static_cast<float>(std::min(count, kTogether)));

  std::size_t labelStart = 0;
  for (std::size_t i = 0; i < count; ++i) {
    // The last line never stands alone on the next page.
    const bool lastTwo = i + 2 == count && count > 2;
    if (!fits(lastTwo ? 2 * kLeading : kLeading)) {
      startNextPage();
      labelLines = document_.wrap(kLabel, kLabelWidth, toFontText(label + " (Fortsetzung)"));
      labelStart = i;
      count = std::max(count, i + labelLines.size());
    }
    y_ -= kLeading;
    if (i == 0 && !zeile.empty()) drawLineNumber(zeile);
    if (i - labelStart < labelLines.size()) document_.drawText(kLeft, y_, kLabel, labelLines[i - labelStart]);
    if (i < lines.size()) document_.drawText(kValueLeft, y_, kWert, lines[i]);
  }
  y_ -= kRowGap;
  atTop_ = false;
}

// Draws the headings that wait, where at least `height` of the row below them fits on the page, too.
void PageLayout::startRow(float height) {
  height += space_;
  for (const Heading& heading : headings_) height += heightOf(heading);
  if (!fits(height)) startNextPage();
  if (!atTop_) y_ -= space_;
  space_ = 0;
  for (const Heading& heading : headings_) {
    drawHeading(heading);
    std::erase_if(open_, [&](const Heading& open) { return open.rang >= heading.rang; });
    open_.push_back(heading);
  }
  headings_.clear();
}

// Those that the headings which wait don't replace.
void PageLayout::repeatHeadings() {
  for (Heading heading : open_) {
    if (!headings_.empty() && heading.rang >= headings_.front().rang) break;
    heading.lines = document_.wrap(headingStil(heading.rang).stil, kWidth,
                                   heading.lines.front() + toFontText(" (Fortsetzung)"));
    drawHeading(heading);
  }
}

void PageLayout::drawLineNumber(const std::string& zeile) {
  const std::string text = toFontText("Zeile " + zeile);
  document_.drawText(kLineNumberRight - document_.measure(kZeile, text), y_, kZeile, text);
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

std::vector<char> PageLayout::finish() {
  drawFeet();
  return document_.finish();
}

}  // namespace zolt::host::pdf
