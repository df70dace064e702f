// A file of the system's own functions that closes itself.
#pragma once

#include <unistd.h>

namespace zolt::util {

class Descriptor {
 public:
  explicit Descriptor(int file) : file_(file) {}  // negative: none
  ~Descriptor() {
    if (file_ >= 0) ::close(file_);
  }
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;

  operator int() const { return file_; }

 private:
  const int file_;
};

}  // namespace zolt::util
