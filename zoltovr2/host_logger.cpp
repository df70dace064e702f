#include "zoltovr2/host_logger.h"

#include "host/zoltapi/factories.h"

namespace zolt::ovr2 {
namespace {

class DroppingLogger : public plugin2::iface::IHostLogger {
 public:
  void log(LogLevel, const std::string&) override {}
  bool isEnabled(LogLevel) const override { return false; }
};

}  // namespace

plugin2::iface::IHostLogger& getLogger() {
  static const auto createLogger = plugin2::iface::getCreator<plugin2::iface::IHostLogger>();
  static DroppingLogger dropping;
  plugin2::iface::IHostLogger* logger = createLogger ? createLogger() : nullptr;
  return logger ? *logger : dropping;
}

}  // namespace zolt::ovr2
