// Writes a file whole or not at all.
#pragma once

#include <string>
#include <string_view>

namespace zolt::util {

// An older file of that name stays as it is until the new one is complete, and hands its permissions on.
// Throws std::runtime_error with the reason when nothing was written.
void replaceFile(const std::string& path, std::string_view content);

// The new content grows under a name of its own in the same folder. Where a process was killed meanwhile,
// this removes what it left in the folder of `path`; what others still write stays.
void removeLeftovers(const std::string& path);

// A new name of that kind, no shorter than the file's own.
std::string temporaryNameFor(const std::string& path);

}  // namespace zolt::util
