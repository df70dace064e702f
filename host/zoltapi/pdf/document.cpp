/*
 * Makes a PDF through libharu and decides where its lines of text end. The constructor loads both
 * fonts, addPage() or selectPage() sets the page that the drawing methods use, and finish() turns
 * the document into bytes. Errors of the library arrive in a callback that stores the first one in
 * error_; drawing goes on after it, and addPage() or finish() throws. wrap() asks the library how
 * many characters fit and then goes back to a blank that standsTogether() lets it break at.
 */
#include "host/zoltapi/pdf/document.h"

#include <algorithm>
#include <cstdint>
#include <fstream>
#include <new>

#include "host/zoltapi/pdf/refusal.h"
#include "util/file_path.h"
#include "util/platform.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::host::pdf {

namespace {

// Each PDF holds the characters that it uses. Where the font isn't installed, a built-in one with the same
// widths takes its place, which readers of the PDF must have.
constexpr struct {
  const char* file;
  const char* builtIn;
} kFonts[] = {{"/usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf", "Helvetica"},
              {"/usr/share/fonts/truetype/liberation/LiberationSans-Bold.ttf", "Helvetica-Bold"}};

// The library takes whatever it finds where a font is cut off. After 12 bytes, which count the tables, the
// file says in 16 for each of them where it lies.
bool isWhole(const char* path) {
  std::ifstream file(path, std::ios::binary);
  // Zeros fill up what a short file lacks, so that read() finds a 0 there.
  std::string start(1024, '\0');
  file.read(start.data(), static_cast<std::streamsize>(start.size()));
  // A file shorter than the buffer leaves the stream in a failed state, in which it could not seek
  // to the end and tell the size.
  file.clear();
  const auto size = static_cast<std::uint64_t>(file.seekg(0, std::ios::end).tellg());
  const auto read = [&](std::size_t position, std::size_t count) {
    std::uint64_t number = 0;
    for (const char byte : start.substr(position, count))
      number = number << 8 | static_cast<unsigned char>(byte);
    return number;
  };
  // With 10 tables, their list ends at 12 + 16 * 10 = 172.
  const std::size_t end = 12 + 16 * read(4, 2);
  if (end > size) return false;
  // Looks at the entries that lie completely within the bytes read, up to 63 of them. An entry has
  // the position of its table after 8 bytes and the length after 12. Both have 32 bits and are
  // added in 64, so the sum cannot wrap around.
  for (std::size_t table = 12; table < std::min(end, start.size() - 16); table += 16)
    if (read(table + 8, 4) + read(table + 12, 4) > size) return false;
  return true;
}

// Called from C code, which no exception may cross.
void rememberError(HPDF_STATUS error, HPDF_STATUS, void* first) {
  // Later errors often only follow from the first, which tells the cause.
  auto& remembered = *static_cast<HPDF_STATUS*>(first);
  if (remembered == HPDF_OK) remembered = error;
}

// More characters than any line holds. The library refuses texts beyond 65535.
constexpr std::size_t kMaxLine = 2000;

// Our documents are valid and can be compressed unless memory ran out while the library made them.
bool isForWantOfMemory(HPDF_STATUS error) {
  return error == HPDF_FAILD_TO_ALLOC_MEM || error == HPDF_INVALID_DOCUMENT || error == HPDF_ZLIB_ERROR;
}

[[noreturn]] void refuse(HPDF_STATUS error) {
  if (isForWantOfMemory(error)) throw std::bad_alloc();
  // The library keeps pages in arrays of limited size, so this error is reported as too many
  // pages.
  if (error == HPDF_ARRAY_COUNT_ERR) refuseTooManyPages();
  throw Refusal(util::ZOLT_PRINT_ABBRUCH_GENERIERUNG,
                "Das PDF kann nicht erzeugt werden (libharu-Fehler " + std::to_string(error) + ")");
}

const HPDF_BYTE* bytes(std::string_view text) { return reinterpret_cast<const HPDF_BYTE*>(text.data()); }

// --- Where lines end

// In the characters of the fonts.
constexpr char kParagraph = '\xA7';
constexpr std::string_view kEllipsis = "\x85";
// In Windows-1252, "\x80" is the euro sign and "m\xB2" the square metre.
constexpr std::string_view kUnits[] = {"EUR",   "Euro", "\x80", "Cent", "%", "Prozent",
                                       "m\xB2", "qm",   "ha",   "km",   "kg"};
constexpr std::string_view kNumbered[] = {"Absatz", "Abs.", "Ziffer", "Zeile", "Folgemonat"};

constexpr std::string_view kDigits = "0123456789";
constexpr std::string_view kBreaks = " \n";

bool startsWithDigit(std::string_view text) { return text.find_first_of(kDigits) == 0; }
bool endsWithDigit(std::string_view text) {
  return !text.empty() && startsWithDigit(text.substr(text.size() - 1));
}
// True for an empty text as well, which callers have to rule out themselves.
bool isNumber(std::string_view text) { return text.find_first_not_of(kDigits) == text.npos; }

// At or before `count`, so that words which belong together go on to the next line together; `count` itself
// where they fill the line.
std::size_t findLineEnd(std::string_view text, std::size_t count) {
  // `end` is the length of the line including the blank behind it. Of "siehe § 27", 8 characters
  // may fit, but the blank at 7 holds "§" and "27" together, so the search goes back to the blank
  // at 5 and returns 6. A line feed, a cut within a word and the end of the text are accepted as
  // they are. Without an earlier break, npos + 1 is 0 and ends the loop.
  for (std::size_t end = count; end > 1 && end < text.size(); end = text.find_last_of(kBreaks, end - 2) + 1)
    if (text[end - 1] != ' ' || !standsTogether(text, end - 1)) return end;
  return count;
}

}  // namespace

std::string toFontText(std::string_view utf8) {
  using namespace util;
  const auto isSame = [](char c) { return c == '\n' || (c >= ' ' && c <= '~'); };
  if (std::ranges::all_of(utf8, isSame)) return std::string(utf8);
  // The pair goes first, or "\r\n" would become two line feeds.
  std::string text = replaceAllText(replaceAllText(utf8, "\r\n", "\n"), "\r", "\n");
  std::ranges::replace(text, '\t', ' ');
  const auto wide = platform::toWide(text, platform::CodePage::kUtf8);
  if (wide) return platform::fromWide(*wide, platform::CodePage::kWindows1252, '?').text;
  // The text could not be converted: each byte beyond ASCII becomes a "?", so one character may
  // leave several.
  std::ranges::replace_if(
      text, [](char c) { return static_cast<unsigned char>(c) >= 0x80; }, '?');
  return text;
}

bool standsTogether(std::string_view text, std::size_t blank) {
  constexpr std::size_t kEnough = 20;  // characters of a word, which may have any number of them
  std::string_view before = text.substr(0, blank);
  // Looks at a few characters on either side, which keeps the cost the same however long the text
  // is.
  before.remove_prefix(blank - std::min(blank, kEnough));
  // The word before starts behind a blank, line feed, bracket or hyphen. Where there is none, npos
  // + 1 is 0 and nothing is removed.
  before.remove_prefix(before.find_last_of(" \n(-") + 1);
  std::string_view after = text.substr(blank + 1, kEnough);
  after = after.substr(0, after.find_first_of(" \n.,;)"));
  if (before.ends_with(kParagraph)) return startsWithDigit(after);
  if (startsWithDigit(after) && std::ranges::find(kNumbered, before) != std::end(kNumbered)) return true;
  if (startsWithDigit(before) && (after == "Absatz" || after == "Abs")) return true;
  // "200 000" stays together if " EUR" follows within the next 20 characters; otherwise the two
  // may be separate numbers.
  const bool areThousands = after.size() == 3 && isNumber(after) && before.size() <= 3 && isNumber(before);
  if (areThousands && !before.empty()) return util::contains(text.substr(blank + 1, kEnough), " EUR");
  // The first character that is no digit has to be the last one, as in "1." or "12.". An empty
  // word passes this test too, since both sides are npos then, but fails the one for the full
  // stop.
  const bool isOrdinal = before.size() <= 3 && before.find_first_not_of(kDigits) == before.size() - 1;
  if (isOrdinal && before.ends_with('.')) return !after.empty() && !startsWithDigit(after);
  if (after.size() == 1 && after >= "A" && after <= "Z") return true;
  return (endsWithDigit(before) || before == "in") && std::ranges::find(kUnits, after) != std::end(kUnits);
}

void refuseTooManyPages() {
  throw Refusal(
      util::ZOLT_PRINT_ABBRUCH_GENERIERUNG,
      "Die Nachricht ist zu lang für ein PDF: Es hätte mehr als " + std::to_string(kMaxPages) + " Seiten");
}

// The library keeps the address of error_, which is why a Document cannot be copied. error_ is
// declared before document_, so that its initial value doesn't wipe out an error from HPDF_New().
Document::Document(const std::string& title) : document_(HPDF_New(rememberError, &error_)) {
  if (document_) {
    HPDF_SetCompressionMode(document_.get(), HPDF_COMP_ALL);
    HPDF_UseUTFEncodings(document_.get());
    HPDF_SetCurrentEncoder(document_.get(), "UTF-8");  // for the title alone
    HPDF_SetInfoAttr(document_.get(), HPDF_INFO_TITLE, title.c_str());
  }
  // Only for want of memory does any of this fail, whatever the library says.
  if (!document_ || error_ != HPDF_OK)
    throw Refusal(util::ZOLT_PRINT_INITIALISIERUNG_FEHLERHAFT, "Kein Speicher für das PDF");
  for (const Schrift schrift : {Schrift::kNormal, Schrift::kFett}) loadFont(schrift);
}

void Document::loadFont(Schrift schrift) {
  // The value of the enum is the index into kFonts and fonts_ alike: their order must be the same.
  const auto& [file, builtIn] = kFonts[static_cast<std::size_t>(schrift)];
  const char* name = builtIn;
  // A font that is absent is replaced by the built-in one, but one that is there and broken stops
  // the document.
  if (util::FilePath(file).fileType() == util::FilePath::FileType::kFile) {
    name = isWhole(file) ? HPDF_LoadTTFontFromFile(document_.get(), file, HPDF_TRUE) : nullptr;
    if (!name && !isForWantOfMemory(error_))
      throw Refusal(util::ZOLT_PRINT_INITIALISIERUNG_FEHLERHAFT,
                    std::string("Die Schriftdatei \"") + file + "\" ist beschädigt oder nicht lesbar");
  }
  fonts_[static_cast<std::size_t>(schrift)] = HPDF_GetFont(document_.get(), name, "WinAnsiEncoding");
  // Also reached without a name when memory ran out while the font was loaded: error_ is set then.
  if (error_ != HPDF_OK) throw std::bad_alloc();
}

void Document::addPage() {
  page_ = HPDF_AddPage(document_.get());
  if (!page_) refuse(error_);  // there is none after an error
  HPDF_Page_SetWidth(page_, kPageWidth);
  HPDF_Page_SetHeight(page_, kPageHeight);
  // Kept in their order for selectPage(), which takes the index without checking it.
  pages_.push_back(page_);
}

float Document::measure(const Stil& stil, std::string_view text) const {
  float width = 0;
  // In parts, because the library refuses long texts. Their widths add up in thousandths of the
  // font size: 5000 at 9.5 points are 47.5 points.
  for (; !text.empty(); text.remove_prefix(std::min(kMaxLine, text.size()))) {
    const std::string_view part = text.substr(0, kMaxLine);
    const auto length = static_cast<HPDF_UINT>(part.size());
    width += static_cast<float>(HPDF_Font_TextWidth(font(stil), bytes(part), length).width);
  }
  return width * stil.groesse / 1000;
}

std::size_t Document::countFitting(const Stil& stil, float width, std::string_view text,
                                   bool wholeWords) const {
  text = text.substr(0, kMaxLine);
  return HPDF_Font_MeasureText(font(stil), bytes(text), static_cast<HPDF_UINT>(text.size()), width,
                               stil.groesse, 0, 0, wholeWords, nullptr);
}

std::vector<std::string> Document::wrap(const Stil& stil, float width, std::string_view text) const {
  std::vector<std::string> lines;
  // The body runs at least once, so an empty text gives one empty line.
  do {
    std::size_t count = countFitting(stil, width, text, true);
    // Not even the first word fits, so it is broken. At least one character is taken, however
    // narrow the column, or the loop would not end.
    if (count == 0) count = std::max<std::size_t>(countFitting(stil, width, text, false), 1);
    count = findLineEnd(text, count);
    lines.push_back(util::trimRightCharacterSet(text.substr(0, count), kBreaks));
    // For an empty text `count` is 1, more than there is to remove.
    text.remove_prefix(std::min(count, text.size()));
  } while (!text.empty());
  return lines;
}

std::string Document::shorten(const Stil& stil, float width, std::string_view text) const {
  std::string line(text.substr(0, kMaxLine));
  std::ranges::replace(line, '\n', ' ');
  if (text.size() <= kMaxLine && measure(stil, line) <= width) return line;
  // Leaves room for the ellipsis, so that the line keeps within `width` with it.
  line.resize(countFitting(stil, width - measure(stil, kEllipsis), line, false));
  util::trimRightInPlace(line);
  // Nobody is called "und".
  for (const std::string_view end : {" u", " un", " und"})
    if (line.ends_with(end)) line.resize(line.size() - end.size());
  // A cut "Meier un" has become "Meier" by now and gives "Meier…".
  return line.append(kEllipsis);
}

void Document::drawText(float x, float y, const Stil& stil, const std::string& text) {
  if (text.empty()) return;
  HPDF_Page_BeginText(page_);
  HPDF_Page_SetFontAndSize(page_, font(stil), stil.groesse);
  // fillBox() leaves its grey on the page as the colour for filling, which text uses too.
  HPDF_Page_SetGrayFill(page_, 0);
  HPDF_Page_TextOut(page_, x, y, text.c_str());
  HPDF_Page_EndText(page_);
}

// A filled box half a point high, with its lower left corner at the position given.
void Document::drawLine(float x, float y, float length, float grau) { fillBox(x, y, length, 0.5F, grau); }

void Document::fillBox(float x, float y, float width, float height, float grau) {
  HPDF_Page_SetGrayFill(page_, grau);
  HPDF_Page_Rectangle(page_, x, y, width, height);
  HPDF_Page_Fill(page_);
}

std::vector<char> Document::finish() {
  // Writes into a stream within the document, from which the bytes are then copied.
  HPDF_SaveToStream(document_.get());
  HPDF_UINT32 size = HPDF_GetStreamSize(document_.get());
  std::vector<char> pdf(size);
  HPDF_ReadFromStream(document_.get(), reinterpret_cast<HPDF_BYTE*>(pdf.data()), &size);
  // Errors from drawing come to light here, since the drawing methods don't look at error_.
  if (error_ != HPDF_OK || pdf.empty()) refuse(error_);
  return pdf;
}

}  // namespace zolt::host::pdf
