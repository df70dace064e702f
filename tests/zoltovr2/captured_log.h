// What the plug-in writes to the host's log while this object lives: "4 Text" for a line of level 4.
#pragma once

#include <string>
#include <vector>

#include "host/zoltapi/log_output.h"

class CapturedLog {
 public:
  CapturedLog() {
    zolt::host::Logger::instance().setSink(
        zolt::plugin2::iface::LogLevel::kTrace, [this](auto level, const std::string& line) {
          lines.push_back(std::to_string(static_cast<int>(level)) + " " + line);
        });
  }
  ~CapturedLog() { zolt::host::Logger::instance().setSink(zolt::plugin2::iface::LogLevel::kTrace, nullptr); }
  CapturedLog(const CapturedLog&) = delete;
  CapturedLog& operator=(const CapturedLog&) = delete;

  std::vector<std::string> lines;
};
