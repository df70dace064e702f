/*
 * Implements the services that a HostHandle hands out: file access, progress reports and the check
 * of public keys. Each create method makes a new object that the caller owns. File operations
 * report failure by false and work on the path set last.
 */
#include "host/zoltapi/service_environment.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <utility>

#include "host/zoltapi/public_key.h"
#include "host/zoltapi/settings_store.h"
#include "util/return_codes.h"

namespace zolt::host {

using plugin2::iface::AccessMode;
using plugin2::iface::IFileSystemObject;
using plugin2::iface::IHostProgress;
using plugin2::iface::IPublicKeyChecker;
using plugin2::iface::ISettingsReader;
using plugin2::iface::ProgressPhase;

namespace {

class FileSystemObject final : public IFileSystemObject {
 public:
  void setPath(const std::string& path) override { path_ = path; }
  std::string getPath() const override { return path_; }
  // Any mode other than kWrite asks only whether the path exists.
  bool access(AccessMode mode) const override {
    return ::access(path_.c_str(), mode == AccessMode::kWrite ? W_OK : F_OK) == 0;
  }
  // Mode "x" makes this fail when the file already exists. The temporary handle closes at once and
  // leaves an empty file.
  bool create() override { return open("wx") != nullptr; }
  bool remove(int) override { return std::remove(path_.c_str()) == 0; }
  bool readContent(std::string& content) override {
    const File file = open("rb");
    if (!file) return false;
    std::string read;
    struct stat status;
    // The size only saves reallocations; the loop below reads to the end whatever it says.
    if (::fstat(::fileno(file.get()), &status) == 0) read.reserve(status.st_size);
    char buffer[1 << 16];
    while (const std::size_t count = std::fread(buffer, 1, sizeof buffer, file.get()))
      read.append(buffer, count);
    // fread answers 0 at the end and on an error alike, so only this tells them apart. `content`
    // keeps its old value on failure.
    if (std::ferror(file.get())) return false;
    content = std::move(read);
    return true;
  }

 private:
  using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;
  // unique_ptr skips its deleter for null, so a failed fopen never reaches fclose.
  File open(const char* mode) const { return File(std::fopen(path_.c_str(), mode), &std::fclose); }

  std::string path_;
};

class Progress final : public IHostProgress {
 public:
  explicit Progress(ProgressCallback callback) : callback_(std::move(callback)) {}
  void reportProgress(ProgressPhase phase, std::uint32_t current, std::uint32_t total) override {
    // Calls without a test for an empty callback; createProgress makes this object only when one
    // is set.
    callback_(phase, current, total);
  }

 private:
  ProgressCallback callback_;
};

class PublicKeyChecker final : public IPublicKeyChecker {
 public:
  std::int32_t checkPublicKey(const std::string& key) override {
    return isSubjectPublicKeyInfo(key) ? util::ZOLT_OK : util::ZOLT_GLOBAL_OEFFENTLICHER_SCHLUESSEL_UNGUELTIG;
  }
};

}  // namespace

HostHandle::HostHandle() : HostHandle(std::make_shared<Settings>()) {}

HostHandle::HostHandle(std::shared_ptr<ISettingsReader> settings, ProgressCallback progress)
    : settings_(std::move(settings)), progress_(std::move(progress)) {}

HostHandle::~HostHandle() = default;

std::unique_ptr<IFileSystemObject> HostHandle::createFileSystemObject() const {
  return std::make_unique<FileSystemObject>();
}

std::unique_ptr<IHostProgress> HostHandle::createProgress() const {
  // Null when the host gave no callback. The object gets its own copy, so it may outlive the
  // handle.
  return progress_ ? std::make_unique<Progress>(progress_) : nullptr;
}

std::unique_ptr<IPublicKeyChecker> HostHandle::createPublicKeyChecker() const {
  return std::make_unique<PublicKeyChecker>();
}

}  // namespace zolt::host
