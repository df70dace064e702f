#include "zoltovr2/host_logger.h"

#include "host/zoltapi/factories.h"
#include "util/text.h"

namespace zolt::ovr2 {
namespace {

using plugin2::iface::IHostLogger;

IHostLogger* getHostLogger() {
  static const auto createLogger = plugin2::iface::getCreator<IHostLogger>();
  return createLogger ? createLogger() : nullptr;
}

std::string onOneLine(const std::string& text) {
  std::string line;
  for (std::size_t position = 0; position < text.size();) {
    const std::size_t begin = position;
    if (util::isControlCode(util::nextCodePoint(position, text))) {
      line += ' ';
    } else {
      line.append(text, begin, position - begin);
    }
  }
  return line;
}

class OneLineLogger final : public IHostLogger {
 public:
  void log(LogLevel level, const std::string& text) override {
    auto* const logger = getHostLogger();
    if (logger && logger->isEnabled(level)) logger->log(level, onOneLine(text));
  }
  bool isEnabled(LogLevel level) const override {
    const auto* const logger = getHostLogger();
    return logger && logger->isEnabled(level);
  }
};

}  // namespace

IHostLogger& getLogger() {
  static auto* const logger = new OneLineLogger;  // for lines until the very end of the process
  return *logger;
}

}  // namespace zolt::ovr2
