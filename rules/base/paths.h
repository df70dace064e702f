// Paths of fields and containers: "/AenderungAdresse/Neue_Adressen". One that begins with "/" is absolute.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace ostralrules_54_0 {

// "/A/B" for "/A/B/C", "" for "/A", the whole text when it holds no "/".
std::string parentPath(std::string_view path);
// The top-level part of a path: "A" for "/A/B". Throws std::out_of_range for the empty text.
std::string firstPathSegment(std::string_view path);

std::size_t countSlashes(std::string_view path);
std::size_t pathDepth(std::string_view path);  // countSlashes - 1
// The first i + 1 segments: "/A" and "/A/B" of "/A/B/C" for 0 and 1; the whole path when it has fewer.
std::string pathPrefix(std::string_view path, std::size_t i);

}  // namespace ostralrules_54_0
