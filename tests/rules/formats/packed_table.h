// A table as a Datenart ships it: compressed.
#pragma once

#include <zlib.h>

#include <string>
#include <string_view>
#include <vector>

#include "rules/formats/table_cache.h"

namespace ostralrules_54_0 {

class PackedTable {
 public:
  PackedTable(std::string_view name, std::string_view text)
      : name_(name),
        unpackedSize_(static_cast<std::uint32_t>(text.size())),
        data_(compressBound(text.size())) {
    // compressBound sized the buffer for the worst case, so the output fits. compress overwrites
    // size with the length it really used, and the buffer is cut to that.
    uLongf size = data_.size();
    compress(data_.data(), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
    data_.resize(size);
  }
  TableBlob blob() const { return {name_, unpackedSize_, data_}; }

 private:
  std::string name_;
  // Kept beside the data because a zlib stream does not record its unpacked length.
  std::uint32_t unpackedSize_;
  std::vector<unsigned char> data_;
};

}  // namespace ostralrules_54_0
