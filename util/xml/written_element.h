// An element as it is written in the source, in whatever encoding.
#pragma once

#include <cstddef>
#include <string>

#include "util/xml/result_set.h"

namespace zolt::util::xml {

struct WrittenElement {
  XmlSlice startTag;
  XmlSlice content;
  XmlSlice outer;  // with both tags

  bool isEmptyTag() const { return startTag.size() == outer.size(); }
};

// The characters of a tag. Only those that matter in markup are told apart.
class TagText {
 public:
  explicit TagText(XmlSlice tag);

  std::size_t size() const { return tag_.size() / width_; }
  // In ASCII. Any character that ASCII does not have is 0.
  char operator[](std::size_t position) const;
  XmlSlice slice(std::size_t begin, std::size_t end) const;

 private:
  XmlSlice tag_;
  std::size_t width_;        // bytes of a unit; longer characters take several
  std::size_t significant_;  // which byte of a unit holds an ASCII character
  bool ebcdic_;
};

// Finds the attributes of a start tag. Each may be asked for once, in the order in which they are written.
class AttributeValues {
 public:
  explicit AttributeValues(XmlSlice startTag) : text_(startTag) {}

  // What stands between the quotes; empty when there are not so many.
  XmlSlice get(std::size_t index);

 private:
  TagText text_;
  std::size_t position_ = 0;
  std::size_t passed_ = 0;
};

// The same element with room for content: "<a b='c'/>" gives "<a b='c'>" and "</a>".
struct TagPair {
  std::string start;
  std::string end;
};
TagPair openEmptyTag(XmlSlice tag);

}  // namespace zolt::util::xml
