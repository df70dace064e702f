// Public keys as deliveries carry them: a SubjectPublicKeyInfo structure (RFC 5280) in DER.
#pragma once

#include <string_view>

#include "host/zoltapi/export.h"

namespace zolt::host {

// True when the bytes are exactly one such structure. Whether the key itself is any good for its algorithm is
// not looked at.
ZOLT_API bool isSubjectPublicKeyInfo(std::string_view der);

}  // namespace zolt::host
