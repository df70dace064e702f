/*
 * Turns tax numbers, Einheitswert-Aktenzeichen and tax office numbers into printed text. The first
 * two digits lead through a ProcessContext to the Land, whose format record or mask then places
 * the separators. An Aktenzeichen that fits no mask is tried as a tax number. Output texts are
 * written only on success.
 */
#include "host/zoltapi/print_parameters.h"

#include <memory>
#include <string_view>

#include "host/zoltapi/tax_offices.h"
#include "util/number_text.h"
#include "util/return_codes.h"
#include "util/text.h"

namespace zolt::host {

namespace {

// How the Länder group the digits of an Einheitswert-Aktenzeichen; the first mask that fits holds. Z is any
// digit, the first group the tax office. The other four Länder use tax numbers.
constexpr struct {
  std::string_view laender;
  std::string_view maske;
} kAktenzeichen[] = {
    {"BB BY MV RP SL SN ST TH", "ZZZ/ZZZ/9ZZ/ZZZZ/ZZZ/Z"},
    {"BB BY MV RP SL SN ST TH", "ZZZ/ZZZ/ZZZZ/ZZZ/ZZZ/Z"},
    {"NI", "ZZ/ZZZ/9ZZ/ZZZZ/ZZZ/Z"},
    {"BW", "ZZ/ZZZ/9/ZZZZZZ/ZZZ/Z"},
    {"BW HE", "ZZ/ZZZ/7/ZZZZZ/ZZZZ/Z"},
    {"BW HE NI", "ZZ/ZZZ/ZZZZ/ZZZ/ZZZ/Z"},
    {"NW", "ZZZ/ZZZ/Z/ZZZZZ/Z"},
};

// Empty when the number does not fit.
std::string applyMaske(std::string_view ziffern, std::string_view maske) {
  // Mask "ZZ/9Z" turns 1293 into 12/93, but 1283 gives the empty text because 9 must match
  // literally.
  std::string text;
  for (const char c : maske) {
    if (c != '/') {
      if (ziffern.empty() || (c != 'Z' && c != ziffern.front())) return {};
      text += ziffern.front();
      ziffern.remove_prefix(1);
    } else {
      text += c;
    }
  }
  // Digits left over mean that the number is too long for this mask.
  return ziffern.empty() ? text : std::string();
}

bool isNumber(std::string_view text) { return text == util::keepDigits(text); }

int landOf(std::string_view nummer) { return util::toIntOrDefault(nummer.substr(0, 2), 0); }

}  // namespace

int PrintParameters::formatSteuernummer(const std::string& steuernummer, std::string& text) {
  if (steuernummer.size() != 13 || !isNumber(steuernummer)) return util::ZOLT_GLOBAL_UNKNOWN;
  const std::unique_ptr<const plugin2::iface::SteuernummerFormat> format(
      ProcessContext().getSteuernummerDefinition(landOf(steuernummer)));
  if (!format) return util::ZOLT_GLOBAL_UNKNOWN;
  // The district, group 2, comes first in this pair and the tax office second.
  const auto [laengeBezirk, laengeFinanzamt] = std::pair(format->laengeGruppe2, format->laengeGruppe1);
  // Index 4 is skipped. With lengths 3, 3 and 4, 1234056789012 splits into 234, 567, 8901 and the
  // check digit 2.
  text = format->textVorGruppe1 + steuernummer.substr(4 - laengeFinanzamt, laengeFinanzamt) +
         format->textVorGruppe2 + steuernummer.substr(5, laengeBezirk) + format->textVorGruppe3 +
         steuernummer.substr(5 + laengeBezirk, format->laengeGruppe3) + format->textVorPruefziffer +
         steuernummer.back();
  return util::ZOLT_OK;
}

int PrintParameters::convertSteuernummer(const std::string& steuernummer, std::string& text) {
  return formatSteuernummer(steuernummer, text);
}

int PrintParameters::convertToBescheidEWAz(const std::string& ewAz, std::string& text) {
  if (ewAz.size() <= 5 || !isNumber(ewAz)) return util::ZOLT_GLOBAL_UNKNOWN;
  const std::string land = ProcessContext().getLandZuFinanzamt(landOf(ewAz));
  // Order matters: a mask with a fixed digit stands before the general one of equal length, which
  // would accept the same number.
  for (const auto& [laender, maske] : kAktenzeichen) {
    if (land.empty() || !util::contains(laender, land)) continue;
    // Four digits of the tax office, of which the last ones are shown, and one that marks the kind of number.
    const std::size_t stellen = maske.find('/');
    // For NW three digits of the office stay: 512301234567890 becomes 1231234567890 and then
    // 123/123/4/56789/0.
    const std::string formatted = applyMaske(ewAz.substr(4 - stellen, stellen) + ewAz.substr(5), maske);
    if (formatted.empty()) continue;
    text = formatted;
    return util::ZOLT_OK;
  }
  // Numbers of 13 digits always end here, since every mask needs more.
  return formatSteuernummer(ewAz, text);
}

int PrintParameters::getFinanzamtDaten(const std::string& finanzamt, std::string& name, std::string& name2,
                                       std::string&, std::string&, std::string&, bool) {
  const std::string land = ProcessContext().getLandZuFinanzamt(landOf(finanzamt));
  if (finanzamt.size() != 4 || !isNumber(finanzamt) || land.empty()) return util::ZOLT_GLOBAL_UNKNOWN;
  name = "Finanzamt " + finanzamt;
  name2 = "(" + getLandName(land) + ")";
  return util::ZOLT_OK;
}

}  // namespace zolt::host
