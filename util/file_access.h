// Who may read and write a file, and how another file gets the same.
#pragma once

#include <sys/types.h>

#include <map>
#include <string>
#include <utility>

namespace zolt::util {

// Permissions, as in a mode, of groups and users by the tag and the number that file systems use for them.
using AccessList = std::map<std::pair<unsigned, unsigned>, mode_t>;

struct FileAccess {
  uid_t owner = static_cast<uid_t>(-1);
  gid_t group = static_cast<gid_t>(-1);
  mode_t mode = 0600;
  AccessList list;  // of the own group and whom else the file names; none gets more than the mode's group
};

// A file that can't be asked counts as its owner's alone.
FileAccess accessOf(const std::string& path);

bool isReadableForAll(const FileAccess& access);

// Shuts out who may not read a file with the other access, which not everybody may. Who may read both keeps
// his permissions.
void limitAccess(FileAccess& access, const FileAccess& other);

// For an open file that is yours alone so far; on the way there, nobody else can open it either. Where you
// can't give it the group, your own gets no more than others have.
void giveAccess(int file, FileAccess access);

}  // namespace zolt::util
