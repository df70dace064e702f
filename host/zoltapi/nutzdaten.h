// The read payload of a delivery, as the host may look at it. The plug-in implements these interfaces.
#pragma once

#include <string>

#include "host/zoltapi/export.h"

namespace zolt::plugin2::iface {

// All Nutzdatenblöcke of a delivery. The code behind it lies in the plug-in: delete it before the plug-in is
// unloaded.
class ZOLT_API INutzdaten {
 public:
  virtual ~INutzdaten();
  // Describes the blocks in the host's log.
  virtual void dump() const = 0;
};

class ZOLT_API INutzdatenblock {
 public:
  virtual ~INutzdatenblock();
  virtual const std::string& getNutzdatenTicket() const = 0;
};

// Both operations throw for a block whose NutzdatenHeader is not of version 12.
class ZOLT_API INutzdatenblockTh12 : public INutzdatenblock {
 public:
  ~INutzdatenblockTh12() override;
  virtual const std::string& getTh12Text() const = 0;
  virtual void setTh12Text(const std::string& text) = 0;
};

}  // namespace zolt::plugin2::iface
