/*
 * Compares two index vectors from a position on, whatever stands before it.
 */
#include "rules/engine/repetition_cache.h"

#include <algorithm>

namespace ostralrules_54_0 {

bool indexVectorsEqualFrom(const IndexVector& a, const IndexVector& b, std::size_t position) {
  // The equal sizes keep std::equal, which gets no end for `b`, inside both vectors.
  return a.size() == b.size() && a.size() > position &&
         std::equal(a.begin() + static_cast<std::ptrdiff_t>(position), a.end(),
                    b.begin() + static_cast<std::ptrdiff_t>(position));
}

}  // namespace ostralrules_54_0
