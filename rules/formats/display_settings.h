// How the caller of a check or a conversion wants values shown: as he asks for it, and as formats read it.
#pragma once

#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "rules/formats/date_display.h"

namespace ostralrules_54_0 {

// Keys of the display information, besides KEY_DezimalTrenner ("," or "."), KEY_WertWahr and KEY_WertFalsch
// (the texts shown for yes and no). "j" turns a switch on, any other text leaves it off.
inline constexpr std::string_view KEY_KonvertiereSteuernummer = "KonvertiereSteuernummer";    // switch
inline constexpr std::string_view KEY_KonvertiereEnumerationen = "KonvertiereEnumerationen";  // switch
// For dates either the first three are given, or none of them.
inline constexpr std::string_view KEY_DatumTrenner = "DatumTrenner";                // one character or none
inline constexpr std::string_view KEY_DatumBereichTrenner = "DatumBereichTrenner";  // one other character
inline constexpr std::string_view KEY_DatumReihenfolge = "DatumReihenfolge";        // "TMJ", "JMT", ...
inline constexpr std::string_view KEY_DatumNullenOptional = "DatumNullenOptional";  // "j" or "n"

// What the caller asks for, by key. Empty, it leaves all values in their stored form.
class DarstellungsInformation {
 public:
  // Replace an earlier value. Throw std::runtime_error for an empty key.
  void setWert(std::string_view key, std::string_view wert) { setWert(key, {}, wert); }
  void setWert(std::string_view key, std::string_view qualifier, std::string_view wert);
  // The text "null" when there is none.
  const std::string& getWert(std::string_view key, std::string_view qualifier = {}) const;
  bool isEmpty() const { return werte_.empty(); }

 private:
  std::map<std::pair<std::string, std::string>, std::string> werte_;
};

// Settings that cannot be used, or not together.
class UngueltigeDarstellungsInformationException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// The same, checked and with defaults filled in. Read-only once built; costs next to nothing to build from
// empty information.
class DarstellungsEinstellungen {
 public:
  // Decimal separator and year are those of the Datenart (IMetaDataValidierung::getDezimaltrenner,
  // getVZJahr). Throws UngueltigeDarstellungsInformationException.
  DarstellungsEinstellungen(char dezimaltrenner, const DarstellungsInformation& information,
                            std::uint32_t jahr);

  bool isKonvertiereSteuernummer() const { return konvertiereSteuernummer_; }
  bool isKonvertiereEnumerationen() const { return konvertiereEnumerationen_; }
  bool isDezimalTrennerAngegeben() const { return dezimalTrennerAngegeben_; }
  char getDezimalTrenner() const { return dezimalTrenner_; }  // of the display form
  char getDezimalTrennerGespeichert() const { return dezimalTrennerGespeichert_; }
  // Empty when the caller gave none ("null" counts as none): yes and no are then shown as they are stored.
  const std::string& getWertWahr() const { return wertWahr_; }
  const std::string& getWertFalsch() const { return wertFalsch_; }
  const DatumDarstellung& datum() const { return datum_; }

 private:
  DatumDarstellung datum_;
  bool konvertiereSteuernummer_ = false;
  bool konvertiereEnumerationen_ = false;
  bool dezimalTrennerAngegeben_ = false;
  char dezimalTrennerGespeichert_;
  char dezimalTrenner_;
  std::string wertWahr_;
  std::string wertFalsch_;
};

}  // namespace ostralrules_54_0
