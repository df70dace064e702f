// Names that the engine and the classes of a plug-in agree on, and small helpers of the framework.
#pragma once

#include <string>
#include <vector>

#include "host/zoltapi/export.h"

namespace zolt::print2 {

// Global variable with the print mode: 0 unknown, 1 preview, 2 live, 3 debug.
ZOLT_API const std::string& getZOLTPRINT2_CONTEXT_PRINT_MODE();

// Local variables that the layout of a field reads.
ZOLT_API const std::string& getPrintOutput_VAR_FIELD_SBKEY();
ZOLT_API const std::string& getPrintOutput_VAR_FIELD_SB();
ZOLT_API const std::string& getPrintOutput_VAR_FIELD_RABEMARKIERUNG();
ZOLT_API const std::string& getPrintOutput_VAR_FIELD_VALUE();
ZOLT_API const std::string& getPrintOutput_VAR_FIELD_KZ();
ZOLT_API const std::string& getPrintOutput_VAR_FIELD_KZVALUE();

// The parts of `text` as they stand, without trimming; an empty text has none.
ZOLT_API void PrintUtil_splitStringX(const std::string& text, const std::string& separator,
                                     std::vector<std::string>& parts);

}  // namespace zolt::print2
