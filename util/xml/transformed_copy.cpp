/*
 * Copies the source in stretches and puts new content in place of the selected one. enter() and
 * leave() must come in pairs, in document order: enter() asks the follower which functions apply,
 * leave() runs them once the bounds of the element are known. What follows the last replacement is
 * copied only by a further copyUpTo().
 */
#include "util/xml/transformed_copy.h"

#include <algorithm>

namespace zolt::util::xml {

TransformedCopy::TransformedCopy(std::string_view source, std::size_t& copied,
                                 TransformationRegistry& registry, std::string& output)
    : source_(source), copied_(copied), registry_(registry), output_(output) {
  output_.reserve(output_.size() + source.size());
  for (const auto& entry : registry.getEntries()) paths_.push_back(parseXPath(entry.xpath));
  // Only after all paths are stored: the follower keeps pointers into paths_, which further growth
  // would invalidate.
  for (std::size_t entry = 0; entry < paths_.size(); ++entry) follower_.start(paths_[entry], entry, 0);
}

void TransformedCopy::enter(const XPathStep& element) {
  if (!functions_.empty()) {
    ++depthWithin_;
  } else {
    functions_ = follower_.enter(element);
  }
}

void TransformedCopy::leave(const WrittenElement& element) {
  // The follower was not told of elements inside a replaced one, so it must not leave them either.
  if (depthWithin_ > 0) {
    --depthWithin_;
    return;
  }
  if (!functions_.empty()) replace(element);
  functions_.clear();
  follower_.leave();
}

void TransformedCopy::copyUpTo(std::size_t end) {
  if (end <= copied_) return;
  output_ += source_.substr(copied_, end - copied_);
  copied_ = end;
}

void TransformedCopy::replace(const WrittenElement& element) {
  std::string replacement;
  std::string_view content = element.content;
  for (const auto& [entry, origin] : functions_) {
    // The previous text is overwritten only after apply() has returned, so the view it reads
    // holds.
    content = replacement = registry_.getEntries()[entry].function->apply(content);
  }

  const auto offset = [&](XmlSlice slice) -> std::size_t { return slice.data() - source_.data(); };
  // "<a/>" with "x" becomes "<a>x</a>"; with an empty replacement the tag stays as written.
  const bool openTag = element.isEmptyTag() && !replacement.empty();
  const TagPair tags = openTag ? openEmptyTag(element.startTag) : TagPair();
  copyUpTo(offset(openTag ? element.outer : element.content));
  output_ += tags.start;
  for (const auto& [entry, origin] : functions_) {
    registry_.addResult(entry, {output_.size(), replacement.size()});
  }
  output_ += replacement;
  output_ += tags.end;
  copied_ = std::max(copied_, offset(element.content) + element.content.size());
}

}  // namespace zolt::util::xml
