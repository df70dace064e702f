/*
 * Passes lines to the host's logger if it offers one and the level is enabled, each reduced to a
 * single line first.
 */
#include "zoltovr2/host_logger.h"

#include "host/zoltapi/factories.h"
#include "util/text.h"

namespace zolt::ovr2 {
namespace {

using plugin2::iface::IHostLogger;

IHostLogger* getHostLogger() {
  // Looked up once, on first use; a missing creator is remembered too. The logger itself is
  // requested anew each time.
  static const auto createLogger = plugin2::iface::getCreator<IHostLogger>();
  return createLogger ? createLogger() : nullptr;
}

}  // namespace

void log(LogLevel level, const std::string& line) {
  auto* const logger = getHostLogger();
  if (logger && logger->isEnabled(level)) logger->log(level, util::onOneLine(line));
}

bool isLogged(LogLevel level) {
  const auto* const logger = getHostLogger();
  return logger && logger->isEnabled(level);
}

}  // namespace zolt::ovr2
