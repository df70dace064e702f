/*
 * Runs the Xerces parser step by step over a source and turns the outcome into a result set. The
 * public functions lead to read, which creates a handler for this one reading and lets parse drive
 * the parser until the handler is finished or the input ends. The parser and its position live in
 * the context, so a caller who keeps the context can go on with a new handler. Errors in the
 * document become a status and a message in that context; the functions that return a plain string
 * turn them into std::runtime_error.
 */
#include "util/xml/reader.h"

#include <new>
#include <stdexcept>
#include <string_view>
#include <utility>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/XMLUni.hpp>

#include "util/xml/document_handler.h"
#include "util/xml/markup_limits.h"
#include "util/xml/parser_messages.h"
#include "util/xml/reader_handler.h"

namespace zolt::util::xml {

namespace {

using xercesc::XMLUni;

// XML 1.1 has more white space, and characters that no document in XML 1.0 can take over.
class XmlDeclaration final : public AbstractXmlDocumentHandler {
 public:
  // Keeps a reference, so the handler must outlive this object. It belongs to the context, where
  // the declared encoding can still be asked for after the parse.
  explicit XmlDeclaration(XmlEncodingHandler& handler) : handler_(handler) {}
  void XMLDecl(const XMLCh* version, const XMLCh* encoding, const XMLCh*, const XMLCh*) override {
    // Either pointer may be null when the declaration leaves that part out. The encoding comes
    // first, so a document that is wrong in both is reported as kEncoding, not as kForbidden.
    if (encoding) handler_.XMLDecl(toUtf8(encoding));
    if (version && std::u16string_view(version) != u"1.0") {
      throw XmlReaderHandlerException("Die XML-Daten sind in XML " + toUtf8(version) +
                                      " geschrieben, gelesen wird nur XML 1.0");
    }
  }

 private:
  XmlEncodingHandler& handler_;
};

std::unique_ptr<xercesc::SAX2XMLReader> makeParser() {
  std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader());
  // Knows document types, but no schemas: the fastest that reports what is declared.
  parser->setProperty(XMLUni::fgXercesScannerName, const_cast<XMLCh*>(XMLUni::fgDGXMLScanner));
  // getSrcOffset depends on this, and with it every slice that the handler cuts from the source.
  parser->setFeature(XMLUni::fgXercesCalculateSrcOfs, true);
  parser->setFeature(XMLUni::fgSAX2CoreNameSpaces, true);
  parser->setFeature(XMLUni::fgSAX2CoreNameSpacePrefixes, true);  // reports all attributes that are written
  parser->setFeature(XMLUni::fgSAX2CoreValidation, false);
  parser->setFeature(XMLUni::fgXercesLoadExternalDTD, false);
  // Together with the line before, this keeps the parser from opening files or addresses that a
  // document refers to.
  parser->setFeature(XMLUni::fgXercesDisableDefaultEntityResolution, true);
  return parser;
}

// Bytes of another encoding stop a parser that expects UTF-8 before it comes to the declaration that names
// it. This one gets to see nothing else.
void readDeclaration(std::string_view source, XmlDeclaration& declaration) {
  // In `<?xml version="1.0"?>` the bracket stands at 20, so 22 bytes are asked for; substr takes
  // fewer where the source ends. In little-endian UTF-16 the extra byte is the second half of the
  // bracket.
  const std::string_view begin = source.substr(0, source.find('>') + 2);  // a character may have two bytes
  const xercesc::MemBufInputSource input(reinterpret_cast<const XMLByte*>(begin.data()), begin.size(),
                                         "XML Document");
  xercesc::XMLPScanToken token;
  // A parser of its own, because the one in the context has just failed in the middle of its
  // parse.
  const std::unique_ptr<xercesc::SAX2XMLReader> parser = makeParser();
  parser->installAdvDocHandler(&declaration);
  parser->parseFirst(input, token);
}

// The first step, up to the root element.
bool startParse(std::string_view source, std::string_view expectedEncoding, XmlReaderContext& context) {
  xercesc::MemBufInputSource input(reinterpret_cast<const XMLByte*>(source.data()), source.size(),
                                   "XML Document");
  // The parser reads the caller's bytes in place, not a copy. The source must stay unchanged until
  // the last step of the last reading with this context.
  input.setCopyBufToStream(false);
  if (!expectedEncoding.empty()) {
    // Made only to learn whether the encoding is known, and dropped at once.
    if (!makeTranscoder(std::string(expectedEncoding))) {
      throw WrongEncodingException("Konnte Transcoder fuer \"" + std::string(expectedEncoding) +
                                   "\" nicht initialisieren");
    }
    input.setEncoding(toXMLCh(expectedEncoding, *context.utf8).c_str());
  }
  // Has to come before the declaration handler is installed, since that one writes into this
  // object during parseFirst.
  context.encoding = XmlEncodingHandler(expectedEncoding);
  XmlDeclaration declaration(context.encoding);
  context.parser->installAdvDocHandler(&declaration);
  try {
    const bool moreInput = context.parser->parseFirst(input, context.token);
    // The declaration handler lives in this function, the parser beyond it. Left installed, it
    // would be a dangling pointer in the following steps.
    context.parser->removeAdvDocHandler(&declaration);
    return moreInput;
  } catch (const xercesc::SAXParseException&) {
    // If the declaration names a wrong encoding or version, the exception from here takes the
    // place of the parser's error, and the caller learns the real cause. If nothing is thrown, the
    // parser's own error goes on.
    readDeclaration(source, declaration);
    throw;
  }
}

// Until the handler has what it wants or the source ends. After an exception the parse cannot go on.
void parse(std::string_view source, std::string_view expectedEncoding, XmlReaderContext& context,
           XmlReaderHandler& handler) {
  // A parser in the context means that an earlier reading has begun. Limits and declaration were
  // dealt with then.
  const bool fresh = !context.parser;
  if (fresh) {
    const std::string_view excess = findExcess(source);
    if (!excess.empty()) throw XmlReaderHandlerException(std::string(excess));
    context.parser = makeParser();
  }
  // Set again for each reading, because the handler of the reading before no longer exists.
  context.parser->setContentHandler(&handler);
  context.parser->setErrorHandler(&handler);
  context.parser->setDeclarationHandler(&handler);

  // The context holds false while the parser works. If a step throws, it stays so, and a later
  // reading with this context does not touch the broken parse.
  bool moreInput = std::exchange(context.moreInput, false);
  if (fresh) moreInput = startParse(source, expectedEncoding, context);
  // Asked before each step, so the parser halts right behind the tag that finished the reading,
  // and the next reading starts there.
  while (moreInput && !handler.isFinished()) {
    handler.beginStep();
    moreInput = context.parser->parseNext(context.token);
  }
  context.moreInput = moreInput;
}

std::string describe(const XMLCh* message) {
  return " Nachricht: \"" + translateParserMessage(toUtf8(message)) + '"';
}

// The handler is created outside the try block, so an exception about a bad path reaches the
// caller instead of becoming a status. Status and message are kept in the context: a reading that
// follows a failed one reports the same error again.
XmlResultSet read(std::string_view source, const XmlQuery& root, const XmlReadOptions& options,
                  XmlReaderContext& context, TransformedCopy* copy) {
  XmlReaderHandler handler(source, root, options, context, copy);
  const auto fail = [&](XmlStatus status, std::string message) {
    context.status = status;
    context.errorMessage = std::move(message);
  };
  const std::string failure = "Fehler beim Einlesen der XML-Daten";
  try {
    parse(source, options.expectedEncoding, context, handler);
  } catch (const xercesc::OutOfMemoryException&) {
    // Want of memory says nothing about the document, so it is thrown on and not stored as a
    // status.
    throw std::bad_alloc();
  } catch (const xercesc::XMLException& error) {
    fail(XmlStatus::kParser,
         failure + ". Code: " + std::to_string(error.getCode()) + describe(error.getMessage()));
  } catch (const xercesc::SAXParseException& error) {
    fail(XmlStatus::kMalformed,
         failure + " in " + placeOf(error, source) + "." + describe(error.getMessage()));
  } catch (const WrongEncodingException& error) {
    fail(XmlStatus::kEncoding, error.what());
  } catch (const XmlReaderHandlerException& error) {
    fail(XmlStatus::kForbidden, error.what());
  }
  // Values found before a syntax error are still handed out. For the other errors the result set
  // gets no nodes.
  const bool readable = context.status == XmlStatus::kSuccess || context.status == XmlStatus::kMalformed;
  return XmlResultSet(context.status, context.errorMessage,
                      readable ? std::make_shared<XmlResultSet::Nodes>(handler.takeResults()) : nullptr,
                      context.encoding.isEncodingDeclared());
}

[[noreturn]] void throwReadError(std::string_view xpath, const std::string& message) {
  throw std::runtime_error("Fehler beim Lesen der XML-Daten (XPath: " + std::string(xpath) + "): " + message);
}

// The result of a reading for one value, which may stand before an error.
XmlResultSet readFirst(std::string_view source, std::string_view xpath) {
  XmlQuery root;
  // The path is the single child of an empty root, which is why the value is asked for at index 0.
  root.addChild(XmlQuery(std::string(xpath), 1));
  XmlResultSet result = readXmlResultSet(source, root);
  if (result.hasError() && !result.hasValue(0)) throwReadError(xpath, result.getErrorMessage());
  return result;
}

}  // namespace

// Callers see the context as an incomplete type and cannot create one themselves.
std::shared_ptr<XmlReaderContext> newXmlReaderContext() { return std::make_shared<XmlReaderContext>(); }

XmlResultSet readXmlResultSet(std::string_view source, const XmlQuery& root, const XmlReadOptions& options) {
  // Serves when the caller brings no context. It ends with this call, so such a reading cannot be
  // continued.
  XmlReaderContext ownContext;
  return read(source, root, options, options.context ? *options.context : ownContext, nullptr);
}

XmlResultSet readXmlWithTransformations(std::string_view source, const XmlQuery& root,
                                        TransformationRegistry& registry, std::string& output,
                                        const XmlReadOptions& options) {
  XmlReaderContext ownContext;
  XmlReaderContext& context = options.context ? *options.context : ownContext;
  TransformedCopy copy(source, context.copied, registry, output);
  XmlResultSet result = read(source, root, options, context, &copy);
  // More input counts only if the caller keeps the context. Without one, a reading that halts at
  // the stop path still gets the rest of the source copied. After an error nothing more is
  // appended.
  const bool goesOn = options.context && context.moreInput;
  if (!result.hasError() && !goesOn) copy.copyUpTo(source.size());
  return result;
}

std::string readXmlString(std::string_view source, std::string_view xpath) {
  try {
    return readFirst(source, xpath).getString(0);
  } catch (const XmlResultSet::ParseException& error) {
    throwReadError(xpath, error.what());
  }
}

std::string readXmlRaw(std::string_view source, std::string_view xpath) {
  // Copies the slice, so the returned string does not depend on the source. A path that selects
  // nothing gives an empty string.
  return std::string(readFirst(source, xpath).getRawValue(0).value_or(XmlSlice()));
}

std::string transformXml(std::string_view source, std::string_view xpath, std::string_view replacement) {
  TransformationRegistry registry;
  registry.addStaticTransformation(std::string(xpath), std::string(replacement));
  std::string output;
  // The empty query collects nothing; the copy alone keeps the handler following elements. If the
  // path selects b, `<a><b>1</b></a>` with the replacement 2 becomes `<a><b>2</b></a>`. After an
  // error the partial output is dropped.
  const XmlResultSet result = readXmlWithTransformations(source, XmlQuery(), registry, output);
  if (result.hasError()) {
    throw std::runtime_error("Fehler beim Transformieren der XML-Daten (XPath: " + std::string(xpath) +
                             "): " + result.getErrorMessage());
  }
  return output;
}

}  // namespace zolt::util::xml
