// Makes the services of a Datenart for the host.
//
// The caller owns the service, and the service the host handle that it was made with. Where the answer is
// null, the host's log says why, and the handle stays the caller's.
#pragma once

#include "host/zoltapi/host_handle.h"
#include "host/zoltapi/services.h"
#include "plugins/checkOstralNachricht/catalogue.h"

namespace zolt::ostralnachricht {

plugin2::iface::IOstralDataProcessingService* createDataProcessingService(const Datenart& datenart,
                                                                          plugin2::iface::IHostHandle* host);
plugin2::iface::IProcessingInfoService* createProcessingInfoService(const Datenart& datenart,
                                                                    plugin2::iface::IHostHandle* host);
plugin2::iface::ISchemaResolverServiceTh12* createSchemaResolver(const Datenart& datenart,
                                                                 plugin2::iface::IHostHandle* host);
plugin2::iface::ISelectListService* createSelectListService(const Datenart& datenart,
                                                            plugin2::iface::IHostHandle* host);

}  // namespace zolt::ostralnachricht
