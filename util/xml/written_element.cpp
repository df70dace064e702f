/*
 * Reads and rewrites tags without converting their encoding. TagText derives the width of a
 * character from the first bytes of the tag and then gives access by position; AttributeValues and
 * openEmptyTag() work on these positions and cut their results out of the original bytes.
 */
#include "util/xml/written_element.h"

#include <algorithm>
#include <iterator>

#include "util/text.h"

namespace zolt::util::xml {

namespace {

using namespace std::string_view_literals;

// The "<" of a tag tells how ASCII characters are written.
struct LessThan {
  std::string_view bytes;
  std::size_t significant;  // which byte is the character, beside zeros
  bool ebcdic;
};
// The order counts: "<\0\0\0" also begins with "<\0", so the longer form has to be tried first.
// The last entry is what remains when no other fits.
constexpr LessThan kLessThan[] = {{"\0\0\0<"sv, 3, false}, {"<\0\0\0"sv, 0, false}, {"\0<"sv, 1, false},
                                  {"<\0"sv, 0, false},     {"\x4C"sv, 0, true},     {"<"sv, 0, false}};

char fromEbcdic(char byte) {
  switch (static_cast<unsigned char>(byte)) {
    case 0x05:
    case 0x0D:
    case 0x15:
    case 0x25:
    case 0x40:
      return ' ';
    case 0x61:
      return '/';
    case 0x7D:
      return '\'';
    case 0x7F:
      return '"';
    default:
      return '\0';
  }
}

}  // namespace

TagText::TagText(XmlSlice tag) : tag_(tag) {
  const auto form = std::find_if(std::begin(kLessThan), std::prev(std::end(kLessThan)),
                                 [&](const LessThan& form) { return tag.starts_with(form.bytes); });
  width_ = form->bytes.size();
  significant_ = form->significant;
  ebcdic_ = form->ebcdic;
}

char TagText::operator[](std::size_t position) const {
  const XmlSlice unit = tag_.substr(position * width_, width_);
  const std::size_t zeros = std::count(unit.begin(), unit.end(), '\0');
  // All bytes but one must be zero. In two-byte units, 01 22 has no zero and gives 0; without this
  // test its 22 would pass for a quote.
  if (zeros + 1 < width_) return '\0';
  return ebcdic_ ? fromEbcdic(unit[significant_]) : unit[significant_];
}

XmlSlice TagText::slice(std::size_t begin, std::size_t end) const {
  return tag_.substr(begin * width_, (end - begin) * width_);
}

// The scan goes on where the last call stopped, so an index already passed runs to the end and
// gives an empty slice. In "<a b='c' d="e">", get(1) passes over c and returns e. The other kind
// of quote inside a value does not end it.
XmlSlice AttributeValues::get(std::size_t index) {
  while (position_ < text_.size()) {
    const char quote = text_[position_++];
    if (quote != '"' && quote != '\'') continue;
    const std::size_t begin = position_;
    while (position_ < text_.size() && text_[position_] != quote) ++position_;
    const std::size_t end = position_++;
    if (passed_++ == index) return text_.slice(begin, end);
  }
  return {};
}

TagPair openEmptyTag(XmlSlice tag) {
  const TagText text(tag);
  const std::size_t size = text.size();
  std::size_t nameEnd = 1;
  while (nameEnd < size && text[nameEnd] != '/' && kWhitespace.find(text[nameEnd]) == std::string::npos) {
    ++nameEnd;
  }
  // The tag must end in "/>". For "<a b='c'/>" the size is 10, the slash is at 8 and nameEnd stops
  // at 2.
  const XmlSlice slash = text.slice(size - 2, size - 1);
  const XmlSlice close = text.slice(size - 1, size);
  const auto join = [](auto... parts) { return (std::string() + ... + std::string(parts)); };
  return {.start = join(text.slice(0, size - 2), close),
          .end = join(text.slice(0, 1), slash, text.slice(1, nameEnd), close)};
}

}  // namespace zolt::util::xml
