// Writes a file whole or not at all.
#pragma once

#include <string>
#include <string_view>

namespace zolt::util {

// An older file of that name stays as it is until the new one is complete, whatever happens to the process or
// the machine. It hands on its owner, its group and who else may read it. Who may not write to it can't
// replace it. In a folder like that for temporary files, nobody replaces what others have put there, unless
// these own the folder.
//
// Without an older file, the new one is closed to its group, or to others, if `source` is, from which the
// content was made. A pipe shuts nobody out, nor does an empty name.
//
// Throws std::runtime_error with the reason when nothing was written.
void replaceFile(const std::string& path, std::string_view content, const std::string& source = {});

// The new content grows in a file of its own in the same folder. Where a process was killed meanwhile, this
// removes what it left in the folder of `path`; what others still write stays.
void removeLeftovers(const std::string& path);

}  // namespace zolt::util
