#include "plugins/checkOstralNachricht/packed_files.h"

#include <algorithm>
#include <iterator>

namespace zolt::ostralnachricht {
namespace {

#include "packed_files.inc"

}  // namespace

const PackedFile* findPackedFile(const Datenart& datenart, std::string_view name) {
  const auto* const found = std::ranges::find_if(kPackedFiles, [&](const PackedFile& file) {
    return file.datenart == datenart.name && file.name == name;
  });
  return found == std::end(kPackedFiles) ? nullptr : found;
}

}  // namespace zolt::ostralnachricht
