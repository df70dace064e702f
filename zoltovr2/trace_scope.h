// Marks in the host's log when a function begins and when it ends, on whatever way it ends.
#pragma once

#include <string>

#include "zoltovr2/host_logger.h"

namespace zolt::ovr2 {

class TraceScope {
 public:
  // `name`: the function with its namespaces.
  TraceScope(LogLevel level, const std::string& name) : level_(level), lastLine_("}} >>" + name + "<<") {
    log(level, "{{ >>" + name + "<<");
  }
  ~TraceScope() {
    try {
      log(level_, lastLine_);
    } catch (...) {  // a host's log may throw, also a second time: only this line is lost
    }
  }
  TraceScope(const TraceScope&) = delete;
  TraceScope& operator=(const TraceScope&) = delete;

 private:
  LogLevel level_;
  std::string lastLine_;
};

}  // namespace zolt::ovr2
