// One file, as plug-ins touch the disk.
#pragma once

#include <cstdint>
#include <string>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

enum class AccessMode : std::int32_t { kExists = 0, kWrite = 2 };

class ZOLT_API IFileSystemObject {
 public:
  virtual ~IFileSystemObject();
  virtual void setPath(const std::string& path) = 0;
  virtual std::string getPath() const = 0;
  virtual bool access(AccessMode mode) const = 0;
  // A new, empty file. False, and nothing touched, when something already stands there.
  virtual bool create() = 0;
  // `flags` is reserved: 0.
  virtual bool remove(int flags) = 0;
  // The whole file as it stands; false leaves `content` as it was.
  virtual bool readContent(std::string& content) = 0;
};

}  // namespace zolt::plugin2::iface
