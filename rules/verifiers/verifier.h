// Predefined field types: kinds of number that many forms share, each with a verifier of its own.
//
// Verifiers keep no state: an object serves any number of threads and costs nothing to make. The one for a
// type name is found by getFeldtypVordefiniert (rules/formats/predefined_format.h).
#pragma once

#include <string>
#include <string_view>

#include "rules/verifiers/error_lookup.h"

namespace ostralrules_54_0 {

class IDefdatenSteuernummer;

struct KonvertierungsErgebnis {
  std::string wert;     // as it was given when `meldung` is set
  std::string meldung;  // why the value was refused, a German text for a finding; empty on success
};

// `steuernummern` is null where the host has no tax-office data. Checks then pass over what only the host
// knows; verifiers that cannot do without it say so. What it throws passes through.
class IFeldtypVordefiniert {
 public:
  virtual ~IFeldtypVordefiniert() = default;
  // Of a value in stored form, exactly as it stands: no blank is skipped, no letter changes case. No value
  // makes it throw.
  virtual FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const = 0;
  // Unchanged for the types whose stored and display form are the same: all but tax numbers and
  // Einheitswert-Aktenzeichen.
  virtual KonvertierungsErgebnis convertFromDisplay(std::string_view wert,
                                                    IDefdatenSteuernummer* steuernummern) const;
  virtual KonvertierungsErgebnis convertToDisplay(std::string_view wert,
                                                  IDefdatenSteuernummer* steuernummern) const;
};

// Month and year, MM.JJ: 12.99 is valid, 13.99 is not.
class DatumMMJJVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// Date with a two-digit year, TT.MM.JJ: 29.02.04 is valid, 29.02.01 is not. 00 counts as a leap year.
class DatumTTMMJJVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

// Code of a country or a Land: BY is valid, by is not. The host knows which there are, and without it every
// value is valid.
class LaenderkuerzelVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const override;
};

// Number of a tax office: four digits, and known to the host. 9143 is valid, 0123 is not. Without the host
// every value is valid.
class BundesfinanzamtsnummerVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer* steuernummern) const override;
};

// Identification number of a person: ten digits and a check digit (ISO 7064, MOD 11,10). Exactly one of the
// ten digits occurs twice or three times, but never three times in a row. 86095742719 is valid, 86095742718
// is not. Numbers that begin with 0 are for tests: FehlerId::idNrTest.
class IdNrVerifier final : public IFeldtypVordefiniert {
 public:
  FehlerId check(std::string_view wert, IDefdatenSteuernummer*) const override;
};

}  // namespace ostralrules_54_0
