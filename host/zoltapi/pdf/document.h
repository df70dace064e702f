// A PDF in the making: pages of A4 with text and lines, over libharu.
//
// Texts are in Windows-1252, which holds all characters that a message may use: toFontText() makes them.
// Lengths are in points, positions count from the lower left corner of the page.
#pragma once

#include <hpdf.h>

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace zolt::host::pdf {

inline constexpr float kPageWidth = 595.28F;
inline constexpr float kPageHeight = 841.89F;

enum class Schrift { kNormal, kFett };

struct Stil {
  Schrift schrift = Schrift::kNormal;
  float groesse = 9.5F;
};

// Characters that the fonts lack become "?", tabs blanks; lines end with "\n".
std::string toFontText(std::string_view utf8);

// Whether the words around a blank of such a text belong on one line: "§ 27 Absatz 8", "1. Quartal",
// "200 000 EUR", "in EUR", "Person A".
bool standsTogether(std::string_view text, std::size_t blank);

// More pages than a PDF of the library can have.
inline constexpr std::size_t kMaxPages = HPDF_LIMIT_MAX_ARRAY;
[[noreturn]] void refuseTooManyPages();

// Errors of the library are remembered and thrown by addPage() or finish() as a Refusal.
class Document {
 public:
  // `title` is in UTF-8. Throws a Refusal when a font cannot be used, and std::bad_alloc.
  explicit Document(const std::string& title);
  Document(const Document&) = delete;
  Document& operator=(const Document&) = delete;

  // The new page, or the one with this number from 0, is drawn on from now on.
  void addPage();
  void selectPage(std::size_t number) { page_ = pages_[number]; }
  std::size_t countPages() const { return pages_.size(); }

  float measure(const Stil& stil, std::string_view text) const;
  // Lines no wider than `width`, broken between words, and within a word only when it fills a line by itself.
  // Words that belong together are one.
  std::vector<std::string> wrap(const Stil& stil, float width, std::string_view text) const;
  // One line no wider than `width`. What is missing behind it shows as "…".
  std::string shorten(const Stil& stil, float width, std::string_view text) const;

  // In black: of a grey text, faxes and scans leave nothing but dots.
  void drawText(float x, float y, const Stil& stil, const std::string& text);
  // `grau`: 0 black, 1 white.
  void drawLine(float x, float y, float length, float grau);
  void fillBox(float x, float y, float width, float height, float grau);

  std::vector<char> finish();

 private:
  struct Free {
    void operator()(HPDF_Doc document) const { HPDF_Free(document); }
  };
  void loadFont(Schrift schrift);
  // How many of the first characters fit; `wholeWords`: with the blank or line feed behind them.
  std::size_t countFitting(const Stil& stil, float width, std::string_view text, bool wholeWords) const;
  HPDF_Font font(const Stil& stil) const { return fonts_[static_cast<std::size_t>(stil.schrift)]; }

  HPDF_STATUS error_ = HPDF_OK;  // the first one
  std::unique_ptr<std::remove_pointer_t<HPDF_Doc>, Free> document_;
  HPDF_Font fonts_[2] = {};
  std::vector<HPDF_Page> pages_;
  HPDF_Page page_ = nullptr;
};

}  // namespace zolt::host::pdf
