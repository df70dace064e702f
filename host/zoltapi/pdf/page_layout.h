// Puts a form on as many pages as it needs, each with a head and a foot.
#pragma once

#include <span>
#include <string>
#include <utility>
#include <vector>

#include "host/zoltapi/pdf/content.h"
#include "host/zoltapi/pdf/document.h"
#include "host/zoltapi/pdf/page_breaks.h"
#include "host/zoltapi/pdf/typesetter.h"

namespace zolt::host::pdf {

// What stands around the form, in UTF-8.
struct PageFrame {
  std::string titel;
  std::vector<std::string> hinweise;
  std::vector<std::pair<std::string, std::string>> zeilen;  // label and text
  std::string kennzeichen;                                  // stands before them on later pages
  std::vector<std::string> fuss;
};

class PageLayout {
 public:
  // Borrows the frame. Throws a Refusal when the foot leaves no room for the page.
  explicit PageLayout(const PageFrame& frame);

  // The PDF. To be called once.
  std::vector<char> print(std::span<const Section> forms);

 private:
  void drawFirstHead();
  void setKennzeile();
  void drawHinweise();
  void requireRoom(std::span<const Section> forms) const;
  void startNextPage(const OpenPart* goingOn = nullptr);
  void draw(const Row& row);
  std::string describe(const OpenPart* goingOn) const;
  void drawFeet();
  bool fits(float height) const { return y_ - height >= bottom_; }

  const PageFrame& frame_;
  Document document_;
  std::string titel_;
  std::string kennzeile_;  // tells on later pages what they belong to
  std::string hinweise_;   // stand on each page
  std::vector<std::string> fuss_;
  float bottom_;
  float y_ = kPageHeight;  // everything above is in use
  bool atTop_ = false;     // nothing but the head stands on the page
};

}  // namespace zolt::host::pdf
