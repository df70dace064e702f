// Writes a file whole or not at all.
#pragma once

#include <string>
#include <vector>

namespace zolt::host::pdf {

// An older file of that name stays as it is until the new one is complete. Throws a Refusal 610501004.
void replaceFile(const std::string& path, const std::vector<char>& content);

}  // namespace zolt::host::pdf
