// Who may read and write a file, and how another file gets the same.
#pragma once

#include <sys/types.h>

#include <string>

namespace zolt::util {

struct FileAccess {
  uid_t owner = static_cast<uid_t>(-1);
  gid_t group = static_cast<gid_t>(-1);
  mode_t mode = 0600;
  std::string list;  // further users and groups, as the file system keeps them; mostly empty
};

// A file that can't be asked counts as its owner's alone.
FileAccess accessOf(const std::string& path);

bool isReadableForAll(const FileAccess& access);

// Shuts out who may not read a file with the other access, which not everybody may. Between different groups
// or lists, that leaves its owner alone.
void limitAccess(FileAccess& access, const FileAccess& other);

// For an open file that is yours alone so far; on the way there, nobody else can open it either. Where you
// can't give it the group, your own gets no more than others have.
void giveAccess(int file, FileAccess access);

}  // namespace zolt::util
