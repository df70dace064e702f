/*
 * Tests Base64 in its forms that return a string, append to one or write into memory of the
 * caller. Texts go from bytes to characters and back, with and without line breaks. Failure shows
 * in two ways: a foreign character makes base64DecodeAppend return false, while an incomplete text
 * or a missing buffer throws.
 */
#include "util/base64.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace zolt::util {
namespace {

TEST(Base64, EncodesAndDecodes) {
  // The bytes with \x00 need an explicit length, since a plain literal would end there. The last
  // two rows bring out the characters / and +.
  const struct {
    std::string_view bytes;
    const char* text;
  } cases[] = {{"", ""},
               {"f", "Zg=="},
               {"fo", "Zm8="},
               {"foo", "Zm9v"},
               {"foob", "Zm9vYg=="},
               {{"\xFF\x00\xFB\xEF\xBE\x80", 6}, "/wD7776A"},
               {"\xFB\xF0", "+/A="}};
  for (const auto& c : cases) {
    EXPECT_EQ(base64Encode(c.bytes), c.text);
    EXPECT_EQ(base64Decode(c.text), c.bytes) << c.text;
  }
}

TEST(Base64, BreaksLinesAndSkipsTheBreaks) {
  EXPECT_EQ(base64Encode("foobar", 4), "Zm9v\r\nYmFy\r\n");
  std::string text = "old";
  // The result counts 8 characters without the break, and the old text is replaced. Width 4
  // divides 8 and so ends with a break, while width 5 leaves a last line of 3 without one.
  EXPECT_EQ(base64Encode("foobar", text, 5), 8U);
  EXPECT_EQ(text, "Zm9vY\r\nmFy");
  EXPECT_EQ(base64Decode("\nZm9\r\nvYg=\n=\n"), "foob");
}

TEST(Base64, TellsWhatIsWrongWithAText) {
  std::string bytes = "x";
  // Seven characters are one whole group and a rest: foo is already appended when the exception
  // comes.
  EXPECT_THROW(base64DecodeAppend("Zm9vYmF", bytes), std::runtime_error);
  EXPECT_EQ(bytes, "xfoo");
  for (const char* text : {"Zm 9", "Zm\xC3\xA4", "Zm-_"})
    EXPECT_FALSE(base64DecodeAppend(text, bytes)) << text;
  EXPECT_TRUE(base64DecodeAppend("", bytes));
}

TEST(Base64, WorksOnMemoryOfTheCaller) {
  char text[10] = "";
  // Eight characters and the final break fill all ten bytes, leaving no terminator, so the text is
  // read by its length.
  EXPECT_EQ(base64Encode(text, "foob", 4, 8), 8U);
  EXPECT_EQ(std::string_view(text, 10), "Zm9vYg==\r\n");
  char bytes[6];
  ASSERT_EQ(base64Decode(bytes, text, 10), 4U);
  EXPECT_EQ(std::string_view(bytes, 4), "foob");
  EXPECT_THROW(base64Decode(bytes, text, 7), std::runtime_error);
  EXPECT_THROW(base64Decode(bytes, nullptr, 0), std::runtime_error);
  EXPECT_THROW(base64Encode(nullptr, text, 1, 0), std::runtime_error);
}

}  // namespace
}  // namespace zolt::util
