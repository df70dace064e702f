// A file that grows beside the one whose place it will take.
//
// It is locked as long as somebody writes it, which tells it from what a killed process left.
#pragma once

#include <sys/types.h>

#include <filesystem>
#include <string>
#include <string_view>

#include "util/descriptor.h"

namespace zolt::util {

// Its operations throw std::system_error.
class TemporaryFile {
 public:
  TemporaryFile(const std::filesystem::path& target, mode_t mode);
  ~TemporaryFile();  // removes the file, unless it took the target's place
  TemporaryFile(const TemporaryFile&) = delete;
  TemporaryFile& operator=(const TemporaryFile&) = delete;

  int descriptor() const { return file_; }
  void write(std::string_view content);
  void synchronise();  // afterwards, the content outlives a power failure
  void moveTo(const std::filesystem::path& target);

 private:
  std::filesystem::path path_;
  const Descriptor file_;
};

// A new name for such a file, no shorter than the target's own. Now and then somebody else has drawn it, too.
std::string temporaryNameFor(const std::string& target);

// Removes what nobody writes any more.
void removeTemporaryFiles(const std::filesystem::path& folder);

}  // namespace zolt::util
