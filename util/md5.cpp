#include "util/md5.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <string>

namespace zolt::digest {

namespace {

constexpr std::size_t kBlockSize = 64;
constexpr std::size_t kLengthStart = kBlockSize - 8;  // the last block ends with the length of the message

// The whole part of 2^32 * |sin(i + 1)|.
constexpr std::uint32_t kSines[64] = {
    0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
    0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
    0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
    0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
    0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
    0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
    0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
    0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391};

constexpr int kRotations[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

template <typename Integer>
void writeLittleEndian(std::uint8_t* bytes, Integer value) {
  for (std::size_t i = 0; i < sizeof value; ++i) bytes[i] = static_cast<std::uint8_t>(value >> 8 * i);
}

std::uint32_t readLittleEndian(const std::uint8_t* bytes) {
  return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | static_cast<std::uint32_t>(bytes[3]) << 24;
}

}  // namespace

void MD5::update(std::string_view bytes) {
  std::size_t filled = bitCount_ / 8 % kBlockSize;
  bitCount_ += std::uint64_t{8} * bytes.size();
  while (!bytes.empty()) {
    const std::size_t taken = std::min(bytes.size(), kBlockSize - filled);
    std::memcpy(buffer_.data() + filled, bytes.data(), taken);
    bytes.remove_prefix(taken);
    filled += taken;
    if (filled < kBlockSize) return;
    transform(buffer_.data());
    filled = 0;
  }
}

std::array<std::uint8_t, 16> MD5::digest() {
  std::array<std::uint8_t, 8> length;
  writeLittleEndian(length.data(), bitCount_);
  update("\x80");
  const std::size_t filled = bitCount_ / 8 % kBlockSize;
  update(std::string((kBlockSize + kLengthStart - filled) % kBlockSize, '\0'));
  update({reinterpret_cast<const char*>(length.data()), length.size()});

  std::array<std::uint8_t, 16> result;
  for (std::size_t i = 0; i < state_.size(); ++i) writeLittleEndian(result.data() + 4 * i, state_[i]);
  return result;
}

void MD5::transform(const std::uint8_t* block) {
  auto [a, b, c, d] = state_;
  for (int step = 0; step < 64; ++step) {
    std::uint32_t mixed;
    int word;
    switch (step / 16) {
      case 0:
        mixed = (b & c) | (~b & d), word = step;
        break;
      case 1:
        mixed = (b & d) | (c & ~d), word = 5 * step + 1;
        break;
      case 2:
        mixed = b ^ c ^ d, word = 3 * step + 5;
        break;
      default:
        mixed = c ^ (b | ~d), word = 7 * step;
    }
    mixed += a + kSines[step] + readLittleEndian(block + 4 * (word % 16));
    a = d;
    d = c;
    c = b;
    b += std::rotl(mixed, kRotations[step / 16][step % 4]);
  }
  state_ = {state_[0] + a, state_[1] + b, state_[2] + c, state_[3] + d};
}

}  // namespace zolt::digest
