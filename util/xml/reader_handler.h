// Turns the parser's events into elements of the source, and passes these on to those who look for them. For
// sources only: it brings in Xerces.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>
#include <xercesc/framework/XMLPScanToken.hpp>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>

#include "util/xml/encoding.h"
#include "util/xml/reader.h"
#include "util/xml/result_collector.h"
#include "util/xml/transformed_copy.h"

namespace zolt::util::xml {

// Where a parse stands between two steps, or why it ended.
struct XmlReaderContext {
  struct Element {
    XPathStep step;
    std::size_t begin = 0;
    std::size_t contentBegin = 0;
    XmlNamespaces namespaces;
    std::unordered_map<std::string, std::int64_t> children;  // how many of each name have begun
  };

  std::shared_ptr<XmlTranscoder> utf8 = makeTranscoder("UTF-8");
  std::unique_ptr<xercesc::SAX2XMLReader> parser;
  xercesc::XMLPScanToken token;
  bool moreInput = true;
  XmlEncodingHandler encoding{""};
  XmlStatus status = XmlStatus::kSuccess;
  std::string errorMessage;

  std::size_t depth = 0;       // of all open elements
  std::size_t namespaces = 0;  // that these declare
  // The document and the open elements in it, down to where nothing is looked for.
  std::vector<Element> open = std::vector<Element>(1);
  std::size_t copied = 0;  // how far a transformed copy has come
};

// A document that cannot be read though it is well-formed.
class XmlReaderHandlerException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class XmlReaderHandler final : public xercesc::DefaultHandler {
 public:
  // Goes on where the context stands. `copy` may be null.
  XmlReaderHandler(std::string_view source, const XmlQuery& root, const XmlReadOptions& options,
                   XmlReaderContext& context, TransformedCopy* copy);

  // To be called before each step of the parser: a tag is a step of its own.
  void beginStep() {
    if (context_.depth < context_.open.size()) stepBegin_ = offset();
  }
  // The rest of the source is of no interest.
  bool isFinished() const { return stopped_ || (!copy_ && results_.isComplete()); }
  XmlResultSet::Nodes takeResults() { return results_.finish(); }

  void startPrefixMapping(const XMLCh* prefix, const XMLCh* uri) override;
  void endPrefixMapping(const XMLCh*) override { --context_.namespaces; }
  void startElement(const XMLCh* uri, const XMLCh* localName, const XMLCh* qName,
                    const xercesc::Attributes& attributes) override;
  void endElement(const XMLCh* uri, const XMLCh* localName, const XMLCh* qName) override;
  void fatalError(const xercesc::SAXParseException& error) override;

  // All values are taken from the source, where that which a declaration supplies does not stand.
  void attributeDecl(const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*) override;
  void internalEntityDecl(const XMLCh*, const XMLCh*) override;
  void externalEntityDecl(const XMLCh*, const XMLCh*, const XMLCh*) override;

 private:
  bool isFollowed() const;
  bool enter(const XPathStep& element);
  void readAttributes(const xercesc::Attributes& attributes);

  std::size_t offset() const { return byteOrderMark_ + context_.parser->getSrcOffset(); }
  XmlSlice slice(std::size_t begin, std::size_t end) const;

  const std::string_view source_;
  const std::size_t byteOrderMark_;  // its length, which the parser leaves out of its offsets
  XmlReaderContext& context_;
  const bool resumable_;
  std::size_t stepBegin_ = 0;
  XmlNamespaces namespaces_;  // of the element that is about to begin

  ResultCollector results_;
  TransformedCopy* const copy_;
  const XPath stopPath_;
  XPathFollower stop_;
  bool stopped_ = false;
};

}  // namespace zolt::util::xml
