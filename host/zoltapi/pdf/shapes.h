// Finds the blocks of a template that have one shape, such as the figures of two years.
#pragma once

#include <vector>

#include "host/zoltapi/pdf/vorlage.h"

namespace zolt::host::pdf {

// Gives each block its `raster`.
void findShapes(std::vector<Vordruck>& vordrucke);

}  // namespace zolt::host::pdf
