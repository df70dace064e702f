#include "util/temporary_file.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <random>
#include <system_error>

namespace zolt::util {

namespace fs = std::filesystem;

namespace {

// What begins so and goes on with digits is removed: others must have no reason to choose such a name.
constexpr std::string_view kPrefix = ".zolt-neu-";

bool isTemporary(const std::string& name) {
  return name.starts_with(kPrefix) && name.find_first_not_of("0123456789", kPrefix.size()) == name.npos;
}

[[noreturn]] void fail() { throw std::system_error(errno, std::generic_category()); }

// False when somebody else was faster: to remove the file as a leftover, or to keep us waiting.
bool lock(int file) {
  // Without locks, nothing is taken for a leftover.
  if (::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) return false;
  struct stat status;
  return ::fstat(file, &status) != 0 || status.st_nlink > 0;
}

// Returns the open file, and its name in `path`.
int create(const fs::path& target, mode_t mode, fs::path& path) {
  constexpr int kAttempts = 100;
  for (int i = 0; i < kAttempts; ++i) {
    path = temporaryNameFor(target);
    const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (file >= 0) {
      if (lock(file)) return file;
      ::unlink(path.c_str());
      ::close(file);
    } else if (errno != EEXIST) {
      fail();
    }
  }
  errno = EBUSY;
  fail();
}

}  // namespace

TemporaryFile::TemporaryFile(const fs::path& target, mode_t mode) : file_(create(target, mode, path_)) {}

TemporaryFile::~TemporaryFile() {
  if (!path_.empty()) ::unlink(path_.c_str());
}

void TemporaryFile::write(std::string_view content) {
  while (!content.empty()) {
    const ssize_t count = ::write(file_, content.data(), content.size());
    if (count < 0 && errno != EINTR) fail();
    content.remove_prefix(std::max<ssize_t>(count, 0));
  }
  if (::close(::dup(file_)) != 0) fail();  // some file systems tell of errors only now
}

void TemporaryFile::synchronise() {
  if (::fsync(file_) != 0 && errno != EINVAL) fail();  // EINVAL: this file system can't
}

void TemporaryFile::moveTo(const fs::path& target) {
  if (::rename(path_.c_str(), target.c_str()) != 0) fail();
  path_.clear();
}

std::string temporaryNameFor(const std::string& target) {
  const fs::path file = target;
  std::string name(kPrefix);
  name += std::to_string(::getpid()) + std::to_string(std::random_device()());
  name.resize(std::max(name.size(), file.filename().string().size()), '0');
  return file.parent_path() / name;
}

void removeTemporaryFiles(const fs::path& folder) {
  std::error_code ignored;
  for (fs::directory_iterator entry(folder, ignored), end; entry != end; entry.increment(ignored)) {
    if (!isTemporary(entry->path().filename()) || !entry->is_regular_file(ignored)) continue;
    // Neither follows nor waits for what others put there meanwhile.
    const Descriptor file(::open(entry->path().c_str(), O_RDONLY | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC));
    if (::flock(file, LOCK_SH | LOCK_NB) == 0) fs::remove(entry->path(), ignored);
  }
}

}  // namespace zolt::util
