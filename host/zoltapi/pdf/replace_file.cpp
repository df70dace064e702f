/*
 * Writes the content to a new file with a random name in the target's own directory, gives it the
 * permissions of the file it replaces, and then renames it over the target, whose name leads to
 * the old content until that last step. Each step runs only while `error` is clear; after a
 * failure the temporary file is removed and a Refusal names the cause.
 */
#include "host/zoltapi/pdf/replace_file.h"

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <random>
#include <system_error>

#include "host/zoltapi/pdf/refusal.h"
#include "util/return_codes.h"

namespace zolt::host::pdf {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void refuse(const std::string& path, const std::string& reason) {
  throw Refusal(util::ZOLT_PRINT_UNGUELTIGER_DATEI_PFAD,
                "Das PDF \"" + path + "\" kann nicht geschrieben werden: " + reason);
}

// 0 or an error number. The file must not exist yet.
int writeNew(const fs::path& path, const std::vector<char>& content) {
  std::FILE* const file = std::fopen(path.c_str(), "wbx");
  if (!file) return errno;
  int error = std::fwrite(content.data(), 1, content.size(), file) == content.size() ? 0 : errno;
  // Closing flushes what is still buffered, so a full disk may show only here. An earlier error is
  // kept.
  if (std::fclose(file) != 0 && error == 0) error = errno;
  return error;
}

}  // namespace

void replaceFile(const std::string& path, const std::vector<char>& content) {
  std::error_code error;
  fs::path target = path;
  const fs::file_status old = fs::status(target, error);
  if (fs::exists(old)) {
    if (!fs::is_regular_file(old)) refuse(path, "Dort steht etwas anderes als eine Datei");
    target = fs::canonical(target);  // a link stays, and leads to the new file
  }

  const fs::path temporary = target.parent_path() / (".druck-" + std::to_string(std::random_device()()));
  error = {writeNew(temporary, content), std::generic_category()};
  if (!error && fs::exists(old)) fs::permissions(temporary, old.permissions(), error);
  if (!error) fs::rename(temporary, target, error);
  if (!error) return;
  std::error_code ignored;
  fs::remove(temporary, ignored);
  refuse(path, error.message());
}

}  // namespace zolt::host::pdf
