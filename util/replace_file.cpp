#include "util/replace_file.h"

#include <linux/limits.h>
#include <linux/posix_acl.h>
#include <linux/posix_acl_xattr.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "util/temporary_file.h"

namespace zolt::util {

namespace fs = std::filesystem;

namespace {

std::string reasonOf(const std::error_code& error) {
  constexpr std::pair<std::errc, const char*> kReasons[] = {
      {std::errc::no_such_file_or_directory, "Den Ordner gibt es nicht"},
      {std::errc::not_a_directory, "Der Pfad führt durch eine Datei"},
      {std::errc::permission_denied, "Dazu fehlt die Berechtigung"},
      {std::errc::operation_not_permitted, "Dazu fehlt die Berechtigung"},
      {std::errc::read_only_file_system, "Der Datenträger ist schreibgeschützt"},
      {std::errc::no_space_on_device, "Der Datenträger ist voll"},
      {std::errc::file_too_large, "So große Dateien sind nicht erlaubt"},
      {std::errc::filename_too_long, "Der Name ist zu lang"},
      {std::errc::too_many_symbolic_link_levels, "Der Verweis führt nirgendwohin"},
      {std::errc::io_error, "Der Datenträger meldet einen Fehler"},
  };
  const auto* const known =
      std::ranges::find_if(kReasons, [&](const auto& reason) { return error == reason.first; });
  return known == std::end(kReasons) ? error.message() : known->second;
}

// In a folder for everybody, like that for temporary files, others can put links or files where a new file is
// expected.
bool isPlanted(const fs::path& path) {
  struct stat status, folder;
  if (::lstat(path.c_str(), &status) != 0 || ::stat((path.parent_path() / ".").c_str(), &folder) != 0)
    return true;
  // Those who share a folder of their own also replace each other's files there.
  const mode_t shared = S_ISVTX | (S_ISLNK(status.st_mode) ? 0 : S_IWOTH);
  return (folder.st_mode & shared) == shared && status.st_uid != ::geteuid() &&
         status.st_uid != folder.st_uid;
}

// Where a new file has to stand for the path to lead to it. Links stay, also those to a file that doesn't
// exist yet. Planted ones are not followed.
fs::path behindLinks(fs::path path) {
  constexpr int kMaxLinks = 40;  // the system follows no more
  std::error_code error;
  for (int i = 0; i < kMaxLinks && fs::is_symlink(path, error) && !isPlanted(path); ++i)
    path = path.parent_path() / fs::read_symlink(path, error);
  return path;
}

// Whether a file stands there. Throws when it can't be replaced.
bool findOld(const fs::path& path) {
  std::error_code error;
  const fs::file_status status = fs::symlink_status(path, error);
  if (!fs::status_known(status)) throw std::system_error(error);
  if (!fs::exists(status)) return false;
  if (fs::is_symlink(status))
    throw std::runtime_error(isPlanted(path) ? "Dort steht ein Verweis, der jemand anderem gehört"
                                             : "Der Verweis führt nirgendwohin");
  if (!fs::is_regular_file(status)) throw std::runtime_error("Dort steht etwas anderes als eine Datei");
  if (::eaccess(path.c_str(), W_OK) != 0) throw std::system_error(errno, std::generic_category());
  if (isPlanted(path)) throw std::runtime_error("Dort steht eine Datei, die jemand anderem gehört");
  return true;
}

// Closed to whom the source is closed. Its folder and the umask may close it to more.
mode_t modeOfNewFile(const std::string& source) {
  struct stat status {};
  if (source.empty() || (::stat(source.c_str(), &status) == 0 && S_ISFIFO(status.st_mode))) return 0666;
  return 0600 | (status.st_mode & S_IRGRP ? 0060 : 0) | (status.st_mode & S_IROTH ? 0006 : 0);
}

// For a new file that nobody else can open so far. Where it can't have the group of the old one, its own gets
// no more than others have.
void copyAccess(const fs::path& from, int to) {
  constexpr const char* kList = "system.posix_acl_access";
  constexpr auto kSameOwner = static_cast<uid_t>(-1);  // only root gives files away
  struct stat old, now;
  if (::stat(from.c_str(), &old) != 0) return;
  mode_t mode = old.st_mode & 0777;
  std::string list(XATTR_SIZE_MAX, '\0');
  list.resize(std::max<ssize_t>(::getxattr(from.c_str(), kList, list.data(), list.size()), 0));

  if (::fchown(to, old.st_uid, old.st_gid) != 0 && ::fchown(to, kSameOwner, old.st_gid) != 0 &&
      (::fstat(to, &now) != 0 || now.st_gid != old.st_gid)) {  // some file systems give a fixed one
    mode &= 0707 | mode << 3;
    for (std::size_t at = sizeof(posix_acl_xattr_header); at < list.size();
         at += sizeof(posix_acl_xattr_entry)) {
      auto& entry = reinterpret_cast<posix_acl_xattr_entry&>(list[at]);
      if (entry.e_tag == ACL_GROUP_OBJ) entry.e_perm &= mode;
    }
  }
  if (list.empty()) {
    ::fremovexattr(to, kList);  // it may have one from its folder
    ::fchmod(to, mode);
  } else {
    ::fsetxattr(to, kList, list.data(), list.size(), 0);  // sets the mode, too
  }
}

}  // namespace

void replaceFile(const std::string& path, std::string_view content, const std::string& source) {
  try {
    const fs::path target = behindLinks(path);
    const bool isOld = findOld(target);
    if (!target.has_filename()) throw std::runtime_error("Der Dateiname ist leer");

    TemporaryFile file(target, isOld ? 0600 : modeOfNewFile(source));
    if (isOld) copyAccess(target, file.descriptor());
    file.write(content);
    if (isOld) file.synchronise();
    file.moveTo(target);
  } catch (const std::system_error& error) {
    throw std::runtime_error(reasonOf(error.code()));
  }
}

void removeLeftovers(const std::string& path) {
  std::error_code ignored;
  removeTemporaryFiles(fs::absolute(behindLinks(path), ignored).parent_path());
}

}  // namespace zolt::util
