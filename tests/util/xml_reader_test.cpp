/*
 * Runs the XML reader on small sources and checks what it finds. A tree of XmlQuery objects says
 * what to look for, and readXmlResultSet returns slices of the source in the source's own
 * encoding. It tells failures by a status and a German message, while the calls for a single value
 * or a transformation throw. A context passed from one call to the next lets a second reading go
 * on where the first stopped. The last tests copy a source to an output while replacing the
 * contents of matched elements.
 */
#include "util/xml/reader.h"

#include <gtest/gtest.h>
#include <iconv.h>

#include <stdexcept>
#include <string>
#include <vector>

namespace zolt::util::xml {
namespace {

// Builds a query with children, whose paths are relative to each match of their parent. A maxCount
// of -1 sets no limit.
XmlQuery query(const std::string& path, std::int64_t maxCount, const std::vector<XmlQuery>& children) {
  XmlQuery query(path, maxCount);
  for (const XmlQuery& child : children) query.addChild(child);
  return query;
}

// The children are the actual queries, and their order gives the index that getResultSets,
// getValueCount and getOuterSlice take.
XmlQuery rootOf(const std::vector<XmlQuery>& children) { return query("/", XmlQuery::kNoLimit, children); }

// Copies the slices into strings, so that they compare with Texts.
std::vector<std::string> values(const XmlResultSet& set, std::string_view path) {
  const auto slices = set.getValueSlices(path);
  return {slices.begin(), slices.end()};
}

using Texts = std::vector<std::string>;

TEST(XmlReader, FindsTheBlocksOfAMessageWithTheirHeaders) {
  // The block in Kopf and the one in the second DatenTeil must not be found, which leaves three.
  // The header and its id carry a prefix that the queries leave out, and version has blanks around
  // its equals sign.
  const std::string xml = R"(<?xml version="1.0" encoding="UTF-8"?>
<Ostral xmlns="urn:o" xmlns:x="urn:x">
  <Kopf><Nutzdatenblock><NutzdatenHeader version="0"/></Nutzdatenblock></Kopf>
  <DatenTeil><Nutzdatenblock>
    <x:NutzdatenHeader a="" version = '11'>
      <NutzdatenTicket>1</NutzdatenTicket><NutzdatenTicket>2</NutzdatenTicket>
      <Empfaenger x:id="F">9198</Empfaenger>
      <Zusatz><Info>a</Info><Info>b</Info></Zusatz><Zusatz><Info>c</Info></Zusatz>
    </x:NutzdatenHeader>
    <Nutzdaten><E10 v="&lt;"><!-- > --><![CDATA[<x>]]>ä&amp;</E10></Nutzdaten>
  </Nutzdatenblock><Nutzdatenblock/><Nutzdatenblock><Nutzdaten/><Nutzdaten></Nutzdaten></Nutzdatenblock></DatenTeil>
  <DatenTeil><Nutzdatenblock/></DatenTeil>
</Ostral>)";
  // The second child of the root selects the DatenTeil itself, the first one the blocks inside it:
  // a match of one query must not hide what lies within it from another.
  const XmlQuery root =
      rootOf({query("/Ostral[1]/DatenTeil[1]/Nutzdatenblock", -1,
                    {query("NutzdatenHeader", -1,
                           {XmlQuery("@version"), XmlQuery("NutzdatenTicket[1]"), XmlQuery("Empfaenger[1]"),
                            XmlQuery("Empfaenger[1]/@id"), XmlQuery("Zusatz/Info")}),
                     XmlQuery("Nutzdaten")}),
              XmlQuery("/Ostral[1]/DatenTeil[1]")});
  const XmlResultSet found = readXmlResultSet(xml, root, {.expectedEncoding = "UTF-8"});
  ASSERT_FALSE(found.hasError()) << found.getErrorMessage();
  EXPECT_TRUE(found.isEncodingDeclared());
  EXPECT_EQ(found.getValueCount("/Ostral[1]/DatenTeil[1]"), 1U);

  const auto blocks = found.getResultSets(0);
  ASSERT_EQ(blocks.size(), 3U);
  const XmlResultSet header = blocks[0].getResultSet("NutzdatenHeader");
  EXPECT_EQ(values(header, "@version"), Texts({"11"}));
  EXPECT_EQ(values(header, "NutzdatenTicket[1]"), Texts({"1"}));
  EXPECT_EQ(values(header, "Empfaenger[1]"), Texts({"9198"}));
  EXPECT_EQ(values(header, "Empfaenger[1]/@id"), Texts({"F"}));
  EXPECT_EQ(values(header, "Zusatz/Info"), Texts({"a", "b", "c"}));
  // Contents come back as they stand in the source: references, the comment with its > and the
  // CDATA section stay unresolved.
  EXPECT_EQ(values(blocks[0], "Nutzdaten"), Texts({"<E10 v=\"&lt;\"><!-- > --><![CDATA[<x>]]>ä&amp;</E10>"}));

  EXPECT_EQ(found.getOuterSlice(0, 1), "<Nutzdatenblock/>");
  // A query without a match is missing from the set of its block, hence -1. In the third block,
  // both ways of writing an empty element give an empty value that counts.
  EXPECT_EQ(blocks[1].findQuery("NutzdatenHeader"), -1);
  EXPECT_EQ(values(blocks[2], "Nutzdaten"), Texts({"", ""}));
}

std::string encode(const std::string& text, const char* encoding) {
  // With a byte order in the name, as in UTF-16LE, iconv writes no mark by itself; a caller that
  // wants one puts U+FEFF in the text.
  const iconv_t converter = iconv_open(encoding, "UTF-8");
  // Four bytes for each byte of UTF-8 are enough: the worst case here is ASCII in UTF-32, one byte
  // to four.
  std::string result(text.size() * 4, '\0');
  char* in = const_cast<char*>(text.data());
  char* out = result.data();
  std::size_t left = text.size(), space = result.size();
  EXPECT_EQ(iconv(converter, &in, &left, &out, &space), 0U) << encoding;
  iconv_close(converter);
  // space is what iconv left unused, so the difference is the length written.
  result.resize(result.size() - space);
  return result;
}

// The parser reads the source in pieces: long enough for several, with characters of different length.
TEST(XmlReader, IsExactInEveryEncoding) {
  // The mark and the declaration vary separately. With neither, as in the first case, XML
  // prescribes UTF-8; UTF-32LE comes without a mark and must be recognised by its first bytes.
  const struct {
    const char* name;
    const char* declared;  // null: the byte order mark must do
    std::string_view mark;
  } cases[] = {
      {"UTF-8", nullptr, ""},           {"UTF-8", nullptr, "\uFEFF"},    {"UTF-8", "UTF-8", "\uFEFF"},
      {"UTF-16LE", "UTF-16", "\uFEFF"}, {"UTF-16BE", nullptr, "\uFEFF"}, {"UTF-16LE", "UTF-16LE", ""},
      {"UTF-32LE", "UCS-4", ""},        {"UTF-32BE", "UCS-4", "\uFEFF"}, {"ISO-8859-15", "ISO-8859-15", ""},
      {"IBM1140", "IBM1140", ""}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    // Some of these have bytes that look like quotes.
    const bool unicode = std::string_view(c.name).starts_with("UTF");
    // Ģ is U+0122 and holds the byte of a quote, 0x22, in UTF-16 and UTF-32; U+2222 holds it
    // twice. The other encodings get letters that they have.
    const std::string special = unicode ? "Ģ\u2222€😀" : "äß";
    // Both special texts begin with a character of two bytes, so the name ends in just that one
    // character.
    const std::string name = "Feld" + special.substr(0, 2);

    std::string xml(c.mark);
    if (c.declared) xml += "<?xml version='1.0' encoding='" + std::string(c.declared) + "'?>";
    xml += "\n<r>";
    Texts contents, attributes, outers;
    for (int i = 0; i < 2000; ++i) {
      // The reference and the \r\n must survive. A parser reports ä and a single \n for them, so
      // the values have to come from the source itself.
      contents.push_back("Wert " + special + std::to_string(i) + "&#228;\r\n");
      attributes.push_back(std::to_string(i) + "'" + special);
      // The value of a holds > and a quote, b has blanks around its equals sign, and the end tag
      // has one before its >. A plain search for the next quote or > would find the wrong border.
      outers.push_back("<" + name + " a='>\"'\tb = \"" + attributes.back() + "\">" + contents.back() + "</" +
                       name + " >");
      xml += outers.back() + (i % 3 ? "<!-- " + special + " -->" : "\n");
    }
    const std::string source = encode(xml + "</r>", c.name);

    const XmlResultSet found =
        readXmlResultSet(source, rootOf({XmlQuery("/r/" + name), XmlQuery("//" + name + "/@b")}));
    ASSERT_FALSE(found.hasError()) << found.getErrorMessage();
    // The counts are asserted first because the loop below indexes by them.
    ASSERT_EQ(found.getValueCount(0), contents.size());
    ASSERT_EQ(found.getValueCount(1), contents.size());
    for (std::size_t i = 0; i < contents.size(); ++i) {
      // A piece encoded alone has the same bytes as within the whole source, since none of the
      // pieces holds a mark.
      ASSERT_EQ(found.getValueSlices(0)[i], encode(contents[i], c.name)) << i;
      ASSERT_EQ(found.getValueSlices(1)[i], encode(attributes[i], c.name)) << i;
      ASSERT_EQ(found.getOuterSlice(0, i), encode(outers[i], c.name)) << i;
    }
  }
}

TEST(XmlReader, TellsWhyADocumentCannotBeRead) {
  std::string deep;
  // The depth must be refused before the missing end tags are noticed.
  for (int i = 0; i < 1'000'000; ++i) deep += "<a>";
  // Column 18 in the first case is the b of </b>: <r><a>1</a> takes 11 columns and <a>2</ six
  // more. In the case with 😀 the stray byte is in column 5, so a character of two UTF-16 units
  // counts once. A wrong declaration gives kEncoding even where the bytes behind it are not UTF-8
  // either.
  const struct {
    std::string source;
    XmlStatus status;
    std::string_view message;
  } cases[] = {
      {"<r><a>1</a><a>2</b></r>", XmlStatus::kMalformed,
       "Fehler beim Einlesen der XML-Daten in Zeile 1 Spalte 18."},
      {"", XmlStatus::kMalformed, "Fehler beim Einlesen der XML-Daten in Zeile "},
      {"<p:r/>", XmlStatus::kMalformed, "Fehler beim Einlesen der XML-Daten in Zeile "},
      {"<?xml version='1.0' encoding='ISO-8859-15'?><r/>", XmlStatus::kEncoding,
       "Falsches Encoding der XML-Daten: \"ISO-8859-15\". Erwartetes Encoding ist \"UTF-8\""},
      {"<?xml version='1.0' encoding='ISO-8859-1'?><r>\xFC</r>", XmlStatus::kEncoding,
       "Falsches Encoding der XML-Daten: \"ISO-8859-1\""},
      {"<?xml version='1.0' encoding='windows-1252'?><r>\x80</r>", XmlStatus::kEncoding,
       "Falsches Encoding der XML-Daten: \"windows-1252\""},
      {encode("\uFEFF<?xml version='1.0' encoding='UTF-16'?><r>ü</r>", "UTF-16LE"), XmlStatus::kEncoding,
       "Falsches Encoding der XML-Daten: \"UTF-16\""},
      {encode("<?xml version='1.0' encoding='UTF-16BE'?><r/>", "UTF-16BE"), XmlStatus::kEncoding,
       "Falsches Encoding der XML-Daten: \"UTF-16BE\""},
      {"<?xml version='1.0' encoding='UTF-8'?>\n<r>😀\xE4\n</r>\n", XmlStatus::kMalformed,
       "Fehler beim Einlesen der XML-Daten in Zeile 2 Spalte 5. Nachricht: \"Die Daten sind nicht in UTF-8"},
      {"<!DOCTYPE r [<!ENTITY e 'x'>]><r>&e;</r>", XmlStatus::kForbidden,
       "Die XML-Daten deklarieren Entitaeten"},
      {"<!DOCTYPE r [<!ENTITY e SYSTEM 'file:///etc/passwd'>]><r>&e;</r>", XmlStatus::kForbidden,
       "Die XML-Daten deklarieren Entitaeten"},
      {"<!DOCTYPE r [<!ENTITY % e SYSTEM 'file:///etc/passwd'> %e;]><r/>", XmlStatus::kForbidden,
       "Die XML-Daten deklarieren Entitaeten"},
      {"<!DOCTYPE r [<!ATTLIST r a CDATA 'x'>]><r/>", XmlStatus::kForbidden,
       "Die XML-Daten deklarieren Attribute"},
      {deep, XmlStatus::kForbidden, "Die Elemente der XML-Daten sind zu tief geschachtelt"},
      {"<?xml version='1.1'?><r a='&#27;'/>", XmlStatus::kForbidden,
       "Die XML-Daten sind in XML 1.1 geschrieben, gelesen wird nur XML 1.0"},
      {"<!DOCTYPE r [<!ELEMENT r (" + std::string(70'000, 'a') + ")>]><r/>", XmlStatus::kForbidden,
       "Der Dokumenttyp der XML-Daten ist zu lang"},
  };
  for (const auto& c : cases) {
    const XmlResultSet found =
        readXmlResultSet(c.source, rootOf({XmlQuery("r/a")}), {.expectedEncoding = "UTF-8"});
    // The deeply nested source has three million bytes, so a failure prints only the beginning.
    EXPECT_EQ(found.getStatus(), c.status) << c.source.substr(0, 100);
    EXPECT_TRUE(found.getErrorMessage().starts_with(c.message)) << found.getErrorMessage();
    // What was found before the error stays: the first case has already read one a.
    EXPECT_EQ(found.getValueCount(0), c.source.starts_with("<r><a>1</a>") ? 1U : 0U);
  }
  // An expected encoding that is itself unknown gives the same status, although the source is
  // well-formed.
  EXPECT_EQ(readXmlResultSet("<r/>", XmlQuery(), {.expectedEncoding = "Klingon"}).getStatus(),
            XmlStatus::kEncoding);
}

TEST(XmlReader, ExplainsFrequentMistakesInGerman) {
  // The reason depends on the place as well as on the mistake: an XML declaration behind a
  // newline, inside the root and behind the root gives three different texts. ED A0 BD ED B8 80 is
  // the surrogate pair of 😀 written as two characters of three bytes, which UTF-8 does not allow.
  const struct {
    std::string_view source;
    std::string_view reason;
  } cases[] = {
      {"", "Es fehlt ein äußerstes Element"},
      {"\n<?xml version='1.0'?><r/>", "Vor der XML-Deklaration darf nichts stehen"},
      {"<r/><r/>", "Neben dem äußersten Element darf nichts stehen"},
      {"<r/><?xml version='1.0'?><r/>", "Neben dem äußersten Element darf nichts stehen"},
      {"<r><?xml version='1.0'?><a/></r>", "Eine XML-Deklaration darf nur am Anfang stehen"},
      {"<r><a>1</a</r>", "Hinter </a fehlt >"},
      {"<r><a>1</b></r>", "Hier muss erst das Element 'a' enden"},
      {"<r><a>1</a>", "Die Daten enden mitten im Element 'r'"},
      {"<r><a", "Die Daten enden mitten in einem Element"},
      {"<r>Ohm & Sohn</r>", "Ein & im Text muss &amp; heißen"},
      {"<r>Ohm &Sohn</r>", "Hinter &Sohn fehlt ein Semikolon; ein & im Text muss &amp; heißen"},
      {"<r>M&uuml;ller</r>", "&uuml; ist nicht bekannt"},
      {"<r>M\xFCller</r>", "Die Daten sind nicht in UTF-8 geschrieben"},
      {"<r>M\xC3ller</r>", "Die Daten sind nicht in UTF-8 geschrieben"},
      {"<r>\xED\xA0\xBD\xED\xB8\x80</r>", "Die Daten sind nicht in UTF-8 geschrieben"},
      {"<r>\x1B</r>", "Das Zeichen 0x1B ist nicht zulässig"},
      {"<r>&#27;</r>", "Das Zeichen, auf das verwiesen wird, ist nicht zulässig"},
      {"<r>a < b</r>", "Hinter < fehlt der Name eines Elements; ein < im Text muss &lt; heißen"},
      {"<r>a <b</r>", "Hinter <b fehlt >; ein < im Text muss &lt; heißen"},
      {"<r><p:a/></r>", "Das Präfix 'p' ist nicht deklariert"},
      {"<r a='1' a='2'/>", "Das Attribut 'a' steht mehrmals da"},
      {"<r a='1'b='2'/>", "Hier fehlt ein Leerzeichen"},
      {"<r a=1/>", "Der Wert eines Attributs muss in geraden Anführungszeichen stehen"},
      {"<r a='1><b/></r>", "Im Attribut 'a' fehlt ein Anführungszeichen, oder ein < muss &lt; heißen"},
  };
  for (const auto& c : cases) {
    const std::string message =
        readXmlResultSet(c.source, XmlQuery(), {.expectedEncoding = "UTF-8"}).getErrorMessage();
    // Only the end is compared, as the message begins with the position.
    EXPECT_TRUE(message.ends_with("Nachricht: \"" + std::string(c.reason) + "\"")) << message;
  }
}

// The parser cuts its message within a character of one of these names.
TEST(XmlReader, TellsWhereAnElementWithAnEndlessNameStands) {
  // Each 😀 takes two UTF-16 units. The leading a shifts them by one, so a cut at a fixed length
  // splits a pair in one of the two rounds.
  for (std::string name : {"", "a"}) {
    for (int i = 0; i < 1500; ++i) name += "😀";
    const std::string message = readXmlResultSet("\n<" + name + "></r>", XmlQuery()).getErrorMessage();
    EXPECT_TRUE(message.starts_with("Fehler beim Einlesen der XML-Daten in Zeile 2 Spalte ")) << message;
  }
}

TEST(XmlReader, AcceptsADocumentTypeAndDeclarationsThatSupplyNothing) {
  // A document type is refused for what it supplies, not for being there. The second source names
  // an external file, which must not be needed to read the document.
  for (const std::string_view source :
       {"<!DOCTYPE r><r>1</r>", "<!DOCTYPE r SYSTEM 'file:///missing.dtd'><r>1</r>",
        "<!DOCTYPE r [<!ELEMENT r ANY>]><r>1</r>", "<?xml version='1.0' encoding='utf-8'?><r>1</r>",
        "<?xml version='1.0'?>\n\n<!-- <r> --><r>1</r>"}) {
    const XmlResultSet found =
        readXmlResultSet(source, rootOf({XmlQuery("r")}), {.expectedEncoding = "UTF-8"});
    EXPECT_EQ(values(found, "r"), Texts({"1"})) << source << found.getErrorMessage();
  }
}

std::string declareNamespaces(int from, int count) {
  std::string declarations;
  for (int i = from; i < from + count; ++i) {
    const std::string number = std::to_string(i);
    // The leading blank lets the result follow a tag name directly. A declaration counts with
    // blanks around its equals sign too.
    declarations += " xmlns:n" + number + " = 'urn:" + number + "'";
  }
  return declarations;
}

TEST(XmlReader, RefusesNamespacesThatKeepTheParserBusy) {
  // Both hold 2000 declarations. In blocks each one ends with its element, in nested they are all
  // in force at once; only nested is refused, although none of its tags has more than 100.
  std::string blocks, nested;
  for (int i = 0; i < 2000; ++i) blocks += "<a" + declareNamespaces(i, 1) + "/>";
  for (int i = 0; i < 20; ++i) nested += "<a" + declareNamespaces(100 * i, 100) + ">";
  const std::string most = declareNamespaces(0, 100);
  // A tag may hold 100 declarations; the 101st is refused, be it the default namespace or its
  // removal by xmlns="". Text that merely looks like declarations, in attribute values, comments,
  // CDATA sections and processing instructions, does not count. Quotes and comment openings in odd
  // places, as in the document type, must not hide the real declarations that follow.
  const struct {
    std::string source;
    XmlStatus status;
  } cases[] = {
      {"<r" + most + "/>", XmlStatus::kSuccess},
      {"<r" + most + " xmlns='urn:r'/>", XmlStatus::kForbidden},
      {"<r><!-- don't --><a x='>'" + most + "\nxmlns=\"\"/></r>", XmlStatus::kForbidden},
      {"<r" + most + " x=\"" + most + "\">" + most + "</r>", XmlStatus::kSuccess},
      {"<r" + most + "><!-- <a" + most + most + "--><![CDATA[<a" + most + most + "]]><?a <a" + most + most +
           "?></r>",
       XmlStatus::kSuccess},
      {"<!DOCTYPE r SYSTEM '<!--' [<!NOTATION n SYSTEM '<!--'><!-- ' --><?p '?>]><r" + most + most + "/>",
       XmlStatus::kForbidden},
      {"<r>" + blocks + "</r>", XmlStatus::kSuccess},
      {nested, XmlStatus::kForbidden},
  };
  for (const auto& c : cases) {
    const XmlResultSet found = readXmlResultSet(c.source, rootOf({XmlQuery("r")}));
    EXPECT_EQ(found.getStatus(), c.status) << c.source.substr(0, 50) << found.getErrorMessage();
  }
}

// Behind the point where nothing more is looked for, the source is broken.
TEST(XmlReader, StopsWhenNothingMoreIsLookedFor) {
  // In the first case both limits are reached in the start tag of the second b, before the
  // mismatch at </r>. A limit of 3 is not reached and a query without a limit is never done, so
  // both read on into the error. stopPath ends the reading where the named element begins. A root
  // without children does not count as finished, so the source is read to the error.
  const struct {
    XmlQuery root;
    std::string_view stopPath;
    bool stops;
  } cases[] = {
      {rootOf({XmlQuery("r/a", 1), XmlQuery("r/b/@x", 2)}), "", true},
      {rootOf({XmlQuery("r/a", 1), XmlQuery("r/b/@x", 3)}), "", false},
      {rootOf({XmlQuery("r/a", 1), XmlQuery("r/b")}), "", false},
      {rootOf({XmlQuery("r/a")}), "/r/b[2]", true},
      {rootOf({XmlQuery("r/a")}), "/r/b[3]", false},
      {rootOf({}), "", false},
  };
  for (const auto& c : cases) {
    const XmlResultSet found =
        readXmlResultSet("<r><a>1</a><b x='1'/><b x='2'></r>", c.root, {.stopPath = c.stopPath});
    // The difference of the pointers is the index of the case, for the failure message.
    EXPECT_EQ(found.hasError(), !c.stops) << &c - cases;
    EXPECT_EQ(found.getValueCount("r/a"), c.root.getChildren().empty() ? 0U : 1U);
  }
}

TEST(XmlReader, GoesOnWhereAReadingStopped) {
  const std::string_view source = "<r xmlns='u'><a>1</a><b x='1'><c>2</c></b><a>3</a></r>";
  const auto context = newXmlReaderContext();
  // The reading stops at the start of b, before its attributes are handed out, so @x is not found.
  const XmlResultSet first = readXmlResultSet(source, rootOf({XmlQuery("r/a"), XmlQuery("r/b/@x")}),
                                              {.stopPath = "r/b", .context = context.get()});
  EXPECT_EQ(values(first, "r/a"), Texts({"1"}));
  EXPECT_FALSE(first.hasValue("r/b/@x"));

  // This reading sees b from its start, and a[2] counts the a of the first reading. r was opened
  // back then, yet it still has its whole range and its namespace declarations, so the context has
  // to keep what is known of open elements.
  const XmlResultSet second = readXmlResultSet(
      source, rootOf({XmlQuery("r"), XmlQuery("r/b"), XmlQuery("r/b/c"), XmlQuery("r/a[2]")}),
      {.context = context.get()});
  EXPECT_FALSE(second.hasError());
  EXPECT_EQ(second.getOuterSlice(0, 0), source);
  EXPECT_EQ(second.getNamespaceDeclarations(0).front(), XmlNamespaces({{"", "u"}}));
  EXPECT_EQ(values(second, "r/b"), Texts({"<c>2</c>"}));
  EXPECT_EQ(values(second, "r/b/c"), Texts({"2"}));
  EXPECT_EQ(values(second, "r/a[2]"), Texts({"3"}));

  const auto failed = newXmlReaderContext();
  // The second call on a context that has failed must report an error as well, not a success with
  // nothing found.
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(readXmlResultSet("<r></a>", rootOf({}), {.context = failed.get()}).hasError());
  }
}

TEST(XmlReader, KeepsMatchesWithinEachOtherApart) {
  const XmlResultSet found =
      readXmlResultSet("<a><b>1</b><a><b>2</b></a><b>3</b></a>", rootOf({query("//a", -1, {XmlQuery("b")})}));
  // A match is complete at its end tag, so the inner a comes first. The path b selects direct
  // children only, therefore the outer set has 1 and 3 but not the inner 2.
  const auto sets = found.getResultSets(0);
  ASSERT_EQ(sets.size(), 2U);
  EXPECT_EQ(values(found, "//a"), Texts({"<b>2</b>", "<b>1</b><a><b>2</b></a><b>3</b>"}));
  EXPECT_EQ(values(sets[0], "b"), Texts({"2"}));
  EXPECT_EQ(values(sets[1], "b"), Texts({"1", "3"}));
}

TEST(XmlReader, GivesAnAttributeToEveryQueryThatSelectsIt) {
  // Handing an attribute to one query must not use it up for the next. The path r// takes in the
  // attributes of r, here both.
  const XmlResultSet found =
      readXmlResultSet("<r a='1' b='2'/>", rootOf({XmlQuery("r/@a"), XmlQuery("//@a"), XmlQuery("r//")}));
  EXPECT_EQ(values(found, "r/@a"), Texts({"1"}));
  EXPECT_EQ(values(found, "//@a"), Texts({"1"}));
  EXPECT_EQ(values(found, "r//"), Texts({"1", "2"}));
}

TEST(XmlReader, ReadsSingleValues) {
  // readXmlString drops the comment and resolves the references, while readXmlRaw gives the
  // content as it stands.
  EXPECT_EQ(readXmlString("<r a='&lt;'>x<!-- y --> &amp; z</r>", "r"), "x & z");
  EXPECT_EQ(readXmlString("<r a='&lt;'/>", "r/@a"), "<");
  EXPECT_EQ(readXmlRaw("<r>&amp;<a/></r>", "r"), "&amp;<a/>");
  EXPECT_EQ(readXmlString("<r/>", "x"), "");
  // The value is found before the broken end tag, so no error is raised. Below, r/b is not found,
  // the reading gets as far as </x> and throws.
  EXPECT_EQ(readXmlString("<r><a>1</a></x>", "r/a"), "1");
  try {
    readXmlRaw("<r><a>1</a></x>", "r/b");
    FAIL();
  } catch (const std::runtime_error& error) {
    EXPECT_TRUE(std::string_view(error.what())
                    .starts_with("Fehler beim Lesen der XML-Daten (XPath: r/b): Fehler beim Einlesen der "
                                 "XML-Daten in Zeile 1"));
  }
}

TEST(XmlReader, ReplacesContent) {
  // The replacement goes in unescaped and must be in the encoding of the source, hence the N with
  // a zero byte, whose length has to be given. An empty element is opened up: p:e loses its slash
  // and gets an end tag with its prefix, while an empty replacement leaves e as it was. For //a
  // the outer match swallows the inner one.
  const struct {
    std::string source;
    std::string_view path;
    std::string_view replacement;
    std::string result;
  } cases[] = {
      {"<?xml version='1.0'?>\n<r><a>1</a> <a x='1'>2</a></r>\n", "/r/a", "N",
       "<?xml version='1.0'?>\n<r><a>N</a> <a x='1'>N</a></r>\n"},
      {"<r><e/><f></f></r>", "/r/f", "N", "<r><e/><f>N</f></r>"},
      {"<r><p:e xmlns:p='u' x='/>' /><p/></r>", "/r/e", "<n/>",
       "<r><p:e xmlns:p='u' x='/>' ><n/></p:e><p/></r>"},
      {"<r><e/>1</r>", "/r/e", "", "<r><e/>1</r>"},
      {"<a>1<a>2</a>3</a>", "//a", "N", "<a>N</a>"},
      {"\uFEFF<r>ä<b>1</b></r>", "r/b", "ü", "\uFEFF<r>ä<b>ü</b></r>"},
      {"<r>1</r>", "x", "N", "<r>1</r>"},
      {encode("\uFEFF<r><Ģ/></r>", "UTF-16LE"), "r/Ģ", std::string_view("N\0", 2),
       encode("\uFEFF<r><Ģ>N</Ģ></r>", "UTF-16LE")},
  };
  for (const auto& c : cases) EXPECT_EQ(transformXml(c.source, c.path, c.replacement), c.result) << c.source;
  EXPECT_THROW(transformXml("<r><a></r>", "r/a", "N"), std::runtime_error);
}

// Each call adds one pair of brackets, so the output shows how often a content was transformed.
class InBrackets final : public ITransformationFunction {
 public:
  std::string apply(std::string_view content) override { return "[" + std::string(content) + "]"; }
};

TEST(XmlReader, TellsWhereReplacementsStand) {
  InBrackets inBrackets;
  TransformationRegistry registry;
  // The second a matches entries 0 and 2, which are applied one after the other: 2 becomes [2],
  // then [[2]].
  registry.addTransformation("r/a", inBrackets);
  registry.addStaticTransformation("r/b", "");
  registry.addTransformation("r/a[2]", inBrackets);
  // Copying appends, and the recorded offsets count from the start of output, so they include the
  // dash.
  std::string output = "-";
  // The limit of the query must not end the copy.
  readXmlWithTransformations("<r><a>1</a><b/><a>2</a></r>", rootOf({XmlQuery("r/a", 1)}), registry, output);
  EXPECT_EQ(output, "-<r><a>[1]</a><b/><a>[[2]]</a></r>");

  const auto texts = [&](std::size_t entry) {
    Texts texts;
    for (const auto& p : registry.getResults(entry)) texts.push_back(output.substr(p.offset, p.length));
    return texts;
  };
  // Entry 0 points to the final text [[2]], not to its own interim [2]. The replacement of b is
  // empty but still has a place.
  EXPECT_EQ(texts(0), Texts({"[1]", "[[2]]"}));
  EXPECT_EQ(texts(1), Texts({""}));
  EXPECT_EQ(texts(2), Texts({"[[2]]"}));
  EXPECT_EQ(registry.getResults("r/a").size(), 2U);
  EXPECT_TRUE(registry.getResults("x").empty());
  // There are three entries; an index beyond them gives an empty result, just like an unknown
  // path.
  EXPECT_TRUE(registry.getResults(9).empty());
}

TEST(XmlReader, CopiesInPartsWhenReadingInParts) {
  const std::string_view source = "<r><a>1</a><b>2</b><a>3</a></r>";
  const auto context = newXmlReaderContext();
  std::string output;
  // The first round stops at b, the second runs to the end. Each has a registry of its own, while
  // the context carries the place in the source and output the part already written, so nothing is
  // left out or copied twice.
  for (const std::string_view stopPath : {"r/b", ""}) {
    TransformationRegistry registry;
    registry.addStaticTransformation("r/a", "N");
    readXmlWithTransformations(source, XmlQuery(), registry, output,
                               {.stopPath = stopPath, .context = context.get()});
  }
  EXPECT_EQ(output, "<r><a>N</a><b>2</b><a>N</a></r>");
}

}  // namespace
}  // namespace zolt::util::xml
