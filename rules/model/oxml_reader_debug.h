// What the payload reader has read, as one log line in the form of a test case.
#pragma once

#include <string>

#include "rules/base/data_interfaces.h"

namespace ostralrules_54_0 {

// For a logger whose isDebugEnabled() answers true. Logs the text of an exception instead of letting it
// through.
void writeReaderDebugOutput(const IDaten& daten, const std::string& datenart, const std::string& version,
                            ILogger& logger);

// Lists the identifiers, not the values. Names are written as they are, not escaped: for reading, not for
// parsing.
std::string readerResultAsTestCase(const IDaten& daten, const std::string& datenart,
                                   const std::string& version);

// "/[7]/A[1]/B[2]/C[3]"; the first brackets hold the id and are empty without one.
std::string identifierText(const IIdentifier& identifier);

}  // namespace ostralrules_54_0
