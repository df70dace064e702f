// The commands that show what the plug-in knows of its Datenarten. Each returns the exit status and writes to
// `out` only what is complete.
#pragma once

#include <ostream>
#include <string>

#include "host/program/plugin.h"

namespace zolt::program {

// Every Datenart with its title.
int listDatenarten(const Plugin& plugin, std::ostream& out);

// `labelLine`: see Plugin::getLabelLine.
int showProcessingInfo(const plugin2::iface::IProcessingInfoService& service, const std::string& labelLine,
                       std::ostream& out);

// The select list of a field as XML; for an empty `feld` those of all fields.
int showSelectList(plugin2::iface::ISelectListService& service, const std::string& feld, std::ostream& out);

// The text of the schema behind a URI; for an empty one the URIs of all: those with which a validation
// starts, then those that they include.
int showSchema(plugin2::iface::ISchemaResolverServiceTh12& service, const std::string& uri,
               std::ostream& out);

}  // namespace zolt::program
