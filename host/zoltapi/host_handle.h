// The host as one service of a plug-in sees it: what a service hands to the host's factories.
#pragma once

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

// Belongs to the service that was created with it, which deletes it once.
class ZOLT_API IHostHandle {
 public:
  virtual ~IHostHandle();
};

}  // namespace zolt::plugin2::iface
