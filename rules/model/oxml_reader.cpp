/*
 * Turns payload XML into values by letting a Xerces SAX2 parser run over a start tag, the payload
 * and an end tag as one input. A handler follows the events with the path and occurrence numbers
 * of the open element, gathers its text and hands the value over when an element without children
 * ends. What the start tag of Anhaenge says about its version goes to the targets before the
 * values below it, because it decides their identifiers. Faults of form are collected and reading
 * goes on, while broken XML and exceeded limits end the parse and leave as XMLException.
 */
#include "rules/model/oxml_reader.h"

#include <memory>
#include <new>
#include <optional>
#include <stdexcept>
#include <unordered_map>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/sax2/Attributes.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/XMLChar.hpp>
#include <xercesc/util/XMLString.hpp>
#include <xercesc/util/XMLUni.hpp>
#include <xercesc/validators/schema/SchemaSymbols.hpp>

#include "rules/base/exceptions.h"
#include "rules/model/oxml_reader_debug.h"
#include "rules/model/xml_memory_source.h"

namespace ostralrules_54_0 {
namespace {

using xercesc::Attributes;
using xercesc::SAXException;
using xercesc::SAXParseException;
using xercesc::XMLString;
using xercesc::XMLUni;

// No Datenart comes near these limits: the deepest has 7 levels and paths of 120 bytes. At each element the
// parser looks through all that are open, each value is stored with its whole path, and so is each finding.
constexpr int kMaxDepth = 20;
// Checked before the slash is added: an open path of 250 bytes still takes a name of 5, which
// makes 256 with the slash, but not one of 6.
constexpr std::size_t kMaxPathLength = 256;

const ReadError kVersionNotSet{"VersionNotSet", "The version information for the model is not set."};
const ReadError kInvalidAttributesPresent{"InvalidAttributesPresent",
                                          "There are XML elements with additional invalid attributes."};
const ReadError kAnhaengeVersionNotSet{"AnhaengeVersionNotSet",
                                       "The version for the root group 'Anhaenge' is not set."};

// The parser cuts a long message where its room ends, which may be within a surrogate pair.
std::string messageText(const UniversalStringTranscoder& transcoder, const XMLCh* message) {
  std::basic_string<XMLCh> text(message ? message : u"");
  // A high surrogate lies between 0xD800 and 0xDBFF. At the very end its partner is missing, so it
  // stands for no character and is dropped.
  if (!text.empty() && (text.back() & 0xFC00) == 0xD800) text.pop_back();
  return transcoder.toUtf8(text.c_str());
}

// The address of the open element.
class OpenElement final : public IIdentifier {
 public:
  const std::string& getName() const override { return path_; }
  const IndexVector& getIndices() const override { return indices_; }
  Index getId() const override { return index::kNoContext; }
  // This object changes with each element entered or left, so whoever wants to keep an address
  // needs the clone.
  std::unique_ptr<IIdentifier> clone() const override {
    return std::make_unique<RtExternalIdentifier>(*this);
  }

  std::size_t depth() const { return levels_.size(); }

  // Numbers the element among those of the same path under the same parent. In the first G, two
  // elements A get 1 and 2; the first A in the second G gets 1 again, because that G has another
  // element number.
  void enter(std::string_view name) {
    const std::size_t parent = levels_.empty() ? 0 : levels_.back().element;
    // The length is taken before the name is appended, so that leave() can cut the path back to
    // exactly the parent's.
    levels_.push_back({path_.size(), ++elements_});
    path_ += '/';
    path_ += name;
    Siblings& siblings = siblings_[path_];
    // One entry per path is enough: elements of one path have the same depth, so an earlier parent
    // is closed before the next one opens and its count is not needed again. Parent 0 stands for
    // the top level, as element numbers begin at 1.
    if (siblings.parent != parent) siblings = {parent, 0};
    indices_.push_back(++siblings.count);
  }

  // Needs an open level; endElement() checks the depth before it calls this.
  void leave() {
    path_.resize(levels_.back().parentPathLength);
    levels_.pop_back();
    indices_.pop_back();
  }

 private:
  struct Level {
    std::size_t parentPathLength;
    std::size_t element;  // its number in the document, from 1
  };
  // The elements with one path: how many there were so far in the last element that held any.
  struct Siblings {
    std::size_t parent = 0;
    Index count = 0;
  };

  std::string path_;
  IndexVector indices_;
  std::vector<Level> levels_;
  std::size_t elements_ = 0;
  std::unordered_map<std::string, Siblings> siblings_;
};

// Serves one read: the flags and the depth start out for a fresh document and are not reset.
// Settings, targets and the error list are borrowed and must outlive it.
class NutzdatenHandler final : public xercesc::DefaultHandler {
 public:
  NutzdatenHandler(const OXMLReaderSettings& settings, const UniversalStringTranscoder& transcoder,
                   const ReadTargets& targets, ILogger& logger, std::vector<ReadError>& errors)
      : settings_(settings),
        transcoder_(transcoder),
        targets_(targets),
        logger_(logger),
        debug_(logger.isDebugEnabled()),
        errors_(errors) {}

  void startElement(const XMLCh* uri, const XMLCh* localName, const XMLCh* qName,
                    const Attributes& attributes) override;
  void endElement(const XMLCh* uri, const XMLCh* localName, const XMLCh* qName) override;
  // Comes in pieces, which may divide a surrogate pair.
  void characters(const XMLCh* chars, XMLSize_t length) override {
    // Text between or behind children is ignored, as the end of a child clears leaf_; text before
    // the first child is thrown away when that child starts.
    if (leaf_) text_.append(chars, length);
    if (depth_ == 0 && !xercesc::XMLChar1_0::isAllSpaces(chars, length)) checkBesideRoot();
  }

  void endDocument() override {
    // Still true when nothing but Nutzdaten elements came, for instance with a payload of white
    // space.
    if (first_) throw SAXException(u"Das Wurzelelement fehlt");
  }

  void warning(const SAXParseException& problem) override {
    if (logger_.isErrorEnabled()) logger_.warn(messageText(transcoder_, problem.getMessage()));
  }
  void error(const SAXParseException& problem) override {
    if (logger_.isFatalEnabled()) logger_.error(messageText(transcoder_, problem.getMessage()));
  }
  void fatalError(const SAXParseException& problem) override {
    error(problem);
    // error() only logs, after which parsing goes on. The throw is what stops the parser here, and
    // read() catches it as a SAXException.
    throw SAXParseException(problem);
  }

 private:
  // Only some payloads have anything beside their root element.
  void checkBesideRoot() const {
    if (!settings_.anhaengeBesideRoot) throw SAXException(u"Neben dem äußersten Element darf nichts stehen");
  }
  // Takes the element from name_, so it has to run while that holds the name as written; for the
  // root, this is before the configured name replaces it.
  void report(const ReadError& error) { errors_.push_back({error.key, error.text, name_}); }
  std::optional<std::string> value(const Attributes& attributes, const XMLCh* name) const;
  void readRoot(const Attributes& attributes);
  void readAnhaenge(const Attributes& attributes);
  void readReferences(const Attributes& attributes);

  void addWert();
  void addWert(const IIdentifier& identifier);

  const OXMLReaderSettings& settings_;
  const UniversalStringTranscoder& transcoder_;
  const ReadTargets& targets_;
  ILogger& logger_;
  const bool debug_;
  std::vector<ReadError>& errors_;

  OpenElement open_;
  // Whether the open path begins with Anhaenge; set at the top level and valid for everything
  // below.
  bool inAnhaenge_ = false;
  int depth_ = -1;  // 0 in the Nutzdaten element around the payload
  bool first_ = true;
  bool leaf_ = false;  // the open element has no children so far
  std::string name_;
  // Kept as UTF-16 until the element ends, because a piece converted alone could end in half a
  // surrogate pair.
  std::basic_string<XMLCh> text_;
  std::string wert_;
  std::string alias_;
  std::string referenzId_;
};

// Compares local names, so a prefix makes no difference.
bool isNutzdaten(const XMLCh* name) { return XMLString::equals(name, u"Nutzdaten"); }

void NutzdatenHandler::startElement(const XMLCh*, const XMLCh* localName, const XMLCh*,
                                    const Attributes& attributes) {
  // Counted for Nutzdaten elements too, since endElement() takes one off for each. The outer one
  // brings the depth to 0 and the root to 1, so 20 levels pass and the 21st is refused.
  if (++depth_ > kMaxDepth) throw SAXException(u"Die Elemente sind zu tief geschachtelt");
  // A second element directly below the outer Nutzdaten stands beside the root.
  if (depth_ == 1 && !first_) checkBesideRoot();
  if (isNutzdaten(localName)) return;

  leaf_ = true;
  text_.clear();
  alias_.clear();
  referenzId_.clear();
  name_.clear();
  transcoder_.appendUtf8(name_, localName);
  if (open_.getName().size() + name_.size() >= kMaxPathLength)
    throw SAXException(u"Der Pfad eines Elements ist zu lang");
  const bool anhaenge = name_ == "Anhaenge";

  if (first_) {
    first_ = false;
    readRoot(attributes);
    // The root is then no level: it never enters open_, paths begin with its children, and it
    // yields no value even if it is empty.
    if (!settings_.rootGroupLevelAsRoot) return;
    if (!anhaenge && !settings_.rootElementName.empty()) name_ = settings_.rootElementName;
  } else if (!anhaenge) {
    readReferences(attributes);
  }
  if (anhaenge) readAnhaenge(attributes);
  // Has to come before enter(), while depth 0 still means that this element is at the top. Deeper
  // elements leave the flag alone.
  if (open_.depth() == 0) inAnhaenge_ = anhaenge;
  open_.enter(name_);
}

void NutzdatenHandler::endElement(const XMLCh*, const XMLCh* localName, const XMLCh*) {
  --depth_;
  // Depth 0 here means the end of a root that was never entered, so there is no level to leave.
  if (isNutzdaten(localName) || open_.depth() == 0) return;
  // The value needs the address of the element, so it is added before leave() shortens the path.
  // Clearing leaf_ afterwards keeps the parent from being taken for a value.
  if (leaf_) addWert();
  leaf_ = false;
  open_.leave();
}

// Tells a missing attribute from an empty one, on which the callers' checks and counts depend.
std::optional<std::string> NutzdatenHandler::value(const Attributes& attributes, const XMLCh* name) const {
  const XMLCh* const text = attributes.getValue(name);
  return text ? std::optional(transcoder_.toUtf8(text)) : std::nullopt;
}

void NutzdatenHandler::readRoot(const Attributes& attributes) {
  const auto version = value(attributes, u"version");
  const auto art = value(attributes, u"art");
  const auto rabeId = value(attributes, u"rabeId");
  const auto verifikationsId = value(attributes, u"verifikationsId");

  // An empty version is passed on and also reported; a missing one is just reported.
  if (version) targets_.steuerungsInformation.setVersion(*version);
  if (!version || version->empty()) report(kVersionNotSet);
  const bool artIsName = !settings_.rootGroupLevelAsRoot || settings_.datenartName.empty();
  targets_.steuerungsInformation.setArt(art ? *art : artIsName ? name_ : settings_.datenartName);
  if (settings_.readRabeAttributes && targets_.rabeDaten) {
    if (rabeId && !rabeId->empty()) targets_.rabeDaten->setRabeId(*rabeId);
    if (verifikationsId && !verifikationsId->empty())
      targets_.rabeDaten->setVerifikationsId(*verifikationsId);
  }

  // Attributes of the XML Schema instance namespace are allowed as well. With version, art and
  // xsi:schemaLocation, 3 are known out of 3; one more of another name makes 4 and is reported.
  XMLSize_t known = version.has_value() + art.has_value() + rabeId.has_value() + verifikationsId.has_value();
  for (XMLSize_t i = 0; i < attributes.getLength(); ++i) {
    known += XMLString::equals(attributes.getURI(i), xercesc::SchemaSymbols::fgURI_XSI);
  }
  if (attributes.getLength() > known) report(kInvalidAttributesPresent);
}

// Reports at most one error, and a missing version goes before surplus attributes. In both cases
// no version is set, so the targets keep the one they had.
void NutzdatenHandler::readAnhaenge(const Attributes& attributes) {
  const auto version = value(attributes, u"version");
  if (!version || version->empty()) {
    report(kAnhaengeVersionNotSet);
  } else if (attributes.getLength() > 1) {
    report(kInvalidAttributesPresent);
  } else {
    targets_.steuerungsInformation.setAnhaengeVersion(*version);
  }
}

void NutzdatenHandler::readReferences(const Attributes& attributes) {
  if (attributes.getLength() == 0) return;
  const auto alias = value(attributes, u"alias");
  const auto referenzId = value(attributes, u"referenzId");
  // An alias together with one unknown attribute gives 2 against 1 and is reported, but the alias
  // is still used.
  if (attributes.getLength() > XMLSize_t{alias.has_value()} + referenzId.has_value()) {
    report(kInvalidAttributesPresent);
  }
  alias_ = alias.value_or("");
  referenzId_ = referenzId.value_or("");
}

void NutzdatenHandler::addWert() {
  wert_.clear();
  transcoder_.appendUtf8(wert_, text_);
  if (inAnhaenge_) {
    // Set by readAnhaenge() when the group started. Where it is empty or "1", the address stays as
    // it was read.
    const std::string& version = targets_.steuerungsInformation.getAnhaengeVersion();
    if (!version.empty() && version != "1") {
      // In the model of later versions, the group stands in a part of the same name.
      IndexVector indices = open_.getIndices();
      indices.reserve(indices.size() + 1);  // else g++ 16 warns of a place outside of it
      // The added part occurs once, so its index is 1: /Anhaenge/X/Y with [1,2,1] becomes
      // /Anhaenge/Anhaenge/X/Y with [1,1,2,1]. At least one index exists, because the group itself
      // has been entered.
      indices.insert(indices.begin() + 1, 1);
      addWert(RtExternalIdentifier("/Anhaenge" + open_.getName(), std::move(indices), index::kNoContext));
      return;
    }
  }
  addWert(open_);
}

void NutzdatenHandler::addWert(const IIdentifier& identifier) {
  if (debug_) {
    std::string indices;
    for (const Index index : identifier.getIndices()) {
      indices += (indices.empty() ? "" : ",") + std::to_string(index);
    }
    logger_.info("Fuege Element '" + identifier.getName() + "' mit Indices [" + indices +
                 "] und Wert hinzu.");
  }
  // An element without text is stored too, with an empty value. Alias and reference go under the
  // same identifier, including the level added for Anhaenge, and are left out when empty.
  targets_.daten.addWert(identifier, wert_);
  if (!alias_.empty() && targets_.aliasDaten) targets_.aliasDaten->addWert(identifier, alias_);
  if (!referenzId_.empty() && settings_.readRabeAttributes && targets_.rabeDaten) {
    targets_.rabeDaten->setReferenzId(identifier, referenzId_);
  }
}

// The element around the payload lets Anhaenge stand beside the root, since XML permits a single
// outermost element.
void parse(std::string_view nutzdaten, std::string_view startTag, NutzdatenHandler& handler,
           ParserMemory& memory) {
  const std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader(&memory));
  // The handler relies on local names and namespace URIs, which the parser supplies with this
  // feature on.
  parser->setFeature(XMLUni::fgSAX2CoreNameSpaces, true);
  parser->setFeature(XMLUni::fgSAX2CoreValidation, false);
  parser->setFeature(XMLUni::fgXercesSchema, false);
  // With this and the next setting the parser neither loads an external DTD nor resolves external
  // entities by its own default means.
  parser->setFeature(XMLUni::fgXercesLoadExternalDTD, false);
  parser->setFeature(XMLUni::fgXercesDisableDefaultEntityResolution, true);
  parser->setContentHandler(&handler);
  parser->setErrorHandler(&handler);

  MemBufSequenceInputSource source;
  source.addBuffer(startTag);
  source.addBuffer(nutzdaten);
  source.addBuffer("</Nutzdaten>");
  parser->parse(source);
}

}  // namespace

void OXMLReader::read(std::string_view nutzdaten, const ReadTargets& targets, ILogger& logger,
                      std::vector<ReadError>& errors, std::string_view startTag) const {
  if (nutzdaten.empty()) throw std::runtime_error("Die uebergebenen Nutzdaten duerfen nicht leer sein");

  ParserMemory memory;  // outlives what the parser throws
  const UniversalStringTranscoder transcoder;
  std::string failure;
  try {
    NutzdatenHandler handler(settings_, transcoder, targets, logger, errors);
    parse(nutzdaten, startTag, handler, memory);
    // Reached after a complete parse only; a failed one leaves through the catch blocks.
    if (logger.isDebugEnabled()) {
      const ISteuerungsInformation& information = targets.steuerungsInformation;
      writeReaderDebugOutput(targets.daten, information.getArt(), information.getVersion(), logger);
    }
    return;
  } catch (const SAXException& error) {
    // Covers the parser's fatal errors as well as the limits and placement rules that the handler
    // enforces.
    failure = messageText(transcoder, error.getMessage());
  } catch (const xercesc::XMLException& error) {
    // The Xerces class, not the one of the same name thrown at the end of this method.
    failure = messageText(transcoder, error.getMessage());
  } catch (const std::bad_alloc&) {
    // Passed on by itself, or the last catch block would turn lack of memory into a parse error.
    throw;
  } catch (const xercesc::OutOfMemoryException&) {
    // Xerces does not derive this class from its XMLException, so it needs its own handler.
    throw std::bad_alloc();
  } catch (...) {
    // Anything else, such as an exception from a target, ends up here and loses its own text.
    failure = "Unexpected Exception\n";
  }
  throw XMLException("", "", "", "Fehler beim Parsen des oXMLs: " + failure);
}

}  // namespace ostralrules_54_0
