// What all services of the plug-in share: each owns the host handle that it was created with.
#pragma once

#include <memory>
#include <utility>

#include "host/zoltapi/host_handle.h"

namespace zolt::ovr2 {

// `Interface`: one of the service interfaces of the host.
template <class Interface>
class BasePluginService : public Interface {
 public:
  explicit BasePluginService(std::unique_ptr<plugin2::iface::IHostHandle> host) : host_(std::move(host)) {}

  plugin2::iface::IHostHandle* getHostHandle() final { return host_.get(); }
  const plugin2::iface::IHostHandle* getHostHandleConst() const final { return host_.get(); }

 private:
  std::unique_ptr<plugin2::iface::IHostHandle> host_;
};

}  // namespace zolt::ovr2
