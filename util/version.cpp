#include "util/version.h"

#include <algorithm>
#include <charconv>
#include <ostream>

namespace zolt::util {

namespace {

constexpr std::size_t kParts = 4;
constexpr std::string_view kDigits = "0123456789";

}  // namespace

Version::Version(std::int16_t first, std::int16_t second, std::int16_t third, std::int16_t fourth)
    : parts_{first, second, third, fourth} {}

Version::Version(std::string_view text) { parse(text); }

bool Version::parse(std::string_view text) {
  parts_.clear();
  for (std::size_t begin = text.find_first_of(kDigits); begin != std::string_view::npos;) {
    const std::size_t end = std::min(text.find_first_not_of(kDigits, begin), text.size());
    std::int16_t part = 0;
    if (std::from_chars(text.data() + begin, text.data() + end, part).ec != std::errc()) break;
    parts_.push_back(part);
    begin = text.find_first_of(kDigits, end);
  }
  const bool complete = parts_.size() >= kParts;
  if (!complete) parts_.resize(kParts);
  return complete;
}

const std::vector<std::int16_t>& Version::set(std::size_t part, std::int16_t value) {
  parts_[part] = value;
  return parts_;
}

int Version::compare(const Version& a, const Version& b) {
  const auto order = std::lexicographical_compare_three_way(a.parts_.begin(), a.parts_.begin() + kParts,
                                                            b.parts_.begin(), b.parts_.begin() + kParts);
  return order < 0 ? -1 : order > 0 ? 1 : 0;
}

std::string Version::toString() const {
  if (*this == Version()) return {};
  std::string text = std::to_string(parts_[0]);
  for (std::size_t part = 1; part < kParts; ++part) text += ", " + std::to_string(parts_[part]);
  return text;
}

std::ostream& operator<<(std::ostream& out, const Version& version) { return out << version.toString(); }

}  // namespace zolt::util
