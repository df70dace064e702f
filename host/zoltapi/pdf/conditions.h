// The conditions that every template may name, besides those of the plug-in.
#pragma once

#include "host/zoltapi/print/object_factory.h"

namespace zolt::host::pdf {

void registerConditions(print2::ObjectFactory& factory);

}  // namespace zolt::host::pdf
