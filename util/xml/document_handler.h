// The parser's own events, of which XML readers need only few. For sources only: it brings in Xerces.
#pragma once

#include <xercesc/framework/XMLDocumentHandler.hpp>

namespace zolt::util::xml {

// Does nothing at all.
class AbstractXmlDocumentHandler : public xercesc::XMLDocumentHandler {
 public:
  void docCharacters(const XMLCh*, XMLSize_t, bool) override {}
  void docComment(const XMLCh*) override {}
  void docPI(const XMLCh*, const XMLCh*) override {}
  void endDocument() override {}
  void endElement(const xercesc::XMLElementDecl&, unsigned int, bool, const XMLCh*) override {}
  void endEntityReference(const xercesc::XMLEntityDecl&) override {}
  void ignorableWhitespace(const XMLCh*, XMLSize_t, bool) override {}
  void resetDocument() override {}
  void startDocument() override {}
  void startElement(const xercesc::XMLElementDecl&, unsigned int, const XMLCh*,
                    const xercesc::RefVectorOf<xercesc::XMLAttr>&, XMLSize_t, bool, bool) override {}
  void startEntityReference(const xercesc::XMLEntityDecl&) override {}
  void XMLDecl(const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*) override {}
};

}  // namespace zolt::util::xml
