#include "util/replace_file.h"

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <random>
#include <stdexcept>
#include <system_error>

namespace zolt::util {

namespace fs = std::filesystem;

namespace {

// 0 or an error number. The file must not exist yet.
int writeNew(const fs::path& path, std::string_view content) {
  std::FILE* const file = std::fopen(path.c_str(), "wbx");
  if (!file) return errno;
  int error = std::fwrite(content.data(), 1, content.size(), file) == content.size() ? 0 : errno;
  if (std::fclose(file) != 0 && error == 0) error = errno;
  return error;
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
  error = {writeNew(temporary, content), std::generic_category()};
  if (!error && fs::exists(old)) fs::permissions(temporary, old.permissions(), error);
  if (!error) fs::rename(temporary, target, error);
  if (!error) return;
  std::error_code ignored;
  fs::remove(temporary, ignored);
  throw std::runtime_error(reasonOf(error));
}

}  // namespace zolt::util
