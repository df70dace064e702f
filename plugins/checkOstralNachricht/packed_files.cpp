#include "plugins/checkOstralNachricht/packed_files.h"

#include <algorithm>
#include <iterator>

namespace zolt::ostralnachricht {
namespace {

#include "packed_files.inc"

}  // namespace

// The table holds the files of one Datenart behind each other.
std::span<const PackedFile> packedFiles(const Datenart& datenart) {
  const auto isOther = [&](const PackedFile& file) { return file.datenart != datenart.name; };
  const auto begin = std::ranges::find_if_not(kPackedFiles, isOther);
  return {begin, std::find_if(begin, std::end(kPackedFiles), isOther)};
}

const PackedFile* findPackedFile(const Datenart& datenart, std::string_view name) {
  const std::span<const PackedFile> files = packedFiles(datenart);
  const auto found = std::ranges::find(files, name, &PackedFile::name);
  return found == files.end() ? nullptr : &*found;
}

}  // namespace zolt::ostralnachricht
