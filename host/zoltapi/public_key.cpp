#include "host/zoltapi/public_key.h"

#include <cstddef>
#include <cstdint>
#include <optional>

namespace zolt::host {

namespace {

enum Tag : std::uint8_t { kBitString = 0x03, kObjectIdentifier = 0x06, kSequence = 0x30 };

std::uint8_t takeByte(std::string_view& der) {
  const auto byte = static_cast<std::uint8_t>(der.front());
  der.remove_prefix(1);
  return byte;
}

// Takes the element at the front, if it has that tag, and answers its content.
std::optional<std::string_view> take(std::string_view& der, Tag tag) {
  if (der.size() < 2 || takeByte(der) != tag) return std::nullopt;
  std::size_t length = takeByte(der);
  if (length >= 0x80) {  // the length follows, in so many bytes; DER wants the shortest form
    const std::size_t bytes = length - 0x80;
    if (bytes == 0 || bytes > 4 || der.size() < bytes || der.front() == 0) return std::nullopt;
    length = 0;
    for (std::size_t i = 0; i < bytes; ++i) length = length << 8 | takeByte(der);
    if (length < 0x80) return std::nullopt;
  }
  if (der.size() < length) return std::nullopt;
  const std::string_view content = der.substr(0, length);
  der.remove_prefix(length);
  return content;
}

}  // namespace

bool isSubjectPublicKeyInfo(std::string_view der) {
  auto info = take(der, kSequence);
  if (!info || !der.empty()) return false;
  auto algorithm = take(*info, kSequence);
  if (!algorithm) return false;
  const auto identifier = take(*algorithm, kObjectIdentifier);
  const auto key = take(*info, kBitString);
  // The first byte of a bit string counts unused bits: a key has none.
  return identifier && !identifier->empty() && key && key->size() > 1 && key->front() == 0 && info->empty();
}

}  // namespace zolt::host
