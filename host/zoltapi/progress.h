// Progress of long operations on a delivery.
#pragma once

#include <cstdint>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

enum class ProgressPhase : std::uint32_t {
  kReading = 10,
  kPrinting = 20,
  kChecking = 30,
};

class ZOLT_API IHostProgress {
 public:
  virtual ~IHostProgress();
  // Once before each Nutzdatenblock with its place from 0, and last with `current` equal to `total`.
  virtual void reportProgress(ProgressPhase phase, std::uint32_t current, std::uint32_t total) = 0;
};

}  // namespace zolt::plugin2::iface
