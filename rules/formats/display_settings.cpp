/*
 * Keeps the caller's wishes as texts under a key and a qualifier, and turns them once into typed
 * settings that formats can read without parsing. The constructor of the settings gives the
 * information to the date settings first and reads the other keys itself. A key that was not set
 * comes back as the text "null" and leaves its default in place.
 */
#include "rules/formats/display_settings.h"

#include "rules/base/meta_keys.h"
#include "rules/base/text.h"

namespace ostralrules_54_0 {

namespace {

constexpr std::string_view kJa = "j";

std::string givenText(const std::string& wert) { return isNullText(wert) ? std::string() : wert; }

}  // namespace

void DarstellungsInformation::setWert(std::string_view key, std::string_view qualifier,
                                      std::string_view wert) {
  if (key.empty()) {
    throw std::runtime_error(
        "Ungueltiger (leerer) Schluessel fuer Darstellungsinformation (Schluessel = '', Wert = '" +
        std::string(wert) + "')");
  }
  werte_.insert_or_assign({std::string(key), std::string(qualifier)}, std::string(wert));
}

const std::string& DarstellungsInformation::getWert(std::string_view key, std::string_view qualifier) const {
  // Static, because the answer is a reference and must stay valid after the return.
  static const std::string none = "null";
  // There are a dozen settings at most: looking through them is cheaper than making a key to search for.
  for (const auto& [schluessel, wert] : werte_) {
    if (schluessel.first == key && schluessel.second == qualifier) return wert;
  }
  return none;
}

// Both separators start as the one of the Datenart; only the display one can change. With ','
// stored and "." asked for, the two differ and numbers need converting.
DarstellungsEinstellungen::DarstellungsEinstellungen(char dezimaltrenner,
                                                     const DarstellungsInformation& information,
                                                     std::uint32_t jahr)
    : datum_(jahr, information), dezimalTrennerGespeichert_(dezimaltrenner), dezimalTrenner_(dezimaltrenner) {
  if (information.isEmpty()) return;

  if (const std::string& trenner = information.getWert(KEY_DezimalTrenner); !isNullText(trenner)) {
    if (trenner != "." && trenner != ",") {
      throw UngueltigeDarstellungsInformationException("Ungueltiger Dezimaltrenner '" + trenner +
                                                       "' in Darstellungsinformation.");
    }
    dezimalTrenner_ = trenner.front();
    // Set even when the caller names the separator that is stored anyway.
    dezimalTrennerAngegeben_ = true;
  }
  wertWahr_ = givenText(information.getWert(KEY_WertWahr));
  wertFalsch_ = givenText(information.getWert(KEY_WertFalsch));
  // A missing key gives "null", which is not "j", so the switch stays off without a check of its
  // own.
  konvertiereSteuernummer_ = information.getWert(KEY_KonvertiereSteuernummer) == kJa;
  konvertiereEnumerationen_ = information.getWert(KEY_KonvertiereEnumerationen) == kJa;
}

}  // namespace ostralrules_54_0
