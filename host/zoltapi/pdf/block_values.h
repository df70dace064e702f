// The values of a printed block, found by field and occurrence.
#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "host/zoltapi/pdf/vorlage.h"
#include "host/zoltapi/print_view.h"

namespace zolt::host::pdf {

// One number for each level of a group's path, from the outermost.
using Occurrence = std::vector<std::int32_t>;

struct Value {
  const plugin2::iface::IPrintIdentifier* identifier;  // belongs to the view of the block
  std::string text;
};

class BlockValues {
 public:
  // Keeps what the template prints. Empty values count as missing.
  BlockValues(const plugin2::iface::IPrintDaten& block, const Vorlage& vorlage);

  bool empty() const { return values_.empty(); }
  // Whether the block holds values that the template doesn't print.
  bool leftOut() const { return leftOut_; }
  // The field's values within an occurrence of a group, in their order.
  std::span<const Value> find(const std::string& feld, const Occurrence& within) const;
  // The occurrences of the block's group, within one of a group around it, that hold a value of the block.
  std::vector<Occurrence> findOccurrences(const Block& block, const Occurrence& within) const;

 private:
  std::map<std::string, std::vector<Value>> values_;
  bool leftOut_ = false;
};

}  // namespace zolt::host::pdf
