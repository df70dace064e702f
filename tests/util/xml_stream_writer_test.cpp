/*
 * Compares the exact text that XmlStreamWriter produces for layout, escaping and namespaces, and
 * the messages of calls it refuses. Each case is a function that receives a writer. The helper
 * written runs it on a fresh string and returns what arrived there, with or without indentation.
 */
#include "util/xml/stream_writer.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

namespace zolt::util::xml {
namespace {

// The string is declared first because the writer refers to it and must not outlive it. An
// exception from the case passes through to the caller, which the test of refused calls needs.
std::string written(const std::function<void(XmlStreamWriter&)>& write, bool indent = false) {
  std::string text;
  XmlStreamWriter writer(text, "UTF-8", indent);
  write(writer);
  return text;
}

// The default namespace is set before the root, so R declares it and L needs no prefix. An empty
// text element still appears as <G/>, while the optional one, H, vanishes.
void writeList(XmlStreamWriter& writer) {
  writer.setDefaultNamespace("urn:u");
  writer.writeStartDocument();
  writer.writeStartElement("R");
  writer.writeStartElement("urn:u", "L");
  writer.writeTextElement("F", "x");
  writer.writeTextElement("urn:u", "G", "");
  writer.writeOptionalTextElement("H", "");
  writer.writeEndElement();
  writer.writeStartElement("M");
  // M and R are still open here; ending the document closes both, innermost first.
  writer.writeEndDocument();
}

// Indented output puts \r\n between elements and one tab per level, but keeps a text element on
// one line and ends without a line break.
TEST(XmlStreamWriter, LaysOutADocument) {
  EXPECT_EQ(written(writeList, true),
            "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\r\n"
            "<R xmlns=\"urn:u\">\r\n"
            "\t<L>\r\n"
            "\t\t<F>x</F>\r\n"
            "\t\t<G/>\r\n"
            "\t</L>\r\n"
            "\t<M></M>\r\n"
            "</R>");
  EXPECT_EQ(written(writeList),
            "<?xml version=\"1.0\" encoding=\"UTF-8\"?>"
            "<R xmlns=\"urn:u\"><L><F>x</F><G/></L><M></M></R>");
}

TEST(XmlStreamWriter, EscapesWhatWouldBeMarkup) {
  // Text and attributes differ: only attributes escape the double quote. A \r in text becomes
  // &#13;, since a parser would read a raw one as \n. In CDATA, "]]>" is split over two sections.
  // The processing instruction with one argument is written as it stands, the one with two escapes
  // "?>".
  const struct {
    std::function<void(XmlStreamWriter&)> write;
    std::string_view text;
  } cases[] = {
      {[](auto& w) { w.writeCharacters("<&>\"'ä\r\n"); }, "&lt;&amp;&gt;\"'ä&#13;\n"},
      {[](auto& w) {
         // The tag stays open for attributes until a later call ends it, here the end of the
         // document.
         w.writeEmptyElement("e");
         w.writeAttribute("a", "<&>\"'ä\n");
         w.writeEndDocument();
       },
       "<e a=\"&lt;&amp;&gt;&quot;'ä\n\"/>"},
      {[](auto& w) { w.writeComment("a-->b-->"); }, "<!--a--&gt;b--&gt;-->"},
      {[](auto& w) { w.writeCDATA("a]]>b"); }, "<![CDATA[a]]]]><![CDATA[>b]]>"},
      {[](auto& w) { w.writeProcessingInstruction("t", "a?>b"); }, "<?t a?&gt;b?>"},
      {[](auto& w) { w.writeProcessingInstruction("t a?>b"); }, "<?t a?>b?>"},
      {[](auto& w) { w.writeDTD("r"); }, "<!DOCTYPE r>"},
      {[](auto& w) { w.writeRaw("<&>"); }, "<&>"},
      {[](auto& w) { w.writeStartDocument("ISO-8859-15", "1.1"); },
       "<?xml version=\"1.1\" encoding=\"ISO-8859-15\"?>"},
  };
  for (const auto& c : cases) EXPECT_EQ(written(c.write), c.text);
}

TEST(XmlStreamWriter, WritesNamespaces) {
  const auto write = [](XmlStreamWriter& writer) {
    writer.setDefaultNamespace("urn:u");
    // Counts urn:u as declared already, so the output has no xmlns="urn:u", and c, which lies in
    // it, gets no prefix.
    writer.setDefaultNamespaceDeclared(true);
    writer.setPrefix("x", "urn:x");
    writer.writeStartElement("urn:x", "a");
    writer.writeNamespace("x", "urn:x");
    writer.writeDefaultNamespace("urn:d");
    writer.writeAttribute("urn:x", "b", "1");
    writer.writeAttribute("urn:u", "c", "2");
    writer.writeAttribute("y", "urn:y", "d", "3");
    writer.writeEmptyElement("urn:x", "e");
    writer.writeEmptyElement("", "urn:y", "f");
    // Here the namespace comes last, after the name, while the calls above take it before the
    // name. The prefix y was never set; a prefix passed directly is written as given.
    writer.writeStartElement("y", "g", "urn:y");
    writer.writeEndDocument();
  };
  EXPECT_EQ(written(write),
            "<x:a xmlns:x=\"urn:x\" xmlns=\"urn:d\" x:b=\"1\" c=\"2\" y:d=\"3\"><x:e/><f/><y:g></y:g></x:a>");
}

TEST(XmlStreamWriter, RefusesWhatDoesNotFit) {
  const struct {
    std::function<void(XmlStreamWriter&)> write;
    std::string_view message;
  } cases[] = {
      {[](auto& w) {
         w.writeStartElement("a");
         // Even empty text ends the start tag, so the attribute after it has no element to go to.
         w.writeCharacters("");
         w.writeAttribute("b", "");
       },
       "Kann Attribut nicht schreiben, weil kein aktuelles Element vorhanden ist"},
      {[](auto& w) {
         // An empty element counts as closed at once, so there is nothing left to end.
         w.writeEmptyElement("a");
         w.writeEndElement();
       },
       "Fehler beim schreiben eines Elementendes: Es gibt kein offenes Element."},
      {[](auto& w) { w.writeStartElement("urn:x", "a"); }, "Namensraum nicht gefunden"},
  };
  for (const auto& c : cases) {
    try {
      written(c.write);
      // ADD_FAILURE lets the remaining cases run, where FAIL would leave the test.
      ADD_FAILURE() << c.message;
    } catch (const XmlStreamWriterException& error) {
      EXPECT_EQ(error.what(), c.message);
    }
  }
}

}  // namespace
}  // namespace zolt::util::xml
