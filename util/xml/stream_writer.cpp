/*
 * Appends XML to the given string, piece by piece. A tag stays open after writeTag() so that
 * attributes and namespace declarations can follow; the next content, tag or end closes it through
 * closeStartTag(). The names of open elements lie on a stack, which gives writeEndElement() its
 * name and startLine() its indentation. Prefixes must be known through setPrefix() before a
 * namespace other than the default one is used by its URI.
 */
#include "util/xml/stream_writer.h"

#include <utility>

#include "util/text.h"

namespace zolt::util::xml {

namespace {

enum class Place { kText, kAttribute };

// What stands for a character that would be lost or markup there; empty for one that stands for itself.
std::string_view referenceFor(char character, Place place) {
  switch (character) {
    case '&':
      return "&amp;";
    case '<':
      return "&lt;";
    case '>':
      return "&gt;";
    case '"':
      // Values are written in double quotes, so only there would this character end the text.
      return place == Place::kAttribute ? "&quot;" : "";
    case '\r':
      return "&#13;";  // readers take a bare one for a line feed
    default:
      return "";
  }
}

void appendEscaped(std::string& target, std::string_view text, Place place) {
  std::size_t written = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const std::string_view reference = referenceFor(text[i], place);
    if (reference.empty()) continue;
    // Copies the run since the last reference in one go. For "a<b" this adds "a" and "&lt;" at
    // index 1, and the append after the loop adds "b".
    target.append(text, written, i - written).append(reference);
    written = i + 1;
  }
  target.append(text, written);
}

std::string qualifiedName(std::string_view prefix, std::string_view localName) {
  return std::string(prefix).append(":").append(localName);
}

}  // namespace

XmlStreamWriter::XmlStreamWriter(std::string& target, std::string encoding, bool indent)
    : encoding_(std::move(encoding)), target_(target), indent_(indent) {}

void XmlStreamWriter::setDefaultNamespace(std::string uri) { defaultNamespace_ = std::move(uri); }

// True keeps writeTag() from declaring the default namespace; names in it are still written
// without a prefix.
void XmlStreamWriter::setDefaultNamespaceDeclared(bool declared) { defaultNamespaceDeclared_ = declared; }

void XmlStreamWriter::setPrefix(std::string_view prefix, std::string_view namespaceUri) {
  // Keyed by URI, so a second prefix for the same one replaces the first. Nothing is written here;
  // the declaration needs writeNamespace().
  prefixes_.insert_or_assign(std::string(namespaceUri), std::string(prefix));
}

void XmlStreamWriter::writeStartDocument() { writeStartDocument("1.0"); }

void XmlStreamWriter::writeStartDocument(std::string_view version) { writeStartDocument(encoding_, version); }

// The encoding is only named in the declaration; the texts are appended without conversion.
void XmlStreamWriter::writeStartDocument(std::string_view encoding, std::string_view version) {
  std::string data = "version=\"";
  data.append(version).append("\" encoding=\"").append(encoding).append("\"");
  writeProcessingInstruction("xml", data);
}

void XmlStreamWriter::writeEndDocument() {
  // An empty element is not on the stack, so as the last thing written it would stay without its
  // "/>" if only the loop ran.
  closeStartTag();
  while (!openElements_.empty()) writeEndElement();
}

void XmlStreamWriter::writeStartElement(std::string_view name) {
  // Before the name goes on the stack, so that the indentation counts only the elements around
  // this one: none for the root, one tab for its children.
  writeTag(name, OpenTag::kStartElement);
  openElements_.emplace_back(name);
}

void XmlStreamWriter::writeStartElement(std::string_view namespaceUri, std::string_view name) {
  const std::string prefix = lookupPrefix(namespaceUri);
  writeStartElement(prefix.empty() ? std::string(name) : qualifiedName(prefix, name));
}

// The local name comes second here and the third argument is ignored. In writeEmptyElement() and
// writeAttribute() the local name follows the namespace.
void XmlStreamWriter::writeStartElement(std::string_view prefix, std::string_view localName,
                                        std::string_view) {
  writeStartElement(qualifiedName(prefix, localName));
}

void XmlStreamWriter::writeEndElement() {
  closeStartTag();
  if (openElements_.empty()) {
    throw XmlStreamWriterException("Fehler beim schreiben eines Elementendes: Es gibt kein offenes Element.");
  }
  const std::string name = std::move(openElements_.back());
  // Popped before the line starts, so the end tag gets the same indentation as its start tag.
  openElements_.pop_back();
  // Only after a child element. An end tag right after text stays on its line, as a break would
  // become part of the value.
  if (elementClosedLast_) startLine();
  append("</");
  append(name);
  append(">");
  elementClosedLast_ = true;
}

// Not put on the stack, so no writeEndElement() belongs to it; attributes can still follow.
void XmlStreamWriter::writeEmptyElement(std::string_view name) { writeTag(name, OpenTag::kEmptyElement); }

void XmlStreamWriter::writeEmptyElement(std::string_view namespaceUri, std::string_view name) {
  writeEmptyElement(lookupPrefix(namespaceUri), namespaceUri, name);
}

void XmlStreamWriter::writeEmptyElement(std::string_view prefix, std::string_view,
                                        std::string_view localName) {
  writeEmptyElement(prefix.empty() ? std::string(localName) : qualifiedName(prefix, localName));
}

void XmlStreamWriter::writeAttribute(std::string_view name, std::string_view value) {
  requireOpenTag();
  append(" ");
  append(name);
  append("=\"");
  appendEscaped(target_, value, Place::kAttribute);
  append("\"");
}

void XmlStreamWriter::writeAttribute(std::string_view namespaceUri, std::string_view name,
                                     std::string_view value) {
  // Checked before the lookup too, so that a missing tag is reported rather than an unknown
  // namespace.
  requireOpenTag();
  const std::string prefix = lookupPrefix(namespaceUri);
  writeAttribute(prefix.empty() ? std::string(name) : qualifiedName(prefix, name), value);
}

void XmlStreamWriter::writeAttribute(std::string_view prefix, std::string_view, std::string_view localName,
                                     std::string_view value) {
  writeAttribute(qualifiedName(prefix, localName), value);
}

void XmlStreamWriter::writeNamespace(std::string_view prefix, std::string_view uri) {
  // Being an attribute, a declaration needs an open tag, and its URI is escaped.
  writeAttribute(qualifiedName("xmlns", prefix), uri);
}

void XmlStreamWriter::writeDefaultNamespace(std::string_view uri) { writeAttribute("xmlns", uri); }

void XmlStreamWriter::writeCharacters(std::string_view text) {
  closeStartTag();
  appendEscaped(target_, text, Place::kText);
  // appendEscaped() writes past append(), so the flag that startLine() relies on is set here.
  anythingWritten_ = true;
}

void XmlStreamWriter::writeTextElement(std::string_view name, std::string_view text) {
  // Gives "<name/>" instead of a start and an end tag; the optional variants write nothing at all
  // in this case.
  if (text.empty()) return writeEmptyElement(name);
  writeStartElement(name);
  writeCharacters(text);
  writeEndElement();
}

void XmlStreamWriter::writeTextElement(std::string_view namespaceUri, std::string_view name,
                                       std::string_view text) {
  if (text.empty()) return writeEmptyElement(namespaceUri, name);
  writeStartElement(namespaceUri, name);
  writeCharacters(text);
  writeEndElement();
}

void XmlStreamWriter::writeOptionalTextElement(std::string_view name, std::string_view text) {
  if (!text.empty()) writeTextElement(name, text);
}

void XmlStreamWriter::writeOptionalTextElement(std::string_view namespaceUri, std::string_view name,
                                               std::string_view text) {
  if (!text.empty()) writeTextElement(namespaceUri, name, text);
}

// Nothing is escaped, so the text must already be valid markup. It cannot add attributes, because
// the tag is closed first.
void XmlStreamWriter::writeRaw(std::string_view text) {
  closeStartTag();
  append(text);
}

void XmlStreamWriter::writeComment(std::string_view text) {
  writeRaw("<!--");
  // Keeps the text from ending the comment early: "a-->b" is written as "a--&gt;b".
  append(replaceAllText(text, "-->", "--&gt;"));
  append("-->");
}

void XmlStreamWriter::writeCDATA(std::string_view text) {
  writeRaw("<![CDATA[");
  // Splits the end mark over two sections, as nothing can be escaped inside one. "a]]>b" becomes a
  // section with "a]]" and one with ">b", which read together give the original.
  append(replaceAllText(text, "]]>", "]]]]><![CDATA[>"));
  append("]]>");
}

void XmlStreamWriter::writeDTD(std::string_view text) {
  writeRaw("<!DOCTYPE ");
  append(text);
  append(">");
}

void XmlStreamWriter::writeProcessingInstruction(std::string_view target, std::string_view data) {
  // Only the data is guarded against an early end; the overload with one argument writes its text
  // as it is.
  writeProcessingInstruction(std::string(target).append(" ").append(replaceAllText(data, "?>", "?&gt;")));
}

void XmlStreamWriter::writeProcessingInstruction(std::string_view text) {
  closeStartTag();
  startLine();
  append("<?");
  append(text);
  append("?>");
}

void XmlStreamWriter::append(std::string_view text) {
  target_ += text;
  anythingWritten_ = true;
}

void XmlStreamWriter::closeStartTag() {
  // Without an open tag this does nothing, so every method that writes content can call it first.
  if (openTag_ != OpenTag::kNone) append(openTag_ == OpenTag::kStartElement ? ">" : "/>");
  openTag_ = OpenTag::kNone;
}

// Nothing at the very beginning, so that a document does not open with an empty line.
void XmlStreamWriter::startLine() {
  if (!indent_ || !anythingWritten_) return;
  append("\r\n");
  // One tab for each element still open.
  target_.append(openElements_.size(), '\t');
}

// The default namespace is declared on the first element or never.
void XmlStreamWriter::writeTag(std::string_view name, OpenTag kind) {
  closeStartTag();
  startLine();
  append("<");
  append(name);
  // Must be set before the namespace is written below, since writeAttribute() throws without an
  // open tag.
  openTag_ = kind;
  // An empty element counts as closed, so the end tag of its parent goes on a new line.
  elementClosedLast_ = kind == OpenTag::kEmptyElement;
  // The flag is set by the first tag even if there is no default namespace yet; one given later is
  // not declared by itself.
  if (!std::exchange(defaultNamespaceDeclared_, true) && !defaultNamespace_.empty()) {
    writeDefaultNamespace(defaultNamespace_);
  }
}

void XmlStreamWriter::requireOpenTag() const {
  if (openTag_ == OpenTag::kNone) {
    throw XmlStreamWriterException(
        "Kann Attribut nicht schreiben, weil kein aktuelles Element vorhanden ist");
  }
}

std::string XmlStreamWriter::lookupPrefix(std::string_view namespaceUri) const {
  // An empty URI also ends here as long as no default namespace is set, and the name stays without
  // a prefix.
  if (namespaceUri == defaultNamespace_) return "";
  const auto found = prefixes_.find(namespaceUri);
  // An empty prefix counts as unknown, because names without one are kept for the default
  // namespace.
  if (found == prefixes_.end() || found->second.empty()) {
    throw XmlStreamWriterException("Namensraum nicht gefunden");
  }
  return found->second;
}

}  // namespace zolt::util::xml
