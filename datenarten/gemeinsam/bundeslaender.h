// The Länder, by the digits with which their tax numbers and file numbers (Aktenzeichen) begin:
//
//   bundesland("Steuernummer") == bremen
//   istKeines(bundesland("Steuernummer"), stadtstaaten)
//
// Bayern and Nordrhein-Westfalen have several numbers and are known by the first digit:
//
//   zeichen("Steuernummer", 0, 1) == bayern
#pragma once

#include <string_view>

#include "rules/rulebook/bedingung.h"

namespace ostralrules_54_0::datenarten {

inline rulebook::Text bundesland(const rulebook::Bezug& nummer) { return rulebook::zeichen(nummer, 0, 2); }

inline constexpr std::string_view nordrheinWestfalen = "5";
inline constexpr std::string_view bayern = "9";
inline constexpr std::string_view saarland = "10";
inline constexpr std::string_view berlin = "11";
inline constexpr std::string_view schleswigHolstein = "21";
inline constexpr std::string_view hamburg = "22";
inline constexpr std::string_view niedersachsen = "23";
inline constexpr std::string_view bremen = "24";
inline constexpr std::string_view hessen = "26";
inline constexpr std::string_view rheinlandPfalz = "27";
inline constexpr std::string_view badenWuerttemberg = "28";
inline constexpr std::string_view brandenburg = "30";
inline constexpr std::string_view sachsenAnhalt = "31";
inline constexpr std::string_view sachsen = "32";
inline constexpr std::string_view mecklenburgVorpommern = "40";
inline constexpr std::string_view thueringen = "41";

inline constexpr std::string_view stadtstaaten[] = {berlin, bremen, hamburg};

}  // namespace ostralrules_54_0::datenarten
