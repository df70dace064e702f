// Prints a delivery: a PDF file for each Nutzdatenblock.
#pragma once

#include <cstdint>

#include "zoltovr2/print/print_job.h"

namespace zolt::ovr2 {

// The files are named as pdf_names.h says. When two blocks would get the same one, nothing is printed
// (610001865). Answers 0 or the first failure, which the log explains; the files before it stay.
std::int32_t createPdfs(const PrintJob& job);

}  // namespace zolt::ovr2
