// Puts headings, labels and values on as many pages as they need.
//
// All texts are UTF-8.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/pdf/document.h"

namespace zolt::host::pdf {

// What stands around the fields.
struct PageFrame {
  std::string titel;
  std::vector<std::string> hinweise;
  std::vector<std::pair<std::string, std::string>> zeilen;  // label and text
  std::vector<std::string> fuss;
};

class PageLayout {
 public:
  // Throws a Refusal when the foot leaves no room for the page.
  explicit PageLayout(const PageFrame& frame);

  // Space before what comes next.
  void addSpace(float points) { space_ += points; }
  // `rang`: 0 for the first. A heading never stands alone at the foot of a page, and the next page repeats
  // those that still hold.
  void addHeading(std::size_t rang, const std::string& text);
  // `zeile`: line number on the paper form, or empty.
  void addField(const std::string& zeile, const std::string& label, const std::string& wert);

  std::vector<char> finish();

 private:
  struct Heading {
    std::size_t rang;
    std::vector<std::string> lines;
  };

  void drawFirstHead(const PageFrame& frame);
  void drawHinweis(const std::string& line);
  void startNextPage();
  float heightOf(const Heading& heading) const;
  void drawHeading(const Heading& heading);
  void repeatHeadings();
  void startRow(float height);
  void drawLineNumber(const std::string& zeile);
  void drawFeet();
  bool fits(float height) const { return y_ - height >= bottom_; }

  Document document_;
  std::string titel_;
  std::string kennzeile_;  // tells on later pages what they belong to
  std::string hinweise_;   // those of the first page, for the others
  std::vector<std::string> fuss_;
  float bottom_;
  float y_ = kPageHeight;  // everything above is in use
  bool atTop_ = false;     // nothing but the head stands on the page
  float space_ = 0;
  std::vector<Heading> headings_;  // not drawn yet
  std::vector<Heading> open_;      // above the last row, the outermost first
};

}  // namespace zolt::host::pdf
