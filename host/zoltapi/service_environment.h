// The host's side of a host handle: what a service of a plug-in gets when it asks the host's factories.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "host/zoltapi/file_system.h"
#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/progress.h"
#include "host/zoltapi/public_key_checker.h"
#include "host/zoltapi/settings.h"

namespace zolt::host {

using ProgressCallback =
    std::function<void(plugin2::iface::ProgressPhase, std::uint32_t current, std::uint32_t total)>;

// Make one for each service with `new`: the service deletes it.
//
// The factories ask the handle for everything but the logger, so whoever wants other objects behind them (a
// test, for instance) derives from this class. For a handle of another class they make nothing.
class ZOLT_API HostHandle : public plugin2::iface::IHostHandle {
 public:
  HostHandle();  // settings without values, no progress
  // Handles may share `settings`; null: the service gets none.
  explicit HostHandle(std::shared_ptr<plugin2::iface::ISettingsReader> settings,
                      ProgressCallback progress = nullptr);
  ~HostHandle() override;

  plugin2::iface::ISettingsReader* getSettings() const { return settings_.get(); }
  virtual std::unique_ptr<plugin2::iface::IFileSystemObject> createFileSystemObject() const;
  virtual std::unique_ptr<plugin2::iface::IHostProgress> createProgress() const;  // null without a callback
  virtual std::unique_ptr<plugin2::iface::IPublicKeyChecker> createPublicKeyChecker() const;

 private:
  std::shared_ptr<plugin2::iface::ISettingsReader> settings_;
  ProgressCallback progress_;
};

}  // namespace zolt::host
