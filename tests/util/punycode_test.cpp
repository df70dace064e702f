/*
 * Checks Punycode on bare labels and then on the domains of mail addresses. The label functions
 * throw PunycodeException for what they cannot convert, whereas the address functions return an
 * empty optional. Conversions that must work are checked in both directions from one table.
 */
#include "util/punycode.h"

#include <gtest/gtest.h>

namespace zolt::util::utf8str {
namespace {

// Plain characters come first, then a hyphen, then the digits for the others. Only plain ones
// leave the hyphen at the end, as in "abc-"; with none at all it is missing, as in "tda".
TEST(Punycode, ConvertsBothWays) {
  const struct {
    const char* text;
    const char* encoded;
  } cases[] = {
      {"", ""},
      {"abc", "abc-"},
      {"münchen", "mnchen-3ya"},
      {"ü", "tda"},
      {"a-ü-b", "a--b-1ra"},
      // Samples of RFC 3492.
      {"ليهمابتكلموشعربي؟", "egbpdaj6bu4bxfgehfvwxn"},
      {"他们为什么不说中文", "ihqwcrb4cv8a8dqg056pqjye"},
      {"Pročprostěnemluvíčesky", "Proprostnemluvesky-uyb24dma41a"},
      {"3年B組金八先生", "3B-ww4c5e180e575a65lsy2b"},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(punycodeEncode(c.text), c.encoded);
    EXPECT_EQ(punycodeDecode(c.encoded), c.text);
  }
  // The digits behind the hyphen may be upper case.
  EXPECT_EQ(punycodeDecode("mnchen-3YA"), "münchen");
}

TEST(Punycode, RefusesBrokenTexts) {
  const struct {
    const char* text;
    const char* message;
  } cases[] = {
      {"ab_c", "Punycode decoding: Invalid source string"},
      {"a-9", "Punycode decoding: Invalid source string"},
      {"ü-tda", "Punycode decoding: Non-basic code points in source string"},
      {"99999999", "Punycode decoding: Overflow"},
      {"e28h", "Punycode decoding: Unsupported code point"},  // an emoji
      {"ib9b", "Punycode decoding: Unsupported code point"},  // a surrogate
  };
  for (const auto& c : cases) {
    try {
      // If decoding throws, the message is never finished and no failure is recorded; the handler
      // then checks the reason.
      ADD_FAILURE() << c.text << " gives " << punycodeDecode(c.text);
    } catch (const PunycodeException& error) {
      EXPECT_STREQ(error.what(), c.message) << c.text;
    }
  }
  EXPECT_THROW(punycodeEncode("😀"), PunycodeException);
}

// The domain begins after the last '@', or at the start if there is none. Labels are converted one
// by one, empty ones stay, and the prefix counts only in lower case. Encoding leaves finished
// labels alone even if they cannot be decoded, but broken UTF-8 fails both ways, also before the
// '@'.
TEST(Punycode, ConvertsTheDomainOfAnAddress) {
  const struct {
    const char* address;
    std::optional<std::string> decoded;
    std::optional<std::string> encoded;
  } cases[] = {
      {"Max@xn--mnchen-3ya.DE", "Max@münchen.DE", "Max@xn--mnchen-3ya.DE"},
      {"jürgen@x.de@München..Köln", "jürgen@x.de@München..Köln", "jürgen@x.de@xn--mnchen-3ya..xn--kln-sna"},
      {"XN--mnchen-3ya.de", "XN--mnchen-3ya.de", "XN--mnchen-3ya.de"},
      {"a@xn--.de", "a@.de", "a@xn--.de"},
      {"", "", ""},
      {"a@xn--ab_c", {}, "a@xn--ab_c"},
      {"xn--aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa-3ya",
       {},
       "xn--aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa-3ya"},  // 64 characters
      {"a@xn--e28h.de", {}, "a@xn--e28h.de"},
      {"a\xC3@b.de", {}, {}},
      {"a@😀.de", {}, {}},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(decodeEmailDomain(c.address), c.decoded) << c.address;
    EXPECT_EQ(encodeEmailDomain(c.address), c.encoded) << c.address;
  }
}

}  // namespace
}  // namespace zolt::util::utf8str
