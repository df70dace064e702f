// The files that the module carries for each Datenart. The build makes them from the tables of the Datenart
// (resources/generator.cpp); in the build folder they stand as readable text.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "plugins/checkOstralNachricht/catalogue.h"

namespace zolt::ostralnachricht {

struct PackedFile {
  std::string_view datenart;  // "AenderungAdresse_20"
  std::string_view name;      // "druckvorlage.xml"
  const unsigned char* data;  // a zlib stream
  std::uint64_t packedSize;
  std::uint64_t size;
};

// Empty for a Datenart without tables.
std::span<const PackedFile> packedFiles(const Datenart& datenart);

// Null for a Datenart without tables and for an unknown name.
const PackedFile* findPackedFile(const Datenart& datenart, std::string_view name);

}  // namespace zolt::ostralnachricht
