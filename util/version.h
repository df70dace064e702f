// Version numbers of four parts, and those of this product.
#pragma once

#include <compare>
#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

namespace zolt::util {

// Reads "43.5.2.0" as well as "43, 5, 2, 0" and writes the latter. Only the first four parts are compared and
// written, though a text may bring more.
class Version {
 public:
  Version() : Version(0, 0, 0, 0) {}
  Version(std::int16_t first, std::int16_t second, std::int16_t third, std::int16_t fourth);
  // As parse(), for callers that take whatever the text yields.
  explicit Version(std::string_view text);

  // Takes over every run of digits as one part and zeros for missing ones. False when the text held fewer
  // than four parts before its end or before a number above 32767, where reading stops.
  bool parse(std::string_view text);

  // All parts, most significant first, as they are then.
  const std::vector<std::int16_t>& setFirst(std::int16_t value) { return set(0, value); }
  const std::vector<std::int16_t>& setSecond(std::int16_t value) { return set(1, value); }
  const std::vector<std::int16_t>& setThird(std::int16_t value) { return set(2, value); }
  const std::vector<std::int16_t>& setFourth(std::int16_t value) { return set(3, value); }

  // -1, 0 or 1 when a is lower than, equal to or higher than b.
  static int compare(const Version& a, const Version& b);

  // "43, 5, 2, 0"; empty for 0, 0, 0, 0.
  std::string toString() const;

 private:
  const std::vector<std::int16_t>& set(std::size_t part, std::int16_t value);

  std::vector<std::int16_t> parts_;  // never fewer than four
};

inline bool operator==(const Version& a, const Version& b) { return Version::compare(a, b) == 0; }
inline std::strong_ordering operator<=>(const Version& a, const Version& b) {
  return Version::compare(a, b) <=> 0;
}
std::ostream& operator<<(std::ostream& out, const Version& version);

// How the plug-in names its product, its file and itself to the host. The file has the first three numbers of
// the product behind the year, so these two rise together; the number of the plug-in is independent of them.
inline constexpr const char* kProductVersionText = "43, 5, 2, 0";
inline constexpr const char* kFileVersionText = "2026, 43, 5, 2";
inline std::string pluginVersionString() { return "42.0.0.0"; }

inline Version productVersion() { return Version(kProductVersionText); }
inline Version fileVersion() { return Version(kFileVersionText); }

}  // namespace zolt::util
