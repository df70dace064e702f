/*
 * Checks the steps between the encoding of an XML source and the texts the program sees: comparing
 * the declared encoding with the expected one, converting through transcoders in both directions,
 * and turning failures into exceptions, empty texts or question marks.
 */
#include "util/xml/encoding.h"

#include <gtest/gtest.h>

#include <new>
#include <stdexcept>
#include <utility>
#include <xercesc/framework/MemoryManager.hpp>
#include <xercesc/util/OutOfMemoryException.hpp>
#include <xercesc/util/PlatformUtils.hpp>

#include "util/xml/reader.h"

namespace zolt::util::xml {
namespace {

TEST(XmlEncoding, ComparesTheDeclaredEncodingWithTheExpectedOne) {
  // The comparison ignores case and outer whitespace, but the declaration is given back as
  // written. A refused one still counts as declared, although XMLDecl throws.
  const struct {
    std::string_view expected;
    std::string_view declared;
    bool isDeclared;
    std::string_view result;  // empty: refused
  } cases[] = {{"UTF-8", " utf-8\r\n", true, " utf-8\r\n"},
               {"UTF-8", "", false, "UTF-8"},
               {"", "ISO-8859-15", true, "UTF-8"},
               {"UTF-8", "ISO-8859-15", true, ""}};
  for (const auto& c : cases) {
    XmlEncodingHandler handler(c.expected);
    if (c.result.empty()) {
      EXPECT_THROW(handler.XMLDecl(c.declared), WrongEncodingException);
    } else {
      handler.XMLDecl(c.declared);
      EXPECT_EQ(handler.getDeclaredEncoding(), c.result);
    }
    EXPECT_EQ(handler.isEncodingDeclared(), c.isDeclared) << c.declared;
  }
}

TEST(XmlEncoding, ConvertsTexts) {
  const auto utf8 = makeTranscoder("UTF-8");
  const auto latin9 = makeTranscoder("ISO-8859-15");
  ASSERT_TRUE(utf8 && latin9);
  EXPECT_EQ(makeTranscoder("Klingon"), nullptr);
  EXPECT_EQ(makeTranscoder(std::string(50, '\xC4')), nullptr);

  const std::u16string text(5000, u'€');  // more than is converted at once
  EXPECT_EQ(transcodeToString(text, *latin9), std::string(5000, '\xA4'));
  EXPECT_EQ(toXMLCh(transcodeToString(text, *utf8), *utf8), text);
  EXPECT_EQ(toXMLCh("\xA4", *latin9), u"€");
  EXPECT_EQ(toXMLCh("", *utf8), u"");

  // One unmappable character turns everything but ASCII into question marks, one for each UTF-16
  // unit: ä, which Latin-9 has, and Ł give one each, 😀 two.
  EXPECT_EQ(transcodeToString(u"aäŁ😀", *latin9), "a????");
  EXPECT_EQ(transcodeToString(u"aŁ", *latin9, TranscodingFailure::kEmpty), "");
  EXPECT_THROW(transcodeToString(u"aŁ", *latin9, TranscodingFailure::kThrow), std::runtime_error);
  EXPECT_THROW(toXMLCh("\xFF", *utf8), std::runtime_error);
}

TEST(XmlEncoding, KeepsWhatTheParserCutsReadable) {
  const std::u16string text = u"aä€😀";
  EXPECT_EQ(toUtf8(text), "aä€😀");
  // Cutting off the last unit leaves half a surrogate pair; only that half becomes a question
  // mark, its neighbours stay.
  EXPECT_EQ(toUtf8(text.substr(0, text.size() - 1)), "aä€?");
  EXPECT_EQ(toUtf8(text.substr(text.size() - 1) + u"ä"), "?ä");
}

class ExhaustedMemory final : public xercesc::MemoryManager {
 public:
  MemoryManager* getExceptionMemoryManager() override { return this; }
  void* allocate(XMLSize_t) override { throw xercesc::OutOfMemoryException(); }
  void deallocate(void*) override {}
};

TEST(XmlEncoding, TellsThatMemoryRanOut) {
  ExhaustedMemory exhausted;
  auto& memory = xercesc::XMLPlatformUtils::fgMemoryManager;
  // The manager is global to Xerces and exhausted lives only in this test, so the usual one must
  // be back before the end. EXPECT_THROW catches the exception, so the line that restores it is
  // reached.
  xercesc::MemoryManager* const usual = std::exchange(memory, &exhausted);
  EXPECT_THROW(newXmlReaderContext(), std::bad_alloc);
  memory = usual;
}

}  // namespace
}  // namespace zolt::util::xml
