// Code points of UTF-8 texts.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace ostralrules_54_0 {

// The code point at `position`, which moves behind it. Nothing for a sequence that is cut off, overlong, a
// surrogate, above U+10FFFF or otherwise not UTF-8; the position then has moved by at least one byte, except
// at the end of the text, where it becomes std::string_view::npos, and before a cut-off sequence, where it
// stays.
std::optional<char32_t> utf8Decode(std::string_view text, std::size_t& position);

void utf8Append(std::string& text, char32_t codePoint);

// Number of code points; of a text that is not valid UTF-8 the number of bytes.
std::size_t utf8Length(std::string_view text);

// Code points first .. first + count - 1. A broken sequence becomes U+FFFD and ends the result.
std::string utf8Substring(std::string_view text, std::size_t first, std::size_t count);

}  // namespace ostralrules_54_0
