// The numbers of repeated elements, as a payload in XML has them.
#pragma once

#include <optional>

#include "zoltovr2/payload/daten.h"

namespace zolt::ovr2 {

// The values of a block that are written to its payload, the occurrences of each element numbered 1, 2, 3,
// ... in their order. In the block itself numbers may be missing: printing orders some groups by their keys,
// and the payload writer leaves out empty groups and transient fields. Nothing when there are no gaps to
// close.
std::optional<OVRDaten::Werte> closeGaps(const OVRDaten& block,
                                         const ostralrules_54_0::IMetaDatenartVZApp& meta);

}  // namespace zolt::ovr2
