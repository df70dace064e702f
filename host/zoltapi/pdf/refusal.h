// Why the engine makes no PDF.
#pragma once

#include "util/exceptions.h"

namespace zolt::host::pdf {

// The engine's own failures. Whatever else is thrown comes from the plug-in and is not the engine's business.
class Refusal final : public exception::ZoltException {
 public:
  using ZoltException::ZoltException;
};

}  // namespace zolt::host::pdf
