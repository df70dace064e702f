// Marks what crosses the border between the host's library and the plug-ins. Everything else stays hidden in
// the shared object that defines it.
#pragma once

#define ZOLT_API __attribute__((visibility("default")))
