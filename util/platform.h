// What differs between operating systems beneath the path, date and random classes.
#pragma once

#include <ctime>
#include <optional>
#include <string>
#include <string_view>

namespace zolt::util::platform {

// How the file functions spell names outside ASCII.
enum class CodePage { kUtf8, kWindows1252 };

#ifdef _WIN32
inline constexpr char kPathSeparator = '\\';
inline constexpr const char* kDllSuffix = ".dll";
inline constexpr CodePage kFileCodePage = CodePage::kWindows1252;
#else
inline constexpr char kPathSeparator = '/';
inline constexpr const char* kDllSuffix = ".so";
inline constexpr CodePage kFileCodePage = CodePage::kUtf8;
#endif

// UTF-16 of a text; nothing when the text is not valid in that code page.
std::optional<std::u16string> toWide(std::string_view text, CodePage codePage);

struct NarrowText {
  std::string text;
  bool complete;  // false when the substitute had to stand in for a character
};
NarrowText fromWide(std::u16string_view wide, CodePage codePage, char substitute);

// Empty when the system does not tell.
std::string executablePath();
std::string modulePath(const void* address);  // the library or program that holds this address

int processId();

std::tm localTime(std::time_t time);
struct TimeZone {
  int minutesWest;          // of UTC, in winter
  bool daylightSavingTime;  // the zone has one
};
TimeZone localTimeZone();

}  // namespace zolt::util::platform
