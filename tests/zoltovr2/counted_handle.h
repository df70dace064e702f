// A host handle that tells how often handles of its kind were deleted.
#pragma once

#include "host/zoltapi/host_handle.h"

class CountedHandle : public zolt::plugin2::iface::IHostHandle {
 public:
  explicit CountedHandle(int& deleted) : deleted_(deleted) {}
  ~CountedHandle() override { ++deleted_; }

 private:
  int& deleted_;
};
