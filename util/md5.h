// The MD5 digest (RFC 1321), for seeds and check sums. Not for signatures or secrets.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace zolt::digest {

// Takes in one message, in any number of pieces. After digest() the object is used up.
class MD5 {
 public:
  void update(std::string_view bytes);
  std::array<std::uint8_t, 16> digest();

 private:
  void transform(const std::uint8_t* block);

  std::uint64_t bitCount_ = 0;
  std::array<std::uint32_t, 4> state_ = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  std::array<std::uint8_t, 64> buffer_ = {};  // the block that is being collected
};

}  // namespace zolt::digest
