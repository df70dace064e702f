#include "util/replace_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <random>
#include <stdexcept>
#include <system_error>

namespace zolt::util {

namespace fs = std::filesystem;

namespace {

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
  if (error == std::errc::no_such_file_or_directory) return "Den Ordner gibt es nicht";
  if (error == std::errc::permission_denied) return "Dazu fehlt die Berechtigung";
  if (error == std::errc::no_space_on_device) return "Der Datenträger ist voll";
  return error.message();
}

}  // namespace

void replaceFile(const std::string& path, std::string_view content) {
  std::error_code error;
  fs::path target = path;
  const fs::file_status old = fs::status(target, error);
  if (fs::exists(old)) {
    if (!fs::is_regular_file(old)) throw std::runtime_error("Dort steht etwas anderes als eine Datei");
    target = fs::canonical(target);  // a link stays, and leads to the new file
  }

  const fs::path temporary = target.parent_path() / (".neu-" + std::to_string(std::random_device()()));
  const int file =
      ::open(temporary.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, fs::exists(old) ? 0600 : 0666);
  error = {file < 0 ? errno : write(file, content, old), std::generic_category()};
  ::close(file);
  if (!error) fs::rename(temporary, target, error);
  if (!error) return;
  std::error_code ignored;
  fs::remove(temporary, ignored);
  throw std::runtime_error(reasonOf(error));
}

}  // namespace zolt::util
