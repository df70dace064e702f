/*
 * Checks how OXMLReader turns XML text into values addressed by path and indices, and the helpers
 * it works with: the input source made of several parts, the UTF-8 transcoder and the debug texts.
 * Payload, from the support code, collects what a run delivers: values, aliases, references,
 * control data and errors. Faults of form such as a missing version are collected while reading
 * goes on. Text that is no acceptable XML ends the run with an XMLException, and lack of memory
 * with std::bad_alloc.
 */
#include "rules/model/oxml_reader.h"

#include <gtest/gtest.h>

#include <new>
#include <stdexcept>
#include <xercesc/util/OutOfMemoryException.hpp>

#include "rules/base/exceptions.h"
#include "rules/model/oxml_reader_debug.h"
#include "rules/model/xml_memory_source.h"
#include "tests/rules/model/payload_support.h"

namespace ostralrules_54_0 {
namespace {

const OXMLReaderSettings kWithRoot{.rootGroupLevelAsRoot = true, .datenartName = "Antrag"};
const OXMLReaderSettings kWithAnhaenge{.anhaengeBesideRoot = true};

std::string repeat(std::string_view text, std::size_t count) {
  std::string all;
  for (std::size_t i = 0; i < count; ++i) all += text;
  return all;
}

// Each element is numbered among the siblings of the same name, and a value is stored for elements
// without children, an empty one if there is no text. The root becomes a first level with index 1
// if rootGroupLevelAsRoot is set and is left out otherwise; rootElementName replaces its name.
// Namespace prefixes are dropped. The listing is sorted by path, so /B follows all /A even though
// it stood between them.
TEST(OXMLReader, NumbersElementsUnderTheirParent) {
  const struct {
    OXMLReaderSettings settings;
    const char* xml;
    const char* werte;
  } cases[] = {
      {kWithRoot, "<R version='1'><A><B>a</B><B>b</B></A><A><B>c</B></A></R>",
       "/R/A/B 1,1,1=a; /R/A/B 1,1,2=b; /R/A/B 1,2,1=c"},
      {{.rootGroupLevelAsRoot = true, .rootElementName = "Antrag"},
       "<x:R version='1' xmlns:x='urn:x'><x:A>a</x:A></x:R>",
       "/Antrag/A 1,1=a"},
      {{}, "<R version='1'><A>a</A><B/><A>b</A><A>c</A></R>", "/A 1=a; /A 2=b; /A 3=c; /B 1="},
      // Text belongs to an element without children, blanks included.
      {{},
       "<R version='1'> x <A> y <B> &lt;ä<!-- -->&#8364;<![CDATA[<&]]> </B> z </A></R>",
       "/A/B 1,1= <ä€<& "},
      // "Nutzdaten" counts nowhere.
      {{},
       "<Nutzdaten><R "
       "version='1'><A/><Nutzdaten><A><B>x<Nutzdaten>y</Nutzdaten>z</B></A></Nutzdaten></R></Nutzdaten>",
       "/A 1=; /A/B 2,1=xyz"},
      // From version 2 on, the Anhaenge have a level of their own in the model.
      {kWithAnhaenge,
       "<R version='1'><A>a</A></R><Anhaenge version='3'><Anhang/><Anhang><Typ>t</Typ></Anhang></Anhaenge>",
       "/A 1=a; /Anhaenge/Anhaenge/Anhang 1,1,1=; /Anhaenge/Anhaenge/Anhang/Typ 1,1,2,1=t"},
      {kWithAnhaenge, "<R version='1'/><Anhaenge version='1'><Anhang><Typ>t</Typ></Anhang></Anhaenge>",
       "/Anhaenge/Anhang/Typ 1,1,1=t"},
  };
  for (const auto& c : cases) {
    // A fresh Payload per case keeps values and errors of earlier cases out of the comparison.
    Payload payload;
    payload.read(c.xml, c.settings);
    EXPECT_EQ(listing(payload.daten), c.werte) << c.xml;
    EXPECT_TRUE(payload.errors.empty()) << c.xml;
  }
}

// The attribute art comes first, then datenartName, then the name of the root element. The last
// case shows that datenartName counts only together with rootGroupLevelAsRoot.
TEST(OXMLReader, TellsArtAndVersions) {
  const struct {
    OXMLReaderSettings settings;
    const char* xml;
    const char* art;
  } cases[] = {{kWithRoot, "<R version='20' art='X'/>", "X"},
               {kWithRoot, "<R version='20'/>", "Antrag"},
               {{.rootGroupLevelAsRoot = true}, "<R version='20'/>", "R"},
               {{.datenartName = "Antrag"}, "<R version='20'/>", "R"}};
  for (const auto& c : cases) {
    Payload payload;
    payload.read(c.xml, c.settings);
    EXPECT_EQ(payload.steuerung.art, c.art) << c.xml;
    EXPECT_EQ(payload.steuerung.version, "20");
    EXPECT_EQ(payload.steuerung.anhaengeVersion, "");
  }
}

// Reading goes on after a fault of form, and equal faults are not merged, so a key may occur
// twice. An empty version counts as missing. Namespace declarations and schemaLocation on the root
// are no fault, nor are rabeId and verifikationsId. Anhaenge need a version of their own; it does
// not reach the control data here, because they stand inside the root.
TEST(OXMLReader, CollectsFaultsOfForm) {
  const std::string xsi = " xmlns:xsi='http://www.w3.org/2001/XMLSchema-instance' xsi:schemaLocation='a b'";
  const struct {
    std::string xml;
    std::vector<std::string> keys;
  } cases[] = {
      {"<R/>", {"VersionNotSet"}},
      {"<R version='' rabeId='1' verifikationsId='2'/>", {"VersionNotSet"}},
      {"<R version='1'" + xsi + "/>", {}},
      {"<R version='1' alias='a'/>", {"InvalidAttributesPresent"}},
      {"<R version='1'><A" + xsi + "/><A alias='a' referenzId='b'/><A version='1'/></R>",
       {"InvalidAttributesPresent", "InvalidAttributesPresent"}},
      {"<R version='1'><Anhaenge/></R>", {"AnhaengeVersionNotSet"}},
      {"<R version='1'><Anhaenge version='3' alias='a'/></R>", {"InvalidAttributesPresent"}},
  };
  for (const auto& c : cases) {
    Payload payload;
    payload.read(c.xml);
    std::vector<std::string> keys;
    for (const ReadError& error : payload.errors) keys.push_back(error.key);
    EXPECT_EQ(keys, c.keys) << c.xml;
    EXPECT_EQ(payload.steuerung.anhaengeVersion, "") << c.xml;
  }
}

// An alias is stored for an element with a value, so the one on A, which has a child, is ignored.
// Identifiers and references are kept only if readRabeAttributes is set.
TEST(OXMLReader, PassesOnReferences) {
  const char* xml =
      "<R version='1' rabeId='r' verifikationsId='v'><A alias='no leaf'><B alias='b' "
      "referenzId='1'>x</B><B>y</B></A></R>";
  Payload payload;
  payload.read(xml, {.readRabeAttributes = true});
  EXPECT_EQ(listing(payload.aliasDaten), "/A/B 1,1=b");
  EXPECT_EQ(payload.rabe.rabeId, "r");
  EXPECT_EQ(payload.rabe.verifikationsId, "v");
  EXPECT_EQ(payload.rabe.referenzIds.size(), 1u);
  EXPECT_EQ(payload.rabe.getReferenzId(RtExternalIdentifier("/A/B", {1, 1}, index::kNoContext)), "1");

  Payload ignored;
  ignored.read(xml);
  EXPECT_TRUE(ignored.rabe.rabeId.empty() && ignored.rabe.referenzIds.empty());
}

TEST(OXMLReader, RefusesWhatIsNoPayload) {
  // Each parameter entity refers ten times to the one before, so %p12; stands for 10^12 copies of
  // the first. The percent sign is written as &#37; because a direct reference is not allowed
  // inside a declaration of the internal subset.
  std::string entities = "<!DOCTYPE R [<!ENTITY % p0 '<!-- -->'>";
  for (int i = 0; i < 12; ++i) {
    const std::string inner = "&#37;p" + std::to_string(i) + ";";
    entities += "<!ENTITY % p" + std::to_string(i + 1) + " '" + repeat(inner, 10) + "'>";
  }
  // With anhaengeBesideRoot the text may have two top elements, but a closing tag without its
  // opening one or an XML declaration is still refused. Nesting ends at 20 levels: 20 elements
  // inside the root are one too many. Undefined and external entities are errors and are not
  // silently left out.
  const struct {
    std::string xml;
    OXMLReaderSettings settings = {};
  } cases[] = {
      {"  "},
      {"  ", kWithAnhaenge},
      {"<Nutzdaten/>"},
      {"<R version='1'><A>a</A><B></R>"},
      {"<R version='1'><A>a</A>"},
      {"<R version='1'/><S/>"},
      {"</Nutzdaten><R version='1'/><Nutzdaten>", kWithAnhaenge},
      {"<?xml version='1.0'?><R version='1'/>", kWithAnhaenge},
      {"<R version='1'><A>\xC3\x41</A></R>"},
      {"<R version='1'><A>&unknown;</A></R>"},
      {"<!DOCTYPE R SYSTEM 'none.dtd'><R version='1'><A>&lost;</A></R>"},
      {"<!DOCTYPE R [<!ENTITY e SYSTEM 'file:///etc/passwd'>]><R version='1'><A>&e;</A></R>"},
      {entities + "%p12;]><R version='1'/>"},  // would run for days
      {repeat("<A>", 1000000) + repeat("</A>", 1000000)},
      {"<R version='1'>" + repeat("<A>", 20) + repeat("</A>", 20) + "</R>"},
      {"<R version='1'><" + repeat("A", 256) + "/></R>"},
      // The parser's message is cut within a character in one of the two.
      {"<R version='1'>&a" + repeat("\U00020000", 2000) + ";</R>"},
      {"<R version='1'>&aa" + repeat("\U00020000", 2000) + ";</R>"},
  };
  for (const auto& c : cases) {
    Payload payload;
    try {
      payload.read(c.xml, c.settings);
      // ADD_FAILURE() lets the remaining cases run. The text is cut because some cases are
      // millions of characters long.
      ADD_FAILURE() << c.xml.substr(0, 100);
    } catch (const XMLException& error) {
      EXPECT_TRUE(error.getMessage().starts_with("Fehler beim Parsen des oXMLs: ")) << error.what();
    }
  }
  EXPECT_THROW(Payload().read(""), std::runtime_error);
}

// The payload is not to blame.
TEST(OXMLReader, TellsThatMemoryRanOut) {
  // Stands in for a data store that runs out of memory, once with the standard exception for /A
  // and once with that of Xerces for other elements. Both have to leave the reader as
  // std::bad_alloc and not as a fault of the XML. The other methods just satisfy the interface.
  struct Exhausted final : IDaten {
    std::string getWert(const IIdentifier&) const override { return {}; }
    std::string getFeldPfad(const IIdentifier&) const override { return {}; }
    std::unique_ptr<IDatenIterator> createIterator() const override { return nullptr; }
    void addWert(const IIdentifier& identifier, std::string) override {
      if (identifier.getName() == "/A") throw std::bad_alloc();
      throw xercesc::OutOfMemoryException();
    }
  } exhausted;
  Payload payload;
  LoggerImpl logger;
  for (const char* const xml : {"<R version='1'><A/></R>", "<R version='1'><B/></R>"})
    EXPECT_THROW(OXMLReader({}).read(xml, {payload.steuerung, exhausted}, logger, payload.errors),
                 std::bad_alloc);
}

TEST(OXMLReader, ReadsDeepAndWidePayloads) {
  Payload deep;
  // Together with the root these are 20 levels, the deepest nesting that is accepted.
  deep.read("<R version='1'>" + repeat("<A>", 19) + "x" + repeat("</A>", 19) + "</R>");
  EXPECT_EQ(deep.daten.getWert(RtExternalIdentifier(repeat("/A", 19), IndexVector(19, 1), index::kNoContext)),
            "x");

  std::string xml = "<R version='1'>";
  // A and 100000 different names share one parent, so a count per name has to be kept, and kept
  // quickly. The final A comes after 100000 others and therefore gets the index 100001.
  for (int i = 1; i <= 100000; ++i) xml += "<A/><B" + std::to_string(i) + ">x</B" + std::to_string(i) + ">";
  Payload wide;
  wide.read(xml + "<A>last</A></R>");
  EXPECT_EQ(wide.daten.getWert(RtExternalIdentifier("/A", {100001}, index::kNoContext)), "last");
  EXPECT_EQ(wide.daten.getWert(RtExternalIdentifier("/B100000", {1}, index::kNoContext)), "x");
}

// The parser hands over text in pieces of a million units.
TEST(OXMLReader, KeepsCharactersThatAreCutInTwo) {
  // 600000 characters outside the basic plane are 1,200,000 UTF-16 units, more than one piece. The
  // leading "a" shifts all pairs by one unit, so in one of the two runs the cut falls between the
  // halves of a pair.
  for (const char* start : {"", "a"}) {
    const std::string text = start + repeat("\U0001F600", 600000);
    Payload payload;
    payload.read("<R version='1'><A>" + text + "</A></R>");
    // A plain comparison keeps gtest from printing two texts of 2.4 million bytes on failure.
    EXPECT_TRUE(payload.daten.getWert(RtExternalIdentifier("/A", {1}, index::kNoContext)) == text);
  }
}

// Reports debug as enabled and info as disabled, yet collects what arrives through info() and
// error(). The expected lines therefore show that the reader decides by isDebugEnabled() and
// writes with info(); anything sent to debug() would be lost.
class DebugLogger final : public ILogger {
 public:
  void info(const std::string& text) override { lines.push_back(text); }
  void debug(const std::string&) override {}
  void trace(const std::string&) override {}
  void warn(const std::string&) override {}
  void error(const std::string& text) override { lines.push_back("error: " + text); }
  void fatal(const std::string&) override {}
  bool isDebugEnabled() const override { return true; }
  bool isInfoEnabled() const override { return false; }
  bool isTraceEnabled() const override { return false; }
  bool isErrorEnabled() const override { return false; }
  bool isFatalEnabled() const override { return true; }
  bool isWarnEnabled() const override { return false; }

  std::vector<std::string> lines;
};

// Elements with a value are logged one by one, followed by a summary of the run as a test case.
// The value x itself appears in neither line. Text that cannot be parsed leaves one error line
// before the exception.
TEST(OXMLReader, LogsWhatItReads) {
  DebugLogger logger;
  Payload().read("<R version='1'><A><B>x</B></A></R>", {}, logger);
  EXPECT_EQ(
      logger.lines,
      (std::vector<std::string>{
          "Fuege Element '/A/B' mit Indices [1,1] und Wert hinzu.",
          "Ergebnis des oXML-Readers (R_1): <Testfall aktiv=\"ja\" nr=\"0\" beschreibung=\"Datenartversion "
          "laut oXML-Reader: R-1\" methodName=\"checkAll\"><Daten><Feld name=\"/[]/A[1]/B[1]\"/></Daten>"
          "<Ergebnis></Ergebnis></Testfall>"}));

  logger.lines.clear();
  EXPECT_THROW(Payload().read("<R", {}, logger), XMLException);
  ASSERT_EQ(logger.lines.size(), 1u);
  EXPECT_TRUE(logger.lines[0].starts_with("error: "));
}

// The context comes first, with empty brackets for kNoContext, then each step of the path with its
// index. If indices are missing, a step keeps empty brackets: the middle one for {1, 3} on three
// steps, the last one for {1} on two. A surplus index follows in brackets without a name.
TEST(OXMLReaderDebug, WritesIdentifiers) {
  const struct {
    RtExternalIdentifier identifier;
    const char* text;
  } cases[] = {{{"/A/B/C", {1, 2, 3}, 7}, "/[7]/A[1]/B[2]/C[3]"},
               {{"/A/B/C", {1, 3}, index::kNoContext}, "/[]/A[1]/B[]/C[3]"},
               {{"/A/B", {1, 2, 3}, 0}, "/[0]/A[1]/B[2]/[3]"},
               {{"/A/B", {1}, 0}, "/[0]/A[1]/B[]"},
               {{"", {}, 5}, "/[5]"}};
  for (const auto& c : cases) EXPECT_EQ(identifierText(c.identifier), c.text);
}

// A read may cross from one part into the next: four bytes come from "ab" and "cde". The empty
// part in between must not yield 0 bytes, since that means the end of the stream. The position
// counts over all parts, 2 + 0 + 3.
TEST(MemBufSequenceInputSource, ReadsItsPartsAsOneText) {
  MemBufSequenceInputSource source;
  for (const char* part : {"ab", "", "cde"}) source.addBuffer(part);
  const std::unique_ptr<xercesc::BinInputStream> stream(source.makeStream());
  XMLByte bytes[4];
  EXPECT_EQ(stream->readBytes(bytes, 4), 4u);
  EXPECT_EQ(std::string(bytes, bytes + 4), "abcd");
  EXPECT_EQ(stream->readBytes(bytes, 4), 1u);
  EXPECT_EQ(bytes[0], 'e');
  EXPECT_EQ(stream->readBytes(bytes, 4), 0u);
  EXPECT_EQ(stream->curPos(), 5u);
}

// Covers a high surrogate at the end, one followed by an ordinary character, and a low surrogate
// without its high one. None of them has a UTF-8 form. A null pointer counts as empty text.
TEST(UniversalStringTranscoder, RefusesHalfPairs) {
  const UniversalStringTranscoder transcoder;
  EXPECT_EQ(transcoder.toUtf8(nullptr), "");
  EXPECT_EQ(transcoder.toUtf8(u"a€\U0001F600b"), "a€\U0001F600b");
  for (const std::u16string& text :
       {std::u16string(u"a") + char16_t{0xD83D}, char16_t{0xD83D} + std::u16string(u"a"),
        char16_t{0xDE00} + std::u16string(u"a")}) {
    EXPECT_ANY_THROW(transcoder.toUtf8(text.c_str()));
  }
}

// Reading stops at a zero character, even if the view goes on. The long text of 300000 bytes must
// come out complete, with one unit per character. Refused are sequences that break off, that go on
// with a wrong byte, or that start with a continuation byte.
TEST(UniversalStringTranscoder, ReadsUtf8) {
  const UniversalStringTranscoder transcoder;
  EXPECT_EQ(transcoder.fromUtf8(""), u"");
  EXPECT_EQ(transcoder.fromUtf8("a€\U0001F600b"), u"a€\U0001F600b");
  EXPECT_EQ(transcoder.fromUtf8(std::string_view("a\0b", 3)), u"a");
  EXPECT_EQ(transcoder.fromUtf8(repeat("€", 100000)).size(), 100000u);
  for (const char* text : {"a\xC3", "\xC3\x41", "\x80", "\xE2\x82"})
    EXPECT_ANY_THROW(transcoder.fromUtf8(text)) << text;
}

}  // namespace
}  // namespace ostralrules_54_0
