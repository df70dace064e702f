#include "util/file_access.h"

#include <linux/limits.h>
#include <linux/posix_acl.h>
#include <linux/posix_acl_xattr.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>

namespace zolt::util {

namespace {

using Entry = posix_acl_xattr_entry;
using Whom = AccessList::key_type;

constexpr const char* kList = "system.posix_acl_access";
constexpr auto kNoNumber = static_cast<unsigned>(ACL_UNDEFINED_ID);
constexpr Whom kOwnGroup = {ACL_GROUP_OBJ, kNoNumber};
constexpr Whom kOthers = {ACL_OTHER, kNoNumber};

// Their permissions stand in the mode. The lists that we set give them none, so that the mode alone decides.
constexpr unsigned kTagsOfMode[] = {ACL_USER_OBJ, ACL_MASK, ACL_OTHER};

bool setList(int file, AccessList list) {
  for (const unsigned tag : kTagsOfMode) list[{tag, kNoNumber}] = 0;
  const posix_acl_xattr_header header = {POSIX_ACL_XATTR_VERSION};
  std::string bytes(reinterpret_cast<const char*>(&header), sizeof header);
  for (const auto& [whom, permissions] : list) {
    const Entry entry = {static_cast<__le16>(whom.first), static_cast<__le16>(permissions), whom.second};
    bytes.append(reinterpret_cast<const char*>(&entry), sizeof entry);
  }
  return ::fsetxattr(file, kList, bytes.data(), bytes.size(), 0) == 0;
}

// With another group, old members become others, and some others become members: both get what both had.
void joinGroupWithOthers(FileAccess& access) {
  mode_t& ofGroup = access.list[kOwnGroup];
  ofGroup &= access.mode & access.mode >> 3 & 07;
  access.mode = (access.mode & 0770) | ofGroup;
}

// Without a list, those whom it names become members or others.
void joinListWithMode(FileAccess& access) {
  mode_t ofGroup = access.list[kOwnGroup], ofOthers = 07;
  for (const auto& [whom, permissions] : access.list) {
    if (whom.first == ACL_USER) ofGroup &= permissions;
    if (whom != kOwnGroup) ofOthers &= permissions;
  }
  access.mode &= 0700 | ofGroup << 3 | ofOthers;
}

// What holds in effect for users, groups and all others. The file's own group is one like any other here.
AccessList permissionsOf(const FileAccess& access) {
  AccessList all = {{kOthers, access.mode & 07}};
  for (const auto& [whom, permissions] : access.list)
    all[whom == kOwnGroup ? Whom(ACL_GROUP, access.group) : whom] |= permissions & access.mode >> 3;
  return all;
}

mode_t permissionsOfAll(const AccessList& list) {
  mode_t common = 07;
  for (const auto& [whom, permissions] : list) common &= permissions;
  return common;
}

// Who isn't named may belong to any of the groups.
mode_t permissionsFor(const Whom& whom, const AccessList& list) {
  const auto found = list.find(whom);
  return found == list.end() ? permissionsOfAll(list) : found->second;
}

}  // namespace

FileAccess accessOf(const std::string& path) {
  FileAccess access;
  access.list[kOwnGroup] = 07;
  struct stat status;
  if (::stat(path.c_str(), &status) != 0) return access;
  access.owner = status.st_uid;
  access.group = status.st_gid;
  access.mode = status.st_mode & 0777;

  std::string list(XATTR_SIZE_MAX, '\0');
  list.resize(std::max<ssize_t>(::getxattr(path.c_str(), kList, list.data(), list.size()), 0));
  for (std::size_t at = sizeof(posix_acl_xattr_header); at < list.size(); at += sizeof(Entry)) {
    Entry entry;
    std::memcpy(&entry, &list[at], sizeof entry);
    if (std::ranges::count(kTagsOfMode, entry.e_tag) == 0)
      access.list[{entry.e_tag, entry.e_id}] = entry.e_perm;
  }
  return access;
}

bool isReadableForAll(const FileAccess& access) { return permissionsOfAll(permissionsOf(access)) & ACL_READ; }

void limitAccess(FileAccess& access, const FileAccess& other) {
  const AccessList own = permissionsOf(access), limit = permissionsOf(other);
  AccessList named = own, common;
  named.insert(limit.begin(), limit.end());
  named.erase(kOthers);
  for (const auto& [whom, permissions] : named) {
    const mode_t both = permissionsFor(whom, limit) & ACL_READ ? permissionsFor(whom, own) : 0;
    // A user who is shut out stays so. One whom only one of them lets in by name may still be in a group.
    const bool isShutOut =
        whom.first == ACL_USER && (own.contains(whom) == limit.contains(whom) || !(permissions & ACL_READ));
    if (both || isShutOut) common[whom] = both;
  }

  if (!common.contains({ACL_GROUP, access.group}) && common.contains({ACL_GROUP, other.group}))
    access.group = other.group;
  access.owner = other.owner;
  access.mode &= 0700;
  for (const auto& [whom, permissions] : common) access.mode |= permissions << 3;
  access.list = std::move(common);
  access.list[kOwnGroup] = access.list[{ACL_GROUP, access.group}];
  access.list.erase({ACL_GROUP, access.group});
}

void giveAccess(int file, FileAccess access) {
  constexpr auto kSameOwner = static_cast<uid_t>(-1);  // only root gives files away
  struct stat status;
  if (::fchown(file, access.owner, access.group) != 0 && ::fchown(file, kSameOwner, access.group) != 0 &&
      (::fstat(file, &status) != 0 || status.st_gid != access.group))  // some file systems give a fixed one
    joinGroupWithOthers(access);
  if (access.list.size() == 1 || !setList(file, access.list)) {
    ::fremovexattr(file, kList);  // it may have one from its folder
    joinListWithMode(access);
  }
  ::fchmod(file, access.mode);
}

}  // namespace zolt::util
