/*
 * Checks how XmlResultSet turns raw slices of XML into text, how it treats broken references and
 * what it answers where nothing was found. setOf builds each set by hand, so no parser takes part.
 * The tests then read the same slice by path or by index and compare the raw, the resolved and the
 * comment-free form.
 */
#include "util/xml/result_set.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "util/xml/result_node.h"

namespace zolt::util::xml {
namespace {

// What a query with the path "a" found.
XmlResultSet setOf(const std::vector<XmlSlice>& values) {
  XmlResultNode node;
  node.path = std::make_shared<const std::string>("a");
  for (const XmlSlice value : values) node.matches.push_back({.value = value, .outer = {}, .namespaces = {}});
  // The default node in front takes index 0, so the path "a" has index 1, which the calls by
  // number below rely on.
  return XmlResultSet(XmlStatus::kSuccess, "",
                      std::make_shared<XmlResultSet::Nodes>(XmlResultSet::Nodes{XmlResultNode(), node}),
                      false);
}

TEST(XmlResultSet, ReadsValuesAsText) {
  // A bad reference empties the whole value: "x&nbsp;" gives "", not "x". Names ignore case
  // (&AMP;), but a hexadecimal number needs a small x. Raw \r\n and \r become \n, also in CDATA,
  // whereas &#13; stays a \r.
  const struct {
    XmlSlice value;
    std::string_view text;
    // getStrings keeps comments and processing instructions as they stand, without resolving an &
    // inside them; getString drops them.
    std::string_view withComments;
  } cases[] = {
      {"a &amp; b", "a & b", "a & b"},
      {"&lt;&gt;&quot;&apos;&AMP;&Amp;", "<>\"'&&", "<>\"'&&"},
      {"&#65;&#x41;&#x20AC;&#x1F600;", "AA€😀", "AA€😀"},
      {"x&#X41;", "", ""},
      {"x&nbsp;", "", ""},
      {"x&#x110000;", "", ""},
      {"x&#99999999999999999999;", "", ""},
      {"x&#4G;", "", ""},
      {"x&amp", "", ""},
      {"x&", "", ""},
      {"a<!-- b & ]]> -->c", "ac", "a<!-- b & ]]> -->c"},
      {"a<?b & <!-- ?>c<!-- <?b --> d", "ac d", "a<?b & <!-- ?>c<!-- <?b --> d"},
      {"a&lt;!-- b --&gt;c", "a<!-- b -->c", "a<!-- b -->c"},
      {"<![CDATA[Müller & Söhne <!-- x -->]]> &amp; Co", "Müller & Söhne <!-- x --> & Co",
       "Müller & Söhne <!-- x --> & Co"},
      {"<b>1</b>", "<b>1</b>", "<b>1</b>"},
      {"a\r\nb\rc&#13;\r\n<![CDATA[\r]]>", "a\nb\nc\r\n\n", "a\nb\nc\r\n\n"},
      {"", "", ""},
  };
  for (const auto& c : cases) {
    const XmlResultSet set = setOf({c.value});
    EXPECT_EQ(set.getString("a"), c.text) << c.value;
    EXPECT_EQ(set.getStrings("a"), std::vector<std::string>{std::string(c.withComments)}) << c.value;
    // With both flags off the slice comes back unchanged, even one with a bad reference.
    EXPECT_EQ(set.getString(1, false, false), c.value);
  }
  EXPECT_EQ(setOf({"&amp;<!-- x --><![CDATA[<!-- y -->]]>"}).getString(1, false, true),
            "&amp;<![CDATA[<!-- y -->]]>");
}

TEST(XmlResultSet, NamesThePathOfAReferenceWithoutNumber) {
  // Without any digit the reference throws, unlike "&#4G;" above, which only empties the value.
  for (const XmlSlice value : {"&#;", "&#x;"}) {
    try {
      setOf({value}).getString("a");
      FAIL() << value;
    } catch (const XmlResultSet::ParseException& error) {
      EXPECT_EQ(error.what() + error.xpath,
                "Fehler beim Aufloesen einer XML-Entitaet: Zeichen #0 nicht zulaessig bei a");
    }
  }
}

TEST(XmlResultSet, IsEmptyWhereNothingWasFound) {
  const XmlResultSet empty;
  const XmlResultSet set = setOf({"1", "2"});
  EXPECT_EQ(set.getValueCount("a"), 2U);
  EXPECT_EQ(set.getQueryPath(1), "a");
  // An empty set, then an index before the first, the unused node and one past the last.
  for (const auto& [nowhere, query] : {std::pair(&empty, 0), {&set, -1}, {&set, 0}, {&set, 2}}) {
    EXPECT_EQ(nowhere->getValueCount(query), 0U);
    EXPECT_EQ(nowhere->getString(query), "");
    EXPECT_EQ(nowhere->getRawValue(query), std::nullopt);
    EXPECT_EQ(nowhere->getOuterSlice(query, 0), std::nullopt);
    EXPECT_EQ(nowhere->getQueryPath(query), "");
    EXPECT_TRUE(nowhere->getStrings(query).empty());
    EXPECT_TRUE(nowhere->getResultSets(query).empty());
    EXPECT_EQ(nowhere->getResultSet(query).getStatus(), XmlStatus::kNoResults);
    EXPECT_EQ(nowhere->getResultSet(query).getErrorMessage(), "No results");
  }
  // The path has matches 0 and 1, so 2 is just past the end.
  EXPECT_EQ(set.getOuterSlice(1, 2), std::nullopt);
}

}  // namespace
}  // namespace zolt::util::xml
