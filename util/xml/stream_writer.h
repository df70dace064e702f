// Writes an XML document piece by piece.
#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace zolt::util::xml {

// Misuse of the writer. What was written before stays.
class XmlStreamWriterException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Appends to a text of the caller, which must outlive the writer. Serves one document.
//
//   XmlStreamWriter writer(xml, "UTF-8", true);
//   writer.writeStartDocument();
//   writer.writeStartElement("Liste");
//   writer.writeAttribute("version", "1");
//   writer.writeTextElement("Wert", "a & b");
//   writer.writeEndDocument();
//
// Element text and attribute values are escaped; names, raw text and the character set are the caller's
// responsibility. The bytes are written as they come: `encoding` is only what the XML declaration says.
//
// Namespaces: a name in the default namespace is written without prefix, any other URI needs a setPrefix()
// before. Where both are given, the prefix is written and the URI only documents it.
class XmlStreamWriter {
 public:
  // `indent`: every element on a line of its own (CR LF), with a tab for each element around it.
  XmlStreamWriter(std::string& target, std::string encoding, bool indent);
  XmlStreamWriter(const XmlStreamWriter&) = delete;
  XmlStreamWriter& operator=(const XmlStreamWriter&) = delete;

  // Declared on the first element, if set before it.
  void setDefaultNamespace(std::string uri);
  // True: do not declare it, the document around this piece does.
  void setDefaultNamespaceDeclared(bool declared);
  void setPrefix(std::string_view prefix, std::string_view namespaceUri);

  void writeStartDocument();
  void writeStartDocument(std::string_view version);
  void writeStartDocument(std::string_view encoding, std::string_view version);
  // Ends every element that is open.
  void writeEndDocument();

  void writeStartElement(std::string_view name);
  void writeStartElement(std::string_view namespaceUri, std::string_view name);
  void writeStartElement(std::string_view prefix, std::string_view localName, std::string_view namespaceUri);
  void writeEndElement();

  // Takes attributes, but no content and no writeEndElement().
  void writeEmptyElement(std::string_view name);
  void writeEmptyElement(std::string_view namespaceUri, std::string_view name);
  void writeEmptyElement(std::string_view prefix, std::string_view namespaceUri, std::string_view localName);

  // Only directly after the start of an element.
  void writeAttribute(std::string_view name, std::string_view value);
  void writeAttribute(std::string_view namespaceUri, std::string_view name, std::string_view value);
  void writeAttribute(std::string_view prefix, std::string_view namespaceUri, std::string_view localName,
                      std::string_view value);
  // Declare a namespace here, without a setPrefix().
  void writeNamespace(std::string_view prefix, std::string_view uri);
  void writeDefaultNamespace(std::string_view uri);

  void writeCharacters(std::string_view text);
  // A whole element; without text an empty one, or none at all.
  void writeTextElement(std::string_view name, std::string_view text);
  void writeTextElement(std::string_view namespaceUri, std::string_view name, std::string_view text);
  void writeOptionalTextElement(std::string_view name, std::string_view text);
  void writeOptionalTextElement(std::string_view namespaceUri, std::string_view name, std::string_view text);

  void writeRaw(std::string_view text);
  void writeComment(std::string_view text);
  void writeCDATA(std::string_view text);
  void writeDTD(std::string_view text);
  void writeProcessingInstruction(std::string_view target, std::string_view data);
  void writeProcessingInstruction(std::string_view text);

 private:
  enum class OpenTag { kNone, kEmptyElement, kStartElement };

  void append(std::string_view text);
  void closeStartTag();
  void startLine();
  void writeTag(std::string_view name, OpenTag kind);
  void requireOpenTag() const;
  std::string lookupPrefix(std::string_view namespaceUri) const;  // empty for the default namespace

  std::string encoding_;
  std::string& target_;
  std::vector<std::string> openElements_;                     // as written, innermost last
  std::map<std::string, std::string, std::less<>> prefixes_;  // by namespace URI
  std::string defaultNamespace_;
  bool defaultNamespaceDeclared_ = false;
  OpenTag openTag_ = OpenTag::kNone;
  bool indent_;
  bool anythingWritten_ = false;
  bool elementClosedLast_ = false;
};

}  // namespace zolt::util::xml
