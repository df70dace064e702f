/*
 * Turns the XML text of a print template into a Vorlage in two passes. Xerces, which has to be
 * initialized beforehand, first drives a handler that builds a tree of plain elements; recursive
 * readers then walk that tree, check names, attributes and paths, and fill the result. Each
 * element keeps its line number, so that errors found in the second pass can still name the place.
 * What the template gets wrong ends the reading with a Refusal, so a caller gets a complete
 * Vorlage or none.
 */
#include "host/zoltapi/pdf/vorlage.h"

#include <algorithm>
#include <initializer_list>
#include <memory>
#include <new>
#include <string_view>
#include <xercesc/framework/MemBufInputSource.hpp>
#include <xercesc/sax/Locator.hpp>
#include <xercesc/sax/SAXParseException.hpp>
#include <xercesc/sax2/Attributes.hpp>
#include <xercesc/sax2/DefaultHandler.hpp>
#include <xercesc/sax2/SAX2XMLReader.hpp>
#include <xercesc/sax2/XMLReaderFactory.hpp>
#include <xercesc/util/OutOfMemoryException.hpp>

#include "host/zoltapi/pdf/refusal.h"
#include "host/zoltapi/pdf/shapes.h"
#include "util/return_codes.h"
#include "util/text.h"
#include "util/xml/encoding.h"

namespace zolt::host::pdf {

namespace {

using util::xml::toUtf8;
using xercesc::SAXParseException;

// A node of the tree between the two passes. It owns its children by value, and only one without
// children has a text.
struct Element {
  std::string name;
  XMLFileLoc zeile;
  Variablen attribute;
  std::string text;
  std::vector<Element> kinder;
};

[[noreturn]] void fail(XMLFileLoc zeile, const std::string& fehler) {
  throw Refusal(util::ZOLT_PRINT_DRUCKVORLAGE_NICHT_GEFUNDEN,
                "Druckvorlage, Zeile " + std::to_string(zeile) + ": " + fehler);
}

// --- From XML to elements

class ElementHandler final : public xercesc::DefaultHandler {
 public:
  const Element& root() const { return wurzel_; }

  void setDocumentLocator(const xercesc::Locator* locator) override { locator_ = locator; }

  // The root is opened while nothing else is open, so an element at depth 100 still passes and one
  // at depth 101 is refused.
  void startElement(const XMLCh*, const XMLCh*, const XMLCh* name,
                    const xercesc::Attributes& attributes) override {
    // Templates are walked through by recursion. No form is nested nearly as deep.
    if (offen_.size() == 100) fail(locator_->getLineNumber(), "Die Elemente sind zu tief geschachtelt");
    // Appending may move the earlier siblings, but those are closed and no longer pointed to. The
    // open ancestors stay where they are, so the pointers in `offen_` remain valid.
    Element& element = offen_.empty() ? wurzel_ : offen_.back()->kinder.emplace_back();
    element.name = toUtf8(name);
    element.zeile = locator_->getLineNumber();
    for (XMLSize_t i = 0; i < attributes.getLength(); ++i) {
      element.attribute[toUtf8(attributes.getQName(i))] = toUtf8(attributes.getValue(i));
    }
    offen_.push_back(&element);
    // Drops what stood before this tag, so that a leaf gets only the characters between its own
    // tags.
    text_.clear();
  }

  void endElement(const XMLCh*, const XMLCh*, const XMLCh*) override {
    // Text beside child elements, such as the indentation between them, is dropped: `a` in
    // <a>x<b/>y</a> ends up with no text. That of a leaf is kept as it stands, white space
    // included.
    if (offen_.back()->kinder.empty()) offen_.back()->text = toUtf8(text_);
    offen_.pop_back();
  }

  // Comes in pieces, which may divide a surrogate pair.
  void characters(const XMLCh* text, XMLSize_t length) override { text_.append(text, length); }

  // Without a DTD there are no entities to expand or to load.
  void startDTD(const XMLCh*, const XMLCh*, const XMLCh*) override {
    fail(locator_->getLineNumber(), "Eine DOCTYPE-Deklaration ist nicht erlaubt");
  }

  // Ill-formed XML arrives here. Warnings and recoverable errors go to the versions of
  // DefaultHandler, which do nothing.
  void fatalError(const SAXParseException& problem) override {
    fail(problem.getLineNumber(), "Kein gültiges XML (" + toUtf8(problem.getMessage()) + ")");
  }

 private:
  Element wurzel_;
  // The path from the root to the innermost open element. The pointers lead into the tree of
  // `wurzel_` and own nothing.
  std::vector<Element*> offen_;
  // Stays UTF-16 until the element ends, so that a divided surrogate pair is whole again before it
  // is converted.
  std::u16string text_;
  // Belongs to the parser, which sets it before the first element; not to be used once parsing is
  // over.
  const xercesc::Locator* locator_ = nullptr;
};

// A setting may name a file that is not there, and a broken module hold nothing but zeros.
void requireXml(const std::string& xml) {
  // A mere sieve: whatever contains a "<" goes on to the parser, which judges the rest.
  if (util::contains(xml, "<")) return;
  // Handed over without its length, the text ends at its first zero byte. One of nothing but zeros
  // therefore counts as empty.
  const std::string anfang = util::utf8Left(xml.c_str(), 200);
  throw Refusal(util::ZOLT_PRINT_DRUCKVORLAGE_NICHT_GEFUNDEN,
                anfang.empty() ? "Die Druckvorlage ist leer"
                               : "Die Druckvorlage \"" + anfang + "\" ist weder XML noch eine lesbare Datei");
}

Element parse(const std::string& xml) {
  ElementHandler handler;
  try {
    const std::unique_ptr<xercesc::SAX2XMLReader> parser(xercesc::XMLReaderFactory::createXMLReader());
    parser->setContentHandler(&handler);
    parser->setErrorHandler(&handler);
    // Without this registration startDTD would not be called, and a DOCTYPE would pass.
    parser->setLexicalHandler(&handler);
    parser->parse(
        xercesc::MemBufInputSource(reinterpret_cast<const XMLByte*>(xml.data()), xml.size(), "Druckvorlage"));
  } catch (const xercesc::OutOfMemoryException&) {
    // Xerces has a class of its own for this, which handlers of std::exception would not catch.
    throw std::bad_alloc();
  }
  // Copies the tree, as the handler that owns it ends with this function.
  return handler.root();
}

// --- From elements to the template

using Names = std::initializer_list<std::string_view>;

// Reports a missing attribute before an unknown one. One that is present but empty counts as
// given.
void checkAttributes(const Element& element, Names required, Names optional = {}) {
  for (const std::string_view name : required) {
    if (!element.attribute.contains(std::string(name))) {
      fail(element.zeile, "Bei \"" + element.name + "\" fehlt das Attribut \"" + std::string(name) + "\"");
    }
  }
  for (const auto& [name, wert] : element.attribute) {
    if (std::ranges::find(required, name) == required.end() &&
        std::ranges::find(optional, name) == optional.end()) {
      fail(element.zeile, "Unbekanntes Attribut \"" + name + "\" bei \"" + element.name + "\"");
    }
  }
}

// The fallback stands in only for an absent attribute; an empty one yields the empty string.
std::string attribute(const Element& element, const std::string& name, const std::string& fallback = {}) {
  const auto found = element.attribute.find(name);
  return found == element.attribute.end() ? fallback : found->second;
}

[[noreturn]] void failUnknown(const Element& element, const Element& parent) {
  fail(element.zeile, "Unbekanntes Element \"" + element.name + "\" in \"" + parent.name + "\"");
}

Variablen readVariablen(const Element& element) {
  Variablen variablen;
  for (const Element& kind : element.kinder) {
    if (kind.name != "variable") failUnknown(kind, element);
    checkAttributes(kind, {"name"});
    // Where a name comes twice, the later text wins.
    variablen[attribute(kind, "name")] = kind.text;
  }
  return variablen;
}

void readVariable(const Element& element, Vorlage& vorlage) {
  checkAttributes(element, {"bereich", "name"});
  const std::string bereich = attribute(element, "bereich");
  if (bereich != "global" && bereich != "lokal")
    fail(element.zeile, "Unbekannter Bereich \"" + bereich + "\"");
  (bereich == "global" ? vorlage.global : vorlage.lokal)[attribute(element, "name")] = element.text;
}

Auswahl readAuswahl(const Element& element) {
  Auswahl auswahl;
  for (const Element& kind : element.kinder) {
    if (kind.name != "bedingung") failUnknown(kind, element);
    Bedingung bedingung{attribute(kind, "auswerten"), kind.attribute, kind.text};
    // `erase` returns how many it removed. With 0 the attribute was missing, and checkAttributes
    // is called just to throw the error for that. Otherwise all remaining attributes are kept as
    // parameters, unchecked, since their names depend on the condition.
    if (!bedingung.parameter.erase("auswerten")) checkAttributes(kind, {"auswerten"});
    auswahl.push_back(std::move(bedingung));
  }
  return auswahl;
}

Kopf readKopf(const Element& element) {
  checkAttributes(element, {"titel"});
  Kopf kopf{.titel = attribute(element, "titel"), .hinweise = {}, .zeilen = {}};
  for (const Element& kind : element.kinder) {
    if (kind.name == "auswahl") {
      kopf.hinweise.push_back(readAuswahl(kind));
    } else if (kind.name == "zeile") {
      checkAttributes(kind, {"name"});
      kopf.zeilen.emplace_back(attribute(kind, "name"), kind.text);
    } else {
      failUnknown(kind, element);
    }
  }
  return kopf;
}

// A path that leads out of the group around it would never be found.
void checkPfad(const Element& element, const std::string& pfad, const std::string& kontext) {
  // The slash added to both sides makes whole path steps count: "/Umzug/Adresse2" is not within
  // "/Umzug/Adresse", though it begins with the same letters. The group's own path is accepted,
  // and with an empty `kontext` so is any path that starts with a slash.
  if (!pfad.starts_with('/') || !util::hasPrefix(pfad + '/', kontext + '/')) {
    fail(element.zeile, "\"" + pfad + "\" liegt nicht in \"" + kontext + "\"");
  }
}

// Absent attributes become empty strings, except that `labelMehrerer` falls back to the label and
// `jaWert` to "true". The two flags are set by exactly "ja"; any other value leaves them off.
Feld readFeld(const Element& element, const std::string& kontext) {
  checkAttributes(element, {"name", "label"},
                  {"labelMehrerer", "zeile", "zahlformat", "jaWert", "neinWert", "imKopf", "einheit",
                   "adresszeile", "summiert", "benennt", "kennzeichnet"});
  checkPfad(element, attribute(element, "name"), kontext);
  return {.name = attribute(element, "name"),
          .label = attribute(element, "label"),
          .labelMehrerer = attribute(element, "labelMehrerer", attribute(element, "label")),
          .zeile = attribute(element, "zeile"),
          .zahlformat = attribute(element, "zahlformat"),
          .jaWert = attribute(element, "jaWert", "true"),
          .neinWert = attribute(element, "neinWert"),
          .imKopf = attribute(element, "imKopf"),
          .einheit = attribute(element, "einheit"),
          .adresszeile = attribute(element, "adresszeile"),
          .summiert = attribute(element, "summiert"),
          .benennt = attribute(element, "benennt") == "ja",
          .kennzeichnet = attribute(element, "kennzeichnet") == "ja"};
}

// `kontext`: the group around the block.
Block readBlock(const Element& element, const std::string& kontext) {
  // The caller has to check the attributes first, because a `vordruck` and a `block` allow
  // different ones.
  Block block{
      .kontext = attribute(element, "kontext"), .text = {}, .tabelle = {}, .felder = {}, .bloecke = {}};
  if (!block.kontext.empty()) checkPfad(element, block.kontext, kontext);
  // Set even when the heading is empty, because the mere presence of the attribute makes the block
  // a candidate for a table.
  if (element.attribute.contains("tabelle")) block.tabelle = attribute(element, "tabelle");
  // A block without a `kontext` of its own passes on the one around it, against which its fields
  // and inner blocks are then checked.
  const std::string& innen = block.kontext.empty() ? kontext : block.kontext;
  for (const Element& kind : element.kinder) {
    if (kind.name == "textvariable") {
      checkAttributes(kind, {"name"});
      if (attribute(kind, "name") != "block.text")
        fail(kind.zeile, "Die einzige Textvariable ist block.text");
      block.text = kind.text;
    } else if (kind.name == "feld") {
      // Fields and inner blocks go into separate lists, so an order that mixes them could not be
      // kept.
      if (!block.bloecke.empty()) fail(kind.zeile, "Die Felder stehen vor den inneren Blöcken");
      block.felder.push_back(readFeld(kind, innen));
    } else if (kind.name == "block") {
      checkAttributes(kind, {}, {"kontext", "tabelle"});
      block.bloecke.push_back(readBlock(kind, innen));
    } else {
      failUnknown(kind, element);
    }
  }
  return block;
}

// A repeated `vorbereitung` or `kopf` replaces the earlier one, while `komponente`, `vordruck` and
// `fuss` add up in the order of the template.
void readElement(const Element& element, const Element& root, Vorlage& vorlage) {
  if (element.name == "variable") {
    readVariable(element, vorlage);
  } else if (element.name == "vorbereitung") {
    checkAttributes(element, {"klasse"});
    vorlage.vorbereitung = {"", attribute(element, "klasse"), readVariablen(element)};
  } else if (element.name == "komponente") {
    checkAttributes(element, {"name", "klasse"});
    vorlage.komponenten.push_back(
        {attribute(element, "name"), attribute(element, "klasse"), readVariablen(element)});
  } else if (element.name == "kopf") {
    vorlage.kopf = readKopf(element);
  } else if (element.name == "vordruck") {
    checkAttributes(element, {"name", "kontext"});
    vorlage.vordrucke.push_back({attribute(element, "name"), readBlock(element, "")});
  } else if (element.name == "fuss") {
    vorlage.fuss.push_back(element.text);
  } else {
    failUnknown(element, root);
  }
}

}  // namespace

Vorlage readVorlage(const std::string& xml) {
  requireXml(xml);
  const Element root = parse(xml);
  // Comes before the check of the attributes, so that some other XML document is named as such and
  // not blamed for a missing attribute.
  if (root.name != "zoltprint") fail(root.zeile, "Das ist eine andere Art von XML: \"" + root.name + "\"");
  // `ov-label` is accepted but not stored.
  checkAttributes(root, {"ov-datenart"}, {"ov-veranlagungszeitraum", "ov-label"});
  Vorlage vorlage;
  vorlage.datenart = attribute(root, "ov-datenart");
  vorlage.veranlagungszeitraum = attribute(root, "ov-veranlagungszeitraum");
  for (const Element& element : root.kinder) readElement(element, root, vorlage);
  // Presence is judged by the values read, so a `kopf` with an empty title is reported as missing,
  // too.
  for (const auto& [name, vorhanden] :
       {std::pair("vorbereitung", !vorlage.vorbereitung.klasse.empty()),
        std::pair("kopf", !vorlage.kopf.titel.empty()), std::pair("vordruck", !vorlage.vordrucke.empty())}) {
    if (!vorhanden) fail(root.zeile, std::string("Es fehlt das Element \"") + name + "\"");
  }
  // Has to wait until the last `vordruck` is read, as it is given all of them together.
  findShapes(vorlage.vordrucke);
  return vorlage;
}

}  // namespace zolt::host::pdf
