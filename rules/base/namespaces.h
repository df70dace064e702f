// XML namespaces of everything that we read and write; all of them live on one host.
#pragma once

// A namespace by its path. That of a Datenart's payload is, for example,
// ZOLT_NAMENSRAUM("/ostral/ostralnachricht/aenderungadresse/v20").
#define ZOLT_NAMENSRAUM(path) "http://ostral.example" path

namespace ostralrules_54_0::namensraum {

inline constexpr const char* kUmschlag11 = ZOLT_NAMENSRAUM("/ostral/umschlag/v11");
inline constexpr const char* kUmschlag12 = ZOLT_NAMENSRAUM("/ostral/umschlag/v12");
inline constexpr const char* kAnhaenge1 = ZOLT_NAMENSRAUM("/ostral/anhaenge/simple/v1");
inline constexpr const char* kAnhaenge3 = ZOLT_NAMENSRAUM("/ostral/anhaenge/simple/v3");
inline constexpr const char* kAuswahllisten = ZOLT_NAMENSRAUM("/ostral/auswahllisten/v1");

}  // namespace ostralrules_54_0::namensraum
