// Makes the format of a field from its record.
#pragma once

#include <memory>

#include "rules/formats/format_definition.h"
#include "rules/formats/format_records.h"

namespace ostralrules_54_0 {

class ITableCache;

// Implemented by the model of a Datenart. Asked only for enumerations whose values stand in a table.
class ITableCacheSource {
 public:
  // Throws std::runtime_error when the Datenart ships no tables. Valid as long as the model.
  virtual const ITableCache& getTableCache() const = 0;

 protected:
  ~ITableCacheSource() = default;
};

// Never null. Throws what the constructor of the format throws.
std::unique_ptr<IFormatDefinition> createFormatDefinition(const FormatRecord& record,
                                                          const ITableCacheSource& tabellen);

}  // namespace ostralrules_54_0
