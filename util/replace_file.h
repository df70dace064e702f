// Writes a file whole or not at all.
#pragma once

#include <string>
#include <string_view>

namespace zolt::util {

// An older file of that name stays as it is until the new one is complete, and hands its permissions on.
// Throws std::runtime_error with the reason when nothing was written.
void replaceFile(const std::string& path, std::string_view content);

}  // namespace zolt::util
