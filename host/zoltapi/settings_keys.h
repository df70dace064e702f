// Keys of the host's settings that plug-ins read.
#pragma once

namespace zolt::plugin2::iface::settings_key {

// Reference date and time of the checks, "20240615" or "20240615120000"; empty: now. Test cases only.
inline constexpr const char* kTestDatum = "test.datum";
// "true" makes the rules runtime trace every rule.
inline constexpr const char* kOvrDebug = "ovr.debug";
// A print template, or the path of one, in place of the Datenart's own; empty: none.
inline constexpr const char* kDruckvorlage = "druck.vorlage";

}  // namespace zolt::plugin2::iface::settings_key
