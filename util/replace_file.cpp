#include "util/replace_file.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "util/file_access.h"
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

// In a folder for everybody, like that for temporary files, others can put links where a file is expected.
bool isPlanted(const fs::path& link) {
  struct stat status, folder;
  if (::lstat(link.c_str(), &status) != 0 || ::stat((link.parent_path() / ".").c_str(), &folder) != 0)
    return true;
  return folder.st_mode & S_ISVTX && status.st_uid != ::geteuid() && status.st_uid != folder.st_uid;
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
  return true;
}

// Who gets to read the new file; nothing where its folder decides. The source only shuts people out.
std::optional<FileAccess> findAccess(const fs::path& target, bool isOld, const std::string& source) {
  std::optional<FileAccess> access;
  if (isOld) access = accessOf(target);
  std::error_code unknown;
  if (source.empty() || fs::is_fifo(source, unknown)) return access;
  const FileAccess limit = accessOf(source);
  if (isReadableForAll(limit)) return access;
  if (!access) access = accessOf(TemporaryFile(target, 0666).path());
  limitAccess(*access, limit);
  return access;
}

}  // namespace

void replaceFile(const std::string& path, std::string_view content, const std::string& source) {
  try {
    const fs::path target = behindLinks(path);
    const bool isOld = findOld(target);
    if (!target.has_filename()) throw std::runtime_error("Der Dateiname ist leer");
    const std::optional<FileAccess> access = findAccess(target, isOld, source);

    TemporaryFile file(target, access ? 0600 : 0666);
    if (access) giveAccess(file.descriptor(), *access);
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
