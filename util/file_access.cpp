#include "util/file_access.h"

#include <linux/limits.h>
#include <linux/posix_acl.h>
#include <linux/posix_acl_xattr.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <algorithm>
#include <cstddef>

namespace zolt::util {

namespace {

constexpr const char* kList = "system.posix_acl_access";

// Their permissions stand in the mode. In our lists they have none, so that the mode alone decides.
constexpr int kEntriesOfMode = ACL_USER_OBJ | ACL_MASK | ACL_OTHER;

// Calls visit(tag, permissions). Both are numbers of two bytes, and small enough for the first.
template <class List, class Visit>
void forEachEntry(List& list, Visit visit) {
  using Entry = posix_acl_xattr_entry;
  for (std::size_t at = sizeof(posix_acl_xattr_header); at < list.size(); at += sizeof(Entry))
    visit(list[at + offsetof(Entry, e_tag)], list[at + offsetof(Entry, e_perm)]);
}

// With another group, old members become others, and some others become members: both get what both had.
void joinGroupWithOthers(FileAccess& access) {
  mode_t common = access.mode & 07;
  if (access.list.empty()) {
    common &= access.mode >> 3;
    access.mode = (access.mode & 0700) | common << 3;
  }
  forEachEntry(access.list, [&](char tag, char& permissions) {
    if (tag == ACL_GROUP_OBJ) permissions = static_cast<char>(common &= permissions);
  });
  access.mode = (access.mode & 0770) | common;
}

}  // namespace

FileAccess accessOf(const std::string& path) {
  struct stat status;
  if (::stat(path.c_str(), &status) != 0) return {};
  std::string list(XATTR_SIZE_MAX, '\0');
  list.resize(std::max<ssize_t>(::getxattr(path.c_str(), kList, list.data(), list.size()), 0));
  forEachEntry(list, [](char tag, char& permissions) {
    if (tag & kEntriesOfMode) permissions = 0;
  });
  return {.owner = status.st_uid, .group = status.st_gid, .mode = status.st_mode & 0777, .list = list};
}

bool isReadableForAll(const FileAccess& access) {
  mode_t common = access.mode & access.mode >> 3;
  forEachEntry(access.list, [&](char tag, char permissions) {
    if (!(tag & kEntriesOfMode)) common &= permissions;
  });
  return common & ACL_READ;
}

void limitAccess(FileAccess& access, const FileAccess& other) {
  const bool hasSameMembers = access.group == other.group && access.list == other.list;
  access.owner = other.owner;
  access.mode &= 0700 | (hasSameMembers ? other.mode : 0);
}

void giveAccess(int file, FileAccess access) {
  constexpr auto kSameOwner = static_cast<uid_t>(-1);  // only root gives files away
  if (::fchown(file, access.owner, access.group) != 0 && ::fchown(file, kSameOwner, access.group) != 0)
    joinGroupWithOthers(access);
  if (access.list.empty()) {
    ::fremovexattr(file, kList);  // it may have one from its folder
  } else if (::fsetxattr(file, kList, access.list.data(), access.list.size(), 0) != 0) {
    return;
  }
  ::fchmod(file, access.mode);
}

}  // namespace zolt::util
