// Occurrence numbers of repeated groups, as identifiers, references and iterations exchange them.
#pragma once

#include <cstdint>
#include <vector>

namespace ostralrules_54_0 {

using Index = std::int32_t;
using IndexVector = std::vector<Index>;

// What an Index says besides "the k-th occurrence" (k >= 1).
namespace index {
inline constexpr Index kOpen = 0;         // nothing fixed: matches every occurrence
inline constexpr Index kCurrent = -1;     // the occurrence that the iteration stands on; references only
inline constexpr Index kNoContext = -2;   // the id of an identifier that belongs to no numbered context
inline constexpr Index kByKey = -4;       // the occurrence whose key field holds the wanted text
inline constexpr Index kKeyMissing = -5;  // no occurrence holds that text
inline constexpr Index kKeyLayer = -6;    // lower bound of an iteration that walks key texts, not numbers
}  // namespace index

// Number of a place in the model (ModelPlace) where only the name is known.
inline constexpr std::int32_t kNoPlace = -1;

}  // namespace ostralrules_54_0
