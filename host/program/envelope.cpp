/*
 * Reads the few facts of a Transfer-XML that are needed before the plug-in sees it: some header
 * fields, the header's version and that of the payload. readEnvelope drives a Xerces SAX parser
 * step by step, and EnvelopeHandler follows the path of the open elements, fills the Envelope and
 * says when enough is known. Unacceptable XML ends in a Refusal with ZOLT_IO_PARSE_FEHLER. Xerces
 * must have been initialised before.
 */
#include "host/program/envelope.h"

#include <map>
#include <memory>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/sax2/Attributes.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/XMLUni.hpp>

#include "host/program/messages.h"
#include "util/text.h"
#include "util/xml/encoding.h"
#include "util/xml/markup_limits.h"
#include "util/xml/parser_messages.h"

namespace zolt::program {
namespace {

using namespace xercesc;
using util::xml::toUtf8;

// Writes into the given Envelope, which must outlive it. `fields_` maps the path of an element to
// the string that takes its text, so a further header field needs just another entry.
class EnvelopeHandler : public DefaultHandler {
 public:
  explicit EnvelopeHandler(Envelope& envelope)
      : fields_{{"/Ostral/TransferHeader/DatenArt", &envelope.header.datenArt},
                {"/Ostral/TransferHeader/Testmerker", &envelope.header.testmerker},
                {"/Ostral/TransferHeader/HerstellerID", &envelope.header.herstellerId}},
        envelope_(envelope) {}

  bool isDone() const { return done_; }

  void startElement(const XMLCh*, const XMLCh*, const XMLCh* name, const Attributes& attributes) override {
    // Counts every element, also those passed over, so that endElement stays in step.
    if (++depth_ > kMaxDepth)
      throw Refusal("Die Elemente der Datei sind zu tief geschachtelt.", util::ZOLT_IO_PARSE_FEHLER);
    if (depth_ > kDepth) return;
    // Cuts off a prefix, since namespaces are switched off: in "e:DatenArt" the colon is at 1 and
    // the name starts at 2. Without a colon indexOf gives -1, and the whole name remains.
    path_ += "/" + toUtf8(name + XMLString::indexOf(name, chColon) + 1);
    static const std::string nutzdaten = "/Ostral/DatenTeil/Nutzdatenblock/Nutzdaten/";
    // The first element inside Nutzdaten other than Anhaenge is the payload. It ends the reading
    // even without a version, which then stays empty; later blocks are not looked at.
    if (depth_ == kDepth && path_.starts_with(nutzdaten) && path_ != nutzdaten + "Anhaenge") {
      envelope_.nutzdatenVersion = version(attributes);
      done_ = true;
    }
    if (path_ == "/Ostral/TransferHeader") envelope_.header.version = version(attributes);
    const auto field = fields_.find(path_);
    // Also stops collecting when a child opens inside a field; such a field is not filled.
    field_ = field == fields_.end() ? nullptr : field->second;
    text_.clear();
  }

  // Comes in pieces, which may divide a character.
  void characters(const XMLCh* chars, XMLSize_t length) override {
    if (field_) text_.append(chars, length);
  }

  void endElement(const XMLCh*, const XMLCh*, const XMLCh*) override {
    // Converted only now, when the text is complete. If a field occurs twice, the later one
    // replaces the earlier.
    if (field_) *field_ = util::trimCharacterSet(toUtf8(text_));
    field_ = nullptr;
    // Compares the depth before the decrement. Only elements down to kDepth were added to the
    // path, so only they are removed: "/Ostral/TransferHeader/DatenArt" becomes
    // "/Ostral/TransferHeader".
    if (depth_-- <= kDepth) path_.resize(path_.rfind('/'));
  }

  // What a file declares once, it could use until memory runs out. The plug-in refuses it, too.
  void internalEntityDecl(const XMLCh*, const XMLCh*) override { refuseDeclaration(); }
  void externalEntityDecl(const XMLCh*, const XMLCh*, const XMLCh*) override { refuseDeclaration(); }
  void attributeDecl(const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*, const XMLCh*) override {
    refuseDeclaration();
  }

 private:
  // Of a payload's root element. What lies deeper is passed over.
  static constexpr int kDepth = 5;
  // The parser keeps some hundred bytes for each open element. The plug-in refuses the same.
  static constexpr int kMaxDepth = 300;

  [[noreturn]] static void refuseDeclaration() {
    throw Refusal("Die Datei deklariert Entitäten oder Attribute, was nicht zulässig ist.",
                  util::ZOLT_IO_PARSE_FEHLER);
  }

  static std::string version(const Attributes& attributes) {
    static const XMLCh name[] = {chLatin_v, chLatin_e, chLatin_r, chLatin_s,
                                 chLatin_i, chLatin_o, chLatin_n, 0};
    const XMLCh* value = attributes.getValue(name);
    // getValue returns null for a missing attribute, which becomes an empty version.
    return value ? util::trimCharacterSet(toUtf8(value)) : "";
  }

  const std::map<std::string, std::string*> fields_;
  Envelope& envelope_;
  std::string path_;
  // The true depth, which may exceed the number of names in `path_`.
  int depth_ = 0;
  std::string* field_ = nullptr;  // that the open element fills
  std::basic_string<XMLCh> text_;
  bool done_ = false;
};

// `place` is either empty or begins with its own space, as in " (...)", because it follows the
// sentence directly.
[[noreturn]] void refuse(const std::string& place, const XMLCh* reason) {
  throw Refusal("Die Datei ist kein gültiges XML" + place + ": " +
                    util::xml::translateParserMessage(toUtf8(reason)) + ".",
                util::ZOLT_IO_PARSE_FEHLER);
}

}  // namespace

Envelope readEnvelope(const std::string& transferXml) {
  // Runs before the parser sees the text; a non-empty answer is the reason for refusing it.
  const std::string_view excess = util::xml::findExcess(transferXml);
  if (!excess.empty()) throw Refusal(std::string(excess) + ".", util::ZOLT_IO_PARSE_FEHLER);
  const std::unique_ptr<SAX2XMLReader> reader(XMLReaderFactory::createXMLReader());
  reader->setFeature(XMLUni::fgSAX2CoreValidation, false);
  // With namespaces, the parser looks through all open elements at each new one: endless in a deep document.
  reader->setFeature(XMLUni::fgSAX2CoreNameSpaces, false);
  // Together with the next line, keeps the parser from fetching anything from outside that the
  // file refers to.
  reader->setFeature(XMLUni::fgXercesLoadExternalDTD, false);
  reader->setFeature(XMLUni::fgXercesDisableDefaultEntityResolution, true);

  Envelope envelope;
  EnvelopeHandler handler(envelope);
  reader->setContentHandler(&handler);
  // DefaultHandler throws fatal errors as SAXParseException, which is how malformed XML reaches
  // the catch below.
  reader->setErrorHandler(&handler);
  // Without this registration the handler's declaration methods would not be called, and
  // declarations would pass.
  reader->setDeclarationHandler(&handler);

  MemBufInputSource source(reinterpret_cast<const XMLByte*>(transferXml.data()), transferXml.size(),
                           "Transfer-XML");
  // The parser reads directly from `transferXml` instead of a copy, so the string must stay
  // unchanged until the loop ends.
  source.setCopyBufToStream(false);
  try {
    XMLPScanToken token;
    // Parsing in steps allows stopping at the payload, so a large delivery is not read to its end.
    // Errors further back therefore go unnoticed here.
    bool more = reader->parseFirst(source, token);
    while (more && !handler.isDone()) more = reader->parseNext(token);
  } catch (const SAXParseException& error) {
    refuse(" (" + util::xml::placeOf(error, transferXml) + ")", error.getMessage());
  } catch (const XMLException& error) {
    // An XMLException is no SAXParseException and carries no position in the document, hence the
    // empty place.
    refuse("", error.getMessage());
  }
  // Whatever was not found is still empty; describeDelivery decides whether that is acceptable.
  return envelope;
}

}  // namespace zolt::program
