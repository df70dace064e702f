// Makes the plug-in's version and its services known to the host.
#pragma once

#include "host/zoltapi/registration.h"

namespace zolt::ostralnachricht {

// Registers the versions, then four services for each Datenart, in the order of datenarten(). Every call does
// all of that again.
void registerPlugin(plugin2::iface::IPluginRegistration& host);

}  // namespace zolt::ostralnachricht
