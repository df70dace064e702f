/*
 * Follows the parser's events and cuts the matching elements out of the source by their offsets.
 * beginStep notes where a step begins; startElement and endElement combine this with the offset
 * behind the tag and tell the collector, the copy and the stop path what was entered or left.
 * Elements below a point where nobody is looking are merely counted in depth and get no entry in
 * the context's list of open elements.
 */
#include "util/xml/reader_handler.h"

#include <algorithm>
#include <utility>
#include <xercesc/sax2/Attributes.hpp>

#include "util/xml/markup_limits.h"

namespace zolt::util::xml {

namespace {

// For each name the parser looks through all open elements. No message is nested nearly as deep.
constexpr std::size_t kMaxDepth = 300;
// For each prefix it looks through all that are declared.
constexpr std::size_t kMaxOpenNamespaces = 1000;

std::size_t byteOrderMarkLength(std::string_view source) {
  using namespace std::string_view_literals;
  // The four-byte mark FF FE 00 00 must be tried before FF FE, which is its beginning and would
  // give 2 instead of 4.
  for (const std::string_view mark :
       {"\xEF\xBB\xBF"sv, "\xFF\xFE\0\0"sv, "\0\0\xFE\xFF"sv, "\xFF\xFE"sv, "\xFE\xFF"sv}) {
    if (source.starts_with(mark)) return mark.size();
  }
  return 0;
}

}  // namespace

XmlReaderHandler::XmlReaderHandler(std::string_view source, const XmlQuery& root,
                                   const XmlReadOptions& options, XmlReaderContext& context,
                                   TransformedCopy* copy)
    : source_(source),
      byteOrderMark_(byteOrderMarkLength(source)),
      context_(context),
      resumable_(options.context != nullptr),
      results_(root),
      copy_(copy),
      stopPath_(parseXPath(options.stopPath)) {
  stop_.start(stopPath_, 0, 0);
  // Replays the elements that an earlier reading left open, so that the new followers stand at the
  // same place. Entry 0 is the document. The answer of enter is ignored: an element that is
  // already open does not stop this reading again.
  for (std::size_t i = 1; i < context.open.size(); ++i) enter(context.open[i].step);
}

void XmlReaderHandler::startPrefixMapping(const XMLCh* prefix, const XMLCh* uri) {
  // Counted even where nothing is followed, because endPrefixMapping counts down in every case.
  if (++context_.namespaces > kMaxOpenNamespaces) {
    throw XmlReaderHandlerException(std::string(kTooManyNamespaces));
  }
  if (isFollowed()) namespaces_[toUtf8(prefix)] = toUtf8(uri);
}

void XmlReaderHandler::startElement(const XMLCh*, const XMLCh* localName, const XMLCh*,
                                    const xercesc::Attributes& attributes) {
  // Must be asked before depth grows, as isFollowed compares depth with the number of open
  // entries.
  const bool followed = isFollowed();
  if (++context_.depth > kMaxDepth) {
    throw XmlReaderHandlerException("Die Elemente der XML-Daten sind zu tief geschachtelt");
  }
  if (!followed) return;

  XPathStep step{.name = toUtf8(localName)};
  // Counts from 1 among siblings of the same local name: the second b in an element gets index 2.
  step.index = ++context_.open.back().children[step.name];
  // In `<a><b>1</b></a>` the tag of b gives begin 3 and contentBegin 6. The mappings reported just
  // before belong to this element, and exchange leaves the map empty for the next.
  context_.open.push_back({.step = std::move(step),
                           .begin = stepBegin_,
                           .contentBegin = offset(),
                           .namespaces = std::exchange(namespaces_, {}),
                           .children = {}});
  stopped_ = enter(context_.open.back().step);
  if (!stopped_) readAttributes(attributes);
}

void XmlReaderHandler::endElement(const XMLCh*, const XMLCh*, const XMLCh*) {
  // With a and b followed there are three entries including the document. The end of b finds depth
  // 2 and goes on; the end of an ignored child finds depth 3 and returns. Depth goes down either
  // way.
  if (context_.depth-- >= context_.open.size()) return;

  const XmlReaderContext::Element element = std::move(context_.open.back());
  context_.open.pop_back();
  // For the b above, stepBegin_ is 7 and the offset 11: the content is "1", the outer text
  // `<b>1</b>`.
  const WrittenElement written{.startTag = slice(element.begin, element.contentBegin),
                               .content = slice(element.contentBegin, stepBegin_),
                               .outer = slice(element.begin, offset())};
  results_.leave(written, element.namespaces);
  if (copy_) copy_->leave(written);
  stop_.leave();
}

void XmlReaderHandler::fatalError(const xercesc::SAXParseException& error) {
  // Leaves the parser as an exception and becomes kMalformed in read.
  throw xercesc::SAXParseException(error);
}

void XmlReaderHandler::attributeDecl(const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*) {
  throw XmlReaderHandlerException("Die XML-Daten deklarieren Attribute, was nicht zulaessig ist");
}

void XmlReaderHandler::internalEntityDecl(const XMLCh*, const XMLCh*) {
  throw XmlReaderHandlerException("Die XML-Daten deklarieren Entitaeten, was nicht zulaessig ist");
}

void XmlReaderHandler::externalEntityDecl(const XMLCh*, const XMLCh*, const XMLCh*) {
  internalEntityDecl(nullptr, nullptr);
}

// Whether anything can come of the children of the current element. A later reading may look for anything.
bool XmlReaderHandler::isFollowed() const {
  // Fails throughout an ignored subtree: there depth has grown and the list has not.
  if (context_.depth + 1 != context_.open.size()) return false;
  return resumable_ || !results_.isIdle() || !stop_.isIdle() || (copy_ && !copy_->isIdle());
}

// Returns whether the parse is to stop there.
bool XmlReaderHandler::enter(const XPathStep& element) {
  results_.enter(element);
  if (copy_) copy_->enter(element);
  return !stop_.enter(element).empty();
}

void XmlReaderHandler::readAttributes(const xercesc::Attributes& attributes) {
  if (results_.isIdle()) return;
  const XmlReaderContext::Element& element = context_.open.back();
  AttributeValues values(slice(element.begin, element.contentBegin));
  // The index i must fit the order in the written tag. It does because the parser also reports the
  // xmlns attributes.
  for (XMLSize_t i = 0; i < attributes.getLength(); ++i) {
    const XPathStep step{.name = toUtf8(attributes.getLocalName(i)), .kind = XPathStepKind::kAttribute};
    results_.addAttribute(step, i, values, element.namespaces);
  }
}

XmlSlice XmlReaderHandler::slice(std::size_t begin, std::size_t end) const {
  begin = std::min(begin, source_.size());
  // An empty element such as `<b/>` begins and ends in one step, so its content would end before
  // it begins. That gives an empty slice.
  return source_.substr(begin, end > begin ? end - begin : 0);
}

}  // namespace zolt::util::xml
