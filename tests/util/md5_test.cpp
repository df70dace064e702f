/*
 * Checks MD5 against published digests and then against itself, with one message fed whole and in
 * pieces. Both ways must leave the same state before `digest` is called.
 */
#include "util/md5.h"

#include <gtest/gtest.h>

#include <string>

#include "util/number_text.h"

namespace zolt::digest {
namespace {

// Two lower-case digits for each of the 16 bytes, as the expected texts are written.
std::string hexDigest(MD5& md5) {
  std::string text;
  for (const std::uint8_t byte : md5.digest()) text += util::formatHex8(byte, false);
  return text;
}

// The test suite of RFC 1321.
TEST(Md5, GivesThePublishedDigests) {
  const struct {
    const char* message;
    const char* digest;
  } cases[] = {
      {"", "d41d8cd98f00b204e9800998ecf8427e"},
      {"a", "0cc175b9c0f1b6a831c399e269772661"},
      {"abc", "900150983cd24fb0d6963f7d28e17f72"},
      {"message digest", "f96b697d7cb7938d525a2f31aaf161d0"},
      {"abcdefghijklmnopqrstuvwxyz", "c3fcd3d76192e4007dfb496cca67e13b"},
      {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", "d174ab98d277d9f5a5611c2c9f419d9f"},
      {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
       "57edf4a22be3c955ac49da2e2107b67a"},
  };
  for (const auto& c : cases) {
    MD5 md5;
    md5.update(c.message);
    EXPECT_EQ(hexDigest(md5), c.digest) << c.message;
  }
}

TEST(Md5, TakesAMessageInAnyPieces) {
  const std::string message(200, 'x');
  // Lengths around the 64-byte block. The padding needs a marker byte and 8 bytes of length, so 55
  // still fits into one block and 56 needs a second.
  for (std::size_t length : {55, 56, 63, 64, 65, 128, 200}) {
    MD5 whole;
    whole.update({message.data(), length});
    MD5 pieces;
    pieces.update({message.data(), length / 3});
    // Both pieces start at the front, which is harmless as every byte is 'x'; 64 is fed as 21 and
    // 43.
    pieces.update({message.data(), length - length / 3});
    EXPECT_EQ(whole.digest(), pieces.digest()) << length;
  }
}

}  // namespace
}  // namespace zolt::digest
