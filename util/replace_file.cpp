#include "util/replace_file.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <random>
#include <stdexcept>
#include <system_error>
#include <utility>

namespace zolt::util {

namespace fs = std::filesystem;

namespace {

// What begins so and goes on with digits is removed: others must have no reason to choose such a name.
constexpr std::string_view kPrefix = ".zolt-neu-";

bool isTemporary(const std::string& name) {
  return name.starts_with(kPrefix) && name.find_first_not_of("0123456789", kPrefix.size()) == name.npos;
}

// A new file, locked until it is closed, or -1.
int createLocked(const fs::path& path, mode_t mode) {
  while (true) {
    const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (file < 0) return file;
    ::flock(file, LOCK_EX);  // without locks nothing is taken for a leftover
    struct stat status;
    if (::fstat(file, &status) != 0 || status.st_nlink > 0) return file;
    ::close(file);  // somebody removed it before it was locked
  }
}

// 0 or an error number. Whoever must not read the old file never sees the new content.
int write(int file, std::string_view content, const fs::file_status& old) {
  if (fs::exists(old) && ::fchmod(file, static_cast<mode_t>(old.permissions())) != 0) return errno;
  while (!content.empty()) {
    const ssize_t count = ::write(file, content.data(), content.size());
    if (count < 0) return errno;
    content.remove_prefix(static_cast<std::size_t>(count));
  }
  return ::close(::dup(file)) == 0 ? 0 : errno;  // some file systems tell of errors only now
}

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

// Where a new file has to stand for the path to lead to it. Links stay, also those to a file that doesn't
// exist yet.
fs::path behindLinks(fs::path path) {
  constexpr int kMaxLinks = 40;  // the system follows no more
  std::error_code error;
  for (int i = 0; i < kMaxLinks && fs::is_symlink(path, error); ++i)
    path = path.parent_path() / fs::read_symlink(path, error);
  return path;
}

}  // namespace

void replaceFile(const std::string& path, std::string_view content) {
  std::error_code error;
  const fs::file_status old = fs::status(path, error);
  if (!fs::status_known(old)) throw std::runtime_error(reasonOf(error));
  if (fs::exists(old) && !fs::is_regular_file(old))
    throw std::runtime_error("Dort steht etwas anderes als eine Datei");
  const fs::path target = behindLinks(path);
  if (!target.has_filename()) throw std::runtime_error("Der Dateiname ist leer");

  const fs::path temporary = temporaryNameFor(target);
  const int file = createLocked(temporary, fs::exists(old) ? 0600 : 0666);
  error = {file < 0 ? errno : write(file, content, old), std::generic_category()};
  if (!error) fs::rename(temporary, target, error);
  std::error_code ignored;
  if (error && file >= 0) fs::remove(temporary, ignored);
  ::close(file);
  if (error) throw std::runtime_error(reasonOf(error));
}

void removeLeftovers(const std::string& path) {
  std::error_code ignored;
  const fs::path folder = fs::absolute(behindLinks(path), ignored).parent_path();
  for (fs::directory_iterator entry(folder, ignored), end; entry != end; entry.increment(ignored)) {
    if (!isTemporary(entry->path().filename()) || !entry->is_regular_file(ignored)) continue;
    const int file = ::open(entry->path().c_str(), O_RDONLY | O_CLOEXEC);
    if (::flock(file, LOCK_SH | LOCK_NB) == 0) fs::remove(entry->path(), ignored);
    ::close(file);
  }
}

std::string temporaryNameFor(const std::string& path) {
  const fs::path file = path;
  std::string name(kPrefix);
  name += std::to_string(std::random_device()());
  name.resize(std::max(name.size(), file.filename().string().size()), '0');
  return file.parent_path() / name;
}

}  // namespace zolt::util
