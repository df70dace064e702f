#include "util/punycode.h"

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <limits>

#include "util/characters.h"
#include "util/text.h"

namespace zolt::util::utf8str {

namespace {

constexpr std::string_view kPrefix = "xn--";
// Of a domain (RFC 1035). The time to decode a label grows with the square of its length.
constexpr std::size_t kMaxLabelLength = 63;

// The parameters of RFC 3492.
constexpr std::uint32_t kBase = 36;
constexpr std::uint32_t kTMin = 1;
constexpr std::uint32_t kTMax = 26;
constexpr std::uint32_t kSkew = 38;
constexpr std::uint32_t kDamp = 700;
constexpr std::uint32_t kInitialBias = 72;
constexpr char32_t kInitialCodePoint = 0x80;
constexpr char kDelimiter = '-';

// The numbers have 32 bits. They are computed in 64 and checked after each step.
constexpr std::uint64_t kLargest = std::numeric_limits<std::uint32_t>::max();

constexpr std::string_view kDigits = "abcdefghijklmnopqrstuvwxyz0123456789";

bool isBasic(char32_t codePoint) { return codePoint < kInitialCodePoint; }

bool hasPlaceInTexts(char32_t codePoint) {
  const bool isSurrogate = codePoint >= 0xD800 && codePoint <= 0xDFFF;
  return codePoint < kNoCodePoint && !isSurrogate;
}

std::uint32_t threshold(std::uint32_t k, std::uint32_t bias) {
  return k <= bias + kTMin ? kTMin : std::min(k - bias, kTMax);
}

std::uint32_t adaptBias(std::uint64_t delta, std::size_t count, bool first) {
  delta /= first ? kDamp : 2;
  delta += delta / count;
  std::uint32_t k = 0;
  for (; delta > (kBase - kTMin) * kTMax / 2; k += kBase) delta /= kBase - kTMin;
  return k + static_cast<std::uint32_t>((kBase - kTMin + 1) * delta / (delta + kSkew));
}

// Reads one number from the front of `digits` and adds it to `sum`.
void takeNumber(std::string_view& digits, std::uint32_t bias, std::uint64_t& sum) {
  std::uint64_t weight = 1;
  for (std::uint32_t k = kBase;; k += kBase) {
    const char character = digits.empty() ? kDelimiter : digits.front();  // neither is a digit
    const bool isCapital = character >= 'A' && character <= 'Z';
    const std::size_t digit = kDigits.find(isCapital ? static_cast<char>(character - 'A' + 'a') : character);
    if (digit == kDigits.npos) throw PunycodeException("Punycode decoding: Invalid source string");
    digits.remove_prefix(1);
    sum += digit * weight;
    if (sum > kLargest) throw PunycodeException("Punycode decoding: Overflow");
    const std::uint32_t t = threshold(k, bias);
    if (digit < t) return;
    weight *= kBase - t;
    if (weight > kLargest) throw PunycodeException("Punycode decoding: Overflow");
  }
}

void appendNumber(std::string& encoded, std::uint64_t number, std::uint32_t bias) {
  for (std::uint32_t k = kBase;; k += kBase) {
    const std::uint32_t t = threshold(k, bias);
    if (number < t) break;
    encoded += kDigits[t + (number - t) % (kBase - t)];
    number = (number - t) / (kBase - t);
  }
  encoded += kDigits[number];
}

}  // namespace

std::optional<std::string> decodeEmailDomain(std::string_view address) {
  try {
    std::string decoded = transformEmailDomain(address, decodeLabel);
    if (isValidUtf8(decoded)) return decoded;
  } catch (const PunycodeException&) {
  }
  return std::nullopt;
}

std::optional<std::string> encodeEmailDomain(std::string_view address) {
  if (!isValidUtf8(address)) return std::nullopt;
  try {
    return transformEmailDomain(address, encodeLabel);
  } catch (const PunycodeException&) {
    return std::nullopt;
  }
}

std::string decodeLabel(std::string_view label) {
  if (!label.starts_with(kPrefix)) return std::string(label);
  if (label.size() > kMaxLabelLength) throw PunycodeException("Punycode decoding: Label too long");
  return punycodeDecode(label.substr(kPrefix.size()));
}

std::string encodeLabel(std::string_view label) {
  if (std::ranges::all_of(label, [](unsigned char byte) { return isBasic(byte); })) return std::string(label);
  return std::string(kPrefix) + punycodeEncode(toLowerUtf8(label));
}

std::string transformEmailDomain(std::string_view address,
                                 const std::function<std::string(std::string_view)>& convertLabel) {
  const std::size_t at = address.rfind('@');
  const std::size_t domainStart = at == std::string_view::npos ? 0 : at + 1;
  std::string transformed(address.substr(0, domainStart));
  std::string_view separator;
  for (const std::string& label : splitAtAny(address.substr(domainStart), ".")) {
    transformed.append(separator).append(convertLabel(label));
    separator = ".";
  }
  return transformed;
}

std::string punycodeDecode(std::string_view text) {
  const std::size_t delimiter = text.rfind(kDelimiter);
  const bool hasDelimiter = delimiter != std::string_view::npos;
  std::u32string codePoints;
  for (const unsigned char byte : text.substr(0, hasDelimiter ? delimiter : 0)) {
    if (!isBasic(byte)) {
      throw PunycodeException("Punycode decoding: Non-basic code points in source string");
    }
    codePoints += byte;
  }

  // Each number tells how many places to pass for the next character: all places of one code point, from the
  // first to the last, then those of the code point after it.
  std::uint64_t codePoint = kInitialCodePoint;
  std::uint64_t place = 0;
  std::uint32_t bias = kInitialBias;
  for (std::string_view digits = text.substr(hasDelimiter ? delimiter + 1 : 0); !digits.empty(); ++place) {
    const std::uint64_t placeBefore = place;
    takeNumber(digits, bias, place);
    const std::size_t count = codePoints.size() + 1;
    bias = adaptBias(place - placeBefore, count, placeBefore == 0);
    codePoint += place / count;
    if (codePoint > kLargest) throw PunycodeException("Punycode decoding: Overflow");
    place %= count;
    if (!hasPlaceInTexts(static_cast<char32_t>(codePoint))) {
      throw PunycodeException("Punycode decoding: Unsupported code point");
    }
    codePoints.insert(place, 1, static_cast<char32_t>(codePoint));
  }

  std::string decoded;
  for (const char32_t character : codePoints) appendUtf8(decoded, character);
  return decoded;
}

std::string punycodeEncode(std::string_view text) {
  const std::u32string codePoints = utf8ToUtf32(text);
  if (!std::ranges::all_of(codePoints, hasPlaceInTexts)) {
    throw PunycodeException("Punycode encoding: Unsupported code point");
  }
  std::string encoded;
  std::ranges::copy_if(codePoints, std::back_inserter(encoded), isBasic);
  const std::size_t basicCount = encoded.size();
  if (basicCount > 0) encoded += kDelimiter;

  std::u32string open;  // the other characters, each once, in ascending order
  std::ranges::copy_if(codePoints, std::back_inserter(open), std::not_fn(isBasic));
  std::ranges::sort(open);
  open.erase(std::unique(open.begin(), open.end()), open.end());

  std::uint64_t delta = 0;
  std::uint32_t bias = kInitialBias;
  std::size_t written = basicCount;
  char32_t reached = kInitialCodePoint;
  for (const char32_t next : open) {
    delta += std::uint64_t{next - reached} * (written + 1);
    for (const char32_t codePoint : codePoints) {
      if (codePoint < next) ++delta;
      if (delta > kLargest) throw PunycodeException("Punycode encoding: Overflow");
      if (codePoint != next) continue;
      appendNumber(encoded, delta, bias);
      bias = adaptBias(delta, written + 1, written == basicCount);
      delta = 0;
      ++written;
    }
    ++delta;
    reached = next + 1;
  }
  return encoded;
}

std::u32string utf8ToUtf32(std::string_view text) {
  std::u32string codePoints;
  codePoints.reserve(text.size());
  for (std::size_t position = 0; position < text.size();) codePoints += nextCodePoint(position, text);
  return codePoints;
}

}  // namespace zolt::util::utf8str
