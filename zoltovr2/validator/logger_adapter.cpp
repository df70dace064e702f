/*
 * Takes the switch for rule tracing from the host's settings; tracing stays off when there is no
 * reader or the lookup returns nonzero.
 */
#include "zoltovr2/validator/logger_adapter.h"

#include "host/zoltapi/factories.h"
#include "host/zoltapi/settings_keys.h"

namespace zolt::ovr2 {

OvrLoggerAdapter::OvrLoggerAdapter(const plugin2::iface::IHostHandle* host) {
  auto* const settings = plugin2::iface::create<plugin2::iface::ISettingsReader>(host);
  bool tracing = false;
  if (settings && settings->getBool(plugin2::iface::settings_key::kOvrDebug, tracing) == 0)
    tracing_ = tracing;
}

}  // namespace zolt::ovr2
