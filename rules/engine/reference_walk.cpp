/*
 * Shortens the ranges of a bound reference to what the payload holds.
 */
#include "rules/engine/reference_walk.h"

#include "rules/base/meta_interfaces.h"
#include "rules/base/paths.h"

namespace ostralrules_54_0 {

bool narrowToPayload(BoundFieldReference& bound, const ValidationContext& context) {
  bool lowered = false;
  if (bound.isRepeatedAtFirstLayer()) {
    const std::string part = firstPathSegment(context.meta().getPfadName(bound.reference().name()));
    lowered = bound.restrictLayer(0, context.maxUsbNumberOfPart(part));
  }
  // The call stands first: behind a true `lowered` it would be skipped and the inner layers stay
  // unrestricted.
  return bound.restrictLayersFrom(context, 1) || lowered;
}

}  // namespace ostralrules_54_0
