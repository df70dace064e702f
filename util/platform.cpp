#include "util/platform.h"

#include <dlfcn.h>
#include <link.h>
#include <unistd.h>

#include <algorithm>
#include <boost/locale/utf.hpp>
#include <filesystem>
#include <iterator>
#include <mutex>
#include <system_error>

namespace zolt::util::platform {

namespace {

namespace utf = boost::locale::utf;

// What Windows-1252 has from 0x80 to 0x9F; elsewhere its bytes are the code points. The five places that it
// leaves free stand for the control characters, as in Windows itself.
constexpr char16_t kWindows1252From80[] = {
    0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0x008D, 0x017D, 0x008F, 0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178,
};

bool isLatin1InWindows1252(utf::code_point codePoint) {
  return codePoint < 0x80 || (codePoint >= 0xA0 && codePoint <= 0xFF);
}

// Reads one character and moves behind it. Gives no valid code point for a broken sequence.
utf::code_point readCharacter(std::string_view::iterator& position, std::string_view::iterator end,
                              CodePage codePage) {
  if (codePage == CodePage::kUtf8) return utf::utf_traits<char>::decode(position, end);
  const auto byte = static_cast<unsigned char>(*position++);
  return isLatin1InWindows1252(byte) ? byte : kWindows1252From80[byte - 0x80];
}

// False when the code page lacks the character.
bool appendCharacter(std::string& text, utf::code_point codePoint, CodePage codePage) {
  if (codePage == CodePage::kUtf8) {
    utf::utf_traits<char>::encode(codePoint, std::back_inserter(text));
    return true;
  }
  if (isLatin1InWindows1252(codePoint)) {
    text += static_cast<char>(codePoint);
    return true;
  }
  const auto place = std::ranges::find(kWindows1252From80, codePoint);
  if (place == std::end(kWindows1252From80)) return false;
  text += static_cast<char>(0x80 + (place - kWindows1252From80));
  return true;
}

}  // namespace

std::optional<std::u16string> toWide(std::string_view text, CodePage codePage) {
  std::u16string wide;
  for (auto position = text.begin(); position != text.end();) {
    const utf::code_point codePoint = readCharacter(position, text.end(), codePage);
    if (!utf::is_valid_codepoint(codePoint)) return std::nullopt;
    utf::utf_traits<char16_t>::encode(codePoint, std::back_inserter(wide));
  }
  return wide;
}

NarrowText fromWide(std::u16string_view wide, CodePage codePage, char substitute) {
  NarrowText narrow{"", true};
  for (auto position = wide.begin(); position != wide.end();) {
    const auto start = position;
    const utf::code_point codePoint = utf::utf_traits<char16_t>::decode(position, wide.end());
    const bool valid = utf::is_valid_codepoint(codePoint);
    if (!valid) position = start + 1;  // half a pair; what follows it is a character of its own
    if (valid && appendCharacter(narrow.text, codePoint, codePage)) continue;
    narrow.text += substitute;
    narrow.complete = false;
  }
  return narrow;
}

std::string executablePath() {
  std::error_code error;
  return std::filesystem::read_symlink("/proc/self/exe", error).string();
}

std::string modulePath(const void* address) {
  Dl_info info;
  link_map* module = nullptr;
  if (!dladdr1(address, &info, reinterpret_cast<void**>(&module), RTLD_DL_LINKMAP)) return {};
  // The loader has no name for the program itself, and a relative one for what was loaded by such a path.
  if (!*module->l_name) return executablePath();
  std::error_code error;
  return std::filesystem::absolute(module->l_name, error).string();
}

int processId() { return getpid(); }

std::tm localTime(std::time_t time) {
  std::tm result{};
  localtime_r(&time, &result);
  return result;
}

TimeZone localTimeZone() {
  static std::once_flag zoneRead;
  std::call_once(zoneRead, tzset);
  return {static_cast<int>(timezone / 60), daylight != 0};
}

}  // namespace zolt::util::platform
