// Writes the DatenTeil of a delivery anew, with a PDF inside each Nutzdatenblock.
#pragma once

#include <cstdint>

#include "zoltovr2/print/print_job.h"

namespace zolt::ovr2 {

// Hands the delivery its new DatenTeil. Answers 0 or the first failure, which the log explains; when a PDF
// could not be made, the delivery gets the blocks before it.
//
// What the payload writer refuses passes through as std::invalid_argument: a field that the Datenart lacks.
std::int32_t embedPdfs(const PrintJob& job);

}  // namespace zolt::ovr2
