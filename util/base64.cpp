/*
 * Turns bytes into Base64 text and back. The overloads for strings and those for raw memory meet
 * in encode() and decode(), which write through a bare pointer without checking the room, so the
 * output must have its size beforehand. One alphabet string serves both directions: encode()
 * indexes it, and decode() uses the reverse table built from it at compile time. decode() reports
 * what it met instead of throwing, and its callers decide what becomes an exception.
 */
#include "util/base64.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <stdexcept>

namespace zolt::util {
namespace {

constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=";
constexpr std::uint8_t kFill = 64;  // the place of "="
constexpr std::uint8_t kUnknown = 255;

// Indexed with a byte as unsigned char, since a plain char above 127 may be negative. Bytes
// outside the alphabet keep kUnknown.
constexpr auto kValues = [] {
  std::array<std::uint8_t, 256> values{};
  values.fill(kUnknown);
  for (std::size_t i = 0; i < kAlphabet.size(); ++i)
    values[static_cast<unsigned char>(kAlphabet[i])] = static_cast<std::uint8_t>(i);
  return values;
}();

bool isLineBreak(char character) { return character == '\r' || character == '\n'; }

std::size_t encode(char* output, std::string_view input, std::size_t lineLength) {
  std::size_t column = 0;
  const auto put = [&](std::uint32_t value) {
    *output++ = kAlphabet[value];
    // Counts characters and not groups, so a line may also end within a group of four.
    if (lineLength == 0 || ++column < lineLength) return;
    *output++ = '\r';
    *output++ = '\n';
    column = 0;
  };
  for (std::size_t i = 0; i < input.size(); i += 3) {
    const std::size_t count = std::min<std::size_t>(input.size() - i, 3);
    std::uint32_t group = 0;
    // Missing bytes count as zero. "Ma" gives 0x4D6100, which splits into 19, 22 and 4; the fourth
    // place is filled up: "TWE=".
    for (std::size_t byte = 0; byte < 3; ++byte)
      group = group << 8 | (byte < count ? static_cast<unsigned char>(input[i + byte]) : 0);
    put(group >> 18);
    put(group >> 12 & 63);
    put(count > 1 ? group >> 6 & 63 : kFill);
    put(count > 2 ? group & 63 : kFill);
  }
  return base64EncodedLength(input.size());
}

struct Decoded {
  std::size_t length;
  bool valid;     // every character belongs to the alphabet
  bool complete;  // the last group has all its characters
};

// Writes three bytes for each complete group, also where fewer count.
Decoded decode(char* output, std::string_view text) {
  Decoded decoded{0, true, true};
  std::array<std::uint8_t, 4> group{};
  std::size_t count = 0;
  for (const char character : text) {
    if (isLineBreak(character)) continue;
    const std::uint8_t value = kValues[static_cast<unsigned char>(character)];
    decoded.valid &= value != kUnknown;
    // An unknown character takes its place in the group as well, so the grouping of those behind
    // it does not shift.
    group[count++] = value;
    if (count < group.size()) continue;
    count = 0;

    char* const bytes = output + decoded.length;
    // The masks turn the 64 of "=" into 0 and cut the 255 of an unknown character to six bits.
    // "TWE=" is 19, 22, 4, 64 and gives the bytes 77, 97, 0, of which two count.
    bytes[0] = static_cast<char>((group[0] & 63) << 2 | (group[1] >> 4 & 3));
    bytes[1] = static_cast<char>((group[1] & 15) << 4 | (group[2] >> 2 & 15));
    bytes[2] = static_cast<char>((group[2] & 3) << 6 | (group[3] & 63));
    decoded.length += group[3] != kFill ? 3 : group[2] != kFill ? 2 : 1;
  }
  // Up to three characters left over have produced no bytes.
  decoded.complete = count == 0;
  return decoded;
}

[[noreturn]] void throwIncomplete() {
  throw std::runtime_error("Invalid source, size is not a multiple of 4");
}

void requireMemory(const char* output, const char* input) {
  if (!output || !input) throw std::runtime_error("Invalid parameter");
}

}  // namespace

std::string base64Encode(std::string_view bytes, std::size_t lineLength) {
  std::string text;
  base64Encode(bytes, text, lineLength);
  return text;
}

std::size_t base64Encode(std::string_view bytes, std::string& output, std::size_t lineLength) {
  output.resize(base64EncodedLength(bytes.size(), lineLength));
  return encode(output.data(), bytes, lineLength);
}

std::string base64Decode(std::string_view text) {
  std::string bytes;
  base64DecodeAppend(text, bytes);
  return bytes;
}

bool base64DecodeAppend(std::string_view text, std::string& output) {
  const std::size_t start = output.size();
  // Room for three bytes per group of four. Line breaks make the text longer, so with them this is
  // more than needed.
  output.resize(start + text.size() / 4 * 3);
  const Decoded decoded = decode(output.data() + start, text);
  // Comes before the exception, so that the output does not keep the unused room.
  output.resize(start + decoded.length);
  if (!decoded.complete) throwIncomplete();
  return decoded.valid;
}

std::size_t base64Encode(char* output, const char* input, std::size_t inputLength, std::size_t lineLength) {
  requireMemory(output, input);
  return encode(output, {input, inputLength}, lineLength);
}

std::size_t base64EncodedLength(std::size_t inputLength, std::size_t lineLength) {
  const std::size_t characters = (inputLength + 2) / 3 * 4;
  // A full last line has its break too: 57 bytes give 76 characters, and with lines of 76 the
  // length is 78.
  return lineLength == 0 ? characters : characters + 2 * (characters / lineLength);
}

std::size_t base64Decode(char* output, const char* input, std::size_t inputLength) {
  requireMemory(output, input);
  const std::string_view text(input, inputLength);
  const auto lineBreaks = static_cast<std::size_t>(std::ranges::count_if(text, isLineBreak));
  base64DecodedMaxLength(inputLength - lineBreaks);  // nothing is written for an incomplete text
  // The characters were counted above, so no group can be left open here.
  return decode(output, text).length;
}

std::size_t base64DecodedMaxLength(std::size_t inputLength) {
  if (inputLength % 4 != 0) throwIncomplete();
  return inputLength / 4 * 3;
}

}  // namespace zolt::util
